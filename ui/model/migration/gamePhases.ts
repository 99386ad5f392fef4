/*
 * Brings stored Game Phases boards up to date in separate steps: outcome tagging, clip timing,
 * canvas layout, then colours and groups. The outcome part ties two things together, a sub-tag
 * group on each phase button and two label buttons that target the phases by id. Timing and layout
 * carry an upgrade mark and run where needsUpgrade asks for them, while the look has no mark and
 * can be applied on every read. Panels come back as new objects, or unchanged where a step does
 * not apply.
 */
import { clamp } from '../../core/clamp';
import { GAME_PHASES_GROUPS, GAME_PHASES_OUTCOME_PARENT_IDS } from '../data/footballBoards';
import { copyGroups } from '../factory/boardParts';
import { buildGamePhasesPanel, GAME_PHASES_CANVAS } from '../factory/footballPanels';
import { createTagButton, type SubTagGroup, type TagButtonConfig, type TagPanel } from '../tagPanel';
import { isGamePhasesPanel } from './footballIdentity';
import {
  asLabelButton,
  changeButtons,
  GAME_PHASES_LAYOUT_UPGRADE,
  GAME_PHASES_TIMING_UPGRADE,
  isEditedBoard,
  markUpgraded,
  needsUpgrade,
} from './upgrades';

/**
 * Compared with the trimmed, lower-cased caption, so an entry with a capital letter would match
 * nothing.
 */
const PHASE_WORDS = [
  'build up',
  'progression',
  'final third',
  'def trans',
  'high press',
  'mid press',
  'low block',
  'att trans',
];

const OUTCOMES = ['Success', 'Unsuccess'] as const;
type Outcome = (typeof OUTCOMES)[number];

const word = (text: string | undefined) => text?.trim().toLowerCase() ?? '';
const lower = (text: string | undefined) => text?.toLowerCase() ?? '';

/** A phase that ends in "Success" or "Unsuccess", told by its id or its caption. */
export const isPhaseButton = (button: TagButtonConfig): boolean =>
  GAME_PHASES_OUTCOME_PARENT_IDS.includes(button.id) || PHASE_WORDS.includes(word(button.label));

const holds = (values: string[], outcome: Outcome) => values.some((value) => lower(value) === lower(outcome));

/**
 * Values already there keep their order and only absent outcomes are appended: Success, Draw
 * becomes Success, Draw, Unsuccess.
 */
function withOutcomeGroup(groups: SubTagGroup[]): SubTagGroup[] {
  if (!groups.some(({ category }) => category === 'Outcome')) {
    return [...groups, { category: 'Outcome', values: [...OUTCOMES] }];
  }
  return groups.map((group) =>
    group.category === 'Outcome'
      ? {
          ...group,
          values: [...group.values, ...OUTCOMES.filter((outcome) => !holds(group.values, outcome))],
        }
      : group,
  );
}

/**
 * With the width of 100 set below, Success spans 20 to 120 and Unsuccess starts at 130, which
 * leaves a gap of 10 in the same row.
 */
const OUTCOME_LOOKS = {
  Success: { color: '#16a34a', x: 20 },
  Unsuccess: { color: '#dc2626', x: 130 },
};

function createPhaseOutcomeButton(outcome: Outcome, labelTargets: string[]): TagButtonConfig {
  return createTagButton({
    id: `gp-${lower(outcome)}`,
    label: outcome,
    mode: 'label',
    subCategory: 'Outcome',
    labelTargets,
    locationMode: 'none',
    preDuration: 0,
    postDuration: 0,
    ...OUTCOME_LOOKS[outcome],
    y: 210,
    width: 100,
    height: 32,
    fontSize: 11,
    fontWeight: 700,
    eventType: `phase-outcome-${lower(outcome)}`,
  });
}

function withOutcomeLabel(buttons: TagButtonConfig[], outcome: Outcome, phaseIds: string[]) {
  const captioned = buttons.filter((button) => word(button.label) === lower(outcome));
  // Several buttons may carry the caption. One that already works as an outcome label, by mode, id
  // or sub-category, is preferred; failing that, the first is turned into the label, so no second
  // button with that caption is added.
  const found =
    captioned.find(
      (button) =>
        button.mode === 'label' ||
        button.id === `gp-${lower(outcome)}` ||
        lower(button.subCategory) === 'outcome',
    ) ?? captioned[0];
  if (!found) return [...buttons, createPhaseOutcomeButton(outcome, phaseIds)];
  // The set keeps targets chosen earlier and adds each phase once, so a repeated run does not
  // lengthen the list.
  const targets = new Set([...found.labelTargets, ...phaseIds]);
  const label = { ...asLabelButton(found, 'Outcome', [...targets]), type: 'category' as const };
  return buttons.map((button) => (button === found ? label : button));
}

function completeOutcomes(panel: TagPanel): TagPanel {
  const phaseIds = panel.buttons.filter(isPhaseButton).map((button) => button.id);
  // Without phases the labels would have nothing to target, so only the kind is set.
  if (phaseIds.length === 0) return { ...panel, kind: 'phases' };
  const { buttons } = changeButtons(panel, isPhaseButton, (button) => ({
    ...button,
    useCustomSubTags: true,
    customSubTagGroups: withOutcomeGroup(button.customSubTagGroups ?? []),
  }));
  return {
    ...panel,
    kind: 'phases',
    buttons: OUTCOMES.reduce((list, outcome) => withOutcomeLabel(list, outcome, phaseIds), buttons),
  };
}

/** Makes every phase of a Game Phases board end in "Success" or "Unsuccess". */
export const ensureGamePhasesOutcomeSubs = (panels: TagPanel[]): TagPanel[] =>
  panels.map((panel) => (isGamePhasesPanel(panel) ? completeOutcomes(panel) : panel));

/** Whether the first Game Phases board lacks a part of its outcome tagging. */
export function gamePhasesNeedOutcomeSync(panels: TagPanel[]): boolean {
  const buttons = panels.find(isGamePhasesPanel)?.buttons;
  if (!buttons) return false;
  const labels = buttons.filter(({ mode, subCategory }) => mode === 'label' && subCategory === 'Outcome');
  if (OUTCOMES.some((outcome) => !labels.some(({ label }) => lower(label) === lower(outcome)))) return true;
  const targets = labels.find(({ label }) => label === 'Success')?.labelTargets ?? [];
  // Checked from the phases' side: a target left over from a deleted phase does not ask for a
  // sync.
  return buttons.filter(isPhaseButton).some(({ id, customSubTagGroups }) => {
    const values = customSubTagGroups?.find(({ category }) => category === 'Outcome')?.values ?? [];
    return !targets.includes(id) || OUTCOMES.some((outcome) => !values.includes(outcome));
  });
}

const hasOutcomes = ({ buttons }: TagPanel) =>
  buttons.some(
    ({ subCategory, customSubTagGroups }) =>
      lower(subCategory) === 'outcome' ||
      customSubTagGroups?.some(({ category }) => lower(category) === 'outcome'),
  );

/** The outcome tagging for boards from before there was any. */
export function addMissingOutcomes(panels: TagPanel[]): TagPanel[] {
  // The first Game Phases board decides for the whole list. If it is edited or shows any trace of
  // outcomes, even a partial one, the list is returned as it came.
  const board = panels.find(isGamePhasesPanel);
  return board && !isEditedBoard(board) && !hasOutcomes(board) ? ensureGamePhasesOutcomeSubs(panels) : panels;
}

const records = ({ type, mode, disabled }: TagButtonConfig) =>
  mode !== 'label' && type !== 'descriptor' && !disabled;

/** Phases ask for no place on the pitch and begin 3 seconds before the press. */
export function upgradeGamePhasesTiming(panel: TagPanel): TagPanel {
  if (!isGamePhasesPanel(panel) || !needsUpgrade(panel, GAME_PHASES_TIMING_UPGRADE)) return panel;
  // The mark is set along with the values, so that a pre-roll or location the user picks later is
  // not overwritten on the next read.
  return changeButtons(markUpgraded(panel, GAME_PHASES_TIMING_UPGRADE), records, (button) => ({
    ...button,
    locationMode: 'none',
    preDuration: 3,
  }));
}

/** Brings the board to the present canvas: factory buttons to their places, others scaled with the canvas. */
export function upgradeGamePhasesLayout(panel: TagPanel): TagPanel {
  if (!isGamePhasesPanel(panel) || !needsUpgrade(panel, GAME_PHASES_LAYOUT_UPGRADE)) return panel;
  const { width: canvasWidth, height: canvasHeight } = GAME_PHASES_CANVAS;
  // A canvas size that is missing or 0 counts as 600 by 400.
  const scaleX = canvasWidth / (panel.canvasWidth || 600);
  const scaleY = canvasHeight / (panel.canvasHeight || 400);
  const factory = new Map(buildGamePhasesPanel().buttons.map((button) => [button.id, button]));

  const place = (button: TagButtonConfig): TagButtonConfig => {
    const same = factory.get(button.id);
    if (same) {
      const { x, y, width, height, fontSize } = same;
      return { ...button, x, y, width, height, fontSize };
    }
    // A button with neither coordinate stays unplaced; if just one is missing, it counts as 0
    // below.
    if (button.x == null && button.y == null) return button;
    // Size comes before position, because the limit for x and y depends on the clamped size. Were
    // the canvas to grow from 600 to 900, a button 110 wide at x 560 would become 165 wide, and
    // its x of 840 would be held at 735 to stay inside.
    const width = clamp(Math.round((button.width || 110) * scaleX), 60, canvasWidth);
    const height = clamp(Math.round((button.height || 38) * scaleY), 34, canvasHeight);
    return {
      ...button,
      width,
      height,
      x: clamp(Math.round((button.x || 0) * scaleX), 0, canvasWidth - width),
      y: clamp(Math.round((button.y || 0) * scaleY), 0, canvasHeight - height),
      fontSize: Math.max(11, button.fontSize ?? 12),
    };
  };
  return {
    ...markUpgraded(panel, GAME_PHASES_LAYOUT_UPGRADE),
    layout: 'free',
    canvasWidth,
    canvasHeight,
    buttons: panel.buttons.map(place),
  };
}

/** Colours and groups of the factory's buttons follow the factory. */
export function applyGamePhasesLook(panel: TagPanel): TagPanel {
  if (!isGamePhasesPanel(panel)) return panel;
  const factory = new Map(buildGamePhasesPanel().buttons.map((button) => [button.id, button]));
  return {
    ...panel,
    groups: copyGroups(GAME_PHASES_GROUPS),
    buttons: panel.buttons.map((button) => {
      // Matching is by id, so a renamed factory button still gets its colours and group back,
      // while a button with an id unknown to the factory keeps its own.
      const same = factory.get(button.id);
      if (!same) return button;
      const { color, textColor, groupId } = same;
      return { ...button, color, textColor, groupId };
    }),
  };
}

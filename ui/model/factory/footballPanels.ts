/*
 * Turns the football data tables into the three boards a user starts with. Each board has a button
 * builder and a panel builder that wraps the buttons with id, kind and groups. The phase board
 * takes positions from its rows, whereas the individual and scouting boards are laid out by
 * layoutButtonGrid, which also yields their canvas size. The side of play of an event type decides
 * its button group on those two boards.
 */
import { type SideOfPlay, sideOfPlay } from '../data/eventTypeSets';
import {
  GAME_PHASES_GROUPS,
  GAME_PHASES_LABEL_TARGETS,
  GAME_PHASES_OUTCOME_PARENT_IDS,
  GAME_PHASES_ROWS,
  INDIVIDUAL_GROUPS,
  INDIVIDUAL_ROWS,
  SCOUTING_COLORS,
  SCOUTING_GROUPS,
  SCOUTING_TYPES,
} from '../data/footballBoards';
import { eventTypeEntry } from '../eventTypes';
import { readableTextColor } from '../format';
import { factorySubTagGroups } from '../subTagGroups';
import { createTagButton, type TagButtonConfig, type TagPanel } from '../tagPanel';
import {
  type ButtonGrid,
  copyGroups,
  type LaidOutButtons,
  layoutButtonGrid,
  playerButtons,
  slug,
} from './boardParts';

/**
 * Fixed, not computed, because the phase rows bring their own x, y, width and height; a row placed
 * outside these bounds would leave the canvas.
 */
export const GAME_PHASES_CANVAS = { width: 460, height: 392 };

/** Seconds. Buttons that users add to a phase board start with the same. */
export const GAME_PHASES_PRE_DURATION = 3;

export const INDIVIDUAL_GROUP_FILLS: Record<SideOfPlay, { fill: string }> = {
  attack: { fill: '#AEE51A' },
  defense: { fill: '#6366F1' },
  gk: { fill: '#1D4ED8' },
};

/**
 * Reads the third item of a row, the colour, and skips the label.
 */
export const INDIVIDUAL_TYPE_COLORS: ReadonlyMap<string, string> = new Map(
  INDIVIDUAL_ROWS.map(([eventType, , color]) => [eventType, color]),
);

const LABEL_CATEGORIES = { third: 'Third', outcome: 'Outcome', side: 'Side' };

export function buildGamePhasesButtons(): TagButtonConfig[] {
  return GAME_PHASES_ROWS.map(([label, role, group, [x, y, width, height], color, textColor]) => {
    // The slug of the caption makes both the id and the event type: 'High Press' gives
    // 'gp-high-press' and 'phase-high-press'. Changing a caption therefore changes both, and
    // GAME_PHASES_OUTCOME_PARENT_IDS has to follow, since it is matched against the id.
    const id = `gp-${slug(label)}`;
    const look: Partial<TagButtonConfig> = {
      id,
      label,
      eventType: `phase-${slug(label)}`,
      groupId: `grp-gp-${group}`,
      color,
      textColor: textColor ?? readableTextColor(color),
      x,
      y,
      width,
      height,
      fontSize: 11,
      fontWeight: 700,
      locationMode: 'none',
      postDuration: 0,
    };
    // These three roles describe other buttons' events instead of recording their own. The target
    // list is copied, so boards don't share one array.
    if (role === 'third' || role === 'outcome' || role === 'side') {
      return createTagButton({
        ...look,
        mode: 'label',
        preDuration: 0,
        subCategory: LABEL_CATEGORIES[role],
        labelTargets: [...GAME_PHASES_LABEL_TARGETS[role]],
        ...(role === 'side' && { shape: 'triangle' }),
      });
    }
    // Any other role records, and the role itself serves as the exclusion group, so buttons with
    // the same role share one. Only the listed parent ids get the Outcome sub-tags.
    return createTagButton({
      ...look,
      mode: 'manual',
      preDuration: GAME_PHASES_PRE_DURATION,
      exclusionGroup: role,
      ...(GAME_PHASES_OUTCOME_PARENT_IDS.includes(id) && {
        useCustomSubTags: true,
        customSubTagGroups: [{ category: 'Outcome', values: ['Success', 'Unsuccess'] }],
      }),
    });
  });
}

export function buildIndividualButtons(): LaidOutButtons {
  // The fields after the spread win over what playerButtons set. The `ind2-` prefix goes before
  // the event type to make the id, so a type may occur only once in the rows if ids are to stay
  // unique.
  const buttons = playerButtons(INDIVIDUAL_ROWS, 'grp-ind-', 'ind2-').map((button) => ({
    ...button,
    textColor: readableTextColor(button.color),
    shape: 'float3d',
    fontWeight: 800,
    fontSize: 11,
    ...(button.eventType === 'ball-recovery' && {
      useCustomSubTags: true,
      customSubTagGroups: factorySubTagGroups('ball-recovery'),
    }),
  }));
  // Four columns give a canvas width of 2 * 12 + 4 * 88 + 3 * 10 = 406.
  return layoutButtonGrid(buttons, { w: 88, h: 52, columns: 4, gap: 10, margin: 12 });
}

// These two captions name their sub-tags as well.
const SCOUTING_LABELS: Readonly<Record<string, string>> = {
  offside: 'Offside [Offside]',
  'fifty-fifty': '( 50/50) [ Loose  - won ]',
};

export function buildScoutingButtons(
  types: readonly string[],
  { idPrefix, ...grid }: ButtonGrid & { idPrefix: string },
): LaidOutButtons {
  const buttonsOf = (group: SideOfPlay) => {
    const colors = SCOUTING_COLORS[group];
    // The filter keeps the order of `types`, and the index below counts within one side, not over
    // the whole list.
    const ofGroup = types.filter((eventType) => sideOfPlay(eventType) === group);
    return ofGroup.map((eventType, index) => {
      const entry = eventTypeEntry(eventType);
      // Colours go by position and the last one repeats: with 3 colours, the fifth button of a
      // side gets the third colour. An empty list gives an empty string.
      const color = colors[index] ?? colors.at(-1) ?? '';
      return createTagButton({
        id: `${idPrefix}${eventType}`,
        label: SCOUTING_LABELS[eventType] ?? entry?.label ?? eventType,
        shortcut: entry?.shortcut ?? '',
        eventType,
        groupId: `grp-ind-${group}`,
        color,
        textColor: readableTextColor(color),
        fontSize: 10,
        locationMode: ['pass', 'shot', 'cross'].includes(eventType) ? 'double' : 'single',
        requiresReceiver: eventType === 'pass',
      });
    });
  };
  // The sides follow each other without a break, so a new side can start in the middle of a row.
  return layoutButtonGrid([...buttonsOf('attack'), ...buttonsOf('defense'), ...buttonsOf('gk')], grid);
}

export function buildGamePhasesPanel(): TagPanel {
  return {
    id: 'panel-game-phases',
    name: 'Game Phases',
    buttons: buildGamePhasesButtons(),
    groups: copyGroups(GAME_PHASES_GROUPS),
    passwordProtected: false,
    kind: 'phases',
    layout: 'free',
    canvasWidth: GAME_PHASES_CANVAS.width,
    canvasHeight: GAME_PHASES_CANVAS.height,
  };
}

export function buildIndividualPanel(): TagPanel {
  // The spread brings the buttons together with the canvas width and height that belong to their
  // grid.
  return {
    id: 'panel-individual-2',
    name: 'Individual',
    ...buildIndividualButtons(),
    groups: copyGroups(INDIVIDUAL_GROUPS),
    passwordProtected: false,
    kind: 'individual',
    flowMode: 'record-first',
    layout: 'grid',
    sport: 'football',
  };
}

const SCOUTING_GRID = { w: 78, h: 36, columns: 4, gap: 6, margin: 8 };

export function buildScoutingPanel(): TagPanel {
  // The grid constant and the id prefix travel in one object; buildScoutingButtons takes the
  // prefix out and hands the rest to the layout.
  return {
    id: 'panel-scouting',
    name: 'Scouting',
    ...buildScoutingButtons(SCOUTING_TYPES, { idPrefix: 'sco-', ...SCOUTING_GRID }),
    groups: copyGroups(SCOUTING_GROUPS),
    passwordProtected: false,
    kind: 'individual',
    flowMode: 'detailed',
    layout: 'grid',
  };
}

/** The boards that a football user starts with, new on every call. */
export const createFootballFactoryPanels = (): TagPanel[] => [
  buildGamePhasesPanel(),
  buildIndividualPanel(),
  buildScoutingPanel(),
];

import type { Sport, SubTag, TeamSide } from '../core/data/records';
import { DEFAULT_PRE_DURATION } from './eventTypes';
import { type BoardIdentity, isKnownAs, knownBoards } from './knownBoards';

export type PanelKind = 'phases' | 'individual' | 'team' | 'custom';

/** "location-first" is an older name that means the same as "record-first". */
export type FlowMode = 'quick' | 'detailed' | 'record-first' | 'location-first';

export type LocationMode = 'single' | 'double' | 'none';

/** A tag board. All records of this file are stored as JSON, so "none" is always a member left out. */
export interface TagPanel {
  id: string;
  name: string;
  buttons: TagButtonConfig[];
  groups: TagGroup[];
  passwordProtected: boolean;
  password?: string;
  /** Missing in older boards: ask `panelKindOf`. */
  kind?: PanelKind;
  flowMode?: FlowMode;
  /** "grid" shows the buttons by group, "free" at their x and y on a canvas. */
  layout: 'grid' | 'free';
  canvasWidth: number;
  canvasHeight: number;
  bgColor?: string;
  sport?: Sport;
  appliedUpgrades?: string[];
  hidden?: boolean;
}

export interface TagGroup {
  id: string;
  name: string;
  color: string;
  collapsed: boolean;
  shape?: string;
}

/** One category of sub-tags with the values offered for it. */
export interface SubTagGroup {
  category: string;
  values: string[];
}

export interface TagButtonConfig {
  id: string;
  label: string;
  /** A "category" button makes events, a "descriptor" adds sub-tags to the events of others. */
  type: 'category' | 'descriptor';
  /** One press makes a clip ("auto"), starts and ends a recording ("manual") or adds a sub-tag ("label"). */
  mode: 'auto' | 'manual' | 'label';
  color: string;
  textColor: string;
  shape: string;
  size: { w: number; h: number };
  shortcut: string;
  eventType: string;
  showLabel: boolean;
  transparent: boolean;
  /** Seconds. */
  preDuration: number;
  /** Seconds. */
  postDuration: number;
  pointsValue: number;
  autoDescriptors: string[];
  /** Presses in the open match; always 0 in storage. */
  clickCount: number;
  /** Seconds recorded in the open match; always 0 in storage. */
  totalDuration: number;
  /** Buttons of one group never record together. */
  exclusionGroup?: string;
  x: number;
  y: number;
  width: number;
  height: number;
  fontSize: number;
  fontFamily: string;
  fontWeight: number;
  fontStyle: 'normal' | 'italic';
  /** The descriptor buttons that serve this button. */
  linkedCompanions: string[];
  /** Category buttons that may record together with this one. */
  linkedMainCompanions: string[];
  linkedConflicts: string[];
  linkedTriggers: string[];
  /** The buttons whose recordings a label button marks. */
  labelTargets: string[];
  locationMode: LocationMode;
  requiresReceiver: boolean;
  requiresGoalMouth: boolean;
  /** Category of the sub-tag that a descriptor or label button adds. */
  subCategory?: string;
  groupId?: string;
  disabled?: boolean;
  useCustomSubTags?: boolean;
  customSubTagGroups?: SubTagGroup[];
  /** Attached to every event of the button. */
  fixedSubTags?: SubTag[];
  teamOverride?: TeamSide;
  imageUrl?: string;
}

const newButtonId = () => `btn-${Date.now()}-${Math.random().toString(36).slice(2, 6).padEnd(4, '0')}`;

/** A button with the defaults wherever `overrides` has no such field. */
export function createTagButton(overrides: Partial<TagButtonConfig> = {}): TagButtonConfig {
  return {
    id: newButtonId(),
    label: 'New Button',
    type: 'category',
    mode: 'auto',
    color: '#3b82f6',
    textColor: '#ffffff',
    shape: 'rounded',
    size: { w: 1, h: 1 },
    shortcut: '',
    eventType: '',
    showLabel: true,
    transparent: false,
    preDuration: DEFAULT_PRE_DURATION,
    postDuration: 5,
    pointsValue: 0,
    autoDescriptors: [],
    clickCount: 0,
    totalDuration: 0,
    x: 0,
    y: 0,
    width: 110,
    height: 56,
    fontSize: 12,
    fontFamily: 'inherit',
    fontWeight: 600,
    fontStyle: 'normal',
    linkedCompanions: [],
    linkedMainCompanions: [],
    linkedConflicts: [],
    linkedTriggers: [],
    labelTargets: [],
    locationMode: 'single',
    requiresReceiver: false,
    requiresGoalMouth: false,
    subCategory: 'Type',
    ...overrides,
  };
}

type MaybePanel = Pick<TagPanel, 'id' | 'name' | 'kind' | 'flowMode'> | null | undefined;

/** Boards older than the field `kind` are told by their name or id. */
export function panelKindOf(panel: MaybePanel): PanelKind {
  if (!panel) return 'custom';
  return panel.kind ?? knownBoards(panel).find(({ kind }) => kind)?.kind ?? 'custom';
}

const recordsFirst = (flowMode: FlowMode | undefined) =>
  flowMode === 'record-first' || flowMode === 'location-first';

const isKnownFor = (flow: FlowMode, panel: BoardIdentity) =>
  knownBoards(panel).some((known) => known.flow === flow);

const FLOW_MODES: readonly (string | undefined)[] = ['quick', 'detailed', 'record-first', 'location-first'];

/** A board that says its flow has no other; older ones are known by their name or id. */
function asksInFlow(panel: MaybePanel, flow: 'quick' | 'detailed'): boolean {
  if (!panel || panelKindOf(panel) !== 'individual') return false;
  return FLOW_MODES.includes(panel.flowMode) ? panel.flowMode === flow : isKnownFor(flow, panel);
}

/** Player, place and sub-tags are asked at each press. */
export const isQuickFlowPanel = (panel: MaybePanel): boolean => asksInFlow(panel, 'quick');

export const isDetailedFlowPanel = (panel: MaybePanel): boolean => asksInFlow(panel, 'detailed');

/** The clip is recorded first and described afterwards. The id counts even beside another flow mode. */
export function isRecordFirstPanel(panel: MaybePanel): boolean {
  if (!panel || panelKindOf(panel) !== 'individual') return false;
  return recordsFirst(panel.flowMode) || isKnownFor('record-first', panel);
}

/** The football Individual board under any of the ids and names that it had. */
export function isIndividual2Panel(panel: MaybePanel): boolean {
  if (!panel) return false;
  if (isKnownAs(panel, 'panel-individual-2')) return true;
  return recordsFirst(panel.flowMode) && isKnownAs({ name: panel.name }, 'panel-individual');
}

/** A board that counts team statistics; older ones are known by their name or id only. */
export const isTeamStatsPanel = (panel: MaybePanel): boolean =>
  panelKindOf(panel) === 'team' || knownBoards(panel ?? {}).some((known) => known.countsTeamStats);

/** This board has a tagger of its own: plain presses would miss what its statistics need. */
export const isLivePanel = (panel: BoardIdentity): boolean => knownBoards(panel).some((known) => known.live);

export const isEnabledCategoryButton = (button: TagButtonConfig | null | undefined): boolean =>
  button?.type === 'category' && !button.disabled;

/** A link between two buttons may be kept at either. */
export const eitherLists = (
  a: TagButtonConfig,
  b: TagButtonConfig,
  list: 'linkedMainCompanions' | 'linkedConflicts',
) => a[list].includes(b.id) || b[list].includes(a.id);

function areCompanions(a: TagButtonConfig, b: TagButtonConfig): boolean {
  if (eitherLists(a, b, 'linkedMainCompanions')) return true;
  return (a.mode === 'label' || b.mode === 'label') && !eitherLists(a, b, 'linkedConflicts');
}

/** The buttons of `buttons` that may go on recording while `button` does. */
export function companionButtonIds(button: TagButtonConfig, buttons: TagButtonConfig[]): Set<string> {
  const companions = buttons.filter(
    (other) => other.id !== button.id && isEnabledCategoryButton(other) && areCompanions(button, other),
  );
  return new Set(companions.map((other) => other.id));
}

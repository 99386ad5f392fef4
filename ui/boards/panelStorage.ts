/*
 * Keeps each sport's boards in this device's storage and brings them up to date whenever they are
 * read. Reading tries a list of keys in order, turns the text into boards through
 * parseStoredPanels and takes the first that yields some, with the factory boards as the last
 * resort. Writing puts down the boards without counters, then a separate meta entry with their
 * time and owner, and clears football's earlier keys only once both are stored. A further entry
 * per sport holds the boards that unsynced edits began with.
 */
import type { Sport } from '../core/data/records';
import { readJson, readStored, removeStored } from '../core/page/storage';
import { removeStoredSafely, writeStoredSafely } from '../core/page/storedCopies';
import { tagTemplateStorageKey } from '../model/coreBoards';
import { GAME_PHASES_OUTCOME_PARENT_IDS } from '../model/data/footballBoards';
import { normalizeSport } from '../model/matchSport';
import { migrateTagPanels, REMOVED_PANEL_IDS, REMOVED_PANEL_NAMES } from '../model/migration';
import { ensureGamePhasesOutcomeSubs, gamePhasesNeedOutcomeSync } from '../model/migration/gamePhases';
import {
  handballPhasesIsStale,
  handballPhasesNeedsGroupOrder,
  syncHandballIndividualToFactory,
  syncHandballPhasesToFactory,
  upgradeHandballPhasesGroupOrder,
} from '../model/migration/handball';
import {
  footballPanelsNeedBallRecoverySync,
  syncBallRecoverySubTags,
  syncIndividual2ToFactory,
} from '../model/migration/playerBoards';
import type { TagPanel } from '../model/tagPanel';
import { stripPanelCounters } from './buttonCounters';

interface TagPanelsMeta {
  /** Unix milliseconds. */
  updatedAt: number;
  userId: string | null;
}

/** Football boards of earlier versions, the first version's key before the numbered ones. */
const TAG_TEMPLATE_LEGACY_KEYS: readonly string[] = [
  'tag-template',
  ...Array.from({ length: 13 }, (_, index) => `tag-template-v${index + 2}`),
];

/**
 * The current key comes first, so it wins over what earlier versions left behind: for football
 * then tag-template and tag-template-v2 up to v14 (index 12 + 2). Handball has no earlier keys,
 * and adding them would show football boards as its own.
 */
const panelKeys = (sport: string): string[] => [
  tagTemplateStorageKey(sport),
  ...(sport === 'handball' ? [] : TAG_TEMPLATE_LEGACY_KEYS),
];

const metaKey = (sport: string) => `${tagTemplateStorageKey(sport)}:meta`;

/**
 * Other JSON, such as 5 or null, becomes an empty object, so callers can destructure; they check
 * the type of each member themselves.
 */
function readMeta(sport: string): Partial<Record<keyof TagPanelsMeta, unknown>> {
  const meta = readJson(metaKey(sport));
  return meta !== null && typeof meta === 'object' ? meta : {};
}

/**
 * A sport that a panel already has wins over the one passed in.
 */
export const stampSport = (panels: TagPanel[], sport: Sport): TagPanel[] =>
  panels.map((panel) => ({ ...panel, sport: panel.sport ?? sport }));

/** Boards from a stored list or its JSON text, brought up to date. Null when there is none. */
export function parseStoredPanels(value: unknown, sport: string = 'football'): TagPanel[] | null {
  // The try spans the migration too, so boards that it can't handle count as none and the caller
  // moves on to its next source.
  try {
    const panels: unknown = typeof value === 'string' ? JSON.parse(value) : value;
    // An empty list must be null here, or it would hide earlier keys and the factory boards.
    if (!Array.isArray(panels) || panels.length === 0) return null;
    return migrateTagPanels(panels, normalizeSport(sport));
  } catch {
    return null;
  }
}

export function readStoredTagPanels(sport: string = 'football'): TagPanel[] | null {
  for (const key of panelKeys(sport)) {
    const panels = parseStoredPanels(readStored(key), sport);
    if (panels) return panels;
  }
  return null;
}

/** The boards of this device, or the factory's where none are stored. */
export const loadPanelsFromLocalStorage = (sport: string = 'football'): TagPanel[] =>
  readStoredTagPanels(sport) ?? migrateTagPanels([], normalizeSport(sport));

/**
 * Looks at the raw text only: a stored [] answers true although readStoredTagPanels finds no
 * boards in it.
 */
export const hasStoredTagPanels = (sport: string = 'football'): boolean =>
  panelKeys(sport).some((key) => Boolean(readStored(key)));

/** Unix milliseconds; 0 when unknown. */
export function readLocalTagPanelsUpdatedAt(sport: string = 'football'): number {
  const { updatedAt } = readMeta(sport);
  return typeof updatedAt === 'number' ? updatedAt : 0;
}

/** The user whose boards are stored on this device. */
export function readLocalTagPanelsOwner(sport: string = 'football'): string | null {
  const { userId } = readMeta(sport);
  return typeof userId === 'string' && userId ? userId : null;
}

const loadTagPanelsBySport = () => ({
  football: loadPanelsFromLocalStorage('football'),
  handball: loadPanelsFromLocalStorage('handball'),
});

/** Without `userId` the boards keep the owner they had. False when the browser refuses to store them. */
export function persistPanelsLocal(
  panels: TagPanel[],
  sport: string = 'football',
  options: Partial<TagPanelsMeta> = {},
): boolean {
  const stored = stampSport(stripPanelCounters(panels), normalizeSport(sport));
  // The old owner is read before the meta is replaced. Undefined keeps that owner, while null
  // removes it.
  const meta: TagPanelsMeta = {
    updatedAt: options.updatedAt ?? Date.now(),
    userId: options.userId === undefined ? readLocalTagPanelsOwner(sport) : options.userId,
  };
  const saved =
    writeStoredSafely(tagTemplateStorageKey(sport), JSON.stringify(stored)) &&
    writeStoredSafely(metaKey(sport), JSON.stringify(meta));
  // These keys may hold the only copy, so a failed write leaves them in place.
  if (saved && sport !== 'handball') TAG_TEMPLATE_LEGACY_KEYS.forEach((key) => void removeStored(key));
  return saved;
}

const editedFromKey = (sport: Sport) => `${tagTemplateStorageKey(sport)}:edited-from`;

/** The boards that the edits of this device began with, while the account lacks these edits; else null. */
export const readEditedFrom = (sport: Sport): TagPanel[] | null =>
  parseStoredPanels(readStored(editedFromKey(sport)), sport);

/**
 * Null ends the record, which is how readEditedFrom comes to answer null.
 */
export function keepEditedFrom(panels: TagPanel[] | null, sport: Sport) {
  if (panels)
    writeStoredSafely(editedFromKey(sport), JSON.stringify(stampSport(stripPanelCounters(panels), sport)));
  else removeStoredSafely(editedFromKey(sport));
}

/** Stores the boards that came with an imported project or match. */
function persistTagPanelsBySport(bundle?: Partial<Record<Sport, unknown>> | null): void {
  for (const sport of ['football', 'handball'] as const) {
    // A sport that is missing, empty or unreadable in the bundle keeps the boards this device has.
    const panels = parseStoredPanels(bundle?.[sport], sport);
    if (panels) persistPanelsLocal(panels, sport);
  }
}

export const tagPanelStorageModule = {
  readStoredTagPanels,
  loadPanelsFromLocalStorage,
  hasStoredTagPanels,
  readLocalTagPanelsUpdatedAt,
  readLocalTagPanelsOwner,
  loadTagPanelsBySport,
  persistPanelsLocal,
  persistTagPanelsBySport,
  migrateTagPanels,
  ensureGamePhasesOutcomeSubs,
  gamePhasesNeedOutcomeSync,
  syncBallRecoverySubTags,
  footballPanelsNeedBallRecoverySync,
  syncIndividual2ToFactory,
  syncCorePanelsToFactory: syncIndividual2ToFactory,
  syncHandballIndividualToFactory,
  syncHandballPhasesToFactory,
  handballPhasesIsStale,
  handballPhasesNeedsGroupOrder,
  upgradeHandballPhasesGroupOrder,
  GAME_PHASES_OUTCOME_PARENT_IDS,
  REMOVED_PANEL_IDS,
  REMOVED_PANEL_NAMES,
};

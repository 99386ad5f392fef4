/*
 * Stores the click and duration counters of the tag buttons, one entry per match, apart from the
 * boards. Loading and saving go by project and match, while extracting and applying carry the
 * numbers between boards and a record by button id. Applying returns new boards and leaves those
 * passed in as they were.
 */
import { readJson, removeStored, storedKeys, writeStored } from '../core/page/storage';
import type { TagPanel } from '../model/tagPanel';

interface ButtonCounter {
  clickCount: number;
  /** Seconds of video recorded. */
  totalDuration: number;
  /** The ids of the events that were there when the counter was reset. */
  setAside?: string[];
}

/** The counters of one match by button id. Boards are shared by all matches and stored without them. */
export type ButtonCounters = Record<string, ButtonCounter>;

type Id = string | null | undefined;

const PREFIX = 'zv_tag_btn_counts_v1:';

/**
 * Project p and match m give `zv_tag_btn_counts_v1:p:m`; without a project it is
 * `zv_tag_btn_counts_v1:noproj:m`.
 */
const buttonCountersKey = (projectId: Id, matchId: Id): string =>
  `${PREFIX}${projectId || 'noproj'}:${matchId || 'nomatch'}`;

function loadButtonCounters(projectId: Id, matchId: Id): ButtonCounters {
  if (!matchId) return {};
  const stored = readJson(buttonCountersKey(projectId, matchId));
  return stored !== null && typeof stored === 'object' ? (stored as ButtonCounters) : {};
}

function saveButtonCounters(projectId: Id, matchId: Id, counters: ButtonCounters): void {
  if (matchId) writeStored(buttonCountersKey(projectId, matchId), JSON.stringify(counters));
}

function clearButtonCounters(projectId: Id, matchId: Id): void {
  if (matchId) removeStored(buttonCountersKey(projectId, matchId));
}

function clearProjectButtonCounters(projectId: Id): void {
  if (!projectId) return;
  // The colon at the end keeps project 1 from clearing the counters of project 12.
  const keys = storedKeys().filter((key) => key.startsWith(`${PREFIX}${projectId}:`));
  for (const key of keys) removeStored(key);
}

/**
 * Buttons with both numbers at 0 are left out; if an id occurs twice, the later button wins.
 */
function extractCountersFromPanels(panels: TagPanel[]): ButtonCounters {
  const counted = panels
    .flatMap((panel) => panel.buttons ?? [])
    .map(({ id, clickCount = 0, totalDuration = 0 }) => [id, { clickCount, totalDuration }] as const)
    .filter(([, { clickCount, totalDuration }]) => clickCount > 0 || totalDuration > 0);
  return Object.fromEntries(counted);
}

function applyCountersToPanels(panels: TagPanel[], counters?: ButtonCounters | null): TagPanel[] {
  // A Map finds only the record's own keys, whereas a plain lookup of an id like `constructor`
  // would find an inherited member.
  const byId = new Map(Object.entries(counters ?? {}));
  return panels.map((panel) => ({
    ...panel,
    buttons: (panel.buttons ?? []).map((button) => {
      // A button without an entry gets 0, whatever it carried before. `stripPanelCounters` relies
      // on this by passing no counters.
      const { clickCount = 0, totalDuration = 0 } = byId.get(button.id) ?? {};
      return { ...button, clickCount, totalDuration };
    }),
  }));
}

/** The boards with every counter at zero, as they are stored. */
export const stripPanelCounters = (panels: TagPanel[]): TagPanel[] => applyCountersToPanels(panels);

export const buttonCountersModule = {
  buttonCountersKey,
  loadButtonCounters,
  saveButtonCounters,
  clearButtonCounters,
  clearProjectButtonCounters,
  stripPanelCounters,
  extractCountersFromPanels,
  applyCountersToPanels,
};

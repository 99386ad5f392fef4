import type { Player, TeamSide } from '../../core/data/records';
import { isRecord } from '../../core/isRecord';
import { readJson } from '../../core/page/storage';
import { writeStoredSafely } from '../../core/page/storedCopies';

/** The ids of the players on court. */
export type HbLineup = Record<TeamSide, string[]>;

/** The line-up from this second of the match on. */
export interface HbLineupSnapshot extends HbLineup {
  clockSec: number;
}

export const HB_ON_COURT = 7;
const KEPT_SNAPSHOTS = 200;

const lineupKey = (matchKey: string) => `hb-live-lineup:${matchKey}`;
const timelineKey = (matchKey: string) => `hb-live-lineup-tl:${matchKey}`;

export const initialHbLineupIds = (ids: readonly string[], count = HB_ON_COURT): string[] =>
  ids.slice(0, count);

const isLineup = (value: unknown): value is HbLineup =>
  isRecord(value) && Array.isArray(value.home) && Array.isArray(value.away);

export function readHbLineup(matchKey: string): HbLineup | null {
  const stored = readJson(lineupKey(matchKey));
  return isLineup(stored) ? stored : null;
}

export const saveHbLineup = (matchKey: string, lineup: HbLineup) =>
  void writeStoredSafely(lineupKey(matchKey), JSON.stringify(lineup));

export function readHbLineupTimeline(matchKey: string): HbLineupSnapshot[] {
  const stored = readJson(timelineKey(matchKey));
  if (!Array.isArray(stored)) return [];
  return stored.filter((one): one is HbLineupSnapshot => isLineup(one) && 'clockSec' in one);
}

/** Gives the history after the call. A line-up that is there already changes nothing, unless it is forced. */
export function appendHbLineupSnapshot(
  matchKey: string,
  clockSec: number,
  { home, away }: HbLineup,
  force = false,
): HbLineupSnapshot[] {
  const known = readHbLineupTimeline(matchKey);
  const last = known.at(-1);
  if (!force && last && String(last.home) === String(home) && String(last.away) === String(away))
    return known;
  const next = [...known, { clockSec, home: [...home], away: [...away] }].slice(-KEPT_SNAPSHOTS);
  writeStoredSafely(timelineKey(matchKey), JSON.stringify(next));
  return next;
}

/** More changes at once tell who plays, not who was changed. */
const MOST_CHANGED = 3;

const isSubstitution = (before: HbLineup, after: HbLineup): boolean => {
  const changed = (['home', 'away'] as const).map(
    (side) => after[side].filter((id) => !before[side].includes(id)).length,
  );
  return Math.max(...changed) > 0 && Math.max(...changed) <= MOST_CHANGED;
};

/**
 * Who plays from now on. The first line-up holds from the start of the match; if it only changes a few of the seven
 * that were shown until now, those have played so far.
 */
export function noteHbLineup(matchKey: string, clockSec: number, shown: HbLineup, lineup: HbLineup) {
  saveHbLineup(matchKey, lineup);
  const isFirst = readHbLineupTimeline(matchKey).length === 0;
  const hasPlayed = isFirst && clockSec > 0 && isSubstitution(shown, lineup);
  if (hasPlayed) appendHbLineupSnapshot(matchKey, 0, shown);
  appendHbLineupSnapshot(matchKey, isFirst && !hasPlayed ? 0 : Math.round(clockSec), lineup);
}

/**
 * In the order of the squad. Until somebody tells who plays, it is whoever stands first in it: one who is entered during
 * the match, in haste and without a position, takes nobody's place.
 */
export function hbPlayersOf(squad: readonly Player[], ids: readonly string[] = []): Player[] {
  const known = squad.filter(({ id }) => ids.includes(id));
  if (known.length > 0) return known;
  const able = squad.filter(({ position }) => position !== 'SUB');
  const first = [...able].sort((a, b) => Number(!a.position) - Number(!b.position)).slice(0, HB_ON_COURT);
  return able.filter((player) => first.includes(player));
}

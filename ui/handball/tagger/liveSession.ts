import { isRecord } from '../../core/isRecord';
import { readJson } from '../../core/page/storage';
import { writeStoredSafely } from '../../core/page/storedCopies';
import { createStore, type Store } from '../../core/store';
import { type HbLineup, readHbLineup } from '../../model/handballLive/lineups';
import type { HbClockMark } from '../../model/handballLive/matchClock';
import { type HbLiveTag, NEW_LIVE_TAG } from './liveTag';

/** What the tagger knows of a match beside its events. It outlives the screen, and the application's sudden end. */
export interface LiveSession {
  tag: HbLiveTag;
  /** Pauses; the starts of halves are events. */
  marks: HbClockMark[];
  /** The events that undo takes back, the last one at the end. */
  addedIds: string[];
  /** "End match" was pressed. */
  hasEnded: boolean;
  /** Null until somebody has told who plays. */
  lineup: HbLineup | null;
}

const KEPT_IDS = 30;
const keyOf = (matchKey: string) => `hb-live-session:${matchKey}`;

const listOf = <Item>(value: unknown, isItem: (one: unknown) => boolean): Item[] =>
  Array.isArray(value) ? value.filter(isItem) : [];
/** The end of a half was one too, until it became an event. */
const isMark = (one: unknown) =>
  isRecord(one) &&
  !one.isHalfEnd &&
  [one.at, one.seconds].every(Number.isFinite) &&
  (one.half === 1 || one.half === 2);

function readSession(matchKey: string): LiveSession {
  const stored = readJson(keyOf(matchKey));
  const { marks, addedIds, hasEnded, phase, systems } = isRecord(stored) ? stored : {};
  const isKnown = isRecord(systems) && isRecord(systems.attack) && isRecord(systems.defense);
  return {
    tag: {
      ...NEW_LIVE_TAG,
      phase: phase === 'defense' ? 'defense' : 'attack',
      ...(isKnown && { systems: systems as unknown as HbLiveTag['systems'] }),
    },
    marks: listOf(marks, isMark),
    addedIds: listOf(addedIds, (id) => typeof id === 'string'),
    hasEnded: hasEnded === true,
    lineup: readHbLineup(matchKey),
  };
}

const sessions = new Map<string, Store<LiveSession>>();

/** Where nothing can be stored, it lives in memory. */
export function liveSessionOf(matchKey: string): Store<LiveSession> {
  const known = sessions.get(matchKey);
  if (known) return known;
  const session = createStore(readSession(matchKey));
  const lasting = () => {
    const { tag, marks, addedIds, hasEnded } = session.get();
    return JSON.stringify({ marks, addedIds, hasEnded, phase: tag.phase, systems: tag.systems });
  };
  let written = lasting();
  session.subscribe(() => {
    const text = lasting();
    if (text === written) return;
    written = text;
    writeStoredSafely(keyOf(matchKey), text);
  });
  sessions.set(matchKey, session);
  return session;
}

export const withAddedId = (ids: readonly string[], id: string): string[] => [...ids, id].slice(-KEPT_IDS);

import { useMemo, useSyncExternalStore } from 'react';
import { readStored, storedKeys, writeStored } from '../core/page/storage';
import type { TypedMinutes } from '../model/ratings/minutesPlayed';

/** What this device keeps of a player beside his events. */
export interface PlayerReportRecord {
  /** Empty when there is none. */
  photoUrl: string;
  /** As the user typed them; empty while they are estimated. */
  minutesPlayed: string;
}

const PREFIX = 'playerReport:';
const keyOf = (playerId: string) => PREFIX + playerId;

/** The same store protects tagged events that were not sent yet: photos may not fill it. */
export const MOST_PHOTO_CHARACTERS = 2_500_000;

const EMBEDDED = /^data:image\/[A-Za-z0-9.+-]+;base64,/;
const ON_THE_WEB = /^https?:\/\//i;

export const isOnTheWeb = (address: string): boolean => ON_THE_WEB.test(address);

/** The address of a player's photo, or nothing where it is no picture that a document may load. */
export function acceptedPhoto(address: unknown): string {
  if (typeof address !== 'string') return '';
  return EMBEDDED.test(address) || isOnTheWeb(address) ? address : '';
}

/** Records that did not fit into the store, as text: they last as long as the page. */
const unkept = new Map<string, string>();
const listeners = new Set<() => void>();

const subscribe = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

const storedText = (playerId: string) => readStored(keyOf(playerId)) ?? '';
const textOf = (playerId: string) => unkept.get(playerId) ?? storedText(playerId);

/** Empty fields for what is no record. */
function recordIn(text: string): PlayerReportRecord {
  let stored: Partial<Record<keyof PlayerReportRecord, unknown>> | null = null;
  try {
    stored = JSON.parse(text || 'null');
  } catch {
    // Somebody else wrote there.
  }
  const minutes = stored?.minutesPlayed;
  return {
    photoUrl: acceptedPhoto(stored?.photoUrl),
    minutesPlayed: typeof minutes === 'string' || typeof minutes === 'number' ? String(minutes) : '',
  };
}

export const storedPlayerPhoto = (playerId: string): string => recordIn(textOf(playerId)).photoUrl;

/** The record of a player, drawn anew when it changes. */
export function usePlayerRecord(playerId: string): PlayerReportRecord {
  const text = useSyncExternalStore(subscribe, () => textOf(playerId));
  return useMemo(() => recordIn(text), [text]);
}

/** Another function after each change, so that what was worked out with it is worked out anew. */
const readMinutes = (): TypedMinutes => (playerId) => recordIn(textOf(playerId)).minutesPlayed;
let typedMinutes = readMinutes();

export const storedMinutes = (): TypedMinutes => typedMinutes;

/** The minutes that the user typed for any player, drawn anew when they change. */
export const useTypedMinutes = (): TypedMinutes => useSyncExternalStore(subscribe, storedMinutes);

const charactersOfOthers = (playerId: string): number =>
  storedKeys()
    .filter((key) => key.startsWith(PREFIX) && key !== keyOf(playerId))
    .reduce((sum, key) => sum + (readStored(key)?.length ?? 0), 0);

export type RecordKept = 'kept' | 'too many photos' | 'refused';

/** Changes a player's record. What can't be stored lasts until the page is closed. */
export function changePlayerRecord(playerId: string, change: Partial<PlayerReportRecord>): RecordKept {
  const record = { ...recordIn(textOf(playerId)), ...change };
  const text = JSON.stringify(record);
  const { photoUrl: photoBefore } = recordIn(storedText(playerId));
  const isTooMuch =
    record.photoUrl !== '' &&
    record.photoUrl !== photoBefore &&
    charactersOfOthers(playerId) + text.length > MOST_PHOTO_CHARACTERS;
  const isKept = !isTooMuch && writeStored(keyOf(playerId), text);
  if (isKept) unkept.delete(playerId);
  else {
    unkept.set(playerId, text);
    // Minutes are short: they are kept, with the photo that was there before.
    writeStored(keyOf(playerId), JSON.stringify({ ...record, photoUrl: photoBefore }));
  }
  typedMinutes = readMinutes();
  for (const listener of listeners) listener();
  if (isKept) return 'kept';
  return isTooMuch ? 'too many photos' : 'refused';
}

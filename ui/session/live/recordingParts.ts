import { deviceRecords } from '../../core/page/deviceRecords';
import { ifPageIsGone, PAGE_ID } from '../../core/page/openPages';
import { indexedHeader, type KeyPlace } from './webmParts';

/** A recording belongs to a live slot, and each session has a slot of its own. */
export interface RecordingPlace {
  matchId: string;
  videoId: string;
}

interface StoredRecording {
  type: string;
  /** The page that records it: what such a page has left without an end was cut off. */
  pageId: string;
  /** Set once it has ended and belongs to its slot. */
  name?: string;
}

interface RecordingPart {
  /** Read back, it lies on the disk and costs no memory. */
  bytes: Blob;
  /** Comes with the first part; a recording of another kind than WebM has none, and is played as it is. */
  header?: Uint8Array<ArrayBuffer> | null;
  /** Where in the recording's body it began when it was read; a piece before it may not have been stored. */
  offset: number;
  keys: KeyPlace[];
  endMs: number;
}

/** A browser gives no file for less: nothing in it could be played. */
const SMALLEST_FILE_BYTES = 800;

// What was written must be on the disk when the power goes.
const transact = deviceRecords('zv-live-recordings', 'parts', { durability: 'strict' });

const keyOf = ({ matchId, videoId }: RecordingPlace) => `${matchId}:${videoId}`;
const partKey = (place: RecordingPlace, number: number) =>
  `${keyOf(place)}:${String(number).padStart(8, '0')}`;
const partsOf = (place: RecordingPlace) => IDBKeyRange.bound(`${keyOf(place)}:`, `${keyOf(place)}:\uffff`);

export async function beginRecording(place: RecordingPlace, type: string): Promise<void> {
  await deleteRecording(place);
  const record: StoredRecording = { type, pageId: PAGE_ID };
  await transact('readwrite', (records) => records.put(record, keyOf(place)));
}

export const storePart = (place: RecordingPlace, number: number, part: RecordingPart) =>
  transact('readwrite', (records) => records.put(part, partKey(place, number)));

const recordOf = (place: RecordingPlace) =>
  transact<StoredRecording | undefined>('readonly', (records) => records.get(keyOf(place)));

/** The slot has its recording: there is nothing to recover. */
export async function finishRecording(place: RecordingPlace, name: string): Promise<void> {
  const record = await recordOf(place);
  if (record) await transact('readwrite', (records) => records.put({ ...record, name }, keyOf(place)));
}

/** Everything stored so far as one file, which takes no room of its own; null when there is too little. */
export async function loadRecording(place: RecordingPlace, name?: string): Promise<File | null> {
  const record = await recordOf(place);
  if (!record) return null;
  const parts = await transact<RecordingPart[]>('readonly', (records) => records.getAll(partsOf(place)));
  const header = parts[0]?.header;
  const endMs = parts.at(-1)?.endMs ?? 0;
  const head = header ? [indexedHeader(header, { endMs, keys: keysOf(parts) })] : [];
  const file = new File(
    [...head, ...parts.map(({ bytes }) => bytes)],
    name ?? record.name ?? 'live-tag.webm',
    {
      type: record.type,
    },
  );
  return file.size < SMALLEST_FILE_BYTES ? null : file;
}

function keysOf(parts: readonly RecordingPart[]): KeyPlace[] {
  let storedAt = 0;
  return parts.flatMap(({ bytes, offset, keys }) => {
    const shift = storedAt - offset;
    storedAt += bytes.size;
    return keys.map((key) => ({ ...key, offset: key.offset + shift }));
  });
}

/** Also where the browser stores nothing at all. */
export async function hasRecording(place: RecordingPlace): Promise<boolean> {
  try {
    return (await transact('readonly', (records) => records.count(partsOf(place)))) > 0;
  } catch {
    return false;
  }
}

export async function deleteRecording(place: RecordingPlace): Promise<void> {
  await transact('readwrite', (records) => records.delete(partsOf(place)));
  await transact('readwrite', (records) => records.delete(keyOf(place)));
}

export const deleteRecordingsOfMatch = (matchId: string) =>
  transact('readwrite', (records) => records.delete(IDBKeyRange.bound(`${matchId}:`, `${matchId}:\uffff`)));

/** The slots of the match whose recording was cut off, by a crash or a failure to end it. */
export async function cutOffRecordings(matchId: string): Promise<string[]> {
  const range = IDBKeyRange.bound(`${matchId}:`, `${matchId}:\uffff`);
  const keys = await transact('readonly', (records) => records.getAllKeys(range));
  const slots = keys.map((key) => String(key).split(':')).filter((key) => key.length === 2);
  const found: string[] = [];
  for (const [, videoId = ''] of slots) {
    const record = await recordOf({ matchId, videoId });
    if (!record || record.name) continue;
    const take = () => void found.push(videoId);
    if (record.pageId === PAGE_ID) take();
    else await ifPageIsGone(record.pageId, take);
  }
  return found;
}

import type { MatchEvent } from '../../core/data/records';
import { deviceRecords } from '../../core/page/deviceRecords';
import { ifPageIsGone, PAGE_ID } from '../../core/page/openPages';

/*
 * What is being recorded, as it would be stored if it ended now. Only a session that was cut off leaves such a note:
 * that of another open tab still runs.
 */

interface Note {
  matchId: string;
  pageId: string;
  events: MatchEvent[];
}

const transact = deviceRecords('zv-running-notes', 'notes');
const keyOf = ({ matchId, pageId }: Pick<Note, 'matchId' | 'pageId'>) => `${matchId}@${pageId}`;

/** In the order of the calls: the browser keeps transactions in turn, but not the opening of its database. */
let writing: Promise<unknown> = Promise.resolve();

function inTurn(write: () => Promise<unknown>) {
  writing = writing
    .then(write)
    .catch((error) => console.warn('[MatchContext] running tags not noted', error));
}

const forget = (note: Pick<Note, 'matchId' | 'pageId'>) =>
  inTurn(() => transact('readwrite', (notes) => notes.delete(keyOf(note))));

export function writeRunningNote(matchId: string, events: MatchEvent[]) {
  const note: Note = { matchId, pageId: PAGE_ID, events };
  if (events.length === 0) forget(note);
  else inTurn(() => transact('readwrite', (notes) => notes.put(note, keyOf(note))));
}

/** What was cut off. Call `forget` once it is stored. */
export interface CutOff {
  events: MatchEvent[];
  forget: () => void;
}

export const NOTHING_CUT_OFF: CutOff = { events: [], forget() {} };

/** A match must open all the same when the browser's database takes long, as it may after the sudden end of a computer. */
const READ_LIMIT_MS = 2000;

/** What is found only after the answer goes to `onLate`. */
export function readRunningNotes(
  matchId: string,
  onLate: (found: CutOff) => void = () => {},
): Promise<CutOff> {
  const read = async (): Promise<CutOff> => {
    await writing;
    const left: Note[] = [];
    for (const note of await transact<Note[]>('readonly', (notes) => notes.getAll())) {
      if (note.matchId !== matchId) continue;
      if (note.pageId === PAGE_ID) left.push(note);
      else await ifPageIsGone(note.pageId, () => void left.push(note));
    }
    return { events: left.flatMap(({ events }) => events), forget: () => left.forEach(forget) };
  };
  return new Promise((resolve) => {
    let isLate = false;
    setTimeout(() => {
      isLate = true;
      resolve(NOTHING_CUT_OFF);
    }, READ_LIMIT_MS);
    read()
      .catch(() => NOTHING_CUT_OFF)
      .then((found) => {
        if (!isLate) resolve(found);
        else if (found.events.length > 0) onLate(found);
      });
  });
}

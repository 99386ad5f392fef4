import type { MatchEvent } from '../../core/data/records';
import { deviceRecords } from '../../core/page/deviceRecords';

/*
 * What is being recorded, as it would be stored if it ended now. Only a session that was cut off leaves such a note.
 */

const transact = deviceRecords('zv-running-tags', 'matches');

/** In the order of the calls: the browser keeps transactions in turn, but not the opening of its database. */
let writing: Promise<unknown> = Promise.resolve();

export function writeRunningNote(matchId: string, events: MatchEvent[]): void {
  const write = async () => {
    if (events.length > 0) await transact('readwrite', (matches) => matches.put(events, matchId));
    else await transact('readwrite', (matches) => matches.delete(matchId));
  };
  writing = writing
    .then(write)
    .catch((error) => console.warn('[MatchContext] running tags not noted', error));
}

/** A match must open all the same when the browser's database doesn't. */
const READ_LIMIT_MS = 2000;

export function readRunningNote(matchId: string): Promise<MatchEvent[]> {
  const read = async () => {
    await writing;
    return (await transact<MatchEvent[] | undefined>('readonly', (matches) => matches.get(matchId))) ?? [];
  };
  const late = new Promise<MatchEvent[]>((resolve) => setTimeout(resolve, READ_LIMIT_MS, []));
  return Promise.race([read().catch(() => []), late]);
}

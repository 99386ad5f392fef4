import { getDataAdapter } from '../../core/data/getDataAdapter';
import { matchEventToRow } from '../../model/matchEventRows';
import { type EventField, eventPatch } from './eventPatch';
import type { UnsavedEvent } from './unsavedEvents';

const ROWS_PER_REQUEST = 500;
/** Edits go one by one, since each changes its own columns: over a network a thousand would take a minute. */
const REQUESTS_AT_ONCE = 20;

interface SendReport {
  sent: (works: UnsavedEvent[], sentAt: number) => void;
  failed: (works: UnsavedEvent[], error: unknown) => void;
}

/** Writes the work to the match's stored events: deletions, then whole events, then edited fields. */
export async function sendEvents(
  works: UnsavedEvent[],
  matchId: string,
  userId: string,
  report: SendReport,
): Promise<void> {
  const adapter = getDataAdapter();
  const removed = works.filter(({ event }) => !event);
  const whole = works.filter(({ event, fields }) => event && fields === 'all');
  const rowOf = ({ event }: UnsavedEvent) => matchEventToRow(event!, matchId, userId);

  await attempt(removed, report, (some) => {
    const ids = some.map(({ id }) => id);
    return ids.length === 1
      ? adapter.remove('match_events', { id: ids[0]! })
      : adapter.removeByIds('match_events', ids);
  });
  for (let start = 0; start < whole.length; start += ROWS_PER_REQUEST) {
    await attempt(whole.slice(start, start + ROWS_PER_REQUEST), report, (some) =>
      some.length === 1
        ? adapter.upsert('match_events', rowOf(some[0]!))
        : adapter.upsertMany('match_events', some.map(rowOf)),
    );
  }
  const edited = works.filter(({ event, fields }) => event && fields !== 'all');
  for (let start = 0; start < edited.length; start += REQUESTS_AT_ONCE) {
    const requests = edited.slice(start, start + REQUESTS_AT_ONCE).map(async (work) => {
      const patch = eventPatch(work.event!, work.fields as EventField[], matchId, userId);
      await attempt([work], report, async () => {
        const isThere = await adapter.update('match_events', { id: work.id }, patch);
        // Deleted on another computer, or moved to another account.
        if (!isThere) await adapter.upsertMany('match_events', [rowOf(work)]);
      });
    });
    await Promise.all(requests);
  }
}

/** Only a refusal carries a code in words. A request that took too long has a number. */
export function isRefusal(error: unknown): boolean {
  const code = (error as { code?: unknown } | null)?.code;
  return typeof code === 'string' && code !== '';
}

/** One event that the store refuses must not hold up the others. */
async function attempt(
  works: UnsavedEvent[],
  report: SendReport,
  request: (works: UnsavedEvent[]) => Promise<unknown>,
): Promise<void> {
  if (works.length === 0) return;
  const sentAt = Date.now();
  try {
    await request(works);
    report.sent(works, sentAt);
  } catch (error) {
    // A store that can't be reached fails for each half as well.
    if (works.length === 1 || !isRefusal(error)) return report.failed(works, error);
    const middle = works.length >> 1;
    await attempt(works.slice(0, middle), report, request);
    await attempt(works.slice(middle), report, request);
  }
}

import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchRow } from '../../core/data/records';
import { normalizeSport, rememberMatchSport } from '../../model/matchSport';

/** Fragments of what a backend says whose table of matches has no sport column. */
const NO_SPORT_COLUMN = ['sport', 'schema cache', 'column', 'could not find'];

export function lacksSportColumn(error: unknown): boolean {
  const message = String((error as Error | null)?.message ?? error).toLowerCase();
  return NO_SPORT_COLUMN.some((fragment) => message.includes(fragment));
}

/**
 * The one way in which new matches are stored; the caller sets the id. Trying again with the same id after a
 * half-failed creation goes on with the first match instead of making a second one.
 */
export async function createMatch(row: Partial<MatchRow>): Promise<void> {
  try {
    await getDataAdapter().upsert('matches', row);
  } catch (error) {
    if (!row.sport || !lacksSportColumn(error)) throw error;
    const { sport, ...others } = row;
    await getDataAdapter().upsert('matches', others);
  }
  if (row.id && row.sport) rememberMatchSport(row.id, normalizeSport(row.sport));
}

import { isRecord } from '../../core/isRecord';
import { readJson, writeStored } from '../../core/page/storage';

/** The half that each board is in, by board id. */
export type HalfByBoard = Readonly<Record<string, string>>;

const keyOf = (matchId: string | null | undefined) => `zv_panel_half_${matchId || 'default'}`;

/** Null when this device has chosen none. */
export function readHalfByBoard(matchId: string | null | undefined): HalfByBoard | null {
  const stored = readJson(keyOf(matchId));
  return isRecord(stored) ? (stored as HalfByBoard) : null;
}

/** A full storage costs nothing but the memory of it: the halves hold while the screen is open. */
export const writeHalfByBoard = (matchId: string | null | undefined, halves: HalfByBoard) =>
  void writeStored(keyOf(matchId), JSON.stringify(halves));

import { readJson, readStored, removeStored, writeStored } from '../../core/page/storage';

/** The half that each board is in, by board id. */
export type HalfByBoard = Readonly<Record<string, string>>;

const keyOf = (matchId: string | null | undefined) => `zv_panel_half_${matchId || 'default'}`;

/** Null when this device has chosen none. */
export function readHalfByBoard(matchId: string | null | undefined): HalfByBoard | null {
  const stored = readJson(keyOf(matchId));
  return stored !== null && typeof stored === 'object' && !Array.isArray(stored)
    ? (stored as HalfByBoard)
    : null;
}

/** A full storage costs nothing but the memory of it: the halves hold while the screen is open. */
export const writeHalfByBoard = (matchId: string | null | undefined, halves: HalfByBoard) =>
  void writeStored(keyOf(matchId), JSON.stringify(halves));

const PENDING_LIVE_HALF = 'zv_live_half_pending';

/** Left by a live recording that was started together with its first half; taken once. */
export function takePendingLiveHalf(): string | null {
  const half = readStored(PENDING_LIVE_HALF, 'session');
  removeStored(PENDING_LIVE_HALF, 'session');
  return half || null;
}

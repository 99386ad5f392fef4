import { persistPanelsLocal, readLocalTagPanelsUpdatedAt, readStoredTagPanels } from '../boards/panelStorage';
import { readStored, removeStored, storedKeys } from '../core/page/storage';
import { readDrawingCopy } from '../session/drawings/drawingCopies';

const OLD_BOARD_KEYS: ReadonlySet<string> = new Set([
  'tag-template',
  'tag-template-v6',
  'tag-template-v8',
  'tag-template-v9',
  'tag-template-v10',
]);
const PASSING_PREFIXES = ['zv_tmp_', 'tmp_export_', 'ffmpeg-core-mt-'];
const DRAWING_PREFIX = 'zv_drawings_';
const MOST_DRAWINGS = 120;

const bytesOf = (text: string) => new Blob([text]).size;

export const storedBytes = (): number =>
  storedKeys().reduce((sum, key) => sum + bytesOf(key) + bytesOf(readStored(key) ?? ''), 0);

/** The boards of an earlier version may be the only ones there are: they move before their keys go. */
function oldBoardKeys(): string[] {
  const keys = storedKeys().filter((key) => OLD_BOARD_KEYS.has(key));
  if (keys.length === 0) return [];
  const boards = readStoredTagPanels('football');
  const areMoved =
    !boards || persistPanelsLocal(boards, 'football', { updatedAt: readLocalTagPanelsUpdatedAt('football') });
  return areMoved ? keys : [];
}

/** A copy that was not sent is the only one. */
const isStoredElsewhere = (key: string) => !readDrawingCopy(key.slice(DRAWING_PREFIX.length))?.unsent;

function spareDrawingKeys(maxDrawings: number): string[] {
  const keys = storedKeys()
    .filter((key) => key.startsWith(DRAWING_PREFIX))
    .sort();
  return keys.slice(0, Math.max(0, keys.length - maxDrawings)).filter(isStoredElsewhere);
}

/** Makes room in the browser's storage without losing anything that exists only there. */
export function cleanLocalCache({ maxDrawings = MOST_DRAWINGS } = {}) {
  const passing = storedKeys().filter((key) => PASSING_PREFIXES.some((prefix) => key.startsWith(prefix)));
  const removed = [...oldBoardKeys(), ...passing, ...spareDrawingKeys(maxDrawings)];
  for (const key of removed) removeStored(key);
  return { removedKeys: removed.length, approxUsedBytes: storedBytes() };
}

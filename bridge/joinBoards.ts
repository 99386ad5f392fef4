interface StoredBoard {
  id: string;
}

/** The backend gives the fields of a record in an order of its own. */
const sortedFields = (_: string, value: unknown) =>
  value !== null && typeof value === 'object' && !Array.isArray(value)
    ? Object.fromEntries(Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1)))
    : value;

export const boardContent = (board: unknown): string => JSON.stringify(board, sortedFields);

/** Their boards, with only those over them that were edited, added or deleted here since `seen`. */
export function layEditsOver<Board extends StoredBoard>(
  theirs: readonly Board[],
  seen: readonly Board[],
  mine: readonly Board[],
): Board[] {
  const seenById = new Map(seen.map((board) => [board.id, board]));
  const isEdited = (board: Board) => {
    const known = seenById.get(board.id);
    return known !== board && (!known || boardContent(known) !== boardContent(board));
  };
  const edited = new Map(mine.filter(isEdited).map((board) => [board.id, board]));
  const kept = new Set(mine.map(({ id }) => id));
  const isDeletedHere = ({ id }: Board) => seenById.has(id) && !kept.has(id);
  const known = new Set(theirs.map(({ id }) => id));
  return [
    ...theirs.filter((board) => !isDeletedHere(board)).map((board) => edited.get(board.id) ?? board),
    ...[...edited.values()].filter(({ id }) => !known.has(id)),
  ];
}

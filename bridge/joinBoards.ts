interface StoredBoard {
  id: string;
}

/** The backend gives the fields of a record in an order of its own. */
const sortedFields = (_: string, value: unknown) =>
  value !== null && typeof value === 'object' && !Array.isArray(value)
    ? Object.fromEntries(Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1)))
    : value;

export const boardContent = (board: unknown): string => JSON.stringify(board, sortedFields);

const idsAlsoIn = (others: readonly StoredBoard[], boards: readonly StoredBoard[]) => {
  const ids = new Set(others.map(({ id }) => id));
  return boards.map(({ id }) => id).filter((id) => ids.has(id));
};

/** The first list with what only the second has: before the same neighbour as there, or at the end. */
function withMissing<Board extends StoredBoard>(first: readonly Board[], second: readonly Board[]): Board[] {
  const boards = [...first];
  let next = boards.length;
  for (const board of second.toReversed()) {
    const at = boards.findIndex(({ id }) => id === board.id);
    if (at < 0) boards.splice(next, 0, board);
    else next = at;
  }
  return boards;
}

/**
 * Their boards, with only those over them that were edited, added or deleted here since `seen`. Their order holds, too,
 * unless it was changed here.
 */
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
  const inTheirOrder = theirs
    .filter((board) => !isDeletedHere(board))
    .map((board) => edited.get(board.id) ?? board);
  const joined = new Map([...edited, ...inTheirOrder.map((board) => [board.id, board] as const)]);
  const inMyOrder = mine.flatMap(({ id }) => joined.get(id) ?? []);
  const idsHere = idsAlsoIn(seen, mine);
  const isMoved = idsAlsoIn(mine, seen).some((id, at) => id !== idsHere[at]);
  return isMoved ? withMissing(inMyOrder, inTheirOrder) : withMissing(inTheirOrder, inMyOrder);
}

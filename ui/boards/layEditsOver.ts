import type { TagPanel } from '../model/tagPanel';

/** Their boards, with only those over them that were edited, added or deleted here since `opened`. */
export function layEditsOver(theirs: TagPanel[], opened: TagPanel[], mine: TagPanel[]): TagPanel[] {
  const openedById = new Map(opened.map((board) => [board.id, board]));
  const edited = new Map(mine.filter((board) => openedById.get(board.id) !== board).map((b) => [b.id, b]));
  const kept = new Set(mine.map(({ id }) => id));
  const isDeletedHere = ({ id }: TagPanel) => openedById.has(id) && !kept.has(id);
  const known = new Set(theirs.map(({ id }) => id));
  return [
    ...theirs.filter((board) => !isDeletedHere(board)).map((board) => edited.get(board.id) ?? board),
    ...[...edited.values()].filter(({ id }) => !known.has(id)),
  ];
}

import { isRecord, type JsonRecord } from '../../core/isRecord';

const BUTTON_LISTS = ['buttons', 'tags', 'items'];

export function looksLikeBoard(value: unknown): value is JsonRecord {
  if (!isRecord(value)) return false;
  const { id, name, layout, kind, groups } = value;
  if (BUTTON_LISTS.some((key) => Array.isArray(value[key]))) return true;
  if (typeof name !== 'string') return false;
  return layout === 'grid' || layout === 'free' || Boolean(kind) || Boolean(groups) || typeof id === 'string';
}

/** Under which names other tools and earlier versions keep their boards. */
const WRAPPERS = ['panels', 'boards', 'tagPanels', 'tag_panels', 'data', 'items', 'templates'];

/** The boards of a parsed file, however they are wrapped. */
export function findBoardsInJson(value: unknown): JsonRecord[] {
  if (Array.isArray(value)) {
    return value.flatMap((item) => (looksLikeBoard(item) ? [item] : findBoardsInJson(item)));
  }
  if (!isRecord(value)) return [];
  for (const key of WRAPPERS) {
    const list = value[key];
    const found = Array.isArray(list) ? findBoardsInJson(list) : [];
    if (found.length > 0) return found;
  }
  if (isRecord(value.tagPanelsBySport)) {
    const { football, handball } = value.tagPanelsBySport;
    return [football, handball].flatMap((list) => (Array.isArray(list) ? list.filter(looksLikeBoard) : []));
  }
  return looksLikeBoard(value) ? [value] : [];
}

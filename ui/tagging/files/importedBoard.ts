import type { Sport } from '../../core/data/records';
import type { JsonRecord } from '../../core/isRecord';
import { normalizeSport } from '../../model/matchSport';
import { REMOVED_PANEL_IDS, REMOVED_PANEL_NAMES } from '../../model/migration';
import type { PanelKind, TagGroup, TagPanel } from '../../model/tagPanel';
import { canvasSize } from '../free/boardGeometry';
import { normalizeImportedButton } from './importedButton';
import { colorOf, firstText, numberIn, numberOf, oneOf, recordsOf, textOf, textsOf } from './importedFields';

const CANVAS = { minWidth: 200, minHeight: 120, max: 2400 };
const LONGEST_SLUG = 40;

/** A new id that shows the board's name. */
export function importedBoardId(name: string): string {
  const slug = name
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
    .slice(0, LONGEST_SLUG);
  return `panel-${slug || 'imported'}-${Math.random().toString(36).slice(2, 7).padEnd(5, '0')}`;
}

/** Boards that no longer exist left their ids and names behind: boards of today must not be taken for them. */
export function inferImportedBoardKind(board: JsonRecord, name: string, id: string): PanelKind {
  const fileId = textOf(board.id)?.trim() ?? '';
  if (REMOVED_PANEL_IDS.includes(fileId)) return 'custom';
  const says = (word: string) => `${name} ${id}`.toLowerCase().includes(word);
  const told = () => {
    if (says('phase')) return 'phases';
    if (says('scout') || says('individual')) return 'individual';
    return says('team') ? 'team' : 'custom';
  };
  const kind = oneOf(board.kind, ['individual', 'team', 'phases', 'custom']) ?? told();
  return REMOVED_PANEL_NAMES.includes(name) && kind !== 'phases' ? 'custom' : kind;
}

export function normalizeImportedGroup(group: JsonRecord, index: number): TagGroup {
  const shape = textOf(group.shape);
  return {
    id: textOf(group.id) || `grp-import-${index}`,
    name: firstText(group.name) ?? `Group ${index + 1}`,
    color: colorOf(group.color) ?? '#64748b',
    collapsed: Boolean(group.collapsed),
    ...(shape !== undefined && { shape }),
  };
}

/** Grids that never had a canvas say 0. */
const lengthOf = (value: unknown, least: number) => (value === 0 ? 0 : numberIn(value, least, CANVAS.max));

export function normalizeImportedBoard(board: JsonRecord, sport: Sport): TagPanel {
  const name = firstText(board.name, board.title, board.label) ?? 'Imported Panel';
  const fileId = firstText(board.id);
  const id = fileId && !REMOVED_PANEL_IDS.includes(fileId) ? fileId : importedBoardId(name);
  const buttons = [board.buttons, board.tags, board.items].find(Array.isArray);
  const rebuilt: Partial<TagPanel> = {
    id,
    name,
    passwordProtected: Boolean(board.passwordProtected),
    password: textOf(board.password),
    layout:
      oneOf(board.layout, ['free', 'grid']) ?? (numberOf(board.canvasWidth) === undefined ? 'grid' : 'free'),
    canvasWidth: lengthOf(board.canvasWidth, CANVAS.minWidth),
    canvasHeight: lengthOf(board.canvasHeight, CANVAS.minHeight),
    bgColor: colorOf(board.bgColor),
    kind: inferImportedBoardKind(board, name, id),
    flowMode: oneOf(board.flowMode, ['quick', 'detailed', 'record-first', 'location-first']),
    sport: board.sport ? normalizeSport(String(board.sport)) : sport,
    // Upgrades that the board has had must not change it again.
    ...(Array.isArray(board.appliedUpgrades) && { appliedUpgrades: textsOf(board.appliedUpgrades) }),
    groups: recordsOf(board.groups).map(normalizeImportedGroup),
  };
  const canvas = canvasSize(rebuilt as TagPanel);
  return {
    ...(rebuilt as TagPanel),
    buttons: recordsOf(buttons).map((button, index) => normalizeImportedButton(button, index, canvas)),
  };
}

import type { Sport } from '../core/data/records';
import type { FlowMode, PanelKind } from './tagPanel';

/**
 * What an id or a name tells of a board that lacks the field for it. A member is left out where boards of
 * that id or name always stored the field, or where the answer must not be guessed.
 */
interface KnownBoard {
  id?: string;
  /** Today's name and the earlier ones. */
  names: readonly string[];
  sport?: Sport;
  kind?: PanelKind;
  flow?: FlowMode;
  /** Has a tagger of its own. */
  live?: true;
  countsTeamStats?: true;
  /** Event types that only this board makes begin so. */
  typePrefix?: string;
  /** The board that took over the name: its events are found under both. */
  successorId?: string;
}

export const HANDBALL_PANEL_NAMES = {
  individual: 'Handball Individual',
  phases: 'Handball Phases',
  live: 'Handball Live Tag',
};

/** Where id and name point to different boards, the first one tells the kind. */
const KNOWN_BOARDS = [
  {
    id: 'panel-individual',
    names: ['Individual'],
    sport: 'football',
    kind: 'individual',
    flow: 'quick',
    successorId: 'panel-individual-2',
  },
  { id: 'panel-scouting', names: ['Scouting'], sport: 'football', kind: 'individual', flow: 'detailed' },
  // Its name is "Individual" today, which alone still means the board before it.
  { id: 'panel-individual-2', names: ['Individual 2'], sport: 'football', flow: 'record-first' },
  {
    id: 'panel-game-phases',
    names: ['Game Phases'],
    sport: 'football',
    kind: 'phases',
    typePrefix: 'phase-',
  },
  { names: ['Standard', 'Team Phases', 'Advanced'], kind: 'phases' },
  { names: ['Teams Stats'], kind: 'team', countsTeamStats: true },
  { id: 'panel-phases', names: [], countsTeamStats: true },
  { id: 'panel-handball-individual', names: [HANDBALL_PANEL_NAMES.individual], sport: 'handball' },
  {
    id: 'panel-handball-phases',
    names: [HANDBALL_PANEL_NAMES.phases],
    sport: 'handball',
    typePrefix: 'hb-phase-',
  },
  {
    id: 'panel-handball-live',
    names: [HANDBALL_PANEL_NAMES.live, 'Handball Live'],
    sport: 'handball',
    live: true,
  },
] as const satisfies readonly KnownBoard[];

type KnownBoardId = Extract<(typeof KNOWN_BOARDS)[number], { id: string }>['id'];

/** Ids of the factory boards, in the order in which they are shown. */
export const FOOTBALL_CORE_PANEL_ORDER: readonly string[] = [
  'panel-game-phases',
  'panel-individual-2',
  'panel-scouting',
] satisfies KnownBoardId[];

export const HANDBALL_CORE_PANEL_ORDER: readonly string[] = [
  'panel-handball-individual',
  'panel-handball-phases',
  'panel-handball-live',
] satisfies KnownBoardId[];

export interface BoardIdentity {
  id?: string;
  name?: string;
}

/** The known boards that the id or the name points to; pass one of the two where only that one counts. */
export const knownBoards = ({ id, name = '' }: BoardIdentity): KnownBoard[] =>
  KNOWN_BOARDS.filter((known: KnownBoard) => (known.id && known.id === id) || known.names.includes(name));

export const isKnownAs = (board: BoardIdentity, id: KnownBoardId): boolean =>
  knownBoards(board).some((known) => known.id === id);

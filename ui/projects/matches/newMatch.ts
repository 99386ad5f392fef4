import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchRow, PlayerRow, Sport, TeamSide } from '../../core/data/records';
import { inThisOrder } from '../../core/data/sortRows';
import { localDate } from '../../core/texts/localDate';
import { newUuid } from '../../core/uuid';
import { DEFAULT_KIT_COLORS, saveKitColors } from '../../model/kitColors';
import { squadDefaults } from '../../model/sport';
import { createMatch } from '../../session/match/createMatch';
import type { LibraryPlayer, LibraryTeam } from '../teams/teamsLibrary';
import { emptyPlayer, fieldsOfPlayer, isNamed, type SquadPlayer, textsOfPlayer } from './squad';

interface TeamDraft {
  name: string;
  logo: string | null;
  color: string;
  players: SquadPlayer[];
}

export interface MatchDraft {
  /** The match keeps it however often its creation has to be tried. */
  id: string;
  sport: Sport;
  home: TeamDraft;
  away: TeamDraft;
  competition: string;
  venue: string;
  /** YYYY-MM-DD, or empty. */
  date: string;
}

const SIDES: TeamSide[] = ['home', 'away'];

export function newMatchDraft(sport: Sport): MatchDraft {
  const team = (side: TeamSide): TeamDraft => ({
    name: '',
    logo: null,
    color: DEFAULT_KIT_COLORS[side],
    players: resizedSquad([], sport),
  });
  return {
    id: newUuid(),
    sport,
    home: team('home'),
    away: team('away'),
    competition: '',
    venue: '',
    date: localDate(),
  };
}

/** As many rows as the sport has players on the pitch; rows beyond them stay when they have a name. */
function resizedSquad(players: SquadPlayer[], sport: Sport): SquadPlayer[] {
  const { size } = squadDefaults(sport);
  const kept = players.filter((player, index) => index < size || isNamed(player));
  return [...kept, ...Array.from({ length: Math.max(0, size - kept.length) }, emptyPlayer)];
}

export const withSport = (draft: MatchDraft, sport: Sport): MatchDraft => ({
  ...draft,
  sport,
  home: { ...draft.home, players: resizedSquad(draft.home.players, sport) },
  away: { ...draft.away, players: resizedSquad(draft.away.players, sport) },
});

/** A library team without players leaves the squad as it is. */
export function withLibraryTeam(
  draft: MatchDraft,
  side: TeamSide,
  team: Pick<LibraryTeam, 'name' | 'logo_url'>,
  squad: LibraryPlayer[],
): MatchDraft {
  const players = squad.map((player) => ({ ...emptyPlayer(), ...textsOfPlayer(player) }));
  return {
    ...draft,
    [side]: {
      ...draft[side],
      name: team.name,
      logo: team.logo_url || null,
      players: players.length > 0 ? players : draft[side].players,
    },
  };
}

export const namedPlayers = (draft: MatchDraft) =>
  SIDES.flatMap((side) => draft[side].players).filter(isNamed);

interface NewMatchPlace {
  projectId: string;
  userId: string;
  /** What a team without a name is called. */
  unnamed: Record<TeamSide, string>;
  /** An earlier attempt failed and may have left something behind. */
  isRetry: boolean;
}

export async function storeNewMatch(
  draft: MatchDraft,
  { projectId, userId, unnamed, isRetry }: NewMatchPlace,
) {
  const { id, sport, home, away } = draft;
  const logos: Partial<MatchRow> = {};
  if (home.logo) logos.home_team_logo = home.logo;
  if (away.logo) logos.away_team_logo = away.logo;
  await createMatch({
    id,
    project_id: projectId,
    user_id: userId,
    home_team_name: home.name.trim() || unnamed.home,
    away_team_name: away.name.trim() || unnamed.away,
    ...logos,
    competition: draft.competition || null,
    venue: draft.venue || null,
    match_date: draft.date || null,
    status: 'active',
    sport,
  });

  const players = SIDES.flatMap((team) =>
    draft[team].players.filter(isNamed).map((player) => ({
      id: player.id,
      match_id: id,
      user_id: userId,
      team,
      ...fieldsOfPlayer(player),
      name: player.name.trim(),
    })),
  );
  const adapter = getDataAdapter();
  if (isRetry) await adapter.remove('players', { match_id: id });
  if (players.length > 0) await adapter.upsertMany<PlayerRow>('players', inThisOrder(players));
  saveKitColors(id, { home: home.color, away: away.color });
}

import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchEventRow, MatchRow, Player, PlayerRow, Sport, TeamSide } from '../../core/data/records';
import { inThisOrder, sortByShirtNumber } from '../../core/data/sortRows';
import { codedError } from '../../core/texts/errors';
import { receiverNote } from '../../model/eventPlace';
import { loadKitColors, saveKitColors } from '../../model/kitColors';
import { getReceiverId } from '../../model/matchEventRows';
import { matchSport, rememberMatchSport } from '../../model/matchSport';
import { withRenamedReceiver } from '../../session/eventList/eventEdits';
import { lacksSportColumn } from '../../session/match/createMatch';
import { saveEdits } from '../saveEdits';
import { type LibraryPlayer, playerKey } from '../teams/teamsLibrary';
import { emptyPlayer, fieldsOfPlayer, isNamed, type SquadPlayer, textsOfPlayer } from './squad';

export interface EditedPlayer extends SquadPlayer {
  /** "sent": a save that failed may or may not have stored it. */
  state: 'new' | 'sent' | 'stored';
  /** Hidden, and deleted by the next save. */
  deleted: boolean;
  /** The stored events that name him. They keep his id when he is deleted, and show no player. */
  eventIds: string[];
  /** What the notes of passes to him call him. */
  noted?: Pick<Player, 'name' | 'number'>;
}

interface EditedTeam {
  name: string;
  logo: string | null;
  color: string;
  score: number;
  players: EditedPlayer[];
}

export interface EditedMatch {
  id: string;
  sport: Sport;
  home: EditedTeam;
  away: EditedTeam;
  competition: string;
  venue: string;
  /** YYYY-MM-DD, or empty. */
  date: string;
}

export async function loadEditedMatch(matchId: string): Promise<EditedMatch> {
  const adapter = getDataAdapter();
  const [[match], players, events] = await Promise.all([
    adapter.select<MatchRow>('matches', { id: matchId }),
    adapter.select<PlayerRow>('players', { match_id: matchId }),
    adapter.select<MatchEventRow>('match_events', { match_id: matchId }, ['player_id', 'sub_tags']),
  ]);
  // Saving would report success and store nothing but players without a match.
  if (!match) throw codedError('match_not_found', '');
  const squad = sortByShirtNumber(players);
  const colors = loadKitColors(matchId);
  const team = (side: TeamSide): EditedTeam => ({
    name: match[`${side}_team_name`] ?? '',
    logo: match[`${side}_team_logo`] || null,
    color: colors[side],
    score: Number(match[`${side}_score`]) || 0,
    players: squad
      .filter((player) => (player.team === 'home' ? 'home' : 'away') === side)
      .map((player) => ({
        id: player.id,
        ...textsOfPlayer(player),
        noted: { name: player.name, number: player.number ?? 0 },
        state: 'stored',
        deleted: false,
        eventIds: events
          .filter((event) => event.player_id === player.id || getReceiverId(event.sub_tags) === player.id)
          .map((event) => event.id),
      })),
  });
  return {
    id: matchId,
    sport: matchSport(matchId, match.sport),
    home: team('home'),
    away: team('away'),
    competition: match.competition ?? '',
    venue: match.venue ?? '',
    date: match.match_date ?? '',
  };
}

export const newPlayer = (): EditedPlayer => ({
  ...emptyPlayer(),
  state: 'new',
  deleted: false,
  eventIds: [],
});

export const shownPlayers = (players: EditedPlayer[]) => players.filter((player) => !player.deleted);

/** A player that was never stored leaves without a trace. */
export const withoutPlayer = (players: EditedPlayer[], id: string): EditedPlayer[] =>
  players
    .map((player) => (player.id === id ? { ...player, deleted: true } : player))
    .filter((player) => !(player.deleted && player.state === 'new'));

export const withPlayerBack = (players: EditedPlayer[], id: string): EditedPlayer[] =>
  players.map((player) => (player.id === id ? { ...player, deleted: false } : player));

/** How many events name somebody whom the change from one squad to the other removes. */
export function countEventsLeft(before: EditedPlayer[], after: EditedPlayer[]): number {
  const stay = new Set(shownPlayers(after).map(({ id }) => id));
  const removed = shownPlayers(before).filter(({ id }) => !stay.has(id));
  return new Set(removed.flatMap(({ eventIds }) => eventIds)).size;
}

/**
 * The squad of a library team in place of the match's. Players who are in both, by name or else by number, stay
 * the same players, so that their events stay theirs. A number goes on to somebody else; a name does not.
 */
export function withLibrarySquad(players: EditedPlayer[], squad: LibraryPlayer[]): EditedPlayer[] {
  const known = players.filter((player) => player.state !== 'new');
  const candidates = shownPlayers(known);
  const nameOf = (player: { name: string }) => playerKey({ name: player.name, number: null });
  // Two of one name are told apart by their numbers.
  const rounds = [
    { byName: true, byNumber: true },
    { byName: true, byNumber: false },
    { byName: false, byNumber: true },
  ];
  const found = new Map<LibraryPlayer, EditedPlayer>();
  const taken = new Set<EditedPlayer>();
  for (const { byName, byNumber } of rounds) {
    for (const player of squad) {
      const { number } = textsOfPlayer(player);
      const isSame = (one: EditedPlayer) =>
        !taken.has(one) &&
        (!byName || nameOf(one) === nameOf(player)) &&
        (!byNumber || (number !== '' && one.number === number));
      const same = found.has(player) ? undefined : candidates.find(isSame);
      if (!same) continue;
      found.set(player, same);
      taken.add(same);
    }
  }
  const replaced = squad.map((player) => ({
    ...(found.get(player) ?? newPlayer()),
    ...textsOfPlayer(player),
  }));
  const left = known.filter((player) => !taken.has(player)).map((player) => ({ ...player, deleted: true }));
  return [...replaced, ...left];
}

/** Call it when a save begins: from now on nobody knows which new players are stored. */
export const markedAsSent = (players: EditedPlayer[]): EditedPlayer[] =>
  players.map((player) =>
    player.state === 'new' && isNamed(player) ? { ...player, state: 'sent' } : player,
  );

const fieldsOfMatch = ({ home, away, ...match }: EditedMatch): Partial<MatchRow> => ({
  home_team_name: home.name,
  away_team_name: away.name,
  home_team_logo: home.logo,
  away_team_logo: away.logo,
  competition: match.competition || null,
  venue: match.venue || null,
  match_date: match.date || null,
  home_score: home.score,
  away_score: away.score,
  sport: match.sport,
});

/**
 * Writes what differs from the match as it was `opened`. After a failure nobody knows what is stored: repeat it
 * without `opened`, and everything goes out, with the ids of the first attempt.
 */
export async function saveEditedMatch(
  userId: string,
  match: EditedMatch,
  opened?: EditedMatch,
): Promise<void> {
  const adapter = getDataAdapter();
  const { id, sport, home, away } = match;
  await saveDetails(id, opened ? fieldsOfMatch(opened) : {}, fieldsOfMatch(match));
  rememberMatchSport(id, sport);
  saveKitColors(id, { home: home.color, away: away.color });

  const players = playersOf(match);
  // One that lost its name after a failed save may be stored with it.
  const deleted = players.filter((player) => player.deleted || (player.state === 'sent' && !isNamed(player)));
  const shown = players.filter((player) => !player.deleted);
  const added = shown.filter((player) => player.state !== 'stored' && isNamed(player));
  await adapter.removeByIds(
    'players',
    deleted.map((player) => player.id),
  );
  await adapter.upsertMany<PlayerRow>(
    'players',
    inThisOrder(added.map((player) => wholeRow(userId, id, player))),
  );
  const openedPlayers = new Map(
    [...(opened?.home.players ?? []), ...(opened?.away.players ?? [])].map((player) => [player.id, player]),
  );
  for (const player of shown) {
    if (player.state !== 'stored') continue;
    await renameInNotes(player);
    const before = openedPlayers.get(player.id);
    await saveEdits(
      'players',
      player.id,
      before ? fieldsOfPlayer(before) : {},
      fieldsOfPlayer(player),
      wholeRow(userId, id, player),
    );
  }
}

/** The notes of a pass say who received it. */
async function renameInNotes(player: EditedPlayer) {
  const { id, noted, eventIds } = player;
  const { name, number } = fieldsOfPlayer(player);
  const now = { name, number: number ?? 0 };
  if (!noted || receiverNote(noted) === receiverNote(now)) return;
  const adapter = getDataAdapter();
  const events = await adapter.selectByIds<MatchEventRow>('match_events', eventIds);
  await Promise.all(
    events.map(async ({ id: eventId, notes, sub_tags }) => {
      if (!notes || getReceiverId(sub_tags) !== id) return;
      const renamed = withRenamedReceiver(notes, noted, now);
      if (renamed !== notes) await adapter.update('match_events', { id: eventId }, { notes: renamed });
    }),
  );
}

const playersOf = (match: EditedMatch) =>
  (['home', 'away'] as const).flatMap((team) => match[team].players.map((player) => ({ ...player, team })));

const wholeRow = (userId: string, matchId: string, player: ReturnType<typeof playersOf>[number]) => ({
  id: player.id,
  match_id: matchId,
  user_id: userId,
  team: player.team,
  ...fieldsOfPlayer(player),
});

/** Whom saving the match deletes. */
export const removedPlayers = (match: EditedMatch) => playersOf(match).filter((player) => player.deleted);

/** Those whom saving this match has deleted are stored again, with the ids that their events know. */
export const storeRemovedPlayers = (userId: string, match: EditedMatch): Promise<void> =>
  getDataAdapter().upsertMany<PlayerRow>(
    'players',
    removedPlayers(match).map((player) => wholeRow(userId, match.id, player)),
  );

/** A backend whose table of matches has no sport column still takes the rest. */
async function saveDetails(id: string, opened: Partial<MatchRow>, details: Partial<MatchRow>) {
  try {
    await saveEdits('matches', id, opened, details);
  } catch (error) {
    if (!lacksSportColumn(error)) throw error;
    const { sport, ...others } = details;
    await saveEdits('matches', id, opened, others);
  }
}

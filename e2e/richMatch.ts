/*
 * Builds the rows of a season for a fresh store, and reads a match back in a form that can be
 * compared between accounts and computers. `season` turns two sample matches into insert
 * statements with fixed ids. `matchAsTold` goes the other way: it loads the rows of one match,
 * lets `figuresOf` compute the statistics from them, and puts names in place of ids. What differs
 * between two copies by nature is dropped, so any difference left is one in content.
 */
import type { Page } from 'playwright-core';
import type { Row } from '../bridge/channels';
import type { Match, MatchEvent, Player, PlayerRow, Sport } from '../ui/core/data/records';
import { buildAnalysisFacts } from '../ui/model/aiFacts/buildAnalysisFacts';
import { createDefaultPanelsForSport } from '../ui/model/coreBoards';
import { buildHandballLiveReport } from '../ui/model/handballLive/liveReport';
import { withSquadPlayers } from '../ui/model/handballLive/squadPlayers';
import { matchEventFromRow, matchEventToRow } from '../ui/model/matchEventRows';
import { markEdited } from '../ui/model/migration/upgrades';
import { minutesInMatch } from '../ui/model/ratings/minutesPlayed';
import { buildLiveHandballMatch } from '../ui/model/samples/liveHandballMatch';
import { readMatch } from '../ui/model/samples/matchText';
import { DEFAULT_MATCH } from '../ui/model/sport';
import { withMatchTime } from '../ui/model/stats/matchTime';
import type { TagPanel } from '../ui/model/tagPanel';

const OWN_BOARD = { id: 'panel-own', name: 'Set pieces', kind: 'custom' as const };
/** More than go into one request. */
const PASSES = 590;

const football = readMatch(`
  1st:0 home match-start 1st_Half
  1st:60 home pass 9→7 @30,41→60,46
  1st:1140 home substitution 7 PlayerOff=home-7 PlayerOn=home-14
  1st:1500 home shot 14 Goal @88,45
  1st:2000 away shot 4 Off_Target
  2nd:0 home match-start 2nd_Half
  2nd:600 away shot 4 Goal
  2nd:1560 home substitution 9 PlayerOff=home-9 PlayerOn=home-7
  2nd:2400 home pass 14→7
  2nd:2700 home dribble 14
  ${Array.from({ length: PASSES }, (_, index) => `1st:${100 + index} home pass ${index % 3 ? 9 : 11}`).join('\n')}
`);
const handball = buildLiveHandballMatch({ endSec: 1200 });

interface Told {
  events: MatchEvent[];
  homePlayers: Player[];
  awayPlayers: Player[];
}

/**
 * A project with a match of each sport: substitutions, receivers, a drawing, a followed player, a playlist, events of the
 * live board and of an own one.
 */
export function season(userId: string) {
  const ids = new Map<string, string>();
  // Hands out ids in the order of asking and gives the same one for the same name. `project` is
  // asked first and ends in 1, the handball match comes next and ends in 2. Thus rows can point at
  // each other by name, and each run has the same ids.
  const id = (name: string) => {
    if (!ids.has(name)) ids.set(name, `00000000-0000-4000-8000-${String(ids.size + 1).padStart(12, '0')}`);
    return ids.get(name)!;
  };
  const rows: [table: string, row: object][] = [['projects', { id: id('project'), name: 'Season' }]];

  function addMatch(sport: Sport, told: Told, names: object, videos: string[]) {
    const match_id = id(sport);
    const ofMatch = (name: string) => id(`${sport} ${name}`);
    // Each string that is wholly a sample id becomes a stored id, wherever it stands in the events
    // and players. `"home-7"` of football turns into the id of `football home-7`, which keeps it
    // apart from number 7 of handball. The plain `"home"` of a team does not match and stays.
    const { events, homePlayers, awayPlayers }: Told = JSON.parse(
      JSON.stringify(told).replace(
        /"((home|away|live)-\d+|e\d+|1st|2nd)"/g,
        (_, name) => `"${ofMatch(name)}"`,
      ),
    );
    const facts = { match_date: '2026-05-01', competition: 'Cup', venue: 'Old Park', status: 'active' };
    rows.push(['matches', { id: match_id, project_id: id('project'), sport, ...facts, ...names }]);
    // The samples call the side `teamId`, the table calls it `team`.
    for (const { teamId: team, ...player } of [...homePlayers, ...awayPlayers])
      rows.push(['players', { ...player, match_id, team }]);
    for (const label of videos)
      rows.push([
        'match_videos',
        { id: ofMatch(label), match_id, label, file_name: `${label}.mp4`, file_size: 5, duration: 2800 },
      ]);
    for (const event of events) rows.push(['match_events', matchEventToRow(event, match_id, userId)]);
    return { match_id, ofMatch, event: events[3]! };
  }

  addMatch('handball', handball, { home_team_name: 'A', away_team_name: 'B' }, []);
  const onOwnBoard = { panelId: OWN_BOARD.id, panelName: OWN_BOARD.name, panelKind: OWN_BOARD.kind };
  // Only the first seven events move to the own board; the rest stay as the sample has them.
  const told = {
    ...football,
    events: football.events.map((event, at) => (at > 6 ? event : { ...event, ...onOwnBoard })),
  };
  const teams = { home_team_name: 'الأهلي', away_team_name: 'Reds', home_score: 1, away_score: 1 };
  const { match_id, ofMatch, event } = addMatch('football', told, teams, ['1st', '2nd']);
  const video_id = ofMatch('1st');
  const boards = createDefaultPanelsForSport('football');
  // Button ids get a prefix, as this board is stored beside the default one it is copied from and
  // would otherwise share its ids.
  const buttons = boards[0]!.buttons.map((button) => ({
    ...button,
    id: `own-${button.id}`,
    preDuration: 20,
  }));
  const ownBoard = markEdited({ ...boards[0]!, ...OWN_BOARD, buttons });
  rows.push(
    [
      'event_drawings',
      {
        id: id('drawing'),
        match_id,
        event_id: event.id,
        video_id,
        elements: [
          {
            id: 'el-1',
            tool: 'tactical',
            x: 5,
            y: 6,
            tactical: { kind: 'player', playerId: ofMatch('home-14') },
          },
        ],
      },
    ],
    [
      'player_tracks',
      {
        id: id('track'),
        match_id,
        video_id,
        label: 'element:el-1|Omar',
        frames: { elementId: 'el-1', startT: 0, endT: 1, samples: [{ t: 0, x: 1, y: 2 }] },
      },
    ],
    [
      'user_playlists',
      {
        id: id('playlist'),
        match_id,
        name: 'Team talk',
        clips: [{ id: 'c', eventId: event.id, videoId: video_id, label: 'Goal', start: 1497, end: 1505 }],
      },
    ],
    ['user_tag_panels', { id: id('boards'), sport: 'football', panels: [...boards, ownBoard] }],
  );
  // The index in `created_at` gives each row a time of its own, one millisecond after the row
  // before. Reading by that column therefore restores the order in which the rows were made.
  return rows.map(([table, fields], index) => {
    const row = { ...fields, user_id: userId, created_at: 1_770_000_000_000 + index, _dirty: 1 };
    // Objects and lists go in as JSON text, while null stays null. Values and columns come from
    // the same object, so they line up.
    const values = Object.values(row).map((value) =>
      value !== null && typeof value === 'object' ? JSON.stringify(value) : value,
    );
    const columns = Object.keys(row);
    return {
      sql: `INSERT INTO ${table}(${columns.join()}) VALUES(${columns.map(() => '?').join()})`,
      params: values as (string | number | null)[],
    };
  });
}

export const SEASON_EVENTS = football.events.length + handball.events.length;

/**
 * Columns that belong to an account, a project or a computer and not to the match; two faithful
 * copies may differ in them.
 */
const HERE_ONLY = /^(user_id|project_id|created_at|updated_at|local_path|_.*)$/;
const CONTENTS = [
  'players',
  'match_videos',
  'match_events',
  'event_drawings',
  'player_tracks',
  'user_playlists',
] as const;
type Contents = Record<(typeof CONTENTS)[number], Row[]>;

/** What a match says, in the order of its rows and with names in place of ids: its contents, and the figures of all. */
export async function matchAsTold(page: Page, userId: string, homeTeam: string) {
  const found = await page.evaluate(
    async ([tables, user, name]) => {
      const { all } = window.zvDesktop!.db;
      // The same title can be there more than once, from another account or a later import. The
      // user narrows it down and the newest match wins.
      const [match] = await all(
        'SELECT * FROM matches WHERE user_id = ? AND home_team_name = ? AND _deleted = 0 ORDER BY created_at DESC',
        [user, name],
      );
      const lists = tables.map((table) =>
        all(`SELECT * FROM ${table} WHERE match_id = ? AND _deleted = 0 ORDER BY created_at`, [
          match!.id as string,
        ]),
      );
      // Boards belong to a user and a sport, not to a match, so they are looked up apart from the
      // other tables.
      const boards = await all(
        'SELECT panels FROM user_tag_panels WHERE user_id = ? AND sport = ? AND _deleted = 0',
        [user, match!.sport!],
      );
      return { match: match!, lists: await Promise.all(lists), boards };
    },
    [CONTENTS, userId, homeTeam] as const,
  );
  const { match } = found;
  const contents = Object.fromEntries(
    CONTENTS.map((table, index) => [table, found.lists[index]!]),
  ) as Contents;
  // As every opening of the match does it.
  const by = (column: string) => (a: Row, b: Row) => Number(a[column]) - Number(b[column]);
  // Sorting is stable: events of the same second keep their order of creation. This has to happen
  // before the names are given, since an event is named by its place in the list.
  contents.match_events.sort(by('timestamp_seconds'));
  contents.players.sort(by('number'));
  const names = new Map<unknown, string>([[match.id, 'match']]);
  for (const { id, name, team } of contents.players) names.set(id, `player ${name} of ${team}`);
  for (const { id, label } of contents.match_videos) names.set(id, `video ${label}`);
  for (const [index, { id }] of contents.match_events.entries()) names.set(id, `event ${index}`);
  for (const table of ['event_drawings', 'player_tracks', 'user_playlists'] as const)
    for (const [index, { id }] of contents[table].entries()) names.set(id, `${table} ${index}`);

  const boards = found.boards.flatMap(({ panels }) => JSON.parse(String(panels)) as TagPanel[]);
  // A switch that is off is stored or left out.
  const isSaid = (key: string, value: unknown) => value !== false && key !== 'appliedUpgrades';
  // A match whose user has no such board for its sport tells null here.
  const ownBoard = JSON.parse(
    JSON.stringify(boards.find(({ id }) => id === OWN_BOARD.id) ?? null, (key, value) =>
      isSaid(key, value) ? value : undefined,
    ),
  );
  // The figures are computed while the ids are still real, and the replacement runs over the whole
  // text afterwards. It thus reaches ids in figures and in JSON columns as well: the minutes of a
  // player read `['player Home 14 of home', 70]`.
  const told = JSON.stringify({ match, ...contents, ownBoard, figures: figuresOf(match, contents) });
  // What is left of an id that nobody has any more stays, and is seen.
  const named = told.replace(/[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}/g, (id) => names.get(id) ?? id);
  // Text that begins like JSON is parsed, so `{"a":1,"b":2}` and `{"b":2,"a":1}` compare as equal.
  // The inner parse has no filter of its own, so nothing is dropped inside such a column.
  return JSON.parse(named, (key, value) => {
    if (HERE_ONLY.test(key)) return undefined;
    // The backend gives the members of JSON columns in another order.
    return typeof value === 'string' && /^[[{]/.test(value) ? JSON.parse(value) : value;
  });
}

/**
 * Takes the steps from stored rows to statistics: rows become events, the squad is worked in, then
 * the match time is set from the lengths of the videos. Minutes, board facts and live report all
 * rest on these same events, so a value lost on the way shows up here even where the rows look
 * alike.
 */
function figuresOf(row: Row, { players: playerRows, match_videos, match_events }: Contents) {
  const sport = row.sport as Sport;
  // A missing number counts as 0 and a missing position as empty text; any side other than `away`
  // is taken as home.
  const players = (playerRows as unknown as PlayerRow[]).map(
    ({ id, name, number, position, team }): Player => ({
      id,
      name,
      number: number ?? 0,
      position: position ?? '',
      teamId: team === 'away' ? 'away' : 'home',
    }),
  );
  const match: Match = {
    ...DEFAULT_MATCH,
    sport,
    homeScore: Number(row.home_score),
    awayScore: Number(row.away_score),
  };
  const videos = match_videos.map(({ id, duration }) => ({ id: String(id), duration: Number(duration) }));
  const events = withMatchTime(withSquadPlayers(match_events.map(matchEventFromRow), players), videos, sport);
  const { minutesOf } = minutesInMatch(events, { sport });
  // Events without a board name add nothing. The set keeps the order of first appearance, so the
  // facts come in the same order as long as the events do.
  const boards = new Set(events.flatMap(({ panelName }) => panelName ?? []));
  const team = (side: string) => players.filter(({ teamId }) => teamId === side);
  return {
    minutes: players.map(({ id }) => [id, minutesOf(id)]),
    boards: [...boards].map((source) =>
      buildAnalysisFacts({ events, players, match, lang: 'en', source, scope: 'team' }),
    ),
    live: buildHandballLiveReport({ events, homePlayers: team('home'), awayPlayers: team('away') }),
  };
}

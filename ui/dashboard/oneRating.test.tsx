// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Match, MatchEvent, Player } from '../core/data/records';
import { LanguageProvider } from '../core/texts/lang';
import { drawAllPictures } from '../figures/pictures/pictureQueue';
import { buildAnalysisFacts } from '../model/aiFacts/buildAnalysisFacts';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { scoreText } from '../model/format';
import { DEFAULT_MATCH } from '../model/sport';
import { withMatchTime } from '../model/stats/matchTime';
import type { TagPanel } from '../model/tagPanel';
import { playerReportHtml } from '../reports/player/playerReport';
import { scoutingReportHtml } from '../reports/scouting/scoutingReport';
import { changePlayerRecord, storedMinutes } from '../session/playerRecord';
import { StaticMatchProvider } from '../session/StaticMatchProvider';
import { PanelDashboard } from './PanelDashboard';

/**
 * The mock factory below is hoisted above the imports, so the two spies it refers to have to be
 * created in a hoisted block as well.
 */
const printed = vi.hoisted(() => ({ full: vi.fn(), scouting: vi.fn() }));
// The rest of the module stays real. The two export functions are replaced so that a click on an
// export button records the report it was given instead of writing a PDF; `shownOf` later turns
// that report into HTML.
vi.mock('../reports/exportReport', async (original) => ({
  ...(await original<object>()),
  exportPlayerReportPdf: printed.full,
  exportScoutingPlayerReportPdf: printed.scouting,
}));

beforeEach(() => {
  vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(() => {});
});
afterEach(() => {
  cleanup();
  localStorage.clear();
});

/**
 * The id joins team and number, as in `home-9`, so equal numbers in two teams stay distinct.
 */
const player = (number: number, name: string, position: string, teamId = 'home'): Player => ({
  id: `${teamId}-${number}`,
  number,
  name,
  position,
  teamId,
});
const keeper = player(1, 'Keeper', 'GK');
const scorer = player(9, 'Scorer', 'ST');
const substitute = player(14, 'Substitute', 'CM');
const leaver = player(8, 'Leaver', 'CM');
const opponent = player(4, 'Opponent', 'CB', 'away');
const players = [keeper, scorer, leaver, substitute, opponent];

/**
 * `minutes` is the length of one half; a whole match is twice that.
 */
const KINDS = {
  football: { pass: 'pass', shot: 'shot', save: 'gk-saved-shot', minutes: 45 },
  handball: { pass: 'hb-pass', shot: 'hb-shot', save: 'hb-save', minutes: 30 },
};

/** A scorer, a keeper who is beaten once, and someone who comes on when two thirds are over. */
function matchOn(panel: TagPanel, sport: Match['sport']): MatchEvent[] {
  const { pass, shot, save, minutes } = KINDS[sport];
  const events: MatchEvent[] = [];
  // Puts the event in the middle of its minute: minute 1 is second 30. Ids count the events
  // already there, so they stay unique as long as events are only appended.
  const add = (minute: number, type: string, by: Player, tags: Record<string, string> = {}) =>
    events.push({
      id: `e${events.length}`,
      type,
      timestamp: minute * 60 - 30,
      playerId: by.id,
      teamId: by === opponent ? 'away' : 'home',
      panelId: panel.id,
      panelName: panel.name,
      subTags: Object.entries(tags).map(([category, value]) => ({ category, value })),
    });
  const half = (minute: number, name: string) => {
    add(minute, 'match-start', opponent, { Half: name });
    // Overwrites the event that `add` has just pushed: a half starts exactly at the beginning of
    // its minute and belongs to no player. The second half of football, minute 46, gets second
    // 2700.
    Object.assign(events.at(-1)!, { timestamp: (minute - 1) * 60, playerId: '' });
  };
  half(1, '1st Half');
  half(minutes + 1, '2nd Half');
  for (let index = 0; index < 8; index += 1) {
    // Spreads eight rounds from the first minute to the last: 1, 14, 26, 39, 52, 65, 77, 90 in
    // football, ending at 60 in handball. The scorer and the keeper thus have actions at both ends
    // of the match.
    const minute = 1 + Math.round(((2 * minutes - 1) * index) / 7);
    // Odd rounds are goals, which makes four. With the opponent's single goal below, that agrees
    // with the 4:1 set on the match in the test.
    add(minute, shot, scorer, { Outcome: index % 2 ? 'Goal' : 'Saved' });
    add(minute, save, keeper, { Outcome: 'Caught' });
    add(minute, pass, opponent, { Outcome: 'Complete' });
  }
  add(10, shot, opponent, { Outcome: 'Goal' });
  // Two thirds of the match: minute 60 of 90, or 40 of 60. The substitute is left with 30 or 20
  // minutes, the `whole / 3` expected below.
  add((4 * minutes) / 3, 'substitution', leaver, { PlayerOff: leaver.id, PlayerOn: substitute.id });
  for (const later of [2, 3, 4]) add((4 * minutes) / 3 + later, pass, substitute, { Outcome: 'Complete' });
  return events;
}

const logos = { cover: null, header: null };
const textOf = (element: Element | null | undefined) => element?.textContent?.trim() ?? '';
const pageOf = (html: string) => new DOMParser().parseFromString(html, 'text/html');

/** What a place shows of a player: his rating, his minutes, or both. */
type Shown = readonly [place: string, rating: string | null, minutes?: string | null];

/** "90", or "90 (estimated)". */
const minutesIn = (pattern: RegExp, text: string | null) =>
  pattern
    .exec(text ?? '')
    ?.slice(1)
    .join('');

/** Large tiles, and the minutes beside their caption. A team has a tile above the table of its players. */
function shownIn(place: string, root: Element): Shown[] {
  // A tile is recognised by its layout, a bold figure followed by "/10" or "/ 10", so a change of
  // that markup makes the rating disappear from the list.
  const tiles = [...root.querySelectorAll('b')].filter(
    (figure) =>
      /^\/ ?10$/.test(textOf(figure.nextElementSibling)) &&
      !figure.closest('section')?.querySelector('table'),
  );
  // The number stands either before or after the word. Groups of the alternative that did not
  // match join as empty text, so "90'Minutes (estimated)" becomes "90 (estimated)". Other texts
  // add nothing, and nested elements may repeat a caption, which the sets in the test absorb.
  const captions = [...root.querySelectorAll('span, p')].flatMap(
    ({ textContent }) =>
      minutesIn(/^(\d+)'?(?:Mins|Minutes)( \(estimated\))?$|Mins (\d+)( \(estimated\))?$/, textContent) ?? [],
  );
  return [
    ...tiles.map((tile): Shown => [place, textOf(tile)]),
    ...captions.map((minutes): Shown => [place, null, minutes]),
  ];
}

/**
 * Collects what each place shows, in one list. A place that is absent from a board is skipped
 * without an error here; the test compares the list with the places it requires.
 */
async function shownOf(one: Player, panel: TagPanel, match: Match, events: MatchEvent[]) {
  const { container, unmount } = render(
    <LanguageProvider>
      <StaticMatchProvider match={match} events={events} players={players}>
        <PanelDashboard panel={panel} events={events} selectedPlayerId={one.id} onSelectPlayer={() => {}} />
      </StaticMatchProvider>
    </LanguageProvider>,
  );
  const shown: Shown[] = [];
  const drawAll = () => act(() => drawAllPictures(container));
  // A board without this choice is left as it is, so the same steps serve all boards. Pictures are
  // drawn again because the choice can bring in a new view.
  const choose = async (name: string) => {
    const choice = screen.queryByRole('radio', { name });
    if (choice) fireEvent.click(choice);
    await drawAll();
  };
  await drawAll();
  const top = screen.queryByRole('heading', { name: 'Top 3 players (rating)' })?.parentElement;
  for (const row of top?.querySelectorAll('li') ?? []) {
    if (textOf(row).includes(one.name)) shown.push(['top 3', textOf(row.lastElementChild)]);
  }
  for (const title of ['Player rating · Four pillars', 'Team Players + Rating']) {
    const [table] = screen.queryAllByRole('table', { name: title });
    // Once the table exists, the player must have exactly one row in it: `getByRole` throws for
    // none and for several.
    const row = table && within(table).getByRole('row', { name: new RegExp(one.name) });
    if (row) shown.push([title, textOf(row.querySelector('td:nth-child(3)'))]);
  }
  await choose('Player report');
  await choose('Full');
  shown.push(...shownIn('player report', container));

  if (screen.queryByRole('button', { name: 'Coach' })) {
    fireEvent.click(screen.getAllByRole('button', { name: 'Coach' }).at(-1)!);
    const slides = screen.getByRole('dialog');
    for (let slide = 1; slide < 4; slide += 1) fireEvent.keyDown(slides, { key: 'ArrowRight' });
    shown.push(...shownIn('coach mode', slides));
    fireEvent.keyDown(slides, { key: 'Escape' });
    // Clicks all export buttons with these names; the spies collect the reports, which are read
    // afterwards.
    for (const name of ['EN PDF', 'EN']) {
      for (const button of screen.queryAllByRole('button', { name })) fireEvent.click(button);
    }
  }
  for (const [report] of printed.full.mock.calls) {
    const page = pageOf(await playerReportHtml(report, logos));
    const minutes = minutesIn(/(\d+)'( \(estimated\))?/, textOf(page.querySelector('.cover')));
    // With two selectors the first match in page order is taken, not the first selector that
    // matches.
    shown.push(['printed report', textOf(page.querySelector('.p-ovr .n, .band')), minutes]);
  }
  for (const [report] of printed.scouting.mock.calls) {
    // The spy may hold reports of other players too; their ratings must not mix with his.
    if (report.player.id !== one.id) continue;
    const page = pageOf(await scoutingReportHtml(report, logos));
    shown.push(['printed scouting report', textOf(page.querySelector('.p-ovr .n'))]);
  }
  // The spies outlive the rendering. Without this, the report with estimated minutes would be read
  // again in the run with 17 minutes.
  vi.clearAllMocks();
  unmount();

  const question = { events, players, match, source: panel.name, lang: 'en', scope: 'team' } as const;
  // The facts are built without the dashboard, so the minutes typed for a player are handed over
  // here, read at this moment.
  const facts = buildAnalysisFacts({ ...question, typedMinutes: storedMinutes() });
  const told = facts.players.find(({ playerId }) => playerId === one.id);
  return [...shown, ['AI', scoreText(told?.overall)] as Shown];
}

const SCREEN = ['top 3', 'player report', 'AI'];
const REPORT = [...SCREEN, 'coach mode', 'printed report'];

test.each([
  [
    'football',
    'Scouting',
    [...REPORT, 'Player rating · Four pillars', 'Team Players + Rating', 'printed scouting report'],
  ],
  ['football', 'Individual', SCREEN.slice(1)],
  ['handball', 'Handball Individual', REPORT],
] as const)(
  'in %s a player of the board "%s" has one rating and one number of minutes everywhere',
  async (sport, name, places) => {
    const panel = createDefaultPanelsForSport(sport).find((one) => one.name === name)!;
    const match: Match = { ...DEFAULT_MATCH, sport, homeScore: 4, awayScore: 1 };
    const events = withMatchTime(matchOn(panel, sport), [], sport);
    const whole = 2 * KINDS[sport].minutes;
    for (const [one, estimate] of [
      [scorer, whole],
      [keeper, whole],
      [substitute, whole / 3],
    ] as const) {
      const ratings: (string | null)[] = [];
      // The estimate has to come first: the typed 17 stays stored for the player during the rest
      // of the test.
      for (const played of [estimate, 17]) {
        if (played !== estimate) changePlayerRecord(one.id, { minutesPlayed: String(played) });
        const shown = await shownOf(one, panel, match, events);
        expect(shown.map(([place]) => place)).toEqual(expect.arrayContaining([...places]));
        // Places without a rating drop out as null, but an empty text stays in the set and fails
        // the check, so a blank figure is noticed.
        const figures = new Set(shown.flatMap(([, rating]) => rating ?? []));
        expect([...figures], JSON.stringify(shown)).toEqual([expect.stringMatching(/^\d\.\d$/)]);
        const minutes = new Set(shown.flatMap(([, , told]) => told ?? []));
        // The mark is expected in handball for those who play throughout: "60 (estimated)". The
        // substitute has a plain "20", and typed minutes a plain "17".
        const isEstimated = sport === 'handball' && one !== substitute && played === estimate;
        expect([...minutes]).toEqual([isEstimated ? `${played} (estimated)` : String(played)]);
        ratings.push(...figures);
      }
      // A keeper is judged by his saves, however long he stood there.
      if (one === scorer) expect(ratings[0]).not.toBe(ratings[1]);
    }
  },
  // Whole reports are drawn, several times.
  90_000,
);

// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Match, MatchEvent, Player } from '../core/data/records';
import { LanguageProvider } from '../core/texts/lang';
import { drawAllPictures } from '../figures/pictures/pictureQueue';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { readMatch } from '../model/samples/matchText';
import { DEFAULT_MATCH } from '../model/sport';
import type { TagPanel } from '../model/tagPanel';
import { matchReportHtml } from '../reports/match/matchReport';
import { playerReportHtml } from '../reports/player/playerReport';
import { squadReportHtml } from '../reports/player/squadReport';
import { StaticMatchProvider } from '../session/StaticMatchProvider';
import DashboardView from './DashboardView';

/**
 * Mocks are hoisted above the imports, so the spies that the factory below uses have to be created
 * just as early.
 */
const printed = vi.hoisted(() => ({ match: vi.fn(), squad: vi.fn(), player: vi.fn() }));
// The rest of the module stays real. The three printers only record the report they are given,
// which is later turned into HTML here.
vi.mock('../reports/exportReport', async (original) => ({
  ...(await original<object>()),
  exportMatchReportPdf: printed.match,
  exportPlayersActionsReportPdf: printed.squad,
  exportPlayerReportPdf: printed.player,
}));

// There is no layout to scroll in this environment, so the call does nothing.
beforeEach(() => {
  vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(() => {});
});
// Removes the rendered page, what was stored and the recorded calls, so that the last call of a
// printer belongs to the case that is running. Clearing keeps the replacements themselves in
// place.
afterEach(() => {
  cleanup();
  localStorage.clear();
  vi.clearAllMocks();
});

const logos = { cover: null, header: null };
const pageOf = (html: string) => new DOMParser().parseFromString(html, 'text/html').body;
const textOf = (element: Element | null | undefined) => element?.textContent?.trim() ?? '';

/**
 * The patterns cover the whole text of an element, so a sentence that merely mentions saves is no
 * label. Different places word them differently: "GK goals conceded (inv)" and "conceded" both
 * count as conceded.
 */
const LABELS = {
  saves: /^(?:GK )?saves$/i,
  conceded: /^(?:GK )?(?:goals )?conceded(?: \(inv\))?$/i,
  'save %': /^save %$/i,
};
const FIGURES = Object.keys(LABELS) as (keyof typeof LABELS)[];
/**
 * 3 saved of 5 gives 60%, and 3 of 28 gives 11%.
 */
const percentOf = (saved: string, faced: string) => `${Math.round((100 * Number(saved)) / Number(faced))}%`;

/** Its parts stand apart by their look alone. */
const wordsOf = ({ childNodes }: Element) =>
  [...childNodes]
    .map(({ textContent }) => textContent)
    .join(' ')
    .replace(/\s+/g, ' ')
    .trim();

/** "10 / 4 40%" and "4/10" tell more than what they stand for. */
function figuresIn(figure: string, value: string): string[] {
  // In "10 / 4 40%" the first number is skipped, which leaves "saves 4" and "save % 40%".
  const [, , saved, rate] = /^(\d+) \/ (\d+) (\d+%)$/.exec(value) ?? [];
  if (saved && rate) return [`saves ${saved}`, `save % ${rate}`];
  // "4/10" gives "saves 4" and a rate computed from its two numbers. Any other value is kept as it
  // stands, behind the name of its figure.
  const [, part, whole] = /^(\d+)\/(\d+)$/.exec(value) ?? [];
  return part && whole ? [`saves ${part}`, `save % ${percentOf(part, whole)}`] : [`${figure} ${value}`];
}

/** What stands beside the words for saves and goals, in tables, tiles and remarks; of pages about single players, his. */
function shownIn(root: ParentNode, name: string): string[] {
  const shown: string[] = [];
  // Each element is tried as a pair of label and value by its first two children, so tables and
  // tiles need no selectors of their own.
  for (const element of root.querySelectorAll('*')) {
    const page = element.closest('[data-brellik-player-report], .squad-player');
    // Inside a page or card about one player, only the one with the wanted name counts.
    if (page && !textOf(page).includes(name)) continue;
    const [first, second, ...others] = element.children;
    // Only an element without children is read as a remark, or its ancestors would report the same
    // sentence again. "3 of 5 shots saved" becomes "saves 3" and "save % 60%".
    const remark = first ? null : /(\d+) of (\d+) shots saved/.exec(textOf(element));
    if (remark) shown.push(`saves ${remark[1]}`, `save % ${percentOf(remark[1]!, remark[2]!)}`);
    // A row with GA or Goals further along is skipped: beside its label stands another column and
    // not the value.
    if (!first || !second || others.some((other) => /^(?:GA|Goals)$/.test(textOf(other)))) continue;
    for (const figure of FIGURES) {
      // Finds the child whose neighbour is the label, so the value may come before or after it.
      const value = [first, second].find((_, index) => LABELS[figure].test(textOf([second, first][index])));
      if (value) shown.push(...figuresIn(figure, wordsOf(value.querySelector('bdi') ?? value)));
    }
  }
  return shown;
}

/** The line of a keeper among those of his team. */
const lineOf = (root: ParentNode, name: string): string[] =>
  [...root.querySelectorAll('table')]
    .filter((table) => [...table.querySelectorAll('th, td')].some((cell) => textOf(cell) === 'GA'))
    .flatMap((table) => [...table.querySelectorAll('tr')])
    .filter((row) => textOf(row).includes(name))
    .flatMap((row) => {
      // Read by position: the name comes first, then saves, rate and goals conceded.
      const [, saves, rate, conceded] = [...row.children].map(textOf);
      return [`saves ${saves}`, `save % ${rate}`, `conceded ${conceded}`];
    });

/**
 * The figures found, by the place that shows them; the place also names a failed expectation.
 */
type Shown = Record<string, string[]>;

/** The figures of a team and of one of its keepers, in each place that shows them. */
async function shownOf(match: Match, panel: TagPanel, events: MatchEvent[], players: Player[], name: string) {
  const { container } = render(
    <LanguageProvider>
      <StaticMatchProvider match={match} events={events} players={players}>
        <DashboardView viewerPanels={[panel]} />
      </StaticMatchProvider>
    </LanguageProvider>,
  );
  // Pictures wait in a queue. Drawing them inside act lets the updates that follow reach the page
  // before it is read.
  const drawAll = () => act(async () => drawAllPictures(container));
  const press = async (role: string, wanted: string | RegExp) => {
    // Presses the first match at most. A control that is not there is passed over, since not every
    // screen has the same ones.
    for (const control of screen.queryAllByRole(role, { name: wanted }).slice(0, 1)) fireEvent.click(control);
    await drawAll();
  };
  await drawAll();
  // For a keeper of the away team the screen has to be switched to his side first.
  if (players.some(({ teamId, name: other }) => teamId === 'away' && other === name)) {
    await press('radio', 'Away Team');
  }
  // A screen with a dossier shows the keeper in a section of its own, which is read as his report
  // and not as part of the team's figures.
  const dossier = screen.queryByRole('heading', { name: 'Player scouting dossier' })?.closest('section');
  const ofBoth = shownIn(container, name);
  // Cuts the figures of the dossier off the end of the list, which relies on the dossier coming
  // last on the page.
  const team: Shown = {
    screen: ofBoth.slice(0, ofBoth.length - (dossier ? shownIn(dossier, name).length : 0)),
  };
  // Taken before the presses below, which switch to another view.
  const keeper: Shown = { 'his line': lineOf(container, name) };
  // Both team exports are pressed while the match report is still on screen; the players report
  // and the full report of the keeper follow, and the last press prints the latter.
  await press('button', /^Match Report EN/);
  await press('button', /^All player reports EN/);
  await press('radio', 'Players report');
  if (!dossier) keeper['players report'] = shownIn(container, name);
  await press('button', new RegExp(`^Open full report.*${name}`));
  await press('radio', 'Full');
  keeper['player report'] = shownIn(dossier ?? container, name);
  await press('button', 'EN PDF');

  // The first argument of each printer's last call is the report that its button passed on, so the
  // HTML below is built from what the screen really handed over.
  const [ofTeam, ofSquad, ofPlayer] = [printed.match, printed.squad, printed.player].map(
    (print) => print.mock.lastCall?.[0],
  );
  // The printed sheets are parsed back into a document, so the same readers serve the screen and
  // the print.
  const sheets = pageOf(await matchReportHtml(ofTeam, logos));
  team['printed match report'] = shownIn(sheets, name);
  keeper['his printed line'] = lineOf(sheets, name);
  keeper['printed squad report'] = shownIn(pageOf(await squadReportHtml(ofSquad, logos)), name);
  keeper['printed player report'] = shownIn(pageOf(await playerReportHtml(ofPlayer, logos)), name);
  return { team, keeper };
}

const SAVES =
  '100 home gk-saved-shot 1 Saved, 300 home gk-saved-shot 1 Saved, 500 home gk-saved-shot 1 Saved';
const HB_SAVES = '100 home hb-save 1, 300 home hb-save 1, 500 home hb-save 1';
/**
 * One goal a minute, from second 1000 to second 2440. With the three saves above that makes 28
 * shots, hence the 11% expected below.
 */
const HB_GOALS = Array.from({ length: 25 }, (_, index) => `${1000 + 60 * index} away hb-shot 9 Goal`).join(
  ', ',
);

/**
 * Swaps the sides in a single pass; two replacements in a row would move everything to one side.
 */
const onTheOtherSide = (text: string) =>
  text.replace(/home|away/g, (side) => (side === 'home' ? 'away' : 'home'));
/**
 * Three goals go in besides the three saves, but the expected 60% is 3 of 5: only two of the goals
 * may count against the rate.
 */
const mixed = `${SAVES}, 200 away shot 9 Goal, 900 away shot 9 Goal Situation=Penalty, 1500 home goal-against 4 Own_Goal`;

// The keeper has the number 1. The third text is tagged on other boards.
test.each([
  ['a goal, a penalty and an own goal', 'football', mixed, '', '3 3 60%'],
  ['the same for the away team', 'football', onTheOtherSide(mixed), '', '3 3 60%'],
  [
    'goals that another keeper let in',
    'football',
    `${SAVES}, 200 home goal-against 7, 900 home goal-against 7`,
    '',
    '3 2 60%',
    '3 0 100%',
  ],
  ['a half in which only others were tagged', 'football', SAVES, 'second:200 away shot 9 Goal', '3 1 75%'],
  [
    'a goal on two boards, and one on the other alone',
    'football',
    `${SAVES}, 200 away shot 9 Goal`,
    '203 away goal-for 9, 900 away shot 9 Goal',
    '3 2 60%',
  ],
  [
    'goals for and against on Game Phases',
    'football',
    SAVES,
    '200 home phase-goal Side=Def, 203 away phase-goal Side=Att, 900 away phase-goal Side=Def, 1500 away phase-goal Side=Def',
    '3 1 75%',
  ],
  ['a live score without a goal on the board', 'handball', HB_SAVES, 'live', '3 — —'],
  ['25 goals on each of two boards', 'handball', `${HB_SAVES}, ${HB_GOALS}`, HB_GOALS, '3 25 11%'],
] as const)(
  'a keeper has the same figures everywhere: %s',
  async (_, sport, here, there, ofTeam, ofKeeper: string = ofTeam) => {
    // The first text supplies the players as well as the events of the tested board; of the second
    // only the events are used.
    const told = readMatch(here);
    // Here "live" is no match text but a switch: the handball goals are taken and given the type
    // of a live score.
    const isLive = there === 'live';
    // An empty text becomes a single away pass, so the other board has an event in any case. The
    // prefix keeps these ids apart from those of the first text.
    const others = readMatch(isLive ? HB_GOALS : there || '1 away pass 9').events.map((one) => ({
      ...one,
      id: `other-${one.id}`,
      ...(isLive && { type: 'hb-live-goal' }),
      panelId: 'other',
    }));
    const panel = createDefaultPanelsForSport(sport).find(({ name }) =>
      ['Scouting', 'Handball Individual'].includes(name),
    )!;
    // Number 7 is a goalkeeper too, for the case in which another keeper let the goals in.
    const players = [...told.homePlayers, ...told.awayPlayers].map((player) => ({
      ...player,
      position: [1, 7].includes(player.number) ? 'GK' : 'CM',
    }));
    // Both boards go into the match, but only the panel found above is given to the dashboard as a
    // board to view.
    const events = [
      ...told.events.map((one) => ({ ...one, panelId: panel.id, panelName: panel.name })),
      ...others,
    ];
    const name = players.find(({ number }) => number === 1)!.name;
    const { team, keeper } = await shownOf({ ...DEFAULT_MATCH, sport }, panel, events, players, name);
    // The keeper is expected to match his team unless a row gives a sixth value. In the row with
    // number 7 the team has "3 2 60%" and number 1 has "3 0 100%".
    for (const [places, expected] of [
      [team, ofTeam],
      [keeper, ofKeeper],
    ] as const) {
      // "3 1 75%" becomes "saves 3", "conceded 1" and "save % 75%", written just as the readers
      // write what they find.
      const [saves, conceded, rate] = expected.split(' ');
      const known = [`saves ${saves}`, `conceded ${conceded}`, `save % ${rate}`];
      for (const [place, shown] of Object.entries(places)) {
        // Each place must show the saves, which also catches a place where nothing was found. It
        // may leave out the other two figures, but any figure that differs from the three fails
        // the second check.
        expect(shown, place).toContain(known[0]);
        expect(
          shown.filter((figure) => !known.includes(figure)),
          place,
        ).toEqual([]);
      }
    }
  },
  // Whole reports are drawn.
  60_000,
);

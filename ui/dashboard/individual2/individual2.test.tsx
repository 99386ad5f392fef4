// @vitest-environment happy-dom

import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import type { ReportButton } from '../../boards/reportButtons';
import type { MatchEvent, TeamSide } from '../../core/data/records';
import { LanguageProvider, ShownIn } from '../../core/texts/lang';
import { drawAllPictures } from '../../figures/pictures/pictureQueue';
import { PlayEventContext } from '../../figures/playEvent';
import { createDefaultPanelsForSport } from '../../model/coreBoards';
import { hexChannels, tenthText } from '../../model/format';
import { computeFairRating } from '../../model/ratings/fairRating';
import { event } from '../../model/samples/testEvents';
import { DEFAULT_MATCH } from '../../model/sport';
import { StaticMatchProvider } from '../../session/StaticMatchProvider';
import { EventMarkerMap } from './EventMarkerMap';
import { EventTypeRadar, radarRows } from './EventTypeRadar';
import {
  eventMarkerKind,
  MARKER_KIND_COLORS,
  markerFillColor,
  markerItemsOf,
  markerLegendRows,
} from './eventMarkerKind';
import { buildEventPages } from './eventPageData';
import { Individual2Dashboard } from './Individual2Dashboard';
import { Individual2PlayerDossier } from './Individual2PlayerDossier';

// Several tests below search the whole document through `screen`, so what an earlier test rendered
// has to be gone by then.
afterEach(cleanup);

/**
 * The label is also the id, so buttons in one list need different labels. `fields` is spread last
 * and therefore wins over the defaults.
 */
const button = (label: string, eventType: string, fields: Partial<ReportButton> = {}): ReportButton => ({
  id: label,
  label,
  eventType,
  locationMode: 'single',
  groupId: 'grp-ind-attack',
  ...fields,
});
/**
 * His name equals his id, which is how a row of the match report can be found by /p2/.
 */
const player = (id: string, number: number) => ({
  id,
  number,
  name: id,
  position: '',
  teamId: 'home' as const,
});
const players = [player('p1', 9), player('p2', 10)];

// Pairs of event type and expected kind. Types with a prefix share the kind of their plain
// relatives, and both a type without a symbol of its own and a missing type end as the dot.
test.each([
  ['cross', 'cross'],
  ['pass', 'pass'],
  ['hb-shot', 'shot'],
  ['duel', 'aerial'],
  ['foul-conceded', 'foul'],
  ['gk-smother', 'save'],
  ['hb-save', 'save'],
  ['hb-gk-conceded', 'conceded'],
  ['offside', 'dot'],
  [undefined, 'dot'],
])('%s is drawn as "%s"', (type, kind) => {
  expect(eventMarkerKind(type)).toBe(kind);
});

test('the legend names the kinds that occur; what failed is red', () => {
  // The offside event is a dot and gets no row, the two passes share one, and pass comes before
  // foul although the foul happened first: the rows have an order of their own.
  const kinds = markerLegendRows([event('offside'), event('foul-committed'), event('pass'), event('pass')]);
  expect(kinds.map(({ kind }) => kind)).toEqual(['pass', 'foul']);
  expect([markerFillColor('pass', 'fail'), markerFillColor('pass', 'neutral')]).toEqual([
    '#ef4444',
    '#10b981',
  ]);
});

test('only what failed is red, and a goal is told from other shots', () => {
  // Colours are compared as points in RGB space, and a distance below 90 counts as too like the
  // red of a failure. The green of a neutral pass, #10b981, differs from #ef4444 by 223, 117 and
  // 61, which makes about 259. The conceded kind is taken out first, so it alone may come near
  // red.
  const red = hexChannels(markerFillColor('pass', 'fail'))!;
  const { conceded: _, ...others } = MARKER_KIND_COLORS;
  const likeRed = Object.entries(others).filter(
    ([, color]) => Math.hypot(...hexChannels(color)!.map((channel, index) => channel - red[index]!)) < 90,
  );
  expect(likeRed).toEqual([]);
  // A goal is recognised in two ways, by the outcome of a shot or by its own event type; the saved
  // shot stays a shot. In the legend the shot still stands before the goal, whatever came first.
  const shots = [event('shot', { Outcome: 'Goal' }), event('hb-goal'), event('shot', { Outcome: 'Saved' })];
  expect(markerItemsOf(shots).map(({ kind }) => kind)).toEqual(['goal', 'goal', 'shot']);
  expect(markerLegendRows(shots).map(({ kind }) => kind)).toEqual(['shot', 'goal']);
});

test('each main button has one page, the fullest first, and what no button made has its own', () => {
  const events = [
    event('pass', { Outcome: 'Complete', Height: 'Low', __receiver: 'p2' }),
    event('pass', { Outcome: 'Incomplete', Height: 'Low' }, { receiverId: 'gone' }),
    event('pass', { Height: 'High' }),
    event('shot'),
    event('shot'),
    event('tackle', {}, { eventLabel: 'Stop' }),
  ];
  // Two buttons differ only in the case of their event type and must end on one page, titled by
  // the first. Carry has no events and gets no page. The tackle is shown under the label of its
  // event, Stop, and not under that of the button without a location.
  const buttons = [
    button('Shot', 'shot'),
    button('Pass', 'pass'),
    button('Other pass', 'PASS'),
    button('Tackle', 'tackle', { locationMode: 'none' }),
    button('Carry', 'carry'),
  ];
  const pages = buildEventPages(buttons, events, 'en', players);
  expect(pages.map(({ title, events: own }) => [title, own.length])).toEqual([
    ['Pass', 3],
    ['Shot', 2],
    ['Stop', 1],
  ]);
  // Low was tagged twice, once with a complete and once with an incomplete pass, hence one ok and
  // one fail. High belongs to the pass without an outcome, which counts in `n` but in neither of
  // the others. The order of the rows is checked as well.
  expect(pages[0]!.subs).toEqual([
    { category: 'Height', value: 'Low', n: 2, ok: 1, fail: 1 },
    { category: 'Height', value: 'High', n: 1, ok: 0, fail: 0 },
    { category: 'Outcome', value: 'Complete', n: 1, ok: 1, fail: 0 },
    { category: 'Outcome', value: 'Incomplete', n: 1, ok: 0, fail: 1 },
  ]);
  // The receiver may come from the `__receiver` field or from `receiverId`. The id "gone" is in no
  // squad, so that pass adds no row.
  expect(pages[0]!.receivers).toEqual([{ player: players[1], n: 1, ok: 1, fail: 0 }]);
});

test('the busier team reaches the rim of every axis; events without a team count for neither', () => {
  const away = { teamId: 'away' as const };
  // The cast lets an empty team id through the type, as TeamSide does not allow one.
  const nobody = { teamId: '' as 'home' };
  const events = [
    ...[event('pass'), event('pass'), event('pass', {}, away), event('shot', {}, away)],
    event('tackle', {}, nobody),
  ];
  // Each axis is scaled by its own larger count: 2 passes against 1 become 100 and 50, and a
  // single shot becomes 100 against 0. The tackle without a team and the carry that never happened
  // leave no row.
  expect(radarRows(['pass', 'shot', 'tackle', 'carry'], events)).toEqual([
    { type: 'pass', raw: { home: 2, away: 1 }, scaled: { home: 100, away: 50 } },
    { type: 'shot', raw: { home: 0, away: 1 }, scaled: { home: 0, away: 100 } },
  ]);
});

/**
 * The match provider gets no events, so a figure can only draw those handed to it as props.
 * `match` can be replaced where the names of the clubs matter, and `onPlay` is left out where
 * nothing is pressed.
 */
const show = (content: ReactNode, onPlay?: (played: MatchEvent) => void, match = DEFAULT_MATCH) =>
  render(
    <LanguageProvider>
      <StaticMatchProvider match={match} events={[]} players={players}>
        <PlayEventContext value={onPlay}>{content}</PlayEventContext>
      </StaticMatchProvider>
    </LanguageProvider>,
  ).container;

test.each([
  ['home', true, 95, 10],
  ['away', false, 5, 90],
])(
  'an attack of the %s team is drawn in front of the right goal, and a press plays it',
  (_, attackRight, x, y) => {
    const onPlay = vi.fn();
    // Both rows describe the same spot seen from opposite sides: 5 and 90 turned round on both
    // axes are 95 and 10. On a pitch of 105 by 68 metres that is 99.75 and 6.8, and the square
    // starts 1.9 before it, half its width.
    const block = event('block', {}, { id: 'b', x, y });
    const map = show(<EventMarkerMap events={[block]} attackRight={attackRight} />, onPlay);
    const symbol = map.querySelector('[data-event="b"] rect')!;
    expect(Number(symbol.getAttribute('x'))).toBeCloseTo(0.95 * 105 - 1.9);
    expect(Number(symbol.getAttribute('y'))).toBeCloseTo(0.1 * 68 - 1.9);
    fireEvent.click(symbol);
    expect(onPlay).toHaveBeenCalledWith(block);
  },
);

test.each([
  ['home', true, 1],
  ['away', true, -1],
  ['away', false, 1],
] as const)(
  'a shot of the %s team without an end points at the goal (attacking right: %s)',
  (teamId, attackRight, way) => {
    const map = show(
      <EventMarkerMap events={[event('shot', {}, { teamId, x: 50, y: 50 })]} attackRight={attackRight} />,
    );
    // The shaft ends at the base of the arrow's head and not at its tip, but the head takes at
    // most 35% of the way, so the sign of x2 minus x1 still tells the direction.
    const shaft = map.querySelector('[data-event] line')!;
    expect(Math.sign(Number(shaft.getAttribute('x2')) - Number(shaft.getAttribute('x1')))).toBe(way);
  },
);

test('thousands of symbols come little by little, and all of them when a report is printed', async () => {
  const events = Array.from({ length: 900 }, (_, index) =>
    event('pass', {}, { id: `e${index}`, x: 50, y: 50 }),
  );
  // The first drawing must stay well below 900 symbols. Waiting for drawAllPictures, as the export
  // does before it captures a page, has to bring the rest.
  const map = show(<EventMarkerMap events={events} />);
  expect(map.querySelectorAll('[data-event]').length).toBeLessThan(300);
  await drawAllPictures(map);
  expect(map.querySelectorAll('[data-event]')).toHaveLength(900);
});

test('a document for somebody else is in his language, the screen around it stays', () => {
  const block = <EventMarkerMap events={[]} />;
  show(
    <>
      {block}
      <ShownIn lang="ar">{block}</ShownIn>
    </>,
  );
  // `getByText` throws on more than one match, so this also proves that the second copy did not
  // stay English.
  expect(screen.getByText('No located events')).toBeTruthy();
  expect(screen.getByText('لا مواقع مسجّلة').closest('[dir]')!.getAttribute('dir')).toBe('rtl');
});

test('the radar tells apart two clubs whose names begin alike', () => {
  const types = ['pass', 'shot', 'tackle'];
  // Both clubs get the short name AL, so the labels HIL and NAS can only come from the full names.
  // The three events have no team set and count for the home side: 3 against 0.
  const team = (id: TeamSide, name: string) => ({ id, name, shortName: 'AL', color: '' });
  const clubs = { homeTeam: team('home', 'Al Hilal'), awayTeam: team('away', 'Al Nassr') };
  const radar = <EventTypeRadar eventTypes={types} scopedEvents={types.map((type) => event(type))} />;
  expect(show(radar, undefined, { ...DEFAULT_MATCH, ...clubs }).textContent).toMatch(/HIL3.*NAS0/);
});

test('a dossier begins with how good the player was, for the minutes that were typed in his report', async () => {
  const [player] = players;
  const own = Array.from({ length: 12 }, (_, index) => ({
    ...event('dribble', { Outcome: 'Successful' }),
    id: `dribble-${index}`,
    playerId: player!.id,
    timestamp: index * 400,
  }));
  const ratingAfter = async (minutesPlayed: string) => {
    // The minutes have to be stored before the dossier is rendered, because it takes them from
    // there. Each call renders another page, and the search for the rating stays inside that
    // page's own container.
    localStorage.setItem(`playerReport:${player!.id}`, JSON.stringify({ minutesPlayed }));
    const page = show(<Individual2PlayerDossier player={player!} events={own} buttons={[]} />);
    await drawAllPictures(page);
    const { overall } = computeFairRating(own, player!.position, 'football', {
      minutesPlayed: Number(minutesPlayed),
    });
    expect(page.querySelector('b')?.textContent).toBe(tenthText(overall));
    return overall;
  };
  // Comparing with computeFairRating alone would also pass if the minutes had no influence; this
  // makes sure that they have.
  expect(await ratingAfter('20')).not.toBe(await ratingAfter('90'));
});

test('a player who is chosen far down in the match report is read from the beginning', async () => {
  // Replaced by an empty function that records its calls: `mock.contexts` keeps the element each
  // call was made on, which shows what was scrolled to.
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(() => {});
  const [panel] = createDefaultPanelsForSport('football').filter(({ name }) => name === 'Individual');
  const events = [event('pass', {}, { playerId: 'p2' })];
  const choose = vi.fn();
  const report = show(
    <Individual2Dashboard
      panel={panel!}
      events={events}
      scopedEvents={events}
      selectedPlayerId="p2"
      onSelectPlayer={choose}
    />,
  );
  await drawAllPictures(report);
  fireEvent.click(screen.getAllByRole('row', { name: /p2/ })[0]!);
  expect(choose).toHaveBeenCalledWith('p2');
  expect(scroll.mock.contexts[0]).toHaveProperty('textContent', expect.stringContaining('Player report'));
  scroll.mockRestore();
});

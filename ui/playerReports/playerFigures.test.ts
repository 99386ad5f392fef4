/*
 * Checks the figures behind a player's report: the event filter, comparisons with teammates and
 * rivals, attack and defence lists, heat map cards, pass directions and the CSV file. Matches are
 * written as short text that readMatch turns into events and players, where "home pass 7" becomes
 * an event of the player home-7. The CSV tests parse the text back into rows instead of comparing
 * it raw, so that they test what a spreadsheet would show.
 */
import { describe, expect, test } from 'vitest';
import { readMatch } from '../model/samples/matchText';
import { DEFAULT_MATCH } from '../model/sport';
import { comparePlayers, teammateComparison } from './full/comparisons';
import { mainTagCards } from './full/mainTagCards';
import { actionsBySide, isAttackingType, isDefendingType } from './full/sidesOfActions';
import { directionStatsByType, playerReportCsv } from './playerCsv';
import { playerReportData } from './playerReportData';
import { filterChoices, filterPlayerEvents, NO_FILTER, withCategory, withType } from './touches/eventFilter';

describe('the filter of events', () => {
  // Shared by the tests of this block. Two passes and the shot carry an Outcome, the tackle only
  // Marked, and the counts in the table below follow from that.
  const { events, homePlayers } = readMatch(`
    1 home pass 7→9 Complete, 2 home pass 7 Incomplete, 3 home shot 7 Outcome=Goal Goal-X=13,
    4 home tackle 7 Marked=home-9`);
  const passes = withType('pass');

  test.each([
    ['nothing chosen', NO_FILTER, 4],
    ['a type', passes, 2],
    ['a category', withCategory(NO_FILTER, 'Outcome'), 3],
    ['a category of one type', withCategory(passes, 'Outcome'), 2],
    ['a value', { ...withCategory(NO_FILTER, 'Outcome'), value: 'Goal' }, 1],
    ['a value of another type', { ...withCategory(passes, 'Outcome'), value: 'Goal' }, 0],
  ])('%s', (_, filter, count) => {
    // The parts of a filter must all hold. Outcome alone keeps 3 events, with the type pass 2; the
    // value Goal keeps the shot, but together with the type pass it keeps nothing.
    expect(filterPlayerEvents(events, filter)).toHaveLength(count);
  });

  test('offers what the events hold, in the words of the reader', () => {
    const choices = filterChoices(events, withCategory(passes, 'Outcome'), homePlayers, 'ar');
    // The types offered are not narrowed by the chosen one, so the reader can switch from pass
    // straight to shot.
    expect(choices.type.map(({ value }) => value)).toEqual(['pass', 'shot', 'tackle']);
    // Who received is no category.
    expect(choices.category).toEqual([{ value: 'Outcome', label: 'النتيجة' }]);
    // Sorted first, because the order of the values is not what this test is about.
    expect(choices.value.map(({ value }) => value).toSorted()).toEqual(['Complete', 'Incomplete']);
    // Only the labels are translated. The values stay as the events hold them, as the filter
    // compares with those.
    expect(choices.value.every(({ label }) => /\p{Script=Arabic}/u.test(label))).toBe(true);
    const shots = filterChoices(events, withCategory(withType('shot'), 'Goal-X'), homePlayers, 'en');
    // The shot does hold a Goal-X of 13, yet that category offers no values to choose from.
    expect(shots.value).toEqual([]);
  });

  test('offers what is chosen, though this player has none of it', () => {
    // No event here is a cross. Each chosen part must still be in its list, or the current choice
    // would have no entry to show.
    const chosen = { type: 'cross', category: 'Height', value: 'High' };
    const { type, category, value } = filterChoices(events, chosen, homePlayers, 'en');
    expect(type).toContainEqual({ value: 'cross', label: 'Cross' });
    expect([category, value]).toEqual([
      [{ value: 'Height', label: 'Height' }],
      [{ value: 'High', label: 'High' }],
    ]);
  });
});

test('the team average leaves out who never played', () => {
  // Two teammates of 7 have events: 9 with three passes and 4 with none, but with a tackle. The
  // average is (3 + 0) / 2 = 1.5 and the most is 3. The shot of 9 gives no row, as 7 has no shot.
  const { events, homePlayers } = readMatch(`
    1 home pass 7, 2 home pass 7, 3 home pass 9, 4 home pass 9, 5 home pass 9, 6 home shot 9, 7 home tackle 4,
    8 away pass 2`);
  // In the squad but without any event. If he counted, the average would fall to 3 / 3 = 1 and the
  // teammates would be 3.
  const bench = { id: 'home-20', name: 'Bench', number: 20, position: '', teamId: 'home' as const };
  const own = events.filter(({ playerId }) => playerId === 'home-7');
  const seven = homePlayers.find(({ id }) => id === 'home-7')!;
  expect(teammateComparison(seven, own, events, [...homePlayers, bench], 'en')).toEqual({
    rows: [{ type: 'pass', label: 'Pass', player: 2, teamAvg: 1.5, teamMax: 3 }],
    teammates: 2,
  });
});

test('two players are compared by what they did most together', () => {
  const { events } = readMatch(
    '1 home pass 7, 2 home tackle 7, 3 away tackle 2, 4 away tackle 2, 5 away shot 2',
  );
  const of = (id: string) => events.filter(({ playerId }) => playerId === id);
  const rows = comparePlayers(of('home-7'), of('away-2'), 'en');
  // Tackles lead with 1 + 2 = 3 together, before the pass and the shot with 1 each. A type that
  // only one of the two has still gets a row, with an empty list for the other.
  expect(rows.map(({ type, own, other }) => [type, own.length, other.length])).toEqual([
    ['tackle', 1, 2],
    ['pass', 1, 0],
    ['shot', 0, 1],
  ]);
});

// The two sides do not exclude each other: a press belongs to both. The last type stands for one
// that a board brings itself, and counts as attack alone.
test.each([
  ['pass', true, false],
  ['ball-recovery', false, true],
  ['hb-save', false, true],
  ['press', true, true],
  ['of-an-own-board', true, false],
])('the side of "%s"', (type, isAttack, isDefence) => {
  expect([isAttackingType(type), isDefendingType(type)]).toEqual([isAttack, isDefence]);
});

test('actions stand under the buttons of the board, and with scouts under their types', () => {
  const { events } = readMatch('1 home pass 7, 2 home shot 7, 3 home tackle 7');
  // The only button of the board, in the group of attack. The shot and the tackle have none.
  const button = {
    id: 'b1',
    label: 'Killer Ball',
    eventType: 'pass',
    locationMode: 'single' as const,
    groupId: 'grp-ind-attack' as const,
  };
  const labels = (isScouting: boolean) => {
    const { attack, defence } = actionsBySide(events, [button], isScouting, 'en');
    return [attack, defence].map((rows) => rows.map(({ label }) => label));
  };
  // Without scouting the rows are the buttons, so the shot and the tackle do not appear. With
  // scouting the same events stand under their types, and the label of the button is not used.
  expect(labels(false)).toEqual([['Killer Ball'], []]);
  expect(labels(true)).toEqual([['Pass', 'Shot'], ['Tackle']]);
});

test('a type of event has one heat map, named by its first button, and none without a place', () => {
  const { events } = readMatch('1 home pass 7, 2 home shot 7');
  const cards = mainTagCards(
    [
      { label: 'Short Pass', eventType: 'pass' },
      { label: 'Long Pass', eventType: 'Pass' },
      { label: 'Shot', eventType: 'shot', locationMode: 'none' },
      { label: 'Tackle', eventType: 'tackle' },
    ],
    events,
    'en',
  );
  // The two pass buttons differ only in the case of their type, so they share one card under the
  // first label. The shot button records no place, and there is no tackle to draw.
  expect(cards.map(({ label, matched }) => [label, matched.length])).toEqual([['Short Pass', 1]]);
});

// Direction depends on the way along the pitch: 50 to 58 is forward although the ball goes 50
// across, while no gain at all is sideways. The same pass changes direction with the team, as the
// away side attacks the other way.
test.each([
  ['70,50→40,50', 'home', 'backward'],
  ['70,50→40,50', 'away', 'forward'],
  ['50,10→50,60', 'home', 'sideways'],
  ['10,10→30,30', 'home', 'forward'],
  ['30,30→10,10', 'home', 'backward'],
  ['50,10→58,60', 'home', 'forward'],
  ['30,30→30,30', 'home', 'sideways'],
])('a pass %s of the %s team goes %s', (place, side, direction) => {
  const { events } = readMatch(`1 ${side} pass 7 @${place}`);
  // Compares only the named counters, but the exact number of rows, so the single pass must give a
  // single row.
  expect(directionStatsByType(events, side === 'home')).toMatchObject([{ total: 1, [direction]: 1 }]);
});

describe('the CSV file', () => {
  const { events, homePlayers, awayPlayers } = readMatch(`
    1 home pass 7→9 Complete @10,20→30,40, 2 home pass 9→7 Complete, 3 home shot 7 Goal, 65 home pass 7→9`);
  // A name with quotes and a comma, and a position that begins like a formula, to try the escaping
  // of cells.
  const allPlayers = [...homePlayers, ...awayPlayers].map((player) =>
    player.id === 'home-7' ? { ...player, name: 'Omar "Al-Ali", Jr.', position: '=1+1' } : player,
  );
  // The note holds quotes, a line break and a formula at once, so it spans two lines of the file
  // inside one cell.
  const noted = events.map((event) =>
    event.type === 'shot' ? { ...event, notes: '=HYPERLINK("x")\nsecond line' } : event,
  );
  const data = playerReportData({
    player: allPlayers.find(({ id }) => id === 'home-7')!,
    match: DEFAULT_MATCH,
    allPlayers,
    buttons: [],
    scopeEvents: noted,
    allEvents: noted,
    countedEvents: noted,
  });
  // The filter lets everything through, so the filtered sections cover the same events as the
  // others.
  const text = playerReportCsv({ data, filteredEvents: data.events, lang: 'en' });

  /** As spreadsheets read it. */
  const rows = [
    ...text.matchAll(/(?:"(?:[^"]|"")*"|[^",\n])*(?:,(?:"(?:[^"]|"")*"|[^",\n])*)*(?:\n|$)/g),
  ].map(([line]) =>
    [...line.replace(/\n$/, '').matchAll(/(?:^|,)(?:"((?:[^"]|"")*)"|([^",]*))/g)].map(
      ([, quoted, bare]) => quoted?.replaceAll('""', '"') ?? bare,
    ),
  );
  const section = (title: string) => {
    // One past the title, so the section begins with its column heads.
    const start = rows.findIndex(([first]) => first === `=== ${title} ===`) + 1;
    // A section ends at the first row that is a single empty field. Without such a row it runs to
    // the end of the file.
    const length = rows.slice(start).findIndex(([first, ...others]) => !first && others.length === 0);
    return rows.slice(start, length < 0 ? undefined : start + length);
  };

  test('reads back, whatever names and notes hold', () => {
    // The touches are the three events of 7 himself; the pass from 9 counts as received only. The
    // apostrophe before the position keeps a spreadsheet from running it as a formula.
    expect(rows.slice(0, 7)).toEqual([
      ['Player Report', 'Omar "Al-Ali", Jr.'],
      ['Number', '7'],
      ['Team', 'Home'],
      ['Position', "'=1+1"],
      ['Total Touches', '3'],
      ['Passes Received (REC)', '1'],
      ['Passes Made', '2'],
    ]);
    // Row 0 is the heads and row 1 the first pass, so the shot with the note is row 2.
    expect(section('All Touches')[2]).toContain('\'=HYPERLINK("x")\nsecond line');
    expect(section('All Touches')[1]).toEqual([
      '1',
      '00:01',
      'Pass',
      'Outcome:Complete; Receiver:9 Home 9',
      '→ 9 Home 9 • @ (10,20) → (30,40)',
      '10.0',
      '20.0',
      '30.0',
      '40.0',
    ]);
  });

  test.each([
    ['Pass Receive From', 1],
    ['Passes To', 1],
    ['Event Counters', 2],
    ['Sub-Tag Breakdown', 3],
    ['Direction Stats (Forward / Backward / Sideways)', 1],
    ['All Touches', 3],
  ])('"%s" has the columns of its head', (title, count) => {
    const [heads, ...lines] = section(title);
    // The direction section has one line because just one pass of 7 has both ends. The counters
    // have two, for pass and shot.
    expect(lines).toHaveLength(count);
    // Equal width shows that commas and line breaks within cells did not split them.
    for (const line of lines) expect(line).toHaveLength(heads!.length);
  });
});

// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { ratePlayer } from '../../model/ratings/playerRating';
import { buildCrowdedMatch } from '../../model/samples/crowdedMatch';
import { buttonCounts, type ScoutingReport, scoutingReportHtml } from './scoutingReport';

/**
 * The tests share one sample match and its attacking midfielder. They pass changes to sheetsOf
 * instead of altering these values.
 */
const { match, homePlayers, events } = buildCrowdedMatch();
const player = homePlayers.find(({ position }) => position === 'CAM')!;
const own = events.filter(({ playerId }) => playerId === player.id);

/**
 * Renders a report and returns its content grouped by the chip text of the sheets. The rating is
 * computed from the same events as the report shows, so an override of the events reaches both.
 * The change is spread last, so even an explicit undefined replaces the default.
 */
const sheetsOf = async (change: Partial<ScoutingReport>) => {
  const rated = change.events ?? own;
  const rating = ratePlayer(rated, player, { sport: 'football', isScouting: true, minutes: 90 });
  const html = await scoutingReportHtml(
    { player, events: own, rating, match, lang: 'en', allPlayers: homePlayers, ...change },
    { cover: null, header: null },
  );
  // Checked on the raw HTML for every report a test asks for, so a missing text or number fails
  // whichever page it lands on.
  expect(html).not.toMatch(/undefined|NaN|\[object/);
  const page = new DOMParser().parseFromString(html, 'text/html');
  const parts: Record<string, HTMLElement> = {};
  for (const sheet of page.querySelectorAll('.sheet')) {
    expect(sheet.querySelector('.brand-bar')!.textContent).toContain(player.name);
    const { textContent: chip } = sheet.querySelector('.chip')!;
    // A card that runs over several sheets repeats its chip, so those sheets are collected in one
    // element. Appending moves a sheet out of the page, which does not disturb the loop because
    // querySelectorAll returns a fixed list.
    parts[chip!] ??= page.createElement('div');
    parts[chip!]!.append(sheet);
  }
  return parts;
};

// The events go in reversed, so the report itself has to sort them. The times are compared as
// text, which works while they are padded to equal width. The 36 sub-tag rows are the limit that
// the sub-tag card sets.
test('the log has all events, in their order', async () => {
  const { Log: log, 'Sub-tags': subTags } = await sheetsOf({ events: own.toReversed() });
  expect(log!.querySelectorAll('tbody tr')).toHaveLength(own.length);
  const times = [...log!.querySelectorAll('.time')].map(({ textContent }) => textContent!);
  expect(times).toEqual(times.toSorted());
  expect(log!.querySelector('.foot')!.textContent).toContain(`${own.length} events`);
  expect(subTags!.querySelectorAll('tbody tr')).toHaveLength(36);
  expect(subTags!.textContent).toContain('1 Alexandros Papadopoulos-Konstantinidis');
});

// A NaN time would upset a plain numeric comparison, so it stands between valid ones here. 120, 60
// and 0 seconds must come out as 00:00, 01:00 and 02:00.
test('an event without a time comes last in the log and leaves the order of the others', async () => {
  const at = (timestamp: number): MatchEvent => ({
    id: String(timestamp),
    type: 'pass',
    teamId: 'home',
    playerId: player.id,
    timestamp,
  });
  const { Log: log } = await sheetsOf({ events: [120, Number.NaN, 60, 0].map(at) });
  const times = [...log!.querySelectorAll('.time')].map(({ textContent }) => textContent);
  expect(times.slice(0, 3)).toEqual(['00:00', '01:00', '02:00']);
});

// The undefined player list makes the report use its own defaults. No sub-tag sheet is expected,
// because that card is null without rows, and the keys also prove the order of the sheets.
test('a player of whom nothing was tagged has his pages too', async () => {
  const sheets = await sheetsOf({ events: [], allPlayers: undefined });
  expect(Object.keys(sheets)).toEqual([
    ...['Four-pillar rating · Scouting', 'Player report · Scouting', 'Log'],
  ]);
  const rating = sheets['Four-pillar rating · Scouting']!;
  expect(rating.querySelector('.p-ovr')!.textContent).toBe('—');
  expect([...rating.querySelectorAll('.sc')].map(({ textContent }) => textContent)).toEqual(
    Array(4).fill('—'),
  );
  // His role alone: no tier, and no advice to buy him or not.
  expect(rating.querySelector('.p-badges')!.textContent!.trim()).toMatch(/^Attacking Midfielder · [\d/]+$/);
  expect(sheets.Log!.textContent).toContain('No events');
  expect(sheets['Player report · Scouting']!.textContent).toContain('No button-matched events.');
});

// The first two labels are equal once trimmed and in lower case, the blank one is skipped, and
// Pass drops out with no events. That leaves one entry, holding the first button object, with a
// count of 4. Three duels won out of four give the 75%.
test('buttons with one label are one bar; duels are told as won and lost', async () => {
  const tackle = (id: string, value: string): MatchEvent => ({
    id,
    type: 'tackle',
    teamId: 'home',
    playerId: player.id,
    timestamp: 1,
    subTags: [{ category: 'Outcome', value }],
  });
  const duels = ['Won', 'Won', 'Won', 'Lost'].map((value, index) => tackle(String(index), value));
  const buttons = [
    { label: 'Tackle', eventType: 'tackle' },
    { label: ' tackle ', eventType: 'tackle' },
    { label: ' ', eventType: 'tackle' },
    { label: 'Pass', eventType: 'pass' },
  ];
  expect(buttonCounts(buttons, duels)).toEqual([{ button: buttons[0], count: 4 }]);
  const sheets = await sheetsOf({ events: duels, buttons });
  expect(sheets['Player report · Scouting']!.textContent).toMatch(/75%\s*Duel win · 3W\/1L/);
});

/*
 * Pins the pillar results for players and teams from small made-up event lists: exact scores,
 * highlights, summaries and the empty result. The expected numbers follow from the weights in the
 * pillar functions, so a changed weight or cap shows up here.
 */
import { expect, test, vi } from 'vitest';
import { event, times } from '../samples/testEvents';
import { teamEnduranceIndex } from './endurance';
import { computeScoutingPillars, computeTeamPillars } from './scoutingPillars';

test('ten passes and nothing else', () => {
  // No pass carries an outcome or a tag, so only volume, discipline and the index have a say.
  // Physical is 0.75 * 1 + 0.25 * 4 = 1.75, shown as 1.8.
  const pillars = computeScoutingPillars(times(10, 'pass'), undefined, 90);
  expect(pillars).toMatchObject({
    pei: 10,
    positionGroup: 'GEN',
    physical: { score: 1.8, contributing: 0 },
    psychological: { score: 7.8 },
    role: { en: 'Outfield Player' },
  });
  expect(pillars.summary.en).toMatch(/^Rated [\d.]+\/10 as an Outfield Player\. /);
  expect(pillars.physical.highlights).toEqual([{ en: 'PEI 10/100', ar: 'تحمل 10/100' }]);
});

test('a winger who loses nine of ten dribbles is no technician', () => {
  const dribbles = [
    event('dribble', { Outcome: 'Successful' }),
    ...times(9, 'dribble', { Outcome: 'Unsuccessful' }),
  ];
  // The outcome score is 3.12 and the volume score 7.11, so 0.65 * 3.12 + 0.35 * 7.11 = 4.52.
  expect(computeScoutingPillars(dribbles, 'RW').technical).toMatchObject({
    score: 4.5,
    highlights: [{ en: '10 on-ball actions' }, { en: '10% success' }],
  });
});

test('what scouts said of other events counts where there is no action with the ball', () => {
  // Three "Good" tags average 6.5 and the volume of no actions is 4: 0.7 * 6.5 + 0.3 * 4 = 5.75.
  const events = times(3, 'tackle', { Execution: 'Good' });
  expect(computeScoutingPillars(events).technical).toMatchObject({ score: 5.8, contributing: 0 });
});

test('five events are too few for a verdict, but not for a tier', () => {
  const great = times(5, 'shot', {
    Outcome: 'Goal',
    Execution: 'Excellent',
    Decision: 'Excellent',
    Impact: 'High',
  });
  const pillars = computeScoutingPillars(great, 'AM');
  expect(pillars).toMatchObject({ recommendation: 'Monitor Closely', sample: 5 });
  expect(pillars.summary.en).toBe('Limited sample (5 tags) — keep tagging before a firm verdict.');
  expect(pillars.tier).not.toBe('N/A');
});

test('cards count against the player who was booked', () => {
  const psychology = (type: string, category: string) =>
    computeScoutingPillars([...times(9, 'pass'), event(type, { [category]: 'Yellow' })]).psychological;
  // One foul and one card leave 10 - 0.55 - 1.8 = 7.65; the passes take nothing off.
  expect(psychology('foul-committed', 'Cards').highlights[0]?.en).toBe('Discipline 7.7');
  expect(psychology('foul-conceded', 'Card').highlights[0]?.en).toBe('Discipline 10.0');
});

test('a team is rated by all that it did, in the minutes that both teams played', () => {
  const own = [
    ...times(20, 'pass', { Outcome: 'Complete' }),
    event('tackle', { Outcome: 'Won' }),
    event('gk-conceded-goal', {}, { timestamp: 600 }),
  ];
  // The other team's later event stretches the match beyond the last event of the own team, so the
  // minutes differ if only `own` is measured.
  const all = [...own, event('pass', {}, { teamId: 'away', timestamp: 1740 })];
  const rated = computeTeamPillars(own, all);
  // The tackle and the conceded goal leave the technical pillar untouched: neither is an on-ball
  // action, and a team gets no share for keeping.
  expect(rated.technical).toEqual(computeScoutingPillars(own.slice(0, 20)).technical);
  expect(rated.pei).toBe(teamEnduranceIndex(all, 'home').index);
  expect(rated.summary.en).toMatch(/^Rated [\d.]+\/10\. Strongest/);
});

test('no events, or events that cannot be read, give the empty result', () => {
  const empty = computeScoutingPillars([], 'GK');
  expect(empty).toMatchObject({
    overall: 0,
    tier: 'N/A',
    pei: 0,
    recommendation: 'Pass',
    positionGroup: 'GK',
  });
  expect(empty.summary.en).toBe('No Scouting events recorded for this player.');
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The null event throws inside the calculation; the result must equal that of an empty list, and
  // the error must be logged.
  expect(computeScoutingPillars([null as never], 'GK')).toEqual(empty);
  expect(log).toHaveBeenCalledWith('computeScoutingPillars failed', expect.any(TypeError));
  log.mockRestore();
});

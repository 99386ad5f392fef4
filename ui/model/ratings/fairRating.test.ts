/*
 * Checks the fair rating from its small statistical tools up to the finished verdict. The first
 * tests pin single numbers, the middle ones compare two ratings that differ in one respect, and
 * later ones follow whole matches through scores, highlights, roles and radar axes. Many
 * expectations are exact texts, so a change of wording in the highlights, notes or summaries
 * breaks them as surely as a change in the sums.
 */
import { describe, expect, test } from 'vitest';
import { event, times } from '../samples/testEvents';
import { computeFairRating } from './fairRating';
import { fairRatingRadarAxes } from './radarAxes';
import { recommendationLabel, shownTier, tierLabel } from './scoreBands';
import { sampleConfidence, volumeFactor, wilsonLowerBound } from './scoreTools';

test('the tools of the rating keep small samples small', () => {
  // With nothing judged the bound is set to 0.45 and not to 0. A perfect record gives n / (n + 1),
  // so 5 of 5 count as 0.83 and approach 1 as more are judged.
  expect(wilsonLowerBound(0, 0)).toBe(0.45);
  expect(wilsonLowerBound(5, 5)).toBeCloseTo(5 / 6);
  expect(volumeFactor(18, 18)).toBe(1);
  // The same 18 actions count for more in half a match: the factor rises from 1 to 1.5.
  expect(volumeFactor(18, 18, 45)).toBe(1.5);
  // The minutes matter too: 10 events within 45 minutes already reach full confidence, while 4
  // events over 90 minutes stay at 0.67.
  expect([sampleConfidence(5), sampleConfidence(10, 45), sampleConfidence(4, 90)]).toEqual([0.425, 1, 0.67]);
});

describe('what failed costs points, with the words that the boards write', () => {
  // Each row holds a type, then the tags of a success and those of a failure. The words differ by
  // type: "Goal" is good for a shot and bad for a keeper's save.
  test.each([
    ['dribble', { Outcome: 'Successful' }, { Outcome: 'Unsuccessful' }],
    ['carry', { Outcome: 'Progressive' }, { Outcome: 'Lost' }],
    ['ball-recovery', { Outcome: 'Successful' }, { Outcome: 'Failed' }],
    ['pressure', { Outcome: 'Forced Turnover' }, { Outcome: 'Beaten' }],
    ['shot', { result: 'Goal' }, { result: 'Saved' }],
    ['gk-saved-shot', { Outcome: 'Saved' }, { Outcome: 'Goal' }],
  ])('%s', (type, good, bad) => {
    // Twelve equal events, so the rates must be exactly 100 or 0; any word that went unrecognised
    // would leave them null.
    const rating = (tags: Record<string, string>) => computeFairRating(times(12, type, tags), 'CM');
    expect(rating(good).fairness).toMatchObject({ successRate: 100, failRate: 0 });
    expect(rating(bad).fairness).toMatchObject({ successRate: 0, failRate: 100 });
    expect(rating(good).overall).toBeGreaterThanOrEqual(rating(bad).overall);
  });

  test('half of the recoveries failed: half of the duels won', () => {
    const recoveries = [
      ...times(5, 'ball-recovery', { Outcome: 'Successful' }),
      ...times(5, 'ball-recovery', { Outcome: 'Failed' }),
    ];
    // Recoveries are judged along with the duels, so 5 of 10 read as 50% in the physical
    // highlights.
    expect(computeFairRating(recoveries, 'CB').physical.highlights).toContain('50% duels won');
  });
});

test('a player is not blamed for the card of the opponent who fouled him', () => {
  // Eleven carries plus one event with a yellow card. The number of events is the same for each
  // type, so a difference in the pillar can come just from the foul and the card.
  const mental = (type: string) =>
    computeFairRating([...times(11, 'carry'), event(type, { Card: 'Yellow' })]).mental;
  // Compares the whole pillar, highlights included: neither a foul nor a card may appear for the
  // player who was fouled.
  expect(mental('foul-conceded')).toEqual(mental('won-foul'));
  expect(mental('foul-committed').score).toBeLessThan(mental('foul-conceded').score);
  expect(mental('foul-committed').highlights).toEqual(['1 fouls committed', '1 card(s)']);
});

// Minutes are rounded and kept between 1 and 120. Zero, negative and NaN mean that the time is
// unknown, which is null and not 0.
test.each([
  [63.5, 64],
  [150, 120],
  [0.4, 1],
  [0, null],
  [-5, null],
  [Number.NaN, null],
])('%d minutes played count as %s', (minutesPlayed, minutes) => {
  expect(computeFairRating([], 'CM', null, { minutesPlayed }).fairness.minutes).toBe(minutes);
});

test('few events make no extreme rating, and the summary says so', () => {
  const goals = (count: number) =>
    computeFairRating(
      times(count, 'shot', {
        Outcome: 'Goal',
        Execution: 'Excellent',
        Decision: 'Excellent',
        Impact: 'High',
      }),
      'ST',
    );
  const three = goals(3);
  // Fewer than 4 events fall under the lower of the two caps, however good their tags are.
  expect(three.overall).toBeLessThanOrEqual(6.5);
  expect(three.fairness.capped).toBe(true);
  // The first sentence is put in front by computeFairRating, the second belongs to the verdict, so
  // this also checks that they are joined in that order.
  expect(goals(4).verdict.summary).toMatch(
    /^Limited sample \(4 events\) — fair rating [\d.]+\/10 with reduced confidence\. Limited data \(4 events\) — not enough/,
  );
  expect(goals(40).overall).toBeGreaterThan(three.overall);
});

test('a player without events has no rating, but a role', () => {
  // The minutes and the position are still reported without events, and the role is worded for
  // handball although the group is a football one.
  const rating = computeFairRating([], 'LB', 'handball', { minutesPlayed: 30 });
  expect(rating).toMatchObject({ overall: 0, tier: 'N/A', sample: 0, positionGroup: 'FB' });
  expect(rating.fairness).toMatchObject({ minutes: 30, noteEn: 'No events recorded for this player.' });
  expect(rating.verdict).toMatchObject({ role: 'Back', recommendation: 'Pass' });
});

// The first two rows show the threshold: a fourth steal turns a "Shooting Back" into a "Defensive
// Back". The third leaves out the sport and still gets a football role.
test.each([
  ['CB', 'handball', times(4, 'hb-steal'), 'Defensive Back'],
  ['CB', 'handball', times(3, 'hb-steal'), 'Shooting Back'],
  ['CB', undefined, times(3, 'pass', { Quality: 'Line-Breaking' }), 'Ball-Playing Centre Back'],
  ['CM', 'football', [...times(4, 'interception'), ...times(3, 'pressure')], 'Ball-Winning Midfielder'],
  ['RW', 'football', times(4, 'dribble'), 'Direct Dribbling Winger'],
  ['GK', 'football', times(4, 'gk-saved-shot'), 'Goalkeeper'],
])('%s in %s plays as what he did: %#', (position, sport, events, role) => {
  expect(computeFairRating(events, position, sport).verdict.role).toBe(role);
});

test('twelve judged passes in a whole match, worked out by hand', () => {
  const events = times(12, 'pass', { Outcome: 'Complete', Quality: 'Progressive' });
  const rating = computeFairRating(events, 'CM', 'football', { minutesPlayed: 90 });
  // 3 + 6 × 12/13 + 0.35 × 1, then 12 events against a prior that weighs 10.
  expect(rating.technical).toEqual({
    score: 7.5,
    contributing: 12,
    highlights: ['12 attacking (12/90)', '100% success (12)'],
  });
  // Progressive passes get a highlight of their own next to the tactical actions, so the same
  // twelve passes appear twice.
  expect(rating.tactical.highlights).toEqual(['12 tactical actions', '12 progressive passes']);
  expect(rating.fairness.noteEn).toBe(
    "Fair rating: 90' played · 12/90 actions · 100% success (12 outcomes) · confidence 100%.",
  );
  expect(rating.verdict.role).toBe('Deep-Lying Playmaker');
  expect(fairRatingRadarAxes(events, rating)[0]).toEqual({ axis: 'Pass', value: 10 });
  // Nobody heads a handball: what its players do has axes of its own.
  const steals = times(4, 'hb-steal', { Outcome: 'Won' });
  // The rating is the one of the football match; the events and the sport passed here decide which
  // axes stand out.
  const handball = fairRatingRadarAxes(steals, rating, 'en', 'handball');
  expect(handball.filter(({ value }) => value > 5).map(({ axis }) => axis)).toEqual(['Steal']);
  // An axis has a value even without events. Shooting stays at 3.4 although the technical score
  // was set to 10.
  expect(
    fairRatingRadarAxes(
      [],
      { technical: { ...rating.technical, score: 10 }, tactical: rating.tactical },
      'ar',
    ),
  ).toContainEqual({ axis: 'تسديد', value: 3.4 });
});

test('grades in Arabic', () => {
  expect([tierLabel('N/A', true), tierLabel('Elite', true), tierLabel('Elite', false)]).toEqual([
    '—',
    'نخبة',
    'Elite',
  ]);
  // An unknown recommendation becomes an empty text, not an error.
  expect([recommendationLabel('Pass', true), recommendationLabel('?', true)]).toEqual(['عدم التعاقد', '']);
});

test.each([
  // 6.46 is rated "Average", but reads "6.5" in the colour of "Good".
  [6.5, 'Average', 'Good'],
  [6.4, 'Average', 'Average'],
  [0, 'N/A', 'N/A'],
])('the word beside a rating of %s (%s) is that of its colour: %s', (overall, tier, word) => {
  // shownTier goes by the rounded number on display, so it may differ from the tier that was
  // stored with the rating.
  expect(shownTier({ overall, tier })).toBe(word);
});

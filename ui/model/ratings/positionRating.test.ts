import { describe, expect, test } from 'vitest';
import { readMatch } from '../samples/matchText';
import { keptMatchOf } from '../stats/goalsAgainst';
import { computePositionRating, dutyColor } from './positionRating';
import { ratingColor } from './scoreBands';

const rate = (position: string, text?: string, sport = 'football') => {
  const events = text ? readMatch(text).events : [];
  return computePositionRating({ ...keptMatchOf(events, sport), events }, position);
};

const criterion = (position: string, id: string, text: string) => {
  const { value, raw, score } = rate(position, text).criteria.find((one) => one.id === id)!;
  return [value, raw, Math.round(score)];
};

const SHOTS = '1 home shot 9 Goal, 2 home shot 9 Outcome=Saved, 3 home shot 9 Off_Target';

test.each([
  // Saves are tagged on many buttons.
  ['GK', 'save-rate', '1 home gk-saved-shot 1, 2 home gk-saved-shot 1, 3 home gk-conceded-goal 1', 67, '2/3'],
  [
    'GK',
    'save-rate',
    '1 home gk-primary 1 Type=Shot_Saved, 2 home gk-additional 1 Type=Goal_Conceded',
    50,
    '1/2',
  ],
  ['GK', 'save-rate', '1 home block 1 Save_Block', 100, '1/1'],
  ['GK', 'goals-against', '1 home gk-additional 1 Type=Goal_Conceded, 60 home goal-against 1', 2, '2'],
  // Nobody knows whether he was the keeper who let it in.
  ['GK', 'goals-against', '1 home pass 1, 60 away shot 9 Goal', 0, '—'],
  ['GK', 'cross-claim', '1 home gk-cross-saved 1, 2 home clearance 1', 2, '2'],
  ['GK', 'decision', '1 home pass 1 Decision=Excellent, 2 home pass 1 Decision=Poor', 60, '60/100 (2)'],
  // What nobody judged does not count as failed.
  ['CB', 'pass-accuracy', '1 home pass 4, 2 home pass 4', 0, '—'],
  ['CB', 'pass-accuracy', '1 home pass 4 Complete, 2 home pass 4', 100, '100%'],
  ['CB', 'ground-duels', '1 home tackle 4 Won, 2 home tackle 4 Lost_Out', 50, '1/2 (50%)'],
  ['LB', 'crosses', '1 home cross 3 Outcome=Assist, 2 home cross 3 Incomplete', 50, '1/2'],
  ['CM', 'losses', '1 home ball-loss 6, 2 home pass 6 Incomplete, 3 home pass 6 Complete', 2, '2'],
  ['AM', 'shots', SHOTS, 3, '2/3'],
  // An assisted goal is its scorer's goal only.
  [
    'AM',
    'key-passes',
    '1 home shot 9 Quality=Assisted, 2 home pass 9 Quality=Key_Pass, 3 home cross 9 Outcome=Assist',
    2,
    '2',
  ],
  ['RW', 'goals', '1 home shot 7 Goal, 2 home pass 7 Key_Pass, 3 home pass 7 Key_Pass', 3, '1G 2KP'],
  ['ST', 'shot-accuracy', SHOTS, 67, '2/3'],
  ['ST', 'goals', '1 home shot 9 Goal, 2 home goal-for 9', 2, '2'],
])('%s: %s of "%s"', (position, id, text, value, raw) => {
  expect(criterion(position, id, text).slice(0, 2)).toEqual([value, raw]);
});

describe('the overall score', () => {
  test('without events there is none, but the duties are listed', () => {
    const rating = rate('CM');
    expect(rating).toMatchObject({ overall: 0, sample: 0 });
    expect(rating.criteria.map(({ raw, score }) => `${raw} ${score}`)).toEqual([
      '0 0',
      '— 50',
      '— 50',
      '0 0',
      '0 100',
      '0 100',
    ]);
  });

  test('adds what each duty contributes', () => {
    const striker = rate('ST', `${SHOTS}, 4 home goal-for 9, 5 home dispossessed 9`);
    // 100 for goals, 75 on target, 50 unjudged in the air, nothing in the box, 87.5 for one loss.
    expect(striker.criteria.map(({ contribution }) => contribution)).toEqual([30, 15, 7.5, 0, 0, 0, 4.4]);
    expect(striker).toMatchObject({ overall: 57, sample: 5 });
  });

  test('every group weighs its duties to a whole', () => {
    for (const position of ['GK', 'CB', 'LB', 'CM', 'AM', 'LW', 'ST', '']) {
      const sum = rate(position).criteria.reduce((total, { weight }) => total + weight, 0);
      expect(sum).toBeCloseTo(1, 9);
    }
  });

  test('unknown positions are judged as midfielders, and named by their sport', () => {
    expect(rate('').positionLabel.en).toBe('Outfield Player');
    expect(rate('', undefined, 'handball').positionLabel.en).toBe('Court player');
    expect(rate('').criteria.map(({ id }) => id)).toEqual(rate('CM').criteria.map(({ id }) => id));
  });
});

test('a duty has the colour of a rating that is as good', () => {
  expect([100, 85, 84, 55, 40, 39, 0].map(dutyColor)).toEqual([9, 8.5, 7.5, 6.5, 5, 4, 0].map(ratingColor));
});

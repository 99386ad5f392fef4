/*
 * Checks how an event finds its button on the Game Phases board, that the board's phase buttons
 * and the lexicon hold the same types, and how a mixed list of events is counted.
 */
import { expect, test } from 'vitest';
import { buildGamePhasesPanel } from './factory/footballPanels';
import { countGamePhases, GAME_PHASE_LEXICON, resolveGamePhaseEntry } from './gamePhaseLexicon';
import { event } from './samples/testEvents';

// The rows follow the order of the lookup: exact type, then the id behind "phase-", then the label
// without its number. The last row stops early, as "shot" belongs to another board.
test.each([
  ['phase-goal', undefined, 'goal'],
  ['phase-side-att', undefined, 'side-att'],
  ['', 'Chance For 03', 'chance-for'],
  ['phase-own', 'build up', 'build-up'],
  ['shot', 'Goal', undefined],
])('type %j with label %j is the button %s', (type, eventLabel, id) => {
  expect(resolveGamePhaseEntry({ type, eventLabel })?.id).toBe(id);
});

test('every phase button of the board is known', () => {
  const types = buildGamePhasesPanel()
    .buttons.filter(({ subCategory }) => subCategory !== 'Outcome')
    .map(({ eventType }) => eventType);
  expect(types.toSorted()).toEqual(GAME_PHASE_LEXICON.map(({ eventType }) => eventType).toSorted());
});

test('phases are counted by family, with the labels put on them', () => {
  const counts = countGamePhases([
    event('phase-att-trans', { Third: 'Mid 3rd' }),
    event('phase-def-trans', { third: 'Mid-Att 02' }),
    event('phase-def-trans'),
    event('phase-att-3rd'),
    event('phase-corner-kick', { Side: 'Attack' }),
    event('phase-low-block', { Side: 'Def' }),
    event('phase-chance-against'),
    event('phase-gk'),
    event('pass', { Third: 'Def 3rd' }),
  ]);
  // The goal kick makes setPieceEvents 2 while setPieceCount stays 1. "Mid-Att 02" counts as mid,
  // and the pass adds only to def3rd.
  expect(counts).toEqual({
    ...{ attackCount: 1, defenseCount: 4, setPieceCount: 1, gkGoalCount: 1 },
    ...{ chanceFor: 0, chanceAgainst: 1, transitions: 3, transitionsWithThird: 2 },
    ...{ setPieceEvents: 2, setPiecesWithSide: 1 },
    third: { att3rd: 1, mid3rd: 2, def3rd: 1 },
    side: { att: 1, def: 1 },
  });
});

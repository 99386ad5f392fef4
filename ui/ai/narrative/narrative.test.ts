import { expect, test } from 'vitest';
import type { MatchEvent, Player } from '../../core/data/records';
import type { AnalysisQuestion } from '../../model/aiFacts/buildAnalysisFacts';
import { buildAnalysisFacts } from '../../model/aiFacts/buildAnalysisFacts';
import { event, times } from '../../model/samples/testEvents';
import { DEFAULT_MATCH } from '../../model/sport';
import { localRulesNarrative } from './localRulesNarrative';

const SALAH: Player = { id: 'p1', name: 'Salah', number: 7, position: 'RW', teamId: 'home' };

const narrativeOf = (events: MatchEvent[], question: Partial<AnalysisQuestion> = {}) => {
  const source = question.source ?? 'Individual';
  const tagged = events.map((event, index) => ({
    ...event,
    id: `e${index}`,
    timestamp: index,
    panelName: source,
  }));
  const facts = buildAnalysisFacts({
    events: tagged,
    players: [SALAH],
    match: DEFAULT_MATCH,
    lang: 'en',
    source,
    scope: 'team',
    ...question,
  });
  return { facts, ...localRulesNarrative(facts) };
};

test('each poor decision becomes an insight with its clip, and all of a player and phase one recommendation', () => {
  const { facts, insights, recommendations } = narrativeOf([
    ...times(2, 'pass', { Decision: 'Excellent' }),
    ...times(30, 'pass'),
    ...times(3, 'shot', { Decision: 'Poor', Outcome: 'Off Target' }),
  ]);
  expect(insights.map(({ subject, eventIds }) => [subject?.type, eventIds?.[0]])).toEqual([
    ['phase', undefined],
    ['event', 'e32'],
    ['event', 'e33'],
    ['event', 'e34'],
  ]);
  const cited = insights.slice(1).map(({ clipIndexes }) => facts.videoClips[clipIndexes![0]!]?.eventId);
  expect(cited).toEqual(['e32', 'e33', 'e34']);
  expect(recommendations).toEqual([
    'Train the weakest phase first: “Finishing”.',
    'Go through the weak decisions in “Finishing” with Salah (3).',
    expect.stringMatching(/^Before you judge Salah \(5\.\d\/10\), compare with the duties/),
  ]);
});

test('without decisions the best player is told about, by clips of his own', () => {
  const { facts, insights, executiveSummary, recommendations } = narrativeOf(
    [
      ...times(20, 'pass', {}, { playerId: '' }),
      ...times(19, 'pass', { Outcome: 'Complete' }),
      event('pass', { Outcome: 'Incomplete' }),
    ],
    { source: 'Scouting' },
  );
  expect(executiveSummary).toMatch(
    /^Strongest phase: Build-up \(19 of 20 positive\)\. Standout: Salah \(\d\.\d\/10\)\.$/,
  );
  expect(insights[0]?.technicalReasons).toEqual([expect.stringMatching(/^Strengths: .*Technical Quality/)]);
  // Advice on tagging comes after that on play.
  expect(recommendations.at(-1)).toMatch(/^Tag Decision/);
  expect(insights).toHaveLength(1);
  expect(insights[0]!.clipIndexes!.map((index) => facts.videoClips[index]!.playerName)).toEqual([
    'Salah',
    'Salah',
  ]);
});

test('what has no phase is never the one to train, nor named in an advice', () => {
  const { recommendations } = narrativeOf([
    ...times(9, 'somebody-own', { Outcome: 'Unsuccessful', Decision: 'Poor' }),
    ...times(4, 'shot', { Outcome: 'Off Target' }),
    ...times(4, 'shot', { Outcome: 'Goal' }),
  ]);
  expect(recommendations.join()).toContain('“Finishing”');
  expect(recommendations).toContain('Go through the weak decisions with Salah (9).');
});

const MISSED = times(3, 'shot', { Outcome: 'Off Target' });
const HB_CARDS = [...times(2, 'hb-yellow'), ...times(3, 'hb-2min')];
const HB_SHOTS = [...times(12, 'hb-save'), ...times(10, 'hb-gk-conceded'), ...times(24, 'hb-goal')];

test.each([
  [
    "a keeper's saves are nobody's good finishing",
    'Individual',
    [...MISSED, ...times(14, 'gk-saved-shot', { Outcome: 'Saved' })],
    'Weakest phase: Finishing (3 of 3 negative).',
  ],
  [
    'a pass with a graded decision is one pass',
    'Individual',
    [
      ...times(18, 'pass', { Outcome: 'Complete', Decision: 'Excellent' }),
      ...times(2, 'pass', { Outcome: 'Incomplete', Decision: 'Poor' }),
    ],
    'Strongest phase: Build-up (18 of 20 positive).',
  ],
  [
    'cards make no weakest phase in handball',
    'Handball Individual',
    [...HB_SHOTS, ...HB_CARDS, ...times(18, 'hb-shot', { Outcome: 'Saved' })],
    'Strongest phase: Attack (24 of 42 positive).',
  ],
  [
    'nor does the attack, where it alone is left',
    'Handball Individual',
    [...HB_SHOTS, ...HB_CARDS, ...times(28, 'hb-shot', { Outcome: 'Saved' })],
    'No phase stands out as strong or weak.',
  ],
])('%s', (_, source, events, summary) => {
  const { executiveSummary } = narrativeOf(events, { source });
  expect(executiveSummary.replace(/ Standout: .*/, '')).toBe(summary);
});

test('nothing tagged is said so', () => {
  const { executiveSummary, insights, recommendations, phaseNarrative, missingInfo } = narrativeOf([]);
  expect([executiveSummary, ...insights, ...recommendations]).toEqual(['No events were tagged.']);
  expect(phaseNarrative).toBe('Not enough phase data.');
  expect(missingInfo?.sampleSizeNote).toBe('Sample size: 0 events (thin).');
});

test('Game Phases are told in Arabic with the words of their buttons', () => {
  const events = ['phase-chance-for', 'phase-att-trans', 'phase-corner-kick', 'phase-low-block'].flatMap(
    (type) => times(3, type, { Outcome: 'Unsuccess' }),
  );
  const { facts, mode, ...texts } = narrativeOf(events, { source: 'Game Phases', lang: 'ar' });
  const written = JSON.stringify(texts, (key, value) => (key === 'type' ? undefined : value));
  expect(written.replace(/"\w+":/g, '')).not.toMatch(/[a-z]{2}/i);
  // "GK" is the goal kick there, not the goalkeeper.
  expect(texts.recommendations.join()).toContain('كل كرة ثابتة وركلة مرمى وهدف');
});

test('Game Phases put the balance of chances first, and the weakest phase among the clips', () => {
  const { facts, insights, executiveSummary } = narrativeOf(
    [
      ...times(2, 'phase-chance-for'),
      ...times(5, 'phase-chance-against'),
      ...times(9, 'phase-high-press'),
      ...times(8, 'phase-mid-press'),
      ...times(7, 'phase-build-up'),
      ...times(3, 'phase-low-block', { Outcome: 'Unsuccess' }),
    ],
    { source: 'Game Phases' },
  );
  expect(insights.map(({ subject }) => subject?.name)).toEqual([
    'Home Team / Away Team',
    'High Press',
    'Mid Press',
    'Build Up',
    'Low Block',
  ]);
  expect(insights[0]?.insight).toMatch(/Low Block and Box Def/);
  // Both presses are of one coarse phase: each has clips of its own.
  const buttons = insights.map(({ clipIndexes = [] }) =>
    clipIndexes.map((index) => facts.videoClips[index]?.buttonId),
  );
  expect(buttons.slice(1)).toEqual(
    ['high-press', 'mid-press', 'build-up', 'low-block'].map((one) => [one, one]),
  );
  expect(executiveSummary).toBe(
    'Weakest phase: Low Block (3 of 3 negative). Chance For 2 vs Chance Against 5.',
  );
});

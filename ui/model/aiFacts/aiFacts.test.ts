/*
 * Pins down the rules that turn tagged events or imported rows into analysis facts. Tables check
 * the small word rules for phase, verdict, polarity, minute and label directly; the other tests
 * build whole facts and look at the counts, ratings and texts in them. Tagged events go in through
 * factsOf, mostly after onBoard has given them ids, times and a board name, because the builder
 * counts one board at a time. Imported rows take the second way in, importedFacts.
 */
import { expect, test } from 'vitest';
import type { Match, MatchEvent, Player } from '../../core/data/records';
import { buildLiveHandballMatch } from '../samples/liveHandballMatch';
import { readMatch } from '../samples/matchText';
import { event, times } from '../samples/testEvents';
import { DEFAULT_MATCH } from '../sport';
import { analysisPhaseOf } from './analysisPhases';
import type { AnalysisImportRow } from './analysisResult';
import { type AnalysisQuestion, buildAnalysisFacts } from './buildAnalysisFacts';
import { factsFromImportedRows, secondsOfMinute } from './importedFacts';
import { localizedEventLabel, localizedTagValue } from './labels';
import { decisionVerdict, outcomePolarity, polarityOf } from './quality';
import { translateRulesText } from './rulesGlossary';

const HANDBALL: Match = { ...DEFAULT_MATCH, sport: 'handball' };

/**
 * The question is spread last, so a test can replace any default, the match and the players
 * included.
 */
const factsOf = (events: MatchEvent[], question: Partial<AnalysisQuestion>) =>
  buildAnalysisFacts({
    events,
    players: [],
    match: DEFAULT_MATCH,
    lang: 'en',
    source: 'Individual',
    scope: 'team',
    ...question,
  });

/** The same events, each with an id, a time and the board that they were tagged on. */
const onBoard = (panelName: string, events: MatchEvent[]) =>
  events.map((one, index) => ({ ...one, id: `e${index}`, timestamp: index * 10, panelName }));

// The order of the rules shows here: gk-saved-shot is listed under finishing, so it never reaches
// the gk- prefix that makes gk-primary build-up. A tag in the category Press tells how hard the
// passer was pressed and is left out of the text, so that pass stays build-up.
test.each([
  ['gk-saved-shot', {}, 'finishing'],
  ['gk-primary', {}, 'build-up'],
  ['pass', { Progression: 'Progressive' }, 'progression'],
  ['pass', { Situation: 'Corner' }, 'set-piece'],
  ['phase-high-press', {}, 'press'],
  ['pass', { Press: 'Under Press' }, 'build-up'],
  ['phase-att-3rd', {}, 'other'],
  ['ind-press', {}, 'press'],
  ['somebody-own', {}, 'other'],
])('%s with %j belongs to %s', (type, tags, phase) => {
  expect(analysisPhaseOf(type, event(type, tags).subTags)).toBe(phase);
});

// The words are weighed together: Excellent with Poor still comes out good, Good with Poor mixed.
// A missing word is skipped and does not soften two bad ones.
test.each([
  [['Excellent', 'Good'], 'excellent'],
  [['Excellent', 'Poor'], 'good'],
  [['Good', 'Poor'], 'mixed'],
  [['Poor', undefined, 'Low'], 'poor'],
  [['Average'], 'mixed'],
])('a decision judged %j is %s', (words, verdict) => {
  expect(decisionVerdict(...words)).toBe(verdict);
});

// "Unsuccess" contains "Success" and "No Regain" contains "Regain", so a plain search for the good
// word would turn them round. The type matters as well: a goal is good for the shot and bad for
// the goalkeeper. An unknown word gives undefined.
test.each([
  ['Success', 'phase-build-up', 'positive'],
  ['Unsuccess', 'phase-build-up', 'negative'],
  ['No Regain', 'pressure', 'negative'],
  ['Goal', 'shot', 'positive'],
  ['Goal', 'gk-saved-shot', 'negative'],
  ['Goal Conceded', 'hb-phase-attack-to-defence', 'negative'],
  ['Somewhere', 'pass', undefined],
])('outcome %s of %s is %s', (outcome, type, polarity) => {
  expect(outcomePolarity(outcome, type)).toBe(polarity);
});

// A button without an outcome can still carry a polarity, as goal-for does; goal-against stays
// undefined. For gk-primary the tag "Shot Saved" moves the phase from build-up to finishing, and
// the polarity stays undefined even with the outcome Saved.
test.each([
  ['goal-for', { type: 'Counter Attack' }, 'positive', 'finishing'],
  ['goal-against', {}, undefined, 'finishing'],
  ['gk-saved-shot', { Outcome: 'Saved' }, undefined, 'finishing'],
  ['gk-additional', { type: 'Goal Conceded' }, undefined, 'finishing'],
  ['gk-primary', { type: 'Shot Saved' }, undefined, 'finishing'],
  ['gk-primary', { type: 'Shot Saved', Outcome: 'Saved' }, undefined, 'finishing'],
  ['gk-primary', {}, undefined, 'build-up'],
])('the button %s with %j is %s in the phase "%s"', (type, tags, polarity, phase) => {
  const told = event(type, tags);
  expect([polarityOf(told), analysisPhaseOf(type, told.subTags)]).toEqual([polarity, phase]);
});

test('phases, gaps and failures of a Game Phases board agree with its tags', () => {
  const { events } = readMatch(`
    10 home phase-build-up Outcome=Success, 20 home phase-build-up outcome=Unsuccess
    30 home phase-att-trans Third=Mid_3rd, 40 home phase-att-trans
    60 home phase-corner-kick, 70 away phase-build-up, 80 home pass 7`);
  // The away build-up and the pass drop out of the seven events. Of the five left, two are
  // build-up, which makes 40 percent. The second of them spells its category "outcome" in lower
  // case and must still count as a failure.
  const facts = factsOf(events, { source: 'Game Phases', teamId: 'home' });
  expect(facts.sampleEvents).toBe(5);
  const rows = facts.phases.map(({ buttonId, count, sharePct, positive, negative }) => [
    buttonId,
    count,
    sharePct,
    positive,
    negative,
  ]);
  expect(rows).toEqual([
    ['build-up', 2, 40, 1, 1],
    ['att-trans', 2, 40, 0, 0],
    ['corner-kick', 1, 20, 0, 0],
  ]);
  // Gaps are counted per button: one of the two att-trans events has no Third, and the single
  // corner has no side.
  expect(facts.warnings.join()).toMatch(/Thin.*missing Third: 1 of 2.*Side Att\/Def: 1 of 1/);
});

test('handball counts goals by how shots ended, and judges players by handball’s phases and roles', () => {
  const events = onBoard('Handball Individual', [
    ...times(3, 'hb-shot', { Outcome: 'Goal', Pressure: '3' }),
    event('hb-shot', { Outcome: 'Saved', Decision: 'Poor' }),
    event('hb-goal'),
    event('hb-goal', {}, { repeatsShot: true }),
    event('hb-save', {}, { eventLabel: 'GK Saved Shot' }),
    event('hb-turnover'),
  ]);
  const pivot: Player = { id: 'p1', name: 'Bilal', number: 4, position: 'P', teamId: 'home' };
  // No event names a player, and all eight survive the filter on p1, because p1 is the default of
  // the event helper.
  const facts = factsOf(events, {
    match: HANDBALL,
    source: 'Handball Individual',
    players: [pivot],
    scope: 'player',
    playerId: 'p1',
  });
  // The goal marked repeatsShot is one of the 8 events but adds neither a goal nor a shot: 3 + 1
  // goals, 3 + 1 + 1 shots. The save has "Shot" in its label and still does not raise the shots.
  expect(Object.fromEntries(facts.kpis.map(({ key, value }) => [key, value]))).toEqual({
    events: '8',
    goals: '4',
    shots: '5',
    saves: '1',
    turnovers: '1',
  });
  expect(facts.phases.map(({ label, positive, negative }) => [label.en, positive, negative])).toEqual([
    ['Attack', 4, 2],
    ['Goalkeeper', 1, 0],
  ]);
  expect(facts.players[0]?.roleHint).toEqual({ en: 'Pivot', ar: 'لاعب الدائرة' });
  expect(facts.criticalDecisions[0]?.note.en).toContain('in Attack; risk vs Pivot');
  expect(facts.playerFocus?.phaseBreakdown.map(({ label }) => label.en)).toEqual(['Attack', 'Goalkeeper']);
  // The record's score was never entered.
  expect(facts.matchLabel).toBe('Home Team – Away Team');
});

// Each known type carries a label that would mislead: "Offensive Foul" contains the defensive
// word, "Pass to GK" the goalkeeper. The label decides for custom-1 because its type says nothing.
test.each([
  ['hb-offensive-foul', 'Offensive Foul', 'Attack'],
  ['hb-pass', 'Pass to GK', 'Attack'],
  ['hb-foul', 'Foul', 'Defence'],
  ['hb-2min', '2min Suspension', 'Defence'],
  ['hb-7m', '7m Throw', 'Set piece / throw-in'],
  ['custom-1', 'Hard foul', 'Defence'],
])('in handball a known type tells the phase, else the label: %s, "%s"', (type, eventLabel, phase) => {
  const events = onBoard('Handball Individual', [event(type, {}, { eventLabel })]);
  const { phases } = factsOf(events, { match: HANDBALL, source: 'Handball Individual' });
  expect(phases.map(({ label }) => label.en)).toEqual([phase]);
});

test('the live board has its own numbers and score, and names players by their shirts', () => {
  // A live save is filed under the side that threw. This one belongs to away and its shirt 9, yet
  // it must appear among the saves of home, and its fast_break flag puts it in transition.
  const save = event('hb-live-save', { HbFlags: 'fast_break' }, { playerId: 'opp-shirt-9', teamId: 'away' });
  const events = onBoard('Handball Live Tag', [
    ...times(2, 'hb-live-goal', {}, { playerId: 'own-shirt-4', eventLabel: 'Goal for us' }),
    event('hb-live-save', {}, { playerId: 'own-shirt-4', eventLabel: 'Saved (their GK)' }),
    event('hb-live-turnover', {}, { playerId: 'own-shirt-4' }),
    save,
  ]);
  const ask = (teamId: 'home' | 'away') =>
    factsOf(events, { match: HANDBALL, source: 'Handball Live Tag', teamId });
  // The values are joined in the order of the headline numbers, so reordering those breaks the
  // test as well.
  const numbers = (facts: ReturnType<typeof ask>) => facts.kpis.map(({ value }) => value).join();
  // Goals, shots, saves, lost balls, events: our goalkeeper saved what they threw.
  expect(numbers(ask('home'))).toBe('2,3,1,1,4');
  expect(numbers(ask('away'))).toBe('0,1,1,0,1');
  // No player records are passed in, so the name "#4" comes from the id own-shirt-4. The two goals
  // speak for the phase, the saved throw and the lost ball against it.
  expect(ask('home')).toMatchObject({
    matchLabel: 'Home Team 2–0 Away Team',
    players: [{ name: '#4', number: 4 }],
    phases: [{ phase: 'creation', count: 4, positive: 2, negative: 2 }],
  });
  expect(ask('away').phases).toMatchObject([{ phase: 'transition', negative: 1 }]);
});

test('of a live match the best scorer is named, and nobody is rated by a few throws', () => {
  const { match, events, homePlayers, awayPlayers } = buildLiveHandballMatch();
  const players = [...homePlayers, ...awayPlayers];
  const facts = factsOf(events, { match, players, source: 'Handball Live Tag', teamId: 'home' });
  expect(facts.rulesSummary.en).toContain(
    'Top scorer: Omar Haddad 8/12. Goalkeeper saves: 5 of 28, misses included.',
  );
  expect(facts.players[0]).toMatchObject({ name: 'Omar Haddad', overall: expect.any(Number) });
  const unrated = facts.players.filter(({ overall }) => overall === undefined);
  // Without this check the next line would prove nothing: Math.max of an empty list is -Infinity,
  // which is less than any count.
  expect(unrated.length).toBeGreaterThan(0);
  expect(Math.max(...unrated.map((player) => player.events))).toBeLessThan(facts.players[0]!.events);
});

test('strengths are what a player did well, also on the Scouting board', () => {
  // Twelve failed passes are plenty of actions, but volume alone must not be praised as a
  // strength.
  const missed = onBoard('Scouting', times(12, 'pass', { Outcome: 'Incomplete' }));
  const [player] = factsOf(missed, { source: 'Scouting' }).players;
  expect(player?.strengths.join()).not.toMatch(/Technical|success|actions/);
  expect(player?.weaknesses.join()).toMatch(/Technical Quality \(\d\.\d\)/);
  // A single pass is too little for either list, though the same pass twelve times gives a
  // weakness.
  const [once] = factsOf(missed.slice(0, 1), { source: 'Scouting' }).players;
  expect([...once!.strengths, ...once!.weaknesses]).toEqual([]);
});

test('a substitution is no action of the player who goes off', () => {
  // The helper's passes belong to p1, who is also the one going off, so counting the substitution
  // would give 4.
  const events = onBoard('Individual', [...times(3, 'pass'), event('substitution', { PlayerOff: 'p1' })]);
  const facts = factsOf(events, {});
  expect([facts.sampleEvents, facts.players[0]?.events]).toEqual([3, 3]);
});

test('a poor decision late in a long match has its clip', () => {
  // The shot has index 200 and the list holds 16 clips, so simply taking the first 16 events would
  // lose it. Clips of cited events have to be secured first.
  const events = onBoard('Individual', [...times(200, 'pass'), event('shot', { Decision: 'Poor' })]);
  const { videoClips, criticalDecisions } = factsOf(events, {});
  expect(criticalDecisions).toHaveLength(1);
  expect(videoClips).toHaveLength(16);
  expect(videoClips.at(-1)?.eventId).toBe(criticalDecisions[0]?.eventId);
});

test('poor decisions come before excellent ones', () => {
  // The excellent passes come first in time and the list stops at 12. Cutting before sorting by
  // verdict would leave 5 excellent and 7 poor. A poor execution is enough for the verdict,
  // without a word on the decision.
  const events = onBoard('Individual', [
    ...times(5, 'pass', { Decision: 'Excellent' }),
    ...times(13, 'pass', { Execution: 'Poor' }),
  ]);
  const { criticalDecisions } = factsOf(events, {});
  expect(criticalDecisions.map(({ verdict }) => verdict)).toEqual(Array(12).fill('poor'));
});

test('nothing tagged gives empty sections and never a number that is none', () => {
  for (const source of ['Scouting', 'Game Phases', 'Handball Individual', 'Handball Phases']) {
    const facts = factsOf([], { source });
    // JSON.stringify writes a NaN number as null and leaves out undefined properties. The pattern
    // therefore finds bad numbers as null, and the other two words where they slipped into a text.
    expect(JSON.stringify(facts)).not.toMatch(/NaN|undefined|null/);
    expect(facts).toMatchObject({ sampleEvents: 0, phases: [], players: [], videoClips: [] });
  }
  // A player who was asked for gets a row even without events. The key "overall" has to be absent
  // altogether: toHaveProperty also accepts a key whose value is undefined.
  const asked = factsOf([], { source: 'Scouting', scope: 'player', playerId: 'p9' });
  expect(asked.players).toMatchObject([{ events: 0, strengths: [], weaknesses: [] }]);
  expect(asked.players[0]).not.toHaveProperty('overall');
  expect(asked.playerFocus).toBeUndefined();
});

/**
 * The import asks for the scope "player" but names no player; the facts are expected to come back
 * with the scope "team".
 */
const importedFacts = (rows: AnalysisImportRow[], players: Player[] = []) =>
  factsFromImportedRows(
    { source: 'import', scope: 'player', rows, fromMatchEvents: false, warnings: ['Careful'] },
    { lang: 'en', players, teamNames: { home: 'Reds', away: 'Blues' } },
  );

test('an imported row is the action of a known player; one that names nobody rates nobody', () => {
  const salah: Player = { id: 'id-7', name: 'Salah', number: 7, position: 'RW', teamId: 'home' };
  const rows = [
    { player: ' salah ', eventType: 'Shot', outcome: 'on target', minute: '12', x: '54,3' },
    { player: 'Stranger', event: 'Pass', outcome: 'incomplete', team: 'Away Team' },
    { event: 'تمرير' },
  ];
  // The name " salah " finds its record despite the spaces and the small letter, and brings the
  // number 7 and the group of RW. The nameless row counts in the sample of 3 but gets no player.
  const facts = importedFacts(rows, [salah]);
  expect(facts).toMatchObject({ source: 'import', scope: 'team', sampleEvents: 3, videoClips: [] });
  expect(facts.warnings[0]).toBe('Careful');
  const told = facts.players.map(({ name, number, positionGroup, overall }) => [
    name,
    number,
    positionGroup,
    overall,
  ]);
  // One action each is too little for a rating.
  expect(told.toSorted()).toEqual([
    ['Salah', 7, 'WIN', undefined],
    ['Stranger', 0, 'GEN', undefined],
  ]);
  // Both passes are build-up, but the Arabic one has no outcome and adds to neither side.
  const signals = facts.phases.map(({ phase, positive, negative }) => [phase, positive, negative]);
  expect(signals).toEqual([
    ['build-up', 0, 1],
    ['finishing', 1, 0],
  ]);
});

// Five rows make three players. The row with the Arabic word for the home side and no number joins
// the first Ali of the Reds; the one with just the text "9" joins their number 9.
test('equal names in a report are told apart by team and number', () => {
  const rows = [
    { player: 'Ali', team: 'Reds', number: 7 },
    { player: 'Ali', team: 'Blues', number: 7 },
    { player: 'Ali', team: 'Reds', number: 9 },
    { player: 'Ali', team: 'المضيف' },
    { player: 'Ali', number: '9' },
  ];
  const { players } = importedFacts(rows.map((row) => ({ ...row, event: 'Pass' })));
  expect(players.map(({ number, events }) => [number, events])).toEqual([
    [7, 2],
    [9, 2],
    [7, 1],
  ]);
});

// Three parts are read in two ways: "1:02:10" is hours, 3600 + 120 + 10, but "45:10:00" is minute
// 45 and 10 seconds, 2710. Added time is summed first, 47 * 60 = 2820. Unreadable text gives
// undefined, which cannot be mistaken for the kick-off.
test.each([
  ['12', 720],
  [12.5, 750],
  ['12:10', 730],
  ['45:10:00', 2710],
  ['1:02:10', 3730],
  ["45+2'", 2820],
  ['soon', undefined],
  [undefined, undefined],
])('the minute %j is second %s', (minute, seconds) => {
  expect(secondsOfMinute(minute)).toBe(seconds);
});

// The known phrase is translated and the number beside it kept, "03" as well as "(4.1)". Words of
// the user's own pass through unchanged, and an empty value becomes a dash.
test('labels and rating phrases read in Arabic, with their numbers', () => {
  expect(localizedEventLabel(undefined, undefined, 'ar')).toBe('—');
  expect(localizedEventLabel('own-type', 'Build Up 03', 'ar')).toBe('بناء اللعب 03');
  expect(localizedEventLabel('own-type', 'My Button', 'ar')).toBe('My Button');
  expect(['Poor', 'Complete', 'My Value', ''].map(localizedTagValue)).toEqual([
    'ضعيف',
    'مكتملة',
    'My Value',
    '—',
  ]);
  expect(translateRulesText('Physical Presence (4.1)', 'ar')).toBe('الحضور البدني (4.1)');
  expect(translateRulesText('Physical Presence (4.1)', 'en')).toBe('Physical Presence (4.1)');
});

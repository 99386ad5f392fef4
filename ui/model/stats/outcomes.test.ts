/*
 * Pins down how sub-tags in English and Arabic decide whether an event succeeded, failed or stays
 * unjudged, and how those classes add up to counts, a rate and a short text. It then does the same
 * for the finer outcomes of shots and for the panel that shows them. Most cases are table rows of
 * a type, its tags and the expected result, so a new wording needs only a new row.
 */
import { expect, test } from 'vitest';
import { readMatch } from '../samples/matchText';
import { event } from '../samples/testEvents';
import { formatCountSuccessRate, outcomeClassOf, outcomeStats } from './outcomes';
import { shotOutcomeOf, shotOutcomesHtml } from './shots';

type TaggedCase = { type: string; tags: Record<string, string>; outcome: string };

// A failing word beats a succeeding one, so Complete with Quality Poor fails, while a poor
// Decision beside Complete changes nothing. The word "constructor" must stay neutral: plain
// objects inherit a property of that name, so a lookup in an object literal would find something.
// For goalkeeper saves, Saved and Goal change sides.
test.each<TaggedCase>([
  { type: 'pass', tags: { Outcome: 'Complete', Height: 'Low' }, outcome: 'success' },
  { type: 'pass', tags: { Outcome: 'Complete', Quality: 'Poor' }, outcome: 'fail' },
  { type: 'pass', tags: { Outcome: 'Complete', Decision: 'Poor', Impact: 'Low' }, outcome: 'success' },
  { type: 'pass', tags: { Outcome: 'Incomplete', Execution: 'Excellent' }, outcome: 'fail' },
  { type: 'pass', tags: { Impact: 'High' }, outcome: 'neutral' },
  { type: 'pass', tags: {}, outcome: 'neutral' },
  { type: 'pass', tags: { Outcome: 'constructor' }, outcome: 'neutral' },
  { type: 'carry', tags: { Outcome: 'Retained' }, outcome: 'success' },
  { type: 'pressure', tags: { outcome: 'Forced Turnover' }, outcome: 'success' },
  { type: 'pass', tags: { Quality: 'Progressive' }, outcome: 'neutral' },
  { type: 'pass', tags: { Outcome: 'Incomplete', Quality: 'Progressive' }, outcome: 'fail' },
  { type: 'ball-recovery', tags: { OUTCOME: 'Failed', Context: 'Offensive Recovery' }, outcome: 'fail' },
  { type: 'shot', tags: { Outcome: 'Goal' }, outcome: 'success' },
  { type: 'shot', tags: { Outcome: 'Saved' }, outcome: 'fail' },
  { type: 'hb-save', tags: { Outcome: 'Save' }, outcome: 'success' },
  { type: 'gk-saved-shot', tags: { Outcome: 'Saved' }, outcome: 'success' },
  { type: 'gk-conceded-goal', tags: { Outcome: 'Goal' }, outcome: 'fail' },
  { type: 'gk-saved-shot', tags: { Outcome: 'Parried' }, outcome: 'success' },
  { type: 'gk-cross-saved', tags: { Outcome: 'Dropped' }, outcome: 'fail' },
  { type: 'hb-goal', tags: { Zone: '6m' }, outcome: 'success' },
  { type: 'goal-for', tags: {}, outcome: 'success' },
  { type: 'phase-build-up', tags: { Outcome: 'Fail' }, outcome: 'fail' },
  { type: 'own', tags: { النهاية: 'ناجح' }, outcome: 'success' },
  { type: 'own', tags: { النهاية: 'غير ناجح' }, outcome: 'fail' },
  { type: 'own', tags: { النتيجة: 'غير مكتملة' }, outcome: 'fail' },
  { type: 'own', tags: { الارتفاع: 'عالٍ' }, outcome: 'neutral' },
  { type: 'own', tags: { النتيجة: 'احتفاظ بالكرة' }, outcome: 'success' },
  { type: 'gk-saved-shot', tags: { النتيجة: 'هدف' }, outcome: 'fail' },
])('$type with $tags is a $outcome', ({ type, tags, outcome }) => {
  expect(outcomeClassOf(event(type, tags))).toBe(outcome);
});

test('outcomeStats leaves half-start markers and unjudged events out of the rate', () => {
  // The marker is not counted at all. The carry has no judging tag and is neutral, two passes
  // succeed and one fails: 2 of 3 judged is 66.7, rounded to 67.
  const { events } = readMatch(`
    0 home match-start 1st_Half
    5 home carry 7, 8 home pass 7→9 Complete, 10 home pass 9→7 Complete, 12 home pass 7 Outcome=Out`);
  expect(outcomeStats(events)).toEqual({ total: 4, success: 2, fail: 1, neutral: 1, judged: 3, rate: 67 });
  // With nothing judged the rate is null, so it cannot be mistaken for a real 0 percent.
  expect(outcomeStats([event('carry')]).rate).toBeNull();
});

// A total of zero gives the dash whatever the rate. The rate is passed in and printed as given,
// not worked out from the other two numbers.
test.each<{ of: [number, number, number | null]; text: string }>([
  { of: [0, 0, null], text: '—' },
  { of: [5, 2, null], text: '5' },
  { of: [12, 9, 75], text: '12 / 9 75%' },
])('formatCountSuccessRate gives $text', ({ of, text }) => {
  expect(formatCountSuccessRate(...of)).toBe(text);
});

// A goal type needs no outcome tag, and a telling word counts in other categories too, such as
// SAVE in a note. Situation is an exception: Goal there describes the play, so the shot stays
// Unknown.
test.each<TaggedCase>([
  { type: 'hb-goal', tags: { Zone: '6m' }, outcome: 'Goal' },
  { type: 'hb-shot', tags: { Outcome: '6m Violation' }, outcome: 'Off Target' },
  { type: 'shot', tags: { 'Shot result': 'on_target' }, outcome: 'On Target' },
  { type: 'shot', tags: { Quality: 'Good', Note: 'SAVE' }, outcome: 'Saved' },
  { type: 'shot', tags: { Situation: 'Goal' }, outcome: 'Unknown' },
])('$type with $tags ended as $outcome', ({ type, tags, outcome }) => {
  expect(shotOutcomeOf(event(type, tags))).toBe(outcome);
});

test('the shot panel names only outcomes that were tagged', () => {
  // Without any shot there is no panel, not even an empty frame.
  expect(shotOutcomesHtml([event('pass')])).toBe('');
  const unknown = shotOutcomesHtml([event('shot'), event('shot')]);
  expect(unknown).toContain('No explicit outcomes tagged');
  // No digit may stand between the heading and the last tag before the number, so the 2 found is
  // the count of shots shown with that heading.
  expect(unknown).toMatch(/Shot outcomes\D*<[^>]*>2</);
  const arabic = shotOutcomesHtml([event('shot', { Outcome: 'Goal' })], true);
  expect(arabic).toContain('هدف');
  // The Arabic word for blocked must be missing, since no shot here ended that way.
  expect(arabic).not.toContain('محجوبة');
});

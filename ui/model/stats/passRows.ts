/*
 * Produces the passing rows of a statistics table for the whole match and both halves. A fixed
 * table pairs each row's key and labels with a test that picks its passes and a builder that turns
 * them into a cell. Small functions make those tests from a direction, an event type or a pattern
 * for sub-tags. The passes are filtered out of each part first, so the tests meet nothing but
 * passes.
 */
import type { MatchEvent, Sport } from '../../core/data/records';
import { isPassType } from '../eventTypes';
import { type PassDirection, passDirection } from './passes';
import {
  averageCell,
  type CellBuilder,
  eventCountCell,
  type MatchParts,
  outcomeCell,
  type StatRow,
  statRow,
} from './statCells';
import { asText, categoryKey, hasSubTagText, qualityTagMatches, subTagValueOf } from './subTagText';

/**
 * The direction is worked out by the caller, because it depends on the side the team attacks;
 * tests that do not need it ignore it.
 */
type PassTest = (event: MatchEvent, direction: PassDirection) => boolean;

type PassRow = readonly [key: string, en: string, ar: string, keeps: PassTest, cellOf: CellBuilder];

const every: PassTest = () => true;

/**
 * The length is excluded because it is a measure, while a test has to return a yes or no.
 */
const goes =
  (way: Exclude<keyof PassDirection, 'length'>): PassTest =>
  (_, direction) =>
    direction[way];

/**
 * The type must match exactly: "pass" does not cover "low-pass".
 */
const ofType =
  (...types: string[]): PassTest =>
  ({ type }) =>
    types.includes(type);

const says =
  (pattern: RegExp): PassTest =>
  (event) =>
    hasSubTagText(event, pattern);

const isOfQuality =
  (pattern: RegExp): PassTest =>
  (event) =>
    qualityTagMatches(event, pattern);

/**
 * The same pattern object is used for one event after another, so it must not have the g flag:
 * test() would then resume from the last match and miss some events.
 */
const by =
  (bodyPart: RegExp): PassTest =>
  (event) =>
    bodyPart.test(subTagValueOf(event, /body\s*part|body-part|الجزء/) ?? '');

/** "High" and "Low" also grade impact and pressure, and "Direction" holds "direct": only the pass's form is asked. */
const flies =
  (pattern: RegExp): PassTest =>
  ({ subTags }) =>
    (subTags ?? []).some(
      (tag) => /height|type|ارتفاع|نوع/.test(categoryKey(tag)) && pattern.test(asText(tag.value)),
    );

/**
 * A pass that meets several of the tests is still counted once, such as a ground-pass whose height
 * is also tagged as ground.
 */
const either =
  (...tests: PassTest[]): PassTest =>
  (event, direction) =>
    tests.some((test) => test(event, direction));

/**
 * Rows overlap and do not add up to the total: one pass can be forward, low and played with the
 * right foot. The order here is the order of the result. The two key pass rows differ on purpose
 * in their tests: the first also takes assists, the second also asks the quality tag. Word
 * boundaries around "low" keep it from matching inside "below".
 */
const ROWS: readonly PassRow[] = [
  ['passes', 'PASSES / ACCURATE', 'التمريرات / الصحيحة', every, outcomeCell],
  [
    'key-pass-accurate',
    'key / accurate',
    'المفتاحية / الصحيحة',
    says(/key\s*pass|assist|تمريرة\s*مفتاحية|حاسمة/i),
    outcomeCell,
  ],
  ['forward', 'forward / accurate', 'للأمام / الصحيحة', goes('forward'), outcomeCell],
  ['back', 'back / accurate', 'للخلف / الصحيحة', goes('back'), outcomeCell],
  ['right', 'to the right / accurate', 'لليمين / الصحيحة', goes('right'), outcomeCell],
  ['left', 'to the left / accurate', 'لليسار / الصحيحة', goes('left'), outcomeCell],
  ['into-box', 'into the box / accurate', 'داخل المنطقة / الصحيحة', goes('intoBox'), outcomeCell],
  [
    'ground',
    'Ground Pass / accurate',
    'التمرير الأرضي / الصحيح',
    either(ofType('ground-pass', 'hb-pass'), flies(/ground|أرض|direct/i)),
    outcomeCell,
  ],
  [
    'low',
    'Low Pass / accurate',
    'التمرير المنخفض / الصحيح',
    either(ofType('low-pass'), flies(/\blow\b|منخفض/i)),
    outcomeCell,
  ],
  [
    'high',
    'High Pass / accurate',
    'التمرير العالي / الصحيح',
    either(ofType('high-pass'), flies(/high|aerial|عال/i)),
    outcomeCell,
  ],
  ['cross', 'Cross / accurate', 'العرضيات / الصحيحة', ofType('cross'), outcomeCell],
  [
    'key-pass',
    'Key Pass',
    'التمريرات المفتاحية',
    either(says(/key\s*pass|تمريرة\s*مفتاحية/i), isOfQuality(/key\s*pass/i)),
    eventCountCell,
  ],
  ['through-pass', 'Through Pass', 'التمريرات البينية', says(/through|بينية/i), eventCountCell],
  ['body-right', 'Right foot / accurate', 'قدم يمين / الصحيحة', by(/right|يمين/i), outcomeCell],
  ['body-left', 'Left foot / accurate', 'قدم شمال / الصحيحة', by(/left|يسار|شمال/i), outcomeCell],
  ['body-header', 'Header / accurate', 'رأس / الصحيحة', by(/header|head|رأس/i), outcomeCell],
  ['body-other', 'Other body part / accurate', 'جزء آخر / الصحيحة', by(/other|أخرى|اخرى/i), outcomeCell],
  ['quality-assist', 'Quality — Assist', 'الجودة — صناعة هدف', isOfQuality(/assist|صناعة/i), eventCountCell],
  [
    'quality-key',
    'Quality — Key Pass',
    'الجودة — تمريرة مفتاحية',
    isOfQuality(/key\s*pass|مفتاحية|حاسمة/i),
    eventCountCell,
  ],
  [
    'quality-progressive',
    'Quality — Progressive',
    'الجودة — تمريرة تقدمية',
    isOfQuality(/progressive|تقدمي/i),
    outcomeCell,
  ],
  [
    'quality-line-break',
    'Quality — Line-Breaking',
    'الجودة — كسر خط',
    isOfQuality(/line[-\s]?break|كسر\s*خط/i),
    outcomeCell,
  ],
  [
    'average-length',
    'Average Pass length %',
    'متوسط طول التمرير %',
    every,
    averageCell((event) => passDirection(event).length),
  ],
];

/**
 * One attackRight serves the match and both halves, so all three must be given with the team
 * attacking the same way.
 */
export const passStatRows = (parts: MatchParts, attackRight: boolean, sport: Sport): StatRow[] => {
  const passesOf = (events: readonly MatchEvent[]) => events.filter(({ type }) => isPassType(type));
  // Filtered once here and shared by all the rows.
  const passes = { match: passesOf(parts.match), h1: passesOf(parts.h1), h2: passesOf(parts.h2) };
  // A court has no penalty area.
  const rows = sport === 'handball' ? ROWS.filter(([key]) => key !== 'into-box') : ROWS;
  // The key, labels and cell builder go through unchanged; only the test is wrapped, to give it
  // the direction of each pass.
  return rows.map(([key, en, ar, keeps, cellOf]) =>
    statRow(key, { en, ar }, passes, (pass) => keeps(pass, passDirection(pass, attackRight)), cellOf),
  );
};

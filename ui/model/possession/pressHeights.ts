import type { MatchEvent, Sport } from '../../core/data/records';
import { asText } from '../stats/subTagText';
import { type PitchThird, thirdOfPitch } from '../stats/thirds';
import { type PressHeight, phaseWords, subTagWords } from './phaseSides';

type PhaseFields = Pick<MatchEvent, 'type' | 'eventLabel' | 'subTags'>;
type HeightOfType = ReadonlyMap<string, PressHeight>;

export const FOOTBALL_PRESS_HEIGHTS: HeightOfType = new Map<string, PressHeight>([
  ['phase-high-press', 'high'],
  ['phase-mid-press', 'mid'],
  ['phase-low-block', 'low'],
  ['phase-def-trans', 'mid'],
]);

export const HANDBALL_PRESS_HEIGHTS: HeightOfType = new Map<string, PressHeight>([
  ['hb-phase-high-press', 'high'],
  ['hb-phase-5-1-defence', 'mid'],
  ['hb-phase-6-0-defence', 'low'],
  ['hb-phase-possession-opp', 'low'],
]);

export const PHASE_MARKER_HEIGHTS: HeightOfType = new Map([
  ...FOOTBALL_PRESS_HEIGHTS,
  ...HANDBALL_PRESS_HEIGHTS,
]);

const HEIGHT_OF_THIRD: Record<PitchThird, PressHeight> = { att: 'high', mid: 'mid', def: 'low' };

/** How high a team plays at a place, seen in the direction of its attack. */
export const heightAt = (x: number, attackRight: boolean): PressHeight =>
  HEIGHT_OF_THIRD[thirdOfPitch(x, attackRight)];

const THIRD_WORDS: [PressHeight, RegExp][] = [
  ['high', /att\s*3rd|attacking\s*third|ثلث\s*هجوم/],
  ['mid', /mid\s*3rd|middle\s*third|ثلث\s*(?:أوسط|وسط)/],
  ['low', /def\s*3rd|defensive\s*third|ثلث\s*دفاع/],
];

/** The third that an analyst put on the event as a sub-tag. */
export function thirdSubTagHeight(event: Pick<MatchEvent, 'subTags'>): PressHeight | null {
  const words = subTagWords(event);
  const found = THIRD_WORDS.find(([, third]) => words.some((word) => third.test(word)));
  return found?.[0] ?? null;
}

const HIGH_PRESS = /high\s*press|ضغط\s*عال/;
const MID_PRESS = /mid\s*press|ضغط\s*متوسط/;
const LOW_BLOCK = /low\s*block|low\s*press|كتلة\s*منخفض|ضغط\s*منخفض/;
const DEFENSIVE_TRANSITION = /def\s*trans|تحول\s*دفاع|attack\s*to\s*def/;
/** Formations of a handball defence. Types are no place to look: those of users' buttons hold a time in digits. */
const FIVE_ONE = /(?<!\d)5\s*[-–]?\s*1(?!\d)/;
const SIX_ZERO = /(?<!\d)6\s*[-–]?\s*0(?!\d)/;

/** How high a marker says that its team presses; null for markers of anything else. */
export function pressHeightOfMarker(event: PhaseFields, sport: Sport): PressHeight | null {
  const heights = sport === 'handball' ? HANDBALL_PRESS_HEIGHTS : FOOTBALL_PRESS_HEIGHTS;
  const known = heights.get(event.type);
  if (known) return event.type === 'phase-def-trans' ? (thirdSubTagHeight(event) ?? known) : known;

  const words = phaseWords(event);
  const label = asText(event.eventLabel);
  if (HIGH_PRESS.test(words)) return 'high';
  if (MID_PRESS.test(words) || FIVE_ONE.test(label)) return 'mid';
  if (LOW_BLOCK.test(words) || SIX_ZERO.test(label)) return 'low';
  return DEFENSIVE_TRANSITION.test(words) ? (thirdSubTagHeight(event) ?? 'mid') : null;
}

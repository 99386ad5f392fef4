import type { InBothLanguages } from '../../core/texts/lang';
import type { OutcomeClass } from '../stats/outcomes';

type OutcomeColors = Readonly<Record<OutcomeClass, string>>;

/** Beside the colours in legends. */
export const OUTCOME_NAMES: Readonly<Record<OutcomeClass, InBothLanguages>> = {
  success: { en: 'Successful', ar: 'ناجح' },
  fail: { en: 'Unsuccessful', ar: 'فاشل' },
  neutral: { en: 'Neutral', ar: 'محايد' },
};

export const OUTCOME_FILL_COLORS: OutcomeColors = {
  success: '#2563eb',
  fail: '#94a3b8',
  neutral: '#0ea5e9',
};
export const OUTCOME_RING_COLORS: OutcomeColors = {
  success: '#facc15',
  fail: '#64748b',
  neutral: '#e0f2fe',
};
/** On the light green of printed pitches. */
export const REPORT_OUTCOME_FILL_COLORS: OutcomeColors = {
  success: '#0000FF',
  fail: '#808080',
  // Saves and clearances, of which nobody says how they ended, have not failed.
  neutral: '#BAE6FD',
};
export const REPORT_OUTCOME_RING_COLORS: OutcomeColors = {
  success: '#FFFF00',
  fail: '#808080',
  neutral: '#0369A1',
};

/** For arrows in pictures of one player. */
export const EVENT_TYPE_COLORS: Readonly<Record<string, string>> = {
  pass: 'hsl(210, 100%, 55%)',
  'ground-pass': 'hsl(210, 100%, 55%)',
  'low-pass': 'hsl(160, 80%, 45%)',
  'high-pass': 'hsl(190, 90%, 45%)',
  // Red says that something failed.
  shot: 'hsl(45, 95%, 55%)',
  cross: 'hsl(120, 65%, 42%)',
  dribble: 'hsl(280, 70%, 55%)',
  clearance: 'hsl(30, 90%, 50%)',
  carry: 'hsl(190, 80%, 45%)',
};

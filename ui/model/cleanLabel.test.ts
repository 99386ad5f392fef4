/*
 * Checks both label cleaners against tables of stored and expected texts. The tables differ where
 * the marker stands inside a label: `cleanLabel` removes it there, `cleanPanelLabel` keeps it.
 */
import { expect, test } from 'vitest';
import { cleanLabel, cleanPanelLabel } from './cleanLabel';

// "adv_adv_Pass" needs a second pass, as the first only takes off one marker. "adv adv" cleans to
// nothing and so comes back unchanged.
test.each([
  ['adv_ground_pass', 'Ground Pass'],
  ['high-pass-adv', 'High Pass'],
  ['Pass adv Long', 'Pass Long'],
  ['ADV Shot', 'Shot'],
  ['adv_adv_Pass', 'Pass'],
  ['advantage', 'Advantage'],
  ['high PASS', 'High PASS'],
  ['hb-phase-5-1-defence', 'Hb Phase 5-1 Defence'],
  ["second présence in the keeper's box", "Second Présence In The Keeper's Box"],
  ['( 50/50) [ Loose  - won ]', '(50/50) [Loose Won]'],
  ['adv adv', 'adv adv'],
  ['__', '__'],
  ['', ''],
  ['ضغط_عالٍ', 'ضغط عالٍ'],
])('%j reads as %j', (label, clean) => expect(cleanLabel(label)).toBe(clean));

// A lone "adv" has no separator beside it, so it stays and only gets its capital. "Adv-" has one,
// is emptied and comes back whole.
test.each([
  ['adv_key-pass', 'Key Pass'],
  ['shot_adv', 'Shot'],
  ['ADV box entry', 'Box Entry'],
  ['adv', 'Adv'],
  ['Adv-', 'Adv-'],
  ['   ', '   '],
  ['2nd_ball', '2nd Ball'],
  ['Pass adv Long', 'Pass Adv Long'],
  ['5-1 defence', '5-1 Defence'],
])('the board %j is named %j', (label, name) => expect(cleanPanelLabel(label)).toBe(name));

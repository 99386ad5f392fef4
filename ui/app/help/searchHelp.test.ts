/*
 * Runs the help search over the real help sections, so the expected counts rest on the wording
 * there and change when an item is added or reworded. The default switches give the access, which
 * filters the sections before the search sees them, as a reader would meet them.
 */
import { expect, test } from 'vitest';
import type { Sport } from '../../core/data/records';
import { createDefaultFeatureSwitches } from '../../core/platform/featureSwitches';
import { featureVisibility } from '../../core/platform/featureVisibility';
import { HELP_SECTIONS } from './helpSections';
import { searchHelp, shownSections } from './searchHelp';

const switches = createDefaultFeatureSwitches();
const everything = featureVisibility(switches, false);
/**
 * Reduces the result to pairs of section id and number of items found, such as ['quickstart', 1].
 * The sport is laid over the access, since the filter by sport reads it from there.
 */
const found = (search: string, lang: 'en' | 'ar' = 'en', sport: Sport = 'football') =>
  searchHelp(shownSections(HELP_SECTIONS, { ...everything, sport }, lang), search).map(({ id, items }) => [
    id,
    items.length,
  ]);

// Blanks around the search and its case make no difference, and a search of blanks equals an empty
// one.
test('the search finds items by title and text, and keeps a section whose title matches whole', () => {
  const all = found('');
  expect(all.length).toBeGreaterThan(2);
  expect(found('   ')).toEqual(all);
  expect(found(' WEBM ')).toEqual([['quickstart', 1]]);
  expect(found('quick start')).toEqual([['quickstart', 5]]);
  expect(found('البداية السريعة', 'ar')).toEqual([['quickstart', 5]]);
  // A section's own text is not searched, just its title and its items.
  expect(found('five steps from')).toEqual([]);
});

test('each sport finds its own boards', () => {
  expect([found('Scouting'), found('Scouting', 'en', 'handball')]).toEqual([[['tagging', 2]], []]);
  expect(found('Handball Phases', 'en', 'handball')).toEqual([['tagging', 1]]);
});

test('what is switched off is not explained', () => {
  // Copies the modules with two of them off, so that the switches shared by the tests stay as they
  // were.
  const modules = { ...switches.modules, teams: false, tag: false };
  const access = featureVisibility({ ...switches, modules }, false);
  const shown = shownSections(HELP_SECTIONS, access, 'en');
  expect(shown.map(({ id }) => id)).not.toContain('tagging');
  expect(shown.find(({ id }) => id === 'teams')?.items.map(({ title }) => title)).not.toContain(
    'Library of teams',
  );
});

/*
 * Guards the Arabic translation of the built-in boards by collecting their visible words and
 * listing those that come back unchanged.
 */
import { expect, test } from 'vitest';
import { EVENT_TYPES } from '../eventTypes';
import { createFootballFactoryPanels } from '../factory/footballPanels';
import { createHandballFactoryPanels } from '../factory/handballPanels';
import { factorySubTagGroups } from '../subTagGroups';
import { translateLabel } from '../uiLabels';

test('every word of the factory boards and the event types has an Arabic form', () => {
  const boards = [...createFootballFactoryPanels(), ...createHandballFactoryPanels()];
  const buttons = boards.flatMap((board) => board.buttons);
  const subTags = [
    ...buttons.flatMap(({ eventType }) => factorySubTagGroups(eventType)),
    ...buttons.flatMap(({ customSubTagGroups }) => customSubTagGroups ?? []),
    ...EVENT_TYPES.flatMap((type) => Object.entries(type.subTags ?? {})).map(([category, values]) => ({
      category,
      values,
    })),
  ];
  const words = [
    ...boards.flatMap(({ name, groups }) => [name, ...groups.map((group) => group.name)]),
    ...buttons.map(({ label }) => label),
    ...subTags.flatMap(({ category, values }) => [category, ...values]),
  ];
  // A word without Latin letters, such as "6-0", needs no translation and is skipped. The Set
  // drops repeats but keeps the order of first appearance, so the expected list depends on the
  // order of the boards and their sub-tags too.
  const english = words.filter((word) => /[a-z]/i.test(word) && translateLabel(word, 'ar') === word);
  // Arabic analysts write the positions of handball in these letters, too.
  expect([...new Set(english)]).toEqual(['LB', 'CB', 'RB', 'LW', 'P', 'RW']);
});

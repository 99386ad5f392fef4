// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { tagTemplateStorageKey } from '../model/coreBoards';
import { createTagButton, type TagButtonConfig, type TagPanel } from '../model/tagPanel';
import {
  classifyButtonGroup,
  defaultIndividualReportButtons,
  REPORT_BUTTON_GROUPS,
  reportButtonsForPanel,
} from './reportButtons';

/**
 * These ids stand in for the expected groups below, so the tests compare with the constants and
 * not with copied strings.
 */
const { attack, defense, gk } = REPORT_BUTTON_GROUPS;

/**
 * Stores a single football board, called Mine with the id own unless `panel` says otherwise. The
 * buttons come after the spread, so they are the ones built from the second argument.
 */
const store = (panel: Partial<TagPanel>, buttons: Partial<TagButtonConfig>[]) =>
  localStorage.setItem(
    tagTemplateStorageKey('football'),
    JSON.stringify([
      {
        id: 'own',
        name: 'Mine',
        kind: 'custom',
        groups: [],
        layout: 'grid',
        ...panel,
        buttons: buttons.map(createTagButton),
      },
    ]),
  );

beforeEach(() => localStorage.clear());

test('the stored board gives its usable buttons, one for each event type', () => {
  // Only a and f are usable: b repeats the type of a once both are in lower case, c has a blank
  // label, d is disabled and e makes no event.
  store({}, [
    { id: 'a', label: 'Pass', eventType: 'pass', groupId: 'grp-ind-attack', color: '#111111' },
    { id: 'b', label: 'Long pass', eventType: 'Pass' },
    { id: 'c', label: '  ', eventType: 'shot' },
    { id: 'd', label: 'Off', eventType: 'duel', disabled: true },
    { id: 'e', label: 'Nothing', eventType: '' },
    { id: 'f', label: ' Win it ', eventType: 'tackle', locationMode: undefined },
  ]);
  // The name is trimmed for the search, while the label of f keeps its spaces, since trimming
  // there only tests for blank text.
  const buttons = reportButtonsForPanel(' Mine ');
  expect(buttons).toEqual([
    { id: 'a', label: 'Pass', eventType: 'pass', locationMode: 'single', groupId: attack, color: '#111111' },
    expect.objectContaining({ id: 'f', label: ' Win it ', locationMode: 'single', groupId: defense }),
  ]);
  // The id is tried before the name, so a board is still found under a name that no longer fits.
  expect(reportButtonsForPanel('renamed', 'own')).toEqual(buttons);
  expect(reportButtonsForPanel('unknown')).toEqual([]);
});

test('without a usable board the factory gives the buttons', () => {
  const factory = defaultIndividualReportButtons();
  expect(factory.map(({ label }) => label)).toContain('Foul Won');
  expect(reportButtonsForPanel('Individual 2')).toEqual(factory);
  // This parses as JSON but is no list, and has to count as having no boards.
  localStorage.setItem(tagTemplateStorageKey('football'), '{"not": "a list"}');
  expect(defaultIndividualReportButtons()).toEqual(factory);
  expect(defaultIndividualReportButtons('handball').at(-1)).toMatchObject({
    eventType: 'hb-gk-sweeper',
    groupId: gk,
  });
});

// The first three rows are settled by the group id, even for a tackle in an attack group. The
// set-piece group names no side, so there, as without a group, the event type decides.
test.each([
  ['grp-hb-gk', 'hb-save', gk],
  ['grp-gp-defense', 'x', defense],
  ['grp-ind-attack', 'tackle', attack],
  ['grp-gp-set', 'phase-corner-kick', attack],
  [undefined, 'tackle', defense],
  [undefined, 'gk-smother', gk],
])('a button in %s that makes %s', (groupId, eventType, group) => {
  expect(classifyButtonGroup(eventType, groupId)).toBe(group);
});

/*
 * Pins down how an edited button gets its event type, when it counts as having made events, and
 * how two main tags relate. The type and relation rules are called directly; the lookup of events
 * goes through the data adapter, which is swapped for one over fake match data.
 */
import { expect, test } from 'vitest';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { matchEventFromRow } from '../../model/matchEventRows';
import { createTagButton, type TagPanel } from '../../model/tagPanel';
import { createFakeMatchData } from '../../session/testMatchData';
import { eventTypeOfLabel, hasMadeEvents, linksWith, relationOf } from './editedButton';

// "Passing lane" would become passing-lane, which has no entry while pass has one, so pass stays.
// The prefix phase- alone protects nothing: phase-label-x still follows its caption.
test.each([
  ['action-1', 'Ground  Pass', 'ground-pass'],
  ['action-1', ' ', 'action-1'],
  ['pass', 'Ground Pass', 'ground-pass'],
  ['pass', 'Passing lane', 'pass'],
  ['gk-saved-shot', 'Keeper save', 'gk-saved-shot'],
  ['phase-build-up', 'Pass', 'phase-build-up'],
  ['phase-label-x', 'Far', 'far'],
])('a button of type %s that is called "%s" makes events of type %s', (opened, label, type) =>
  expect(eventTypeOfLabel(opened, label)).toBe(type),
);

/**
 * The adapter is read through a closure, so assigning `data` is enough to change what the next
 * lookup sees.
 */
let data = createFakeMatchData();
replaceDataAdapter(() => data.adapter);

test.each([
  ['its own', 'own', 'Corner', false, true],
  ['one under its earlier label', 'own', 'Cornr', false, true],
  ['one of another board', 'other', 'Corner', false, false],
  ['its own, beside a copy', 'own', 'Corner', true, true],
  ['one of the button that has the same type', 'own', 'Copy', true, false],
])(
  'whether a button has made events, in the open match or another: %s',
  async (_, panel, label, hasCopy, made) => {
    const button = createTagButton({ id: 'a', label: 'Corner', eventType: 'cornr' });
    const buttons = hasCopy ? [button, { ...button, id: 'b', label: 'Copy' }] : [button];
    const board = { id: 'own', buttons } as TagPanel;
    const row = { id: 'e', panel_id: panel, event_type: 'cornr', event_label: label };
    // An empty store first, so only the open events can answer; then the same row is stored and no
    // open events are passed.
    data = createFakeMatchData();
    expect(await hasMadeEvents(button, board, [matchEventFromRow(row)])).toBe(made);
    data = createFakeMatchData({ match_events: [row] });
    expect(await hasMadeEvents(button, board, [])).toBe(made);
  },
);

test('the relation of two main tags is read from both, and told only where it is not the usual one', () => {
  const a = createTagButton({ id: 'a' });
  const b = createTagButton({ id: 'b', linkedMainCompanions: ['a'] });
  const label = createTagButton({ id: 'label', mode: 'label' });
  const others = [b, label];
  expect(others.map((other) => relationOf(a, other))).toEqual(['companion', 'companion']);
  // As a conflict, b leaves the companions and is listed nowhere, because two tags that are no
  // labels conflict by default.
  expect(linksWith(a, others, 'b', 'conflict')).toEqual({ linkedMainCompanions: [], linkedConflicts: [] });
  expect(linksWith(a, others, 'label', 'conflict')).toEqual({
    linkedMainCompanions: ['b'],
    linkedConflicts: ['label'],
  });
});

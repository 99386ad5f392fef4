import { expect, test } from 'vitest';
import { createTagButton } from '../../model/tagPanel';
import { eventTypeOfLabel, linksWith, relationOf } from './editedButton';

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

test('the relation of two main tags is read from both, and told only where it is not the usual one', () => {
  const a = createTagButton({ id: 'a' });
  const b = createTagButton({ id: 'b', linkedMainCompanions: ['a'] });
  const label = createTagButton({ id: 'label', mode: 'label' });
  const others = [b, label];
  expect(others.map((other) => relationOf(a, other))).toEqual(['companion', 'companion']);
  expect(linksWith(a, others, 'b', 'conflict')).toEqual({ linkedMainCompanions: [], linkedConflicts: [] });
  expect(linksWith(a, others, 'label', 'conflict')).toEqual({
    linkedMainCompanions: ['b'],
    linkedConflicts: ['label'],
  });
});

/*
 * Checks the limits on switching features off and the two ways in which a hidden board may be
 * noted. Each step builds on the switches returned by the one before, starting from the defaults.
 */
import { expect, test } from 'vitest';
import { createDefaultFeatureSwitches } from '../../core/platform/featureSwitches';
import { isPanelShown, withModule, withPanelPressed, withSport } from './featureEdits';
import { hiddenItems } from './overview';

const ALL = createDefaultFeatureSwitches();

// The count of 3 is tag, analysis and help. Help may go because it is no main workspace, while
// dashboard is the last one left and gives null.
test('users keep one sport and one main workspace', () => {
  const football = withSport(ALL, 'handball', false)!;
  expect(withSport(football, 'football', false)).toBeNull();
  const dashboard = withModule(withModule(ALL, 'tag', false)!, 'analysis', false)!;
  expect(withModule(dashboard, 'dashboard', false)).toBeNull();
  expect(hiddenItems(withModule(dashboard, 'help', false)!)).toBe(3);
});

// The second press notes the id, not the name, and puts it at the end.
test('a board that an older console has hidden by its name is shown again by one press', () => {
  const panel = { id: 'p1', name: 'Scouting' };
  const hidden = { ...ALL, hiddenPanels: ['Scouting', 'other'] };
  expect(isPanelShown(hidden, panel)).toBe(false);
  const shown = withPanelPressed(hidden, panel);
  expect(shown.hiddenPanels).toEqual(['other']);
  expect(withPanelPressed(shown, panel).hiddenPanels).toEqual(['other', 'p1']);
});

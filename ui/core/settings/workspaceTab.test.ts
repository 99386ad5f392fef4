// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { setInitialWorkspaceTab, takeInitialWorkspaceTab } from './workspaceTab';

test('the initial view holds for one opening, and an unknown one for none', () => {
  setInitialWorkspaceTab('analysis');
  expect(takeInitialWorkspaceTab()).toBe('analysis');
  expect(takeInitialWorkspaceTab()).toBeNull();
  // Written past the setter, whose type allows known views only. Taking must remove even a value
  // that it turns down, as the last check shows.
  sessionStorage.setItem('zvp-initial-tab', 'admin');
  expect(takeInitialWorkspaceTab()).toBeNull();
  expect(sessionStorage.getItem('zvp-initial-tab')).toBeNull();
});

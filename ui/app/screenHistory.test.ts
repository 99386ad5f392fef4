/*
 * Runs `stepTo` over a table of trails, oldest screen first, and compares the kind of step, the
 * number of entries to go back and the trail that is left.
 */
import { expect, test } from 'vitest';
import { HOME, type Navigation } from './gate';
import { stepTo } from './screenHistory';

const screen = (open: Partial<Navigation>): Navigation => ({ ...HOME, ...open });
const project = screen({ selectedProject: 'p' });
const wizard = screen({ selectedProject: 'p', creatingMatch: true });
const match = screen({ selectedProject: 'p', openMatch: 'm' });
const shared = screen({ sharedProject: 's' });
const sharedMatch = screen({ sharedProject: 's', sharedMatch: 'm' });

// For 'home from a match' HOME stands at index 0 of three screens, so `by` is 3 - 1 - 0 = 2. The
// wizard's `creatingMatch` is not carried into the match, so the match does not stand on it and
// replaces it.
test.each<[string, Navigation[], Navigation, string, Navigation[]]>([
  ['into a project', [HOME], project, 'push 0', [HOME, project]],
  ['out of it again', [HOME, project], HOME, 'go 1', [HOME]],
  ['home from a match', [HOME, project, match], HOME, 'go 2', [HOME]],
  ['the wizard gives way to its match', [HOME, project, wizard], match, 'replace 0', [HOME, project, match]],
  ['up from where a link led', [project], HOME, 'replace 0', [HOME]],
  ['into a match of a shared project', [HOME, shared], sharedMatch, 'push 0', [HOME, shared, sharedMatch]],
  ['back to the project', [HOME, shared, sharedMatch], shared, 'go 1', [HOME, shared]],
])('%s', (_, trail, next, step, after) => {
  const { kind, by, trail: left } = stepTo(trail, next);
  expect([`${kind} ${by}`, left]).toEqual([step, after]);
});

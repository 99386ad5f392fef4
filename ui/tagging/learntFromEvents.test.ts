import { expect, test } from 'vitest';
import type { MatchEvent } from '../core/data/records';
import type { TagPanel } from '../model/tagPanel';
import { countsOfEvents, halvesOfEvents } from './learntFromEvents';

const event = (panelId: string, change: Partial<MatchEvent>) =>
  ({ id: '', timestamp: 0, panelId, ...change }) as MatchEvent;
const start = (panelId: string, half: string) =>
  event(panelId, {
    type: 'match-start',
    notes: `Half started: ${half}`,
    subTags: [{ category: 'Half', value: half }],
  });

test('a second video begins at 0 again: the later half counts, for each board', () => {
  const events = [start('p1', '2nd Half'), start('p1', '1st Half'), start('p2', '1st Half')];
  expect(halvesOfEvents(events)).toEqual({ p1: '2nd Half', p2: '1st Half' });
});

test('presses and recorded seconds go to the button of their own board', () => {
  const board = (id: string, buttonId: string) =>
    ({ id, buttons: [{ id: buttonId, label: 'Shot' }] }) as TagPanel;
  const shot = (panelId: string, notes?: string) =>
    event(panelId, { type: 'shot', eventLabel: 'Shot', notes });
  const live = event('p1', { type: 'hb-live-miss', eventLabel: 'Shot' });
  const events = [shot('p1', 'Duration: 12s [auto]'), shot('p1'), shot('p2'), shot('gone'), live];
  expect(countsOfEvents(events, [board('p1', 'a'), board('p2', 'b')])).toEqual({
    a: { clickCount: 2, totalDuration: 12 },
    b: { clickCount: 1, totalDuration: 0 },
  });
});

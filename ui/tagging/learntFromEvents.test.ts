import { expect, test } from 'vitest';
import type { MatchEvent } from '../core/data/records';
import { halvesOfEvents } from './learntFromEvents';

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

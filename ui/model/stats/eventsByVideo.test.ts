import { expect, test } from 'vitest';
import { readMatch } from '../samples/matchText';
import { findAttackSequences } from './attackSequences';
import { estimateEventDurations, panelTimingSummary } from './eventDurations';

test('without match time nothing mixes two videos', () => {
  const { events } = readMatch(`
    a:10 home pass 7, a:100 home shot 9, a:1810 home pass 7
    b:98 home pass 8, b:1210 home shot 9, b:1212 home pass 7`);
  expect(findAttackSequences(events, 'home')).toEqual([]);
  const bare = events.map(({ startClip, endClip, ...event }) => event);
  expect(Object.fromEntries(estimateEventDurations(bare))).toMatchObject({ e2: 180, e4: 180, e5: 2, e6: 12 });
  expect(panelTimingSummary(bare).totalSec).toBe(90 + 180 + 12 + 180 + 2 + 12);
});

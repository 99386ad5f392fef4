// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { buildLiveHandballMatch } from '../model/samples/liveHandballMatch';
import { DEFAULT_MATCH } from '../model/sport';
import { useIsOver } from './useLiveReport';

afterEach(() => {
  // Each case fakes the clock, which would otherwise leak into the next test.
  vi.useRealTimers();
});

// The hook looks six hours back: 00:30 on 2 May becomes 18:30 on 1 May, still the match day, while
// 09:00 becomes 03:00 on 2 May.
test.each([
  { time: 'late that evening', at: new Date(2026, 4, 1, 23, 30), isOver: false },
  { time: 'after midnight', at: new Date(2026, 4, 2, 0, 30), isOver: false },
  { time: 'the next morning', at: new Date(2026, 4, 2, 9), isOver: true },
  { time: 'tagged on the next morning', at: new Date(2026, 4, 2, 9), taggedTo: 31, isOver: false },
])('a match that nobody has ended is over the next morning: $time', ({ at, taggedTo = 59, isOver }) => {
  vi.useFakeTimers({ now: at });
  const match = { ...DEFAULT_MATCH, date: '2026-05-01' };
  const events = [{ ...buildLiveHandballMatch().events[0]!, subTags: [] }];
  // Minutes to seconds: 59 gives 3540, past the hook's threshold of 2700; 31 gives 1860, short of
  // it.
  events[0]!.timestamp = taggedTo * 60;
  expect(renderHook(() => useIsOver({ match, events })).result.current).toBe(isOver);
});

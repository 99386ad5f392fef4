// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { createStore } from '../../core/store';
import { useFindingCount } from './useFindingCount';

/**
 * Vitest moves vi.mock above the imports, so what its factories use is hoisted too. The fixed
 * objects also keep their identity between renders; new ones would restart the hook's pause each
 * time.
 */
const parts = vi.hoisted(() => {
  const pass = { type: 'pass', panelName: 'Individual', teamId: 'home', videoId: 'v' };
  return {
    match: { sport: 'football', homeTeam: { name: 'Reds' }, awayTeam: { name: 'Blues' } },
    events: [
      { ...pass, id: 'answered', timestamp: 5 },
      { ...pass, id: 'asked', timestamp: 10 },
    ],
  };
});
vi.mock('../../session/MatchContext', () => ({ useMatchPart: (name: keyof typeof parts) => parts[name] }));
const videos = { state: createStore({ videos: [] }) };
vi.mock('../../session/videos/VideoSourceProvider', () => ({ useVideoStore: () => videos }));

test('an event that is still asked about is no mistake yet', async () => {
  const { result, rerender } = renderHook(useFindingCount, { initialProps: 'asked' as string | undefined });
  // The count starts at 0 and changes only after the pause, the import and an idle moment, hence
  // the long limit.
  await vi.waitFor(() => expect(result.current).toBeGreaterThan(0), 5000);
  const ofAnswered = result.current;
  rerender(undefined);
  await vi.waitFor(() => expect(result.current).toBeGreaterThan(ofAnswered), 5000);
});

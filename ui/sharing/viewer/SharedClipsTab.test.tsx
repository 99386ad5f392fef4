// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { backendClient } from '../../core/data/backendClient';
import type { MatchEvent, Player } from '../../core/data/records';
import { LanguageProvider } from '../../core/texts/lang';
import { SharedClipsTab } from './SharedClipsTab';

const HOURS_MS = 3_600_000;
const PLAYER: Player = { id: 'p', name: 'Omar', number: 7, teamId: 'home', position: '' };
const GOAL: MatchEvent = {
  id: 'goal',
  type: 'hb-live-goal',
  timestamp: 5,
  teamId: 'home',
  playerId: 'p',
  matchTime: { half: 2, minute: 31, added: 0, clock: 1856 },
};

test('a clip says what it shows, and plays on through all refreshes; when its address has run out it goes on with a new one', async () => {
  vi.useFakeTimers();
  let signed = 0;
  const address = () => `http://files.test/clip?token=${++signed}`;
  const clip = { id: 'a', label: 'Goal', start_seconds: 1, end_seconds: 9, storage_path: 'goal.mp4' };
  const clips = [
    { ...clip, event_id: 'goal' },
    { ...clip, id: 'b', event_id: 'deleted' },
  ];
  vi.spyOn(backendClient, 'rpc').mockImplementation((() =>
    Promise.resolve({ data: clips, error: null })) as never);
  vi.spyOn(backendClient.storage, 'from').mockReturnValue({
    createSignedUrls: async () => ({ data: [{ path: 'goal.mp4', signedUrl: address() }] }),
    createSignedUrl: async () => ({ data: { signedUrl: address() } }),
  } as never);
  const role = 'coach';
  const { container } = render(
    <QueryClientProvider client={new QueryClient()}>
      <LanguageProvider>
        <SharedClipsTab matchId="m" role={role} events={[GOAL]} players={[PLAYER]} />
      </LanguageProvider>
    </QueryClientProvider>,
  );
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  await pass(10);
  const video = container.querySelector('video')!;
  expect(video.src).toMatch(/token=1$/);
  const rows = [...container.querySelectorAll('li')].map(({ textContent }) =>
    textContent!.replace(/[\u2066-\u2069]/g, ''),
  );
  expect(rows).toEqual(['Goal30:56 · #7 Omar', 'Goal00:01 – 00:09']);

  // He watches the first one: the analyst's next clip comes before it, and changes nothing.
  clips.unshift({ ...clip, id: 'new', event_id: 'later' });
  await pass(6 * HOURS_MS);
  expect(container.querySelectorAll('li')).toHaveLength(3);
  expect(signed).toBeGreaterThan(100);
  expect(container.querySelector('video')).toBe(video);
  expect(video.src).toMatch(/token=1$/);

  video.currentTime = 240;
  fireEvent.error(video);
  await pass(10);
  expect(video.src).toBe(`http://files.test/clip?token=${signed}`);
  video.currentTime = 0;
  fireEvent.loadedMetadata(video);
  expect(video.currentTime).toBe(240);

  // The new one doesn't play either: somebody has to know.
  fireEvent.error(video);
  await pass(10);
  expect(container.textContent).toContain('The clip could not be played');
});

/*
 * Sets up a match for tests on a fake clock with stored data in memory, and renders the match
 * providers on top as a device would. setUpTestMatch has to be called before the tests; openMatch
 * then gives a device whose actions run inside act. The "elsewhere" helpers change the stored
 * tables directly, which stands for another device, and the fault helpers make writes fail.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, vi } from 'vitest';
import { replaceDataAdapter } from '../core/data/getDataAdapter';
import type { MatchEvent } from '../core/data/records';
import { matchEventToRow } from '../model/matchEventRows';
import { MatchProvider, useMatch } from './MatchContext';
import { createFakeMatchData } from './testMatchData';
import { useVideoSource, VideoSourceProvider } from './videos/VideoSourceProvider';

/** Renewed for each test. */
export let data = createFakeMatchData();

export const MATCH = 'm1';
export const USER = 'u1';
export const VIDEO = '00000000-0000-4000-8000-000000000001';

export const tag = (id: string, timestamp: number, more: Partial<MatchEvent> = {}): MatchEvent => ({
  id,
  type: 'shot',
  timestamp,
  playerId: '',
  teamId: 'home',
  videoId: VIDEO,
  ...more,
});

/**
 * Goes past the adapter, so it is neither recorded as a request nor stopped by a fault that a test
 * has set.
 */
export const storeElsewhere = (event: MatchEvent) =>
  data
    .table('match_events')
    .set(event.id, { ...matchEventToRow(event, MATCH, USER), updated_at: Date.now() });
export const deleteElsewhere = (id: string) => data.table('match_events').delete(id);

/**
 * Id and notes of the stored events in order of time, to compare with what a device shows.
 */
export const stored = () =>
  [...data.table('match_events').values()]
    .sort((a, b) => Number(a.timestamp_seconds) - Number(b.timestamp_seconds))
    .map((row) => [row.id, row.notes]);

/**
 * Time passes only through this, as the clock is fake; act lets React finish the updates that the
 * timers cause.
 */
export const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

/**
 * A null userId opens the match signed out. With settled false no time passes, so a test can look
 * at the state before delayed work has run.
 */
export async function openMatch({ userId = USER as string | null, settled = true } = {}) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <VideoSourceProvider matchId={MATCH} userId={userId}>
      <MatchProvider matchId={MATCH} userId={userId}>
        {children}
      </MatchProvider>
    </VideoSourceProvider>
  );
  const { result, unmount } = renderHook(() => ({ ...useMatch(), video: useVideoSource() }), { wrapper });
  await wait(settled ? 10 : 0);
  return {
    // Reads the current result when called, so an action works with the latest render.
    do: (change: (match: typeof result.current) => void) => act(async () => change(result.current)),
    match: () => result.current,
    shown: () => result.current.events.map((event) => [event.id, event.notes ?? null]),
    close: unmount,
    /** The process ends: nothing that runs on closing is kept. */
    kill() {
      // Copied before unmounting, because closing may still write to the storage. Putting the copy
      // back leaves only what was there when the process ended.
      const disk = { ...localStorage };
      unmount();
      localStorage.clear();
      for (const [key, value] of Object.entries(disk)) localStorage.setItem(key, value);
    },
  };
}

export type Device = Awaited<ReturnType<typeof openMatch>>;

export const add = (device: Device, id: string, timestamp: number, notes?: string) =>
  device.do((match) => match.addEvent('shot', notes, undefined, { id, timestamp }));

export const refused = Object.assign(new Error('refused'), { code: '23503' });
export const unreachable = new Error('Failed to fetch');
/**
 * Lasts until mendWrites or the next test's fresh data. The error comes before the tables change,
 * but the request is still recorded.
 */
export const failWrites = (error: Error) => {
  data.faults.onWrite = () => {
    throw error;
  };
};
export const mendWrites = () => {
  data.faults.onWrite = () => {};
};

/** A match with one video and the events a, b and c at 10, 20 and 30 seconds, on a clock that tests move. */
export function setUpTestMatch() {
  // A function, since data is replaced before each test and the adapter has to be that of the
  // current one.
  replaceDataAdapter(() => data.adapter);
  beforeEach(() => {
    // Comes first, as the rows stored below take their updated_at from this clock.
    vi.useFakeTimers({ now: 1_800_000_000_000 });
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    vi.spyOn(console, 'error').mockImplementation(() => {});
    localStorage.clear();
    data = createFakeMatchData({
      matches: [
        { id: MATCH, user_id: USER, home_team_name: 'Reds', away_team_name: 'Blues', project_id: 'p1' },
      ],
      match_videos: [{ id: VIDEO, match_id: MATCH, label: 'Video 1', file_name: 'a.mp4', file_size: 9 }],
    });
    for (const [id, timestamp] of Object.entries({ a: 10, b: 20, c: 30 })) storeElsewhere(tag(id, timestamp));
  });
  afterEach(() => {
    // Unmounts while the clock is still fake, so that components clear their timers on the clock
    // that made them.
    cleanup();
    vi.useRealTimers();
  });
}

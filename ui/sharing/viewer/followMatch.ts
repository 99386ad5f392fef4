import type { RealtimeChannel, SupabaseClient } from '@supabase/supabase-js';
import type { MatchEvent, MatchEventRow } from '../../core/data/records';
import { matchEventFromRow } from '../../model/matchEventRows';
import {
  fetchMatchRowsPaged,
  fetchSharedMatch,
  fetchSharedPlayers,
  loadSharedMatch,
  type SharedMatchData,
  type ShareError,
} from '../shareApi';

export const SHARED_VIEWER_TIMINGS = {
  mergeMs: 800,
  /** The first of many waits for those that come with it. */
  gatherMs: 60,
  pollMs: 10_000,
  pollOverlapMs: 120_000,
  reloadMs: 180_000,
  /** A hosted project begins to send a little after it says so. */
  secondCatchUpMs: 5000,
};

/** "cut": not even asking works at the moment. */
export type Line = 'connecting' | 'live' | 'polling' | 'cut';

export interface FollowedMatch {
  data: SharedMatchData | null;
  /** In the order of their time. */
  events: MatchEvent[];
  /** The ids that the last arrival brought. */
  fresh: ReadonlySet<string>;
  /** When the newest event was made, by the clock of this device; null before the first one arrives. */
  lastEventAt: number | null;
  line: Line;
  /** Why there is nothing to see. */
  problem: ShareError | null;
}

export const NOTHING_YET: FollowedMatch = {
  data: null,
  events: [],
  fresh: new Set(),
  lastEventAt: null,
  line: 'connecting',
  problem: null,
};

interface FollowOptions {
  matchId: string;
  client: SupabaseClient;
  /** The clock of this device, which may be wrong: nothing is asked of the backend by it. */
  now?: () => number;
  onChange: (followed: FollowedMatch) => void;
  /** The analyst may have sent a clip, or taken one back. */
  onClips?: () => void;
}

interface KnownEvent {
  event: MatchEvent;
  /** When its row was written, by the backend's clock. */
  updatedAtMs: number;
  madeAtMs: number;
}

/**
 * Follows one match for a viewer. Everything that arrives, on any way, comes through here: the first load, changes as
 * they happen, what is asked for while there are none, and the whole match every three minutes.
 */
export function followMatch({ matchId, client, now = Date.now, onChange, onClips }: FollowOptions) {
  const { mergeMs, gatherMs, pollMs, pollOverlapMs, reloadMs, secondCatchUpMs } = SHARED_VIEWER_TIMINGS;
  let state = NOTHING_YET;
  let known = new Map<string, KnownEvent>();
  let arrived: MatchEventRow[] = [];
  /** Since the load under way began: its answer may be older. */
  let arrivedWhileLoading: MatchEventRow[] = [];
  let isClosed = false;
  let isLoading = false;
  /** Somebody waits for the load under way: its failure must show. */
  let isAwaited = false;
  let isAsking = false;
  let mustAskAgain = false;
  let clockAheadMs: number | null = null;
  let lastMergeAt = 0;
  let merging: ReturnType<typeof setTimeout> | undefined;
  let secondCatchUp: ReturnType<typeof setTimeout> | undefined;

  function change(part: Partial<FollowedMatch>) {
    if (isClosed) return;
    state = { ...state, ...part };
    onChange(state);
  }
  const setLine = (line: Line) => line !== state.line && change({ line });

  const knownFrom = (row: MatchEventRow): KnownEvent => ({
    event: matchEventFromRow(row),
    updatedAtMs: writtenAtMs(row),
    madeAtMs: Date.parse(String(row.created_at)) || 0,
  });

  /** Also counts what is new, unless nothing was there before. */
  function show(events: Map<string, KnownEvent>, part: Partial<FollowedMatch> = {}) {
    const newOnes = state.data ? [...events].filter(([id]) => !known.has(id)) : [];
    known = events;
    const news = newOnes.length > 0 && {
      fresh: new Set(newOnes.map(([id]) => id)),
      lastEventAt: Math.max(...newOnes.map(([, { updatedAtMs }]) => onThisClock(updatedAtMs))),
    };
    change({
      events: inOrderOfMatch([...events.values()]),
      ...news,
      ...part,
    });
  }

  const onThisClock = (backendMs: number) =>
    clockAheadMs === null ? now() : Math.min(now(), backendMs + clockAheadMs);

  function receive(rows: MatchEventRow[]) {
    if (isClosed || rows.length === 0) return;
    arrived.push(...rows);
    if (isLoading) arrivedWhileLoading.push(...rows);
    merging ??= setTimeout(merge, Math.max(gatherMs, lastMergeAt + mergeMs - now()));
  }

  function merge() {
    clearTimeout(merging);
    merging = undefined;
    lastMergeAt = now();
    // Before the first load has come, it takes them along.
    if (!state.data) return;
    const rows = arrived;
    arrived = [];
    const merged = mergeRows(known, rows);
    if (merged !== known) show(merged);
  }

  async function load(isQuiet: boolean) {
    isAwaited ||= !isQuiet;
    if (isLoading || isClosed) return;
    isLoading = true;
    arrivedWhileLoading = [];
    try {
      const { data, events } = await loadSharedMatch(client, matchId);
      if (isClosed) return;
      const loaded = new Map(events.map((row) => [row.id, reused(row)]));
      arrived = [];
      show(mergeRows(loaded, arrivedWhileLoading), { data, problem: null });
    } catch (error) {
      const problem = error as ShareError;
      // A lost line leaves what is there; who may not look any more sees nothing.
      if (!isAwaited && problem.code !== 'not_shared') return;
      known = new Map();
      change({ ...NOTHING_YET, line: state.line, problem });
    } finally {
      isLoading = false;
      isAwaited = false;
    }
    // On a slow line the channel may have begun after these rows were read.
    void catchUp();
  }

  /** The record of an event that did not change stays the same one, and its row is not drawn again. */
  function reused(row: MatchEventRow): KnownEvent {
    const before = known.get(row.id);
    return before?.updatedAtMs === writtenAtMs(row) ? before : knownFrom(row);
  }

  /** Asks for what changed since the newest change that is here, by the backend's clock, and for what is gone. */
  async function catchUp() {
    mustAskAgain = isAsking;
    if (isAsking || isClosed || !state.data) return;
    isAsking = true;
    merge();
    const before = known;
    try {
      const newestMs = [...known.values()].reduce((last, { updatedAtMs }) => Math.max(last, updatedAtMs), 0);
      const since = newestMs > 0 ? new Date(newestMs - pollOverlapMs).toISOString() : undefined;
      const [rows, match, players, left] = await Promise.all([
        fetchMatchRowsPaged<MatchEventRow>(client, 'match_events', matchId, since),
        fetchSharedMatch(client, matchId),
        fetchSharedPlayers(client, matchId),
        fetchMatchRowsPaged(client, 'match_events', matchId, undefined, 'id'),
      ]);
      if (match) {
        showMatch(match, players);
        dropGone(before, new Set(left.map(({ id }) => id)));
      }
      // The rows of a match that is no longer shared come back empty: the next load says so.
      else void load(true);
      receive(rows.filter((row) => known.get(row.id)?.updatedAtMs !== writtenAtMs(row)));
      if (state.line === 'cut') setLine('polling');
    } catch {
      if (state.line !== 'live') setLine('cut');
    } finally {
      isAsking = false;
    }
    if (mustAskAgain) void catchUp();
  }

  /** One that came, or came back, while the others were asked for stays. */
  function dropGone(before: typeof known, left: ReadonlySet<string>) {
    const isGone = (id: string, event: KnownEvent) => !left.has(id) && before.get(id) === event;
    const kept = new Map([...known].filter(([id, event]) => !isGone(id, event)));
    if (kept.size < known.size) show(kept);
  }

  /** Rows that are gone, players and clips are told by nobody but a note that says "ask again". */
  function askAgain() {
    onClips?.();
    void catchUp();
  }

  function showMatch(match: SharedMatchData['match'], players = state.data?.players) {
    const { data } = state;
    if (!data || !players) return;
    if (JSON.stringify([match, players]) === JSON.stringify([data.match, data.players])) return;
    change({ data: { ...data, players, match: { ...match, sport: data.match.sport } } });
  }

  /** Changed rows of matches bring their logos, or on a hosted project hardly anything: they only say "read again". */
  async function readMatch() {
    const match = await fetchSharedMatch(client, matchId).catch(() => null);
    if (match) showMatch(match);
  }

  function hear(row: MatchEventRow) {
    const aheadMs = now() - writtenAtMs(row);
    clockAheadMs = Math.min(clockAheadMs ?? aheadMs, aheadMs);
    setLine('live');
    receive([row]);
  }

  function onStatus(status: string) {
    if (isClosed) return;
    clearTimeout(secondCatchUp);
    if (status !== 'SUBSCRIBED') return setLine(state.line === 'cut' ? 'cut' : 'polling');
    setLine('live');
    // What was tagged before the channel began is sent by nobody.
    askAgain();
    secondCatchUp = setTimeout(askAgain, secondCatchUpMs);
  }

  const suffix = Math.random().toString(36).slice(2, 8);
  let channel: RealtimeChannel | undefined;
  function subscribe() {
    const events = { schema: 'public', table: 'match_events', filter: `match_id=eq.${matchId}` } as const;
    const match = { schema: 'public', table: 'matches', filter: `id=eq.${matchId}` } as const;
    const opened = client
      .channel(`shared-match-${matchId}-${suffix}`)
      .on('postgres_changes', { event: 'INSERT', ...events }, (change) => hear(change.new as MatchEventRow))
      .on('postgres_changes', { event: 'UPDATE', ...events }, (change) => hear(change.new as MatchEventRow))
      .on('postgres_changes', { event: 'UPDATE', ...match }, () => void readMatch());
    channel = opened;
    opened.subscribe((status) => channel === opened && onStatus(status));
  }
  // Something has ended for this viewer: a share, or what was taken back. The next question shows what it was. Apart from
  // the channel of the match, which a backend without this table would refuse with it.
  const access = client
    .channel(`ended-access-${suffix}`)
    .on('postgres_changes', { event: '*', schema: 'public', table: 'ended_access' }, askAgain)
    .subscribe();

  const isVisible = () => document.visibilityState !== 'hidden';
  function poll() {
    if (!isVisible()) return;
    if (!state.data) void load(true);
    else if (state.line !== 'live') askAgain();
  }
  const polling = setInterval(poll, pollMs);
  const reloading = setInterval(() => isVisible() && void load(true), reloadMs);
  const onVisible = () => isVisible() && void load(true);
  const onOffline = () => setLine('cut');
  document.addEventListener('visibilitychange', onVisible);
  window.addEventListener('offline', onOffline);
  window.addEventListener('online', poll);

  subscribe();
  void load(false);

  return {
    retry() {
      change({ problem: null });
      void load(false);
    },
    close() {
      isClosed = true;
      clearTimeout(merging);
      clearTimeout(secondCatchUp);
      clearInterval(polling);
      clearInterval(reloading);
      document.removeEventListener('visibilitychange', onVisible);
      window.removeEventListener('offline', onOffline);
      window.removeEventListener('online', poll);
      void client.removeChannel(access);
      if (channel) void client.removeChannel(channel);
    },
  };

  /** The same map when no row is newer than what is known. */
  function mergeRows(events: Map<string, KnownEvent>, rows: MatchEventRow[]): Map<string, KnownEvent> {
    const newer = rows.filter((row) => (events.get(row.id)?.updatedAtMs ?? -1) < writtenAtMs(row));
    if (newer.length === 0) return events;
    return new Map([...events, ...newer.map((row) => [row.id, knownFrom(row)] as const)]);
  }
}

const writtenAtMs = ({ updated_at }: MatchEventRow) => Date.parse(String(updated_at)) || 0;

/** The seconds of each video begin anew; which one was first is told by when its events were made. */
function inOrderOfMatch(known: readonly KnownEvent[]): MatchEvent[] {
  const begins = new Map<string, number>();
  for (const { event, madeAtMs } of known) {
    if (!event.videoId) continue;
    begins.set(event.videoId, Math.min(madeAtMs, begins.get(event.videoId) ?? madeAtMs));
  }
  const videos = [...begins].sort(([, a], [, b]) => a - b).map(([id]) => id);
  const places = new Map(videos.map((id, index) => [id, index]));
  // One without a video was tagged before the match had any.
  const placeOf = ({ videoId }: MatchEvent) => places.get(videoId ?? '') ?? 0;
  return known.map(({ event }) => event).sort((a, b) => placeOf(a) - placeOf(b) || a.timestamp - b.timestamp);
}

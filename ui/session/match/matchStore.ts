import type { Match, MatchEvent, Player, TeamSide } from '../../core/data/records';
import { announce, onAnnounced } from '../../core/page/windowEvents';
import { createStore } from '../../core/store';
import { inBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { DEFAULT_MATCH } from '../../model/sport';
import { isLiveVideoEntry } from '../videos/matchVideos';
import type { VideoStore } from '../videos/VideoSourceProvider';
import { clearOtherEventCaches, readEventCache } from './eventCache';
import { createEventCacheKeeper } from './eventCacheKeeper';
import { createEventChanges } from './eventChanges';
import { filterEvents } from './eventFilter';
import { EMPTY_HISTORY, forgotten } from './eventHistory';
import { changedId, type EventChange, sortedByTime, withChanges } from './eventList';
import { createEventSaver } from './eventSaver';
import { keepOpen } from './leftWork';
import { loadMatch } from './loadMatch';
import { createMatchKeeper } from './matchKeeper';
import type { MatchState } from './matchState';
import { mergeEvents } from './mergeEvents';
import { createMoments } from './moments';
import { createPlaybackClock } from './playbackClock';
import { createPulledChanges } from './pulledChanges';
import { type CutOff, NOTHING_CUT_OFF, readRunningNotes } from './runningNotes';
import { readOwnUnsavedEvents, readUnsavedEvents, uncertainEvents } from './unsavedEvents';

const LOAD_AGAIN_MS = 5000;

/** The one place that holds the open match and its events, and that changes them. */
export function createMatchStore(matchId: string | null, sources: VideoStore) {
  let userId: string | null = null;
  let loads = 0;
  let lastLoad: 'none' | 'done' | 'failed' = 'none';
  let isOpen = false;
  let isOutage = false;
  let nextLoad: ReturnType<typeof setTimeout> | undefined;

  /** What an earlier session was recording when it was cut off. Read before this one notes anything. */
  let cutOff = matchId ? readRunningNotes(matchId, takeLateNotes) : Promise.resolve(NOTHING_CUT_OFF);
  /** The match has it, but perhaps not yet its stored events. */
  let takenOver = NOTHING_CUT_OFF;

  function takeLateNotes(found: CutOff) {
    cutOff = Promise.resolve(found);
    if (isOpen) void reloadMatch();
  }

  const saver = !matchId
    ? null
    : createEventSaver({
        matchId,
        getUserId: () => userId,
        onProgress: (savedAt) => {
          const hasUnsavedEvents = saver?.hasUnsaved() ?? false;
          const isCutOff = saver?.isCutOff() ?? false;
          const { lastSavedAt, hasUnsavedEvents: had, isCutOff: was } = state.get();
          // Each change redraws every reader of the match, so a burst of tags gives one.
          if (hasUnsavedEvents !== had || isCutOff !== was || (savedAt && !hasUnsavedEvents)) {
            set({ hasUnsavedEvents, isCutOff, lastSavedAt: savedAt ?? lastSavedAt });
          }
          if (!savedAt) return;
          reloadAfterOutage();
          keeper?.eventsStored();
        },
      });

  const keeper = !matchId
    ? null
    : createMatchKeeper({
        matchId,
        getUserId: () => userId,
        getVideos: () => sources.state.get().videos,
        getEvents: () => state.get().events,
        storeEvents: () =>
          saver?.changed(state.get().events.map((event) => ({ id: event.id, event, fields: 'all' }))),
      });

  const state = createStore<MatchState>({
    match: DEFAULT_MATCH,
    homePlayers: [],
    awayPlayers: [],
    events: openingEvents(),
    history: EMPTY_HISTORY,
    lastSavedAt: null,
    hasUnsavedEvents: saver?.hasUnsaved() ?? false,
    isCutOff: false,
    selectedPlayerId: '',
    selectedTeamId: 'home',
    eventFilter: 'all',
    teamFilter: 'all',
    loadingMatch: Boolean(matchId),
    clipPlayback: null,
  });
  const set = (change: Partial<MatchState>) => state.update((now) => ({ ...now, ...change }));

  const playback = createPlaybackClock({
    matchId,
    sources,
    getEvents: () => state.get().events,
    isLoading: () => state.get().loadingMatch,
    onVideoChange(videoId) {
      const { clipPlayback } = state.get();
      // A request that came together with this change waits for the new video.
      if (clipPlayback && clipPlayback.videoId !== videoId) set({ clipPlayback: null });
    },
  });

  /** What the device remembers shows at once, before the stored events have answered. */
  function openingEvents(): MatchEvent[] {
    const cached = readEventCache(matchId);
    if (!matchId || !saver) return cached;
    const recorded = readUnsavedEvents(matchId);
    const unsaved = recorded ?? uncertainEvents(cached);
    // What other tabs have noted is theirs, unless the load finds them gone.
    saver.restore(recorded ? readOwnUnsavedEvents(matchId) : unsaved);
    return mergeEvents(cached, new Map(unsaved.map((work) => [work.id, work])));
  }

  const cache = createEventCacheKeeper(
    matchId,
    () => state.get().events,
    () => state.get().lastSavedAt === null && set({ lastSavedAt: Date.now() }),
  );

  function setEvents(events: MatchEvent[], change: Partial<MatchState> = {}) {
    set({ ...change, events });
    cache.changed();
  }

  const getCurrentTime = playback.timeNow;
  const changes = createEventChanges({
    matchId,
    state,
    setEvents,
    saver,
    sources,
    getCurrentTime,
    getUserId: () => userId,
  });

  const pulledChanges =
    matchId && saver
      ? createPulledChanges({ matchId, saver, getEvents: () => state.get().events, show: showPulled })
      : null;

  const reloadAfterOutage = () => {
    if (lastLoad === 'failed') void reloadMatch();
  };

  /** Events without a video belong to the only one there is, or to the live camera. */
  function bindUnboundEvents() {
    const { videos, isLiveSource } = sources.state.get();
    const target = videos.length === 1 ? videos[0] : isLiveSource ? videos.find(isLiveVideoEntry) : undefined;
    const { events } = state.get();
    if (!target || lastLoad !== 'done' || events.every((event) => event.videoId)) return;
    const bound: MatchEvent[] = [];
    const next = events.map((event) => {
      if (event.videoId) return event;
      const withVideo = { ...event, videoId: target.id };
      bound.push(withVideo);
      return withVideo;
    });
    setEvents(next);
    // Stored as well: once there is a second video, nothing else tells where they belong.
    saver?.changed(bound.map((event) => ({ id: event.id, event, fields: ['videoId'] })));
  }

  async function reloadMatch() {
    if (!matchId || !saver) return;
    loads += 1;
    const thisLoad = loads;
    lastLoad = 'none';
    clearTimeout(nextLoad);
    set({ loadingMatch: true });
    pulledChanges?.pause();
    saver.loadBegins();
    let neverStored = 0;
    try {
      const [{ match, players, events, storedAt, rows }, lost] = await Promise.all([
        loadMatch(matchId),
        cutOff,
        saver.inherit(),
      ]);
      if (thisLoad !== loads) return;
      keeper?.loaded(rows);
      showMatch(match, players);
      if (!match && events.length === 0 && state.get().match === DEFAULT_MATCH)
        announce('match-missing', matchId);
      // Neither the match nor an event: the account may not see them now. That deletes nothing.
      if (match || events.length > 0) {
        // It may have ended in its last second: then its event is stored, or waits for that.
        const known = new Set(state.get().events.map(({ id }) => id));
        const unfinished = lost.events.filter(({ id }) => storedAt(id) === undefined && !known.has(id));
        saver.restore(unfinished.map((event) => ({ id: event.id, event, fields: 'all' })));
        if (lost !== NOTHING_CUT_OFF) takenOver = lost;
        cutOff = Promise.resolve(NOTHING_CUT_OFF);
        const gap = saver.loadEnds(storedAt);
        neverStored = gap.neverStored;
        setEvents(mergeEvents(events, gap.work), { hasUnsavedEvents: saver.hasUnsaved() });
        saver.writeRecord();
      }
      lastLoad = 'done';
      isOutage = false;
      pulledChanges?.loaded(storedAt);
    } catch (error) {
      if (thisLoad !== loads) return;
      lastLoad = 'failed';
      console.error('[MatchContext] load failed', error);
      if (!isOutage) showNotice({ kind: 'error', ...inBothLanguages('matchLoadFailed') });
      isOutage = true;
      if (isOpen) nextLoad = setTimeout(reloadAfterOutage, LOAD_AGAIN_MS);
    }
    set({ loadingMatch: false });
    playback.resumeAfterLoad();
    bindUnboundEvents();
    void storeLeftovers(neverStored);
  }

  /** An import has put other events in place of the match's. */
  function takeReplacedEvents(replacedId: string) {
    if (!saver || replacedId !== matchId) return;
    cache.replaced();
    pulledChanges?.pause();
    const events = readEventCache(matchId);
    saver.discard();
    saver.restore(uncertainEvents(events));
    set({ events: sortedByTime(events), history: EMPTY_HISTORY });
  }

  /** An edit of an event that the store has dropped would find nothing to change. */
  function dropDeletedEvents(ids: string[]) {
    const gone = saver?.deletedElsewhere(ids) ?? new Set<string>();
    const { events, history } = state.get();
    const left = events.filter(({ id }) => !gone.has(id));
    if (left.length < events.length) setEvents(left, { history: [...gone].reduce(forgotten, history) });
  }

  /** What is the same stays the same object, so that nothing is drawn anew for it. */
  function showMatch(match: Match | null, players: Player[]) {
    const now = state.get();
    const homePlayers = players.filter(({ teamId }) => teamId === 'home');
    const awayPlayers = players.filter(({ teamId }) => teamId !== 'home');
    // A squad that comes later finds analysts in the middle of a tag: only they know who it was.
    const atFirst = now.match === DEFAULT_MATCH ? homePlayers[0]?.id : undefined;
    const isStillThere = players.some(({ id }) => id === now.selectedPlayerId);
    const selectedPlayerId = isStillThere ? now.selectedPlayerId : (atFirst ?? '');
    const read = { match: match ?? now.match, homePlayers, awayPlayers, selectedPlayerId };
    const changed = Object.entries(read).filter(
      ([name, value]) => JSON.stringify(value) !== JSON.stringify(now[name as keyof typeof read]),
    );
    if (changed.length > 0) set(Object.fromEntries(changed));
  }

  function showPulled(changes: EventChange[], match: Match | null, players: Player[]) {
    showMatch(match, players);
    if (changes.length === 0) return;
    const { events, history } = state.get();
    const gone = changes.filter(({ after }) => !after).map(changedId);
    setEvents(withChanges(events, changes), { history: gone.reduce(forgotten, history) });
    bindUnboundEvents();
  }

  async function storeLeftovers(neverStored: number) {
    if (!saver || !userId) return;
    try {
      await saver.save();
      takenOver.forget();
      takenOver = NOTHING_CUT_OFF;
      if (neverStored > 0)
        showNotice({ kind: 'success', ...inBothLanguages('syncedLocalEvents', { n: neverStored }) });
      if (!saver.hasUnsaved()) clearOtherEventCaches(matchId);
    } catch (error) {
      console.warn('[MatchContext] sync local→db failed', error);
    }
  }

  return {
    state,
    clock: playback.clock,

    setUserId(id: string | null) {
      userId = id;
    },

    start() {
      isOpen = true;
      const stops = [saver?.start(), playback.start(), sources.state.subscribe(bindUnboundEvents)];
      window.addEventListener('online', reloadAfterOutage);
      stops.push(
        onAnnounced('match-events-replaced', takeReplacedEvents),
        onAnnounced('events-deleted-elsewhere', dropDeletedEvents),
        onAnnounced('zv-data-pulled', () => pulledChanges?.pulled()),
      );
      if (matchId) stops.push(keepOpen(matchId, reloadMatch));
      return () => {
        window.removeEventListener('online', reloadAfterOutage);
        isOpen = false;
        clearTimeout(nextLoad);
        pulledChanges?.pause();
        for (const stop of stops) stop?.();
        cache.catchUp();
        keeper?.close();
      };
    },

    operations: {
      setSelectedPlayerId: (selectedPlayerId: string) => set({ selectedPlayerId }),
      setSelectedTeamId: (selectedTeamId: TeamSide) => set({ selectedTeamId }),
      setEventFilter: (eventFilter: string) => set({ eventFilter }),
      setTeamFilter: (teamFilter: 'all' | TeamSide) => set({ teamFilter }),
      setCurrentTime: playback.setCurrentTime,
      setIsPlaying: playback.setIsPlaying,
      togglePlaying: playback.togglePlaying,
      getCurrentTime,
      getEvents: () => state.get().events,
      getFilteredEvents: () => filterEvents(state.get().events, { ...state.get(), ...sources.state.get() }),
      ...changes,
      ...createMoments(state, sources, playback),
      reloadMatch,

      /** Everything that a closing window would lose is written before the first wait. */
      async flushPersist() {
        if (!matchId || !saver) return;
        if (!cache.catchUp()) console.warn('[MatchContext] event cache not written');
        saver.writeRecord();
        playback.savePosition();
        if (!userId) return;
        await saver.save();
        await saver.confirmDisk();
        if (!saver.hasUnsaved()) clearOtherEventCaches(matchId);
      },
    },
  };
}

export type MatchStore = ReturnType<typeof createMatchStore>;

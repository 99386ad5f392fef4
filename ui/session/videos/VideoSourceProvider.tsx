import { createContext, type ReactNode, useContext, useEffect, useMemo } from 'react';
import { useStore } from '../../core/store';
import { useOwnStore } from '../../core/useOwnStore';
import type { DrawingElement } from '../../drawing/drawingElement';
import { createLiveSlot } from './liveSlot';
import { createSlotChanges } from './slotChanges';
import { createSourceStore, type SourceStatus, type VideoSourceState } from './sourceStore';

export type RetimeDrawing = (id: string, start: number, end: number) => void;

export interface VideoSourceContextValue extends VideoSourceState {
  matchId: string | null;
  /** The active video has to be picked. */
  videoMismatch: boolean;
  expectedVideoName: string | null;
  setVideoDuration: (seconds: number) => void;
  /** The player tells what it has found out about the shown source. */
  setSourceStatus: (status: SourceStatus) => void;

  selectVideo: (id: string | null) => void;
  preferActiveVideo: (id: string | null | undefined) => void;
  /** Shows a picked file at once and finds its slot, or makes one. */
  setVideoFile: (file: File | null) => void;
  addVideo: (file: File, label?: string) => Promise<void>;
  /** False when it failed; the user has then been told. */
  renameVideo: (id: string, label: string) => Promise<boolean>;
  deleteVideoEntry: (id: string) => Promise<boolean>;
  reloadVideos: () => Promise<void>;

  /** The id of the live slot, or null when there is no match or user for one. */
  ensureLiveVideoSession: () => Promise<string | null>;
  clearLiveSource: () => void;
  bindRecordedFileToVideo: (videoId: string, file: File) => Promise<boolean>;
  dropLiveSlot: (videoId: string) => Promise<void>;
  enterLiveReviewMode: (options?: { force?: boolean }) => Promise<boolean>;
  exitLiveReviewMode: () => void;
  refreshLiveReviewSnapshot: () => Promise<boolean>;

  setDrawings: (elements: DrawingElement[], width: number, height: number) => void;
  setTimelineDrawings: (elements: DrawingElement[]) => void;
  updateTimelineDrawingTiming: RetimeDrawing;
  registerTimelineDrawingUpdater: (update: RetimeDrawing | null) => void;
}

function createVideoStore(matchId: string | null) {
  let userId: string | null = null;
  let retimeDrawing: RetimeDrawing | null = null;
  const source = createSourceStore(matchId);
  const { state, set } = source;
  const { describeRecording, openVideos, ...slots } = createSlotChanges(source, () => userId);
  const { recoverRecordings, isOpen, setIsOpen, ...live } = createLiveSlot(
    source,
    describeRecording,
    () => userId,
  );

  return {
    state,
    /** The file of any slot, shown or not. */
    findFile: source.files.find,
    setUserId(id: string | null) {
      userId = id;
    },
    release() {
      setIsOpen(false);
      source.showFile(null);
    },
    async open() {
      setIsOpen(true);
      await openVideos(isOpen);
      await recoverRecordings();
    },
    operations: {
      ...slots,
      ...live,
      selectVideo: source.selectVideo,
      preferActiveVideo(id: string | null | undefined) {
        if (id) source.selectVideo(id);
      },
      setVideoDuration: (videoDuration: number) => set({ videoDuration }),
      setSourceStatus: (sourceStatus: SourceStatus) => set({ sourceStatus }),
      setDrawings: (drawings: DrawingElement[], canvasWidth: number, canvasHeight: number) =>
        set({ drawings, canvasWidth, canvasHeight }),
      setTimelineDrawings: (timelineDrawings: DrawingElement[]) => set({ timelineDrawings }),
      updateTimelineDrawingTiming(id: string, startTime: number, endTime: number) {
        const timelineDrawings = state
          .get()
          .timelineDrawings.map((drawing) =>
            drawing.id === id ? { ...drawing, startTime, endTime } : drawing,
          );
        set({ timelineDrawings });
        retimeDrawing?.(id, startTime, endTime);
      },
      registerTimelineDrawingUpdater(update: RetimeDrawing | null) {
        retimeDrawing = update;
      },
    },
  };
}

export type VideoStore = ReturnType<typeof createVideoStore>;

const VideoSourceContext = createContext<VideoSourceContextValue | null>(null);
const VideoStoreContext = createContext<VideoStore | null>(null);

/** The videos of the open match, and what the player shows of them. */
export function VideoSourceProvider({
  matchId,
  userId,
  children,
}: {
  matchId: string | null;
  userId: string | null;
  children: ReactNode;
}) {
  const sources = useOwnStore(matchId, createVideoStore);
  sources.setUserId(userId);

  useEffect(() => {
    void sources.open();
    return sources.release;
  }, [sources]);

  return (
    <ShownSources sources={sources} matchId={matchId}>
      {children}
    </ShownSources>
  );
}

/** For a match that is only looked at: it has no videos, and reads none. */
export function NoVideoSource({ children }: { children: ReactNode }) {
  const sources = useOwnStore(null, createVideoStore);
  return (
    <ShownSources sources={sources} matchId={null}>
      {children}
    </ShownSources>
  );
}

function ShownSources({
  sources,
  matchId,
  children,
}: {
  sources: VideoStore;
  matchId: string | null;
  children: ReactNode;
}) {
  const state = useStore(sources.state, (now) => now);
  const value = useMemo<VideoSourceContextValue>(() => {
    const active = state.videos.find((video) => video.id === state.activeVideoId);
    return {
      ...state,
      ...sources.operations,
      matchId,
      videoMismatch: state.missing !== null,
      expectedVideoName: active?.fileName ?? null,
    };
  }, [state, sources, matchId]);

  return (
    <VideoStoreContext value={sources}>
      <VideoSourceContext value={value}>{children}</VideoSourceContext>
    </VideoStoreContext>
  );
}

/** The videos as somebody has read them, for what outlives their match. */
export const ShownVideoSource = VideoSourceContext;

export function useVideoSource(): VideoSourceContextValue {
  const value = useContext(VideoSourceContext);
  if (!value) throw new Error('useVideoSource must be used within VideoSourceProvider');
  return value;
}

/** For the other stores of the match, which need the state of this moment, not that of the last drawing. */
export function useVideoStore(): VideoStore {
  const sources = useContext(VideoStoreContext);
  if (!sources) throw new Error('useVideoStore must be used within VideoSourceProvider');
  return sources;
}

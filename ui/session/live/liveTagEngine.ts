/** A finished or partial recording of the live camera. */
export interface LiveRecording {
  file: File | null;
  videoId: string | null;
}

export interface LiveTagEngine {
  subscribe: (listener: () => void) => () => void;
  isActive: () => boolean;
  /** Whole seconds since the session began; 0 when idle. */
  elapsedSeconds: () => number;
  stop: () => Promise<LiveRecording>;
  abort: () => void;
  /** Everything recorded so far; null when there is nothing. */
  snapshotPartialFile: (name?: string) => Promise<File | null>;
}

/** No camera can be recorded yet: the engine is idle, and answers every question so. */
export const liveTagEngine: LiveTagEngine = {
  subscribe: () => () => {},
  isActive: () => false,
  elapsedSeconds: () => 0,
  stop: async () => ({ file: null, videoId: null }),
  abort: () => {},
  snapshotPartialFile: async () => null,
};

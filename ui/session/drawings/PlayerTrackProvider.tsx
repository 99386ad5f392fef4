import { createContext, type ReactNode, useContext } from 'react';

export interface PlayerTrackSegment {
  elementId: string;
  label: string;
  color: string;
  /** Seconds of the video. */
  startT: number;
  endT: number;
}

interface PlayerTrackContextValue {
  segments: PlayerTrackSegment[];
  activeElementId: string | null;
  livePosition: { x: number; y: number } | null;
  isTracking: boolean;
  getSampleAt: (elementId: string, seconds: number) => { x: number; y: number } | null;
  upsertTargetFromDrawing: (...target: unknown[]) => void;
  updateTargetSeed: (...target: unknown[]) => void;
  selectTarget: (...target: unknown[]) => void;
  clearAllTracks: () => void;
  refineAt: (...target: unknown[]) => void;
  stopAutoTrack: () => void;
}

const nothing = () => {};

// Drawings follow players by maps of their own. Stored tracks only travel in project files, so the screens
// that ask for a running track always hear that there is none.
const NO_TRACKS: PlayerTrackContextValue = {
  segments: [],
  activeElementId: null,
  livePosition: null,
  isTracking: false,
  getSampleAt: () => null,
  upsertTargetFromDrawing: nothing,
  updateTargetSeed: nothing,
  selectTarget: nothing,
  clearAllTracks: nothing,
  refineAt: nothing,
  stopAutoTrack: nothing,
};

const PlayerTrackContext = createContext<PlayerTrackContextValue | null>(null);

export function PlayerTrackProvider({
  children,
}: {
  matchId: string | null;
  userId: string | null;
  children: ReactNode;
}) {
  return <PlayerTrackContext value={NO_TRACKS}>{children}</PlayerTrackContext>;
}

export function usePlayerTrack(): PlayerTrackContextValue {
  const value = useContext(PlayerTrackContext);
  if (!value) throw new Error('usePlayerTrack must be used within PlayerTrackProvider');
  return value;
}

import { createContext, useContext } from 'react';
import type { DrawingElement } from '../drawings/drawingElement';
import type { MatchVideo } from './matchVideos';

export type RetimeDrawing = (id: string, start: number, end: number) => void;

export interface VideoSourceContextValue {
  /** The file being shown; null for a path of this machine, the camera, or nothing. */
  videoFile: File | null;
  videoSrc: string | null;
  /** Seconds; the player sets it once the video has loaded. */
  videoDuration: number;
  setVideoDuration: (seconds: number) => void;
  /** The active slot has no playable source: the user must pick `expectedVideoName`. */
  videoMismatch: boolean;
  expectedVideoName: string | null;
  /** The slot that the shown source belongs to, null while the source is being found. */
  sourceVideoId: string | null;

  videos: MatchVideo[];
  activeVideoId: string | null;
  selectVideo: (id: string | null) => void;
  preferActiveVideo: (id: string | null | undefined) => void;
  /** Shows a picked file at once and finds its slot, or makes one. */
  setVideoFile: (file: File | null) => void;
  addVideo: (file: File, label?: string) => Promise<void>;
  renameVideo: (id: string, label: string) => Promise<void>;
  deleteVideoEntry: (id: string) => Promise<void>;
  reloadVideos: () => Promise<void>;

  isLiveSource: boolean;
  /** The id of the live slot, or null when there is no match or user for one. */
  ensureLiveVideoSession: () => Promise<string | null>;
  clearLiveSource: () => void;
  bindRecordedFileToVideo: (videoId: string, file: File) => Promise<boolean>;
  isLiveReviewMode: boolean;
  enterLiveReviewMode: (options?: { force?: boolean }) => Promise<boolean>;
  exitLiveReviewMode: () => void;
  refreshLiveReviewSnapshot: () => Promise<boolean>;

  /** Drawings of the open clip, in pixels of the canvas beside them. */
  drawings: DrawingElement[];
  canvasWidth: number;
  canvasHeight: number;
  setDrawings: (elements: DrawingElement[], width: number, height: number) => void;
  timelineDrawings: DrawingElement[];
  setTimelineDrawings: (elements: DrawingElement[]) => void;
  updateTimelineDrawingTiming: RetimeDrawing;
  registerTimelineDrawingUpdater: (update: RetimeDrawing | null) => void;
}

export const VideoSourceContext = createContext<VideoSourceContextValue | null>(null);

export function useVideoSource(): VideoSourceContextValue {
  const value = useContext(VideoSourceContext);
  if (!value) throw new Error('useVideoSource must be used within VideoSourceProvider');
  return value;
}

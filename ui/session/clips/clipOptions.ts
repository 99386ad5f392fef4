import type { PitchCalibration } from '../../drawing/pitch/pitchCalibration';
import type { EventDrawing } from '../drawings/drawingCopies';
import type { OpenVideos } from './cutClip';

export interface ClipExportOptions {
  videoFile: File;
  /** Where the video can be read when the file is only an empty one in its place. */
  videoSrc?: string;
  startSeconds: number;
  endSeconds: number;
  /** Laid over the pictures. */
  drawings?: ClipDrawings;
  /** On unless `false`. */
  includeAudio?: boolean;
  /** Whoever exports several clips keeps their videos open meanwhile. */
  openVideos?: OpenVideos;
  /** Percent from 0 to 100, which may also fall, and the time left once it is known. */
  onProgress?: (percent: number, etaMs?: number) => void;
  signal?: AbortSignal;
}

/** What is laid over the pictures of a clip. */
export interface ClipDrawings extends EventDrawing {
  /** Turns the distances that drawings show into metres. */
  calibration?: PitchCalibration | null;
  /** How long drawings sketch themselves in that do not say so themselves. */
  revealPauseSec?: number;
  /** The picture stands while they do; on unless `false`. */
  presentationPauses?: boolean;
}

export interface ClipExportResult {
  /** An MP4 file, as far as this browser can make one. */
  blob: Blob;
  /** The match has sound, which could not be brought into the clip. */
  isSilenced: boolean;
}

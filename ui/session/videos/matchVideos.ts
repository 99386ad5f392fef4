import { LIVE_CAMERA_FILE_NAME } from '../../../bridge/deletedVideo';
import type { MatchVideoRow } from '../../core/data/records';

/** A video slot of a match. Events belong to a slot, so the tags of each video stay apart. */
export interface MatchVideo {
  id: string;
  label: string;
  fileName: string | null;
  /** Bytes. */
  fileSize: number | null;
  /** Seconds. */
  duration: number | null;
  signature: string | null;
}

/** Live slots don't count. */
export const MOST_VIDEOS = 2;

export const LIVE_CAMERA_SIGNATURE = 'live:camera-source';

/** What a live slot is called before it has its recording, and what recordings are called by themselves. */
export const isLiveName = (fileName: string | null) =>
  fileName === LIVE_CAMERA_FILE_NAME || /^live-tag-/i.test(fileName ?? '');

/** The slot of the live camera, before and after its recording is bound. It never counts as a video file. */
export function isLiveVideoEntry(video: Pick<MatchVideo, 'signature' | 'fileName'> | null | undefined) {
  return Boolean(video && (video.signature === LIVE_CAMERA_SIGNATURE || isLiveName(video.fileName)));
}

/** A live slot takes any file as its recording, but only as its first: a recording may exist nowhere else. */
export const awaitsRecording = (video: MatchVideo) =>
  isLiveVideoEntry(video) && (!video.fileName || video.fileName === LIVE_CAMERA_FILE_NAME);

export const matchVideoFromRow = (row: MatchVideoRow): MatchVideo => ({
  id: String(row.id),
  label: row.label || 'Video',
  fileName: row.file_name || null,
  fileSize: row.file_size == null ? null : Number(row.file_size),
  duration: row.duration == null ? null : Number(row.duration),
  signature: row.signature || null,
});

const COLUMNS: { [Field in keyof MatchVideo]: keyof MatchVideoRow } = {
  id: 'id',
  label: 'label',
  fileName: 'file_name',
  fileSize: 'file_size',
  duration: 'duration',
  signature: 'signature',
};

/** The columns of these fields, or of a whole video. */
export const rowFromMatchVideo = (fields: Partial<MatchVideo>): Partial<MatchVideoRow> =>
  Object.fromEntries(
    Object.entries(fields).map(([field, value]) => [COLUMNS[field as keyof MatchVideo], value]),
  );

export const ordinaryVideos = (videos: MatchVideo[]) => videos.filter((video) => !isLiveVideoEntry(video));

export const withVideo = (videos: MatchVideo[], id: string, change: Partial<MatchVideo>): MatchVideo[] =>
  videos.map((video) => (video.id === id ? { ...video, ...change } : video));

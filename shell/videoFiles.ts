import { statSync } from 'node:fs';
import { extname, normalize } from 'node:path';
import { VIDEO_TYPES } from '../bridge/fileTypes';

export const VIDEO_EXTENSIONS = Object.keys(VIDEO_TYPES);

export const videoType = (path: string) => VIDEO_TYPES[extname(path).toLowerCase()];

export const isVideoFile = (path: string): boolean => videoType(path) !== undefined;

export const videoUrl = (path: string): string => `zv-video://${encodeURIComponent(path)}`;

/** The playable address of a file, or null when there is no such video. */
export const resolveVideo = (path: unknown): string | null =>
  typeof path === 'string' && isVideoFile(path) && statSync(path, { throwIfNoEntry: false })?.isFile()
    ? videoUrl(path)
    : null;

/** The file behind the written form of a video address, from which the scheme is already gone. */
export function videoPath(encoded: string): string {
  const path = decodeURIComponent(encoded);
  // A Windows path may have been written after three slashes.
  return normalize(/^\/[a-z]:[\\/]/i.test(path) ? path.slice(1) : path);
}

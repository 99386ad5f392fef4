import { scaledPicture } from '../../core/files/scaledPicture';

/** A picture for a button: boards are stored and sent whole with every change. */
export const smallPicture = (file: File): Promise<string> =>
  scaledPicture(file, { longestSide: 256, type: 'image/webp', quality: 0.9 });

import { type SaveResult, saveFileToDevice } from '../../core/files/saveToDevice';

/** Offers a recording, whole or so far, for a place of the user's own. */
export const saveRecording = (file: File): Promise<SaveResult> =>
  saveFileToDevice(file, file.name, {
    mimeType: file.type || 'video/webm',
    extensions: ['.webm', '.mp4'],
  });

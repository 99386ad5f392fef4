import { type SaveResult, saveFileToDevice } from '../../core/files/saveToDevice';

const offered = new WeakMap<File, Promise<SaveResult>>();

/** Offers a recording, whole or so far, for a place of the user's own. Asked twice for the same one, it offers it once. */
export function saveRecording(file: File): Promise<SaveResult> {
  const saving =
    offered.get(file) ??
    saveFileToDevice(file, file.name, {
      mimeType: file.type || 'video/webm',
      extensions: ['.webm', '.mp4'],
    });
  offered.set(file, saving);
  return saving;
}

import { deviceRecords } from '../../core/page/deviceRecords';
import { askForLastingStorage } from '../../core/page/lastingStorage';
import { deleteRecording, deleteRecordingsOfMatch, loadRecording } from '../live/recordingParts';

interface StoredVideo {
  file: Blob;
  name: string;
  type: string;
  savedAt: number;
}

const transact = deviceRecords('zv-match-videos', 'files');

const keyOf = (matchId: string, videoId: string) => `${matchId}:${videoId}`;

export async function storeMatchVideoFile(matchId: string, videoId: string, file: File): Promise<void> {
  void askForLastingStorage();
  const record: StoredVideo = { file, name: file.name, type: file.type, savedAt: Date.now() };
  await transact('readwrite', (files) => files.put(record, keyOf(matchId, videoId)));
}

/** Null when nothing is stored, and on any failure. */
export async function loadMatchVideoFile(matchId: string, videoId: string): Promise<File | null> {
  try {
    const record = await transact<StoredVideo | undefined>('readonly', (files) =>
      files.get(keyOf(matchId, videoId)),
    );
    // A live recording stays in the pieces in which it came.
    if (!record) return await loadRecording({ matchId, videoId });
    if (record.file instanceof File) return record.file;
    return new File([record.file], record.name || 'match.mp4', { type: record.type || 'video/mp4' });
  } catch {
    return null;
  }
}

export async function deleteMatchVideoFile(matchId: string, videoId: string): Promise<void> {
  try {
    await transact('readwrite', (files) => files.delete(keyOf(matchId, videoId)));
    await deleteRecording({ matchId, videoId });
  } catch {
    // What can't be opened holds nothing that could be played.
  }
}

/** Everything that the match has stored here; the videos' own files elsewhere on the disk stay. */
export async function deleteMatchVideoFiles(matchId: string): Promise<void> {
  try {
    await transact('readwrite', (files) =>
      files.delete(IDBKeyRange.bound(keyOf(matchId, ''), keyOf(matchId, '\uffff'))),
    );
    await deleteRecordingsOfMatch(matchId);
  } catch {
    // As above.
  }
}

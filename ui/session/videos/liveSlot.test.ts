import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import * as saveToDevice from '../../core/files/saveToDevice';
import { beginRecording, finishRecording, storePart } from '../live/recordingParts';
import { createLiveSlot } from './liveSlot';
import { LIVE_CAMERA_SIGNATURE, matchVideoFromRow } from './matchVideos';
import { createSourceStore } from './sourceStore';

const live = (id: string) =>
  matchVideoFromRow({
    id,
    match_id: 'm1',
    user_id: 'u1',
    label: 'Live Camera',
    file_name: 'LIVE_CAMERA',
    file_size: 0,
    duration: null,
    signature: LIVE_CAMERA_SIGNATURE,
  });

test('recordings that were cut off are offered as files once, after all are in their slots', async () => {
  const source = createSourceStore('m1');
  source.set({ videos: ['cut', 'whole', 'late'].map(live) });
  for (const { id } of source.state.get().videos) {
    await beginRecording({ matchId: 'm1', videoId: id }, 'video/mp4');
    const piece = { bytes: new Blob([id.repeat(500)]), offset: 0, keys: [], endMs: 0 };
    await storePart({ matchId: 'm1', videoId: id }, 0, piece);
  }
  await finishRecording({ matchId: 'm1', videoId: 'whole' }, 'live-tag-whole.mp4');

  const done: string[] = [];
  vi.spyOn(saveToDevice, 'saveFileToDevice').mockImplementation(async (_, name = '') => {
    done.push(name.replace(/-\d+\.\w+$/, ''));
    return 'cancelled';
  });
  const describe = async ({ id }: { id: string }) => void done.push(id);
  const { recoverRecordings } = createLiveSlot(source, describe, () => 'u1');
  await recoverRecordings();
  await recoverRecordings();
  expect(done).toEqual(['cut', 'late', 'live-tag-cut', 'live-tag-late']);
  expect(await source.files.find('cut')).toMatchObject({ file: { size: 1500 } });
});

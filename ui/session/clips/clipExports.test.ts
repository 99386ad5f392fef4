/*
 * Runs real exports against a fake match and checks three things: the files that reach the saver,
 * the notices the user gets, and the state of the store. Saver and toasts write into two shared
 * lists, which are emptied before each test. The video comes from disk, so the tests depend on
 * that file and on the encoders of the environment.
 */
import { openAsBlob } from 'node:fs';
import { toast } from 'sonner';
import { beforeEach, expect, test, vi } from 'vitest';
import type { BulkSaver } from '../../core/files/saveToDevice';
import type { VideoStore } from '../videos/VideoSourceProvider';
import { createClipExports } from './clipExports';
import type { ClipToExport } from './exportClips';

/** Ten minutes, and a file that is no video. */
const match = new File([await openAsBlob('e2e/match.webm')], 'match.webm', { type: 'video/webm' });
const broken = new File(['no video'], 'broken.mp4');
/**
 * There is no entry for 'lost', so looking it up gives undefined and `findFile` answers that the
 * file has moved.
 */
const files: Record<string, File | undefined> = { match, broken };

/**
 * Each clip lasts 8 seconds. A start of 700 lies behind the end of the ten-minute video, which is
 * how a clip without content is made.
 */
const clip = (fileName: string, videoId = 'match', start = 10): ClipToExport => ({
  videoId,
  start,
  end: start + 8,
  label: `Pass ${fileName}`,
  fileName,
});

function openMatch() {
  const videos = ['match', 'broken', 'lost'].map((id) => ({ id, label: `Video ${id}` }));
  const state = { videos, activeVideoId: 'lost', sourceVideoId: null, videoFile: null, videoSrc: null };
  // Only the parts of the store that these tests need are built, hence the cast below.
  const sources = {
    state: { get: () => state },
    findFile: async (id: string) => (files[id] ? { file: files[id] } : { missing: 'moved' }),
  };
  return createClipExports(sources as unknown as VideoStore);
}

/**
 * One entry per written file, such as “01.webm true”, where true means more than 100 bytes.
 */
const saved: string[] = [];
const notices: string[] = [];
const folder: BulkSaver = {
  folderLabel: 'Clips',
  async save(data, name) {
    saved.push(`${name} ${data.size > 100}`);
    return 'saved';
  },
};
/**
 * The ending is a text and not a function, so each failed clip gets its own notice, followed by
 * one about the whole.
 */
const job = { title: { en: '', ar: '' }, ending: { en: 'Clip export failed', ar: '' }, saver: folder };

beforeEach(() => {
  saved.length = 0;
  notices.length = 0;
  for (const method of ['warn', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => {});
  for (const kind of ['success', 'info', 'warning', 'error'] as const) {
    vi.spyOn(toast, kind).mockImplementation((text, options) => {
      const said = [kind, text, options?.description].filter(Boolean).join(': ');
      // Strips the invisible Unicode direction isolates, so that the expected texts can be written
      // plainly.
      notices.push(said.replace(/[\u2066-\u2069]/g, ''));
      return '';
    });
  }
});

test('clips whose video is missing, broken or over are named, and the others are written', async () => {
  const clips = [clip('01'), clip('02', 'lost'), clip('03', 'broken'), clip('04', 'match', 700), clip('05')];
  const drawings = { elements: [], canvasWidth: 1920, canvasHeight: 1080 };
  // A second lost clip shows that equal reasons are put together in the summary. The broken video
  // with drawings fails with another message than the one without.
  clips.push(clip('06', 'lost'), { ...clip('07', 'broken'), drawings });
  await openMatch().run({ ...job, clips });
  // This environment has no encoder for MP4 files.
  expect(saved).toEqual(['01.webm true', '05.webm true']);
  // Failures are told in clip order, as they happen, and the summary comes last. Five of seven
  // clips fail, which leaves 2/7.
  expect(notices).toEqual([
    'error: Video file for “Video lost” is not loaded',
    expect.stringMatching(/^error: Failed to export clip 3: The export engine could not start/),
    'error: Failed to export clip 4: Exported clip is empty. Check the start/end times.',
    'error: Video file for “Video lost” is not loaded',
    'error: Failed to export clip 7: The video cannot be read',
    expect.stringMatching(
      /^error: Exported 2\/7 clips: Failed: Pass 02, Pass 06 \(Video file.*Failed: Pass 03 \(.*Failed: Pass 04 \(/,
    ),
  ]);
});

test('a cancelled export keeps what is written, and says so', async () => {
  const exports = openMatch();
  const saver: BulkSaver = {
    ...folder,
    async save(data, name) {
      // One file is saved at this point, so the cancel falls into the saving of the second clip.
      // That file is still written, and the third clip is not.
      if (saved.length === 1) exports.cancel();
      return folder.save(data, name);
    },
  };
  await exports.run({ ...job, saver, clips: [clip('01'), clip('02'), clip('03')] });
  expect(saved).toEqual(['01.webm true', '02.webm true']);
  expect(notices).toEqual(['info: Export cancelled']);
  // The store is empty again, which also takes the card away and ends the busy state.
  expect(exports.state.get()).toBeNull();
});

test.each([
  ['ENOSPC', 'There is no room left on the disk'],
  ['ENOENT', 'The chosen folder is not there any more'],
  ['EACCES', 'Nothing can be written into the chosen folder'],
])('%s stops the export, which says why; a cancelled dialog only skips its clip', async (code, reason) => {
  // One answer for each save: the first clip is written, the second skipped, the third throws. The
  // fourth clip must not ask at all.
  const answers = ['saved', 'cancelled', Object.assign(new Error(`${code}: open`), { code })];
  const saver: BulkSaver = {
    folderLabel: null,
    async save() {
      const answer = answers.shift();
      if (answer instanceof Error) throw answer;
      return answer as 'saved';
    },
  };
  await openMatch().run({ ...job, saver, clips: ['01', '02', '03', '04'].map((name) => clip(name)) });
  expect(answers).toEqual([]);
  // A single notice: neither the skipped clip nor the one that hit the error gets its own.
  expect(notices).toEqual([`error: Clip export failed · Exported 1/4 clips: ${reason}`]);
});

test('a new export ends the one before, and the bar never moves back', async () => {
  const exports = openMatch();
  const percents: number[] = [];
  // An empty store is recorded as -1, which marks the borders between exports.
  exports.state.subscribe(() => percents.push(exports.state.get()?.percent ?? -1));
  const first = exports.run({ ...job, clips: [clip('01'), clip('02')] });
  // The second run starts before the first has finished, so its opening `cancel` aborts the first
  // one.
  await Promise.all([first, exports.run({ ...job, clips: [clip('03'), clip('04')] })]);
  expect(saved).toEqual(['03.webm true', '04.webm true']);
  expect(notices).toEqual(['info: Export cancelled', 'success: Exported 2/2 clips']);
  // Starting the search at the last but one entry skips the closing -1. From 0, -1, 0, 50, 100, -1
  // it finds index 1, and the slice keeps 0, 50, 100.
  const second = percents.slice(percents.lastIndexOf(-1, -2) + 1, -1);
  expect(second).toEqual(second.toSorted((a, b) => a - b));
  // Without enough reports, the sorted order would prove little.
  expect(second.length).toBeGreaterThan(4);
});

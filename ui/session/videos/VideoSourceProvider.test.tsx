// @vitest-environment happy-dom
import { createHash } from 'node:crypto';
import { act, cleanup, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { toast } from 'sonner';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { deletedVideosKey } from '../../../bridge/deletedVideo';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { liveTagEngine } from '../live/liveTagEngine';
import { createFakeMatchData, type FakeMatchData } from '../testMatchData';
import { useVideoSource, VideoSourceProvider } from './VideoSourceProvider';

let data: FakeMatchData;
const kept = new Map<string, File>();
let isDiskFull = false;
let probed = Promise.resolve(60);

replaceDataAdapter(() => data.adapter);
vi.mock('./probeVideoDuration', () => ({ probeVideoDuration: () => probed }));
vi.mock('./videoStorage', () => ({
  storeMatchVideoFile: async (match: string, video: string, file: File) => {
    if (isDiskFull) throw new Error('full');
    kept.set(`${match}:${video}`, file);
  },
  loadMatchVideoFile: async (match: string, video: string) => kept.get(`${match}:${video}`) ?? null,
  deleteMatchVideoFile: async (match: string, video: string) => void kept.delete(`${match}:${video}`),
}));

const file = (name: string, text = name) => new File([text], name, { type: 'video/mp4' });
const row = (id: string, more: object = {}) => ({
  id,
  match_id: 'm1',
  label: id,
  file_name: `${id}.mp4`,
  file_size: `${id}.mp4`.length,
  signature: null,
  ...more,
});

async function open({ userId = 'u1' as string | null } = {}) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <VideoSourceProvider matchId="m1" userId={userId}>
      {children}
    </VideoSourceProvider>
  );
  const { result, unmount } = renderHook(useVideoSource, { wrapper });
  // All edges answer at once, so what was begun is done by the next turn of the event loop.
  const settle = () => act(() => new Promise((resolve) => setTimeout(resolve)));
  await settle();
  return {
    now: () => result.current,
    async do(change: (source: typeof result.current) => unknown) {
      await act(async () => void (await change(result.current)));
      await settle();
    },
    labels: () => result.current.videos.map(({ label }) => label),
    close: unmount,
  };
}

beforeEach(() => {
  localStorage.clear();
  kept.clear();
  isDiskFull = false;
  probed = Promise.resolve(60);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The real one answers from another thread, on a busy machine as late as in the next test.
  vi.spyOn(crypto.subtle, 'digest').mockImplementation(
    async (_, bytes) =>
      Uint8Array.from(
        createHash('sha256')
          .update(new Uint8Array(bytes as ArrayBuffer))
          .digest(),
      ).buffer,
  );
  data = createFakeMatchData({
    match_videos: [row('second', { created_at: '2026-01-02' }), row('first', { created_at: '2026-01-01' })],
  });
});
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  Reflect.deleteProperty(window, 'zvDesktop');
});

test('a file picked while the slots can’t be read finds its own once they can, and makes no second one', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  data.faults.onRead = () => {
    throw new Error('no line');
  };
  const page = await open();
  await page.do((source) => source.setVideoFile(file('second.mp4')));
  expect(page.now()).toMatchObject({ videos: [], videoFile: { name: 'second.mp4' } });
  data.faults.onRead = () => {};
  await act(() => vi.advanceTimersByTimeAsync(5100));
  expect(page.labels()).toEqual(['first', 'second']);
  expect(page.now().activeVideoId).toBe('second');
});

test('a slot without its file asks for it, and plays it from then on', async () => {
  const page = await open();
  expect(page.labels()).toEqual(['first', 'second']);
  expect(page.now()).toMatchObject({ activeVideoId: 'first', videoMismatch: true, videoSrc: null });
  expect(page.now().expectedVideoName).toBe('first.mp4');

  await page.do((source) => source.setVideoFile(file('second.mp4')));
  expect(page.now()).toMatchObject({
    activeVideoId: 'second',
    sourceVideoId: 'second',
    videoMismatch: false,
  });
  page.close();

  const next = await open();
  await next.do((source) => source.selectVideo('second'));
  expect(next.now().videoFile?.name).toBe('second.mp4');
});

test('a file chosen before the slots are known still finds its own', async () => {
  let answer = () => {};
  data.faults.afterRead = new Promise<void>((resolve) => {
    answer = resolve;
  });
  const page = await open();
  await page.do((source) => source.setVideoFile(file('second.mp4')));
  expect(page.now()).toMatchObject({ videoFile: { name: 'second.mp4' }, sourceVideoId: null });
  await page.do(answer);
  expect(page.labels()).toEqual(['first', 'second']);
  expect(page.now().sourceVideoId).toBe('second');
});

test.each([
  { name: 'with slots', clear: false, mismatch: true },
  { name: 'without a slot', clear: true, mismatch: false },
])('a match $name opens until its slots are known', async ({ clear, mismatch }) => {
  let answer = () => {};
  data.faults.afterRead = new Promise<void>((resolve) => {
    answer = resolve;
  });
  if (clear) data.table('match_videos').clear();
  const page = await open();
  expect(page.now().isOpening).toBe(true);
  await page.do(answer);
  expect(page.now()).toMatchObject({ isOpening: false, videoMismatch: mismatch });
});

test('a new video is in the match before its long file has been read', async () => {
  probed = new Promise(() => {});
  const page = await open();
  await page.do((source) => source.setVideoFile(file('third.mp4', 'the third film')));
  page.close();
  expect((await open()).labels()).toContain('Video 3');
});

test('a file that is picked twice in a hurry becomes one video', async () => {
  data.table('match_videos').clear();
  const page = await open();
  data.faults.beforeWrite = new Promise((resolve) => setTimeout(resolve, 100));
  await page.do((source) => source.setVideoFile(file('new.mp4')));
  await page.do((source) => source.setVideoFile(file('new.mp4')));
  await page.do(() => data.faults.beforeWrite);
  expect([page.labels(), data.table('match_videos').size]).toEqual([['Video 1'], 1]);
});

test('a full disk costs the file only after the session', async () => {
  isDiskFull = true;
  const page = await open();
  await page.do((source) => source.setVideoFile(file('second.mp4')));
  await page.do((source) => source.selectVideo('first'));
  expect(page.now().videoMismatch).toBe(true);
  await page.do((source) => source.selectVideo('second'));
  expect(page.now()).toMatchObject({ videoMismatch: false, sourceVideoId: 'second' });
});

test('two videos a match; the live camera does not count, and a picked file is never refused', async () => {
  const error = vi.spyOn(toast, 'error');
  const live = row('live', { signature: 'live:camera-source', created_at: '2026-01-03' });
  data.table('match_videos').set('live', live as never);
  const page = await open();
  await page.do((source) => source.addVideo(file('third.mp4', 'the third film')));
  expect(error).toHaveBeenCalledWith('Maximum 2 videos per match', expect.anything());
  await page.do((source) => source.setVideoFile(file('third.mp4', 'the third film')));
  expect(page.labels().at(-1)).toBe('Video 4');
  expect(page.now().sourceVideoId).toBe(page.now().videos.at(-1)?.id);
});

test('a video that was removed and comes back has its old id, and with it its tags, and its old place', async () => {
  const page = await open();
  await page.do((source) => source.deleteVideoEntry('first'));
  expect(page.now().activeVideoId).toBe('second');
  await page.do((source) => source.addVideo(file('first.mp4')));
  expect(page.now().activeVideoId).toBe('first');
  expect(page.labels()).toEqual(['first', 'second']);
  page.close();
  expect((await open()).labels()).toEqual(['first', 'second']);
});

test('a delete that fails leaves the slot and its file', async () => {
  kept.set('m1:first', file('first.mp4'));
  data.faults.onWrite = () => {
    throw new Error('Failed to fetch');
  };
  const error = vi.spyOn(toast, 'error');
  const page = await open();
  await page.do(async (source) => expect(await source.deleteVideoEntry('first')).toBe(false));
  expect(error).toHaveBeenCalled();
  expect(page.labels()).toEqual(['first', 'second']);
  expect(kept.has('m1:first')).toBe(true);
});

test('inside the shell a video plays from its own place, as long as it is the one that lies there', async () => {
  const disk: Record<string, string> = { 'first.mp4': 'the match' };
  const textAt = (address: string) => disk[address.split('/').at(-1) ?? ''];
  Object.assign(window, {
    zvDesktop: {
      isDesktop: true,
      filePath: async (picked: File) => `/videos/${picked.name}`,
      db: { all: async (_sql: string, [id]: string[]) => [data.table('match_videos').get(id!)] },
      fs: { resolveVideo: async (path: string) => (textAt(path) ? `zv-video://${path}` : null) },
    },
  });
  vi.stubGlobal('fetch', async (address: string, { headers }: RequestInit) => {
    const text = textAt(address) ?? '';
    const [from, to] = String((headers as { Range?: string } | undefined)?.Range ?? '').match(/\d+/g) ?? [];
    return new Response(from ? text.slice(Number(from), Number(to) + 1) : null, {
      headers: { 'Content-Length': `${text.length}` },
    });
  });
  data.table('match_videos').clear();
  const page = await open();
  await page.do((source) => source.setVideoFile(file('first.mp4', 'the match')));
  expect(kept.size).toBe(0);
  expect(page.now().videoSrc).toBe('zv-video:///videos/first.mp4');
  page.close();

  const reopen = async () => {
    const page = await open();
    await vi.waitFor(() => expect(page.now().isOpening).toBe(false));
    const { videoSrc, missing } = page.now();
    page.close();
    return [Boolean(videoSrc), missing];
  };
  expect(await reopen()).toEqual([true, null]);
  disk['first.mp4'] = 'the other match';
  expect(await reopen()).toEqual([false, 'replaced']);
  disk['first.mp4'] = 'THE MATCH';
  expect(await reopen()).toEqual([false, 'replaced']);
  delete disk['first.mp4'];
  expect(await reopen()).toEqual([false, 'moved']);
  vi.unstubAllGlobals();
});

test('a converted file takes the place of the one that never played', async () => {
  const success = vi.spyOn(toast, 'success');
  data.table('match_videos').clear();
  probed = Promise.resolve(0);
  const page = await open();
  await page.do((source) => source.setVideoFile(file('first.mts')));
  await page.do((source) => source.setSourceStatus('unplayable'));
  const { activeVideoId } = page.now();
  expect([page.labels(), success.mock.calls]).toEqual([['Video 1'], []]);

  probed = Promise.resolve(60);
  await page.do((source) => source.setVideoFile(file('first.mp4')));
  await page.do((source) => source.setSourceStatus('plays'));
  expect(page.now()).toMatchObject({ activeVideoId, expectedVideoName: 'first.mp4' });
  expect(page.labels()).toEqual(['Video 1']);
  expect(success).toHaveBeenLastCalledWith('“Video 1” plays the new file', expect.anything());
});

test('no two videos get the same label, and one that comes back keeps its own', async () => {
  data.table('match_videos').clear();
  const page = await open();
  for (const name of ['a.mp4', 'b.mp4']) await page.do((source) => source.addVideo(file(name)));
  await page.do((source) => source.deleteVideoEntry(source.videos[0]!.id));
  await page.do((source) => source.addVideo(file('c.mp4')));
  expect(page.labels()).toEqual(['Video 2', 'Video 3']);
  await page.do((source) => source.deleteVideoEntry(source.videos[1]!.id));
  await page.do((source) => source.addVideo(file('a.mp4')));
  expect(page.labels()).toEqual(['Video 2', 'Video 1']);
});

test('each live session has a slot of its own, whose recording plays when the camera is left', async () => {
  const page = await open();
  let ids: (string | null)[] = [];
  await page.do(async (source) => {
    ids = [await source.ensureLiveVideoSession(), await source.ensureLiveVideoSession()];
  });
  expect(ids[0]).toBe(ids[1]);
  expect(page.now()).toMatchObject({ isLiveSource: true, videoSrc: null, videoMismatch: false });

  await page.do((source) => source.bindRecordedFileToVideo(ids[0]!, file('live-tag-1.webm')));
  expect(page.now()).toMatchObject({ isLiveSource: false, sourceVideoId: ids[0], videoDuration: 60 });
  expect(page.labels().at(-1)).toBe('Live Recording');

  await page.do(async (source) => {
    ids = [ids[0]!, await source.ensureLiveVideoSession()];
  });
  expect(ids[1]).not.toBe(ids[0]);
  await page.do((source) => source.bindRecordedFileToVideo(ids[1]!, file('live-tag-2.webm')));
  expect(page.labels().slice(-2)).toEqual(['Live Recording', 'Live Recording 2']);
});

test('a video that is added while the camera records takes its place on the screen', async () => {
  data.table('match_videos').delete('second');
  const page = await open();
  await page.do(async (source) => void (await source.ensureLiveVideoSession()));
  await page.do((source) => source.addVideo(file('other.mp4')));
  const { activeVideoId } = page.now();
  expect(page.labels().at(-1)).toBe('Video 3');
  // Its tags would get the time of the camera otherwise.
  expect(page.now()).toMatchObject({ isLiveSource: false, sourceVideoId: activeVideoId });
});

test('no camera records for a match that is closed', async () => {
  const page = await open();
  const { ensureLiveVideoSession } = page.now();
  let id: string | null = null;
  await page.do(async () => {
    id = await ensureLiveVideoSession();
  });
  vi.spyOn(liveTagEngine, 'getVideoId').mockReturnValue(id);
  const leave = vi.spyOn(liveTagEngine, 'leave').mockResolvedValue();
  page.close();
  expect(leave).toHaveBeenCalledOnce();
  // One that opens only now.
  expect(await ensureLiveVideoSession()).toBeNull();
});

test('a live session that has left nothing gives its place back', async () => {
  const page = await open();
  let id: string | null = null;
  await page.do((source) => source.selectVideo('second'));
  await page.do(async (source) => {
    id = await source.ensureLiveVideoSession();
  });
  await page.do((source) => source.dropLiveSlot(id!));
  expect(page.now()).toMatchObject({ activeVideoId: 'second', isLiveSource: false });
  expect(page.labels()).toEqual(['first', 'second']);
  expect(data.table('match_videos').has(id!)).toBe(false);
});

test('a look back that comes late pulls nobody away from the camera', async () => {
  const page = await open();
  let give: (file: File | null) => void = () => {};
  vi.spyOn(liveTagEngine, 'isActive').mockReturnValue(true);
  vi.spyOn(liveTagEngine, 'snapshotPartialFile').mockImplementation(
    () => new Promise((resolve) => (give = resolve)),
  );
  await page.do(async (source) => {
    const id = await source.ensureLiveVideoSession();
    vi.spyOn(liveTagEngine, 'getVideoId').mockReturnValue(id);
  });

  const answers: boolean[] = [];
  const look = () =>
    page.do((source) => void source.enterLiveReviewMode().then((answer) => answers.push(answer)));
  await look();
  await page.do((source) => source.exitLiveReviewMode());
  await page.do(() => give(file('late.webm')));
  expect(page.now()).toMatchObject({ isLiveReviewMode: false, videoSrc: null });

  // Two that ask at once see the same.
  await look();
  await look();
  await page.do(() => give(file('now.webm')));
  expect(page.now()).toMatchObject({ isLiveReviewMode: true, videoFile: { name: 'now.webm' } });
  expect(answers).toEqual([false, true, true]);
});

test('a file whose slot another computer has deleted gets the old slot and place, and with it its events', async () => {
  const deleted = {
    id: 'old',
    label: 'Camera 2',
    signature: null,
    fileName: 'old.mp4',
    fileSize: 7,
    createdAt: Date.parse('2026-01-01'),
  };
  const settings: Record<string, string> = { [deletedVideosKey('m1')]: JSON.stringify([deleted]) };
  const all = async (_sql: string, [key = '']: string[]) => (settings[key] ? [{ value: settings[key] }] : []);
  Object.assign(window, { zvDesktop: { isDesktop: true, db: { all } } });
  data.table('match_videos').delete('first');
  const page = await open();
  await page.do((source) => source.setVideoFile(file('old.mp4')));
  expect(page.now().activeVideoId).toBe('old');
  expect(page.labels()).toEqual(['Camera 2', 'second']);
});

test('films chosen for events whose videos were deleted before this computer knew them take one slot each', async () => {
  const event = (id: string, video_id: string, match_id = 'm1') => ({ id, match_id, video_id });
  data = createFakeMatchData({
    match_videos: [row('elsewhere', { match_id: 'm2' })],
    match_events: [
      event('a', 'elsewhere'),
      event('b', 'lost'),
      event('c', 'lost too'),
      event('d', 'x', 'm2'),
    ],
  });
  const page = await open();
  const ids = () => page.now().videos.map(({ id }) => id);
  await page.do((source) => source.setVideoFile(file('1st half.mp4')));
  await page.do((source) => source.addVideo(file('2nd half.mp4')));
  expect(ids()).toEqual(['lost', 'lost too']);
  // Who removes a film himself knows that another one is not it.
  await page.do((source) => source.deleteVideoEntry('lost'));
  await page.do((source) => source.addVideo(file('other.mp4')));
  expect(ids()).not.toContain('lost');
  expect(data.table('match_videos').get('elsewhere')?.match_id).toBe('m2');
});

test.each([
  { tags: 1, film: 'a wrong film', takes: false },
  { tags: 30, film: 'a half', takes: true },
])(
  'the next film takes the $tags tags of $film that was removed elsewhere: $takes',
  async ({ tags, takes }) => {
    const event = (id: string, video_id: string, created_at: number) => ({
      id,
      match_id: 'm1',
      video_id,
      created_at,
    });
    data = createFakeMatchData({
      match_videos: [row('right', { created_at: 5000 })],
      match_events: [
        ...Array.from({ length: tags }, (_, index) => event(`a${index}`, 'removed', 1000 + index)),
        event('b', 'right', 9000),
      ],
    });
    const page = await open();
    await page.do((source) => source.addVideo(file('2nd half.mp4')));
    expect(page.now().videos).toHaveLength(2);
    expect(page.now().videos.some(({ id }) => id === 'removed')).toBe(takes);
  },
);

test('a film is added also where its events name a slot that belongs to somebody else', async () => {
  data = createFakeMatchData({ match_events: [{ id: 'a', match_id: 'm1', video_id: 'foreign' }] });
  data.faults.onWrite = (_, [written]) => {
    if (written?.id === 'foreign') throw Object.assign(new Error('row-level security'), { code: '42501' });
  };
  const page = await open();
  await page.do((source) => source.setVideoFile(file('film.mp4')));
  expect(page.labels()).toHaveLength(1);
  expect(page.now().videos[0]?.id).not.toBe('foreign');
});

test('a slot that another computer has deleted comes back whole when it is renamed here', async () => {
  const page = await open();
  data.table('match_videos').delete('second');
  await page.do((source) => source.renameVideo('second', 'Tactical camera'));
  expect(data.table('match_videos').get('second')).toMatchObject({
    match_id: 'm1',
    user_id: 'u1',
    label: 'Tactical camera',
    file_name: 'second.mp4',
  });
  await page.do((source) => source.renameVideo('first', 'Main camera'));
  expect(data.requests.map(({ write }) => write)).toEqual(['upsert', 'update']);
});

/*
 * Drives the live recording engine with a fake recorder that hands out consecutive slices of a
 * WebM file, and with an IndexedDB in memory, so that pieces pass through the engine's own reader
 * and storage. The tests push sessions through stop, leave, abort, failure and a change of camera,
 * then look at the resulting file and at the engine's state. The engine creates its recorder
 * itself, so the tests steer it through the static fields of the fake. There is one engine for all
 * tests, which is why each must leave it without a session.
 */
import 'fake-indexeddb/auto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { wait } from '../../core/wait';
import { liveTagEngine } from './liveTagEngine';
import { cutOffRecordings, hasRecording } from './recordingParts';

const recorded = new Uint8Array(readFileSync(join(import.meta.dirname, 'withoutSound.webm')));
const MATCH = { matchId: 'm1' };

/** The browser's recorder, which gives a piece whenever it is asked. */
class FakeRecorder extends EventTarget {
  /**
   * Accepting WebM alone makes the engine choose a WebM type and therefore read the pieces with
   * its WebM reader, not store them as they come.
   */
  static isTypeSupported = (type: string) => type.startsWith('video/webm');
  static last: FakeRecorder;
  static isBroken = false;
  /**
   * Size of the next piece. With 0 the engine drops the empty piece, but the event still fires and
   * wakes whoever waits for it.
   */
  pieceBytes = 5000;
  state = 'inactive';
  ondataavailable?: (event: { data: Blob }) => void;
  onstop?: () => void;
  private given = 0;

  constructor() {
    super();
    if (FakeRecorder.isBroken) throw new Error('No encoder');
    FakeRecorder.last = this;
  }
  start() {
    this.state = 'recording';
    queueMicrotask(() => this.dispatchEvent(new Event('start')));
  }
  /**
   * Answers within the call itself, so a listener has to be added before asking. The engine does
   * so, and its handler has queued the piece for writing by the time the event fires.
   */
  requestData() {
    const data = new Blob([recorded.slice(this.given, this.given + this.pieceBytes)]);
    this.given += data.size;
    this.ondataavailable?.({ data });
    this.dispatchEvent(new Event('dataavailable'));
  }
  /**
   * The last piece comes before the stop is reported, as with a real recorder. The engine has let
   * go of the recorder by then, so `onstop` does not count as a lost camera.
   */
  stop() {
    this.state = 'inactive';
    this.requestData();
    this.onstop?.();
    this.dispatchEvent(new Event('stop'));
  }
}

function camera() {
  const track = Object.assign(new EventTarget(), { stop: vi.fn() });
  const stream = { getTracks: () => [track], getVideoTracks: () => [track] } as unknown as MediaStream;
  return { track, stream };
}

beforeEach(() => {
  vi.stubGlobal('MediaRecorder', FakeRecorder);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  FakeRecorder.isBroken = false;
});
afterEach(async () => {
  // Comes before the globals are restored, and does nothing when the test has already ended its
  // session.
  await liveTagEngine.abort();
  vi.unstubAllGlobals();
});

test('a session records until it is stopped, and can be looked at meanwhile', async () => {
  const { stream, track } = camera();
  await liveTagEngine.start({ stream, ...MATCH, videoId: 'whole', audio: false });
  const early = await liveTagEngine.snapshotPartialFile('early.webm');
  const later = await liveTagEngine.snapshotPartialFile('later.webm');
  expect(later!.size).toBeGreaterThan(early!.size);
  const [{ file, videoId }, again] = await Promise.all([liveTagEngine.stop(), liveTagEngine.stop()]);
  // As when the match is left in the middle of the stop.
  expect(again.file).toBe(file);
  expect(file).toMatchObject({
    name: expect.stringMatching(/^live-tag-whole-\d+\.webm$/),
    type: 'video/webm',
  });
  // Stopping asks for one more piece, and the recorder gives another as it ends, so the file
  // outgrows the last snapshot.
  expect(file!.size).toBeGreaterThan(later!.size);
  expect([videoId, liveTagEngine.isActive(), liveTagEngine.elapsedSeconds()]).toEqual(['whole', false, 0]);
  expect(track.stop).toHaveBeenCalled();
});

test('a thrown away recording leaves nothing, one that was only left is found again', async () => {
  for (const videoId of ['aborted', 'left']) {
    await liveTagEngine.start({ stream: camera().stream, ...MATCH, videoId, audio: false });
    // Makes sure that a piece is stored; otherwise there would be nothing to throw away or to find
    // again.
    await liveTagEngine.snapshotPartialFile();
    await (videoId === 'left' ? liveTagEngine.leave() : liveTagEngine.abort());
  }
  expect(await hasRecording({ ...MATCH, videoId: 'aborted' })).toBe(false);
  // Only contained, not equal: the recording stopped in the test before is still stored under the
  // same match.
  expect(await cutOffRecordings('m1')).toContain('left');
});

test.each([
  { what: 'the camera is unplugged', reason: 'camera' },
  { what: 'the disk is full', reason: 'disk' },
  { what: 'there is no encoder', reason: 'recorder' },
])('when $what the session goes on without recording, and a camera takes it up again', async ({ reason }) => {
  FakeRecorder.isBroken = reason === 'recorder';
  const { stream, track } = camera();
  await liveTagEngine.start({ stream, ...MATCH, videoId: reason, audio: false });
  if (reason === 'camera') track.dispatchEvent(new Event('ended'));
  if (reason === 'disk') {
    // Only one write fails. The engine then stops the recorder and ignores its last piece, and
    // later writes work again for the new camera.
    vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(() => {
      throw new DOMException('No room', 'QuotaExceededError');
    });
    await liveTagEngine.snapshotPartialFile();
  }
  expect(liveTagEngine.failure()).toMatchObject({ reason });
  expect([liveTagEngine.isActive(), liveTagEngine.isRecording()]).toEqual([true, false]);

  // The constructor has to work again before the next line, as each new camera gets a new
  // recorder.
  FakeRecorder.isBroken = false;
  await liveTagEngine.replaceStream(camera().stream, false);
  expect([liveTagEngine.failure(), liveTagEngine.isRecording()]).toEqual([null, true]);
  expect((await liveTagEngine.stop()).file?.size).toBeGreaterThan(1000);
});

test('a camera that comes too late is let go', async () => {
  const { stream, track } = camera();
  // No session is running, so the engine must stop the stream it was handed before it throws;
  // nobody else would.
  await expect(liveTagEngine.replaceStream(stream, false)).rejects.toThrow('Live Tag is not active');
  expect(track.stop).toHaveBeenCalled();
});

test('a look back right after the start waits for the first pictures, and the recording loses nothing', async () => {
  await liveTagEngine.start({ ...MATCH, videoId: 'v1', stream: camera().stream, audio: false });
  // Nothing while the encoder starts, then a piece that ends within the header.
  FakeRecorder.last.pieceBytes = 0;
  const look = liveTagEngine.snapshotPartialFile();
  // The snapshot has made its single request already and got an empty piece. The 100 bytes end
  // within the header, so the reader keeps them and nothing is stored; the 5000 complete it, and
  // the first part can be written.
  for (const pieceBytes of [100, 5000]) {
    await wait(20);
    FakeRecorder.last.pieceBytes = pieceBytes;
    FakeRecorder.last.requestData();
  }
  const early = await look;
  const { file } = await liveTagEngine.stop();
  expect(file!.size).toBeGreaterThan(early!.size);
  // Both files must open with the recording's own first bytes, which shows that the piece cut off
  // within the header was not lost.
  for (const whole of [early, file]) {
    const start = new Uint8Array(await whole!.slice(0, 4).arrayBuffer());
    expect([...start]).toEqual([...recorded.slice(0, 4)]);
  }
});

test('a look back gives nothing when the camera is lost before its first picture', async () => {
  const { stream, track } = camera();
  await liveTagEngine.start({ ...MATCH, videoId: 'v2', stream, audio: false });
  FakeRecorder.last.pieceBytes = 100;
  const early = liveTagEngine.snapshotPartialFile();
  // The recorder's last piece is then empty, so the header never becomes whole. With the recorder
  // gone the snapshot returns at once and does not wait out its 8 seconds.
  FakeRecorder.last.pieceBytes = 0;
  track.dispatchEvent(new Event('ended'));
  expect(await early).toBeNull();
});

test('a recorder that is stopped while its encoder starts gives its first pictures before', async () => {
  await liveTagEngine.start({ ...MATCH, videoId: 'v3', stream: camera().stream, audio: false });
  const recorder = FakeRecorder.last;
  recorder.pieceBytes = 0;
  const stopping = liveTagEngine.stop();
  await wait(20);
  // The engine got an empty piece and holds the stop back, to ask again after 200 ms. A recorder
  // stopped now would throw away what its encoder has not yet delivered.
  expect(recorder.state).toBe('recording');
  recorder.pieceBytes = 5000;
  recorder.requestData();
  expect((await stopping).file?.size).toBeGreaterThan(5000);
});

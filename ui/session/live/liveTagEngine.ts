import { errorMessage } from '../../core/texts/errors';
import { wait } from '../../core/wait';
import { firstPictureMs } from './firstPicture';
import { stopStream } from './openCamera';
import {
  beginRecording,
  deleteRecording,
  loadRecording,
  type RecordingPlace,
  storePart,
} from './recordingParts';
import { createWebmReader, type WebmPart } from './webmParts';

/** A finished recording. Its pieces stay where they are until `bindRecordedFileToVideo` gives them to their slot. */
interface LiveRecording {
  file: File | null;
  videoId: string | null;
}

/** Why a recording has ended by itself. The session goes on without it. */
export interface RecordingFailure {
  reason: 'camera' | 'disk' | 'recorder';
  /** When, in seconds of the session. */
  seconds: number;
  message?: string;
}

interface Session extends Partial<RecordingPlace> {
  stream: MediaStream;
  recorder: MediaRecorder | null;
  /** Unix time. */
  startedAt: number;
  /** On the page's own clock, at which the recording's 0 lies. */
  zeroMs: number;
  hasZero: boolean;
  type: string;
  reader: ReturnType<typeof createWebmReader> | null;
  parts: number;
  bytes: number;
  /** How far the recording reaches. */
  endMs: number;
  /** Pieces are written one after the other. */
  writing: Promise<void>;
  failure: RecordingFailure | null;
  ending?: Promise<LiveRecording>;
}

export interface StartOptions extends Partial<RecordingPlace> {
  stream: MediaStream;
  audio: boolean;
}

const VIDEO_BITS_PER_SECOND = 1_800_000;
const PIECE_MS = 1500;
const LONGEST_STOP_MS = 3500;
const LONGEST_SWITCH_MS = 2000;
const LONGEST_REQUEST_MS = 1000;
/** An encoder gives nothing for a second or two after its start, on a busy computer for several. */
const LONGEST_FIRST_PIECE_MS = 8000;
/** What an encoder may still hold when it is stopped: it gives that at the end. */
const HELD_BACK_MS = 500;
const ASK_AGAIN_MS = 200;

const WITH_AUDIO = ['video/webm;codecs=vp9,opus', 'video/webm;codecs=vp8,opus'];
const TYPES = ['video/webm;codecs=vp9', 'video/webm;codecs=vp8', 'video/webm', 'video/mp4'];

export function pickRecorderMimeType({ audio }: { audio: boolean }): string | undefined {
  if (typeof MediaRecorder === 'undefined') return undefined;
  return [...(audio ? WITH_AUDIO : []), ...TYPES].find((type) => {
    try {
      return MediaRecorder.isTypeSupported(type);
    } catch {
      return false;
    }
  });
}

const once = (target: EventTarget, event: string) =>
  new Promise<void>((resolve) => target.addEventListener(event, () => resolve(), { once: true }));

/**
 * The one recorder of the application: it stands outside every screen, so that the recording survives when views change.
 * Each piece goes to the disk as it arrives.
 */
function createLiveTagEngine() {
  const listeners = new Set<() => void>();
  let session: Session | null = null;
  let containerType = 'video/webm';

  function notify() {
    for (const listener of [...listeners]) {
      try {
        listener();
      } catch {
        // The recording is worth more than whoever shows it.
      }
    }
  }

  const seconds = (of: Session) => Math.max(0, (performance.now() - of.zeroMs) / 1000);

  const placeOf = ({ matchId, videoId }: Session): RecordingPlace => ({
    matchId: matchId ?? 'session',
    videoId: videoId ?? 'session',
  });

  function fail(of: Session, reason: RecordingFailure['reason'], message?: string) {
    if (of.failure || of !== session) return;
    of.failure = { reason, seconds: seconds(of), message };
    console.warn('[liveTagEngine] recording ended', reason, message);
    const { recorder } = of;
    of.recorder = null;
    if (recorder && recorder.state !== 'inactive') recorder.stop();
    notify();
  }

  async function storePiece(of: Session, piece: Blob) {
    if (of.failure?.reason === 'disk') return;
    try {
      const { reader } = of;
      const read: WebmPart | null = reader ? reader.push(new Uint8Array(await piece.arrayBuffer())) : null;
      // The reader keeps what has come of the header: without the whole of it nothing would ever play.
      if (reader && !reader.header()) return;
      if (of.parts === 0) await beginRecording(placeOf(of), of.type);
      await storePart(placeOf(of), of.parts, {
        bytes: read ? new Blob([read.bytes]) : piece,
        header: of.parts === 0 ? reader?.header() : undefined,
        offset: read?.offset ?? 0,
        keys: read?.keys ?? [],
        endMs: read?.endMs ?? 0,
      });
      of.parts += 1;
      of.bytes += piece.size;
      of.endMs = read?.endMs ?? Number.POSITIVE_INFINITY;
    } catch (error) {
      fail(of, 'disk', errorMessage(error));
    }
  }

  /** A session without a recorder still shows the camera and keeps the time. */
  function record(of: Session, audio: boolean) {
    const { stream } = of;
    try {
      const mimeType = pickRecorderMimeType({ audio });
      if (mimeType) containerType = mimeType.replace(/;.*/, '') || 'video/webm';
      const recorder = new MediaRecorder(stream, { mimeType, videoBitsPerSecond: VIDEO_BITS_PER_SECOND });
      of.recorder = recorder;
      of.failure = null;
      if (of.parts === 0) {
        of.type = containerType;
        of.reader = containerType.includes('webm') ? createWebmReader() : null;
      }
      recorder.ondataavailable = ({ data }) => {
        if (data.size > 0) of.writing = of.writing.then(() => storePiece(of, data));
      };
      const isCurrent = () => of.recorder === recorder;
      recorder.onerror = (event) => isCurrent() && fail(of, 'recorder', errorMessage(event.error));
      recorder.onstop = () => isCurrent() && fail(of, 'camera');
      // With sound the recorder would go on without a picture.
      for (const track of stream.getVideoTracks()) {
        track.addEventListener('ended', () => isCurrent() && fail(of, 'camera'));
      }
      // The recording begins with the next picture of the camera. The "start" event comes once the encoder stands,
      // up to a second later.
      const startMs = performance.now();
      const beginsAtMs = firstPictureMs(stream).then((pictureMs) => Math.max(startMs, pictureMs ?? startMs));
      recorder.start(PIECE_MS);
      if (of.hasZero) {
        of.writing = of.writing.then(async () => of.reader?.nextCamera((await beginsAtMs) - of.zeroMs));
      } else {
        of.zeroMs = startMs;
        of.writing = of.writing.then(async () => {
          of.zeroMs = await beginsAtMs;
        });
      }
      of.hasZero = true;
    } catch (error) {
      console.warn('[liveTagEngine] recorder failed', error);
      fail(of, 'recorder', errorMessage(error));
    }
  }

  /** A recorder throws away what waits for a busy encoder when it stops; after its start that can be everything. */
  async function catchUp(of: Session, recorder: MediaRecorder, limitMs: number) {
    const now = performance.now();
    const neededMs = now - of.zeroMs - HELD_BACK_MS;
    while (recorder.state === 'recording') {
      const arrived = once(recorder, 'dataavailable');
      recorder.requestData();
      await Promise.race([arrived, wait(limitMs)]);
      await of.writing;
      const hasAll = of.parts > 0 && of.endMs >= neededMs;
      if (hasAll || of.failure || performance.now() > now + limitMs) return;
      await wait(ASK_AGAIN_MS);
    }
  }

  /** Completes when its last piece is stored. */
  async function stopRecorder(of: Session, limitMs: number) {
    const { recorder } = of;
    of.recorder = null;
    if (recorder && recorder.state !== 'inactive') {
      const stopped = once(recorder, 'stop');
      try {
        await catchUp(of, recorder, limitMs);
        // It ends by itself with its camera.
        if (recorder.state === 'recording') recorder.stop();
        await Promise.race([stopped, wait(limitMs)]);
      } catch (error) {
        console.warn('[liveTagEngine] recorder did not stop', error);
      }
    }
    await of.writing;
  }

  function close(of: Session) {
    stopStream(of.stream);
    if (session === of) session = null;
    notify();
  }

  async function end(ended: Session): Promise<LiveRecording> {
    await stopRecorder(ended, LONGEST_STOP_MS);
    const videoId = ended.videoId ?? null;
    try {
      const file = ended.parts > 0 ? await loadRecording(placeOf(ended), nameOf(videoId ?? 'session')) : null;
      return { file, videoId };
    } finally {
      close(ended);
    }
  }

  function nameOf(prefix: string) {
    return `live-tag-${prefix}-${Date.now()}.${containerType.includes('mp4') ? 'mp4' : 'webm'}`;
  }

  const isRecording = () => session?.recorder?.state === 'recording';

  return {
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    isActive: () => session !== null,
    isRecording,
    /** Set when the recording has ended by itself, until it goes on or the session ends. */
    failure: () => session?.failure ?? null,
    /** Whole seconds since the session began; 0 when idle. */
    elapsedSeconds: () => (session ? Math.floor(seconds(session)) : 0),
    /** The place in the recording of what is seen now, for a press that must meet its moment. */
    exactSeconds: () => (session ? seconds(session) : 0),
    getStream: () => session?.stream ?? null,
    getVideoId: () => session?.videoId ?? null,
    getStartedAt: () => session?.startedAt ?? 0,
    getBufferedBytes: () => session?.bytes ?? 0,
    getChunkCount: () => session?.parts ?? 0,

    async start({ stream, matchId, videoId, audio }: StartOptions): Promise<void> {
      await abort();
      const begun: Session = {
        stream,
        matchId,
        videoId,
        recorder: null,
        startedAt: Date.now(),
        zeroMs: performance.now(),
        hasZero: false,
        type: containerType,
        reader: null,
        parts: 0,
        bytes: 0,
        endMs: 0,
        writing: Promise.resolve(),
        failure: null,
      };
      session = begun;
      record(begun, audio);
      notify();
    },

    abort,

    async stop(): Promise<LiveRecording> {
      const ended = session;
      if (!ended) return { file: null, videoId: null };
      // The user may leave the match in the middle of the stop: both get the same recording.
      ended.ending ??= end(ended);
      return ended.ending;
    },

    /** Lets go of the camera. What is stored stays, and is recovered when the match opens again. */
    async leave(): Promise<void> {
      const left = session;
      if (!left) return;
      await stopRecorder(left, LONGEST_SWITCH_MS);
      close(left);
    },

    /** Everything recorded so far, from the beginning; null when there is nothing. */
    async snapshotPartialFile(name?: string): Promise<File | null> {
      const running = session;
      if (!running) return null;
      const giveUpAt = performance.now() + LONGEST_FIRST_PIECE_MS;
      for (let isAsked = false; ; isAsked = true) {
        const { recorder } = running;
        if (recorder?.state === 'recording') {
          const arrived = once(recorder, 'dataavailable');
          // Once is enough: right after the start the answer is empty, and the pieces that then come by themselves hold
          // more than a single picture.
          if (!isAsked) recorder.requestData();
          await Promise.race([arrived, wait(LONGEST_REQUEST_MS)]);
        }
        await running.writing;
        const file =
          running.parts > 0 ? await loadRecording(placeOf(running), name ?? nameOf('partial')) : null;
        if (file || running.recorder?.state !== 'recording' || performance.now() > giveUpAt) return file;
      }
    },

    /** The same session on another camera, or on one that is there again. */
    async replaceStream(stream: MediaStream, audio: boolean): Promise<void> {
      const running = session;
      if (!running) {
        stopStream(stream);
        throw new Error('Live Tag is not active');
      }
      await stopRecorder(running, LONGEST_SWITCH_MS);
      stopStream(running.stream);
      running.stream = stream;
      record(running, audio);
      notify();
    },

    attach(element: HTMLVideoElement | null) {
      if (!element || !session || element.srcObject === session.stream) return;
      element.srcObject = session.stream;
      element.muted = true;
      element.play().catch(() => {});
    },
    detach(element: HTMLVideoElement | null) {
      if (element?.srcObject) element.srcObject = null;
    },
  };

  /** Ends the session and throws its recording away. */
  async function abort(): Promise<void> {
    const aborted = session;
    if (!aborted) return;
    close(aborted);
    await stopRecorder(aborted, LONGEST_SWITCH_MS);
    if (aborted.parts > 0) await deleteRecording(placeOf(aborted)).catch(() => {});
  }
}

export const liveTagEngine = createLiveTagEngine();

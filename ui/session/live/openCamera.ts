import { wait } from '../../core/wait';
import { type CameraDevice, dedupeCameraList } from './cameraList';

export type Resolution = 'auto' | '720p' | '1080p';

interface CameraWish {
  deviceId?: string | null;
  /** The side of the device, where no camera is chosen. */
  facingMode?: string;
  resolution?: Resolution;
  audio: boolean;
}

interface Probe {
  devices: CameraDevice[];
  /** For `cameraAdvice`. */
  errorCode?: string;
  errorMessage?: string;
}

const REQUEST = 'getUserMedia';
const PROBE_MS = 10_000;
const OPEN_MS = 8000;
const LIST_EVERY_MS = 5000;

/** Missing where the page is not served securely. */
const media = () =>
  typeof navigator === 'undefined' ? undefined : (navigator.mediaDevices as MediaDevices | undefined);

export const canOpenCameras = () => Boolean(media()?.getUserMedia);

export const stopStream = (stream: MediaStream) => {
  for (const track of stream.getTracks()) track.stop();
};

export async function withTimeout<Result>(
  operation: Promise<Result>,
  ms: number,
  label: string,
): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(`${label} timed out after ${ms}ms`)), ms);
  });
  try {
    return await Promise.race([operation, tooLate]);
  } finally {
    clearTimeout(timer);
  }
}

async function requestStream(constraints: MediaStreamConstraints, ms: number): Promise<MediaStream> {
  const request = media()!.getUserMedia(constraints);
  try {
    return await withTimeout(request, ms, REQUEST);
  } catch (error) {
    // The user may still answer: then the camera's light must not stay on.
    request.then(stopStream, () => {});
    throw error;
  }
}

export async function listVideoInputDevices(): Promise<MediaDeviceInfo[]> {
  const devices = await media()?.enumerateDevices();
  return devices?.filter(({ kind }) => kind === 'videoinput') ?? [];
}

const listNow = async () => dedupeCameraList(await listVideoInputDevices());

/** The name of a platform's error; of any other failure whether it took too long. */
export function cameraErrorCode(error: unknown): string {
  if (error instanceof DOMException) return error.name;
  return /timed out/i.test(String((error as Error | null)?.message)) ? 'TimeoutError' : 'Error';
}

/** Opens a camera for a moment: browsers then ask the user, and tell the names of all. */
export async function probeCameras(): Promise<Probe> {
  if (!canOpenCameras()) {
    return {
      devices: [],
      errorCode: 'unsupported',
      errorMessage: 'This browser does not expose camera APIs (needs HTTPS).',
    };
  }
  try {
    stopStream(await requestStream({ video: true, audio: false }, PROBE_MS));
  } catch (error) {
    return {
      devices: await listNow().catch(() => []),
      errorCode: cameraErrorCode(error),
      errorMessage: (error as Error | null)?.message ?? String(error),
    };
  }
  // A camera that has just been closed can be missing for a moment.
  await wait(200);
  const devices = await listNow();
  if (devices.length > 0) return { devices };
  await wait(400);
  return { devices: await listNow() };
}

/** Opens a camera only where its name is hidden otherwise. */
export async function listCameras(): Promise<CameraDevice[]> {
  if (!media()?.enumerateDevices) return [];
  const known = await listVideoInputDevices();
  const hasNames = known.length > 0 && known.every(({ label }) => label);
  if (hasNames || !canOpenCameras()) return dedupeCameraList(known);
  return (await probeCameras()).devices;
}

/** Tells which cameras there are, now and whenever that changes. It opens none: one of them may be recording. */
export function watchCameras(onList: (devices: CameraDevice[]) => void): () => void {
  const devices = media();
  if (!devices?.enumerateDevices) {
    onList([]);
    return () => {};
  }
  let isWatching = true;
  const report = async () => {
    const list = await listNow().catch(() => []);
    if (isWatching) onList(list);
  };
  void report();
  const timer = setInterval(report, LIST_EVERY_MS);
  devices.addEventListener('devicechange', report);
  return () => {
    isWatching = false;
    clearInterval(timer);
    devices.removeEventListener('devicechange', report);
  };
}

const SIZES: Record<Resolution, MediaTrackConstraints> = {
  auto: { width: { ideal: 1920, max: 1920 }, height: { ideal: 1080, max: 1080 } },
  '720p': { width: { ideal: 1280 }, height: { ideal: 720 } },
  '1080p': { width: { ideal: 1920 }, height: { ideal: 1080 } },
};

/**
 * The wishes from the fullest to the least. A browser that gets the device as "ideal" opens the first camera whichever
 * was chosen, and one that gets no size opens it at 640 × 480.
 */
function requests({ deviceId, facingMode, resolution = 'auto' }: CameraWish): MediaTrackConstraints[] {
  const size = SIZES[resolution];
  const device = deviceId && { deviceId: { exact: deviceId } };
  const side = facingMode && { facingMode: { ideal: facingMode } };
  return [
    ...(device ? [{ ...device, ...size }, device] : []),
    ...(side ? [{ ...side, ...size }, side] : [size]),
  ];
}

/** Fails with the last failure when no camera opens at all. */
export async function openCameraStream(wish: CameraWish): Promise<MediaStream> {
  if (!canOpenCameras()) throw new Error(`${REQUEST} is not available`);
  let failure: unknown;
  for (const video of [...requests(wish), true]) {
    try {
      return await requestStream({ video, audio: wish.audio }, OPEN_MS);
    } catch (error) {
      failure = error;
      // A user who has said no is not asked four more times.
      if (cameraErrorCode(error) === 'NotAllowedError') break;
    }
  }
  throw (failure as Error | null)?.message ? failure : new Error('Could not open camera');
}

/** The camera that really runs, which may be another than the chosen one. */
export const cameraOfStream = (stream: MediaStream | null) =>
  stream?.getVideoTracks()[0]?.getSettings().deviceId ?? null;

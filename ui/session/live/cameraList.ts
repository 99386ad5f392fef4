import { readStored, removeStored, writeStored } from '../../core/page/storage';

export interface CameraDevice {
  deviceId: string;
  label: string;
  groupId?: string;
}

const STORAGE_KEY = 'zv_live_tag_last_camera_v1';

/** Each group counts once. An analyst's own camera is rarely the one over the laptop's screen. */
const SCORES: readonly [points: number, words: RegExp][] = [
  [
    100,
    /droidcam|iriun|epoccam|ivcam|camo|reincubate|many.?cam|obs.?virtual|virtual.?cam|snap.?camera|nvidia.?broadcast|xsplit|ndicamera|phone.?cam/,
  ],
  [40, /usb|external|logitech|elgato|capture|cam.?link/],
  [25, /back|rear|environment|world|wide|source\s*[123]/],
  [-20, /integrated|facetime|front|user|iris|hd.?webcam|laptop|built.?in/],
];

export const cameraLabelScore = (label: string): number =>
  SCORES.reduce((score, [points, words]) => (words.test(label.toLowerCase()) ? score + points : score), 0);

/** The likeliest camera first. Browsers hide names and ids until the user has allowed a camera. */
export function dedupeCameraList(devices: readonly CameraDevice[]): CameraDevice[] {
  const cameras = new Map<string, CameraDevice>();
  for (const [index, { deviceId, label, groupId }] of devices.entries()) {
    if (!deviceId || cameras.has(deviceId)) continue;
    cameras.set(deviceId, { deviceId, label: label.trim() || `Camera ${index + 1}`, groupId });
  }
  return [...cameras.values()].sort((a, b) => cameraLabelScore(b.label) - cameraLabelScore(a.label));
}

export function rememberCamera(deviceId: string | null): void {
  if (deviceId) writeStored(STORAGE_KEY, deviceId);
  else removeStored(STORAGE_KEY);
}

export const readLastCamera = () => readStored(STORAGE_KEY);

/** The present choice as long as it is there, else the one of last time, else the likeliest. */
export function chooseCameraId(devices: readonly CameraDevice[], current: string | null): string | null {
  const has = (id: string | null) => devices.some(({ deviceId }) => deviceId === id);
  if (has(current)) return current;
  const last = readLastCamera();
  if (has(last)) return last;
  return dedupeCameraList(devices)[0]?.deviceId ?? null;
}

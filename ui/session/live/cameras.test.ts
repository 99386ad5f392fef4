// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { type CameraDevice, chooseCameraId, dedupeCameraList, rememberCamera } from './cameraList';
import { seedDefaultSquad } from './defaultSquad';
import { type LiveTagBootConfig, saveLiveTagBootConfig, takeLiveTagBootConfig } from './liveTagBoot';
import { openCameraStream, watchCameras } from './openCamera';

const camera = (deviceId: string, label: string): CameraDevice => ({ deviceId, label });
const CAMERAS = [
  camera('built-in', 'Integrated Webcam'),
  camera('usb', 'USB Capture HDMI'),
  camera('phone', 'DroidCam Source 3'),
  camera('obs', 'OBS Virtual Camera'),
];

beforeEach(() => localStorage.clear());

test('an analyst’s own cameras come before the built-in one', () => {
  // The scores add up over the groups, but a group counts once: "DroidCam Source 3" has 100 + 25 =
  // 125, "OBS Virtual Camera" 100, "USB Capture HDMI" 40 although two of its words match, and
  // "Integrated Webcam" -20.
  expect(dedupeCameraList(CAMERAS).map(({ deviceId }) => deviceId)).toEqual([
    'phone',
    'obs',
    'usb',
    'built-in',
  ]);
  // The first has no id and is skipped, the third repeats an id and loses to the earlier one. The
  // blank label that is left is numbered by its place in the incoming list, index 1, hence "Camera
  // 2" although it is the only one.
  const hidden = [camera('', ''), camera('a', ''), camera('a', 'Again')];
  expect(dedupeCameraList(hidden).map(({ label }) => label)).toEqual(['Camera 2']);
});

test('the chosen camera stays, then the one of last time, then the likeliest', () => {
  expect(chooseCameraId(CAMERAS, null)).toBe('phone');
  rememberCamera('usb');
  // 'gone' is not in the list, so the remembered 'usb' is taken, ahead of 'phone' with its higher
  // score.
  expect(chooseCameraId(CAMERAS, 'gone')).toBe('usb');
  expect(chooseCameraId(CAMERAS, 'built-in')).toBe('built-in');
  // The remembered 'usb' is not among these devices, so the choice falls through to the best of
  // what is there.
  expect(chooseCameraId(CAMERAS.slice(0, 1), null)).toBe('built-in');
  expect(chooseCameraId([], 'usb')).toBeNull();
});

/**
 * While this stands in, `navigator` has nothing but `mediaDevices`. It is an EventTarget so that
 * listeners can be added to it as to the real one.
 */
function stubMedia(getUserMedia: (constraints: MediaStreamConstraints) => Promise<MediaStream>) {
  const media = Object.assign(new EventTarget(), {
    getUserMedia: vi.fn(getUserMedia),
    enumerateDevices: vi.fn(),
  });
  vi.stubGlobal('navigator', { mediaDevices: media });
  return media;
}

test('a camera is asked for by its own name and in full size first, and whoever says no is asked once', async () => {
  const wish = { deviceId: 'usb', facingMode: 'environment', audio: false };
  // Every request fails as busy, which drives the opening through all its fallbacks down to the
  // last.
  const busy = stubMedia(() => Promise.reject(new DOMException('in use', 'NotReadableError')));
  await expect(openCameraStream(wish)).rejects.toThrow('in use');
  const asked = busy.getUserMedia.mock.calls.map(([{ video }]) => video as MediaTrackConstraints | true);
  expect(asked[0]).toMatchObject({ deviceId: { exact: 'usb' }, width: { ideal: 1920 } });
  // `toEqual` proves that the wish for a size is gone here; `toMatchObject` would let it pass. A
  // camera that cannot meet the size is thus still tried by its id before another one is.
  expect(asked[1]).toEqual({ deviceId: { exact: 'usb' } });
  expect(asked[2]).toMatchObject({ facingMode: { ideal: 'environment' }, width: { ideal: 1920 } });
  // The last resort is any camera at all. Looking from the end leaves open how many steps lie
  // between.
  expect(asked.at(-1)).toBe(true);

  const refused = stubMedia(() => Promise.reject(new DOMException('no', 'NotAllowedError')));
  await expect(openCameraStream(wish)).rejects.toThrow('no');
  expect(refused.getUserMedia).toHaveBeenCalledTimes(1);
});

test('a camera that answers too late is closed, and the list is watched without opening one', async () => {
  vi.useFakeTimers();
  const stop = vi.fn();
  const late = { getTracks: () => [{ stop }] } as unknown as MediaStream;
  // Holds the resolvers of the pending requests, so that the streams arrive only when the test
  // lets them.
  const answers: ((stream: MediaStream) => void)[] = [];
  const media = stubMedia(() => new Promise((resolve) => answers.push(resolve)));
  // The catch is attached at once: the promise rejects while the clock is being advanced, before
  // anything awaits it.
  const opened = openCameraStream({ audio: false }).catch((error) => error.message);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await opened).toBe('getUserMedia timed out after 8000ms');
  for (const answer of answers) answer(late);
  await vi.advanceTimersByTimeAsync(0);
  // Every stream that arrives after its caller has given up must be stopped, or the camera would
  // stay on with nobody holding it. The count follows the number of requests, however many were
  // made.
  expect(stop).toHaveBeenCalledTimes(answers.length);

  media.getUserMedia.mockClear();
  media.enumerateDevices.mockResolvedValue([{ kind: 'videoinput', ...CAMERAS[0] }]);
  const lists: number[] = [];
  const stopWatching = watchCameras((devices) => lists.push(devices.length));
  await vi.advanceTimersByTimeAsync(11_000);
  stopWatching();
  await vi.advanceTimersByTimeAsync(11_000);
  // Three lists come within the first 11 seconds; the 11 seconds after `stopWatching` add none.
  expect(lists).toEqual([1, 1, 1]);
  expect(media.getUserMedia).not.toHaveBeenCalled();
  vi.useRealTimers();
});

test('a live match gets players to tag with, unless it has some', async () => {
  const rows: object[] = [];
  const squad = (players: number) => ({
    matchId: 'm1',
    userId: 'u1',
    homeTeam: 'Very Long Club Name FC',
    awayTeam: ' ',
    sport: 'handball',
    newId: () => 'id',
    insertMany: async (_table: string, added: object[]) => void rows.push(...added),
    countPlayers: async () => players,
  });
  // With players present nothing is inserted, so the rows are still empty below.
  expect(await seedDefaultSquad(squad(3))).toBe(false);
  expect(rows).toEqual([]);
  expect(await seedDefaultSquad(squad(0))).toBe(true);
  expect(rows).toHaveLength(14);
  // The club's name is cut to 12 characters, "Very Long Cl", before the number is added. The away
  // name is only a space and falls back to "Away". Seven positions for each team make 14 rows,
  // home first.
  expect(rows[0]).toMatchObject({ team: 'home', name: 'Very Long Cl 1', number: 1, position: 'GK' });
  expect(rows[13]).toMatchObject({ team: 'away', name: 'Away 7', number: 7, position: 'P' });
});

test('a match takes the plan that was left for it, once', () => {
  saveLiveTagBootConfig({ matchId: 'm1' } as LiveTagBootConfig);
  // Asking for another match must leave the plan in place, or the right match would find nothing
  // on the next line.
  expect(takeLiveTagBootConfig('m2')).toBeNull();
  expect(takeLiveTagBootConfig('m1')).toMatchObject({ matchId: 'm1' });
  expect(takeLiveTagBootConfig('m1')).toBeNull();
});

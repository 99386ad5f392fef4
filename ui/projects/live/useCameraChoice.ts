/*
 * Keeps the list of cameras, the chosen one and the advice shown while a camera is asked for.
 * Lists come in two ways, from a probe (check) and from the watcher, and both end in take, which
 * also settles the choice. When the question opens, a probe runs by itself only if the permission
 * is already granted; otherwise the user starts it through refresh. Closing the question stops the
 * watcher and makes the result of that automatic probe unwanted.
 */
import { useEffect, useRef, useState } from 'react';
import { isDesktop } from '../../core/page/desktop';
import type { InBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { cameraAdvice } from '../../session/live/cameraAdvice';
import { type CameraDevice, chooseCameraId } from '../../session/live/cameraList';
import { probeCameras, watchCameras } from '../../session/live/openCamera';

/** The application's own window has allowed the camera already. */
const firstHint = (): InBothLanguages | null =>
  isDesktop() ? null : { en: 'Press “Refresh” to allow the camera.', ar: 'اضغط «تحديث» للسماح بالكاميرا.' };

const isAllowed = async () => {
  const status = await navigator.permissions.query({ name: 'camera' as PermissionName });
  return status.state === 'granted';
};

/** The cameras to choose from while the user is asked for one. */
export function useCameraChoice(isAsked: boolean) {
  const [cameras, setCameras] = useState<CameraDevice[]>([]);
  const [deviceId, setDeviceId] = useState<string | null>(null);
  const [isChecking, setIsChecking] = useState(false);
  const [advice, setAdvice] = useState<InBothLanguages | null>(null);
  // A ref, because the watcher's callback belongs to the render that started the effect and would
  // go on seeing that render's cameras.
  const hasCameras = useRef(false);

  function take(devices: CameraDevice[]) {
    hasCameras.current = devices.length > 0;
    setCameras(devices);
    // The updater form hands chooseCameraId the choice of this moment, even when the user picked a
    // camera while the probe was running.
    setDeviceId((current) => chooseCameraId(devices, current));
  }

  // isWanted is asked again after the await, since the question may have closed meanwhile. Without
  // an argument the result is taken in any case.
  async function check(isWanted = () => true) {
    setIsChecking(true);
    setAdvice(null);
    try {
      const { devices, errorCode } = await probeCameras();
      if (!isWanted()) return;
      take(devices);
      if (errorCode) setAdvice(cameraAdvice(errorCode));
      else if (devices.length === 0) setAdvice(cameraAdvice('NotFoundError'));
      else {
        const n = devices.length;
        showNotice({ kind: 'success', en: `Found ${n} camera(s)`, ar: `تم العثور على ${n} كاميرا` });
      }
    } catch (error) {
      if (!isWanted()) return;
      console.warn('[LiveTag] enumerate cameras', error);
      showNotice({ kind: 'error', en: 'Could not list cameras', ar: 'تعذّر قراءة قائمة الكاميرات' });
      take([]);
      setAdvice(cameraAdvice(undefined));
    } finally {
      // An unwanted probe must not switch off the busy mark of a later one; the effect's cleanup
      // has reset it already.
      if (isWanted()) setIsChecking(false);
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: each time the question is asked, and only then
  useEffect(() => {
    if (!isAsked) return;
    let isWanted = true;
    setAdvice(firstHint());
    const stopWatching = watchCameras((devices) => {
      // An empty list from the watcher is ignored, so the last known cameras and the choice stay.
      if (devices.length === 0) return;
      // One has been plugged in: what was to be done about it is done.
      if (!hasCameras.current) setAdvice(null);
      take(devices);
    });
    // The query rejects where the browser does not know the "camera" permission. That is
    // swallowed, and the user can still press Refresh.
    isAllowed().then(
      (allowed) => void (allowed && isWanted && check(() => isWanted)),
      () => {},
    );
    return () => {
      isWanted = false;
      stopWatching();
      setIsChecking(false);
    };
  }, [isAsked]);

  return { cameras, deviceId, chooseCamera: setDeviceId, isChecking, advice, refresh: () => void check() };
}

export type CameraChoice = ReturnType<typeof useCameraChoice>;

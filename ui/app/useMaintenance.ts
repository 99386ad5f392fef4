import { useEffect, useState } from 'react';
import { isBusy } from '../core/page/busyCheck';
import { flushAllPersist } from '../core/page/persistFlush';
import { onAnnounced } from '../core/page/windowEvents';
import { fetchAppConfig, isMaintenanceEnabled } from '../core/platform/appConfig';

const LONGEST_SAVE_MS = 5000;

/**
 * Whether maintenance mode is on. Open screens save their work before it takes them away, and a running
 * recording is left to finish: the configuration is fetched again and again while maintenance lasts.
 */
export function useMaintenance(): boolean {
  const [on, setOn] = useState(isMaintenanceEnabled);

  useEffect(() => {
    let current = true;
    const follow = async () => {
      if (isMaintenanceEnabled()) {
        if (isBusy()) return;
        const tooLong = new Promise((resolve) => setTimeout(resolve, LONGEST_SAVE_MS));
        await Promise.race([flushAllPersist(), tooLong]);
      }
      if (current) setOn(isMaintenanceEnabled());
    };
    const stop = onAnnounced('zv-app-config-updated', follow);
    fetchAppConfig().catch(() => undefined);
    return () => {
      current = false;
      stop();
    };
  }, []);
  return on;
}

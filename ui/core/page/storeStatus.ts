import { useEffect, useState } from 'react';
import type { StoreStatus } from '../../../bridge/channels';
import { desktopBridge } from './desktop';

const ALL_WELL: StoreStatus = { saveFailure: null, damagedFile: null };

/** How the shell's database does. In a web page, and with a shell that does not tell, all is well. */
export function useStoreStatus(): StoreStatus {
  const [status, setStatus] = useState(ALL_WELL);
  useEffect(() => {
    const shell = desktopBridge()?.storeStatus;
    shell?.get().then(setStatus, () => {});
    return shell?.onChange(setStatus);
  }, []);
  return status;
}

/*
 * Shows a loading notice while a screen's code waits for a connection, and takes it away when the
 * same event carries false.
 */
import { useEffect } from 'react';
import { onAnnounced } from '../core/page/windowEvents';
import { dismissNotice, showNotice } from '../core/texts/notice';

/**
 * Showing and dismissing must use the same id.
 */
const NOTICE = 'code-waits-for-line';

/** Says why a screen does not open. */
export const useLineNotice = () =>
  useEffect(
    () =>
      onAnnounced('code-waits-for-line', (isWaiting) => {
        if (!isWaiting) return dismissNotice(NOTICE);
        showNotice({
          kind: 'loading',
          en: 'No connection: this screen opens once it is back',
          ar: 'لا يوجد اتصال: تُفتح هذه الشاشة عند عودته',
          id: NOTICE,
        });
      }),
    [],
  );

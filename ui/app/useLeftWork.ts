import { useEffect } from 'react';

const EVERY_MS = 30_000;
const FIRST_AFTER_MS = 3000;

/**
 * Tags that had not reached the account when their match was left, or their tab ended, go out from any screen. Also now
 * and then: a line that is dead at its far end comes back without any news.
 */
export function useLeftWork(userId: string | undefined) {
  useEffect(() => {
    if (!userId) return;
    let isRunning = false;
    async function send() {
      if (isRunning || !userId) return;
      isRunning = true;
      try {
        const { sendLeftWork } = await import('../session/match/leftWork');
        await sendLeftWork(userId);
      } catch (error) {
        console.warn('left work not sent', error);
      }
      isRunning = false;
    }
    const first = setTimeout(send, FIRST_AFTER_MS);
    const timer = setInterval(send, EVERY_MS);
    window.addEventListener('online', send);
    return () => {
      clearTimeout(first);
      clearInterval(timer);
      window.removeEventListener('online', send);
    };
  }, [userId]);
}

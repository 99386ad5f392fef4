import { isDesktop } from './desktop';

const ASK_AGAIN_MS = 3000;
const ANSWER_LIMIT_MS = 8000;

/** Whether the server that this page came from can be reached. The shell's own is always there. */
export async function serverAnswers(): Promise<boolean> {
  if (isDesktop()) return true;
  try {
    const signal = AbortSignal.timeout(ANSWER_LIMIT_MS);
    await fetch('/', { method: 'HEAD', cache: 'no-store', signal });
    return true;
  } catch {
    return false;
  }
}

/** Completes once the server answers again. The browser's own news of a line is often wrong, and always welcome. */
export async function lineIsBack(): Promise<void> {
  do {
    const listening = new AbortController();
    await new Promise((resolve) => {
      setTimeout(resolve, ASK_AGAIN_MS);
      window.addEventListener('online', resolve, { signal: listening.signal });
    });
    listening.abort();
  } while (!(await serverAnswers()));
}

/*
 * Runs the marks renderer in a worker; pictures are moved to the page, not copied.
 */
import { createMarksRenderer, type MarksMessage } from './marksRenderer';

const take = createMarksRenderer((answer) =>
  postMessage(answer, { transfer: typeof answer === 'object' ? [answer.picture] : [] }),
);
addEventListener('message', ({ data }: MessageEvent<MarksMessage>) => take(data));

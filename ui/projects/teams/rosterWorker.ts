/*
 * Parses a roster off the page's main thread, posting begun first and then either the rows or the
 * error.
 */
import type { RosterAnswer, RosterQuestion } from './rosterFile';
import { rosterOfSheet } from './rosterSheet';

const answer = (message: RosterAnswer) => postMessage(message);

addEventListener('message', ({ data }: MessageEvent<RosterQuestion>) => {
  answer({ begun: true });
  try {
    answer({ rows: rosterOfSheet(data) });
  } catch (error) {
    answer({ error: error as Error });
  }
});

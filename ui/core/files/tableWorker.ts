/*
 * Answers each table question with two messages: first that reading has begun, then the rows or
 * the error.
 */
import type { TableAnswer, TableQuestion } from './tableFile';
import { cellsOfTable } from './tableSheet';

const answer = (message: TableAnswer) => postMessage(message);

addEventListener('message', ({ data }: MessageEvent<TableQuestion>) => {
  answer({ begun: true });
  try {
    answer({ rows: cellsOfTable(data) });
  } catch (error) {
    answer({ error: error as Error });
  }
});

/*
 * Checks which clip `drawnClip` yields for a choice and the drawings found. The file name made by
 * the stub shows whether drawings reached it.
 */
import { expect, test } from 'vitest';
import type { ClipDrawings } from './clipOptions';
import { drawnClip } from './eventClip';

const drawings: ClipDrawings = { elements: [], canvasWidth: 1920, canvasHeight: 1080 };

test.each([
  { choice: 'auto', found: drawings, written: 'with drawings' },
  { choice: 'auto', found: null, written: 'plain' },
  { choice: 'only', found: drawings, written: 'with drawings' },
  { choice: 'only', found: null, written: undefined },
  { choice: 'none', found: drawings, written: 'plain' },
] as const)('a clip exported with drawings "$choice": $written', async ({ choice, found, written }) => {
  const clip = drawnClip(
    choice,
    async () => found,
    (drawings) => ({ start: 1, end: 2, label: '', fileName: drawings ? 'with drawings' : 'plain', drawings }),
  );
  // With "none" there is no `complete`, so the clip itself is the result; otherwise null becomes
  // undefined here.
  const complete = clip.complete ? await clip.complete() : clip;
  expect(complete?.fileName).toBe(written);
});

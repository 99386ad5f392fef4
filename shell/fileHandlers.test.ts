/*
 * Checks `withEnding` on a real folder in which only taken.mp4 exists.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { withEnding } from './fileHandlers';

test('a typed name gets the missing ending, and no file that the dialog did not show is replaced', () => {
  const folder = mkdtempSync(join(tmpdir(), 'names-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  writeFileSync(join(folder, 'taken.mp4'), '');
  const names = ['clip', 'clip.mp4', 'clip.MP4', 'clip.m4v', 'Cup 2.1', 'taken', 'هدف'];
  // "Cup 2.1" shows that a number after a dot is no ending, and "clip.m4v" that another ending
  // than the wanted one is kept.
  expect(names.map((name) => withEnding(join(folder, name), '.mp4').slice(folder.length + 1))).toEqual([
    'clip.mp4',
    'clip.mp4',
    'clip.MP4',
    'clip.m4v',
    'Cup 2.1.mp4',
    'taken (1).mp4',
    'هدف.mp4',
  ]);
});

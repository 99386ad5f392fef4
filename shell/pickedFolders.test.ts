import { mkdtempSync, readdirSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { writeNewFile } from './pickedFolders';

test('a path is taken for a name, and nothing is written outside the folder', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'zv-clips-'));
  const names = ['a/b:c.mp4', '..\\..\\evil?.exe', '..', '///'];
  for (const name of names) await writeNewFile(folder, name, Buffer.from('clip'));
  expect(readdirSync(folder).sort()).toEqual(['b_c.mp4', 'evil_.exe', 'file', 'file (1)']);
});

test('a long name is cut to what a file system takes, between letters and before its number', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'zv-clips-'));
  const names = [`${'م'.repeat(200)}.mp4`, `a${'م'.repeat(200)}.mp4`, `Mr. ${'A long story '.repeat(30)}`];
  for (const name of [...names, ...names]) await writeNewFile(folder, name, Buffer.from('clip'));
  const written = readdirSync(folder);
  expect(written).toHaveLength(6);
  expect(written.filter((name) => /^a?م{119,}( \(1\))?\.mp4$/.test(name))).toHaveLength(4);
});

test('files written at the same time never replace each other', async () => {
  const folder = join(mkdtempSync(join(tmpdir(), 'zv-clips-')), 'made again');
  const paths = await Promise.all(
    ['a', 'b', 'c'].map((text) => writeNewFile(folder, 'clip.mp4', Buffer.from(text))),
  );
  expect(readdirSync(folder).sort()).toEqual(['clip (1).mp4', 'clip (2).mp4', 'clip.mp4']);
  expect(paths.map((path) => readFileSync(path, 'utf8'))).toEqual(['a', 'b', 'c']);
});

test('a file that cannot be written to its end leaves nothing behind', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'zv-clips-'));
  async function* breakingOff() {
    yield Buffer.from('half');
    throw new Error('No space left');
  }
  await expect(writeNewFile(folder, 'clip.mp4', breakingOff() as never)).rejects.toThrow('No space left');
  expect(readdirSync(folder)).toEqual([]);
});

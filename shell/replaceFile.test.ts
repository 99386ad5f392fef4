import { mkdtempSync, readdirSync, readFileSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { replaceFile } from './replaceFile';

test('a file is replaced once the new one is complete, and stays whole when it is not', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'zv-replace-'));
  const [path, link] = [join(folder, 'report.pdf'), join(folder, 'link.pdf')];
  writeFileSync(path, 'old');
  symlinkSync(path, link);
  async function* breakingOff() {
    yield Buffer.from('half');
    throw new Error('No space left');
  }
  await expect(replaceFile(path, breakingOff() as never)).rejects.toThrow('No space left');
  expect(readFileSync(path, 'utf8')).toBe('old');

  await replaceFile(link, Buffer.from('new'));
  expect(readFileSync(path, 'utf8')).toBe('new');
  expect(readdirSync(folder).sort()).toEqual(['link.pdf', 'report.pdf']);
});

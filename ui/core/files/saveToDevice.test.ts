// @vitest-environment happy-dom
import { toast } from 'sonner';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '../../../bridge/channels';
import { pickBulkSaver, saveFileToDevice } from './saveToDevice';

/**
 * The cast lets a test set these browser functions to a mock, or to undefined for a browser
 * without them; the saving code checks for them at each call.
 */
const page = window as unknown as Record<'showSaveFilePicker' | 'showDirectoryPicker', unknown>;
const text = (content: string, type = 'text/plain') => new Blob([content], { type });
/**
 * The saving code tells errors apart by `name` alone. The message repeats it, so a test can also
 * match on the text.
 */
const named = (name: string) => Object.assign(new Error(name), { name });
const shell = (fs: Partial<DesktopBridge['fs']>) => {
  window.zvDesktop = { isDesktop: true, fs } as DesktopBridge;
};
let downloads: string[];

beforeEach(() => {
  downloads = [];
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // `downloadBlob` sets `download` before it clicks, so the name can be recorded here while no
  // real navigation starts.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    downloads.push(this.download);
  });
});
afterEach(() => {
  window.zvDesktop = undefined;
  page.showSaveFilePicker = undefined;
  page.showDirectoryPicker = undefined;
});

/** A folder of the browser, which holds texts by name. */
function browserFolder(files: Record<string, string>, { isFull = false } = {}) {
  const handle = (name: string) => ({
    name,
    createWritable: async () => {
      // What is written reaches `files` only on close. A failed write therefore leaves the empty
      // entry that `getFileHandle` made.
      let written = '';
      return {
        async write(data: Blob) {
          if (isFull) throw named('QuotaExceededError');
          written = await data.text();
        },
        async close() {
          files[name] = written;
        },
      };
    },
  });
  return {
    name: 'Clips',
    async getFileHandle(name: string, { create = false } = {}) {
      // This error is how `isTaken` learns that a name is free; one with an unknown name would
      // make the save reject.
      if (!create && !(name in files)) throw named('NotFoundError');
      files[name] ??= '';
      return handle(name);
    },
    async removeEntry(name: string) {
      delete files[name];
    },
  };
}

test('the shell saves, one dialog after the other, and a cancelled dialog is not followed by another', async () => {
  let open = 0;
  const names: string[] = [];
  shell({
    async saveFile({ defaultName, bytes }) {
      open += 1;
      // The pause keeps a dialog open long enough for the other calls to overlap. Without the
      // queue, `open` would rise above 1.
      await new Promise((done) => setTimeout(done, 5));
      names.push(`${defaultName} ${bytes.length} ${open}`);
      open -= 1;
      return defaultName === 'no.txt' ? null : `/home/${defaultName}`;
    },
  });
  page.showSaveFilePicker = vi.fn();
  const results = await Promise.all([
    saveFileToDevice(text('one'), 'a.txt'),
    saveFileToDevice(text('two'), 'no.txt'),
    saveFileToDevice(new File(['four'], 'own.txt')),
  ]);
  expect(results).toEqual(['saved', 'cancelled', 'saved']);
  // Each entry is name, byte count and dialogs open at once: "four" gives 4, under the name of the
  // `File` itself as none was passed.
  expect(names).toEqual(['a.txt 3 1', 'no.txt 3 1', 'own.txt 4 1']);
  expect(page.showSaveFilePicker).not.toHaveBeenCalled();
});

test('a name with a slash is no folder', async () => {
  const names: string[] = [];
  shell({
    async saveFile({ defaultName }) {
      names.push(defaultName);
      return defaultName;
    },
  });
  await saveFileToDevice(text('a'), 'U17/U19: 1v1.json');
  expect(names).toEqual(['U17_U19_ 1v1.json']);
});

test('where the shell cannot write, the user is told, and asked no second time', async () => {
  page.showSaveFilePicker = vi.fn();
  const error = vi.spyOn(toast, 'error');
  // The rejection is caught and becomes "cancelled". As that is not null, the `??` chain ends
  // before the picker and the download.
  shell({ saveFile: () => Promise.reject(new Error('ENOSPC: no space left on device')) });
  expect(await saveFileToDevice(text('x'), 'report.pdf')).toBe('cancelled');
  expect(downloads).toEqual([]);
  expect(page.showSaveFilePicker).not.toHaveBeenCalled();
  expect(error).toHaveBeenCalledWith(
    'The file could not be written to the chosen place',
    expect.objectContaining({ description: 'ENOSPC: no space left on device' }),
  );
});

// First row: the parameters after the semicolon are cut off, and only the last dot counts, so
// "clip.final.mp4" gives ".mp4". Second: neither type nor dot, so both fallbacks apply. Third: the
// options win over the blob's own "text/plain".
test.each([
  [text('', 'video/webm;codecs=vp9'), 'clip.final.mp4', {}, { 'video/webm': ['.mp4'] }],
  [text('', ''), 'notes', {}, { 'application/octet-stream': ['.bin'] }],
  [text(''), 'page', { mimeType: 'text/html', extensions: ['.html'] }, { 'text/html': ['.html'] }],
])('the dialog of the browser offers the type of the file: %#', async (data, name, options, accept) => {
  // Only an AbortError counts as cancelled; after another error the file would be downloaded
  // instead.
  page.showSaveFilePicker = vi.fn().mockRejectedValue(named('AbortError'));
  expect(await saveFileToDevice(data, name, options)).toBe('cancelled');
  expect(page.showSaveFilePicker).toHaveBeenCalledWith({
    suggestedName: name,
    types: [{ description: 'File', accept }],
  });
  expect(downloads).toEqual([]);
});

test('many files go into one folder of the browser, and replace none', async () => {
  const files: Record<string, string> = { 'a.mp4': 'old', 'a (1).mp4': 'old' };
  page.showDirectoryPicker = async () => browserFolder(files);
  const saver = (await pickBulkSaver('Clips'))!;
  expect(saver.folderLabel).toBe('Clips');
  // "a.mp4" and "a (1).mp4" are taken, so the count stops at 2 and the old contents stay.
  await saver.save(text('new'), 'a.mp4');
  await saver.save(text('new'), 'a/b:c?.mp4');
  expect(files).toEqual({ 'a.mp4': 'old', 'a (1).mp4': 'old', 'a (2).mp4': 'new', 'a_b_c_.mp4': 'new' });

  const full: Record<string, string> = {};
  page.showDirectoryPicker = async () => browserFolder(full, { isFull: true });
  // The entry exists before the write fails, so `save` has to remove it again before it passes the
  // error on.
  await expect((await pickBulkSaver('Clips'))!.save(text('new'), 'a.mp4')).rejects.toThrow('Quota');
  expect(full).toEqual({});
});

test('many files go into one folder of the shell; without a folder nothing is saved', async () => {
  const writeFileInFolder = vi.fn(async ({ name }: { name: string }) => (name === 'full' ? null : name));
  shell({ pickSaveFolder: async (title) => (title === 'no' ? null : '/clips'), writeFileInFolder });
  // Here the saver itself is null, since the user cancelled. A saver whose `folderLabel` is null
  // would mean saving each file by itself.
  expect(await pickBulkSaver('no')).toBeNull();
  const saver = (await pickBulkSaver('Clips'))!;
  await saver.save(text('abc'), 'a:b.mp4');
  expect(writeFileInFolder).toHaveBeenCalledWith({
    folder: '/clips',
    name: 'a_b.mp4',
    bytes: new TextEncoder().encode('abc'),
  });
  await expect(saver.save(text('abc'), 'full')).rejects.toThrow('Could not write the file');
});

test('the browser writes what is large, into the place that the shell has asked for', async () => {
  const steps: string[] = [];
  let place: string | null = '/tmp/match.webm';
  // Only the reported size is faked, to pass the 64 MiB limit without using that memory.
  const large = Object.defineProperty(text('x'), 'size', { value: 3e9 });
  // `saveFile` must exist for the shell to be used at all, but a call to it would end in
  // "cancelled".
  shell({ saveFile: () => Promise.reject(new Error('must not be read')) });
  window.zvDesktop!.downloads = {
    choosePlace: async (name) => {
      steps.push(`ask for ${name}`);
      return place;
    },
    // The list is read at the moment of the call, so the name in this step proves that the
    // download was started before `finish`.
    finish: async () => void steps.push(`finish ${downloads}`),
  };
  expect(await saveFileToDevice(large, 'match.webm')).toBe('saved');
  expect(steps).toEqual(['ask for match.webm', 'finish match.webm']);
  place = null;
  expect(await saveFileToDevice(large, 'match.webm')).toBe('cancelled');
  // The one entry is from the first save: without a place, no download starts.
  expect(downloads).toHaveLength(1);
});

/*
 * Answers the page's requests to pick, save and download files. Paths come from system dialogs,
 * and a cancelled one ends the request without writing. A download takes two calls:
 * `download:choosePlace` asks for the path and readies the window, then `download:finish` waits
 * for the file and moves it there. Writing into a folder without a dialog works only for folders
 * approved earlier; that approval and the pending download are the state that the handlers share.
 */
import { existsSync } from 'node:fs';
import { rename, rm, stat } from 'node:fs/promises';
import { basename } from 'node:path';
import type { Handlers, SaveDialogTexts } from '../bridge/channels';
import { safeFileName } from '../bridge/fileNames';
import { whenReleased } from '../bridge/heldFiles';
import { askUser } from './host/dialogs';
import type { MainWindow } from './host/mainWindow';
import { createPickedFolders, writeNewFile } from './pickedFolders';
import { replaceFile } from './replaceFile';
import { resolveVideo, VIDEO_EXTENSIONS, videoUrl } from './videoFiles';

type FileChannel = Extract<keyof Handlers, `fs:${string}` | `download:${string}`>;

/** Older interfaces name none. */
const ENGLISH: SaveDialogTexts = { title: 'Save file', allFiles: 'All files' };

export function fileHandlers(mainWindow: () => MainWindow | undefined): Pick<Handlers, FileChannel> {
  const { approveFolder, isApprovedFolder } = createPickedFolders();

  // One download at a time: choosing another place before finishing replaces the first.
  let download: { path: string; finished: () => Promise<string> } | undefined;

  async function askForPlace(defaultName: string, texts: SaveDialogTexts | null | undefined) {
    const { title, allFiles } = texts ?? ENGLISH;
    const { stem, extension } = safeFileName(defaultName || 'download');
    // ".MP4" becomes "mp4". Without an extension this is empty, and the dialog offers only the
    // entry for all files.
    const type = extension.slice(1).toLowerCase();
    const filters = type ? [{ name: type.toUpperCase(), extensions: [type] }] : [];
    const path = await askUser({
      kind: 'save',
      title,
      defaultName: stem + extension,
      filters: [...filters, { name: allFiles, extensions: [] }],
    });
    // A cancelled dialog's answer is passed on as it is and gets no ending.
    return path && withEnding(path, extension);
  }

  async function pickFolder(title: string) {
    const folder = await askUser({ kind: 'folder', title });
    // Both folder pickers pass through here, and `fs:writeFileInFolder` depends on this approval.
    if (folder) approveFolder(folder);
    return folder;
  }

  return {
    'fs:pickVideoFolder': () => pickFolder('Choose your video library folder'),
    'fs:pickSaveFolder': (title) => pickFolder(title || 'Choose a folder for the exported files'),
    'fs:resolveVideo': resolveVideo,

    async 'fs:pickVideoFile'() {
      const extensions = VIDEO_EXTENSIONS.map((extension) => extension.slice(1));
      const path = await askUser({
        kind: 'open',
        title: 'Import match video',
        filters: [{ name: 'Video', extensions }],
      });
      if (!path) return null;
      return { path, name: basename(path), size: (await stat(path)).size, url: videoUrl(path) };
    },

    async 'fs:saveFile'(payload) {
      if (!payload) return null;
      const path = await askForPlace(payload.defaultName, payload.texts);
      if (path) await replaceFile(path, asBytes(payload.bytes));
      return path;
    },

    async 'download:choosePlace'(defaultName, texts) {
      const window = mainWindow();
      const path = window ? await askForPlace(defaultName, texts) : null;
      // The window is made ready before the page gets its answer, so a download that the page
      // starts afterwards is already expected.
      if (window && path) download = { path, finished: await window.expectDownload(path) };
      return path;
    },

    async 'download:finish'() {
      // Taken and cleared before the first await: a second call can't finish the same download and
      // throws instead.
      const finishing = download;
      download = undefined;
      if (!finishing) throw new Error('No place was chosen');
      const file = await finishing.finished();
      try {
        // The file arrives under another path and moves only when complete, so the chosen place
        // never holds half a download.
        await whenReleased(() => rename(file, finishing.path));
      } catch (error) {
        // If the move fails, the downloaded file is not left behind, and the page still learns of
        // the error.
        await rm(file, { force: true });
        throw error;
      }
    },

    async 'fs:writeFileInFolder'(payload) {
      const { folder, name, bytes } = payload ?? {};
      if (!folder || !name) return null;
      // The folder is named by the page, so it counts only if the user picked it. A missing folder
      // or name gives null; an unapproved folder is an error.
      if (!isApprovedFolder(folder)) throw new Error('Folder was not chosen by the user');
      return writeNewFile(folder, name, asBytes(bytes));
    },
  };
}

/**
 * A dot, a letter and one to four more word characters: ".mp4" and ".m4v" match, the ".1" of "Cup
 * 2.1" doesn't.
 */
const ENDING = /\.[a-z]\w{1,4}$/i;

/**
 * Dialogs on Linux take a name as it is typed. What was not in the dialog is not replaced: a name that is taken gets a
 * number.
 */
export function withEnding(path: string, ending: string): string {
  // Such a path is exactly what the dialog returned, so it is not checked against the disk.
  if (ENDING.test(path)) return path;
  for (let count = 0; ; count += 1) {
    // With taken.mp4 on disk, "taken" first gives "taken.mp4", which exists, and then "taken
    // (1).mp4".
    const free = `${path}${count > 0 ? ` (${count})` : ''}${ending}`;
    if (!existsSync(free)) return free;
  }
}

/** Buffers arrive as bytes; a plain list of byte values is welcome too. */
const asBytes = (bytes: Uint8Array | number[]) =>
  bytes instanceof Uint8Array ? bytes : Uint8Array.from(bytes);

import { stat } from 'node:fs/promises';
import { basename } from 'node:path';
import type { Handlers } from '../bridge/channels';
import { fittingName } from '../bridge/fileNames';
import { askUser } from './host/dialogs';
import { createPickedFolders, writeNewFile } from './pickedFolders';
import { replaceFile } from './replaceFile';
import { resolveVideo, VIDEO_EXTENSIONS, videoUrl } from './videoFiles';

type FileChannel = Extract<keyof Handlers, `fs:${string}`>;

const ALL_FILES = { name: 'All files', extensions: [] };

export function fileHandlers(): Pick<Handlers, FileChannel> {
  const { approveFolder, isApprovedFolder } = createPickedFolders();

  async function pickFolder(title: string) {
    const folder = await askUser({ kind: 'folder', title });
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
      const { stem, extension } = fittingName(payload.defaultName || 'download');
      const type = extension.slice(1).toLowerCase();
      const filters = type ? [{ name: type.toUpperCase(), extensions: [type] }] : [];
      const path = await askUser({
        kind: 'save',
        title: 'Save file',
        defaultName: stem + extension,
        filters: [...filters, ALL_FILES],
      });
      if (path) await replaceFile(path, asBytes(payload.bytes));
      return path;
    },

    async 'fs:writeFileInFolder'(payload) {
      const { folder, name, bytes } = payload ?? {};
      if (!folder || !name) return null;
      if (!isApprovedFolder(folder)) throw new Error('Folder was not chosen by the user');
      return writeNewFile(folder, name, asBytes(bytes));
    },
  };
}

/** Buffers arrive as bytes; a plain list of byte values is welcome too. */
const asBytes = (bytes: Uint8Array | number[]) =>
  bytes instanceof Uint8Array ? bytes : Uint8Array.from(bytes);

import { safeFileName } from '../../../bridge/fileNames';
import { desktopBridge } from '../page/desktop';
import { pickNow } from '../texts/lang';
import { showNotice } from '../texts/notice';
import { wait } from '../wait';

export interface SaveFileOptions {
  mimeType?: string;
  /** With their dots, such as ".pdf". */
  extensions?: string[];
}

/** "saved" where the user chose, "cancelled" in a dialog or after a notice about what failed, or "downloaded" by the browser. */
export type SaveResult = 'saved' | 'cancelled' | 'downloaded';

/** Writes many files without asking for each. */
export interface BulkSaver {
  /** Null when no folder could be chosen: each file is then saved by itself. */
  folderLabel: string | null;
  /** Never replaces a file, and rejects when it could not be written. "cancelled" only where each file has a dialog. */
  save: (data: Blob, name: string, signal?: AbortSignal) => Promise<SaveResult>;
}

/** What browsers have for files beyond their standard types. */
interface FilePickers {
  showSaveFilePicker?: (options: {
    suggestedName: string;
    types: { description: string; accept: Record<string, string[]> }[];
  }) => Promise<FileSystemFileHandle>;
  showDirectoryPicker?: (options: { mode: 'readwrite' }) => Promise<FileSystemDirectoryHandle>;
}

const UNKNOWN_TYPE = 'application/octet-stream';
/** What is larger would take several times its size in memory on its way to the shell. */
const LARGE_BYTES = 64 * 1024 * 1024;
const ADDRESS_LIFE_MS = 30_000;
/** Browsers drop downloads that follow each other faster. */
const BETWEEN_DOWNLOADS_MS = 400;
const MOST_NAMES = 500;

const pickers = () => window as unknown as FilePickers;
const bytesOf = async (data: Blob) => new Uint8Array(await data.arrayBuffer());
const hasName = (error: unknown, name: string) => (error as Error | null)?.name === name;

let lastDialog: Promise<unknown> = Promise.resolve();

/** The shell shows one file dialog at a time and takes a second request for cancelled: so each waits for its turn. */
function inTurn<Result>(ask: () => Promise<Result>): Promise<Result> {
  const answer = lastDialog.then(ask);
  lastDialog = answer.catch(() => {});
  return answer;
}

/** Asks the user where to put one file. What no file name can hold is replaced in the one that is proposed. */
export function saveFileToDevice(
  data: Blob,
  name?: string,
  options: SaveFileOptions = {},
): Promise<SaveResult> {
  const fileName = sanitizeSaveName(name || (data instanceof File && data.name) || `download-${Date.now()}`);
  return inTurn(
    async () =>
      (await saveThroughShell(data, fileName)) ??
      (await saveThroughBrowser(data, fileName, options)) ??
      downloadBlob(data, fileName),
  );
}

const dialogTexts = () => ({
  title: pickNow('Save file', 'حفظ الملف'),
  allFiles: pickNow('All files', 'كل الملفات'),
});

/** Null where there is no shell: then the next way is tried. */
async function saveThroughShell(data: Blob, defaultName: string): Promise<SaveResult | null> {
  const files = desktopBridge()?.fs;
  if (!files?.saveFile) return null;
  try {
    const downloads = desktopBridge()?.downloads;
    if (downloads && data.size >= LARGE_BYTES) {
      if (!(await downloads.choosePlace(defaultName, dialogTexts()))) return 'cancelled';
      downloadBlob(data, defaultName);
      await downloads.finish();
      return 'saved';
    }
    return (await files.saveFile({ defaultName, bytes: await bytesOf(data), texts: dialogTexts() }))
      ? 'saved'
      : 'cancelled';
  } catch (error) {
    console.warn('[saveFileToDevice] desktop save failed', error);
    showNotice({
      kind: 'error',
      en: 'The file could not be written to the chosen place',
      ar: 'تعذّرت كتابة الملف في المكان المختار',
      quote: (error as Error).message,
    });
    // The user has chosen once: a second dialog would ask him the same, without a reason.
    return 'cancelled';
  }
}

async function saveThroughBrowser(
  data: Blob,
  suggestedName: string,
  { mimeType, extensions }: SaveFileOptions,
): Promise<SaveResult | null> {
  if (!pickers().showSaveFilePicker) return null;
  const dot = suggestedName.lastIndexOf('.');
  const own = dot >= 0 ? suggestedName.slice(dot) : '.bin';
  // The dialog refuses types with parameters, such as "video/webm;codecs=vp9".
  const type = (mimeType || data.type || UNKNOWN_TYPE).replace(/;.*/, '');
  try {
    const handle = await pickers().showSaveFilePicker!({
      suggestedName,
      types: [{ description: 'File', accept: { [type]: extensions?.length ? extensions : [own] } }],
    });
    await writeTo(handle, data);
    return 'saved';
  } catch (error) {
    if (hasName(error, 'AbortError')) return 'cancelled';
    console.warn('[saveFileToDevice] picker failed', error);
    return null;
  }
}

/** By the browser, into its own folder for downloads. */
export function downloadBlob(data: Blob, name: string): SaveResult {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(data);
  link.download = name;
  document.body.append(link);
  link.click();
  link.remove();
  setTimeout(() => URL.revokeObjectURL(link.href), ADDRESS_LIFE_MS);
  return 'downloaded';
}

/** Asks for a folder once, for many files; null when the user cancels. The title stands over the dialog. */
export async function pickBulkSaver(title: string): Promise<BulkSaver | null> {
  const files = desktopBridge()?.fs;
  if (files?.pickSaveFolder && files.writeFileInFolder) {
    const folder = await inTurn(() => files.pickSaveFolder(title));
    if (!folder) return null;
    return {
      folderLabel: folder,
      async save(data, name) {
        const bytes = await bytesOf(data);
        if (!(await files.writeFileInFolder({ folder, name: sanitizeSaveName(name), bytes })))
          throw new Error('Could not write the file');
        return 'saved';
      },
    };
  }
  if (!files && pickers().showDirectoryPicker) {
    try {
      const folder = await inTurn(() => pickers().showDirectoryPicker!({ mode: 'readwrite' }));
      return {
        folderLabel: folder.name,
        async save(data, name) {
          const file = await newFileIn(folder, name);
          try {
            await writeTo(file, data);
          } catch (error) {
            await folder.removeEntry(file.name).catch(() => {});
            throw error;
          }
          return 'saved';
        },
      };
    } catch (error) {
      if (hasName(error, 'AbortError')) return null;
      console.warn('[pickBulkSaver] folder picker failed', error);
    }
  }
  return {
    folderLabel: null,
    async save(data, name) {
      if (files?.saveFile) return saveFileToDevice(data, name);
      const result = downloadBlob(data, sanitizeSaveName(name));
      await wait(BETWEEN_DOWNLOADS_MS);
      return result;
    },
  };
}

/** The nearest name that every system takes. */
export function sanitizeSaveName(name: string): string {
  const { stem, extension } = safeFileName(name);
  return stem + extension;
}

/** A file that was not there before: a taken name gets a number. */
async function newFileIn(folder: FileSystemDirectoryHandle, name: string): Promise<FileSystemFileHandle> {
  const { stem, extension } = safeFileName(name);
  for (let count = 0; count < MOST_NAMES; count += 1) {
    const free = `${stem}${count > 0 ? ` (${count})` : ''}${extension}`;
    if (!(await isTaken(folder, free))) return folder.getFileHandle(free, { create: true });
  }
  return folder.getFileHandle(`${stem}-${Date.now()}${extension}`, { create: true });
}

async function isTaken(folder: FileSystemDirectoryHandle, name: string): Promise<boolean> {
  try {
    await folder.getFileHandle(name);
    return true;
  } catch (error) {
    if (hasName(error, 'NotFoundError')) return false;
    // A folder has the name.
    if (hasName(error, 'TypeMismatchError')) return true;
    throw error;
  }
}

async function writeTo(handle: FileSystemFileHandle, data: Blob) {
  const file = await handle.createWritable();
  await file.write(data);
  await file.close();
}

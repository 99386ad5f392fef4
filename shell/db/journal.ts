import { randomInt } from 'node:crypto';
import {
  closeSync,
  existsSync,
  fdatasync,
  openSync,
  readFileSync,
  rmSync,
  truncateSync,
  writeFileSync,
} from 'node:fs';
import type { SqlStatement, SqlValue } from '../../bridge/channels';
import { isHeld } from '../../bridge/heldFiles';

/** A power cut can take this much with it; the end of the application alone takes nothing. */
const SYNC_DELAY_MS = 200;

/** A statement, a transaction, or the schema brought up to date. */
export type Change = SqlStatement | SqlStatement[] | 'upgrade';

/** SQLite's own tools would take a name ending in "-journal" or "-wal" for theirs. */
export const journalOf = (database: string) => `${database}.unsaved`;

/**
 * Notes each change of the database until an image with it is on disk. Every image has a number of its own, and a
 * line of the journal names it where it was taken: what follows is what that image lacks.
 */
export function createJournal(database: string, imageOnDisk: number, onFailure: (error: unknown) => void) {
  const path = journalOf(database);
  /** The one on disk, and those taken since. */
  let images = [imageOnDisk];
  let isLatestComplete = true;
  /** A change that could not be noted: the later ones mean nothing without it. */
  let hasGap = false;
  let file: number | undefined;
  let syncTimer: ReturnType<typeof setTimeout> | undefined;

  /** A file that is held for a moment costs little: an image follows soon, whose save tells when that fails too. */
  function tellFailure(error: unknown) {
    if (!isHeld(error)) onFailure(error);
  }

  function write(line: unknown) {
    if (hasGap) return;
    try {
      const lines = file === undefined ? [...images.map((image) => ({ image })), line] : [line];
      file ??= openSync(path, 'a', 0o600);
      writeFileSync(file, lines.map((each) => `${JSON.stringify(each)}\n`).join(''));
      syncTimer ??= setTimeout(sync, SYNC_DELAY_MS);
    } catch (error) {
      hasGap = true;
      tellFailure(error);
    }
  }

  /** An image holds what could not be noted: from there on, and for it alone, the changes mean something again. */
  function goOnBehind(image: number) {
    close();
    try {
      file = openSync(path, 'a', 0o600);
      // The first line break ends what the full disk has cut off, the second makes the empty line that tells of a gap.
      writeFileSync(file, `\n\n${JSON.stringify({ image })}\n`);
      hasGap = false;
    } catch (error) {
      tellFailure(error);
    }
  }

  function sync() {
    syncTimer = undefined;
    const synced = file;
    if (synced === undefined) return;
    fdatasync(synced, (error) => {
      // Otherwise it was closed meanwhile, because an image holds its changes.
      if (error && synced === file) onFailure(error);
    });
  }

  function close() {
    clearTimeout(syncTimer);
    syncTimer = undefined;
    if (file !== undefined) closeSync(file);
    file = undefined;
  }

  return {
    /** To be called before anything else can change the database. */
    note(change: Change) {
      isLatestComplete = false;
      write(change === 'upgrade' ? change : Array.isArray(change) ? packedList(change) : packed(change));
    },
    /** Answers the number that the image has to carry. */
    imageTaken(): number {
      const image = randomInt(1, 2 ** 31);
      images.push(image);
      isLatestComplete = true;
      if (hasGap) goOnBehind(image);
      else if (file !== undefined) write({ image });
      return image;
    },
    /** Begins anew, unless changes came after the image: then the next one takes them over. */
    imageSaved(image: number) {
      const at = images.indexOf(image);
      // A newer one was quicker.
      if (at < 0) return;
      images = images.slice(at);
      if (images.length > 1 || !isLatestComplete) return;
      close();
      try {
        rmSync(path, { force: true });
        hasGap = false;
      } catch {
        goOnBehind(image);
      }
    },
    close,
  };
}

/**
 * Makes the changes again that the image with this number lacks, and answers whether there were any. A database
 * that was put back from a copy has a number that the journal does not know, and stays as it is.
 */
export function playJournal(database: string, image: number, make: (change: Change) => void): boolean {
  const path = journalOf(database);
  if (!existsSync(path)) return false;
  const bytes = readFileSync(path);
  let isKnown = false;
  let isOfUse = false;
  let hasPlayed = false;
  let end = 0;
  for (let next = bytes.indexOf('\n') + 1; next > 0; next = bytes.indexOf('\n', end) + 1) {
    const line = parsedLine(bytes.toString('utf8', end, next));
    end = next;
    // Changes are missing here: what follows builds on them, up to an image that has them.
    if (!line) isKnown = false;
    else if (typeof line === 'object' && 'image' in line) {
      isKnown ||= line.image === image;
      isOfUse ||= isKnown;
    } else if (isKnown) {
      hasPlayed = true;
      try {
        make(unpacked(line));
      } catch (error) {
        console.error('A change from before the last end could not be made again', error);
      }
    }
  }
  // A torn last line would swallow the next one.
  if (isOfUse) truncateSync(path, end);
  else rmSync(path);
  return hasPlayed;
}

type PackedValue = Exclude<SqlValue, Uint8Array> | { base64: string };
/** Without a text it repeats the one before. */
interface PackedStatement {
  sql?: string;
  params?: PackedValue[];
}
type Line = { image: number } | PackedStatement | PackedStatement[] | 'upgrade';

function parsedLine(text: string): Line | undefined {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

const packed = ({ sql, params }: SqlStatement): PackedStatement => ({
  sql,
  params: params?.map((value) =>
    value instanceof Uint8Array ? { base64: Buffer.from(value).toString('base64') } : value,
  ),
});

const packedList = (statements: SqlStatement[]): PackedStatement[] =>
  statements.map((statement, index) => {
    const { sql, params } = packed(statement);
    return sql === statements[index - 1]?.sql ? { params } : { sql, params };
  });

function unpacked(line: PackedStatement | PackedStatement[] | 'upgrade'): Change {
  if (line === 'upgrade') return line;
  let sql = '';
  const statement = (packed: PackedStatement): SqlStatement => {
    sql = packed.sql ?? sql;
    const params = (packed.params ?? []).map((value) =>
      typeof value === 'object' && value ? Buffer.from(value.base64, 'base64') : value,
    );
    return { sql, params };
  };
  return Array.isArray(line) ? line.map(statement) : statement(line);
}

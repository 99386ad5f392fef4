import { encodeInTurns } from './turns';

export type SqlValue = string | number | boolean | null | undefined | Uint8Array;
export type Row = Record<string, string | number | null | Uint8Array>;

export interface SqlStatement {
  sql: string;
  params: SqlValue[];
}

/** What the shell needs to talk to the backend for the signed-in user. */
export interface SyncConfig {
  url: string;
  anonKey: string;
  accessToken: string;
}

export interface SyncTableError {
  table: string;
  message: string;
  /** The backend turned down a row. Trying again changes nothing. */
  isRefusal?: true;
}

export type SyncReport =
  | {
      pushed: number;
      pulled: number;
      errors: SyncTableError[];
      durationMs?: number;
      /** Ids of tagged events that went because another computer had deleted them. */
      deletedEvents?: string[];
      /** Names of projects that are gone from here: an operator had moved them to another account. */
      leftProjects?: string[];
    }
  | { skipped: true; reason: string };

export interface ShellInfo {
  version: string;
  platform: string;
  userData: string;
  isDesktop: true;
  isPackaged: boolean;
  uiVersion: string;
  uiBuild: string | null;
  uiBuiltAt: string | null;
  uiSource: 'installed' | 'downloaded';
  shellApi: number;
}

export interface UpdateCheck {
  available: boolean;
  /** False: this build needs a newer shell, so the application has to be installed anew. */
  shellOk: boolean;
  currentVersion: string;
  currentBuild: string | null;
  remoteVersion: string | null;
  remoteBuild: string;
  remoteBuiltAt: string | null;
  changedFiles: number;
  downloadBytes: number;
}

export interface UpdateProgress {
  doneBytes: number;
  totalBytes: number;
  downloaded: number;
  /** Files copied from the interface in use. */
  reused: number;
  /** The file that was written last. */
  file: string;
}

export type UpdateResult =
  | { ok: true; version: string; build: string; downloaded: number; reused: number; totalBytes: number }
  | { ok: false; code?: string; error: string };

export interface PickedVideoFile {
  path: string;
  name: string;
  size: number;
  url: string;
}

export interface DesktopAuthRequest {
  mode: string;
  email: string;
  /** Absent when a reset link is asked for. */
  password?: string;
  displayName?: string;
}

type PdfAnswer = { ok: true; data: Uint8Array<ArrayBuffer> } | { ok: false; error: string };

export interface StoreStatus {
  /** Why the latest changes are not on disk, with the system's code such as "ENOSPC"; null once they are. */
  saveFailure: { code?: string; message: string } | null;
  /** Where the database file is kept that this start found damaged. */
  damagedFile: string | null;
}

/** What the system's dialog says, in the language of the interface. */
export interface SaveDialogTexts {
  title: string;
  /** The filter that leaves none out. */
  allFiles: string;
}

/** Each request channel, typed once for both sides. */
export interface Channels {
  'app:info': () => ShellInfo;
  'app:checkUpdate': () => UpdateCheck;
  'app:applyUpdate': () => UpdateResult;
  /** False when the page has to reload itself. */
  'app:reloadUi': () => boolean;
  /** Shows the folder into which the application's own backend puts its mails. */
  'mails:openFolder': () => void;
  'auth:desktop': (payload: DesktopAuthRequest) => Record<string, unknown>;
  'window:isFullScreen': () => boolean;
  'window:setFullScreen': (on: boolean) => boolean;
  'window:toggleFullScreen': () => boolean;
  'db:all': (sql: string, params: SqlValue[]) => Row[];
  'db:get': (sql: string, params: SqlValue[]) => Row | undefined;
  'db:run': (sql: string, params: SqlValue[]) => { changes: number; lastInsertRowid: 0 };
  'db:execMany': (statements: SqlStatement[]) => { ok: true; count: number };
  'db:flush': () => boolean;
  'db:status': () => StoreStatus;
  'fs:pickVideoFolder': () => string | null;
  'fs:pickVideoFile': () => PickedVideoFile | null;
  'fs:resolveVideo': (absPath: string) => string | null;
  'fs:saveFile': (payload: {
    defaultName: string;
    bytes: Uint8Array;
    texts?: SaveDialogTexts;
  }) => string | null;
  /** Asks where the page's next download shall go; null when cancelled. */
  'download:choosePlace': (defaultName: string, texts?: SaveDialogTexts) => string | null;
  /** Completes when the download lies there. */
  'download:finish': () => void;
  'fs:pickSaveFolder': (title: string) => string | null;
  'fs:writeFileInFolder': (payload: { folder: string; name: string; bytes: Uint8Array }) => string | null;
  /** As bytes: one text of several megabytes holds the page up on its way. */
  'pdf:fromHtml': (payload: { html: Uint8Array; landscape: boolean }) => PdfAnswer;
  /** `restart` ends a pass that is running, perhaps on a dead line; shells from before it leave it alone. */
  'sync:now': (
    config: SyncConfig,
    userId: string,
    /** `openMatch`: the match in which the user works. `isAwaited`: others wait for it, so a silent line counts as dead soon. */
    options?: { restart?: boolean; openMatch?: string; isAwaited?: boolean },
  ) => SyncReport;
}

export type Channel = keyof Channels;
export type Answer<C extends Channel> = Promise<ReturnType<Channels[C]>>;
export type Handlers = {
  [C in Channel]: (...args: Parameters<Channels[C]>) => Answer<C> | ReturnType<Channels[C]>;
};
export type Call = <C extends Channel>(channel: C, ...args: Parameters<Channels[C]>) => Answer<C>;

/** One-way events from the shell to the page. */
export interface ShellEvents {
  'app:updateProgress': UpdateProgress;
  'sync:heartbeat': { ts: number };
  'sync:progress': never;
  'db:status': StoreStatus;
}

export type Listen = <E extends keyof ShellEvents>(
  event: E,
  callback: (payload: ShellEvents[E]) => void,
) => () => void;

export function createBridge(call: Call, listen: Listen) {
  const ask =
    <C extends Channel>(channel: C) =>
    (...args: Parameters<Channels[C]>) =>
      call(channel, ...args);
  return {
    isDesktop: true as const,
    app: {
      info: ask('app:info'),
      checkUpdate: ask('app:checkUpdate'),
      applyUpdate: ask('app:applyUpdate'),
      reloadUi: ask('app:reloadUi'),
      onUpdateProgress: (callback: (progress: UpdateProgress) => void) =>
        listen('app:updateProgress', callback),
    },
    auth: { desktop: ask('auth:desktop') },
    mails: { openFolder: ask('mails:openFolder') },
    window: {
      isFullScreen: ask('window:isFullScreen'),
      setFullScreen: ask('window:setFullScreen'),
      toggleFullScreen: ask('window:toggleFullScreen'),
    },
    db: {
      all: (sql: string, params: SqlValue[] = []) => call('db:all', sql, params),
      get: (sql: string, params: SqlValue[] = []) => call('db:get', sql, params),
      run: (sql: string, params: SqlValue[] = []) => call('db:run', sql, params),
      execMany: ask('db:execMany'),
      flush: ask('db:flush'),
    },
    storeStatus: {
      get: ask('db:status'),
      onChange: (callback: (status: StoreStatus) => void) => listen('db:status', callback),
    },
    fs: {
      pickVideoFolder: ask('fs:pickVideoFolder'),
      pickVideoFile: ask('fs:pickVideoFile'),
      resolveVideo: ask('fs:resolveVideo'),
      saveFile: ask('fs:saveFile'),
      pickSaveFolder: ask('fs:pickSaveFolder'),
      writeFileInFolder: ask('fs:writeFileInFolder'),
    },
    downloads: { choosePlace: ask('download:choosePlace'), finish: ask('download:finish') },
    pdf: {
      fromHtml: async (html: string, opts: { landscape?: boolean } = {}) =>
        call('pdf:fromHtml', { html: await encodeInTurns(html), landscape: opts.landscape !== false }),
    },
    sync: {
      now: ask('sync:now'),
      onProgress: (callback: (payload: never) => void) => listen('sync:progress', callback),
    },
  };
}

type Bridge = ReturnType<typeof createBridge>;
type Has<Group extends keyof Bridge, Member extends keyof Bridge[Group]> = Pick<Bridge[Group], Member>;

/**
 * What each shell of level 3 has. A new function stays out of here: it is optional by itself, until the level is raised.
 * The last groups came later. They may be missing, but come whole.
 */
interface SureMembers {
  isDesktop: true;
  app: Has<'app', 'info' | 'checkUpdate' | 'applyUpdate' | 'reloadUi' | 'onUpdateProgress'>;
  auth: Has<'auth', 'desktop'>;
  window: Has<'window', 'isFullScreen' | 'setFullScreen' | 'toggleFullScreen'>;
  db: Has<'db', 'all' | 'get' | 'run' | 'execMany' | 'flush'>;
  fs: Has<
    'fs',
    'pickVideoFolder' | 'pickVideoFile' | 'resolveVideo' | 'saveFile' | 'pickSaveFolder' | 'writeFileInFolder'
  >;
  pdf: Has<'pdf', 'fromHtml'>;
  sync: Has<'sync', 'now' | 'onProgress'>;
  storeStatus?: Has<'storeStatus', 'get' | 'onChange'>;
  mails?: Has<'mails', 'openFolder'>;
  downloads?: Has<'downloads', 'choosePlace' | 'finish'>;
}

/** Shells of the same level differ: an interface has to do without whatever is optional here. */
export type DesktopBridge = SureMembers & { [Group in keyof Bridge]?: Partial<Bridge[Group]> } & {
  /** The disk path of a file that the user picked or dropped in the page. */
  filePath?: (file: File) => Promise<string | null>;
};

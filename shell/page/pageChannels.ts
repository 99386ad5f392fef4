import type { Call, ShellEvents } from '../../bridge/channels';

/** What the page script asks of the shell for itself; the user interface sees none of it. */
interface PageChannels {
  'page:openExternal': (address: string) => void;
  /** The disk path of the file that the page has put under this name for the moment. */
  'page:filePath': (globalName: string) => string | null;
  /** Everything is saved: the window may close now. */
  'page:close': () => void;
}

type PageCall = <C extends keyof PageChannels>(
  channel: C,
  ...args: Parameters<PageChannels[C]>
) => Promise<ReturnType<PageChannels[C]>>;
export type AnyCall = Call & PageCall;
export type PageHandlers = {
  [C in keyof PageChannels]: (
    ...args: Parameters<PageChannels[C]>
  ) => Promise<ReturnType<PageChannels[C]>> | ReturnType<PageChannels[C]>;
};

export interface Request {
  id: number;
  channel: string;
  args: unknown[];
}

export type Reply =
  | { id: number; value: unknown }
  | { id: number; error: { message: string; code?: unknown; status?: unknown } };

export interface EventMessage {
  event: keyof ShellEvents;
  payload: unknown;
}

/** Filled in by the shell at each start; the script keeps it to itself. */
export interface PageSetup {
  appOrigin: string;
  bridgeUrl: string;
  bridgeSecret: string;
  /** Where the local server answers for `zv-video://`. */
  videoBase: string;
  isDev: boolean;
  settings: Record<string, string | undefined>;
}

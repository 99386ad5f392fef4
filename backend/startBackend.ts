import { randomBytes } from 'node:crypto';
import path from 'node:path';
import { readAccessToken } from './accessTokens';
import { createAccounts } from './accounts';
import { createAiAnalysis } from './aiAnalysisApi';
import { answerAuth } from './authApi';
import { readCatalogue } from './catalogue';
import { type Caller, type Database, openDatabase } from './database';
import { lockFolder } from './folderLock';
import { FORBIDDEN_UPGRADE, isLoopbackOrigin, listen, type Reply, type Request } from './http';
import { readInstallation, saveInstallation } from './installation';
import type { LanguageModel } from './languageModel';
import { localProject } from './localProject';
import { type Mail, putIntoOutbox } from './outbox';
import { openRealtime } from './realtimeApi';
import { answerRest } from './restApi';
import { openStorage } from './storageApi';
import { answerWebOrigin, type WebOrigin } from './webOriginApi';

export interface BackendOptions {
  /** Everything that lasts lies here. Without it the backend lives in memory. */
  dataDir?: string;
  /** The wanted port; without it the one of the last start. A taken port gives way to a free one. */
  port?: number;
  /** The publishable key to expect; without it one of the backend's own making. */
  anonKey?: string;
  /** The address under which others reach it, when something stands before it. */
  publicUrl?: string;
  /** True: a new address must open a mailed link before it can sign in. */
  confirmEmails?: boolean;
  /** The key that the shell sends with desktop sign-ins; a new one at each start when missing. */
  desktopKey?: string;
  /** Where the web application lives, if not on this server. */
  webOrigin?: string;
  /** The built UI, served as update files and as a web page. */
  uiDir?: string;
  /** Whom users of the web page can ask for help. */
  support?: { supportEmail?: string; supportWhatsapp?: string; whatsappShare?: string };
  /** The account from which no administrator can take rights. */
  ownerEmail?: string;
  /** Writes the AI analyses; without it users get those of the rules. */
  languageModel?: LanguageModel;
  /** Keeps an image of a new database here: the next new backend starts much sooner. */
  imageDir?: string;
  /** Takes the mails instead of the outbox folder. */
  sendMail?: (mail: Mail) => void;
}

export interface Backend {
  url: string;
  anonKey: string;
  desktopKey: string;
  /** The folder that mails go to; null in memory. */
  outboxDir: string | null;
  /** The operator's own access, past all row rules. */
  database: Database;
  close: () => Promise<void>;
}

export async function startBackend(options: BackendOptions = {}): Promise<Backend> {
  const { dataDir } = options;
  const unlock = dataDir ? await lockFolder(dataDir) : () => {};
  const installation = readInstallation(dataDir);
  installation.anonKey = options.anonKey ?? installation.anonKey;
  const desktopKey = options.desktopKey || randomBytes(24).toString('base64url');
  const outboxDir = dataDir ? path.join(dataDir, 'outbox') : null;
  const database = await openDatabase({
    folder: dataDir && path.join(dataDir, 'database'),
    imageDir: options.imageDir,
  });
  await nameOwner(database, options.ownerEmail);
  const catalogue = await readCatalogue(database);
  const storage = await openStorage({
    database,
    signingSecret: installation.signingSecret,
    folder: dataDir && path.join(dataDir, 'files'),
  });
  const realtime = await openRealtime({ database, catalogue, callerOfToken });

  let publicUrl = '';
  const webOrigin = () => options.webOrigin ?? publicUrl;
  const accounts = createAccounts(database, {
    signingSecret: installation.signingSecret,
    confirmEmails: options.confirmEmails ?? false,
    sendMail: options.sendMail ?? ((mail) => outboxDir && putIntoOutbox(outboxDir, mail)),
    mailLink: (type, token, returnTo) =>
      `${publicUrl}/auth/v1/verify?${new URLSearchParams({ token, type, redirect_to: returnAddress(returnTo) })}`,
  });

  function returnAddress(wanted: string | null): string {
    const origin = wanted && URL.canParse(wanted) ? new URL(wanted).origin : '';
    return wanted && (origin === webOrigin() || isLoopbackOrigin(origin))
      ? wanted.split('#')[0]!
      : `${webOrigin()}/`;
  }

  const tokenOf = ({ headers }: Request) => /^Bearer (.+)$/i.exec(headers.authorization ?? '')?.[1] ?? '';
  const claimsOf = (request: Request) => readAccessToken(tokenOf(request), installation.signingSecret);

  /** Signed out, the client sends its publishable key as the token; a token that ran out is an error. */
  function callerOfToken(token: string): Caller | null {
    const claims = readAccessToken(token, installation.signingSecret);
    if (claims) return { role: 'authenticated', claims };
    return token === installation.anonKey ? { role: 'anon' } : null;
  }
  const callerOf = (request: Request): Caller | null =>
    request.headers.authorization ? callerOfToken(tokenOf(request)) : { role: 'anon' };

  const webApplication: WebOrigin = {
    project: localProject({ database, accounts, callerOf }),
    desktopKey,
    aiAnalysis: createAiAnalysis(options.languageModel),
    uiDir: options.uiDir,
    pageSettings: () => ({
      backendUrl: publicUrl,
      backendKey: installation.anonKey,
      webOrigin: webOrigin(),
      mailFolder: outboxDir ?? undefined,
      ...options.support,
    }),
  };

  const answer = (request: Request) =>
    /^\/(rest|auth|storage)\/v1\//.test(request.path)
      ? answerClient(request)
      : answerWebOrigin(webApplication, request);

  async function answerClient(request: Request): Promise<Reply> {
    // A plain form or link of a foreign page cannot send this header. Signed addresses have no need to.
    const isSigned =
      request.path === '/auth/v1/verify' ||
      (request.method !== 'POST' && request.path.startsWith('/storage/v1/object/sign/'));
    if (!isSigned && request.headers.apikey !== installation.anonKey) {
      return { status: 401, body: { message: 'Invalid API key' } };
    }
    if (request.path.startsWith('/auth/')) return answerAuth({ accounts, claimsOf, returnAddress }, request);
    const caller = callerOf(request);
    if (request.path.startsWith('/storage/')) return storage.answer(request, caller);
    if (!caller) return { status: 401, body: { code: 'PGRST301', message: 'JWT expired or invalid' } };
    return answerRest(database, catalogue, caller, request);
  }

  const server = await listen({
    port: options.port ?? installation.port,
    answer,
    openSocket(request, url, socket, head) {
      const isKnown =
        url.pathname === '/realtime/v1/websocket' && url.searchParams.get('apikey') === installation.anonKey;
      if (isKnown) realtime.accept(request, socket, head);
      else socket.end(FORBIDDEN_UPGRADE);
    },
  });
  const url = `http://127.0.0.1:${server.port}`;
  publicUrl = options.publicUrl ?? url;
  await saveInstallation(dataDir, { ...installation, port: server.port });
  return {
    url,
    anonKey: installation.anonKey,
    desktopKey,
    outboxDir,
    database,
    async close() {
      realtime.close();
      await server.close();
      await database.close();
      storage.close();
      unlock();
    },
  };
}

/** Also takes back the name that an earlier start has left. */
async function nameOwner(database: Database, ownerEmail = '') {
  await database.query(
    `insert into private.settings values ('owner_email', $1)
    on conflict (name) do update set value = excluded.value`,
    [ownerEmail],
  );
}

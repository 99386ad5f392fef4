import { homedir } from 'node:os';
import path from 'node:path';
import { languageModelIn, supportIn } from './deployment';
import { startBackend } from './startBackend';

/**
 * The local backend as a process of its own. Started by the application (`fork`), it reports where it
 * listens as one message, a `Backend` without `close`, and ends with the application.
 */
const { env } = process;

// The application ends a backend that falls silent: on a full disk the database's engine can spin for ever.
const SIGN_OF_LIFE_MS = 5000;
const giveSignOfLife = () => process.send?.('alive', undefined, undefined, () => {});
if (process.send) setInterval(giveSignOfLife, SIGN_OF_LIFE_MS).unref();

const backend = await startBackend({
  dataDir: env.ZV_BACKEND_DIR || path.join(homedir(), '.brellik-backend'),
  port: Number(env.ZV_BACKEND_PORT) || undefined,
  publicUrl: env.ZV_BACKEND_URL || undefined,
  anonKey: env.ZV_BACKEND_KEY || undefined,
  confirmEmails: env.ZV_CONFIRM_EMAILS === '1',
  desktopKey: env.DESKTOP_AUTH_SECRET?.trim(),
  webOrigin: env.ZV_WEB_ORIGIN || undefined,
  uiDir: env.ZV_UI_DIR || undefined,
  support: supportIn(env),
  ownerEmail: env.ZV_OWNER_EMAIL?.trim(),
  languageModel: languageModelIn(env),
  imageDir: env.ZV_BACKEND_IMAGES || undefined,
}).catch((error) => {
  // The database's engine throws things without a message when the disk is full.
  console.error('[backend]', error?.message ?? error);
  process.exit(1);
});

// Alone in its process, the database has nobody who clears away the old versions of changed rows. With their logos
// they would fill the disk.
const CLEANING_MS = 60_000;
const clean = () =>
  backend.database.exec('vacuum').catch((error) => console.warn('[backend] not cleaned:', error?.message));
setInterval(clean, CLEANING_MS).unref();

let isEnding = false;
async function end() {
  if (isEnding) return;
  isEnding = true;
  await backend.close();
  process.exit(0);
}
process.on('SIGINT', end);
process.on('SIGTERM', end);
process.on('disconnect', end);

const { url, anonKey, desktopKey, outboxDir } = backend;
const report = { url, anonKey, desktopKey, outboxDir };
// The application may have gone while this started.
if (process.send) process.send(report, undefined, undefined, (error) => void (error && end()));
else console.log(`Backend: ${url}\nPublishable key: ${anonKey}`);
console.log(`Mails go to ${outboxDir}`);

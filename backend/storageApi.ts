import { createHmac, randomUUID } from 'node:crypto';
import { mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { rm, stat, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { byteRange } from '../bridge/byteRange';
import { sameText } from './accessTokens';
import { asCaller, type Caller, type Database } from './database';
import { type Reply, type Request, refusal } from './http';

/** Answers `/storage/v1/object/...`: files whose rows, and the rules on them, lie in `storage.objects`. */
interface StorageApi {
  /** `caller` is null when the request's token has run out. */
  answer(request: Request, caller: Caller | null): Promise<Reply>;
  close(): void;
}

interface StorageOptions {
  database: Database;
  signingSecret: string;
  /** Where the files lie; without it in a folder that goes with `close`. */
  folder?: string;
}

interface StoredObject {
  id: string;
  name: string;
  metadata: { mimetype: string };
}

const storageError = (status: number, error: string, message: string) =>
  refusal({ status, body: { statusCode: String(status), error, message } });

/** Paused videos must not hold the few connections of a page: a player asks for what follows. */
const MEDIA_ANSWER_BYTES = 1024 * 1024;

/**
 * Whoever may see a file can pass its signed address on, and use it after his access has ended: that has to end soon.
 * Clients ask for as much.
 */
const LONGEST_ADDRESS_SECONDS = 6 * 60 * 60;

/** Its file stays when a clip is no longer shared, or its match is deleted, until the next start. */
const IS_IN_USE = `(bucket_id <> 'shared-clips' or name in (select storage_path from public.shared_clips))`;

/** A media type goes out as a header, and only as it came in. */
const MEDIA_TYPE = /^[\w.+-]+\/[\w.+-]+(; ?codecs="?[\w., +-]+"?)?$/;

export async function openStorage({ database, signingSecret, folder }: StorageOptions): Promise<StorageApi> {
  const root = folder ?? mkdtempSync(path.join(tmpdir(), 'backend-files-'));
  mkdirSync(root, { recursive: true, mode: 0o700 });
  // Never the path that was sent: it may lead anywhere.
  const fileOf = (id: string) => path.join(root, id);
  await removeStrayFiles(database, root);
  // A key of its own: no address can serve as an access token, nor the other way round.
  const addressKey = createHmac('sha256', signingSecret).update('file addresses').digest();

  const signature = (content: string) => createHmac('sha256', addressKey).update(content).digest('base64url');

  function signedAddress(bucket: string, name: string, seconds: number): string {
    const expires = Math.floor(Date.now() / 1000) + Math.min(seconds, LONGEST_ADDRESS_SECONDS);
    const token = `${expires}.${signature(`${expires}/${bucket}/${name}`)}`;
    return `/object/sign/${bucket}/${name}?token=${token}`;
  }

  async function upload(request: Request, caller: Caller, bucket: string, name: string): Promise<Reply> {
    const { rows } = await database.query<{ allowed_mime_types: string[] | null }>(
      'select allowed_mime_types from storage.buckets where id = $1',
      [bucket],
    );
    if (!rows[0]) throw storageError(404, 'Bucket not found', 'Bucket not found');
    const { type, content } = await sentFile(request);
    const allowed = rows[0].allowed_mime_types;
    if (!MEDIA_TYPE.test(type) || !(allowed?.some((wanted) => isOfType(type, wanted)) ?? true)) {
      throw storageError(415, 'invalid_mime_type', `mime type ${type} is not supported`);
    }
    const id = randomUUID();
    await writeFile(fileOf(id), content, { mode: 0o600 });
    try {
      await asCaller(database, caller, (transaction) =>
        transaction.query(
          `insert into storage.objects (id, bucket_id, name, owner_id, metadata)
          values ($1, $2, $3, auth.uid()::text, $4)`,
          [id, bucket, name, JSON.stringify({ mimetype: type, size: content.length })],
        ),
      );
    } catch (error) {
      await rm(fileOf(id), { force: true });
      throw refusedRow(error);
    }
    return { status: 200, body: { Id: id, Key: `${bucket}/${name}` } };
  }

  /** Those among `names` that the caller may read. */
  async function readable(caller: Caller, bucket: string, names: string[]): Promise<Set<string>> {
    const { rows } = await asCaller(database, caller, (transaction) =>
      transaction.query<{ name: string }>(
        'select name from storage.objects where bucket_id = $1 and name = any ($2)',
        [bucket, names],
      ),
    );
    return new Set(rows.map(({ name }) => name));
  }

  async function sign(request: Request, caller: Caller, bucket: string, name: string): Promise<Reply> {
    const { expiresIn, paths } = jsonBody(request);
    const seconds = Number(expiresIn);
    if (!(seconds > 0)) throw storageError(400, 'InvalidRequest', 'expiresIn must be a number above 0');
    const names = name ? [name] : listOfNames(paths);
    const found = await readable(caller, bucket, names);
    if (name) {
      if (!found.has(name)) throw notFound();
      return { status: 200, body: { signedURL: signedAddress(bucket, name, seconds) } };
    }
    const body = names.map((one) =>
      found.has(one)
        ? { path: one, signedURL: signedAddress(bucket, one, seconds), error: null }
        : {
            path: one,
            signedURL: null,
            error: 'Either the object does not exist or you do not have access to it',
          },
    );
    return { status: 200, body };
  }

  async function remove(request: Request, caller: Caller, bucket: string): Promise<Reply> {
    const { rows } = await asCaller(database, caller, (transaction) =>
      transaction.query<StoredObject>(
        'delete from storage.objects where bucket_id = $1 and name = any ($2) returning id, name, metadata',
        [bucket, listOfNames(jsonBody(request).prefixes)],
      ),
    );
    for (const { id } of rows) await rm(fileOf(id), { force: true });
    return { status: 200, body: rows };
  }

  /** Whoever has a signed address needs nothing else: media elements send no key. */
  async function play({ query, headers, method }: Request, bucket: string, name: string): Promise<Reply> {
    const [expires = '', given = ''] = (query.get('token') ?? '').split('.');
    const isSigned = sameText(given, signature(`${expires}/${bucket}/${name}`));
    const leftMs = Number(expires) * 1000 - Date.now();
    // Earlier versions signed for as long as was asked.
    if (!isSigned || leftMs <= 0 || leftMs > LONGEST_ADDRESS_SECONDS * 1000) {
      throw storageError(400, 'InvalidJWT', 'The address is not valid, or has run out');
    }
    const { rows } = await database.query<StoredObject>(
      `select id, name, metadata from storage.objects where bucket_id = $1 and name = $2 and ${IS_IN_USE}`,
      [bucket, name],
    );
    const file = rows[0] && fileOf(rows[0].id);
    const found = file && (await stat(file).catch(() => null));
    if (!file || !found) throw notFound();

    const sent = {
      'Content-Type': rows[0]!.metadata.mimetype,
      'Accept-Ranges': 'bytes',
      'Cache-Control': 'private, max-age=3600',
      // What somebody uploaded must never run as a page of this origin.
      'X-Content-Type-Options': 'nosniff',
      'Content-Security-Policy': 'sandbox',
    };
    const range = byteRange(headers.range, found.size);
    if (range === 'none')
      return { status: 416, headers: { ...sent, 'Content-Range': `bytes */${found.size}` } };
    if (method === 'HEAD' || found.size === 0) return { status: 200, headers: sent };
    const { start, end } = range ?? { start: 0, end: found.size - 1 };
    const last = range ? Math.min(end, start + MEDIA_ANSWER_BYTES - 1) : end;
    return {
      status: range ? 206 : 200,
      headers: range ? { ...sent, 'Content-Range': `bytes ${start}-${last}/${found.size}` } : sent,
      file: { path: file, start, end: last },
    };
  }

  return {
    async answer(request, caller) {
      const [, signs, bucket = '', rest = ''] =
        /^\/storage\/v1\/object\/(sign\/)?([^/]+)(?:\/(.+))?$/.exec(request.path) ?? [];
      const name = decoded(rest);
      const isRead = request.method === 'GET' || request.method === 'HEAD';
      if (signs && name && isRead) return play(request, bucket, name);
      if (!caller) throw storageError(400, 'InvalidJWT', '"exp" claim timestamp check failed');
      if (signs && request.method === 'POST') return sign(request, caller, bucket, name);
      if (!signs && name && request.method === 'POST') return upload(request, caller, bucket, name);
      if (!signs && !name && request.method === 'DELETE') return remove(request, caller, bucket);
      throw storageError(404, 'not_found', 'Not found');
    },
    close() {
      if (!folder) rmSync(root, { recursive: true, force: true });
    },
  };
}

/** What a deleted match, an upload that was cut short or a removed row left behind. */
async function removeStrayFiles(database: Database, root: string) {
  const { rows } = await database.query<{ id: string }>(
    `with strays as (delete from storage.objects where not ${IS_IN_USE})
    select id from storage.objects where ${IS_IN_USE}`,
  );
  const kept = new Set(rows.map(({ id }) => id));
  for (const id of readdirSync(root)) {
    if (!kept.has(id)) rmSync(path.join(root, id), { recursive: true, force: true });
  }
}

/** The file of a form, whose other fields are about caches. */
async function sentFile({ headers, bytes }: Request): Promise<{ type: string; content: Buffer }> {
  const type = headers['content-type'] ?? '';
  if (!type.startsWith('multipart/form-data')) return { type, content: bytes };
  const form = await new Response(new Uint8Array(bytes), { headers: { 'Content-Type': type } })
    .formData()
    .catch(() => null);
  const file = form?.get('');
  if (!(file instanceof Blob)) throw storageError(400, 'InvalidRequest', 'The form holds no file');
  return { type: file.type, content: Buffer.from(await file.arrayBuffer()) };
}

/** `wanted` may end with "/*". */
const isOfType = (type: string, wanted: string) =>
  wanted.endsWith('/*') ? type.startsWith(wanted.slice(0, -1)) : type.split(';')[0] === wanted;

const notFound = () => storageError(404, 'not_found', 'Object not found');

function refusedRow(error: unknown) {
  const { code, message } = error as { code?: string; message: string };
  if (code === '23505') return storageError(409, 'Duplicate', 'The resource already exists');
  if (code === '42501') return storageError(403, 'Unauthorized', message);
  return error;
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    throw storageError(400, 'InvalidKey', 'Invalid key');
  }
}

function jsonBody({ body }: Request): Record<string, unknown> {
  try {
    return Object(JSON.parse(body));
  } catch {
    throw storageError(400, 'InvalidRequest', 'Invalid JSON');
  }
}

function listOfNames(names: unknown): string[] {
  if (Array.isArray(names) && names.every((name) => typeof name === 'string')) return names;
  throw storageError(400, 'InvalidRequest', 'A list of paths is needed');
}

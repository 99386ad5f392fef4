/*
 * Keeps the open sockets with the channels each has joined, and feeds them from two sides.
 * Triggers report changed rows on `row_changes`; their ids are gathered, and after a short pause
 * `tell` has the rows read for each channel with the rights of its token. Clients send text
 * frames, which `receive` and `answer` turn into joins, leaves and new tokens, or bytes, which
 * `passOn` hands to the account's other sockets on the topic. A closed socket takes its channels
 * with it.
 */
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Catalogue, Table } from './catalogue';
import { asCaller, type Caller, type Database } from './database';
import { condition, type Statement } from './restQuery';

/** Answers `/realtime/v1/websocket`: tells subscribers of rows that were added or changed, and of each other's messages. */
export interface Realtime {
  accept(request: IncomingMessage, socket: Duplex, head: Buffer): void;
  close(): void;
}

interface RealtimeOptions {
  database: Database;
  catalogue: Catalogue;
  /** Null once the token has run out. */
  callerOfToken: (token: string) => Caller | null;
}

type ChangeKind = 'INSERT' | 'UPDATE';

/** What a channel asked to hear of, as the client sent it. */
interface Wish {
  event: ChangeKind | '*';
  schema: string;
  table: string;
  filter?: string;
  /**
   * Given by `join`. Each change carries the ids of the wishes it fulfils, so that the client
   * knows which of its listeners to call.
   */
  id: number;
}

interface Channel {
  client: WebSocket;
  topic: string;
  /**
   * Empty when signed out. It can run out or be replaced while the channel stays open, so it is
   * turned into a caller anew at each use.
   */
  token: string;
  wishes: Wish[];
}

/**
 * A reply repeats both refs of its question. What the server sends unasked has null for both.
 */
type Frame = [joinRef: string | null, ref: string | null, topic: string, event: string, payload: unknown];

/** A push of many rows is read once, not row by row. */
const GATHER_MS = 30;
const MESSAGE_KIND = 3;
const LARGEST_FRAME_BYTES = 256 * 1024;
const MOST_CHANNELS = 100;
/** A hosted project cuts larger changes down to their short values. */
const LARGEST_RECORD_LENGTH = 1024 * 1024;
const SHORT_VALUE_LENGTH = 64;

export async function openRealtime({
  database,
  catalogue,
  callerOfToken,
}: RealtimeOptions): Promise<Realtime> {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: LARGEST_FRAME_BYTES });
  // A socket has its entry from the upgrade until it closes, even with no channel; `join` and
  // `answer` count on that.
  const channels = new Map<WebSocket, Map<string, Channel>>();
  let wishCount = 0;

  // By table, then by row id: what has changed since the last `tell`.
  const changes = new Map<string, Map<string, ChangeKind>>();
  let gathering: ReturnType<typeof setTimeout> | undefined;

  await watchPublishedTables(database);
  await database.listen('row_changes', (payload) => {
    if (channels.size === 0) return;
    const { table, type, id } = JSON.parse(payload) as { table: string; type: ChangeKind; id: string };
    const ofTable = changes.get(table) ?? new Map<string, ChangeKind>();
    changes.set(table, ofTable);
    // A row that was added and changed at once is a new one.
    if (!ofTable.has(id)) ofTable.set(id, type);
    // A running timer is not started again, so a steady stream of changes cannot put the telling
    // off. Changes at 0, 10 and 25 ms all go out at about 30.
    gathering ??= setTimeout(tell, GATHER_MS);
  });

  function tell() {
    gathering = undefined;
    // The reads below take a while. What changes meanwhile goes into the emptied map and is told
    // in the next round.
    const gathered = new Map(changes);
    changes.clear();
    for (const channel of [...channels.values()].flatMap((ofClient) => [...ofClient.values()])) {
      tellChannel(channel, gathered).catch((error) => console.error('[backend] realtime:', error?.stack));
    }
  }

  /** Reads the rows again as the subscriber, so that the row rules decide what he hears of. */
  async function tellChannel(channel: Channel, gathered: typeof changes) {
    for (const [name, kinds] of gathered) {
      const table = catalogue.tables.get(name)!;
      const ofTable = channel.wishes.filter((wish) => wish.table === name);
      // One read for each different filter, not for each wish: an INSERT and an UPDATE wish with
      // the same filter share it. No filter counts as one of its own.
      for (const filter of new Set(ofTable.map((wish) => wish.filter))) {
        const wishes = ofTable.filter((wish) => wish.filter === filter);
        const wanted = [...kinds].filter(([, kind]) => wishes.some((wish) => isOfKind(wish, kind)));
        const caller = channel.token ? callerOfToken(channel.token) : null;
        // Signed out there is nothing to read.
        if (caller?.role !== 'authenticated' || wanted.length === 0) continue;
        const ids = wanted.map(([id]) => id);
        // A row that the subscriber may not see, that the filter leaves out or that is gone by now
        // does not come back, so he hears nothing of it.
        for (const record of await readRows(caller, table, ids, filter)) {
          // A numeric id is a number in the record, but the keys of `kinds` are texts.
          const kind = kinds.get(String(record.id))!;
          const heard = wishes.filter((wish) => isOfKind(wish, kind)).map((wish) => wish.id);
          send(channel.client, [
            null,
            null,
            channel.topic,
            'postgres_changes',
            changeOf(table, kind, record, heard),
          ]);
        }
      }
    }
  }

  async function readRows(caller: Caller, table: Table, ids: string[], filter?: string) {
    // The ids take `$1`, so they must be in `values` before the filter's condition is added to the
    // statement.
    const statement: Statement = { table, values: [ids] };
    const narrowed = filter ? `and ${filterCondition(statement, filter)}` : '';
    const { rows } = await asCaller(database, caller, (transaction) =>
      transaction.query<{ record: Record<string, unknown> }>(
        `select to_json(r) as record from public."${table.name}" r where id::text = any ($1) ${narrowed}`,
        statement.values,
      ),
    );
    return rows.map(({ record }) => record);
  }

  function join(client: WebSocket, topic: string, payload: JoinPayload) {
    const ofClient = channels.get(client)!;
    // The count runs on across all sockets. The id stands after the spread, so one sent by the
    // client does not count.
    const wishes = (payload.config?.postgres_changes ?? []).map((wish) => ({ ...wish, id: ++wishCount }));
    for (const wish of wishes) {
      const table = wish.schema === 'public' && catalogue.tables.get(wish.table);
      if (!table) throw new Error(`Unable to subscribe to changes of ${wish.schema}.${wish.table}`);
      // The condition itself is thrown away. A filter that cannot be turned into one fails the
      // join here, not every later read.
      if (wish.filter) filterCondition({ table, values: [] }, wish.filter);
    }
    if (ofClient.size >= MOST_CHANNELS) throw new Error('Too many channels');
    const token = payload.access_token ?? '';
    if (token && !callerOfToken(token)) throw new Error('The token has run out');
    // Reached only when all checks have passed, so a refused join leaves no channel. Joining a
    // topic again replaces its channel.
    ofClient.set(topic, { client, topic, token, wishes });
    return { postgres_changes: wishes };
  }

  /** To the other devices of the account that are on the topic. */
  function passOn(from: WebSocket, bytes: Buffer) {
    const { topic, ...message } = readMessage(bytes);
    const accountOn = (client: WebSocket) => {
      const caller = callerOfToken(channels.get(client)?.get(topic)?.token ?? '');
      return caller?.role === 'authenticated' ? caller.claims.sub : null;
    };
    const account = accountOn(from);
    // Without an account the loop has nothing to go through. Otherwise two signed-out clients,
    // both null, would pass for the same account.
    for (const client of account ? channels.keys() : []) {
      if (client === from || accountOn(client) !== account) continue;
      send(client, [null, null, topic, 'broadcast', { type: 'broadcast', ...message }]);
    }
  }

  // Null means that no reply is sent; an empty object is a plain `ok`.
  function answer(client: WebSocket, [, , topic, event, payload]: Frame): object | null {
    const ofClient = channels.get(client)!;
    switch (event) {
      case 'phx_join':
        return join(client, topic, payload as JoinPayload);
      case 'phx_leave':
        ofClient.delete(topic);
        return {};
      case 'access_token': {
        const channel = ofClient.get(topic);
        if (channel) channel.token = String((payload as JoinPayload).access_token);
        return null;
      }
      default:
        return event === 'heartbeat' ? {} : null;
    }
  }

  function receive(client: WebSocket, text: string) {
    const frame = JSON.parse(text) as Frame;
    const [joinRef, ref, topic] = frame;
    const reply = (status: string, response: object) =>
      send(client, [joinRef, ref, topic, 'phx_reply', { status, response }]);
    // A request that fails here gets an `error` reply and the socket stays open. Text that is no
    // JSON has already thrown above, which closes the socket.
    try {
      const response = answer(client, frame);
      if (response) reply('ok', response);
    } catch (error) {
      reply('error', { reason: reasonOf(error) });
    }
  }

  return {
    accept(request, socket, head) {
      sockets.handleUpgrade(request, socket, head, (client) => {
        channels.set(client, new Map());
        client.on('close', () => channels.delete(client));
        // Node throws an `error` event that nobody listens to, which would end the process. The
        // `close` that follows does the clearing up.
        client.on('error', () => {});
        client.on('message', (data, isBinary) => {
          try {
            if (isBinary) passOn(client, data as Buffer);
            else receive(client, String(data));
          } catch {
            // 1003 is the websocket code for data that cannot be accepted.
            client.close(1003);
          }
        });
      });
    },
    close() {
      clearTimeout(gathering);
      channels.clear();
      // Ends the connections at once, without waiting for the clients to agree.
      for (const client of sockets.clients) client.terminate();
    },
  };
}

interface JoinPayload {
  access_token?: string;
  config?: { postgres_changes?: Omit<Wish, 'id'>[] };
}

/** What clients tell each other comes in bytes: seven numbers, five of them the lengths of the texts that follow. */
function readMessage(bytes: Buffer): { topic: string; event: string; payload: unknown } {
  // Byte 0 is the kind and bytes 1 to 5 are the lengths; byte 6 is not looked at. With lengths 1,
  // 1, 5, 4 and 0 the topic is in bytes 9 to 13, the event in 14 to 17, and the JSON begins at 18.
  const [kind, ...lengths] = bytes.subarray(0, 6);
  if (kind !== MESSAGE_KIND) throw new Error('Unknown message');
  let end = 7;
  const [, , topic = '', event = ''] = lengths.map((length) => {
    end += length;
    return bytes.toString('utf8', end - length, end);
  });
  return { topic, event, payload: JSON.parse(bytes.toString('utf8', end)) };
}

const isOfKind = ({ event }: Wish, kind: ChangeKind) => event === '*' || event === kind;

const reasonOf = (error: unknown) =>
  (error as { reply?: { body?: { message?: string } } }).reply?.body?.message ?? (error as Error).message;

/** `match_id=eq.5` */
function filterCondition(statement: Statement, filter: string): string {
  // Splits at the first `=`, so the value may hold more of them: `name=eq.a=b` gives `name` and
  // `eq.a=b`. Without a match both parts are empty.
  const [, column = '', expression = ''] = /^([^=]+)=(.*)$/s.exec(filter) ?? [];
  return condition(statement, column, expression);
}

function changeOf(table: Table, type: ChangeKind, row: Record<string, unknown>, ids: number[]) {
  const isTooLarge = JSON.stringify(row).length > LARGEST_RECORD_LENGTH;
  // Measured as JSON, quotes included: a plain text of 62 characters just fits, one of 63 is left
  // out.
  const isShort = (value: unknown) => (JSON.stringify(value) ?? '').length <= SHORT_VALUE_LENGTH;
  const record = isTooLarge
    ? Object.fromEntries(Object.entries(row).filter(([, value]) => isShort(value)))
    : row;
  return {
    ids,
    data: {
      schema: 'public',
      table: table.name,
      type,
      commit_timestamp: new Date().toISOString(),
      columns: [...table.columns].map(([name, type]) => ({ name, type })),
      record,
      old_record: {},
      errors: isTooLarge ? ['Error 413: Payload Too Large'] : null,
    },
  };
}

function send(client: WebSocket, frame: Frame) {
  // The socket may have closed while the rows were being read.
  if (client.readyState === client.OPEN) client.send(JSON.stringify(frame));
}

/** The publication says of which tables a hosted project tells. */
async function watchPublishedTables(database: Database) {
  const { rows } = await database.query<{ tablename: string }>(
    `select tablename from pg_publication_tables where pubname = 'supabase_realtime' and schemaname = 'public'`,
  );
  for (const { tablename } of rows) {
    // `or replace` lets each start run this again. Rows with an id of 1000 characters or more set
    // off nothing, as the id has to fit into a notification, which PostgreSQL keeps under 8000
    // bytes.
    await database.exec(`create or replace trigger tell_change after insert or update on public."${tablename}"
      for each row when (length(new.id::text) < 1000) execute function realtime.tell_change()`);
  }
}

/*
 * Turns an HTTP request on a table or function into at most one SQL statement, and its result into
 * a reply. The path is looked up in the catalogue, the method picks the kind of statement, filters
 * come from the query string, and bodies go to the database as a JSON parameter. The database
 * builds the JSON text of the answer, so rows are passed on without being parsed here. The work
 * runs inside `asCaller`, and what the database refuses is translated into a status, code and
 * message on the way out.
 */
import type { Catalogue, Table } from './catalogue';
import { asCaller, type Caller, type Database, type Transaction } from './database';
import { type Reply, type Request, refusal } from './http';
import {
  badRequest,
  columnName,
  orderClause,
  type Statement,
  selectedColumns,
  splitList,
  unquoted,
  whereClause,
} from './restQuery';

/** A hosted project answers no more rows than this to one request. */
const LARGEST_PAGE = 1000;

type Json = Record<string, unknown>;

/** Answers `/rest/v1/<table>` and `/rest/v1/rpc/<function>`. */
export async function answerRest(
  database: Database,
  catalogue: Catalogue,
  caller: Caller,
  request: Request,
): Promise<Reply> {
  // A path that does not match leaves `name` empty, finds no table and ends in the 404 below. So
  // does a second segment after anything but `rpc`.
  const [, name = '', functionName] = request.path.match(/^\/rest\/v1\/([^/]+)(?:\/([^/]+))?$/) ?? [];
  try {
    // The reply is built within the callback too: `asAccepted` may refuse after a write has run,
    // and that error must reach `asCaller` for the change to be undone.
    return await asCaller(database, caller, (transaction) => {
      if (name === 'rpc' && functionName) return callFunction(transaction, catalogue, functionName, request);
      const table = catalogue.tables.get(name);
      if (!table || functionName) {
        throw badRequest('PGRST205', `Could not find the table 'public.${name}' in the schema cache`, 404);
      }
      return answerTable(transaction, table, request);
    });
  } catch (error) {
    throw databaseRefusal(error, caller);
  }
}

function answerTable(transaction: Transaction, table: Table, request: Request): Promise<Reply> {
  switch (request.method) {
    case 'GET':
    case 'HEAD':
      return readRows(transaction, table, request);
    case 'POST':
      return insertRows(transaction, table, request);
    case 'PATCH':
      return updateRows(transaction, table, request);
    case 'DELETE':
      return deleteRows(transaction, table, request);
    default:
      throw badRequest('PGRST117', `Unsupported HTTP method: ${request.method}`, 405);
  }
}

async function readRows(transaction: Transaction, table: Table, { query, headers, method }: Request) {
  // `whereClause` fills `values` while it writes the text. `from` can then stand in the statement
  // twice, for the page and for the count, with both sharing the same placeholders.
  const statement: Statement = { table, values: [] };
  const from = `from public."${table.name}" ${whereClause(statement, query)}`;
  // `limit=5000` and no limit at all both give 1000; `limit=2` gives 2.
  const limit = Math.min(wholeNumber(query, 'limit') ?? LARGEST_PAGE, LARGEST_PAGE);
  const offset = wholeNumber(query, 'offset') ?? 0;
  const counted = prefers(headers, 'count=exact');
  const { rows } = await transaction.query<{ body: string; size: number; total: number | null }>(
    `select coalesce(json_agg(r), '[]')::text as body, count(*)::int as size,
      ${counted ? `(select count(*) ${from})::int` : 'null::int'} as total
    from (select ${selectedColumns(table, query.get('select'))} ${from}
      ${orderClause(table, query.get('order'))} limit ${limit} offset ${offset}) r`,
    statement.values,
  );
  // An aggregate without `group by` yields one row even when nothing matches, so `rows[0]` exists.
  const { body, size, total } = rows[0]!;
  const range = size > 0 ? `${offset}-${offset + size - 1}` : '*';
  return {
    status: total !== null && size < total ? 206 : 200,
    headers: { 'Content-Range': `${range}/${total ?? '*'}` },
    body: method === 'HEAD' ? undefined : asAccepted(headers, body, size),
  };
}

async function insertRows(transaction: Transaction, table: Table, request: Request) {
  const { query } = request;
  const parsed = parseJson(request.body);
  const rows = [parsed].flat();
  const sentColumns = query.get('columns');
  const names = sentColumns ? splitList(sentColumns).map(unquoted) : Object.keys(rows[0] ?? {});
  // Without `columns` the first row decides which fields are written, so a row with other fields
  // is refused rather than losing values or gaining nulls.
  if (!sentColumns && rows.some((row) => !hasExactly(row, names))) {
    throw badRequest('PGRST102', 'All object keys must match');
  }
  const columns = writtenColumns(table, names);
  const target = `insert into public."${table.name}"`;
  const values: unknown[] = [];
  let sql = `${target} default values`;
  // A lone `{}` names no columns and keeps `default values`, which takes no parameter.
  if (columns.length > 0 || rows.length !== 1) {
    // The text goes on as it was sent, so large numbers keep digits that `JSON.parse` would round.
    // The recordset function needs a list, hence the brackets around a single object.
    values.push(Array.isArray(parsed) ? request.body : `[${request.body}]`);
    // Only the sent columns are listed; the others get their defaults instead of the nulls that
    // the recordset holds for them.
    sql = `${target} (${columns}) select ${columns} from json_populate_recordset(null::public."${table.name}", $1::json)`;
  }
  if (rows.length === 0) return writeReply(request, { status: 201, body: '[]', size: 0 });
  return write(transaction, table, request, 201, `${sql} ${conflictClause(table, request, columns)}`, values);
}

/**
 * Gives the upsert part of an insert, or '' when the request asks for neither resolution, so that
 * a duplicate key fails.
 */
function conflictClause(table: Table, { query, headers }: Request, columns: string[]): string {
  const merge = prefers(headers, 'resolution=merge-duplicates');
  if (!merge && !prefers(headers, 'resolution=ignore-duplicates')) return '';
  const target = query.get('on_conflict')?.split(',') ?? table.primaryKey;
  const keys = target.map((name) => columnName(table, name.trim()));
  // `excluded` is the row that was to be inserted. Columns that were not sent are not in this
  // list, so the stored row keeps its values there.
  const changes = columns.map((column) => `${column} = excluded.${column}`);
  // A merge without columns has nothing to set, and `update set` with an empty list would be a
  // syntax error.
  return `on conflict (${keys}) do ${merge && changes.length > 0 ? `update set ${changes}` : 'nothing'}`;
}

async function updateRows(transaction: Transaction, table: Table, request: Request) {
  const patch = parseJson(request.body);
  const columns = writtenColumns(table, Object.keys(patch));
  if (columns.length === 0) return writeReply(request, { status: 200, body: '[]', size: 0 });
  // The body takes `$1`, so the filters start at `$2`; `requiredFilter` has to add to this same
  // list.
  const statement: Statement = { table, values: [request.body] };
  const where = requiredFilter(statement, request, 'UPDATE');
  return write(
    transaction,
    table,
    request,
    200,
    `update public."${table.name}" set (${columns}) =
      (select ${columns} from json_populate_record(null::public."${table.name}", $1::json)) ${where}`,
    statement.values,
  );
}

async function deleteRows(transaction: Transaction, table: Table, request: Request) {
  const statement: Statement = { table, values: [] };
  const where = requiredFilter(statement, request, 'DELETE');
  return write(
    transaction,
    table,
    request,
    200,
    `delete from public."${table.name}" ${where}`,
    statement.values,
  );
}

/** A hosted project refuses to change a whole table at once. */
function requiredFilter(statement: Statement, { query }: Request, action: string): string {
  const where = whereClause(statement, query);
  if (!where) throw badRequest('21000', `${action} requires a WHERE clause`);
  return where;
}

/** Runs a changing statement and answers the changed rows when the caller wants them back. */
async function write(
  transaction: Transaction,
  table: Table,
  request: Request,
  status: number,
  sql: string,
  values: unknown[],
) {
  if (!prefers(request.headers, 'return=representation')) {
    await transaction.query(sql, values);
    return { status: status === 201 ? 201 : 204 };
  }
  // `returning *` hands over full rows, from which the outer select picks the requested columns.
  const { rows } = await transaction.query<{ body: string; size: number }>(
    `with changed as (${sql} returning *)
    select coalesce(json_agg(r), '[]')::text as body, count(*)::int as size
    from (select ${selectedColumns(table, request.query.get('select'))} from changed) r`,
    values,
  );
  return writeReply(request, { status, ...rows[0]! });
}

function writeReply(
  { headers }: Request,
  { status, body, size }: { status: number; body: string; size: number },
) {
  const wanted = prefers(headers, 'return=representation');
  return { status, body: wanted ? asAccepted(headers, body, size) : undefined };
}

async function callFunction(transaction: Transaction, catalogue: Catalogue, name: string, request: Request) {
  const args = request.body ? parseJson(request.body) : {};
  const names = Object.keys(args);
  const target = catalogue.functions.get(name);
  // Arguments are matched by name: an unknown name, or fewer than the required number, counts as
  // no such function.
  if (!target || names.length < target.requiredArgs || names.some((arg) => !target.args.has(arg))) {
    const signature = names.length > 0 ? `(${names.join(', ')})` : ' without parameters';
    throw badRequest(
      'PGRST202',
      `Could not find the function public.${name}${signature} in the schema cache`,
      404,
    );
  }
  // Argument names may stand in the text because the catalogue has them; their values come from
  // `$1`. For `{"a":1}` and the type `integer` this gives `"a" => a."a"` and the record definition
  // `"a" integer`.
  const passed = names.map((arg) => `"${arg}" => a."${arg}"`);
  const types = names.map((arg) => `"${arg}" ${target.args.get(arg)}`);
  // Without arguments nothing refers to `$1`, so the list of values below must be empty as well.
  const source = names.length > 0 ? `from json_to_record($1::json) as a (${types})` : '';
  const { rows } = await transaction.query<{ body: string | null }>(
    `select to_json(public."${name}"(${passed}))::text as body ${source}`,
    names.length > 0 ? [request.body] : [],
  );
  // `to_json` of an SQL null is null and not text, so the JSON word is put in its place.
  return target.returnsNothing ? { status: 204 } : { status: 200, body: rows[0]?.body ?? 'null' };
}

function writtenColumns(table: Table, names: string[]): string[] {
  // Checked before `columnName`, which would answer an unknown name with 42703, the code for
  // filters.
  const unknown = names.find((name) => !table.columns.has(name));
  if (unknown !== undefined) {
    throw badRequest(
      'PGRST204',
      `Could not find the '${unknown}' column of '${table.name}' in the schema cache`,
    );
  }
  return names.map((name) => columnName(table, name));
}

const hasExactly = (row: Json, names: string[]) =>
  Object.keys(row).length === names.length && names.every((name) => name in row);

/** The whole list, or its only row when the caller accepts nothing but one object. */
function asAccepted(headers: Request['headers'], body: string, size: number): string {
  if (!headers.accept?.includes('application/vnd.pgrst.object+json')) return body;
  // Cuts the brackets off a list of one: `[{"id":"p1"}]` becomes `{"id":"p1"}`.
  if (size === 1) return body.slice(1, -1);
  throw refusal({
    status: 406,
    body: {
      code: 'PGRST116',
      message: 'Cannot coerce the result to a single JSON object',
      details: `The result contains ${size} rows`,
      hint: null,
    },
  });
}

/**
 * The header may be absent, one string or several, each with entries parted by commas. Entries are
 * compared whole.
 */
const prefers = (headers: Request['headers'], preference: string) =>
  [headers.prefer ?? []]
    .flat()
    .join(',')
    .split(',')
    .some((entry) => entry.trim() === preference);

function wholeNumber(query: URLSearchParams, name: string): number | null {
  const text = query.get(name);
  if (text === null) return null;
  // Digits alone get through, because the number is written into the statement's text; 15 of them
  // stay within the integers that a double holds exactly. `-1` and an empty value are refused.
  if (!/^\d{1,15}$/.test(text)) throw badRequest('PGRST100', `"failed to parse ${name} parameter"`);
  return Number(text);
}

/** An object or a list of objects. */
function parseJson(body: string): Json | Json[] {
  try {
    const value = JSON.parse(body);
    // `null`, numbers and strings are refused; an empty list passes.
    if ([value].flat().every((row) => row && typeof row === 'object')) return value;
  } catch {
    // refused below
  }
  throw badRequest('PGRST102', 'Empty or invalid json');
}

/**
 * The first matching prefix counts. Two characters cover a whole class, so `40001` gives 500;
 * codes not listed, such as `23502`, give 400.
 */
const STATUS_OF_CODE: [prefix: string, status: number][] = [
  ['42501', 403],
  ['23503', 409],
  ['23505', 409],
  ['42P01', 404],
  ['42883', 404],
  ['40', 500],
  ['53', 503],
  ['57', 500],
  ['XX', 500],
];

/** What the database refused, in the words and with the status that the client expects. */
function databaseRefusal(error: unknown, caller: Caller) {
  const { code, message, detail, hint } = error as Record<string, string | undefined>;
  // Errors that already carry a `reply`, and those without a five-character code, pass through
  // unchanged.
  if (!(error instanceof Error) || 'reply' in error || !/^[0-9A-Z]{5}$/.test(code ?? '')) return error;
  const status = STATUS_OF_CODE.find(([prefix]) => code!.startsWith(prefix))?.[1] ?? 400;
  // Missing rights give 403 to a signed-in caller but 401 to one who is signed out.
  return refusal({
    status: status === 403 && caller.role === 'anon' ? 401 : status,
    body: { code, message, details: detail ?? null, hint: hint ?? null },
  });
}

/*
 * Translates the query string of a REST address into pieces of SQL: the column list, the order and
 * the where clause. Column names enter the text only after they were found in the table's columns,
 * and compared values go into `Statement.values`, where their position gives the placeholder. A
 * statement must therefore run with the same list that its clauses were built on. `splitList` cuts
 * lists but leaves quotes in place, and `unquoted` removes them afterwards from single items.
 */
import type { Table } from './catalogue';
import { refusal } from './http';

/** A statement in the making: values join `values` and leave only their placeholder in the text. */
export interface Statement {
  table: Table;
  values: unknown[];
}

export const badRequest = (code: string, message: string, status = 400) =>
  refusal({ status, body: { code, message, details: null, hint: null } });

const quoted = (name: string) => `"${name.replaceAll('"', '""')}"`;

/** The column as it may stand in a statement. */
export function columnName(table: Table, name: string): string {
  if (!table.columns.has(name)) {
    throw badRequest('42703', `column ${table.name}.${name} does not exist`);
  }
  return quoted(name);
}

/** `select=id,name` or `*`. */
export function selectedColumns(table: Table, select: string | null): string {
  const names = splitList(select || '*').map((name) => unquoted(name.trim()));
  return names.map((name) => (name === '*' ? '*' : columnName(table, name))).join(', ');
}

/** `order=updated_at.desc,id`. */
export function orderClause(table: Table, order: string | null): string {
  if (!order) return '';
  const terms = splitList(order).map((term) => {
    // The name is matched lazily, so known endings are taken off it: `updated_at.desc.nullslast`
    // gives `updated_at`, `.desc` and `.nullslast`. Another ending stays part of the name, which
    // then has to be a column.
    const [, name = '', direction = '', nulls = ''] =
      /^(.+?)(\.asc|\.desc)?(\.nullsfirst|\.nullslast)?$/.exec(term) ?? [];
    const sqlNulls = nulls && (nulls === '.nullsfirst' ? ' nulls first' : ' nulls last');
    return `${columnName(table, unquoted(name))}${direction.replace('.', ' ')}${sqlNulls}`;
  });
  return `order by ${terms.join(', ')}`;
}

const NO_FILTERS = new Set(['select', 'order', 'limit', 'offset', 'columns', 'on_conflict']);

/** All filters of the address joined by AND, or '' without any. */
export function whereClause(statement: Statement, query: URLSearchParams): string {
  // Spreading keeps repeated names, so two bounds on one column both count. Joining name and value
  // turns `or=(…)` into `or(…)`, the form that a nested group has.
  const conditions = [...query]
    .filter(([name]) => !NO_FILTERS.has(name))
    .map(([name, value]) => groupCondition(statement, name + value) ?? condition(statement, name, value));
  return conditions.length > 0 ? `where ${conditions.join(' and ')}` : '';
}

/** `or(a.eq.1,and(b.gt.2,c.is.null))`, or null when the text is no group. */
function groupCondition(statement: Statement, text: string): string | null {
  const [, not, operator, content] = /^(not\.)?(and|or)\((.*)\)$/s.exec(text) ?? [];
  if (!operator || !content) return null;
  const members = splitList(content).map((member) => {
    const group = groupCondition(statement, member);
    if (group) return group;
    const [, name = '', expression = ''] = /^("(?:[^"\\]|\\.)*"|[^.]*)\.(.*)$/s.exec(member) ?? [];
    return condition(statement, unquoted(name), expression, unquoted);
  });
  // The parentheses keep an `or` apart from the conditions that `and` joins to it.
  return `${not ? 'not ' : ''}(${members.join(` ${operator} `)})`;
}

const COMPARISONS: Record<string, string> = { eq: '=', neq: '<>', gt: '>', gte: '>=', lt: '<', lte: '<=' };
const IS_VALUES = new Set(['null', 'not_null', 'true', 'false', 'unknown']);

/** `eq.5`, `not.in.(a,"b,c")`: only inside a group is a single value quoted too. */
export function condition(
  statement: Statement,
  name: string,
  expression: string,
  readValue = (value: string) => value,
): string {
  const column = columnName(statement.table, name);
  const type = statement.table.columns.get(name);
  const [, not, operator = '', value = ''] = /^(not\.)?([a-z]+)\.(.*)$/s.exec(expression) ?? [];
  // `push` returns the new length, which is the number of the placeholder just filled: `$2` if the
  // list held one value before.
  const bind = (bound: unknown) => `$${statement.values.push(bound)}`;

  const sql = () => {
    const comparison = COMPARISONS[operator];
    // The value is bound as text and the database casts it to the column's type, so 20 is greater
    // than 3, which it would not be as text.
    if (comparison) return `${column} ${comparison} ${bind(readValue(value))}::text::${type}`;
    if (operator === 'like' || operator === 'ilike') {
      // `*CLEO%` becomes `%CLEO%`: both signs work as wildcards.
      return `${column}::text ${operator} ${bind(readValue(value).replaceAll('*', '%'))}`;
    }
    if (operator === 'is' && IS_VALUES.has(value)) return `${column} is ${value.replace('_', ' ')}`;
    if (operator === 'in' && value.startsWith('(') && value.endsWith(')')) {
      // `splitList('')` gives one empty item, so `()` needs its own case to match nothing.
      const members = value === '()' ? [] : splitList(value.slice(1, -1)).map(unquoted);
      return `${column} = any (${bind(members)}::text[]::${type}[])`;
    }
    throw badRequest('PGRST100', `"failed to parse filter (${expression.slice(0, 60)})"`);
  };
  return not ? `not (${sql()})` : sql();
}

/** Splits at the commas that stand neither in quotes nor in parentheses. */
export function splitList(text: string): string[] {
  const items = [''];
  let depth = 0;
  let inQuotes = false;
  // An escaped character is one part together with its backslash, so `\"` does not end a quote.
  for (const [part] of text.matchAll(/\\.|[^\\]/gs)) {
    // A quote within a bare value is part of it.
    if (part === '"' && (inQuotes || /(^|[.(])$/.test(items.at(-1)!))) inQuotes = !inQuotes;
    // In `number.eq.20,and(match_id.eq.m2,number.is.null)` the second comma stands at depth 1, so
    // the result has two items.
    if (!inQuotes && part === '(') depth += 1;
    if (!inQuotes && part === ')') depth -= 1;
    if (part === ',' && !inQuotes && depth === 0) items.push('');
    else items[items.length - 1] += part;
  }
  return items;
}

export function unquoted(text: string): string {
  const [, content] = /^"(.*)"$/s.exec(text) ?? [];
  return content === undefined ? text : content.replace(/\\(.)/gs, '$1');
}

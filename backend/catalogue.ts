/*
 * Reads the names, columns and arguments of what the schema `public` offers from the system tables
 * of Postgres. Two queries, one for tables and one for functions, return lists of name and type
 * pairs, which become maps for lookup by name. The result is a snapshot: a later change of the
 * schema shows only after another read.
 */
import type { Database } from './database';

/** The tables and functions of the schema `public`: only names found here ever get into a statement. */
export interface Catalogue {
  /**
   * Views are in here too.
   */
  tables: Map<string, Table>;
  functions: Map<string, SqlFunction>;
}

export interface Table {
  name: string;
  /** Column name -> its SQL type. */
  columns: Map<string, string>;
  /**
   * Empty for views and for tables without a primary key.
   */
  primaryKey: string[];
}

interface SqlFunction {
  name: string;
  /** Argument name -> its SQL type. */
  args: Map<string, string>;
  /**
   * How many arguments have no default; a call must give at least these.
   */
  requiredArgs: number;
  returnsNothing: boolean;
}

export async function readCatalogue(database: Database): Promise<Catalogue> {
  // Positive `attnum` leaves out the system columns. A table has at most one primary key, so the
  // left join doesn't repeat columns.
  const tables = await database.query<{ name: string; columns: [string, string][]; key: string[] }>(`
    select c.relname as name,
      json_agg(json_build_array(a.attname, format_type(a.atttypid, a.atttypmod)) order by a.attnum) as columns,
      coalesce(json_agg(a.attname) filter (where a.attnum = any (k.conkey)), '[]') as key
    from pg_class c
    join pg_attribute a on a.attrelid = c.oid and a.attnum > 0 and not a.attisdropped
    left join pg_constraint k on k.conrelid = c.oid and k.contype = 'p'
    where c.relnamespace = 'public'::regnamespace and c.relkind in ('r', 'v')
    group by c.oid`);
  // `prokind = 'f'` leaves out procedures and aggregates; trigger functions are left out because
  // they can't be called directly. With three arguments and one default, `required` is 2.
  const functions = await database.query<{
    name: string;
    args: [string, string][];
    required: number;
    result: string;
  }>(`
    select p.proname as name, p.pronargs - p.pronargdefaults as required, format_type(p.prorettype, null) as result,
      coalesce((select json_agg(json_build_array(p.proargnames[i], format_type(type, null)) order by i)
        from unnest(p.proargtypes::oid[]) with ordinality as t (type, i)), '[]') as args
    from pg_proc p
    where p.pronamespace = 'public'::regnamespace and p.prokind = 'f' and p.prorettype <> 'trigger'::regtype`);
  return {
    tables: new Map(
      tables.rows.map(({ name, columns, key }) => [
        name,
        { name, columns: new Map(columns), primaryKey: key },
      ]),
    ),
    functions: new Map(
      functions.rows.map(({ name, args, required, result }) => [
        name,
        { name, args: new Map(args), requiredArgs: required, returnsNothing: result === 'void' },
      ]),
    ),
  };
}

import type { SqlStatement } from './channels';

/**
 * A row that was edited here carries the names of the edited columns until it is sent. Meanwhile another computer may
 * have changed the others, and its changes come in beneath the edits. Without names, as in a new row, all of it is
 * this computer's.
 */
export const EDITED_COLUMNS = '_edited';

/** The assignment that notes an edit. */
export const noteEdited = (columns: string[]): SqlStatement => {
  const names = columns.map((column) => `,${column}`).join('');
  return {
    sql: `${EDITED_COLUMNS} = CASE WHEN _dirty = 0 THEN ? ELSE ${EDITED_COLUMNS} || ? END`,
    params: [names, names],
  };
};

export const editedColumns = (noted: unknown): string[] =>
  String(noted ?? '')
    .split(',')
    .filter(Boolean);

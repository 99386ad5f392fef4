/*
 * Shows the log of administrators' actions as a table. The entries are asked for once, when the
 * tab mounts, and the answer lands in entries or in failure; from these two the body is chosen:
 * error, waiting, empty or table. The columns are rebuilt on each render, so headings, times and
 * action words follow the current language without another request.
 */
import { useEffect, useState } from 'react';
import { type Column, Table } from '../../core/controls/Table';
import { useLang, usePick } from '../../core/texts/lang';
import { type AdminAuditEntry, listAdminAudit } from '../adminApi';
import { formatRecent } from '../adminDate';
import { Latin, NotRead, Panel, Waiting } from '../Panel';
import { auditWords } from './auditWords';

const ENTRIES_SHOWN = 120;

export function AdminAuditTab() {
  const { lang } = useLang();
  const pick = usePick();
  // Undefined means that no answer has come yet; an empty array is an answer and shows the text
  // for no entries.
  const [entries, setEntries] = useState<AdminAuditEntry[]>();
  const [failure, setFailure] = useState<unknown>();
  // The cleanup turns the flag off, so an answer or error that arrives after the tab has closed
  // changes no state.
  useEffect(() => {
    let isOpen = true;
    listAdminAudit(ENTRIES_SHOWN).then(
      (answer) => isOpen && setEntries(answer),
      (error) => isOpen && setFailure(error),
    );
    return () => {
      isOpen = false;
    };
  }, []);

  const title = pick('Admin audit log', 'سجل تدقيق الإدارة');
  const columns: Column<AdminAuditEntry>[] = [
    {
      key: 'when',
      title: pick('When', 'متى'),
      width: '9rem',
      cell: (entry) => (
        <span className="whitespace-nowrap tabular-nums">{formatRecent(entry.created_at, lang)}</span>
      ),
    },
    {
      key: 'actor',
      title: pick('Actor', 'المنفذ'),
      cell: (entry) => <Latin>{entry.actor_email || '—'}</Latin>,
    },
    {
      key: 'action',
      title: pick('Action', 'الإجراء'),
      cell: (entry) => auditWords(entry, lang).action,
    },
    {
      key: 'target',
      title: pick('Target', 'الهدف'),
      // Falls back from the email to the user id to a dash. || also passes over an empty string,
      // which ?? would keep.
      cell: (entry) => <Latin>{entry.target_email || entry.target_user_id || '—'}</Latin>,
    },
    {
      key: 'detail',
      title: pick('Details', 'التفاصيل'),
      cell: (entry) => {
        const { detail } = auditWords(entry, lang);
        // The cell cuts long details off; the title attribute still gives the whole text on hover.
        return (
          <span title={detail} className="block max-w-90 truncate text-muted-foreground">
            {detail}
          </span>
        );
      },
    },
  ];
  return (
    <Panel title={title}>
      {failure ? (
        <NotRead error={failure} />
      ) : !entries ? (
        <Waiting />
      ) : entries.length === 0 ? (
        <p className="p-4 text-muted-foreground">{pick('No entries yet', 'لا إدخالات بعد')}</p>
      ) : (
        <Table
          label={title}
          className="rounded-none border-0"
          columns={columns}
          rows={entries}
          rowKey={({ id }) => String(id)}
        />
      )}
    </Panel>
  );
}

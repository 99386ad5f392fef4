import { useEffect, useState } from 'react';
import { type Column, Table } from '../../core/controls/Table';
import { useLang, usePick } from '../../core/texts/lang';
import { type AdminAuditEntry, listAdminAudit } from '../adminApi';
import { formatRecent } from '../adminDate';
import { Latin, NotRead, Panel, Waiting } from '../Panel';

const ENTRIES_SHOWN = 120;

/** What tells one entry of an action from the next, in the order of reading. */
const TOLD = ['key', 'name', 'from', 'level', 'sport', 'reason', 'accounts'];

const detailOf = ({ detail = {} }: AdminAuditEntry) =>
  TOLD.map((name) => detail[name] ?? '')
    .filter((value) => value !== '')
    .join(' · ');

export function AdminAuditTab() {
  const { lang } = useLang();
  const pick = usePick();
  const [entries, setEntries] = useState<AdminAuditEntry[]>();
  const [failure, setFailure] = useState<unknown>();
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
      cell: (entry) => <Latin className="font-mono text-xs">{entry.action}</Latin>,
    },
    {
      key: 'target',
      title: pick('Target', 'الهدف'),
      cell: (entry) => <Latin>{entry.target_email || entry.target_user_id || '—'}</Latin>,
    },
    {
      key: 'detail',
      title: pick('Details', 'التفاصيل'),
      cell: (entry) => (
        <bdi title={detailOf(entry)} className="block max-w-70 truncate text-muted-foreground">
          {detailOf(entry)}
        </bdi>
      ),
    },
  ];
  return (
    <Panel title={title}>
      {failure ? (
        <NotRead error={failure} />
      ) : !entries ? (
        <Waiting />
      ) : entries.length === 0 ? (
        <p className="p-4 text-muted-foreground">
          {pick(
            'No entries yet — or run migration 20261121200000_admin_console_pro.sql in Supabase.',
            'لا إدخالات بعد — أو شغّل الترحيل \u206620261121200000_admin_console_pro.sql\u2069 في Supabase.',
          )}
        </p>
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

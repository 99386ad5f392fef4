/*
 * Draws the rows of projects as a table with their account, counts, day of creation and an export
 * button. It holds no state of its own: the caller passes the rows and the busy name, and clicks
 * go back through the two callbacks. It is memoized, so it is drawn again only when one of these
 * props or the language context changes.
 */
import { memo } from 'react';
import { Button } from '../../core/controls/Button';
import { Name } from '../../core/controls/Name';
import { type Column, Table } from '../../core/controls/Table';
import { useLang, usePick } from '../../core/texts/lang';
import { formatDay } from '../adminDate';
import { Latin } from '../Panel';
import type { OwnedProject } from './gatherProjects';

interface ProjectTableProps {
  projects: readonly OwnedProject[];
  /** The project that is exported, or "all". */
  busy: string | null;
  /**
   * Must keep its identity between renders, as onOpenAccount must, or the memo has no effect.
   */
  onExport: (project: OwnedProject) => void;
  onOpenAccount: (userId: string) => void;
}

export const ProjectTable = memo(function ProjectTable({
  projects,
  busy,
  onExport,
  onOpenAccount,
}: ProjectTableProps) {
  const { lang } = useLang();
  const pick = usePick();
  const columns: Column<OwnedProject>[] = [
    {
      key: 'project',
      title: pick('Project', 'المشروع'),
      // The name stands in a bdi, so that an Arabic name in an English page, or the reverse,
      // doesn't reorder the text around it.
      cell: ({ name, description }) => (
        <div className="min-w-40 max-w-90">
          <bdi className="font-semibold">{name}</bdi>
          {description && <p className="line-clamp-2 text-muted-foreground text-xs">{description}</p>}
        </div>
      ),
    },
    {
      key: 'account',
      title: pick('Account', 'الحساب'),
      // An account without a display name shows a dash, and one without an email shows its id, so
      // the button that opens it has a text in either case.
      cell: ({ user_id, email, display_name }) => (
        <div className="max-w-70">
          <Name>{display_name || '—'}</Name>
          <button
            type="button"
            title={pick('Open account', 'فتح الحساب')}
            onClick={() => onOpenAccount(user_id)}
            className="max-w-full rounded-sm text-primary-text text-xs hover:underline"
          >
            <Latin>{email || user_id}</Latin>
          </button>
        </div>
      ),
    },
    {
      key: 'matches',
      title: pick('Matches', 'المباريات'),
      align: 'end',
      cell: ({ match_count }) => match_count,
    },
    {
      key: 'events',
      title: pick('Events', 'الأحداث'),
      align: 'end',
      // Grouped in the English way in both languages: 12345 reads 12,345.
      cell: ({ event_count }) => event_count.toLocaleString('en'),
    },
    {
      key: 'created',
      title: pick('Created', 'أُنشئ'),
      cell: ({ created_at }) => <span className="whitespace-nowrap">{formatDay(created_at, lang)}</span>,
    },
    {
      key: 'actions',
      title: pick('Actions', 'الإجراءات'),
      // Busy turns just the row whose id it holds, and locks the others. With "all" no row's id
      // fits, so every row is locked and none shows as busy.
      cell: (project) => (
        <Button
          size="sm"
          variant="outline"
          busy={busy === project.id}
          disabled={busy !== null && busy !== project.id}
          onClick={() => onExport(project)}
        >
          {pick('Export JSON', 'تصدير JSON')}
        </Button>
      ),
    },
  ];

  return (
    <Table
      label={pick('All user projects', 'كل مشاريع المستخدمين')}
      className="rounded-none border-0"
      columns={columns}
      rows={projects}
      rowKey={({ id }) => id}
      empty={
        <p className="p-4 text-muted-foreground">{pick('No matching projects', 'لا توجد مشاريع مطابقة')}</p>
      }
    />
  );
});

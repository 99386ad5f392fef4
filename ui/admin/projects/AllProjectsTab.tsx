import { Download, RefreshCw, Search } from 'lucide-react';
import { useCallback, useEffect, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Name } from '../../core/controls/Name';
import { type Column, Table } from '../../core/controls/Table';
import { TextInput } from '../../core/controls/TextInput';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { exportProjectBackup } from '../adminApi';
import { formatDay } from '../adminDate';
import { Latin, Panel, Waiting } from '../Panel';
import { useNewest } from '../useNewest';
import { allProjectsFileName, exportProjects, projectFileName, saveBackup } from './backupFiles';
import { findProjects, gatherProjects, type OwnedProject } from './gatherProjects';

export function AdminAllProjectsTab({ onOpenAccount }: { onOpenAccount: (userId: string) => void }) {
  const { lang } = useLang();
  const pick = usePick();
  const showFailure = useFailureToast();
  const [projects, setProjects] = useState<OwnedProject[]>([]);
  const [isLoading, setLoading] = useState(true);
  /** The project that is exported, or "all". */
  const [busy, setBusy] = useState<string | null>(null);
  const [search, setSearch] = useState('');
  const ask = useNewest();
  const visible = findProjects(projects, search);

  const load = useCallback(async () => {
    const isNewest = ask();
    setLoading(true);
    try {
      const rows = await gatherProjects();
      if (isNewest()) setProjects(rows);
    } catch (error) {
      if (isNewest()) showFailure(error, 'Could not load projects', 'تعذّر تحميل المشاريع');
    } finally {
      if (isNewest()) setLoading(false);
    }
  }, [ask, showFailure]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the tab opens
  useEffect(() => void load(), []);

  async function run(name: string, save: () => Promise<string>, en: string, ar: string) {
    setBusy(name);
    try {
      if ((await save()) !== 'cancelled') showNotice({ kind: 'success', en, ar });
    } catch (error) {
      showFailure(error, 'Export failed', 'فشل التصدير');
    } finally {
      setBusy(null);
    }
  }
  const exportOne = ({ id, name, email }: OwnedProject) =>
    run(
      id,
      async () => saveBackup(await exportProjectBackup(id), projectFileName(name, email)),
      'Project exported',
      'تم تصدير المشروع',
    );
  const exportVisible = () =>
    run(
      'all',
      async () => saveBackup(await exportProjects(visible.map(({ id }) => id)), allProjectsFileName()),
      `Exported ${visible.length} project(s)`,
      `المشاريع المصدّرة: ${visible.length}`,
    );

  const columns: Column<OwnedProject>[] = [
    {
      key: 'project',
      title: pick('Project', 'المشروع'),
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
      cell: (project) => (
        <Button
          size="sm"
          variant="outline"
          busy={busy === project.id}
          disabled={busy !== null && busy !== project.id}
          onClick={() => exportOne(project)}
        >
          {pick('Export JSON', 'تصدير JSON')}
        </Button>
      ),
    },
  ];

  return (
    <>
      <div className="flex shrink-0 gap-2">
        <TextInput
          className="flex-1"
          dir="auto"
          icon={<Search />}
          aria-label={pick('Search: project, email, name…', 'بحث: مشروع، بريد، اسم…')}
          placeholder={pick('Search: project, email, name…', 'بحث: مشروع، بريد، اسم…')}
          value={search}
          onChange={(event) => setSearch(event.target.value)}
        />
        <Button icon={<RefreshCw />} busy={isLoading} disabled={busy !== null} onClick={load}>
          {pick('Refresh', 'تحديث')}
        </Button>
        <Button
          icon={<Download />}
          busy={busy === 'all'}
          disabled={isLoading || visible.length === 0 || (busy !== null && busy !== 'all')}
          onClick={exportVisible}
        >
          {`${pick('Export visible', 'تصدير الظاهر')} (${visible.length})`}
        </Button>
      </div>
      <Panel
        className="flex-1"
        title={pick('All user projects', 'كل مشاريع المستخدمين')}
        text={pick(
          'Browse every account’s projects and export JSON backups (local video files are not included).',
          'تصفح مشاريع كل الحسابات وصدّر نسخاً احتياطية بصيغة JSON (دون ملفات الفيديو المحلية).',
        )}
      >
        {isLoading ? (
          <Waiting>{pick('Gathering projects…', 'جارٍ جمع المشاريع…')}</Waiting>
        ) : (
          <Table
            label={pick('All user projects', 'كل مشاريع المستخدمين')}
            className="rounded-none border-0"
            columns={columns}
            rows={visible}
            rowKey={({ id }) => id}
            empty={
              <p className="p-4 text-muted-foreground">
                {pick('No matching projects', 'لا توجد مشاريع مطابقة')}
              </p>
            }
          />
        )}
      </Panel>
      <p className="shrink-0 text-muted-foreground text-xs">
        {pick(
          'File format: zorvane-admin-project (JSON). Restore later from Accounts → Restore file. Videos stay on the customer device.',
          'صيغة الملف: \u2066zorvane-admin-project (JSON)\u2069. استعد لاحقاً من الحسابات ← استعادة ملف. تبقى الفيديوهات على جهاز العميل.',
        )}
      </p>
    </>
  );
}

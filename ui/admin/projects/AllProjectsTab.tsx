/*
 * Draws the admin tab that lists projects across accounts, narrows them by a search and saves them
 * as backups. Loading fills the project list, the search filters it in memory, and the filtered
 * rows feed both the table and the export of what is visible. One busy name is shared by both
 * kinds of export, so that while one runs the other buttons are locked. Loading has its own flag,
 * and while it is set a waiting text stands in place of the table.
 */
import { Download, RefreshCw, Search } from 'lucide-react';
import { useCallback, useDeferredValue, useEffect, useMemo, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { TextInput } from '../../core/controls/TextInput';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { Panel, Waiting } from '../Panel';
import { useNewest } from '../useNewest';
import {
  allProjectsFileName,
  backupOfProject,
  backupsOfProjects,
  projectFileName,
  saveBackup,
} from './backupFiles';
import { findProjects, gatherProjects, type OwnedProject } from './gatherProjects';
import { ProjectTable } from './ProjectTable';

interface AllProjectsProps {
  /** Grows with each refresh of the console. */
  refreshes: number;
  onOpenAccount: (userId: string) => void;
}

export function AdminAllProjectsTab({ refreshes, onOpenAccount }: AllProjectsProps) {
  const pick = usePick();
  const showFailure = useFailureToast();
  // Replaced only by a load that succeeds, so a failed refresh leaves the earlier rows in place.
  const [projects, setProjects] = useState<OwnedProject[]>([]);
  const [isLoading, setLoading] = useState(true);
  /** The project that is exported, or "all". */
  const [busy, setBusy] = useState<string | null>(null);
  const [search, setSearch] = useState('');
  const ask = useNewest();
  // The letters of a search are drawn first: the table can have thousands of rows.
  const shownSearch = useDeferredValue(search);
  // While typing, the first render still has the old shownSearch, so this returns the same array
  // and the memoized table is skipped. The filtering runs in the deferred render that follows.
  const visible = useMemo(() => findProjects(projects, shownSearch), [projects, shownSearch]);

  // Runs from the effect and from the Refresh button, so two loads can overlap. Each takes its own
  // isNewest at the start, before anything is awaited, and asks it before touching the state: rows
  // or a failure of an older load are dropped, even if they arrive last.
  const load = useCallback(async () => {
    const isNewest = ask();
    setLoading(true);
    try {
      const rows = await gatherProjects();
      if (isNewest()) setProjects(rows);
    } catch (error) {
      if (isNewest()) showFailure(error, 'Could not load projects', 'تعذّر تحميل المشاريع');
    } finally {
      // An older load must not end the waiting, since the newer one is still under way.
      if (isNewest()) setLoading(false);
    }
  }, [ask, showFailure]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: when the tab opens, and at each refresh
  useEffect(() => void load(), [refreshes]);

  // Wraps an export: name marks the busy button, save does the work, and the two texts are the
  // notice on success. A failure ends in a toast and isn't thrown on, so callers needn't catch.
  const run = useCallback(
    async (name: string, save: () => Promise<string>, en: string, ar: string) => {
      setBusy(name);
      try {
        // A save that answers "cancelled" wrote nothing to report, so it ends without a notice.
        if ((await save()) !== 'cancelled') showNotice({ kind: 'success', en, ar });
      } catch (error) {
        showFailure(error, 'Export failed', 'فشل التصدير');
      } finally {
        // Runs after a failure too; otherwise the buttons would stay locked.
        setBusy(null);
      }
    },
    [showFailure],
  );
  // Kept stable by useCallback because it is a prop of the memoized table: a new function per
  // render would redraw the rows at each letter typed.
  const exportOne = useCallback(
    ({ id, name, email }: OwnedProject) =>
      void run(
        id,
        async () => saveBackup(await backupOfProject(id), projectFileName(name, email)),
        'Project exported',
        'تم تصدير المشروع',
      ),
    [run],
  );
  // Takes the ids from the rows as filtered now. With 40 projects and 3 matches for the search, 3
  // are exported, and both the button and the notice say 3.
  const exportVisible = () =>
    run(
      'all',
      async () => saveBackup(await backupsOfProjects(visible.map(({ id }) => id)), allProjectsFileName()),
      `Exported ${visible.length} project(s)`,
      `المشاريع المصدّرة: ${visible.length}`,
    );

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
          <ProjectTable projects={visible} busy={busy} onExport={exportOne} onOpenAccount={onOpenAccount} />
        )}
      </Panel>
      <p className="shrink-0 text-muted-foreground text-xs">
        {pick(
          'Bring a backup back under Accounts → Restore file. Videos stay on the customer device.',
          'لاستعادة نسخة احتياطية: الحسابات ← استعادة ملف. تبقى الفيديوهات على جهاز العميل.',
        )}
      </p>
    </>
  );
}

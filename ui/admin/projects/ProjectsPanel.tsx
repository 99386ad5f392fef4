/*
 * Lists the projects of one account and lets an admin restore, export, copy, move or delete them.
 * Actions go through one runner, which marks a single action as busy, shows a failure and frees
 * the buttons again. Copying and moving first open a picker for the target account below the
 * project, then ask for confirmation, as deleting does. The panel doesn't change its own list:
 * after a restore, transfer or deletion it calls onChange, and the new rows come in with the
 * workspace prop.
 */
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { type Question, useConfirm } from '../../core/controls/useConfirm';
import { useFilePicker } from '../../core/controls/useFilePicker';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { AccountBox, Explained } from '../AccountBox';
import { showActionFailure } from '../actionFailure';
import {
  type AdminAccountRow,
  type AdminProjectItem,
  type AdminWorkspace,
  deleteProjectAsAdmin,
  exportProjectBackup,
  importProjectBackup,
  moveProjectToAccount,
} from '../adminApi';
import { formatDay } from '../adminDate';
import { Block, QUIET_DANGER } from '../Panel';
import {
  accountFileName,
  backupOfProject,
  backupsOfProjects,
  projectFileName,
  readBackups,
  restoreBackups,
  saveBackup,
} from './backupFiles';
import { showRestored } from './showRestored';
import { TargetPicker, type Transfer } from './TargetPicker';

interface AdminProjectsPanelProps {
  workspace: AdminWorkspace;
  /**
   * Called after the projects were changed on the server, so that the owner of the workspace can
   * fetch it anew.
   */
  onChange: () => void;
}

/** "import", "export-all", or an act on one project with its id. */
type Busy = string | null;

export function AdminProjectsPanel({ workspace, onChange }: AdminProjectsPanelProps) {
  const pick = usePick();
  const [ask, question] = useConfirm();
  const [busy, setBusy] = useState<Busy>(null);
  // One value for the whole panel, so opening the picker at one project closes it at another.
  const [picker, setPicker] = useState<{ projectId: string; mode: Transfer } | null>(null);
  const { user_id: userId, email, projects } = workspace;

  // The name must equal the one given to stateOf for the button in question, or that button is
  // locked instead of shown as busy. A failure is shown here and not thrown on; the steps of act
  // after the failing one are skipped, so no success notice or onChange follows it.
  async function run(name: string, act: () => Promise<unknown>) {
    setBusy(name);
    try {
      await act();
    } catch (error) {
      showActionFailure(error);
    } finally {
      setBusy(null);
    }
  }
  // Props for a button with this name. While "export 5" runs, that button is busy but not
  // disabled, and buttons of other names are disabled. With no action running, both are false.
  const stateOf = (name: string) => ({ busy: busy === name, disabled: busy !== null && busy !== name });

  // The hook gives the function that opens the file dialog and the input element, which has to be
  // rendered below for the dialog to work.
  const [openFile, fileInput] = useFilePicker('application/json,.json', (file) =>
    run('import', async () => {
      // Reading comes first: if it throws, run shows the failure and nothing is imported.
      const backups = readBackups(await file.text());
      // Each backup is imported into the account on display, whichever account it was exported
      // from.
      const restored = await restoreBackups(backups, (backup) => importProjectBackup(userId, backup));
      showRestored(restored);
      onChange();
    }),
  );

  // Called when the picker is confirmed. The question comes before run, so no button is marked
  // busy while the admin is still deciding, and a refusal leaves the picker open with its choice.
  async function transfer(project: AdminProjectItem, mode: Transfer, target: AdminAccountRow) {
    const isMove = mode === 'move';
    if (!(await ask(transferQuestion(project, isMove, target, pick)))) return;
    // Gives "move 5" or "copy 5", the name that the picker's stateOf is asked for, so its Confirm
    // button shows the progress.
    await run(`${mode} ${project.id}`, async () => {
      // A move is one call that hands over the project itself. A copy is made of two: the project
      // is exported to this page and then imported into the target account, so if the import fails
      // the original is still as it was.
      if (isMove) await moveProjectToAccount(project.id, target.user_id);
      else await importProjectBackup(target.user_id, await exportProjectBackup(project.id));
      showNotice(
        isMove
          ? { kind: 'success', en: 'Project moved', ar: 'تم نقل المشروع' }
          : { kind: 'success', en: 'Project copied', ar: 'تم نسخ المشروع' },
      );
      // Reached only on success. After a failure the picker stays open, and the same target can be
      // tried again.
      setPicker(null);
      onChange();
    });
  }

  // The question shows the account and the project's counts, so that the admin can tell projects
  // of the same name apart before deleting.
  async function remove(project: AdminProjectItem) {
    const title = pick('Delete project', 'حذف المشروع');
    const agreed = await ask({
      title,
      text: (
        <Explained>
          <AccountBox name={workspace.display_name} email={email}>
            <ProjectCounts project={project} />
          </AccountBox>
          <span>
            {pick(
              `Delete "${project.name}" with all its matches permanently? Export it first.`,
              `حذف «${project.name}» مع كل مبارياته نهائياً؟ صدّره أولاً.`,
            )}
          </span>
          <span>
            {pick(
              'Computers of the customer keep their copy, and send it again once somebody works in it.',
              'تحتفظ أجهزة العميل بنسختها، وترسلها من جديد إذا عمل عليها أحد.',
            )}
          </span>
        </Explained>
      ),
      confirmLabel: title,
      danger: true,
    });
    // Nothing has been marked busy or sent yet, so a refusal needs no tidying up.
    if (!agreed) return;
    await run(`delete ${project.id}`, async () => {
      await deleteProjectAsAdmin(project.id);
      showNotice({ kind: 'success', en: 'Project deleted', ar: 'تم حذف المشروع' });
      // The row leaves the list once the workspace comes in without the project.
      onChange();
    });
  }

  return (
    <Block
      title={`${pick('Projects', 'المشاريع')} (${projects.length})`}
      actions={
        <>
          <Button size="sm" variant="outline" {...stateOf('import')} onClick={openFile}>
            {pick('Restore file', 'استعادة ملف')}
          </Button>
          {projects.length > 0 && (
            <Button
              size="sm"
              variant="outline"
              {...stateOf('export-all')}
              onClick={() =>
                run('export-all', async () =>
                  saveBackup(
                    await backupsOfProjects(projects.map(({ id }) => id)),
                    accountFileName(email || userId),
                  ),
                )
              }
            >
              {pick('Export all', 'تصدير الكل')}
            </Button>
          )}
        </>
      }
    >
      {fileInput}
      {question}
      {projects.length === 0 && (
        <p className="text-muted-foreground">{pick('No projects', 'لا توجد مشاريع')}</p>
      )}
      {projects.map((project) => {
        const { id, name, description } = project;
        // Null for every project but the one picked for. The mode is also the picker's key: going
        // from copy to move mounts a new picker, so an account chosen for a copy isn't carried
        // over to a move.
        const mode = picker?.projectId === id ? picker.mode : null;
        // The two opening buttons are disabled during any action, so the picker can't change its
        // project or mode while a transfer runs.
        const open = (wanted: Transfer) => setPicker({ projectId: id, mode: wanted });
        return (
          <div key={id} className="border-b py-2">
            <bdi className="wrap-anywhere font-semibold">{name}</bdi>
            {description && (
              <p className="line-clamp-2 text-muted-foreground text-xs">
                <bdi>{description}</bdi>
              </p>
            )}
            <p className="text-muted-foreground text-xs tabular-nums">
              <ProjectCounts project={project} withDate />
            </p>
            <div className="-mx-2 mt-0.5 flex gap-0.5">
              <Button
                size="sm"
                variant="ghost"
                {...stateOf(`export ${id}`)}
                onClick={() =>
                  run(`export ${id}`, async () =>
                    saveBackup(await backupOfProject(id), projectFileName(name)),
                  )
                }
              >
                {pick('Export', 'تصدير')}
              </Button>
              <Button size="sm" variant="ghost" disabled={busy !== null} onClick={() => open('copy')}>
                {pick('Copy to', 'نسخ إلى')}
              </Button>
              <Button size="sm" variant="ghost" disabled={busy !== null} onClick={() => open('move')}>
                {pick('Move to', 'نقل إلى')}
              </Button>
              <IconButton
                size="sm"
                className={`ms-auto ${QUIET_DANGER}`}
                label={pick('Delete', 'حذف')}
                icon={<Trash2 />}
                {...stateOf(`delete ${id}`)}
                onClick={() => remove(project)}
              />
            </div>
            {mode && (
              <TargetPicker
                key={mode}
                mode={mode}
                ownerId={userId}
                {...stateOf(`${mode} ${id}`)}
                onConfirm={(target) => transfer(project, mode, target)}
                onCancel={() => setPicker(null)}
              />
            )}
          </div>
        );
      })}
      <p className="pt-2 text-muted-foreground text-xs">
        {pick(
          "Exports include all project data (matches, players, events, drawings, tracking). Video files stay on the customer's device.",
          'يشمل التصدير كل بيانات المشروع (المباريات واللاعبين والأحداث والرسوم والتتبع). تبقى ملفات الفيديو على جهاز العميل.',
        )}
      </p>
    </Block>
  );
}

/**
 * Builds the question for both modes. It is a plain function and no hook, so transfer can call it
 * from an event; that is why pick is handed in.
 */
function transferQuestion(
  project: AdminProjectItem,
  isMove: boolean,
  target: AdminAccountRow,
  pick: (english: string, arabic: string) => string,
): Question {
  const { name } = project;
  const { email } = target;
  const title = isMove ? pick('Move project', 'نقل المشروع') : pick('Copy project', 'نسخ المشروع');
  return {
    title,
    text: (
      <Explained>
        <AccountBox name={target.display_name} email={email}>
          <ProjectCounts project={project} />
        </AccountBox>
        <span>
          {isMove
            ? pick(
                `Move "${name}" to ${email}? It will leave this account.`,
                `نقل «${name}» إلى \u2066${email}\u2069؟ سيغادر هذا الحساب.`,
              )
            : pick(
                `Copy "${name}" to ${email}? The original stays.`,
                `نسخ «${name}» إلى \u2066${email}\u2069؟ يبقى الأصل.`,
              )}
        </span>
        {isMove && (
          <span>
            {pick(
              'Computers of the old owner keep their copy, but what is changed in it is refused.',
              'تحتفظ أجهزة المالك السابق بنسختها، لكن ما يُغيَّر فيها يُرفض.',
            )}
          </span>
        )}
      </Explained>
    ),
    confirmLabel: title,
    danger: isMove,
  };
}

/**
 * Used under a project's name, with the date, and in the questions, without it.
 */
function ProjectCounts({ project, withDate }: { project: AdminProjectItem; withDate?: boolean }) {
  const { lang } = useLang();
  const pick = usePick();
  // Joins the parts to one string: 3 matches and 1200 events read "3 matches · 1,200 events", and
  // withDate adds the day as a third part.
  return [
    `${project.match_count} ${pick('matches', 'مباراة')}`,
    `${project.event_count.toLocaleString('en')} ${pick('events', 'حدث')}`,
    ...(withDate ? [formatDay(project.created_at, lang)] : []),
  ].join(' · ');
}

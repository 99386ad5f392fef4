/*
 * Lists the projects of a user and lets them be created, edited, deleted, shared, imported and
 * exported. Writes to a project made here go through `change`, which reports the outcome, reloads
 * the list and answers whether the write succeeded, so that forms close only on success. The
 * matches of the user are loaded beside the projects, both to word the question before a deletion
 * and to list matches whose project is gone. One confirmation dialog serves deletion and the file
 * transfer alike.
 */
import { useQuery } from '@tanstack/react-query';
import { FolderOpen, Plus } from 'lucide-react';
import { Suspense, useEffect, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Card } from '../../core/controls/Card';
import { Spinner } from '../../core/controls/Spinner';
import { useConfirm } from '../../core/controls/useConfirm';
import type { ProjectRow } from '../../core/data/records';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { showErrorToast } from '../../core/texts/errors';
import { type InBothLanguages, inBothLanguages, type TextKey, useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { newUuid } from '../../core/uuid';
import { ShareDialog } from '../../sharing/sharing';
import { DesktopUpdateWidget } from '../../updates/DesktopUpdateWidget';
import { EmptyList } from '../EmptyList';
import { FileMenu } from '../files/FileMenu';
import { useProjectFiles } from '../files/useProjectFiles';
import { LoadProblem } from '../LoadProblem';
import { matchesOf } from '../matches/matchLists';
import { createProject, deleteProject, type ProjectDetails, projectList, updateProject } from '../projects';
import { ProjectCard } from './ProjectCard';
import { ProjectForm } from './ProjectForm';
import { StrayMatches } from './StrayMatches';

/**
 * The id is chosen along with the empty draft, not when the project is stored. Another attempt
 * after a failure therefore uses the same id. `useState` gets the function itself, so later
 * renders do not make new ids.
 */
const newDraft = () => ({ id: newUuid(), name: '', description: '' });

interface ProjectsPageProps {
  userId: string;
  onSelectProject: (projectId: string) => void;
}

/** The projects section of the home screen. */
export default function ProjectsPage({ userId, onSelectProject }: ProjectsPageProps) {
  const { t, lang } = useLang();
  const pick = usePick();
  // `isLoadingError` is true only when the first load failed and there is nothing to show. If a
  // later refetch fails, the list stays and the effect below reports the error.
  const { data, isPending, isLoadingError, isFetchedAfterMount, error, refetch } = useQuery(
    projectList(userId),
  );
  // A fallback for rendering only. Where "not loaded" must differ from "none", the code below asks
  // `data` itself.
  const projects = data ?? [];
  const { data: matches = [] } = useQuery(matchesOf({ user_id: userId }));
  const [creating, setCreating] = useState(false);
  const [draft, setDraft] = useState(newDraft);
  const [saving, setSaving] = useState(false);
  // `ask` resolves to the answer of the user, and `question` is the dialog element, which has to
  // be rendered below for the question to appear.
  const [ask, question] = useConfirm();
  const { visible } = useFeatureVisibility();
  const transfer = useProjectFiles(userId, ask, refetch);
  const sharesLive = useFeatureVisibility().visible('liveShare');
  // The project whose share dialog is open, or null when it is closed.
  const [shared, setShared] = useState<ProjectRow | null>(null);

  useEffect(() => {
    if (error) showErrorToast(error, { fallback: t('cannotLoadProjects'), ar: lang === 'ar' });
  }, [error, t, lang]);

  /** Answers whether the change is stored. */
  async function change(write: () => Promise<unknown>, done: InBothLanguages, failed: TextKey) {
    // A failed write ends here with a toast and false. The list is not refetched, since nothing is
    // known to have changed.
    try {
      await write();
    } catch (problem) {
      showErrorToast(problem, { fallback: t(failed), ar: lang === 'ar' });
      return false;
    }
    showNotice({ kind: 'success', ...done });
    // Awaited so that callers go on with the new list. The form in a card closes after this, and
    // the card then shows the new name rather than briefly the old one.
    await refetch();
    return true;
  }

  async function create() {
    const { id, name, description } = draft;
    setSaving(true);
    const details = { name, description: description || null };
    if (
      await change(
        () => createProject(userId, id, details),
        inBothLanguages('projectCreated'),
        'cannotCreateProject',
      )
    ) {
      // The next project needs an id of its own, so the whole draft is replaced. After a failure
      // the draft and the open form stay, ready for another attempt.
      setDraft(newDraft());
      setCreating(false);
    }
    setSaving(false);
  }

  // Handed to the cards as `onSave`. Because `change` turns a failed write into false, a card can
  // rely on an answer and keep its form open.
  const save = (opened: ProjectRow, details: ProjectDetails) =>
    change(() => updateProject(opened, details), inBothLanguages('saved'), 'cannotCreateProject');

  async function remove({ id, name }: ProjectRow) {
    const title = `${t('delete')}: "${name}"${pick('?', '؟')}`;
    // Is false for a project without matches, and the question then has a title only. Deleting
    // League in English asks: Delete: "League"?
    const text =
      matches.some((match) => match.project_id === id) &&
      pick(
        'Its matches are kept. They stay listed below the projects.',
        'تبقى مبارياته محفوظة، وتجدها أسفل المشاريع.',
      );
    // Nothing is deleted without a clear yes. Only the project is removed here. Its matches keep
    // their `project_id`, which then fits no listed project, and `StrayMatches` shows them.
    if (!(await ask({ title, text, confirmLabel: t('delete'), danger: true }))) return;
    await change(() => deleteProject(id), inBothLanguages('projectDeleted'), 'cannotDeleteProject');
  }

  // Used in two places: in the header once there are projects, and in the empty list before that.
  // It does not reset the draft, so text from a cancelled form is there again.
  const newButton = (
    <Button variant="primary" icon={<Plus />} onClick={() => setCreating(true)}>
      {t('new')}
    </Button>
  );
  // The empty message tests `data?.length`, not `projects`, so that loading or a failed read does
  // not look like having no projects. `StrayMatches` waits for `data` for a similar reason:
  // against a missing list, every match would seem to have lost its project. The form's draft type
  // has no id, so its changes are merged into the draft to keep the one chosen earlier.
  return (
    <div className="flex flex-col gap-5">
      <header className="flex items-center justify-between gap-3">
        <h1 className="font-semibold text-xl">{t('projects')}</h1>
        <div className="flex items-center gap-4">
          <DesktopUpdateWidget />
          <div className="flex gap-2">
            <FileMenu projects={projects} transfer={transfer} />
            {projects.length > 0 && newButton}
          </div>
        </div>
      </header>
      {creating && (
        <Card className="max-w-xl">
          <h2 className="font-semibold text-base">{pick('Organized project', 'مشروع منظّم')}</h2>
          <p className="mb-3 text-muted-foreground">
            {pick('Create a project to keep several matches together.', 'أنشئ مشروعاً لحفظ عدة مباريات معاً.')}
          </p>
          <ProjectForm
            draft={draft}
            onChange={(changed) => setDraft({ ...draft, ...changed })}
            submitLabel={t('create')}
            busy={saving}
            onSubmit={create}
            onCancel={() => setCreating(false)}
          />
        </Card>
      )}
      {isPending && <Spinner label={t('loading')} className="justify-center py-16" />}
      {isLoadingError && <LoadProblem title={t('cannotLoadProjects')} onRetry={refetch} />}
      {data?.length === 0 && !creating && (
        <EmptyList
          isFresh={isFetchedAfterMount}
          icon={<FolderOpen />}
          title={t('noProjects')}
          text={
            visible('projectImport')
              ? pick(
                  'Create a project to keep several matches together. Or use File → Import Project File to restore a Brellik System JSON export.',
                  'أنشئ مشروعاً لحفظ عدة مباريات معاً. أو استخدم «ملف» ← «استيراد ملف مشروع» لاستعادة مشروع JSON صادر من Brellik System.',
                )
              : pick(
                  'Create a project to keep several matches together.',
                  'أنشئ مشروعاً لحفظ عدة مباريات معاً.',
                )
          }
          action={newButton}
          className="rounded-lg border border-dashed py-16"
        />
      )}
      <ul className="grid grid-cols-[repeat(auto-fill,minmax(min(100%,19rem),1fr))] gap-3">
        {projects.map((project) => (
          <ProjectCard
            key={project.id}
            project={project}
            onOpen={() => onSelectProject(project.id)}
            onDelete={() => remove(project)}
            onExport={() => void transfer.exportOne(project.id)}
            onShare={sharesLive ? () => setShared(project) : undefined}
            onSave={save}
          />
        ))}
      </ul>
      {data && <StrayMatches matches={matches} projects={data} onSelectProject={onSelectProject} />}
      {question}
      {shared && (
        <Suspense>
          <ShareDialog open onOpenChange={() => setShared(null)} projectId={shared.id} title={shared.name} />
        </Suspense>
      )}
    </div>
  );
}

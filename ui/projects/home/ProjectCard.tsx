/*
 * Shows one project as a card that turns into an edit form in place. Whether `draft` is null
 * decides between the two, while the component itself stays mounted, so its state and the
 * `wasEdited` ref outlive the switch. Editing copies the project into a draft, and saving hands
 * the draft to the parent together with the row as it was when editing began. The form closes only
 * once the parent answers that the change is stored.
 */
import { Download, FolderKanban, Share2 } from 'lucide-react';
import { useRef, useState } from 'react';
import { IconButton } from '../../core/controls/IconButton';
import { Name } from '../../core/controls/Name';
import { cx } from '../../core/cx';
import type { ProjectRow } from '../../core/data/records';
import { dateText } from '../../core/texts/dateText';
import { useLang } from '../../core/texts/lang';
import { CardActions } from '../CardActions';
import type { ProjectDetails } from '../projects';
import { type ProjectDraft, ProjectForm } from './ProjectForm';

interface ProjectCardProps {
  project: ProjectRow;
  onOpen: () => void;
  onDelete: () => void;
  onExport: () => void;
  /** Missing where nothing can be shared. */
  onShare?: () => void;
  /** Gets the project as it was before the edit as well. Answers whether the change is stored. */
  onSave: (opened: ProjectRow, details: ProjectDetails) => Promise<boolean>;
}

export function ProjectCard({ project, onOpen, onDelete, onExport, onShare, onSave }: ProjectCardProps) {
  const { t, lang } = useLang();
  // Null means the card is shown. Any draft, even one with empty texts, means the form is.
  const [draft, setDraft] = useState<ProjectDraft | null>(null);
  // The row as it was when editing began. `project` can be replaced by a refetch while the form is
  // open, so `onSave` gets this copy rather than the current prop.
  const [opened, setOpened] = useState(project);
  const [saving, setSaving] = useState(false);
  // `CardActions` is unmounted while the form is open and cannot remember that it was used. This
  // flag tells the newly mounted one. A ref is enough, since `edit` also sets state, which causes
  // the render.
  const wasEdited = useRef(false);

  // `onSave` is expected to answer false on failure instead of rejecting, because `saving` is
  // reset only after it resolves. After false the form stays open with what was typed.
  async function save({ name, description }: ProjectDraft) {
    setSaving(true);
    // An empty description is stored as null: a draft of "Cup" and "" is saved as name "Cup" with
    // description null. `edit` turns null back into "" for the input.
    if (await onSave(opened, { name, description: description || null })) setDraft(null);
    setSaving(false);
  }

  if (draft) {
    return (
      <li className="rounded-lg border border-primary/50 bg-card p-3">
        <ProjectForm
          draft={draft}
          onChange={setDraft}
          submitLabel={t('save')}
          busy={saving}
          onSubmit={() => save(draft)}
          onCancel={() => setDraft(null)}
        />
      </li>
    );
  }
  function edit() {
    wasEdited.current = true;
    setOpened(project);
    setDraft({ name: project.name, description: project.description ?? '' });
  }
  return (
    <li className="group relative flex gap-3 rounded-lg border bg-card p-4 transition-colors hover:border-muted-foreground/45">
      <span className="grid size-9 shrink-0 place-items-center rounded-md bg-primary/14 text-primary-text">
        <FolderKanban className="size-4.5" aria-hidden />
      </span>
      <div className="flex min-w-0 flex-1 flex-col">
        <div className="flex items-start">
          {/* Its area is the whole card, below the buttons. */}
          <button
            type="button"
            onClick={onOpen}
            className="min-w-0 flex-1 rounded-sm font-semibold text-base after:absolute after:inset-0 after:rounded-lg"
          >
            <Name>{project.name}</Name>
          </button>
          <CardActions
            wasEdited={wasEdited.current}
            onEdit={edit}
            onDelete={onDelete}
            className="-my-0.5 group-focus-within:-me-2 group-hover:-me-2"
          >
            {onShare && (
              <IconButton size="sm" label={t('shareProject')} icon={<Share2 />} onClick={onShare} />
            )}
            <IconButton size="sm" label={t('exportProject')} icon={<Download />} onClick={onExport} />
          </CardActions>
        </div>
        {project.description && (
          <p
            dir="auto"
            className={cx(
              'wrap-anywhere line-clamp-2 text-muted-foreground',
              lang === 'ar' ? 'text-right' : 'text-left',
            )}
          >
            {project.description}
          </p>
        )}
        {project.created_at && (
          <p className="mt-auto pt-2 text-muted-foreground text-xs">{dateText(project.created_at, lang)}</p>
        )}
      </div>
    </li>
  );
}

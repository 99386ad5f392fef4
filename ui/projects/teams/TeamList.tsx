/*
 * The screen of the team library: it lists the teams and lets the user open, create, edit, delete
 * and import them. The teams come from the parent, so each change is stored first and `onChanged`
 * then has them read again. One `form` state serves both uses: without a team the form stands
 * above the list, with a team it takes the place of that team's card, so at most one form is open.
 * Import is left to its dialog, which gets the present names and calls `onChanged` itself.
 */
import { ChevronRight, Download, Plus, UsersRound } from 'lucide-react';
import { useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Name } from '../../core/controls/Name';
import { Spinner } from '../../core/controls/Spinner';
import { useConfirm } from '../../core/controls/useConfirm';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { newUuid } from '../../core/uuid';
import { BackButton } from '../BackButton';
import { CardActions } from '../CardActions';
import { EmptyList } from '../EmptyList';
import { LoadProblem } from '../LoadProblem';
import { ImportTeamsFromMatchesDialog } from './ImportTeamsFromMatchesDialog';
import { TeamBadge } from './TeamBadge';
import { TeamForm } from './TeamForm';
import { deleteLibraryTeam, type LibraryTeam, saveLibraryTeam, type TeamDetails } from './teamsLibrary';

interface TeamListProps {
  teams: LibraryTeam[];
  loading: boolean;
  /** The teams could not be read. */
  failed: boolean;
  userId: string;
  onBack: () => void;
  onSelect: (teamId: string) => void;
  /** Reads the teams again. */
  onChanged: () => Promise<unknown>;
}

/**
 * The form that is open; for an edit, `id` equals `team.id`.
 */
interface OpenForm {
  /** Also of a new team, so that trying again after a failure makes no second one. */
  id: string;
  /**
   * Null for a new team. For an edit, the team as it was when the form opened.
   */
  team: LibraryTeam | null;
}

export function TeamList({ teams, loading, failed, userId, onBack, onSelect, onChanged }: TeamListProps) {
  const { lang } = useLang();
  const pick = usePick();
  const reportFailure = useFailureToast();
  const [form, setForm] = useState<OpenForm | null>(null);
  // The team whose form was opened last. The card is taken out while its form is shown and so
  // can't remember this itself. A ref is enough, since `setForm` does the redrawing.
  const editedId = useRef('');
  const [importing, setImporting] = useState(false);
  const [ask, question] = useConfirm();

  // Doesn't reject when storing fails: it reports that and returns, leaving the form open. Its
  // promise is what `TeamForm` waits for before it can be submitted again.
  async function save({ id, team }: OpenForm, details: TeamDetails) {
    try {
      // The same `id` is used on each try. `team` is passed along as the state before the edit,
      // null for a new one.
      await saveLibraryTeam(userId, id, details, team);
    } catch (error) {
      reportFailure(error, 'Could not save the team', 'تعذّر حفظ الفريق');
      return;
    }
    showNotice({
      kind: 'success',
      ...(team ? { en: 'Team saved', ar: 'تم حفظ الفريق' } : { en: 'Team created', ar: 'تم إنشاء الفريق' }),
    });
    // The teams are read again before the form goes, so that the card doesn't first appear with
    // the old name.
    await onChanged();
    setForm(null);
  }

  // Asks first, as the players go with the team; if declined, nothing has been touched.
  async function remove(team: LibraryTeam) {
    const confirmed = await ask({
      title: pick('Delete this team and all its players?', 'حذف الفريق وجميع لاعبيه؟'),
      text: <bdi>{team.name}</bdi>,
      confirmLabel: pick('Delete', 'حذف'),
      danger: true,
    });
    if (!confirmed) return;
    try {
      // The list is read again only after the delete has succeeded; an error in either step ends
      // in the same message.
      await deleteLibraryTeam(team.id);
      await onChanged();
    } catch (error) {
      reportFailure(error, 'Could not delete the team', 'تعذّر حذف الفريق');
    }
  }

  // Binds the callbacks to the form that was open at drawing, so `save` gets the matching id and
  // team.
  const formOf = (open: OpenForm) => (
    <TeamForm team={open.team} onSave={(details) => save(open, details)} onCancel={() => setForm(null)} />
  );
  return (
    <>
      <header className="mb-2 flex flex-wrap items-center gap-2">
        <BackButton label={pick('Back', 'رجوع')} onClick={onBack} />
        <h1 className="me-auto font-semibold text-xl">{pick('Teams & Players', 'الفرق واللاعبين')}</h1>
        {teams.length > 0 && (
          <Button icon={<Download aria-hidden />} onClick={() => setImporting(true)}>
            {pick('Import from my matches', 'استيراد من مبارياتي')}
          </Button>
        )}
        <Button
          variant="primary"
          icon={<Plus aria-hidden />}
          onClick={() => setForm({ id: newUuid(), team: null })}
        >
          {pick('Team', 'فريق')}
        </Button>
      </header>
      <p className="mb-5 text-pretty text-muted-foreground">
        {pick(
          'Save your teams once, then pick them with "From library" when creating or editing a match — names, logo and squad fill in automatically.',
          'احفظ فرقك مرة واحدة، ثم اخترها بزر «من المكتبة» عند إنشاء مباراة أو تعديلها — يُملأ الاسم والشعار والتشكيلة تلقائياً.',
        )}
      </p>
      {form && !form.team && <div className="mb-3">{formOf(form)}</div>}
      {loading && <Spinner label={pick('Loading…', 'جاري التحميل…')} className="justify-center py-16" />}
      {failed && <LoadProblem title={pick('Could not load teams', 'تعذّر تحميل الفرق')} onRetry={onChanged} />}
      {!loading && !failed && teams.length === 0 && !form && (
        <EmptyList
          isFresh
          icon={<UsersRound />}
          title={pick('No teams yet', 'لا توجد فرق بعد')}
          action={
            <Button icon={<Download aria-hidden />} onClick={() => setImporting(true)}>
              {pick('Bring in the teams from my previous matches', 'إضافة الفرق من مبارياتي السابقة')}
            </Button>
          }
          className="rounded-lg border border-dashed py-16"
        />
      )}
      <ul className="grid grid-cols-[repeat(auto-fill,minmax(min(100%,18rem),1fr))] gap-3">
        {teams.map((team) =>
          form?.team?.id === team.id ? (
            <li key={team.id} className="col-span-full">
              {formOf(form)}
            </li>
          ) : (
            <TeamCard
              key={team.id}
              team={team}
              wasEdited={editedId.current === team.id}
              onSelect={() => onSelect(team.id)}
              onEdit={() => {
                // Set before the form opens, so that the card has it when it comes back after
                // saving or cancelling.
                editedId.current = team.id;
                // Replaces a form that is open elsewhere, along with what was typed there.
                setForm({ id: team.id, team });
              }}
              onDelete={() => remove(team)}
            />
          ),
        )}
      </ul>
      <ImportTeamsFromMatchesDialog
        open={importing}
        onOpenChange={setImporting}
        userId={userId}
        ar={lang === 'ar'}
        existingNames={teams.map((team) => team.name)}
        onImported={onChanged}
      />
      {question}
    </>
  );
}

interface TeamCardProps {
  team: LibraryTeam;
  wasEdited: boolean;
  onSelect: () => void;
  onEdit: () => void;
  onDelete: () => void;
}

/**
 * The `relative` on the item bounds the name button's `after` layer, which makes the whole card
 * clickable; without it that layer would spread past the card.
 */
function TeamCard({ team, wasEdited, onSelect, onEdit, onDelete }: TeamCardProps) {
  return (
    <li className="group relative flex items-center gap-3 rounded-lg border bg-card p-3 transition-colors hover:border-muted-foreground/45">
      <TeamBadge
        name={team.name}
        logo={team.logo_url}
        color={team.primary_color}
        className="size-11 text-lg"
      />
      <div className="min-w-0 flex-1">
        {/* Its area is the whole card, below the buttons. */}
        <button
          type="button"
          onClick={onSelect}
          className="block w-full font-semibold text-base after:absolute after:inset-0 after:rounded-lg"
        >
          <Name>{team.name}</Name>
        </button>
        <Name className="text-muted-foreground text-xs">{team.country || '—'}</Name>
      </div>
      <CardActions wasEdited={wasEdited} onEdit={onEdit} onDelete={onDelete} />
      <ChevronRight className="size-4 shrink-0 text-muted-foreground rtl:rotate-180" aria-hidden />
    </li>
  );
}

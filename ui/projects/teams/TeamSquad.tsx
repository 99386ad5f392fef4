/*
 * Shows one team's players and lets the user add, edit, delete or import them. The list comes from
 * the teamSquad query, and every write passes through change, which either reports the failure or
 * refetches, so the screen shows stored rows and not a local copy that could drift. An import
 * parses the chosen file first and then hands its rows to the same change. The remaining state
 * tracks whether the form is open and whether an import is running.
 */
import { useQuery } from '@tanstack/react-query';
import { FileSpreadsheet, Plus, UserRoundPlus } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { EmptyState } from '../../core/controls/EmptyState';
import { Hint } from '../../core/controls/Hint';
import { Name } from '../../core/controls/Name';
import { Spinner } from '../../core/controls/Spinner';
import { useFilePicker } from '../../core/controls/useFilePicker';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import { counted } from '../../core/texts/counted';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { BackButton } from '../BackButton';
import { LoadProblem } from '../LoadProblem';
import { saveEdits } from '../saveEdits';
import { doubledNumbersNote } from './doubledNumbers';
import { LibraryPlayerCard } from './LibraryPlayerCard';
import { PlayerForm } from './PlayerForm';
import { parseRosterFile, type RosterRow } from './rosterFile';
import { TeamBadge } from './TeamBadge';
import {
  addTeamPlayers,
  importRosterIntoTeam,
  type LibraryPlayer,
  type LibraryTeam,
  teamSquad,
} from './teamsLibrary';

interface TeamSquadProps {
  team: LibraryTeam;
  userId: string;
  onBack: () => void;
}

/**
 * Serves both as the hint on the import button and as the detail of the import errors, so the user
 * sees the same column names before and after a failed try.
 */
const COLUMNS = {
  en: 'Columns: Name, Number, Position, Nationality',
  ar: 'الأعمدة: الاسم، الرقم، المركز، الجنسية',
};

/** One team of the library with its players. */
export function TeamSquad({ team, userId, onBack }: TeamSquadProps) {
  const pick = usePick();
  const reportFailure = useFailureToast();
  // isLoadingError is set only when the first load fails; error is also set when a later refetch
  // fails while the earlier players stay on screen.
  const { data, error, isPending, isLoadingError, refetch } = useQuery(teamSquad(team.id));
  // Undefined until the first load succeeds. The empty state below tests data itself and not this
  // fallback, or it would show while the players are still loading.
  const players = data ?? [];
  const [adding, setAdding] = useState(false);
  const [importing, setImporting] = useState(false);
  // importRoster can be passed before its definition because function declarations are hoisted; an
  // arrow function in a const would throw here.
  const [openPicker, fileInput] = useFilePicker('.xlsx,.xls,.csv,.txt', importRoster);

  // Runs as an effect so that a failure is reported when error changes, and not again on each
  // render.
  useEffect(() => {
    if (error) reportFailure(error, 'Could not load players', 'تعذّر تحميل اللاعبين');
  }, [error, reportFailure]);

  /** Answers whether the change is stored. */
  async function change(write: () => Promise<unknown>, english: string, arabic: string) {
    try {
      await write();
    } catch (problem) {
      reportFailure(problem, english, arabic);
      return false;
    }
    // Awaited so that the caller gets its answer after the list has been read again. refetch does
    // not reject by default, so a write that succeeded still answers true when the reload fails.
    await refetch();
    return true;
  }

  // Wraps the single player in a list for addTeamPlayers. The boolean from change goes back to the
  // form through onSubmit.
  const add = (player: RosterRow) =>
    change(() => addTeamPlayers(userId, team.id, [player]), 'Could not add the player', 'تعذّر إضافة اللاعب');
  const save = (opened: LibraryPlayer, edited: RosterRow) =>
    change(
      () => saveEdits<RosterRow>('team_players', opened.id, opened, edited, opened),
      'Could not save changes',
      'تعذّر حفظ التعديلات',
    );
  const remove = (id: string) =>
    change(
      () => getDataAdapter().remove('team_players', { id }),
      'Could not delete the player',
      'تعذّر حذف اللاعب',
    );

  // Has three outcomes: null rows for an unreadable file, an empty list for a file without
  // players, and otherwise an import. Each of them runs on to the last line, which frees the
  // button.
  async function importRoster(file: File) {
    setImporting(true);
    // The rejection is turned into null here; if it were thrown on, importing would stay true and
    // the button busy.
    const rows = await parseRosterFile(file).catch((problem) => {
      console.warn('unreadable roster file', problem);
      showNotice({ kind: 'error', en: 'Could not read the file', ar: 'تعذّر قراءة الملف', detail: COLUMNS });
      return null;
    });
    // With null rows the optional chain gives undefined, not 0, so an unreadable file does not get
    // this second message.
    if (rows?.length === 0) {
      showNotice({
        kind: 'error',
        en: 'No players found in this file',
        ar: 'لم يتم العثور على لاعبين في الملف',
        detail: COLUMNS,
      });
    }
    if (rows?.length) {
      // The success notice sits inside the write, so it appears only after the import has
      // resolved; if that throws, change reports the failure instead.
      const write = async () => {
        // players holds the loaded squad, since the import button is disabled until data exists;
        // an unloaded squad would look like an empty one. With added 2 and skipped 1 the notice
        // says 2 players were imported and 1 already existed.
        const { added, skipped } = await importRosterIntoTeam(userId, team.id, players, rows);
        showNotice({
          kind: 'success',
          en: `Imported ${counted(added, 'player')}`,
          ar: `اللاعبون المستوردون: ${added}`,
          detail:
            skipped > 0 ? { en: `${skipped} already existed`, ar: `الموجودون مسبقاً: ${skipped}` } : undefined,
        });
      };
      await change(write, 'Could not save changes', 'تعذّر حفظ التعديلات');
    }
    setImporting(false);
  }

  const importButton = (
    <Hint {...COLUMNS}>
      <Button icon={<FileSpreadsheet aria-hidden />} busy={importing} disabled={!data} onClick={openPicker}>
        {pick('Import Excel / CSV', 'استيراد Excel / CSV')}
      </Button>
    </Hint>
  );
  const addButton = (
    <Button variant="primary" icon={<Plus aria-hidden />} onClick={() => setAdding(true)}>
      {pick('Player', 'لاعب')}
    </Button>
  );
  return (
    <>
      <header className="mb-5 flex flex-wrap items-center gap-2">
        <BackButton label={pick('Back', 'رجوع')} onClick={onBack} />
        <TeamBadge name={team.name} logo={team.logo_url} color={team.primary_color} className="size-9" />
        <h1 className="min-w-0 flex-1 font-semibold text-xl">
          <Name>{team.name}</Name>
        </h1>
        {importButton}
        {addButton}
      </header>
      {fileInput}
      {adding && (
        <div className="mb-4 rounded-lg border border-primary/50 bg-card p-3">
          <PlayerForm
            submitLabel={pick('Add', 'إضافة')}
            closeLabel={pick('Done', 'تم')}
            onSubmit={add}
            onClose={() => setAdding(false)}
          />
        </div>
      )}
      {isPending && <Spinner label={pick('Loading…', 'جاري التحميل…')} className="justify-center py-16" />}
      {isLoadingError && (
        <LoadProblem title={pick('Could not load players', 'تعذّر تحميل اللاعبين')} onRetry={refetch} />
      )}
      {data?.length === 0 && (
        <EmptyState
          icon={<UserRoundPlus />}
          title={pick('No players yet', 'لا يوجد لاعبون')}
          text={pick(
            'Add players one by one, or import an Excel / CSV file with columns: Name, Number, Position, Nationality.',
            'أضف اللاعبين واحداً تلو الآخر، أو استورد ملف Excel\u00a0/\u00a0CSV بالأعمدة: الاسم، الرقم، المركز، الجنسية.',
          )}
          className="rounded-lg border border-dashed py-16"
        />
      )}
      {players.length > 0 && (
        <p className="mb-2 text-muted-foreground">
          {pick(counted(players.length, 'player'), `اللاعبون: ${players.length}`)}
          <span aria-live="polite" className="ms-3 text-warning">
            {pick(...doubledNumbersNote(players))}
          </span>
        </p>
      )}
      <ul className="grid grid-cols-[repeat(auto-fill,minmax(min(100%,18rem),1fr))] gap-2">
        {players.map((player) => (
          <LibraryPlayerCard
            key={player.id}
            player={player}
            onSave={save}
            onDelete={() => remove(player.id)}
          />
        ))}
      </ul>
    </>
  );
}

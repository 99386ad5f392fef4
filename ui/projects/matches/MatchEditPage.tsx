/*
 * Loads a stored match and lets the user edit its details and both squads in one form.
 * MatchEditPage does the loading and mounts MatchEditForm once there is data; the form then works
 * on its own copy in state. Edits run through setMatch, by way of changeTeam and changePlayers for
 * a team, and reach the store when save is called. A save that succeeds calls onSaved and then
 * onBack, while one that fails leaves the form open with its edits. Leaving by the Back button
 * asks first if there are unsaved edits.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useMemo, useState } from 'react';
import { Badge } from '../../core/controls/Badge';
import { Button } from '../../core/controls/Button';
import { Spinner } from '../../core/controls/Spinner';
import { useConfirm } from '../../core/controls/useConfirm';
import { useUnsavedEdits } from '../../core/controls/useUnsavedEdits';
import type { TeamSide } from '../../core/data/records';
import { isolated } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { positionSelectOptions, sportLabel } from '../../model/sport';
import { BackButton } from '../BackButton';
import { LoadProblem } from '../LoadProblem';
import { doubledNumbersNote } from '../teams/doubledNumbers';
import { LibraryTeamPicker } from '../teams/LibraryTeamPicker';
import type { LibraryPlayer, LibraryTeam } from '../teams/teamsLibrary';
import { EditedMatchDetails } from './EditedMatchDetails';
import {
  countEventsLeft,
  type EditedMatch,
  loadEditedMatch,
  markedAsSent,
  newPlayer,
  saveEditedMatch,
  shownPlayers,
  withLibrarySquad,
} from './editedMatch';
import { SaveToLibraryButton } from './SaveToLibraryButton';
import { SquadCard } from './SquadCard';
import { isNamed } from './squad';
import { eventsLeftTexts, showSaved, usePlayerRemoval } from './usePlayerRemoval';

interface MatchEditPageProps {
  matchId: string;
  userId: string;
  /**
   * Called after a successful save or a confirmed "Back"; the page relies on its parent to close
   * it.
   */
  onBack: () => void;
  /** Awaited before the page closes. */
  onSaved?: () => void | Promise<void>;
}

/** Changes a stored match and both squads. There is no form, and so no saving, before the match is loaded. */
export default function MatchEditPage({ matchId, userId, onBack, onSaved }: MatchEditPageProps) {
  const pick = usePick();
  const reportFailure = useFailureToast();
  const { data, error, refetch, isFetching } = useQuery({
    queryKey: ['editedMatch', matchId],
    queryFn: () => loadEditedMatch(matchId),
    // The form begins with what is stored now, and what is stored later never replaces what the user typed.
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
  });

  // In an effect, so one failure is reported once and not again with each render.
  useEffect(() => {
    if (error) reportFailure(error, 'Could not load the match', 'تعذّر تحميل المباراة');
  }, [error, reportFailure]);

  // The key gives another match a new form. Without it the state of the former match would stay,
  // as useState reads loaded on the first render alone.
  if (data) {
    return <MatchEditForm key={matchId} loaded={data} userId={userId} onBack={onBack} onSaved={onSaved} />;
  }
  return (
    <div className="flex h-full flex-col bg-background px-6 pt-4">
      <BackButton label={pick('Back', 'رجوع')} onClick={onBack} className="self-start" />
      {isFetching ? (
        <Spinner className="flex flex-1 justify-center" />
      ) : (
        <LoadProblem
          title={pick('Could not load the match', 'تعذّر تحميل المباراة')}
          onRetry={refetch}
          className="flex-1"
        />
      )}
    </div>
  );
}

interface MatchEditFormProps extends Omit<MatchEditPageProps, 'matchId'> {
  loaded: EditedMatch;
}

function MatchEditForm({ loaded, userId, onBack, onSaved }: MatchEditFormProps) {
  const { lang } = useLang();
  const pick = usePick();
  const reportFailure = useFailureToast();
  // The working copy. loaded itself is left unchanged, as the test for unsaved edits compares with
  // it.
  const [match, setMatch] = useState(loaded);
  // What the store is taken to hold, for saveEditedMatch to compare with. It becomes undefined
  // after a failed save, when that can no longer be relied on.
  const [opened, setOpened] = useState<EditedMatch | undefined>(loaded);
  const [saving, setSaving] = useState(false);
  const [ask, question] = useConfirm();
  // Compares identity, not content: an edit makes a new object, so a name changed and then typed
  // back still counts as unsaved.
  const [mayLeave, leaveQuestion] = useUnsavedEdits(match !== loaded);
  const leave = async () => {
    if (await mayLeave()) onBack();
  };

  type Team = EditedMatch[TeamSide];
  // change gets the team as it is when the update is applied, not as it was rendered, and returns
  // just the fields to replace. The other side keeps its object.
  const changeTeam = (side: TeamSide, change: (team: Team) => Partial<Team>) =>
    setMatch((current) => ({ ...current, [side]: { ...current[side], ...change(current[side]) } }));

  // For updates that depend on the list as it stands, such as adding a row or changing one by id.
  const changePlayers = (side: TeamSide, change: (players: Team['players']) => Team['players']) =>
    changeTeam(side, ({ players }) => ({ players: change(players) }));
  // Shares ask with the library question below, so one dialog serves both.
  const removePlayer = usePlayerRemoval(ask, changePlayers);

  // Puts a library team into one side. Name and logo are taken over in every case; the players
  // only when replaces comes out true. Nothing is stored until the user saves.
  async function fillFromLibrary(side: TeamSide, team: LibraryTeam, squad: LibraryPlayer[]) {
    const { players: before } = match[side];
    // Rows without a name do not count as a squad worth asking about.
    const hasPlayers = shownPlayers(before).some(isNamed);
    // Compares the list with what it would become, to tell the user how many events would lose
    // their player.
    const eventsLeft = countEventsLeft(before, withLibrarySquad(before, squad));
    // Three cases: an empty library squad leaves the players alone; a side without named players
    // is filled without a question; otherwise the answer decides. Cancel gives false, not an end
    // to the call, so the name and logo still change.
    const replaces =
      squad.length > 0 &&
      (!hasPlayers ||
        (await ask({
          title: pick(
            `Replace the current squad with ${team.name}'s ${squad.length} players?`,
            `استبدال التشكيلة الحالية بلاعبي ${isolated(team.name)} (${squad.length})؟`,
          ),
          text: [
            eventsLeft > 0 && pick(...eventsLeftTexts(eventsLeft)),
            pick(...doubledNumbersNote(squad)),
            pick(
              '(Cancel keeps the current players and only changes the name.)',
              '(إلغاء يغيّر الاسم فقط ويبقي اللاعبين الحاليين.)',
            ),
          ]
            .filter(Boolean)
            .join(' '),
        })));
    // Runs after the answer, so it starts from the team as it is by then. A library team without a
    // logo leaves the present one in place.
    changeTeam(side, ({ logo, players }) => ({
      name: team.name,
      logo: team.logo_url || logo,
      players: replaces ? withLibrarySquad(players, squad) : players,
    }));
    showNotice({
      kind: 'info',
      en: 'Loaded from library — press Save to apply',
      ar: 'تم التحميل من المكتبة — اضغط حفظ للتطبيق',
    });
  }

  async function save() {
    // Names of blanks alone count as missing. This comes before setSaving, so the form stays
    // usable after the notice.
    if (!match.home.name.trim() || !match.away.name.trim()) {
      showNotice({ kind: 'error', en: 'Enter both team names', ar: 'أدخل اسم الفريقين' });
      return;
    }
    // Makes the page inert and disables the button, so neither an edit nor a second save can come
    // in between.
    setSaving(true);
    // Marks the players in the state before the request goes out, and the marks stay if it fails,
    // for the next try to build on. The match passed on below is still the one of this render,
    // without them.
    for (const side of ['home', 'away'] as const) changePlayers(side, markedAsSent);
    try {
      await saveEditedMatch(userId, match, opened);
    } catch (error) {
      reportFailure(error, 'Could not save changes', 'تعذّر حفظ التعديلات');
      // The next try saves without the loaded state to compare with.
      setOpened(undefined);
      setSaving(false);
      return;
    }
    // Comes before the page closes and gets the match as it was sent.
    showSaved(userId, match, reportFailure);
    try {
      await onSaved?.();
    } catch (error) {
      // The match is stored by now, so a failed reload is merely logged and the page closes all
      // the same. Offering to save again would be misleading.
      console.warn('reload after saving failed', error);
    }
    // Goes past leave, since match still differs from loaded and the user would be asked about
    // edits that have just been saved. saving stays true, which keeps the page inert until it is
    // gone.
    onBack();
  }

  // Built anew when the sport or the language changes, not with each keystroke in the form.
  const positions = useMemo(() => positionSelectOptions(match.sport, lang), [match.sport, lang]);
  // Draws the card of one side. It shows and offers for the library what shownPlayers lets
  // through, but changes and removals work on the full list by id, so a player's place in the
  // visible list must not be used as an index.
  const squad = (side: TeamSide, unnamed: string) => {
    const { name, logo, players } = match[side];
    return (
      <SquadCard
        title={name.trim() || unnamed}
        players={shownPlayers(players)}
        positions={positions}
        namePlaceholder={() => pick('Player name', 'اسم اللاعب')}
        actions={
          <>
            {picker(side)}
            <SaveToLibraryButton userId={userId} name={name} logo={logo} players={shownPlayers(players)} />
          </>
        }
        listClassName="max-h-[max(55vh,16rem)]"
        onChange={(id, fields) =>
          changePlayers(side, (current) =>
            current.map((player) => (player.id === id ? { ...player, ...fields } : player)),
          )
        }
        onRemove={(id) => removePlayer(side, players, id)}
        onAdd={() => changePlayers(side, (current) => [...current, newPlayer()])}
      />
    );
  };
  // Appears twice for a side, in the name field and on the squad card, and both lead to
  // fillFromLibrary. squad above may refer to it because it is first called in the markup below,
  // when this constant is set.
  const picker = (side: TeamSide) => (
    <LibraryTeamPicker
      userId={userId}
      ar={lang === 'ar'}
      onPick={(team, players) => fillFromLibrary(side, team, players)}
    />
  );

  return (
    // Leaving while it saves would close whatever the user opens next.
    <div inert={saving} className="h-full overflow-y-auto bg-background">
      <header className="sticky top-0 z-20 border-b bg-background">
        <div className="mx-auto flex h-14 max-w-5xl items-center gap-3 px-6">
          <BackButton label={pick('Back', 'رجوع')} onClick={leave} />
          <h1 className="font-semibold text-lg">{pick('Edit match', 'تعديل المباراة')}</h1>
          <Badge tone={match.sport === 'handball' ? 'warning' : 'primary'}>
            {sportLabel(match.sport, lang)}
          </Badge>
          <Button variant="primary" className="ms-auto" disabled={saving} onClick={save}>
            {saving ? pick('Saving…', 'جاري الحفظ...') : pick('Save changes', 'حفظ التعديلات')}
          </Button>
        </div>
      </header>
      <div className="mx-auto flex max-w-5xl flex-col gap-4 px-6 pt-4 pb-8">
        <EditedMatchDetails
          match={match}
          onChange={(change) => setMatch((current) => ({ ...current, ...change }))}
          onTeamChange={(side, change) => changeTeam(side, () => change)}
          picker={picker}
        />
        <div className="grid items-start gap-4 lg:grid-cols-2">
          {squad('home', pick('Home team', 'الفريق المضيف'))}
          {squad('away', pick('Away team', 'الفريق الضيف'))}
        </div>
      </div>
      {question}
      {leaveQuestion}
    </div>
  );
}

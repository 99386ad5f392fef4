/*
 * Holds the draft of a new match while the user fills in its details and, if wanted, the squads,
 * then stores it. Both steps edit the same `draft` in this component, so going back and forth
 * loses nothing. Step one can store the match at once and go on to tagging; step two stores it
 * together with the squads. Both ways run through `create`, which tells the parent only if this
 * screen is still shown. While it runs, `busy` makes the whole form inert, so a second click can't
 * start another write.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { NoticeLine } from '../../core/controls/NoticeLine';
import { useUnsavedEdits } from '../../core/controls/useUnsavedEdits';
import { cx } from '../../core/cx';
import type { TeamSide } from '../../core/data/records';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { setInitialWorkspaceTab } from '../../core/settings/workspaceTab';
import { counted } from '../../core/texts/counted';
import { isolated } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { squadDefaults } from '../../model/sport';
import { BackButton } from '../BackButton';
import { forgetScrollPlace } from '../scrollPlaces';
import { LibraryTeamPicker } from '../teams/LibraryTeamPicker';
import type { LibraryPlayer, LibraryTeam } from '../teams/teamsLibrary';
import { useIsOnScreen } from '../useIsOnScreen';
import { MatchDetailsStep } from './MatchDetailsStep';
import { newMatchDraft, storeNewMatch, withLibraryTeam, withSport } from './newMatch';
import { SquadCard } from './SquadCard';
import { emptyPlayer, isNamed, type SquadPlayer } from './squad';

interface MatchSetupProps {
  projectId: string;
  userId: string;
  onBack: () => void;
  onMatchCreated: (matchId: string) => void;
}

/** The button that led here is gone: typing goes on at once. */
const focusFirstField = (squads: HTMLElement | null) => squads?.querySelector('input')?.focus();

/** Creates a match in two steps: its details, then the squads for those who have them at hand. */
export default function MatchSetup({ projectId, userId, onBack, onMatchCreated }: MatchSetupProps) {
  const { lang } = useLang();
  const pick = usePick();
  const reportFailure = useFailureToast();
  const sports = useFeatureVisibility().availableSports();
  // The function form builds the draft once, at the first drawing. Its id is thus the same for
  // every attempt to store it and is the one given to `onMatchCreated`.
  const [draft, setDraft] = useState(() => newMatchDraft(sports[0] ?? 'football'));
  // The squads are mounted only on entering step two, and that is when `focusFirstField` gets its
  // element. It is defined outside the component and so keeps its identity; an inline function
  // would be called again at each drawing and pull the focus back to the first field while the
  // user types elsewhere.
  const [step, setStep] = useState<1 | 2>(1);
  const [busy, setBusy] = useState(false);
  // Set once an attempt has failed, and never reset. A ref is enough, since nothing drawn depends
  // on it and `create` reads it at the next attempt.
  const isRetry = useRef(false);
  const isOnScreen = useIsOnScreen();
  // Only team names and named players count as typed. A name of two spaces is trimmed to nothing
  // and doesn't count, nor does a changed sport or a player row without a name.
  const hasTyped = [draft.home, draft.away].some(({ name, players }) => name.trim() || players.some(isNamed));
  const [mayLeave, leaveQuestion] = useUnsavedEdits(hasTyped);
  const leave = async () => {
    if (await mayLeave()) onBack();
  };

  // The platform may switch a sport off while the form is open.
  const sport = sports.includes(draft.sport) ? draft.sport : (sports[0] ?? 'football');
  // Brings the draft in line when its sport is no longer among `sports`. If the draft holds a
  // sport that was switched off, `sport` becomes the first one left and `withSport` converts the
  // draft. After an ordinary choice in the form the two are already equal, and returning `current`
  // itself avoids another drawing.
  useEffect(
    () => setDraft((current) => (current.sport === sport ? current : withSport(current, sport))),
    [sport],
  );

  // Updates from `current`, not from `draft`: the picker may answer after the user has typed on,
  // and those letters must not be lost.
  function fillFromLibrary(side: TeamSide, team: LibraryTeam, players: LibraryPlayer[]) {
    setDraft((current) => withLibraryTeam(current, side, team, players));
    showNotice({
      kind: 'success',
      en: `${team.name} loaded (${counted(players.length, 'player')})`,
      ar: `تم تحميل ${isolated(team.name)} (اللاعبون: ${players.length})`,
    });
  }

  // The order matters. The match is stored first, then the workspace tab is set, and only then is
  // the parent told, so the tab is already there when the parent opens the match. A failure skips
  // all of that, keeps the draft and frees the form for another attempt.
  async function create(openTagging: boolean) {
    setBusy(true);
    const unnamed = { home: pick('Home', 'الفريق الأول'), away: pick('Away', 'الفريق الثاني') };
    try {
      await storeNewMatch(draft, { projectId, userId, unnamed, isRetry: isRetry.current });
      // The new match stands at the top.
      forgetScrollPlace(projectId);
      // Asked after the write, because the user may have left meanwhile. Without this check a tab
      // set for a match that isn't opened would wait for the next workspace to take it.
      const opensTagging = openTagging && isOnScreen();
      if (opensTagging) setInitialWorkspaceTab('tag');
      showNotice({
        kind: 'success',
        ...(opensTagging
          ? { en: 'Done — opening match tagging', ar: 'تم — الانتقال لتاج المباراة' }
          : { en: 'Match created', ar: 'تم إنشاء المباراة' }),
      });
      // Leaving during the write doesn't undo it: the match is stored and the notice shown, but
      // the user is not pulled into it.
      if (isOnScreen()) onMatchCreated(draft.id);
    } catch (error) {
      isRetry.current = true;
      reportFailure(error, 'Could not create the match', 'تعذّر إنشاء المباراة');
    }
    // Reached after success and failure alike, since the error is caught above.
    setBusy(false);
  }

  const picker = (side: TeamSide) => (
    <LibraryTeamPicker
      userId={userId}
      ar={lang === 'ar'}
      onPick={(team, players) => fillFromLibrary(side, team, players)}
    />
  );

  // Kept as the same array until the sport changes. The player rows are remembered and compare it
  // by identity, so a fresh array at each drawing would redraw all of them with every letter
  // typed.
  const positions = useMemo(() => squadDefaults(sport).positions.map((id) => ({ id, label: id })), [sport]);
  const squad = (side: TeamSide, unnamed: string) => {
    // Applies a change to one side's players and copies the rest, so the other team and the
    // untouched player objects keep their identity. Changing one of 11 players makes one new
    // player object, and only that row is drawn again.
    const change = (next: (players: SquadPlayer[]) => SquadPlayer[]) =>
      setDraft((current) => ({
        ...current,
        [side]: { ...current[side], players: next(current[side].players) },
      }));
    return (
      <SquadCard
        title={draft[side].name.trim() || unnamed}
        players={draft[side].players}
        positions={positions}
        namePlaceholder={(number) => pick(`Player ${number}`, `لاعب ${number}`)}
        actions={picker(side)}
        listClassName="max-h-[max(40vh,100dvh-19rem)]"
        onChange={(id, fields) =>
          change((players) => players.map((player) => (player.id === id ? { ...player, ...fields } : player)))
        }
        onRemove={(id) => change((players) => players.filter((player) => player.id !== id))}
        onAdd={() => change((players) => [...players, emptyPlayer()])}
      />
    );
  };

  return (
    <div inert={busy} className="mx-auto flex max-w-5xl flex-col gap-4 px-6 pt-4 pb-8">
      {step === 1 && <BackButton label={pick('Back', 'رجوع')} onClick={leave} className="self-start" />}
      <header className="flex flex-col gap-3">
        <h1 className="font-semibold text-xl">{pick('New match setup', 'إعداد مباراة جديدة')}</h1>
        <div className="flex gap-1.5" aria-hidden>
          {[1, 2].map((part) => (
            <span
              key={part}
              className={cx('h-1 flex-1 rounded-full bg-muted', step >= part && 'bg-primary')}
            />
          ))}
        </div>
      </header>
      {step === 1 && (
        <MatchDetailsStep
          draft={draft}
          onChange={setDraft}
          sports={sports}
          busy={busy}
          picker={picker}
          onStartTagging={() => create(true)}
          onContinue={() => setStep(2)}
        />
      )}
      {step === 2 && (
        <>
          <div ref={focusFirstField} className="grid items-start gap-4 lg:grid-cols-2">
            {squad('home', pick('Home team', 'الفريق المضيف'))}
            {squad('away', pick('Away team', 'الفريق الضيف'))}
          </div>
          <div className="flex items-center justify-between gap-2">
            <BackButton label={pick('Back', 'رجوع')} onClick={() => setStep(1)} />
            {/* Notices over the screen would lie on the button beside it. */}
            <NoticeLine className="flex-1 text-sm leading-4" />
            <Button variant="primary" size="lg" disabled={busy} onClick={() => create(false)}>
              {busy
                ? pick('Creating…', 'جاري الإنشاء...')
                : pick('Create match with squads', 'إنشاء المباراة مع اللاعبين')}
            </Button>
          </div>
        </>
      )}
      {leaveQuestion}
    </div>
  );
}

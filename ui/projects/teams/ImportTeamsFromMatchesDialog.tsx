/*
 * A dialog that finds the teams typed into the user's matches and copies the ticked ones into the
 * library. Opening it starts the search, and the result fills `teams` with all of them ticked; the
 * checkboxes then change `chosen`, a set of names. The import passes on the found teams whose
 * names are in that set, reports the counts, tells the parent through `onImported` and closes.
 * After a failed import the dialog stays open with the same selection.
 */
import { useEffect, useState } from 'react';
import { Badge } from '../../core/controls/Badge';
import { Button } from '../../core/controls/Button';
import { Checkbox } from '../../core/controls/Checkbox';
import { Dialog } from '../../core/controls/Dialog';
import { Name } from '../../core/controls/Name';
import { Spinner } from '../../core/controls/Spinner';
import { counted } from '../../core/texts/counted';
import { showErrorToast } from '../../core/texts/errors';
import { textFor } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { type DerivedTeam, nameKey } from './derivedTeams';
import { TeamBadge } from './TeamBadge';
import { deriveTeamsFromMatches, importDerivedTeams } from './teamsLibrary';

interface ImportTeamsFromMatchesDialogProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  userId: string;
  /** Arabic texts. */
  ar: boolean;
  /** Names of the library's teams. */
  existingNames: string[];
  onImported: () => void;
}

/** Takes teams and players that the user typed into matches over into the library. */
export function ImportTeamsFromMatchesDialog({
  open,
  onOpenChange,
  userId,
  ar,
  existingNames,
  onImported,
}: ImportTeamsFromMatchesDialogProps) {
  const pick = (english: string, arabic: string) => textFor(ar ? 'ar' : 'en', english, arabic);
  // Null while the matches are being read, which shows the spinner; an empty list means that no
  // team was found or that reading failed.
  const [teams, setTeams] = useState<DerivedTeam[] | null>(null);
  // Team names, which also serve as list keys, so they have to be unique among the found teams.
  const [chosen, setChosen] = useState<ReadonlySet<string>>(new Set());
  const [importing, setImporting] = useState(false);

  useEffect(() => {
    if (!open) return;
    // Turns false when the dialog closes, the user or language changes, or the component goes: a
    // late answer is then dropped, without touching the state or showing an error.
    let isCurrent = true;
    const show = (found: DerivedTeam[]) => {
      if (!isCurrent) return;
      setTeams(found);
      setChosen(new Set(found.map((team) => team.name)));
    };
    // Clears what the last opening left, so that old teams are not shown during the new search.
    setTeams(null);
    setChosen(new Set());
    deriveTeamsFromMatches(userId).then(show, (error) => {
      if (isCurrent) showErrorToast(error, { ar });
      show([]);
    });
    return () => {
      isCurrent = false;
    };
  }, [open, userId, ar]);

  const all = teams ?? [];
  // Comparing sizes is enough because `chosen` gets its names from `all`: with 5 teams and 5 names
  // ticked, the button offers to select none.
  const allChosen = chosen.size === all.length;
  const close = () => onOpenChange(false);

  function toggle(name: string) {
    // A copy, because React skips the redraw when it is given the same set again.
    const next = new Set(chosen);
    // `delete` answers false if the name was not in the set, and only then is it added.
    if (!next.delete(name)) next.add(name);
    setChosen(next);
  }

  async function importChosen() {
    // Until this is reset, the dialog can't be dismissed and Cancel is disabled.
    setImporting(true);
    try {
      const { teamsCreated, teamsUpdated, playersAdded } = await importDerivedTeams(
        userId,
        all.filter((team) => chosen.has(team.name)),
      );
      showNotice({
        kind: 'success',
        en: `${counted(teamsCreated, 'team')} added, ${teamsUpdated} updated · ${counted(playersAdded, 'player')}`,
        ar: `الفرق المضافة: ${teamsCreated} · المحدّثة: ${teamsUpdated} · اللاعبون: ${playersAdded}`,
      });
      // Comes after the import has succeeded, so a parent that reads the library again finds the
      // new teams. It is not awaited: the dialog closes at once.
      onImported();
      close();
    } catch (error) {
      showErrorToast(error, { ar });
    }
    setImporting(false);
  }

  // Compared by `nameKey` on both sides, not by the plain name; a match only adds the badge and
  // does not keep the team from being imported.
  const library = new Set(existingNames.map(nameKey));
  return (
    <Dialog
      open={open}
      onClose={close}
      dismissible={!importing}
      title={pick('Import teams from your matches', 'استيراد الفرق من مبارياتك')}
      description={pick(
        'Teams and players you already entered in your matches. Each player is added once; teams already in the library only get the missing players.',
        'الفرق واللاعبون الذين أدخلتهم في مبارياتك. يُضاف كل لاعب مرة واحدة، أما الفرق الموجودة في المكتبة فلا يُضاف إليها إلا من ينقصها من اللاعبين.',
      )}
      footer={
        <>
          <Button variant="ghost" onClick={close} disabled={importing}>
            {pick('Cancel', 'إلغاء')}
          </Button>
          <Button variant="primary" busy={importing} disabled={chosen.size === 0} onClick={importChosen}>
            {pick('Import selected', 'استيراد المحدد')}
          </Button>
        </>
      }
    >
      {!teams && <Spinner className="flex justify-center py-10" />}
      {teams?.length === 0 && (
        <p className="py-6 text-center text-muted-foreground">
          {pick('No named teams found in your matches.', 'لا توجد فرق بأسماء في مبارياتك.')}
        </p>
      )}
      {all.length > 0 && (
        <>
          <div className="mb-2 flex items-center justify-between text-muted-foreground">
            {pick(`${chosen.size} of ${all.length} selected`, `تم اختيار ${chosen.size} من ${all.length}`)}
            <Button
              variant="ghost"
              size="sm"
              onClick={() => setChosen(new Set(allChosen ? [] : all.map((team) => team.name)))}
            >
              {allChosen ? pick('Select none', 'إلغاء الكل') : pick('Select all', 'تحديد الكل')}
            </Button>
          </div>
          <ul className="flex flex-col gap-1.5">
            {all.map((team) => (
              <li
                key={team.name}
                className="rounded-md border bg-card px-3 py-1.5 has-data-[state=checked]:border-primary/50"
              >
                <Checkbox
                  checked={chosen.has(team.name)}
                  onChange={() => toggle(team.name)}
                  className="[&_label]:flex-1"
                  label={<DerivedTeamRow team={team} ar={ar} inLibrary={library.has(nameKey(team.name))} />}
                />
              </li>
            ))}
          </ul>
        </>
      )}
    </Dialog>
  );
}

function DerivedTeamRow({ team, ar, inLibrary }: { team: DerivedTeam; ar: boolean; inLibrary: boolean }) {
  const { name, logo, matches, players } = team;
  return (
    <span className="flex items-center gap-2.5">
      <TeamBadge name={name} logo={logo} className="size-8" />
      <span className="min-w-0 flex-1">
        <Name className="font-medium">{name}</Name>
        <span className="block text-muted-foreground text-xs">
          {ar
            ? `اللاعبون: ${players.length} · المباريات: ${matches}`
            : `${counted(players.length, 'player')} · ${counted(matches, 'match', 'matches')}`}
        </span>
      </span>
      {inLibrary && <Badge>{ar ? 'في المكتبة' : 'In library'}</Badge>}
    </span>
  );
}

/*
 * Offers the library's teams in a menu and hands the chosen one, with its players, to `onPick`.
 * The first opening moves `teams` from 'unread' to 'loading' and then to the list, which later
 * openings reuse. Choosing a team starts a second read, for its players; `onPick` runs when they
 * have arrived, and a failed read shows an error instead.
 */
import { ChevronDown, Library } from 'lucide-react';
import { DropdownMenu } from 'radix-ui';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { MENU_CLASSES } from '../../core/controls/Menu';
import { Spinner } from '../../core/controls/Spinner';
import { showErrorToast } from '../../core/texts/errors';
import { textFor } from '../../core/texts/lang';
import { TeamBadge } from './TeamBadge';
import { type LibraryPlayer, type LibraryTeam, listTeamPlayers, listTeams } from './teamsLibrary';

interface LibraryTeamPickerProps {
  userId: string;
  /** Arabic texts. */
  ar: boolean;
  /** The players come by shirt number. */
  onPick: (team: LibraryTeam, players: LibraryPlayer[]) => void;
}

/** The menu of saved teams. It reads them when it opens for the first time. */
export function LibraryTeamPicker({ userId, ar, onPick }: LibraryTeamPickerProps) {
  // One state for both the progress and the result: it is an array once reading has ended, which
  // is what the menu tests before it draws teams.
  const [teams, setTeams] = useState<LibraryTeam[] | 'unread' | 'loading'>('unread');
  // Marks the read of one team's players, which goes on after the menu has closed; the button
  // shows it as busy.
  const [picking, setPicking] = useState(false);
  const pickText = (english: string, arabic: string) => textFor(ar ? 'ar' : 'en', english, arabic);
  const report = (error: unknown) => showErrorToast(error, { ar });

  async function open(isOpen: boolean) {
    // Runs on closing too, which does nothing. While 'loading', closing and opening again starts
    // no second read.
    if (!isOpen || teams !== 'unread') return;
    setTeams('loading');
    try {
      setTeams(await listTeams(userId));
    } catch (error) {
      report(error);
      setTeams([]);
    }
  }

  async function choose(team: LibraryTeam) {
    // The menu can be opened again during the read, so a second choice is ignored until the first
    // has ended; otherwise two answers could arrive in either order.
    if (picking) return;
    setPicking(true);
    try {
      // The players are awaited before `onPick` is called, so it never gets a team without its
      // list.
      onPick(team, await listTeamPlayers(team.id));
    } catch (error) {
      report(error);
    }
    // Reached after a failure as well, so that another team can be chosen.
    setPicking(false);
  }

  return (
    <DropdownMenu.Root modal={false} onOpenChange={open}>
      <DropdownMenu.Trigger asChild>
        <Button variant="ghost" size="sm" busy={picking} icon={<Library aria-hidden />}>
          {pickText('From library', 'من المكتبة')}
          <ChevronDown className="opacity-60" aria-hidden />
        </Button>
      </DropdownMenu.Trigger>
      <DropdownMenu.Portal>
        <DropdownMenu.Content align="end" sideOffset={4} collisionPadding={8} className={MENU_CLASSES}>
          <DropdownMenu.Label className="px-2 py-1 font-medium text-muted-foreground text-xs">
            {pickText('Choose a saved team', 'اختر فريقاً محفوظاً')}
          </DropdownMenu.Label>
          <DropdownMenu.Separator className="mx-1 my-1 h-px bg-border" />
          {!Array.isArray(teams) && <Spinner className="flex justify-center py-3" />}
          {Array.isArray(teams) && teams.length === 0 && (
            <p className="px-2 py-2 text-muted-foreground">
              {pickText(
                'No teams yet — add them from "Teams & Players" on the home screen.',
                'لا توجد فرق — أضفها من «الفرق واللاعبين» في الصفحة الرئيسية.',
              )}
            </p>
          )}
          {Array.isArray(teams) &&
            teams.map((team) => (
              <DropdownMenu.Item
                key={team.id}
                // Else the letter of the badge comes first for who types the name.
                textValue={team.name}
                onSelect={() => choose(team)}
                className="flex min-h-8 cursor-default select-none items-center gap-2.5 rounded-sm px-2 py-1 outline-none data-highlighted:bg-foreground/8"
              >
                <TeamBadge
                  name={team.name}
                  logo={team.logo_url}
                  color={team.primary_color}
                  className="size-6 rounded-sm text-xs"
                />
                <bdi className="truncate">{team.name}</bdi>
              </DropdownMenu.Item>
            ))}
        </DropdownMenu.Content>
      </DropdownMenu.Portal>
    </DropdownMenu.Root>
  );
}

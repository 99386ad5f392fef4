/*
 * Saves a team with its logo and named players to the user's library at the press of a button. The
 * name is checked first, then the squad is reduced to library fields and handed to
 * `upsertTeamWithPlayers`, whose answer decides whether the notice speaks of a new team or an
 * updated one. The match's own players are only read.
 */
import { BookmarkPlus } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Hint } from '../../core/controls/Hint';
import { counted } from '../../core/texts/counted';
import { isolated } from '../../core/texts/direction';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { upsertTeamWithPlayers } from '../teams/teamsLibrary';
import { fieldsOfPlayer, isNamed, type SquadPlayer } from './squad';

interface SaveToLibraryButtonProps {
  userId: string;
  name: string;
  logo: string | null;
  players: SquadPlayer[];
}

/** Keeps a match's team and squad for later matches. */
export function SaveToLibraryButton({ userId, name, logo, players }: SaveToLibraryButtonProps) {
  const pick = usePick();
  const reportFailure = useFailureToast();
  const [saving, setSaving] = useState(false);

  // A name of nothing but spaces ends here with a notice, before the button turns busy. The
  // trimmed name is the one that is stored and shown.
  async function save() {
    const team = name.trim();
    if (!team)
      return void showNotice({ kind: 'error', en: 'Enter the team name first', ar: 'أدخل اسم الفريق أولاً' });
    setSaving(true);
    // Rows without a name are dropped, so a squad of 11 rows with 9 names sends 9 players.
    // Nationality is set to null for each, as the squad form has no field for it.
    const squad = players.filter(isNamed).map((player) => ({ ...fieldsOfPlayer(player), nationality: null }));
    try {
      // `added` is the count given back by the library, not the number of players sent, so the
      // notice reports what was stored.
      const { created, added } = await upsertTeamWithPlayers(userId, team, squad, logo);
      showNotice({
        kind: 'success',
        ...(created
          ? {
              en: `${team} saved to the library (${counted(added, 'player')})`,
              ar: `تم حفظ ${isolated(team)} في المكتبة (اللاعبون: ${added})`,
            }
          : {
              en: `${team} updated — ${added} new players added`,
              ar: `تم تحديث ${isolated(team)} — اللاعبون الجدد: ${added}`,
            }),
      });
    } catch (error) {
      reportFailure(error, 'Could not save to the library', 'تعذّر الحفظ في المكتبة');
    }
    // Also runs after a caught failure, so the button can be pressed again.
    setSaving(false);
  }

  return (
    <Hint en="Save this team and squad to your library" ar="حفظ هذا الفريق وتشكيلته في المكتبة">
      <Button variant="ghost" size="sm" icon={<BookmarkPlus aria-hidden />} busy={saving} onClick={save}>
        {pick('Save to library', 'حفظ في المكتبة')}
      </Button>
    </Hint>
  );
}

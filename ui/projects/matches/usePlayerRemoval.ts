/*
 * Lets players be taken out of a match form's squad and brought back, before and after saving. The
 * hook's function asks first if events would lose their player, then changes the squad through
 * `changePlayers` and shows a notice whose button undoes that change in the form alone. Once the
 * match is stored, `showSaved` takes over: its button stores the removed players again and
 * announces it, so that an open match can catch up.
 */
import { useEffect, useRef } from 'react';
import type { Question } from '../../core/controls/useConfirm';
import type { TeamSide } from '../../core/data/records';
import { announce } from '../../core/page/windowEvents';
import { counted } from '../../core/texts/counted';
import { isolated } from '../../core/texts/direction';
import { usePick } from '../../core/texts/lang';
import { dismissNotice, showNotice } from '../../core/texts/notice';
import type { useFailureToast } from '../../core/texts/useFailureToast';
import {
  countEventsLeft,
  type EditedMatch,
  type EditedPlayer,
  removedPlayers,
  storeRemovedPlayers,
  withoutPlayer,
  withPlayerBack,
} from './editedMatch';

const UNDO = { en: 'Undo', ar: 'تراجع' };

export const eventsLeftTexts = (count: number): [english: string, arabic: string] => [
  `${counted(count, 'event')} will show no player.`,
  `الأحداث التي ستبقى بلا لاعب: ${count}.`,
];

/** Takes a player out of the form's squad: with a question if events name him, and with a way back. */
export function usePlayerRemoval(
  ask: (question: Question) => Promise<boolean>,
  changePlayers: (side: TeamSide, change: (players: EditedPlayer[]) => EditedPlayer[]) => void,
) {
  const pick = usePick();
  // They would outlive the form, and then bring nobody back.
  const notices = useRef(new Set<string>());
  useEffect(() => {
    const shown = notices.current;
    // The set is one object for the hook's whole life, so ids added after mounting are dismissed
    // here too.
    return () => {
      for (const id of shown) dismissNotice(id);
    };
  }, []);

  return async (side: TeamSide, players: EditedPlayer[], id: string) => {
    const player = players.find((each) => each.id === id);
    if (!player) return;
    // Empty for a player with neither name nor number, hence the notice without a name below.
    const name = player.name.trim() || player.number;
    // Counted on the list as it was at the click, before anything is changed; 0 skips the
    // question.
    const eventsLeft = countEventsLeft(players, withoutPlayer(players, id));
    const isAgreed =
      eventsLeft === 0 ||
      (await ask({
        title: pick(`Remove ${name} from the squad?`, `حذف ${isolated(name)} من التشكيلة؟`),
        text: pick(...eventsLeftTexts(eventsLeft)),
        confirmLabel: pick('Remove player', 'حذف اللاعب'),
        danger: true,
      }));
    if (!isAgreed) return;
    // Works on the current list, not on `players`, which may be outdated once the question has
    // been answered.
    changePlayers(side, (current) => withoutPlayer(current, id));
    // A player with state 'new' goes without a notice, and so without an undo.
    if (player.state === 'new') return;
    const notice = `player-removed-${id}`;
    notices.current.add(notice);
    showNotice({
      id: notice,
      kind: 'info',
      en: name ? `${name} removed from the squad` : 'Player removed from the squad',
      ar: name ? `تم حذف ${isolated(name)} من التشكيلة` : 'تم حذف اللاعب من التشكيلة',
      action: { ...UNDO, run: () => changePlayers(side, (current) => withPlayerBack(current, id)) },
    });
  };
}

/** The match is saved. Whom that has deleted can still come back. */
export function showSaved(
  userId: string,
  match: EditedMatch,
  reportFailure: ReturnType<typeof useFailureToast>,
) {
  const saved = { kind: 'success', en: 'Changes saved', ar: 'تم حفظ التعديلات' } as const;
  const count = removedPlayers(match).length;
  // Nobody was removed: the plain notice, without count or undo.
  if (count === 0) return showNotice(saved);

  async function undo() {
    try {
      await storeRemovedPlayers(userId, match);
    } catch (error) {
      return reportFailure(error, 'Could not bring the players back', 'تعذّرت إعادة اللاعبين');
    }
    // An open match reads its squads again.
    announce('zv-data-pulled');
    showNotice({ kind: 'success', en: 'Back in the squad', ar: 'تمت الإعادة إلى التشكيلة' });
  }
  showNotice({
    ...saved,
    detail: {
      en: `${counted(count, 'player')} removed from the squads`,
      ar: `اللاعبون المحذوفون من التشكيلتين: ${count}`,
    },
    action: { ...UNDO, run: undo },
  });
}

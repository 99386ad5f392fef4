/*
 * Puts the coach's view over the tagger, either as a dialog that fills the window or as the talk
 * card alone. The match, its events and its squads are read from the session once and passed to
 * the view in both cases. The dialog also holds the clip that is playing, which the figures inside
 * it set through a context.
 */
import { Dialog } from 'radix-ui';
import { useState } from 'react';
import { closeWithTip } from '../../core/controls/Hint';
import { useReturnFocus } from '../../core/controls/useReturnFocus';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { EventClipModal } from '../../figures/EventClipModal';
import { PlayEventContext } from '../../figures/playEvent';
import { useFigureEvents } from '../../figures/useFigureEvents';
import { useMatchPart } from '../../session/MatchContext';
import { HandballLiveCoachView } from './HandballLiveCoachView';

interface CoachOverlayProps {
  /**
   * Chooses between the full screen and the card. In both cases closing calls the same onClose.
   */
  shows: 'coach' | 'timeout';
  onClose: () => void;
}

/** Over the tagger: the coach's screen, or the talk card alone. */
export default function CoachOverlay({ shows, onClose }: CoachOverlayProps) {
  // Gathered before the choice below, because these are hooks and must run in the same order
  // whichever way it goes.
  const match = {
    match: useMatchPart('match'),
    events: useFigureEvents(true).events,
    homePlayers: useMatchPart('homePlayers'),
    awayPlayers: useMatchPart('awayPlayers'),
  };
  // Compact, with the card shown and without onClose, is the one combination for which the view
  // returns nothing but the card.
  if (shows === 'timeout')
    return <HandballLiveCoachView {...match} compact showTimeout onCloseTimeout={onClose} />;
  return (
    <WholeWindow onClose={onClose}>{<HandballLiveCoachView {...match} onClose={onClose} />}</WholeWindow>
  );
}

function WholeWindow({ onClose, children }: { onClose: () => void; children: React.ReactNode }) {
  const { dir } = useLang();
  const pick = usePick();
  const { focusDialog, returnFocus } = useReturnFocus();
  // The event whose clip is open, or null for none. Any figure among the children can set it, and
  // closing the clip returns to the screen beneath.
  const [clip, setClip] = useState<MatchEvent | null>(null);
  return (
    <Dialog.Root open onOpenChange={(stillOpen) => !stillOpen && onClose()}>
      <Dialog.Portal>
        <Dialog.Content
          data-modal
          dir={dir}
          aria-describedby={undefined}
          onOpenAutoFocus={focusDialog}
          onCloseAutoFocus={returnFocus}
          onKeyDown={closeWithTip(onClose)}
          className="fixed inset-0 z-50 animate-appear bg-background px-5 pt-3 pb-4 text-foreground outline-none"
        >
          <Dialog.Title className="sr-only">{pick('Coach live screen', 'شاشة المدرب المباشرة')}</Dialog.Title>
          <PlayEventContext value={setClip}>{children}</PlayEventContext>
          <EventClipModal keepsVideo event={clip} onClose={() => setClip(null)} />
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  );
}

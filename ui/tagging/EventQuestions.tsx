import { Suspense, useEffect } from 'react';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { useStore } from '../core/store';
import { useMatchPart } from '../session/MatchContext';
import { useAnswerKeys } from './useAnswerKeys';
import type { Tagging } from './useTagging';

const OpenQuestion = lazyWithChunkReload(() => import('./questions/OpenQuestion'));

/** The keys of the question for sub-tags, beside whichever board it stands. */
function useSubTagKeys({ press }: Tagging) {
  const { state } = press.desk;
  const isCard = useStore(state, (now) => now.subTagPick !== null);
  const isOpen = useStore(
    state,
    (now) => Boolean(now.subTagPick || now.pendingEvent) && !now.playerPick && !now.pitchPick,
  );
  useAnswerKeys(isOpen, {
    Enter: isCard ? press.confirmSubTagPick : press.confirmPendingEvent,
    Escape: isCard ? press.cancelSubTagPick : press.cancelPendingEvent,
  });
}

/** The questions that stand over the window. Those about an event follow it, wherever they stand. */
export function EventQuestions(tagging: Tagging) {
  const { press, boards, recordFirst } = tagging;
  useSubTagKeys(tagging);
  const events = useMatchPart('events');
  const { desk } = press;
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever an event is undone, deleted or corrected
  useEffect(() => {
    desk.followEvents();
    recordFirst.current?.dropLostTag(desk.isStored);
  }, [desk, recordFirst, events]);

  const isOpen = useStore(desk.state, (now) => Boolean(now.playerPick || now.pitchPick || now.detailedFlow));
  return (
    isOpen && (
      <Suspense>
        <OpenQuestion press={press} boards={boards} />
      </Suspense>
    )
  );
}

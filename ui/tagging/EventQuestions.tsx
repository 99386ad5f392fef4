import { Suspense, useEffect } from 'react';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { useStore } from '../core/store';
import { useMatchPart } from '../session/MatchContext';
import type { Tagging } from './useTagging';

const OpenQuestion = lazyWithChunkReload(() => import('./questions/OpenQuestion'));

/** The questions that stand over the window. Those about an event close, wherever they stand, when it is gone. */
export function EventQuestions({ press, boards, recordFirst }: Tagging) {
  const events = useMatchPart('events');
  const { desk } = press;
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever an event is undone or deleted
  useEffect(() => {
    desk.dropLostQuestions();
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

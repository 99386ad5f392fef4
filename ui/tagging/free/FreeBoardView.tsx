import { useMemo } from 'react';
import { usePick } from '../../core/lang';
import type { MatchEvent } from '../../core/records';
import { useStore } from '../../core/store';
import { panelKindOf } from '../../model/tagPanel';
import { isTeamStatsBoard } from '../press/buttonEvent';
import { halfButtonId } from '../press/handleTagButtonPress';
import { type BoardViewProps, SubTagCard } from '../SubTagCard';
import { FreeBoardCanvas } from './FreeBoardCanvas';
import { lockedButtonIds, placedButtons, withTeamCounts } from './freeBoard';

interface FreeBoardViewProps extends BoardViewProps {
  half: string | undefined;
  events: readonly MatchEvent[];
}

/** A board whose buttons stand at places of their own. */
export function FreeBoardView({ board, press, half, events }: FreeBoardViewProps) {
  const pick = usePick();
  const { recordings, activeDescriptors, subTagPick } = useStore(press.desk.state, (now) => now);
  const isStatsBoard = isTeamStatsBoard(board);
  const countedEvents = isStatsBoard ? events : null;
  const panel = useMemo(() => {
    const buttons = placedButtons(board);
    return { ...board, buttons: countedEvents ? withTeamCounts(buttons, countedEvents) : buttons };
  }, [board, countedEvents]);
  const locked = useMemo(() => lockedButtonIds(board, half), [board, half]);
  const lit = useMemo(
    () => (isStatsBoard && half ? new Set([...activeDescriptors, halfButtonId(half)]) : activeDescriptors),
    [isStatsBoard, half, activeDescriptors],
  );
  return (
    <div className="space-y-2">
      {/* The place of the card is kept free: buttons that moved under the pointer would be missed. */}
      {panelKindOf(board) === 'phases' ? (
        <div className="flex min-h-34 flex-col justify-end">
          {subTagPick ? (
            <SubTagCard press={press} />
          ) : (
            <p className="grid flex-1 place-items-center rounded-lg border border-dashed px-4 text-center text-muted-foreground text-xs">
              {pick(
                'A phase that ends asks for its sub-tags here',
                'عند انتهاء المرحلة تظهر تاجاتها الفرعية هنا',
              )}
            </p>
          )}
        </div>
      ) : (
        <SubTagCard press={press} />
      )}
      <FreeBoardCanvas
        panel={panel}
        activeRecordings={recordings}
        activeDescriptors={lit}
        lockedButtonIds={locked}
        onPress={press.press}
      />
    </div>
  );
}

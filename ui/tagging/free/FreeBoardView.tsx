/*
 * Connects a free board to the recording state and the match events and hands the result to the
 * canvas. The board is first given places and, on a statistics board, counted labels; the chosen
 * half then decides which buttons are locked and which half button is lit. Presses go back through
 * the handler it was given.
 */
import { useMemo } from 'react';
import { useStore } from '../../core/store';
import { isTeamStatsPanel } from '../../model/tagPanel';
import { useMatchPart } from '../../session/MatchContext';
import { halfButtonId } from '../press/handleTagButtonPress';
import type { BoardViewProps } from '../SubTagCard';
import { FreeBoardCanvas } from './FreeBoardCanvas';
import { lockedButtonIds, placedButtons, withTeamCounts } from './freeBoard';

interface FreeBoardViewProps extends Pick<BoardViewProps, 'board' | 'press'> {
  half: string | undefined;
}

/** A board whose buttons stand at places of their own. */
export function FreeBoardView({ board, press, half }: FreeBoardViewProps) {
  const { recordings, activeDescriptors } = useStore(press.desk.state, (now) => now);
  const events = useMatchPart('filteredEvents');
  const isStatsBoard = isTeamStatsPanel(board);
  // Null on other boards keeps new events from rebuilding their panel, since the memo below
  // depends on this value.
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
    <FreeBoardCanvas
      panel={panel}
      activeRecordings={recordings}
      activeDescriptors={lit}
      lockedButtonIds={locked}
      onPress={press.press}
    />
  );
}

/*
 * Joins the open match, the tag boards and the ways of making events into one object for the
 * tagging screen. Match and board state come in from their own hooks; the counters are worked out
 * from the events, the boards and the saved resets, and are then joined to the active board. That
 * counted board goes to the half tracking, the presses and the shortcuts. The order of the calls
 * matters: useHalves supplies the half that usePress takes, and usePress supplies the desk that
 * fast tagging and the shortcut questions read.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { buttonCountersModule } from '../boards/buttonCounters';
import { createCountJoin, useCounterResets } from '../boards/buttonCounts';
import { useBoards } from '../boards/useBoards';
import type { TeamSide } from '../core/data/records';
import { useSignedInUserId } from '../core/data/useSignedInUserId';
import { useStore } from '../core/store';
import { inBothLanguages } from '../core/texts/lang';
import { isLivePanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { readPlaybackPosition } from '../session/match/playbackPosition';
import { useVideoStore } from '../session/videos/VideoSourceProvider';
import type { RecordFirstHandle } from './boardWidgets';
import { createEventCounter, withoutButtonCount, withoutCounts } from './eventCounts';
import { useFastTag } from './fastTag/useFastTag';
import { useHalves } from './halvesAndStops/useHalves';
import type { NewEvent } from './press/pressStep';
import { usePress } from './press/usePress';
import { showTagNotice } from './tagNotice';
import { useActiveBoard } from './useActiveBoard';
import { useRunningNotes } from './useRunningNotes';
import { useTagShortcuts } from './useTagShortcuts';

/** True from the first time on: a later reload of the match changes no boards. */
function useOnceTrue(value: boolean): boolean {
  const [wasTrue, setWasTrue] = useState(value);
  // Setting state while rendering makes React render again at once; the check of wasTrue keeps
  // this from repeating without end.
  if (value && !wasTrue) setWasTrue(true);
  // The value itself counts too, so the render in which it first turns true already answers true.
  return value || wasTrue;
}

/** Everything that the tagging screen holds. */
export function useTagging() {
  const operations = useMatchOperations();
  const { addEvent, setSelectedTeamId, setSelectedPlayerId, undoLastEvent } = operations;
  const { id: matchId, projectId, sport } = useMatchPart('match');
  const isLoaded = !useMatchPart('loadingMatch');
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  const selectedTeamId = useMatchPart('selectedTeamId');
  const selectedPlayerId = useMatchPart('selectedPlayerId');
  const activeVideoId = useStore(useVideoStore().state, (now) => now.activeVideoId);
  const userId = useSignedInUserId();

  const { boards, ...boardEdits } = useBoards(sport, useOnceTrue(isLoaded), userId);
  const { board: plainBoard, visibleBoards, setActiveBoardId } = useActiveBoard(boards, matchId);
  // Replaces the one board whose id matches and hands on the others as the same objects; an
  // unknown id changes no board.
  const setBoardHidden = (boardId: string, hidden: boolean) =>
    boardEdits.updateBoards((list) =>
      list.map((known) => (known.id === boardId ? { ...known, hidden } : known)),
    );
  const { resets, saveResets } = useCounterResets(projectId, matchId);
  // React calls createEventCounter for the initial state and keeps the function it returns, so the
  // same counter serves later renders. createCountJoin below is held in the same way.
  const [countEvents] = useState(createEventCounter);
  const { counters, tagCount } = countEvents(useMatchPart('events'), boards, resets);
  const [joinCounts] = useState(createCountJoin);
  // While no board is active, plainBoard passes through as it is and nothing is joined.
  const board = useMemo(
    () => plainBoard && joinCounts(plainBoard, counters),
    [joinCounts, plainBoard, counters],
  );
  const resetButtonCounter = (buttonId: string) => {
    // The events are read through getEvents when the change is applied, not taken from the render
    // in which the button was drawn.
    saveResets((now) => withoutButtonCount(now, buttonId, operations.getEvents(), boards));
    showTagNotice({ kind: 'success', en: 'Counter reset', ar: 'تم تصفير العدّاد' });
  };

  // Turns the one object that halves and fast tagging hand over into the positional arguments of
  // addEvent. It keeps its identity as long as addEvent does.
  const addNewEvent = useCallback(
    ({ type, notes, subTags, extras }: NewEvent) => addEvent(type, notes, subTags, extras),
    [addEvent],
  );
  const { currentHalf, isHalfInDoubt, startHalf } = useHalves({
    board,
    activeVideoId,
    addEvent: addNewEvent,
  });
  const lastTimeIn = useCallback((videoId: string) => readPlaybackPosition(matchId, videoId), [matchId]);
  // The spread comes first, so the players and the selection of this render win over anything of
  // the same name in operations.
  const press = usePress({
    match: { ...operations, homePlayers, awayPlayers, selectedTeamId, selectedPlayerId },
    activeVideoId,
    board,
    boards,
    half: currentHalf,
    startHalf,
    lastTimeIn,
  });
  const { onBoardsChange } = boardEdits;
  const { settleDeleted } = press;
  // Both functions are taken out of their objects so that the effect depends on them alone. What
  // onBoardsChange returns becomes the cleanup, so a new settleDeleted replaces the earlier
  // listener.
  useEffect(() => onBoardsChange(settleDeleted), [onBoardsChange, settleDeleted]);
  const fastTag = useFastTag({
    matchId,
    activeVideoId,
    selectedTeamId,
    getCurrentTime: operations.getCurrentTime,
    lastTimeIn,
    setPlaying: press.desk.setPlaying,
    addEvent: addNewEvent,
    completeEvent: operations.completeEvent,
  });

  /** Set while a record-first board is open: it takes its own presses, those by key as well. */
  const recordFirst = useRef<RecordFirstHandle>(null);
  // The ref is read when the notes are asked for: with no record-first board open it is null and
  // adds an empty list. Its entries pass through press.recordFirstEvent before they join the
  // others.
  useRunningNotes(operations.noteRunning, () => [
    ...press.running(),
    ...(recordFirst.current?.running() ?? []).map(press.recordFirstEvent),
    ...fastTag.running(),
  ]);
  const [isEditing, setEditing] = useState(false);
  // Questions are split in two because full screen hides the quick one beside the board, while a
  // detailed flow or a player or pitch pick holds the shortcuts back even then.
  const isAskingBeside = useStore(press.desk.state, (now) => now.quickPending !== null);
  const isAskingOver = useStore(press.desk.state, (now) =>
    Boolean(now.detailedFlow || now.playerPick || now.pitchPick),
  );
  useTagShortcuts({
    // A full-screen video hides the questions that the board asks: the next tag closes them as they stand.
    isAsking: () => isAskingOver || (isAskingBeside && !document.fullscreenElement),
    isEditing,
    // The live board has no buttons to press: their keys would make events that its figures don't count.
    board: board && isLivePanel(board) ? undefined : board,
    fastTag: fastTag.step,
    onToggleFastTag: fastTag.toggleFastTag,
    // The handle is looked up at the moment of the key press, so a record-first board that has
    // just opened or closed is respected without setting up the shortcuts anew.
    onPress: (buttonId) =>
      recordFirst.current ? recordFirst.current.press(buttonId) : press.press(buttonId),
  });

  /** The selected player is always one of the selected side. */
  const selectTeam = useCallback(
    (side: TeamSide) => {
      // With p2 selected, changing to a side that holds p2 keeps p2; changing to a side of p7 and
      // p8 selects p7. A side without players leaves the selection empty.
      const squad = side === 'home' ? homePlayers : awayPlayers;
      setSelectedTeamId(side);
      if (!squad.some(({ id }) => id === selectedPlayerId)) setSelectedPlayerId(squad[0]?.id ?? '');
    },
    [setSelectedTeamId, setSelectedPlayerId, selectedPlayerId, homePlayers, awayPlayers],
  );

  // Undoes first and tells afterwards, because the notice needs the label of the event that was
  // removed. With nothing to undo it stays silent.
  const removeLastEvent = () => {
    const event = undoLastEvent();
    if (!event) return;
    const label = event.eventLabel ?? event.type;
    showTagNotice({
      kind: 'info',
      ...inBothLanguages('eventRemoved'),
      detail: { en: translateLabel(label, 'en'), ar: translateLabel(label, 'ar') },
    });
  };

  return {
    /** Without counters: it stays the same while the user tags. */
    boards,
    /** The active board, with the counters of the match. */
    board,
    boardEdits,
    resetButtonCounter,
    /** All boards as they are shown, with the counters of the match. */
    countedBoards: () => buttonCountersModule.applyCountersToPanels(boards, counters),
    // Works from the events of the moment and ignores the earlier resets, unlike
    // resetButtonCounter, which changes the existing ones for a single button.
    clearCounters: () => saveResets(() => withoutCounts(operations.getEvents())),
    tagCount,
    visibleBoards,
    setActiveBoardId,
    setBoardHidden,
    activeVideoId,
    userId,
    currentHalf,
    isHalfInDoubt,
    startHalf,
    addNewEvent,
    press,
    fastTag,
    lastTimeIn,
    recordFirst,
    isEditing,
    setEditing,
    selectTeam,
    removeLastEvent,
  };
}

/**
 * Derived from the hook, so a field added to or taken from its result changes this type too.
 */
export type Tagging = ReturnType<typeof useTagging>;

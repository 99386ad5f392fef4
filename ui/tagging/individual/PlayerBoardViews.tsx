/*
 * Connects the two kinds of player board to the match session and the tagging state. Both views
 * take the squads, the selected team and the jersey colours from one shared hook and spread them
 * into their panel, while the buttons and groups come from the board they are given. What the user
 * does goes back through the handlers of `tagging`, so neither view keeps state of its own. The
 * asking view also subscribes to the press desk's store, whose pending action decides which
 * sub-tag sources its panel gets.
 */
import { useMemo } from 'react';
import { useStore } from '../../core/store';
import { isDetailedFlowPanel, type TagPanel } from '../../model/tagPanel';
import { useMatchOperations, useMatchPart } from '../../session/MatchContext';
import type { BoardEditing } from '../boardEditing';
import { videoLeft } from '../press/pressNotices';
import { subTagSources } from '../press/subTagOffers';
import { showTagNotice } from '../tagNotice';
import type { Tagging } from '../useTagging';
import { QuickIndividualPanel } from './QuickIndividualPanel';
import { RecordFirstIndividualPanel } from './RecordFirstIndividualPanel';

interface PlayerBoardProps {
  tagging: Tagging;
  board: TagPanel;
  /** Edit mode. */
  editing?: BoardEditing;
}

/**
 * The keys must match the panels' prop names, since both views spread the result. The hooks inside
 * the object literal run unconditionally and in the same order on each render, as React requires.
 */
function useSquads() {
  const { sport, homeTeam, awayTeam } = useMatchPart('match');
  return {
    homePlayers: useMatchPart('homePlayers'),
    awayPlayers: useMatchPart('awayPlayers'),
    selectedTeamId: useMatchPart('selectedTeamId'),
    sport,
    homeJerseyColor: homeTeam.color,
    awayJerseyColor: awayTeam.color,
  };
}

/** A board on which the clip is recorded before anything is asked. */
export function RecordFirstBoardView({ tagging, board, editing }: PlayerBoardProps) {
  const squads = useSquads();
  const { getCurrentTime } = useMatchOperations();
  // `recordFirst` becomes the panel's ref, so the handle that the panel publishes can be called
  // from the tagging state, outside this tree.
  const { press, activeVideoId, lastTimeIn, recordFirst } = tagging;
  return (
    <RecordFirstIndividualPanel
      {...squads}
      ref={recordFirst}
      buttons={board.buttons}
      groups={board.groups}
      getCurrentTime={getCurrentTime}
      claimVideo={press.desk.claimVideo}
      activeVideoId={activeVideoId}
      lastTimeIn={lastTimeIn}
      onVideoLeft={({ label }) => showTagNotice(videoLeft([label]))}
      onPlaybackChange={press.desk.setPlaying}
      onKeep={press.keepRecordFirstTag}
      onWithdraw={press.withdrawEvent}
      onCommit={press.commitRecordFirstTag}
      onEditButton={editing?.editButton}
    />
  );
}

/** A board that asks about each press beside its squad. */
export function PlayerBoardView({ tagging, board, editing }: PlayerBoardProps) {
  const squads = useSquads();
  const selectedPlayerId = useMatchPart('selectedPlayerId');
  const { setSelectedPlayerId } = useMatchOperations();
  const { boards, press } = tagging;
  const { quickPending, suggestedPlayerId, recordings } = useStore(press.desk.state, (now) => now);
  // The board asks just whether a button records, so two recordings of one button collapse into
  // one id. The memo keeps the same set between renders, without which the memoised board would
  // redraw each time.
  const activeRecordings = useMemo(() => new Set(recordings.map(({ buttonId }) => buttonId)), [recordings]);

  // Undefined while no action is pending.
  const askedId = quickPending?.btnId;
  const asked = useMemo(() => subTagSources(boards, askedId), [boards, askedId]);

  return (
    <QuickIndividualPanel
      {...squads}
      {...asked}
      selectedPlayerId={selectedPlayerId}
      suggestedPlayerId={suggestedPlayerId}
      onSelectPlayer={(id) => {
        setSelectedPlayerId(id);
        press.forgetSuggestion(id);
      }}
      buttons={board.buttons}
      groups={board.groups}
      detailed={isDetailedFlowPanel(board)}
      onPressButton={press.press}
      activeRecordings={activeRecordings}
      pending={quickPending}
      onAnswer={press.answerQuickPending}
      onCancelPending={press.cancelPlayerFlow}
      onConfirm={press.confirmQuickIndividualTag}
      editing={editing}
    />
  );
}

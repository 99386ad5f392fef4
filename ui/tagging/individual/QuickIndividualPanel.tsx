/*
 * Puts the squad above either the action buttons or the questions about a pending action. The
 * pending action and its answers come from the parent; the panel derives from them which player
 * counts as selected, whether the tag can be confirmed and which sub-tags are offered. A press on
 * a button goes up, comes back as `pending` and swaps the board for the questions, until a
 * confirmation or a cancel clears it. In edit mode the board gives way to its editor, and the
 * squad is hidden unless an action is pending.
 */
import { Suspense, useMemo } from 'react';
import { cx } from '../../core/cx';
import { lazyWithChunkReload } from '../../core/page/chunkReload';
import { usePick } from '../../core/texts/lang';
import { BoardRoom } from '../BoardRoom';
import type { QuickIndividualPanelProps } from '../boardWidgets';
import {
  individualTagResult,
  isTagComplete,
  NO_ANSWERS,
  offeredSubTagGroups,
  withReceiverIn,
} from '../press/individualTag';
import { RosterPitch } from '../roster/RosterPitch';
import { useAnswerKeys } from '../useAnswerKeys';
import { QuickBoard } from './QuickBoard';
import { QuickPendingTag } from './QuickPendingTag';

/**
 * Loaded on first use, so that tagging itself does not have to fetch the editor.
 */
const QuickBoardEditor = lazyWithChunkReload(() => import('./QuickBoardEditor'));

/** A player's board: the squad above, below it the actions or the questions about the one just pressed. */
export function QuickIndividualPanel({
  homePlayers,
  awayPlayers,
  homeJerseyColor,
  awayJerseyColor,
  sport,
  selectedTeamId,
  selectedPlayerId,
  suggestedPlayerId,
  onSelectPlayer,
  buttons,
  groups,
  detailed,
  linkedSubButtons,
  staticSubTagGroups,
  onPressButton,
  activeRecordings,
  pending,
  onAnswer,
  onCancelPending,
  onConfirm,
  editing,
}: QuickIndividualPanelProps) {
  const pick = usePick();
  const players = selectedTeamId === 'home' ? homePlayers : awayPlayers;
  // A selection that is not in the shown squad counts as none. After a change from home to away,
  // for example, the id of a home player turns into '' here, and the questions ask for a player
  // again.
  const playerId = players.find(({ id }) => id === selectedPlayerId)?.id ?? '';
  // The pitch, the questions, the completeness check and the stored result all read this value
  // rather than `pending.answers`, so they cannot disagree about the receiver.
  const answers = withReceiverIn(pending?.answers ?? NO_ANSWERS, players, playerId);
  const canConfirm = pending !== null && isTagComplete(answers, pending, playerId, players.length);

  // The check is repeated here because the function is also handed to the questions. It tells
  // TypeScript as well that `pending` is not null.
  const confirm = () => {
    if (canConfirm)
      onConfirm(individualTagResult(answers, pending, { teamId: selectedTeamId, id: playerId }));
  };
  // The keys are bound to the questions: without a pending action they are off, and Enter has no
  // handler until the tag is complete.
  useAnswerKeys(pending !== null, { Enter: canConfirm ? confirm : null, Escape: onCancelPending });

  // One list serves for both the player and the receiver. With 'p7' selected and a receiver
  // needed, a tap on 'p9' makes 'p9' the receiver, a second tap on 'p9' clears it to '', and a tap
  // on 'p7' goes to the selection. If nobody is selected yet, the first tap selects.
  const tapPlayer = (id: string) => {
    if (!pending?.needsReceiver || !playerId || id === playerId) onSelectPlayer(id);
    else onAnswer((now) => ({ ...now, receiverId: id === answers.receiverId ? '' : id }));
  };

  // The pressed button is searched on the current board, and is undefined if it is no longer
  // there; the event type still comes from `pending`.
  const subTagGroups = useMemo(
    () =>
      pending
        ? offeredSubTagGroups({
            eventType: pending.eventType,
            button: buttons.find(({ id }) => id === pending.btnId),
            linkedSubButtons,
            staticSubTagGroups,
            detailed,
          })
        : [],
    [pending, buttons, linkedSubButtons, staticSubTagGroups, detailed],
  );

  // Decides about the hint alone. The pitch gets the suggested id in any case.
  const suggests = !pending && suggestedPlayerId && suggestedPlayerId !== selectedPlayerId;
  return (
    <div className="min-h-0 flex-1 [container-type:size]">
      <div
        className={cx(
          'flex h-full flex-col gap-2 short:gap-1.5',
          sport === 'handball' ? '[--squad:26cqh]' : '[--squad:34cqh] short:[--squad:28cqh]',
        )}
      >
        {/* Editing needs the room for the buttons. */}
        {(!editing || pending) && (
          <RosterPitch
            players={players}
            jerseyColor={selectedTeamId === 'home' ? homeJerseyColor : awayJerseyColor}
            teamTone={selectedTeamId}
            sport={sport}
            selectedId={playerId}
            receiverId={pending?.needsReceiver ? answers.receiverId : null}
            suggestedId={suggestedPlayerId}
            hint={
              suggests
                ? pick(
                    'Previous receiver highlighted — tap to select',
                    'مستلم التمريرة السابق مضيء — اضغط لاختياره',
                  )
                : undefined
            }
            onSelect={tapPlayer}
          />
        )}
        {pending ? (
          <QuickPendingTag
            // Each action's questions begin at the first one, wherever the last ones were scrolled to.
            key={pending.eventId}
            pending={pending}
            answers={answers}
            onAnswer={onAnswer}
            sport={sport}
            subTagGroups={subTagGroups}
            asksPlayer={players.length > 0 && !playerId}
            hasReceivers={players.length > 1}
            receiver={players.find(({ id }) => id === answers.receiverId)}
            onCancel={onCancelPending}
            onConfirm={confirm}
            canConfirm={canConfirm}
          />
        ) : (
          <BoardRoom>
            {editing ? (
              <Suspense>
                <QuickBoardEditor
                  buttons={buttons}
                  groups={groups}
                  recording={activeRecordings}
                  detailed={detailed}
                  editing={editing}
                />
              </Suspense>
            ) : (
              <QuickBoard
                buttons={buttons}
                groups={groups}
                recording={activeRecordings}
                onPress={onPressButton}
              />
            )}
          </BoardRoom>
        )}
      </div>
    </div>
  );
}

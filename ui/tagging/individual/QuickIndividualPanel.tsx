import { useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { Segmented } from '../../core/controls/Segmented';
import { usePick } from '../../core/lang';
import type { QuickIndividualPanelProps } from '../boardWidgets';
import type { QuickIndividualPending } from '../press/pressState';
import { RosterPitch } from '../roster/RosterPitch';
import {
  type IndividualAnswers,
  individualTagResult,
  isTagComplete,
  NO_ANSWERS,
  offeredSubTagGroups,
} from './individualTag';
import { QuickBoard } from './QuickBoard';
import { QuickPendingTag } from './QuickPendingTag';

/** Answers belong to one press: the next one starts without any. */
function useAnswers(pending: QuickIndividualPending | null) {
  const [given, setGiven] = useState({ pending, answers: NO_ANSWERS });
  const answers = given.pending === pending ? given.answers : NO_ANSWERS;
  const change = useCallback(
    (next: (answers: IndividualAnswers) => IndividualAnswers) =>
      setGiven((now) => ({ pending, answers: next(now.pending === pending ? now.answers : NO_ANSWERS) })),
    [pending],
  );
  return [answers, change] as const;
}

/** Enter confirms and Escape cancels, wherever the focus is. */
function usePendingKeys(isOpen: boolean, keys: { Enter: () => void; Escape: () => void }) {
  const latest = useRef(keys);
  useEffect(() => {
    latest.current = keys;
  });
  useEffect(() => {
    if (!isOpen) return;
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.defaultPrevented || (event.key !== 'Enter' && event.key !== 'Escape')) return;
      event.preventDefault();
      if (!event.repeat) latest.current[event.key]();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [isOpen]);
}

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
  onSelectTeam,
  onSelectPlayer,
  buttons,
  groups,
  detailed,
  linkedSubButtons,
  staticSubTagGroups,
  onPressButton,
  activeRecordings,
  pending,
  onCancelPending,
  onConfirm,
}: QuickIndividualPanelProps) {
  const pick = usePick();
  const [given, answer] = useAnswers(pending);
  const players = selectedTeamId === 'home' ? homePlayers : awayPlayers;
  const playerId = players.find(({ id }) => id === selectedPlayerId)?.id ?? '';
  // The side or the player can be changed elsewhere too; nobody receives from himself or from the other team.
  const receiver = players.find(({ id }) => id === given.receiverId && id !== playerId);
  const answers = { ...given, receiverId: receiver?.id ?? '' };
  const canConfirm = pending !== null && isTagComplete(answers, pending, playerId);

  const confirm = () => {
    if (canConfirm)
      onConfirm(individualTagResult(answers, pending, { teamId: selectedTeamId, id: playerId }));
  };
  usePendingKeys(pending !== null, { Enter: confirm, Escape: onCancelPending });

  const tapPlayer = (id: string) => {
    if (!pending?.needsReceiver || !playerId || id === playerId) onSelectPlayer(id);
    else answer((now) => ({ ...now, receiverId: id === answers.receiverId ? '' : id }));
  };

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

  const hint = () => {
    if (pending?.needsReceiver) {
      return pick(
        'Tap another player in the same list to set the receiver (B)',
        'اضغط لاعباً آخر من نفس القائمة لتحديد المستلم (B)',
      );
    }
    return suggestedPlayerId && suggestedPlayerId !== selectedPlayerId
      ? pick('Previous receiver highlighted — tap to select', 'مستلم التمريرة السابق مضيء — اضغط لاختياره')
      : '';
  };

  return (
    <section className="flex h-full min-h-0 flex-col gap-2">
      <header className="flex h-8 shrink-0 items-center gap-2">
        <Segmented
          label={pick('Team', 'الفريق')}
          value={selectedTeamId}
          onChange={onSelectTeam}
          options={[
            { value: 'home', label: pick('Home', 'مضيف') },
            { value: 'away', label: pick('Away', 'ضيف') },
          ]}
        />
        <p className="line-clamp-2 min-w-0 flex-1 text-2xs text-muted-foreground leading-tight">{hint()}</p>
      </header>
      <div className="h-[35%] max-h-70 min-h-50 shrink-0">
        <RosterPitch
          compact
          players={players}
          jerseyColor={selectedTeamId === 'home' ? homeJerseyColor : awayJerseyColor}
          teamTone={selectedTeamId}
          sport={sport}
          selectedId={playerId}
          receiverId={pending?.needsReceiver ? answers.receiverId : null}
          suggestedId={suggestedPlayerId}
          onSelect={tapPlayer}
        />
      </div>
      <div className="flex min-h-0 flex-1 flex-col overflow-y-auto">
        {pending ? (
          <QuickPendingTag
            pending={pending}
            answers={answers}
            onAnswer={answer}
            sport={sport}
            subTagGroups={subTagGroups}
            receiverNumber={receiver?.number}
            canConfirm={canConfirm}
            onConfirm={confirm}
            onCancel={onCancelPending}
          />
        ) : (
          <QuickBoard
            buttons={buttons}
            groups={groups}
            recording={activeRecordings}
            onPress={onPressButton}
          />
        )}
      </div>
    </section>
  );
}

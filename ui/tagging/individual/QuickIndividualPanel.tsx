import { Suspense, useLayoutEffect, useMemo, useRef } from 'react';
import { Button } from '../../core/controls/Button';
import { Segmented } from '../../core/controls/Segmented';
import { cx } from '../../core/cx';
import { lazyWithChunkReload } from '../../core/page/chunkReload';
import { usePick } from '../../core/texts/lang';
import type { QuickIndividualPanelProps } from '../boardWidgets';
import { ButtonName } from '../buttons/ButtonName';
import {
  individualTagResult,
  isTagComplete,
  NO_ANSWERS,
  offeredSubTagGroups,
  withReceiverIn,
} from '../press/individualTag';
import { toggleSubTag } from '../press/toggleSubTag';
import { RosterPitch } from '../roster/RosterPitch';
import { useAnswerKeys } from '../useAnswerKeys';
import { PlaceQuestion } from './PlaceQuestion';
import { QuickBoard } from './QuickBoard';
import { QuickPendingTag } from './QuickPendingTag';

const QuickBoardEditor = lazyWithChunkReload(() => import('./QuickBoardEditor'));

/** Each action's questions begin at the first one, wherever the board or the last questions were scrolled to. */
function useScrolledToTop(clipStart: number | undefined) {
  const panel = useRef<HTMLElement>(null);
  const rest = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (clipStart === undefined) return;
    for (const { current } of [panel, rest]) if (current) current.scrollTop = 0;
  }, [clipStart]);
  return { panel, rest };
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
  onAnswer,
  onCancelPending,
  onConfirm,
  editing,
}: QuickIndividualPanelProps) {
  const pick = usePick();
  const players = selectedTeamId === 'home' ? homePlayers : awayPlayers;
  const playerId = players.find(({ id }) => id === selectedPlayerId)?.id ?? '';
  const answers = withReceiverIn(pending?.answers ?? NO_ANSWERS, players, playerId);
  const receiver = players.find(({ id }) => id === answers.receiverId);
  const canConfirm = pending !== null && isTagComplete(answers, pending, playerId, players.length);

  const confirm = () => {
    if (canConfirm)
      onConfirm(individualTagResult(answers, pending, { teamId: selectedTeamId, id: playerId }));
  };
  const scrolled = useScrolledToTop(pending?.startClip);
  useAnswerKeys(pending !== null, { Enter: confirm, Escape: onCancelPending });

  const tapPlayer = (id: string) => {
    if (!pending?.needsReceiver || !playerId || id === playerId) onSelectPlayer(id);
    else onAnswer((now) => ({ ...now, receiverId: id === answers.receiverId ? '' : id }));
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
    return !pending && suggestedPlayerId && suggestedPlayerId !== selectedPlayerId
      ? pick('Previous receiver highlighted — tap to select', 'مستلم التمريرة السابق مضيء — اضغط لاختياره')
      : '';
  };

  const player = players.find(({ id }) => id === playerId);
  // In a narrow panel the questions need its whole width; the actions stay in sight below the squad.
  const layout = pending
    ? {
        panel: 'overflow-y-auto @sm:overflow-visible',
        squad: 'flex-col @sm:h-[clamp(200px,40cqh,280px)] @sm:flex-row',
        roster: 'h-44 @sm:h-full',
        rest: '@sm:min-h-0 @sm:overflow-y-auto',
      }
    : { squad: 'h-[clamp(176px,40cqh,280px)]', roster: 'h-full', rest: 'min-h-0 overflow-y-auto' };
  return (
    <div className="h-full [container-type:size]">
      <section ref={scrolled.panel} className={cx('flex h-full flex-col gap-2', layout.panel)}>
        <div className={cx('flex shrink-0 gap-2', layout.squad)}>
          <div className="flex min-w-0 flex-1 flex-col gap-1.5">
            <Segmented
              label={pick('Team', 'الفريق')}
              value={selectedTeamId}
              onChange={onSelectTeam}
              className="short:hidden"
              options={[
                { value: 'home', label: pick('Home', 'مضيف') },
                { value: 'away', label: pick('Away', 'ضيف') },
              ]}
            />
            <div className="flex shrink-0 items-center justify-between gap-2 empty:hidden">
              {player && (
                <p className="line-clamp-3 min-w-0 font-semibold">
                  #{player.number} <bdi>{player.name}</bdi>
                </p>
              )}
              {/* In a narrow panel the action's own line comes below the squad, out of sight. */}
              {pending && <ButtonName button={pending} className="shrink-0 @sm:hidden" />}
            </div>
            {pending && (
              <PlaceQuestion pending={pending} answers={answers} onAnswer={onAnswer} sport={sport} />
            )}
            <p className="shrink-0 text-muted-foreground text-xs">{hint()}</p>
          </div>
          <div className={cx('flex justify-center', layout.roster)}>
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
        </div>
        <div ref={scrolled.rest} className={cx('flex flex-1 flex-col', layout.rest)}>
          {pending ? (
            <QuickPendingTag
              pending={pending}
              answers={answers}
              onToggle={(category, value) =>
                onAnswer((now) => ({ ...now, subTags: toggleSubTag(now.subTags, category, value) }))
              }
              subTagGroups={subTagGroups}
              receiverNumber={receiver?.number}
              onCancel={onCancelPending}
            />
          ) : editing ? (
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
        </div>
        {pending && (
          <footer className="sticky bottom-0 grid shrink-0 grid-cols-2 gap-2 bg-card pt-1">
            <Button data-cancels onClick={onCancelPending}>
              {pick('Cancel', 'إلغاء')}
            </Button>
            <Button variant="primary" disabled={!canConfirm} onClick={confirm}>
              {pick('Confirm tag', 'تأكيد التاج')}
            </Button>
          </footer>
        )}
      </section>
    </div>
  );
}

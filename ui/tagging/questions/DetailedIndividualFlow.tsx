/*
 * Shows one dialog in which a player's action is answered: who did it, where, and with which
 * sub-tags. The request holds the answers so far and comes in from outside; a press sends a change
 * up through onAnswer, and the new request draws the dialog again. No answer is kept here. Once
 * isTagComplete accepts the answers, confirming turns them into a result for onConfirm.
 */
import { useMemo } from 'react';
import { Button } from '../../core/controls/Button';
import { Segmented } from '../../core/controls/Segmented';
import { cx } from '../../core/cx';
import type { Player, Sport, TeamSide } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { shirtNumberOf } from '../../model/playerLabel';
import type { SubTagGroup, TagButtonConfig } from '../../model/tagPanel';
import { ButtonName } from '../buttons/ButtonName';
import { SubTagChips } from '../buttons/SubTagChips';
import { individualSubTagCategoryHue } from '../buttons/subTagColors';
import { individualTagResult, isGoalAsked, isPlaceComplete, isTagComplete } from '../press/individualTag';
import type { DetailedFlowRequest, IndividualTagResult } from '../press/pressState';
import { mergeFlowSubTagGroups } from '../press/subTagOffers';
import { hasSubTag, toggleSubTag } from '../press/toggleSubTag';
import { answering, type ChangeRequest, ofSide, withPlayer } from './detailedAnswers';
import { PlaceColumn } from './PlaceColumn';
import { QuestionDialog } from './QuestionDialog';

/**
 * The request carries both the button's demands and the current answers, so the owner has to apply
 * what onAnswer sends, or a press shows no effect.
 */
interface DetailedIndividualFlowProps {
  request: DetailedFlowRequest;
  squads: Readonly<Record<TeamSide, readonly Player[]>>;
  sport: Sport;
  linkedSubButtons: readonly TagButtonConfig[];
  staticSubTagGroups: readonly SubTagGroup[];
  onAnswer: (change: ChangeRequest) => void;
  onConfirm: (result: IndividualTagResult) => void;
  onCancel: () => void;
}

/**
 * One grid of players serves two questions. While a receiver is asked for, the heading, the Skip
 * button and the disabled player follow from whether by.id is set: first the acting player is
 * chosen, then the receiver. The acting player cannot be pressed as their own receiver.
 */
function PlayersColumn({
  request,
  players,
  asksReceiver,
  onAnswer,
}: Pick<DetailedIndividualFlowProps, 'request' | 'onAnswer'> & {
  players: readonly Player[];
  /**
   * Decided by the caller, because it depends on the size of the squad as well as on the button.
   */
  asksReceiver: boolean;
}) {
  const pick = usePick();
  const { by, answers } = request;
  // The numbers appear only when there are two steps; otherwise a plain heading is enough.
  const heading = () => {
    if (!asksReceiver) return pick('Player', 'اللاعب');
    return by.id
      ? pick('2. Receiving player', '٢. اللاعب المستلم')
      : pick('1. Acting player', '١. اللاعب المنفذ');
  };
  return (
    <section className="flex min-w-0 flex-col gap-2">
      <header className="flex min-h-7 items-center justify-between gap-2">
        <h3 className="font-semibold">{heading()}</h3>
        {asksReceiver && by.id && (
          <Button
            size="sm"
            variant="ghost"
            title={pick('Skip the receiver', 'تخطي المستلم')}
            onClick={() => onAnswer(answering((now) => ({ ...now, receiverId: '' })))}
          >
            {pick('Skip', 'تخطي')}
          </Button>
        )}
      </header>
      <Segmented
        label={pick('Team', 'الفريق')}
        value={by.teamId}
        onChange={(side) => onAnswer(ofSide(side))}
        options={[
          { value: 'home', label: pick('Home', 'مضيف') },
          { value: 'away', label: pick('Away', 'ضيف') },
        ]}
      />
      {players.length === 0 && (
        <p className="py-4 text-center text-muted-foreground text-xs">
          {pick('No players', 'لا يوجد لاعبون')}
        </p>
      )}
      <div className="grid grid-cols-3 gap-1.5">
        {players.map(({ id, number, name }) => (
          <button
            key={id}
            type="button"
            aria-pressed={id === by.id || id === answers.receiverId}
            disabled={asksReceiver && id === by.id}
            onClick={() => onAnswer(withPlayer(id, asksReceiver))}
            className={cx(
              'flex min-h-12 flex-col items-center justify-center rounded-md border bg-surface-2 p-1 hover:border-primary disabled:opacity-60',
              id === by.id && 'border-primary bg-primary/15',
              id === answers.receiverId && 'ring-2 ring-success',
            )}
          >
            <span className="font-bold tabular-nums">{shirtNumberOf({ number })}</span>
            <bdi className="wrap-anywhere line-clamp-2 text-2xs leading-tight">{name}</bdi>
          </button>
        ))}
      </div>
    </section>
  );
}

/**
 * Sums up in the footer what is answered and what is still open, from the same request that the
 * columns show.
 */
function Progress({ request, hasPlayers }: { request: DetailedFlowRequest; hasPlayers: boolean }) {
  const pick = usePick();
  const { answers, locationMode, by, needsReceiver } = request;
  const place = () => {
    // Comes before the plain place check, because an event that also wants a goal point is not
    // finished with its place. Until the goal is marked, the text asks for it.
    if (isGoalAsked(answers, request)) {
      return answers.goal
        ? pick('✓ place + goal', '✓ موقع + مرمى')
        : pick('✓ place — mark the goal', '✓ موقع — حدد المرمى');
    }
    if (isPlaceComplete(answers, locationMode)) return pick('✓ place', '✓ موقع');
    // Reached while the place is incomplete. The caller leaves this text out for 'none', so what
    // remains besides 'single' is a place with two points.
    return locationMode === 'single'
      ? pick('Mark the place', 'حدد الموقع')
      : pick('Mark both points', 'حدد النقطتين');
  };
  const player = () => {
    if (!by.id) return pick('Choose a player', 'اختر لاعباً');
    // Mentioned only if the button wants a receiver and one is chosen, so a missing receiver does
    // not look like an open question here.
    const receiver = needsReceiver && answers.receiverId ? pick(' + receiver', ' + مستلم') : '';
    return pick('✓ player', '✓ لاعب') + receiver;
  };
  // Parts that do not apply become false and are filtered out before joining. A pass with a
  // player, both points and two sub-tags reads: ✓ player • ✓ place • 2 sub-tag(s).
  const items = [
    hasPlayers && player(),
    locationMode !== 'none' && place(),
    answers.subTags.length > 0 &&
      pick(`${answers.subTags.length} sub-tag(s)`, `التاجات الفرعية: ${answers.subTags.length}`),
  ];
  return (
    <p className="me-auto self-center text-muted-foreground text-xs">{items.filter(Boolean).join(' • ')}</p>
  );
}

/** Everything about a player's action on one screen, in any order. */
export function DetailedIndividualFlow({
  request,
  squads,
  sport,
  linkedSubButtons,
  staticSubTagGroups,
  onAnswer,
  onConfirm,
  onCancel,
}: DetailedIndividualFlowProps) {
  const pick = usePick();
  const { by, answers, color, textColor, needsReceiver, needsGoalMouth } = request;
  // The squad of the side chosen in the request, so switching the team changes the grid, and also
  // whether a receiver is asked for.
  const players = squads[by.teamId];
  // The size of the squad is passed along because a side without players offers nobody to choose.
  const canConfirm = isTagComplete(answers, request, by.id, players.length);
  // The dialog gets this function too, not just the button that can be disabled, so the condition
  // is tested again here. An incomplete answer then does nothing.
  const confirm = () => {
    if (canConfirm) onConfirm(individualTagResult(answers, request, by));
  };
  // Merges the sub-tags of linked buttons with the fixed groups and renames items to chips, the
  // shape SubTagChips takes. The answers are not among the dependencies, so choosing a chip does
  // not merge the groups again.
  const groups = useMemo(
    () =>
      mergeFlowSubTagGroups(linkedSubButtons, staticSubTagGroups).map(({ category, items }) => ({
        category,
        chips: items,
      })),
    [linkedSubButtons, staticSubTagGroups],
  );
  // The first column asks for a receiver only if the squad has more than one player, since the
  // acting player cannot be chosen twice. Chips toggle on the answers handed to the change
  // function, not on those of this render.
  return (
    <QuestionDialog
      size="xl"
      title={
        <span className="flex items-center gap-2">
          <ButtonName button={request} />
          <span className="truncate font-normal text-muted-foreground text-xs uppercase">
            {request.eventType}
          </span>
        </span>
      }
      onCancel={onCancel}
      onConfirm={confirm}
      className={cx(
        'grid gap-5',
        needsGoalMouth ? 'md:grid-cols-[3fr_4.5fr_4.5fr]' : 'md:grid-cols-[1fr_1.2fr_1.2fr]',
      )}
      footer={
        <>
          <Progress request={request} hasPlayers={players.length > 0} />
          <Button onClick={onCancel}>{pick('Cancel', 'إلغاء')}</Button>
          <Button variant="primary" disabled={!canConfirm} onClick={confirm}>
            {pick('Confirm event', 'تأكيد الحدث')}
          </Button>
        </>
      }
    >
      <PlayersColumn
        request={request}
        players={players}
        asksReceiver={needsReceiver && players.length > 1}
        onAnswer={onAnswer}
      />
      <PlaceColumn request={request} sport={sport} onAnswer={onAnswer} />
      <section className="flex min-w-0 flex-col gap-2">
        <h3 className="flex min-h-7 items-center font-semibold">{pick('Sub Tag', 'التاج الفرعي')}</h3>
        {groups.length === 0 && (
          <p className="text-muted-foreground text-xs">
            {pick('No sub-tags for this event', 'لا يوجد تاج فرعي لهذا الحدث')}
          </p>
        )}
        <SubTagChips
          groups={groups}
          hueOf={individualSubTagCategoryHue}
          color={color}
          textColor={textColor}
          isChosen={({ label }, category) => hasSubTag(answers.subTags, category, label)}
          onPress={({ label }, category) =>
            onAnswer(answering((now) => ({ ...now, subTags: toggleSubTag(now.subTags, category, label) })))
          }
        />
      </section>
    </QuestionDialog>
  );
}

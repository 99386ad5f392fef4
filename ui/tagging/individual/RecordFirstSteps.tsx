/*
 * Renders the question that follows a recorded clip, one step at a time: the spot on the pitch,
 * the goal mouth, the players or the sub-tags. RecordFirstQuestion picks the component from
 * `state.step`, and the components draw from the state they receive without keeping any of their
 * own. Answers travel back through `update` as functions from one state to the next, so the
 * functions of recordFirst decide what a tap means and which step follows. Going back and
 * cancelling sit in the shared StepFrame, while confirming is offered by the sub-tags step alone.
 */
import { ArrowLeft, Check, X } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { KeyCap } from '../../core/controls/KeyCap';
import { cx } from '../../core/cx';
import type { Player, Sport } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { formatClipClock } from '../../model/format';
import { sportPitchAspectClass } from '../../model/pitch/pitchPoints';
import { factorySubTagGroups, resolveSubTagGroups } from '../../model/subTagGroups';
import { ButtonName } from '../buttons/ButtonName';
import { chipsOfGroups, SubTagChips } from '../buttons/SubTagChips';
import { individualSubTagCategoryHue } from '../buttons/subTagColors';
import { GoalMouthSketch } from '../pickers/GoalMouthSketch';
import { MiniPitchPicker } from '../pickers/MiniPitchPicker';
import { hasSubTag } from '../press/toggleSubTag';
import { RosterPitch } from '../roster/RosterPitch';
import { shirtMark } from '../roster/ShirtIcon';
import {
  asksForReceiver,
  choosePlayer,
  isPlaceComplete,
  isTagComplete,
  leavePlayers,
  leaveSpot,
  needsEndPoint,
  pickValue,
  type RecordFirstClip,
  type RecordFirstState,
  stepBack,
  tapGoal,
  tapPitch,
} from './recordFirst';

/**
 * Both sides travel together because `markOf` looks a player up by id in either squad, while the
 * player list shows just the side held in the state.
 */
export type Squads = Readonly<Record<'home' | 'away', { players: readonly Player[]; jerseyColor: string }>>;

interface StepProps {
  state: RecordFirstState;
  clip: RecordFirstClip;
  /**
   * Takes a change instead of a finished state, so a handler need not rely on the state that its
   * own render saw.
   */
  update: (change: (state: RecordFirstState) => RecordFirstState) => void;
  sport: Sport;
  squads: Squads;
  onConfirm: () => void;
  onCancel: () => void;
}

/**
 * Back is a change of state like any answer and goes through `update`; Cancel has its own
 * callback. The arrow is turned by 180 degrees in right-to-left layouts, so that it still points
 * backwards.
 */
function StepFrame({
  update,
  onCancel,
  title,
  end,
  children,
}: Pick<StepProps, 'update' | 'onCancel'> & { title: ReactNode; end?: ReactNode; children: ReactNode }) {
  const pick = usePick();
  return (
    <>
      <header className="flex min-h-8 items-center gap-2">
        <IconButton
          label={pick('Back', 'رجوع')}
          icon={<ArrowLeft className="rtl:rotate-180" />}
          onClick={() => update(stepBack)}
        />
        <h3 className="flex min-w-0 flex-1 items-center gap-2 font-semibold">{title}</h3>
        {end}
        <IconButton data-cancels label={pick('Cancel', 'إلغاء')} icon={<X />} onClick={onCancel} />
      </header>
      {children}
    </>
  );
}

/**
 * Taps go to `tapPitch`, which also leads on once the last needed point is set. Next therefore
 * serves a state that stands on this step with its place already complete. The picker is disabled
 * then, so a further tap cannot alter the points.
 */
function SpotStep({ state, clip, update, onCancel, sport }: StepProps) {
  const pick = usePick();
  const { start, end } = state;
  // A start without completeness means that the end point is still awaited, which is when the hint
  // below appears. A button that needs one point is complete after its first tap and never shows
  // it.
  const isComplete = isPlaceComplete(state);
  // The clip's times stay left to right in Arabic too, or start and stop would seem swapped. While
  // `stoppedAt` is null the start is shown twice.
  return (
    <StepFrame
      update={update}
      onCancel={onCancel}
      title={
        needsEndPoint(clip.btn)
          ? pick('Start point, then end point', 'نقطة البداية ثم النهاية')
          : pick('Tap event location', 'انقر موقع الحدث')
      }
      end={
        <span dir="ltr" className="text-muted-foreground text-xs tabular-nums">
          {formatClipClock(clip.startedAt)}–{formatClipClock(clip.stoppedAt ?? clip.startedAt)}
        </span>
      }
    >
      <div className={cx('w-full overflow-hidden rounded-lg', sportPitchAspectClass(sport))}>
        <MiniPitchPicker
          start={start}
          end={end}
          mode="double"
          sport={sport}
          startColor="#AEE51A"
          lineColor="#fdba74"
          disabled={isComplete}
          onPick={(point) => update((now) => tapPitch(now, point))}
        />
      </div>
      <div className="flex min-h-8 items-center justify-center">
        {start && !isComplete && (
          <p className="font-medium text-primary-text">
            {pick('Now tap the end point', 'الآن انقر نقطة النهاية')}
          </p>
        )}
        {isComplete && (
          <Button variant="primary" className="w-full" onClick={() => update(leaveSpot)}>
            {pick('Next', 'التالي')}
          </Button>
        )}
      </div>
    </StepFrame>
  );
}

/**
 * There is no Next button here: `tapGoal` has to store the point and lead on by itself. The only
 * other ways out are Back and Cancel.
 */
function GoalStep({ state, update, onCancel }: StepProps) {
  const pick = usePick();
  return (
    <StepFrame
      update={update}
      onCancel={onCancel}
      title={pick('Mark ball on the goal mouth', 'حدد موقع الكرة على فم المرمى')}
    >
      <div className="flex justify-center">
        <GoalMouthSketch value={state.goal} onPick={(point) => update((now) => tapGoal(now, point))} />
      </div>
    </StepFrame>
  );
}

/**
 * An id found in neither squad gives an empty text instead of an error, so titles can be built
 * before anybody is chosen.
 */
function markOf(squads: Squads, playerId: string): string {
  const player = [...squads.home.players, ...squads.away.players].find(({ id }) => id === playerId);
  return player ? shirtMark(player) : '';
}

/**
 * One list serves both questions: `choosePlayer` decides from the state whether a tap names the
 * passer or the receiver. Next appears just while a passer is set and a wanted receiver is
 * missing, and lets the user go on without one. Whether the tag may then be saved is settled by
 * `isTagComplete` in the last step.
 */
function PlayersStep({ state, update, onCancel, sport, squads }: StepProps) {
  const pick = usePick();
  const { side, primaryId, receiverId, suggestedId } = state;
  const passer = markOf(squads, primaryId);
  // Three cases: no receiver wanted, passer known, passer still open. With a passer marked 7 the
  // title reads "Passer 7 — pick receiver".
  const title = () => {
    if (!asksForReceiver(state)) return pick('Pick the player', 'اختر اللاعب');
    return primaryId
      ? pick(`Passer ${passer} — pick receiver`, `الممرّر ${passer} — اختر المستلم`)
      : pick('One list: passer, then receiver', 'قائمة واحدة: الممرّر ثم المستلم');
  };
  // The proposed player is passed on only until a passer is chosen; after that null takes its
  // place, so the proposal does not stand beside the real choice.
  return (
    <StepFrame update={update} onCancel={onCancel} title={title()}>
      <RosterPitch
        players={squads[side].players}
        jerseyColor={squads[side].jerseyColor}
        teamTone={side}
        sport={sport}
        selectedId={primaryId}
        receiverId={receiverId}
        suggestedId={primaryId ? null : suggestedId}
        onSelect={(playerId) => update((now) => choosePlayer(now, playerId))}
      />
      {primaryId && !receiverId && asksForReceiver(state) && (
        <Button className="w-full" onClick={() => update(leavePlayers)}>
          {pick('Next', 'التالي')}
        </Button>
      )}
    </StepFrame>
  );
}

function SubTagsStep({ state, clip, update, onCancel, squads, onConfirm }: StepProps) {
  const pick = usePick();
  const { btn } = clip;
  const { primaryId, receiverId, picks } = state;
  const factory = factorySubTagGroups(btn.eventType);
  // No resolved groups counts as an empty list: the step then shows its short notice, and Confirm
  // remains usable if the tag is complete.
  const groups = chipsOfGroups(resolveSubTagGroups({ parent: btn, factory }) ?? []);
  // Chips are told apart by category and label together, so equal labels in two categories stay
  // separate choices. A choice can also switch Confirm on or off: a pass without a receiver may be
  // saved as Incomplete, but not as Complete.
  return (
    <StepFrame
      update={update}
      onCancel={onCancel}
      title={
        <>
          <ButtonName button={btn} />
          <span dir="ltr" className="whitespace-nowrap tabular-nums">
            {markOf(squads, primaryId)}
            {receiverId && ` → ${markOf(squads, receiverId)}`}
          </span>
        </>
      }
    >
      {groups.length === 0 && (
        <p className="py-4 text-center text-muted-foreground">
          {pick('No sub-tags — confirm directly', 'لا تاج فرعي — أكّد مباشرة')}
        </p>
      )}
      <SubTagChips
        groups={groups}
        hueOf={individualSubTagCategoryHue}
        color={btn.color}
        textColor={btn.textColor}
        isChosen={({ label }, category) => hasSubTag(picks, category, label)}
        onPress={({ label }, category) => update((now) => pickValue(now, category, label))}
      />
      <div className="sticky bottom-0 mt-auto bg-card pt-1">
        <Button
          variant="primary"
          size="lg"
          icon={<Check />}
          className="w-full"
          disabled={!isTagComplete(state)}
          onClick={onConfirm}
        >
          {pick('Confirm & save clip', 'تأكيد وحفظ المقطع')}
          <KeyCap>⏎</KeyCap>
        </Button>
      </div>
    </StepFrame>
  );
}

/**
 * The keys are the values of `state.step` apart from 'actions'. A new step needs its component
 * here, or the lookup in RecordFirstQuestion no longer passes strict type checking.
 */
const STEPS = { spot: SpotStep, goal: GoalStep, players: PlayersStep, subs: SubTagsStep };

/** The questions after a clip, one at a time. */
export function RecordFirstQuestion(props: StepProps) {
  const { step } = props.state;
  // During 'actions' there is nothing to ask, so null is rendered. The capital letter matters: JSX
  // would take a lower-case `step` for an HTML tag.
  const Step = step === 'actions' ? null : STEPS[step];
  return Step && <Step {...props} />;
}

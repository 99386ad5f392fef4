/*
 * Shows the place part of the detailed flow: the pitch first, and the goal instead of it once
 * isGoalAsked says so. Which of the two is shown is worked out from the request on each render and
 * is not stored as a step. Nothing is changed here directly: a press is wrapped in a function from
 * the old request to the new one and given to onAnswer. The heading follows the answers, while the
 * hint below the pitch follows only the kind of event.
 */
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import type { Sport } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { isShotType } from '../../model/eventTypes';
import { sportPitchAspectClass } from '../../model/pitch/pitchPoints';
import { GoalMouthPicker } from '../pickers/GoalMouthPicker';
import { clearPlace, isGoalAsked, tapPlace } from '../press/individualTag';
import type { DetailedFlowRequest, IndividualAnswers } from '../press/pressState';
import { answering, type ChangeRequest } from './detailedAnswers';
import { StartEndPitch } from './StartEndPitch';

interface PlaceColumnProps {
  request: DetailedFlowRequest;
  sport: Sport;
  /**
   * Takes a function, not a new request, so that quick presses build on each other if the owner
   * applies it to its latest state.
   */
  onAnswer: (change: ChangeRequest) => void;
}

/**
 * Splits the answers from the rest of the request, because isGoalAsked takes the two apart. The
 * order of the checks below matters.
 */
function placeHeading({ answers, ...asked }: DetailedFlowRequest, pick: ReturnType<typeof usePick>): string {
  const { locationMode } = asked;
  // Comes before the pitch modes: while the goal is shown, a heading about the pitch would
  // describe something that is not on the screen.
  if (isGoalAsked(answers, asked)) return pick('Mark the place in the goal', 'حدد مكان التصويبة في المرمى');
  if (locationMode === 'none') return pick('No place', 'بدون موقع');
  if (locationMode === 'single') return pick('Mark the place on the pitch', 'حدد موقع الحدث على الملعب');
  // The modes 'none' and 'single' have returned by now, so this is the pair. No start gives step
  // 1, a start alone gives step 2, and both give the tick.
  if (!answers.start) return pick('1. Start point', '١. نقطة البداية');
  return answers.end
    ? pick('✓ Place on the pitch set', '✓ تم تحديد موقع الملعب')
    : pick('2. End point', '٢. نقطة النهاية');
}

/**
 * Reads no answers, so the text stays the same while points are being set. It announces the goal
 * beforehand, since the pitch will give way to it.
 */
function placeHint(
  { locationMode, needsGoalMouth }: DetailedFlowRequest,
  pick: ReturnType<typeof usePick>,
): string {
  if (locationMode === 'none') {
    return pick('This event needs no place on the pitch.', 'هذا الحدث لا يحتاج موقعاً على الملعب.');
  }
  if (locationMode === 'double') {
    return needsGoalMouth
      ? pick(
          'Press where it started, then where it ended. The goal then takes the place of the pitch.',
          'اضغط على الملعب لتحديد البداية ثم النهاية، ثم سيظهر المرمى بنفس الحجم.',
        )
      : pick('Press where it started, then where it ended.', 'اضغط على الملعب لتحديد البداية ثم النهاية.');
  }
  // What remains is the mode with one point.
  return needsGoalMouth
    ? pick(
        'Press where it happened. The goal then takes the place of the pitch.',
        'اضغط على الملعب لتحديد موقع الحدث، ثم سيظهر المرمى بنفس الحجم.',
      )
    : pick('Press where it happened.', 'اضغط على الملعب لتحديد موقع الحدث.');
}

function GoalQuestion({ request, sport, onAnswer }: PlaceColumnProps) {
  const pick = usePick();
  const { goal } = request.answers;
  // Replaces the goal and keeps the other answers, start and end among them. Null takes the mark
  // away, which is how the reset button uses it.
  const setGoal = (point: IndividualAnswers['goal']) =>
    onAnswer(answering((now) => ({ ...now, goal: point })));
  return (
    <>
      <div className="flex items-center justify-between gap-2">
        <h4 className="font-medium text-xs">
          {isShotType(request.eventType)
            ? pick('🥅 Mark where the shot went', '🥅 حدد زاوية التصويب على المرمى')
            : pick('🧤 Mark where the ball was saved', '🧤 حدد مكان التصدي على المرمى')}
          {goal && ' ✓'}
        </h4>
        <Button size="sm" variant="ghost" disabled={!goal} onClick={() => setGoal(null)}>
          {pick('Reset', 'إعادة')}
        </Button>
      </div>
      <div className="flex min-h-70 flex-1 items-center justify-center [container-type:size] short:min-h-52">
        <GoalMouthPicker size="large" variant={sport} target={goal} onPick={setGoal} />
      </div>
      <p className="text-muted-foreground text-xs">
        {goal
          ? pick('✓ Set — press again to move it', '✓ تم تحديد الموقع — يمكنك الضغط مجدداً لتغييره')
          : pick('Press inside the goal (optional)', 'اضغط داخل المرمى لتحديد الزاوية (اختياري)')}
      </p>
    </>
  );
}

/** Where it happened: on the pitch, and then in the goal. */
export function PlaceColumn(props: PlaceColumnProps) {
  const pick = usePick();
  const { request, sport, onAnswer } = props;
  // In mode 'none' the pitch is still drawn, faded and without a press handler, so the column
  // keeps its shape. That also means tapPlace is not called with 'none'.
  const { answers, locationMode } = request;
  // Decides the body and the button label together. Over the goal the button still clears the
  // place on the pitch, since the goal has a reset of its own.
  const hasGoal = isGoalAsked(answers, request);
  return (
    <section className="flex min-w-0 flex-col gap-2">
      <header className="flex min-h-7 items-center justify-between gap-2">
        <h3 className="font-semibold">{placeHeading(request, pick)}</h3>
        {answers.start && locationMode !== 'none' && (
          <Button size="sm" variant="ghost" onClick={() => onAnswer(answering(clearPlace))}>
            {hasGoal ? pick('Change pitch location', 'تعديل موقع الملعب') : pick('Reset', 'إعادة')}
          </Button>
        )}
      </header>
      {hasGoal ? (
        <GoalQuestion {...props} />
      ) : (
        <>
          <div
            className={cx(
              'w-full',
              sportPitchAspectClass(sport),
              locationMode === 'none' && 'opacity-40 *:cursor-default',
            )}
          >
            <StartEndPitch
              sport={sport}
              idPrefix="indiv-tag-flow"
              start={answers.start}
              end={answers.end}
              onPick={
                locationMode === 'none'
                  ? undefined
                  : (point) => onAnswer(answering((now) => tapPlace(now, point, locationMode)))
              }
            />
          </div>
          <p className="text-muted-foreground text-xs">{placeHint(request, pick)}</p>
        </>
      )}
    </section>
  );
}

import type { ReactNode } from 'react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import type { Sport } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { isShotType } from '../../model/eventTypes';
import { sportPitchAspectClass } from '../../model/pitch/pitchPoints';
import { GoalMouthPicker } from '../pickers/GoalMouthPicker';
import { MiniPitchPicker } from '../pickers/MiniPitchPicker';
import { clearPlace, isGoalAsked, isPlaceComplete, tapPlace } from '../press/individualTag';
import type { IndividualAnswers, QuickIndividualPending } from '../press/pressState';

interface PlaceQuestionProps {
  pending: QuickIndividualPending;
  answers: IndividualAnswers;
  onAnswer: (change: (answers: IndividualAnswers) => IndividualAnswers) => void;
  sport: Sport;
  /** What the question is about. */
  heading: ReactNode;
  children: ReactNode;
}

function PitchText({ pending, answers }: Pick<PlaceQuestionProps, 'pending' | 'answers'>) {
  const pick = usePick();
  const { locationMode, needsGoalMouth } = pending;
  const isDouble = locationMode === 'double';
  return (
    <p className={cx(isPlaceComplete(answers, locationMode) && 'text-muted-foreground')}>
      {isDouble
        ? pick('Start then end point on pitch', 'نقطة البداية ثم النهاية على الملعب')
        : pick('One pitch point', 'نقطة واحدة على الملعب')}{' '}
      {needsGoalMouth &&
        (isDouble
          ? pick('— goal appears after both points', '— المرمى يظهر بعد النقطتين')
          : pick('— goal appears after the pitch point', '— المرمى يظهر بعد النقطة'))}
    </p>
  );
}

const isShot = ({ eventType, label }: QuickIndividualPending) =>
  isShotType(eventType) || /\bshot\b|تصويب|7m|goal/i.test(label);

function GoalText({ pending, answers, onAnswer }: Omit<PlaceQuestionProps, 'heading' | 'children'>) {
  const pick = usePick();
  const { goal } = answers;
  return (
    <>
      <p className="font-medium">
        {isShot(pending)
          ? pick('Shot location in goal', 'مكان التصويبة في المرمى')
          : pick('Ball location in goal (GK)', 'مكان الكرة في المرمى (حراسة)')}
        {goal && ' ✓'}
      </p>
      <p className="text-muted-foreground">
        {goal
          ? pick('✓ Location set — tap again to move it', '✓ تم تحديد الموقع — اضغط مجدداً لتغييره')
          : pick('Tap inside the goal to mark the shot', 'اضغط داخل المرمى لتحديد مكان التصويبة')}
      </p>
      {pending.locationMode !== 'none' && (
        <Button
          size="sm"
          onClick={() => onAnswer(clearPlace)}
          className="h-auto max-w-full shrink whitespace-normal px-1.5 py-1 leading-4"
        >
          {pick('Change pitch location', 'تعديل موقع الملعب')}
        </Button>
      )}
    </>
  );
}

/** Where it happened, then where in the goal the ball went. Beside it stands all that is said about the tag. */
export function PlaceQuestion({ heading, children, ...props }: PlaceQuestionProps) {
  const { pending, answers, onAnswer, sport } = props;
  const { locationMode } = pending;
  const asksGoal = isGoalAsked(answers, pending);
  const asksPitch = !asksGoal && locationMode !== 'none';
  return (
    <div className="flex shrink-0 gap-2.5">
      {(asksGoal || asksPitch) && (
        <div
          className={cx(
            'flex shrink-0 items-center justify-center overflow-hidden rounded-md [container-type:size]',
            sportPitchAspectClass(sport),
            sport === 'handball' ? 'w-[66%]' : 'w-[60%]',
          )}
        >
          {asksGoal ? (
            <GoalMouthPicker
              target={answers.goal}
              variant={sport}
              onPick={(point) => onAnswer((now) => ({ ...now, goal: point }))}
            />
          ) : (
            <MiniPitchPicker
              start={answers.start}
              end={answers.end}
              mode={locationMode}
              sport={sport}
              onPick={(point) => onAnswer((now) => tapPlace(now, point, locationMode))}
            />
          )}
        </div>
      )}
      <div className="flex min-w-0 flex-1 flex-col items-start gap-1.5 text-xs leading-4">
        {heading}
        <div className="grid *:col-start-1 *:row-start-1 *:flex *:flex-col *:items-start *:gap-1.5">
          {pending.needsGoalMouth && !asksGoal && (
            // The goal's longer text has its room from the start: what stands below must not move under the hand.
            <div className="invisible after:h-8">
              <GoalText {...props} />
            </div>
          )}
          <div>
            {asksGoal ? <GoalText {...props} /> : asksPitch && <PitchText {...props} />}
            {children}
          </div>
        </div>
      </div>
    </div>
  );
}

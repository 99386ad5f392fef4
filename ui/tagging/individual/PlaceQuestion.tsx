import { Button } from '../../core/controls/Button';
import type { Sport } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { isShotType } from '../../model/eventTypes';
import { GoalMouthPicker } from '../pickers/GoalMouthPicker';
import { MiniPitchPicker } from '../pickers/MiniPitchPicker';
import { clearPlace, isGoalAsked, tapPlace } from '../press/individualTag';
import type { IndividualAnswers, QuickIndividualPending } from '../press/pressState';

interface PlaceQuestionProps {
  pending: QuickIndividualPending;
  answers: IndividualAnswers;
  onAnswer: (change: (answers: IndividualAnswers) => IndividualAnswers) => void;
  sport: Sport;
}

function PitchQuestion({ pending, answers, onAnswer, sport }: PlaceQuestionProps) {
  const pick = usePick();
  const { locationMode, needsGoalMouth } = pending;
  const isDouble = locationMode === 'double';
  const goalHint = isDouble
    ? pick('— goal appears after both points', '— المرمى يظهر بعد النقطتين')
    : pick('— goal appears after the pitch point', '— المرمى يظهر بعد النقطة');
  return (
    <>
      <p className="shrink-0 text-muted-foreground text-xs">
        {isDouble
          ? pick('Start then end point on pitch', 'نقطة البداية ثم النهاية على الملعب')
          : pick('One pitch point', 'نقطة واحدة على الملعب')}{' '}
        {needsGoalMouth && goalHint}
      </p>
      <div className="h-36 @sm:h-auto @sm:min-h-0 @sm:flex-1">
        <MiniPitchPicker
          start={answers.start}
          end={answers.end}
          mode={locationMode}
          sport={sport}
          onPick={(point) => onAnswer((now) => tapPlace(now, point, locationMode))}
        />
      </div>
    </>
  );
}

const isShot = ({ eventType, label }: QuickIndividualPending) =>
  isShotType(eventType) || /\bshot\b|تصويب|7m|goal/i.test(label);

function GoalQuestion({ pending, answers, onAnswer, sport }: PlaceQuestionProps) {
  const pick = usePick();
  const { goal } = answers;
  return (
    <>
      <p className="shrink-0 font-medium text-xs">
        {isShot(pending)
          ? pick('Shot location in goal', 'مكان التصويبة في المرمى')
          : pick('Ball location in goal (GK)', 'مكان الكرة في المرمى (حراسة)')}
        {goal && ' ✓'}
      </p>
      <div className="flex min-h-32 flex-1 @sm:min-h-0 items-center justify-center [container-type:size]">
        <GoalMouthPicker
          target={goal}
          variant={sport}
          onPick={(point) => onAnswer((now) => ({ ...now, goal: point }))}
        />
      </div>
      <p className="shrink-0 text-muted-foreground text-xs">
        {goal
          ? pick('✓ Location set — tap again to move it', '✓ تم تحديد الموقع — اضغط مجدداً لتغييره')
          : pick('Tap inside the goal to mark the shot', 'اضغط داخل المرمى لتحديد مكان التصويبة')}
      </p>
      {pending.locationMode !== 'none' && (
        <Button size="sm" onClick={() => onAnswer(clearPlace)}>
          {pick('Change pitch location', 'تعديل موقع الملعب')}
        </Button>
      )}
    </>
  );
}

/** Where it happened, then where in the goal the ball went. */
export function PlaceQuestion(props: PlaceQuestionProps) {
  const { answers, pending } = props;
  if (isGoalAsked(answers, pending)) return <GoalQuestion {...props} />;
  return pending.locationMode === 'none' ? null : <PitchQuestion {...props} />;
}

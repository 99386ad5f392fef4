import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/lang';
import type { Sport } from '../../core/records';
import { isShotType } from '../../model/eventTypes';
import { sportPitchAspectClass } from '../../model/pitchPoints';
import type { SubTagGroup } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { SubTagChips } from '../buttons/SubTagChips';
import { individualSubTagCategoryHue } from '../buttons/subTagColors';
import { GoalMouthPicker } from '../pickers/GoalMouthPicker';
import { MiniPitchPicker } from '../pickers/MiniPitchPicker';
import type { QuickIndividualPending } from '../press/pressState';
import { toggleSubTag } from '../press/toggleSubTag';
import { clearPlace, type IndividualAnswers, isGoalAsked, tapPlace } from './individualTag';

interface QuestionProps {
  pending: QuickIndividualPending;
  answers: IndividualAnswers;
  onAnswer: (change: (answers: IndividualAnswers) => IndividualAnswers) => void;
  sport: Sport;
}

const Caption = ({ children }: { children: ReactNode }) => (
  <p className="text-center text-muted-foreground text-xs">{children}</p>
);

function PitchQuestion({ pending, answers, onAnswer, sport }: QuestionProps) {
  const pick = usePick();
  const { locationMode, needsGoalMouth } = pending;
  const isDouble = locationMode === 'double';
  const goalHint = isDouble
    ? pick('— goal appears after both points', '— المرمى يظهر بعد النقطتين')
    : pick('— goal appears after the pitch point', '— المرمى يظهر بعد النقطة');
  return (
    <div className="space-y-1">
      <Caption>
        {isDouble
          ? pick('Start then end point on pitch', 'نقطة البداية ثم النهاية على الملعب')
          : pick('One pitch point', 'نقطة واحدة على الملعب')}{' '}
        {needsGoalMouth && goalHint}
      </Caption>
      <div className={cx('mx-auto max-w-80 overflow-hidden rounded-md', sportPitchAspectClass(sport))}>
        <MiniPitchPicker
          start={answers.start}
          end={answers.end}
          mode={locationMode}
          sport={sport}
          onPick={(point) => onAnswer((now) => tapPlace(now, point, locationMode))}
        />
      </div>
    </div>
  );
}

const isShot = ({ eventType, label }: QuickIndividualPending) =>
  isShotType(eventType) || /\bshot\b|تصويب|7m|goal/i.test(label);

function GoalQuestion({ pending, answers, onAnswer, sport }: QuestionProps) {
  const pick = usePick();
  const { goal } = answers;
  return (
    <div className="mx-auto max-w-80 space-y-1">
      <div className="flex min-h-7 items-center justify-between gap-2 text-xs">
        <span className="font-medium">
          {isShot(pending)
            ? pick('Shot location in goal', 'مكان التصويبة في المرمى')
            : pick('Ball location in goal (GK)', 'مكان الكرة في المرمى (حراسة)')}
          {goal && ' ✓'}
        </span>
        {pending.locationMode !== 'none' && (
          <Button size="sm" variant="ghost" onClick={() => onAnswer(clearPlace)}>
            {pick('Change pitch location', 'تعديل موقع الملعب')}
          </Button>
        )}
      </div>
      <GoalMouthPicker
        target={goal}
        variant={sport}
        onPick={(point) => onAnswer((now) => ({ ...now, goal: point }))}
      />
      <Caption>
        {goal
          ? pick('✓ Location set — tap again to move it', '✓ تم تحديد الموقع — اضغط مجدداً لتغييره')
          : pick('Tap inside the goal to mark the shot', 'اضغط داخل المرمى لتحديد مكان التصويبة')}
      </Caption>
    </div>
  );
}

interface QuickPendingTagProps extends QuestionProps {
  subTagGroups: readonly SubTagGroup[];
  receiverNumber: number | undefined;
  canConfirm: boolean;
  onConfirm: () => void;
  onCancel: () => void;
}

/** Where, to whom and how: the questions about the action just pressed. */
export function QuickPendingTag({
  subTagGroups,
  receiverNumber,
  canConfirm,
  onConfirm,
  onCancel,
  ...question
}: QuickPendingTagProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { pending, answers, onAnswer } = question;
  const { label, color, textColor, locationMode, needsReceiver } = pending;
  const { receiverId, subTags } = answers;
  return (
    <section aria-label={translateLabel(label, lang)} className="flex flex-1 flex-col gap-2">
      <header className="flex items-center gap-2 text-xs">
        <span
          className="truncate rounded-sm px-2 py-0.5 font-semibold"
          style={{ backgroundColor: color, color: textColor || '#fff' }}
        >
          {translateLabel(label, lang)}
        </span>
        <span className="min-w-0 flex-1 truncate text-muted-foreground">
          {pick('Mark location then confirm', 'سجّل الموقع ثم أكّد')}
        </span>
        {needsReceiver && receiverId && (
          <span className="whitespace-nowrap rounded-sm bg-orange-500 px-1.5 py-0.5 font-bold text-black">
            {pick('To', 'المستلم')} {receiverNumber ?? '—'}
          </span>
        )}
        <IconButton size="sm" icon={<X />} label={pick('Cancel', 'إلغاء')} onClick={onCancel} />
      </header>
      {isGoalAsked(answers, pending) ? (
        <GoalQuestion {...question} />
      ) : (
        locationMode !== 'none' && <PitchQuestion {...question} />
      )}
      <h4 className="font-semibold text-xs">
        {pick('Sub Tag', 'التاج الفرعي')}
        {subTags.length > 0 && ` · ${subTags.length}`}
      </h4>
      {subTagGroups.length === 0 && (
        <Caption>{pick('No sub-tags for this event', 'لا يوجد تاج فرعي لهذا الحدث')}</Caption>
      )}
      <SubTagChips
        groups={subTagGroups.map(({ category, values }) => ({
          category,
          chips: values.map((value) => ({ id: value, label: value })),
        }))}
        hueOf={individualSubTagCategoryHue}
        color={color}
        textColor={textColor}
        isChosen={(chip, category) =>
          subTags.some((tag) => tag.category === category && tag.value === chip.label)
        }
        onPress={(chip, category) =>
          onAnswer((now) => ({ ...now, subTags: toggleSubTag(now.subTags, category, chip.label) }))
        }
      />
      <footer className="sticky bottom-0 mt-auto grid grid-cols-2 gap-2 bg-card pt-1">
        <Button onClick={onCancel}>{pick('Cancel', 'إلغاء')}</Button>
        <Button variant="primary" disabled={!canConfirm} onClick={onConfirm}>
          {pick('Confirm tag', 'تأكيد التاج')}
        </Button>
      </footer>
    </section>
  );
}

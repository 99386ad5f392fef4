/*
 * Collects one or two points on a pitch and hands them over only on confirmation. The points live
 * in local state and change through the same helpers that the detailed flow uses, so a tap means
 * the same in both. What is still missing decides the instruction, the buttons and whether Enter
 * has an effect.
 */
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import type { Sport } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { type FieldPoint, sportPitchAspectClass } from '../../model/pitch/pitchPoints';
import { clearPlace, isPlaceComplete, NO_ANSWERS, tapPlace } from '../press/individualTag';
import { QuestionDialog } from './QuestionDialog';
import { StartEndPitch } from './StartEndPitch';

interface PitchLocationPickerProps {
  sport: Sport;
  /** A start and an end, for actions that travel. */
  requireEnd: boolean;
  title: string;
  onConfirm: (start: FieldPoint, end?: FieldPoint) => void;
  onCancel: () => void;
}

/** Asks where an event was. */
export function PitchLocationPicker({
  sport,
  requireEnd,
  title,
  onConfirm,
  onCancel,
}: PitchLocationPickerProps) {
  const pick = usePick();
  // The state has the full shape of the answers because the shared helpers work on it, though only
  // start and end are read here.
  const [place, setPlace] = useState(NO_ANSWERS);
  const { start, end } = place;
  // The same mode goes to tapPlace and isPlaceComplete. If they differed, a tap could fill a place
  // that never counts as complete.
  const mode = requireEnd ? 'double' : 'single';
  const isComplete = isPlaceComplete(place, mode);

  const instruction = () => {
    // With one point there is no finished state to announce: a further press moves the point, so
    // the text offers both moving and confirming.
    if (!requireEnd) {
      return start
        ? pick(
            '✅ Press elsewhere to move the place, or press "Confirm"',
            '✅ اضغط في مكان آخر لتغيير الموقع، أو اضغط "تأكيد"',
          )
        : pick('🔵 Press where the event happened', '🔵 اضغط لتحديد موقع الحدث');
    }
    if (!start) return pick('🔵 Press where it started', '🔵 اضغط لتحديد نقطة البداية');
    return end
      ? pick('✅ Press "Confirm" to save the place', '✅ اضغط "تأكيد" لحفظ الموقع')
      : pick('🔴 Press where it ended', '🔴 اضغط لتحديد نقطة النهاية');
  };
  const confirm = () => {
    // The disabled button does not cover Enter, which reaches this function through the dialog, so
    // the check is repeated. A null end becomes undefined, the form onConfirm takes for a single
    // point.
    if (start && isComplete) onConfirm(start, end ?? undefined);
  };
  return (
    <QuestionDialog
      size="lg"
      title={title}
      description={instruction()}
      onCancel={onCancel}
      onConfirm={confirm}
      footer={
        <>
          <Button variant="ghost" className="me-auto" disabled={!start} onClick={() => setPlace(clearPlace)}>
            {pick('Reset', 'إعادة')}
          </Button>
          <Button onClick={onCancel}>{pick('Cancel', 'إلغاء')}</Button>
          <Button variant="primary" disabled={!isComplete} onClick={confirm}>
            {requireEnd
              ? pick('Confirm (two points)', 'تأكيد (نقطتان)')
              : pick('Confirm (point)', 'تأكيد (نقطة)')}
          </Button>
        </>
      }
    >
      <div className={cx('mx-auto max-h-[60dvh] w-full', sportPitchAspectClass(sport))}>
        <StartEndPitch
          sport={sport}
          idPrefix="pitch-picker"
          start={start}
          end={end}
          onPick={(point) => setPlace((now) => tapPlace(now, point, mode))}
        />
      </div>
    </QuestionDialog>
  );
}

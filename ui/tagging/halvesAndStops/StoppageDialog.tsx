import { useState } from 'react';
import { usePick } from '../../core/texts/lang';
import { useMatchPart } from '../../session/MatchContext';
import { ChoiceField, NumberField, PeriodDialog, typedNumber, useOnOpen } from './PeriodDialog';
import {
  STOPPAGE_CATEGORIES,
  type StoppageCategory,
  type StoppageSubmit,
  stoppageTypes,
} from './periodEvents';

interface StoppageDialogProps {
  open: boolean;
  onClose: () => void;
  /** Of the match, at the playhead. */
  currentMinute: number;
  minuteError?: string;
  onSubmit: (stoppage: StoppageSubmit) => boolean;
}

const CATEGORIES = Object.keys(STOPPAGE_CATEGORIES) as StoppageCategory[];

export function StoppageDialog({ open, onClose, currentMinute, minuteError, onSubmit }: StoppageDialogProps) {
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const [minute, setMinute] = useState('');
  const [duration, setDuration] = useState('30');
  const [category, setCategory] = useState<StoppageCategory>('Law-Based');
  const [type, setType] = useState<string>(STOPPAGE_CATEGORIES['Law-Based'][0]);
  useOnOpen(open, () => setMinute(String(currentMinute)));

  const submit = () =>
    onSubmit({ minute: typedNumber(minute), duration: typedNumber(duration), category, type });
  return (
    <PeriodDialog open={open} onClose={onClose} title={pick('Stoppage', 'توقف')} canSave onSave={submit}>
      <NumberField
        label={pick('Minute', 'الدقيقة')}
        value={minute}
        onChange={setMinute}
        error={minuteError}
      />
      <NumberField label={pick('Duration (s)', 'المدة (ث)')} value={duration} onChange={setDuration} />
      <ChoiceField
        label={pick('Category', 'الفئة')}
        value={category}
        onChange={(next) => {
          setCategory(next);
          setType(STOPPAGE_CATEGORIES[next][0]);
        }}
        options={CATEGORIES}
      />
      <ChoiceField
        label={pick('Type of Stoppage', 'نوع التوقف')}
        value={type}
        onChange={setType}
        options={stoppageTypes(category, sport)}
      />
    </PeriodDialog>
  );
}

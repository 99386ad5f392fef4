/*
 * Lets the user say how large a visible rectangle really is, and shows whether the video is
 * calibrated. The preset buttons and the custom fields just report a size through onCalibrate; the
 * corners are clicked elsewhere, and the status line changes once the finished calibration arrives
 * in the pitch store. Clear writes null through pitch.set, which returns the panel to its estimate
 * text.
 */
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { TextInput } from '../../core/controls/TextInput';
import { useStore } from '../../core/store';
import { leftToRight } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { CALIBRATION_PRESETS, COURT_PRESETS } from '../../drawing/pitch/pitchCalibration';
import { useMatchPart } from '../../session/MatchContext';
import type { PitchStore } from './pitchStore';

export interface KnownRectangle {
  /** One of `CALIBRATION_PRESETS` or `COURT_PRESETS`, or "custom". */
  preset: string;
  widthM: number;
  depthM: number;
}

interface PitchCalibrationPanelProps {
  pitch: PitchStore;
  /** The user now clicks the corners of this rectangle. */
  onCalibrate: (rectangle: KnownRectangle) => void;
  /**
   * Adds the fields for a custom rectangle; left out, the presets are the one way to calibrate
   * here.
   */
  takesOwnSize?: boolean;
}

/** Makes metres of estimated distances, by a rectangle whose size is known. */
export function PitchCalibrationPanel({ pitch, onCalibrate, takesOwnSize }: PitchCalibrationPanelProps) {
  const pick = usePick();
  const { lang } = useLang();
  const calibration = useStore(pitch.state, (now) => now);
  const { sport } = useMatchPart('match');
  // Both lists are searched whatever the sport, because the calibration in the store need not
  // match the sport now set. An id found in neither gives undefined, and the status line then
  // shows the size, for instance 30×20m for the default custom rectangle.
  const preset = [...CALIBRATION_PRESETS, ...COURT_PRESETS].find(({ id }) => id === calibration?.preset);
  const size = (widthM: number, depthM: number) => leftToRight(`${widthM}×${depthM}${pick('m', 'م')}`);
  return (
    <div className="grid gap-1.5 text-xs">
      <div className="flex min-h-5 items-center justify-between gap-2">
        <span className="text-muted-foreground">
          {calibration
            ? `${pick('Pitch calibrated', 'تمت معايرة الملعب')} · ${preset?.[lang] ?? size(calibration.widthM, calibration.depthM)}`
            : pick('Estimate (≈) — calibrate for exact meters', 'تقدير (≈) — عايِر لأمتار دقيقة')}
        </span>
        {calibration && (
          <button type="button" className="underline underline-offset-2" onClick={() => pitch.set(null)}>
            {pick('Clear', 'مسح')}
          </button>
        )}
      </div>
      <p className="text-muted-foreground">
        {pick(
          'Calibrate: pick a visible rectangle, then click its 4 corners',
          'المعايرة: اختر مستطيلاً ظاهراً، ثم انقر زواياه الأربع',
        )}
      </p>
      <div className="grid auto-cols-fr grid-flow-col gap-1.5">
        {(sport === 'handball' ? COURT_PRESETS : CALIBRATION_PRESETS).map(
          ({ id, widthM, depthM, ...name }) => (
            <Button
              key={id}
              size="sm"
              className="px-1"
              title={leftToRight(`${widthM} × ${depthM} ${pick('m', 'م')}`)}
              onClick={() => onCalibrate({ preset: id, widthM, depthM })}
            >
              {name[lang]}
            </Button>
          ),
        )}
      </div>
      {takesOwnSize && <OwnSize onCalibrate={onCalibrate} />}
    </div>
  );
}

function OwnSize({ onCalibrate }: Pick<PitchCalibrationPanelProps, 'onCalibrate'>) {
  const pick = usePick();
  // Kept as text, so that a field can be emptied or half typed without the input being rewritten.
  const [typed, setTyped] = useState({ widthM: '30', depthM: '20' });
  // Number makes 0 of an empty field and NaN of unreadable text. Neither is greater than 0, so the
  // button below stays disabled for both.
  const [widthM, depthM] = [Number(typed.widthM), Number(typed.depthM)];
  // The keys are those of the typed state, so one change handler can serve both fields and leave
  // the other value as it is.
  const fields = [
    { key: 'widthM', title: pick('Width (m)', 'العرض (م)') },
    { key: 'depthM', title: pick('Depth (m)', 'العمق (م)') },
  ] as const;
  return (
    <div className="grid grid-cols-3 gap-1.5">
      {fields.map(({ key, title }) => (
        <TextInput
          key={key}
          type="number"
          min={1}
          step={0.5}
          title={title}
          aria-label={title}
          className="h-7"
          value={typed[key]}
          onChange={({ target }) => setTyped((now) => ({ ...now, [key]: target.value }))}
        />
      ))}
      <Button
        size="sm"
        disabled={!(widthM > 0 && depthM > 0)}
        onClick={() => onCalibrate({ preset: 'custom', widthM, depthM })}
      >
        {pick('Custom', 'مخصّص')}
      </Button>
    </div>
  );
}

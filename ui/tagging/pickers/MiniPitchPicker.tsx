import type { ReactNode } from 'react';
import { Aim } from '../../core/controls/Aim';
import { usePointKeys } from '../../core/controls/usePointKeys';
import { cx } from '../../core/cx';
import type { Sport } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import {
  type FieldPoint,
  sportPercentToMetres,
  sportPitchAspectClass,
  sportPointFromPointer,
} from '../../model/pitch/pitchPoints';
import { SportPitch } from '../../model/pitch/SportPitch';
import type { LocationMode } from '../../model/tagPanel';

// In metres of the playing area.
const SIZES = {
  handball: { dot: 0.7, outline: 0.18, line: 0.28 },
  football: { dot: 2.2, outline: 0.35, line: 0.85 },
};

interface MarksProps {
  start: FieldPoint | null;
  end: FieldPoint | null;
  sport: Sport;
  startColor?: string;
  lineColor?: string;
}

function Marks({ start, end, sport, startColor = '#38bdf8', lineColor = '#fbbf24' }: MarksProps) {
  const sizes = SIZES[sport];
  const from = start && sportPercentToMetres(start.x, start.y, sport);
  const to = end && sportPercentToMetres(end.x, end.y, sport);
  const dot = ({ x, y }: FieldPoint, color: string) => (
    <circle cx={x} cy={y} r={sizes.dot} fill={color} stroke="#fff" strokeWidth={sizes.outline} />
  );
  return (
    <g className="pointer-events-none">
      {from && to && (
        <line x1={from.x} y1={from.y} x2={to.x} y2={to.y} stroke={lineColor} strokeWidth={sizes.line} />
      )}
      {from && dot(from, startColor)}
      {to && dot(to, '#F97316')}
    </g>
  );
}

interface TappedPitchProps {
  sport: Sport;
  idPrefix: string;
  /** None while the pitch is only looked at. */
  onPick: ((point: FieldPoint) => void) | undefined;
  /** Drawn on top, in metres. */
  children: ReactNode;
}

/** The figures read places so, in both halves: tags of the away team the other way round would count at the wrong end. */
function PlayingDirections({ sport }: { sport: Sport }) {
  const pick = usePick();
  return (
    // As high as the drawing, which may leave room above and below.
    <p
      dir="ltr"
      className={cx(
        'pointer-events-none absolute inset-x-0 top-1/2 flex max-h-full -translate-y-1/2 pt-[2%] text-2xs text-white/75 leading-3 [text-shadow:0_0_2px_#000] *:flex-1 *:px-1.5',
        sportPitchAspectClass(sport),
      )}
    >
      <span className="text-end">{pick('Home', 'المضيف')} →</span>
      <span>← {pick('Away', 'الضيف')}</span>
    </p>
  );
}

/** A pitch that is pointed at, by pointer or keys. */
export function TappedPitch({ sport, idPrefix, onPick, children }: TappedPitchProps) {
  const pick = usePick();
  const { aim, onKeyDown, aimProps } = usePointKeys(onPick);
  const aimed = aim && sportPercentToMetres(aim.x, aim.y, sport);
  return (
    <div className="relative size-full cursor-crosshair">
      <SportPitch
        sport={sport}
        idPrefix={idPrefix}
        role="img"
        aria-label={pick('Pitch location', 'الموقع على الملعب')}
        className="block size-full touch-manipulation select-none outline-none"
        onClick={onPick && ((event) => onPick(sportPointFromPointer(event, sport)))}
        onKeyDown={onKeyDown}
        {...aimProps}
      >
        {children}
        {aimed && <Aim {...aimed} size={2 * SIZES[sport].dot} />}
      </SportPitch>
      <PlayingDirections sport={sport} />
    </div>
  );
}

interface MiniPitchPickerProps extends MarksProps {
  mode: LocationMode;
  onPick: (point: FieldPoint) => void;
  disabled?: boolean;
}

/** Gives each tapped point; whether it is a start or an end is for its owner to say. */
export const MiniPitchPicker = ({ mode, onPick, disabled = false, ...marks }: MiniPitchPickerProps) => (
  <TappedPitch
    sport={marks.sport}
    idPrefix="indiv-mini-pitch"
    onPick={disabled || mode === 'none' ? undefined : onPick}
  >
    <Marks {...marks} />
  </TappedPitch>
);

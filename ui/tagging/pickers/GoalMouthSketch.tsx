import { Aim } from '../../core/controls/Aim';
import { usePointKeys } from '../../core/controls/usePointKeys';
import { usePick } from '../../core/texts/lang';
import type { GoalPoint } from '../../model/goalPoint';
import { sketchPointAt } from './goalFrames';

interface GoalMouthSketchProps {
  /** Percent of the whole sketch, whose frame leaves a margin around it. */
  value: GoalPoint | null;
  onPick: (point: GoalPoint) => void;
}

/** A goal reduced to its frame: one tap marks the ball. */
export function GoalMouthSketch({ value, onPick }: GoalMouthSketchProps) {
  const pick = usePick();
  const { aim, onKeyDown, aimProps } = usePointKeys(onPick);
  return (
    <svg
      viewBox="0 0 100 60"
      role="img"
      aria-label={pick('Goal mouth', 'فم المرمى')}
      className="block w-full max-w-[min(28rem,70dvh)] cursor-crosshair touch-manipulation select-none rounded-md outline-none bg-[#0f172a]"
      onClick={(event) => {
        const point = sketchPointAt(event, event.currentTarget.getBoundingClientRect());
        if (point) onPick(point);
      }}
      onKeyDown={onKeyDown}
      {...aimProps}
    >
      <path d="M50 10v40M10 30h80" stroke="rgba(174,229,26,0.25)" />
      <rect
        x="10"
        y="10"
        width="80"
        height="40"
        fill="none"
        stroke="rgba(174,229,26,0.5)"
        strokeWidth="1.5"
      />
      {value && <circle cx={value.x} cy={(value.y * 60) / 100} r="3.8" fill="#AEE51A" stroke="#fff" />}
      {aim && <Aim x={aim.x} y={(aim.y * 60) / 100} size={6} />}
    </svg>
  );
}

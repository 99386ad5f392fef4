import { type PointerEvent, useId } from 'react';
import type { Sport } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import type { GoalPoint } from '../../model/goalPoint';
import { Aim } from './Aim';
import { GOAL_PICKER_GEOMETRY, type GoalGeometry, goalPointAt, pointInDrawing } from './goalFrames';
import { usePointKeys } from './usePointKeys';

const THIRDS = [1 / 3, 2 / 3];

function Goal({ width, frame, post, variant }: GoalGeometry & { variant: Sport }) {
  const net = useId();
  const { x, y, width: w, height: h } = frame;
  return (
    <>
      <defs>
        <pattern id={net} width="4" height="4" patternUnits="userSpaceOnUse">
          <path d="M0 2 2 0 4 2 2 4Z" fill="none" stroke="#fff" strokeWidth="0.12" opacity="0.4" />
        </pattern>
      </defs>
      <path d={`M0 ${y + h}H${width}`} stroke="#fff" strokeWidth="0.3" opacity="0.35" />
      <rect x={x} y={y} width={w} height={h} fill={`url(#${net})`} />
      <path
        d={THIRDS.map((third) => `M${x + w * third} ${y}v${h}M${x} ${y + h * third}h${w}`).join('')}
        stroke="rgba(56,189,248,0.55)"
        strokeWidth={variant === 'handball' ? 0.35 : 0.25}
        strokeDasharray="1.4 1.2"
      />
      <path
        d={`M${x} ${y + h}h${-post}V${y - post}h${w + 2 * post}V${y + h}h${-post}V${y}H${x}Z`}
        fill="#e2e8f0"
      />
    </>
  );
}

function Mark({ x, y }: GoalPoint) {
  return (
    <g transform={`translate(${x} ${y})`} className="pointer-events-none">
      <circle r="3.4" fill="rgba(244,63,94,0.25)" />
      <path d="M-4.5 0h9M0-4.5v9" stroke="#fff" strokeWidth="0.3" opacity="0.8" />
      <circle r="1.7" fill="#f43f5e" stroke="#fff" strokeWidth="0.5" />
    </g>
  );
}

interface GoalMouthPickerProps {
  target: GoalPoint | null;
  onPick: (point: GoalPoint) => void;
  variant?: Sport;
}

/** Takes the ball's place in the goal; the mark can be dragged. */
export function GoalMouthPicker({ target, onPick, variant = 'football' }: GoalMouthPickerProps) {
  const pick = usePick();
  const geometry = GOAL_PICKER_GEOMETRY[variant];
  const { width, height } = geometry;
  const { aim, onKeyDown, aimProps } = usePointKeys(onPick);

  const pickAt = (event: PointerEvent<SVGSVGElement>) => {
    const point = goalPointAt(event, event.currentTarget.getBoundingClientRect(), geometry);
    if (point) onPick(point);
  };
  return (
    <svg
      viewBox={`0 0 ${width} ${height}`}
      role="img"
      aria-label={pick('Goal mouth', 'فم المرمى')}
      // As large as the box allows: points are read off the drawing's own box.
      style={{ width: `min(100cqw, ${(100 * width) / height}cqh)` }}
      className="block shrink-0 cursor-crosshair touch-none select-none rounded-md outline-none bg-[#0f172a]"
      onPointerDown={(event) => {
        if (event.button !== 0) return;
        event.currentTarget.setPointerCapture(event.pointerId);
        pickAt(event);
      }}
      onPointerMove={(event) => {
        if (event.buttons & 1) pickAt(event);
      }}
      onKeyDown={onKeyDown}
      {...aimProps}
    >
      <Goal {...geometry} variant={variant} />
      {target && <Mark {...pointInDrawing(geometry, target)} />}
      {aim && <Aim {...pointInDrawing(geometry, aim)} size={5} />}
    </svg>
  );
}

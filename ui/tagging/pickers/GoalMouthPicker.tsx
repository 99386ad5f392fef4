import { type PointerEvent, useId } from 'react';
import { Aim } from '../../core/controls/Aim';
import { usePointKeys } from '../../core/controls/usePointKeys';
import { cx } from '../../core/cx';
import type { Sport } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import type { GoalPoint } from '../../model/goalPoint';
import { GOAL_GEOMETRY, type GoalGeometry, type GoalSize, goalPointAt, pointInDrawing } from './goalFrames';

/** The small goal is a plain sketch, the large one stands on grass. */
const LOOKS = {
  small: {
    line: 0.35,
    net: 0.4,
    thirds: { stroke: 'rgba(56,189,248,0.55)', strokeDasharray: '1.4 1.2' },
    posts: ['#e2e8f0', '#e2e8f0'],
    postOutline: 0,
    mark: { color: '#f43f5e', halo: 3.4, dot: 1.7, cross: 4.5, crossWidth: 0.3 },
  },
  large: {
    line: 0.5,
    net: 0.55,
    thirds: { stroke: 'hsl(210 90% 65% / 0.45)', strokeDasharray: '1.2 1' },
    posts: ['#fff', '#cbd5e1'],
    postOutline: 0.15,
    mark: { color: 'hsl(142 76% 55%)', halo: 3.5, dot: 2, cross: 4, crossWidth: 0.35 },
  },
} as const;

function Field({ width, height, frame, sport }: GoalGeometry & { sport: Sport }) {
  const sky = useId();
  const horizon = (frame.y + frame.height) / height;
  return (
    <>
      <linearGradient id={sky} x2="0" y2="1">
        <stop offset="0" stopColor="#0b1220" />
        <stop offset={horizon} stopColor="#1e293b" />
        <stop offset={horizon} stopColor="#166534" />
        <stop offset="1" stopColor="#14532d" />
      </linearGradient>
      <rect width={width} height={height} fill={`url(#${sky})`} />
      {sport === 'football' && <circle cx="60" cy="50" r="0.6" fill="#fff" />}
      <rect {...frame} fill="#fff" opacity="0.05" />
    </>
  );
}

function Goal({ width, frame, post, thirdsWidth, size }: GoalGeometry & { size: GoalSize }) {
  const [net, posts] = [useId(), useId()];
  const look = LOOKS[size];
  const { x, y, width: w, height: h } = frame;
  const thirds = [1 / 3, 2 / 3].map((part) => `M${x + w * part} ${y}v${h}M${x} ${y + h * part}h${w}`);
  return (
    <>
      <linearGradient id={posts} x2="0" y2="1">
        <stop offset="0" stopColor={look.posts[0]} />
        <stop offset="1" stopColor={look.posts[1]} />
      </linearGradient>
      <pattern id={net} width="4" height="4" patternUnits="userSpaceOnUse">
        <path d="M0 2 2 0 4 2 2 4Z" fill="none" stroke="#fff" strokeWidth="0.12" opacity={look.net} />
      </pattern>
      <path d={`M0 ${y + h}H${width}`} stroke="#fff" strokeWidth="0.3" opacity={look.line} />
      <rect x={x} y={y} width={w} height={h} fill={`url(#${net})`} />
      <path d={thirds.join('')} strokeWidth={thirdsWidth} {...look.thirds} />
      <path
        d={`M${x} ${y + h}h${-post}V${y - post}h${w + 2 * post}V${y + h}h${-post}V${y}H${x}Z`}
        fill={`url(#${posts})`}
        stroke="#64748b"
        strokeWidth={look.postOutline}
      />
    </>
  );
}

function Mark({ x, y, size }: GoalPoint & { size: GoalSize }) {
  const { color, halo, dot, cross, crossWidth } = LOOKS[size].mark;
  return (
    <g transform={`translate(${x} ${y})`} className="pointer-events-none">
      <circle r={halo} fill={color} opacity="0.25" />
      <path d={`M${-cross} 0h${2 * cross}M0 ${-cross}v${2 * cross}`} stroke="#fff" strokeWidth={crossWidth} />
      <circle r={dot} fill={color} stroke="#fff" strokeWidth="0.5" />
    </g>
  );
}

interface GoalMouthPickerProps {
  target: GoalPoint | null;
  onPick: (point: GoalPoint) => void;
  variant?: Sport;
  size?: GoalSize;
}

/** Takes the ball's place in the goal. In the small goal, where aiming is hard, the mark can be dragged. */
export function GoalMouthPicker({
  target,
  onPick,
  variant = 'football',
  size = 'small',
}: GoalMouthPickerProps) {
  const pick = usePick();
  const geometry = GOAL_GEOMETRY[size][variant];
  const { width, height } = geometry;
  const { aim, onKeyDown, aimProps } = usePointKeys(onPick);

  const pickAt = (event: { clientX: number; clientY: number; currentTarget: Element }) => {
    const point = goalPointAt(event, event.currentTarget.getBoundingClientRect(), geometry);
    if (point) onPick(point);
  };
  const dragging = {
    onPointerDown: (event: PointerEvent) => {
      if (event.button !== 0) return;
      event.currentTarget.setPointerCapture(event.pointerId);
      pickAt(event);
    },
    onPointerMove: (event: PointerEvent) => {
      if (event.buttons & 1) pickAt(event);
    },
  };
  return (
    <svg
      viewBox={`0 0 ${width} ${height}`}
      role="img"
      aria-label={pick('Goal mouth', 'فم المرمى')}
      // As large as the box allows: points are read off the drawing's own box.
      style={{ width: `min(100cqw, ${(100 * width) / height}cqh)` }}
      className={cx(
        'block shrink-0 cursor-crosshair select-none rounded-md outline-none bg-[#0f172a]',
        size === 'small' ? 'touch-none' : 'touch-manipulation',
      )}
      {...(size === 'small' ? dragging : { onClick: pickAt })}
      onKeyDown={onKeyDown}
      {...aimProps}
    >
      {size === 'large' && <Field {...geometry} sport={variant} />}
      <Goal {...geometry} size={size} />
      {target && <Mark {...pointInDrawing(geometry, target)} size={size} />}
      {aim && <Aim {...pointInDrawing(geometry, aim)} size={5} />}
    </svg>
  );
}

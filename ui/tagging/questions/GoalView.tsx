/*
 * Draws the goal as an SVG and turns a click or a key press on it into a goal point for onPick.
 * The geometry of the sport feeds everything here: the view box, the scene, the way from a click
 * to a point and the way back from a point to the drawing. That keeps the mark under the place
 * that was pressed. The component holds no chosen point itself: goal comes from the parent, while
 * the aim comes from the keyboard hook and is drawn last, over the mark.
 */
import { useId } from 'react';
import type { Sport } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import type { GoalPoint } from '../../model/goalPoint';
import { Aim } from '../pickers/Aim';
import { GOAL_VIEW_GEOMETRY, type GoalGeometry, goalPointAt, pointInDrawing } from '../pickers/goalFrames';
import { usePointKeys } from '../pickers/usePointKeys';

function Scene({ width, height, frame, post, sport }: GoalGeometry & { sport: Sport }) {
  // SVG ids are shared by the whole page, so each scene puts its own prefix before its gradients
  // and its net.
  const id = useId();
  const { x, y, width: w, height: h } = frame;
  const [bottom, right] = [y + h, x + w];
  // Two upright and two level lines in one path. In a frame with x 10 and width 60 the upright
  // ones stand at 30 and 50.
  const thirds = [1 / 3, 2 / 3]
    .map((part) => `M${x + w * part} ${y}v${h}M${x} ${y + h * part}h${w}`)
    .join('');
  return (
    <>
      <defs>
        <linearGradient id={`${id}sky`} x2="0" y2="1">
          <stop offset="0" stopColor="#0b1220" />
          <stop offset="0.82" stopColor="#1e293b" />
          <stop offset="0.82" stopColor="#166534" />
          <stop offset="1" stopColor="#14532d" />
        </linearGradient>
        <linearGradient id={`${id}post`} x2="0" y2="1">
          <stop offset="0" stopColor="#fff" />
          <stop offset="1" stopColor="#cbd5e1" />
        </linearGradient>
        <pattern id={`${id}net`} width="4" height="4" patternUnits="userSpaceOnUse">
          <path d="M0 2 2 0 4 2 2 4Z" fill="none" stroke="#fff" strokeWidth="0.12" opacity="0.55" />
        </pattern>
      </defs>
      <rect width={width} height={height} fill={`url(#${id}sky)`} />
      <path d={`M0 ${bottom}H${width}`} stroke="#fff" strokeWidth="0.3" opacity="0.5" />
      {sport === 'football' && <circle cx="60" cy="50" r="0.6" fill="#fff" />}
      <rect x={x} y={y} width={w} height={h} fill="#fff" opacity="0.05" />
      <rect x={x} y={y} width={w} height={h} fill={`url(#${id}net)`} />
      <path d={thirds} stroke="hsl(210 90% 65%)" strokeWidth="0.15" strokeDasharray="1.2 1" opacity="0.45" />
      <g fill={`url(#${id}post)`} stroke="#64748b" strokeWidth="0.15">
        <rect x={x - 1} y={y} width={post} height={h} />
        <rect x={right} y={y} width={post} height={h} />
        <rect x={x - 1} y={y - 1} width={w + 2 * post} height={post} />
      </g>
    </>
  );
}

/**
 * x and y are units of the drawing, so a stored goal point has to pass through pointInDrawing
 * first. The shapes are centred on 0 0 and the group moves them.
 */
function Mark({ x, y }: GoalPoint) {
  return (
    <g transform={`translate(${x} ${y})`} className="pointer-events-none">
      <circle r="3.5" fill="hsl(142 76% 50% / 0.25)" />
      <path d="M-4 0h8M0-4v8" stroke="#fff" strokeWidth="0.35" />
      <circle r="2" fill="hsl(142 76% 55%)" stroke="#fff" strokeWidth="0.5" />
    </g>
  );
}

interface GoalViewProps {
  sport: Sport;
  goal: GoalPoint | null;
  onPick: (point: GoalPoint) => void;
}

/** The goal as large as the pitch before it: a press marks the ball. Its box needs a size. */
export function GoalView({ sport, goal, onPick }: GoalViewProps) {
  const pick = usePick();
  const geometry = GOAL_VIEW_GEOMETRY[sport];
  const { width, height } = geometry;
  const { aim, onKeyDown, aimProps } = usePointKeys(onPick);
  // The width is the smaller of the full container width and the width that goes with its full
  // height. A drawing of 120 by 60 gets at most 200cqh, so it keeps its proportions and fits both
  // ways.
  return (
    <svg
      viewBox={`0 0 ${width} ${height}`}
      role="img"
      aria-label={pick('Goal mouth', 'فم المرمى')}
      style={{ width: `min(100cqw, ${(100 * width) / height}cqh)` }}
      className="block shrink-0 cursor-crosshair touch-manipulation select-none rounded-md outline-none"
      onClick={(event) => {
        // The box is measured at each click because the drawing scales with its container, and on
        // currentTarget because the target may be a shape inside.
        const point = goalPointAt(event, event.currentTarget.getBoundingClientRect(), geometry);
        // Without a point nothing is reported, and the earlier mark stays.
        if (point) onPick(point);
      }}
      onKeyDown={onKeyDown}
      {...aimProps}
    >
      <Scene {...geometry} sport={sport} />
      {goal && <Mark {...pointInDrawing(geometry, goal)} />}
      {aim && <Aim {...pointInDrawing(geometry, aim)} size={5} />}
    </svg>
  );
}

/*
 * Draws a radar chart as SVG and tells the values of the axis nearest to the pointer. pointAt
 * turns an axis and a share of the radius into a position, and the rings, spokes, outlines and
 * names are all placed with it. The pointer handler goes the opposite way, from a position back to
 * an axis, and stores its index as the component's only state. That index then picks the entries
 * for the tooltip.
 */
import { type PointerEvent, useState } from 'react';
import type { RadarAxis } from '../../model/radarAxis';
import { CHART_TOOLTIP_STYLE } from './chartStyle';

export interface RadarSeries {
  key: string;
  name: string;
  color: string;
  /** One value for each axis, from 0 to `max`. */
  values: readonly number[];
  /** What a pointed axis tells in place of its values. */
  shown?: readonly (number | string)[];
}

interface RadarChartProps {
  label: string;
  /**
   * The names also serve as React keys, so they have to differ from each other. Their order must
   * be that of the values in each series.
   */
  axes: readonly string[];
  series: readonly RadarSeries[];
  /**
   * The value at the outermost ring. Outlines are kept between centre and edge: with a max of 10,
   * a 12 is drawn at the edge and a missing value at the centre. The tooltip tells the figure as
   * it was given.
   */
  max: number;
  /** In pixels. */
  height?: number;
}

const WIDTH = 480;
const RINGS = [0.25, 0.5, 0.75, 1];

/** The axes of a rating, and its values on them in their order. */
export const radarValues = (axes: readonly RadarAxis[]) => axes.map(({ value }) => value);

/** One outline for each series. The first axis points up, the others follow clockwise, in Arabic too. */
export function RadarChart({ label, axes, series, max, height = 220 }: RadarChartProps) {
  const [pointed, setPointed] = useState<number>();
  const center = { x: WIDTH / 2, y: height / 2 };
  // The 28 units around the outer ring leave room for the names. At the usual height of 220 the
  // radius is 82.
  const radius = height / 2 - 28;
  // Sine goes to x and cosine is subtracted from y, because SVG counts y downwards; this makes
  // index 0 point up and the rest go clockwise. With four axes, index 1 has a quarter turn and
  // lies straight to the right.
  const pointAt = (index: number, share: number) => {
    const angle = (index / axes.length) * 2 * Math.PI;
    return { x: center.x + radius * share * Math.sin(angle), y: center.y - radius * share * Math.cos(angle) };
  };
  // Builds the points of a closed shape from one share per axis. A ring gives the same share for
  // all axes, a series gives its own values.
  const outline = (shareOf: (index: number) => number) =>
    axes
      .map((_, index) => pointAt(index, shareOf(index)))
      .map(({ x, y }) => `${x.toFixed(1)},${y.toFixed(1)}`)
      .join(' ');

  // The angle is measured from the middle of the box on screen, so it holds at any scale of the
  // drawing. How far away the pointer is plays no part.
  const point = ({ currentTarget, clientX, clientY }: PointerEvent) => {
    const box = currentTarget.getBoundingClientRect();
    // The arguments are swapped against the usual y, x so that 0 means up and angles grow
    // clockwise, as in pointAt.
    const angle = Math.atan2(clientX - box.left - box.width / 2, box.top + box.height / 2 - clientY);
    // The angle runs from minus to plus half a turn, so the left side gives negative indexes. With
    // four axes, pointing left gives -1, and adding 4 before the remainder makes it 3. Near a full
    // turn the remainder also brings the index back into range.
    setPointed((Math.round((angle / (2 * Math.PI)) * axes.length) + axes.length) % axes.length);
  };

  return (
    <div className="relative">
      <svg
        viewBox={`0 0 ${WIDTH} ${height}`}
        role="img"
        aria-label={label}
        // Long names of axes reach beyond it.
        className="mx-auto block w-full overflow-visible"
        style={{ maxWidth: WIDTH }}
        onPointerMove={point}
        onPointerLeave={() => setPointed(undefined)}
      >
        <g fill="none" className="stroke-border">
          {RINGS.map((share) => (
            <polygon key={share} points={outline(() => share)} />
          ))}
          {axes.map((axis, index) => {
            const { x, y } = pointAt(index, 1);
            return <line key={axis} x1={center.x} y1={center.y} x2={x} y2={y} />;
          })}
        </g>
        {series.map(({ key, color, values }) => (
          <polygon
            key={key}
            points={outline((index) => Math.min(1, Math.max(0, (values[index] ?? 0) / max)))}
            fill={color}
            fillOpacity={0.22}
            stroke={color}
            strokeWidth={2}
            strokeLinejoin="round"
          />
        ))}
        <g fontSize={12} className="fill-muted-foreground" direction="ltr">
          {axes.map((axis, index) => {
            // Names stand 12 units outside the outer ring, whatever the radius: the share is 94 /
            // 82 at the usual height.
            const { x, y } = pointAt(index, 1 + 12 / radius);
            // Names grow away from the chart on either side. Those within 6 units of the middle
            // line are centred, which also catches tiny rounding errors of the sine at the bottom.
            const side = Math.abs(x - center.x) < 6 ? 'middle' : x > center.x ? 'start' : 'end';
            return (
              <text key={axis} x={x} y={y + 4} textAnchor={side}>
                {axis}
              </text>
            );
          })}
        </g>
      </svg>
      {pointed !== undefined && (
        <dl
          className="pointer-events-none absolute start-2 top-0 z-1 grid grid-cols-[auto_auto] gap-x-3 px-2.5 py-1.5"
          style={CHART_TOOLTIP_STYLE}
        >
          <dt className="col-span-2 font-semibold">{axes[pointed]}</dt>
          {series.map(({ key, name, color, values, shown }) => (
            <div key={key} className="contents">
              <dt className="flex items-center gap-1.5">
                <span className="size-2 rounded-full" style={{ background: color }} />
                <bdi>{name}</bdi>
              </dt>
              <dd className="text-end font-semibold tabular-nums">{(shown ?? values)[pointed]}</dd>
            </div>
          ))}
        </dl>
      )}
    </div>
  );
}

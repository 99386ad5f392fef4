/*
 * Draws a written note as lines of text on a dark plate, in pixels of the board. The plate grows
 * upwards and to the right from the anchor, and rotation and scale act around that same corner.
 * The size of the letters comes from the window, the size of the plate from the measured lines.
 */
import { memo } from 'react';
import type { BoardStroke } from '../board';
import { textPixels } from './strokeGeometry';
import { directionOf, textWidth } from './textWidth';

const LINE_HEIGHT = 1.3;
const PADDING = { x: 8, y: 4 };

interface TextStrokeViewProps {
  stroke: BoardStroke;
  /** Pixels of the board. */
  width: number;
  height: number;
  /** The smaller side of the window, in pixels. */
  windowSide: number;
  fontFamily: string;
  opacity?: number;
  selected?: boolean;
  /** What a selected text without letters shows. */
  placeholder?: string;
}

/** A note on the pitch. Its lower left corner stands where it was put. */
export const BoardTextStrokeView = memo(function BoardTextStrokeView({
  stroke,
  width,
  height,
  windowSide,
  fontFamily,
  opacity = 1,
  selected = false,
  placeholder = '',
}: TextStrokeViewProps) {
  const anchor = stroke.points[0];
  // Blank text counts as none: unselected it draws nothing, selected it shows the placeholder, if
  // there is one.
  const text = stroke.text?.trim() ? stroke.text : selected ? placeholder : '';
  if (!anchor || !text) return null;
  const size = textPixels(stroke.fontSize, windowSide);
  const lines = text.split(/\r?\n/);
  // Has to match the weight and size of the text elements, or the plate will not fit the letters.
  const font = `bold ${size}px ${fontFamily}`;
  const boxWidth = Math.max(...lines.map((line) => textWidth(line, font))) + 2 * PADDING.x;
  // Two lines of size 20 give 60. Their baselines then lie at -36 and -10, inside a plate from -60
  // to 0.
  const boxHeight = lines.length * size * LINE_HEIGHT + 2 * PADDING.y;
  const { rotation = 0, scaleX = 1, scaleY = 1 } = stroke;
  return (
    <g
      data-stroke={stroke.id}
      data-text
      opacity={opacity}
      transform={`translate(${(anchor.x * width) / 100} ${(anchor.y * height) / 100}) rotate(${rotation}) scale(${scaleX} ${scaleY})`}
    >
      <rect
        y={-boxHeight}
        width={boxWidth}
        height={boxHeight}
        rx={4}
        fill="#000"
        fillOpacity={0.45}
        {...(selected && { stroke: 'hsl(var(--primary))', strokeWidth: 2 })}
      />
      {lines.map((line, index) => (
        <text
          key={index}
          x={boxWidth / 2}
          y={PADDING.y - boxHeight + size * (1 + LINE_HEIGHT * index)}
          direction={directionOf(line)}
          textAnchor="middle"
          fontSize={size}
          fontWeight={700}
          fill={stroke.color}
        >
          {line}
        </text>
      ))}
    </g>
  );
});

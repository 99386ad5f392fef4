/*
 * Paints texts, either free at a point or wrapped into a box, and provides the font, wrapping and
 * direction helpers for this. `paintText` sets alpha, direction and font on the context, then
 * picks the free or the boxed way by whether the element has a width. Both ways rely on that font
 * when they measure, and both end in `drawOutlinedText`.
 */
import type { DrawingElement } from '../drawingElement';
import { clamp } from '../geometry/plane';
import { APPEAR_ANIMATION_MS } from '../timing';
import { apart, glow, noGlow } from './brush';
import { insideOf } from './inside';
import type { Canvas2d, Painters, Stage } from './stage';

/** To choose from for a text; the first one is the default. */
export const DRAWING_FONTS = [
  { id: 'inter', label: 'Inter', family: 'Inter, system-ui, sans-serif' },
  { id: 'arial', label: 'Arial', family: 'Arial, Helvetica, sans-serif' },
  { id: 'impact', label: 'Impact', family: 'Impact, Haettenschweiler, sans-serif' },
  { id: 'roboto', label: 'Roboto', family: 'Roboto, system-ui, sans-serif' },
  { id: 'mono', label: 'Mono', family: 'ui-monospace, Consolas, monospace' },
] as const;

const DEFAULT_TEXT_SIZE = 34;

/** The font of a text, for a canvas and for a text field over it. */
export function textFontSpec(element: DrawingElement, defaultSize = DEFAULT_TEXT_SIZE) {
  const size = clamp(element.fontSize ?? defaultSize, 12, 96);
  const style = element.fontItalic ? 'italic' : 'normal';
  // Bold unless it is switched off, so a missing setting gives 700.
  const weight = element.fontBold === false ? 500 : 700;
  return { css: `${style} ${weight} ${size}px ${element.fontFamily || DRAWING_FONTS[0].family}`, size };
}

/** Breaks lines between words, in the current font. A word that is too long has a line of its own. */
export const wrapTextLines = (ctx: Pick<Canvas2d, 'measureText'>, text: string, maxWidth: number): string[] =>
  text.split(/\r?\n/).flatMap((hardLine) => {
    const lines: string[] = [];
    let line = '';
    // An empty line splits into one empty word, which comes out as one empty line; this keeps the
    // blank lines.
    for (const word of hardLine.trim().split(/\s+/)) {
      const longer = line ? `${line} ${word}` : word;
      // The check on `line` lets a first word through however wide it is; otherwise an empty line
      // would be pushed before it.
      if (line && ctx.measureText(longer).width > maxWidth) {
        lines.push(line);
        line = word;
      } else {
        line = longer;
      }
    }
    return [...lines, line];
  });

/**
 * Neither pattern has the `g` flag, which would make `exec` and `test` carry a position over from
 * one call to the next.
 */
const FIRST_LETTER = /\p{L}/u;
const RIGHT_TO_LEFT = /[\p{Script=Arabic}\p{Script=Hebrew}]/u;

/** In which direction a text runs: that of its first letter. */
export const textDirection = (text: string): 'ltr' | 'rtl' =>
  RIGHT_TO_LEFT.test(FIRST_LETTER.exec(text)?.[0] ?? '') ? 'rtl' : 'ltr';

/** A text that can be read on anything: dark around its letters, and lit in its own colour. */
export function drawOutlinedText(
  ctx: Canvas2d,
  text: string,
  x: number,
  y: number,
  color: string,
  fontSize: number,
  shines = true,
) {
  ctx.lineJoin = 'round';
  ctx.miterLimit = 2;
  ctx.lineWidth = Math.max(2.2, 0.1 * fontSize);
  ctx.strokeStyle = 'rgba(0,0,0,0.78)';
  // A stroke lies half inside the letters, so the fill has to follow to cover that half.
  ctx.strokeText(text, x, y);
  ctx.fillStyle = color;
  if (shines) {
    // A wide glow, then a tight one: at size 34 about 11.9 and 4.1. The last fill without glow
    // keeps the letters sharp.
    glow(ctx, color, Math.max(10, 0.35 * fontSize));
    ctx.fillText(text, x, y);
    glow(ctx, color, Math.max(4, 0.12 * fontSize));
    ctx.fillText(text, x, y);
  }
  noGlow(ctx);
  ctx.fillText(text, x, y);
}

function paintText(stage: Stage) {
  const { ctx, element, options, reveal } = stage;
  const isEdited = options.editingTextId === element.id;
  if (!element.text && !isEdited) return;
  // While nothing is typed yet, its box shows all the same.
  const text = element.text || options.editingTextValue || ' ';
  // Multiplies, so an alpha that is already set on the context still counts.
  ctx.globalAlpha *= reveal;
  ctx.direction = textDirection(text);
  ctx.textBaseline = 'middle';
  const font = textFontSpec(element, options.textFontSize);
  ctx.font = font.css;
  // A width without a height matches neither case and draws nothing.
  if (element.width == null) paintFreeText(stage, text, font.size);
  else if (element.height != null) paintBoxedText(stage, text, font.size);
}

function paintBoxedText(
  { ctx, element, position, opacity, border, color, fillColor }: Stage,
  text: string,
  size: number,
) {
  const width = Math.max(56, Math.abs(element.width!));
  const height = Math.max(32, Math.abs(element.height!));
  // A negative size reaches back from the position: a width of -200 at x 300 covers 100 to 300.
  const left = element.width! < 0 ? position.x - width : position.x;
  const top = element.height! < 0 ? position.y - height : position.y;
  const marginX = Math.max(10, 0.35 * size);
  const marginY = Math.max(8, 0.28 * size);
  const lineHeight = 1.22 * size;
  // Lines beyond this number are dropped, but one always stays. At size 34 and height 100, 80.96
  // is left between the margins for lines of 41.48, so there is room for one.
  const room = Math.max(1, Math.floor((height - 2 * marginY) / lineHeight));
  const lines = wrapTextLines(ctx, text, Math.max(12, width - 2 * marginX)).slice(0, room);

  const hasBox = element.textBox !== false;
  // Kept because the fill changes the context's alpha, and the border must start from the same
  // value.
  const alpha = ctx.globalAlpha;
  if (hasBox) {
    ctx.beginPath();
    ctx.roundRect(left, top, width, height, Math.min(10, height / 4));
    ctx.globalAlpha = alpha * (element.filled ? Math.min(1, 0.28 * insideOf(element).strength) : 0.9);
    ctx.fillStyle = element.filled ? fillColor : 'rgba(0,0,0,0.72)';
    ctx.fill();
    strokeBox(ctx, color, alpha * 0.85 * border);
  }
  // The letters can be read from the start; only their box sketches itself in.
  ctx.globalAlpha = opacity;
  const align = element.textAlign ?? 'center';
  ctx.textAlign = align;
  const x =
    { left: left + marginX, center: left + width / 2, right: left + width - marginX }[align] ??
    left + marginX;
  // Centres the block of lines but never starts it above the margin. Half a line is added because
  // the baseline runs through the middle of the letters.
  const first = top + Math.max(marginY, (height - lines.length * lineHeight) / 2) + lineHeight / 2;
  const ink = hasBox && element.filled ? '#ffffff' : color;
  lines.forEach((line, i) => {
    drawOutlinedText(ctx, line, x, first + i * lineHeight, ink, size, element.glow !== false);
  });
}

function paintFreeText({ ctx, element, border, color, nowMs }: Stage, text: string, size: number) {
  const { x = 0, y = 0, createdAt, textAnimation } = element;
  ctx.textAlign = 'left';
  // Runs from 0 to 1 after creation, by the wall clock and not by `nowMs`. Without a creation time
  // the text counts as fully arrived.
  const age = createdAt == null ? 1 : clamp((Date.now() - createdAt) / APPEAR_ANIMATION_MS, 0, 1);
  // Starts 28 to the left and ends in its place.
  if (textAnimation === 'slide') ctx.translate((age - 1) * 28, 0);
  if (textAnimation === 'fade') ctx.globalAlpha *= age;
  if (textAnimation === 'pulse') {
    const scale = 1 + 0.04 * Math.sin(nowMs / 180);
    // Moves the origin to the text's point, so that it swells around that point and not around the
    // corner of the canvas.
    ctx.translate(x, y);
    ctx.scale(scale, scale);
    ctx.translate(-x, -y);
  }
  if (element.textBox !== false) {
    // The box is 1.42 times the font size high and centred on y, which fits the middle baseline.
    const margin = Math.max(10, 0.34 * size);
    ctx.beginPath();
    ctx.roundRect(
      x - margin,
      y - 0.71 * size,
      ctx.measureText(text).width + 2 * margin,
      1.42 * size,
      Math.min(10, 0.355 * size),
    );
    ctx.fillStyle = 'rgba(0,0,0,0.72)';
    ctx.fill();
    // The border sets a lower alpha, which must not reach the letters drawn next.
    apart(ctx, () => strokeBox(ctx, color, ctx.globalAlpha * 0.78 * border));
  }
  drawOutlinedText(ctx, text, x, y, color, size, element.glow !== false);
}

/**
 * Strokes the path that the caller has just traced, and leaves the alpha changed.
 */
function strokeBox(ctx: Canvas2d, color: string, alpha: number) {
  ctx.globalAlpha = alpha;
  ctx.strokeStyle = color;
  ctx.lineWidth = 1.75;
  ctx.stroke();
}

export const TEXT_PAINTERS = {
  text: paintText,
  /** The name of a player, which moves with him. */
  'bound-label': paintText,
} satisfies Painters;

/** The fonts of every text in a picture. */
const FONTS = 'system-ui,Segoe UI,sans-serif';
const ARABIC = /[\u0600-\u06FF]/;

export interface PictureOptions {
  /** Canvas pixels for each measure: words on paper need more than one. */
  pixelRatio?: number;
  /** How large each measure reaches the eye, in pixels of the screen or of the page: marks keep a least size there. */
  zoom?: number;
}

export interface TextStyle {
  color: string;
  /** Pixels. */
  size: number;
  bold?: boolean;
  align?: CanvasTextAlign;
  baseline?: CanvasTextBaseline;
  /** Keeps lines away from the letters. */
  halo?: string;
}

export function newCanvas(width: number, height: number, pixelRatio = 1) {
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(width * pixelRatio);
  canvas.height = Math.round(height * pixelRatio);
  const context = canvas.getContext('2d');
  context?.scale(pixelRatio, pixelRatio);
  return { canvas, context };
}

/** A picture as a PNG data URL; the empty text where the browser has no canvas to draw on. */
export function drawPicture(
  width: number,
  height: number,
  draw: (context: CanvasRenderingContext2D) => void,
  { pixelRatio }: PictureOptions = {},
): string {
  const { canvas, context } = newCanvas(width, height, pixelRatio);
  if (!context) return '';
  draw(context);
  return canvas.toDataURL('image/png');
}

export function fillDisc(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  radius: number,
  fill: string | CanvasGradient,
  outline?: { color: string; width: number },
) {
  context.beginPath();
  context.arc(x, y, radius, 0, 2 * Math.PI);
  context.fillStyle = fill;
  context.fill();
  if (!outline) return;
  context.strokeStyle = outline.color;
  context.lineWidth = outline.width;
  context.stroke();
}

export function strokeLine(
  context: CanvasRenderingContext2D,
  fromX: number,
  fromY: number,
  toX: number,
  toY: number,
) {
  context.beginPath();
  context.moveTo(fromX, fromY);
  context.lineTo(toX, toY);
  context.stroke();
}

export function writeText(
  context: CanvasRenderingContext2D,
  text: string,
  x: number,
  y: number,
  { color, size, bold = false, align = 'center', baseline = 'middle', halo }: TextStyle,
) {
  // Without it the signs and numbers of an Arabic text change places.
  context.direction = ARABIC.test(text) ? 'rtl' : 'ltr';
  context.font = `${bold ? 'bold ' : ''}${size}px ${FONTS}`;
  context.textAlign = align;
  context.textBaseline = baseline;
  if (halo) {
    context.strokeStyle = halo;
    context.lineWidth = 3;
    context.lineJoin = 'round';
    context.strokeText(text, x, y);
  }
  context.fillStyle = color;
  context.fillText(text, x, y);
}

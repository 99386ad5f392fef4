const MARK_ADDRESS = '/brand/brellik-mark.png?v=8';

let mark: Promise<ImageBitmap | null> | null = null;

/** The mark that films carry; null where it cannot be loaded, and then they are made without it. Also for workers. */
export function getBrellikMark(): Promise<ImageBitmap | null> {
  mark ??= loadMark().catch((error) => {
    console.warn('the brand mark cannot be loaded', error);
    return null;
  });
  return mark;
}

async function loadMark(): Promise<ImageBitmap> {
  const response = await fetch(new URL(MARK_ADDRESS, location.origin));
  if (!response.ok) throw new Error(`${response.status} ${response.statusText}`);
  return createImageBitmap(await response.blob());
}

const ALPHA = 0.78;
const WIDEST = 72;

/** Puts the mark into the lower right corner, on a dark ground that keeps it readable. */
export function stampBrellikOnCanvas(
  ctx: CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D,
  width: number,
  height: number,
  image: ImageBitmap | null,
) {
  if (!image?.width) return;
  const pad = Math.max(12, Math.round(Math.min(width, height) * 0.022));
  const w = Math.min(WIDEST, Math.round(width * 0.065));
  const h = Math.round((image.height * w) / image.width);
  const [x, y] = [width - pad - w, height - pad - h];
  const inset = Math.max(4, Math.round(h * 0.18));
  ctx.save();
  ctx.globalAlpha = ALPHA;
  ctx.beginPath();
  const radius = Math.max(5, Math.round(h * 0.22));
  ctx.roundRect(x - inset, y - inset, w + 2 * inset, h + 2 * inset, radius);
  ctx.fillStyle = 'rgba(8, 12, 18, 0.42)';
  ctx.fill();
  ctx.strokeStyle = 'rgba(255, 255, 255, 0.14)';
  ctx.lineWidth = Math.max(1, Math.round(h * 0.04));
  ctx.stroke();
  ctx.drawImage(image, x, y, w, h);
  ctx.restore();
}

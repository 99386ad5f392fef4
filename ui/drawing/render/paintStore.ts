/** Pictures that cost time to make, and serve for many frames. */
export interface PaintStore {
  /** The picture of a `data:image/` address; nothing while it is decoded, and if it is none. */
  image: (address: string) => ImageBitmap | null;
  /** Waits for pictures: for films, whose first frame is never drawn again. */
  load: (addresses: readonly string[]) => Promise<unknown>;
  /** The canvas of this name, painted anew only when its key or its size has changed. */
  canvas: (name: string, key: string, width: number, height: number, paint: PaintCanvas) => OffscreenCanvas;
}

type PaintCanvas = (ctx: OffscreenCanvasRenderingContext2D) => void;

const MOST_CANVASES = 48;

/** `onImage` is called when a picture has come: then it is time to draw again. */
export function createPaintStore(onImage: () => void): PaintStore {
  const images = new Map<string, ImageBitmap | null>();
  const canvases = new Map<string, { key: string; canvas: OffscreenCanvas }>();

  async function load(address: string) {
    images.set(address, null);
    // Without one it stays so: the address holds the whole picture, and another try would end the same way.
    const image = await decodeImage(address).catch(() => null);
    if (!image) return;
    images.set(address, image);
    onImage();
  }

  return {
    image: (address) => {
      if (!images.has(address)) void load(address);
      return images.get(address) ?? null;
    },
    load: (addresses) => Promise.all(addresses.map(load)),
    canvas: (name, key, width, height, paint) => {
      const known = canvases.get(name);
      const isSameSize = known?.canvas.width === width && known.canvas.height === height;
      // The one that was used last stands last.
      canvases.delete(name);
      const canvas = isSameSize ? known.canvas : new OffscreenCanvas(width, height);
      canvases.set(name, { key, canvas });
      if (canvases.size > MOST_CANVASES) canvases.delete(canvases.keys().next().value!);
      if (isSameSize && known.key === key) return canvas;
      const ctx = canvas.getContext('2d')!;
      ctx.reset();
      paint(ctx);
      return canvas;
    },
  };
}

const IMAGE_ADDRESS = /^data:(image\/[\w.+-]+);base64,/;

/** Only what the drawing itself holds: another address would be fetched from elsewhere, and could lock the canvas. */
async function decodeImage(address: string): Promise<ImageBitmap> {
  const [head, type] = IMAGE_ADDRESS.exec(address) ?? [];
  if (!head) throw new Error('No picture in this address');
  const bytes = Uint8Array.from(atob(address.slice(head.length)), (letter) => letter.charCodeAt(0));
  return createImageBitmap(new Blob([bytes], { type }));
}

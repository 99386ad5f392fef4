const LONGEST_SIDE = 256;

/**
 * A picture for a button, as a data URL: boards are stored and sent whole with every change. Fails for what the browser
 * can't show.
 */
export async function smallPicture(file: File): Promise<string> {
  const address = URL.createObjectURL(file);
  try {
    const image = new Image();
    image.src = address;
    await image.decode();
    // Drawings without a size of their own get the whole room.
    const width = image.naturalWidth || LONGEST_SIDE;
    const height = image.naturalHeight || LONGEST_SIDE;
    const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height));
    const canvas = document.createElement('canvas');
    canvas.width = Math.max(1, Math.round(width * scale));
    canvas.height = Math.max(1, Math.round(height * scale));
    canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height);
    return canvas.toDataURL('image/webp', 0.9);
  } finally {
    URL.revokeObjectURL(address);
  }
}

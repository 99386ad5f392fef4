interface ScaledPictureOptions {
  /** In pixels. Smaller pictures keep their size. */
  longestSide: number;
  /** JPEG knows no transparency: there, what shows through turns white. */
  type: 'image/webp' | 'image/jpeg';
  /** 0 to 1. */
  quality: number;
}

/** A picture from a file as a small data URL. Fails for what the browser can't show. */
export async function scaledPicture(
  file: File,
  { longestSide, type, quality }: ScaledPictureOptions,
): Promise<string> {
  const address = URL.createObjectURL(file);
  try {
    const image = new Image();
    image.src = address;
    await image.decode();
    // Drawings without a size of their own get the whole room.
    const width = image.naturalWidth || longestSide;
    const height = image.naturalHeight || longestSide;
    const scale = Math.min(1, longestSide / Math.max(width, height));
    const canvas = document.createElement('canvas');
    canvas.width = Math.max(1, Math.round(width * scale));
    canvas.height = Math.max(1, Math.round(height * scale));
    const context = canvas.getContext('2d');
    if (!context) throw new Error('no canvas to draw on');
    if (type === 'image/jpeg') {
      context.fillStyle = '#fff';
      context.fillRect(0, 0, canvas.width, canvas.height);
    }
    context.drawImage(image, 0, 0, canvas.width, canvas.height);
    return canvas.toDataURL(type, quality);
  } finally {
    URL.revokeObjectURL(address);
  }
}

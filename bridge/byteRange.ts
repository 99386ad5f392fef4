interface ByteRange {
  start: number;
  /** Included, as in the header. */
  end: number;
}

/** The range that a request asks for: null without one, "none" when the file has no such bytes. */
export function byteRange(header: string | undefined, size: number): ByteRange | null | 'none' {
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (!from && !to) return null;
  // Without a start the number counts from the end of the file.
  const start = from ? Number(from) : Math.max(0, size - Number(to));
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1;
  return start <= end ? { start, end } : 'none';
}

/** Where in the body of a recording a picture begins that needs no other before it. */
export interface KeyPlace {
  offset: number;
  timeMs: number;
}

export interface WebmPart {
  /** Where in the body it begins. */
  offset: number;
  bytes: Uint8Array<ArrayBuffer>;
  keys: KeyPlace[];
  /** The time of the latest picture or sound so far. */
  endMs: number;
}

interface Element {
  id: number;
  /** Null where the recorder did not know it yet. */
  size: number | null;
  /** Bytes before the content. */
  head: number;
}

const SEGMENT = 0x18538067;
const INFO = 0x1549a966;
const TRACKS = 0x1654ae6b;
const TRACK = 0xae;
const TRACK_NUMBER = 0xd7;
const TRACK_TYPE = 0x83;
const CLUSTER = 0x1f43b675;
const CLUSTER_TIME = 0xe7;
const BLOCK = 0xa3;
const VIDEO = 1;
/** Players leave blocks of a track alone that is in no list. */
const NO_TRACK = 127;
/** Track, time and flags stand in front of a block's picture. */
const BLOCK_HEAD = 4;

/** Null when the bytes end within it. */
function elementAt(bytes: Uint8Array, at: number): Element | null {
  const idLength = Math.clz32(bytes[at] ?? 0) - 23;
  const sizeAt = at + idLength;
  const first = bytes[sizeAt];
  if (first === undefined) return null;
  const sizeLength = Math.clz32(first) - 23;
  if (sizeAt + sizeLength > bytes.length) return null;
  const mask = 0xff >> sizeLength;
  const rest = bytes.subarray(sizeAt + 1, sizeAt + sizeLength);
  const isUnknown = (first & mask) === mask && rest.every((byte) => byte === 0xff);
  return {
    id: numberFrom(bytes.subarray(at, sizeAt)),
    size: isUnknown ? null : numberFrom([first & mask, ...rest]),
    head: idLength + sizeLength,
  };
}

function numberFrom(bytes: Iterable<number>): number {
  let value = 0;
  for (const byte of bytes) value = value * 256 + byte;
  return value;
}

function* elementsIn(bytes: Uint8Array<ArrayBuffer>) {
  for (let at = 0; at < bytes.length; ) {
    const element = elementAt(bytes, at);
    if (!element) return;
    // The segment goes to the end of the recording: what lies in it follows as its neighbours.
    const end = element.id === SEGMENT ? at + element.head : at + element.head + (element.size ?? 0);
    yield { id: element.id, whole: bytes.subarray(at, end), content: bytes.subarray(at + element.head, end) };
    at = end;
  }
}

/** The number of each track by its kind: the recorder counts them in the order in which they begin to flow. */
function trackNumbers(header: Uint8Array<ArrayBuffer>): Map<number, number> {
  const numbers = new Map<number, number>();
  const tracks = [...elementsIn(header)].find(({ id }) => id === TRACKS);
  for (const track of elementsIn(tracks?.content ?? new Uint8Array())) {
    if (track.id !== TRACK) continue;
    const fields = new Map([...elementsIn(track.content)].map(({ id, content }) => [id, content]));
    numbers.set(numberFrom(fields.get(TRACK_TYPE) ?? []), numberFrom(fields.get(TRACK_NUMBER) ?? []));
  }
  return numbers;
}

/**
 * Reads what a recorder gives, piece by piece. Pieces end anywhere, also within the few bytes that begin an element:
 * these are held back for the next one.
 */
export function createWebmReader() {
  let header: Uint8Array<ArrayBuffer> | null = null;
  let tracks = new Map<number, number>();
  let newNumbers = new Map<number, number>();
  let inHeader = true;
  let rest = new Uint8Array();
  let untouched = 0;
  let offset = 0;
  let shiftMs = 0;
  let clusterMs = 0;
  let openCluster: KeyPlace | null = null;
  let endMs = 0;

  /** Gives the length of the header, or null while it is not all there. */
  function readHeader(bytes: Uint8Array<ArrayBuffer>): number | null {
    let at = 0;
    for (;;) {
      const element = elementAt(bytes, at);
      if (!element) return null;
      if (element.id === CLUSTER) break;
      at += element.head + (element.id === SEGMENT ? 0 : (element.size ?? 0));
      if (at >= bytes.length) return null;
    }
    const own = trackNumbers(bytes.subarray(0, at));
    if (!header) {
      header = bytes.slice(0, at);
      tracks = own;
    }
    newNumbers = new Map([...own].map(([kind, number]) => [number, tracks.get(kind) ?? NO_TRACK]));
    return at;
  }

  function readBlock(block: Uint8Array, keys: KeyPlace[]) {
    const track = newNumbers.get((block[0] ?? 0) & 0x7f) ?? NO_TRACK;
    const relativeMs = new DataView(block.buffer, block.byteOffset).getInt16(1);
    endMs = Math.max(endMs, clusterMs + relativeMs);
    if (openCluster && track === tracks.get(VIDEO)) {
      if ((block[3] ?? 0) & 0x80) keys.push(openCluster);
      openCluster = null;
    }
    block[0] = 0x80 | track;
  }

  return {
    /** Null until it has arrived. */
    header: () => header,

    push(piece: Uint8Array<ArrayBuffer>): WebmPart {
      const bytes = joined([rest, piece]);
      const startsAt = offset;
      const kept: Uint8Array<ArrayBuffer>[] = [];
      const keys: KeyPlace[] = [];
      const keep = (part: Uint8Array<ArrayBuffer>) => {
        kept.push(part);
        offset += part.length;
      };
      let at = 0;
      if (inHeader) {
        const length = readHeader(bytes);
        inHeader = length === null;
        at = length ?? 0;
      }
      while (!inHeader && at < bytes.length) {
        if (untouched > 0) {
          const part = bytes.subarray(at, at + untouched);
          keep(part);
          untouched -= part.length;
          at += part.length;
          continue;
        }
        const element = elementAt(bytes, at);
        if (!element) break;
        const { id, head, size } = element;
        const contentAt = at + head;
        const needed = id === CLUSTER_TIME ? (size ?? 0) : id === BLOCK ? BLOCK_HEAD : 0;
        if (contentAt + needed > bytes.length) break;
        if (id === CLUSTER_TIME) {
          clusterMs = shiftMs + numberFrom(bytes.subarray(contentAt, contentAt + needed));
          if (openCluster) openCluster.timeMs = clusterMs;
          keep(numberElement(CLUSTER_TIME, clusterMs));
          at = contentAt + needed;
          continue;
        }
        if (id === CLUSTER) openCluster = { offset, timeMs: 0 };
        if (id === BLOCK) readBlock(bytes.subarray(contentAt, contentAt + BLOCK_HEAD), keys);
        keep(bytes.subarray(at, contentAt));
        untouched = id === CLUSTER ? 0 : (size ?? 0);
        at = contentAt;
      }
      rest = bytes.slice(at);
      return { offset: startsAt, bytes: joined(kept), keys, endMs };
    },

    /** What follows comes from a new recorder, which counts from 0 again. */
    nextCamera(startMs: number) {
      shiftMs = startMs;
      inHeader = true;
      rest = new Uint8Array();
      untouched = 0;
      openCluster = null;
    },
  };
}

function joined(parts: readonly Uint8Array[]): Uint8Array<ArrayBuffer> {
  const whole = new Uint8Array(parts.reduce((length, part) => length + part.length, 0));
  let at = 0;
  for (const part of parts) {
    whole.set(part, at);
    at += part.length;
  }
  return whole;
}

const CUES = 0x1c53bb6b;
const CUE = 0xbb;
const CUE_TIME = 0xb3;
const CUE_PLACE = 0xb7;
const CUE_TRACK = 0xf7;
const CUE_CLUSTER = 0xf1;
const DURATION = 0x4489;

const eightBytes = (write: (view: DataView) => void) => {
  const bytes = new Uint8Array(8);
  write(new DataView(bytes.buffer));
  return bytes;
};

function element(id: number, ...content: Uint8Array[]): Uint8Array<ArrayBuffer> {
  const body = joined(content);
  const size = eightBytes((view) => view.setBigUint64(0, BigInt(body.length)));
  size[0] = 1;
  const idBytes = eightBytes((view) => view.setUint32(4, id));
  return joined([idBytes.subarray(idBytes.findIndex((byte) => byte !== 0)), size, body]);
}

/** Always of the same length, whatever the number. */
const numberElement = (id: number, value: number) =>
  element(
    id,
    eightBytes((view) => view.setBigUint64(0, BigInt(Math.round(value)))),
  );

/**
 * The recorder gives neither length nor index: a browser then needs seconds to find the end of a long recording, and for
 * each jump. This header has both, and the body follows it as it is.
 */
export function indexedHeader(
  header: Uint8Array<ArrayBuffer>,
  { endMs, keys }: Pick<WebmPart, 'endMs' | 'keys'>,
): Uint8Array<ArrayBuffer> {
  const parts = [...elementsIn(header)];
  const track = trackNumbers(header).get(VIDEO) ?? 1;
  const segmentAt = parts.findIndex(({ id }) => id === SEGMENT) + 1;
  const described = parts.slice(segmentAt).map(({ id, whole, content }) =>
    id === INFO
      ? element(
          INFO,
          content,
          element(
            DURATION,
            eightBytes((view) => view.setFloat64(0, endMs)),
          ),
        )
      : whole,
  );
  const cuesFrom = (bodyAt: number) =>
    element(
      CUES,
      ...keys.map(({ offset, timeMs }) =>
        element(
          CUE,
          numberElement(CUE_TIME, timeMs),
          element(CUE_PLACE, numberElement(CUE_TRACK, track), numberElement(CUE_CLUSTER, bodyAt + offset)),
        ),
      ),
    );
  // Places count from the start of the segment's content, and the index lies in it too.
  const bodyAt = joined(described).length + cuesFrom(0).length;
  return joined([...parts.slice(0, segmentAt).map(({ whole }) => whole), ...described, cuesFrom(bodyAt)]);
}

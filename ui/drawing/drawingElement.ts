export interface Point {
  x: number;
  y: number;
}

/** One corner, player or sample of an element; `t` is the second of the video at which a followed player stood there. */
export interface ElementPoint extends Point {
  t?: number;
}

export type LineStyle = 'solid' | 'dashed' | 'dotted' | 'block';
export type TextAlign = 'left' | 'center' | 'right';
type TextAnimation = 'none' | 'slide' | 'fade' | 'pulse';

/**
 * One drawn thing. Positions and lengths are pixels of the drawing canvas (1920 x 1080), y downwards; angles are
 * degrees, and turn clockwise. This is the stored form, which older versions and files of other people also wrote: any
 * field may be missing, tools may be unknown, and fields that are not listed here are kept and saved again.
 */
export interface DrawingElement {
  /** "el-" and the milliseconds of its creation; copies add "-" and their number. */
  id: string;
  tool: string;

  /** Where it starts, stands or has its corner, by tool. Markers and rings of players stand at the feet. */
  x?: number;
  y?: number;
  endX?: number;
  endY?: number;
  /** Where the user bent an arrow to: both or neither. */
  bendX?: number;
  bendY?: number;
  /** Negative ones reach to the left and upwards. A light beam keeps its height here, negated. */
  width?: number;
  height?: number;
  radius?: number;
  ringScale?: number;
  points?: ElementPoint[];
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
  tilt?: number;
  is3d?: boolean;

  /** Colours are "#" and six hexadecimal digits. Border and fill take `color` where they are missing. */
  color?: string;
  borderColor?: string;
  fillColor?: string;
  opacity?: number;
  fillOpacity?: number;
  borderOpacity?: number;
  strokeWidth?: number;
  /** What a missing value means differs from tool to tool. */
  filled?: boolean;
  lineStyle?: LineStyle;
  glow?: boolean;
  /** Only `false` stops the animation. */
  pulse?: boolean;

  /** Seconds of the video, on the grid of `snapToFrame`. */
  startTime?: number;
  endTime?: number;
  /** How long it sketches itself in, and playback waits for it. */
  revealPauseSec?: number;
  /** Milliseconds of the wall clock: since then it fades in. */
  createdAt?: number;
  /** 0 to 1: how far it has sketched itself in. Set on the copy that is drawn, and never stored. */
  __reveal?: number;

  /** The element with whose player it moves; its own id where it has a track of its own. */
  boundTrackId?: string;
  offsetX?: number;
  offsetY?: number;
  /** It was placed at the feet of a player who was found in the picture. */
  feetAnchored?: boolean;
  follow?: FollowMap;

  text?: string;
  fontSize?: number;
  /** On unless `false`, as is `textBox`. */
  fontBold?: boolean;
  fontItalic?: boolean;
  fontFamily?: string;
  textAlign?: TextAlign;
  textBox?: boolean;
  textAnimation?: TextAnimation;

  /** Arrows and player links: metres are written beside them. */
  showMeters?: boolean;
  /** Player links: "area" closes them around what lies between. */
  formationMode?: 'area' | 'open';
  linkWidth?: number;

  /** Light beams. */
  intensity?: number;
  softEdges?: boolean;
  spotlightDim?: boolean;
  /** How far a player looks around, in degrees. */
  fov?: number;
  /** How much a magnifier enlarges. */
  zoom?: number;
  /** The picture of a moved player, as a `data:image/` address. */
  spriteDataUrl?: string;
  spriteW?: number;
  spriteH?: number;
  trackingSeconds?: number;
  /** Seconds in which a travelling spotlight runs along its path. */
  duration?: number;

  tactical?: TacticalInfo;
}

/** By anchor: "start", "end", "center", or "node-" and the number of a point. */
export type FollowMap = Record<string, FollowAnchor>;

export interface FollowAnchor {
  seed: Point & { t: number };
  track?: FollowTrack;
}

/** Where an anchor is from `startT` to `endT`, in seconds of the video; its first point is its place at `startT`. */
export interface FollowTrack {
  startT: number;
  endT: number;
  points: FollowPoint[];
  /** Since then the player was not seen. */
  lostAt?: number;
}

export interface FollowPoint extends Point {
  t: number;
  /** How sure the place is, where that is below 0.99. */
  c?: number;
}

export type TacticalKind =
  'player' | 'ball' | 'movement' | 'direction' | 'pass-lane' | 'press-line' | 'def-line' | 'zone' | 'space';

/** What an element of the tactics layer stands for, and the tokens to which it is tied. */
export interface TacticalInfo {
  kind: TacticalKind;
  playerId?: string;
  number?: number;
  name?: string;
  teamId?: 'home' | 'away';
  startId?: string;
  endId?: string;
  /** For each point of a chain the token on which it sits. */
  nodeIds?: (string | null)[];
  /** The player who runs has the ball. */
  withBall?: boolean;
  showDistance?: boolean;
  label?: string;
}

/*
 * Builds the flat list of sample drawings that a page can show, each with a caption and a complete
 * element. A few shared shapes are combined into looks for each drawing kind, and because the
 * table is a Record over DrawingKind, a kind without an entry does not compile. The last
 * expression unfolds the table in its written order and fills in the id, the tool and default
 * styling. Position in that order decides both the id and the default colour.
 */
import type { DrawingElement, Point } from '../drawing/drawingElement';
import type { DrawingKind } from '../drawing/kinds';

/**
 * Lets points be written as short [x, y] tuples and turns them into the objects that elements
 * hold.
 */
const pairs = (...numbers: [number, number][]): Point[] => numbers.map(([x, y]) => ({ x, y }));
/**
 * Sixty points from x = 180 to x = 475, with y swinging between 140 and 240. The angle ends at 59
 * / 8, about 7.4 radians, so the curve shows a little more than one full period.
 */
const wave = Array.from({ length: 60 }, (_, i) => ({ x: 180 + i * 5, y: 190 + 50 * Math.sin(i / 8) }));
/**
 * Four corners in order around the shape; another order would make its edges cross.
 */
const corners = pairs([190, 130], [470, 130], [520, 260], [140, 280]);
/**
 * The same spots as the feet of three figures that paintPitch draws, so linked marks meet players.
 * A change there has to be repeated here.
 */
const players = pairs([150, 250], [320, 130], [490, 240]);
const line = pairs([140, 200], [250, 220], [340, 215], [520, 190]);
/**
 * Runs from lower left to upper right. Kinds that need another direction spread it first and then
 * override single ends.
 */
const way = { x: 160, y: 250, endX: 500, endY: 130 };
/**
 * Covers x 220 to 420 and y 90 to 270, around the figure standing at (320, 200).
 */
const box = { x: 220, y: 90, width: 200, height: 180 };
/**
 * The feet of that middle figure.
 */
const spot = { x: 320, y: 200 };

/**
 * Partial, because a look states only what sets it apart; the required fields are added when the
 * list is built.
 */
type Fields = Partial<DrawingElement>;

/** Of each kind one or several, on a part of the picture that is 640 x 360 pixels. */
const SAMPLES: Readonly<Record<DrawingKind, Fields | readonly [Fields, note?: string][]>> = {
  spotlight: [
    [{ x: 320, y: 280, radius: 34, color: '#ffffff', opacity: 0.45 }],
    [{ x: 320, y: 280, radius: 34, color: '#eab308', opacity: 0.85, spotlightDim: true }, 'dimmed'],
    [box, 'of an older file'],
  ],
  circle: { ...spot, radius: 52, color: '#f97316' },
  'highlight-player': { ...spot, radius: 48 },
  arrow: [
    [{ ...way, color: '#ffffff', showMeters: true }, 'with metres'],
    [{ ...way, color: '#eab308', lineStyle: 'dashed' }, 'dashed'],
    [{ ...way, color: '#ef4444', bendX: 250, bendY: 60, showMeters: true }, 'bent'],
  ],
  'arrow-curved': { ...way, showMeters: true },
  'lob-arrow': { ...way, x: 500, endX: 140, endY: 230, showMeters: true },
  'arrow-zigzag': way,
  'arrow-return': way,
  'double-arrow': way,
  'block-line': way,
  line: { ...way, glow: true },
  'arrow-filled': way,
  'arrow-animated': way,
  'arrow-3d': way,
  dribble: { points: wave },
  pen: { points: wave },
  curve: { points: wave },
  highlighter: { points: wave },
  'motion-path': { points: wave },
  'connect-nodes': [
    [{ points: players, formationMode: 'open', showMeters: true, color: '#8b5cf6', linkWidth: 4.5 }, 'open'],
    [{ points: players, formationMode: 'area', showMeters: true, color: '#3b82f6' }, 'closed'],
  ],
  'formation-area': { points: corners, color: '#14b8a6' },
  area: { points: corners, color: '#f97316' },
  'field-map': { points: wave },
  magnifier: { ...spot, radius: 90, zoom: 2, color: '#ffffff' },
  'vision-cone': { x: 150, y: 200, endX: 420, endY: 180, color: '#3b82f6' },
  'move-player': { x: 180, y: 260, endX: 470, endY: 200, color: '#0ea5e9' },
  text: [
    [{ x: 170, y: 150, width: 300, height: 60, text: 'Start wider', color: '#ffffff' }],
    [
      { x: 170, y: 130, width: 300, height: 100, text: 'ابدأ من العرض، 9.8 م (يمين)', color: '#eab308' },
      'Arabic',
    ],
    [{ x: 180, y: 180, text: 'Without a box', textBox: false, color: '#22c55e' }, 'free'],
  ],
  'bound-label': { x: 180, y: 180, text: 'Omar' },
  rect: { ...box, color: '#3b82f6' },
  square: { ...box, filled: true },
  triangle: { ...box, filled: true },
  'triangle-filled': { ...box, filled: true },
  pentagon: { ...box, filled: true },
  zone: box,
  measure: way,
  angle: { ...way, x: 260 },
  'player-marker': { ...spot, text: '10' },
  'x-marker': spot,
  'o-marker': spot,
  starburst: spot,
  'timer-marker': { ...spot, text: '12:30' },
  'freeze-marker': { ...spot, text: 'Freeze' },
  'tracked-player': { points: corners.map((point, t) => ({ ...point, t })), text: '7' },
  'auto-track': { points: corners.map((point, t) => ({ ...point, t })), startTime: 0, endTime: 3 },
  'track-box': box,
  'player-track': box,
  'spotlight-track': { points: corners },
  'blur-zone': box,
  eraser: { points: wave },
  'tac-player': [
    [{ ...spot, tactical: { kind: 'player', number: 10, name: 'Omar El Mansour' } }],
    [
      { ...spot, color: '#ffffff', tactical: { kind: 'player', number: 0, name: 'محمد المنصور' } },
      'in white, Arabic',
    ],
  ],
  'tac-ball': spot,
  'tac-move': [
    [{ ...way, tactical: { kind: 'movement' } }],
    [{ ...way, tactical: { kind: 'movement', withBall: true } }, 'with the ball'],
  ],
  'tac-direction': { ...way, color: '#eab308', tactical: { kind: 'direction' } },
  'tac-pass': { ...way, color: '#0ea5e9', tactical: { kind: 'pass-lane', startId: 'a', endId: 'b' } },
  'tac-press': { points: line, color: '#f97316', tactical: { kind: 'press-line' } },
  'tac-defline': [
    [
      {
        points: line,
        color: '#eab308',
        tactical: { kind: 'def-line', nodeIds: ['a', 'b', 'c', 'd'], label: 'خط الدفاع' },
      },
      'tied, Arabic',
    ],
  ],
  'tac-zone': { points: corners, color: '#3b82f6', tactical: { kind: 'zone' } },
  'tac-space': { points: corners, color: '#22c55e', tactical: { kind: 'space', label: 'المساحة 14' } },
  'player-beam': { x: 320, y: 280, radius: 34, height: -240 },
};

export interface DrawingSample {
  name: string;
  /**
   * Ready to be drawn: the look's own fields laid over the defaults.
   */
  element: DrawingElement;
}

/**
 * Default colours, handed out in turn and used only where a look has none of its own.
 */
const INKS = ['#22c55e', '#eab308', '#ef4444', '#3b82f6', '#ffffff', '#ec4899'];

/**
 * A single look is wrapped to resemble a list of one without a note, so both forms take the same
 * path. The index runs over the flattened list: 'arrow-curved' comes ninth, so i = 8, its id is
 * "el-8" and its colour INKS[8 % 6], '#ef4444'. Inserting a look therefore shifts the ids and
 * default colours of all later ones. The fields are spread last so that they win over the
 * defaults.
 */
export const drawingSamples: DrawingSample[] = Object.entries(SAMPLES)
  .flatMap(([tool, looks]) =>
    (Array.isArray(looks) ? looks : [[looks]]).map(([fields, note]) => ({ tool, fields, note })),
  )
  .map(({ tool, fields, note }, i) => ({
    name: note ? `${tool}, ${note}` : tool,
    element: {
      id: `el-${i}`,
      tool,
      color: INKS[i % INKS.length],
      strokeWidth: 5,
      pulse: false,
      ...fields,
    },
  }));

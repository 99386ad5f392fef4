import type { Language } from '../core/data/records';
import type { TextKey } from '../core/texts/lang';
import type { TacticalKind } from './drawingElement';
import type { DrawingToolStyle } from './toolStyles';

/** What is true of every drawing of one kind. Most kinds need a few of these only. */
interface KindFacts {
  /** A shared text, or names of its own. Without any it is called a drawing. */
  name?: TextKey | Readonly<Record<Language, string>>;
  /** Where users find its tool. Kinds without one come from older versions: they show, and can be changed. */
  pickedIn?: 'toolbar' | 'arrows' | 'tactics' | 'measuring';
  /** How its tool draws until the user changes that, where it differs from other tools. */
  style?: Partial<DrawingToolStyle>;
  /** A colour that is chosen for one of these holds for all. */
  sharesArrowStyle?: true;
  /** How long it sketches itself in. */
  revealMs?: number | { start: number; eachPoint: number };
  /** It follows one player as a whole, or each of its points a player of its own. All others do so with their two ends. */
  follows?: 'player' | 'players';
  /** The players stand on it, not behind it. */
  liesOnGrass?: true;
  /** An arrow between two points, which the user can bend. */
  canBend?: true;
  /**
   * Who gives its line the style that the user chose. "styled": it is set before the painter draws, and so is the glow.
   * "dashed": the same, but the painter has dashes of its own. "painted": the painter does it.
   */
  line?: 'styled' | 'dashed' | 'painted';
  /** What users may do with its inside: fill it or not, only colour it, or neither. "parts" are heads of arrows and the like. */
  inside?: 'fillable' | 'filled' | 'fixed' | 'parts';
  /** Its lines are as wide as suits its size. */
  hasFixedWidth?: true;
  /** On the tactics layer: what it stands for, and whether others can be tied to it, or it to them. */
  tactical?: { kind: TacticalKind; form: 'token' | 'line' | 'chain' | 'area' };
}

interface NamedKind extends KindFacts {
  name: NonNullable<KindFacts['name']>;
}
interface OlderKind extends KindFacts {
  pickedIn?: undefined;
}
/** Who can be picked has a name. */
type Kind = NamedKind | OlderKind;

const STROKE = { revealMs: { start: 560, eachPoint: 32 } } satisfies Kind;
const AREA = { revealMs: { start: 600, eachPoint: 320 }, inside: 'filled' } satisfies Kind;
const SHAPE = { revealMs: 1100, line: 'styled', inside: 'fillable' } satisfies Kind;
const LINE = { revealMs: 1180, line: 'styled' } satisfies Kind;
const BENT = { ...LINE, canBend: true, inside: 'parts' } satisfies Kind;
const ARROW = { ...BENT, name: 'arrow', sharesArrowStyle: true } satisfies Kind;

/**
 * Every kind of drawing, by the `tool` of its elements. Types ask for the rest: its painter, its sample in the gallery, and where
 * it has a tool, what the pointer makes with that and how it is offered.
 */
export const KINDS = {
  spotlight: {
    name: 'glintSpot',
    pickedIn: 'toolbar',
    style: { color: '#eab308', strokeWidth: 5, opacity: 0.85 },
    revealMs: 1280,
    follows: 'player',
  },
  'highlight-player': {
    name: 'glintHighlightPlayer',
    pickedIn: 'toolbar',
    style: { color: '#22c55e', strokeWidth: 6 },
    revealMs: 1050,
    follows: 'player',
    liesOnGrass: true,
  },
  'move-player': {
    name: 'glintMovePlayer',
    pickedIn: 'toolbar',
    style: { color: '#0ea5e9', strokeWidth: 6, opacity: 0.95 },
    revealMs: 1180,
  },
  'connect-nodes': {
    name: 'glintPlayerFormation',
    pickedIn: 'toolbar',
    style: { color: '#8b5cf6', strokeWidth: 4 },
    revealMs: { start: 650, eachPoint: 480 },
    follows: 'players',
    liesOnGrass: true,
    line: 'painted',
    inside: 'fillable',
  },
  'formation-area': {
    ...AREA,
    name: 'glintFArea',
    pickedIn: 'toolbar',
    style: { color: '#14b8a6', strokeWidth: 4, opacity: 0.55 },
    follows: 'players',
  },
  area: {
    ...AREA,
    name: 'glintArea',
    pickedIn: 'toolbar',
    style: { color: '#f97316', strokeWidth: 4, opacity: 0.6 },
  },
  arrow: { ...ARROW, pickedIn: 'toolbar' },
  magnifier: {
    name: 'glintZoom',
    pickedIn: 'toolbar',
    style: { color: '#ffffff', strokeWidth: 4, glow: false },
    follows: 'player',
  },
  'vision-cone': {
    name: 'glintVision',
    pickedIn: 'toolbar',
    style: { color: '#3b82f6', strokeWidth: 3, opacity: 0.45 },
    revealMs: 1180,
    follows: 'player',
    line: 'painted',
  },
  text: {
    name: 'glintText',
    pickedIn: 'toolbar',
    style: { color: '#ffffff', strokeWidth: 3, glow: false },
    inside: 'fillable',
    hasFixedWidth: true,
  },
  pen: {
    ...STROKE,
    name: 'glintPen',
    pickedIn: 'toolbar',
    style: { color: '#ec4899', strokeWidth: 5 },
    line: 'styled',
  },
  circle: {
    ...SHAPE,
    name: 'glintRing',
    pickedIn: 'toolbar',
    style: { color: '#22c55e', strokeWidth: 6, filled: false },
    revealMs: 1050,
    follows: 'player',
    liesOnGrass: true,
  },
  rect: {
    ...SHAPE,
    name: 'glintBox',
    pickedIn: 'toolbar',
    style: { color: '#3b82f6', strokeWidth: 6, filled: false },
    follows: 'player',
  },

  'arrow-curved': { ...ARROW, pickedIn: 'arrows' },
  'lob-arrow': { ...ARROW, pickedIn: 'arrows', line: 'dashed' },
  'arrow-zigzag': { ...ARROW, pickedIn: 'arrows' },
  'arrow-return': { ...ARROW, pickedIn: 'arrows' },
  'double-arrow': { ...ARROW, pickedIn: 'arrows' },
  line: { ...LINE, name: 'glintLine', pickedIn: 'arrows', sharesArrowStyle: true },
  'block-line': { ...LINE, name: 'arrow', pickedIn: 'arrows', sharesArrowStyle: true },
  dribble: { ...STROKE, name: 'arrow', pickedIn: 'arrows', sharesArrowStyle: true, inside: 'parts' },

  measure: {
    name: { en: 'Distance', ar: 'المسافة' },
    pickedIn: 'measuring',
    sharesArrowStyle: true,
    revealMs: 1180,
    line: 'dashed',
    inside: 'parts',
  },
  angle: { name: { en: 'Angle', ar: 'الزاوية' }, pickedIn: 'measuring', line: 'styled' },

  'tac-player': {
    name: { en: 'Player', ar: 'لاعب' },
    pickedIn: 'tactics',
    follows: 'player',
    liesOnGrass: true,
    hasFixedWidth: true,
    tactical: { kind: 'player', form: 'token' },
  },
  'tac-ball': {
    name: { en: 'Ball', ar: 'الكرة' },
    pickedIn: 'tactics',
    follows: 'player',
    hasFixedWidth: true,
    tactical: { kind: 'ball', form: 'token' },
  },
  'tac-move': {
    name: { en: 'Movement', ar: 'حركة' },
    pickedIn: 'tactics',
    style: { color: '#ffffff', strokeWidth: 6, glow: false },
    tactical: { kind: 'movement', form: 'line' },
  },
  'tac-direction': {
    name: { en: 'Direction', ar: 'اتجاه' },
    pickedIn: 'tactics',
    style: { color: '#eab308', strokeWidth: 6 },
    tactical: { kind: 'direction', form: 'line' },
  },
  'tac-pass': {
    name: { en: 'Passing lane', ar: 'خط تمرير' },
    pickedIn: 'tactics',
    style: { color: '#0ea5e9', strokeWidth: 5, glow: false },
    tactical: { kind: 'pass-lane', form: 'line' },
  },
  'tac-press': {
    name: { en: 'Pressing line', ar: 'خط ضغط' },
    pickedIn: 'tactics',
    style: { color: '#ef4444', strokeWidth: 5, glow: false },
    follows: 'players',
    liesOnGrass: true,
    tactical: { kind: 'press-line', form: 'chain' },
  },
  'tac-defline': {
    name: { en: 'Defensive line', ar: 'خط دفاع' },
    pickedIn: 'tactics',
    style: { color: '#eab308', strokeWidth: 5, glow: false },
    follows: 'players',
    liesOnGrass: true,
    tactical: { kind: 'def-line', form: 'chain' },
  },
  'tac-zone': {
    name: { en: 'Zone', ar: 'منطقة' },
    pickedIn: 'tactics',
    style: { color: '#3b82f6', strokeWidth: 4, glow: false },
    follows: 'players',
    tactical: { kind: 'zone', form: 'area' },
  },
  'tac-space': {
    name: { en: 'Space', ar: 'مساحة' },
    pickedIn: 'tactics',
    style: { color: '#22c55e', strokeWidth: 4, glow: false },
    follows: 'players',
    tactical: { kind: 'space', form: 'area' },
  },

  // Only in drawings of older versions.
  'arrow-filled': ARROW,
  'arrow-animated': { ...BENT, line: 'dashed' },
  'arrow-3d': { revealMs: 1180 },
  curve: { ...STROKE, line: 'styled' },
  highlighter: { ...STROKE, line: 'styled' },
  'motion-path': { ...STROKE, inside: 'parts' },
  eraser: {},
  'field-map': { inside: 'parts' },
  square: { ...SHAPE, follows: 'player' },
  triangle: { ...SHAPE, follows: 'player' },
  pentagon: { ...SHAPE, follows: 'player' },
  zone: SHAPE,
  'triangle-filled': { inside: 'fillable', follows: 'player' },
  'bound-label': { inside: 'fixed', follows: 'player', hasFixedWidth: true },
  'player-beam': { revealMs: 1280, follows: 'player' },
  'player-marker': {
    style: { color: '#a3e635', strokeWidth: 5 },
    revealMs: 1050,
    follows: 'player',
    hasFixedWidth: true,
  },
  'x-marker': { follows: 'player' },
  'o-marker': { revealMs: 1050, follows: 'player' },
  starburst: { inside: 'parts', follows: 'player' },
  'timer-marker': { hasFixedWidth: true },
  'freeze-marker': { hasFixedWidth: true },
  'blur-zone': { hasFixedWidth: true },
  'tracked-player': { follows: 'player' },
  'auto-track': {},
  'player-track': {},
  'spotlight-track': { follows: 'player' },
  'track-box': {},
} satisfies Record<string, Kind>;

export type DrawingKind = keyof typeof KINDS;

type SomeFacts = { [Name in keyof KindFacts]?: Partial<KindFacts[Name]> };

/** The kinds of which this is true: `KindWith<{ pickedIn: 'toolbar' }>`. */
export type KindWith<Facts extends SomeFacts> = {
  [Name in DrawingKind]: (typeof KINDS)[Name] extends Facts ? Name : never;
}[DrawingKind];

/** The kinds that users can draw. */
export type ToolKind = KindWith<{ pickedIn: NonNullable<KindFacts['pickedIn']> }>;
export type ToolbarKind = KindWith<{ pickedIn: 'toolbar' }>;

/** Drawings come in files of newer versions and of other people too: what is not known here is kept, and not drawn. */
export const isKnownKind = (tool: string): tool is DrawingKind => Object.hasOwn(KINDS, tool);

const UNKNOWN: KindFacts = {};

export const factsOf = (tool: string): KindFacts => (isKnownKind(tool) ? KINDS[tool] : UNKNOWN);

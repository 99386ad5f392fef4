/*
 * Converts places on the playing area between three scales: screen pixels, percent and metres. A
 * pointer event goes through the drawing's own matrix to metres and from there to percent, the
 * form in which events keep a position; the way back, percent to metres, is for drawing. Both ways
 * share one size per sport, so a point survives the round trip up to the rounding to a tenth.
 */
import { clamp } from '../../core/clamp';
import { normalizeSport } from '../matchSport';
import { COURT_LENGTH, COURT_WIDTH } from './courtGeometry';
import { PITCH_LENGTH, PITCH_WIDTH } from './fullPitchGeometry';

/**
 * Positions of events are percent of the playing area, drawings are in metres. Both count x from the left goal
 * line and y from the top side line.
 */
export interface FieldPoint {
  x: number;
  y: number;
}

interface PointerOnDrawing {
  clientX: number;
  clientY: number;
  /** The root of a drawing of this sport. */
  currentTarget: Pick<SVGSVGElement, 'getScreenCTM' | 'getBoundingClientRect'>;
}

interface FieldSize {
  length: number;
  width: number;
}

const COURT: FieldSize = { length: COURT_LENGTH, width: COURT_WIDTH };
const PITCH: FieldSize = { length: PITCH_LENGTH, width: PITCH_WIDTH };

/**
 * What does not normalize to handball, whatever it is, gets the football pitch.
 */
const isHandball = (sport: string | null | undefined) => normalizeSport(sport) === 'handball';
const fieldOf = (sport: string | null | undefined) => (isHandball(sport) ? COURT : PITCH);

const toTenth = (value: number) => Math.round(value * 10) / 10;
/**
 * A pointer a little outside the lines lands on them: -3 becomes 0 and 100.4 becomes 100.
 */
const percent = (value: number) => toTenth(clamp(value, 0, 100));

function pointFromPointer(event: PointerOnDrawing, { length, width }: FieldSize): FieldPoint {
  const { clientX, clientY, currentTarget: drawing } = event;
  // The matrix leads from the drawing's units, which are metres, to screen pixels, so its inverse
  // leads back. It can be null, for instance while the drawing is not rendered.
  const toMetres = drawing.getScreenCTM()?.inverse();
  if (toMetres) {
    const { a, b, c, d, e, f } = toMetres;
    // Both pointer coordinates enter x and y, so a rotated drawing works too. At 10 metres on a
    // length of 40, x ends as 25 percent.
    const x = a * clientX + c * clientY + e;
    const y = b * clientX + d * clientY + f;
    return { x: percent((x / length) * 100), y: percent((y / width) * 100) };
  }
  const box = drawing.getBoundingClientRect();
  return {
    x: toTenth(((clientX - box.left) / box.width) * 100),
    y: toTenth(((clientY - box.top) / box.height) * 100),
  };
}

const percentToMetres = (x: number, y: number, { length, width }: FieldSize): FieldPoint => ({
  x: (x / 100) * length,
  y: (y / 100) * width,
});

export const courtPointFromPointer = (event: PointerOnDrawing) => pointFromPointer(event, COURT);
export const pitchPointFromPointer = (event: PointerOnDrawing) => pointFromPointer(event, PITCH);
export const sportPointFromPointer = (event: PointerOnDrawing, sport?: string | null) =>
  pointFromPointer(event, fieldOf(sport));

export const courtPercentToMetres = (x: number, y: number) => percentToMetres(x, y, COURT);
export const pitchPercentToMetres = (x: number, y: number) => percentToMetres(x, y, PITCH);
export const sportPercentToMetres = (x: number, y: number, sport?: string | null) =>
  percentToMetres(x, y, fieldOf(sport));

/** Gives a container the proportions of the playing area. */
export const sportPitchAspectClass = (sport?: string | null) =>
  isHandball(sport) ? 'aspect-[40/20]' : 'aspect-[105/68]';

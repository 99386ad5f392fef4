/*
 * Turns presses into what a pick under way waits for: four corners to calibrate the pitch, or one
 * more player for a link. pickCorners opens the first kind, and pickPress sends each press to the
 * branch that `picking.for` names. Once a pick is over, its branch returns a state with `picking`
 * and `hover` set to null, along with what the caller is to say or calibrate.
 */
import type { Point } from '../../drawing/drawingElement';
import { hasFollowTrack } from '../../drawing/follow/applyFollowTracks';
import type { FindFeet } from '../../drawing/follow/seeds';
import { buildPitchCalibration, type PitchCalibration } from '../../drawing/pitch/pitchCalibration';
import type { KnownRectangle } from '../calibration/PitchCalibrationPanel';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import { canContinue } from '../tracking/followPlan';
import { withLinkPlayer } from '../tracking/playerLink';
import { type CanvasState, changeElements, type Picking, withUndoStep } from './canvasState';
import { type DrawingNotice, NOTICES } from './notices';

interface Picked {
  state: CanvasState;
  notice?: DrawingNotice;
  calibration?: PitchCalibration;
}

export const pickCorners = (state: CanvasState, rectangle: KnownRectangle): CanvasState => ({
  ...state,
  picking: { for: 'corners', points: [], ...rectangle },
});

export function pickPress(
  state: CanvasState,
  picking: Picking,
  { at, time, findFeet }: { at: Point; time: number; findFeet: FindFeet },
): Picked {
  return picking.for === 'corners'
    ? addCorner(state, picking, at)
    : addPlayer(state, picking.linkId, findFeet(at) ?? at, time);
}

function addCorner(state: CanvasState, picking: Picking & { for: 'corners' }, at: Point): Picked {
  const points = [...picking.points, at];
  if (points.length < 4) return { state: { ...state, picking: { ...picking, points } } };
  const { widthM, depthM, preset } = picking;
  // Corners go in as they were clicked, unsorted, since the first edge counts as the width. If
  // nothing comes back, `calibration` is left out of the result, and the caller has nothing to
  // replace its own with.
  const calibration = buildPitchCalibration(points, widthM, depthM, preset, CANVAS_WIDTH, CANVAS_HEIGHT);
  const done = { ...state, picking: null, hover: null };
  return calibration
    ? { state: done, calibration, notice: NOTICES.calibrated }
    : { state: done, notice: NOTICES.wrongCorners };
}

function addPlayer(state: CanvasState, linkId: string, at: Point, time: number): Picked {
  const done = { ...state, picking: null, hover: null };
  const link = state.elements.find(({ id }) => id === linkId);
  // The link may have gone since the pick began; the pick then ends without an undo step or a
  // notice.
  if (!link?.points) return { state: done };
  // Asked of the link as it was before the player joins, like hasFollowTrack below. A link without
  // a track gets no notice.
  const notice = canContinue(link, time) ? NOTICES.playerAdded : NOTICES.playerAddedAtStart;
  return {
    state: changeElements(withUndoStep(done), [linkId], (element) => withLinkPlayer(element, at, time)),
    notice: hasFollowTrack(link) ? notice : undefined,
  };
}

import type { DrawingElement } from '../drawingElement';
import { syncTacticalLinks } from '../tactical/syncTacticalLinks';
import { applyFollowTracks } from './applyFollowTracks';

/**
 * All drawings where they are at a second of the video: to be drawn and pressed on, never to be stored. The very same list
 * where nothing has moved.
 */
export const placeElements = (elements: readonly DrawingElement[], time: number): readonly DrawingElement[] =>
  syncTacticalLinks(applyFollowTracks(elements, time));

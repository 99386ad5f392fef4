/*
 * Keeps one list of drawings for each pair of match and video in a store on the device.
 */
import { deviceRecords } from '../../../core/page/deviceRecords';
import type { DrawingElement } from '../../../drawing/drawingElement';
import type { Elements } from '../canvasState';

const transact = deviceRecords('zv-drawing-scenes', 'scenes');

/** Where drawings are kept that belong to no event. */
const keyOf = (matchId: string, videoId: string | null) =>
  `analysis-drawing-auto-scene:${matchId}:${videoId ?? ''}`;

export async function loadScene(matchId: string, videoId: string | null): Promise<DrawingElement[]> {
  try {
    const stored: unknown = await transact('readonly', (scenes) => scenes.get(keyOf(matchId, videoId)));
    // A key with nothing stored gives an empty list; the entries of an array are not checked.
    return Array.isArray(stored) ? stored : [];
  } catch (error) {
    console.warn('load drawing scene failed', error);
    return [];
  }
}

/**
 * Replaces the whole list under the key. Unlike in `loadScene`, a failure is not caught here.
 */
export const saveScene = (matchId: string, videoId: string | null, elements: Elements) =>
  transact('readwrite', (scenes) => scenes.put(elements, keyOf(matchId, videoId)));

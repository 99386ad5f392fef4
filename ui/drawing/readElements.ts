import { isRecord } from '../core/isRecord';
import type { DrawingElement, ElementPoint } from './drawingElement';

const isPoint = (value: unknown): value is ElementPoint =>
  isRecord(value) && Number.isFinite(value.x) && Number.isFinite(value.y);

/**
 * Stored drawings, which also come in files of other people: one that is broken must not keep the others from being seen and
 * selected. Sound elements stay as they are, with tools and fields that are not known here.
 */
export function readElements(stored: readonly unknown[]): DrawingElement[] {
  return stored.flatMap((value, index) => {
    if (!isRecord(value)) return [];
    const { id, points, text } = value;
    const isSoundText = text == null || typeof text === 'string';
    const arePointsSound = points == null || (Array.isArray(points) && points.every(isPoint));
    if (typeof id === 'string' && isSoundText && arePointsSound) return [value as unknown as DrawingElement];
    return [
      {
        ...value,
        id: id == null ? `el-unnamed-${index}` : String(id),
        ...(!isSoundText && { text: String(text) }),
        ...(!arePointsSound && { points: Array.isArray(points) ? points.filter(isPoint) : [] }),
      } as DrawingElement,
    ];
  });
}

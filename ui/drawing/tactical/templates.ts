import { readJson } from '../../core/page/storage';
import { writeStoredSafely } from '../../core/page/storedCopies';
import type { DrawingElement } from '../drawingElement';
import { isTacticalTool } from '../tacticalKinds';
import { withCopiedLinks } from './links';

/** Players, lines and zones that can be placed again, in any match. */
export interface TacticalTemplate {
  id: string;
  name: string;
  nameAr?: string;
  builtIn?: boolean;
  /** Their positions are fractions of the canvas, their sizes its pixels. They have no times. */
  elements: DrawingElement[];
}

type Scale = (value: number) => number;

/** The element with its horizontal and its vertical positions changed, each in its own way. */
export function mapElementCoordinates(element: DrawingElement, fx: Scale, fy: Scale): DrawingElement {
  const mapped = { ...element };
  for (const key of ['x', 'endX', 'bendX'] as const) if (mapped[key] != null) mapped[key] = fx(mapped[key]);
  for (const key of ['y', 'endY', 'bendY'] as const) if (mapped[key] != null) mapped[key] = fy(mapped[key]);
  if (Array.isArray(mapped.points))
    mapped.points = mapped.points.map((point) => ({ ...point, x: fx(point.x), y: fy(point.y) }));
  return mapped;
}

/** Without the way that players ran in the match in which it was drawn. */
function atRest({ follow, boundTrackId, offsetX, offsetY, ...element }: DrawingElement): DrawingElement {
  return element;
}

export function createTacticalTemplate(
  elements: readonly DrawingElement[],
  canvasWidth: number,
  canvasHeight: number,
  name: string,
): TacticalTemplate {
  const width = Math.max(1, canvasWidth);
  const height = Math.max(1, canvasHeight);
  return {
    id: `tpl-${Date.now()}`,
    name,
    elements: elements
      .filter(({ tool }) => isTacticalTool(tool))
      .map(({ createdAt, startTime, endTime, ...element }) =>
        mapElementCoordinates(
          atRest(element),
          (x) => x / width,
          (y) => y / height,
        ),
      ),
  };
}

/** New elements, tied to each other as in the template. */
export function instantiateTacticalTemplate(
  template: TacticalTemplate,
  canvasWidth: number,
  canvasHeight: number,
  extra: Partial<DrawingElement> = {},
): DrawingElement[] {
  const stamp = Date.now();
  const newIds = new Map(template.elements.map(({ id }, i) => [id, `el-${stamp}-${i}`]));
  return template.elements.map((element, i) => {
    const placed = mapElementCoordinates(
      atRest(element),
      (x) => x * canvasWidth,
      (y) => y * canvasHeight,
    );
    return withCopiedLinks({ ...placed, ...extra, id: `el-${stamp}-${i}` }, newIds);
  });
}

const STORAGE_KEY = 'zv_tactical_templates_v1';

/** The user's own, oldest first. */
export function loadTacticalTemplates(): TacticalTemplate[] {
  const stored = readJson(STORAGE_KEY);
  if (!Array.isArray(stored)) return [];
  return stored
    .filter((entry) => Array.isArray(entry?.elements))
    .map((entry) => ({ ...entry, elements: entry.elements.filter(isElement) }));
}

/** False when the device has no room left. */
export const saveTacticalTemplates = (templates: readonly TacticalTemplate[]): boolean =>
  writeStoredSafely(STORAGE_KEY, JSON.stringify(templates));

const isElement = (value: Partial<DrawingElement> | null) => typeof value?.tool === 'string';

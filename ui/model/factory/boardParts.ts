/*
 * Shared helpers for building boards: data rows become recording buttons, buttons get places in a
 * grid of equal cells, and groups are copied for each board.
 */
import { sideOfPlay } from '../data/eventTypeSets';
import type { IndividualRow } from '../data/footballBoards';
import { createTagButton, type TagButtonConfig, type TagGroup } from '../tagPanel';

/**
 * Copies one level deep: setting a field on a copy leaves the source alone.
 */
export const copyGroups = (groups: readonly TagGroup[]): TagGroup[] => groups.map((group) => ({ ...group }));

/** Pixels; every button gets the same size. */
export interface ButtonGrid {
  w: number;
  h: number;
  columns: number;
  gap: number;
  margin: number;
}

export interface LaidOutButtons {
  buttons: TagButtonConfig[];
  canvasWidth: number;
  canvasHeight: number;
}

export function layoutButtonGrid(
  buttons: TagButtonConfig[],
  { w, h, columns, gap, margin }: ButtonGrid,
): LaidOutButtons {
  // The last row may be part full: 10 buttons in 4 columns take 3 rows. With h 52, gap 10 and
  // margin 12 the canvas height is 24 + 156 + 20 = 200.
  const rows = Math.ceil(buttons.length / columns);
  return {
    buttons: buttons.map((button, index) => ({
      ...button,
      x: margin + (index % columns) * (w + gap),
      y: margin + Math.floor(index / columns) * (h + gap),
      width: w,
      height: h,
    })),
    canvasWidth: 2 * margin + columns * w + (columns - 1) * gap,
    canvasHeight: 2 * margin + rows * h + (rows - 1) * gap,
  };
}

/**
 * Each run of other characters becomes one hyphen, also at the ends: 'Final 3rd!' gives
 * 'final-3rd-'.
 */
export const slug = (label: string) => label.toLowerCase().replace(/[^a-z0-9]+/g, '-');

/** The buttons of a board on which each press starts or ends a player's recording. */
export const playerButtons = (rows: IndividualRow[], groupPrefix: string, idPrefix: string) =>
  rows.map(([eventType, label, color, demands]) =>
    createTagButton({
      id: `${idPrefix}${eventType}`,
      label,
      eventType,
      groupId: `${groupPrefix}${sideOfPlay(eventType)}`,
      color,
      mode: 'manual',
      postDuration: 0,
      ...demands,
    }),
  );

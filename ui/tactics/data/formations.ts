/*
 * Holds the places of the pieces for each known formation, as plain data for both sports. An entry
 * lists the goalkeeper first, then the lines from the own goal forwards, each from the smallest y
 * to the largest. The order matters, since the place in the list decides the shirt number. Within
 * a line the places are even about the middle: a piece at y 16 has its partner at 84.
 */
import type { Sport } from '../../core/data/records';

export interface Formation {
  id: string;
  label: string;
  sport: Sport;
  /** Written for the home side on the whole pitch, its goal on the left, in percent and in the order of the shirt numbers. */
  home: readonly (readonly [x: number, y: number])[];
  /** Without it the other side stands as in a mirror. */
  away?: readonly (readonly [x: number, y: number])[];
}

/**
 * The id serves as label too, and no places are given for the other side, so these formations
 * leave it to the mirror.
 */
const formation = (sport: Sport, id: string, ...home: Formation['home']): Formation => ({
  id,
  label: id,
  sport,
  home,
});

/**
 * Each entry needs eleven places: 4-2-3-1 is the goalkeeper and 4 + 2 + 3 + 1. A missing one would
 * shift the numbers of all after it.
 */
export const FOOTBALL_FORMATIONS: readonly Formation[] = [
  formation(
    'football',
    '4-4-2',
    [6, 50],
    [22, 16],
    [22, 38],
    [22, 62],
    [22, 84],
    [38, 18],
    [38, 40],
    [38, 60],
    [38, 82],
    [48, 36],
    [48, 64],
  ),
  formation(
    'football',
    '4-3-3',
    [6, 50],
    [22, 16],
    [22, 38],
    [22, 62],
    [22, 84],
    [38, 28],
    [38, 50],
    [38, 72],
    [52, 18],
    [52, 50],
    [52, 82],
  ),
  formation(
    'football',
    '4-2-3-1',
    [6, 50],
    [22, 16],
    [22, 38],
    [22, 62],
    [22, 84],
    [34, 38],
    [34, 62],
    [46, 18],
    [46, 50],
    [46, 82],
    [56, 50],
  ),
  formation(
    'football',
    '3-5-2',
    [6, 50],
    [22, 28],
    [22, 50],
    [22, 72],
    [36, 12],
    [36, 34],
    [36, 50],
    [36, 66],
    [36, 88],
    [52, 38],
    [52, 62],
  ),
  formation(
    'football',
    '3-4-3',
    [6, 50],
    [22, 28],
    [22, 50],
    [22, 72],
    [36, 16],
    [36, 38],
    [36, 62],
    [36, 84],
    [52, 20],
    [52, 50],
    [52, 80],
  ),
  formation(
    'football',
    '5-3-2',
    [6, 50],
    [20, 12],
    [22, 30],
    [22, 50],
    [22, 70],
    [20, 88],
    [40, 30],
    [40, 50],
    [40, 70],
    [52, 38],
    [52, 62],
  ),
  formation(
    'football',
    '4-1-4-1',
    [6, 50],
    [22, 16],
    [22, 38],
    [22, 62],
    [22, 84],
    [34, 50],
    [46, 16],
    [46, 38],
    [46, 62],
    [46, 84],
    [58, 50],
  ),
];

/**
 * Seven places each, the goalkeeper included. 5-1 and 5-0-1 differ in the last piece alone, which
 * stands at x 36 in one and at 48 in the other.
 */
export const HANDBALL_FORMATIONS: readonly Formation[] = [
  formation('handball', '6-0', [5, 50], [18, 14], [20, 30], [22, 42], [22, 58], [20, 70], [18, 86]),
  formation('handball', '5-1', [5, 50], [18, 14], [20, 32], [22, 50], [20, 68], [18, 86], [36, 50]),
  formation('handball', '3-2-1', [5, 50], [18, 22], [20, 50], [18, 78], [32, 34], [32, 66], [44, 50]),
  formation('handball', '3-3', [5, 50], [20, 20], [22, 50], [20, 80], [40, 20], [42, 50], [40, 80]),
  formation('handball', '4-2', [5, 50], [18, 16], [20, 38], [20, 62], [18, 84], [38, 34], [38, 66]),
  formation('handball', '5-0-1', [5, 50], [18, 14], [20, 32], [22, 50], [20, 68], [18, 86], [48, 50]),
];

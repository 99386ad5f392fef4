/**
 * Where a player stands, in percent: depth from the own goal line (0) to the opposing one (100), width from the
 * left touchline (0) to the right one (100).
 */
export type RosterSlot = readonly [depth: number, width: number];

type SlotsByCode = Readonly<Record<string, RosterSlot>>;

export const FOOTBALL_POSITION_SLOTS: SlotsByCode = {
  GK: [8, 50],
  LB: [26, 14],
  LWB: [30, 12],
  CB: [26, 50],
  RB: [26, 86],
  RWB: [30, 88],
  CDM: [40, 50],
  CM: [52, 50],
  LM: [52, 18],
  RM: [52, 82],
  CAM: [64, 50],
  LW: [78, 16],
  RW: [78, 84],
  ST: [86, 50],
  CF: [84, 50],
  SS: [78, 50],
};

/** For positions that a team fills more than once: handed out in turn. */
export const FOOTBALL_SHARED_POSITION_SLOTS: Readonly<Record<string, readonly RosterSlot[]>> = {
  CB: [
    [26, 34],
    [26, 66],
    [24, 50],
  ],
  CM: [
    [50, 34],
    [50, 66],
    [52, 50],
  ],
  CDM: [
    [40, 34],
    [40, 66],
  ],
  ST: [
    [86, 38],
    [86, 62],
    [88, 50],
  ],
  CF: [
    [84, 38],
    [84, 62],
  ],
};

export const HANDBALL_POSITION_SLOTS: SlotsByCode = {
  GK: [8, 50],
  LB: [42, 22],
  CB: [40, 50],
  RB: [42, 78],
  LW: [58, 12],
  RW: [58, 88],
  P: [72, 50],
};

/** For players whose position gives no free slot: a 1-4-3-3. */
export const FOOTBALL_FALLBACK_SLOTS: readonly RosterSlot[] = [
  [8, 50],
  [26, 14],
  [26, 38],
  [26, 62],
  [26, 86],
  [52, 26],
  [52, 50],
  [52, 74],
  [78, 18],
  [78, 50],
  [78, 82],
];

export const HANDBALL_FALLBACK_SLOTS: readonly RosterSlot[] = [
  [8, 50],
  [34, 12],
  [38, 28],
  [42, 42],
  [42, 58],
  [38, 72],
  [34, 88],
];

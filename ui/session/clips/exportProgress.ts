import { clamp } from '../../core/clamp';
export interface ExportEtaEstimate {
  pct: number;
  /** Unknown until the speed has been seen for a while. */
  etaMs?: number;
  framesDone: number;
  framesTotal: number;
}

const SEEN_UPDATES = 4;
const SEEN_MS = 300;
/** How much of the speed is taken from the newest update: single slow frames must not make the time jump. */
const NEWEST_SHARE = 0.18;
const SHORTEST_TAIL_MS = 120;
const LONGEST_TAIL_MS = 1500;

/** Percent and time left of work that is counted in equal units. `tailFraction` stands for what follows the last one. */
export function createExportEtaEstimator(
  totalUnits: number,
  { startPct = 4, endPct = 95, tailFraction = 0 } = {},
) {
  const total = Math.max(1, totalUnits);
  const startedAt = performance.now();
  let unitsPerMs = 0;
  let last = { units: 0, at: startedAt };
  let updates = 0;
  let firstUpdateAt = 0;

  return {
    update(units: number): ExportEtaEstimate {
      const now = performance.now();
      const [newUnits, ms] = [units - last.units, now - last.at];
      if (newUnits > 0 && ms > 0) {
        const speed = newUnits / ms;
        if (updates === 0) firstUpdateAt = now;
        else unitsPerMs = unitsPerMs ? unitsPerMs * (1 - NEWEST_SHARE) + speed * NEWEST_SHARE : speed;
        updates += 1;
        last = { units, at: now };
      }
      const done = clamp(units, 0, total);
      const fraction = done / total;
      const isKnown = unitsPerMs > 0 && updates >= SEEN_UPDATES && now - firstUpdateAt > SEEN_MS;
      const tailMs =
        tailFraction > 0 && fraction > 0
          ? clamp(
              ((now - startedAt) / Math.max(0.02, fraction)) * tailFraction,
              SHORTEST_TAIL_MS,
              LONGEST_TAIL_MS,
            )
          : 0;
      return {
        pct: startPct + fraction * Math.max(1, endPct - startPct),
        etaMs: isKnown ? (total - done) / unitsPerMs + tailMs : undefined,
        framesDone: Math.round(done),
        framesTotal: total,
      };
    },
  };
}

/** A bar that never moves back. */
export const monotonicPercent = (previous: number, next: number | undefined): number =>
  next === undefined || Number.isNaN(next) ? previous : Math.max(previous, Math.min(100, next));

const MOST_DONE = 0.95;
const LEAST_LEFT = 0.05;

/** The time that is left for all clips, when each of the next takes as long as this one. */
export function batchExportEta(
  etaMs: number | undefined,
  percent: number | undefined,
  index: number,
  count: number,
): number | undefined {
  if (etaMs === undefined || !Number.isFinite(etaMs)) return undefined;
  const further = Math.max(0, count - index - 1);
  const done = clamp((percent ?? 0) / 100, 0, MOST_DONE);
  return etaMs + (further * etaMs) / Math.max(LEAST_LEFT, 1 - done);
}

export function formatEtaText(ms: number, arabic: boolean): string {
  const seconds = Math.max(1, Math.round(ms / 1000));
  const rest = seconds % 60;
  const minutes = Math.floor(seconds / 60);
  if (minutes > 0) {
    const time = `${minutes}:${String(rest).padStart(2, '0')}`;
    return arabic ? `الوقت المتبقي ${time}` : `${time} left`;
  }
  return arabic ? `الوقت المتبقي ${rest} ث` : `${rest}s left`;
}

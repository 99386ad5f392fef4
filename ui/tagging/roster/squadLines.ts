import type { Player } from '../../core/data/records';
import { normalizeSport } from '../../model/matchSport';
import { assignRosterSlots } from './assignRosterSlots';

/** The depth at which each line of the squad ends, from the own goal on. */
const LINE_ENDS = { football: [17, 36, 58, 72, 101], handball: [17, 50, 101] };

export interface LinedPlayer<Member> {
  player: Member;
  /** From the left touchline to the right one, 0 to 100. */
  across: number;
}

interface SquadLines<Member> {
  /** From the own goal on; none is empty. */
  field: LinedPlayer<Member>[][];
  bench: LinedPlayer<Member>[];
}

/** The squad as a coach sees it from behind the own goal: side by side in lines. */
export function squadLines<Member extends Pick<Player, 'number' | 'position'>>(
  players: readonly Member[],
  sport: string,
): SquadLines<Member> {
  const { onField, bench } = assignRosterSlots(players, sport);
  const ends = LINE_ENDS[normalizeSport(sport)];
  const lines = ends.map((end, index) =>
    onField
      .filter(({ slot: [depth] }) => depth < end && depth >= (ends[index - 1] ?? 0))
      .map(({ player, slot: [, across] }) => ({ player, across }))
      .sort((a, b) => a.across - b.across),
  );
  return {
    field: lines.filter((line) => line.length > 0),
    bench: bench.map((player, index) => ({ player, across: (100 * (index + 0.5)) / bench.length })),
  };
}

/**
 * Moves centres apart until they are `distance` from each other, and keeps them between `margin` and the same from
 * the far end. They come and go in rising order, in pixels.
 */
export function standApart(centres: readonly number[], distance: number, width: number): number[] {
  const placed = [...centres];
  const margin = distance / 2;
  for (let at = 0; at < placed.length; at += 1) {
    placed[at] = Math.max(placed[at]!, at > 0 ? placed[at - 1]! + distance : margin);
  }
  for (let at = placed.length - 1; at >= 0; at -= 1) {
    placed[at] = Math.min(placed[at]!, at < placed.length - 1 ? placed[at + 1]! - distance : width - margin);
  }
  return placed;
}

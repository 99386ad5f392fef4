import type { Player } from '../../core/data/records';
import { normalizeSport } from '../../model/matchSport';
import { normalizePositionCode } from './positionCode';
import {
  FOOTBALL_FALLBACK_SLOTS,
  FOOTBALL_POSITION_SLOTS,
  FOOTBALL_SHARED_POSITION_SLOTS,
  HANDBALL_FALLBACK_SLOTS,
  HANDBALL_POSITION_SLOTS,
  type RosterSlot,
} from './rosterSlots';

const TABLES = {
  football: {
    own: FOOTBALL_POSITION_SLOTS,
    shared: FOOTBALL_SHARED_POSITION_SLOTS,
    fallback: FOOTBALL_FALLBACK_SLOTS,
  },
  handball: { own: HANDBALL_POSITION_SLOTS, shared: {}, fallback: HANDBALL_FALLBACK_SLOTS },
};

// A position may read "constructor": only the table's own names count.
const entryOf = <Value>(table: Readonly<Record<string, Value>>, code: string): Value | undefined =>
  Object.hasOwn(table, code) ? table[code] : undefined;

const BESIDE = 8;
const beside = ([depth, width]: RosterSlot): RosterSlot => [depth, Math.min(92, Math.max(8, width + BESIDE))];

export interface RosterPlaces<Member> {
  onField: { player: Member; slot: RosterSlot }[];
  bench: Member[];
}

/** Gives each player a place of his own by his position; whoever finds none sits on the bench. */
export function assignRosterSlots<Member extends Pick<Player, 'number' | 'position'>>(
  players: readonly Member[],
  sport: string,
): RosterPlaces<Member> {
  const { own, shared, fallback } = TABLES[normalizeSport(sport)];
  const ordered = players
    .map((player) => ({ player, code: normalizePositionCode(player.position, sport) }))
    .sort(
      (a, b) =>
        Number(b.code === 'GK') - Number(a.code === 'GK') || (a.player.number || 0) - (b.player.number || 0),
    );

  const onField: RosterPlaces<Member>['onField'] = [];
  const taken = new Set<string>();
  const take = (player: Member, slot: RosterSlot | undefined) => {
    if (!slot || taken.has(slot.join())) return false;
    taken.add(slot.join());
    onField.push({ player, slot });
    return true;
  };

  const handedOut = new Map<string, number>();
  const waiting = ordered.filter(({ player, code }) => {
    const turn = handedOut.get(code) ?? 0;
    handedOut.set(code, turn + 1);
    const slot = entryOf<readonly RosterSlot[]>(shared, code)?.[turn] ?? entryOf(own, code);
    return !take(player, slot) && !(slot && take(player, beside(slot)));
  });

  const bench = waiting.filter(({ player }) => {
    const free = fallback.find((slot) => !taken.has(slot.join()));
    return !take(player, free);
  });
  return { onField, bench: bench.map(({ player }) => player) };
}

/** How far the nearest of the others is. Both are shares of the pitch, which is about twice as long as wide. */
const roomAround = ([depth, width]: RosterSlot, others: readonly RosterSlot[]) =>
  Math.min(...others.map((other) => Math.hypot(other[0] - depth, (other[1] - width) / 2)));

/** Nearer than this, one shirt hides the number of the next. */
const TOO_CLOSE = 10;
/** Forward, back and to the right, by a whole shirt. */
const STEPS = [
  [16, 0],
  [-16, 0],
  [0, 20],
] as const;

/**
 * The places as they are drawn, from the top down. Shirts side by side would hide each other: from left to right,
 * whoever is too close to one before steps to where most room is left. Lower shirts then cover the feet of the
 * upper ones, never a number.
 */
export function drawnPlaces<Member>(onField: RosterPlaces<Member>['onField']): typeof onField {
  const fromLeft = onField.toSorted((a, b) => a.slot[1] - b.slot[1]);
  const places = fromLeft.map(({ slot }) => slot);
  places.forEach((place, turn) => {
    if (roomAround(place, places.slice(0, turn)) >= TOO_CLOSE) return;
    const others = places.toSpliced(turn, 1);
    const [roomiest] = STEPS.map(([forward, aside]): RosterSlot => [place[0] + forward, place[1] + aside])
      .filter((step) => step.every((share) => share >= 8 && share <= 92))
      .sort((a, b) => roomAround(b, others) - roomAround(a, others));
    places[turn] = roomiest ?? place;
  });
  return fromLeft
    .map(({ player }, index) => ({ player, slot: places[index]! }))
    .sort((a, b) => b.slot[0] - a.slot[0]);
}

/**
 * Shirts overlap where many play side by side: a press belongs to the player whose number is nearest, not to the
 * shirt that lies on top. `x` and `y` are pixels on the drawn pitch.
 */
export function nearestPlayer<Member>(
  onField: RosterPlaces<Member>['onField'],
  { x, y, width, height }: { x: number; y: number; width: number; height: number },
): Member | undefined {
  let nearest: Member | undefined;
  let shortest = Number.POSITIVE_INFINITY;
  for (const { player, slot } of onField) {
    const distance = Math.hypot((slot[1] / 100) * width - x, (1 - slot[0] / 100) * height - y);
    if (distance < shortest) [nearest, shortest] = [player, distance];
  }
  return nearest;
}

/** On screen the own goal is at the bottom. */
export const slotToPercent = ([depth, width]: RosterSlot) => ({ left: `${width}%`, top: `${100 - depth}%` });

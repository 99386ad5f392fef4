/*
 * Turns a list of players into places on the pitch plus a bench. Players are sorted first, then
 * each tries the place of his position and the spot beside it, and only afterwards do the
 * leftovers fill the fallback places. Both passes share one set of taken places, so no two players
 * get the same one.
 */
import { clamp } from '../../core/clamp';
import type { Player } from '../../core/data/records';
import { normalizeSport } from '../../model/matchSport';
import { normalizePositionCode } from '../../model/positionCode';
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

/**
 * In percent of the pitch's width: a taken [26, 50] leads to [26, 58], while 88 stops at 92
 * instead of 96.
 */
const BESIDE = 8;
const beside = ([depth, width]: RosterSlot): RosterSlot => [depth, clamp(width + BESIDE, 8, 92)];

interface RosterPlaces<Member> {
  onField: { player: Member; slot: RosterSlot }[];
  bench: Member[];
}

/** Gives each player a place of his own by his position; whoever finds none sits on the bench. */
export function assignRosterSlots<Member extends Pick<Player, 'number' | 'position'>>(
  players: readonly Member[],
  sport: string,
): RosterPlaces<Member> {
  const { own, shared, fallback } = TABLES[normalizeSport(sport)];
  // Order decides who gets the better place. A missing number counts as 0 and so comes before 1.
  const ordered = players
    .map((player) => ({ player, code: normalizePositionCode(player.position, sport) }))
    .sort(
      (a, b) =>
        Number(b.code === 'GK') - Number(a.code === 'GK') || (a.player.number || 0) - (b.player.number || 0),
    );

  const onField: RosterPlaces<Member>['onField'] = [];
  const taken = new Set<string>();
  // Slots are compared by their text, such as "26,50", because a `Set` would compare the arrays by
  // identity.
  const take = (player: Member, slot: RosterSlot | undefined) => {
    if (!slot || taken.has(slot.join())) return false;
    taken.add(slot.join());
    onField.push({ player, slot });
    return true;
  };

  const handedOut = new Map<string, number>();
  // This filter also hands out places, so it must run once, in sorted order, and before the
  // fallback pass.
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

import { describe, expect, test } from 'vitest';
import { assignRosterSlots, drawnPlaces, nearestPlayer } from './assignRosterSlots';
import { normalizePositionCode } from './positionCode';

test.each([
  ['G.K.', 'football', 'GK'],
  ['gk ', 'football', 'GK'],
  ['Goalkeeper', 'football', 'GK'],
  ['حارس', 'football', 'GK'],
  ['Left Back', 'football', 'LB'],
  ['LEFT-BACK', 'football', 'LB'],
  ['LWB', 'football', 'LWB'],
  ['Left Wing Back', 'football', 'LW'],
  ['Center  Back', 'football', 'CB'],
  ['DM', 'football', 'CDM'],
  ['AM', 'football', 'CAM'],
  ['ST/CF', 'football', 'ST'],
  ['Winger', 'football', 'WINGER'],
  ['Sweeper / CB', 'football', 'SWEEPER'],
  ['', 'football', ''],
  ['Gardien', 'handball', 'GK'],
  ['CB', 'handball', 'CB'],
  ['Centre Back', 'handball', 'CENTRE'],
  ['جناح يمين', 'handball', 'RW'],
  ['Pivot', 'handball', 'P'],
])('position "%s" in %s is %s', (position, sport, code) =>
  expect(normalizePositionCode(position, sport)).toBe(code),
);

const squad = (positions: string[]) => positions.map((position, index) => ({ number: index + 1, position }));

/** Slots by shirt number, "bench" for those without. */
function placesOf(positions: string[], sport: string) {
  const { onField, bench } = assignRosterSlots(squad(positions), sport);
  const places = onField.map(({ player, slot }) => [player.number, slot.join()] as const);
  return Object.fromEntries([...places, ...bench.map(({ number }) => [number, 'bench'] as const)]);
}

describe('assignRosterSlots', () => {
  test.each([
    { name: 'a lone striker', positions: ['ST'], places: { 1: '86,38' } },
    {
      name: 'centre backs share, then move over, then fall back',
      positions: ['CB', 'CB', 'CB', 'CB', 'CB', 'CB'],
      places: { 1: '26,34', 2: '26,66', 3: '24,50', 4: '26,50', 5: '26,58', 6: '8,50' },
    },
    {
      name: 'goalkeepers come first, whatever their number',
      positions: ['', 'GK', 'GK'],
      places: { 1: '26,14', 2: '8,50', 3: '8,58' },
    },
    {
      name: 'a squad without positions fills the pitch, the rest sits on the bench',
      positions: Array<string>(12).fill(''),
      places: { 1: '8,50', 11: '78,82', 12: 'bench' },
    },
    { name: 'a position that no table knows', positions: ['constructor'], places: { 1: '8,50' } },
    {
      name: 'handball has places of its own',
      sport: 'handball',
      positions: ['LB', 'LB', 'P'],
      places: { 1: '42,22', 2: '42,30', 3: '72,50' },
    },
  ])('$name', ({ positions, places, sport = 'football' }) =>
    expect(placesOf(positions, sport)).toMatchObject(places),
  );
});

test('a press on a number picks its player, however close the next shirt is', () => {
  const { onField } = assignRosterSlots(squad(Array(7).fill('')), 'handball');
  const court = { width: 90, height: 180 };
  const picked = onField.map(({ slot: [depth, width] }) => {
    const x = (width / 100) * court.width + 5;
    return nearestPlayer(onField, { ...court, x, y: (1 - depth / 100) * court.height })?.number;
  });
  expect(picked).toEqual(onField.map(({ player }) => player.number));
});

const HANDBALL_SEVEN = ['GK', 'LW', 'LB', 'CB', 'RB', 'RW', 'P'];

test.each([
  { name: 'without positions', sport: 'handball', positions: Array(7).fill('') },
  { name: 'with two of each position', sport: 'handball', positions: [...HANDBALL_SEVEN, ...HANDBALL_SEVEN] },
  { name: 'with a second keeper', sport: 'football', positions: ['GK', 'GK', 'LB', 'CB', 'CB', 'RB'] },
])('a $sport squad $name is drawn with room for every number', ({ sport, positions }) => {
  const { onField } = assignRosterSlots(squad(positions), sport);
  expect(onField).toHaveLength(positions.length);
  // A pitch is about twice as long as wide.
  const places = drawnPlaces(onField).map(({ slot: [depth, width] }) => [depth, width / 2] as const);
  const gaps = places.flatMap(([y, x], index) =>
    places.slice(index + 1).map(([otherY, otherX]) => Math.hypot(otherY - y, otherX - x)),
  );
  expect(Math.min(...gaps)).toBeGreaterThanOrEqual(10);
});

// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { MatchEvent, Player } from '../../core/data/records';
import { useEventListFilters } from './useEventListFilters';

/**
 * The label 'Build Up' puts an event on the board 'Game Phases', any other label on 'Scouting'.
 * All carry the sub-tag value 'Lost', which is what a label filter such as 'Cross::Lost' looks
 * for.
 */
const event = (id: string, eventLabel: string, playerId = ''): MatchEvent => ({
  id,
  type: 'pass',
  eventLabel,
  timestamp: 0,
  playerId,
  teamId: 'home',
  panelName: eventLabel === 'Build Up' ? 'Game Phases' : 'Scouting',
  panelKind: eventLabel === 'Build Up' ? 'phases' : 'individual',
  subTags: [{ category: 'Outcome', value: 'Lost' }],
});
const events = [event('a', 'Pass', 'p7'), event('b', 'Cross', 'p7'), event('c', 'Build Up')];
const players = [{ id: 'p7', name: 'Ali', number: 7, position: 'CM', teamId: 'home' }] as Player[];

/**
 * A rerender swaps only the stored events, the players stay. Joining the visible ids into one
 * string checks content and order together.
 */
function openFilters() {
  const { result, rerender } = renderHook((list: MatchEvent[]) => useEventListFilters(list, players), {
    initialProps: events,
  });
  const ids = () => result.current.visibleEvents.map(({ id }) => id).join('');
  return { model: result, rerender, ids };
}

test('a filter whose events are gone lets all others pass', () => {
  const { model, rerender, ids } = openFilters();
  act(() => model.current.setEventFilter('Cross'));
  act(() => model.current.setLabelFilter('Cross::Lost'));
  expect([ids(), model.current.activeFilterCount]).toEqual(['b', 2]);
  // Without b neither 'Cross' nor 'Cross::Lost' is on offer, so both choices fall back and the
  // count drops from 2 to 0.
  rerender(events.filter(({ id }) => id !== 'b'));
  expect([ids(), model.current.activeFilterCount]).toEqual(['ac', 0]);
  // The choice itself was reset, not just hidden, so it does not return with b.
  rerender(events);
  expect(ids()).toBe('abc');
});

test('another board takes its own events, but keeps the player as long as he has some there', () => {
  const { model, ids } = openFilters();
  act(() => model.current.setEventFilter('Pass'));
  act(() => model.current.setPlayerFilter('p7'));
  act(() => model.current.setPanelFilter('Scouting'));
  expect([ids(), model.current.eventFilter, model.current.playerFilter]).toEqual(['ab', 'all', 'p7']);
  // The only event of this board, c, has no player, so p7 is no longer offered.
  act(() => model.current.setPanelFilter('Game Phases'));
  expect([ids(), model.current.playerFilter]).toEqual(['c', 'all']);
});

test('what was tagged live is found by its player, also where only his number was typed', () => {
  const live = [
    event('a', 'Goal', 'p7'),
    event('b', 'Goal', 'own-shirt-7'),
    event('c', 'Goal', 'own-shirt-8'),
  ];
  const { model, rerender, ids } = openFilters();
  const stored = live.map((one) => ({ ...one, type: 'hb-live-goal', panelKind: 'custom' }));
  rerender(stored);
  expect(model.current.playerOptions).toMatchObject([{ id: 'p7', count: 2 }]);
  act(() => model.current.setPlayerFilter('p7'));
  expect(ids()).toBe('ab');
  // The row must be the stored object itself, still with 'own-shirt-7', and not a copy that names
  // p7.
  expect(model.current.visibleEvents[1]).toBe(stored[1]);
});

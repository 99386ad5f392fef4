// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { buildLiveHandballMatch } from '../model/samples/liveHandballMatch';
import { StaticMatchProvider } from '../session/StaticMatchProvider';
import { useFigureEvents } from './useFigureEvents';

test('figures count who was typed as a number for the player who entered the squad later', () => {
  const { match, events, homePlayers } = buildLiveHandballMatch();
  // Takes the place of the away squad, which is left out: number and team are what can link this
  // player to the events typed for shirt 9.
  const nine = { id: 'nine', name: 'Nine', number: 9, position: '', teamId: 'away' };
  const typed = events.filter(({ playerId }) => playerId === 'opp-shirt-9').length;
  const { result } = renderHook(() => useFigureEvents(true), {
    wrapper: ({ children }) => (
      <StaticMatchProvider match={match} events={events} players={[...homePlayers, nine]}>
        {children}
      </StaticMatchProvider>
    ),
  });
  const { events: all, filteredEvents } = result.current;
  // For the whole match the second list is filtered from the first, so both must carry the new id.
  for (const counted of [all, filteredEvents])
    expect(counted.filter(({ playerId }) => playerId === 'nine')).toHaveLength(typed);
  // With no such events the lengths above would agree at 0 and prove nothing.
  expect(typed).toBeGreaterThan(0);
});

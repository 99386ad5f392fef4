// @vitest-environment happy-dom

import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Player } from '../../core/data/records';
import { LanguageProvider } from '../../core/texts/lang';
import { drawAllPictures } from '../../figures/pictures/pictureQueue';
import { PlayEventContext } from '../../figures/playEvent';
import { createDefaultPanelsForSport } from '../../model/coreBoards';
import { readMatch } from '../../model/samples/matchText';
import { DEFAULT_MATCH } from '../../model/sport';
import { StaticMatchProvider } from '../../session/StaticMatchProvider';
import { PlayerReport } from '../PlayerReport';

// The test DOM lays nothing out, so a height has to be given by hand.
beforeEach(() => {
  // Long lists draw the rows for which there is room.
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(400);
});
// Whatever a report left in localStorage would otherwise reach the next test, where the same
// player ids come again.
afterEach(() => {
  cleanup();
  localStorage.clear();
});

/**
 * Reads a match written as text, renders the full report of one player and draws its pictures
 * before it returns. `choose` renders the same tree for another player, so state kept inside it
 * survives the change. `play` records the events that were asked to be played.
 */
async function open(
  text: string,
  playerId: string,
  sport: 'football' | 'handball' = 'football',
  board = 'Individual',
) {
  const { events, homePlayers, awayPlayers } = readMatch(text);
  const players: Player[] = [...homePlayers, ...awayPlayers];
  const play = vi.fn();
  // Takes the first default panel whose name ends with that of the board; the `!` below relies on
  // there being one.
  const [panel] = createDefaultPanelsForSport(sport).filter(({ name }) => name.endsWith(board));
  const report = (id: string) => (
    <LanguageProvider>
      <StaticMatchProvider match={{ ...DEFAULT_MATCH, sport }} events={events} players={players}>
        <PlayEventContext value={play}>
          <PlayerReport playerId={id} panel={panel!} events={events} defaultViewMode="full" />
        </PlayEventContext>
      </StaticMatchProvider>
    </LanguageProvider>
  );
  const { rerender, container } = render(report(playerId));
  // Inside `act`, so that React has applied what the drawing changed before a test looks at the
  // page.
  const drawAll = () => act(() => drawAllPictures(container));
  await drawAll();
  return { play, container, choose: (id: string) => rerender(report(id)), drawAll };
}

const card = (title: string | RegExp) => screen.getByRole('heading', { name: title }).closest('section')!;

test('the filter set by a tile is told, reaches the list of touches, and stays for the next player', async () => {
  // The leading number is the time in seconds, so 65 is shown as 01:05. Player 7 has the first
  // pass and the shot, player 9 the last two passes: each has 2 events.
  const { play, choose } = await open(
    '5 home pass 7→9 Complete, 65 home shot 7 Goal @90,50, 70 home pass 9, 80 home pass 9',
    'home-7',
  );
  // A function, so that the card is looked up again after each change.
  const touches = () => card(/^Event Filter/);
  expect(touches().textContent).toContain('2 / 2 events');
  const tile = within(card('Event glance')).getByRole('button', { name: /Shot/ });
  fireEvent.click(tile);
  expect(tile.getAttribute('aria-pressed')).toBe('true');
  expect(touches().textContent).toContain('1 / 2 events');
  expect(touches().textContent).toContain('filtered');

  const [row] = within(touches()).getAllByRole('listitem');
  // Both play once: the time is no part of the row's own button.
  fireEvent.click(within(row!).getByRole('button', { name: '01:05' }));
  expect(play).toHaveBeenCalledTimes(1);
  fireEvent.click(within(row!).getByRole('button', { name: 'Shot' }));
  // The shot is the second event of the text, hence e2; the time and the name hand over the same
  // event.
  expect(play.mock.calls.map(([event]) => event.id)).toEqual(['e2', 'e2']);

  // Player 9 has two passes and no shot: the Shot filter that stayed leaves him 0 of 2 until it is
  // cleared.
  choose('home-9');
  expect(touches().textContent).toContain('0 / 2 events');
  expect(within(touches()).getByRole('combobox', { name: 'Event Type' }).textContent).toBe('Shot');
  fireEvent.click(within(touches()).getByRole('button', { name: 'Clear' }));
  expect(touches().textContent).toContain('2 / 2 events');
});

test('handball players are not judged by the duties of footballers, nor told that they won no ball', async () => {
  const { container } = await open(
    '5 home hb-goal 7, 8 home hb-steal 7 Won, 9 home hb-pass 7',
    'home-7',
    'handball',
  );
  expect(screen.queryByText('Duties of the Position')).toBeNull();
  expect(screen.queryByText('Recovery / Opp half')).toBeNull();
  // A division of nothing by nothing or a missing label would show in the text as one of these
  // words.
  expect(container.textContent).not.toMatch(/NaN|undefined/);
});

test('events that lack everything leave each section readable', async () => {
  const { container } = await open('5 home pass 7, 6 home goal-for 7, 7 home dispossessed 7', 'home-7');
  expect(container.textContent).not.toMatch(/NaN|undefined|null/);
  expect(container.querySelector('[role=alert]')).toBeNull();
  // The number and its label stand side by side without a space. The only pass has no outcome, so
  // this also holds that such a pass counts as accurate.
  expect(card('Pass Breakdown').textContent).toContain('1Accurate');
});

/**
 * The last event is at 1900 seconds, not yet 32 minutes: far from the 90 minutes that the test
 * types.
 */
const SCOUTED = `5 home pass 7→9 Complete, 65 home shot 7 Goal @90,50, 70 home dribble 7 Successful, 80 home tackle 7 Won
  90 home pass 7 Complete, 400 home interception 7, 900 home pass 9→7 Complete, 1900 home pass 7 Complete`;

test('a scouted player has one rating on the whole page, for the minutes that were typed', async () => {
  // Collects the number before each "/ 10" and the one before "Overall". As a Set they shrink to
  // one entry only if all of them agree.
  const ratings = () =>
    screen
      .getAllByText('/ 10')
      .map((unit) => unit.previousSibling?.textContent)
      .concat(screen.getByText(/^Overall · /).previousSibling?.textContent);
  const { container } = await open(SCOUTED, 'home-7', 'football', 'Scouting');
  const estimated = new Set(ratings());
  fireEvent.change(screen.getByRole('spinbutton', { name: 'Minutes played' }), { target: { value: '90' } });
  const typed = new Set(ratings());
  expect([estimated.size, typed.size]).toEqual([1, 1]);
  // Without this the test would also pass on a page that ignores the typed minutes.
  expect(typed).not.toEqual(estimated);

  fireEvent.keyDown(screen.getByRole('combobox', { name: 'Compare With Another Player' }), { key: 'Enter' });
  // The options exist only once the list is open, so they are waited for.
  fireEvent.click(await screen.findByRole('option', { name: /9/ }));
  expect(container.textContent).not.toMatch(/NaN|undefined/);
  // The comparison has to use the rating for the typed minutes too, not the estimated one.
  expect(card('Compare With Another Player').textContent).toContain([...typed][0]);
});

test('nobody is judged whom nobody watched', async () => {
  // Player 8 only receives the pass: an event that somebody else made is not enough to judge him
  // by.
  await open('5 home pass 9→8 Complete', 'home-8', 'football', 'Scouting');
  // An assertion in itself: getByText throws when the sentence is not there.
  screen.getByText('No scouting events for this player yet.');
  expect(screen.queryByText('Recommendation')).toBeNull();
});

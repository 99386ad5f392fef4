// @vitest-environment happy-dom

import { cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { LanguageProvider } from '../core/texts/lang';
import { ratedBoard } from '../model/ratings/playerRating';
import { readMatch } from '../model/samples/matchText';
import { DEFAULT_MATCH } from '../model/sport';
import { keptMatchOf } from '../model/stats/goalsAgainst';
import { keepingOf } from '../model/stats/saves';
import { StaticMatchProvider } from '../session/StaticMatchProvider';
import { GoalkeeperEventLog } from './goalkeeper/GoalkeeperEventLog';
import { GoalkeeperReport } from './goalkeeper/GoalkeeperReport';
import { PhysicalEndurancePanel } from './PhysicalEndurancePanel';
import { PlayerVsTeamActions } from './PlayerVsTeamActions';

// Tests share one document, and screen searches all of it: what one test leaves behind could be
// found by the next.
afterEach(cleanup);

/**
 * Home has two tackles, one won and one lost, and a pressure; away has three tackles, all won, by
 * two players. The expected figures below follow from this.
 */
const { events, homePlayers, awayPlayers } = readMatch(`
  10 home tackle 4 Outcome=Won, 5400 home tackle 4 Outcome=Lost, 20 home pressure 5,
  30 away tackle 7 Outcome=Won, 31 away tackle 7 Outcome=Won, 5300 away tackle 8 Outcome=Won`);

/**
 * The provider holds the match above in every test. Panels also take events as props, and the
 * later tests pass their own there.
 */
const show = (content: ReactNode) =>
  render(
    <LanguageProvider>
      <StaticMatchProvider match={DEFAULT_MATCH} events={events} players={[...homePlayers, ...awayPlayers]}>
        {content}
      </StaticMatchProvider>
    </LanguageProvider>,
  );

/**
 * Everyone is given 90 minutes, so time on the pitch cannot set the players apart.
 */
const board = ratedBoard(events, { ...keptMatchOf(events), isScouting: true, minutesOf: () => 90 });

test('endurance leads with the viewed team, compares both and ranks its players', () => {
  const onSelect = vi.fn();
  show(
    <PhysicalEndurancePanel
      events={events}
      board={board}
      players={awayPlayers}
      side="away"
      onSelectPlayer={onSelect}
    />,
  );
  expect(screen.getByText('3W / 0L')).toBeTruthy();
  // The selector takes only a label that is a span within a span. Two levels up is the line that
  // holds the figures of both teams too.
  const duels = screen.getByText('Ground duels', { selector: 'span > span' }).parentElement!.parentElement!;
  // Home's 2 stands before the label and away's 3 after it. The pressure is not a duel, or home
  // would have 3.
  expect(duels.textContent).toMatch(/^2.*Ground duels3/);

  // The first row is the heading.
  const rows = within(screen.getByRole('table')).getAllByRole('row').slice(1);
  expect(rows).toHaveLength(2);
  expect(rows[0]!.getAttribute('aria-selected')).toBe('true');
  // Its report is asked for, not the player's own view.
  fireEvent.click(within(rows[1]!).getByRole('button'));
  // The click on the button bubbles up through the row, which must not take it for a click of its
  // own.
  expect(onSelect).not.toHaveBeenCalled();
  fireEvent.click(rows[1]!);
  expect(onSelect).toHaveBeenCalledOnce();
});

test('a keeper of whom nothing was tagged is told so, an outfield player has no goalkeeping at all', () => {
  // Only the position differs between the two cases. The number 0 stands for none and is shown as
  // a dash in the text expected below.
  const player = (position: string) => ({
    id: 'p',
    name: 'Sam',
    number: 0,
    position,
    teamId: 'home' as const,
  });
  const { container } = show(<GoalkeeperReport player={player('ST')} playerEvents={[]} />);
  expect(container.textContent).toBe('');
  cleanup();
  show(<GoalkeeperReport player={player('GK')} playerEvents={[]} />);
  expect(screen.getByText('No goalkeeper tags logged yet for —.Sam.')).toBeTruthy();
});

test("the log of a keeper tells goals and saves from what else he did, also where the button doesn't", () => {
  const told = readMatch(`10 home gk-primary 1 type=Shot_Saved, 20 home gk-additional 1 type=Goal_Conceded,
    30 home gk-primary 1 type=Keeper_Sweeper`).events;
  const saves = keepingOf(told, 'football').saves;
  const { container } = show(<GoalkeeperEventLog events={told} saves={saves} />);
  // Takes the mark at the end of each line, GA or SV; a line without one gives undefined and still
  // counts, so the order is checked too.
  const lines = [...container.querySelectorAll('li')].map(
    ({ textContent }) => textContent?.match(/GA$|SV$/)?.[0],
  );
  expect(lines).toEqual(['SV', 'GA', undefined]);
});

test('dribbles and lost balls are challenges on the map, as its legend says', () => {
  const { events: own } = readMatch(`
    10 home dribble 4 Outcome=Successful, 20 home ball-loss 4, 30 home tackle 4 Outcome=Won, 40 home pass 4`);
  // All four get the same place on the pitch, so that none is missing from a map for want of one.
  const located = own.map((event) => ({ ...event, x: 50, y: 50 }));
  show(<PlayerVsTeamActions players={homePlayers} events={located} />);
  // The title's parent holds the title and its count, hence "Challenges3": dribble, lost ball and
  // tackle. The pass is only among all 4 actions.
  const countOf = (title: string) => screen.getByText(title).parentElement!.textContent;
  expect([countOf('Challenges'), countOf('All actions')]).toEqual(['Challenges3', 'All actions4']);
});

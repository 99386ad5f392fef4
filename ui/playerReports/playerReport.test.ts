/*
 * Follows one told match through the links of a player, the tallies made from them, the scouting
 * dossier and the pages of action spots. All tests look at home-7 and share the events, players
 * and scouting buttons set up at the top, which they copy or filter but do not change. The match
 * has markers for both halves, so that figures per half can be checked.
 */
import { expect, test } from 'vitest';
import { reportButtonsOf } from '../boards/reportButtons';
import type { MatchEvent } from '../core/data/records';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { readMatch } from '../model/samples/matchText';
import { buildScoutingDossier } from './dossier/dossierData';
import { countLinkRoles, linkedEventsOf, linkTallies } from './links/linkedActions';
import { visualActionPages } from './visual/pagesOfPlayer';

/**
 * The events are kept aside under told, because the tackle still has to be given the player it
 * names.
 */
const { homePlayers, awayPlayers, ...told } = readMatch(`
  0 home match-start 1st_Half
  10 home pass 7→9 Outcome=Complete @20,50→60,40
  20 home pass 9→7 Outcome=Complete @60,40→80,50
  30 away tackle 4 Outcome=Won
  40 home shot 7 Goal @90,50
  41 home shot 8→7 Blocked
  50 home pass 7→7 Outcome=Incomplete
  2700 home match-start 2nd_Half
  3000 home pass 7→9 Outcome=Complete`);
/** An opponent's action can name a player, too. */
const events = told.events.map((event) =>
  event.type === 'tackle' ? { ...event, receiverId: 'home-7' } : event,
);
const players = [...homePlayers, ...awayPlayers];
const [scouting] = createDefaultPanelsForSport('football').filter(({ name }) => name === 'Scouting');
const buttons = reportButtonsOf(scouting!.buttons);

test('events are linked with whoever acted or received; nobody is linked with himself', () => {
  const links = linkedEventsOf(events, 'home-7');
  // The pass from 7 to himself at 50 and the shot at 40 stay as own events without another player.
  // The shot by 8 is opposed, though he is a teammate.
  expect(links.map(({ event, role, linkedPlayerId }) => [event.timestamp, role, linkedPlayerId])).toEqual([
    [10, 'own', 'home-9'],
    [20, 'received', 'home-9'],
    [30, 'opposed', 'away-4'],
    [40, 'own', undefined],
    [41, 'opposed', 'home-8'],
    [50, 'own', undefined],
    [3000, 'own', 'home-9'],
  ]);
  expect(countLinkRoles(links)).toEqual({ own: 4, received: 1, opposed: 2, related: 3, total: 7 });
  const named = (list: { player: { id: string }; count: number }[]) =>
    list.map(({ player, count }) => `${player.id} ${count}`);
  // With away-4 gone from the players, his tackle has nobody to be listed under. Above it still
  // counts among the 2 opposed, while the tally is left with home-8.
  const tallies = linkTallies(
    links,
    players.filter(({ id }) => id !== 'away-4'),
  );
  // The lists come in the order passesTo, receivesFrom, opposedBy. The passes at 10 and 3000 make
  // the 2 for home-9.
  expect(Object.values(tallies).map(named)).toEqual([['home-9 2'], ['home-9 1'], ['home-8 1']]);
});

test('a tag of the dossier shows the sub-tags of the events that it counts, whatever they are called', () => {
  const own = events.filter(({ playerId }) => playerId === 'home-7');
  // The label no longer fits any button, so the events can reach their tags only by type.
  const renamed = own.map((event): MatchEvent => ({ ...event, eventLabel: 'An older name' }));
  // A type without a button, used twice below under two ids. Both copies come from the pass at 10
  // and so fall in the first half and have a place.
  const unknown = { ...own[0]!, id: 'x', type: 'my-type', eventLabel: 'Press' };
  const { usedTags, unusedTags, totals } = buildScoutingDossier({
    events: [...renamed, unknown, { ...unknown, id: 'y' }],
    buttons,
    players,
    allEvents: events,
  });
  // The passes at 10 and 50 are in the first half, the one at 3000 in the second. Events without a
  // button are gathered under a key made from their label.
  expect(usedTags.map(({ key, label, stats, h1, h2 }) => [key, label, stats.total, h1, h2])).toEqual([
    [expect.any(String), 'Pass', 3, 2, 1],
    [expect.any(String), 'Shot', 1, 1, 0],
    ['orphan-Press', 'Press', 2, 2, 0],
  ]);
  const logged = usedTags[0]!.subTags.flatMap(({ category, values }) =>
    values.filter(({ count }) => count > 0).map(({ value, count }) => `${category}: ${value} ${count}`),
  );
  expect(logged).toEqual(
    expect.arrayContaining(['Outcome: Complete 2', 'Outcome: Incomplete 1', 'Receiver: 9 Home 9 2']),
  );
  // Only the pass and shot buttons are used; the tag for Press takes no button away.
  expect(unusedTags).toHaveLength(buttons.length - 2);
  // The total is the player's 4 events and the 2 added. Located are the pass at 10, the shot and
  // both copies.
  expect(totals).toMatchObject({ total: 6, located: 4 });
});

test('only buttons with places have a page, the busiest first', () => {
  const own = events.filter(({ playerId }) => playerId === 'home-7');
  const pages = (maxTypes: number) =>
    visualActionPages(own, events, buttons, maxTypes).map(({ button, located, matched }) => [
      button.eventType,
      located,
      matched.length,
    ]);
  // A page counts all events of its button, with or without a place: of the 3 passes just one is
  // located.
  expect(pages(6)).toEqual([
    ['pass', 1, 3],
    ['shot', 1, 1],
  ]);
  expect(pages(1)).toHaveLength(1);
});

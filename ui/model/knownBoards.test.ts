/*
 * Pins down how boards are recognised when only an id or a name is known. answersFor puts the
 * board's kind and the name of each rule that says yes into one string, so a case fails on an
 * unexpected yes as well as on a missing one.
 */
import { expect, test } from 'vitest';
import { panelBelongsToSport } from './coreBoards';
import { isGamePhaseEvent } from './gamePhaseMarkers';
import {
  isDetailedFlowPanel,
  isIndividual2Panel,
  isLivePanel,
  isQuickFlowPanel,
  isRecordFirstPanel,
  isTeamStatsPanel,
  panelKindOf,
} from './tagPanel';

/** What the rules say of a board that stores nothing but this id or this name, and of its events. */
function answersFor(id: string, name: string): string {
  const panel = { id, name };
  // The type 'x' is neutral, so a yes for phase markers can come only from the board's id or name.
  const event = { type: 'x', panelId: id, panelName: name };
  const answers = {
    quick: isQuickFlowPanel(panel),
    detailed: isDetailedFlowPanel(panel),
    'record-first': isRecordFirstPanel(panel),
    'Individual 2': isIndividual2Panel(panel),
    'Teams Stats': isTeamStatsPanel(panel),
    live: isLivePanel(panel),
    'phase markers': isGamePhaseEvent(event),
    handball: panelBelongsToSport(panel, 'handball'),
  };
  // Entries keep their order of insertion, so the expected strings must list the rules in the
  // order above.
  const given = Object.entries(answers).filter(([, answer]) => answer);
  return [panelKindOf(panel), ...given.map(([text]) => text)].join(', ');
}

// The rules differ between a board's id and its name, and between boards that look alike: stored boards
// and events rely on each of these answers.
test.each([
  ['panel-individual', 'individual, quick'],
  ['Individual', 'individual, quick'],
  ['panel-individual-2', 'custom, Individual 2'],
  ['Individual 2', 'custom, Individual 2'],
  ['panel-scouting', 'individual, detailed'],
  ['Scouting', 'individual, detailed'],
  ['panel-game-phases', 'phases, phase markers'],
  ['Game Phases', 'phases, phase markers'],
  ['Standard', 'phases'],
  ['Team Phases', 'phases'],
  ['panel-advanced', 'custom'],
  ['Advanced', 'phases'],
  ['panel-phases', 'custom, Teams Stats'],
  ['Teams Stats', 'team, Teams Stats'],
  ['panel-handball-individual', 'custom, handball'],
  ['Handball Individual', 'custom, handball'],
  ['panel-handball-phases', 'custom, handball'],
  ['Handball Phases', 'custom, handball'],
  ['panel-handball-live', 'custom, live, handball'],
  ['Handball Live', 'custom, live, handball'],
  ['Handball Live Tag', 'custom, live, handball'],
  ['My board', 'custom'],
])('%s is known as: %s', (idOrName, answers) => {
  // The other half gets 'own' or 'My board', which match no known board, so the tested half
  // decides alone.
  const isId = idOrName.startsWith('panel-');
  expect(answersFor(isId ? idOrName : 'own', isId ? 'My board' : idOrName)).toBe(answers);
});

test('the name of one board beside the id of another', () => {
  // The kind comes from whichever matching board stands first in KNOWN_BOARDS, not from the id:
  // Scouting precedes the game phases there. The other rules may still answer for both boards.
  expect(answersFor('panel-game-phases', 'Scouting')).toBe('individual, detailed, phase markers');
  expect(answersFor('panel-individual-2', 'Individual')).toBe(
    'individual, quick, record-first, Individual 2',
  );
  expect(answersFor('panel-phases', 'Game Phases')).toBe('phases, Teams Stats, phase markers');
});

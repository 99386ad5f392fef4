import { expect, test } from 'vitest';
import type { MatchEvent } from '../core/data/records';
import { countButtonEvents, eventMatchesButton, eventsInPanelScope, eventsOfButtons } from './panelScope';

const event = (more: Partial<MatchEvent>): MatchEvent => ({
  id: 'e',
  type: 'pass',
  timestamp: 0,
  playerId: 'p1',
  teamId: 'home',
  ...more,
});
const teamsStat = (value: string) => ({ subTags: [{ category: 'TeamsStats', value }] });

test.each([
  { asked: ['', ''], of: { panelId: '' }, inScope: false },
  { asked: ['', 'own-board'], of: { panelId: 'own-board' }, inScope: true },
  { asked: ['', 'own-board'], of: { panelId: 'own-board', type: 'match-start' }, inScope: false },
  { asked: [' Wings ', ''], of: { panelId: 'any', panelName: 'Wings ' }, inScope: true },
  { asked: ['Wings', 'board-1'], of: { panelName: 'Wings' }, inScope: true },
  { asked: ['Wings', 'board-1'], of: { panelId: 'board-2', panelName: 'Wings' }, inScope: false },
  {
    asked: ['Individual', 'panel-individual'],
    of: { panelId: 'panel-individual-2', panelName: 'Individual' },
    inScope: false,
  },
  {
    asked: ['Individual', 'panel-individual'],
    of: { panelId: 'panel-individual-2', panelName: 'Individual 2' },
    inScope: true,
  },
  { asked: ['Game Phases', 'x'], of: { type: 'phase-build-up' }, inScope: true },
  { asked: ['Handball Phases', ''], of: { panelKind: 'phases' }, inScope: true },
  { asked: ['Teams Stats', ''], of: teamsStat(' Goals '), inScope: true },
  { asked: ['Teams Stats', ''], of: teamsStat(' '), inScope: false },
  { asked: ['constructor', ''], of: {}, inScope: false },
])('asked for $asked, $of is in scope: $inScope', ({ asked: [name, id], of, inScope }) => {
  expect(eventsInPanelScope([event(of)], name, id)).toHaveLength(inScope ? 1 : 0);
});

test.each([
  { button: { label: 'Long Ball', eventType: '' }, of: { eventLabel: ' long ball' }, matches: true },
  { button: { label: 'Any', eventType: ' pass ' }, of: { eventLabel: 'Other' }, matches: true },
  { button: { label: 'Goals', eventType: '' }, of: teamsStat('goals'), matches: true },
  { button: { label: 'Shot', eventType: 'shot' }, of: {}, matches: false },
  { button: { label: '7', eventType: 'pass' }, of: { eventLabel: '7' }, matches: false },
  { button: { label: ' ', eventType: 'pass' }, of: {}, matches: false },
])('button $button made $of: $matches', ({ button, of, matches }) => {
  expect(eventMatchesButton(event(of), button)).toBe(matches);
  expect(eventsOfButtons([event(of), event(of)], [button])[0]).toHaveLength(matches ? 2 : 0);
});

test.each([
  { of: { eventLabel: 'High Press' }, counts: ['High Press'] },
  { of: { eventLabel: ' counter  press' }, counts: ['Counter Press'] },
  { of: { eventLabel: 'High Press 03' }, counts: ['High Press'] },
  { of: { eventLabel: 'ضغط خاص' }, counts: ['ضغط خاص'] },
  // Renamed since, or never named: the type decides, if it can.
  { of: { eventLabel: 'Old name', type: 'pass' }, counts: ['ضغط خاص'] },
  { of: { eventLabel: 'High Press (Copy)' }, counts: [] },
  { of: { eventLabel: '7' }, counts: ['High Press', 'Counter Press'] },
  { of: { ...teamsStat('counter press'), type: 'shot' }, counts: ['Counter Press'] },
  { of: { type: 'shot' }, counts: [] },
])('beside copies of buttons $of counts for $counts', ({ of, counts }) => {
  const buttons = [
    { label: 'High Press', eventType: 'phase-high-press' },
    { label: 'Counter Press', eventType: 'phase-high-press' },
    { label: 'ضغط خاص', eventType: 'pass' },
    { label: 'No type', eventType: '' },
  ];
  const made = eventsOfButtons([event({ type: 'phase-high-press', ...of })], buttons);
  expect(buttons.filter((_, index) => made[index]!.length > 0).map(({ label }) => label)).toEqual(counts);
});

test('countButtonEvents can keep to one team', () => {
  const events = [event({}), event({ teamId: 'away' }), event({ type: 'shot' })];
  const button = { label: 'Pass', eventType: 'pass' };
  expect([countButtonEvents(events, button), countButtonEvents(events, button, 'away')]).toEqual([2, 1]);
});

/*
 * Checks the steps by which a marker gets its colour, from the phase's own type through its label
 * to the defaults, for football and handball events.
 */
import { expect, test } from 'vitest';
import { eventMarkerColor, GAME_PHASE_MARKERS } from './gamePhaseMarkers';

// "hb-phase-x" has no colour of its own, so "Kick Off 02" is matched without its number.
test.each([
  { name: 'the colour of its phase', event: { type: 'phase-att-3rd' }, color: '#0f172a' },
  {
    name: 'the colour of its label on a phases board',
    event: { type: 'hb-phase-x', panelKind: 'phases', eventLabel: 'Kick Off 02' },
    color: '#0284c7',
  },
  { name: 'one colour for other phases', event: { type: 'x', panelName: ' Game Phases' }, color: '#4f46e5' },
  { name: 'the colour of its type', event: { type: 'shot' }, color: 'hsl(0, 84%, 60%)' },
  { name: 'the colour of its class in the catalogue', event: { type: 'hb-goal' }, color: 'hsl(0, 84%, 60%)' },
  {
    name: 'the colour of its button in handball',
    event: { type: 'hb-phase-6-0-defence', panelKind: 'phases' },
    color: '#6366f1',
  },
  { name: 'the default for an unknown type', event: { type: 'x' }, color: 'hsl(217, 91%, 60%)' },
])('a marker has $name', ({ event, color }) => expect(eventMarkerColor(event)).toBe(color));

// The map has one key per type, so a phase left out or listed twice changes the size.
test('all phase types have a colour', () => expect(GAME_PHASE_MARKERS.size).toBe(27));

/*
 * Checks how `newEvent` fills in what a press leaves open. A row of the table gives the extras of
 * one press, the same moment stands behind all rows, and `toMatchObject` compares just the fields
 * that the row names.
 */
import { expect, test } from 'vitest';
import { newEvent } from './newEvent';

/**
 * The press comes so early that the default lead matters: 2 - 3 would start the clip at -1, which
 * is raised to 0, while the end is 2 + 5 = 7.
 */
const moment = { currentTime: 2, videoId: 'v1', selectedPlayerId: 'p1', selectedTeamId: 'away' } as const;

test.each([
  {
    name: 'takes the selected player without a board',
    extras: {},
    event: { playerId: 'p1', teamId: 'away' },
  },
  { name: 'and on an individual board', extras: { panelName: 'Scouting' }, event: { playerId: 'p1' } },
  {
    name: 'not on a team board',
    extras: { panelKind: 'phases', panelName: 'Game Phases' },
    event: { playerId: '' },
  },
  {
    name: 'the name tells an individual board for football only',
    extras: { panelKind: 'custom', panelName: 'Handball Individual' },
    event: { playerId: '' },
  },
  { name: 'an empty player counts', extras: { playerId: '' }, event: { playerId: '' } },
  { name: 'no place is invented', extras: {}, event: { x: undefined, y: undefined } },
  { name: 'a place at the corner stays', extras: { x: 0, y: 0 }, event: { x: 0, y: 0 } },
  { name: 'the clip starts with the video at the earliest', extras: {}, event: { startClip: 0, endClip: 7 } },
  {
    name: 'a press of a moment ago keeps its time',
    extras: { timestamp: 50, preDuration: 10, endClip: 90 },
    event: { timestamp: 50, startClip: 40, endClip: 90 },
  },
])('a new event: $name', ({ extras, event }) =>
  expect(newEvent('shot', undefined, undefined, extras, moment)).toMatchObject(event),
);

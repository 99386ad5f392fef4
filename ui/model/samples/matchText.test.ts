/*
 * Pins down the short text notation for matches from both sides: a sample is read into full events
 * and players, and a list of faulty texts has to throw. The sample covers clock times, passes with
 * receivers, a second video, a time range and both sports.
 */
import { expect, test } from 'vitest';
import { readMatch } from './matchText';

test('a match is read as the application stores it', () => {
  const { events, homePlayers, awayPlayers } = readMatch(`
    0 home match-start 1st_Half, 10 home pass 7→9 Complete @30,41→60.4,46,
    14 home shot 9 Off_Target Foot=Left
    second:5.5 away hb-shot 4 Goal 2nd_Half
    30-42 home phase-build-up`);
  // Only the named fields are compared. The clip of the pass runs from 3 seconds before to 5
  // after, and its note rounds 60.4 to 60 while endX keeps the fraction.
  expect(events).toMatchObject([
    { notes: 'Half started: 1st Half', playerId: '', subTags: [{ category: 'Half', value: '1st Half' }] },
    {
      id: 'e2',
      timestamp: 10,
      playerId: 'home-7',
      receiverId: 'home-9',
      notes: '→ 9 Home 9 • @ (30,41) → (60,46)',
      subTags: [
        { category: 'Outcome', value: 'Complete' },
        { category: '__receiver', value: 'home-9' },
      ],
      ...{ x: 30, y: 41, endX: 60.4, endY: 46, startClip: 7, endClip: 15 },
      ...{ panelName: 'Individual', panelKind: 'individual', eventLabel: 'Pass', videoId: null },
    },
    {
      subTags: [
        { category: 'Outcome', value: 'Off Target' },
        { category: 'Foot', value: 'Left' },
      ],
    },
    {
      ...{ timestamp: 5.5, teamId: 'away', videoId: 'second', panelName: 'Handball Individual' },
      subTags: [
        { category: 'Outcome', value: 'Goal' },
        { category: 'Half', value: '2nd Half' },
      ],
    },
    { timestamp: 42, startClip: 30, endClip: 42, notes: 'Duration: 12s', panelKind: 'phases' },
  ]);
  // Players arise from the shirt numbers in the text, receivers included; number 9 appears twice
  // there but yields one player.
  expect([...homePlayers, ...awayPlayers].map(({ id, number }) => [id, number])).toEqual([
    ['home-7', 7],
    ['home-9', 9],
    ['away-4', 4],
  ]);
});

test.each([
  '10 hme pass',
  '10 home pas 7',
  '10 home pass 7->9',
  '10 home pass 7→',
  '10 home shot Gaol',
  '10 home shot Outcome=',
  '10 home pass @30,410',
  '10 home pass, 12 home',
  '10 home pass,12 home pass',
  '42-30 home phase-build-up',
  '0 home match-start',
])('"%s" is a typo', (text) => expect(() => readMatch(text)).toThrow());

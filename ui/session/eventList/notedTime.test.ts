import { expect, test } from 'vitest';
import type { MatchEvent, SubTag } from '../../core/data/records';
import { matchFilm } from '../../model/stats/matchFilm';
import { notedTime } from './notedTime';

const at = (minute: number, more: Partial<MatchEvent> = {}): MatchEvent => ({
  id: `${minute}`,
  type: 'pass',
  timestamp: minute * 60,
  playerId: '',
  teamId: 'home',
  videoId: 'v',
  ...more,
});
const start = (minute: number, half: string) =>
  at(minute, {
    type: 'match-start',
    notes: `Half started: ${half}`,
    subTags: [{ category: 'Half', value: half }],
  });
/** Kick-off at 2:00, and after the break at 60:00. */
const film = matchFilm([start(2, '1st Half'), at(3), at(46), start(60, '2nd Half'), at(61), at(100)]);

const half = (value: string): SubTag => ({ category: 'Half', value });
const bar = (minute: string, value: string) => ({
  notes: `OFF 7 Sami → ON 9 Omar @ ${minute}' (Tactical)`,
  subTags: [{ category: 'Minute', value: minute }, half(value)],
});

test.each<[string, number, number, Partial<MatchEvent>, Partial<MatchEvent>]>([
  [
    'a substitution that goes over to the second half',
    41,
    84.5,
    bar('40', '1st Half'),
    bar('70', '2nd Half'),
  ],
  ['one that was noted in the wrong half', 84.5, 85.5, bar('45', '1st Half'), bar('71', '2nd Half')],
  ['a half chosen by hand, while the event stays in its own', 10, 11, { subTags: [half('2nd Half')] }, {}],
  [
    'a half chosen by hand, left by the event',
    10,
    70,
    { subTags: [half('1st Half')] },
    { subTags: [half('2nd Half')] },
  ],
  ['a minute that somebody has written', 10, 70, { notes: "late @ 9'" }, {}],
])('%s', (_, from, to, noted, expected) => {
  const { subTags, notes } = noted;
  expect(notedTime(at(to, noted), from * 60, film, [])).toEqual({ subTags, notes, ...expected });
});

test('a live goal that was added in the break takes the clock of its half from the tags around it', () => {
  const live = (minute: number, half: string, clock: number) => {
    const subTags = Object.entries({ HbHalf: half, HbClock: `${clock}` });
    return at(minute, {
      type: 'hb-live-goal',
      subTags: subTags.map(([category, value]) => ({ category, value })),
    });
  };
  const played = [start(2, '1st Half'), live(20, '1', 900), start(50, '2nd Half')];
  const handball = matchFilm(played, [], 'handball');
  const moved = live(22, '2', 1800);
  expect(notedTime(moved, 3120, handball, played).subTags).toEqual(live(22, '1', 1020).subTags);
});

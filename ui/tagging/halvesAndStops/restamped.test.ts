import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { matchFilm } from '../../model/stats/matchFilm';
import { halfFields } from './periodEvents';
import { restamped } from './restamped';

const event = (id: string, timestamp: number, rest: Partial<MatchEvent>): MatchEvent => ({
  id,
  type: 'hb-live-goal',
  playerId: '',
  teamId: 'home',
  videoId: 'v',
  timestamp,
  ...rest,
});
const startAt = (second: number) =>
  event('start', second, { type: 'match-start', ...halfFields('1st Half') });
const goal = (id: string, second: number, clock: number) => {
  const subTags = Object.entries({ HbHalf: '1', HbClock: `${clock}` });
  return event(id, second, { subTags: subTags.map(([category, value]) => ({ category, value })) });
};

test('a clock that was started too early and stood until the kick-off counts from there', () => {
  // It ran for 40 seconds of the warm-up, and went on at the kick-off.
  const goals = [goal('a', 600, 340), goal('b', 900, 640)];
  const filmFrom = (second: number) => matchFilm([startAt(second), ...goals], [], 'handball');
  const patches = restamped([startAt(0), ...goals], filmFrom(0), filmFrom(300), 1);
  const clockOf = (id: string) =>
    patches.get(id)?.subTags?.find(({ category }) => category === 'HbClock')?.value;
  expect(['a', 'b'].map(clockOf)).toEqual(['300', '600']);
});

test('a pause in the first file of the camera stays in the clock of the next one', () => {
  // Started three minutes too early. The clock stood for a minute before the first file was over.
  const goals = [goal('b', 100, 880), goal('a', 300, 240)];
  goals[0]!.videoId = 'w';
  const videos = [
    { id: 'v', duration: 900 },
    { id: 'w', duration: 1500 },
    { id: 'x', duration: 900 },
  ];
  const filmFrom = (second: number) => matchFilm([startAt(second), ...goals], videos, 'handball');
  const patches = restamped([startAt(60), ...goals], filmFrom(60), filmFrom(240), 1);
  const clockOf = (id: string) =>
    patches.get(id)?.subTags?.find(({ category }) => category === 'HbClock')?.value;
  expect(['a', 'b'].map(clockOf)).toEqual(['60', '700']);
});

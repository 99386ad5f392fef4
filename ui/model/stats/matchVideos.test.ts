/*
 * Checks that the figures of a match do not depend on how many videos it was filmed in. The demo
 * match is set up once as a single recording and once as two whose seconds restart after the
 * break, and minutes, endurance, momentum, order, attack sequences and halves are compared between
 * the two. Short written matches then cover figures asked for without a list of videos, halves
 * that no marker separates, and events that exist only in the second video.
 */
import { expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { squadEnduranceIndex, teamEnduranceIndex } from '../ratings/endurance';
import { estimateMinutesPlayed, matchSpanMinutes } from '../ratings/minutesPlayed';
import { computeMatchMomentum } from '../ratings/momentum';
import { buildAllReportsDemo } from '../samples/allReportsDemo';
import { readMatch } from '../samples/matchText';
import { findAttackSequences } from './attackSequences';
import { estimateEventDurations, inOrderOfTime, panelTimingSummary } from './eventDurations';
import { splitByHalf } from './halves';
import { videoStarts } from './matchVideos';

const HALF_SECONDS = 2700;
/**
 * Both last exactly one half, so the second begins at 2700 on the match clock and every moved
 * event gets its old second back.
 */
const VIDEOS = ['first', 'second'].map((id) => ({ id, duration: HALF_SECONDS }));

const demo = buildAllReportsDemo();
const inOne = demo.events.map((event) => ({ ...event, videoId: 'whole' }));
/** The same match, filmed anew after the break. */
const inTwo = inOne.map((event): MatchEvent => {
  // An event at exactly 2700 opens the second video, at its second 0.
  const isSecond = event.timestamp >= HALF_SECONDS;
  const start = isSecond ? HALF_SECONDS : 0;
  // Clip bounds move by the same start as the timestamp; a bound that is absent or 0 stays as it
  // is.
  const clip = {
    startClip: event.startClip && event.startClip - start,
    endClip: event.endClip && event.endClip - start,
  };
  return { ...event, ...clip, timestamp: event.timestamp - start, videoId: isSecond ? 'second' : 'first' };
});
/**
 * The copies differ in timestamps and video ids, so results that hold events are compared by event
 * id alone.
 */
const idsOf = (events: readonly MatchEvent[]) => events.map(({ id }) => id);

test('a match has the same figures in one video and in two', () => {
  // No list of videos is passed here, so the spans may differ by up to a minute.
  expect(Math.abs(matchSpanMinutes(inOne) - matchSpanMinutes(inTwo))).toBeLessThanOrEqual(1);
  const minutes = (events: MatchEvent[], videos?: typeof VIDEOS) =>
    demo.homePlayers.map(({ id }) => {
      const own = events.filter(({ playerId }) => playerId === id);
      return estimateMinutesPlayed(id, own, events, videos);
    });
  expect(minutes(inTwo, VIDEOS)).toEqual(minutes(inOne));
  expect(squadEnduranceIndex(inTwo, demo.homePlayers, inTwo, VIDEOS)).toEqual(
    squadEnduranceIndex(inOne, demo.homePlayers),
  );
  expect(teamEnduranceIndex(inTwo, 'home').index).toBe(teamEnduranceIndex(inOne, 'home').index);
  expect(computeMatchMomentum(inTwo, VIDEOS)).toEqual(computeMatchMomentum(inOne));
  expect(idsOf(inOrderOfTime(inTwo, VIDEOS))).toEqual(idsOf(inOrderOfTime(inOne)));

  // 12 and 8 are spelled out only because the list of videos comes after them.
  const sequences = (events: MatchEvent[], videos?: typeof VIDEOS) =>
    findAttackSequences(events, 'home', 12, 8, videos).map(({ chain }) => idsOf(chain));
  expect(sequences(inTwo, VIDEOS)).toEqual(sequences(inOne));

  const halves = (events: MatchEvent[], videos?: typeof VIDEOS) => {
    const { h1, h2 } = splitByHalf(events, events, videos);
    return [idsOf(h1), idsOf(h2)];
  };
  expect(halves(inTwo, VIDEOS)).toEqual(halves(inOne));
});

test('without the list of videos nothing mixes two of them', () => {
  const { events } = readMatch(`
    a:10 home pass 7, a:100 home shot 9, a:1810 home pass 7
    b:98 home pass 8, b:1210 home shot 9, b:1212 home pass 7`);
  expect(matchSpanMinutes(events)).toBe(50);
  expect(estimateMinutesPlayed('home-7', idsOfPlayer(events, 'home-7'), events)).toBe(31);
  // By bare seconds the pass at b:98 comes two seconds before the shot at a:100; an empty result
  // shows that the two were not chained.
  expect(findAttackSequences(events, 'home')).toEqual([]);
  // Without clip bounds the expected durations follow from the gaps between timestamps alone.
  const bare = events.map(({ startClip, endClip, ...event }) => event);
  // After e2 its own video is silent for 1710 seconds, which count as 180; e5 lasts the 2 seconds
  // until e6, and e6, the last of its video, gets 12. If the videos were mixed, e4 at 98 would end
  // at e2 after 2 seconds.
  expect(Object.fromEntries(estimateEventDurations(bare))).toMatchObject({ e2: 180, e4: 180, e5: 2, e6: 12 });
  expect(panelTimingSummary(bare).totalSec).toBe(90 + 180 + 12 + 180 + 2 + 12);
});

/**
 * Gives the events themselves, not their ids. The test above may use it before this line because
 * vitest runs test callbacks after the whole module has been evaluated.
 */
const idsOfPlayer = (events: readonly MatchEvent[], id: string) =>
  events.filter(({ playerId }) => playerId === id);

test('halves that nothing marks begin with their videos', () => {
  // The first half had seven minutes more, and the camera ran before kick-off.
  const videos = [
    { id: 'a', duration: 3300 },
    { id: 'b', duration: null },
  ];
  // On the match clock these stand at 200, 3200, 3305 and 6100 seconds. The second one lies past
  // 2700 and still belongs to the first half, so a fixed 45-minute limit would fail here.
  const { events } = readMatch('a:200 home pass 7, a:3200 home pass 7, b:5 home pass 7, b:2800 home pass 7');
  const { h1, h2 } = splitByHalf(events, events, videos);
  expect([idsOf(h1), idsOf(h2)]).toEqual([
    ['e1', 'e2'],
    ['e3', 'e4'],
  ]);
});

test('the events of the second video alone begin at its first second', () => {
  const { events } = readMatch('b:5 home pass 7, b:600 home shot 9');
  // Video a has no events and precedes the first one that has, so its 2700 seconds are not counted
  // and b starts at 0 instead of 2700.
  expect(videoStarts(events, [{ id: 'a', duration: 2700 }, { id: 'b' }])).toEqual(new Map([['b', 0]]));
});

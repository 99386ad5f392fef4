import { expect, test } from 'vitest';
import type { MatchEvent, Sport } from '../../core/data/records';
import { formatHbClock, hbMatchClock, readHbClock } from '../../model/handballLive/matchClock';
import { halfAt, type MatchHalf, matchFilmWith, minutesBeforeHalf } from '../../model/stats/matchFilm';
import { withMatchTime } from '../../model/stats/matchTime';
import { chosenHalf, type HalfChange, withHalfChange } from './chosenHalf';

/*
 * Evenings as people have them: up to three boards go through a match, one after the other, and on each something goes wrong
 * in one half. Whatever is chosen, at the end each tag counts for the half and the minute in which it was played.
 */

const LIVE = 'panel-handball-live';
const BOARDS: Record<Sport, string[]> = { football: ['a', 'b', 'c'], handball: [LIVE, 'b', 'c'] };
/** Minutes of the film between which each half was played. */
const PLAYED: Record<Sport, (readonly [from: number, to: number])[]> = {
  football: [
    [2, 49],
    [62, 110],
    [114, 130],
    [131, 147],
  ],
  handball: [
    [2, 32],
    [44, 74],
  ],
};
/** Minutes of the film at which the camera began a file. */
const FILES: Record<Sport, number[][]> = {
  football: [[0], [0, 58], [0, 30], [0, 59, 112], [0, 20, 40, 60], [0, 60, 80, 100]],
  handball: [[0], [0, 40], [0, 20], [0, 20, 42]],
};
const MISHAPS = [
  'none',
  'slip',
  'slip, and five seconds back',
  'slip seen late',
  'slip with tags',
  'tagged before the start',
  'started late',
  'started early',
  'ended early',
  'ended early, with tags',
  'look back',
] as const;

/** Numbers that are as good as random, and the same each time. */
function seeded(seed: number) {
  let state = ((seed + 1) * 48271 * 48271) % 2147483647;
  return <Item>(list: readonly Item[]): Item => {
    state = (state * 48271) % 2147483647;
    return list[state % list.length]!;
  };
}

function playEvening(seed: number) {
  const oneOf = seeded(seed);
  const sport = oneOf(['football', 'handball'] as const);
  const files = oneOf(FILES[sport]);
  const played = PLAYED[sport].slice(0, oneOf([2, 2, 4]));
  const ends = [...files.slice(1), played.at(-1)![1] + 3];
  const videos = files.map((from, index) => ({ id: `v${index}`, duration: (ends[index]! - from) * 60 }));
  const wanted = new Map<string, string>();
  const story = [`${sport}, files from ${files}`];
  let events: MatchEvent[] = [];
  let [boardId, at, taggedTo, count, isMistaken] = ['', 0, 0, 0, false];

  const here = () => {
    const file = files.findLastIndex((from) => from <= at);
    return { boardId, videoId: videos[file]!.id, second: Math.round((at - files[file]!) * 60) };
  };
  const film = () => matchFilmWith(here().videoId, events, videos, sport);
  const video = () => film().videos.get(here().videoId)!;
  const shown = () => halfAt(video(), here().second).half;
  const store = (list: readonly MatchEvent[]) => {
    events = list
      .map((event) => (event.id ? event : { ...event, id: `start ${count++}` }))
      .sort((a, b) => a.timestamp - b.timestamp);
  };
  const apply = (change: HalfChange | undefined) => change && store(withHalfChange(events, change, here()));

  function choose(half: number, takesOffer = true, isAgain = false) {
    const place = { ...here(), isAgain };
    const { now, offered, isMove } = chosenHalf(events, videos, sport, place, half as MatchHalf);
    apply(now);
    // "It starts here" is true at a kick-off only.
    const isTrue = !isMove || played.some(([kickOff]) => kickOff === at);
    if (takesOffer && offered && isTrue) apply(offered(events));
    // Amid its tags a half begins anew only for who insists.
    else if (takesOffer && isMove && isTrue && !isAgain) choose(half, true, true);
    story.push(`${boardId} at ${at}: ${half}, shown ${shown()}`);
  }
  /** Goes on where the last tags on this board ended. */
  function tag(to: number) {
    for (at = taggedTo + oneOf([0.4, 1.3, 2.2]); at < to; at += oneOf([4, 5.5, 7])) {
      const half = played.findLastIndex(([kickOff]) => kickOff <= at) + 1;
      // The board asks which half a new file shows.
      if (!isMistaken && shown() !== half && video().markers.length === 0) choose(half);
      if (!isMistaken && shown() !== half) expect.fail([...story, `shows another half at ${at}`].join('\n'));
      const { videoId, second } = here();
      const clock = readHbClock({ videoId, at: second }, [], events, film());
      const stamp = { HbHalf: clock.half, HbClock: Math.round(hbMatchClock(clock.half, clock.seconds)) };
      const isLive = boardId === LIVE;
      const subTags = Object.entries(isLive ? stamp : {}).map(([category, value]) => ({
        category,
        value: String(value),
      }));
      const id = `${boardId} at ${at.toFixed(1)}, ${count++}`;
      const type = isLive ? 'hb-live-goal' : 'pass';
      const teamId = 'home';
      store([...events, { id, type, timestamp: second, videoId, playerId: '', teamId, subTags }]);
      const minute = minutesBeforeHalf(half, sport) + Math.floor(at - played[half - 1]![0] + 0.001) + 1;
      // The film of handball runs on while its clock stands: only the live board tells the minute.
      wanted.set(id, sport === 'football' || isLive ? `${half}: ${minute}` : `${half}`);
    }
    taggedTo = to;
  }
  function tagWrongly(to: number) {
    isMistaken = true;
    tag(to);
    isMistaken = false;
  }

  for (const board of BOARDS[sport].slice(0, oneOf([1, 2, 3]))) {
    boardId = board;
    const [mishap, unlucky] = [oneOf(MISHAPS), oneOf(played)];
    for (const [index, half] of played.entries()) {
      const is = half === unlucky ? mishap : 'none';
      const [kickOff, end] = half;
      const number = index + 1;
      story.push(is);
      at = kickOff;
      taggedTo = kickOff;
      if (is.startsWith('slip')) {
        const before = shown();
        choose(oneOf([1, 2, 3, 4].slice(0, played.length).filter((one) => one !== number)), false);
        const isSeenLate = shown() !== before && is !== 'slip';
        if (is === 'slip with tags') tagWrongly(kickOff + 9);
        at = isSeenLate ? kickOff + 9 : kickOff;
        choose(number);
        at = kickOff;
        if (is === 'slip, and five seconds back') {
          at = kickOff - 1 / 12;
          choose(number);
          at = kickOff;
          choose(number);
        }
      } else if (is === 'tagged before the start') {
        tagWrongly(kickOff + 9);
      } else if (is === 'started late') {
        tagWrongly(kickOff + 8);
        at = kickOff + 8;
        choose(number);
        tagWrongly(kickOff + 20);
      } else if (is === 'started early') {
        at = kickOff - 1;
        choose(number);
      } else if (is.startsWith('ended early')) {
        choose(number);
        tag(kickOff + 12);
        at = kickOff + 12;
        if (number < played.length) choose(number + 1, false);
        if (is === 'ended early, with tags') tagWrongly(kickOff + 21);
        at = taggedTo;
      }
      if (['tagged before the start', 'started late', 'started early'].includes(is)) at = kickOff;
      choose(number);
      if (is === 'look back') {
        tag(kickOff + 10);
        at = played[0]![0] + 20;
        choose(number, false);
      }
      tag(end);
    }
  }
  // Whatever somebody does with the menu, he puts it right when he goes to each kick-off.
  for (let times = sport === 'football' && played.length === 2 ? oneOf([2, 6]) : 0; times > 0; times--) {
    at = oneOf(played)[0] + oneOf([-1, 0, 3, 20, 44]);
    choose(oneOf(played.map((_, index) => index + 1)), oneOf([true, false]));
  }
  for (const [index, [kickOff, end]] of played.entries()) {
    at = kickOff;
    for (const _ of [1, 2, 3]) choose(index + 1);
    for (at of files.filter((from) => from > kickOff && from < end))
      if (video().markers.length === 0 || shown() !== index + 1) choose(index + 1);
  }
  const counted = withMatchTime(events, videos, sport).flatMap(({ id, matchTime }) => {
    const { half, minute, added, clock } = matchTime!;
    const text = clock === undefined ? minute + added : Number(formatHbClock(clock).split(':')[0]) + 1;
    return wanted.has(id) ? [[id, wanted.get(id)!.includes(':') ? `${half}: ${text}` : `${half}`]] : [];
  });
  expect(Object.fromEntries(counted), story.join('\n')).toEqual(Object.fromEntries(wanted));
}

test('evenings: whatever is chosen, each tag counts as it was played', () => {
  for (let seed = 0; seed < Number(process.env.EVENINGS ?? 300); seed++) playEvening(seed);
}, 300_000);

import { expect, test } from 'vitest';
import type { MatchEvent, Sport } from '../../core/data/records';
import { matchPossessionFromPhases } from '../possession/possessionSummary';
import { computePpda } from '../possession/ppda';
import { computeMatchMomentum } from '../ratings/momentum';
import { buildAllReportsDemo } from '../samples/allReportsDemo';
import { readMatch } from '../samples/matchText';
import { findAttackSequences } from './attackSequences';
import { panelTimingSummary } from './eventDurations';
import type { TimedVideo } from './eventsByVideo';
import { splitByHalf } from './halves';
import { matchFilm, matchTimeAt } from './matchFilm';
import { eventTimeText, minuteLine, notesInMatch, withMatchTime } from './matchTime';

const HALF = 45 * 60;
const BREAK = 15 * 60;

const demo = buildAllReportsDemo();

interface Shape {
  videos: (string | null)[];
  /** Seconds of their video at which the halves begin. */
  starts: [first: number, second: number];
  known?: TimedVideo[];
}

/** The demo match as it was filmed; a marker at the start of each half. */
function filmed({ videos, starts }: Shape): MatchEvent[] {
  const moved = demo.events.map((event): MatchEvent => {
    const index = event.timestamp >= HALF ? 1 : 0;
    const by = starts[index]! - index * HALF;
    return {
      ...event,
      timestamp: event.timestamp + by,
      startClip: event.startClip === undefined ? undefined : event.startClip + by,
      endClip: event.endClip === undefined ? undefined : event.endClip + by,
      videoId: videos[index] ?? videos[0] ?? null,
    };
  });
  const markers = ['1st Half', '2nd Half'].map(
    (half, index): MatchEvent => ({
      id: half,
      type: 'match-start',
      notes: `Half started: ${half}`,
      timestamp: starts[index]!,
      playerId: '',
      teamId: 'home',
      videoId: videos[index] ?? videos[0] ?? null,
    }),
  );
  return [...markers, ...moved].sort((a, b) => a.timestamp - b.timestamp);
}

const idsOf = (events: readonly MatchEvent[]) => events.map(({ id }) => id).sort();

function figuresOf(shape: Shape) {
  const all = withMatchTime(filmed(shape), shape.known ?? [], 'football');
  const events = all.filter(({ type }) => type !== 'match-start');
  const { h1, h2 } = splitByHalf(events);
  const { line, ...momentum } = computeMatchMomentum(events);
  return {
    minutes: Object.fromEntries(events.map((event) => [event.id, eventTimeText(event)])),
    halves: [idsOf(h1), idsOf(h2)],
    momentum: { ...momentum, goals: momentum.goals.length },
    ticks: line.minutes.filter(({ isTick }) => isTick).map(({ label }) => label),
    possession: matchPossessionFromPhases({ sport: 'football', events }).home.possessionPct,
    ppda: computePpda({ sport: 'football', events, teamId: 'home', attackRight: true }).ppda,
    attacks: findAttackSequences(events, 'home').map(({ chain }) => chain.map(({ id }) => id)),
    timing: panelTimingSummary(events).totalSec,
  };
}

const ONE_FILM: Shape = { videos: ['film'], starts: [0, HALF + BREAK] };

test.each<[string, Shape]>([
  ['a film with warm-up', { videos: ['film'], starts: [480, 480 + HALF + BREAK] }],
  [
    'a video for each half, the second one imported first',
    {
      videos: ['b', 'a'],
      starts: [0, 12],
      known: [
        { id: 'a', duration: 3000 },
        { id: 'b', duration: 2800 },
      ],
    },
  ],
  ['two live recordings, whose length nobody knows', { videos: ['live-1', 'live-2'], starts: [200, 60] }],
])('a match has the same figures as in one film: %s', (_, shape) => {
  expect(figuresOf(shape)).toEqual(figuresOf(ONE_FILM));
});

/** "e2 45+2'" for each event of a match that was not a marker. */
function minutesOf(text: string, known: TimedVideo[] = [], sport: Sport = 'football') {
  return withMatchTime(readMatch(text).events, known, sport)
    .filter(({ type }) => type !== 'match-start')
    .map((event) => `${event.id} ${event.matchTime!.half}: ${eventTimeText(event)}`);
}

test.each<[name: string, text: string, minutes: string[], known?: TimedVideo[], sport?: Sport]>([
  [
    '52:30 is in the 53rd minute',
    '0 home match-start 1st_Half, 2800 home match-start 2nd_Half, 3250 home pass 7',
    ["e3 2: 53'"],
  ],
  [
    'added time stands apart from the next half',
    '0 home match-start 1st_Half, 2830 home pass 7, 3600 home match-start 2nd_Half, 3780 home pass 7, 6500 home pass 7',
    ["e2 1: 45+3'", "e4 2: 49'", "e5 2: 90+4'"],
  ],
  [
    'nobody marked a half: as the video tells',
    '100 home pass 7, 3125 home pass 7, 5000 home pass 7',
    ["e1 1: 2'", "e2 2: 53'", "e3 2: 84'"],
  ],
  [
    'only the second half of a film of both is marked',
    '600 home pass 7, 3600 home match-start 2nd_Half, 3700 home pass 7',
    ["e1 1: 11'", "e3 2: 47'"],
  ],
  [
    'only the first half of a whole match is marked: the second began after the longest pause',
    '60 home match-start 1st_Half, 2700 home pass 7, 3900 home pass 7, 5000 home pass 7, 6400 home pass 7',
    ["e2 1: 45'", "e3 2: 46'", "e4 2: 64'", "e5 2: 87'"],
  ],
  [
    'tagged before kick-off, and in the break',
    '10 home pass 7, 120 home match-start 1st_Half, 2940 home pass 7, 3600 home match-start 2nd_Half, 3601 home pass 7',
    ["e1 1: 1'", "e3 1: 45+3'", "e5 2: 46'"],
  ],
  [
    'a second board marks its halves wherever the playhead stands',
    `0 home match-start 1st_Half, 120 home match-start 1st_Half, 180 home pass 7, 900 home match-start 1st_Half
     3600 home match-start 2nd_Half, 3660 home pass 7, 4800 home match-start 1st_Half, 4860 home pass 7`,
    ["e3 1: 2'", "e6 2: 47'", "e8 2: 67'"],
  ],
  [
    'extra time',
    '0 home match-start 2nd_Half, 60 home pass 7, 3000 home match-start Extra_1, 3060 home pass 7, 4000 home match-start Extra_2, 4060 home pass 7',
    ["e2 2: 47'", "e4 3: 92'", "e6 4: 107'"],
  ],
  [
    'a camera that was cut off within a half, which was marked again',
    'a:0 home match-start 1st_Half, a:1200 home pass 7, b:5 home match-start 1st_Half, b:60 home pass 7',
    ["e2 1: 21'", "e4 1: 22'"],
    [{ id: 'a', duration: 1210 }, { id: 'b' }],
  ],
  [
    'a second video without a marker is the next half, if the last was nearly over',
    'a:100 home match-start 1st_Half, a:2700 home pass 7, b:60 home pass 7',
    ["e2 1: 44'", "e3 2: 47'"],
  ],
  [
    'else the same half goes on',
    'a:0 home match-start 1st_Half, a:1200 home pass 7, b:60 home pass 7',
    ["e2 1: 21'", "e3 1: 22'"],
  ],
  [
    'a camera that cut the first half into three files, and was on for the second',
    'a:60 home match-start 1st_Half, a:1100 home pass 7, b:60 home pass 7, c:240 home pass 7, d:0 home match-start 2nd_Half, d:60 home pass 7',
    ["e2 1: 18'", "e3 1: 21'", "e4 1: 44'", "e6 2: 47'"],
    [
      { id: 'a', duration: 1200 },
      { id: 'b', duration: 1200 },
      { id: 'c', duration: 540 },
      { id: 'd', duration: 2900 },
    ],
  ],
  [
    'a camera that was cut off within the first half and then went on to the end',
    'a:0 home match-start 1st_Half, a:60 home pass 7, b:60 home pass 7, b:1900 home match-start 2nd_Half, b:1960 home pass 7',
    ["e2 1: 2'", "e3 1: 32'", "e5 2: 47'"],
    [
      { id: 'a', duration: 1800 },
      { id: 'b', duration: 4800 },
    ],
  ],
  [
    'nobody marked a half of a handball match: as the video tells, in its middle',
    '100 home hb-shot 7, 2650 home hb-shot 7, 4900 home hb-shot 7',
    ["e1 1: 2'", "e2 2: 45'", "e3 2: 82'"],
    [],
    'handball',
  ],
  [
    'two unmarked files of one length are a half each, whatever their length',
    'a:60 home pass 7, b:60 home pass 7',
    ["e1 1: 2'", "e2 2: 47'"],
    [
      { id: 'a', duration: 900 },
      { id: 'b', duration: 1000 },
    ],
  ],
  [
    'the second half was started at the end of the first film, and again at 0:00 of its own',
    'a:0 home match-start 1st_Half, a:2600 home pass 7, a:2700 home match-start 2nd_Half, b:0 home match-start 2nd_Half, b:60 home pass 7',
    ["e2 1: 44'", "e5 2: 47'"],
    [
      { id: 'a', duration: 2800 },
      { id: 'b', duration: 2900 },
    ],
  ],
  [
    'the first half was started in a film of the warm-up, and again at 0:00 of the match',
    'a:5 home match-start 1st_Half, b:0 home match-start 1st_Half, b:60 home pass 7',
    ["e3 1: 2'"],
    [
      { id: 'a', duration: 900 },
      { id: 'b', duration: 3000 },
    ],
  ],
  [
    'a half that began at the end of a file of the camera goes on at 0:00 of the next',
    'a:0 home match-start 1st_Half, a:2400 home pass 7, a:3000 home match-start 2nd_Half, b:0 home match-start 2nd_Half, b:60 home pass 7',
    ["e2 1: 41'", "e5 2: 52'"],
    [
      { id: 'a', duration: 3300 },
      { id: 'b', duration: 1500 },
    ],
  ],
  [
    'the second half was started on a wrong film, which was removed',
    'a:0 home match-start 1st_Half, a:2700 home pass 7, wrong:10 home match-start 2nd_Half, b:60 home pass 7',
    ["e2 1: 45+1'", "e4 2: 47'"],
    [
      { id: 'a', duration: 2800 },
      { id: 'b', duration: 2900 },
    ],
  ],
  [
    'the first half was started on a wrong film only, which was removed',
    'a:600 home pass 7, a:2000 home pass 7, a:3700 home match-start 2nd_Half, a:4300 home pass 7, wrong:60 home match-start 1st_Half',
    ["e1 1: 11'", "e2 1: 34'", "e4 2: 56'"],
    [{ id: 'a', duration: 6600 }],
  ],
  [
    'a half goes on in the next file of the camera, also where a wrong film was removed',
    'a:0 home match-start 1st_Half, a:600 home pass 7, b:60 home match-start 2nd_Half, b:600 home pass 7, c:600 home pass 7, wrong:60 home match-start 1st_Half',
    ["e2 1: 11'", "e4 2: 55'", "e5 2: 75'"],
    ['a', 'b', 'c'].map((id) => ({ id, duration: 1200 })),
  ],
  [
    'a half goes on where the files before it were removed',
    'a:0 home match-start 1st_Half, a:600 home pass 7, b:60 home match-start 2nd_Half, b:1200 home pass 7, c:0 home match-start 2nd_Half, c:600 home pass 7',
    ["e2 1: 11'", "e4 2: 65'", "e6 2: 75'"],
    [{ id: 'c', duration: 1200 }],
  ],
  [
    'an event without a video was tagged before the match had any',
    'a:0 home match-start 1st_Half, 60 home pass 7, b:0 home match-start 2nd_Half, b:60 home pass 7',
    ["e2 1: 2'", "e4 2: 47'"],
  ],
  [
    'handball has no added time, and its film runs on while the clock stands',
    '0 home match-start 1st_Half, 1200 home hb-shot 7, 2400 home hb-shot 7, 3000 home match-start 2nd_Half, 3060 home hb-shot 7, 5400 home hb-shot 7',
    ["e2 1: 16'", "e3 1: 30'", "e5 2: 31'", "e6 2: 60'"],
    [],
    'handball',
  ],
  [
    'a board with a clock of its own knows the time',
    'a:0 home match-start 1st_Half, a:900 home hb-live-goal 7 HbHalf=2 HbClock=2405',
    ['e2 2: 40:05'],
    [],
    'handball',
  ],
  ['an event says its half itself', '0 home match-start 1st_Half, 60 home pass 7 2nd_Half', ["e2 2: 46'"]],
])('%s', (_, text, minutes, known, sport) => {
  expect(minutesOf(text, known, sport)).toEqual(minutes);
});

test('distances stay those of the film, and clips move along', () => {
  const { events } = readMatch(
    'b:0 home match-start 2nd_Half, b:60 home pass 7, a:0 home match-start 1st_Half, a:2700 home pass 7',
  );
  const timed = withMatchTime(events, [], 'football');
  expect(timed.map(({ id, timestamp, startClip }) => [id, timestamp, startClip])).toEqual([
    ['e3', 0, 0],
    ['e4', 2700, 2697],
    ['e1', 3600, 3600],
    ['e2', 3660, 3657],
  ]);
  expect(events[1]).not.toHaveProperty('matchTime');
});

test('a moment without an event has a whole minute', () => {
  const film = matchFilm(
    readMatch('120 home match-start 1st_Half, 200 home pass 7, 4000 home match-start 2nd_Half').events,
  );
  const minuteAt = (second: number) => matchTimeAt(film, { videoId: null, second }).minute;
  expect([0, 120, 2900, 4061].map(minuteAt)).toEqual([1, 1, 45, 47]);
});

test('a half of live handball begins on the clock that its events tell', () => {
  const { events } = readMatch(
    '0 home match-start 1st_Half, 2000 home match-start 2nd_Half, 2060 home pass 7',
  );
  const live = events.map((event) => ({ ...event, panelId: 'panel-handball-live' }));
  expect(withMatchTime(live, [], 'handball').map(eventTimeText)).toEqual(['00:00', '30:00', "32'"]);
});

test('a noted minute gives way to the time of the event', () => {
  const [timed] = withMatchTime(readMatch('0 home pass 7').events, [], 'football');
  const notes = "OFF 7 Sami → ON 9 Omar @ 106' (Tactical)";
  expect(notesInMatch({ ...timed, notes })).toBe("OFF 7 Sami → ON 9 Omar @ 1' (Tactical)");
  expect(notesInMatch({ notes })).toBe(notes);
});

test('the line of minutes has room for added time and begins with the half that is shown', () => {
  const { events } = readMatch(
    '0 home match-start 1st_Half, 2830 home pass 7, 3600 home match-start 2nd_Half, 3605 home pass 7',
  );
  const [, added, , second] = withMatchTime(events, [], 'football');
  const whole = minuteLine([added!, second!], 'football');
  expect(whole.minutes.slice(44).map(({ label }) => label)).toEqual([
    "45'",
    "45+1'",
    "45+2'",
    "45+3'",
    "46'",
  ]);
  expect([added, second].map((event) => whole.indexOf(event!))).toEqual([47, 48]);
  expect(whole.minutes.findIndex(({ endsHalf }) => endsHalf)).toBe(47);
  const alone = minuteLine([second!], 'football');
  expect([alone.minutes[0]?.label, alone.minutes.at(-1)?.label]).toEqual(["46'", "90'"]);
});

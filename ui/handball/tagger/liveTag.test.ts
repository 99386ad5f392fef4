import { expect, test } from 'vitest';
import type { Player, TeamSide } from '../../core/data/records';
import { hbSubTagValue } from '../../model/handballLive/liveEvents';
import type { NewLiveEvent } from '../../model/handballLive/newLiveEvent';
import { type HbLiveTag, type LivePress, NEW_LIVE_TAG, pressLive, secondsOfAnswers } from './liveTag';

const squad = (teamId: TeamSide, numbers: number[]): Player[] =>
  numbers.map((number) => ({ id: `${teamId}-${number}`, name: '', number, position: '', teamId }));

/** Words such as "touch", "7" for a typed shirt, "our7" for one that is said to be ours, "h7" for a picked player, "!two_min" for one of the extras. */
function readPress(word: string): LivePress {
  const [, side, number] = /^([ha])(\d+)$/.exec(word) ?? [];
  const teamId = side === 'h' ? 'home' : 'away';
  if (number) return { do: 'player', playerId: `${teamId}-${number}`, teamId };
  if (/^\d+$/.test(word)) return { do: 'shirt', shirt: word };
  if (/^our\d+$/.test(word)) return { do: 'shirt', shirt: word.slice(3), teamId: 'home' };
  if (word === 'touch') return { do: 'touch', x: 80, y: 50 };
  if (word.startsWith('corner')) return { do: 'corner', corner: Number(word.slice(6) || Number.NaN) || null };
  if (word === 'attack' || word === 'defense') return { do: 'phase', phase: word };
  if (word === 'fastBreak') return { do: 'flag', flag: word };
  if (word === '6-0' || word === '5-1') return { do: 'systems', systems: { defenseSystem: word } };
  return word.startsWith('!')
    ? { do: 'extra', result: word.slice(1) as never }
    : { do: 'result', result: word as never };
}

const short = ({ type, extras, subTags }: NewLiveEvent) => {
  const zone = hbSubTagValue({ subTags }, 'HbLiveZone');
  return [type.slice('hb-live-'.length), extras.teamId, extras.playerId || '-', zone]
    .filter(Boolean)
    .join(' ');
};

function play(presses: string, { home = [4, 7, 9], away = [5, 7], suspended = '' } = {}) {
  let tag: HbLiveTag = NEW_LIVE_TAG;
  const events: NewLiveEvent[] = [];
  const notices: string[] = [];
  for (const word of presses.split(' ')) {
    const step = pressLive(tag, readPress(word), {
      half: 2,
      clockSec: 2400.4,
      squads: { home: squad('home', home), away: squad('away', away) },
      suspendedIds: new Set([suspended]),
    });
    tag = step.tag;
    if (step.event) events.push(step.event);
    if (step.notice?.kind === 'error') notices.push(step.notice.en);
  }
  return { tag, events, notices, told: events.map(short).join(', ') };
}

test.each([
  {
    name: 'a goal in four presses',
    presses: 'touch h7 goal corner2',
    told: 'goal home home-7 center_9m',
    ends: 'defense spot',
  },
  {
    name: 'saved by their goalkeeper',
    presses: 'touch h7 save corner',
    told: 'save home home-7 center_9m',
    ends: 'attack spot',
  },
  {
    name: 'a number that both teams have',
    presses: 'touch 7 miss',
    told: 'miss home home-7 center_9m',
    ends: 'attack spot',
  },
  {
    name: 'our player in no squad',
    presses: 'touch 12 turnover',
    told: 'turnover home own-shirt-12 center_9m',
    ends: 'defense spot',
  },
  {
    name: 'their goal',
    presses: 'defense touch a5 goal corner',
    told: 'goal away away-5 center_9m',
    ends: 'attack spot',
  },
  {
    name: 'their number that only we have',
    presses: 'defense touch 9 goal corner',
    told: 'goal away opp-shirt-9 center_9m',
    ends: 'attack spot',
  },
  {
    name: 'their goal, with our player picked',
    presses: 'defense touch h4 goal corner',
    told: 'goal away - center_9m',
    ends: 'attack spot',
  },
  {
    name: 'our steal',
    presses: 'defense touch h4 steal',
    told: 'steal home home-4 center_9m',
    ends: 'attack spot',
  },
  {
    name: 'our steal, typed',
    presses: 'defense touch 4 steal',
    told: 'steal home home-4 center_9m',
    ends: 'attack spot',
  },
  {
    name: 'a card before its player',
    presses: '!yellow a5',
    told: 'yellow away away-5',
    ends: 'attack spot',
  },
  {
    name: 'a typed suspension: theirs first',
    presses: '!two_min 7',
    told: '2min away away-7',
    ends: 'attack spot',
  },
  {
    name: 'a typed suspension of our player in no squad',
    presses: '!two_min our12',
    told: '2min home own-shirt-12',
    ends: 'attack spot',
  },
  {
    name: 'a typed suspension of ours',
    presses: '!two_min 9',
    told: '2min home home-9',
    ends: 'attack spot',
  },
  {
    name: 'a typed suspension of nobody known',
    presses: '!two_min 33',
    told: '2min away opp-shirt-33',
    ends: 'attack spot',
  },
  {
    name: '7m, and its throw',
    presses: '!seven_m_won h7 h9 goal corner',
    told: '7m-won home home-7 seven_m, goal home home-9 seven_m',
    ends: 'defense spot',
  },
  {
    name: '7m against us',
    presses: 'defense !seven_m_won 5',
    told: '7m-won away away-5 seven_m',
    ends: 'defense player',
  },
  {
    name: 'a touch instead of the 7m throw',
    presses: '!seven_m_won h7 touch h4 miss',
    told: '7m-won home home-7 seven_m, miss home home-4 center_9m',
    ends: 'attack spot',
  },
  {
    name: 'a timeout leaves the question open',
    presses: 'touch !timeout h7',
    told: 'timeout home -',
    ends: 'attack result',
  },
])('$name', ({ presses, told, ends }) => {
  const played = play(presses);
  expect([played.told, `${played.tag.phase} ${played.tag.step}`]).toEqual([told, ends]);
});

test('what is missing is said, and nothing is lost', () => {
  expect(play('goal').notices).toEqual(['Touch the court first']);
  const { notices, tag } = play('touch h7', { suspended: 'home-7' });
  expect([notices, tag.step, tag.open?.zone]).toEqual([['Player is on 2 minutes'], 'player', 'center_9m']);
  expect(play('touch 7', { suspended: 'home-7' }).notices).toEqual(['Player is on 2 minutes']);
});

test('an event keeps its clock, flags and the systems of its phase', () => {
  const { events } = play(
    '5-1 fastBreak touch h7 turnover attack fastBreak touch h7 goal corner8 touch a5 miss',
  );
  const tags = events.map(({ subTags }) => subTags.map(({ value }) => value).join(' '));
  expect(tags).toEqual([
    'center_9m 3-3 5-1 2 2400 attack',
    'center_9m 3-3 5-1 2 2400 attack fast_break 8',
    'center_9m 3-3 6-0 2 2400 defense',
  ]);
  expect(events[1]?.extras).toMatchObject({ eventLabel: 'Goal for us', panelId: 'panel-handball-live' });
});

test.each([
  ['a quick one', 100, 101, 1],
  ['one that took its time', 100, 108, 8],
  ['one that was left alone', 100, 500, 20],
  ['one that was begun later in the video', 100, 60, 0],
])('the clip of an action begins before its first answer: %s', (_, first, last, seconds) => {
  expect(secondsOfAnswers({ videoId: 'v', at: first }, { videoId: 'v', at: last })).toBe(seconds);
  expect(secondsOfAnswers({ videoId: 'other', at: first }, { videoId: 'v', at: last })).toBe(0);
});

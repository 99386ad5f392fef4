// @vitest-environment happy-dom
import 'fake-indexeddb/auto';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { backendClient } from '../../core/data/backendClient';
import { sharedHistory } from '../../core/page/sharedHistory';
import { LanguageProvider } from '../../core/texts/lang';
import type { Notice } from '../../core/texts/notice';
import { liveSessionOf } from '../../handball/tagger/liveSession';
import { useLiveDesk } from '../../handball/tagger/useLiveDesk';
import { isHalfStartMarker } from '../../model/stats/halfMarkers';
import { withMatchTime } from '../../model/stats/matchTime';
import { MatchProvider, useMatchData } from '../../session/MatchContext';
import { data, MATCH, setUpTestMatch, USER, VIDEO, wait } from '../../session/testMatch';
import { useVideoSource, VideoSourceProvider } from '../../session/videos/VideoSourceProvider';
import { useTagging } from '../useTagging';
import { MatchPeriods } from './MatchPeriods';

vi.mock('../../boards/platformPanels', () => ({ fetchGlobalTagPanelDefaults: async () => null }));
let notice: Notice | undefined;
vi.mock('../tagNotice', async (original) => ({
  ...(await original<object>()),
  showTagNotice: (shown: Notice) => {
    notice = shown;
  },
}));

setUpTestMatch();

const SECOND = '00000000-0000-4000-8000-000000000002';
const BOARDS = { football: 'panel-individual-2', handball: 'panel-handball-live' };
type Sport = keyof typeof BOARDS;

beforeEach(() => {
  data.table('match_events').clear();
  liveSessionOf(MATCH).update((now) => ({ ...now, marks: [] }));
  vi.spyOn(backendClient.auth, 'onAuthStateChange').mockReturnValue({
    data: { subscription: { unsubscribe() {} } },
  } as never);
});

function useScreen() {
  const tagging = useTagging();
  const desk = useLiveDesk({
    homePlayers: [],
    awayPlayers: [],
    startHalf: tagging.startHalf,
    onTimeout() {},
  });
  return { tagging, desk, match: useMatchData(), video: useVideoSource() };
}

let now: ReturnType<typeof useScreen>;
function Screen() {
  now = useScreen();
  return <MatchPeriods tagging={now.tagging} startOnly={false} />;
}

const run = (change: () => unknown) => act(async () => void change());

/**
 * A match with a goal ten minutes into each half. Places are minutes of the film: 2 and 60 are the kick-offs. With a video
 * for each half, the second one begins at 58.
 */
async function taggedMatch(sport: Sport, videos: number, halves = 2) {
  Object.assign(data.table('matches').get(MATCH)!, { sport });
  const slots = data.table('match_videos');
  Object.assign(slots.get(VIDEO)!, { duration: (videos === 1 ? 110 : 52) * 60 });
  if (videos === 2) slots.set(SECOND, { id: SECOND, match_id: MATCH, duration: 52 * 60, created_at: 9 });
  render(
    <LanguageProvider>
      <VideoSourceProvider matchId={MATCH} userId={USER}>
        <MatchProvider matchId={MATCH} userId={USER}>
          <Screen />
        </MatchProvider>
      </VideoSourceProvider>
    </LanguageProvider>,
  );
  await wait(10);
  let lastId = '';
  const user = {
    async goTo(minute: number) {
      const isInSecond = videos === 2 && minute >= 58;
      await run(() => now.video.selectVideo(isInSecond ? SECOND : VIDEO));
      await run(() => now.match.setCurrentTime((isInSecond ? minute - 58 : minute) * 60));
    },
    choose: (half: string) => run(() => now.tagging.startHalf(half)),
    goal: () => run(() => now.match.addEvent(sport === 'football' ? 'goal' : 'hb-live-goal')),
    tagged: () => now.match.events.filter((event) => !isHalfStartMarker(event)),
    starts: () =>
      now.match.events
        .filter(isHalfStartMarker)
        .map(({ timestamp, videoId }) => timestamp / 60 + (videoId === SECOND ? 58 : 0))
        .sort((a, b) => a - b),
    /** Adds what carries a half on this board, and tells its half and minute as figures count them. */
    async add(typedMinute?: string) {
      const before = new Set(now.match.events);
      if (sport === 'handball') await run(() => now.desk.press({ do: 'extra', result: 'timeout' }));
      else {
        await run(() => fireEvent.click(screen.getByRole('button', { name: 'Stoppage' })));
        if (typedMinute)
          fireEvent.change(screen.getByLabelText('Minute'), { target: { value: typedMinute } });
        await run(() => fireEvent.submit(screen.getByLabelText('Minute')));
      }
      const added = now.match.events.find((event) => !before.has(event));
      if (!added) return screen.getByRole('alert').textContent;
      lastId = added.id;
      return user.timeOfLast();
    },
    timeOfLast() {
      const timed = withMatchTime(now.match.events, now.video.videos, sport);
      const { half, minute, added } = timed.find(({ id }) => id === lastId)!.matchTime!;
      return `${half}: ${minute}${added ? `+${added}` : ''}'`;
    },
  };
  await run(() => now.tagging.setActiveBoardId(BOARDS[sport]));
  for (const [kickOff, half] of [
    [2, '1st Half'],
    [60, '2nd Half'],
  ].slice(0, halves) as [number, string][]) {
    await user.goTo(kickOff);
    await user.choose(half);
    await user.goTo(kickOff + 10);
    await user.goal();
  }
  return user;
}

interface Choice {
  half: string;
  place: string;
  at: number;
  /** Where halves start afterwards. */
  starts: number[];
}

const CHOICES: Choice[] = [
  { half: '1st Half', place: 'before it', at: 1, starts: [1, 60] },
  { half: '1st Half', place: 'before its first tag', at: 3, starts: [3, 60] },
  { half: '1st Half', place: 'at its first tag', at: 12, starts: [2, 60] },
  { half: '1st Half', place: 'in it', at: 22, starts: [2, 60] },
  { half: '1st Half', place: 'after it', at: 51, starts: [2, 60] },
  { half: '1st Half', place: 'in the second', at: 80, starts: [2, 60] },
  { half: '1st Half', place: 'after the second', at: 109, starts: [2, 60] },
  { half: '2nd Half', place: 'before it', at: 59, starts: [2, 59] },
  { half: '2nd Half', place: 'in it', at: 80, starts: [2, 60] },
  { half: '2nd Half', place: 'after it', at: 109, starts: [2, 60] },
];

test.each(
  (['football', 'handball'] as const).flatMap((sport) =>
    [
      ...[1, 2].flatMap((videos) => CHOICES.map((choice) => ({ ...choice, videos }))),
      { half: '2nd Half', place: 'before a tag of the first', at: 5, starts: [2, 60], videos: 1 },
    ].map((choice: Choice & { videos: number }) => ({ ...choice, sport })),
  ),
)('$sport, videos: $videos, $half chosen $place', async ({ sport, videos, half, at, starts }) => {
  const user = await taggedMatch(sport, videos);
  const tagged = user.tagged();
  await user.goTo(at);
  await user.choose(half);
  expect(user.tagged()).toEqual(tagged);
  expect(user.starts()).toEqual(starts);

  await user.goTo(starts[0]! + 20);
  expect([now.tagging.currentHalf, await user.add()]).toEqual(['1st Half', "1: 21'"]);
  await user.goTo(starts[1]! + 5);
  expect([now.tagging.currentHalf, await user.add()]).toEqual([
    '2nd Half',
    sport === 'football' ? "2: 51'" : "2: 36'",
  ]);
});

test.each([
  { videos: 1, at: 109, typed: '70', stands: "2: 70'" },
  { videos: 1, at: 109, typed: '45', stands: "1: 45'" },
  { videos: 1, at: 22, typed: '46', stands: "2: 46'" },
  { videos: 1, at: 22, typed: '93', stands: "2: 90+3'" },
  { videos: 1, at: 22, typed: '99', stands: 'This video has no minute 99' },
  { videos: 2, at: 109, typed: '70', stands: "2: 70'" },
  { videos: 2, at: 109, typed: '21', stands: 'This video has no minute 21' },
  { videos: 2, at: 22, typed: '47', stands: 'This video has no minute 47' },
])(
  'videos: $videos, minute $typed typed at $at of the film: $stands',
  async ({ videos, at, typed, stands }) => {
    const user = await taggedMatch('football', videos);
    await user.goTo(at);
    expect(await user.add(typed)).toBe(stands);
  },
);

test('a video in which nothing is tagged yet has the minutes that follow the one before', async () => {
  const user = await taggedMatch('football', 2);
  await run(() => [now.match.undo(), now.match.undo()]);
  expect(await user.add('70')).toBe("2: 70'");
});

test.each([1, 2])('videos: %i, a board that joins late goes by the halves of another', async (videos) => {
  const user = await taggedMatch('football', videos);
  await run(() => now.tagging.setActiveBoardId('panel-scouting'));
  await user.goTo(109);
  await user.choose('2nd Half');
  await user.goTo(80);
  expect(await user.add()).toBe("2: 66'");
  await user.goTo(22);
  expect(await user.add()).toBe("1: 21'");
});

test("the live board's own Start moves no kick-off past a tag", async () => {
  const user = await taggedMatch('handball', 1);
  await user.goTo(1);
  await user.goal();
  await user.goTo(0);
  await run(() => now.desk.startClock());
  expect(user.starts()).toEqual([2, 60]);
});

test('the end of a half is taken back by undo, or by choosing the half again', async () => {
  const user = await taggedMatch('handball', 1, 1);
  const undo = async () => {
    await run(() => sharedHistory()!.undo());
    return [user.tagged().length, now.desk.readClock().half];
  };
  await user.goTo(22);
  await run(() => now.desk.endHalf());
  expect([now.tagging.currentHalf, now.desk.readClock().half]).toEqual(['2nd Half', 2]);
  await user.goal();
  expect([await undo(), await undo()]).toEqual([
    [1, 2],
    [1, 1],
  ]);
  await run(() => now.desk.endHalf());
  await user.choose('1st Half');
  expect(now.desk.readClock()).toMatchObject({ half: 1, seconds: 1200 });

  await run(() => now.desk.endHalf());
  await user.goTo(32);
  await run(() => now.desk.startClock());
  await user.goTo(42);
  expect(now.desk.readClock()).toMatchObject({ half: 2, seconds: 600 });
  expect(user.starts()).toEqual([2, 32]);
});

test('a half that was ended on the live board can be followed by the start of the next on another one', async () => {
  const user = await taggedMatch('handball', 1, 1);
  await user.goTo(34);
  await run(() => now.desk.endHalf());
  await run(() => now.tagging.setActiveBoardId('panel-handball-phases'));
  await user.goTo(44);
  await user.choose('2nd Half');
  await user.goTo(45);
  expect(now.desk.readClock()).toEqual({ half: 2, seconds: 60, runs: true });
  expect(await user.add()).toBe("2: 32'");
  await run(() => now.tagging.setActiveBoardId('panel-handball-individual'));
  await user.choose('2nd Half');
  expect([user.timeOfLast(), ...user.starts()]).toEqual(["2: 32'", 2, 44, 44, 44]);
});

test('who has tried the live board and undoes it begins with the first half', async () => {
  await taggedMatch('handball', 1, 0);
  await run(() => now.desk.startClock());
  await run(() => now.desk.endHalf());
  await run(() => sharedHistory()!.undo());
  await run(() => sharedHistory()!.undo());
  expect(now.desk.readClock()).toEqual({ half: 1, seconds: 0, runs: false });
});

test('a half that waits for its start waits in the next video, too, also after a look back', async () => {
  const user = await taggedMatch('handball', 2, 1);
  await user.goTo(40);
  await run(() => now.desk.endHalf());
  await user.goTo(20);
  const left = now.desk.readClock();
  await user.goTo(58);
  await run(() => now.desk.carryClock(left));
  await user.goTo(60);
  expect(now.desk.readClock()).toEqual({ half: 2, seconds: 0, runs: false });
});

test.each([
  { when: 'while its user looks back', last: 22, at: 8 },
  { when: 'at the picture of its last tag', last: 22, at: 22 },
  { when: 'at the picture of its last tag, with the clock at 30:00', last: 36, at: 36 },
])('a half that is ended $when ends after its last tag', async ({ last, at }) => {
  const user = await taggedMatch('handball', 1, 1);
  await user.goTo(last);
  await user.goal();
  await user.goTo(at);
  await run(() => now.desk.endHalf());
  expect(now.desk.readClock().half).toBe(1);
  await user.goTo(40);
  expect(now.desk.readClock()).toEqual({ half: 2, seconds: 0, runs: false });
  await run(() => sharedHistory()!.undo());
  expect(user.starts()).toEqual([2]);
});

test('a wrong film that was removed has started nothing, and its tags move no clock', async () => {
  const user = await taggedMatch('handball', 2);
  await run(() => now.video.deleteVideoEntry(SECOND));
  await user.goTo(34);
  await run(() => now.desk.startClock());
  expect([now.video.activeVideoId, now.tagging.currentHalf]).toEqual([VIDEO, '2nd Half']);
  expect(now.desk.readClock()).toEqual({ half: 2, seconds: 0, runs: true });
});

test('videos of a half each can have been chosen in another order', async () => {
  const user = await taggedMatch('football', 2, 0);
  await user.goTo(2);
  await user.choose('2nd Half');
  await user.goTo(12);
  await user.goal();
  await user.goTo(60);
  await user.choose('1st Half');
  await user.goTo(70);
  expect(await user.add()).toBe("1: 11'");
  await user.goTo(22);
  expect(await user.add()).toBe("2: 66'");
});

test('with few tags, the second half starts where it is chosen after a pause', async () => {
  const user = await taggedMatch('football', 1, 1);
  for (const minute of [48, 75, 100]) {
    await user.goTo(minute);
    await user.goal();
  }
  await user.goTo(62);
  await user.choose('2nd Half');
  await run(() => notice?.action?.run());
  expect(user.starts()).toEqual([2, 62]);
});

test('another board can start the second half a moment before the first one did', async () => {
  const user = await taggedMatch('football', 1);
  await run(() => now.tagging.setActiveBoardId('panel-scouting'));
  await user.goTo(2);
  await user.choose('1st Half');
  await user.goTo(59.95);
  await user.choose('2nd Half');
  expect([now.tagging.currentHalf, await user.add()]).toEqual(['2nd Half', "2: 46'"]);
});

test('without its break in the film, the forgotten second half starts where it is chosen', async () => {
  const user = await taggedMatch('football', 1, 1);
  for (const minute of [30, 42, 48, 54, 58, 62, 66, 70, 95]) {
    await user.goTo(minute);
    await user.goal();
  }
  await user.goTo(52);
  await user.choose('2nd Half');
  await run(() => notice?.action?.run());
  expect(user.starts()).toEqual([2, 52]);
});

test.each([
  { half: '2nd Half', halves: 1 },
  { half: 'Extra 1', halves: 2 },
])('$half, chosen by a slip on another board, takes nothing tagged along', async ({ half, halves }) => {
  const user = await taggedMatch('football', 1, halves);
  const starts = user.starts();
  await run(() => now.tagging.setActiveBoardId('panel-scouting'));
  await user.goTo(2);
  await user.choose(half);
  expect([now.tagging.currentHalf, ...user.starts()]).toEqual(['1st Half', 2, ...starts]);
});

test('no half is offered to start where most of it is over', async () => {
  const user = await taggedMatch('football', 1, 1);
  await user.goTo(60);
  notice = undefined;
  await user.choose('1st Half');
  expect(notice).toBeUndefined();
});

test('a second half that was noticed in the next file can still start in the one before', async () => {
  const user = await taggedMatch('football', 2, 1);
  await user.goTo(45);
  await user.goal();
  await user.goTo(60);
  await user.choose('2nd Half');
  await user.goal();
  await user.goTo(40);
  await user.choose('2nd Half');
  await run(() => notice?.action?.run());
  expect([now.tagging.currentHalf, ...user.starts()]).toEqual(['2nd Half', 2, 40, 58]);
});

test('another board that joins in right after the first tag of a half leaves that in it', async () => {
  const user = await taggedMatch('football', 1);
  await user.goTo(60.05);
  await user.goal();
  await run(() => now.tagging.setActiveBoardId('panel-scouting'));
  await user.goTo(2);
  await user.choose('1st Half');
  await user.goTo(60.1);
  await user.choose('2nd Half');
  expect([notice?.action, ...user.starts()]).toEqual([undefined, 2, 2, 60, 60]);
});

test('what was tagged in the break does not keep the second half from its kick-off', async () => {
  const user = await taggedMatch('football', 2, 1);
  await user.goTo(58.5);
  await user.add();
  await user.goTo(60);
  await user.choose('2nd Half');
  await run(() => notice?.action?.run());
  expect(user.starts()).toEqual([2, 60]);
});

test('who answers late which half the second video shows moves no tag', async () => {
  const user = await taggedMatch('football', 2, 1);
  await user.goTo(68);
  expect(await user.add()).toBe("2: 56'");
  await user.goTo(80);
  await user.choose('2nd Half');
  expect(user.timeOfLast()).toBe("2: 56'");
});

test.each(['football', 'handball'] as const)(
  '%s: what was tagged in the wrong half goes along when asked, with the half that it notes, as one step',
  async (sport) => {
    const user = await taggedMatch(sport, 1, 0);
    await user.goTo(2);
    await user.choose('2nd Half');
    await user.goTo(12);
    const mistaken = sport === 'football' ? "2: 56'" : "2: 41'";
    expect(await user.add()).toBe(mistaken);
    await user.choose('1st Half');
    expect([now.tagging.currentHalf, user.timeOfLast()]).toEqual(['2nd Half', mistaken]);
    await run(() => notice?.action?.run());
    expect([now.tagging.currentHalf, user.timeOfLast()]).toEqual(['1st Half', "1: 11'"]);
    await run(() => sharedHistory()!.undo());
    expect([now.tagging.currentHalf, user.timeOfLast()]).toEqual(['2nd Half', mistaken]);
  },
);

test('a half that was started too late starts earlier when it is chosen there, and the minutes follow', async () => {
  const user = await taggedMatch('football', 1, 0);
  for (const minute of [4, 8]) {
    await user.goTo(minute);
    await user.goal();
  }
  await user.goTo(10);
  await user.choose('1st Half');
  await user.goTo(22);
  expect(await user.add()).toBe("1: 13'");
  await user.goTo(2);
  await user.choose('1st Half');
  expect([user.starts(), user.timeOfLast()]).toEqual([[2], "1: 21'"]);
});

test('who has not started the second half is told so when he types a minute of it', async () => {
  const user = await taggedMatch('football', 1, 1);
  await user.goTo(22);
  expect(await user.add('66')).toMatch('The 2nd Half has not started yet');
});

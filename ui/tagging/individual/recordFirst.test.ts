/*
 * Plays sequences of taps through the record-first state functions without rendering anything. The
 * helpers below turn each tap into a function from state to state, and `after` applies them in
 * order, beginning with an idle state that has three players a side. The tests then look at the
 * step reached, at whether the tag is complete and at the tag drawn from the state.
 */
import { describe, expect, test } from 'vitest';
import { createTagButton, type TagButtonConfig } from '../../model/tagPanel';
import {
  cancelTag,
  choosePlayer,
  chooseSide,
  IDLE_RECORD_FIRST,
  isTagComplete,
  leavePlayers,
  pickValue,
  pressAction,
  type RecordFirstState,
  readyForNext,
  stepBack,
  tagAsItStands,
  tapGoal,
  tapPitch,
} from './recordFirst';

const button = (id: string, more: Partial<TagButtonConfig> = {}) =>
  createTagButton({ id, eventType: id, ...more });

const TACKLE = button('tackle');
/**
 * Needs two points and a receiver, which makes it the longest way through the questions.
 */
const PASS = button('pass', { locationMode: 'double', requiresReceiver: true });
/**
 * The button declines the goal mouth on purpose: a shot has to ask for it all the same.
 */
const SHOT = button('shot', { requiresGoalMouth: false });

type Change = (state: RecordFirstState) => RecordFirstState;

/**
 * Curried, so that a test can list its taps before any state exists. Every clip gets the same
 * video and event id.
 */
const press =
  (btn: TagButtonConfig, time: number): Change =>
  (state) =>
    pressAction(state, btn, { time, videoId: 'video', eventId: 'event' });
/**
 * One number is enough where the place itself does not matter: spot(10) is the point 10, 10.
 */
const spot =
  (x: number, y = x): Change =>
  (state) =>
    tapPitch(state, { x, y });
const player =
  (id: string): Change =>
  (state) =>
    choosePlayer(state, id);
const value =
  (category: string, text: string): Change =>
  (state) =>
    pickValue(state, category, text);
/**
 * The second decimal is there to show the rounding: 52.54 is stored as "52.5" and 40 as "40.0".
 */
const goal: Change = (state) => tapGoal(state, { x: 52.54, y: 40 });

/**
 * The squad sizes matter: a side of size 0 is asked for no players at all, as one of the cases
 * below shows.
 */
const after = (...changes: Change[]) =>
  changes.reduce<RecordFirstState>((state, change) => change(state), {
    ...IDLE_RECORD_FIRST,
    squadSizes: { home: 3, away: 3 },
  });

describe('the questions of a clip', () => {
  // A case without `complete` expects an incomplete tag. Player 'a' tapped twice stays the passer
  // and does not become the receiver. After a step back from a finished pair, 'c' is a new passer,
  // so the receiver is asked for again; the same holds for 'z' once the side has changed.
  const cases: { name: string; changes: Change[]; step: string; complete?: boolean }[] = [
    { name: 'the first press records', changes: [press(TACKLE, 1)], step: 'actions' },
    { name: 'the second asks for the place', changes: [press(TACKLE, 1), press(TACKLE, 4)], step: 'spot' },
    {
      name: 'one point, the player, then confirm',
      changes: [press(TACKLE, 1), press(TACKLE, 4), spot(10), player('a')],
      step: 'subs',
      complete: true,
    },
    {
      name: 'a pass asks for its end point',
      changes: [press(PASS, 1), press(PASS, 4), spot(10)],
      step: 'spot',
    },
    {
      name: 'and for a receiver who is not the passer',
      changes: [press(PASS, 1), press(PASS, 4), spot(10), spot(20), player('a'), player('a')],
      step: 'players',
    },
    {
      name: 'passer and receiver complete it',
      changes: [press(PASS, 1), press(PASS, 4), spot(10), spot(20), player('a'), player('b')],
      step: 'subs',
      complete: true,
    },
    {
      name: 'nobody receives an incomplete pass',
      changes: [
        press(PASS, 1),
        press(PASS, 4),
        spot(10),
        spot(20),
        player('a'),
        leavePlayers,
        value('Outcome', 'Incomplete'),
      ],
      step: 'subs',
      complete: true,
    },
    {
      name: 'a complete one waits for its receiver',
      changes: [
        press(PASS, 1),
        press(PASS, 4),
        spot(10),
        spot(20),
        player('a'),
        leavePlayers,
        value('Outcome', 'Complete'),
      ],
      step: 'subs',
    },
    {
      name: 'a side without players is asked for none',
      changes: [
        (state) => ({ ...state, squadSizes: { home: 0, away: 0 } }),
        press(PASS, 1),
        press(PASS, 4),
        spot(10),
        spot(20),
      ],
      step: 'subs',
      complete: true,
    },
    {
      name: 'another player after coming back starts over with the passer',
      changes: [
        press(PASS, 1),
        press(PASS, 4),
        spot(10),
        spot(20),
        player('a'),
        player('b'),
        stepBack,
        player('c'),
      ],
      step: 'players',
    },
    {
      name: 'a shot asks for the goal though its button says no',
      changes: [press(SHOT, 1), press(SHOT, 4), spot(10)],
      step: 'goal',
    },
    {
      name: 'the other side has other players',
      changes: [
        press(PASS, 1),
        press(PASS, 4),
        spot(10),
        spot(20),
        player('a'),
        (state) => chooseSide(state, 'away'),
        player('z'),
      ],
      step: 'players',
    },
    {
      name: 'back from the place drops the clip',
      changes: [press(TACKLE, 1), press(TACKLE, 4), stepBack],
      step: 'actions',
    },
  ];
  test.each(cases)('$name', ({ changes, step, complete = false }) => {
    const state = after(...changes);
    expect(state.step).toBe(step);
    expect(isTagComplete(state)).toBe(complete);
  });
});

// The state holds a single clip, so the pass begun at 10 is replaced. Whoever wants to keep it has
// to take it with `tagAsItStands` before this press.
test('another button while one records starts its own clip', () => {
  const { clip } = after(press(PASS, 10), press(TACKLE, 12));
  expect(clip).toMatchObject({ btn: TACKLE, startedAt: 12, stoppedAt: null });
});

// The start lies three before the earlier of the two times but not below 0: 10 gives 7, and 2
// gives 0. After rewinding from 100 to 60 the clip runs from 57 to 100, while the timestamp stays
// at the second press, 60.
test.each([
  { name: 'with its pre-roll', presses: [10, 14], clip: [7, 14, 14] },
  { name: 'never before the video', presses: [2, 5], clip: [0, 5, 5] },
  { name: 'in order after rewinding', presses: [100, 60], clip: [57, 100, 60] },
])('the clip $name', ({ presses, clip }) => {
  // 999 is the current time of the video. A stopped clip must ignore it, so it appears in none of
  // the results.
  const tag = tagAsItStands(after(...presses.map((time) => press(TACKLE, time))), 999);
  expect([tag?.startClip, tag?.endClip, tag?.timestamp]).toEqual(clip);
});

// Choosing a value again removes it, so Volley is gone. Goal is removed as well, yet Outcome keeps
// its first place when Saved is chosen after Foot.
test('sub-tags keep the order of their first choice, the goal point comes last', () => {
  const state = after(
    press(SHOT, 1),
    press(SHOT, 4),
    spot(90, 50),
    goal,
    player('a'),
    value('Outcome', 'Goal'),
    value('Foot', 'Left'),
    value('Outcome', 'Goal'),
    value('Type', 'Volley'),
    value('Type', 'Volley'),
    value('Outcome', 'Saved'),
  );
  expect(tagAsItStands(state, 0)).toMatchObject({
    primaryId: 'a',
    secondaryId: undefined,
    start: { x: 90, y: 50 },
    subTags: [
      { category: 'Outcome', value: 'Saved' },
      { category: 'Foot', value: 'Left' },
      { category: 'GoalMouth', value: '52.5,40.0' },
    ],
  });
});

// The clip was never stopped, so the time passed in, 16, becomes its end. With no clip there is no
// tag, hence null.
test('a running recording that is left ends where the video is', () => {
  expect(tagAsItStands(after(press(TACKLE, 10)), 16)).toMatchObject({
    startClip: 7,
    endClip: 16,
    primaryId: '',
  });
  expect(tagAsItStands(IDLE_RECORD_FIRST, 16)).toBeNull();
});

// The pass proposes its receiver 'b', the tackle its only player 'a'. Cancelling clears even a
// proposal left by an earlier tag.
test('the receiver, else the player, is proposed next, until a tag is cancelled', () => {
  const passed = after(press(PASS, 1), press(PASS, 4), spot(1), spot(2), player('a'), player('b'));
  expect(readyForNext(passed)).toMatchObject({ step: 'actions', clip: null, suggestedId: 'b' });
  const tackled = after(press(TACKLE, 1), press(TACKLE, 4), spot(1), player('a'));
  expect(readyForNext(tackled).suggestedId).toBe('a');
  expect(cancelTag(readyForNext(tackled)).suggestedId).toBeNull();
});

/*
 * Plays a match for tests without a screen. `pressSession` holds the press state and the moment,
 * and `run` gives both to a step, keeps the state that comes back and then carries out its effects
 * on the event list, the selection and the notices. Later steps see those changes, because they
 * read the same moment. Tests set the clock with `at`, press, and then read the results. `boardOf`
 * and `factoryBoard` supply the boards.
 */
import type { MatchEvent, Player, TeamSide } from '../../core/data/records';
import { createFootballFactoryPanels } from '../../model/factory/footballPanels';
import { createHandballFactoryPanels } from '../../model/factory/handballPanels';
import { createTagButton, type TagButtonConfig, type TagPanel } from '../../model/tagPanel';
import { createEventCounter } from '../eventCounts';
import { handleTagButtonPress } from './handleTagButtonPress';
import { withSelectionBack } from './openQuestions';
import { type FixedChip, IDLE_PRESS_STATE, type PressState } from './pressState';
import type { Effect, Moment, PressStep } from './pressStep';

/*
 * For tests: a match tagged press by press. Effects are carried out on plain lists, as the screen does it on
 * its stores.
 */

const player = (id: string, number: number, teamId: TeamSide): Player => ({
  id,
  name: `Player ${number}`,
  number,
  position: 'CM',
  teamId,
});

/**
 * A button needs little more than an id: the label defaults to that id, and 'l' gets the event
 * type 'type-l'. What the caller gives is spread last and wins, for the board as for its buttons.
 */
export const boardOf = (buttons: Partial<TagButtonConfig>[], board: Partial<TagPanel> = {}): TagPanel => ({
  id: 'board',
  name: 'Board',
  groups: [],
  passwordProtected: false,
  kind: 'custom',
  layout: 'grid',
  canvasWidth: 600,
  canvasHeight: 800,
  buttons: buttons.map((button) =>
    createTagButton({ label: button.id, eventType: `type-${button.id}`, ...button }),
  ),
  ...board,
});

/**
 * The name must match exactly. The `!` only quiets the compiler, so a wrong name gives undefined
 * here and fails later, where the board is used.
 */
export const factoryBoard = (name: string): TagPanel =>
  [...createFootballFactoryPanels(), ...createHandballFactoryPanels()].find((board) => board.name === name)!;

/**
 * `start` replaces single fields of the first moment, such as the events already stored or the
 * boards in play.
 */
export function pressSession(board: TagPanel, start: Partial<Moment> = {}) {
  let state: PressState = IDLE_PRESS_STATE;
  let ids = 0;
  let at: Moment = {
    time: 0,
    now: 0,
    videoId: 'video',
    board,
    boards: [board],
    half: '1st Half',
    events: [],
    homePlayers: [player('h7', 7, 'home'), player('h9', 9, 'home')],
    awayPlayers: [player('a4', 4, 'away')],
    teamId: 'home',
    playerId: 'h7',
    // Counts up from 'event-1' within a session, so a test can name an id beforehand.
    newEventId() {
      ids += 1;
      return `event-${ids}`;
    },
    // Reads the variable `at` when called, so it also sees events added after the session began,
    // even once `at` has been replaced by a new object.
    isStored: (eventId) => at.events.some(({ id }) => id === eventId),
    ...start,
  };
  const said: string[] = [];
  let playing = false;

  function carryOut(effect: Effect) {
    if (effect.do === 'add') {
      const { type, notes, subTags, extras } = effect.event;
      // `extras` comes last, so its fields win over the defaults above it, `playerId` for one.
      const event = {
        id: `e${at.events.length}`,
        type,
        notes,
        subTags,
        playerId: '',
        ...extras,
      } as MatchEvent;
      // Kept in order of time, because `latestEvent` takes the last fitting entry from the end of
      // the list. The sort is stable: of two events with the same timestamp, the one added later
      // stays behind.
      at.events = [...at.events, event].sort((a, b) => a.timestamp - b.timestamp);
      if (effect.said) said.push(effect.said.en);
    }
    if (effect.do === 'complete') {
      const { eventId, patch } = effect;
      at.events = at.events.map((event) => (event.id === eventId ? { ...event, ...patch } : event));
      if (effect.said) said.push(effect.said.en);
    }
    if (effect.do === 'withdraw') at.events = at.events.filter(({ id }) => id !== effect.eventId);
    if (effect.do === 'setSubTags') {
      const { eventId, subTags } = effect;
      at.events = at.events.map((event) => (event.id === eventId ? { ...event, subTags } : event));
    }
    if (effect.do === 'select') at = { ...at, teamId: effect.teamId, playerId: effect.playerId };
    if (effect.do === 'say') said.push(effect.notice.en);
    if (effect.do === 'play' || effect.do === 'pause') playing = effect.do === 'play';
  }

  const session = {
    /** Carries out any other step of the machine at this moment. */
    run(next: (state: PressState, at: Moment) => PressStep) {
      // The step is worked out in full from the old state and moment. Only then is the state
      // replaced and the effects carried out, in their order.
      const result = withSelectionBack(next(state, at));
      state = result.state;
      result.effects.forEach(carryOut);
      return session;
    },
    // `time` is in seconds and `now` in milliseconds: `at(12)` sets them to 12 and 12000. Both are
    // written after `change`, which therefore cannot override them.
    at(time: number, change: Partial<Moment> = {}) {
      at = { ...at, ...change, time, now: time * 1000 };
      return session;
    },
    press: (buttonId: string, chip?: FixedChip) =>
      session.run((now, moment) => handleTagButtonPress(now, { buttonId, chip }, moment)),
    state: () => state,
    events: () => at.events,
    /** Each event as "type start-end @time tag tag". */
    stored: () =>
      at.events.map(({ type, startClip, endClip, timestamp, subTags = [] }) =>
        [`${type} ${startClip}-${endClip} @${timestamp}`, ...subTags.map(({ value }) => value)].join(' '),
      ),
    // The button ids in the order of `state.recordings`.
    recording: () => state.recordings.map(({ buttonId }) => buttonId),
    selected: () => `${at.teamId} ${at.playerId}`,
    isPlaying: () => playing,
    /** The numbers beside the buttons. */
    counts: () => {
      // A new counter for each call, so the numbers rest on the present events and boards alone.
      const { counters } = createEventCounter()(at.events, at.boards, {});
      return Object.fromEntries(Object.entries(counters).map(([id, { clickCount }]) => [id, clickCount]));
    },
    said,
  };
  return session;
}

import { createStore } from '../../core/store';
import { inBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { newUuid } from '../../core/uuid';
import type { TagPanel } from '../../model/tagPanel';
import type { MatchOperations, MatchParts } from '../../session/MatchContext';
import type { EventPatch } from '../../session/match/eventPatch';
import { dismissNotices, showTagNotice } from '../tagNotice';
import { newAnswers, type Written } from './newAnswers';
import { withSelectionBack, withStoredEvents } from './openQuestions';
import { IDLE_PRESS_STATE, type PressState } from './pressState';
import { type Effect, type Moment, type NewEvent, type PressStep, step } from './pressStep';

type DeskMatch = MatchOperations &
  Pick<MatchParts, 'homePlayers' | 'awayPlayers' | 'selectedTeamId' | 'selectedPlayerId'>;

/** What the screen shows at this moment. */
export interface DeskView {
  match: DeskMatch;
  activeVideoId: string | null;
  board: TagPanel | undefined;
  boards: TagPanel[];
  half: string | undefined;
  startHalf: (half: string) => void;
  /** Where a video was left. */
  lastTimeIn: (videoId: string) => number | null;
}

/** Runs the steps of the press machine on the match, the player and the notices. */
export function createPressDesk(view: () => DeskView) {
  const state = createStore<PressState>(IDLE_PRESS_STATE);
  let pauseTimer: ReturnType<typeof setTimeout> | undefined;

  function scheduleAutoPause(seconds: number) {
    clearTimeout(pauseTimer);
    if (seconds <= 0) return;
    const { activeVideoId } = view();
    pauseTimer = setTimeout(() => {
      if (view().activeVideoId === activeVideoId) view().match.setIsPlaying(false);
    }, seconds * 1000);
  }

  /** A decision of the user's calls off the pause that an earlier press has planned. */
  function setPlaying(playing: boolean) {
    scheduleAutoPause(0);
    view().match.setIsPlaying(playing);
  }

  /** What was written last of each event, by its id. */
  const written = new Map<string, Written>();

  function addEvent({ type, notes, subTags, extras }: NewEvent): boolean {
    if (extras.id) written.set(extras.id, { notes, subTags, ...extras });
    return view().match.addEvent(type, notes, subTags, extras);
  }

  function completeEvent(eventId: string, answers: EventPatch) {
    const before = written.get(eventId) ?? {};
    written.set(eventId, { ...before, ...answers });
    view().match.completeEvent(eventId, newAnswers(answers, before, findEvent(eventId)?.subTags));
  }

  /** False when an event was refused. */
  function carryOut(effects: readonly Effect[]): boolean {
    const { match, startHalf } = view();
    let allStored = true;
    let playing: boolean | undefined;
    let pauseAfter = 0;
    for (const effect of effects) {
      switch (effect.do) {
        case 'add':
          if (!addEvent(effect.event)) allStored = false;
          else if (effect.said) showTagNotice(effect.said);
          break;
        case 'complete':
          completeEvent(effect.eventId, effect.patch);
          if (effect.said) showTagNotice(effect.said);
          break;
        case 'withdraw':
          match.withdrawEvent(effect.eventId);
          break;
        case 'setSubTags':
          match.updateEvent(effect.eventId, { subTags: effect.subTags });
          break;
        case 'startHalf':
          startHalf(effect.half);
          break;
        case 'select':
          match.setSelectedTeamId(effect.teamId);
          match.setSelectedPlayerId(effect.playerId);
          break;
        case 'play':
        case 'pause':
          playing = effect.do === 'play';
          pauseAfter = 0;
          break;
        case 'pauseAfter':
          pauseAfter = effect.seconds;
          break;
        case 'dismissNotices':
          dismissNotices();
          break;
        case 'say':
          showTagNotice(effect.notice);
      }
    }
    // A press that ends one recording and starts another must not make the picture stop in between.
    if (playing !== undefined) {
      match.setIsPlaying(playing);
      scheduleAutoPause(pauseAfter);
    }
    return allStored;
  }

  function moment(videoId = view().activeVideoId ?? ''): Moment {
    const { match, board, boards, half } = view();
    return {
      time: match.getCurrentTime(),
      now: Date.now(),
      videoId,
      board,
      boards,
      half,
      get events() {
        return match.getFilteredEvents();
      },
      homePlayers: match.homePlayers,
      awayPlayers: match.awayPlayers,
      teamId: match.selectedTeamId,
      playerId: match.selectedPlayerId,
      newEventId: newUuid,
      isStored,
    };
  }

  const findEvent = (eventId: string) =>
    view()
      .match.getEvents()
      .find(({ id }) => id === eventId);
  const isStored = (eventId: string) => findEvent(eventId) !== undefined;

  type Turn = (state: PressState, at: Moment) => PressStep;

  /** False when an event was refused. */
  function take(next: PressStep): boolean {
    const { state: taken, effects } = withSelectionBack(next);
    state.update(() => taken);
    return carryOut(effects);
  }

  const followEvents = () => void take(step(withStoredEvents(state.get(), findEvent)));

  /** False when an event was refused. */
  function run(turn: Turn): boolean {
    const { selectedNext } = state.get();
    followEvents();
    // The screen has not drawn yet whose selection has come back.
    const isBack = selectedNext !== null && state.get().selectedNext === null;
    const at = isBack ? { ...moment(), ...selectedNext } : moment();
    const allStored = take(turn(state.get(), at));
    if (!allStored) followEvents();
    return allStored;
  }

  return {
    state,
    run,
    moment,
    isStored,
    followEvents,
    setPlaying,
    addEvent,

    /** The active video, asked for before anything is tagged. Null when there is none: the user is told so. */
    claimVideo(): string | null {
      const { activeVideoId } = view();
      if (!activeVideoId) showNotice({ kind: 'error', ...inBothLanguages('selectVideoBeforeTagging') });
      return activeVideoId;
    },

    close: () => scheduleAutoPause(0),
  };
}

export type PressDesk = ReturnType<typeof createPressDesk>;

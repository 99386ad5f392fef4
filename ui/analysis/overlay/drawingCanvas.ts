import { isDesktop } from '../../core/page/desktop';
import { createStore, type Store } from '../../core/store';
import { inBothLanguages, pickNow, readStoredLanguage } from '../../core/texts/lang';
import { type Notice, showNotice } from '../../core/texts/notice';
import type { DrawingElement, Point } from '../../drawing/drawingElement';
import { placeElements } from '../../drawing/follow/placeElements';
import type { PitchCalibration } from '../../drawing/pitch/pitchCalibration';
import { syncTacticalLinks } from '../../drawing/tactical/syncTacticalLinks';
import {
  createTacticalTemplate,
  instantiateTacticalTemplate,
  loadTacticalTemplates,
  saveTacticalTemplates,
  type TacticalTemplate,
} from '../../drawing/tactical/templates';
import { isTacticalTool } from '../../drawing/tacticalKinds';
import type { DrawingSessionContextValue } from '../../session/drawings/DrawingSessionProvider';
import type { MatchOperations } from '../../session/MatchContext';
import type { MatchClock } from '../../session/match/playbackClock';
import type { KnownRectangle } from '../calibration/PitchCalibrationPanel';
import type { PickedPlayer } from '../tactical/pickedPlayer';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import { frameAt, inkOf, isInk } from '../tools/newElement';
import { findFeetOnScreen } from '../tracking/screenFrame';
import {
  type CanvasState,
  changeElements,
  type Elements,
  EMPTY_CANVAS,
  select,
  targetIds,
  withUndoStep,
} from './canvasState';
import {
  clearAll,
  deletedWith,
  deleteElements,
  duplicateSelection,
  neighbourInTime,
  neighbourMoment,
} from './commands';
import { elementAtPoint } from './hitTest';
import { closeMenu, openMenu, seedForMenu, startWriting } from './menus/styling';
import { NOTICES, templatePlaced, templateSaved } from './notices';
import { endingTexts, isRevealing, newReveals, playedTo, revealOf, startOf } from './painting/reveal';
import { visibleAt } from './painting/visibleAt';
import { pickCorners } from './picking';
import {
  type CanvasEffect,
  type CanvasMoment,
  finishChain,
  type PointerInput,
  placePlayer,
  pointerStep,
} from './pointerStep';

interface DrawingCanvasHost {
  clock: Store<MatchClock>;
  match: Pick<MatchOperations, 'setCurrentTime' | 'setIsPlaying'>;
  session: () => DrawingSessionContextValue;
  /** The video under the drawings. */
  video: () => HTMLVideoElement | null;
  capturePlayer: (at: Point) => Partial<DrawingElement> | null;
  canvasPerScreenPx: () => number;
  isPresenting: boolean;
  /** Asks for a name; null when the user thinks better of it. */
  askText: (question: { title: string; text?: string }) => Promise<string | null>;
  onCalibrated: (calibration: PitchCalibration) => void;
}

const FIRST_COLOR = '#22d3ee';

const say = (kind: Notice['kind'], key: Parameters<typeof inBothLanguages>[0]) =>
  showNotice({ kind, ...inBothLanguages(key) });

const withLabel = (element: DrawingElement, label: string): DrawingElement =>
  element.tactical ? { ...element, tactical: { ...element.tactical, label } } : element;

/** The drawings on screen, and all that can be done with them. Nothing here draws or saves. */
export function createDrawingCanvas({ clock, match, session, video, ...host }: DrawingCanvasHost) {
  const state = createStore<CanvasState>(EMPTY_CANVAS);
  let reveals = newReveals(session().drawStyle.revealPauseSec);
  let lastColor = FIRST_COLOR;
  let isHidden = false;
  let isOpening = false;
  /** The last press has ended a chain, or what was picked: it asks for no menu. */
  let isMenuRefused = false;
  let endedTextIds: readonly string[] = [];

  /** Lines go along with the players of the tactics layer to whom they are tied, whatever has moved these. */
  const change = (next: (state: CanvasState) => CanvasState) =>
    state.update((now) => {
      const changed = next(now);
      const elements = syncTacticalLinks(changed.elements);
      return elements === changed.elements ? changed : { ...changed, elements };
    });

  /** The video stands exactly there, whatever it has played in the meantime. */
  function stopAt(seconds: number) {
    const element = video();
    match.setIsPlaying(false);
    if (element) element.currentTime = seconds;
    match.setCurrentTime(seconds);
  }

  /** Players who were lost a moment ago show then, to be dragged to where they are. */
  const canCorrect = () => !clock.get().isPlaying && !host.isPresenting;

  function visible(time = clock.get().currentTime, showsLost = canCorrect()) {
    if (isHidden) return [];
    return visibleAt(state.get().elements, time, reveals, performance.now(), showsLost);
  }

  function run(effect: CanvasEffect) {
    if (effect.do === 'say') showNotice(effect.notice);
    else if (effect.do === 'setTool') session().setTool(effect.tool);
    else if (effect.do === 'askName') void nameZone(effect.id);
    else if (effect.do === 'calibrate') host.onCalibrated(effect.calibration);
    else if (clock.get().isPlaying) stopAt(clock.get().currentTime);
  }

  async function nameZone(id: string) {
    const zone = state.get().elements.find((element) => element.id === id);
    const answer = await host.askText({
      title: pickNow('Zone / space name', 'اسم المنطقة / المساحة'),
      text: zone?.tactical?.label,
    });
    const label = answer?.trim();
    if (label) change((now) => changeElements(now, [id], (element) => withLabel(element, label)));
  }

  function momentNow(): CanvasMoment {
    const { tool, drawStyle, activeColor } = session();
    if (isInk(activeColor)) lastColor = activeColor;
    return {
      tool,
      visible: visible(),
      time: clock.get().currentTime,
      nowMs: Date.now(),
      ink: inkOf({ ...drawStyle, color: activeColor }, lastColor),
      isDesktop: isDesktop(),
      capturePlayer: host.capturePlayer,
      findFeet: findFeetOnScreen(video()),
      canvasPerScreenPx: host.canvasPerScreenPx(),
      lang: readStoredLanguage(),
    };
  }

  function pointer(input: PointerInput) {
    if (!state.get().isReady) return;
    const { live, picking } = state.get();
    if (input.do === 'press') isMenuRefused = Boolean((input.isSecondary && live) || picking);
    const step = pointerStep(state.get(), input, momentNow());
    change(() => step.state);
    for (const effect of step.effects) run(effect);
  }

  function remove(id: string) {
    const ids = deletedWith(state.get(), id);
    change((now) => deleteElements(now, ids));
    say('success', ids.length > 1 ? 'elementsDeleted' : 'elementDeleted');
  }

  /** Stops at a drawing when playback has come to one, and lets it sketch itself in. */
  function playTo(time: number, isPlaying: boolean) {
    if (isPlaying) isOpening = false;
    const step = playedTo(reveals, state.get().elements, { time, isPlaying, nowMs: performance.now() });
    reveals = step.reveals;
    if (step.stopAt !== null) return stopAt(step.stopAt);
    const ending = isPlaying && endingTexts(state.get().elements, time, endedTextIds);
    if (!ending) return;
    endedTextIds = ending;
    match.setIsPlaying(false);
    // Nothing may stand over a presentation.
    if (!host.isPresenting) say('info', 'overlayText10s');
  }

  const found = (at: Point) => {
    const { currentTime } = clock.get();
    return elementAtPoint(state.get().elements, visible(), at, currentTime);
  };

  /** Stops where the picture stands, and answers at which second. */
  function stop(): number {
    const { currentTime, isPlaying } = clock.get();
    const seconds = video()?.currentTime ?? currentTime;
    if (isPlaying) stopAt(seconds);
    return seconds;
  }

  return {
    state,
    change,
    pointer,
    stop,
    stopAt,
    canCorrect,
    canvasPerScreenPx: host.canvasPerScreenPx,
    visible,
    reveal: (element: DrawingElement) => revealOf(element, reveals, performance.now()),
    isRevealing: () => visible().some((element) => isRevealing(element, reveals, performance.now())),

    /** Empties the canvas until the drawings of another event are there. */
    close() {
      reveals = newReveals(reveals.pauseSec);
      change(() => EMPTY_CANVAS);
    },
    open: (elements: Elements) => change(() => ({ ...EMPTY_CANVAS, elements, isReady: true })),

    /** Playback begins anew: what lies before it was not passed. */
    beginAnew() {
      reveals = { ...reveals, previousTime: null };
    },
    /** The first drawing is there as a whole until the user plays. */
    openPresentation() {
      reveals = newReveals(reveals.pauseSec);
      isOpening = true;
    },
    setHidden(hidden: boolean) {
      isHidden = hidden;
      // Whoever draws looks again.
      change((now) => ({ ...now }));
    },

    playTo,

    /** The player of a presentation stops at drawings by itself, and goes to where they begin. */
    haltedAt(time: number) {
      reveals = { ...reveals, previousTime: null };
      playTo(time, !isOpening);
    },

    /** All drawings wait as long as the user wants them to. */
    setPause(pauseSec: number) {
      if (pauseSec === reveals.pauseSec) return;
      reveals = { ...reveals, pauseSec };
      const isOther = ({ revealPauseSec }: DrawingElement) => revealPauseSec !== pauseSec;
      if (!state.get().elements.some(isOther)) return;
      change((now) => ({
        ...now,
        elements: now.elements.map((element) => ({ ...element, revealPauseSec: pauseSec })),
      }));
    },

    /** Another tool is chosen: an open chain ends at its last corner, if it has enough. */
    endLive: () =>
      change((now) => {
        if (!now.live && !now.hover) return now;
        return { ...finishChain(now, momentNow()).state, live: null, hover: null };
      }),
    /** Says who the player is that was just placed; null where the user thinks better of it. */
    namePlayer: (player: PickedPlayer | null) =>
      change((now) =>
        player ? placePlayer(now, player, findFeetOnScreen(video())) : { ...now, live: null },
      ),
    placeTemplate(template: TacticalTemplate) {
      const { time, nowMs, ink } = momentNow();
      const placed = instantiateTacticalTemplate(template, CANVAS_WIDTH, CANVAS_HEIGHT, {
        ...frameAt(time),
        createdAt: nowMs,
        revealPauseSec: ink.revealPauseSec,
      });
      if (!state.get().isReady || placed.length === 0) return;
      change((now) => ({ ...withUndoStep(now), elements: [...now.elements, ...placed] }));
      showNotice(templatePlaced(template));
    },
    /** Whether it is stored now; if not, the user knows why. */
    saveTemplate(name: string): boolean {
      const time = clock.get().currentTime;
      const inSight = placeElements(visible(time), time);
      // Tactics of other moments of the clip would lie over these.
      const elements = inSight.some(({ tool }) => isTacticalTool(tool)) ? inSight : state.get().elements;
      const template = createTacticalTemplate(elements, CANVAS_WIDTH, CANVAS_HEIGHT, name);
      if (template.elements.length === 0) {
        showNotice(NOTICES.noTacticalElements);
        return false;
      }
      const isSaved = saveTacticalTemplates([...loadTacticalTemplates(), template]);
      showNotice(isSaved ? templateSaved(template) : NOTICES.templateNotSaved);
      return isSaved;
    },
    leave: () => change((now) => (now.hover ? { ...now, hover: null } : now)),

    doubleClick(at: Point) {
      if (state.get().live) return pointer({ do: 'finish' });
      const element = found(at);
      if (element?.tool === 'text') change((now) => startWriting(now, element.id));
    },
    askForMenu(at: Point) {
      if (!state.get().isReady || isMenuRefused) return;
      const { currentTime, isPlaying } = clock.get();
      change((now) => {
        const open = openMenu(closeMenu(now, 'cancel'), found(at), at);
        return isPlaying ? open : seedForMenu(open, currentTime, findFeetOnScreen(video()));
      });
    },

    /** The next presses are the corners of a rectangle on the pitch. */
    calibrate(rectangle: KnownRectangle) {
      stop();
      change((now) => pickCorners(now, rectangle));
      showNotice(NOTICES.calibrate);
    },

    remove,
    removeSelected() {
      const [id] = targetIds(state.get());
      if (id) remove(id);
    },
    duplicate() {
      const count = targetIds(state.get()).length;
      if (count === 0) return;
      change((now) => duplicateSelection(now, Date.now()));
      showNotice(count > 1 ? NOTICES.copiedAll : NOTICES.copied);
    },
    clear() {
      if (state.get().elements.length === 0) return say('info', 'noDrawingsToClear');
      change(clearAll);
      say('success', 'annotationsCleared');
    },
    navigate(step: number) {
      // Whoever presents sees moments, not marks: each step has to show something else.
      const target = host.isPresenting
        ? neighbourMoment(state.get().elements, clock.get().currentTime, step)
        : neighbourInTime(state.get(), step);
      if (!target) return;
      change((now) => select(now, [target.id]));
      stopAt(startOf(target));
    },
  };
}

export type DrawingCanvas = ReturnType<typeof createDrawingCanvas>;

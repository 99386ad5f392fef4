/*
 * Lays a drawing surface over the analysis video and wires it to the rest of the app. Pointer
 * events are turned into canvas coordinates and sent to a drawing canvas created once per mount,
 * whose state helps decide which menus, editors and pickers appear. Hooks link that canvas to
 * storage, history, timeline, toolbar and keys, and a paint loop draws on the live canvas. Since
 * canvas and loop outlive single renders, they read session and tool through a ref that is renewed
 * with each render.
 */
import { type PointerEvent, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useAskText } from '../../core/controls/useAskText';
import type { MatchEvent } from '../../core/data/records';
import type { SharedHistory } from '../../core/page/sharedHistory';
import { useStore } from '../../core/store';
import type { Point } from '../../drawing/drawingElement';
import { capturePlayerSprite } from '../../drawing/playerSprite';
import { useDrawingSession } from '../../session/drawings/DrawingSessionProvider';
import { useMatchClockStore, useMatchOperations, useMatchPart } from '../../session/MatchContext';
import { keepPicture } from '../../session/player/usePicture';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import { isMeasuring, MeasurementPanel } from '../calibration/MeasurementPanel';
import { createPitchStore } from '../calibration/pitchStore';
import { useMeasureTool } from '../calibration/useMeasureTool';
import { TacticalPlayerPicker } from '../tactical/TacticalPlayerPicker';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../tools/canvasSize';
import { findFeetOnScreen } from '../tracking/screenFrame';
import { TrackingProgress } from '../tracking/TrackingProgress';
import { namelessPlayer } from './canvasState';
import { createDrawingCanvas } from './drawingCanvas';
import { OverPicture } from './menus/OverPicture';
import { PresentationControls } from './menus/PresentationControls';
import { StyleMenu } from './menus/StyleMenu';
import { TextEditor } from './menus/TextEditor';
import { startPainting } from './painting/paintLoop';
import { useDrawingKeys } from './useDrawingKeys';
import { useHistoryLink, useTimelineLink, useToolbarLink } from './useDrawingLinks';
import { useDrawingStore } from './useDrawingStore';
import { useFollowing } from './useFollowing';
import { usePresentation } from './usePresentation';

interface AnalysisDrawingOverlayProps {
  /** Its drawings show, and new ones are saved with it. */
  selectedEvent?: MatchEvent;
  /** Takes the steps of undo and redo for which the drawings have none. */
  matchHistory?: SharedHistory;
  presentationActive?: boolean;
  onExitPresentation?: () => void;
}

const SECONDARY_BUTTON = 2;
/**
 * Looked up at each call rather than kept, so a replaced video element is found; null while there
 * is none.
 */
const analysisVideo = () => document.querySelector<HTMLVideoElement>('video[data-analysis-video=true]');
const nothing = () => {};

/** Moved players are drawn with this part of their cut-out above their feet. */
const ABOVE_FEET = 0.72;
/** And with this part of it for the body, since its edges fade. */
const BODY = 0.62;
const CUTOUT = { w: 96, h: 148 };

/** The player at a point of the canvas, as he looks in the frame in sight: all of him, where he was found. */
function playerAt(point: Point) {
  const video = analysisVideo();
  // Before metadata the width is 0, and below readyState 2 there is no frame to cut from.
  if (!video?.videoWidth || video.readyState < 2) return null;
  const picture = { image: video, width: video.videoWidth, height: video.videoHeight };
  const found = findFeetOnScreen(video)(point);
  // A body 183.52 high gives 183.52 / 0.62 / 148 = 2, so a cut-out of 192 by 296. Bodies under
  // 91.76, or none found, keep the factor 1.
  const size = Math.max(1, (found?.bodyH ?? 0) / BODY / CUTOUT.h);
  const [w, h] = [CUTOUT.w * size, CUTOUT.h * size];
  // The feet are to lie 0.72 of the height below the top edge, which is 0.22 below the middle.
  // With h = 296 the middle is about 65 above the feet. Where nobody was found, the cut-out is
  // centred on the point itself.
  const middle = found ? { x: found.x, y: found.y - (ABOVE_FEET - 0.5) * h } : point;
  const canvas = document.createElement('canvas');
  const sprite = capturePlayerSprite(canvas, picture, middle, CANVAS_WIDTH, CANVAS_HEIGHT, w, h);
  return sprite && { spriteDataUrl: sprite.dataUrl, spriteW: sprite.w, spriteH: sprite.h };
}

/** Lies exactly on the picture of the player, and draws on it. */
export function AnalysisDrawingOverlay({
  selectedEvent,
  matchHistory,
  presentationActive = false,
  onExitPresentation = nothing,
}: AnalysisDrawingOverlayProps) {
  const session = useDrawingSession();
  const clock = useMatchClockStore();
  const match = useMatchOperations();
  const clipPlayback = useMatchPart('clipPlayback');
  const activeVideoId = useStore(useVideoStore().state, (now) => now.activeVideoId);
  const root = useRef<HTMLDivElement>(null);
  const live = useRef<HTMLCanvasElement>(null);
  // Created in the initial state so that it lasts as long as the overlay; it gets the lookup, not
  // an element, and can follow a change of video.
  const [pitch] = useState(() => createPitchStore(analysisVideo));
  useEffect(() => pitch.start(), [pitch]);
  const { tool, pickMeasure } = useMeasureTool();
  // Renewed during render, so the canvas and the paint loop see the current session. The tool is
  // replaced by the one that really draws: it may be the angle while the toolbar still marks
  // Measure.
  const latest = useRef(session);
  latest.current = { ...session, tool };

  const [askText, textDialog] = useAskText();
  // The canvas is kept from the first render, so plain values given here, such as isPresenting,
  // are those of that render; later changes go to usePresentation. What must stay current is
  // passed as a function.
  const [canvas] = useState(() =>
    createDrawingCanvas({
      clock,
      match,
      session: () => latest.current,
      video: analysisVideo,
      capturePlayer: playerAt,
      // A surface shown at half the canvas width gives 2. Without a surface or with width 0 the
      // result is 1, which avoids a division by zero.
      canvasPerScreenPx: () => CANVAS_WIDTH / (root.current?.clientWidth || CANVAS_WIDTH),
      isPresenting: presentationActive,
      askText,
      onCalibrated: pitch.set,
    }),
  );
  const isReady = useStore(canvas.state, (now) => now.isReady);
  const isPicking = useStore(canvas.state, (now) => now.picking !== null);
  const nameless = useStore(canvas.state, namelessPlayer);

  const following = useFollowing(canvas, analysisVideo);
  useDrawingStore(canvas, { event: selectedEvent, activeVideoId, isQuiet: presentationActive });
  // Filled by the painting effect below; a ref, since a restart of painting brings a new function.
  const takePicture = useRef<(() => Promise<ImageBitmap>) | null>(null);
  useToolbarLink(canvas, takePicture);
  useHistoryLink(canvas, matchHistory);
  useTimelineLink(canvas);
  useDrawingKeys(canvas, presentationActive, onExitPresentation, () => session.setTool('select'));
  usePresentation(canvas, presentationActive, selectedEvent?.id);

  // A requested clip begins anew: nothing between here and there was played.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each request, also for the same clip
  useLayoutEffect(canvas.beginAnew, [canvas, clipPlayback]);

  // What another tool had begun ends with its last corner.
  // biome-ignore lint/correctness/useExhaustiveDependencies: with each choice of a tool
  useEffect(canvas.endLive, [canvas, tool]);

  // Runs after mounting, so both refs are set. A change of presentation mode stops the old loop
  // and starts another, while a change of tool does not, as the tool is read through latest.
  useEffect(() => {
    const painting = startPainting({
      canvas,
      clock,
      pitch,
      surface: root.current!,
      live: live.current!,
      video: analysisVideo(),
      isPresenting: presentationActive,
      tool: () => latest.current.tool,
    });
    takePicture.current = painting.takePicture;
    return painting.stop;
  }, [canvas, clock, pitch, presentationActive]);

  // The bounding box is measured anew, so the result holds after resizing or zooming. With left
  // 100 and width 960, clientX 340 lies at a quarter of the canvas width.
  function canvasPoint({ clientX, clientY }: { clientX: number; clientY: number }): Point {
    const { left, top, width, height } = root.current!.getBoundingClientRect();
    return {
      x: ((clientX - left) / width) * CANVAS_WIDTH,
      y: ((clientY - top) / height) * CANVAS_HEIGHT,
    };
  }

  // The inverse of canvasPoint, for placing the player picker in window coordinates. A missing
  // coordinate counts as 0.
  function windowPoint({ x = 0, y = 0 }: Partial<Point>): Point {
    const { left, top, width, height } = root.current!.getBoundingClientRect();
    return { x: left + (x / CANVAS_WIDTH) * width, y: top + (y / CANVAS_HEIGHT) * height };
  }

  function press(event: PointerEvent) {
    // A second finger zooms, and a middle button scrolls.
    if (!event.isPrimary || event.button === 1) return;
    // Keeps moves and the release coming here when the pointer leaves the surface, so a drag does
    // not stay open.
    event.currentTarget.setPointerCapture(event.pointerId);
    canvas.pointer({
      do: 'press',
      at: canvasPoint(event),
      isSecondary: event.button === SECONDARY_BUTTON,
      addsToSelection: event.shiftKey || event.ctrlKey || event.metaKey,
    });
    // Read from the store after the press was handled: the values of the last render do not yet
    // know whether it began a drag.
    const { drag, live: drawn, picking } = canvas.state.get();
    // A press beside all drawings may move a picture that is enlarged.
    if (drag || drawn || picking || tool !== 'select') keepPicture(event.nativeEvent);
  }
  // Serves pointercancel too, so a gesture that the browser takes over also ends.
  function release(event: PointerEvent) {
    if (event.isPrimary) canvas.pointer({ do: 'release' });
  }

  // While false, the surface lacks the classes that claim pointer input and stop touch scrolling;
  // the handlers stay attached.
  const takesInput = !presentationActive && isReady;
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a canvas to draw on */}
      <div
        ref={root}
        data-drawing-surface
        style={{ cursor: tool === 'select' && !isPicking ? undefined : 'crosshair' }}
        className={takesInput ? 'pointer-events-auto absolute inset-0 touch-none' : 'absolute inset-0'}
        onPointerDown={press}
        // The editor of a new text has the focus already, and would lose it to this press.
        onMouseDown={(event) => canvas.state.get().writing && event.preventDefault()}
        onPointerMove={(event) => {
          // Sent without a pressed button as well, so the canvas can follow the pointer between
          // clicks.
          if (event.isPrimary) canvas.pointer({ do: 'move', at: canvasPoint(event) });
        }}
        onPointerLeave={canvas.leave}
        onPointerUp={release}
        onPointerCancel={release}
        onDoubleClick={(event) => canvas.doubleClick(canvasPoint(event))}
        onContextMenu={(event) => {
          event.preventDefault();
          canvas.askForMenu(canvasPoint(event));
        }}
      >
        <canvas
          ref={live}
          width={CANVAS_WIDTH}
          height={CANVAS_HEIGHT}
          className="pointer-events-none absolute inset-0 size-full"
        />
      </div>
      {presentationActive ? (
        <PresentationControls canvas={canvas} eventId={selectedEvent?.id} onExit={onExitPresentation} />
      ) : (
        <>
          <StyleMenu canvas={canvas} following={following} pitch={pitch} surface={root} />
          <TextEditor canvas={canvas} surface={root} />
          {nameless && (
            <TacticalPlayerPicker
              key={nameless.id}
              at={windowPoint(nameless)}
              onPick={canvas.namePlayer}
              onClose={() => canvas.namePlayer(null)}
            />
          )}
          {textDialog}
          <OverPicture>
            <TrackingProgress following={following} />
            {isMeasuring(tool) && !isPicking && (
              <MeasurementPanel
                tool={tool}
                onPick={pickMeasure}
                pitch={pitch}
                onCalibrate={canvas.calibrate}
              />
            )}
          </OverPicture>
        </>
      )}
    </>
  );
}

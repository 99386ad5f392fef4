/*
 * Steps through the drawn moments of a clip and switches the drawings on and off while presenting.
 * A step looks for the neighbour of the current time, works out its time window and plays that.
 * The buttons are rendered into the overlay container, outside the tree of the canvas.
 */
import { Eye, EyeOff, LogOut, SkipBack, SkipForward } from 'lucide-react';
import { useState } from 'react';
import { createPortal } from 'react-dom';
import { IconButton } from '../../../core/controls/IconButton';
import { useOverlayContainer } from '../../../core/page/useOverlayContainer';
import { useStore } from '../../../core/store';
import { usePick } from '../../../core/texts/lang';
import { useMatchOperations } from '../../../session/MatchContext';
import { drawingWindow } from '../../../session/player/presentationStop';
import { neighbourMoment } from '../commands';
import type { DrawingCanvas } from '../drawingCanvas';

interface PresentationControlsProps {
  canvas: DrawingCanvas;
  eventId: string | undefined;
  onExit: () => void;
}

/** Goes from drawing to drawing, and hides them. Stands over the visible part of the picture. */
export function PresentationControls({ canvas, eventId, onExit }: PresentationControlsProps) {
  const pick = usePick();
  const container = useOverlayContainer();
  const { playClip, getCurrentTime } = useMatchOperations();
  const elements = useStore(canvas.state, (now) => now.elements);
  // Repeats for the button what the canvas was told; toggle has to change both together. It starts
  // as shown.
  const [isHidden, setHidden] = useState(false);

  function play(direction: 1 | -1) {
    // The time is read at the press, so the controls need not render again while the video runs.
    // Where no moment follows in this direction, nothing happens.
    const target = neighbourMoment(elements, getCurrentTime(), direction);
    if (!target) return;
    const { start, end } = drawingWindow(target);
    // Without an event, an id that names none plays on the active video.
    playClip(start, end, eventId ?? target.id);
  }
  function toggle() {
    canvas.setHidden(!isHidden);
    setHidden(!isHidden);
  }
  // Only an empty list disables the buttons; at the first or last moment they stay enabled and
  // play returns early.
  const isEmpty = elements.length === 0;
  // The direction is fixed to left-to-right, so that the previous button stays on the left in
  // Arabic too.
  return createPortal(
    <div
      dir="ltr"
      className="dark fixed right-2 top-12 z-[95] flex gap-0.5 rounded-lg bg-[rgb(8_14_12/0.82)] p-1 text-foreground"
    >
      <IconButton
        size="sm"
        icon={<SkipBack />}
        label={pick('Previous highlight', 'التمييز السابق')}
        disabled={isEmpty}
        onClick={() => play(-1)}
      />
      <IconButton
        size="sm"
        icon={<SkipForward />}
        label={pick('Next highlight', 'التمييز التالي')}
        disabled={isEmpty}
        onClick={() => play(1)}
      />
      <IconButton
        size="sm"
        icon={isHidden ? <Eye /> : <EyeOff />}
        label={isHidden ? pick('Show drawings', 'إظهار الرسوم') : pick('Hide drawings', 'إخفاء الرسوم')}
        onClick={toggle}
      />
      <IconButton
        size="sm"
        icon={<LogOut />}
        label={pick('Exit Presentation', 'إنهاء العرض')}
        onClick={onExit}
      />
    </div>,
    container,
  );
}

import { memo, type PointerEvent } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { followPointer } from '../../core/followPointer';
import { usePick } from '../../core/texts/lang';
import { useMatchOperations } from '../MatchContext';
import { clipAround } from './eventEdits';

const SHORTEST_CLIP_SECONDS = 0.2;

interface ClipEdgeHandleProps {
  event: Pick<MatchEvent, 'id' | 'timestamp' | 'startClip' | 'endClip'>;
  side: 'start' | 'end';
  secondsPerPixel?: number;
}

/** Moves one edge of an event's clip: dragged to the right it gets later, in every language. */
export const ClipEdgeHandle = memo(({ event, side, secondsPerPixel = 0.1 }: ClipEdgeHandleProps) => {
  const pick = usePick();
  const { updateEvent } = useMatchOperations();

  function drag(press: PointerEvent) {
    if (press.button !== 0) return;
    const around = clipAround(event.timestamp);
    const startClip = event.startClip ?? around.start;
    const endClip = event.endClip ?? around.end;
    let clip = { startClip, endClip };
    followPointer(press.pointerId, {
      onMove({ clientX }) {
        const moved = (clientX - press.clientX) * secondsPerPixel;
        clip =
          side === 'start'
            ? {
                startClip: Math.max(0, Math.min(startClip + moved, endClip - SHORTEST_CLIP_SECONDS)),
                endClip,
              }
            : { startClip, endClip: Math.max(endClip + moved, startClip + SHORTEST_CLIP_SECONDS) };
      },
      onEnd: (_, cancelled) => {
        if (!cancelled) updateEvent(event.id, clip);
      },
    });
  }
  const title =
    side === 'start'
      ? pick(
          'Drag to move the start of the clip (right = later, left = earlier)',
          'اسحب لتعديل بداية المقطع (يمين = +ثواني، يسار = −ثواني)',
        )
      : pick(
          'Drag to move the end of the clip (right = later, left = earlier)',
          'اسحب لتعديل نهاية المقطع (يمين = +ثواني، يسار = −ثواني)',
        );
  return (
    <button
      type="button"
      // A drag has no meaning for the keyboard: the editor has fields for both times.
      tabIndex={-1}
      title={title}
      onPointerDown={drag}
      onClick={(click) => click.stopPropagation()}
      className="h-4.5 cursor-ew-resize touch-none whitespace-nowrap rounded-xs bg-foreground/8 px-1.5 font-semibold text-2xs text-foreground/85 hover:bg-foreground/16"
    >
      {side === 'start' ? '⟸IN' : 'OUT⟹'}
    </button>
  );
});

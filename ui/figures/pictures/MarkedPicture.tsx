/*
 * Adds pressing and pointing to `ReportPicture`: the pointer's position is matched with the
 * markers, and the event found is played.
 */
import { type ComponentProps, type MouseEvent, useMemo } from 'react';
import { usePick } from '../../core/texts/lang';
import type { ActionMarker } from '../../model/images/actionMarkers';
import { usePlayEvent } from '../playEvent';
import { eventUnder } from './markerAt';
import { ReportPicture } from './ReportPicture';

interface MarkedPictureProps extends ComponentProps<typeof ReportPicture> {
  /** In the order of drawing, in the picture's pixels. */
  markers: readonly ActionMarker[];
}

/** A picture on which a press on a marker plays its event. */
export function MarkedPicture({ markers, size, ...props }: MarkedPictureProps) {
  const pick = usePick();
  const play = usePlayEvent();
  const listeners = useMemo(() => {
    // Without a player there are no listeners, and spreading `undefined` below adds nothing.
    if (!play) return undefined;
    const findEvent = eventUnder(markers, size);
    const eventAt = ({ currentTarget, clientX, clientY }: MouseEvent) =>
      findEvent(currentTarget, clientX, clientY);
    return {
      onClick(press: MouseEvent) {
        const event = eventAt(press);
        if (event) play(event);
      },
      // Writes the cursor straight to the element, so pointer moves cause no render.
      onMouseMove(move: MouseEvent<HTMLElement>) {
        move.currentTarget.style.cursor = eventAt(move) ? 'pointer' : '';
      },
    };
  }, [play, markers, size]);
  // The caller's props come last and so win over the title and the listeners set here.
  return (
    <ReportPicture
      size={size}
      title={play && pick('Click marker to play event', 'اضغط على العلامة لتشغيل الحدث')}
      {...listeners}
      {...props}
    />
  );
}

import { type MouseEvent, useCallback, useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import {
  ONE_PAGE_MAP_SIZE,
  type OnePageMapMode,
  onePageMarkers,
  renderOnePageMap,
} from '../../model/images/onePagePitch';
import { markerAt } from '../pictures/markerAt';
import { ReportPicture } from '../pictures/ReportPicture';
import { usePlayEvent } from '../playEvent';

interface PitchCanvasProps {
  events: readonly MatchEvent[];
  attackRight?: boolean;
  sport?: string | null;
  /** What the picture shows. */
  label: string;
}

/** The event that is drawn under the pointer, if any. */
export function hitTestOnePageMarker(
  canvas: Pick<Element, 'getBoundingClientRect'>,
  clientX: number,
  clientY: number,
  events: readonly MatchEvent[],
  attackRight: boolean,
  mode: OnePageMapMode,
): MatchEvent | undefined {
  const box = canvas.getBoundingClientRect();
  const [width, height] = ONE_PAGE_MAP_SIZE;
  return markerAt(
    onePageMarkers(events, mode, attackRight),
    ((clientX - box.left) / box.width) * width,
    ((clientY - box.top) / box.height) * height,
  );
}

function PitchCanvas({
  events,
  attackRight = true,
  sport,
  label,
  mode,
}: PitchCanvasProps & { mode: OnePageMapMode }) {
  const pick = usePick();
  const play = usePlayEvent();
  const draw = useCallback(
    (pixelRatio: number) => renderOnePageMap(events, { mode, attackRight, sport, pixelRatio }),
    [events, mode, attackRight, sport],
  );
  const listeners = useMemo(() => {
    if (!play) return undefined;
    const eventAt = ({ currentTarget, clientX, clientY }: MouseEvent) =>
      hitTestOnePageMarker(currentTarget, clientX, clientY, events, attackRight, mode);
    return {
      onClick(press: MouseEvent) {
        const event = eventAt(press);
        if (event) play(event);
      },
      onMouseMove(move: MouseEvent<HTMLElement>) {
        move.currentTarget.style.cursor = eventAt(move) ? 'pointer' : '';
      },
    };
  }, [play, events, attackRight, mode]);
  return (
    <ReportPicture
      size={ONE_PAGE_MAP_SIZE}
      draw={draw}
      label={label}
      title={play && pick('Click marker to play event', 'اضغط على العلامة لتشغيل الحدث')}
      {...listeners}
    />
  );
}

/** Passes as arrows; a press plays one. */
export const PassesPitchCanvas = (props: PitchCanvasProps) => <PitchCanvas {...props} mode="pass" />;

/** Shots, challenges or all actions, each as one marker; a press plays it. */
export const ActionsPitchCanvas = (props: PitchCanvasProps & { mode: Exclude<OnePageMapMode, 'pass'> }) => (
  <PitchCanvas {...props} />
);

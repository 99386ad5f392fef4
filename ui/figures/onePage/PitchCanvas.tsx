import { useCallback, useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import type { PictureOptions } from '../../model/images/canvas';
import {
  ONE_PAGE_MAP_SIZE,
  type OnePageMapMode,
  onePageMarkers,
  renderOnePageMap,
} from '../../model/images/onePagePitch';
import { MarkedPicture } from '../pictures/MarkedPicture';
import { eventUnder } from '../pictures/markerAt';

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
  return eventUnder(onePageMarkers(events, mode, attackRight), ONE_PAGE_MAP_SIZE)(canvas, clientX, clientY);
}

function PitchCanvas({
  events,
  attackRight = true,
  sport,
  label,
  mode,
}: PitchCanvasProps & { mode: OnePageMapMode }) {
  const markers = useMemo(() => onePageMarkers(events, mode, attackRight), [events, mode, attackRight]);
  const draw = useCallback(
    (scale: PictureOptions) => renderOnePageMap(events, { mode, attackRight, sport, ...scale }),
    [events, mode, attackRight, sport],
  );
  return <MarkedPicture size={ONE_PAGE_MAP_SIZE} draw={draw} markers={markers} label={label} />;
}

/** Passes as arrows; a press plays one. */
export const PassesPitchCanvas = (props: PitchCanvasProps) => <PitchCanvas {...props} mode="pass" />;

/** Shots, challenges or all actions, each as one marker; a press plays it. */
export const ActionsPitchCanvas = (props: PitchCanvasProps & { mode: Exclude<OnePageMapMode, 'pass'> }) => (
  <PitchCanvas {...props} />
);

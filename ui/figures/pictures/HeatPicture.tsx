import { type ReactNode, useCallback, useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import type { PictureOptions } from '../../model/images/canvas';
import { renderHeatmap } from '../../model/images/heatmap';
import { useMatchPart } from '../../session/MatchContext';
import { ReportPicture } from './ReportPicture';

interface HeatPictureProps {
  events: readonly MatchEvent[];
  size: readonly [width: number, height: number];
  label: string;
  /** Of the team whose events they are. Those of both teams point right. */
  attackRight?: boolean;
  /** In place of the picture when no event has a place. */
  empty: ReactNode;
}

/** Where events crowded. */
export function HeatPicture({ events, size, label, attackRight = true, empty }: HeatPictureProps) {
  const { sport } = useMatchPart('match');
  const located = useMemo(() => events.filter(({ x }) => x != null), [events]);
  const [width, height] = size;
  const draw = useCallback(
    (scale: PictureOptions) => renderHeatmap(located, { width, height, attackRight, sport, ...scale }),
    [located, width, height, attackRight, sport],
  );
  return (
    <ReportPicture
      size={size}
      draw={draw}
      label={label}
      empty={located.length === 0 && empty}
      className={located.length > 0 ? 'bg-[#1a2e22]' : undefined}
    />
  );
}

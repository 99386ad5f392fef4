import type { ComponentProps } from 'react';
import { normalizeSport } from '../matchSport';
import { FootballPitchMarkings } from './FootballPitchMarkings';
import { HandballCourtMarkings } from './HandballCourtMarkings';

/** All other attributes go to the root of the drawing, and children are drawn on top of it in metres. */
type DrawingProps = ComponentProps<'svg'> & {
  /** Two handball courts on one screen need different ones, or they share their colours. */
  idPrefix?: string;
};

/** The playing area of a sport. `sportPointFromPointer` reads a click on it. */
export function SportPitch({ sport, ...drawing }: DrawingProps & { sport?: string | null }) {
  return normalizeSport(sport) === 'handball' ? (
    <HandballCourtSvg {...drawing} />
  ) : (
    <FootballPitchSvg {...drawing} />
  );
}

export function HandballCourtSvg({ idPrefix = 'hb', children, ...attributes }: DrawingProps) {
  return (
    <FieldSvg viewBox="-1.85 -0.45 43.7 20.9" {...attributes}>
      <HandballCourtMarkings idPrefix={idPrefix} />
      {children}
    </FieldSvg>
  );
}

export function FootballPitchSvg({ idPrefix = 'fp', children, ...attributes }: DrawingProps) {
  return (
    <FieldSvg viewBox="-2.2 0 109.4 68" {...attributes}>
      <FootballPitchMarkings idPrefix={idPrefix} />
      {children}
    </FieldSvg>
  );
}

function FieldSvg(attributes: ComponentProps<'svg'>) {
  return <svg preserveAspectRatio="xMidYMid meet" {...attributes} />;
}

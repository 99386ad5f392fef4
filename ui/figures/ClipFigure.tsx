import type { ReactNode } from 'react';
import { cx } from '../core/cx';
import type { MatchEvent } from '../core/data/records';
import { ClipPopover } from './ClipPopover';
import { usePlayEvent } from './playEvent';

interface ClipFigureProps {
  /** What the figure counts. Without any it is plain text. */
  events?: readonly MatchEvent[];
  /** Heads the list of clips. */
  name?: ReactNode;
  className?: string;
  children: ReactNode;
}

/** A figure that counts events: a press shows their clips. */
export function ClipFigure({ events, name, className, children }: ClipFigureProps) {
  const play = usePlayEvent();
  if (!play || !events || events.length === 0) return <span className={className}>{children}</span>;
  return (
    <ClipPopover
      name={name}
      events={events}
      trigger={
        <button
          type="button"
          className={cx(
            'rounded-sm underline-offset-3 hover:underline hover:decoration-1 data-[state=open]:bg-primary/20 data-[state=open]:ring-3 data-[state=open]:ring-primary/20',
            className,
          )}
        >
          {children}
        </button>
      }
    />
  );
}

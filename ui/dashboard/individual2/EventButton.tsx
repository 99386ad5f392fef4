import type { ReactNode } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { usePlayEvent } from '../../figures/playEvent';

interface EventButtonProps {
  event: MatchEvent;
  className?: string;
  children: ReactNode;
}

/** One event in a list: a press plays it, where there are clips. */
export function EventButton({ event, className, children }: EventButtonProps) {
  const play = usePlayEvent();
  if (!play) return <span className={className}>{children}</span>;
  return (
    <button type="button" onClick={() => play(event)} className={cx('hover:bg-white/12', className)}>
      {children}
    </button>
  );
}

import type { ComponentProps, ReactNode } from 'react';
import { Popover } from '../core/controls/Popover';
import type { MatchEvent } from '../core/data/records';
import { ClipList } from './ClipList';

interface ClipPopoverProps extends Omit<ComponentProps<typeof Popover>, 'children'> {
  name: ReactNode;
  events: readonly MatchEvent[];
}

/** The clips behind a button. They stay below the player of a clip: who closes it goes on to the next one. */
export function ClipPopover({ name, events, ...props }: ClipPopoverProps) {
  return (
    <Popover
      {...props}
      className="z-40 w-80 px-3 py-2 [&_div]:overscroll-contain"
      onFocusOutside={(event) => {
        if ((event.target as Element).closest('[role=dialog]')) event.preventDefault();
      }}
    >
      <p className="mb-1 flex justify-between gap-2 font-semibold">
        <span className="truncate">{name}</span>
        <span className="text-muted-foreground tabular-nums">{events.length}</span>
      </p>
      <ClipList events={events} />
    </Popover>
  );
}

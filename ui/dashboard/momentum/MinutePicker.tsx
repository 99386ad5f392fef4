/*
 * Groups the events by minute and lays one button over the plot, which moves to the minute with
 * events that is nearest to the pointer. The chosen minute and the open state of the popover live
 * here; the events of that minute are looked up anew on each render. Minutes without events are
 * never offered.
 */
import { type PointerEvent, useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import type { MatchEvent } from '../../core/data/records';
import { leftToRight } from '../../core/texts/direction';
import { usePick } from '../../core/texts/lang';
import { ClipPopover } from '../../figures/ClipPopover';
import { usePlayEvent } from '../../figures/playEvent';
import type { MinuteLine } from '../../model/stats/matchTime';
import { placeOf } from './momentumShape';

interface MinutePickerProps {
  events: readonly MatchEvent[];
  line: MinuteLine;
}

/** Lies over the plot: the minute under the pointer is a button that shows its clips. Arrow keys go from one to the next. */
export function MinutePicker({ events, line }: MinutePickerProps) {
  const pick = usePick();
  const play = usePlayEvent();
  const lastMinute = line.minutes.length - 1;
  const byMinute = useMemo(() => eventsByMinute(events, line), [events, line]);
  // Sorted as numbers, because the map keeps the order of the events and the arrow keys need
  // neighbours.
  const minutes = useMemo(() => [...byMinute.keys()].sort((a, b) => a - b), [byMinute]);
  const [chosen, setMinute] = useState<number | null>(null);
  const [isOpen, setIsOpen] = useState(false);
  // A chosen minute can lose its events when the list changes; the first minute that has some then
  // takes over.
  const minute = chosen !== null && byMinute.has(chosen) ? chosen : minutes[0];
  // Comes after the hooks, whose order must not change. From here on there is at least one minute,
  // which the reduce below needs, as it has no initial value.
  if (!play || minute === undefined) return null;

  function followPointer({ clientX, currentTarget }: PointerEvent<HTMLElement>) {
    // An open popover keeps its minute while the pointer moves on to the clips.
    if (isOpen) return;
    const { left, width } = currentTarget.getBoundingClientRect();
    // The pointer's place as a fractional minute: 300 pixels into a width of 900, with 90 as the
    // last minute, is minute 30.
    const pointed = ((clientX - left) / width) * lastMinute;
    // The comparison is strict, so of two equally near minutes the earlier one stays.
    const nearest = minutes.reduce((best, one) =>
      Math.abs(one - pointed) < Math.abs(best - pointed) ? one : best,
    );
    // At once: a quick press must find the button below it.
    if (nearest !== minute) flushSync(() => setMinute(nearest));
  }
  function step(by: number) {
    // Beyond either end the index finds nothing, and the button stays where it is.
    const next = minutes[minutes.indexOf(minute!) + by];
    if (next !== undefined) setMinute(next);
  }
  const found = byMinute.get(minute) ?? [];
  const { label } = line.minutes[minute]!;
  return (
    <div className="group/minutes absolute inset-0" onPointerMove={followPointer}>
      <ClipPopover
        name={<bdi dir="ltr">{label}</bdi>}
        events={found}
        align="center"
        open={isOpen}
        onOpenChange={setIsOpen}
        trigger={
          <button
            type="button"
            aria-label={pick(`Clips of minute ${label}`, `مقاطع الدقيقة ${leftToRight(label)}`)}
            onKeyDown={({ key }) => {
              if (key === 'ArrowLeft') step(-1);
              if (key === 'ArrowRight') step(1);
            }}
            className="absolute inset-y-0 min-w-3 -translate-x-1/2 rounded-xs bg-foreground/16 opacity-0 focus-visible:opacity-100 group-hover/minutes:opacity-100 data-[state=open]:opacity-100"
            style={{ left: `${placeOf(minute, lastMinute) * 100}%`, width: `${100 / lastMinute}%` }}
          />
        }
      />
    </div>
  );
}

function eventsByMinute(events: readonly MatchEvent[], line: MinuteLine) {
  const byMinute = new Map<number, MatchEvent[]>();
  for (const event of events) {
    // Without a finite time an event has no place on the line.
    if (!Number.isFinite(event.timestamp)) continue;
    const minute = line.indexOf(event);
    const known = byMinute.get(minute);
    if (known) known.push(event);
    else byMinute.set(minute, [event]);
  }
  return byMinute;
}

/*
 * Lists the latest events of the board as clip rows with their durations. The durations are worked
 * out by the caller and looked up by event id; a row whose event has no clip length of its own
 * gets the sign ≈ behind its time. On wide screens the list has no height of its own and fills
 * what the section leaves, so a long list scrolls instead of stretching the row of cards.
 */
import { useMemo } from 'react';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { ClipRow } from '../figures/ClipRow';
import { ReportSection } from '../figures/reportBlocks';
import { type EventDurations, eventClipDuration, formatTimingDuration } from '../model/stats/eventDurations';
import { recentEvents } from './panelFigures';

interface RecentEventsProps {
  events: readonly MatchEvent[];
  durations: EventDurations;
}

/** What was tagged last, for a coach who wants to see it at once. */
export function RecentEvents({ events, durations }: RecentEventsProps) {
  const { lang } = useLang();
  const pick = usePick();
  const recent = useMemo(() => recentEvents(events), [events]);
  return (
    <ReportSection
      compact
      title={pick('Recent events + duration', 'آخر الأحداث + المدة')}
      // Takes the height that the cards beside it leave.
      className="min-h-60 flex-1 max-[1199px]:order-last"
    >
      <ul className="-mx-2 h-48 overflow-y-auto min-[1200px]:h-0 min-[1200px]:min-h-full">
        {recent.map((event) => (
          <li key={event.id}>
            <ClipRow
              event={event}
              length={
                <>
                  {formatTimingDuration(durations.get(event.id), lang)}
                  {eventClipDuration(event) === 0 && ' ≈'}
                </>
              }
            />
          </li>
        ))}
      </ul>
    </ReportSection>
  );
}

/*
 * Builds the section of action pages: it picks the buttons worth a page, splits the team's events
 * by half once, and renders one card per button. The outcome filter is held here as state, so one
 * choice applies to all cards at once. Each card then derives its own filtered figures from the
 * shared halves.
 */
import { Target } from 'lucide-react';
import { useMemo, useState } from 'react';
import type { ReportButton } from '../../../boards/reportButtons';
import type { MatchEvent } from '../../../core/data/records';
import { usePick } from '../../../core/texts/lang';
import { OutcomeFilterButtons, OutcomeLegend } from '../../../figures/OutcomeFilterButtons';
import { SeenLater } from '../../../figures/pictures/SeenLater';
import { splitByHalf } from '../../../model/stats/halves';
import type { OutcomeFilter } from '../../../model/stats/outcomeFilter';
import type { ReportedTeam } from '../reportedTeam';
import { ActionPageCard } from './ActionPageCard';
import { buttonsWithEvents } from './actionPages';

interface ActionPagesPitchSpotsProps {
  buttons: readonly ReportButton[];
  team: ReportedTeam;
  /** Of the whole match: they tell where a half begins. */
  allEvents: readonly MatchEvent[];
}

/**
 * One estimate for all pages: a card's layout runs from one to three columns depending on its
 * width, so no single number fits each of them exactly.
 */
const PAGE_HEIGHT_PX = 1150;

/** A page for each button that asks for a place: where it happened, who did it, how it ended. */
export function ActionPagesPitchSpots({ buttons, team, allEvents }: ActionPagesPitchSpotsProps) {
  const pick = usePick();
  const [filter, setFilter] = useState<OutcomeFilter>('all');
  const { events } = team;
  // The filter is no input here, so changing it neither removes nor reorders pages; they stay
  // sorted by their unfiltered counts.
  const pages = useMemo(() => buttonsWithEvents(buttons, events), [buttons, events]);
  const halves = useMemo(() => splitByHalf(events, allEvents), [events, allEvents]);
  // Has to stay below the hooks, since React needs them called in the same order on each render.
  if (pages.length === 0) return null;
  return (
    <section className="flex min-w-0 flex-col gap-3">
      <header className="flex flex-wrap items-center gap-x-3 gap-y-2 px-1 pt-2">
        <h2 className="flex items-center gap-2 font-semibold text-base">
          <Target className="size-4 text-muted-foreground" aria-hidden />
          {pick('Action Pages — Pitch Spots', 'صفحات الأحداث — نقاط العمل على الملعب')}
          <span className="font-normal text-muted-foreground text-sm tabular-nums">{pages.length}</span>
        </h2>
        <OutcomeLegend />
        <span className="ms-auto flex items-center gap-2 text-muted-foreground text-xs">
          {pick('Outcome filter', 'فلتر النتيجة')}
          <OutcomeFilterButtons value={filter} onChange={setFilter} />
        </span>
      </header>
      {pages.map((page) => (
        <SeenLater key={page.button.id} height={PAGE_HEIGHT_PX}>
          <ActionPageCard page={page} filter={filter} team={team} halves={halves} />
        </SeenLater>
      ))}
    </section>
  );
}

/*
 * Draws the report page of one board button for one team: pitch spots, heat maps, zone maps,
 * thirds, leading figures, playable events and a table of players. The card receives the
 * unfiltered events of the button and has actionPage apply the outcome filter, then hands the
 * result to the small components below. Two sets of events run side by side: the total, the
 * success figures and the overall heat map use everything matched, while spots, zones, thirds and
 * the event list use the view. The view falls back to everything matched when nothing passes the
 * filter, so the pictures don't go blank because of a filter.
 */
import { useMemo } from 'react';
import { type Column, Table } from '../../../core/controls/Table';
import type { MatchEvent } from '../../../core/data/records';
import { useLang, usePick } from '../../../core/texts/lang';
import { ClipFigure } from '../../../figures/ClipFigure';
import { ClipList } from '../../../figures/ClipList';
import { ClipRow } from '../../../figures/ClipRow';
import { CountWithRate } from '../../../figures/CountWithRate';
import { NumberedName } from '../../../figures/NumberedName';
import { EventSpotsImage } from '../../../figures/pictures/EventSpotsImage';
import { HeatMapImage } from '../../../figures/pictures/HeatMapImage';
import { ZoneMapImage } from '../../../figures/pictures/ZoneMapImage';
import { usePlayEvent } from '../../../figures/playEvent';
import { KpiTile, ReportSection, ThirdsShareBar } from '../../../figures/reportBlocks';
import { percentText } from '../../../model/format';
import type { HalfSplit } from '../../../model/stats/halves';
import type { OutcomeFilter } from '../../../model/stats/outcomeFilter';
import { outcomeStats } from '../../../model/stats/outcomes';
import { countThirds } from '../../../model/stats/thirds';
import { isLocated } from '../../../model/stats/zones';
import { translateCleanLabel } from '../../../model/uiLabels';
import type { ReportedTeam } from '../reportedTeam';
import { type ActionPage, actionPage, type ButtonEvents } from './actionPages';

interface ActionPageCardProps {
  page: ButtonEvents;
  filter: OutcomeFilter;
  team: ReportedTeam;
  /** All events of the team. */
  halves: HalfSplit<MatchEvent>;
}

/** Everything about what one button recorded of a team. */
export function ActionPageCard({ page: own, filter, team, halves }: ActionPageCardProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { players, attackRight, name } = team;
  // The halves object covers all events of the team and is shared between cards, so this
  // recomputes only when the button's events, the filter, the squad or the split change. Passing a
  // freshly built object on each render would defeat the memo.
  const page = useMemo(() => actionPage(own, filter, players, halves), [own, filter, players, halves]);
  const { matched, view, split, located, filteredCount } = page;
  const label = translateCleanLabel(own.button.label, lang);
  const spots = { players, attackRight, teamLabel: name };
  const zones = { events: view, attackRight, teamLabel: name };
  // Where each half has a video of its own, half of every page would stay empty.
  const playsSecond = halves.h2.length > 0;
  // The first half also counts as played when neither half has events, so at least one spots
  // picture is drawn. With 0 and 12 events only the second half shows; with 0 and 0 only the
  // first. The test looks at all events of the team and not at this button's, so a half without a
  // single pass still keeps its picture.
  const playsFirst = halves.h1.length > 0 || !playsSecond;
  const playsBoth = playsFirst && playsSecond;
  // Takes the matched events and not the view, so the filter leaves this map alone while the 1H
  // and 2H maps follow it. With four passes of which one failed, the "fail" filter leaves four
  // events here and one across the two halves. The element is built once and placed in one of two
  // spots: beside the single half, or at the head of the row of three.
  const allHeat = <HeatMapImage events={matched} label={pick('All', 'الكل')} attackRight={attackRight} />;
  // The grid reacts to the width of the card and not of the window, and the order classes move
  // blocks at narrower widths. Document order can therefore differ from what is seen, and the
  // card's test reads captions in document order.
  return (
    <ReportSection
      className="@container"
      title={
        <>
          <bdi>{label}</bdi>{' '}
          <span className="font-normal text-muted-foreground">
            — <bdi>{name}</bdi>
          </span>
        </>
      }
      extra={
        <>
          {located} {pick('located', 'بموقع')} · {matched.length} {pick('ev', 'حدث')}
          {filter !== 'all' && (
            <b className="font-semibold text-primary-text">
              {' · '}
              {pick('filtered', 'مصفّى')} {filteredCount}
            </b>
          )}
        </>
      }
    >
      <div className="grid grid-cols-[minmax(0,1fr)] gap-x-5 gap-y-4 @min-[600px]:grid-cols-2 @min-[1100px]:grid-cols-[minmax(0,1fr)_minmax(0,1fr)_24rem]">
        {playsFirst && (
          <EventSpotsImage {...spots} events={split.h1} label={pick('1st Half', 'الشوط الأول')} />
        )}
        {playsSecond && (
          <EventSpotsImage {...spots} events={split.h2} label={pick('2nd Half', 'الشوط الثاني')} />
        )}
        {!playsBoth && allHeat}
        <div className="@max-[1100px]:order-1 @max-[800px]:-order-1 @max-[800px]:col-span-full">
          <LeadingFigures page={page} />
          <ViewedEvents events={view} />
        </div>
        <div className="flex min-w-0 flex-col justify-between gap-3 @max-[1100px]:col-span-full @min-[1100px]:col-span-2">
          <PlayersOfAction page={page} />
          <div>
            <h4 className="mb-1 font-semibold text-xs">{pick('Pitch thirds', 'توزيع الأثلاث')}</h4>
            <ThirdsShareBar {...countThirds(view, attackRight)} lang={lang} />
          </div>
        </div>
        <div className="grid grid-cols-2 gap-3 self-start @max-[1100px]:order-1">
          <ZoneMapImage {...zones} mode="count" title={pick('COUNT / OK', 'عدد / نجاح')} />
          <ZoneMapImage {...zones} mode="rate" title={pick('% ACCURACY', '% نجاح')} />
        </div>
        {playsBoth && (
          <div className="order-2 col-span-full grid grid-cols-3 gap-3 @max-[800px]:col-span-1 @max-[800px]:grid-cols-2 @max-[800px]:*:first:col-span-full">
            {allHeat}
            <HeatMapImage events={split.h1} label="1H" attackRight={attackRight} />
            <HeatMapImage events={split.h2} label="2H" attackRight={attackRight} />
          </div>
        )}
      </div>
    </ReportSection>
  );
}

/**
 * Total and success come from all matched events, but the 1H and 2H lines come from the split of
 * the view, so they need not add up to the total. For four passes with one failure in the first
 * half, the "fail" filter shows a total of 4 next to 1 and 0.
 */
function LeadingFigures({ page: { matched, stats, split } }: { page: ActionPage }) {
  const pick = usePick();
  const total = pick('Total', 'الإجمالي');
  return (
    <div className="mb-3 flex items-end gap-5">
      <KpiTile
        size="lead"
        label={total}
        value={
          <ClipFigure events={matched} name={total}>
            {stats.total}
          </ClipFigure>
        }
      />
      <KpiTile
        size="lead"
        label={`${pick('Success', 'ناجح')} ${stats.success}`}
        value={<bdi dir="ltr">{percentText(stats.rate)}</bdi>}
      />
      <div className="ms-auto grid grid-cols-[auto_auto] items-baseline gap-x-3 text-xs leading-6">
        <span className="text-muted-foreground">1H</span>
        <CountWithRate stats={outcomeStats(split.h1)} />
        <span className="text-muted-foreground">2H</span>
        <CountWithRate stats={outcomeStats(split.h2)} />
      </div>
    </div>
  );
}

function ViewedEvents({ events }: { events: readonly MatchEvent[] }) {
  const pick = usePick();
  const play = usePlayEvent();
  // Without a play function there is nothing a click could do, so the list is left out along with
  // its heading. The check stands after both hooks, which have to run on each render.
  if (!play) return null;
  return (
    <>
      <h4 className="mb-1 font-semibold text-muted-foreground text-xs">
        {pick('Events — click to play', 'الأحداث — اضغط للتشغيل')}{' '}
        <span className="font-normal tabular-nums">{events.length}</span>
      </h4>
      <ClipList
        events={events}
        rowOf={(event) => (
          <ClipRow
            event={event}
            playerOnly
            length={
              isLocated(event) && (
                <bdi dir="ltr">
                  {Math.round(event.x ?? 0)},{Math.round(event.y ?? 0)}
                </bdi>
              )
            }
          />
        )}
      />
    </>
  );
}

/**
 * The row type is not exported by actionPages, so it is taken from the element type of the page's
 * list.
 */
type PlayerLine = ActionPage['byPlayer'][number];

function PlayersOfAction({ page: { byPlayer } }: { page: ActionPage }) {
  const pick = usePick();
  // The key does double duty: it identifies the column and picks which of the line's three
  // statistics to show. The match column ignores the filter, while the two half columns respect
  // it.
  const part = (key: 'match' | 'h1' | 'h2', title: string): Column<PlayerLine> => ({
    key,
    title,
    align: 'end',
    cell: (line) => <CountWithRate stats={line[key]} />,
    // Marks cells without events as blank. A player whose only pass has no outcome has a match
    // total of 1, but 0 in both halves under the "fail" filter.
    isBlank: (line) => line[key].total === 0,
  });
  // Rows arrive already sorted from actionPage, busiest first, with the line for events of nobody
  // in the squad at the end. There is at most one such line, so a single fallback key is enough
  // for it.
  return (
    <Table
      label={pick('Players', 'اللاعبون')}
      className="-mx-3 max-h-75 rounded-none border-0 @max-[800px]:max-h-none"
      rows={byPlayer}
      rowKey={({ player }) => player?.id ?? ''}
      columns={[
        {
          key: 'player',
          title: <span className="ms-6.5">{pick('Player', 'لاعب')}</span>,
          cell: ({ player }) => (
            <NumberedName
              player={player}
              short={player?.name ?? pick('No player', 'بدون لاعب')}
              className="max-w-72"
            />
          ),
        },
        part('match', pick('Match', 'مباراة')),
        part('h1', '1H'),
        part('h2', '2H'),
      ]}
    />
  );
}

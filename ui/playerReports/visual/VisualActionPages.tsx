/*
 * Lets the user page through the kinds of action a player did most, with one button for each kind
 * and the details of the chosen one below. The pages are computed from the events and the report
 * buttons and come sorted, so the first is the default. Only the choice is kept as state; the page
 * itself is looked up on each render. The chosen page then feeds the zone maps, the maps of each
 * half, the share of the pitch thirds and a text table.
 */
import { Target } from 'lucide-react';
import { useMemo, useState } from 'react';
import type { ReportButton } from '../../boards/reportButtons';
import { cx } from '../../core/cx';
import type { MatchEvent, Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { CountWithRate } from '../../figures/CountWithRate';
import { EventSpotsImage } from '../../figures/pictures/EventSpotsImage';
import { ZoneMapImage } from '../../figures/pictures/ZoneMapImage';
import { CollapsibleDetails, ReportSection, ThirdsShareBar } from '../../figures/reportBlocks';
import { lastNameOf } from '../../model/lastName';
import { shirtNumberOf } from '../../model/playerLabel';
import { outcomeStats } from '../../model/stats/outcomes';
import { countThirds } from '../../model/stats/thirds';
import { translateCleanLabel } from '../../model/uiLabels';
import { type VisualActionPage, visualActionPages } from './pagesOfPlayer';

interface VisualActionPagesProps {
  player: Player;
  events: readonly MatchEvent[];
  /** Bring the markers that tell where a half begins. */
  allEvents: readonly MatchEvent[];
  /**
   * Each may become a page. Those without an event type, with location mode 'none' or without a
   * located event of this player give none.
   */
  buttons: readonly ReportButton[];
  /**
   * Upper limit for the pages shown, applied after sorting, so it is the least used kinds that
   * drop out.
   */
  maxTypes?: number;
}

/** What the player did most, one kind at a time: where, in which half, how well. */
export function VisualActionPages({
  player,
  events,
  allEvents,
  buttons,
  maxTypes = 6,
}: VisualActionPagesProps) {
  const { lang } = useLang();
  const pick = usePick();
  const pages = useMemo(
    () => visualActionPages(events, allEvents, buttons, maxTypes),
    [events, allEvents, buttons, maxTypes],
  );
  // Another player begins at his first page again.
  const pagesOf = `${player.id} ${pages.length}`;
  // The choice is stored with the player and page count it was made for. A choice made under "p1
  // 4" no longer counts once the key is "p2 4" or "p1 5", so no effect is needed to reset it.
  const [chosen, setChosen] = useState({ pagesOf, buttonId: '' });
  // Falls back to the first page when the key differs or when the chosen button has no page any
  // more. With no pages at all this is undefined.
  const page =
    (chosen.pagesOf === pagesOf && pages.find(({ button }) => button.id === chosen.buttonId)) || pages[0];
  // A player without any located action gets no section at all. This return has to stay below the
  // hooks, which must run in the same order on every render.
  if (!page) return null;
  return (
    <ReportSection
      icon={<Target />}
      title={pick('Visual Action Pages', 'صفحات الأداء البصري')}
      extra={
        <>
          {pages.length} {pick('types', 'نوع')}
        </>
      }
    >
      <div className="mb-3 flex flex-wrap gap-1">
        {pages.map(({ button, located }) => (
          <button
            key={button.id}
            type="button"
            aria-pressed={button === page.button}
            onClick={() => setChosen({ pagesOf, buttonId: button.id })}
            className={cx(
              'flex h-7 items-center gap-1.5 rounded-md px-2.5 text-xs',
              button === page.button
                ? 'bg-primary text-primary-foreground'
                : 'bg-foreground/[0.045] hover:bg-foreground/7',
            )}
          >
            {translateCleanLabel(button.label, lang)}
            <b className="font-semibold tabular-nums">{located}</b>
          </button>
        ))}
      </div>
      <Page key={page.button.id} page={page} player={player} />
    </ReportSection>
  );
}

/**
 * The details of one page. The caller gives it the button's id as key, so switching to another
 * kind mounts it anew and nothing held in the state of its children is carried over.
 */
function Page({ page, player }: { page: VisualActionPage; player: Player }) {
  const { lang } = useLang();
  const pick = usePick();
  // One array for as long as the player stays the same, shared by the maps of both halves.
  const players = useMemo(() => [player], [player]);
  const attackRight = player.teamId !== 'away';
  // The matched events include those without a location, whereas the number on the page's button
  // counts located ones only. With 10 matched and 8 located the button says 8, but the rate in the
  // heading is taken from all 10.
  const { matched, split, stats, button } = page;
  // Shared by both zone maps, which differ in mode and title alone, so count and rate are drawn
  // from the same events.
  const zones = { events: matched, attackRight, teamLabel: lastNameOf(player.name) };
  // Shared by the maps of the two halves. The events are left out here because each map brings its
  // own half.
  const spots = { players, attackRight, teamLabel: shirtNumberOf(player, '') };
  return (
    <>
      <h4 className="mb-2 flex flex-wrap items-baseline gap-x-4 font-semibold text-base">
        <bdi>{translateCleanLabel(button.label, lang)}</bdi>
        <span className="text-sm">
          <CountWithRate stats={stats} />
        </span>
        <bdi dir="ltr" className="font-normal text-muted-foreground text-xs tabular-nums">
          1H {split.h1.length} · 2H {split.h2.length}
        </bdi>
      </h4>
      <div className="grid items-start gap-3 min-[1100px]:grid-cols-[minmax(0,1fr)_minmax(0,2fr)]">
        <div className="grid grid-cols-2 gap-3">
          <ZoneMapImage {...zones} mode="count" title={pick('COUNT / OK', 'عدد / نجاح')} />
          <ZoneMapImage {...zones} mode="rate" title={pick('% SUCCESS', '% نجاح')} />
        </div>
        <div className="grid grid-cols-2 gap-3">
          <EventSpotsImage {...spots} events={split.h1} label={pick('1st Half', 'الشوط الأول')} />
          <EventSpotsImage {...spots} events={split.h2} label={pick('2nd Half', 'الشوط الثاني')} />
        </div>
      </div>
      <h4 className="mt-3 mb-1 font-semibold text-xs">{pick('Pitch thirds', 'توزيع الأثلاث')}</h4>
      <ThirdsShareBar {...countThirds(matched, attackRight)} lang={lang} />
      <CollapsibleDetails
        className="mt-2"
        summary={pick('Half success table (text)', 'جدول نجاح حسب الشوط (نص)')}
      >
        <dl className="grid w-fit grid-cols-[auto_auto] gap-x-8 gap-y-1 text-xs">
          {(
            [
              [pick('Match', 'مباراة'), matched],
              ['1H', split.h1],
              ['2H', split.h2],
            ] as const
          ).map(([name, events]) => (
            <div key={name} className="contents">
              <dt className="text-muted-foreground">{name}</dt>
              <dd>
                <CountWithRate stats={outcomeStats(events)} />
              </dd>
            </div>
          ))}
        </dl>
      </CollapsibleDetails>
    </>
  );
}

/*
 * Lays out the report of one main button: counts, a heat map with zones, a marker map, a table of
 * players, and the details of sub-tags and receivers. EventPage decides where the details go. On
 * screen they stay on the same page; in print their height is estimated, and details that are too
 * high move as a whole to a second page, with a note left in their place. EventPageContent takes
 * details or note as a ready element, so it needn't know which of them it shows.
 */
import { type ReactNode, useMemo } from 'react';
import type { Player } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { ZoneGrid12 } from '../../figures/ZoneGrid12';
import { percentText } from '../../model/format';
import { CLASS_COLORS } from '../../model/stats/individual2';
import { formatCountSuccessRate, outcomeStats } from '../../model/stats/outcomes';
import { isLocated } from '../../model/stats/zones';
import { EventMarkerMap } from './EventMarkerMap';
import type { EventPageData } from './eventPageData';
import { EventActorTable, SubTagDetailsPanel } from './eventPageTables';
import { EventPageHeatImage } from './heatImages';
import { useIsPrinted } from './printedReport';
import { PageTitle, PartTitle, ReportPage, Tiles } from './ReportPage';

interface EventPageProps {
  page: EventPageData;
  /**
   * From 0; the page shows it plus one, so the first of five reads 1 / 5.
   */
  index: number;
  total: number;
  /** Those whom events may name. */
  players: readonly Player[];
  attackRight: boolean;
}

/** Everything about the events of one main button. */
export function EventPage({ page, index, total, players, attackRight }: EventPageProps) {
  const pick = usePick();
  const isPrinted = useIsPrinted();
  const chip = pick('Event page', 'صفحة حدث');
  const details = <SubTagDetailsPanel subs={page.subs} receivers={page.receivers} />;
  // An estimate, made before anything is laid out, and it counts in print only. Details of exactly
  // the room there is still stay on the first page.
  const goesOn = isPrinted && detailsHeight(page) > ROOM_OF_DETAILS;
  // The second page repeats the chip and the title, so that on paper it can be matched with the
  // first.
  return (
    <>
      <ReportPage chip={chip} height={620}>
        <EventPageContent
          page={page}
          index={index}
          total={total}
          players={players}
          attackRight={attackRight}
          details={
            goesOn ? (
              <p className="text-muted-foreground text-xs">
                {pick('Sub-tag details: on the next page', 'تفاصيل التاج الفرعي: في الصفحة التالية')}
              </p>
            ) : (
              details
            )
          }
        />
      </ReportPage>
      {goesOn && (
        <ReportPage chip={chip} height={620}>
          <PageTitle>{page.title}</PageTitle>
          {details}
        </ReportPage>
      )}
    </>
  );
}

/** What a printed page has for sub-tags and receivers below its maps, in pixels. */
const ROOM_OF_DETAILS = 170;
/**
 * Estimated width of one letter in a receiver's name, in pixels.
 */
const LETTER = 6;

/** Beside the list of players: the values in three columns, and a chip for each receiver. */
function detailsHeight({ subs, receivers }: EventPageData): number {
  // A category adds its 24 once, however many sub-tags share it.
  const categories = new Set(subs.map(({ category }) => category)).size;
  const chips = receivers.reduce((sum, { player }) => sum + 70 + LETTER * player.name.length, 0);
  // Twelve sub-tags in three categories give (240 + 72) / 3 = 104, the three columns taken as
  // evenly filled. Five receivers with names of ten letters need 5 * 130 = 650 of width, more than
  // the 560 of a row, so two rows add 44. The sum of 148 is below 170, and the details stay on the
  // page. Changes to the layout of the details need new numbers here.
  return (20 * subs.length + 24 * categories) / 3 + 22 * Math.ceil(chips / 560);
}

function EventPageContent({
  page,
  index,
  total,
  players,
  attackRight,
  details: detailsPanel,
}: EventPageProps & { details: ReactNode }) {
  const pick = usePick();
  const isPrinted = useIsPrinted();
  const { title, events, subs, receivers } = page;
  const stats = useMemo(() => outcomeStats(events), [events]);
  // The receivers count as one together: three sub-tags and four receivers give 4. At 0 the badge
  // is left out.
  const details = subs.length + (receivers.length > 0 ? 1 : 0);
  // The Loc tile counts only events with a place, so it tells how many of ALL the marker map has
  // to draw.
  return (
    <>
      <div className="mb-3 flex flex-wrap items-end justify-between gap-x-6 gap-y-2">
        <div className="min-w-0">
          <p className="flex flex-wrap items-center gap-2 text-2xs">
            <span className="rounded-sm bg-[#AEE51A] px-1.5 font-semibold text-black">
              {pick('MAIN EVENT', 'حدث رئيسي')}
            </span>
            {details > 0 && (
              <span className="rounded-sm bg-white/12 px-1.5 font-semibold">
                {pick(`+ sub-tags (${details})`, `+ تاج فرعي (${details})`)}
              </span>
            )}
            <span className="text-muted-foreground">
              {pick('Page', 'صفحة')}{' '}
              <bdi dir="ltr">
                {index + 1} / {total}
              </bdi>
            </span>
          </p>
          <PageTitle>{title}</PageTitle>
          {!isPrinted && (
            <p className="text-2xs text-muted-foreground">
              {pick(
                'Main-button stats with sub-tag details on the same page',
                'إحصائية الزر الرئيسي مع تفاصيل التاج الفرعي في نفس الصفحة',
              )}
            </p>
          )}
        </div>
        <Tiles
          tiles={[
            [pick('ALL', 'الكل'), stats.total],
            [pick('OK', 'ناجح'), stats.success, CLASS_COLORS.success],
            [pick('Fail', 'غير ناجح'), stats.fail, CLASS_COLORS.fail],
            [pick('Rate', 'نسبة'), percentText(stats.rate)],
            [pick('Loc', 'موقع'), events.filter(isLocated).length],
          ]}
        />
      </div>
      <div className="grid @3xl:grid-cols-[minmax(0,5fr)_minmax(0,6fr)] items-start gap-5">
        <div className="min-w-0">
          <PartTitle>{pick('Heatmap', 'خريطة حرارية')}</PartTitle>
          <EventPageHeatImage events={events} attackRight={attackRight} />
          <ZoneGrid12 events={events} attackRight={attackRight} />
          <p className="mt-1 text-center font-semibold text-xs">
            <bdi dir="ltr">{formatCountSuccessRate(stats.total, stats.success, stats.rate)}</bdi>
          </p>
        </div>
        <EventMarkerMap
          events={events}
          attackRight={attackRight}
          compactLegend
          title={pick('Event arrows & markers', 'أسهم وعلامات الحدث')}
        />
      </div>
      <div className="mt-4 grid @3xl:grid-cols-[minmax(0,5fr)_minmax(0,6fr)] items-start gap-5">
        <EventActorTable events={events} players={players} />
        {detailsPanel}
      </div>
    </>
  );
}

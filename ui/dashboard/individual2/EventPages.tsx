/*
 * Builds the section of event pages: a cover with counts, then a page for each entry that
 * buildEventPages makes of the buttons and events. The list is made once here, so the cover and
 * the page numbers count the same pages. In print the cover is left out and the event pages follow
 * directly.
 */
import { useMemo } from 'react';
import type { ReportButton } from '../../boards/reportButtons';
import type { MatchEvent, Player } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { useLang, usePick } from '../../core/texts/lang';
import { REPORT_CARD_CLASSES } from '../../figures/reportCard';
import { EventPage } from './EventPage';
import { buildEventPages } from './eventPageData';
import { useIsPrinted } from './printedReport';
import { PageTitle, ReportPage } from './ReportPage';

interface EventPagesProps {
  buttons: readonly ReportButton[];
  events: readonly MatchEvent[];
  /** Those whom events and sub-tags may name. */
  players: readonly Player[];
  attackRight?: boolean;
  title?: string;
}

/** A page for each main button with events. Nothing without events. */
export function EventPages({ buttons, events, players, attackRight = true, title }: EventPagesProps) {
  const { lang } = useLang();
  const pick = usePick();
  const isPrinted = useIsPrinted();
  // A new array of buttons, events or players builds all the pages again, so callers should keep
  // theirs the same between renders.
  const pages = useMemo(
    () => buildEventPages(buttons, events, lang, players),
    [buttons, events, lang, players],
  );
  // Stands after the hooks, which React needs to run in the same order on each render.
  if (pages.length === 0) return null;
  // Receivers don't count here: a page with two receivers and no sub-tags shows a badge of 1 but
  // adds nothing to this number.
  const withSubs = pages.filter(({ subs }) => subs.length > 0).length;
  return (
    <>
      {/* On paper it would be nearly empty, and say nothing that the pages after it don't. */}
      {!isPrinted && (
        <ReportPage isCover variant="hero" chip={pick('Event pages', 'صفحات الأحداث')} height={160}>
          <PageTitle>
            {title ?? pick('Event pages · Main + sub together', 'صفحات الأحداث · رئيسي + فرعي معاً')}
          </PageTitle>
          <p className="text-muted-foreground text-xs">
            {pick(
              'One page per main button, with sub-tag & receiver stats nested inside.',
              'صفحة واحدة لكل زر رئيسي، مع إحصائيات التاج الفرعي والمستلمين داخلها.',
            )}
          </p>
          <p className="mt-2 flex gap-2">
            <span className={REPORT_CARD_CLASSES.pillMuted}>
              {pick(counted(pages.length, 'event'), `الأحداث: ${pages.length}`)}
            </span>
            <span className={REPORT_CARD_CLASSES.pillMuted}>
              {pick(`${withSubs} with subs`, `بتاج فرعي: ${withSubs}`)}
            </span>
          </p>
        </ReportPage>
      )}
      {pages.map((page, index) => (
        <EventPage
          key={page.key}
          page={page}
          index={index}
          total={pages.length}
          players={players}
          attackRight={attackRight}
        />
      ))}
    </>
  );
}

/*
 * Draws a table with a row for each glance button, giving its events for the whole match and for
 * each half. The buttons bring their events already matched, so the work left is to sort these
 * into halves by membership. A column for extra time is there only when it has events.
 */
import { useLang, usePick } from '../../core/texts/lang';
import { HalfRateRow } from '../../figures/HalfFilter';
import { CollapsibleDetails } from '../../figures/reportBlocks';
import { REPORT_CARD_CLASSES } from '../../figures/reportCard';
import { translateCleanLabel } from '../../model/uiLabels';
import type { PlayerReportData } from '../playerReportData';

/** What each button counted, in the match and in each half. */
export function HalfStatsTable({
  glanceButtons,
  halves,
}: Pick<PlayerReportData, 'glanceButtons' | 'halves'>) {
  const pick = usePick();
  const { lang } = useLang();
  if (glanceButtons.length === 0) return null;
  // Decides over heading and cells together, so the columns stay in step. It looks at all of extra
  // time: a button without events there still gets a cell.
  const hasExtra = halves.extra.length > 0;
  // Membership goes by object identity, so buttons and halves must share the same event objects.
  // Of ten events, four in the first half, five in the second and one in extra time split into 4,
  // 5 and 1. An event in no set shows up under the match alone.
  const [h1, h2, extra] = [halves.h1, halves.h2, halves.extra].map((events) => new Set(events));
  return (
    <section className={REPORT_CARD_CLASSES.card}>
      <CollapsibleDetails
        defaultOpen
        className="px-4 py-3"
        summary={pick('Half stats table — text', 'جدول الأشواط — نص')}
      >
        <div className="overflow-x-auto">
          <table className="w-full border-separate border-spacing-0 [&_td]:ps-3">
            <thead>
              <tr className="text-muted-foreground text-xs *:border-b *:py-1 *:text-end *:font-medium *:first:text-start">
                <th scope="col">{pick('Event', 'الحدث')}</th>
                <th scope="col">{pick('Match', 'مباراة')}</th>
                <th scope="col">1H</th>
                <th scope="col">2H</th>
                {hasExtra && <th scope="col">ET</th>}
              </tr>
            </thead>
            <tbody>
              {glanceButtons.map(({ id, label, events }) => (
                <HalfRateRow
                  key={id}
                  label={translateCleanLabel(label, lang)}
                  all={events}
                  h1={events.filter((event) => h1!.has(event))}
                  h2={events.filter((event) => h2!.has(event))}
                  et={hasExtra ? events.filter((event) => extra!.has(event)) : undefined}
                />
              ))}
            </tbody>
          </table>
        </div>
      </CollapsibleDetails>
    </section>
  );
}

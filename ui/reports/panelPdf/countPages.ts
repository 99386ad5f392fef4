import { halfPeriodStats } from '../../model/stats/halfPeriods';
import { SHOT_OUTCOME_LEGEND, shotOutcomeCounts } from '../../model/stats/shots';
import { subTagCountRows, subTagCountTree } from '../../model/subTagStats';
import type { ReportTexts } from '../reportTexts';
import { subTagRowNames } from '../subTagTable';
import type { PanelPdf } from './panelPdfInput';
import { INK, type Paper, type PaperCell, TABLE_TOP } from './pdfPaper';

const MOST_SUB_TAGS = 40;

/** How often each sub-tag was given; no page without any. */
export function drawSubTags(paper: Paper, { events, players }: PanelPdf, texts: ReportTexts) {
  const { pick } = paper;
  const counted = subTagCountRows(subTagCountTree(events, players)).slice(0, MOST_SUB_TAGS);
  if (counted.length === 0) return;
  const namesOf = subTagRowNames(texts, players);
  paper.newPage(pick('Sub-tag composition by event', 'توزيع التاج الفرعي لكل حدث'));
  paper.table({
    y: TABLE_TOP,
    head: [pick('Event', 'الحدث'), pick('Category', 'الفئة'), pick('Value', 'القيمة'), pick('Count', 'عدد')],
    rows: counted.map((row) => {
      const { event, category, value } = namesOf(row);
      return [event, category, value, row.count];
    }),
    theme: 'striped',
    headFill: [99, 102, 241],
    headSize: 9,
    size: 8,
    padding: 4,
  });
}

export function drawHalves(paper: Paper, { events, allMatchEvents = events }: PanelPdf) {
  const { lang, pick } = paper;
  const { h1, h2, extra, hasExtra, home, away } = halfPeriodStats(events, allMatchEvents);
  paper.newPage(pick('Half periods & shot outcomes', 'إحصائيات الأشواط ونتائج التسديدات'));
  const periods: PaperCell[][] = [
    [pick('1st Half', 'الشوط الأول'), h1.length, home.h1, away.h1],
    [pick('2nd Half', 'الشوط الثاني'), h2.length, home.h2, away.h2],
    [pick('Extra Time', 'الأوقات الإضافية'), extra.length, home.et, away.et],
  ];
  const look = { theme: 'grid', size: 10, padding: 6 } as const;
  const end = paper.table({
    ...look,
    y: TABLE_TOP,
    head: [pick('Period', 'الشوط'), pick('Events', 'أحداث'), pick('Home', 'مضيف'), pick('Away', 'ضيف')],
    rows: periods.slice(0, hasExtra ? 3 : 2),
    headFill: INK,
  });

  const shots = shotOutcomeCounts(events);
  if (shots.total === 0) return;
  const isAlwaysThere = (id: string) => ['Goal', 'On Target', 'Off Target'].includes(id);
  paper.table({
    ...look,
    y: end + 16,
    head: [pick('Shot outcome', 'نتيجة التسديدة'), pick('Count', 'عدد')],
    rows: SHOT_OUTCOME_LEGEND.filter(({ id }) => shots[id] > 0 || isAlwaysThere(id)).map((outcome) => [
      outcome[lang],
      shots[outcome.id],
    ]),
    headFill: [34, 197, 94],
    headColor: [15, 15, 15],
  });
}

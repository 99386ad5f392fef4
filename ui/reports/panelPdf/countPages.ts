/*
 * Adds two counting sections to the PDF: the sub-tags given per event, and the events per half
 * together with the outcomes of shots. Each function turns the report's events into rows and hands
 * them to paper.part, which takes a heading and a list of tables. The functions share no state.
 */
import { halfPeriodStats } from '../../model/stats/halfPeriods';
import { SHOT_OUTCOME_LEGEND, shotOutcomeCounts } from '../../model/stats/shots';
import { subTagCountRows, subTagCountTree } from '../../model/subTagStats';
import type { ReportTexts } from '../reportTexts';
import { subTagRowNames } from '../subTagCard';
import type { PanelPdf } from './panelPdfInput';
import { INK, type Paper, type PaperCell, type PaperTable } from './pdfPaper';

/**
 * Rows beyond this number are cut off, in the order subTagCountRows returns them.
 */
const MOST_SUB_TAGS = 40;

/** How often each sub-tag was given; no page without any. */
export function drawSubTags(paper: Paper, { events, players }: PanelPdf, texts: ReportTexts) {
  const { pick } = paper;
  const counted = subTagCountRows(subTagCountTree(events, players)).slice(0, MOST_SUB_TAGS);
  // Checked before paper is touched, so an empty count leaves no heading behind.
  if (counted.length === 0) return;
  const namesOf = subTagRowNames(texts, players);
  paper.part(pick('Sub-tag composition by event', 'توزيع التاج الفرعي لكل حدث'), [
    {
      head: [
        pick('Event', 'الحدث'),
        pick('Category', 'الفئة'),
        pick('Value', 'القيمة'),
        pick('Count', 'عدد'),
      ],
      rows: counted.map((row) => {
        const { event, category, value } = namesOf(row);
        return [event, category, value, row.count];
      }),
      theme: 'striped',
      headFill: [99, 102, 241],
      headSize: 9,
      size: 8,
      padding: 4,
    },
  ]);
}

/**
 * The events may be a selection that lacks the markers of the halves, so the full list goes along
 * for the split. A report without allEvents is split by its own events.
 */
export function drawHalves(paper: Paper, { events, allEvents = events }: PanelPdf) {
  const { lang, pick } = paper;
  const { h1, h2, extra, hasExtra, home, away } = halfPeriodStats(events, allEvents);
  // Extra time has to stay last: the table takes the first two rows when there was none and all
  // three when there was.
  const periods: PaperCell[][] = [
    [pick('1st Half', 'الشوط الأول'), h1.length, home.h1, away.h1],
    [pick('2nd Half', 'الشوط الثاني'), h2.length, home.h2, away.h2],
    [pick('Extra Time', 'الأوقات الإضافية'), extra.length, home.et, away.et],
  ];
  const look = { theme: 'grid', size: 10, padding: 6 } as const;
  // The tables carry no y of their own, as the type says; paper.part is given them without a
  // position.
  const halves: Omit<PaperTable, 'y'> = {
    ...look,
    head: [pick('Period', 'الشوط'), pick('Events', 'أحداث'), pick('Home', 'مضيف'), pick('Away', 'ضيف')],
    rows: periods.slice(0, hasExtra ? 3 : 2),
    headFill: INK,
  };
  const shots = shotOutcomeCounts(events);
  // These three are listed even at zero, while other outcomes need at least one shot. One goal and
  // one shot off target still give a row with On Target 0.
  const isAlwaysThere = (id: string) => ['Goal', 'On Target', 'Off Target'].includes(id);
  const outcomes: Omit<PaperTable, 'y'> = {
    ...look,
    head: [pick('Shot outcome', 'نتيجة التسديدة'), pick('Count', 'عدد')],
    rows: SHOT_OUTCOME_LEGEND.filter(({ id }) => shots[id] > 0 || isAlwaysThere(id)).map((outcome) => [
      outcome[lang],
      shots[outcome.id],
    ]),
    headFill: [34, 197, 94],
    headColor: [15, 15, 15],
  };
  const heading = pick('Half periods & shot outcomes', 'إحصائيات الأشواط ونتائج التسديدات');
  // Without a shot the outcome table is left out altogether, rather than printed with three zeros.
  paper.part(heading, shots.total > 0 ? [halves, outcomes] : [halves]);
}

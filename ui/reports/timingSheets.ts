/*
 * Writes three views of the time spent on tagged events: a table per button, bars with each
 * button's share, and a log of the single events. The table and the bars rest on the same timing
 * rows, so their figures agree. The log works event by event and marks the durations that are
 * estimates. Table and bars state their own height, while the log leaves its division into cards
 * to tableCards.
 */
import {
  buttonTimingRows,
  estimateEventDurations,
  eventClipDuration,
  eventDuration,
  eventGroupKey,
  formatTimingDuration,
  inOrderOfTime,
  panelTimingSummary,
} from '../model/stats/eventDurations';
import { eventTimeText } from '../model/stats/matchTime';
import { type Card, HEADINGS, tableCards } from './cards';
import type { WrittenReport } from './panelReportInput';
import { bdi, cell, countWithRate, ltr, table } from './pieces';

/**
 * Rows beyond this number are left out of the bars; the timing table still lists them.
 */
const MOST_BARS = 12;
/** More rows than this stand closer. */
const ROOMY_ROWS = 18;
/**
 * These heights go into the height each card states, and have to keep pace with the style sheet.
 */
const ROOMY_ROW = 31;
const TITLE = 28;
const BAR = 36;

/** How long the match was spent on each button's events. */
export function timingSheet({ events, buttons, lang, nameOf, pick }: WrittenReport): Card {
  const rows = buttonTimingRows(events, buttons);
  const time = (seconds: number) => bdi(formatTimingDuration(seconds, lang));
  const head = [
    cell(pick('Event', 'الحدث')),
    cell(pick('Count', 'عدد'), 'num'),
    cell(pick('Total time', 'إجمالي الوقت'), 'num'),
    cell(pick('Avg', 'متوسط'), 'num'),
    cell(pick('Home', 'مضيف'), 'num'),
    cell(pick('Away', 'ضيف'), 'num'),
    cell('%', 'num'),
    cell(pick('OK', 'نجاح'), 'num'),
  ];
  // A rate of null means that there is no outcome to judge and shows as a dash, which keeps it
  // apart from a true rate of zero. Up to 18 rows get the roomy look. An empty table still counts
  // as one row in the height, for its "No data" line.
  return {
    chip: pick('Timing', 'توقيت'),
    html: `<h2>${pick('Match timing by event', 'توقيت كل حدث في المباراة')}</h2>${table(
      head,
      rows.map((row) => [
        cell(bdi(nameOf(row.label)), 'strong'),
        cell(row.count, 'num'),
        cell(time(row.totalSec), 'num total'),
        cell(time(row.avgSec), 'num'),
        cell(row.home, 'num'),
        cell(row.away, 'num'),
        cell(`${row.sharePct}%`, 'num'),
        cell(row.outcome.rate === null ? '—' : countWithRate(row.outcome), 'num'),
      ]),
      pick('No data', 'لا بيانات'),
      rows.length > ROOMY_ROWS ? '' : 'roomy',
    )}`,
    foot: pick('Clip timing', 'توقيت المقاطع'),
    height: HEADINGS + ROOMY_ROW * Math.max(1, rows.length),
  };
}

export function timeShareSheet({ events, buttons, panelLabel, lang, nameOf, pick }: WrittenReport): Card {
  const bars = buttonTimingRows(events, buttons)
    .slice(0, MOST_BARS)
    .map(({ label, sharePct, totalSec, count }) => {
      // A floor of 2% keeps a sliver of the bar visible: a share of 0 or 1 is drawn as 2, while 40
      // stays 40.
      const fill = `<div class="fill" style="width:${Math.max(2, sharePct)}%"></div>`;
      const value = `${bdi(formatTimingDuration(totalSec, lang))} · ${count}`;
      return `<div class="bar-row"><b>${bdi(nameOf(label))}</b><div class="track">${fill}</div><span class="value">${value}</span></div>`;
    });
  // The message shown in place of missing bars takes up the height of one bar.
  return {
    chip: pick('Maps', 'خرائط'),
    html: `<h2>${pick('Time share by event', 'حصة الوقت حسب الحدث')}</h2>
      ${bars.join('') || `<p class="meta">${pick('No timing data', 'لا توقيت متاح')}</p>`}`,
    foot: bdi(nameOf(panelLabel)),
    height: TITLE + BAR * Math.max(1, bars.length),
  };
}

export function eventLogCards({ events, match, lang, nameOf, pick }: WrittenReport): Card[] {
  // Estimated once from the whole list and then consulted for each row, instead of being worked
  // out again per event.
  const durations = estimateEventDurations(events);
  const teams = { home: match.homeTeam.name, away: match.awayTeam.name };
  const head = [
    cell(pick('Time', 'وقت')),
    cell(pick('Event', 'حدث')),
    cell(pick('Team', 'فريق')),
    cell(pick('Duration', 'مدة'), 'num'),
  ];
  const rows = inOrderOfTime(events).map((event) => {
    const seconds = formatTimingDuration(eventDuration(event, durations), lang);
    // A clip length of 0 means that the event has no clip of its own, so its duration is an
    // estimate and gets the ≈ sign.
    const isEstimated = eventClipDuration(event) === 0;
    return [
      cell(ltr(eventTimeText(event)), 'time'),
      cell(bdi(nameOf(eventGroupKey(event))), 'strong'),
      cell(bdi(teams[event.teamId] || '—')),
      cell(bdi(isEstimated ? `${seconds} ≈` : seconds), 'num'),
    ];
  });
  // The foot counts the events with clips, not all the rows of the log.
  const { withClip } = panelTimingSummary(events);
  return tableCards({
    chip: pick('Log', 'سجل'),
    title: pick('Event log', 'سجل الأحداث'),
    head,
    rows,
    emptyText: pick('No events', 'لا أحداث'),
    letters: 64,
    columns: 2,
    foot: pick(`${withClip} with clips`, `بمقطع: ${withClip}`),
  });
}

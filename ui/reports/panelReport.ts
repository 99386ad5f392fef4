import { BRAND } from '../core/controls/brand';
import type { TeamSide } from '../core/data/records';
import { percentText } from '../model/format';
import { formatTimingDuration, panelTimingSummary } from '../model/stats/eventDurations';
import { halfPeriodStats, halfPeriodStatsHtml } from '../model/stats/halfPeriods';
import { formatSuccess, outcomeStats } from '../model/stats/outcomes';
import { type Card, cardDocument, cardSheets } from './cards';
import { enduranceSheet } from './enduranceSheet';
import css from './panelReport.css?raw';
import { inItsLanguage, type PanelReport, type WrittenReport } from './panelReportInput';
import { bdi, kpis, ltr, matchFacts, scoreLine, sides } from './pieces';
import type { ReportLogos } from './reportLogos';
import { subTagCard } from './subTagCard';
import { comparisonSheet } from './teamsComparison';
import { eventLogCards, timeShareSheet, timingSheet } from './timingSheets';

function titleByKind({ kind, panelLabel, nameOf, pick }: WrittenReport): string {
  if (kind === 'phases') return pick('Game Phases Report', 'تقرير مراحل اللعب');
  if (kind === 'standard') return pick('Teams Stats Report', 'تقرير إحصاءات الفريقين');
  if (kind !== 'custom') return pick('Advanced Analysis Report', 'تقرير التحليل المتقدم');
  const name = bdi(nameOf(panelLabel));
  return pick(`${name} Report`, `تقرير ${name}`);
}

/** With the outcomes of shots. */
const COVER_HEIGHT = 440;

function coverSheet(report: WrittenReport): Card {
  const { match, events, allEvents = events, videoLabel, lang, panelLabel, nameOf, pick } = report;
  const summary = panelTimingSummary(events);
  const { s1, s2, sEt, sAll, hasExtra, home, away } = halfPeriodStats(events, allEvents);
  const { success, fail, rate } = sAll;
  const successesOf = (team: TeamSide) =>
    outcomeStats(events.filter(({ teamId }) => teamId === team)).success;
  return {
    chip: 'High contrast',
    html: `<p class="over">${titleByKind(report)}</p><h1>${bdi(nameOf(panelLabel))}</h1>
      <p class="meta">${matchFacts(match, lang, videoLabel)}</p>
      ${kpis([
        { value: summary.totalEvents, label: pick('Events', 'أحداث') },
        {
          value: bdi(formatTimingDuration(summary.totalSec, lang)),
          label: pick('Total timing', 'إجمالي التوقيت'),
        },
        { value: s1.total, label: pick('1H', 'الشوط الأول') },
        { value: s2.total, label: pick('2H', 'الشوط الثاني') },
        hasExtra
          ? { value: sEt.total, label: pick('ET', 'الوقت الإضافي') }
          : { value: sides(home.all, away.all), label: pick('Home/Away', 'مضيف/ضيف') },
        { value: ltr(formatSuccess(sAll)), label: pick('Success', 'نجاح') },
      ])}
      ${kpis([
        { value: success, label: pick('Total successful', 'إجمالي الأحداث الناجحة') },
        { value: fail, label: pick('Unsuccessful', 'غير ناجحة'), isBad: true },
        { value: percentText(rate), label: pick('Success rate', 'نسبة النجاح') },
        { value: successesOf('home'), label: pick('Home successful', 'ناجحة مضيف') },
        { value: successesOf('away'), label: pick('Away successful', 'ناجحة ضيف') },
      ])}
      ${halfPeriodStatsHtml(events, { isAr: lang === 'ar', allEvents })}`,
    foot: BRAND.tagline[lang],
    height: COVER_HEIGHT,
  };
}

const isScouting = ({ panelLabel }: PanelReport) => /scouting|سكوتينج/i.test(panelLabel);

/** The printable report on one tag board. */
export function panelReportHtml(report: PanelReport, logos: ReportLogos): string {
  const { lang, kind, panelLabel, match, events } = report;
  const written = inItsLanguage(report);
  const cards = [
    coverSheet(written),
    kind === 'standard' && comparisonSheet(written),
    isScouting(report) && enduranceSheet(written),
    subTagCard(events, written, bdi(written.nameOf(panelLabel))),
    timingSheet(written),
    timeShareSheet(written),
    ...eventLogCards(written),
  ];
  const shown = cards.filter((card) => card !== null && card !== false);
  return cardDocument({
    lang,
    title: panelLabel,
    css,
    html: cardSheets(shown, { logo: logos.header, about: scoreLine(match) }),
  });
}

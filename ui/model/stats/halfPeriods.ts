import type { MatchEvent, TeamSide } from '../../core/data/records';
import { escapeHtml } from '../../core/texts/escapeHtml';
import { withoutHalfMarkers } from './halfMarkers';
import { splitByHalf } from './halves';
import { formatSuccess, type OutcomeStats, outcomeStats, sumOfOutcomes } from './outcomes';
import { shotOutcomesHtml } from './shots';

interface TeamPeriodCounts {
  all: number;
  h1: number;
  h2: number;
  et: number;
}

export interface HalfPeriodStats {
  h1: MatchEvent[];
  h2: MatchEvent[];
  extra: MatchEvent[];
  s1: OutcomeStats;
  s2: OutcomeStats;
  sEt: OutcomeStats;
  sAll: OutcomeStats;
  hasExtra: boolean;
  home: TeamPeriodCounts;
  away: TeamPeriodCounts;
}

/** `allEvents` brings the match's half markers when `events` is only a part of it. */
export function halfPeriodStats(
  events: readonly MatchEvent[],
  allEvents?: readonly MatchEvent[],
): HalfPeriodStats {
  const { h1, h2, extra } = splitByHalf(events, allEvents);
  const countsOf = (team: TeamSide): TeamPeriodCounts => {
    const count = (list: MatchEvent[]) => list.filter((event) => event.teamId === team).length;
    const counts = { h1: count(h1), h2: count(h2), et: count(extra) };
    return { all: counts.h1 + counts.h2 + counts.et, ...counts };
  };
  const [s1, s2, sEt] = [outcomeStats(h1), outcomeStats(h2), outcomeStats(extra)];
  return {
    h1,
    h2,
    extra,
    s1,
    s2,
    sEt,
    sAll: sumOfOutcomes([s1, s2, sEt]),
    hasExtra: extra.length > 0,
    home: countsOf('home'),
    away: countsOf('away'),
  };
}

/** A block for reports printed on a light page: one card a half, then the shot outcomes. */
export function halfPeriodStatsHtml(
  events: readonly MatchEvent[],
  {
    isAr = false,
    allEvents,
    brandPrimary = '#AEE51A',
  }: { isAr?: boolean; allEvents?: readonly MatchEvent[]; brandPrimary?: string } = {},
): string {
  const { s1, s2, sEt, hasExtra, home, away } = halfPeriodStats(events, allEvents);
  const cell = (value: string, caption: string) =>
    `<div style="flex:1;text-align:center"><div style="font-size:15px;font-weight:800;white-space:nowrap">${value}</div>` +
    `<div style="margin-top:2px;font-size:10px;color:#555555">${caption}</div></div>`;
  const card = (title: string, stats: OutcomeStats, period: 'h1' | 'h2' | 'et') =>
    `<div style="border:1px solid #E5E5E5;border-radius:10px;overflow:hidden;background:#FFFFFF;break-inside:avoid">` +
    // Brand colours are light: on the page's white they could not be read.
    `<div style="padding:6px 12px;background:#0F0F0F;color:${escapeHtml(brandPrimary)};font-size:12px;font-weight:700">${title}</div>` +
    `<div style="display:flex;gap:8px;padding:10px 8px">` +
    cell(String(stats.total), isAr ? 'أحداث' : 'Events') +
    cell(`<bdi dir="ltr">${formatSuccess(stats)}</bdi>`, isAr ? 'نجاح' : 'Success') +
    // Each number for itself: in Arabic the home count then stands on the right, over its letter.
    cell(`<bdi>${home[period]}</bdi>/<bdi>${away[period]}</bdi>`, isAr ? 'م / ض' : 'H / A') +
    `</div></div>`;
  const cards = [
    card(isAr ? 'الشوط الأول' : '1st Half', s1, 'h1'),
    card(isAr ? 'الشوط الثاني' : '2nd Half', s2, 'h2'),
    ...(hasExtra ? [card(isAr ? 'الأوقات الإضافية' : 'Extra Time', sEt, 'et')] : []),
  ];
  return (
    `<section style="margin-top:14px;color:#111111"><h3 style="margin:0 0 8px;font-size:14px;font-weight:800">` +
    `${isAr ? 'إحصائيات الأشواط' : 'Half-period statistics'}</h3>` +
    `<div style="display:grid;grid-template-columns:repeat(${cards.length},minmax(0,1fr));gap:10px">${cards.join('')}</div>` +
    `${shotOutcomesHtml(withoutHalfMarkers(events), isAr)}</section>`
  );
}

import { BRAND } from '../../core/controls/brand';
import type { MatchEvent, Player } from '../../core/data/records';
import { textFor } from '../../core/texts/lang';
import { percentText } from '../../model/format';
import {
  computeGoalkeeperMetrics,
  type GoalkeeperKpi,
  type GoalkeeperMetrics,
  hasGoalkeeperEvents,
} from '../../model/stats/goalkeeping';
import type { KeptMatch } from '../../model/stats/goalsAgainst';
import { goalMouthHtml } from '../mapPictures';
import { bdi, cell, foot, ltr, numberedName, sheet, table } from '../pieces';
import { statsBox, statsTable } from './statsBoxes';

/** The figures say "11 faced" in English only. */
const subLine = ({ key, sub }: GoalkeeperKpi, faced: number | null, isAr: boolean) =>
  isAr && key === 'saves' && sub ? `من ${faced}` : ltr(sub ?? '');

const tile = (label: string, value: string, sub: string) =>
  `<div class="kpi"><div class="l">${label}</div><div class="n">${value}</div><div class="s">${sub}</div></div>`;

function situationsBox({ situations }: GoalkeeperMetrics, isAr: boolean): string {
  if (situations.length === 0) return '';
  const heads = isAr ? ['الموقف', 'تصدي', 'أهداف', '%'] : ['Situation', 'Saves', 'Goals', '%'];
  const rows = situations.map(({ label, saves, conceded, savePct }) => [
    cell(isAr ? label.ar : label.en),
    cell(saves),
    cell(conceded ?? '—'),
    cell(percentText(savePct)),
  ]);
  return statsBox(
    isAr ? 'التصدي حسب الموقف' : 'Saves by situation',
    table(
      heads.map((text) => cell(text)),
      rows,
      '',
      'stats-table',
    ),
  );
}

/** One page on what a goalkeeper saved; empty for players who did nothing of the kind. */
export function goalkeeperSheet({
  player,
  isAr,
  ...kept
}: KeptMatch & {
  player: Player;
  events: readonly MatchEvent[];
  isAr: boolean;
}): string {
  if (!hasGoalkeeperEvents(kept.events)) return '';
  const metrics = computeGoalkeeperMetrics({ ...kept, keeperId: player.id });
  if (!metrics.hasData) return '';
  const pick = (en: string, ar: string) => textFor(isAr ? 'ar' : 'en', en, ar);
  const { kpis, rows, mouthEvents, saveEvents, concedeEvents } = metrics;
  const highlighted = new Set(rows.filter(({ highlight }) => highlight).map(({ key }) => key));
  const mouth = goalMouthHtml(mouthEvents.length > 0 ? mouthEvents : [...saveEvents, ...concedeEvents], {
    width: 900,
    height: 390,
    lang: isAr ? 'ar' : 'en',
    title: pick('Goal mouth — saves & goals', 'خريطة المرمى — تصديات وأهداف'),
  });
  return sheet(
    `<div class="bk-head">
      <div class="brand">${BRAND.name}</div>
      <div class="title">${pick('GOALKEEPER REPORT', 'تقرير حارس المرمى')}</div>
      <div class="player">${numberedName(player)}</div>
    </div>
    <div class="keeper-kpis">${kpis
      .map((kpi) =>
        tile(isAr ? kpi.label.ar : kpi.label.en, bdi(kpi.value), subLine(kpi, metrics.totals.faced, isAr)),
      )
      .join('')}</div>
    <div class="keeper-tables">
      ${statsBox(
        pick('Goalkeeper Actions', 'إحصائيات الحراسة'),
        statsTable(rows, isAr, ({ key }) => highlighted.has(key)),
      )}
      ${situationsBox(metrics, isAr)}
    </div>
    ${mouth && statsBox(pick('Goal mouth map', 'خريطة المرمى'), mouth, 'mouth')}
    ${foot(pick('Goalkeeper', 'حراسة المرمى'))}`,
    'squad-one keeper',
  );
}

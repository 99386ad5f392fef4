/*
 * Builds one card that compares the endurance of both teams, from the events of the match. An
 * index is computed for each side, then shown as headline figures and as a table with totals and
 * values per 90 minutes. The caller wraps the card in a sheet.
 */
import {
  ENDURANCE_METRICS,
  type EnduranceIndex,
  enduranceGradeLabel,
  teamEnduranceIndex,
} from '../model/ratings/endurance';
import { shortTeamNames } from '../model/teamNames';
import type { Card } from './cards';
import type { WrittenReport } from './panelReportInput';
import { bdi, cell, kpis, sides, table } from './pieces';

/** How much both teams ran and fought, for reports on a scouting board. */
export function enduranceSheet({ events, match, lang, pick }: WrittenReport): Card {
  const home = teamEnduranceIndex(events, 'home');
  const away = teamEnduranceIndex(events, 'away');
  const names = shortTeamNames(match, lang);
  // Puts the grade into the label, beside the team's name, so the figure itself stays a bare
  // number.
  const indexOf = (name: string, { index, grade }: EnduranceIndex) => ({
    value: index,
    label: `${pick(`${bdi(name)} PEI`, `التحمل — ${bdi(name)}`)} · ${enduranceGradeLabel(grade, lang)}`,
  });
  const head = [
    cell(pick('Metric', 'المقياس')),
    cell(pick('Home', 'مضيف'), 'num'),
    cell(pick('Away', 'ضيف'), 'num'),
    cell(pick('/90 H', 'مضيف / 90د'), 'num'),
    cell(pick('/90 A', 'ضيف / 90د'), 'num'),
  ];
  // Rows follow the list of metrics: each entry names its field for the total and its field under
  // `per90`, so both teams are read alike.
  const rows = ENDURANCE_METRICS.map(({ key, per90Key, en, ar }) => [
    cell(pick(en, ar), 'strong'),
    cell(home[key], 'num'),
    cell(away[key], 'num'),
    cell(home.per90[per90Key], 'num'),
    cell(away.per90[per90Key], 'num'),
  ]);
  // Without a `height` it counts as 630 pixels, a full sheet: it neither joins the card before it
  // nor lets another join.
  return {
    chip: pick('Physical', 'بدني'),
    html: `<h2>${pick('Physical endurance', 'الملف البدني — قوة التحمل')}</h2>
      <p class="meta">${pick(
        'From Scouting buttons: workload, ground/aerial duels, press, recoveries, high-intensity actions.',
        'من أزرار السكوتينج: حجم المشاركة، التحامات أرضية/هوائية، ضغط، استعادة الكرة، حركات عالية الشدة.',
      )}</p>
      ${kpis([
        indexOf(names.home, home),
        indexOf(names.away, away),
        { value: sides(home.groundDuels, away.groundDuels), label: pick('Ground', 'أرضي') },
        { value: sides(home.aerialDuels, away.aerialDuels), label: pick('Aerial', 'هوائي') },
      ])}
      ${table(head, rows, '', 'roomy')}`,
    foot: pick('Endurance index 0–100', 'مؤشر التحمل 0–100'),
  };
}

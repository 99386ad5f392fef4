/*
 * Holds the tiles and tables shared by the sheet of a team and the dossier of one keeper. They
 * take finished metrics and only choose the language, the colours and what stands in for an absent
 * figure. With nothing to show they differ: the table of actions says so in words, while the one
 * of situations disappears.
 */
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { percentText } from '../../model/format';
import type { GoalkeeperKpi, GoalkeeperMetrics, GoalkeeperRow } from '../../model/stats/goalkeeping';
import { PaperTable } from '../Paper';

/**
 * Typed by the tone, so a tone added to GoalkeeperKpi won't compile until it has its colours here.
 */
const TONES: Record<GoalkeeperKpi['tone'], string> = {
  good: 'border-[#a7dcc4] bg-[#eefaf4]',
  neutral: 'border-[#d0d0d0] bg-white',
  bad: 'border-[#efb8b8] bg-[#fdf1f1]',
};

/** The leading figures, green or red where they are good or bad. */
export function GoalkeeperKpiTiles({ metrics }: { metrics: GoalkeeperMetrics }) {
  const { lang } = useLang();
  // The labels come in both languages, but sub is one English text. In Arabic the pattern rewrites
  // it only if it is wholly a number and "faced": "12 faced" becomes the Arabic word for "of" and
  // 12. Any other text stays as it is, so a change of that wording in the metrics must be made
  // here too.
  return (
    <ul className="grid grid-cols-[repeat(auto-fit,minmax(7.5rem,1fr))] gap-2">
      {metrics.kpis.map(({ key, label, value, sub, tone }) => (
        <li key={key} className={cx('rounded-md border px-3 py-1.5', TONES[tone])}>
          <span className="block truncate text-2xs text-muted-foreground uppercase">{label[lang]}</span>
          <span className="flex flex-wrap items-baseline gap-x-2">
            <bdi className="font-semibold text-xl tabular-nums">{value}</bdi>
            {sub && (
              <bdi className="text-2xs text-muted-foreground">
                {lang === 'ar' ? sub.replace(/^(\d+) faced$/, 'من $1') : sub}
              </bdi>
            )}
          </span>
        </li>
      ))}
    </ul>
  );
}

/** Everything a keeper did, half by half. */
export function GoalkeeperActionsTable({ title, rows }: { title: string; rows: readonly GoalkeeperRow[] }) {
  const { lang } = useLang();
  const pick = usePick();
  // The box replaces the whole table, title included, so the sheet keeps its column filled.
  if (rows.length === 0) {
    return (
      <p className="rounded-md border p-4 text-center text-muted-foreground">
        {pick('No goalkeeper events logged', 'لا أحداث حراسة مسجّلة')}
      </p>
    );
  }
  // Each cell prints a line made ready in the metrics, for the match and for its halves; nothing
  // is added up here.
  return (
    <PaperTable
      title={title}
      rows={rows}
      rowKey={({ key }) => key}
      isHighlighted={({ highlight }) => highlight === true}
      columns={[
        { title: pick('Actions', 'المؤشر'), cell: ({ label }) => label[lang] },
        { title: pick('Match', 'المباراة'), cell: ({ match }) => match.line },
        { title: pick('1H', 'ش1'), cell: ({ h1 }) => h1.line },
        { title: pick('2H', 'ش2'), cell: ({ h2 }) => h2.line },
      ]}
    />
  );
}

/** From which situations the shots came. Nothing when none was faced. */
export function SavesBySituation({ metrics }: { metrics: GoalkeeperMetrics }) {
  const { lang } = useLang();
  const pick = usePick();
  if (metrics.situations.length === 0) return null;
  // Goals that are null show a dash, so they can't be taken for a situation without goals.
  return (
    <PaperTable
      title={pick('Saves by situation', 'التصدي حسب الموقف')}
      rows={metrics.situations}
      rowKey={({ key }) => key}
      columns={[
        { title: pick('Situation', 'الموقف'), cell: ({ label }) => label[lang] },
        { title: pick('Saves', 'تصدي'), cell: ({ saves }) => saves },
        { title: pick('Goals', 'أهداف'), cell: ({ conceded }) => conceded ?? '—' },
        { title: '%', cell: ({ savePct }) => percentText(savePct) },
      ]}
    />
  );
}

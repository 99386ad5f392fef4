/*
 * Tabulates how the events of each button ended, with a total row below and the overall success
 * count in the heading. The figures arrive already grouped, so this code only translates labels,
 * adds the total and lays out columns. A counting column takes its number and its clips from one
 * and the same event list, which keeps the two in agreement. Without any outcome row a hint on
 * tagging takes the place of the table.
 */
import { useMemo } from 'react';
import { type Column, Table } from '../core/controls/Table';
import { cx } from '../core/cx';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { ClipFigure } from '../figures/ClipFigure';
import { rateTone } from '../figures/CountWithRate';
import { TONE_CLASSES } from '../figures/Duel';
import { ReportSection } from '../figures/reportBlocks';
import { percentText } from '../model/format';
import { translateCleanLabel } from '../model/uiLabels';
import type { OutcomeRow, PanelFigures } from './panelFigures';

/**
 * Shares the key field with the rows of the buttons, so it must differ from their keys: it
 * identifies the row for the table and also decides which cells are bold.
 */
const TOTAL = '=total';

/** How the events of each button ended. */
export function OutcomeTable({ figures, className }: { figures: PanelFigures; className?: string }) {
  const { lang } = useLang();
  const pick = usePick();
  const { outcomes, success, fail } = figures;
  // The rows are copied before their labels are translated, which leaves the given figures
  // unchanged. The total goes last and has the same event lists, so the columns need no special
  // case for it.
  const rows = useMemo((): OutcomeRow[] => {
    const shown = outcomes.rows.map((row) => ({ ...row, label: translateCleanLabel(row.label, lang) }));
    return [...shown, { key: TOTAL, label: pick('Total', 'الإجمالي'), ...outcomes.total }];
  }, [outcomes, lang, pick]);
  const title = pick('Sub-tag outcome per phase', 'نتيجة كل مرحلة من التاج الفرعي');
  // Builds a column from a function that picks one event list of a row. If that list holds three
  // events, the cell shows 3 and hands the same three to ClipFigure; an empty list shows a faded
  // 0.
  const count = (key: string, name: string, of: (row: OutcomeRow) => MatchEvent[]): Column<OutcomeRow> => ({
    key,
    title: name,
    align: 'end',
    cell: (row) => (
      <ClipFigure
        events={of(row)}
        name={`${row.label} · ${name}`}
        className={cx(
          row.key === TOTAL && 'font-semibold',
          of(row).length === 0 && 'text-muted-foreground/60',
        )}
      >
        {of(row).length}
      </ClipFigure>
    ),
  });
  // The heading sets successes against judged events only: 3 successes and 1 failure read 3/4,
  // however many others have no outcome. With neither it is left out, so 0/0 is not shown. The
  // fixed direction keeps the fraction in this order within Arabic text.
  return (
    <ReportSection
      title={title}
      extra={
        success.length + fail.length > 0 && (
          <span className="font-semibold text-success">
            <bdi dir="ltr" className="tabular-nums">
              {success.length}/{success.length + fail.length}
            </bdi>{' '}
            {pick('successful', 'ناجحة')}
          </span>
        )
      }
      className={className}
    >
      {outcomes.rows.length === 0 ? (
        <p className="text-muted-foreground">
          {pick(
            'No Outcome (Success / Unsuccess) tagged yet — pick it when stopping a phase.',
            'لم تُسجَّل نتيجة (ناجح / غير ناجح) بعد — اخترها عند إيقاف المرحلة لتظهر هنا.',
          )}
        </p>
      ) : (
        <Table
          label={title}
          className="-mx-3 rounded-none border-0"
          rows={rows}
          rowKey={({ key }) => key}
          columns={[
            {
              key: 'phase',
              title: pick('Phase', 'المرحلة'),
              cell: ({ key, label }) => <bdi className={cx(key === TOTAL && 'font-semibold')}>{label}</bdi>,
            },
            count('all', pick('Count', 'عدد'), ({ all }) => all),
            count('success', pick('Success', 'ناجحة'), ({ success }) => success),
            count('fail', pick('Unsuccess', 'غير ناجحة'), ({ fail }) => fail),
            {
              key: 'rate',
              title: pick('Rate', 'نسبة'),
              align: 'end',
              cell: ({ rate }) => {
                // There may be no tone for a rate; the text then keeps its normal colour.
                const tone = rateTone(rate);
                return (
                  <bdi dir="ltr" className={cx('font-semibold', tone && TONE_CLASSES[tone])}>
                    {percentText(rate)}
                  </bdi>
                );
              },
            },
            count('home', pick('Home ✓', 'ناجحة مضيف'), ({ homeWon }) => homeWon),
            count('away', pick('Away ✓', 'ناجحة ضيف'), ({ awayWon }) => awayWon),
          ]}
        />
      )}
    </ReportSection>
  );
}

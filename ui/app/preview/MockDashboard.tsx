/*
 * Draws a sample analysis screen out of constants, so it keeps no state and loads nothing. The
 * language reaches it only through `pick`: each English and Arabic pair goes in at render, and the
 * caller's function settles which of the two is shown. The figures bypass `pick` and read the same
 * in both languages. Heading, panels and chips come from `MockParts`, which the other sample
 * screens share.
 */
import { Download } from 'lucide-react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import { FIXTURES, fixtureTitle, MockChip, MockHeading, MockPanel, type Pick } from './MockParts';

/**
 * English word, Arabic word, figure, in that order. The English word is also the React key, so it
 * must stay unique.
 */
const FIGURES = [
  ['Possession', 'استحواذ', '68%'],
  ['Shots', 'تسديدات', '14'],
  ['Chances', 'فرص', '9'],
  ['xG', 'xG', '1.82'],
] as const;

/** Heights in per cent. */
const MOMENTUM = [40, 55, 35, 70, 60, 80, 45, 65, 50, 75, 58, 68];
/**
 * Bars take these in turn by index modulo three: bar 0 gets 0.45, bar 2 gets 0.85, and bar 3
 * starts again at 0.45.
 */
const OPACITIES = [0.45, 0.65, 0.85];

/**
 * `succeeded` settles both the colours of the chip and its word.
 */
const EVENTS = [
  { en: 'Key pass', ar: 'تمريرة مفتاحية', succeeded: true },
  { en: 'Shot on target', ar: 'تسديدة على المرمى', succeeded: false },
  { en: 'Ball recovery', ar: 'استعادة كرة', succeeded: true },
];

export function MockDashboard({ pick }: { pick: Pick }) {
  // A bar's height doubles as its React key, so two equal values in `MOMENTUM` would clash. The
  // percentage is measured against the fixed `h-40` of the row; without a set height there it
  // would have nothing to refer to.
  return (
    <>
      <MockHeading title={pick('Analysis dashboard', 'لوحة التحليل')} text={fixtureTitle(FIXTURES[0], pick)}>
        <Button variant="primary" icon={<Download />}>
          {pick('Export report', 'تصدير التقرير')}
        </Button>
      </MockHeading>
      <div className="grid grid-cols-2 gap-4 lg:grid-cols-4">
        {FIGURES.map(([en, ar, figure]) => (
          <MockPanel key={en}>
            <p className="text-muted-foreground text-xs">{pick(en, ar)}</p>
            <b className="text-2xl text-primary-text tabular-nums">{figure}</b>
          </MockPanel>
        ))}
      </div>
      <div className="grid gap-4 lg:grid-cols-2">
        <MockPanel>
          <h3 className="mb-3 font-semibold text-base">{pick('Momentum', 'الزخم')}</h3>
          <div className="flex h-40 items-end gap-1.5">
            {MOMENTUM.map((height, index) => (
              <i
                key={height}
                className="flex-1 rounded-xs bg-primary"
                style={{ height: `${height}%`, opacity: OPACITIES[index % OPACITIES.length] }}
              />
            ))}
          </div>
        </MockPanel>
        <MockPanel>
          <h3 className="mb-1 font-semibold text-base">{pick('Latest events', 'آخر الأحداث')}</h3>
          <ul className="divide-y">
            {EVENTS.map(({ en, ar, succeeded }) => (
              <li key={en} className="flex items-center justify-between py-3">
                {pick(en, ar)}
                <MockChip
                  className={cx(
                    succeeded ? 'bg-primary/15 text-primary-text' : 'bg-destructive/15 text-danger-text',
                  )}
                >
                  {succeeded ? pick('Success', 'نجاح') : pick('Opp', 'خصم')}
                </MockChip>
              </li>
            ))}
          </ul>
        </MockPanel>
      </div>
    </>
  );
}

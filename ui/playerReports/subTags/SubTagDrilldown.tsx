/*
 * Lets the user pick one button and one of its categories from the count tree, and draws that
 * category's values as bars, a donut and concentric rings. The picked pair is held in state but
 * checked against the current tree on each render, so the figures follow the events when these
 * change. The three figures share one list from subTagShares, and with it the order, most frequent
 * first, and the colours. The donut and the rings are SVG circles of which a dash pattern shows
 * just a part.
 */
import { useState } from 'react';
import { Select } from '../../core/controls/Select';
import { useLang, usePick } from '../../core/texts/lang';
import { eventTypeDisplayLabel } from '../../model/eventName';
import { type SubTagCountTree, subTagCategoryLabel } from '../../model/subTagStats';
import { type SubTagShare, subTagShares } from './subTagShares';

interface SubTagDrilldownProps {
  tree: SubTagCountTree;
  /** The type of each button's events. */
  types: ReadonlyMap<string, string>;
}

/** One button and one category, as bars, as a whole and ring by ring. */
export function SubTagDrilldown({ tree, types }: SubTagDrilldownProps) {
  const pick = usePick();
  const { lang } = useLang();
  // What was picked last, which need not be what is shown: button and category below are derived
  // from it. It isn't cleared when the tree loses the picked entry, so the pick takes effect again
  // once the entry is back.
  const [chosen, setChosen] = useState({ button: '', category: '' });
  // Falls back to the first button of the tree when the picked one isn't in it, for instance after
  // the events were filtered differently.
  const button = tree.has(chosen.button) ? chosen.button : ([...tree.keys()][0] ?? '');
  const categories = tree.get(button) ?? new Map<string, Map<string, number>>();
  // Checked within the current button, since categories differ from button to button. Picking
  // another button clears the category, which normally leads to that button's first one.
  const category = categories.has(chosen.category) ? chosen.category : ([...categories.keys()][0] ?? '');
  // An empty map gives a total of 0 and no shares. The figures are then replaced by a message, so
  // none of them has to divide by that total or by the number of shares.
  const { total, shares } = subTagShares(
    { type: types.get(button) ?? '', category, values: categories.get(category) ?? new Map() },
    lang,
  );
  const buttonName = eventTypeDisplayLabel(button, lang);
  const categoryName = subTagCategoryLabel(category, lang);
  return (
    <section className="mt-5 border-t pt-3">
      <div className="mb-2 flex flex-wrap items-center gap-2">
        <h4 className="flex-1 font-semibold">{pick('Sub-Tag Drilldown', 'تفصيل التاج الفرعي')}</h4>
        <Select
          size="sm"
          className="w-40"
          label={pick('Main tag', 'التاج الرئيسي')}
          value={button}
          onChange={(next) => setChosen({ button: next, category: '' })}
          options={[...tree.keys()].map((value) => ({ value, label: eventTypeDisplayLabel(value, lang) }))}
        />
        <Select
          size="sm"
          className="w-40"
          label={pick('Category', 'الفئة')}
          value={category}
          onChange={(next) => setChosen({ button, category: next })}
          options={[...categories.keys()].map((value) => ({
            value,
            label: subTagCategoryLabel(value, lang),
          }))}
        />
      </div>
      {shares.length === 0 ? (
        <p className="text-muted-foreground">
          {pick('No data for this category.', 'لا توجد بيانات لهذه الفئة.')}
        </p>
      ) : (
        <div className="grid items-center gap-6 md:grid-cols-[2fr_1fr_1fr]">
          <Bars shares={shares} />
          <figure className="grid justify-items-center gap-1">
            <Donut shares={shares} total={total} label={categoryName} />
            <figcaption className="text-center text-muted-foreground text-xs">
              <bdi>{buttonName}</bdi> · <bdi>{categoryName}</bdi>
              <br />
              {pick(`Total ${total}`, `مجموع ${total}`)}
            </figcaption>
          </figure>
          <figure className="grid justify-items-center gap-1">
            <Rings shares={shares} label={categoryName} />
            <figcaption className="text-center text-muted-foreground text-xs">
              {pick(`${categoryName} composition`, `تركيبة ${categoryName}`)}
            </figcaption>
          </figure>
        </div>
      )}
    </section>
  );
}

type Shares = { shares: readonly SubTagShare[] };

function Bars({ shares }: Shares) {
  // The first share is the largest because subTagShares sorts by falling count. Bars are measured
  // against it and not against the total: counts of 8, 4 and 2 become 100%, 50% and 25% wide. The
  // 1 stands in for an empty list, where no bar is drawn.
  const most = shares[0]?.count ?? 1;
  return (
    <dl className="grid max-h-55 grid-cols-[minmax(4rem,7rem)_minmax(0,1fr)_auto] items-center gap-x-3 gap-y-1.5 overflow-y-auto text-xs">
      {shares.map(({ value, label, count, percent, color }) => (
        <div key={value} className="contents">
          <dt className="flex min-w-0" title={label}>
            <bdi className="truncate">{label}</bdi>
          </dt>
          <dd className="contents">
            <span aria-hidden>
              <span
                className="block h-3 rounded-e-md"
                style={{ width: `${(count / most) * 100}%`, background: color }}
              />
            </span>
            <bdi dir="ltr" className="text-end tabular-nums">
              <b className="font-semibold">{count}</b>{' '}
              <span className="text-muted-foreground">({percent}%)</span>
            </bdi>
          </dd>
        </div>
      ))}
    </dl>
  );
}

const CENTER = 70;
const around = { cx: CENTER, cy: CENTER, fill: 'none' };
/**
 * A circle's outline starts at three o'clock; the quarter turn back makes arcs start at the top.
 */
const SVG = {
  viewBox: `0 0 ${2 * CENTER} ${2 * CENTER}`,
  className: 'size-36 -rotate-90',
  role: 'img',
};

/** A part of a circle, from 0 to 1 each; `pathLength` makes its whole length 1. */
const arc = (length: number, start = 0) => ({
  pathLength: 1,
  strokeDasharray: `${length} 1`,
  strokeDashoffset: -start,
});

/**
 * Two degrees, as a part of the whole circle, about 0.0056.
 */
const DONUT_GAP = 2 / 360;

function Donut({ shares, total, label: name }: Shares & { total: number; label: string }) {
  // Where the next segment begins, moved on by each pass of the map below, so the segments must be
  // visited in order.
  let start = 0;
  return (
    <svg {...SVG} aria-label={name}>
      {shares.map(({ value, label, count, percent, color }) => {
        // Uses the exact part, not the rounded percent, so that the segments close the circle.
        // Counts of 5, 3 and 2 start at 0, 0.5 and 0.8, each drawn shorter by the gap. A part
        // smaller than the gap would turn negative and is held at 0.002; a single share gets the
        // full circle without a gap.
        const length = count / total;
        const from = start;
        start += length;
        return (
          <circle
            key={value}
            {...around}
            r={52}
            stroke={color}
            strokeWidth={32}
            {...arc(shares.length > 1 ? Math.max(0.002, length - DONUT_GAP) : 1, from)}
          >
            <title>{`${label}: ${count} · ${percent}%`}</title>
          </circle>
        );
      })}
    </svg>
  );
}

const INNERMOST = 14;
const OUTERMOST = 66;

function Rings({ shares, label: name }: Shares & { label: string }) {
  // The band of 52 units is split evenly among the values, so more values mean thinner rings.
  const width = (OUTERMOST - INNERMOST) / shares.length;
  return (
    <svg {...SVG} aria-label={name}>
      {shares.map(({ value, label, count, percent, color }, index) => {
        // The first, most frequent value lies outermost. Four values give a width of 13, radii of
        // 59.5, 46.5, 33.5 and 20.5 and a stroke of 10; ten give a width of 5.2 and a stroke of
        // 4.16, which leaves a fifth of the width free between rings.
        const ring = {
          ...around,
          r: OUTERMOST - (index + 0.5) * width,
          strokeWidth: Math.min(10, width * 0.8),
        };
        return (
          <g key={value}>
            <circle {...ring} className="stroke-foreground/8" />
            <circle {...ring} stroke={color} {...arc(percent / 100)}>
              <title>{`${label}: ${count} · ${percent}%`}</title>
            </circle>
          </g>
        );
      })}
    </svg>
  );
}

/*
 * Lists tags as rows that open to show the sub-tag values logged with them. The list holds one set
 * of open keys and hands each row a flag and a callback, so a row keeps no state and several can
 * stand open at once. Before a row decides whether it can open, it drops values counted 0 and
 * categories left without values. Totals, rates and half numbers come ready with the row data.
 */
import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { cx } from '../../core/cx';
import type { Language } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { CountWithRate } from '../../figures/CountWithRate';
import { isReceiverCategory, subTagCategoryLabel } from '../../model/subTagStats';
import { translateCleanLabel, translateLabel } from '../../model/uiLabels';
import type { DossierTagRow } from './dossierData';

/**
 * Shared by the header and the rows, so that the two fixed 2.5rem columns for the halves line up
 * between these separate grids.
 */
const COLUMNS = 'grid grid-cols-[minmax(0,1fr)_auto_2.5rem_2.5rem] items-center gap-x-2 px-2';

/** Every tag that a player has, each with what was logged with it. */
export function TagEncyclopedia({ tags }: { tags: readonly DossierTagRow[] }) {
  const pick = usePick();
  // Keys of the open rows. A key that no longer occurs in `tags` does nothing, because the set is
  // asked only for rows being drawn.
  const [open, setOpen] = useState<ReadonlySet<string>>(new Set());
  const toggle = (key: string) => {
    // Copied because React compares state by identity: changing the same set in place would not
    // draw the list again.
    const next = new Set(open);
    // `delete` tells whether the key was there, so one line does both ways: from {a}, toggling a
    // gives {} and toggling b gives {a, b}.
    if (!next.delete(key)) next.add(key);
    setOpen(next);
  };
  return (
    <>
      <h4 className="font-semibold text-xs">
        {pick('Tag encyclopedia — main & sub', 'موسوعة التاج — رئيسي وفرعي')}
      </h4>
      <div className={cx(COLUMNS, 'py-1 text-2xs text-muted-foreground')}>
        <span className="col-span-2">
          {pick('Every main tag, with the details logged with it', 'كل تاج رئيسي مع التفاصيل المسجّلة معه')}
        </span>
        <span className="text-end">{pick('1H', 'ش1')}</span>
        <span className="text-end">{pick('2H', 'ش2')}</span>
      </div>
      <ul>
        {tags.map((tag) => (
          <TagEncyclopediaRow
            key={tag.key}
            tag={tag}
            open={open.has(tag.key)}
            onToggle={() => toggle(tag.key)}
          />
        ))}
      </ul>
    </>
  );
}

export const subTagCategoryText = (category: string, lang: Language): string =>
  subTagCategoryLabel(category, lang);

interface TagEncyclopediaRowProps {
  tag: DossierTagRow;
  open: boolean;
  onToggle: () => void;
}

export function TagEncyclopediaRow({ tag, open, onToggle }: TagEncyclopediaRowProps) {
  // Also used for the values below, except those of a receiver category, which are shown as
  // logged.
  const { lang } = useLang();
  // The data also carry template values that nobody logged. Of one value counted 3 and another
  // counted 0 only the first stays, and a category with nothing but zeros goes.
  const details = tag.subTags
    .map(({ category, values }) => ({ category, values: values.filter(({ count }) => count > 0) }))
    .filter(({ values }) => values.length > 0);
  const label = translateCleanLabel(tag.label, lang);
  // Without details the button is disabled and has no aria-expanded; its arrow turns invisible but
  // keeps its room, so labels stay aligned.
  const hasDetails = details.length > 0;
  return (
    <li className="border-t">
      <div className={cx(COLUMNS, 'min-h-6.5')}>
        <button
          type="button"
          aria-expanded={hasDetails ? open : undefined}
          disabled={!hasDetails}
          onClick={onToggle}
          className="flex min-w-0 items-center gap-1.5 self-stretch text-start"
        >
          <ChevronDown
            className={cx(
              'size-3 shrink-0 text-muted-foreground',
              !open && '-rotate-90 rtl:rotate-90',
              !hasDetails && 'invisible',
            )}
            aria-hidden
          />
          <bdi className={cx('truncate max-sm:whitespace-normal', open && 'font-semibold')}>{label}</bdi>
        </button>
        <ClipFigure events={tag.events} name={label}>
          <CountWithRate stats={tag.stats} />
        </ClipFigure>
        <span className="text-end tabular-nums">{tag.h1}</span>
        <span className="text-end tabular-nums">{tag.h2}</span>
      </div>
      {open && hasDetails && (
        <dl className="flex flex-wrap gap-x-5 gap-y-1 ps-7 pe-2 pt-1 pb-2 text-xs">
          {details.map(({ category, values }) => (
            <div key={category} className="flex flex-wrap gap-x-2">
              <dt className="text-muted-foreground">{subTagCategoryText(category, lang)}</dt>
              {values.map(({ value, count }) => (
                <dd key={value}>
                  <bdi>{isReceiverCategory(category) ? value : translateLabel(value, lang)}</bdi>{' '}
                  <b className="font-semibold text-[#5b8210] tabular-nums">{count}</b>
                </dd>
              ))}
            </div>
          ))}
        </dl>
      )}
    </li>
  );
}

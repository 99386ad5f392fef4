/*
 * Draws a tone as a small coloured sign and lists insights with that sign before each text. INKS
 * sets the text colour, SHAPES fills its outline with currentColor, and ToneSign joins the two
 * under a name that screen readers can speak. Points adds the text in the current language.
 */
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import type { HbInsight, HbTone } from '../../model/handballLive/figures';

const INKS: Record<HbTone, string> = {
  good: 'text-success',
  bad: 'text-danger-text',
  warn: 'text-warning',
};

/**
 * The outline of each shape switches its own stroke off, while the marks on it inherit fill-none
 * and stroke-card from the svg and so show in the card's colour. The last stroke of warn is only
 * 0.1 long: the round line caps turn it into a dot.
 */
const SHAPES = {
  good: (
    <>
      <circle cx="10" cy="10" r="9" fill="currentColor" stroke="none" />
      <path d="M10 5.8v8.4M5.8 10h8.4" />
    </>
  ),
  bad: (
    <>
      <rect x="1" y="1" width="18" height="18" rx="4" fill="currentColor" stroke="none" />
      <path d="M5.8 10h8.4" />
    </>
  ),
  warn: (
    <>
      <path d="M10 1.6 19.2 18H.8z" fill="currentColor" stroke="none" />
      <path d="M10 7.6v4.6M10 15v.1" />
    </>
  ),
};

/** Good, bad or to be watched: a shape and a colour, since not everybody sees both. */
export function ToneSign({ tone, className }: { tone: HbTone; className?: string }) {
  const pick = usePick();
  const names = { good: pick('Good', 'جيد'), bad: pick('Bad', 'سيئ'), warn: pick('Watch', 'انتباه') };
  return (
    <svg
      role="img"
      aria-label={names[tone]}
      viewBox="0 0 20 20"
      strokeWidth="2.4"
      strokeLinecap="round"
      className={cx('size-4.5 shrink-0 fill-none stroke-card', INKS[tone], className)}
    >
      {SHAPES[tone]}
    </svg>
  );
}

/** What holds for the match, one line each. */
export function Points({ points, className }: { points: readonly HbInsight[]; className?: string }) {
  // The English text is the key in both languages, so it has to be unique within points.
  const { lang } = useLang();
  return (
    <ul className={className}>
      {points.map(({ tone, textEn, textAr }) => (
        <li key={textEn} className="flex gap-2.5 py-1">
          <ToneSign tone={tone} className="h-[1lh]" />
          <span className="wrap-anywhere min-w-0">{lang === 'ar' ? textAr : textEn}</span>
        </li>
      ))}
    </ul>
  );
}

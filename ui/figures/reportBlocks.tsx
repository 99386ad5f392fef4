import { ChevronDown } from 'lucide-react';
import type { CSSProperties, ReactNode } from 'react';
import { BRAND, BrandLogo } from '../core/controls/brand';
import { cx } from '../core/cx';
import type { Language } from '../core/data/records';
import { REPORT_CARD_CLASSES } from './reportCard';

/** A colour from data as text: the light theme darkens it until it can be read on white. */
export const inkStyle = (color: string | undefined) =>
  color ? ({ '--ink': color } as CSSProperties) : undefined;

/** Around all cards of a report. The brand stands at its end, so that the first thing read is a figure. */
export function ReportShell({ children, className = '' }: { children: ReactNode; className?: string }) {
  return (
    <div data-zv-report="arctic" className={cx(REPORT_CARD_CLASSES.shell, className)}>
      {children}
      <p className="flex items-center gap-2 px-1 text-2xs">
        <BrandLogo />
        <BrandLabel size="md" />
        <bdi lang="en" className="text-muted-foreground">
          {BRAND.tagline.en}
        </bdi>
      </p>
    </div>
  );
}

interface ReportHeroProps {
  eyebrow?: ReactNode;
  title: ReactNode;
  subtitle?: ReactNode;
  /** At the other end of the title: its buttons. */
  right?: ReactNode;
  icon?: ReactNode;
  children?: ReactNode;
}

/** The first card of a report: what it is about, and its leading figures. */
export function ReportHero({ eyebrow, title, subtitle, right, icon, children }: ReportHeroProps) {
  return (
    <section className={REPORT_CARD_CLASSES.card}>
      <header className={cx(REPORT_CARD_CLASSES.cardHeader, 'flex-wrap [&>svg]:size-4')}>
        {icon}
        <div className="min-w-0 flex-[1_1_8rem]">
          {eyebrow && <p className="text-2xs text-muted-foreground">{eyebrow}</p>}
          <h2 className="wrap-anywhere font-semibold text-base">{title}</h2>
          {subtitle && <p className="text-muted-foreground text-xs">{subtitle}</p>}
        </div>
        {right}
      </header>
      {children && <div className={REPORT_CARD_CLASSES.cardBody}>{children}</div>}
    </section>
  );
}

interface ReportSectionProps {
  title: ReactNode;
  icon?: ReactNode;
  /** At the end of the title line. */
  extra?: ReactNode;
  /** What the figures say, in a few words: it is read before them. */
  verdict?: ReactNode;
  /** Where the figures come from. */
  subtitle?: ReactNode;
  compact?: boolean;
  /** Pictures of a pitch stand on grass. Tables don't: their colours could not be read. */
  visual?: boolean;
  className?: string;
  children?: ReactNode;
}

/** One card with a title. */
export function ReportSection({
  title,
  icon,
  extra,
  verdict,
  subtitle,
  compact = false,
  visual = false,
  className,
  children,
}: ReportSectionProps) {
  return (
    <section className={cx(REPORT_CARD_CLASSES.card, 'flex flex-col', className)}>
      <header
        className={cx(
          REPORT_CARD_CLASSES.cardHeader,
          compact && 'pb-1',
          (verdict || subtitle) && 'items-start',
        )}
      >
        {icon && <span className="text-muted-foreground [&_svg]:size-4">{icon}</span>}
        <div className="min-w-0 flex-1">
          <h3 className="wrap-anywhere font-semibold text-base">{title}</h3>
          {verdict && <p className="font-semibold text-[0.9375rem] text-success leading-snug">{verdict}</p>}
          {subtitle && <p className="text-balance text-2xs text-muted-foreground">{subtitle}</p>}
        </div>
        {extra && <div className="shrink-0 text-muted-foreground text-xs">{extra}</div>}
      </header>
      <div
        className={cx(
          'min-h-0 flex-1',
          compact ? 'px-4 pb-3' : REPORT_CARD_CLASSES.cardBody,
          visual && 'rounded-b-lg pt-4',
        )}
        style={visual ? { background: BRAND.pitch.empty } : undefined}
      >
        {children}
      </div>
    </section>
  );
}

interface KpiTileProps {
  value: ReactNode;
  label: ReactNode;
  /** A colour that judges the figure or names its side. */
  accent?: string;
  /** "lead" for the one figure that a card is about. */
  size?: 'lead' | 'md' | 'sm';
  align?: 'start' | 'end';
}

const KPI_SIZES = {
  lead: 'text-[2rem] leading-9 tracking-tight',
  md: 'text-[1.375rem] leading-8',
  sm: 'text-[1.125rem] leading-6',
};

/** A large figure over its name. */
export function KpiTile({ value, label, accent, size = 'md', align = 'start' }: KpiTileProps) {
  return (
    <div className={cx(REPORT_CARD_CLASSES.kpi, align === 'end' && 'justify-items-end text-end')}>
      <span
        className={cx(
          'max-w-full truncate font-semibold tabular-nums',
          KPI_SIZES[size],
          accent && 'text-ink',
        )}
        style={inkStyle(accent)}
      >
        {value}
      </span>
      <span className="max-w-full truncate text-muted-foreground text-xs">{label}</span>
    </div>
  );
}

/** Figures of equal weight, which step back behind the leading one. Their labels differ. */
export function KpiGrid({ items }: { items: readonly { value: ReactNode; label: string; tone?: string }[] }) {
  return (
    <div className="grid grid-cols-2 gap-x-4 gap-y-2 sm:grid-cols-4">
      {items.map(({ value, label, tone }) => (
        <KpiTile key={label} value={value} label={label} accent={tone} size="sm" />
      ))}
    </div>
  );
}

/** Home on one side, away on the other, and other pairs of a name and a figure: one line each. */
export function FactRows({ rows }: { rows: readonly (readonly [label: string, value: ReactNode])[] }) {
  return (
    <dl className="grid grid-cols-[minmax(0,1fr)_auto] gap-x-2 leading-6">
      {rows.map(([label, value]) => (
        <div key={label} className="contents">
          <dt className="truncate text-muted-foreground">{label}</dt>
          <dd className="text-end font-medium tabular-nums">{value}</dd>
        </div>
      ))}
    </dl>
  );
}

interface FrameHeadProps {
  label: ReactNode;
  count?: ReactNode;
}

const FrameHead = ({ label, count }: FrameHeadProps) => (
  <figcaption className={REPORT_CARD_CLASSES.frameHead}>
    <span className="truncate">{label}</span>
    {count !== undefined && <span className="text-primary-text tabular-nums">{count}</span>}
  </figcaption>
);

interface VisualFrameProps extends FrameHeadProps {
  empty?: boolean;
  emptyLabel?: ReactNode;
  children?: ReactNode;
}

/** A picture with its name and how much it shows. */
export function VisualFrame({ label, count, empty, emptyLabel = 'No data', children }: VisualFrameProps) {
  return (
    <figure className={REPORT_CARD_CLASSES.frame}>
      <FrameHead label={label} count={count} />
      {empty ? (
        <div className={cx(REPORT_CARD_CLASSES.emptyPitch, 'aspect-[16/10] w-full')}>
          <span className="text-3xl opacity-40" aria-hidden>
            ○
          </span>
          {emptyLabel}
        </div>
      ) : (
        children
      )}
    </figure>
  );
}

interface TwinFramesProps {
  left: ReactNode;
  right: ReactNode;
  leftLabel: ReactNode;
  rightLabel: ReactNode;
  leftCount?: number;
  rightCount?: number;
}

/** Two pictures to compare. */
export function TwinFrames({ left, right, leftLabel, rightLabel, leftCount, rightCount }: TwinFramesProps) {
  return (
    <div className="grid gap-3 sm:grid-cols-2">
      <VisualFrame label={leftLabel} count={leftCount}>
        {left}
      </VisualFrame>
      <VisualFrame label={rightLabel} count={rightCount}>
        {right}
      </VisualFrame>
    </div>
  );
}

interface CollapsibleDetailsProps {
  summary: ReactNode;
  defaultOpen?: boolean;
  className?: string;
  children: ReactNode;
}

/** What not everybody wants to read: behind one line. */
export function CollapsibleDetails({
  summary,
  defaultOpen = false,
  className,
  children,
}: CollapsibleDetailsProps) {
  return (
    <details open={defaultOpen} className={cx('group/details min-w-0', className)}>
      <summary className="flex min-h-7 cursor-default list-none items-center gap-1.5 rounded-md px-1 font-semibold text-muted-foreground text-xs hover:bg-foreground/7 hover:text-foreground [&::-webkit-details-marker]:hidden">
        <ChevronDown
          className="group-not-open/details:-rotate-90 group-not-open/details:rtl:rotate-90 size-4 shrink-0 text-primary-text transition-transform"
          aria-hidden
        />
        {summary}
      </summary>
      <div className="pt-2">{children}</div>
    </details>
  );
}

/** A card without figures keeps its place and tells what to tag. */
export function EmptyFigures({ title, children }: { title: ReactNode; children?: ReactNode }) {
  return (
    <div
      className={cx(
        REPORT_CARD_CLASSES.inset,
        'grid min-h-24 content-center gap-0.5 text-balance text-center',
      )}
    >
      <p className="font-semibold">{title}</p>
      {children && <div className="text-muted-foreground text-xs">{children}</div>}
    </div>
  );
}

const THIRDS = [
  { third: 'def', en: 'Def', ar: 'دفاع', color: '#6B7280' },
  { third: 'mid', en: 'Mid', ar: 'وسط', color: BRAND.primaryDeep },
  { third: 'att', en: 'Att', ar: 'هجوم', color: BRAND.primary },
] as const;

interface ThirdsShareBarProps {
  def: number;
  mid: number;
  att: number;
  lang?: Language;
}

/** How a count is spread over the thirds of the pitch, which keep their order in Arabic. */
export function ThirdsShareBar({ lang = 'en', ...counts }: ThirdsShareBarProps) {
  const total = Math.max(1, counts.def + counts.mid + counts.att);
  return (
    <div dir="ltr">
      <div className="flex h-3 overflow-hidden rounded-full bg-foreground/8">
        {THIRDS.filter(({ third }) => counts[third] > 0).map(({ third, color }) => (
          <span
            key={third}
            className="min-w-1.5"
            style={{ width: `${(counts[third] / total) * 100}%`, background: color }}
          />
        ))}
      </div>
      <div className="mt-1 flex justify-between gap-2 text-2xs text-muted-foreground tabular-nums">
        {THIRDS.map(({ third, color, ...names }) => (
          <span key={third} className="inline-flex items-center gap-1">
            <span className="size-2 rounded-full" style={{ background: color }} />
            {names[lang]} <b className="font-semibold text-foreground">{counts[third]}</b>
            <span>({Math.round((counts[third] / total) * 100)}%)</span>
          </span>
        ))}
      </div>
    </div>
  );
}

/** The brand's name. Its green is too light for a white ground: `text-ink` darkens it there. */
export const BrandLabel = ({ size = 'sm' }: { size?: 'sm' | 'md' }) => (
  <span
    lang="en"
    className={cx(
      'font-extrabold text-ink uppercase',
      size === 'md' ? 'text-[11px] tracking-[0.18em]' : 'text-[8px] tracking-[0.16em]',
    )}
    style={inkStyle(BRAND.primary)}
  >
    {BRAND.name}
  </span>
);

export const GradientBrandLabel = () => (
  <span
    lang="en"
    className="bg-clip-text font-extrabold text-[8px] text-transparent uppercase tracking-[0.22em]"
    style={{ backgroundImage: BRAND.gradientCss }}
  >
    {BRAND.name}
  </span>
);

/** Ends a report: what it was about, and how much it counted. */
export function ReportFooter({ left = BRAND.name, right }: { left?: ReactNode; right?: ReactNode }) {
  return (
    <footer className={REPORT_CARD_CLASSES.footer}>
      <span className="truncate">{left}</span>
      {right && <span className="shrink-0 text-primary-text tabular-nums">{right}</span>}
    </footer>
  );
}

import { type ReactNode, useContext } from 'react';
import { BRAND, BrandLogo } from '../../core/controls/brand';
import { cx } from '../../core/cx';
import { isolated } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { SeenLater } from '../../figures/pictures/SeenLater';
import { KpiTile } from '../../figures/reportBlocks';
import { useNamedMatch } from '../../figures/useNamedMatch';
import { resultSides } from '../../model/matchResult';
import { useMatchPart } from '../../session/MatchContext';
import { useCountedVideoLabel } from '../../session/videos/countedVideo';
import { countedVideoText } from '../../session/videos/videoLabels';
import { PlayerName } from './PlayerName';
import { PlayerOfPages, useIsPrinted } from './printedReport';

interface Individual2ReportHeaderProps {
  /** Names the page. */
  chip?: ReactNode;
  /** "hero" opens a report. */
  variant?: 'page' | 'hero';
  className?: string;
}

/** The brand over every page, so that each can be handed out alone. */
export function Individual2ReportHeader({ chip, variant = 'page', className }: Individual2ReportHeaderProps) {
  const { lang } = useLang();
  const isPrinted = useIsPrinted();
  const video = useCountedVideoLabel();
  const isHero = variant === 'hero';
  return (
    <header
      data-report-brand="1"
      className={cx(
        'flex items-center gap-3 border-b',
        isHero ? 'mb-4 border-[#AEE51A] pb-3' : 'mb-3 border-white/12 pb-2',
        className,
      )}
    >
      <BrandLogo wordmark size={isHero ? 'md' : 'sm'} />
      {isHero && (
        <>
          <span
            lang="en"
            className="@max-2xl:hidden text-2xs text-muted-foreground uppercase tracking-widest"
          >
            {BRAND.tagline.en}
          </span>
          {video && (
            <span className="ms-auto text-muted-foreground text-xs">
              {countedVideoText(video, lang, isolated)}
            </span>
          )}
        </>
      )}
      {isPrinted && <PrintedAbout />}
      <span
        className={cx(
          'shrink-0 text-2xs uppercase',
          !(isHero && video) && 'ms-auto',
          chip && 'rounded-full px-2.5 py-0.5 font-semibold',
          chip && (isHero ? 'bg-[#AEE51A] text-black' : 'bg-white/10'),
          !chip && 'text-muted-foreground',
        )}
      >
        {chip ?? BRAND.name}
      </span>
    </header>
  );
}

/** Whom a page is about, for whoever gets it alone. */
function PrintedAbout() {
  const player = useContext(PlayerOfPages);
  return (
    <span className="min-w-0 text-2xs text-muted-foreground">
      {player && (
        <b className="font-semibold text-foreground">
          <PlayerName player={player} /> ·{' '}
        </b>
      )}
      <TeamsWithResult />
    </span>
  );
}

interface ReportPageProps extends Individual2ReportHeaderProps {
  /** About as high as the page, in pixels. */
  height?: number;
  /** A page with little on it: in the PDF that stands in the middle. */
  isCover?: boolean;
  children: ReactNode;
}

/** A page of a report: made when it comes into sight, and a sheet of its own in the PDF. */
export const ReportPage = ({ height = 600, isCover = false, children, ...header }: ReportPageProps) => (
  <section className="ind2-pdf-page @container break-inside-avoid rounded-lg bg-[#0f1112] p-5 ring-1 ring-white/8">
    <SeenLater height={height}>
      <Individual2ReportHeader {...header} />
      <div className={cx(isCover && 'in-data-captured:pt-48')}>{children}</div>
    </SeenLater>
  </section>
);

export type Tile = readonly [label: string, value: ReactNode, color?: string];

/** The leading figures of a page, in one line. */
export const Tiles = ({ tiles, size = 'md' }: { tiles: readonly Tile[]; size?: 'lead' | 'md' | 'sm' }) => (
  <div className="flex in-data-captured:flex-nowrap flex-wrap gap-x-7 gap-y-2">
    {tiles.map(([label, value, color]) => (
      <KpiTile key={label} label={label} value={<bdi>{value}</bdi>} accent={color} size={size} />
    ))}
  </div>
);

/** Stands in place of a report that has nothing to show. */
export const NothingTagged = ({ children }: { children: ReactNode }) => (
  <p className="rounded-lg border border-dashed p-10 text-center text-muted-foreground">{children}</p>
);

export const PageTitle = ({ children }: { children: ReactNode }) => (
  <h3 className="wrap-anywhere font-semibold text-lg">{children}</h3>
);

export const PartTitle = ({ children }: { children: ReactNode }) => (
  <h4 className="mb-1 font-semibold text-muted-foreground text-xs">{children}</h4>
);

/** Each number beside its team, whatever letters the names have. */
function TeamsWithResult() {
  const pick = usePick();
  const match = useNamedMatch();
  const [home, sign, away] = resultSides(match);
  return (
    <>
      <bdi>{match.homeTeam.name}</bdi>{' '}
      {home ? (
        <b className="font-semibold">
          <bdi>{home}</bdi>
          {sign}
          <bdi>{away}</bdi>
        </b>
      ) : (
        pick('vs', 'ضد')
      )}{' '}
      <bdi>{match.awayTeam.name}</bdi>
    </>
  );
}

/** How the match ended, in which competition and when. */
export function MatchLine() {
  const { competition, date } = useMatchPart('match');
  return (
    <p className="text-muted-foreground text-xs">
      <TeamsWithResult />
      {competition && (
        <>
          {' · '}
          <bdi>{competition}</bdi>
        </>
      )}
      {date && (
        <>
          {' · '}
          <bdi dir="ltr">{date}</bdi>
        </>
      )}
    </p>
  );
}

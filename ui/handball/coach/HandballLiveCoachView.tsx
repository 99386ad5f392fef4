/*
 * Shows the live figures of a handball match to a coach: the score, four tiles, tabs with details
 * and the story of the match. The outer view decides between the screen, the talk card or both,
 * and the inner one lays out the screen. Both draw on the live report of the same match, and the
 * story is built from that report. The small parts for scores, tiles and stories are exported for
 * use elsewhere.
 */
import { Share2, X } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { Segmented } from '../../core/controls/Segmented';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { hbSavesOfFaced, hbScoreLine } from '../../model/handballLive/figures';
import { type ReportedMatch, useLiveReport, useMatchStory, useTeamNames } from '../useLiveReport';
import { Alerts, Clips, Momentum, Scorers } from './coachTabs';
import { shareHbScore } from './shareHbScore';
import { TimeoutCard } from './TimeoutCard';

/**
 * The match, its events and its squads come in with the inherited props. They are passed on
 * together as one object.
 */
interface CoachViewProps extends ReportedMatch {
  /** Without the story of the match. */
  compact?: boolean;
  /**
   * Its presence also shapes the layout. With it the screen fills the height it is given, its
   * content scrolls inside, and a close button appears. Without it the screen grows with its
   * content.
   */
  onClose?: () => void;
  /**
   * Adds the talk card to the screen. Whether the screen shows as well depends on the two props
   * above.
   */
  showTimeout?: boolean;
  onCloseTimeout?: () => void;
}

type CoachTab = 'alerts' | 'momentum' | 'scorers' | 'clips';

/** What a coach reads during the match, a metre away. With the talk card alone, nothing else shows. */
export function HandballLiveCoachView({
  compact = false,
  onClose,
  showTimeout = false,
  onCloseTimeout = () => {},
  ...shown
}: CoachViewProps) {
  // Called before the early return below, since hooks must run in each render.
  const report = useLiveReport(shown);
  // False when no card is wanted, which React renders as nothing.
  const card = showTimeout && <TimeoutCard match={shown.match} report={report} onClose={onCloseTimeout} />;
  // A compact view that cannot be closed leaves the place to the card. With onClose the screen
  // stays, and the card is rendered after it.
  if (compact && showTimeout && !onClose) return card;
  return (
    <>
      <CoachScreen {...shown} compact={compact} onClose={onClose} />
      {card}
    </>
  );
}

/**
 * Leaves out the two props of the card, which the outer view handles itself.
 */
function CoachScreen({ compact, onClose, ...shown }: Omit<CoachViewProps, 'showTimeout' | 'onCloseTimeout'>) {
  const { lang } = useLang();
  const pick = usePick();
  const { match } = shown;
  const report = useLiveReport(shown);
  // Runs in compact mode too, though the story is not shown there, because a hook cannot be
  // skipped.
  const story = useMatchStory(shown, report);
  const { homeName, awayName } = useTeamNames(match);
  const [tab, setTab] = useState<CoachTab>('alerts');
  // The tiles below describe the home team alone. The away team appears in the header, with its
  // goals in the match and in the first half.
  const { home, away, h1Score } = report;
  // Serves both as the options of the switch and as the list of views. The elements are created
  // for each tab, but just the chosen one is mounted, so whatever state a tab keeps for itself is
  // lost when another is opened.
  const tabs: { value: CoachTab; label: string; view: ReactNode }[] = [
    { value: 'alerts', label: pick('Alerts', 'التنبيهات'), view: <Alerts {...shown} report={report} /> },
    { value: 'momentum', label: pick('Momentum', 'الزخم'), view: <Momentum report={report} /> },
    { value: 'scorers', label: pick('Scorers', 'الهدافون'), view: <Scorers match={match} report={report} /> },
    { value: 'clips', label: pick('Clips', 'المقاطع'), view: <Clips {...shown} /> },
  ];
  // The breakpoints that start with @ measure this container and not the window, so the screen
  // adapts to a narrow panel as well. From 1100 pixels on the tabs and the story stand side by
  // side, unless the view is compact. When it can be closed, each of these columns then scrolls by
  // itself; below that width they scroll together under the sticky tabs.
  return (
    <div className={cx('@container flex min-h-0 flex-col', compact ? 'gap-2' : 'gap-3', onClose && 'h-full')}>
      <header className="flex items-center gap-x-2 @max-[560px]:flex-wrap">
        <div className="min-w-0 flex-1 @max-[560px]:contents">
          <h2 className="font-medium text-muted-foreground text-xs @max-[560px]:flex-1">
            {pick('Coach live screen', 'شاشة المدرب المباشرة')}
          </h2>
          <div className="flex items-baseline gap-x-3 @max-[560px]:order-last @max-[560px]:w-full @max-[560px]:flex-wrap">
            <p className="flex min-w-0 max-w-full items-baseline gap-3 font-semibold text-xl leading-9 @min-[900px]:text-2xl">
              <bdi className="min-w-0 truncate">{homeName}</bdi>
              <Versus home={home.goals} away={away.goals} className="font-bold text-[2rem]" />
              <bdi className="min-w-0 truncate">{awayName}</bdi>
            </p>
            <small className="whitespace-nowrap font-medium text-base text-muted-foreground">
              <span className="@max-[560px]:hidden">· </span>H1{' '}
              <Versus home={h1Score.home} away={h1Score.away} />
            </small>
          </div>
        </div>
        <Button icon={<Share2 />} onClick={() => shareHbScore(hbScoreLine({ report, homeName, awayName }))}>
          {pick('Share score', 'مشاركة النتيجة')}
        </Button>
        {onClose && <IconButton size="lg" icon={<X />} label={pick('Close', 'إغلاق')} onClick={onClose} />}
      </header>
      <div className="grid grid-cols-2 gap-2 @min-[700px]:grid-cols-4">
        <HbKpiTile label={pick('Attack %', 'الهجوم %')} value={`${home.attackEff}%`} />
        <HbKpiTile
          label={pick('GK %', 'الحارس %')}
          value={`${home.gkPct}%`}
          note={hbSavesOfFaced(home)[lang]}
        />
        <HbKpiTile
          label={pick('Shots', 'التسديدات')}
          value={`${home.goals}/${home.shots}`}
          sub={`${home.shotPct}%`}
        />
        <HbKpiTile
          label={pick('Lost / steals', 'فقدان / سرقة')}
          // Each number under its word: the figures of a tile run from left to right.
          value={pick(`${home.turnovers} / ${home.steals}`, `${home.steals} / ${home.turnovers}`)}
        />
      </div>
      <div
        className={cx(
          'grid gap-5',
          !compact && '@min-[1100px]:grid-cols-[minmax(0,1.7fr)_minmax(0,1fr)]',
          onClose && 'min-h-0 flex-1 scroll-pt-11 overflow-y-auto @min-[1100px]:overflow-hidden',
        )}
      >
        <div className={cx('flex min-w-0 flex-col gap-2', onClose && '@min-[1100px]:min-h-0')}>
          <Segmented
            label={pick('Coach live screen', 'شاشة المدرب المباشرة')}
            value={tab}
            onChange={setTab}
            options={tabs}
            className="sticky top-0 z-10 [&>button]:h-9.5 [&>button]:text-[0.9375rem]"
          />
          <div className={cx('min-h-0 flex-1', onClose && '@min-[1100px]:overflow-y-auto')}>
            {tabs.find(({ value }) => value === tab)?.view}
          </div>
        </div>
        {!compact && (
          <section lang={lang} className={cx('min-w-0', onClose && '@min-[1100px]:overflow-y-auto')}>
            <Story {...story} />
          </section>
        )}
      </div>
    </div>
  );
}

/**
 * The text of a paragraph is its key, so no two paragraphs of a story may be the same. Long names
 * may break anywhere, so that they do not widen the column.
 */
export const Story = ({ title, paragraphs }: { title: string; paragraphs: readonly string[] }) => (
  <>
    <h3 className="wrap-anywhere font-semibold">{title}</h3>
    {paragraphs.map((text) => (
      <p
        key={text}
        className="wrap-anywhere mt-2 text-foreground/86 text-sm leading-5.25 @min-[1500px]:text-base @min-[1500px]:leading-6.25"
      >
        {text}
      </p>
    ))}
  </>
);

/** Each figure stands beside its team, home first in the direction of reading. */
export const Versus = ({
  home,
  away,
  sign = ':',
  className,
}: {
  home: number;
  away: number;
  /**
   * Spaces in the sign are kept, because the whitespace is preformatted. Each number is isolated
   * in its own bdi, so the order of the two follows the direction of the text around them.
   */
  sign?: string;
  className?: string;
}) => (
  <span className={cx('whitespace-pre tabular-nums', className)}>
    <bdi>{home}</bdi>
    {sign}
    <bdi>{away}</bdi>
  </span>
);

/**
 * The texts arrive finished, with their units and in the language of the reader. The tile does not
 * calculate or translate.
 */
interface HbKpiTileProps {
  label: string;
  /**
   * Runs from left to right in Arabic too, so "12/20" keeps its goals in front. A caller whose
   * label names two things has to swap the numbers itself.
   */
  value: string;
  /** A second figure. */
  sub?: string;
  /** Words that tell what the value is. */
  note?: string;
}

/**
 * The label spans both columns, and the value shares the row below with the second figure or the
 * note. Either is left out when it is missing or empty.
 */
export const HbKpiTile = ({ label, value, sub, note }: HbKpiTileProps) => (
  <div className="grid grid-cols-[auto_1fr] content-start items-baseline gap-x-2 rounded-lg bg-card px-3 pt-2 pb-1.5 ring-border not-dark:ring-1">
    <span className="col-span-2 text-muted-foreground text-xs uppercase">{label}</span>
    <bdi dir="ltr" className="font-bold text-[1.75rem] tabular-nums leading-9">
      {value}
    </bdi>
    {sub && (
      <small className="text-[0.9375rem] text-muted-foreground tabular-nums">
        <bdi dir="ltr">{sub}</bdi>
      </small>
    )}
    {note && <small className="self-center text-muted-foreground text-xs">{note}</small>}
  </div>
);

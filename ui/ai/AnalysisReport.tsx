import type { ReactNode } from 'react';
import { cx } from '../core/cx';
import { useLang, usePick } from '../core/texts/lang';
import { ReportSection } from '../figures/reportBlocks';
import type { AnalysisResult, MissingInfo, PhaseShare } from '../model/aiFacts/analysisResult';
import { AnalysisNotices } from './AnalysisNotices';
import { CriticalDecisions } from './CriticalDecisions';
import { InsightCards } from './InsightCards';
import { weakestPhase } from './narrative/wording';
import { PlayerProfile, PlayerRatings } from './PlayerSections';
import { Bullets, Written, WrittenIn } from './Written';

interface AnalysisReportProps {
  result: AnalysisResult;
  /** The model is still at it: grey lines hold its places. */
  isWriting: boolean;
  onPlay: (eventId: string) => void;
  onWriteAgain: () => void;
}

/** Summary and recommendations have the page; numbers, ratings and tables step back. */
export function AnalysisReport({ result, isWriting, onPlay, onWriteAgain }: AnalysisReportProps) {
  const pick = usePick();
  const { facts, narrative } = result;
  const weakest = weakestPhase(facts.phases);
  const hasMoreOnPlayers = !!facts.playerFocus || facts.criticalDecisions.length > 0;
  const written = (text: string | undefined, lines: number, className?: string): ReactNode =>
    isWriting ? <Waiting lines={lines} /> : <Written className={className}>{text ?? ''}</Written>;
  return (
    <WrittenIn value={facts.lang}>
      <div
        className="grid grid-cols-1 items-start gap-3 lg:grid-cols-12 lg:items-stretch"
        aria-busy={isWriting}
      >
        <AnalysisNotices result={result} onWriteAgain={onWriteAgain} />
        <ReportSection
          title={pick('Executive summary', 'الملخص التنفيذي')}
          className="order-1 col-span-full min-[1200px]:col-span-7"
        >
          <Figures result={result} />
          {written(narrative?.executiveSummary, 4, 'text-[1.0625rem] leading-[1.6875rem]')}
        </ReportSection>
        <ReportSection
          title={pick('Recommendations', 'التوصيات')}
          className="order-4 col-span-full border-primary border-s-3 min-[1200px]:order-1 min-[1200px]:col-span-5"
        >
          {isWriting ? (
            <Waiting lines={6} />
          ) : (
            <Bullets
              items={narrative?.recommendations ?? []}
              className="grid gap-3 text-[0.9375rem] leading-[1.375rem] marker:text-primary"
            />
          )}
        </ReportSection>
        <ReportSection
          title={pick('Play phases', 'مراحل اللعب')}
          verdict={weakest && <WeakestPhase phase={weakest} />}
          className="order-2 col-span-full min-[1024px]:col-span-6 min-[1200px]:col-span-7"
        >
          {!isWriting && (
            <Written className="mb-3 text-foreground/86">{narrative?.phaseNarrative ?? ''}</Written>
          )}
          <PhaseRows phases={facts.phases} />
        </ReportSection>
        <ReportSection
          title={pick('Position insights', 'رؤى المراكز')}
          className="order-3 col-span-full min-[1024px]:col-span-6 min-[1200px]:col-span-5"
        >
          {written(narrative?.positionInsights, 3, 'text-foreground/86')}
        </ReportSection>
        {!isWriting && narrative && narrative.insights.length > 0 && (
          <InsightCards
            insights={narrative.insights}
            clips={facts.videoClips}
            onPlay={onPlay}
            className="order-5 col-span-full"
          />
        )}
        {!isWriting && narrative?.missingInfo && (
          <MissingInfoCard missing={narrative.missingInfo} warnings={facts.warnings} />
        )}
        <PlayerRatings
          players={facts.players}
          className={cx('order-6 col-span-full', hasMoreOnPlayers && 'min-[1200px]:col-span-7')}
        />
        {hasMoreOnPlayers && (
          <div className="order-6 col-span-full grid content-start gap-3 min-[1200px]:col-span-5">
            {facts.playerFocus && <PlayerProfile focus={facts.playerFocus} />}
            {facts.criticalDecisions.length > 0 && <CriticalDecisions decisions={facts.criticalDecisions} />}
          </div>
        )}
      </div>
    </WrittenIn>
  );
}

const LINE_WIDTHS = ['96%', '88%', '92%', '61%', '84%', '47%'];

const Waiting = ({ lines }: { lines: number }) => (
  <div className="grid animate-pulse gap-3 py-1.5" aria-hidden>
    {LINE_WIDTHS.slice(0, lines).map((width) => (
      <span key={width} className="h-2.5 rounded-full bg-surface-3" style={{ width }} />
    ))}
  </div>
);

/** The headline numbers in one line. */
function Figures({ result: { facts } }: { result: AnalysisResult }) {
  const { lang } = useLang();
  return (
    <dl className="mb-3 flex flex-wrap items-baseline gap-x-6 gap-y-0.5 border-b pb-2 text-muted-foreground text-xs">
      {facts.kpis.map(({ key, label, value }) => (
        <div key={key} className="flex flex-row-reverse items-baseline gap-1.5">
          <dt>{label[lang]}</dt>
          <dd
            className={cx('font-bold text-foreground tabular-nums', /\d/.test(value) ? 'text-lg' : 'text-sm')}
          >
            <bdi>{value}</bdi>
          </dd>
        </div>
      ))}
    </dl>
  );
}

function WeakestPhase({ phase }: { phase: PhaseShare }) {
  const pick = usePick();
  const { lang } = useLang();
  const { label, positive, negative } = phase;
  return (
    <span className="text-foreground">
      {pick('Weakest phase', 'أضعف مرحلة')}: <bdi>{label[lang]}</bdi> ·{' '}
      {pick(
        `${negative} of ${positive + negative} signals are negative`,
        `الإشارات السلبية ${negative} من ${positive + negative}`,
      )}
    </span>
  );
}

function PhaseRows({ phases }: { phases: readonly PhaseShare[] }) {
  const pick = usePick();
  const { lang } = useLang();
  const isJudged = phases.some(({ positive, negative }) => positive + negative > 0);
  return (
    <ul className="grid gap-1.5 text-xs">
      {phases.map(({ buttonId, phase, label, meaning, count, sharePct, positive, negative }) => (
        <li
          key={buttonId ?? phase}
          title={meaning?.[lang]}
          className="grid grid-cols-[minmax(0,9rem)_minmax(2rem,1fr)_4.5rem_auto] items-center gap-2.5"
        >
          <bdi className="truncate">{label[lang]}</bdi>
          <span className="h-1.5 overflow-hidden rounded-full bg-surface-3">
            <span className="block h-full bg-muted-foreground" style={{ width: `${sharePct}%` }} />
          </span>
          <span className="text-end text-muted-foreground tabular-nums">
            {count} · {sharePct}%
          </span>
          {isJudged && (
            <bdi
              dir="ltr"
              className="w-16 text-end tabular-nums"
              title={pick('Positive and negative signals', 'الإشارات الإيجابية والسلبية')}
            >
              {positive + negative > 0 && (
                <>
                  <span className="text-success">+{positive}</span>{' '}
                  <span className="text-danger-text">−{negative}</span>
                </>
              )}
            </bdi>
          )}
        </li>
      ))}
    </ul>
  );
}

function MissingInfoCard({ missing, warnings }: { missing: MissingInfo; warnings: readonly string[] }) {
  const pick = usePick();
  const boxes = [
    [pick('Missing tags', 'تاجات ناقصة'), missing.missingTags],
    [pick('Missing context', 'سياق ناقص'), missing.missingContext],
    [pick('Needed clips', 'مقاطع مطلوبة'), missing.neededClips],
    [pick('Open questions', 'أسئلة مفتوحة'), missing.openQuestions],
  ] as const;
  return (
    <ReportSection title={pick('Missing Info', 'معلومات ناقصة')} className="order-5 col-span-full">
      <Written className="text-foreground/86">{missing.sampleSizeNote}</Written>
      {warnings.map((warning) => (
        <Written key={warning} className="text-warning">
          {warning}
        </Written>
      ))}
      <div className="mt-2 grid grid-cols-2 gap-4 min-[1200px]:grid-cols-4">
        {boxes.map(([title, items]) => (
          <div key={title} className="min-w-0">
            <h4 className="mb-0.5 text-muted-foreground text-xs">{title}</h4>
            <Bullets items={items.filter(Boolean)} className="text-foreground/86" />
          </div>
        ))}
      </div>
    </ReportSection>
  );
}

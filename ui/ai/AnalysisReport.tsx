/*
 * Lays out one analysis as a page of cards. Facts, which rules worked out, are drawn at once,
 * while the narrative of the model is held back by grey lines or left out as long as isWriting is
 * set. AnalysisReport hands the language of the analysis down through WrittenIn, from which
 * Written and Bullets take theirs; headings and labels follow the interface instead. Cards that
 * would be empty must not be rendered at all, because Pair sets its columns by the children it
 * finds.
 */
import type { ReactNode } from 'react';
import { cx } from '../core/cx';
import { useLang, usePick } from '../core/texts/lang';
import { ReportSection } from '../figures/reportBlocks';
import type { AnalysisResult, MissingInfo, PhaseShare } from '../model/aiFacts/analysisResult';
import { AnalysisNotices } from './AnalysisNotices';
import { CriticalDecisions } from './CriticalDecisions';
import { InsightCards } from './InsightCards';
import { PlayerProfile, PlayerRatings } from './PlayerSections';
import { Bullets, Written, WrittenIn } from './Written';

interface AnalysisReportProps {
  result: AnalysisResult;
  /** The model is still at it: grey lines hold its places. */
  isWriting: boolean;
  onPlay: (eventId: string) => void;
  onWriteAgain: () => void;
}

/** Summary and recommendations come first; numbers, ratings and tables step back. What has nothing to say is left out. */
export function AnalysisReport({ result, isWriting, onPlay, onWriteAgain }: AnalysisReportProps) {
  const pick = usePick();
  // narrative may be null, as when rules alone wrote the analysis, so each use of it below is
  // guarded. facts is there in either case.
  const { facts, narrative } = result;
  const { phases, players, playerFocus, criticalDecisions } = facts;
  const missing = narrative?.missingInfo;
  // Notes are strings and the rest are lists, and both have a length, so one test serves for all
  // fields. Warnings can open the card too, but only beside a missingInfo from the narrative.
  const hasMissing = !!missing && Object.values(missing).some((told) => told.length > 0);
  return (
    <WrittenIn value={facts.lang}>
      <div className="grid gap-3" aria-busy={isWriting}>
        <AnalysisNotices result={result} onWriteAgain={onWriteAgain} />
        <Pair>
          <Summary result={result} isWriting={isWriting} />
          {(isWriting || !!narrative?.recommendations.length) && (
            <ReportSection title={pick('Recommendations', 'التوصيات')} className="border-primary border-s-3">
              {isWriting ? (
                <Waiting lines={6} />
              ) : (
                <Bullets
                  items={narrative?.recommendations ?? []}
                  className="grid gap-3 text-[0.9375rem] leading-[1.375rem] marker:text-primary"
                />
              )}
            </ReportSection>
          )}
        </Pair>
        <Pair>
          {phases.length > 0 && (
            <ReportSection title={pick('Play phases', 'مراحل اللعب')}>
              {!isWriting && narrative?.phaseNarrative && (
                <Written className="mb-3 text-foreground/86">{narrative.phaseNarrative}</Written>
              )}
              <PhaseRows phases={phases} />
            </ReportSection>
          )}
          {(isWriting || narrative?.positionInsights) && (
            <ReportSection title={pick('Position insights', 'رؤى المراكز')}>
              {isWriting ? (
                <Waiting lines={3} />
              ) : (
                <Written className="text-foreground/86">{narrative?.positionInsights ?? ''}</Written>
              )}
            </ReportSection>
          )}
        </Pair>
        {!isWriting && !!narrative?.insights.length && (
          <InsightCards insights={narrative.insights} clips={facts.videoClips} onPlay={onPlay} />
        )}
        {!isWriting && missing && (hasMissing || facts.warnings.length > 0) && (
          <MissingInfoCard missing={missing} warnings={facts.warnings} />
        )}
        <Pair>
          {players.length > 0 && <PlayerRatings players={players} />}
          {(playerFocus || criticalDecisions.length > 0) && (
            <div className="grid content-start gap-3">
              {playerFocus && <PlayerProfile focus={playerFocus} />}
              {criticalDecisions.length > 0 && <CriticalDecisions decisions={criticalDecisions} />}
            </div>
          )}
        </Pair>
      </div>
    </WrittenIn>
  );
}

/** Two cards side by side, the first a little wider; one alone has the whole width. */
const Pair = ({ children }: { children: ReactNode }) => (
  <div className="grid gap-3 empty:hidden lg:has-[>:nth-child(2)]:grid-cols-[7fr_5fr]">{children}</div>
);

/** What rules found stands first, and at once; a model adds what it means. */
function Summary({ result, isWriting }: Pick<AnalysisReportProps, 'result' | 'isWriting'>) {
  const pick = usePick();
  const { facts, narrative } = result;
  const { lang } = useLang();
  // The summary by rules exists in both languages and is read in that of the interface, so it
  // changes at once when the reader switches.
  const found = facts.rulesSummary[lang];
  // The narrative may merely repeat the summary by rules. It is compared below in facts.lang, its
  // own language: with an Arabic analysis in an English interface, found is English, yet a
  // repeated Arabic summary is still recognized and not shown again.
  const written = narrative?.executiveSummary;
  // Null instead of an empty card keeps Pair right: without a summary the recommendations are its
  // only child and get the whole width, and without both it is empty and hidden by its CSS.
  if (!isWriting && !found && !written) return null;
  return (
    <ReportSection title={pick('Executive summary', 'الملخص التنفيذي')}>
      {facts.kpis.length > 0 && <Figures result={result} />}
      {found && <p className="text-pretty text-[1.0625rem] leading-[1.6875rem]">{found}</p>}
      {isWriting && <Waiting lines={3} />}
      {!isWriting && written && written !== facts.rulesSummary[facts.lang] && (
        <Written className="mt-2 text-[0.9375rem] leading-[1.5rem]">{written}</Written>
      )}
    </ReportSection>
  );
}

/**
 * The widths also serve as React keys, so they must differ from one another. Six is the most that
 * Waiting can draw; a larger number of lines would be cut to that by slice.
 */
const LINE_WIDTHS = ['96%', '88%', '92%', '61%', '84%', '47%'];

/**
 * Hidden from screen readers, which learn of the waiting from aria-busy on the report.
 */
const Waiting = ({ lines }: { lines: number }) => (
  <div className="grid animate-pulse gap-3 py-1.5" aria-hidden>
    {LINE_WIDTHS.slice(0, lines).map((width) => (
      <span key={width} className="h-2.5 rounded-full bg-surface-3" style={{ width }} />
    ))}
  </div>
);

/** The headline numbers in one line. */
function Figures({ result: { facts } }: { result: AnalysisResult }) {
  // Each dt stands before its dd in the markup, as a list of terms wants it, and flex-row-reverse
  // shows the number ahead of its label. A value with a digit, such as 54%, gets the large type;
  // one of words alone gets the small.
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

function PhaseRows({ phases }: { phases: readonly PhaseShare[] }) {
  const pick = usePick();
  const { lang } = useLang();
  // Decided once for all rows, because each row is a grid of its own. If one phase has 3 positive
  // and 1 negative and another has none, the first shows +3 −1 and the second an empty cell of the
  // same width, so the bars stay aligned. Without any signals the column is gone from every row.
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

/**
 * Titles follow the interface, while the notes and warnings go through Written and so are set in
 * the language of the analysis. Warnings are keyed by their text, which must therefore not repeat.
 */
function MissingInfoCard({ missing, warnings }: { missing: MissingInfo; warnings: readonly string[] }) {
  const pick = usePick();
  // Models may send empty strings, so a list counts only if one of its items has text. ['',
  // 'minute'] gives a box with one bullet, since the blank is filtered again when drawn; ['', '']
  // gives no box.
  const boxes = (
    [
      [pick('Missing tags', 'تاجات ناقصة'), missing.missingTags],
      [pick('Missing context', 'سياق ناقص'), missing.missingContext],
      [pick('Needed clips', 'مقاطع مطلوبة'), missing.neededClips],
      [pick('Open questions', 'أسئلة مفتوحة'), missing.openQuestions],
    ] as const
  ).filter(([, items]) => items.some(Boolean));
  return (
    <ReportSection title={pick('Missing Info', 'معلومات ناقصة')}>
      {missing.sampleSizeNote && <Written className="text-foreground/86">{missing.sampleSizeNote}</Written>}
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

/*
 * Condenses one team's match into tiles of key figures, written notes and a short ranking. The
 * metrics are computed once from the team's events, and both the tiles and the notes are made from
 * them, so the two cannot disagree. Each tile also carries the events counted for it, which go to
 * the ClipFigure around its value. The ranking takes another path: it comes from the rated board
 * that is handed in.
 */
import { useMemo } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { NumberedName } from '../../figures/NumberedName';
import { RatingChip } from '../../figures/RatingChip';
import { KpiTile, ReportSection } from '../../figures/reportBlocks';
import { percentText } from '../../model/format';
import type { RatedBoard } from '../../model/ratings/playerRating';
import {
  computeExecutiveSummary,
  executiveSummaryInsights,
  type InsightNote,
} from '../../model/stats/executiveSummary';
import { splitByHalf } from '../../model/stats/halves';
import { formatCountSuccessRate } from '../../model/stats/outcomes';
import { useMatchPart } from '../../session/MatchContext';
import type { ReportedTeam } from './reportedTeam';

interface ExecutiveSummarySectionProps {
  team: ReportedTeam;
  board: RatedBoard;
  /** Of the whole match: they tell where a half begins. */
  allEvents: readonly MatchEvent[];
}

/**
 * Typed by the kinds of a note, so a new kind does not compile until it has a colour here.
 */
const NOTE_COLORS: Record<InsightNote['kind'], string> = {
  pos: 'bg-success',
  neg: 'bg-danger-text',
  info: 'bg-muted-foreground',
};
/**
 * The heading above the list has the 3 written into its text in both languages, so they must be
 * changed together.
 */
const TOP_PLAYERS = 3;

/** A team's match in one look: key figures, what to notice, and its best players. */
export function ExecutiveSummarySection({ team, board, allEvents }: ExecutiveSummarySectionProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const { name, events, players, attackRight } = team;
  // Computed together because the notes need the finished summary. The team's name is among the
  // dependencies since it is passed on to the notes, and a new array of events starts the work
  // again even if its content is the same.
  const { metrics, notes } = useMemo(() => {
    const summary = computeExecutiveSummary(events, attackRight, sport);
    return {
      metrics: summary,
      notes: executiveSummaryInsights(name, summary, splitByHalf(events, allEvents), attackRight),
    };
  }, [name, events, attackRight, allEvents, sport]);
  // Relies on the order in which the board returns the players. `slice` takes a copy, so the
  // board's own list stays whole; a smaller squad gives a shorter list, and an empty one shows a
  // dash.
  const top = board.ranked(players).slice(0, TOP_PLAYERS);
  const { shots, forward, forwardOk, recoveries, recOpp, recOppPct, pressHeight, counted } = metrics;
  // Missing figures are treated case by case. Without a value for the box its tile is dropped,
  // while a zero there is still shown. No forward passes give a dash instead of 0/0. Recoveries
  // without a percentage show the bare count; otherwise 6 of 12 reads 6/12 (50%). The label is
  // also the React key, so no two tiles may share one in either language.
  const tiles: readonly (readonly [label: string, value: string | number, events: MatchEvent[]])[] = [
    [pick('Shots', 'تسديدات'), formatCountSuccessRate(shots.total, shots.success, shots.rate), counted.shots],
    [pick('On target', 'على المرمى'), metrics.onTarget, counted.onTarget],
    ...(metrics.inBox === null
      ? []
      : [[pick('In box', 'داخل المنطقة'), metrics.inBox, counted.inBox] as const]),
    [pick('Forward pass', 'تمرير أمامي'), forward === 0 ? '—' : `${forwardOk}/${forward}`, counted.forward],
    [
      pick('Rec. opp half', 'استعادة نصف الخصم'),
      recOppPct === null ? recoveries : `${recOpp}/${recoveries} (${recOppPct}%)`,
      counted.recoveries,
    ],
    [pick('Press line', 'خط الضغط'), percentText(pressHeight), counted.pressure],
  ];
  // The section is a container, so the columns follow its own width and not that of the window.
  // The figures are set left to right, or a value like 3/8 could be turned round within Arabic
  // text. Notes have their English text as key in both languages, so changing the language keeps
  // the rows, but two notes must not have the same English wording.
  return (
    <ReportSection title={pick('Executive Summary', 'الملخص التنفيذي')} className="@container">
      <div className="grid grid-cols-2 gap-x-3 gap-y-2 @sm:grid-cols-3">
        {tiles.map(([label, value, own]) => (
          <KpiTile
            key={label}
            size="sm"
            label={label}
            value={
              <ClipFigure events={own} name={label}>
                <bdi dir="ltr">{value}</bdi>
              </ClipFigure>
            }
          />
        ))}
      </div>
      <div className="mt-3 grid gap-x-8 gap-y-3 @2xl:grid-cols-2">
        <div>
          <h4 className="mb-1.5 font-semibold text-muted-foreground text-xs">
            {pick('Tactical notes', 'ملاحظات تكتيكية')}
          </h4>
          <ul className="grid gap-1.5">
            {notes.map(({ kind, text }) => (
              <li key={text.en} className="grid grid-cols-[0.5rem_minmax(0,1fr)] items-baseline gap-2">
                <span className={cx('size-2 rounded-full', NOTE_COLORS[kind])} />
                <span className="wrap-anywhere">{text[lang]}</span>
              </li>
            ))}
          </ul>
        </div>
        <div>
          <h4 className="mb-1.5 font-semibold text-muted-foreground text-xs">
            {pick('Top 3 players (rating)', 'أفضل 3 لاعبين (تقييم)')}
          </h4>
          {top.length === 0 && '—'}
          <ol>
            {top.map(({ player, events: own, overall }, index) => (
              <li
                key={player.id}
                className="grid min-h-9 grid-cols-[0.75rem_minmax(0,1fr)_auto] items-center gap-2 leading-4"
              >
                <span className="text-muted-foreground">{index + 1}</span>
                <span className="min-w-0">
                  <NumberedName player={player} />
                  <span className="ms-6.5 block truncate text-2xs text-muted-foreground">
                    <bdi>{player.position || '—'}</bdi>
                    {' · '}
                    <ClipFigure events={own} name={<bdi>{player.name}</bdi>}>
                      {pick(`${own.length} ev`, `${own.length} حدث`)}
                    </ClipFigure>
                  </span>
                </span>
                <RatingChip score={overall} />
              </li>
            ))}
          </ol>
        </div>
      </div>
    </ReportSection>
  );
}

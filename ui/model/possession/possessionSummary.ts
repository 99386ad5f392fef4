/*
 * Sums up who had the ball in a match, and for how long. Events of one team become windows in time
 * order, each with a side, either from phase markers or from single players' actions; both routes
 * meet in one summary, which adds up the seconds and pairs each loss with the window after it. The
 * two teams are summed up separately, so their percentages are shares of their own tagged time and
 * need not add up to 100. For a split between the teams, the two summaries are combined
 * afterwards.
 */
import type { MatchEvent, Sport, TeamSide } from '../../core/data/records';
import { toTenth } from '../format';
import { normalizeSport } from '../matchSport';
import { allowedTypesOfButtons, type TypedButton } from './individualSides';
import { sumOf, typicalSeconds } from './numbers';
import type { PressHeight } from './phaseSides';
import {
  type IndividualOptions,
  individualPossessionWindows,
  type PossessionWindow,
  phaseMarkerWindows,
} from './possessionWindows';

/** A time without the ball that ended with winning it. */
export interface RegainSample {
  teamId: TeamSide;
  lostAt: number;
  regainedAt: number;
  durationSec: number;
  /**
   * Taken from the window without the ball; null where that window has no height.
   */
  pressHeight: PressHeight | null;
  outType: string;
  inType: string;
}

interface PressTime {
  windows: number;
  durationSec: number;
}

/** What a match's windows say of one team. Seconds and percentages have one decimal; null is "nothing to tell it by". */
export interface PossessionSummary {
  teamId: TeamSide;
  possessionSec: number;
  outSec: number;
  possessionPct: number | null;
  outPct: number | null;
  possessionWindows: number;
  outWindows: number;
  pressByHeight: Record<PressHeight, PressTime>;
  regains: number;
  avgRegainSec: number | null;
  medianRegainSec: number | null;
  /** Time without the ball for each time it was won. */
  secPerRegain: number | null;
  regainSamples: RegainSample[];
  segments: PossessionWindow[];
}

export interface MatchPossession {
  sport: Sport;
  home: PossessionSummary;
  away: PossessionSummary;
}

/**
 * A ball that comes back later than this is no regain, though its time still counts as time
 * without the ball.
 */
const LONGEST_REGAIN_SECONDS = 180;

const secondsOf = (windows: readonly PossessionWindow[]) => sumOf(windows, ({ start, end }) => end - start);

/**
 * Looks at neighbouring pairs, so the windows must be in time order. A spell without the ball that
 * is last gives no sample.
 */
function regainsIn(windows: readonly PossessionWindow[]): RegainSample[] {
  const samples: RegainSample[] = [];
  windows.forEach((out, index) => {
    const next = windows[index + 1];
    if (out.side !== 'out' || next?.side !== 'possession') return;
    // Counted from the start of the spell, so untagged time before the next window is included:
    // out 17-30 and possession from 37 make 20 seconds, not 13.
    const gap = Math.max(0, next.start - out.start);
    if (gap > LONGEST_REGAIN_SECONDS) return;
    samples.push({
      teamId: out.teamId,
      lostAt: out.start,
      regainedAt: next.start,
      durationSec: toTenth(gap),
      pressHeight: out.height,
      outType: out.phaseType,
      inType: next.phaseType,
    });
  });
  return samples;
}

function summaryOf(teamId: TeamSide, segments: PossessionWindow[]): PossessionSummary {
  const possession = segments.filter(({ side }) => side === 'possession');
  const out = segments.filter(({ side }) => side === 'out');
  const possessionSec = secondsOf(possession);
  const outSec = secondsOf(out);
  // The whole is the tagged time of this team, not the length of the match. It uses the unrounded
  // seconds: 60 with the ball and 34 without give 63.8 and 36.2.
  const share = (seconds: number) => {
    const whole = possessionSec + outSec;
    return whole > 0 ? toTenth((seconds / whole) * 100) : null;
  };
  const pressAt = (height: PressHeight): PressTime => {
    const windows = out.filter((window) => window.height === height);
    return { windows: windows.length, durationSec: toTenth(secondsOf(windows)) };
  };
  const regainSamples = regainsIn(segments);
  const regains = regainSamples.length;
  // Average and median cover the regains alone, while secPerRegain spreads all time without the
  // ball over them. With spells of 30 and 4 seconds and one regain after the first, the average is
  // 30 and secPerRegain 34.
  const regainSec = typicalSeconds(regainSamples.map(({ durationSec }) => durationSec));
  return {
    teamId,
    possessionSec: toTenth(possessionSec),
    outSec: toTenth(outSec),
    possessionPct: share(possessionSec),
    outPct: share(outSec),
    possessionWindows: possession.length,
    outWindows: out.length,
    pressByHeight: { high: pressAt('high'), mid: pressAt('mid'), low: pressAt('low') },
    regains,
    avgRegainSec: regainSec.average,
    medianRegainSec: regainSec.median,
    secPerRegain: regains > 0 ? toTenth(outSec / regains) : null,
    regainSamples,
    segments,
  };
}

/** A team has the ball where its own tags say so, and where the other's say that it was without; each second counts once. */
function secondsOnBall(team: PossessionSummary, other: PossessionSummary): number {
  // A new array, so sorting leaves the segments of both summaries as they are. The loop below
  // needs the order by start.
  const windows = [
    ...team.segments.filter(({ side }) => side === 'possession'),
    ...other.segments.filter(({ side }) => side === 'out'),
  ].sort((a, b) => a.start - b.start);
  let seconds = 0;
  let countedUntil = 0;
  for (const { start, end } of windows) {
    // Adds just the part beyond what is already counted: 10-40 and then 30-60 give 30 + 20. A
    // window inside an earlier one adds 0, and the larger end is kept so that the next one is
    // measured correctly.
    seconds += Math.max(0, end - Math.max(start, countedUntil));
    countedUntil = Math.max(countedUntil, end);
  }
  return seconds;
}

/** How the teams shared their time on the ball, in percent with one decimal. Null where only one side ever had it. */
export function possessionShares({
  home,
  away,
}: Pick<MatchPossession, TeamSide>): Record<TeamSide, number> | null {
  // If home has the ball 10-40 and 70-100 and is without it 40-70 and 100-104, while away's one
  // tag is possession 40-60, home gets 60 seconds and away 34.
  const [homeSec, awaySec] = [secondsOnBall(home, away), secondsOnBall(away, home)];
  if (homeSec === 0 || awaySec === 0) return null;
  const share = toTenth((homeSec / (homeSec + awaySec)) * 100);
  // Taking the remainder makes the two add up to 100, which rounding each by itself would not
  // ensure. The second rounding removes what binary subtraction leaves behind.
  return { home: share, away: toTenth(100 - share) };
}

/** From the phases that were tagged. */
export const possessionFromPhaseMarkers = (
  events: readonly MatchEvent[],
  teamId: TeamSide,
  matchEndSec?: number,
): PossessionSummary => summaryOf(teamId, phaseMarkerWindows(events, teamId, matchEndSec));

/** From what single players did. */
export const possessionFromIndividualEvents = (
  events: readonly MatchEvent[],
  teamId: TeamSide,
  options?: IndividualOptions,
): PossessionSummary => summaryOf(teamId, individualPossessionWindows(events, teamId, options));

interface MatchInput {
  sport: unknown;
  events?: readonly MatchEvent[];
  matchEndSec?: number;
}

export function matchPossessionFromPhases({ sport, events = [], matchEndSec }: MatchInput): MatchPossession {
  // The match end closes a last marker that has no clip of its own.
  const of = (teamId: TeamSide) => possessionFromPhaseMarkers(events, teamId, matchEndSec);
  return { sport: normalizeSport(sport), home: of('home'), away: of('away') };
}

export function matchPossessionFromIndividual({
  sport,
  buttons,
  events = [],
  matchEndSec,
}: MatchInput & { buttons?: readonly TypedButton[] }): MatchPossession {
  // Worked out once, so both teams are measured by the same types. Without an enabled button that
  // has a type this is null, which limits nothing.
  const allowedTypes = allowedTypesOfButtons(buttons);
  const of = (teamId: TeamSide) =>
    possessionFromIndividualEvents(events, teamId, { allowedTypes, matchEndSec });
  return { sport: normalizeSport(sport), home: of('home'), away: of('away') };
}

import type { MatchEvent, Sport, TeamSide } from '../../core/data/records';
import { DEFENSIVE_TYPES, PRESSURE_TYPES, typesOf, without } from '../data/eventTypeSets';
import { isPassType } from '../eventTypes';
import { toHundredth, toTenth } from '../format';
import { normalizeSport } from '../matchSport';
import { inOrderOfTime } from '../stats/eventDurations';
import { percentOrNull } from '../stats/outcomes';
import { countThirds, type PitchThird, type ThirdCounts } from '../stats/thirds';
import { isInOpponentHalf } from '../stats/zones';
import { type AllowedTypes, allowedTypesOfButtons, isAllowed, type TypedButton } from './individualSides';
import { sumOf, typicalSeconds } from './numbers';
import type { PressHeight } from './phaseSides';
import { individualPossessionWindows } from './possessionWindows';
import { heightAt } from './pressHeights';
import { inPressWindow, type PressWindow, pressWindowsFromPhaseMarkers } from './pressWindows';
import { eventTeamSide } from './teamEvents';

/** Clearances and loose balls challenge nobody who passes. */
export const PPDA_DEFENSIVE_ACTION_TYPES: ReadonlySet<string> = new Set([
  ...PRESSURE_TYPES,
  ...without(DEFENSIVE_TYPES, ['clearance', 'fifty-fifty']),
]);

export const PPDA_RECOVERY_TYPES: ReadonlySet<string> = new Set(typesOf('recovery'));

interface PressTotals {
  windows: number;
  durationSec: number;
  defActions: number;
  oppPasses: number;
  recoveries: number;
}

export interface PpdaHeightStats extends PressTotals {
  ppda: number | null;
}

/** How long a team took to win the ball, and where it did. */
export interface RecoveryStats {
  count: number;
  durations: number[];
  avgSec: number | null;
  medianSec: number | null;
  thirds: ThirdCounts;
  thirdPct: Record<PitchThird, number | null>;
  oppHalf: number;
  /** Of all recoveries, also those without a place. */
  oppHalfPct: number | null;
}

export interface PpdaStats {
  sport: Sport;
  teamId: TeamSide;
  /** Passes that the opponent could play for each defensive action: the lower, the stronger the press. */
  ppda: number | null;
  totals: PressTotals;
  byHeight: Record<PressHeight, PpdaHeightStats>;
  recovery: RecoveryStats;
  windows: PressWindow[];
  /** The events behind the figures. */
  actions: PressActions;
}

interface PpdaInput {
  sport: unknown;
  events: readonly MatchEvent[];
  teamId: TeamSide;
  attackRight: boolean;
  /** Limits what counts to the types that these buttons make. */
  buttons?: readonly TypedButton[];
  /** For boards of single players: without press markers everything counts. */
  individualFallback?: boolean;
}

/** An event that counts for PPDA, at the height of its press. */
interface PressAction {
  event: MatchEvent;
  height: PressHeight;
}

interface PressActions {
  windows: PressWindow[];
  defActions: PressAction[];
  oppPasses: PressAction[];
  recoveries: PressAction[];
  /** Inside a window or not. */
  allRecoveries: MatchEvent[];
}

const LONGEST_REACH_SECONDS = 45;
const LONGEST_RECOVERY_SECONDS = 90;

/** Where no marker tells when a team pressed, it is taken to whenever it had not the ball. */
function individualPressWindows(
  { events, teamId, attackRight }: PpdaInput,
  allowedTypes: AllowedTypes,
): PressWindow[] {
  return individualPossessionWindows(events, teamId, { allowedTypes, attackRight })
    .filter(({ side }) => side === 'out')
    .map(({ height, start, end, phaseType }) => ({ height: height ?? 'mid', teamId, start, end, phaseType }));
}

/** An event in two windows stands there twice. */
function actionsInWindows(events: readonly MatchEvent[], windows: readonly PressWindow[]): PressAction[] {
  const inOrder = inOrderOfTime(events);
  return windows.flatMap((window) => {
    const actions: PressAction[] = [];
    for (let at = firstFrom(window.start - 1, inOrder); at < inOrder.length; at += 1) {
      const event = inOrder[at]!;
      if (event.timestamp >= window.end) break;
      if (inPressWindow(event.timestamp, window)) actions.push({ event, height: window.height });
    }
    return actions;
  });
}

/** Where in the order of time the events from a second on begin. */
function firstFrom(seconds: number, inOrder: readonly MatchEvent[]): number {
  let from = 0;
  let to = inOrder.length;
  while (from < to) {
    const middle = (from + to) >> 1;
    if (inOrder[middle]!.timestamp < seconds) from = middle + 1;
    else to = middle;
  }
  return from;
}

function pressActions(input: PpdaInput): PressActions {
  const { events, teamId, attackRight, individualFallback = false } = input;
  const allowedTypes = allowedTypesOfButtons(input.buttons);
  const opponent = teamId === 'home' ? 'away' : 'home';
  const poolOf = (team: TeamSide, counts: (type: string) => boolean) =>
    events.filter(
      (event) => counts(event.type) && eventTeamSide(event) === team && isAllowed(event.type, allowedTypes),
    );
  const defence = poolOf(teamId, (type) => PPDA_DEFENSIVE_ACTION_TYPES.has(type));
  const passes = poolOf(opponent, isPassType);
  const allRecoveries = poolOf(teamId, (type) => PPDA_RECOVERY_TYPES.has(type));

  const marked = pressWindowsFromPhaseMarkers(events, teamId, normalizeSport(input.sport));
  // A team's own actions open and close its individual windows, so that most of them would fall outside.
  const countsAll = individualFallback && marked.length === 0;
  const counted = (pool: MatchEvent[]): PressAction[] =>
    countsAll
      ? pool.map((event) => ({ event, height: event.x == null ? 'mid' : heightAt(event.x, attackRight) }))
      : actionsInWindows(pool, marked);
  return {
    windows: countsAll ? individualPressWindows(input, allowedTypes) : marked,
    defActions: counted(defence),
    oppPasses: counted(passes),
    recoveries: counted(allRecoveries),
    allRecoveries,
  };
}

/** The press that a recovery ended: the one around it, else the latest that began shortly before. */
const pressBefore = (seconds: number, windows: readonly PressWindow[]): PressWindow | undefined =>
  windows.find((window) => inPressWindow(seconds, window)) ??
  windows.findLast(({ start }) => start <= seconds && seconds - start <= LONGEST_REACH_SECONDS);

function recoveryStats(
  recoveries: readonly MatchEvent[],
  windows: readonly PressWindow[],
  attackRight: boolean,
): RecoveryStats {
  const durations = recoveries.flatMap(({ timestamp }) => {
    const press = pressBefore(timestamp, windows);
    const seconds = press && Math.max(0, timestamp - press.start);
    return seconds !== undefined && seconds <= LONGEST_RECOVERY_SECONDS ? [seconds] : [];
  });
  const { average, median } = typicalSeconds(durations);
  const thirds = countThirds(recoveries, attackRight);
  const shareOf = (third: PitchThird) => percentOrNull(thirds[third], thirds.total);
  const oppHalf = recoveries.filter((event) => isInOpponentHalf(event, attackRight)).length;
  return {
    count: recoveries.length,
    durations,
    avgSec: average,
    medianSec: median,
    thirds,
    thirdPct: { def: shareOf('def'), mid: shareOf('mid'), att: shareOf('att') },
    oppHalf,
    oppHalfPct: percentOrNull(oppHalf, recoveries.length),
  };
}

function totalsOf(actions: Omit<PressActions, 'allRecoveries'>): PpdaHeightStats {
  const defActions = actions.defActions.length;
  const oppPasses = actions.oppPasses.length;
  return {
    windows: actions.windows.length,
    durationSec: toTenth(sumOf(actions.windows, ({ start, end }) => end - start)),
    defActions,
    oppPasses,
    recoveries: actions.recoveries.length,
    ppda: defActions > 0 ? toHundredth(oppPasses / defActions) : null,
  };
}

/** How hard a team presses. */
export function computePpda(input: PpdaInput): PpdaStats {
  const actions = pressActions(input);
  const { ppda, ...totals } = totalsOf(actions);
  const statsAt = (height: PressHeight) => {
    const ofHeight = <Item extends { height: PressHeight }>(items: Item[]) =>
      items.filter((item) => item.height === height);
    return totalsOf({
      windows: ofHeight(actions.windows),
      defActions: ofHeight(actions.defActions),
      oppPasses: ofHeight(actions.oppPasses),
      recoveries: ofHeight(actions.recoveries),
    });
  };
  return {
    sport: normalizeSport(input.sport),
    teamId: input.teamId,
    ppda,
    totals,
    byHeight: { high: statsAt('high'), mid: statsAt('mid'), low: statsAt('low') },
    recovery: recoveryStats(actions.allRecoveries, actions.windows, input.attackRight),
    windows: actions.windows,
    actions,
  };
}

/*
 * Chooses between the sheet of a whole team and the dossier of one keeper, and computes the
 * metrics that either of them shows. The mode decides which component runs, and each has its own
 * hooks, so a change of mode mounts the other one afresh. Both merge what useKeptMatch returns
 * with the events they were given.
 */
import { useMemo } from 'react';
import type { MatchEvent, Player } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import {
  computeGoalkeeperMetrics,
  goalkeeperMetricsByKeeper,
  hasGoalkeeperContext,
} from '../../model/stats/goalkeeping';
import { useKeptMatch } from '../useKeptMatch';
import { GoalkeeperDossier } from './GoalkeeperDossier';
import { keeperLabel } from './keeperLabel';
import { MatchGoalkeepingSheet } from './MatchGoalkeepingSheet';

interface TeamGoalkeeping {
  mode: 'team';
  teamLabel: string;
  teamEvents: readonly MatchEvent[];
  players: readonly Player[];
}

interface PlayerGoalkeeping {
  /**
   * May be left out: whatever is not 'team' is treated as the report of one player.
   */
  mode?: 'player';
  player?: Player;
  playerEvents: readonly MatchEvent[];
}

/** Of a team, or of one keeper. Nothing where nobody kept a goal. */
export const GoalkeeperReport = (report: TeamGoalkeeping | PlayerGoalkeeping) =>
  report.mode === 'team' ? <OfTeam {...report} /> : <OfPlayer {...report} />;

function OfTeam({ teamLabel, teamEvents, players }: TeamGoalkeeping) {
  const kept = useKeptMatch();
  const { team, byPlayer } = useMemo(
    () => goalkeeperMetricsByKeeper({ ...kept, teamEvents, players }),
    [kept, teamEvents, players],
  );
  // Hidden only when both are empty; a team without data of its own is still shown if byPlayer has
  // an entry.
  if (!team.hasData && byPlayer.length === 0) return null;
  return <MatchGoalkeepingSheet teamLabel={teamLabel} teamMetrics={team} byPlayer={byPlayer} />;
}

function OfPlayer({ player, playerEvents }: PlayerGoalkeeping) {
  const pick = usePick();
  const kept = useKeptMatch();
  const keeperId = player?.id;
  const metrics = useMemo(
    () => computeGoalkeeperMetrics({ ...kept, events: playerEvents, keeperId }),
    [kept, playerEvents, keeperId],
  );
  // The metrics above are computed even without a player, with keeperId undefined, because the
  // hooks must run before any return.
  if (!player) return null;
  if (metrics.hasData) return <GoalkeeperDossier player={player} metrics={metrics} />;
  // Reached only without data. A player with no link to goalkeeping gets nothing, while one who
  // has it gets a line saying that no tags are logged yet.
  if (!hasGoalkeeperContext(player, playerEvents)) return null;
  const name = keeperLabel(player);
  return (
    <p className="rounded-lg border border-dashed p-4 text-center text-muted-foreground">
      {pick(`No goalkeeper tags logged yet for ${name}.`, `لا توجد أحداث حراسة مسجّلة لـ ${name} بعد.`)}
    </p>
  );
}

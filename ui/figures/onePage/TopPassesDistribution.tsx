/*
 * Draws the pass network of one player at the size of the one-page maps. `ReportPicture` calls
 * `draw` with the scale it needs, and the picture comes back as its source.
 */
import { useCallback } from 'react';
import type { MatchEvent, Player } from '../../core/data/records';
import type { PictureOptions } from '../../model/images/canvas';
import { ONE_PAGE_MAP_SIZE } from '../../model/images/onePagePitch';
import { renderPlayerPassNetwork } from '../../model/images/playerPassNetwork';
import { ReportPicture } from '../pictures/ReportPicture';

interface TopPassesDistributionProps {
  player: Player;
  /** Those that reached the shown team-mates. */
  passes: readonly MatchEvent[];
  allPlayers: readonly Player[];
  attackRight?: boolean;
  sport?: string | null;
  /** What the picture shows. */
  label: string;
}

/** A player with those whom most of his passes reached. */
export function TopPassesDistribution({
  player,
  passes,
  allPlayers,
  attackRight,
  sport,
  label,
}: TopPassesDistributionProps) {
  // Depends on `player.id`, not on `player`, so a new object for the same player causes no new
  // drawing. The arrays count by identity: callers should keep them stable.
  const draw = useCallback(
    (scale: PictureOptions) => {
      const [width, height] = ONE_PAGE_MAP_SIZE;
      const options = { width, height, attackRight, sport, reportLight: true, ...scale };
      return renderPlayerPassNetwork(player.id, passes, allPlayers, options);
    },
    [player.id, passes, allPlayers, attackRight, sport],
  );
  return <ReportPicture size={ONE_PAGE_MAP_SIZE} draw={draw} label={label} />;
}

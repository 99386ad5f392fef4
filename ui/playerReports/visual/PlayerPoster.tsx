/*
 * Two views of one player: a heat map of his events, and a section that sets this map beside his
 * pass network. PlayerPoster hands the heat map the player's events, but the network may get a
 * wider list, which falls back to the same events when the caller gives none.
 */
import { ImageIcon } from 'lucide-react';
import type { MatchEvent, Player } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { PlayerPassNetwork } from '../../figures/PlayerPassNetworkCard';
import { HeatPicture } from '../../figures/pictures/HeatPicture';
import { ReportSection, TwinFrames } from '../../figures/reportBlocks';
import { playerLabel } from '../../model/playerLabel';
import { isLocated } from '../../model/stats/zones';

interface PlayerHeatImageProps {
  events: readonly MatchEvent[];
  /**
   * PlayerPoster sets this for every team but 'away', so a player with any other teamId is drawn
   * attacking to the right.
   */
  attackRight: boolean;
}

/** Where a player was most. */
export function PlayerHeatImage(props: PlayerHeatImageProps) {
  const pick = usePick();
  return <HeatPicture {...props} size={[560, 360]} label={pick('Heat map', 'الخريطة الحرارية')} empty="—" />;
}

interface PlayerPosterProps {
  player: Player;
  /**
   * The number beside the heat map counts just those with a location: of 40 events with 35 located
   * it shows 35.
   */
  events: readonly MatchEvent[];
  /** Those among which his passes are looked for. */
  networkEvents?: readonly MatchEvent[];
}

/** A player in two pictures: where he was, and with whom he played. */
export function PlayerPoster({ player, events, networkEvents = events }: PlayerPosterProps) {
  const pick = usePick();
  return (
    <ReportSection
      icon={<ImageIcon />}
      title={pick('Player Poster', 'ملصق اللاعب')}
      extra={<bdi>{playerLabel(player)}</bdi>}
    >
      <TwinFrames
        leftLabel={pick('Heat', 'حراري')}
        leftCount={events.filter(isLocated).length}
        left={<PlayerHeatImage events={events} attackRight={player.teamId !== 'away'} />}
        rightLabel={pick('Network', 'شبكة')}
        right={<PlayerPassNetwork playerId={player.id} events={networkEvents} />}
      />
    </ReportSection>
  );
}

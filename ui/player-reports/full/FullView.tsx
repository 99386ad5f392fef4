/*
 * Stacks three deep sections for one player, each inside its own SeenLater: radar maps, action
 * pages and the pass network. It computes nothing itself and only deals out parts of the report
 * data.
 */
import { PlayerPassNetworkCard } from '../../figures/PlayerPassNetworkCard';
import { SeenLater } from '../../figures/pictures/SeenLater';
import type { PlayerRatings, PlayerReportData } from '../playerReportData';
import { RadarGroupMaps } from '../visual/RadarGroupMaps';
import { VisualActionPages } from '../visual/VisualActionPages';

interface FullViewProps {
  data: PlayerReportData;
  ratings: PlayerRatings;
}

/** What the compact report leaves out. */
export function FullView({ data, ratings }: FullViewProps) {
  // The ranges are not interchangeable: the maps and pages draw events, the pages also get
  // allEvents as their scope, and the pass network gets scopeEvents with the player's id.
  const { player, events, scopeEvents, allEvents, buttons } = data;
  return (
    <>
      <SeenLater height={520}>
        <RadarGroupMaps
          player={player}
          events={events}
          rating={ratings.fair}
          overall={ratings.shown.overall}
        />
      </SeenLater>
      <SeenLater height={560}>
        <VisualActionPages
          player={player}
          events={events}
          allScope={allEvents}
          buttons={buttons}
          maxTypes={8}
        />
      </SeenLater>
      <SeenLater height={560}>
        <PlayerPassNetworkCard playerId={player.id} events={scopeEvents} />
      </SeenLater>
    </>
  );
}

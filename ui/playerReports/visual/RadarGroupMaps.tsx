/*
 * Shows a player's rating as a radar chart beside four small pitch maps of his events. The rating
 * is turned into radar axes together with the events, language and sport, while the events are
 * sorted by type into the groups that the maps draw. Both results are memoized, so they are worked
 * out again only when their inputs change. The exported spots image wraps the general picture for
 * a single player and turns its filter off.
 */
import { Radar } from 'lucide-react';
import { useMemo } from 'react';
import type { MatchEvent, Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { RadarChart, radarValues } from '../../figures/charts/RadarChart';
import { EventSpotsImage } from '../../figures/pictures/EventSpotsImage';
import { RatingChip } from '../../figures/RatingChip';
import { ReportSection } from '../../figures/reportBlocks';
import { isDefensiveActionType, isPassType, isPressureType } from '../../model/eventTypes';
import { shirtNumberOf } from '../../model/playerLabel';
import type { PlayerRating } from '../../model/ratings/playerRating';
import { fairRatingRadarAxes } from '../../model/ratings/radarAxes';
import { ratingColor } from '../../model/ratings/scoreBands';
import { useMatchPart } from '../../session/MatchContext';

interface PlayerSpotsImageProps {
  events: readonly MatchEvent[];
  player: Player;
  /**
   * RadarGroupMaps passes false just for teamId 'away'; any other value counts as attacking to the
   * right.
   */
  attackRight: boolean;
  label: string;
}

/** Where one player did one kind of thing. */
export function PlayerSpotsImage({ player, ...picture }: PlayerSpotsImageProps) {
  // The picture wants a list of players. Memoizing the list of one keeps the same array between
  // renders, where a literal in the markup would be a new one each time.
  const players = useMemo(() => [player], [player]);
  return (
    <EventSpotsImage {...picture} players={players} teamLabel={shirtNumberOf(player, '')} canFilter={false} />
  );
}

interface RadarGroupMapsProps {
  player: Player;
  events: readonly MatchEvent[];
  /**
   * An overall score may be absent: the chip gets it as it is, while the colour of the chart's
   * line is then taken for a score of 0.
   */
  rating: PlayerRating;
}

/** A player's strengths, and where he had the ball, passed, defended and pressed. */
export function RadarGroupMaps({ player, events, rating: { overall, fair } }: RadarGroupMapsProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { sport } = useMatchPart('match');
  // The language is among the inputs, so switching it builds the axes anew.
  const axes = useMemo(() => fairRatingRadarAxes(events, fair, lang, sport), [events, fair, lang, sport]);
  // The groups overlap, as touch holds every event whatever its type. With 5 events of which 3 are
  // passes, touch has 5 and pass has 3.
  const groups = useMemo(() => {
    const ofType = (test: (type: string) => boolean) => events.filter(({ type }) => test(type));
    return {
      touch: events,
      pass: ofType(isPassType),
      defence: ofType(isDefensiveActionType),
      press: ofType(isPressureType),
    };
  }, [events]);
  const title = pick('Performance radar', 'رادار الأداء');
  // The keys must be the same as those of groups: the list of maps below looks up both its events
  // and its label by one group name.
  const names = {
    touch: pick('Touch', 'لمس'),
    pass: pick('Pass', 'تمرير'),
    defence: pick('Defence', 'دفاع'),
    press: pick('Press', 'ضغط'),
  };
  return (
    <ReportSection
      icon={<Radar />}
      title={pick('Radar + group maps', 'رادار + خرائط المجموعات')}
      extra={<RatingChip score={overall} />}
    >
      <div className="grid items-center gap-5 min-[1100px]:grid-cols-[minmax(0,5fr)_minmax(0,7fr)]">
        <div>
          <h4 className="font-semibold text-xs">{title}</h4>
          <RadarChart
            label={title}
            height={280}
            max={10}
            axes={axes.map(({ axis }) => axis)}
            series={[
              {
                key: 'player',
                name: player.name,
                color: ratingColor(overall ?? 0),
                values: radarValues(axes),
              },
            ]}
          />
        </div>
        <div className="grid grid-cols-2 gap-3">
          {(['touch', 'pass', 'defence', 'press'] as const).map((group) => (
            <PlayerSpotsImage
              key={group}
              player={player}
              events={groups[group]}
              attackRight={player.teamId !== 'away'}
              label={names[group]}
            />
          ))}
        </div>
      </div>
    </ReportSection>
  );
}

/*
 * Builds the dossier of one player from the events of the whole board. His own events are filtered
 * out and put in order of time once, and the identity column, the performance column, the event
 * map, the button pages and the closing sequence are drawn from that list. The full board is still
 * passed to `Identity`, because the rating is worked out over everybody. `PlayerOfPages` wraps the
 * pages and tells them whose they are, and the direction of attack follows from his team.
 */
import { useCallback, useMemo } from 'react';
import type { MatchEvent, Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { PlayerPortrait } from '../../figures/onePage/PlayerPortrait';
import { HeatPicture } from '../../figures/pictures/HeatPicture';
import { ReportPicture } from '../../figures/pictures/ReportPicture';
import { usePlayEvent } from '../../figures/playEvent';
import { RatingTile } from '../../figures/RatingTile';
import { REPORT_CARD_CLASSES } from '../../figures/reportCard';
import { useNamedMatch } from '../../figures/useNamedMatch';
import { useRatedBoard } from '../../figures/useRatedBoard';
import { isPassType } from '../../model/eventTypes';
import type { PictureOptions } from '../../model/images/canvas';
import { renderRadar } from '../../model/images/radar';
import { playerLabel } from '../../model/playerLabel';
import { estimateMark } from '../../model/ratings/playerRating';
import { ratingColor, tierLabel } from '../../model/ratings/scoreBands';
import { inOrderOfTime } from '../../model/stats/eventDurations';
import {
  CLASS_COLORS,
  individual2RadarAxes,
  isIndividual2AttackType,
  isIndividual2DefenceType,
  isIndividual2GoalkeeperType,
  SUCCESS_OF_ALL,
  successOfAllText,
} from '../../model/stats/individual2';
import { outcomeStats } from '../../model/stats/outcomes';
import { isShot } from '../../model/stats/shots';
import { isLocated } from '../../model/stats/zones';
import { translatePositionWord } from '../../model/uiLabels';
import { usePlayerRecord } from '../../session/playerRecord';
import { ActionSequence } from './ActionSequence';
import { EventMarkerMap } from './EventMarkerMap';
import { EventPages } from './EventPages';
import { PlayerOfPages } from './printedReport';
import { MatchLine, NothingTagged, PageTitle, PartTitle, ReportPage, Tiles } from './ReportPage';
import { type Individual2ReportProps, useSquads } from './reportRows';

interface Individual2PlayerDossierProps extends Individual2ReportProps {
  player: Player;
}

/**
 * Used for drawing the radar and for the size of its frame; the two must be equal for the picture
 * to fit.
 */
const RADAR_SIZE = 420;
/**
 * Below this the radar's frame shows a text instead of a shape.
 */
const FEWEST_AXES = 3;

/**
 * The counts overlap and are not parts of `total`: a shot with an end point, for instance, is in
 * `shot` and in `withEnd`, and may be in `atk` and `located` as well.
 */
export type PlayerDossierCounts = Record<
  'total' | 'pass' | 'shot' | 'drib' | 'def' | 'gk' | 'foul' | 'atk' | 'located' | 'withEnd',
  number
>;

/**
 * Called separately by `Identity` and `Performance` on the same events, each taking the counts it
 * shows. It is a plain function without hooks, so it can be called anywhere.
 */
function playerDossierCounts(events: readonly MatchEvent[]): PlayerDossierCounts {
  const count = (test: (event: MatchEvent) => boolean) => events.filter(test).length;
  // Adapts a test on the type string to one on the event, so that the helpers for types can be
  // passed by name.
  const ofType = (test: (type: string) => boolean) => count(({ type }) => test(type));
  // The foul pattern is anchored at both ends and matches four types: foul-committed,
  // foul-conceded, hb-foul and hb-offensive-foul. `withEnd` compares with null loosely, which
  // leaves out undefined too but keeps a coordinate of 0, a valid place that a plain truth test
  // would drop. Both coordinates must be there.
  return {
    total: events.length,
    pass: ofType(isPassType),
    shot: count(isShot),
    drib: ofType((type) => type === 'dribble' || type === 'carry' || type === 'hb-breakthrough'),
    def: ofType(isIndividual2DefenceType),
    gk: ofType(isIndividual2GoalkeeperType),
    foul: ofType((type) => /^(foul-(committed|conceded)|hb-(offensive-)?foul)$/.test(type)),
    atk: ofType(isIndividual2AttackType),
    located: count(isLocated),
    withEnd: count(({ endX, endY }) => endX != null && endY != null),
  };
}

/** Everything about one player. */
export function Individual2PlayerDossier({ player, events, buttons }: Individual2PlayerDossierProps) {
  const pick = usePick();
  const players = useSquads();
  // Ordered here once, so the event pages and the sequence at the end receive the events by time.
  // The memo depends on `player.id` and not on the object, so a new object for the same player
  // does not filter again.
  const own = useMemo(
    () => inOrderOfTime(events.filter(({ playerId }) => playerId === player.id)),
    [events, player.id],
  );
  // Anybody not marked 'away' is drawn attacking to the right, so a missing team is treated as
  // home.
  const attackRight = player.teamId !== 'away';
  // Comes after the hooks above, which React must meet on every render. Past this point `own` has
  // at least one event, which the sections below can count on.
  if (own.length === 0) {
    return (
      <NothingTagged>
        {pick('No Individual events for this player.', 'لا أحداث لهذا اللاعب في Individual.')}
      </NothingTagged>
    );
  }
  // Not translated, and put into the title of the event pages in both languages.
  const name = playerLabel(player);
  return (
    <PlayerOfPages value={player}>
      <ReportPage variant="hero" chip={pick('Individual · Player', 'Individual · لاعب')} height={620}>
        <div className="grid @2xl:grid-cols-[13.75rem_minmax(0,1fr)] gap-8">
          <Identity player={player} events={own} boardEvents={events} />
          <Performance events={own} attackRight={attackRight} />
        </div>
      </ReportPage>
      <ReportPage chip={pick('Arrows & markers', 'أسهم وعلامات')} height={840}>
        <EventMarkerMap
          events={own}
          attackRight={attackRight}
          title={pick(
            'Event map · arrows & markers + success/fail',
            'خريطة الأحداث · أسهم وعلامات + نجاح/فشل',
          )}
        />
      </ReportPage>
      <EventPages
        buttons={buttons}
        events={own}
        players={players}
        attackRight={attackRight}
        title={pick(`Player events · Main + sub · ${name}`, `أحداث اللاعب · رئيسي + فرعي · ${name}`)}
      />
      <ActionSequence events={own} />
    </PlayerOfPages>
  );
}

interface IdentityProps {
  player: Player;
  /**
   * Those of this player, already in order of time.
   */
  events: readonly MatchEvent[];
  /** Everybody's of the board. */
  boardEvents: readonly MatchEvent[];
}

/** Who it is and how good he was; how much he did comes after it. */
function Identity({ player, events, boardEvents }: IdentityProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { homeTeam, awayTeam } = useNamedMatch();
  const { total, atk, def, gk, located, withEnd } = playerDossierCounts(events);
  const { photoUrl } = usePlayerRecord(player.id);
  // The board is rated as a whole and his rating is then looked up. With his events alone there
  // would be no other players in the calculation.
  const rating = useRatedBoard(boardEvents).ratingOf(player);
  // `overall` and `minutes` can be null. A missing score takes the colour of 0 for the tier line,
  // while missing minutes hide their part of the line. The test is for null, so 0 minutes would
  // still be shown.
  const { overall, tier, minutes } = rating;
  // Viewers of a shared match have no clips, and enter nothing.
  const isOwnMatch = usePlayEvent() !== undefined;
  // The position falls back to a dash with `||`, so an empty text is covered as well as a missing
  // one. The hint about photo and minutes is left out for viewers, who could not act on it.
  return (
    <div className="min-w-0">
      <PartTitle>{pick('Individual dossier', 'ملف Individual')}</PartTitle>
      <div className="mb-3 flex gap-2">
        <RatingTile score={overall} />
        <PlayerPortrait
          player={player}
          photoUrl={photoUrl}
          className="size-20 rounded-lg bg-white/10 text-[2rem]"
        />
      </div>
      <PageTitle>
        <bdi>{player.name}</bdi>
      </PageTitle>
      <p className="text-muted-foreground text-xs">
        <bdi>{translatePositionWord(player.position || '—', lang)}</bdi> ·{' '}
        <bdi>{(player.teamId === 'away' ? awayTeam : homeTeam).name}</bdi>
      </p>
      <p
        className="mt-3 font-semibold text-[1.375rem] leading-7"
        style={{ color: ratingColor(overall ?? 0) }}
      >
        {tierLabel(tier, lang === 'ar')}
      </p>
      <p className="mb-4 text-muted-foreground text-xs">
        {pick('Tagged actions', 'أحداث مسجّلة')} <b className="font-semibold text-foreground">{total}</b>
        {minutes !== null && (
          <>
            {' · '}
            {pick('Mins', 'دقائق')} <b className="font-semibold text-foreground">{minutes}</b>
            {estimateMark(rating, lang)}
          </>
        )}
      </p>
      {isOwnMatch && (
        <p data-pdf-skip="1" className="-mt-2 mb-4 text-2xs text-muted-foreground">
          {pick(
            'Photo and minutes are entered in the player report of the Scouting tab.',
            'تُدخل الصورة والدقائق في تقرير اللاعب ضمن تبويب «سكوتينج».',
          )}
        </p>
      )}
      <Tiles
        size="sm"
        tiles={[
          [pick('ATK', 'هجوم'), atk, CLASS_COLORS.attack],
          [pick('DEF', 'دفاع'), def, CLASS_COLORS.defence],
          [pick('GK', 'حارس'), gk, CLASS_COLORS.keeping],
          [SUCCESS_OF_ALL[lang], successOfAllText(events), CLASS_COLORS.rate],
        ]}
      />
      <div className="mt-4">
        <MatchLine />
      </div>
      <p className="text-2xs text-muted-foreground">
        {pick(`Located: ${located} · Paths: ${withEnd}`, `موقع: ${located} · مسارات: ${withEnd}`)}
      </p>
    </div>
  );
}

/**
 * Draws the six volume bars, the outcome counts, the radar and the heatmap from the player's
 * events alone; nothing here is compared with other players.
 */
function Performance({ events, attackRight }: { events: readonly MatchEvent[]; attackRight: boolean }) {
  const { lang } = useLang();
  const pick = usePick();
  const { pass, shot, drib, def, gk, foul } = playerDossierCounts(events);
  const { success, fail, neutral } = outcomeStats(events);
  // The longest bar sets the scale for the rest: with 12 passes and 3 shots, passes fill 100% and
  // shots 25%. The 1 keeps the scale above zero when none of the six kinds occurs, which happens
  // if the events are all of other types.
  const max = Math.max(1, pass, shot, drib, def, gk, foul);
  // Axis labels depend on the language, so `lang` is a dependency next to the events.
  const axes = useMemo(() => individual2RadarAxes(events, lang === 'ar'), [events, lang]);
  // Keeps its identity until the axes change, so the picture is not handed a new drawing function
  // at every render. `scale` is spread last and therefore wins over the size, colour and maximum
  // given before it.
  const drawRadar = useCallback(
    (scale: PictureOptions) => renderRadar(axes, { size: RADAR_SIZE, color: '#AEE51A', max: 10, ...scale }),
    [axes],
  );
  // `as const` keeps each row a tuple, so that label, number and colour have their own types when
  // taken apart below. The label is also the React key, so the six must differ from each other in
  // both languages.
  const bars = [
    [pick('Pass', 'تمرير'), pass, '#059669'],
    [pick('Shot', 'تسديد'), shot, '#ca8a04'],
    [pick('Dribble/Carry', 'مراوغة/حمل'), drib, '#d97706'],
    [pick('Defence', 'دفاع'), def, '#7c3aed'],
    [pick('GK', 'حراسة'), gk, '#2563eb'],
    [pick('Fouls', 'أخطاء'), foul, '#b91c1c'],
  ] as const;
  const radarName = pick('Performance radar', 'رادار مؤشرات الأداء');
  // `empty` for the radar is `false` once there are three axes, and the explaining text below
  // that.
  return (
    <div className="min-w-0">
      <PartTitle>{pick('Action volume', 'حجم الأفعال')}</PartTitle>
      <div className="grid gap-1.5">
        {bars.map(([label, value, color]) => (
          <ActionVolumeBar key={label} label={label} value={value} max={max} color={color} />
        ))}
      </div>
      <p className="mt-3 flex flex-wrap gap-2">
        <span className={REPORT_CARD_CLASSES.pillMuted}>
          {pick('Success', 'نجاح')}: {success}
        </span>
        <span className={REPORT_CARD_CLASSES.pillMuted}>
          {pick('Fail', 'فشل')}: {fail}
        </span>
        <span className={REPORT_CARD_CLASSES.pillMuted}>
          {pick('Neutral', 'محايد')}: {neutral}
        </span>
      </p>
      <div className="mt-4 grid @xl:grid-cols-[20rem_minmax(0,1fr)] items-start gap-5">
        <div className="max-w-80">
          <PartTitle>{radarName}</PartTitle>
          <ReportPicture
            size={[RADAR_SIZE, RADAR_SIZE]}
            draw={drawRadar}
            label={radarName}
            empty={axes.length < FEWEST_AXES && pick('Not enough axes for radar', 'بيانات غير كافية للرادار')}
          />
        </div>
        <div className="min-w-0">
          <PartTitle>{pick('Density heatmap', 'خريطة حرارية')}</PartTitle>
          <HeatPicture
            events={events}
            attackRight={attackRight}
            size={[640, 410]}
            label={pick('Density heatmap', 'خريطة حرارية')}
            empty={pick('No location data', 'لا إحداثيات موقع')}
          />
        </div>
      </div>
    </div>
  );
}

interface ActionVolumeBarProps {
  label: string;
  value: number;
  max: number;
  color: string;
}

/**
 * Exported, so it guards against a `max` of 0 itself, though `Performance` never passes less than
 * 1. The width is rounded to whole percent: 5 of 8 gives 62.5 and so 63%, while 1 of 300 gives 0%
 * and no visible bar. The number beside it is exact, and it is what screen readers get, since the
 * bar is hidden from them. `value` must not exceed `max`, or the bar runs past its track.
 */
export const ActionVolumeBar = ({ label, value, max, color }: ActionVolumeBarProps) => (
  <p className="grid grid-cols-[7rem_minmax(0,1fr)_2.5rem] items-center gap-2 text-xs">
    <span className="truncate text-muted-foreground">{label}</span>
    <span className="h-2.5 rounded-full bg-white/8" aria-hidden>
      <span
        className="block h-full rounded-full"
        style={{ width: `${max > 0 ? Math.round((value / max) * 100) : 0}%`, background: color }}
      />
    </span>
    <b className="text-end font-semibold tabular-nums">{value}</b>
  </p>
);

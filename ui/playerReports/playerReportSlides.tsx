/*
 * Puts together the slides about one player for the coach mode: poster, radar with groups, action
 * spots and rating. The first three hand the report data on to components that draw them. The
 * rating slide is built here and adapts to whether the rating brings pillars.
 */
import type { Language, Player } from '../core/data/records';
import { textFor } from '../core/texts/lang';
import type { CoachSlide } from '../figures/CoachModeSlideshow';
import { RatingTile } from '../figures/RatingTile';
import { REPORT_CARD_CLASSES } from '../figures/reportCard';
import { tenthText } from '../model/format';
import { playerLabel } from '../model/playerLabel';
import { roleIn } from '../model/positionGroups';
import type { PlayerRating } from '../model/ratings/playerRating';
import { tierLabel } from '../model/ratings/scoreBands';
import type { PlayerReportData } from './playerReportData';
import { PlayerPoster } from './visual/PlayerPoster';
import { RadarGroupMaps } from './visual/RadarGroupMaps';
import { VisualActionPages } from './visual/VisualActionPages';

/** The player for the team talk. */
export function playerReportSlides(
  data: PlayerReportData,
  rating: PlayerRating,
  lang: Language,
): CoachSlide[] {
  const { player, events, scopeEvents, allEvents, buttons, match } = data;
  // The language comes in as an argument, so the slides can be built in a plain function, where
  // the hook used by components for the same purpose is not allowed.
  const pick = (en: string, ar: string) => textFor(lang, en, ar);
  return [
    {
      id: 'poster',
      title: pick('Poster', 'الملصق'),
      node: <PlayerPoster player={player} events={events} networkEvents={scopeEvents} />,
    },
    {
      id: 'radar',
      title: pick('Radar + groups', 'رادار + مجموعات'),
      node: <RadarGroupMaps player={player} events={events} rating={rating} />,
    },
    {
      id: 'actions',
      title: pick('Action spots', 'نقاط العمل'),
      node: (
        <VisualActionPages
          player={player}
          events={events}
          allEvents={allEvents}
          buttons={buttons}
          maxTypes={6}
        />
      ),
    },
    {
      id: 'rating',
      title: pick('Rating', 'التقييم'),
      node: playerReportRatingSlide(player, rating, lang, match.sport),
    },
  ];
}

/**
 * The overall score and the tier are shown in either case; the role and the partial scores depend
 * on pillars.
 */
function playerReportRatingSlide(
  player: Player,
  { fair, pillars, overall, tier }: PlayerRating,
  lang: Language,
  sport?: string,
) {
  const pick = (en: string, ar: string) => textFor(lang, en, ar);
  // Pillars carry the role in both languages, ready to read. Without them the role comes from the
  // fair verdict and is put into words for the sport.
  const role = pillars ? pillars.role[lang] : roleIn(lang, fair.verdict.role, sport);
  // Four scores with pillars, three from the fair rating without. Each pair is a short name and an
  // object with a score. The name is also the key of its span, so within one set and language the
  // names must differ.
  const scores = pillars
    ? [
        [pick('Tec', 'تقني'), pillars.technical],
        [pick('Tac', 'تكتيكي'), pillars.tactical],
        [pick('Phy', 'بدني'), pillars.physical],
        [pick('Psy', 'نفسي'), pillars.psychological],
      ]
    : [
        [pick('Tech', 'فني'), fair.technical],
        [pick('Tac', 'تكتيكي'), fair.tactical],
        [pick('Ment', 'ذهني'), fair.mental],
      ];
  return (
    <section className={`${REPORT_CARD_CLASSES.card} flex items-center gap-5 p-5`}>
      <RatingTile size="lg" score={overall} />
      <div>
        <p className="text-base text-muted-foreground">
          <bdi>{playerLabel(player)}</bdi>
        </p>
        <p className="font-semibold text-xl">
          {tierLabel(tier, lang === 'ar')} · <bdi>{role}</bdi>
        </p>
        <p className="text-base text-muted-foreground">
          {(scores as [string, { score: number }][]).map(([name, { score }], index) => (
            <span key={name}>
              {index > 0 && ' · '}
              {name} <b className="font-semibold text-foreground tabular-nums">{tenthText(score)}</b>
            </span>
          ))}
        </p>
      </div>
    </section>
  );
}

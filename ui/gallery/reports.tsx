/*
 * Renders the images used by reports side by side, each under a caption, from one demo match.
 * Sport and side are read from the address at load and fix the events, the team and the player
 * that the images are about. The function `pictures` then calls every renderer with those values
 * and returns a map from caption to image source. The page component runs it again when the
 * language changes, and below the images it shows the pass network card with events and without.
 */
import { useMemo } from 'react';
import type { MatchEvent, Sport } from '../core/data/records';
import { useLang } from '../core/texts/lang';
import { PlayerPassNetworkCard } from '../figures/PlayerPassNetworkCard';
import { renderActionMap } from '../model/images/actionMap';
import { renderGoalMouth } from '../model/images/goalMouth';
import { renderHeatmap } from '../model/images/heatmap';
import { renderOnePagerMarkerMap, renderOnePagerPassMap } from '../model/images/onePagerMaps';
import { renderPlayerPassNetwork } from '../model/images/playerPassNetwork';
import { renderPressureLine } from '../model/images/pressureLine';
import { renderRadar } from '../model/images/radar';
import { renderPlayerVsTeamBars } from '../model/images/teamBars';
import { renderTeamPassNetwork } from '../model/images/teamPassNetwork';
import { renderThirdsBars } from '../model/images/thirdsBars';
import { renderZoneGrid } from '../model/images/zoneGrid';
import { eventsInPanelScope } from '../model/panelScope';
import { computeEnduranceIndex, enduranceRadarAxes } from '../model/ratings/endurance';
import { computeFairRating } from '../model/ratings/fairRating';
import { fairRatingRadarAxes } from '../model/ratings/radarAxes';
import { computeScoutingPillars, pillarRadarAxes } from '../model/ratings/scoutingPillars';
import { buildAllReportsDemo } from '../model/samples/allReportsDemo';
import { StaticMatchProvider } from '../session/StaticMatchProvider';
import { LookSwitches, showPage } from './showPage';

/** "?sport=handball" draws the court, "?team=away" the side that attacks left. */
const options = new URLSearchParams(window.location.search);
/**
 * Unknown or missing values fall back to football here, and to the home side below.
 */
const sport: Sport = options.get('sport') === 'handball' ? 'handball' : 'football';
const teamId = options.get('team') === 'away' ? 'away' : 'home';
/**
 * The home side attacks to the right and the away side to the left; renderers that take a
 * direction get it from here.
 */
const attackRight = teamId === 'home';

const demo = buildAllReportsDemo();
/**
 * Only the sport of the match is replaced. Its players and events remain the demo's, whichever
 * sport is drawn.
 */
const match = { ...demo.match, sport };
const players = [...demo.homePlayers, ...demo.awayPlayers];
/**
 * Limited to the scope of one board, so the events of other boards do not enter the pictures.
 */
const events = eventsInPanelScope(demo.events, 'Individual', 'panel-individual-2');

/**
 * Players and events are narrowed by the same side, so that the bars comparing a player with the
 * team cover matching sets.
 */
const team = players.filter((player) => player.teamId === teamId);
const teamEvents = events.filter((event) => event.teamId === teamId);
/**
 * The chosen side must have a player in this position, since the next line reads the id while the
 * module loads.
 */
const subject = team.find(({ position }) => position === 'CAM')!;
/**
 * Filtered from the team's events, so this is a subset of them.
 */
const own = teamEvents.filter(({ playerId }) => playerId === subject.id);
/** The demo match says nothing of the goal mouth. */
const inTheGoal = (event: MatchEvent, index: number): MatchEvent => ({
  ...event,
  subTags: [
    ...(event.subTags ?? []),
    { category: 'Goal-X', value: String((index * 37) % 101) },
    { category: 'Goal-Y', value: String((index * 23) % 101) },
  ],
});
/**
 * Keeps events whose type equals one of the given names, in their original order. That order
 * matters for the goal mouth, where an event's index decides its place.
 */
const ofType = (list: readonly MatchEvent[], ...types: string[]) =>
  list.filter(({ type }) => types.includes(type));

/**
 * Chooses between two texts, so `pictures` can be called for either language without a hook.
 */
type Pick = (en: string, ar: string) => string;

/** Each picture with the place that shows it, in the sizes of the documents. */
function pictures(pick: Pick, isAr: boolean): Record<string, string> {
  // A made-up team name that serves as label for whichever side is shown.
  const teamLabel = pick('Reds', 'الحمر');
  // Shared by the action map, the counted zone grid and the one-pager of shots, which therefore
  // show the same events.
  const shots = ofType(teamEvents, 'shot');
  // Settings common to the pictures in the light report style; an entry spreads them and adds its
  // own size.
  const light = { attackRight, sport, reportLight: true };
  // The three one-pager pictures in report style share this size, which has the proportions 16:9.
  const onPaper = { ...light, width: 560, height: 315 };
  // Computed once here because the radar of the fair rating needs the finished rating as well as
  // the events. A full 90 minutes are assumed for the player.
  const rating = computeFairRating(own, subject.position, sport, { minutesPlayed: 90 });
  // The axis functions of the radars take a language code, while other renderers take the flag or
  // texts already chosen.
  const lang = isAr ? 'ar' : 'en';
  // Captions double as React keys, so each must be unique. For the goal mouth, `inTheGoal` gives
  // every shot a made-up place from 0 to 100 by its index: index 3 gets X = 111 % 101 = 10 and Y =
  // 69 % 101 = 69. The places are thus spread out but the same at each load. For the thirds,
  // spreading `false` adds nothing, so labels are passed only in Arabic and the renderer's own
  // apply otherwise.
  return {
    'Action map, report': renderActionMap(shots, players, {
      ...light,
      portrait: true,
      width: 420,
      height: 580,
      pixelRatio: 2,
      teamLabel,
      halfLabel: pick('1st Half', 'الشوط الأول'),
      drawHalfLabel: true,
    }),
    'Action map, dark': renderActionMap(own, players, {
      attackRight,
      sport,
      dark: true,
      teamLabel,
    }),
    'Action map, soft': renderActionMap(ofType(teamEvents, 'pass'), players, {
      attackRight,
      sport,
      teamLabel,
    }),
    'Zone grid, count': renderZoneGrid(shots, {
      attackRight,
      width: 200,
      height: 290,
      pixelRatio: 2,
      title: pick('Shots / on goal from zones', 'التسديدات من المناطق'),
    }),
    'Zone grid, rate': renderZoneGrid(teamEvents, {
      attackRight,
      mode: 'rate',
      title: pick('% shots accuracy', '% المناطق'),
      teamLabel,
    }),
    'Zone grid, dark': renderZoneGrid(teamEvents, { attackRight, theme: 'dark', title: 'Zones', teamLabel }),
    'Heatmap, report': renderHeatmap(own, { ...light, width: 640, height: 410 }),
    'Heatmap, portrait': renderHeatmap(teamEvents, { attackRight, sport, portrait: true }),
    'Team pass network': renderTeamPassNetwork(teamEvents, players, {
      sport,
      teamId,
      width: 1100,
      height: 640,
    }),
    'Team pass network, dark': renderTeamPassNetwork(teamEvents, players, { sport, teamId, dark: true }),
    'Pressure line': renderPressureLine(ofType(teamEvents, 'pressure'), {
      attackRight,
      sport,
      dark: false,
      width: 720,
      height: 366,
      pixelRatio: 1100 / 720,
      teamLabel,
    }),
    Thirds: renderThirdsBars(teamEvents, {
      attackRight,
      width: 1100,
      height: 140,
      ...(isAr && { labels: { def: 'دفاع', mid: 'وسط', att: 'هجوم' } }),
    }),
    'Goal mouth': renderGoalMouth(ofType(teamEvents, 'shot', 'gk-saved-shot').map(inTheGoal), {
      width: 900,
      height: 400,
      title: pick('Goal mouth', 'خريطة المرمى'),
    }),
    'Player pass network': renderPlayerPassNetwork(subject.id, teamEvents, players, {
      sport,
      reportLight: true,
      width: 560,
      height: 315,
      pixelRatio: 1.5,
    }),
    'Player pass network, portrait': renderPlayerPassNetwork(subject.id, teamEvents, players, {
      sport,
      portrait: true,
    }),
    'One-pager passes': renderOnePagerPassMap({ ...onPaper, events: ofType(own, 'pass') }),
    'One-pager shots': renderOnePagerMarkerMap({ ...onPaper, mode: 'shot', events: shots }),
    'One-pager challenges': renderOnePagerMarkerMap({
      ...onPaper,
      mode: 'challenge',
      events: ofType(own, 'dribble', 'tackle', 'aerial-duel'),
    }),
    'One-pager, all, dark': renderOnePagerMarkerMap({ events: own, mode: 'all', attackRight, sport }),
    'Player against team': renderPlayerVsTeamBars({
      players: team,
      teamEvents,
      focusPlayerId: subject.id,
      isAr,
      width: 281,
      height: 360,
      pixelRatio: 2,
    }),
    'Fair rating': renderRadar(fairRatingRadarAxes(own, rating, lang), {
      size: 560,
      color: 'hsl(142, 76%, 50%)',
    }),
    'Four pillars': renderRadar(pillarRadarAxes(computeScoutingPillars(own, subject.position), lang), {
      color: '#00A859',
    }),
    Endurance: renderRadar(enduranceRadarAxes(computeEnduranceIndex(own), lang), { max: 100 }),
  };
}

function ReportsPage() {
  const { lang } = useLang();
  // Drawing all images is costly, so it is repeated only for a new language; the other inputs are
  // constants of the module. The small function passed in closes over `lang`, which is why that
  // alone is a sufficient dependency.
  const shown = useMemo(() => pictures((en, ar) => (lang === 'ar' ? ar : en), lang === 'ar'), [lang]);
  // An empty image source is shown as a dash instead of a broken image. `data-picture` repeats the
  // caption, so a single figure can be selected in the page by name. The second network card gets
  // an empty list in order to show how it looks without events.
  return (
    <main className="space-y-6 p-4">
      <LookSwitches />
      <section className="flex flex-wrap items-start gap-4">
        {Object.entries(shown).map(([name, picture]) => (
          <figure key={name} data-picture={name}>
            <figcaption className="mb-1 text-sm">{name}</figcaption>
            {picture ? (
              <img src={picture} alt={name} className="max-h-[480px] max-w-[640px] border border-border" />
            ) : (
              '—'
            )}
          </figure>
        ))}
      </section>
      <StaticMatchProvider match={match} events={events} players={players}>
        <div className="grid max-w-5xl gap-4 lg:grid-cols-2">
          <PlayerPassNetworkCard playerId={subject.id} events={teamEvents} />
          <PlayerPassNetworkCard playerId={subject.id} events={[]} />
        </div>
      </StaticMatchProvider>
    </main>
  );
}

// Runs after all module constants above are set, as the component reads them while rendering.
showPage(<ReportsPage />);

/*
 * Builds the sheet of one player: a heading with his portrait, six pitch panels, then tables and a
 * comparison with his side. The action data is taken from the caller or computed once, and both
 * the maps and the tables read it, so the passes drawn and the passes listed rest on the same
 * targets. His own events fill the maps, those of his side serve the bar chart, and those of the
 * match serve to tell the halves apart. When he has no events beyond half markers, a single line
 * replaces all maps and tables.
 */
import { useMemo } from 'react';
import { BRAND } from '../../core/controls/brand';
import type { Match, MatchEvent, Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { isPassType } from '../../model/eventTypes';
import { ONE_PAGER_COLORS } from '../../model/images/onePagerMaps';
import { PASS_NETWORK_COLORS } from '../../model/images/playerPassNetwork';
import { shirtNumberOf } from '../../model/playerLabel';
import { CHALLENGE_KINDS, onePagerEventSets } from '../../model/stats/challenges';
import { withoutHalfMarkers } from '../../model/stats/halfMarkers';
import { splitByHalf } from '../../model/stats/halves';
import { type PlayerActionData, playerActionData, topPasses } from '../../model/stats/playerActions';
import { hasUnjudgedShots } from '../../model/stats/shots';
import { isLocated } from '../../model/stats/zones';
import { translatePositionWord } from '../../model/uiLabels';
import { storedPlayerPhoto } from '../../session/playerRecord';
import { PaperBrand, PaperSheet } from '../Paper';
import type { PlotLegendEntry } from '../pictures/PlotLegend';
import { useKeptMatch } from '../useKeptMatch';
import { useNamedMatch } from '../useNamedMatch';
import { OnePagePitchPanel } from './OnePagePitchPanel';
import { OnePageStatsTable, PassesToTable, PlayerVsTeamBarChart } from './onePageTables';
import { ActionsPitchCanvas, PassesPitchCanvas } from './PitchCanvas';
import { PlayerPortrait } from './PlayerPortrait';
import { TopPassesDistribution } from './TopPassesDistribution';

interface IndividualPlayerOnePageProps {
  player: Player;
  playerEvents: readonly MatchEvent[];
  /** Of his side, to compare him with. */
  teamEvents: readonly MatchEvent[];
  /** Bring the markers that tell where a half begins. */
  allEvents: readonly MatchEvent[];
  /**
   * Must hold his teammates, as the chart takes them from this list by teamId; the passes are also
   * resolved against it.
   */
  allPlayers: readonly Player[];
  attackRight?: boolean;
  sport?: Match['sport'];
  /** The stored photo if left out; the empty text shows none. */
  photoUrl?: string;
  /** Which of several sheets this is. */
  pageLabel?: string;
  /** If its caller counted already. */
  actionData?: PlayerActionData;
}

const dot = (color: string, label: string): PlotLegendEntry => ({ color, label, shape: 'dot' });
const cross = (color: string, label: string): PlotLegendEntry => ({ color, label, shape: 'cross' });
/**
 * How many events of a list have a place and so can appear on a pitch.
 */
const locatedIn = (events: readonly MatchEvent[]) => events.filter(isLocated).length;

/** A player's match on one sheet, as it is also printed: where he acted, then in figures. */
export function IndividualPlayerOnePage({
  player,
  playerEvents,
  teamEvents,
  allEvents,
  allPlayers,
  attackRight = true,
  sport,
  photoUrl,
  pageLabel,
  actionData: counted,
}: IndividualPlayerOnePageProps) {
  const pick = usePick();
  const { lang } = useLang();
  const { homeTeam, awayTeam, competition, date } = useNamedMatch();
  // With ?? the empty text is kept and no stored photo is looked up; || would bring the stored one
  // back.
  const photo = useMemo(() => photoUrl ?? storedPlayerPhoto(player.id), [photoUrl, player.id]);
  const kept = useKeptMatch();
  // Figures handed in win and nothing is counted. They must then belong to the same player, events
  // and direction as the other props, because this is not checked.
  const data = useMemo(
    () =>
      counted ??
      playerActionData({ ...kept, allPlayers, playerId: player.id, events: playerEvents, attackRight }),
    [counted, kept, player.id, playerEvents, allPlayers, attackRight],
  );
  // The player himself is among them, since his own teamId matches; the chart finds him by
  // focusPlayerId.
  const teammates = useMemo(
    () => allPlayers.filter(({ teamId }) => teamId === player.teamId),
    [allPlayers, player.teamId],
  );
  // A missing or empty position passes through untranslated and is dropped by the filter below.
  const position = player.position && translatePositionWord(player.position, lang);
  // The parts also serve as React keys in the heading, so they should differ from one another.
  // Without a position and a page label only the names of the teams remain, with no stray
  // separator.
  const about = [
    position,
    pick(`${homeTeam.name} vs ${awayTeam.name}`, `${homeTeam.name} ضد ${awayTeam.name}`),
    pageLabel,
  ].filter(Boolean);

  // Half markers don't count as actions: a player whose list holds only those gets the line for an
  // empty sheet. Maps is mounted only in the other case, so its event sets aren't worked out for
  // nothing. The two tables marked order-1 move behind the others below 1200 pixels.
  return (
    <PaperSheet
      mark={{ 'data-brellik-player-report': '1' }}
      start={
        <span className="flex items-center gap-2.5">
          <PlayerPortrait player={player} photoUrl={photo} className="size-12 text-lg" />
          <span className="grid min-w-0">
            <span className="truncate font-semibold text-base">
              <span className="text-[#5b8210]">
                <bdi>{shirtNumberOf(player)}</bdi>.
              </span>{' '}
              <bdi>{player.name}</bdi>
            </span>
            <span className="text-2xs text-muted-foreground">
              {about.map((part, index) => (
                <span key={part}>
                  {index > 0 && ' · '}
                  <bdi>{part}</bdi>
                </span>
              ))}
            </span>
          </span>
        </span>
      }
      title={pick('PLAYER ACTIONS DATA', 'بيانات أفعال اللاعب')}
      about={[competition, date].filter((part) => part !== '')}
      end={<PaperBrand caption={BRAND.tagline.en.toUpperCase()} />}
    >
      {withoutHalfMarkers(playerEvents).length === 0 ? (
        <p className="grid min-h-40 place-items-center rounded-md bg-foreground/[0.045] text-muted-foreground">
          {pick('No events logged', 'لا أحداث مسجّلة')}
        </p>
      ) : (
        <>
          <Maps
            player={player}
            playerEvents={playerEvents}
            allEvents={allEvents}
            allPlayers={allPlayers}
            attackRight={attackRight}
            sport={sport}
            data={data}
          />
          <div className="grid grid-cols-2 items-start gap-x-5 gap-y-4 max-sm:grid-cols-1 min-[1200px]:grid-cols-[minmax(0,1.2fr)_minmax(0,0.7fr)_minmax(0,1.2fr)] min-[1200px]:grid-rows-[auto_1fr]">
            <div className="min-w-0 min-[1200px]:row-span-2">
              <OnePageStatsTable title={pick('Passes Actions', 'إجراءات التمرير')} rows={data.passes} />
            </div>
            <div className="min-w-0 max-[1200px]:order-1">
              <PassesToTable targets={data.passTargets} />
            </div>
            <OnePageStatsTable title={pick('Actions', 'الأفعال')} rows={data.actions} />
            <div className="min-w-0 max-[1200px]:order-1 min-[1200px]:col-span-2">
              <PlayerVsTeamBarChart players={teammates} events={teamEvents} focusPlayerId={player.id} />
            </div>
          </div>
        </>
      )}
    </PaperSheet>
  );
}

/**
 * Taken from the props of the sheet so that the types can't drift apart. Here data is required, as
 * the sheet has settled by then whether it was handed in or computed.
 */
type MapsProps = Pick<
  IndividualPlayerOnePageProps,
  'player' | 'playerEvents' | 'allEvents' | 'allPlayers' | 'attackRight' | 'sport'
> & { data: PlayerActionData };

/**
 * The six pitch panels. Each pairs a title, counts and a legend with a canvas drawn from the same
 * list of events.
 */
function Maps({ player, playerEvents, allEvents, allPlayers, attackRight, sport, data }: MapsProps) {
  const pick = usePick();
  const { lang } = useLang();
  // All event sets are made in one step and kept until the events or the data change, so the
  // canvases get the same arrays on other renders.
  const shown = useMemo(() => {
    // His own events are split, but by the markers in allEvents, because his list need not contain
    // them.
    const { h1, h2 } = splitByHalf(playerEvents, allEvents);
    // Goes by the type alone, so the halves hold failed passes too, and those without a place; the
    // latter count in the panel but not as located.
    const isPass = ({ type }: MatchEvent) => isPassType(type);
    return {
      ...onePagerEventSets(playerEvents),
      passes: [h1.filter(isPass), h2.filter(isPass)] as const,
      top: topPasses(playerEvents, data.passTargets),
    };
  }, [playerEvents, allEvents, data]);
  const { shots, challenges, allLocated, passes, top } = shown;
  const { ok, fail, key, goal, grey } = ONE_PAGER_COLORS;
  // Spread into every canvas, so that all pitches on the sheet face the same way and are drawn for
  // the same sport.
  const pitch = { attackRight, sport };
  const empty = pick('No located data', 'لا مواقع مسجّلة');
  // Keeps the number of events apart from the number that can be drawn: 12 shots of which 9 have a
  // place give count 12 and located 9. The panel also gets the text for a pitch without places.
  const ofAll = (title: string, events: readonly MatchEvent[]) => ({
    title,
    empty,
    count: events.length,
    located: locatedIn(events),
  });
  // Each name is used twice, as the title of a panel and as the label of its canvas. The two names
  // of passes stand in the order of the halves, as they are looked up by index.
  const names = {
    passes: [
      pick('Passes - 1st Half', 'التمريرات — الشوط الأول'),
      pick('Passes - 2nd Half', 'التمريرات — الشوط الثاني'),
    ],
    top: pick('Top 3 Passes Distribution', 'أفضل 3 توزيع تمرير'),
    shots: pick('Shots', 'التسديدات'),
    challenges: pick('Challenges', 'الالتحامات'),
    all: pick('All Actions', 'كل الأفعال'),
  };
  // Shared by both halves. The colours come from ONE_PAGER_COLORS, as do those of the shots and of
  // all actions, so a legend changes along with that table.
  const passLegend = [
    dot(ok, pick('Successful Pass', 'ناجحة')),
    dot(fail, pick('Unsuccessful Pass', 'فاشلة')),
    dot(key, pick('Key Pass', 'مفتاحية')),
  ];
  // The index is a sound key for the passes, since there are always two halves in a fixed order.
  // The top passes give one number as both count and located, so that panel reports no passes
  // without a place. The grey entry for shots without an outcome is added only if there are such
  // shots. The kinds of challenges bring their own colour, shape and names in both languages, so a
  // new kind appears in the legend without a change here.
  return (
    <div className="grid grid-cols-2 gap-3 max-sm:grid-cols-1 min-[1200px]:grid-cols-3">
      {passes.map((events, half) => (
        <OnePagePitchPanel key={half} {...ofAll(names.passes[half]!, events)} legend={passLegend}>
          <PassesPitchCanvas {...pitch} events={events} label={names.passes[half]!} />
        </OnePagePitchPanel>
      ))}
      <OnePagePitchPanel
        title={names.top}
        count={top.count}
        located={top.count}
        empty={empty}
        legend={[
          dot(PASS_NETWORK_COLORS.subject, pick('Pass Sender', 'المرسل')),
          dot(PASS_NETWORK_COLORS.mate, pick('Pass receiver', 'المستلم')),
        ]}
      >
        <TopPassesDistribution
          {...pitch}
          player={player}
          passes={top.passes}
          allPlayers={allPlayers}
          label={names.top}
        />
      </OnePagePitchPanel>
      <OnePagePitchPanel
        {...ofAll(names.shots, shots)}
        legend={[
          dot(ok, pick('Saved Shot', 'مصدودة')),
          dot(goal, pick('Goal Shot', 'هدف')),
          cross(fail, pick('Off Target Shot', 'خارج')),
          ...(hasUnjudgedShots(shots) ? [dot(grey, pick('No outcome', 'بدون نتيجة'))] : []),
        ]}
      >
        <ActionsPitchCanvas {...pitch} events={shots} mode="shot" label={names.shots} />
      </OnePagePitchPanel>
      <OnePagePitchPanel
        {...ofAll(names.challenges, challenges)}
        legend={CHALLENGE_KINDS.map(({ color, shape, ...label }) => ({ color, shape, label: label[lang] }))}
      >
        <ActionsPitchCanvas {...pitch} events={challenges} mode="challenge" label={names.challenges} />
      </OnePagePitchPanel>
      <OnePagePitchPanel
        {...ofAll(names.all, allLocated)}
        legend={[
          dot(ok, pick('Successful actions', 'ناجحة')),
          cross(fail, pick('Unsuccessful actions', 'فاشلة')),
        ]}
      >
        <ActionsPitchCanvas {...pitch} events={allLocated} mode="all" label={names.all} />
      </OnePagePitchPanel>
    </div>
  );
}

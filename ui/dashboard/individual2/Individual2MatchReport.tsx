/*
 * Lays out the report of both teams as a run of pages: totals, volume with radar, heatmaps, event
 * map, squad matrix, event pages and the latest events. One `events` array feeds the sections, and
 * each derives its own figures from it in memos, so there is no shared state to keep in step.
 * Squad and team names come from hooks rather than props. With no events a short notice takes the
 * place of the pages.
 */
import { useMemo } from 'react';
import { useLang, usePick } from '../../core/texts/lang';
import { TeamBars } from '../../figures/TeamBars';
import { useNamedMatch } from '../../figures/useNamedMatch';
import { eventDisplayName } from '../../model/eventName';
import { rowsOfPages } from '../../model/rowsOfPages';
import {
  CLASS_COLORS,
  eventTypeDistribution,
  individual2Totals,
  SUCCESS_OF_ALL,
  squadMatrixRows,
  successOfAllText,
} from '../../model/stats/individual2';
import { eventTimeText } from '../../model/stats/matchTime';
import { EventButton } from './EventButton';
import { EventMarkerMap } from './EventMarkerMap';
import { EventPages } from './EventPages';
import { EventTypeRadar } from './EventTypeRadar';
import { TeamHeatImage } from './heatImages';
import { PlayerName } from './PlayerName';
import { MatchLine, NothingTagged, PageTitle, PartTitle, ReportPage, Tiles } from './ReportPage';
import { type Individual2ReportProps, useSquads } from './reportRows';
import { SquadMatrix } from './SquadMatrix';

/**
 * Bars and radar axes are cut from the same list of event types, so with 15 types the bars show
 * the first 12 and the radar the first 10 of those.
 */
const MOST_BARS = 12;
const MOST_AXES = 10;
/**
 * With fewer axes a radar has no area to draw; two corners make just a line.
 */
const FEWEST_AXES = 3;
const MOST_RECENT = 28;
/**
 * Bounds the height of a matrix page, which grows by 28 for each row: a full page asks for 100 +
 * 28 × 22 = 716, one of 5 rows for 240.
 */
const PLAYERS_OF_PAGE = 22;

interface Individual2MatchReportProps extends Individual2ReportProps {
  /** As the board is called on screen. */
  panelLabel: string;
}

/** Everything that was tagged on a board for single players, of both teams. */
export function Individual2MatchReport({
  events,
  buttons,
  panelLabel,
  onSelectPlayer,
}: Individual2MatchReportProps) {
  const pick = usePick();
  const players = useSquads();
  // Split into pages beforehand because each group of rows becomes a `ReportPage` of its own
  // height. The page is keyed by its first player, so a group must hold at least one row.
  const matrix = useMemo(
    () => rowsOfPages(squadMatrixRows(events, players), PLAYERS_OF_PAGE),
    [events, players],
  );
  // Stands below the hooks on purpose: React needs the same hooks in the same order on every
  // render, also when the events go from none to some.
  if (events.length === 0) {
    return <NothingTagged>{pick('No Individual events yet.', 'لا أحداث Individual بعد.')}</NothingTagged>;
  }
  // `onSelectPlayer` goes to the matrix alone; the other sections have no way to open a player.
  return (
    <>
      <Summary events={events} />
      <ReportPage chip={pick('Volume & radar', 'توزيع ورادار')} height={480}>
        <Volume events={events} />
      </ReportPage>
      <ReportPage chip={pick('Team heatmaps', 'خرائط حرارية')} height={440}>
        <TeamHeatmaps events={events} />
      </ReportPage>
      <ReportPage chip={pick('Arrows & markers', 'أسهم وعلامات')} height={840}>
        <EventMarkerMap
          events={events}
          title={pick(
            'Event map · arrows & markers + success/fail (all players)',
            'خريطة الأحداث · أسهم وعلامات + نجاح/فشل (كل اللاعبين)',
          )}
        />
      </ReportPage>
      {matrix.map((rows) => (
        <ReportPage
          key={rows[0]!.player.id}
          chip={pick('Squad matrix', 'مصفوفة اللاعبين')}
          height={100 + 28 * rows.length}
        >
          <PageTitle>{pick('Full squad matrix', 'مصفوفة اللاعبين الشاملة')}</PageTitle>
          <SquadMatrix rows={rows} onSelectPlayer={onSelectPlayer} />
        </ReportPage>
      ))}
      <EventPages
        buttons={buttons}
        events={events}
        players={players}
        title={pick(
          `Match events · Main + sub · ${panelLabel}`,
          `أحداث المباراة · رئيسي + فرعي · ${panelLabel}`,
        )}
      />
      <ReportPage chip={pick('Recent events', 'أحداث أخيرة')} height={260}>
        <PageTitle>{pick('Recent event strip', 'شريط الأحداث الأخيرة')}</PageTitle>
        <RecentStrip events={events} />
      </ReportPage>
    </>
  );
}

type Events = Pick<Individual2ReportProps, 'events'>;

function Summary({ events }: Events) {
  const { lang } = useLang();
  const pick = usePick();
  const { homeTeam, awayTeam } = useNamedMatch();
  // `total` counts both teams together. The success rate in the tiles is worked out separately by
  // `successOfAllText` from the same events, so the two have to be given the same list.
  const totals = useMemo(() => individual2Totals(events), [events]);
  return (
    <ReportPage isCover variant="hero" chip={pick('Individual · Match', 'Individual · مباراة')} height={300}>
      <p className="text-muted-foreground text-xs">
        {pick('Match intelligence · Individual', 'تقرير مباراة · Individual')}
      </p>
      <h3 className="wrap-anywhere pb-1.5 font-semibold text-[1.75rem] leading-10">
        <bdi>{homeTeam.name}</bdi> <span className="text-[#AEE51A]">{pick('vs', 'ضد')}</span>{' '}
        <bdi>{awayTeam.name}</bdi>
      </h3>
      <MatchLine />
      <p className="text-muted-foreground text-xs">
        {pick(
          'All ATK / DEF / GK actions tagged on the Individual board',
          'كل الأحداث الهجومية والدفاعية وحراسة المرمى من لوحة Individual',
        )}
      </p>
      <div className="mt-5 flex flex-wrap items-end gap-x-12 gap-y-5">
        <Tiles
          size="lead"
          tiles={[
            [pick('ALL', 'الكل'), totals.total, CLASS_COLORS.all],
            [pick('ATK', 'هجوم'), totals.atk, CLASS_COLORS.attack],
            [pick('DEF', 'دفاع'), totals.def, CLASS_COLORS.defence],
            [pick('GK', 'حارس'), totals.gk, CLASS_COLORS.keeping],
            [SUCCESS_OF_ALL[lang], successOfAllText(events), CLASS_COLORS.rate],
            [pick('Loc.', 'موقع'), totals.located],
          ]}
        />
        <Tiles
          tiles={[
            [pick('Home', 'مضيف'), totals.home],
            [pick('Away', 'ضيف'), totals.away],
            [pick('Succ / Fail', 'نجاح / فشل'), `${totals.success}/${totals.fail}`],
            [pick('With sub-tags', 'بتاج فرعي'), totals.withSubs],
          ]}
        />
      </div>
    </ReportPage>
  );
}

/**
 * The list of types is made once and cut twice, for bars and radar, so both follow the same order.
 * With two event types the bars are drawn and a sentence stands in for the radar.
 */
function Volume({ events }: Events) {
  const { lang } = useLang();
  const pick = usePick();
  // A type takes its label from its first event, in the current language; hence `lang` among the
  // dependencies, without which the labels would stay in the old language after a switch.
  const types = useMemo(
    () => eventTypeDistribution(events, (_, first) => eventDisplayName(first, lang)),
    [events, lang],
  );
  const bars = useMemo(
    () =>
      types.slice(0, MOST_BARS).map(({ type, label }) => {
        // Splits by "away or not", so that home and away add up to the whole type: of three events
        // tagged home, away and with no team, two go to the home bar and one to the away bar.
        const own = events.filter((event) => event.type === type);
        return {
          key: type,
          label,
          home: own.filter(({ teamId }) => teamId !== 'away'),
          away: own.filter(({ teamId }) => teamId === 'away'),
        };
      }),
    [events, types],
  );
  // Kept in a memo so that the radar gets the same array until the types change, rather than a new
  // one with each render.
  const axes = useMemo(() => types.slice(0, MOST_AXES).map(({ type }) => type), [types]);
  return (
    <div className="grid @3xl:grid-cols-2 gap-8">
      <div className="min-w-0">
        <PartTitle>{pick('Event volume · Home / Away', 'توزيع الأحداث · مضيف / ضيف')}</PartTitle>
        <TeamBars rows={bars} />
      </div>
      {axes.length < FEWEST_AXES ? (
        <p className="self-center text-center text-muted-foreground">
          {pick('Radar needs at least 3 event types.', 'الرادار يحتاج 3 أنواع أحداث على الأقل.')}
        </p>
      ) : (
        <EventTypeRadar
          eventTypes={axes}
          scopedEvents={events}
          title={pick('Match radar by event type', 'رادار المقارنة حسب الحدث')}
        />
      )}
    </div>
  );
}

function TeamHeatmaps({ events }: Events) {
  const pick = usePick();
  const { homeTeam, awayTeam } = useNamedMatch();
  // Both sides are matched by name here, so an event must carry exactly 'home' or 'away' to be on
  // a heatmap. Both lists come from one pass of the memo and change together.
  const ofTeam = useMemo(
    () => ({
      home: events.filter(({ teamId }) => teamId === 'home'),
      away: events.filter(({ teamId }) => teamId === 'away'),
    }),
    [events],
  );
  const title = (name: string) => pick(`Heatmap · ${name}`, `خريطة حرارية · ${name}`);
  // The away picture gets `attackRight={false}`, in line with the player pages, where just players
  // of the away team have it false. Changing the direction here alone would make the two disagree.
  return (
    <div className="grid @xl:grid-cols-2 gap-5">
      <TeamHeatImage title={title(homeTeam.name)} events={ofTeam.home} />
      <TeamHeatImage title={title(awayTeam.name)} events={ofTeam.away} attackRight={false} />
    </div>
  );
}

function RecentStrip({ events }: Events) {
  const { lang } = useLang();
  const players = useSquads();
  // `toSorted` gives a new array; the shared, readonly `events` must keep their order for the
  // other sections. Newest come first, before the cut: timestamps 10, 50, 30 become 50, 30, 10.
  // Cutting before sorting would keep the first 28 of the list instead of the latest. Equal
  // timestamps keep their order.
  const recent = useMemo(
    () => events.toSorted((a, b) => b.timestamp - a.timestamp).slice(0, MOST_RECENT),
    [events],
  );
  return (
    <ul className="mt-2 grid grid-cols-[repeat(auto-fill,minmax(8.5rem,1fr))] gap-1.5">
      {recent.map((event) => {
        // An event whose player is in neither squad stays in the strip, with "#" in place of the
        // name.
        const player = players.find(({ id }) => id === event.playerId);
        return (
          <li key={event.id}>
            <EventButton
              event={event}
              className="grid h-full w-full rounded-md bg-white/6 px-2 py-1 text-start text-xs *:truncate"
            >
              <bdi dir="ltr" className="text-2xs text-muted-foreground tabular-nums">
                {eventTimeText(event)}
              </bdi>
              <bdi className="font-semibold">{eventDisplayName(event, lang)}</bdi>
              {player ? <PlayerName player={player} /> : <span>#</span>}
            </EventButton>
          </li>
        );
      })}
    </ul>
  );
}

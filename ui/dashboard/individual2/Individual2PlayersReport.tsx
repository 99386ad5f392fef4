/*
 * Puts a cover and then a group of pages for each player who has a row in the squad matrix. The
 * events are grouped by player once at the top; a player's page gets his own events, plus those of
 * the whole board for his rating. `Overview` condenses a player into one page with tiles, heatmap,
 * event map and short lists, and the event pages follow it. Whether `onSelectPlayer` is given
 * decides if the page offers ways into the full dossier, which is how the screen and the printed
 * copy differ.
 */
import { useMemo } from 'react';
import type { MatchEvent, Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { PlayerPortrait } from '../../figures/onePage/PlayerPortrait';
import { HeatPicture } from '../../figures/pictures/HeatPicture';
import { RatingTile } from '../../figures/RatingTile';
import { REPORT_CARD_CLASSES } from '../../figures/reportCard';
import { useNamedMatch } from '../../figures/useNamedMatch';
import { useRatedBoard } from '../../figures/useRatedBoard';
import { eventDisplayName } from '../../model/eventName';
import { playerLabel } from '../../model/playerLabel';
import { eventsByPlayer } from '../../model/stats/byPlayer';
import {
  CLASS_COLORS,
  eventTypeDistribution,
  isIndividual2AttackType,
  isIndividual2DefenceType,
  isIndividual2GoalkeeperType,
  SUCCESS_OF_ALL,
  squadMatrixRows,
  successOfAllText,
} from '../../model/stats/individual2';
import { eventTimeText } from '../../model/stats/matchTime';
import { outcomeStats } from '../../model/stats/outcomes';
import { translatePositionWord } from '../../model/uiLabels';
import { usePlayerRecord } from '../../session/playerRecord';
import { EventButton } from './EventButton';
import { EventMarkerMap } from './EventMarkerMap';
import { EventPages } from './EventPages';
import { PlayerName } from './PlayerName';
import { PlayerOfPages } from './printedReport';
import { MatchLine, NothingTagged, PageTitle, PartTitle, ReportPage, Tiles } from './ReportPage';
import { type Individual2ReportProps, useSquads } from './reportRows';

/**
 * Just the small labels under the heatmap are cut to this; the tiles still count the events of all
 * types.
 */
const MOST_TYPES = 6;
/**
 * Limit for the attack and defence lists. Goalkeeper events are listed in full.
 */
const MOST_LISTED = 14;

/** Every player with events, the busiest first: a page about him, then one for each of his buttons. */
export function Individual2PlayersReport({ events, buttons, onSelectPlayer }: Individual2ReportProps) {
  const pick = usePick();
  const players = useSquads();
  // Decides who gets pages and in which order; the same rows give the "2 / 5" on a player's page,
  // so the number matches his place in the report.
  const rows = useMemo(() => squadMatrixRows(events, players), [events, players]);
  // Grouping once spares a filter over the whole board for each player. The lookup below falls
  // back to an empty list, as a map may have no entry for an id.
  const own = useMemo(() => eventsByPlayer(events), [events]);
  // Tests the rows rather than the events: events that give no player a row lead to this notice as
  // well.
  if (rows.length === 0) {
    return (
      <NothingTagged>
        {pick('No players with Individual events yet.', 'لا لاعبين لديهم أحداث Individual بعد.')}
      </NothingTagged>
    );
  }
  // Adds up the matrix rows, so these tiles cover the players listed below them: rows with 4, 0
  // and 7 attacks give 11. An event that belongs to no row is not in the sum.
  const sumOf = (key: 'atk' | 'def' | 'gk') => rows.reduce((sum, row) => sum + row[key], 0);
  // The cover and the pages of players are siblings in one fragment, so that each `ReportPage`
  // stays a page of its own.
  return (
    <>
      <ReportPage
        isCover
        variant="hero"
        chip={pick('Individual · Players', 'Individual · لاعبون')}
        height={190}
      >
        <PageTitle>
          {pick('Combined players report · Individual', 'تقرير اللاعبين المجمع · Individual')}
        </PageTitle>
        <MatchLine />
        <p className="mb-3 text-muted-foreground text-xs">
          {pick(
            'Overview per player, then one page per main event with its sub-tags.',
            'ملخص لكل لاعب ثم صفحة لكل حدث رئيسي مع تاجه الفرعي.',
          )}
        </p>
        <Tiles
          tiles={[
            [pick('players', 'اللاعبون'), rows.length, CLASS_COLORS.all],
            ['ATK', sumOf('atk'), CLASS_COLORS.attack],
            ['DEF', sumOf('def'), CLASS_COLORS.defence],
            ['GK', sumOf('gk'), CLASS_COLORS.keeping],
          ]}
        />
      </ReportPage>
      {rows.map(({ player }, index) => (
        <Individual2PlayerPage
          key={player.id}
          player={player}
          events={own.get(player.id) ?? []}
          boardEvents={events}
          buttons={buttons}
          pageLabel={`${index + 1} / ${rows.length}`}
          onSelectPlayer={onSelectPlayer}
        />
      ))}
    </>
  );
}

interface Individual2PlayerPageProps extends Individual2ReportProps {
  player: Player;
  /** Everybody's of the board; `events` are his. */
  boardEvents: readonly MatchEvent[];
  /** Which of how many players he is. */
  pageLabel: string;
}

/** One player: an overview, then a page for each of his buttons. */
export function Individual2PlayerPage({ buttons, ...page }: Individual2PlayerPageProps) {
  const pick = usePick();
  // The event pages receive both squads, not just this player, although the events are his.
  const players = useSquads();
  const { player, events } = page;
  const name = playerLabel(player);
  // Wraps the overview and the event pages together, so that both know which player they belong
  // to.
  return (
    <PlayerOfPages value={player}>
      <ReportPage chip={<PlayerName player={player} />} height={620}>
        <Overview {...page} />
      </ReportPage>
      <EventPages
        buttons={buttons}
        events={events}
        players={players}
        attackRight={player.teamId !== 'away'}
        title={pick(`${name} events · Main + sub`, `أحداث ${name} · رئيسي + فرعي`)}
      />
    </PlayerOfPages>
  );
}

/**
 * Draws from `events`, which must already be his alone: nothing in here filters by player.
 * `boardEvents` serves the rating and nothing else.
 */
function Overview({
  player,
  events,
  boardEvents,
  pageLabel,
  onSelectPlayer,
}: Omit<Individual2PlayerPageProps, 'buttons'>) {
  const { lang } = useLang();
  const pick = usePick();
  const { homeTeam, awayTeam } = useNamedMatch();
  // Passed to the heatmap and the event map alike; they would contradict each other if one of them
  // got another direction.
  const attackRight = player.teamId !== 'away';
  const stats = useMemo(() => outcomeStats(events), [events]);
  const { photoUrl } = usePlayerRecord(player.id);
  // Rated over the whole board, as in the dossier, so the player has the same score in both places
  // for the same events.
  const { overall } = useRatedBoard(boardEvents).ratingOf(player);
  // Stays undefined without `onSelectPlayer`. That one value removes the button at the top and
  // turns the "+6" of the lists below into plain text, as on paper, where nothing can be clicked.
  const openReport = onSelectPlayer && (() => onSelectPlayer(player.id));
  // The three classes are tested independently, so their numbers need not add up to the tile for
  // all: an event of a type that none of the tests accepts is counted there and nowhere else.
  const ofClass = (test: (type: string) => boolean) => events.filter(({ type }) => test(type));
  const attack = ofClass(isIndividual2AttackType);
  const defence = ofClass(isIndividual2DefenceType);
  const keeping = ofClass(isIndividual2GoalkeeperType);
  // The cut comes after the counting, so the six labels carry full totals. The name of a type is
  // read from its first event in the current language, hence `lang` in the dependencies.
  const types = useMemo(
    () => eventTypeDistribution(events, (_, first) => eventDisplayName(first, lang)).slice(0, MOST_TYPES),
    [events, lang],
  );
  // A rate of 0 is shown as "0%"; it is left out just when it is null. The goalkeeper list appears
  // if there is something in it and gets its own length as limit, so it has no remainder and needs
  // neither `onMore` nor `empty`. Attack and defence keep their places even when empty, with a
  // line that says so.
  return (
    <>
      <div className="mb-3 flex flex-wrap items-center gap-x-4 gap-y-2">
        <RatingTile size="sm" score={overall} />
        <PlayerPortrait player={player} photoUrl={photoUrl} className="size-12 bg-white/10 text-xl" />
        <div className="min-w-0 flex-1">
          <PageTitle>
            <bdi>{player.name}</bdi>
          </PageTitle>
          <p className="text-muted-foreground text-xs">
            <bdi>{translatePositionWord(player.position || '—', lang)}</bdi> ·{' '}
            <bdi>{(player.teamId === 'away' ? awayTeam : homeTeam).name}</bdi> · {pick('Page', 'صفحة')}{' '}
            <bdi dir="ltr">{pageLabel}</bdi>
          </p>
        </div>
        <Tiles
          tiles={[
            [pick('ALL', 'الكل'), events.length, CLASS_COLORS.all],
            [pick('ATK', 'هجوم'), attack.length, CLASS_COLORS.attack],
            [pick('DEF', 'دفاع'), defence.length, CLASS_COLORS.defence],
            [pick('GK', 'حارس'), keeping.length, CLASS_COLORS.keeping],
            [SUCCESS_OF_ALL[lang], successOfAllText(events), CLASS_COLORS.rate],
          ]}
        />
        {openReport && (
          <button
            type="button"
            data-pdf-skip="1"
            className="font-semibold text-[#AEE51A] text-xs hover:underline"
            onClick={openReport}
          >
            {pick('Full report →', 'تقرير كامل ←')}
          </button>
        )}
      </div>
      <div className="grid @3xl:grid-cols-[minmax(0,5fr)_minmax(0,6fr)] items-start gap-5">
        <div className="min-w-0">
          <PartTitle>{pick('Heatmap', 'خريطة حرارية')}</PartTitle>
          <PlayerPageHeatImage events={events} attackRight={attackRight} />
          <ul className="mt-2 flex flex-wrap gap-1">
            {types.map(({ type, label, total }) => (
              <li key={type} className={REPORT_CARD_CLASSES.pillMuted}>
                <bdi>{label}</bdi>&nbsp;{total}
              </li>
            ))}
          </ul>
          <p className="mt-2 flex gap-3 font-semibold text-xs">
            <span className="text-[#4ade80]">
              {pick('OK', 'ناجح')} {stats.success}
            </span>
            <span className="text-[#f87171]">
              {pick('Fail', 'غير ناجح')} {stats.fail}
            </span>
            {stats.rate !== null && <bdi>{stats.rate}%</bdi>}
          </p>
        </div>
        <EventMarkerMap
          events={events}
          attackRight={attackRight}
          compactLegend
          title={pick('Arrows & markers · ATK/DEF', 'أسهم وعلامات · هجوم/دفاع')}
        />
      </div>
      <div className="mt-3 grid @xl:grid-cols-2 gap-4">
        <ClassEvents
          title={pick('Attack events', 'أحداث هجومية')}
          events={attack}
          shown={MOST_LISTED}
          onMore={openReport}
          empty={pick('No attack events', 'لا أحداث هجوم')}
        />
        <ClassEvents
          title={pick('Defence events', 'أحداث دفاعية')}
          events={defence}
          shown={MOST_LISTED}
          onMore={openReport}
          empty={pick('No defence events', 'لا أحداث دفاع')}
        />
        {keeping.length > 0 && (
          <ClassEvents
            title={pick('Goalkeeper events', 'أحداث حراسة المرمى')}
            events={keeping}
            shown={keeping.length}
          />
        )}
      </div>
    </>
  );
}

/**
 * Fixes the size and label for a player's page and passes events and direction straight through.
 * The dash is what the picture is given for the case that there is nothing to draw.
 */
export const PlayerPageHeatImage = (props: { events: readonly MatchEvent[]; attackRight: boolean }) => {
  const pick = usePick();
  return <HeatPicture {...props} size={[420, 270]} label={pick('Heatmap', 'خريطة حرارية')} empty="—" />;
};

interface ClassEventsProps {
  title: string;
  events: readonly MatchEvent[];
  /**
   * An upper limit, not a count: it may be larger than the number of events.
   */
  shown: number;
  /** Shows the others. On paper it is only said how many they are. */
  onMore?: () => void;
  /**
   * Needed where `events` can be empty; without it the paragraph under the title has no text.
   */
  empty?: string;
}

/** Events of one side of the game, by their minute. */
function ClassEvents({ title, events, shown, onMore, empty }: ClassEventsProps) {
  const { lang } = useLang();
  const pick = usePick();
  // Neutral outcomes are in neither number, so 10 events may read 5✓ and 3✗.
  const { success, fail } = outcomeStats(events);
  // With 20 events and a limit of 14 this is 6, shown as "+6". With 9 events it is -5, which is
  // why the test below asks for more than 0 and not just for a value other than 0.
  const more = events.length - shown;
  return (
    <section className="min-w-0">
      <h4 className="mb-1 flex justify-between gap-2 text-xs">
        <span className="font-semibold">{title}</span>
        <bdi dir="ltr" className="text-muted-foreground tabular-nums">
          {events.length} · <span className="text-[#4ade80]">{success}✓</span>/
          <span className="text-[#f87171]">{fail}✗</span>
        </bdi>
      </h4>
      {events.length === 0 ? (
        <p className="text-muted-foreground text-xs">{empty}</p>
      ) : (
        <ul className="flex flex-wrap gap-1 text-2xs">
          {events.slice(0, shown).map((event) => (
            <li key={event.id}>
              <EventButton event={event} className="block rounded-sm bg-white/8 px-1.5 py-px">
                <bdi dir="ltr" className="text-muted-foreground tabular-nums">
                  {eventTimeText(event)}
                </bdi>{' '}
                <bdi>{eventDisplayName(event, lang)}</bdi>
              </EventButton>
            </li>
          ))}
          {more > 0 && (
            <li>
              {onMore ? (
                <button
                  type="button"
                  title={pick('All of them, in the full report', 'كلها في التقرير الكامل')}
                  className="block px-1 py-px font-semibold text-[#AEE51A] hover:underline"
                  onClick={onMore}
                >
                  <bdi dir="ltr">+{more}</bdi>
                </button>
              ) : (
                <bdi dir="ltr" className="block px-1 py-px text-muted-foreground">
                  +{more}
                </bdi>
              )}
            </li>
          )}
        </ul>
      )}
    </section>
  );
}

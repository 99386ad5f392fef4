/*
 * Composes the long player report out of cards, maps and tables. One data object feeds them all:
 * many blocks need just the player's events, while networks and comparisons also take the events
 * in scope or the other players. What the user sets is not held here but comes in as `choices` and
 * leaves as partial changes. Blocks stand in a `Section` or a `Row`, which give them an expected
 * height and an error boundary of their own.
 */
import type { ReactNode } from 'react';
import { PanelErrorBoundary } from '../../core/controls/PanelErrorBoundary';
import { useLang, usePick } from '../../core/texts/lang';
import type { HalfFilterValue } from '../../figures/HalfFilter';
import { PlayerPassNetworkCard } from '../../figures/PlayerPassNetworkCard';
import { GoalMap } from '../../figures/pictures/GoalMap';
import { SeenLater } from '../../figures/pictures/SeenLater';
import { CollapsibleDetails } from '../../figures/reportBlocks';
import { REPORT_CARD_CLASSES } from '../../figures/reportCard';
import { isGoalkeeperSaveType, isShotType } from '../../model/eventTypes';
import { normalizeSport } from '../../model/matchSport';
import type { RatedBoard } from '../../model/ratings/playerRating';
import { translateLabel } from '../../model/uiLabels';
import type { PlayerReportData } from '../playerReportData';
import { SubTagBreakdown } from '../subTags/SubTagBreakdown';
import { NO_FILTER, type PlayerEventFilter } from '../touches/eventFilter';
import { PlayerTouches } from '../touches/PlayerTouches';
import { RadarGroupMaps } from '../visual/RadarGroupMaps';
import { VisualActionPages } from '../visual/VisualActionPages';
import { ActionTables, SidesOfPlay } from './ActionTables';
import { ComparePlayers } from './ComparePlayers';
import { HalfStatsTable } from './HalfStatsTable';
import { MainTagHeatmaps } from './MainTagHeatmaps';
import { MapsByHalf } from './MapsByHalf';
import { PassBreakdown } from './PassBreakdown';
import { PassLinks } from './PassLinks';
import { PlayerVsTeammates } from './PlayerVsTeammates';
import { PositionRatingCard } from './PositionRatingCard';
import { RegainLossTiles } from './RegainLossTiles';
import { ScoutingRatingBlock } from './ScoutingRatingBlock';
import { ShotOutcomeMap } from './ShotOutcomeMap';

/** What the user set in the full view; it stays for the next player. */
export interface FullViewChoices {
  /**
   * Not applied here: its result arrives separately as `filteredEvents`, which only the sub-tags
   * and the touches use.
   */
  filter: PlayerEventFilter;
  /** Of the maps by half. */
  half: HalfFilterValue;
  /** Whom the player is compared with; empty for nobody. */
  comparedId: string;
}

/**
 * The start: nothing filtered, the whole match, nobody to compare with. It is one shared object,
 * so a change must make a new one and not write into it.
 */
export const NO_CHOICES: FullViewChoices = { filter: NO_FILTER, half: 'all', comparedId: '' };

interface FullViewProps {
  /**
   * Source of nearly everything below; the parts that several blocks need are unpacked once at the
   * top.
   */
  data: PlayerReportData;
  board: RatedBoard;
  /**
   * Hides the scouting rating block and is handed on to the action tables.
   */
  isScouting: boolean;
  /**
   * Untranslated; it is translated below for the headings of the heat maps and the sub-tags.
   */
  panelName: string;
  /** Those of the player's events that pass the filter. */
  filteredEvents: PlayerReportData['events'];
  choices: FullViewChoices;
  /**
   * A control sends its own field alone, for example { half }, so the receiver must merge it into
   * the old choices. Replacing them would lose the filter and the compared player.
   */
  onChoose: (change: Partial<FullViewChoices>) => void;
}

/** What the compact report leaves out. */
export function FullView({
  data,
  board,
  isScouting,
  panelName,
  filteredEvents,
  choices,
  onChoose,
}: FullViewProps) {
  const pick = usePick();
  const { lang } = useLang();
  // `events` belong to the player and `scopeEvents` also to others. `allEvents` goes to the blocks
  // that need the half markers, which may be absent from the player's own events.
  const { player, match, events, scopeEvents, allEvents, allPlayers, buttons, attackRight } = data;
  // Rated once for two blocks: the radar takes the whole rating, the scouting block only its
  // `fair` part.
  const rating = board.ratingOf(player);
  const panelLabel = translateLabel(panelName, lang);
  return (
    <>
      <Row height={480}>
        <ShotOutcomeMap scopedEvents={events} />
        <GoalMouth events={events} />
      </Row>
      <Section height={320} label="تعذر عرض الرادار / Radar">
        <RadarGroupMaps player={player} events={events} rating={rating} />
      </Section>
      <Section height={560} label="تعذر عرض صفحات الأفعال / Action pages">
        <VisualActionPages
          player={player}
          events={events}
          allEvents={allEvents}
          buttons={buttons}
          maxTypes={8}
        />
      </Section>
      <Section height={560} label="تعذر عرض شبكة التمريرات / Pass network">
        <PlayerPassNetworkCard playerId={player.id} events={scopeEvents} />
      </Section>
      <CollapsibleDetails
        defaultOpen
        summary={pick('Density heatmaps (by tag)', 'خرائط الكثافة الحرارية (حسب التاج)')}
      >
        <Section height={900} label="تعذر عرض الخرائط الحرارية / Heat maps">
          <MainTagHeatmaps
            buttons={buttons}
            events={events}
            panelLabel={panelLabel}
            groupSections
            halfFilter
            allEvents={allEvents}
            attackRight={attackRight}
          />
        </Section>
      </CollapsibleDetails>
      <Row height={360}>
        <HalfStatsTable glanceButtons={data.glanceButtons} halves={data.halves} />
        <div className="flex min-w-0 flex-col gap-3 *:last:grow">
          <PassBreakdown events={events} attackRight={attackRight} sport={match.sport} />
          <RegainLossTiles events={events} attackRight={attackRight} sport={match.sport} />
        </div>
      </Row>
      <Row height={300}>
        <ActionTables events={events} buttons={buttons} isScouting={isScouting} />
      </Row>
      <Section height={440} label="تعذر عرض الخرائط حسب الشوط / Maps by half">
        <MapsByHalf
          events={events}
          halves={data.halves}
          attackRight={attackRight}
          half={choices.half}
          onHalfChange={(half) => onChoose({ half })}
        />
      </Section>
      {!isScouting && (
        <Section height={360} label="تعذر عرض التقييم / Scouting rating">
          <ScoutingRatingBlock player={player} events={events} sport={match.sport} rating={rating.fair} />
        </Section>
      )}
      {normalizeSport(match.sport) === 'football' && (
        <Section height={300} label="تعذر عرض تقييم المركز / Position rating">
          <PositionRatingCard
            player={player}
            playerEvents={events}
            allPlayers={allPlayers}
            scopeEvents={scopeEvents}
          />
        </Section>
      )}
      <Row height={140}>
        <SidesOfPlay events={events} />
      </Row>
      <Section height={240} label="تعذر عرض روابط التمرير / Pass links">
        <PassLinks links={data.links} allPlayers={allPlayers} />
      </Section>
      <Row height={400}>
        <PlayerVsTeammates
          player={player}
          events={events}
          scopeEvents={scopeEvents}
          allPlayers={allPlayers}
        />
        <ComparePlayers
          player={player}
          events={events}
          scopeEvents={scopeEvents}
          allPlayers={allPlayers}
          board={board}
          otherId={choices.comparedId}
          onOtherChange={(comparedId) => onChoose({ comparedId })}
        />
      </Row>
      <Section height={600} label="تعذر عرض التاجات الفرعية / Sub-tags">
        <SubTagBreakdown
          scopedEvents={filteredEvents}
          title={pick(`Sub-tags — ${panelLabel}`, `تاج فرعي — ${panelLabel}`)}
        />
      </Section>
      <Section height={560} label="تعذر عرض اللمسات / Touches">
        <PlayerTouches
          player={player}
          events={events}
          allPlayers={allPlayers}
          filteredEvents={filteredEvents}
          filter={choices.filter}
          onFilterChange={(filter) => onChoose({ filter })}
        />
      </Section>
    </>
  );
}

interface SectionProps {
  /** About as high as it will be. */
  height: number;
  /** Says what is missing, should it fail. */
  label: string;
  /**
   * In a `Row` both cards share one section, and so one boundary: if one card throws, both are
   * replaced. The row counts the elements really drawn. A component that returns two sections,
   * such as `ActionTables`, fills both columns, and a card left alone spans them on large screens.
   */
  children: ReactNode;
}

/**
 * The boundary is inside the single block, so an error in one leaves the others standing. It
 * covers only what is drawn below it: work done in the body of `FullView`, such as the rating, is
 * outside. A new block should therefore do its risky work in a component of its own.
 */
const Section = ({ height, label, children }: SectionProps) => (
  <SeenLater height={height}>
    <PanelErrorBoundary label={label}>{children}</PanelErrorBoundary>
  </SeenLater>
);

/** Two cards beside each other, where there is room for both. */
const Row = ({ height, children }: Omit<SectionProps, 'label'>) => (
  <Section height={height} label="تعذر عرض هذا الجزء / This section">
    <div className="grid grid-cols-[minmax(0,1fr)] gap-3 lg:grid-cols-2 lg:*:only:col-span-2">{children}</div>
  </Section>
);

/** Where in the goal the player's shots went, or those that he faced. */
function GoalMouth({ events }: Pick<PlayerReportData, 'events'>) {
  const pick = usePick();
  // Shots and saves share one picture, so the same card serves a shooter and a goalkeeper. Two
  // shots and one save give three events.
  const inGoal = events.filter(({ type }) => isShotType(type) || isGoalkeeperSaveType(type));
  // Returning null draws no empty frame, and it leaves the card beside it as the only child of the
  // row, free to take the full width on large screens.
  if (inGoal.length === 0) return null;
  return (
    <section className={REPORT_CARD_CLASSES.card}>
      <GoalMap
        className="px-4 py-3 [&_svg]:max-h-96"
        events={inGoal}
        title={pick('Goal Mouth — Shots / Saves', 'مواقع التسديد/التصدي على المرمى')}
      />
    </section>
  );
}

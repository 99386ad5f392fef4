/*
 * Draws a heat picture and a zone grid for the events of each button. The chosen half cuts the
 * events first, then they are matched to buttons as cards, and the cards are spread over one
 * section or three. The half is state of this component, while buttons, events and direction come
 * from the caller. Each card works out its own outcomes from its matched events.
 */
import { useMemo, useState } from 'react';
import { REPORT_BUTTON_GROUPS } from '../../boards/reportButtons';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { CountWithRate } from '../../figures/CountWithRate';
import { HalfFilter, type HalfFilterValue } from '../../figures/HalfFilter';
import { HeatPicture } from '../../figures/pictures/HeatPicture';
import { ReportSection, VisualFrame } from '../../figures/reportBlocks';
import { ZoneGrid12 } from '../../figures/ZoneGrid12';
import { splitByHalf } from '../../model/stats/halves';
import { outcomeStats } from '../../model/stats/outcomes';
import { isLocated } from '../../model/stats/zones';
import { eventsOfHalf, halfCounts } from './halfEvents';
import { type MainTagButton, type MainTagCard, mainTagCards } from './mainTagCards';

interface MainTagHeatmapsProps {
  buttons: readonly MainTagButton[];
  events: readonly MatchEvent[];
  /**
   * Added to the title after a dash when it is given.
   */
  panelLabel?: string;
  /** Also the buttons without events. */
  showEmpty?: boolean;
  /**
   * Puts the cards under attack, defence and goalkeeper. Only cards of these three groups are
   * drawn then.
   */
  groupSections?: boolean;
  /**
   * Shows the switch for the halves. Without it the chosen half has no effect and all events are
   * used.
   */
  halfFilter?: boolean;
  /** Bring the markers that tell where a half begins. */
  allEvents?: readonly MatchEvent[];
  /** Of the side whose events they are. */
  attackRight?: boolean;
}

/** Where on the pitch each button was used. */
export function MainTagHeatmaps({
  buttons,
  events,
  panelLabel,
  showEmpty = false,
  groupSections = false,
  halfFilter = false,
  allEvents = events,
  attackRight = true,
}: MainTagHeatmapsProps) {
  const { lang } = useLang();
  const pick = usePick();
  // Lives only as long as this component is mounted, unlike the half of the maps by half, which
  // the caller of the full view keeps.
  const [half, setHalf] = useState<HalfFilterValue>('all');
  // Split against `allEvents`, as the markers may be missing from `events`. A hook may not be
  // called conditionally, so this runs without the switch too.
  const halves = useMemo(() => splitByHalf(events, allEvents), [events, allEvents]);
  // The half is cut before the matching, so the cards, their counts and the number of located tags
  // all follow the switch.
  const cards = useMemo(
    () => mainTagCards(buttons, halfFilter ? eventsOfHalf(events, halves, half) : events, lang, showEmpty),
    [buttons, events, halves, half, halfFilter, lang, showEmpty],
  );
  // With the switch the section stays even without cards. Otherwise picking a half without events
  // would remove the switch, and the user could not go back. It stands after the hooks because
  // React needs them in the same order on each render.
  if (cards.length === 0 && !halfFilter) return null;
  const { attack, defense, gk } = REPORT_BUTTON_GROUPS;
  const ofGroup = (group: string) => cards.filter((card) => card.group === group);
  // Without grouping there is one section whose empty title draws no heading. Sections without
  // cards are dropped further down, so a player who never kept goal sees no goalkeeper heading.
  const sections = groupSections
    ? [
        { title: pick('Attack', 'الهجوم'), cards: ofGroup(attack) },
        { title: pick('Defence', 'الدفاع'), cards: ofGroup(defense) },
        { title: pick('Goalkeeper', 'حارس المرمى'), cards: ofGroup(gk) },
      ]
    : [{ title: '', cards }];
  // Counts cards, not events: one located event is enough. Of three cards, one of them without any
  // place, the title says 2/3.
  const withPlace = cards.filter(({ matched }) => matched.some(isLocated)).length;
  return (
    <ReportSection
      title={
        <>
          {pick('Heatmap per Main Tag', 'الخرائط الحرارية لكل حدث رئيسي')}
          {panelLabel && (
            <span className="font-normal text-muted-foreground">
              {' — '}
              <bdi>{panelLabel}</bdi>
            </span>
          )}
        </>
      }
      extra={
        <span className="flex items-center gap-3">
          <span>
            <bdi dir="ltr">
              {withPlace}/{cards.length}
            </bdi>{' '}
            {pick('tags located', 'تاج بموقع')}
          </span>
          {halfFilter && <HalfFilter value={half} onChange={setHalf} counts={halfCounts(events, halves)} />}
        </span>
      }
    >
      {cards.length === 0 && (
        <p className="py-6 text-center text-muted-foreground">
          {pick('No events in this half', 'لا أحداث في هذا الشوط')}
        </p>
      )}
      <div className="grid gap-4">
        {sections
          .filter((section) => section.cards.length > 0)
          .map((section) => (
            <div key={section.title}>
              {section.title && (
                <h4 className="mb-1 font-semibold text-muted-foreground text-xs">{section.title}</h4>
              )}
              <div className="grid gap-x-3 gap-y-4 sm:grid-cols-2 lg:grid-cols-3 xl:grid-cols-4">
                {section.cards.map((card) => (
                  <MainTagHeatCard
                    key={card.eventType}
                    label={card.label}
                    matched={card.matched}
                    attackRight={attackRight}
                    emptyLabel={pick('No pitch locations', 'لا مواقع على الملعب')}
                  />
                ))}
              </div>
            </div>
          ))}
      </div>
    </ReportSection>
  );
}

interface MainTagHeatCardProps extends Pick<MainTagCard, 'label' | 'matched'> {
  /** In place of the picture. */
  emptyLabel: string;
  /**
   * Goes to both the picture and the zone grid, which must agree on the direction of play.
   */
  attackRight?: boolean;
}

/**
 * Kept outside the component so that each render passes the same array and not a new one.
 */
const PICTURE_SIZE = [560, 360] as const;

/**
 * The count takes in all matched events, with or without a place. Four events without a location
 * still count 4 above the text that replaces the picture.
 */
export const MainTagHeatCard = ({ label, matched, emptyLabel, attackRight = true }: MainTagHeatCardProps) => (
  <div className="min-w-0">
    <VisualFrame
      label={<bdi title={label}>{label}</bdi>}
      count={
        <ClipFigure events={matched} name={label} className="text-foreground">
          <CountWithRate stats={outcomeStats(matched)} />
        </ClipFigure>
      }
    >
      <HeatPicture
        events={matched}
        size={PICTURE_SIZE}
        label={label}
        attackRight={attackRight}
        empty={emptyLabel}
      />
    </VisualFrame>
    <ZoneGrid12 events={matched} attackRight={attackRight} />
  </div>
);

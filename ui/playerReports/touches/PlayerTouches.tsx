/*
 * Shows a player's events twice, as a touch map and as a log of rows, with three selects above
 * that narrow both. The filter isn't held here: each select builds a new filter and hands it to
 * onFilterChange, and the caller passes back the filter along with the events that pass it. The
 * full list of events is still needed, for the choices on offer and for the totals.
 */
import { X } from 'lucide-react';
import { useCallback, useMemo } from 'react';
import { Button } from '../../core/controls/Button';
import { Select } from '../../core/controls/Select';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipList } from '../../figures/ClipList';
import { CollapsibleDetails, ReportSection } from '../../figures/reportBlocks';
import type { PlayerReportData } from '../playerReportData';
import {
  ALL,
  type FilterChoice,
  filterChoices,
  isFilterActive,
  NO_FILTER,
  type PlayerEventFilter,
  withCategory,
  withType,
} from './eventFilter';
import { PlayerTouchMap } from './PlayerTouchMap';
import { TouchLogRow, writtenNotes } from './TouchLogRow';

interface PlayerTouchesProps extends Pick<PlayerReportData, 'player' | 'events' | 'allPlayers'> {
  /** Those of his events that pass the filter. */
  filteredEvents: readonly MatchEvent[];
  /**
   * Must be the filter that filteredEvents was made with, or the counts and the messages for an
   * empty list contradict the rows.
   */
  filter: PlayerEventFilter;
  onFilterChange: (filter: PlayerEventFilter) => void;
}

/**
 * Handed to ClipList as its limit on rows.
 */
const MOST_ROWS = 14;

/** Every touch of a player, on the pitch and as a list, as far as the filter lets them through. */
export function PlayerTouches({
  player,
  events,
  allPlayers,
  filteredEvents,
  filter,
  onFilterChange,
}: PlayerTouchesProps) {
  const pick = usePick();
  const isFiltered = isFilterActive(filter);
  const counts = `${filteredEvents.length}/${events.length}`;
  // Kept stable between renders, so that ClipList gets a new row function just when the players
  // change.
  const rowOf = useCallback(
    (event: MatchEvent) => <TouchLogRow event={event} players={allPlayers} />,
    [allPlayers],
  );
  return (
    <ReportSection
      title={
        <>
          {pick('Event Filter', 'فلتر الأحداث')}{' '}
          <span className="font-normal text-muted-foreground text-sm">
            <bdi dir="ltr">
              {filteredEvents.length} / {events.length}
            </bdi>{' '}
            {pick('events', 'حدث')}
          </span>
        </>
      }
    >
      <FilterSelects
        events={events}
        allPlayers={allPlayers}
        filter={filter}
        onFilterChange={onFilterChange}
      />
      <div className="mt-3 grid items-start gap-x-5 gap-y-3 lg:has-[figure]:grid-cols-[minmax(0,1.25fr)_minmax(0,1fr)]">
        <PlayerTouchMap events={filteredEvents} side={player.teamId} isFiltered={isFiltered} />
        <CollapsibleDetails
          defaultOpen
          summary={
            <span>
              {isFiltered ? pick('Touches', 'اللمسات') : pick('Touch log', 'سجل اللمسات')}{' '}
              <bdi dir="ltr">({isFiltered ? counts : events.length})</bdi>
            </span>
          }
        >
          {filteredEvents.length === 0 ? (
            <p className="px-2 text-muted-foreground">
              {isFiltered
                ? pick('No touches pass this filter.', 'لا لمسات لهذا الفلتر.')
                : pick('No touches yet.', 'لا توجد لمسات بعد.')}
            </p>
          ) : (
            <div className="px-2">
              <ClipList events={filteredEvents} rowOf={rowOf} rowPx={rowHeight} mostRows={MOST_ROWS} />
            </div>
          )}
        </CollapsibleDetails>
      </div>
    </ReportSection>
  );
}

/**
 * Has to agree with the heights set in TouchLogRow: the main line is h-7, 28 pixels at the usual
 * root size, and the line of notes is h-5, another 20, which makes 48. Both ask writtenNotes
 * whether there is a second line, so change them together.
 */
const rowHeight = (event: MatchEvent) => (writtenNotes(event) ? 48 : 28);

type FilterSelectsProps = Pick<PlayerTouchesProps, 'events' | 'allPlayers' | 'filter' | 'onFilterChange'>;

function FilterSelects({ events, allPlayers, filter, onFilterChange }: FilterSelectsProps) {
  const pick = usePick();
  const { lang } = useLang();
  // Built from the unfiltered events. Choices taken from the filtered ones would shrink to what is
  // already chosen, and the user could not switch from one type straight to another.
  const choices = useMemo(
    () => filterChoices(events, filter, allPlayers, lang),
    [events, filter, allPlayers, lang],
  );
  // Builds the select for one part of the filter, with ALL as its first option. It is disabled
  // when there is nothing to choose, and for values also as long as no category is chosen, since a
  // value is matched within its category.
  const select = (
    part: keyof PlayerEventFilter,
    label: string,
    all: string,
    onChange: (value: string) => void,
  ) => (
    <Select
      size="sm"
      className="w-44 min-w-0 shrink"
      label={label}
      title={label}
      value={filter[part]}
      onChange={onChange}
      disabled={choices[part].length === 0 || (part === 'value' && filter.category === ALL)}
      options={[
        { value: ALL, label: all },
        ...choices[part].map(({ value, label: name }: FilterChoice) => ({ value, label: <bdi>{name}</bdi> })),
      ]}
    />
  );
  // The three parts depend on each other from left to right. A new type resets category and value,
  // a new category resets the value, and a new value leaves the other two as they are.
  return (
    <div className="flex flex-wrap items-center gap-2">
      {select('type', pick('Event Type', 'نوع الحدث'), pick('All Events', 'كل الأحداث'), (type) =>
        onFilterChange(withType(type)),
      )}
      {select(
        'category',
        pick('Sub-Tag Category', 'فئة التاج الفرعي'),
        pick('All Categories', 'كل الفئات'),
        (category) => onFilterChange(withCategory(filter, category)),
      )}
      {select('value', pick('Sub-Tag Value', 'قيمة التاج الفرعي'), pick('All Values', 'كل القيم'), (value) =>
        onFilterChange({ ...filter, value }),
      )}
      {isFilterActive(filter) && (
        <Button
          variant="ghost"
          size="sm"
          icon={<X />}
          title={pick('Reset filters', 'إعادة ضبط الفلاتر')}
          onClick={() => onFilterChange(NO_FILTER)}
        >
          {pick('Clear', 'مسح')}
        </Button>
      )}
    </div>
  );
}

/*
 * Keeps the four choices of an event list in one state object and derives the visible events, the
 * options and the active count from it. The stored events first go through withSquadPlayers, and
 * options and filtering work on that result. What comes out as visible are the stored objects at
 * the same positions. Each render also compares the event, label and player choices with what is
 * offered, and resets those that are gone.
 */
import { useCallback, useMemo, useState } from 'react';
import type { MatchEvent, Player } from '../../core/data/records';
import {
  ALL,
  boardFilterOptions,
  type CountedOption,
  eventFilterOptions,
  eventPassesFilters,
  LABEL_FILTER_SEPARATOR,
  type LabelOptionGroup,
  labelFilterOptions,
  type ParsedLabelFilter,
  type PlayerFilterOption,
  parseLabelFilter,
  playerFilterOptions,
} from '../../model/eventListFilters';
import { withSquadPlayers } from '../../model/handballLive/squadPlayers';

/** The four filters of an event list, with what each has to offer under the others. */
export interface EventListFilterModel {
  panelFilter: string;
  setPanelFilter: (value: string) => void;
  eventFilter: string;
  setEventFilter: (value: string) => void;
  labelFilter: string;
  setLabelFilter: (value: string) => void;
  playerFilter: string;
  setPlayerFilter: (value: string) => void;
  filtersOpen: boolean;
  setFiltersOpen: (open: boolean) => void;
  panelOptions: CountedOption[];
  eventOptions: CountedOption[];
  labelOptions: LabelOptionGroup[];
  playerOptions: PlayerFilterOption[];
  parsedLabelFilter: ParsedLabelFilter | undefined;
  visibleEvents: MatchEvent[];
  /**
   * From 0 to 4: how many choices differ from ALL. Whether the filter bar is open does not count.
   */
  activeFilterCount: number;
  clearAll: () => void;
  eventsCount: number;
}

const NO_FILTERS = { panelFilter: ALL, eventFilter: ALL, labelFilter: ALL, playerFilter: ALL };

/**
 * For the event 'Cross' and the label 'Lost' this gives 'Cross::Lost'. The check of offered labels
 * builds the same text, so both sides must use this function.
 */
export const labelFilterValue = (event: string, label: string) => event + LABEL_FILTER_SEPARATOR + label;

const kept = (value: string, isOffered: boolean) => (isOffered ? value : ALL);

export function useEventListFilters(
  stored: readonly MatchEvent[],
  allPlayers: readonly Player[],
  { defaultOpen = false } = {},
): EventListFilterModel {
  const [filters, setFilters] = useState(NO_FILTERS);
  const [filtersOpen, setFiltersOpen] = useState(defaultOpen);
  const { panelFilter, eventFilter, labelFilter, playerFilter } = filters;
  const parsedLabelFilter = useMemo(() => parseLabelFilter(labelFilter), [labelFilter]);

  // Must hold one entry per stored event in the same order, because visibleEvents pairs the two
  // lists by index.
  const events = useMemo(() => withSquadPlayers(stored, allPlayers), [stored, allPlayers]);
  const panelOptions = useMemo(() => boardFilterOptions(events), [events]);
  // The options of a filter are counted under the other choices but not under its own, otherwise
  // choosing one event would remove all the others from the menu.
  const eventOptions = useMemo(
    () => eventFilterOptions(events, panelFilter, playerFilter),
    [events, panelFilter, playerFilter],
  );
  const labelOptions = useMemo(
    () => labelFilterOptions(events, panelFilter, eventFilter, playerFilter),
    [events, panelFilter, eventFilter, playerFilter],
  );
  const playerOptions = useMemo(
    () => playerFilterOptions(events, allPlayers, panelFilter, eventFilter, parsedLabelFilter),
    [events, allPlayers, panelFilter, eventFilter, parsedLabelFilter],
  );
  const visibleEvents = useMemo(() => {
    const filters = { panelFilter, eventFilter, parsedLabelFilter, playerFilter };
    // Whoever edits one of them edits it as it is stored.
    return stored.filter((_, index) => eventPassesFilters(events[index]!, filters));
  }, [stored, events, panelFilter, eventFilter, parsedLabelFilter, playerFilter]);

  // ALL needs no option of its own: when it is not found, kept returns ALL again and the
  // comparison below sees no change.
  const offered = {
    eventFilter: kept(
      eventFilter,
      eventOptions.some(([label]) => label === eventFilter),
    ),
    labelFilter: kept(
      labelFilter,
      labelOptions.some(({ event, labels }) =>
        labels.some(([label]) => labelFilterValue(event, label) === labelFilter),
      ),
    ),
    playerFilter: kept(
      playerFilter,
      playerOptions.some(({ id }) => id === playerFilter),
    ),
  };
  // Drawn anew at once, before anybody sees the list that a filter without events would leave empty.
  if (
    offered.eventFilter !== eventFilter ||
    offered.labelFilter !== labelFilter ||
    offered.playerFilter !== playerFilter
  ) {
    // React renders again right after a state change made during rendering, so the condition
    // around it is what prevents an endless loop. A choice can only move to ALL here, so this
    // settles after a few rounds at most.
    setFilters({ panelFilter, ...offered });
  }

  // Merging into the latest state lets two changes made before the next render both take effect.
  const set = useCallback(
    (change: Partial<typeof NO_FILTERS>) => setFilters((now) => ({ ...now, ...change })),
    [],
  );
  return useMemo(
    () => ({
      ...filters,
      // The player is left alone here. If he has no events on the new board, the check during
      // rendering drops him.
      setPanelFilter: (value) => set({ panelFilter: value, eventFilter: ALL, labelFilter: ALL }),
      setEventFilter: (value) => set({ eventFilter: value, labelFilter: ALL }),
      setLabelFilter: (value) => set({ labelFilter: value }),
      setPlayerFilter: (value) => set({ playerFilter: value }),
      filtersOpen,
      setFiltersOpen,
      panelOptions,
      eventOptions,
      labelOptions,
      playerOptions,
      parsedLabelFilter,
      visibleEvents,
      activeFilterCount: Object.values(filters).filter((value) => value !== ALL).length,
      clearAll: () => set(NO_FILTERS),
      eventsCount: events.length,
    }),
    [
      filters,
      set,
      filtersOpen,
      panelOptions,
      eventOptions,
      labelOptions,
      playerOptions,
      parsedLabelFilter,
      visibleEvents,
      events.length,
    ],
  );
}

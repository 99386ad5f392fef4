import { useCallback, useMemo, useState } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { type EventSequences, sortBySequence } from '../../model/eventSequence';
import { useMatchPart } from '../MatchContext';
import { useEventSequences } from '../useEventSequences';
import { useSelection } from './selection';
import { useEventListFilters } from './useEventListFilters';

/** For each event, by its id, what a search finds it by, in lower case. */
export type SearchTexts = ReadonlyMap<string, string>;

interface EventListOptions {
  /** Those that the filters of the list let pass. */
  events: readonly MatchEvent[];
  /** Both functions stay the same while the list would be the same. */
  order: (events: readonly MatchEvent[]) => MatchEvent[];
  /** Left out where nobody can search. */
  textsOf?: (events: readonly MatchEvent[]) => SearchTexts;
}

/** What a list of events shows: those that are found, in its order. */
export function useEventList({ events, order, textsOf }: EventListOptions) {
  const [search, setSearch] = useState('');
  const [isPrepared, setPrepared] = useState(false);
  const wanted = search.trim().toLowerCase();
  const isSearched = isPrepared || wanted !== '';
  const ordered = useMemo(() => order(events), [order, events]);
  const texts = useMemo(() => (isSearched ? textsOf?.(events) : undefined), [isSearched, textsOf, events]);
  const shown = useMemo(
    () => (wanted && texts ? ordered.filter(({ id }) => texts.get(id)?.includes(wanted)) : ordered),
    [ordered, texts, wanted],
  );
  /** The texts are ready before the first letter is typed. */
  const prepareSearch = () => setPrepared(true);
  return { shown, search, setSearch, prepareSearch };
}

interface TaggedEventListOptions {
  events: readonly MatchEvent[];
  /** Another list, such as that of the next board, begins without a selection. */
  list?: string | null;
  filtersOpen?: boolean;
  textsOf?: (events: readonly MatchEvent[], sequences: EventSequences) => SearchTexts;
}

/** The list of an analyst: numbered events with the filters of `EventListFilterBar`, to select one or all of them. */
export function useTaggedEventList({ events, list = null, filtersOpen, textsOf }: TaggedEventListOptions) {
  const players = useMatchPart('allPlayers');
  const sequences = useEventSequences();
  const filters = useEventListFilters(events, players, { defaultOpen: filtersOpen });
  const order = useCallback((found: readonly MatchEvent[]) => sortBySequence(found, sequences), [sequences]);
  const numberedTextsOf = useMemo(
    () => textsOf && ((found: readonly MatchEvent[]) => textsOf(found, sequences)),
    [textsOf, sequences],
  );
  const found = useEventList({ events: filters.visibleEvents, order, textsOf: numberedTextsOf });

  const selection = useSelection(useMatchPart('events'), list);
  const { shown } = found;
  const areAllSelected = shown.length > 0 && shown.every(({ id }) => selection.ids.has(id));
  const toggleAll = () => selection.select(areAllSelected ? [] : shown.map(({ id }) => id));
  return { ...found, filters, sequences, selection: { ...selection, areAllSelected, toggleAll } };
}

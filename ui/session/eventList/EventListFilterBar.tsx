import { ChevronDown, Funnel, X } from 'lucide-react';
import { memo, type ReactNode, useMemo } from 'react';
import { Badge } from '../../core/controls/Badge';
import { IconButton } from '../../core/controls/IconButton';
import { Select, type SelectOption } from '../../core/controls/Select';
import { cx } from '../../core/cx';
import type { Player } from '../../core/data/records';
import { leftToRight } from '../../core/texts/direction';
import { useLang } from '../../core/texts/lang';
import { cleanLabel } from '../../model/cleanLabel';
import { ALL, type CountedOption } from '../../model/eventListFilters';
import { playerLabel, playerLabelIn } from '../../model/playerLabel';
import { translateCleanLabel, translateLabel } from '../../model/uiLabels';
import { type EventListFilterModel, labelFilterValue } from './useEventListFilters';

interface FilterBarProps {
  model: EventListFilterModel;
  allPlayers: readonly Player[];
  /** The list holds the events of one board: there is none to choose. */
  isOfOneBoard?: boolean;
  /** In place of the bar's own frame. */
  className?: string;
}

/** Receivers are stored as ids, which the filters have cleaned like any other value. */
function useShownLabel(allPlayers: readonly Player[]) {
  const { lang } = useLang();
  return useMemo(() => {
    const players = new Map(allPlayers.map((player) => [cleanLabel(player.id), playerLabelIn(player, lang)]));
    return (label: string) => players.get(label) ?? translateLabel(label, lang);
  }, [allPlayers, lang]);
}

/** The filters sort by their English names. */
const byShownName = <Item,>(items: readonly Item[], nameOf: (item: Item) => string, lang: string) =>
  items
    .map((item) => ({ item, name: nameOf(item) }))
    .sort((a, b) => a.name.localeCompare(b.name, lang))
    .map(({ item }) => item);

const withCount = (name: string, count: number) => (
  <>
    <bdi>{name}</bdi> <span className="tabular-nums">({count})</span>
  </>
);

interface FilterProps {
  caption: string;
  value: string;
  onChange: (value: string) => void;
  all: string;
  options: SelectOption<string>[];
  /** Shown in place of the choices when there are none. Left out, there is always something to choose. */
  none?: string;
}

function Filter({ caption, value, onChange, all, options, none }: FilterProps) {
  const { t } = useLang();
  const isEmpty = none !== undefined && options.length === 0;
  const isActive = value !== ALL;
  return (
    <div className="min-w-0">
      <div aria-hidden className="mb-0.5 truncate text-2xs text-muted-foreground short:hidden">
        {caption}
      </div>
      <div className="flex items-center">
        <Select
          size="sm"
          label={caption}
          value={isEmpty ? '' : value}
          onChange={onChange}
          options={[{ value: ALL, label: all }, ...options]}
          placeholder={isEmpty ? none : all}
          disabled={isEmpty}
          className={cx('flex-1', isActive && 'border-primary/60 font-medium')}
        />
        {isActive && <IconButton size="sm" icon={<X />} label={t('clear')} onClick={() => onChange(ALL)} />}
      </div>
    </div>
  );
}

function Chip({ onClear, children }: { onClear: () => void; children: ReactNode }) {
  const { t } = useLang();
  return (
    <Badge tone="primary" className="max-w-full pe-0.5">
      <bdi className="truncate">{children}</bdi>
      <button type="button" aria-label={t('clear')} onClick={onClear} className="rounded-xs p-0.5">
        <X aria-hidden />
      </button>
    </Badge>
  );
}

function ActiveFilters({ model, allPlayers }: FilterBarProps) {
  const { t, lang } = useLang();
  const shownLabel = useShownLabel(allPlayers);
  const { panelFilter, eventFilter, parsedLabelFilter, playerFilter } = model;
  const player = allPlayers.find(({ id }) => id === playerFilter);
  return (
    <div className="mt-1 flex flex-wrap gap-1">
      {panelFilter !== ALL && (
        <Chip onClear={() => model.setPanelFilter(ALL)}>{translateLabel(panelFilter, lang)}</Chip>
      )}
      {eventFilter !== ALL && (
        <Chip onClear={() => model.setEventFilter(ALL)}>{translateCleanLabel(eventFilter, lang)}</Chip>
      )}
      {parsedLabelFilter && (
        <Chip onClear={() => model.setLabelFilter(ALL)}>
          {parsedLabelFilter.event !== undefined &&
            `${translateCleanLabel(parsedLabelFilter.event, lang)} › `}
          {shownLabel(parsedLabelFilter.label)}
        </Chip>
      )}
      {playerFilter !== ALL && (
        <Chip onClear={() => model.setPlayerFilter(ALL)}>{playerLabel(player, t('player'))}</Chip>
      )}
    </div>
  );
}

function Filters({ model, allPlayers, isOfOneBoard }: FilterBarProps) {
  const { t, lang } = useLang();
  const shownLabel = useShownLabel(allPlayers);
  const shownEvent = (label: string) => translateCleanLabel(label, lang);
  const { panelFilter, panelOptions, eventOptions, labelOptions, playerOptions, eventsCount } = model;
  // The chosen board stays, also without events: the list is empty because of it.
  const boards: CountedOption[] =
    panelFilter === ALL || panelOptions.some(([key]) => key === panelFilter)
      ? panelOptions
      : [...panelOptions, [panelFilter, 0]];
  return (
    <div
      className={cx(
        'mt-1 grid max-h-[40vh] grid-cols-2 gap-1.5 overflow-y-auto',
        isOfOneBoard && '*:first:col-span-2',
      )}
    >
      {!isOfOneBoard && (
        <Filter
          caption={t('panel')}
          value={panelFilter}
          onChange={model.setPanelFilter}
          all={t('allPanels', { n: eventsCount })}
          options={boards.map(([key, count]) => ({
            value: key,
            label: withCount(translateLabel(key, lang), count),
          }))}
        />
      )}
      <Filter
        caption={t('eventWord')}
        value={model.eventFilter}
        onChange={model.setEventFilter}
        all={t('allEventsList')}
        none={t('noEventsInList')}
        options={byShownName(eventOptions, ([label]) => shownEvent(label), lang).map(([label, count]) => ({
          value: label,
          label: withCount(shownEvent(label), count),
        }))}
      />
      <Filter
        caption={t('labelWord')}
        value={model.labelFilter}
        onChange={model.setLabelFilter}
        all={t('allLabels')}
        none={t('noLabels')}
        options={byShownName(labelOptions, ({ event }) => shownEvent(event), lang).flatMap(
          ({ event, labels }) =>
            byShownName(labels, ([label]) => shownLabel(label), lang).map(([label, count], index) => ({
              value: labelFilterValue(event, label),
              label: withCount(shownLabel(label), count),
              heading: index === 0 && shownEvent(event),
            })),
        )}
      />
      <Filter
        caption={t('player')}
        value={model.playerFilter}
        onChange={model.setPlayerFilter}
        all={t('allPlayers')}
        none={t('noPlayers')}
        options={playerOptions.map(({ count, ...player }) => ({
          value: player.id,
          label: withCount(playerLabelIn(player, lang), count),
        }))}
      />
    </div>
  );
}

/** Shows and edits the filters of an event list. */
export const EventListFilterBar = memo((props: FilterBarProps) => {
  const { t } = useLang();
  const { model, className } = props;
  const { filtersOpen, activeFilterCount, visibleEvents, eventsCount } = model;
  if (eventsCount === 0) return null;
  return (
    <section aria-label={t('glintFilters')} className={cx('shrink-0', className)}>
      <div className="flex items-center gap-1">
        <button
          type="button"
          aria-expanded={filtersOpen}
          onClick={() => model.setFiltersOpen(!filtersOpen)}
          className="flex h-7 min-w-0 flex-1 items-center gap-2 text-start"
        >
          <Funnel className="size-4 text-muted-foreground" aria-hidden />
          <span className="font-medium">{t('glintFilters')}</span>
          {activeFilterCount > 0 && <Badge tone="primary">{activeFilterCount}</Badge>}
          <span className="flex-1 text-end text-muted-foreground text-xs tabular-nums">
            {leftToRight(`${visibleEvents.length}/${eventsCount}`)}
          </span>
          <ChevronDown
            className={cx('size-4 text-muted-foreground transition-transform', filtersOpen && 'rotate-180')}
            aria-hidden
          />
        </button>
        {activeFilterCount > 0 && (
          <IconButton size="sm" icon={<X />} label={t('clearFilters')} onClick={model.clearAll} />
        )}
      </div>
      {filtersOpen ? <Filters {...props} /> : activeFilterCount > 0 && <ActiveFilters {...props} />}
    </section>
  );
});

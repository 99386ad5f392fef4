/*
 * Shows how often each sub-tag value was given, grouped by button and then by category, for the
 * events a caller passes or else for the match's filtered events. The events are narrowed by type
 * and counted into one tree, which feeds both the list of main tags and the drilldown below it, so
 * the two work from the same counts. Each category's counts go through subTagShares for order,
 * percentages and colours. When the tree is empty, a hint takes the place of the figures.
 */
import { useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { useLang, usePick } from '../../core/texts/lang';
import { EmptyFigures, ReportSection } from '../../figures/reportBlocks';
import { buttonLabelOf, eventTypeDisplayLabel } from '../../model/eventName';
import { isSubTagged, subTagCategoryLabel, subTagCountTree } from '../../model/subTagStats';
import { useMatchPart } from '../../session/MatchContext';
import { SubTagDrilldown } from './SubTagDrilldown';
import { subTagShares } from './subTagShares';

interface SubTagBreakdownProps {
  /** Only events of these types, if any are given. */
  eventTypes?: readonly string[];
  /** What the match shows, if left out. */
  scopedEvents?: readonly MatchEvent[];
  title?: string;
}

/**
 * A missing list counts as empty. This looks at the length alone, not at what the tags say.
 */
const hasSubTags = ({ subTags }: MatchEvent) => (subTags?.length ?? 0) > 0;

/** What was said about events: for each button and category, how often each value was given. */
export function SubTagBreakdown({ eventTypes, scopedEvents, title }: SubTagBreakdownProps) {
  const pick = usePick();
  const { lang } = useLang();
  const filteredEvents = useMatchPart('filteredEvents');
  const players = useMatchPart('allPlayers');
  // An empty eventTypes lets every type through, just as leaving it out does. The memo compares by
  // identity, so a caller that builds a new array on each render has the tree counted anew each
  // time.
  const events = useMemo(() => {
    const all = scopedEvents ?? filteredEvents;
    return eventTypes?.length ? all.filter(({ type }) => eventTypes.includes(type)) : all;
  }, [scopedEvents, filteredEvents, eventTypes]);
  const tree = useMemo(() => subTagCountTree(events, players), [events, players]);
  const heading = title ?? pick('Sub-Tag Breakdown', 'تفاصيل الفئات');
  // Tests the tree and not the events, because there can be events without any sub-tag to count.
  // The hooks stand above this return so that they run in the same order with and without data.
  if (tree.size === 0) {
    return (
      <ReportSection title={heading}>
        <EmptyFigures title={pick('No sub-tags here yet.', 'لا توجد تاجات فرعية هنا بعد.')}>
          {pick(
            'Add details to any event (Outcome, Type …) and confirm them: their statistics show here.',
            'أضف تفاصيل لأي حدث (النتيجة، النوع…) ثم أكّدها لتظهر إحصائياتها هنا.',
          )}
        </EmptyFigures>
      </ReportSection>
    );
  }
  const tagged = events.filter(isSubTagged).length;
  // A later pair overwrites an earlier one in a Map, so a button takes the type of its last event
  // in the list. That type decides how subTagShares judges and colours the button's outcomes.
  const types = new Map(events.map((event) => [buttonLabelOf(event), event.type]));
  return (
    <ReportSection
      title={heading}
      extra={pick(
        `${counted(events.length, 'event')} · ${tagged} tagged`,
        `الأحداث: ${events.length} · بتاج فرعي: ${tagged}`,
      )}
    >
      <div className="gap-x-8 lg:columns-2">
        {[...tree].map(([button, categories]) => (
          <MainTag
            key={button}
            label={eventTypeDisplayLabel(button, lang)}
            type={types.get(button) ?? ''}
            count={events.filter((event) => hasSubTags(event) && buttonLabelOf(event) === button).length}
            categories={categories}
          />
        ))}
      </div>
      <SubTagDrilldown tree={tree} types={types} />
    </ReportSection>
  );
}

interface MainTagProps {
  label: string;
  /** Of its events. */
  type: string;
  /**
   * Events of this button with at least one sub-tag. A category's own total can differ: an event
   * tagged only with a Type counts here but adds nothing to Outcome.
   */
  count: number;
  categories: ReadonlyMap<string, ReadonlyMap<string, number>>;
}

function MainTag({ label, type, count, categories }: MainTagProps) {
  const pick = usePick();
  const { lang } = useLang();
  return (
    <section className="mb-5 break-inside-avoid">
      <h4 className="mb-1.5 flex justify-between gap-2 border-b pb-1 font-semibold">
        <bdi className="truncate">{label}</bdi>
        <span className="shrink-0 font-normal text-muted-foreground text-xs tabular-nums">
          {pick(`${count} ev`, `الأحداث: ${count}`)}
        </span>
      </h4>
      <dl className="grid grid-cols-[minmax(4.5rem,6.5rem)_minmax(0,1fr)] gap-x-3 gap-y-2">
        {[...categories].map(([category, values]) => {
          // The total sums the counts of the values. With Successful 6 and Unsuccessful 3 it is 9,
          // the percentages are 67 and 33, and the flex factors 6 and 3 split the strip 2 to 1.
          // Percentages are rounded one by one, so three equal values show 33% each and add up to
          // 99.
          const { total, shares } = subTagShares({ type, category, values }, lang);
          return (
            <div key={category} className="contents text-xs">
              <dt className="truncate text-muted-foreground" title={subTagCategoryLabel(category, lang)}>
                {subTagCategoryLabel(category, lang)} <span className="tabular-nums">{total}</span>
              </dt>
              <dd className="min-w-0">
                <span className="flex h-2.5 gap-px overflow-hidden rounded-xs" aria-hidden>
                  {shares.map(({ value, label: name, count: given, color }) => (
                    <span
                      key={value}
                      title={`${name}: ${given}`}
                      className="min-w-0.5"
                      style={{ background: color, flex: given }}
                    />
                  ))}
                </span>
                <ul className="mt-0.5 flex flex-wrap gap-x-3.5 gap-y-0.5">
                  {shares.map(({ value, label: name, count: given, percent, color }) => (
                    <li key={value} className="flex items-center gap-1.5">
                      <span className="size-2 shrink-0 rounded-full" style={{ background: color }} />
                      <span>
                        <bdi>{name}</bdi> <b className="ms-0.5 font-semibold tabular-nums">{given}</b>
                        <span className="text-muted-foreground tabular-nums">
                          {' · '}
                          <bdi dir="ltr">{percent}%</bdi>
                        </span>
                      </span>
                    </li>
                  ))}
                </ul>
              </dd>
            </div>
          );
        })}
      </dl>
    </section>
  );
}

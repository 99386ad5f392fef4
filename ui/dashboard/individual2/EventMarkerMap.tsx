import { type MouseEvent, memo, type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { drawWhenSeen } from '../../figures/pictures/pictureQueue';
import { usePlayEvent } from '../../figures/playEvent';
import { REPORT_CARD_CLASSES } from '../../figures/reportCard';
import { sportPercentToMetres, sportPitchAspectClass } from '../../model/pitch/pitchPoints';
import { SportPitch } from '../../model/pitch/SportPitch';
import { outcomeStats } from '../../model/stats/outcomes';
import { towardsGoal } from '../../model/stats/thirds';
import { isLocated } from '../../model/stats/zones';
import { useMatchPart } from '../../session/MatchContext';
import {
  isArrowMarkerKind,
  MARKER_KIND_COLORS,
  type MarkerItem,
  markerFillColor,
  markerItemsOf,
  markerLegendRows,
  OUTCOME_RIM_LEGEND,
  outcomeRimColor,
} from './eventMarkerKind';
import { MarkerLegendIcon, SvgArrow, SvgMarker } from './markerShapes';

interface EventMarkerMapProps {
  events: readonly MatchEvent[];
  attackRight?: boolean;
  title?: ReactNode;
  /** Less room between the entries of the legend. */
  compactLegend?: boolean;
}

/** Symbols that are added to the drawing at a time: thousands at once would hold the page for a second. */
const PORTION = 250;
/** In metres, where nobody tagged the end. */
const STUB = 4.5;

/** Events on the pitch, each kind by its own symbol. A press on one plays it. */
export function EventMarkerMap({
  events,
  attackRight = true,
  title,
  compactLegend = false,
}: EventMarkerMapProps) {
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const portions = useMemo(() => {
    const items = markerItemsOf(events.filter(isLocated));
    return Array.from({ length: Math.ceil(items.length / PORTION) }, (_, index) =>
      items.slice(index * PORTION, (index + 1) * PORTION),
    );
  }, [events]);
  const stats = useMemo(() => outcomeStats(events), [events]);
  return (
    <div className="min-w-0">
      {(title || stats.judged > 0) && (
        <div className="mb-1 flex flex-wrap items-baseline gap-x-3 text-xs">
          {title && <h4 className="min-w-0 flex-1 font-semibold">{title}</h4>}
          <Count name={pick('All', 'الكل')} count={stats.total} />
          <Count name={pick('OK', 'ناجح')} count={stats.success} />
          <Count name={pick('Fail', 'غير ناجح')} count={stats.fail} />
          {stats.rate !== null && <bdi className="font-semibold tabular-nums">{stats.rate}%</bdi>}
        </div>
      )}
      {portions.length === 0 ? (
        <div className={cx(REPORT_CARD_CLASSES.emptyPitch, 'w-full', sportPitchAspectClass(sport))}>
          {pick('No located events', 'لا مواقع مسجّلة')}
        </div>
      ) : (
        <Drawing portions={portions} attackRight={attackRight} sport={sport} />
      )}
      <Legend events={events} compact={compactLegend} />
    </div>
  );
}

const Count = ({ name, count }: { name: string; count: number }) => (
  <span className="text-muted-foreground">
    {name}: <b className="font-semibold text-foreground tabular-nums">{count}</b>
  </span>
);

interface DrawingProps {
  portions: readonly (readonly MarkerItem[])[];
  attackRight: boolean;
  sport?: string;
}

function Drawing({ portions, attackRight, sport }: DrawingProps) {
  const play = usePlayEvent();
  const place = useRef<HTMLDivElement>(null);
  const [drawn, setDrawn] = useState(1);
  useEffect(() => {
    if (drawn >= portions.length || !place.current) return;
    return drawWhenSeen(place.current, () => flushSync(() => setDrawn(drawn + 1)));
  }, [drawn, portions]);

  const playAt = ({ target }: MouseEvent) => {
    const id = target instanceof Element && target.closest<SVGElement>('[data-event]')?.dataset.event;
    const hit = portions.flat().find(({ e }) => e.id === id);
    if (hit) play?.(hit.e);
  };
  return (
    <div ref={place} className={cx('w-full overflow-hidden rounded-md', sportPitchAspectClass(sport))}>
      <SportPitch
        sport={sport}
        data-whole=""
        direction="ltr"
        onClick={play && playAt}
        className={cx('size-full', play && '[&_[data-event]]:cursor-pointer')}
      >
        <g opacity={0.95}>
          {portions.slice(0, drawn).map((items) => (
            <Markers key={items[0]!.e.id} items={items} attackRight={attackRight} sport={sport} />
          ))}
        </g>
      </SportPitch>
    </div>
  );
}

interface MarkersProps {
  items: readonly MarkerItem[];
  attackRight: boolean;
  sport?: string;
}

const Markers = memo(function Markers({ items, attackRight, sport }: MarkersProps) {
  const placeOf = (x: number, y: number) => sportPercentToMetres(towardsGoal(x, attackRight), y, sport);
  return items.map(({ e, kind, outcome }) => {
    const at = placeOf(e.x!, e.y!);
    const look = { fill: markerFillColor(kind, outcome), stroke: outcomeRimColor(outcome) };
    // A map of both teams leaves the away team's attack on the left; its own map turns it round.
    const forward = attackRight && e.teamId === 'away' ? -STUB : STUB;
    const end = e.endX != null && e.endY != null ? placeOf(e.endX, e.endY) : { x: at.x + forward, y: at.y };
    return (
      <g key={e.id} data-event={e.id}>
        {isArrowMarkerKind(kind) ? (
          <SvgArrow from={at} to={end} dashed={kind === 'carry' || kind === 'dribble'} {...look} />
        ) : (
          <SvgMarker kind={kind} at={at} {...look} />
        )}
      </g>
    );
  });
});

function Legend({ events, compact }: { events: readonly MatchEvent[]; compact: boolean }) {
  const { lang } = useLang();
  const pick = usePick();
  const rows = useMemo(() => markerLegendRows(events), [events]);
  const list = cx('flex flex-wrap', compact ? 'gap-x-2.5' : 'gap-x-4 gap-y-1');
  return (
    <div className="mt-1.5 text-2xs text-muted-foreground">
      <h5 className="sr-only">{pick('Marker legend', 'دليل العلامات')}</h5>
      {rows.length > 0 && (
        <ul className={cx(list, 'mb-1 border-white/12 border-b pb-1')}>
          {rows.map(({ kind, labelEn, labelAr }) => (
            <li key={kind} className="flex items-center gap-1">
              <MarkerLegendIcon kind={kind} color={MARKER_KIND_COLORS[kind]} />
              {pick(labelEn, labelAr)}
            </li>
          ))}
        </ul>
      )}
      <ul className={list}>
        {OUTCOME_RIM_LEGEND.map(({ key, fill, ...names }) => (
          <li key={key} className="flex items-center gap-1">
            <span
              className="size-2.5 rounded-full border-2"
              style={{ background: fill, borderColor: outcomeRimColor(key) }}
            />
            {names[lang]}
          </li>
        ))}
      </ul>
    </div>
  );
}

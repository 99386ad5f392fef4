/*
 * Draws located events as symbols on a pitch, with counts above and a legend below. The events
 * become marker items, which are sorted into layers and cut into portions; the drawing starts with
 * one portion and adds the others step by step. Places are turned towards the goal and then
 * converted to metres, both for drawing and for finding what a press meant, so the two must stay
 * alike. Size and opacity of the symbols depend on their number and on the zoom.
 */
import { type MouseEvent, memo, type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { markerAt } from '../../figures/pictures/markerAt';
import { drawWhenSeen } from '../../figures/pictures/pictureQueue';
import { useZoom } from '../../figures/pictures/useZoom';
import { usePlayEvent } from '../../figures/playEvent';
import { REPORT_CARD_CLASSES } from '../../figures/reportCard';
import { type MarkLook, markLook } from '../../model/images/crowding';
import {
  sportPercentToMetres,
  sportPitchAspectClass,
  sportPointFromPointer,
} from '../../model/pitch/pitchPoints';
import { SportPitch } from '../../model/pitch/SportPitch';
import { outcomeStats } from '../../model/stats/outcomes';
import { pointTowardsGoal } from '../../model/stats/thirds';
import { isLocated } from '../../model/stats/zones';
import { useMatchPart } from '../../session/MatchContext';
import {
  isArrowMarkerKind,
  MARKER_KIND_COLORS,
  type MarkerItem,
  type MarkerKind,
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
/** Of the symbols, in metres. */
const USUAL_RADIUS = 2.4;
/** In pixels of the screen. */
const REACH_PX = 12;
/** Goals stand out of any crowd. */
const LEAST_GOAL = 0.4;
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
  // Sorting comes before cutting, so the layers hold across portions: SVG paints later elements on
  // top, and goals come last. 600 items give portions of 250, 250 and 100. No items give no
  // portions, and the empty pitch is shown.
  const portions = useMemo(() => {
    const items = markerItemsOf(events.filter(isLocated)).sort((a, b) => layerOf(a.kind) - layerOf(b.kind));
    return Array.from({ length: Math.ceil(items.length / PORTION) }, (_, index) =>
      items.slice(index * PORTION, (index + 1) * PORTION),
    );
  }, [events]);
  // Taken from the events with and without a place, so the counts can be higher than the number of
  // symbols on the pitch.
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

/** Long arrows would cover the symbols, and all of them the goals. */
const layerOf = (kind: MarkerKind) => (kind === 'goal' ? 2 : isArrowMarkerKind(kind) ? 0 : 1);

interface DrawingProps {
  /**
   * Neither the list nor a portion in it is empty: the map shows a text instead of the drawing
   * when there are no items, and the first item of a portion gives its key.
   */
  portions: readonly (readonly MarkerItem[])[];
  attackRight: boolean;
  sport?: string;
}

function Drawing({ portions, attackRight, sport }: DrawingProps) {
  const play = usePlayEvent();
  const place = useRef<HTMLDivElement>(null);
  const field = sportPercentToMetres(100, 100, sport);
  const zoom = useZoom(place, field.x);
  // Portions still to come are counted too, so that the symbols get their final size and opacity
  // at once and don't change with each portion added.
  const count = portions.reduce((sum, { length }) => sum + length, 0);
  const { scale, alpha, arrow } = markLook(count, USUAL_RADIUS, { w: field.x, h: field.y }, zoom);
  const [drawn, setDrawn] = useState(1);
  // Each run asks for one more portion; the new value of drawn then runs the effect again until
  // none is left. React uses what drawWhenSeen returns as the cleanup, on unmount and before the
  // next run. With flushSync the symbols are in the page before the callback returns, so the
  // queue's turn includes the work of rendering them.
  useEffect(() => {
    if (drawn >= portions.length || !place.current) return;
    return drawWhenSeen(place.current, () => flushSync(() => setDrawn(drawn + 1)));
  }, [drawn, portions]);

  // One handler on the pitch serves all the symbols. A press on a symbol finds the event through
  // the data-event of the group around it; the search by distance is used only when that gives no
  // event.
  const playAt = (press: MouseEvent<SVGSVGElement>) => {
    const { target } = press;
    const id = target instanceof Element && target.closest<SVGElement>('[data-event]')?.dataset.event;
    const all = portions.flat().map(({ e }) => e);
    const hit = all.find((event) => event.id === id) ?? eventNear(press, all);
    if (hit) play?.(hit);
  };
  /** Symbols are small where there are many: a press beside one still means it. */
  const eventNear = (press: MouseEvent<SVGSVGElement>, all: readonly MatchEvent[]) => {
    const at = sportPointFromPointer(press, sport);
    const { x, y } = sportPercentToMetres(at.x, at.y, sport);
    // Reach is given in screen pixels but compared in metres, hence the division: at a zoom of 4
    // pixels to the metre, 12 pixels are 3 metres. The reach on the screen stays the same however
    // large the map is.
    const places = all.map((event) => ({
      event,
      r: REACH_PX / zoom,
      ...sportPercentToMetres(...pointTowardsGoal(event.x!, event.y!, attackRight), sport),
    }));
    return markerAt(places, x, y);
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
        <g>
          {portions.slice(0, drawn).map((items) => (
            <Markers
              key={items[0]!.e.id}
              items={items}
              attackRight={attackRight}
              sport={sport}
              scale={scale}
              alpha={alpha}
              arrowAlpha={arrow.alpha}
            />
          ))}
        </g>
      </SportPitch>
    </div>
  );
}

interface MarkersProps extends Pick<MarkLook, 'scale' | 'alpha'> {
  arrowAlpha: number;
  items: readonly MarkerItem[];
  attackRight: boolean;
  sport?: string;
}

/**
 * Memoised so that a new portion doesn't render the earlier ones again: their items are the same
 * arrays and their look doesn't depend on how many portions are drawn.
 */
const Markers = memo(function Markers({ items, attackRight, sport, scale, alpha, arrowAlpha }: MarkersProps) {
  const placeOf = (x: number, y: number) =>
    sportPercentToMetres(...pointTowardsGoal(x, y, attackRight), sport);
  return items.map(({ e, kind, outcome }) => {
    // The coordinates are taken as present because the map lets through only events that pass
    // isLocated.
    const at = placeOf(e.x!, e.y!);
    const look = { fill: markerFillColor(kind, outcome), stroke: outcomeRimColor(outcome) };
    // A map of both teams leaves the away team's attack on the left; its own map turns it round.
    const forward = attackRight && e.teamId === 'away' ? -STUB : STUB;
    // An arrow needs both end coordinates, and the test against null lets an end at 0 count.
    // Otherwise a level stub is drawn from the place already turned: with attackRight, a home
    // event at 60 metres ends at 64.5 and an away event there at 55.5.
    const end = e.endX != null && e.endY != null ? placeOf(e.endX, e.endY) : { x: at.x + forward, y: at.y };
    // Symbols that are not arrows are moved to the origin, scaled and moved back, so they shrink
    // around their own place instead of sliding towards the corner. Arrows get the scale as a
    // prop, since scaling their group would shift the far end.
    return (
      <g
        key={e.id}
        data-event={e.id}
        opacity={kind === 'goal' ? 1 : isArrowMarkerKind(kind) ? arrowAlpha : alpha}
      >
        {isArrowMarkerKind(kind) ? (
          <SvgArrow
            from={at}
            to={end}
            dashed={kind === 'carry' || kind === 'dribble'}
            isGoal={kind === 'goal'}
            scale={kind === 'goal' ? Math.max(scale, LEAST_GOAL) : scale}
            {...look}
          />
        ) : (
          <g transform={`translate(${at.x} ${at.y}) scale(${scale}) translate(${-at.x} ${-at.y})`}>
            <SvgMarker kind={kind} at={at} {...look} />
          </g>
        )}
      </g>
    );
  });
});

function Legend({ events, compact }: { events: readonly MatchEvent[]; compact: boolean }) {
  const { lang } = useLang();
  const pick = usePick();
  // Without rows the list of kinds is left out together with its border; the rims of the outcomes
  // are listed all the same.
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

/*
 * Draws the located events of a list on a pitch with a timeline, lets the reader narrow them by
 * outcome, and plays the event whose marker is pressed. Events pass through two filters, first by
 * place and then by outcome, and the result feeds the picture, the marker layout, the count and
 * the notes alike. Picture and markers are built from the same events and options, which is what
 * makes a press land on the mark that is seen.
 */
import { type MouseEvent, useCallback, useMemo, useState } from 'react';
import { Segmented } from '../../core/controls/Segmented';
import type { MatchEvent, Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import {
  type ActionMapOptions,
  actionMapNotes,
  renderActionMap,
  TIMELINE_HEIGHT,
} from '../../model/images/actionMap';
import { actionMarkerLayout } from '../../model/images/actionMarkers';
import type { PictureOptions } from '../../model/images/canvas';
import { OUTCOME_FILL_COLORS, OUTCOME_NAMES } from '../../model/images/outcomeColors';
import { outcomeClassOf } from '../../model/stats/outcomes';
import { isLocated } from '../../model/stats/zones';
import { useMatchPart } from '../../session/MatchContext';
import { usePlayEvent } from '../playEvent';
import { REPORT_CARD_CLASSES } from '../reportCard';
import { eventUnder } from './markerAt';
import { PlotLegend } from './PlotLegend';
import { ReportPicture } from './ReportPicture';

interface EventSpotsImageProps {
  events: readonly MatchEvent[];
  players: readonly Player[];
  label: string;
  attackRight?: boolean;
  teamLabel?: string;
  /** False in a small picture: the choice of outcomes has no room there. */
  canFilter?: boolean;
}

type Shown = 'all' | 'success' | 'fail';

const WIDTH = 640;
const PITCH_HEIGHT = 400;
/**
 * The whole picture, pitch and timeline together. The options below give the pitch height alone,
 * while the hit test needs this full size to convert the pointer's position.
 */
const SIZE = [WIDTH, PITCH_HEIGHT + TIMELINE_HEIGHT] as const;

/** Where events happened, who did them and how they ended. A press on a marker plays its event. */
export function EventSpotsImage({
  events,
  players,
  label,
  attackRight = true,
  teamLabel,
  canFilter = true,
}: EventSpotsImageProps) {
  const pick = usePick();
  const play = usePlayEvent();
  const { sport } = useMatchPart('match');
  const [shown, setShown] = useState<Shown>('all');
  // The event under the pointer, if any. It sets the cursor and shows the hint.
  const [pointed, setPointed] = useState<MatchEvent>();

  const located = useMemo(() => events.filter(isLocated), [events]);
  // Anything whose class is not 'success' counts as 'fail', so the two choices split the located
  // events without a rest: of 10 with 6 successes, the one shows 6/10 and the other 4/10.
  const drawn = useMemo(
    () =>
      shown === 'all'
        ? located
        : located.filter((event) => (outcomeClassOf(event) === 'success') === (shown === 'success')),
    [located, shown],
  );
  // One memoized object for both the layout and the drawing. Were it built anew at each render,
  // every move onto another marker would change `draw` and cause a new drawing.
  const options = useMemo(
    (): ActionMapOptions => ({
      width: WIDTH,
      height: PITCH_HEIGHT,
      attackRight,
      teamLabel,
      halfLabel: label,
      drawHalfLabel: false,
      dark: true,
      sport,
    }),
    [attackRight, teamLabel, label, sport],
  );
  // Laid out without the scale: positions stay in the pixels of `SIZE`, however large or sharp the
  // picture is drawn.
  const markers = useMemo(() => actionMarkerLayout(drawn, players, options), [drawn, players, options]);
  const draw = useCallback(
    (scale: PictureOptions) => renderActionMap(drawn, players, { ...options, ...scale }),
    [drawn, players, options],
  );

  // `currentTarget` is the frame that has the listener, not the image inside it that may have been
  // hit, so the position is measured against the whole picture.
  const eventAt = ({ currentTarget, clientX, clientY }: MouseEvent) =>
    eventUnder(markers, SIZE)(currentTarget, clientX, clientY);
  // A press beside all markers does nothing. `play` may be missing, and then neither this listener
  // nor those for the pointer are attached, so no hint appears either.
  const playAt = (event: MouseEvent) => {
    const hit = eventAt(event);
    if (hit) play?.(hit);
  };

  return (
    <figure className={REPORT_CARD_CLASSES.frame}>
      <figcaption className="mb-1 flex flex-wrap items-center gap-x-2 gap-y-1 font-semibold text-xs">
        <span className="min-w-0 flex-1 truncate uppercase">{label}</span>
        {canFilter && (
          <Segmented
            size="sm"
            label={pick('Outcome filter', 'فلتر النتيجة')}
            value={shown}
            onChange={setShown}
            options={[
              { value: 'all', label: pick('All', 'الكل') },
              { value: 'success', label: pick('OK', 'ناجح') },
              { value: 'fail', label: pick('Miss', 'فاشل') },
            ]}
          />
        )}
        <bdi dir="ltr" className="min-w-6 text-end text-primary-text tabular-nums">
          {shown === 'all' ? drawn.length : `${drawn.length}/${located.length}`}
        </bdi>
      </figcaption>
      <ReportPicture
        size={SIZE}
        draw={draw}
        label={label}
        empty={
          drawn.length === 0 && (
            <>
              <b className="font-semibold">{label}</b>
              {located.length === 0
                ? pick('No located events', 'لا أحداث بمواقع')
                : pick('No events for this filter', 'لا نتائج لهذا الفلتر')}
            </>
          )
        }
        {...(play && {
          onClick: playAt,
          // Setting the same event again lets React skip the update, so moving about within one
          // marker costs little.
          onMouseMove: (event) => setPointed(eventAt(event)),
          onMouseLeave: () => setPointed(undefined),
        })}
        style={{ cursor: pointed && 'pointer' }}
      >
        {pointed && (
          <span className="pointer-events-none absolute start-2 bottom-2 rounded-sm bg-black/75 px-1.5 py-0.5 text-2xs text-white">
            {pick('Click to play event', 'اضغط لتشغيل الحدث')}
          </span>
        )}
      </ReportPicture>
      {drawn.length > 0 && <Notes events={drawn} sport={sport} />}
    </figure>
  );
}

/** How the events ended, between the minutes of the first and the last: time runs to the right in both languages. */
function Notes({ events, sport }: { events: readonly MatchEvent[]; sport?: string }) {
  // The outer row is fixed to left-to-right to keep the first minute on the left. The legend
  // between them gets the direction of the language back.
  const { lang, dir } = useLang();
  const { outcomes, first, last } = useMemo(() => actionMapNotes(events, { sport }), [events, sport]);
  return (
    <div dir="ltr" className="mt-1 flex items-baseline justify-between gap-3 text-2xs text-muted-foreground">
      <span className="tabular-nums">{first}</span>
      <div dir={dir}>
        <PlotLegend
          entries={outcomes.map((outcome) => ({
            color: OUTCOME_FILL_COLORS[outcome],
            shape: 'dot',
            label: OUTCOME_NAMES[outcome][lang],
          }))}
        />
      </div>
      <span className="tabular-nums">{last}</span>
    </div>
  );
}

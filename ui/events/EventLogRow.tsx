/*
 * Draws one event of the log: tick box, coloured label, person, team, time and clip length, with
 * sub-tags and notes below. The row keeps a single state of its own, whether it is in use by
 * pointer or focus, and shows its tools just then. What the user does goes out through the shared
 * actions object, so the row changes no event itself. The clip edge handles are the exception:
 * they get the event directly and not through those actions.
 */
import { Pencil, Play, Trash2 } from 'lucide-react';
import { memo, useState } from 'react';
import { cx } from '../core/cx';
import type { MatchEvent, Player } from '../core/data/records';
import { withTurnedArrows } from '../core/texts/direction';
import { useLang, usePick } from '../core/texts/lang';
import { eventPerson, isPlayersEvent } from '../model/eventPerson';
import { formatClock } from '../model/format';
import { eventMarkerColor } from '../model/gamePhaseMarkers';
import { setReceiverSubTag } from '../model/matchEventRows';
import { displaySubTags } from '../model/subTagStats';
import { translateSequenceLabel } from '../model/uiLabels';
import { ClipEdgeHandle } from '../session/eventList/ClipEdgeHandle';
import { typedNotes } from '../session/eventList/eventEdits';
import { RowAction } from '../session/eventList/RowAction';
import { TickBox } from '../session/eventList/TickBox';
import { boardBadge } from './eventSearch';

/** What can be done with an event of the list. These functions stay the same while the list is open. */
export interface RowActions {
  /**
   * Ticking and jumping need just the id; the other three actions take the whole event.
   */
  toggle: (id: string) => void;
  goTo: (id: string) => void;
  play: (event: MatchEvent) => void;
  edit: (event: MatchEvent) => void;
  remove: (event: MatchEvent) => void;
}

interface EventLogRowProps {
  event: MatchEvent;
  /** With its number among its like. */
  label: string;
  players: readonly Player[];
  /**
   * The name itself and not the team's side: a plain string compares by value, which suits the
   * remembered row.
   */
  teamName: string;
  isSelected: boolean;
  actions: RowActions;
}

/**
 * Lies over the end of the row instead of taking up room, so the text does not shift when the
 * tools appear. The inherited background covers the text beneath in the row's present colour. The
 * two handles stand left to right in Arabic too, with the clip's start on the left.
 */
function RowTools({ event, actions }: Pick<EventLogRowProps, 'event' | 'actions'>) {
  const pick = usePick();
  return (
    <div className="absolute end-0 top-0 flex h-6 items-center gap-0.5 bg-inherit ps-2 pe-1.5">
      <div
        dir="ltr"
        title={pick('Drag sideways to trim the clip', 'اسحب أفقياً لتعديل بداية/نهاية المقطع')}
        className="flex gap-0.5"
      >
        <ClipEdgeHandle event={event} side="start" />
        <ClipEdgeHandle event={event} side="end" />
      </div>
      <RowAction
        label={pick('Play clip in main player', 'تشغيل المقطع في المشغّل')}
        icon={<Play />}
        onClick={() => actions.play(event)}
      />
      <RowAction label={pick('Edit', 'تعديل')} icon={<Pencil />} onClick={() => actions.edit(event)} />
      <RowAction label={pick('Delete', 'حذف')} icon={<Trash2 />} onClick={() => actions.remove(event)} />
    </div>
  );
}

/** Remembered: a new tag draws the list anew, but not the rows that stay as they are. */
export const EventLogRow = memo((props: EventLogRowProps) => {
  // The row is skipped when each prop is identical to the last one. The label is a string, so
  // working it out again does no harm; but if a new tag moves this event from third to fourth of
  // its like, the label differs and the row is drawn.
  const { event, label, players, teamName, isSelected, actions } = props;
  const { lang } = useLang();
  const pick = usePick();
  // Thirty rows with all their tools would make scrolling slow: the one in use has them.
  const [isInUse, setInUse] = useState(false);
  const { startClip, endClip } = event;
  const notes = typedNotes(event, players);
  const shownLabel = translateSequenceLabel(label, lang);
  // The dot shows this colour in full. The label takes 30% of it mixed into the text colour, so it
  // stays readable on light and dark backgrounds.
  const color = eventMarkerColor(event);
  const person = eventPerson(event, players);
  // The receiver has a field of its own and is merged into the sub-tags first, so it is shown in
  // the same way as they are.
  const subTags = displaySubTags(setReceiverSubTag(event.subTags, event.receiverId), players, lang);
  // False when either edge is missing, and then no length is shown. A clip from 12 to 15.5 gives
  // "3.5"; an end before the start gives "0.0" instead of a negative length.
  const length =
    startClip !== undefined && endClip !== undefined && Math.max(0, endClip - startClip).toFixed(1);
  // Leaving with the pointer keeps the tools while the focus is inside the row, and moving the
  // focus from one button to the next keeps them too. Without these checks a keyboard user would
  // lose the button being used. The tick box and the tools stand beside the large button, not in
  // it, since buttons must not be nested. The colour of a selected row wins over that of one in
  // use.
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a layout of its own
    <div
      role="group"
      aria-label={shownLabel}
      onPointerEnter={() => setInUse(true)}
      onPointerLeave={({ currentTarget }) => setInUse(currentTarget.contains(document.activeElement))}
      onFocus={() => setInUse(true)}
      onBlur={({ currentTarget, relatedTarget }) => setInUse(currentTarget.contains(relatedTarget))}
      className={cx(
        'relative flex gap-2 border-b bg-card ps-2.5 text-xs leading-4',
        isSelected
          ? 'bg-[color-mix(in_oklab,var(--color-primary)_16%,var(--color-card))]'
          : isInUse && 'bg-surface-2',
      )}
    >
      <TickBox isTicked={isSelected} onToggle={() => actions.toggle(event.id)} className="mt-1.5" />
      <button
        type="button"
        onClick={() => actions.goTo(event.id)}
        className="min-w-0 flex-1 py-1.5 pe-2.5 text-start focus-visible:-outline-offset-2"
      >
        <span className="flex items-baseline gap-1.5">
          <span style={{ background: color }} className="size-2 shrink-0 rounded-full" />
          <b
            style={{ color: `color-mix(in oklab, ${color} 30%, var(--color-foreground))` }}
            className="shrink-0 font-semibold"
          >
            {shownLabel}
          </b>
          {/* What has no room goes into a second line, which is not seen: the first name is read whole, not two stumps. */}
          <span className="flex h-4 min-w-0 flex-wrap gap-x-1 overflow-hidden text-muted-foreground *:max-w-full *:truncate">
            {person && <bdi className="text-foreground/85">{person}</bdi>}
            <span>
              {person && '· '}
              <bdi>{teamName}</bdi>
            </span>
            {!isPlayersEvent(event) && (
              <span title={event.panelName}>
                · <bdi>{boardBadge(event, lang)}</bdi>
              </span>
            )}
          </span>
          <span className="ms-auto shrink-0 ps-1 text-muted-foreground tabular-nums">
            {formatClock(event.timestamp)}
            {length !== false && (
              <span title={pick('Clip duration', 'مدة المقطع')}>
                {' · '}
                <bdi>{pick(`${length}s`, `${length}ث`)}</bdi>
              </span>
            )}
          </span>
        </span>
        {(subTags.length > 0 || notes) && (
          <span className="wrap-anywhere mt-0.5 block ps-3.5 text-muted-foreground">
            {subTags.map(({ category, value }) => (
              <span key={`${category}:${value}`} title={`${category}: ${value}`} className="me-2">
                {category}: <bdi className="text-foreground">{value}</bdi>
              </span>
            ))}
            {notes && <bdi className="whitespace-pre-line">{withTurnedArrows(notes)}</bdi>}
          </span>
        )}
      </button>
      {isInUse && <RowTools event={event} actions={actions} />}
    </div>
  );
});

import { createPortal } from 'react-dom';
import { useOverlayContainer } from '../../core/page/useOverlayContainer';
import { withTurnedArrows } from '../../core/texts/direction';
import { useLang } from '../../core/texts/lang';
import { withoutPlaceNote } from '../../model/eventPlace';
import { type EventSequences, eventSequenceLabel } from '../../model/eventSequence';
import { formatClock } from '../../model/format';
import { isGoalPlace } from '../../model/goalPoint';
import { translateSequenceLabel, translateSubTagWord } from '../../model/uiLabels';
import { useMatchPart } from '../MatchContext';
import type { HoveredEvent } from './TimelineLane';
import { ownSubTags } from './timelineClip';

const HALF_WIDTH = 130;

/** What is known of the event under the pointer, above its lane. */
export function EventCard({ hovered, sequences }: { hovered: HoveredEvent; sequences: EventSequences }) {
  const { lang, dir } = useLang();
  const players = useMatchPart('allPlayers');
  const container = useOverlayContainer();
  const { marker, x, top, isBrief } = hovered;
  const { event } = marker;
  const player = players.find(({ id }) => id === event.playerId)?.name;
  const label = translateSequenceLabel(eventSequenceLabel(event, sequences), lang);
  const subTags = ownSubTags(event).filter((tag) => !isGoalPlace(tag));
  const notes = withoutPlaceNote(event.notes ?? '');
  const time = formatClock(event.timestamp);
  return createPortal(
    <div
      dir={dir}
      style={{
        left: Math.min(innerWidth - HALF_WIDTH - 4, Math.max(HALF_WIDTH + 4, x)),
        bottom: innerHeight - top + 4,
      }}
      className="-translate-x-1/2 pointer-events-none fixed z-[60] max-w-65 rounded-md border bg-popover px-2 py-1 text-popover-foreground text-xs shadow-lg"
    >
      <p className="font-medium">
        <bdi>{label}</bdi>
        {isBrief && ` · ${time}`}
      </p>
      {!isBrief && (
        <>
          <p className="text-muted-foreground">
            {player && <bdi>{player}</bdi>}
            {player && ' • '}
            {time}
          </p>
          <ul className="flex flex-wrap gap-1 empty:hidden">
            {subTags.map(({ category, value }) => (
              <li key={`${category} ${value}`} className="rounded-sm bg-foreground/8 px-1 text-2xs">
                <bdi>{translateSubTagWord(value, lang)}</bdi>
              </li>
            ))}
          </ul>
          {notes && (
            <p dir="auto" className="line-clamp-3 text-muted-foreground">
              {withTurnedArrows(notes)}
            </p>
          )}
        </>
      )}
    </div>,
    container,
  );
}

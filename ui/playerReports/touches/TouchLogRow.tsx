/*
 * Renders one line of the touch log: time, clip length, event name, sub-tags, position and, if
 * someone wrote any, the notes below. When playing is possible, the name's button is stretched
 * over the whole row and the time's button lies above it, so one row offers two actions.
 * writtenNotes is shared with PlayerTouches, which needs it to know a row's height before it is
 * drawn.
 */
import { Play } from 'lucide-react';
import { cx } from '../../core/cx';
import type { MatchEvent, Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { usePlayEvent } from '../../figures/playEvent';
import { eventTypeDisplayLabel } from '../../model/eventName';
import { eventTimeText } from '../../model/stats/matchTime';
import { displaySubTags } from '../../model/subTagStats';
import { useMatchOperations } from '../../session/MatchContext';

interface TouchLogRowProps {
  event: MatchEvent;
  players: readonly Player[];
}

/** What tagging notes by itself stands elsewhere in the row: the receiver, the place and the length. */
export const writtenNotes = ({ notes }: Pick<MatchEvent, 'notes'>): string =>
  (notes ?? '')
    .split(' • ')
    .filter((part) => !/^(?:→ |@ \(|Duration: )/.test(part.trim()))
    .join(' • ')
    .trim();

/** One event of a player. A press plays it; one on its time also takes the match's video there. */
export function TouchLogRow({ event, players }: TouchLogRowProps) {
  const pick = usePick();
  const { lang } = useLang();
  // When this is falsy, the name and time are plain text and the row has no hover colour. The icon
  // is then made invisible, not removed, so that it keeps its grid column and rows stay aligned.
  const play = usePlayEvent();
  const { goToEvent } = useMatchOperations();
  // Each pair is shown just when both halves are there, and 0 counts as there. A clip from 12.4 to
  // 15.9 reads 3.5; one that ends before it starts reads 0.0.
  const { startClip, endClip, x, y } = event;
  // Notes are split at the bullets and the automatic parts dropped: "→ 7 • good first touch •
  // Duration: 3s" leaves "good first touch". If nothing is left, the text is empty and the second
  // line isn't drawn.
  const notes = writtenNotes(event);
  const name = <bdi>{eventTypeDisplayLabel(event.type, lang)}</bdi>;
  const time = eventTimeText(event);
  return (
    <div className={cx('group/touch relative rounded-sm px-2', play && 'hover:bg-foreground/7')}>
      <div className="grid h-7 grid-cols-[0.875rem_2.75rem_2.5rem_minmax(0,1fr)_auto] items-center gap-2">
        <Play
          className={cx(
            'size-3 text-muted-foreground group-hover/touch:fill-current group-hover/touch:text-primary-text',
            !play && 'invisible',
          )}
          aria-hidden
        />
        {play ? (
          <button
            type="button"
            title={pick('Seek video', 'انتقل في الفيديو')}
            onClick={() => {
              // Moves the match's video before the clip is played. The two buttons are siblings,
              // not nested, so a press here doesn't also trigger the one that covers the row.
              goToEvent(event.id);
              play(event);
            }}
            className="z-1 rounded-sm text-start text-muted-foreground tabular-nums hover:text-foreground hover:underline"
          >
            <bdi dir="ltr">{time}</bdi>
          </button>
        ) : (
          <bdi dir="ltr" className="text-muted-foreground tabular-nums">
            {time}
          </bdi>
        )}
        <span
          className="text-2xs text-muted-foreground tabular-nums"
          title={pick('Clip duration', 'مدة المقطع')}
        >
          {startClip != null && endClip != null && (
            <bdi>
              {Math.max(0, endClip - startClip).toFixed(1)}
              {lang === 'ar' ? 'ث' : 's'}
            </bdi>
          )}
        </span>
        <span className="flex min-w-0 items-center gap-1 overflow-hidden whitespace-nowrap">
          {play ? (
            // Its area is the whole row, under the button of the time.
            <button
              type="button"
              title={pick('Play clip', 'تشغيل المقطع')}
              onClick={() => play(event)}
              className="shrink-0 text-start after:absolute after:inset-0 after:rounded-sm focus-visible:outline-none focus-visible:after:outline-2 focus-visible:after:outline-ring focus-visible:after:-outline-offset-2"
            >
              {name}
            </button>
          ) : (
            name
          )}
          {displaySubTags(event.subTags, players, lang).map(({ category, value }) => (
            <span
              key={`${category}:${value}`}
              title={`${category}: ${value}`}
              className="rounded-xs bg-foreground/7 px-1.5 text-2xs leading-4.5"
            >
              <bdi>{value}</bdi>
            </span>
          ))}
        </span>
        {x != null && y != null && (
          <bdi dir="ltr" className="text-2xs text-muted-foreground tabular-nums">
            ({Math.round(x)}, {Math.round(y)})
          </bdi>
        )}
      </div>
      {notes && (
        <p className="h-5 truncate ps-5.5 text-muted-foreground text-xs" title={notes}>
          <bdi>{notes}</bdi>
        </p>
      )}
    </div>
  );
}

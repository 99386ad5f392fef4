import { Play } from 'lucide-react';
import type { ReactNode } from 'react';
import { cx } from '../core/cx';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { eventClipWindow } from '../model/clipWindow';
import { eventDisplayName } from '../model/eventName';
import { playerLabel } from '../model/playerLabel';
import { eventTimeText } from '../model/stats/matchTime';
import { useMatchPart } from '../session/MatchContext';
import { NumberedName } from './NumberedName';
import { usePlayEvent } from './playEvent';

interface ClipRowProps {
  event: MatchEvent;
  /** In place of the length of the clip. */
  length?: ReactNode;
  /** In place of who did it. */
  person?: ReactNode;
  /** In a list of one kind of event its name says nothing: the player stands alone. */
  playerOnly?: boolean;
}

const ROW =
  'grid h-7 w-full grid-cols-[0.875rem_2.75rem_minmax(0,1fr)_auto] items-center gap-2 rounded-sm px-2 text-start';

/** One event with its time, team, name and length; a press plays its clip. */
export function ClipRow({ event, length, person, playerOnly = false }: ClipRowProps) {
  const { lang } = useLang();
  const pick = usePick();
  const players = useMatchPart('allPlayers');
  const play = usePlayEvent();
  const player = event.playerId && players.find(({ id }) => id === event.playerId);
  const { start, end } = eventClipWindow(event);
  const content = (
    <>
      <Play
        className={cx(
          'size-3 text-muted-foreground group-hover/clip:fill-current group-hover/clip:text-primary-text',
          !play && 'invisible',
        )}
        aria-hidden
      />
      <bdi dir="ltr" className="text-muted-foreground tabular-nums">
        {eventTimeText(event)}
      </bdi>
      <span className="flex min-w-0 items-center gap-1.5">
        <TeamDot event={event} />
        <span className="truncate">
          {playerOnly ? (
            player ? (
              <NumberedName player={player} />
            ) : (
              pick('No player', 'بدون لاعب')
            )
          ) : (
            <>
              <bdi>{eventDisplayName(event, lang)}</bdi>
              {person ??
                (player && (
                  <span className="text-muted-foreground">
                    {' · '}
                    <bdi>{playerLabel(player)}</bdi>
                  </span>
                ))}
            </>
          )}
        </span>
      </span>
      <span className="text-muted-foreground text-xs tabular-nums">
        {length ?? `${Math.round(end - start)}${lang === 'ar' ? 'ث' : 's'}`}
      </span>
    </>
  );
  if (!play) return <div className={ROW}>{content}</div>;
  return (
    <button
      type="button"
      onClick={() => play(event)}
      className={cx('group/clip hover:bg-foreground/7 focus-visible:-outline-offset-2', ROW)}
    >
      {content}
    </button>
  );
}

/** Whose event it is: an event without a team has no dot, but keeps its place. */
const TeamDot = ({ event: { teamId } }: { event: MatchEvent }) => (
  <span
    className={cx(
      'size-1.5 shrink-0 rounded-xs',
      teamId === 'home' && 'bg-primary',
      teamId === 'away' && 'bg-destructive',
    )}
  />
);

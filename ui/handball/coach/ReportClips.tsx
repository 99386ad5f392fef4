/*
 * Lists clips as rows of clock time, label and player, and plays the matching event when a row is
 * pressed. A clip carries only an eventId; the event is looked up in events at the moment of the
 * press. What usePlayEvent returns decides the form: with a play function the rows are buttons,
 * without one they are plain divs with the same content.
 */
import { Play } from 'lucide-react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { useLang } from '../../core/texts/lang';
import { usePlayEvent } from '../../figures/playEvent';
import { formatHbClockShort } from '../../model/handballLive/matchClock';
import type { HbReportClip } from '../../model/handballLive/reportClips';

/**
 * Four columns: icon, clock, label, player. Button and div share them, so both forms line up. The
 * minmax(0, …) tracks may shrink below their text, which truncate needs to cut it off.
 */
const ROW =
  'grid h-9 w-full grid-cols-[1rem_2.75rem_minmax(0,1fr)_minmax(0,1.2fr)] items-center gap-2 rounded-md px-2 text-start text-sm';

/** Whose scene it is: "Turnover" alone does not tell. */
const SIDES = { home: 'border-[#14b8a6]', away: 'border-[#f97316]' };

interface ReportClipsProps {
  clips: readonly HbReportClip[];
  /**
   * Has to contain the events the clips were made from: a clip whose eventId is not found here
   * does nothing when pressed.
   */
  events: readonly MatchEvent[];
  className?: string;
}

/** The scenes behind the figures. Where a match is only looked at, they are lines to read. */
export function ReportClips({ clips, events, className }: ReportClipsProps) {
  const { lang } = useLang();
  const play = usePlayEvent();
  const playClip = (eventId: string) => {
    const event = events.find(({ id }) => id === eventId);
    if (event) play?.(event);
  };
  if (clips.length === 0) return <p className="px-2 text-muted-foreground">—</p>;
  return (
    <ul className={className}>
      {clips.map((clip) => {
        // Without a play function the icon is invisible but still there, since it fills the first
        // grid column. Left out, the clock would move into the 1rem track and the other cells
        // would follow.
        const content = (
          <>
            <Play className={cx('size-3.5 text-muted-foreground', !play && 'invisible')} aria-hidden />
            <bdi dir="ltr" className="text-muted-foreground tabular-nums">
              {formatHbClockShort(clip.clockSec)}
            </bdi>
            <span className="truncate font-semibold">{lang === 'ar' ? clip.labelAr : clip.labelEn}</span>
            <span className={cx('flex min-w-0 gap-x-1 border-s-3 ps-2', SIDES[clip.teamId])}>
              {clip.playerNumber && (
                <bdi dir="ltr" className="text-muted-foreground tabular-nums">
                  #{clip.playerNumber}
                </bdi>
              )}
              <bdi className="truncate">{clip.playerName}</bdi>
            </span>
          </>
        );
        return (
          <li key={clip.eventId} className="border-border/70 border-b">
            {play ? (
              <button
                type="button"
                className={cx(ROW, 'hover:bg-foreground/6 focus-visible:-outline-offset-2')}
                onClick={() => playClip(clip.eventId)}
              >
                {content}
              </button>
            ) : (
              <div className={ROW}>{content}</div>
            )}
          </li>
        );
      })}
    </ul>
  );
}

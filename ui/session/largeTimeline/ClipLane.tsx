import { X } from 'lucide-react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { usePick } from '../../core/texts/lang';
import { useMatchClock } from '../MatchContext';
import { LaneName } from './TimelineLane';
import type { ClipRange } from './timelineClip';
import { percent } from './timelineScale';
import { clipTimes, type TimelineClips } from './useTimelineClips';

/** Up to the playhead while the second end is open. */
export function MarkedRange({ range: { start, end }, length }: { range: ClipRange; length: number }) {
  const head = useMatchClock(({ currentTime }) => currentTime);
  if (start === null) return null;
  const until = end ?? Math.max(start, head);
  return (
    <div className="pointer-events-none absolute inset-y-0 right-2 left-34.5">
      <div
        style={{ left: percent(start, length), width: percent(until - start, length) }}
        className="absolute inset-y-0 min-w-0.5 border-primary border-x bg-primary/20"
      />
    </div>
  );
}

export function ClipLane({
  clips: { clips, exportClip, removeClip },
  length,
}: {
  clips: TimelineClips;
  length: number;
}) {
  const pick = usePick();
  return (
    <div className="flex h-6 border-b">
      <LaneName>{pick('Clips', 'المقاطع')}</LaneName>
      <div className="relative mx-2 flex-1">
        {clips.map((clip) => (
          <div
            key={clip.id}
            title={`${clip.label}: ${clipTimes(clip)}`}
            style={{ left: percent(clip.start, length), width: percent(clip.end - clip.start, length) }}
            className="group absolute inset-y-0.5 flex min-w-3 items-center overflow-hidden rounded-sm border border-primary/60 bg-primary/25 focus-within:z-10 focus-within:min-w-max focus-within:bg-popover hover:z-10 hover:min-w-max hover:bg-popover"
          >
            <bdi className="min-w-0 flex-1 truncate px-1">{clip.label}</bdi>
            <span className="flex w-0 overflow-hidden group-focus-within:w-auto group-hover:w-auto">
              <Button size="sm" variant="ghost" className="h-4.5 px-1" onClick={() => void exportClip(clip)}>
                {pick('Export', 'تصدير')}
              </Button>
              <IconButton
                size="sm"
                className="size-4.5"
                label={pick('Remove', 'إزالة')}
                icon={<X />}
                onClick={() => removeClip(clip.id)}
              />
            </span>
          </div>
        ))}
      </div>
    </div>
  );
}

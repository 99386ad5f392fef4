/*
 * Shows a bar with the percentage while a run is on, and nothing otherwise. Escape and the button
 * both call cancel() of `following`, which only aborts the run; the bar goes once the run has
 * ended and set the progress in the store back to null.
 */
import { Crosshair, X } from 'lucide-react';
import { useEffect } from 'react';
import { IconButton } from '../../core/controls/IconButton';
import { Progress } from '../../core/controls/Progress';
import { useStore } from '../../core/store';
import { usePick } from '../../core/texts/lang';
import type { FollowTracking } from './followTracking';

/** How far players have been followed. Escape ends it, whatever else that key does. */
export function TrackingProgress({ following }: { following: FollowTracking }) {
  const pick = usePick();
  const progress = useStore(following.state, (now) => now.progress);
  // The effect depends on this boolean and not on the number, so the listener is added once for a
  // run instead of at each step.
  const isRunning = progress !== null;
  useEffect(() => {
    if (!isRunning) return;
    function onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Escape') return;
      event.preventDefault();
      // Also holds back other listeners on the window itself, which stopPropagation alone would
      // let through.
      event.stopImmediatePropagation();
      following.cancel();
    }
    // Before the keys of the drawings, which listen at the document.
    window.addEventListener('keydown', onKeyDown, true);
    // The capture flag must match the one used when adding, or the listener would stay and go on
    // swallowing Escape.
    return () => window.removeEventListener('keydown', onKeyDown, true);
  }, [isRunning, following]);
  // Stands below the hooks, which must run in the same order at every render.
  if (progress === null) return null;

  const label = pick('Tracking player…', 'جارٍ تتبع اللاعب…');
  const percent = Math.round(100 * progress);
  return (
    <div className="dark absolute inset-x-0 top-2 mx-auto flex w-max items-center gap-2 rounded-lg bg-[rgb(8_14_12/0.82)] py-0.5 ps-3 pe-0.5 text-foreground text-xs">
      <Crosshair className="size-4 animate-pulse" aria-hidden />
      {label}
      <Progress value={percent} label={label} className="w-24" />
      <output className="w-8 text-end tabular-nums">{percent}%</output>
      <IconButton
        size="sm"
        icon={<X />}
        label={pick('Cancel (Esc)', 'إلغاء (Esc)')}
        onClick={following.cancel}
      />
    </div>
  );
}

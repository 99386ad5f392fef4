import { useEffect, useLayoutEffect, useRef } from 'react';
import { useMatchClockStore } from '../MatchContext';

/** The names of the lanes and the edges keep their width at every zoom. */
export const BESIDE_LANES_PX = 146;
/** Where the playhead comes back into sight, as a share of what is seen. */
const FOLLOW_MARGIN = 0.12;

/** Keeps the playhead of a scrolled strip in sight, unless the user has scrolled away from it. */
export function useStripScroll(zoom: number, length: number) {
  const clock = useMatchClockStore();
  const strip = useRef<HTMLDivElement>(null);
  const isHeadInSight = useRef(true);
  /** What keeps its place on the screen while the strip is zoomed. */
  const anchor = useRef<{ share: number; x: number }>(null);

  function measured() {
    const { scrollLeft, scrollWidth, clientWidth } = strip.current!;
    const lane = scrollWidth - BESIDE_LANES_PX;
    const share = clock.get().currentTime / length;
    return { lane, share, x: share * lane - scrollLeft, seen: clientWidth - BESIDE_LANES_PX };
  }

  function noteScroll() {
    const { x, seen } = measured();
    isHeadInSight.current = x >= 0 && x <= seen;
  }

  function holdPlace() {
    const { lane, share, x, seen } = measured();
    const middle = seen / 2;
    anchor.current =
      x >= 0 && x <= seen ? { share, x } : { share: share + (middle - x) / Math.max(1, lane), x: middle };
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: the strip has another width at each zoom
  useLayoutEffect(() => {
    if (!anchor.current || !strip.current) return;
    const { share, x } = anchor.current;
    anchor.current = null;
    strip.current.scrollLeft = share * measured().lane - x;
    noteScroll();
  }, [zoom]);

  const follow = useRef(() => {});
  follow.current = () => {
    if (!strip.current || !isHeadInSight.current) return;
    const { lane, share, x, seen } = measured();
    if (x < 0 || x > seen) strip.current.scrollLeft = share * lane - seen * FOLLOW_MARGIN;
  };
  useEffect(() => clock.subscribe(() => follow.current()), [clock]);

  return { strip, noteScroll, holdPlace };
}

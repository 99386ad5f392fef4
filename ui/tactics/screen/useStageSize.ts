import { useLayoutEffect, useRef, useState } from 'react';
import type { Sport } from '../../core/data/records';
import { type BoardLayout, boardRatio } from '../board';

/** From this height on the numbers of a side stand in one column. */
const TALL = 640;
const BENCH = { one: 44, two: 92 };
/** Pieces hang over the edge of the pitch by half. */
const BESIDE = 20;
const AROUND = { x: 16, y: 12 };

/** The pitch takes all the room that the benches leave, in the ratio of its layout. */
export function useStageSize(sport: Sport, layout: BoardLayout) {
  const main = useRef<HTMLDivElement>(null);
  const [room, setRoom] = useState({ width: 0, height: 0, windowSide: 0 });
  useLayoutEffect(() => {
    const measure = () => {
      const { width, height } = main.current!.getBoundingClientRect();
      setRoom({ width, height, windowSide: Math.min(window.innerWidth, window.innerHeight) });
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(main.current!);
    return () => observer.disconnect();
  }, []);
  const isTall = room.height >= TALL;
  const ratio = boardRatio(sport, layout);
  const free = room.width - 2 * ((isTall ? BENCH.one : BENCH.two) + BESIDE) - AROUND.x;
  const width = Math.max(0, Math.round(Math.min(free, (room.height - AROUND.y) * ratio)));
  return { main, isTall, size: { width, height: Math.round(width / ratio), windowSide: room.windowSide } };
}

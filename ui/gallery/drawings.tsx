/*
 * Draws each sample on a small canvas of its own, over a painted piece of pitch. The page
 * component holds how far marks are revealed and a clock, and hands both to all samples. Each
 * sample repaints from the start whenever one of these values changes. The clock stands still
 * until "Moving" is ticked, which also turns on pulsing.
 */
import { useEffect, useRef, useState } from 'react';
import { LanguageSwitcher } from '../core/controls/LanguageSwitcher';
import { drawElement } from '../drawing/render/drawElement';
import { createPaintStore } from '../drawing/render/paintStore';
import { type DrawingSample, drawingSamples } from './drawingSamples';
import { showPage } from './showPage';

const WIDTH = 640;
const HEIGHT = 360;
/** Marks keep the size that they have on a whole picture. */
const CANVAS = [1920, 1080] as const;

/** Grass with a line and a few players, so that marks stand on what they are made for. */
function paintPitch(ctx: CanvasRenderingContext2D) {
  // Eight stripes of 80 pixels cover the canvas completely, which also wipes out the previous
  // frame.
  for (let x = 0; x < WIDTH; x += 80) {
    ctx.fillStyle = (x / 80) % 2 ? '#3f8046' : '#3a7842';
    ctx.fillRect(x, 0, 80, HEIGHT);
  }
  ctx.strokeStyle = 'rgba(255,255,255,0.85)';
  ctx.lineWidth = 3;
  // Reaches past the top and right edges, so only its left side at x = 420 and its bottom at y =
  // 280 are seen.
  ctx.strokeRect(420, -20, 400, 300);
  // Each x and y is where a figure's feet stand; legs, shirt and head are stacked upwards from
  // there.
  for (const [x, y, kit] of [
    [150, 250, '#dc2626'],
    [320, 200, '#f8fafc'],
    [490, 240, '#dc2626'],
    [320, 130, '#f8fafc'],
  ] as const) {
    ctx.fillStyle = kit;
    ctx.fillRect(x - 7, y - 40, 14, 22);
    ctx.fillStyle = '#1e293b';
    ctx.fillRect(x - 6, y - 18, 5, 18);
    ctx.fillRect(x + 1, y - 18, 5, 18);
    ctx.fillStyle = '#c08a5e';
    ctx.fillRect(x - 4, y - 50, 8, 9);
  }
}

interface Look {
  reveal: number;
  nowMs: number;
  pulse: boolean;
}

function Sample({ sample, reveal, nowMs, pulse }: Look & { sample: DrawingSample }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  // Passing a function makes one store for the life of the component instead of a new one at each
  // render.
  const [store] = useState(() => createPaintStore(() => {}));
  useEffect(() => {
    const ctx = canvas.current!.getContext('2d')!;
    paintPitch(ctx);
    // Marks go on a separate canvas, so the pitch that is handed over as the picture stays
    // unmarked until they are laid on top.
    const marks = new OffscreenCanvas(WIDTH, HEIGHT);
    // Both scales are 1/3, so the crop comes to 1920 x 1080, the full size in CANVAS.
    const { x, y } = { x: WIDTH / CANVAS[0], y: HEIGHT / CANVAS[1] };
    const picture = {
      image: canvas.current!,
      width: WIDTH,
      height: HEIGHT,
      crop: { x: 0, y: 0, w: WIDTH / x, h: HEIGHT / y },
    };
    drawElement(marks.getContext('2d')!, { ...sample.element, __reveal: reveal, pulse }, ...CANVAS, nowMs, {
      store,
      picture,
      currentTime: 1.5,
    });
    ctx.drawImage(marks, 0, 0);
  }, [sample, reveal, nowMs, pulse, store]);
  return (
    <figure>
      <canvas ref={canvas} width={WIDTH} height={HEIGHT} className="w-full rounded" />
      <figcaption className="text-muted-foreground text-sm">{sample.name}</figcaption>
    </figure>
  );
}

function Drawings() {
  // Lets "?reveal=0.5" open the page half drawn; without it marks are complete.
  const [reveal, setReveal] = useState(() =>
    Number(new URLSearchParams(window.location.search).get('reveal') ?? 1),
  );
  // A fixed start makes the resting page look the same at each load.
  const [nowMs, setNowMs] = useState(600);
  const [runs, setRuns] = useState(false);
  useEffect(() => {
    if (!runs) return;
    // Adds 40 for each tick rather than reading real time. The updater form keeps the clock out of
    // the effect's dependencies, so the timer is not restarted by its own ticks.
    const timer = setInterval(() => setNowMs((now) => now + 40), 40);
    return () => clearInterval(timer);
  }, [runs]);
  return (
    <main className="space-y-3 p-4">
      <header className="flex items-center gap-4">
        <h1 className="font-semibold text-lg">Drawings</h1>
        <label className="flex items-center gap-2">
          Reveal
          <input
            type="range"
            min={0}
            max={1}
            step={0.01}
            value={reveal}
            onChange={(event) => setReveal(event.target.valueAsNumber)}
          />
          {reveal.toFixed(2)}
        </label>
        <label className="flex items-center gap-2">
          <input type="checkbox" checked={runs} onChange={(event) => setRuns(event.target.checked)} />
          Moving
        </label>
        <LanguageSwitcher />
      </header>
      <div className="grid grid-cols-[repeat(auto-fill,minmax(300px,1fr))] gap-3">
        {drawingSamples.map((sample) => (
          <Sample key={sample.element.id} sample={sample} reveal={reveal} nowMs={nowMs} pulse={runs} />
        ))}
      </div>
    </main>
  );
}

showPage(<Drawings />);

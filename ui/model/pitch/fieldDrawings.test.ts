/*
 * Runs the canvas painters against a recording context and checks the calls they make, not pixels.
 * Line widths, radii and call counts stand for what would be seen.
 */
import { expect, test } from 'vitest';
import { drawHandballCourt, goalAreaPath } from './courtGeometry';
import { drawFootballPitch } from './fullPitchGeometry';

type Draw = typeof drawFootballPitch;

/** A canvas that notes each call with the line width of its moment. */
function painted(draw: Draw, width: number, height: number, options?: Parameters<Draw>[5]) {
  const calls: { name: string; args: unknown[]; lineWidth: unknown }[] = [];
  // The proxy has no set trap, so whatever a painter assigns lands here, and each recorded call
  // can read the line width of that moment. Reading a property through the context gives a
  // recorder function, not the assigned value.
  const style: Record<string, unknown> = { lineWidth: 1 };
  const context = new Proxy(style, {
    get:
      (_, name: string) =>
      (...args: unknown[]) =>
        calls.push({ name, args, lineWidth: style.lineWidth }),
  });
  draw(context as unknown as CanvasRenderingContext2D, 0, 0, width, height, options);
  const of = (name: string) => calls.filter((call) => call.name === name);
  // Distinct widths in order of first use, with all stroke calls ahead of the strokeRect calls.
  return { of, widths: [...new Set([...of('stroke'), ...of('strokeRect')].map((call) => call.lineWidth))] };
}

test('goal areas as paths', () => {
  expect(goalAreaPath(true, 6).fill).toBe('M 0 2.5 A 6 6 0 0 1 6 8.5 L 6 11.5 A 6 6 0 0 1 0 17.5 Z');
  expect(goalAreaPath(false, 9)).toEqual({
    fill: 'M 40 -0.5 A 9 9 0 0 0 31 8.5 L 31 11.5 A 9 9 0 0 0 40 20.5 Z',
    line: 'M 31 8.5 L 31 11.5',
    arcA: 'M 40 -0.5 A 9 9 0 0 0 31 8.5',
    arcB: 'M 31 11.5 A 9 9 0 0 0 40 20.5',
  });
});

// The scale is the smaller of the two: 2100 by 680 gives min(20, 10) = 10, and 0.18 * 10 = 1.8.
// The court adds 1.35 times the width for the 7 m marks and 1.4 times for the goals, with minimums
// of 1.2 and, for goals, 2.
test.each<{ name: string; draw: Draw; size: [number, number]; widths: number[] }>([
  { name: 'pitch at 20 px a metre', draw: drawFootballPitch, size: [2100, 1360], widths: [3.6] },
  { name: 'tiny pitch', draw: drawFootballPitch, size: [105, 68], widths: [1.2] },
  { name: 'stretched pitch', draw: drawFootballPitch, size: [2100, 680], widths: [1.8] },
  { name: 'court at 20 px a metre', draw: drawHandballCourt, size: [800, 400], widths: [3.6, 4.86, 5.04] },
  { name: 'tiny court', draw: drawHandballCourt, size: [80, 40], widths: [1.2, 1.62, 2] },
])('the lines of a $name are as wide as on a real one', ({ draw, size, widths }) => {
  const found = painted(draw, ...size).widths;
  expect(found).toEqual(widths.map((width) => expect.closeTo(width)));
});

test('the centre spot of the court lies inside its circle', () => {
  const [circle, spot] = painted(drawHandballCourt, 800, 400).of('arc');
  expect([circle?.args[2], spot?.args[2]]).toEqual([18, expect.closeTo(3.6)]);
});

// Five rectangles remain: the outline and two boxes at each end. The court's single fill is its
// centre spot.
test('a surface of its own can stay uncovered, and goals away', () => {
  const bare = painted(drawFootballPitch, 1050, 680, { grass: 'none', showGoals: false });
  expect(bare.of('fillRect')).toEqual([]);
  expect(bare.of('strokeRect')).toHaveLength(5);
  const court = painted(drawHandballCourt, 800, 400, { grass: 'none', showGoals: false });
  expect([...court.of('fillRect'), ...court.of('fill')]).toHaveLength(1);
  expect(painted(drawFootballPitch, 1050, 680, { grass: 'stripes' }).of('fillRect')).toHaveLength(8);
});

test('a pitch stretched far along its length loses its penalty arcs and nothing else', () => {
  // At width 210 the box edge lies 11 px from the spot, beyond the 9.15 px radius, so the angle is
  // 0.
  const arcs = (width: number) => painted(drawFootballPitch, width, 68).of('arc').length;
  expect(arcs(105) - arcs(210)).toBe(2);
});

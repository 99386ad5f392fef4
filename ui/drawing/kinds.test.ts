/*
 * Checks that an element with an unknown `tool` passes through reading unchanged, draws nothing,
 * and still gets a name, a duration and style fields. Names such as `toString` are among the cases
 * because a plain lookup would find them on the prototype.
 */
import { expect, test } from 'vitest';
import type { DrawingElement } from './drawingElement';
import { readElements } from './readElements';
import { drawElement } from './render/drawElement';
import type { Canvas2d } from './render/stage';
import { styleFields } from './styleFields';
import { drawingRevealDurationMs } from './timing';
import { toolName } from './toolNames';

test.each(['hologram', 'toString', '__proto__', undefined])(
  'a drawing of an unknown kind, %s, is kept and left undrawn',
  (tool) => {
    const stored = { id: 'el-1', tool, x: 10, y: 20, depth: 3 } as DrawingElement;
    expect(readElements([stored])[0]).toBe(stored);

    const touched: PropertyKey[] = [];
    // Records each method call and each property set by name. The setter must return true, or
    // strict code would throw.
    const canvas = new Proxy(
      {},
      { get: (_, name) => () => touched.push(name), set: (_, name) => touched.push(name) > 0 },
    );
    const draw = (element: DrawingElement) => drawElement(canvas as Canvas2d, element, 1920, 1080, 0);
    draw(stored);
    expect(touched).toEqual([]);
    // Shows that the recorder does notice drawing, so the empty list above means something.
    draw({ ...stored, tool: 'line' });
    expect(touched).toContain('save');

    // It still stands on the timeline, and has a menu.
    expect(toolName(stored.tool, 'en')).toBe('Draw');
    expect(drawingRevealDurationMs(stored)).toBe(980);
    expect(styleFields(stored)).toMatchObject({ fill: false, line: false });
  },
);

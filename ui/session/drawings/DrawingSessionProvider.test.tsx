// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import {
  type DrawingCanvasActions,
  DrawingSessionProvider,
  useDrawingSession,
  useOptionalDrawingSession,
} from './DrawingSessionProvider';

const openSession = () => renderHook(useDrawingSession, { wrapper: DrawingSessionProvider }).result;

/**
 * Leaves out the optional link width and template actions, as an overlay may.
 */
const overlay = (): DrawingCanvasActions => ({
  undo: vi.fn(),
  clearAll: vi.fn(),
  navigateDrawing: vi.fn(),
  applyColorToSelected: vi.fn(),
  applyOpacityToSelected: vi.fn(),
  applyStrokeWidthToSelected: vi.fn(),
  applyRingScaleToSelected: vi.fn(),
});

// Styles are stored on each change, so without this one test would start with the styles of
// another.
beforeEach(() => localStorage.clear());

test('a variant chosen for one arrow holds for the other arrow tools, also in the next session', () => {
  const session = openSession();
  act(() => session.current.setArrowVariant('lob'));
  expect(session.current.tool).toBe('lob-arrow');
  // The plain arrow was never styled itself; its dashes come from the lob, since arrow tools share
  // their style.
  act(() => session.current.setTool('arrow'));
  expect(session.current.drawStyle.lineStyle).toBe('dashed');
  // A second provider has a store of its own, so the dashes can only have come from
  // `localStorage`.
  expect(openSession().current.getToolStyle('arrow').lineStyle).toBe('dashed');
  act(() => session.current.setTool('measure'));
  // The reset happens on the measure tool, yet the arrow turns solid again, because measuring
  // shares the arrow style.
  act(() => session.current.resetToolStyle());
  expect(session.current.getToolStyle('arrow').lineStyle).toBe('solid');
});

test('after a reset the arrow that is marked is the one that is drawn', () => {
  const session = openSession();
  const drawn = () => [session.current.arrowVariant, session.current.tool, session.current.drawStyle.glow];
  for (const variant of ['glow-dashed', 'lob', 'measure-curved']) {
    act(() => session.current.setArrowVariant(variant));
    act(() => session.current.resetToolStyle());
    const afterReset = drawn();
    // Choosing the marked variant once more must change nothing; a difference would mean that the
    // reset left mark, tool and style out of step.
    act(() => session.current.setArrowVariant(session.current.arrowVariant));
    expect(afterReset).toEqual(drawn());
  }
});

test('sizes stay in their range, with and without an overlay on screen', () => {
  const session = openSession();
  // No overlay is registered yet: the style still changes, and 0 is raised to the lowest opacity,
  // 0.1.
  act(() => session.current.applyOpacityToSelected(0));
  expect(session.current.drawStyle.opacity).toBe(0.1);

  const actions = overlay();
  act(() => session.current.registerActions(actions));
  act(() => session.current.applyStrokeWidthToSelected(40));
  act(() => session.current.applyRingScaleToSelected(3));
  expect(session.current.drawStyle).toMatchObject({ strokeWidth: 24, ringScale: 2.2 });
  // The overlay must get the clamped number, 24 and not 40, or the selected drawing would differ
  // from the stored style.
  expect(actions.applyStrokeWidthToSelected).toHaveBeenCalledWith(24);
  expect(actions.applyRingScaleToSelected).toHaveBeenCalledWith(2.2);

  act(() => session.current.registerActions(null));
  // With no overlay to save the template, the answer is false and not undefined.
  expect(session.current.saveTacticalTemplate('Press')).toBe(false);
});

test('stored styles are filled up from the defaults of their tool, and what is no style is left out', () => {
  // The text entry holds a colour alone, so its other fields come from the defaults; the 4 is no
  // style, and the pen falls back entirely.
  localStorage.setItem('zvp-tool-styles-v1', JSON.stringify({ text: { color: '#000000' }, pen: 4 }));
  const session = openSession();
  expect(session.current.getToolStyle('text')).toMatchObject({
    color: '#000000',
    strokeWidth: 3,
    glow: false,
  });
  expect(session.current.getToolStyle('pen').color).toBe('#ec4899');
  // Every plain object inherits a `constructor`; a careless lookup would return that function
  // instead of a style.
  expect(session.current.getToolStyle('constructor').color).toBe('#ef4444');
});

test('outside its provider only the optional accessor answers', () => {
  expect(renderHook(useOptionalDrawingSession).result.current).toBeNull();
  expect(() => renderHook(useDrawingSession)).toThrow(
    'useDrawingSession must be used within DrawingSessionProvider',
  );
});

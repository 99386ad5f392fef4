// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { LanguageProvider } from '../core/texts/lang';
import { CoachModeSlideshow, type CoachSlide } from './CoachModeSlideshow';

// The language that one test stores would otherwise carry over into the tests after it.
afterEach(() => {
  cleanup();
  localStorage.clear();
});

/**
 * A field and a button in each slide give the key tests something to aim at inside the stage.
 */
const slides: CoachSlide[] = ['One', 'Two', 'Three'].map((title) => ({
  id: title,
  title,
  node: (
    <>
      <input aria-label={`Field ${title}`} />
      <button type="button">Play {title}</button>
    </>
  ),
}));

const show = (shown: CoachSlide[], open: boolean, onClose = () => {}) => (
  <LanguageProvider>
    <CoachModeSlideshow slides={shown} open={open} onClose={onClose} />
  </LanguageProvider>
);
const place = () => screen.getByText(/^\d \/ \d$/).textContent;
/**
 * The default target is looked up at each call and throws without a dialog, so a press after
 * closing must name its own.
 */
const press = (key: string, target: Element = screen.getByRole('dialog')) =>
  fireEvent.keyDown(target, { key });

test('keys page through the slides and stop at both ends', () => {
  const { rerender } = render(show(slides, true));
  // Left at the first slide and the space bar at the last change nothing, and a key without a step
  // is ignored.
  const seen = ['ArrowLeft', 'ArrowRight', 'PageDown', ' ', 'ArrowUp', 'x'].map((key) => {
    press(key);
    return place();
  });
  expect(seen).toEqual(['1 / 3', '2 / 3', '3 / 3', '3 / 3', '2 / 3', '2 / 3']);
  // The stage still wants index 1 here. With one slide left, the last index is 0, so it shows 1 /
  // 1.
  rerender(show(slides.slice(0, 1), true));
  expect(place()).toBe('1 / 1');
  rerender(show(slides, false));
  expect(screen.queryByRole('dialog')).toBeNull();
  // Closing unmounts the stage and its index. Had the index been kept, this would read 2 / 3.
  rerender(show(slides, true));
  expect(place()).toBe('1 / 3');
});

test('in Arabic the left key goes on, as the arrow on its button says', () => {
  localStorage.setItem('zv_lang', 'ar');
  render(show(slides, true));
  // Only the side keys swap in Arabic: down still goes on, from 2 to 3.
  const seen = ['ArrowLeft', 'ArrowLeft', 'ArrowRight', 'ArrowDown'].map((key) => {
    press(key);
    return place();
  });
  expect(seen).toEqual(['2 / 3', '3 / 3', '2 / 3', '3 / 3']);
});

test('a field keeps its keys, a button its space bar, and a layer above all of them', () => {
  render(show(slides, true));
  press(' ', screen.getByRole('textbox'));
  press('ArrowRight', screen.getByRole('textbox'));
  press(' ', screen.getByRole('button', { name: 'Play One' }));
  // Appended last, it is the last dialog in the document, so even keys on the body are not for the
  // slides.
  const layer = document.body.appendChild(document.createElement('div'));
  layer.role = 'dialog';
  press('ArrowRight', layer);
  press('ArrowRight', document.body);
  expect(place()).toBe('1 / 3');
  // The focus is nowhere for a moment once the layer is closed.
  layer.remove();
  press('ArrowRight', document.body);
  expect(place()).toBe('2 / 3');
  press('ArrowLeft', screen.getByRole('button', { name: 'Play Two' }));
  expect(place()).toBe('1 / 3');
});

test('Escape closes, also while there is nothing to show', () => {
  const onClose = vi.fn();
  const { rerender } = render(show(slides, true, onClose));
  press('Escape');
  expect(onClose).toHaveBeenCalledTimes(1);
  rerender(show([], true, onClose));
  expect(screen.queryByRole('dialog')).toBeNull();
  // No dialog is drawn for an empty list, so this press reaches the listener on the window.
  press('Escape', document.body);
  expect(onClose).toHaveBeenCalledTimes(2);
});

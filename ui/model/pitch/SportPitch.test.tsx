/*
 * Renders SportPitch to a string, without a browser, and checks ids, view box and drawing order in
 * the markup.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { SportPitch } from './SportPitch';

test('two courts on one screen keep their own gradients', () => {
  const drawn = renderToStaticMarkup(
    <>
      <SportPitch sport="handball" />
      <SportPitch sport="handball" idPrefix="hb-opp" />
    </>,
  );
  // The space before id keeps out attributes whose names merely end in it.
  const ids = [...drawn.matchAll(/ id="([^"]+)"/g)].map(([, id]) => id);
  expect(ids).toEqual(['hb-grad-goal', 'hb-grad-shine', 'hb-opp-grad-goal', 'hb-opp-grad-shine']);
  for (const id of ids) expect(drawn).toContain(`url(#${id})`);
});

test('markers lie on top of the pitch, which any other sport gets', () => {
  const drawn = renderToStaticMarkup(
    <SportPitch sport="Handball" aria-label="Shots">
      <circle r={2} />
    </SportPitch>,
  );
  // The circle must stand directly before the closing tag, which proves that children come last.
  expect(drawn).toMatch(
    /^<svg[^>]*viewBox="-2.2 0 109.4 68"[^>]*aria-label="Shots".*<circle r="2"><\/circle><\/svg>$/,
  );
});

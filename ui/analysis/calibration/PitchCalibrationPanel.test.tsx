// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createStore } from '../../core/store';
import { LanguageProvider } from '../../core/texts/lang';
import { formatMetres, metresBetween } from '../../drawing/pitch/metres';
import { buildPitchCalibration, type PitchCalibration } from '../../drawing/pitch/pitchCalibration';
import { DEFAULT_MATCH } from '../../model/sport';
import { StaticMatchProvider } from '../../session/StaticMatchProvider';
import { type KnownRectangle, PitchCalibrationPanel } from './PitchCalibrationPanel';

// Unmounts the panel after each case; otherwise the second handball row would find its button
// twice, and getByText throws on more than one match.
afterEach(cleanup);

test.each([
  { sport: 'football', press: 'Half pitch', goalLine: '68.0m', touchLine: '52.5m' },
  { sport: 'handball', press: 'Half court', goalLine: '20.0m', touchLine: '20.0m' },
  { sport: 'handball', press: 'Whole court', goalLine: '20.0m', touchLine: '40.0m' },
] as const)('measures of $sport: $press', ({ sport, press, goalLine, touchLine }) => {
  // The first side is about 901 units long and the second about 412, a ratio of 2.19, while the
  // expected 68 by 52.5 metres have 1.30. One common scale could not give both, so the result
  // depends on the perspective being solved.
  const corners = [
    { x: 600, y: 300 },
    { x: 1500, y: 340 },
    { x: 1700, y: 700 },
    { x: 420, y: 620 },
  ] as const;
  const canvas = { canvasWidth: 1920, canvasHeight: 1080 };
  let calibration: PitchCalibration | null = null;
  // Takes the place of the user's clicks: the size that the pressed button reports is laid on the
  // corners at once.
  const clickCorners = ({ widthM, depthM, preset }: KnownRectangle) => {
    calibration = buildPitchCalibration(corners, widthM, depthM, preset, 1920, 1080);
  };
  render(
    <LanguageProvider>
      <StaticMatchProvider match={{ ...DEFAULT_MATCH, sport }} events={[]} players={[]}>
        <PitchCalibrationPanel
          pitch={{ state: createStore<PitchCalibration | null>(null), set() {}, start: () => () => {} }}
          onCalibrate={clickCorners}
        />
      </StaticMatchProvider>
    </LanguageProvider>,
  );
  fireEvent.click(screen.getByText(press));
  // Built after the click, since calibration is null until clickCorners has run.
  const view = { ...canvas, calibration };
  const length = (from: number, to: number) =>
    formatMetres(metresBetween(corners[from]!, corners[to]!, view), view);
  expect([length(0, 1), length(1, 2)]).toEqual([goalLine, touchLine]);
});

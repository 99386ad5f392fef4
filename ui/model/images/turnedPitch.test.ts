/*
 * Checks that figures and pictures do not depend on the direction in which a team attacks. The
 * away match is the home match turned by half: each coordinate is taken from 100, so 70,90 becomes
 * 30,10. For either side shownOf collects table rows, zone counts, marker places and recorded
 * canvas calls, and the test compares the two collections whole.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { readMatch } from '../samples/matchText';
import { keptMatchOf } from '../stats/goalsAgainst';
import { playerActionData } from '../stats/playerActions';
import { zoneGridCounts } from '../stats/zones';
import { renderActionMap } from './actionMap';
import { actionMarkerLayout } from './actionMarkers';
import { renderActionPlot } from './actionPlot';
import { renderHeatmap } from './heatmap';
import { keeperMarkers } from './keeperMap';
import { onePageMarkers, renderOnePageMap } from './onePagePitch';
import { renderOnePagerMarkerMap, renderOnePagerPassMap } from './onePagerMaps';
import { renderPlayerPassNetwork } from './playerPassNetwork';
import { renderZoneGrid, zoneGridStats } from './zoneGrid';

// strokesOf replaces the global document, which must not outlast the test.
afterEach(() => void vi.unstubAllGlobals());

/** All that a picture asks of its canvases, in order. */
function strokesOf(render: () => string) {
  const strokes: unknown[] = [];
  // Any property read yields a recording function, so no canvas method needs listing. Assignments
  // such as fillStyle land on the empty target unrecorded, so the comparison covers calls and
  // their arguments, not colours set that way.
  const context = new Proxy(
    {},
    {
      get:
        (_, name) =>
        (...values: number[]) => {
          strokes.push(JSON.stringify([name, values]));
          // Four bytes per pixel, as in real image data: 10 by 5 pixels need 200.
          if (name === 'createImageData') return { data: new Uint8ClampedArray(4 * values[0]! * values[1]!) };
          // One result serves both text measuring, through width, and gradients, through
          // addColorStop.
          return { width: 10, addColorStop() {} };
        },
    },
  );
  // All canvases share one context, so calls on several of them end up in a single ordered list.
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => context, toDataURL: () => 'png' }) });
  expect(render()).toBe('png');
  return strokes;
}

function shownOf(side: 'home' | 'away', text: string) {
  // The computed key picks homePlayers or awayPlayers.
  const { events, [`${side}Players` as const]: players } = readMatch(text);
  const playerId = `${side}-7`;
  const attackRight = side === 'home';
  const standing = { attackRight, portrait: true };
  // Keeps coordinates only, since a marker's event still carries its own side's data.
  const places = (marks: { x: number; y: number }[]) => marks.map(({ x, y }) => ({ x, y }));
  const sheet = playerActionData({
    ...keptMatchOf(events),
    playerId,
    events,
    allPlayers: players,
    attackRight,
  });
  return {
    rows: Object.fromEntries([...sheet.passes, ...sheet.actions].map(({ key, match }) => [key, match.line])),
    zones: [zoneGridCounts(events, attackRight), zoneGridStats(events, attackRight)],
    marks: {
      standing: places(actionMarkerLayout(events, players, { ...standing, width: 360 })),
      sheet: places(onePageMarkers(events, 'pass', attackRight)),
      keeper: places(keeperMarkers(events, attackRight)),
    },
    pictures: [
      () => renderActionMap(events, players, standing),
      () => renderActionPlot(events, { mode: 'all', attackRight }),
      () => renderHeatmap(events, standing),
      () => renderOnePageMap(events, { mode: 'pass', attackRight }),
      () => renderOnePagerPassMap({ events, attackRight }),
      () => renderOnePagerMarkerMap({ events, mode: 'all', ...standing }),
      () => renderPlayerPassNetwork(playerId, events, players, standing),
      () => renderZoneGrid(events, { attackRight }),
    ].map(strokesOf),
  };
}

test('the right wingers of both teams, who do the same, get the same figures, zones and turned pictures', () => {
  const home = shownOf(
    'home',
    '10 home pass 7→9 Complete @70,90→88,55, 20 home shot 7 Goal @86,72→100,48, 30 home ball-recovery 7 @40,80',
  );
  const away = shownOf(
    'away',
    '10 away pass 7→9 Complete @30,10→12,45, 20 away shot 7 Goal @14,28→0,52, 30 away ball-recovery 7 @60,20',
  );
  expect(away).toEqual(home);
  // He passes inwards, and where the attack points upwards he stands on the right.
  expect(away.rows).toMatchObject({ left: '1 / 1 100%', 'into-box': '1 / 1 100%' });
  // 360 is the layout width given above, so each marker must lie to the right of 216.
  for (const { x } of away.marks.standing) expect(x).toBeGreaterThan(360 * 0.6);
});

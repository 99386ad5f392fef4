import { expect, test } from 'vitest';
import { openGallery } from './gallery';

test('pictures show events where they happened, and the pitch the right way up', async () => {
  const page = await openGallery('reports.html');
  // As text: in this file an import would become one of the test runner.
  const drawing = await page.evaluateHandle<Record<string, (...args: unknown[]) => string>>(
    `Promise.all(['onePagerMaps', 'actionMap', 'heatmap', 'radar', 'zoneGrid'].map((file) => import('/model/images/' + file + '.ts')))
      .then((modules) => Object.assign({}, ...modules))`,
  );
  const colors = await page.evaluate(async (draw) => {
    /** Red, green and blue at places given as shares of the picture. */
    const colorsOf = async (picture: string, places: [x: number, y: number][]) => {
      const image = new Image();
      image.src = picture;
      await image.decode();
      const canvas = document.createElement('canvas');
      canvas.width = image.naturalWidth;
      canvas.height = image.naturalHeight;
      const context = canvas.getContext('2d')!;
      context.drawImage(image, 0, 0);
      return places.map(([x, y]) =>
        [...context.getImageData(x * canvas.width, y * canvas.height, 1, 1).data.slice(0, 3)].join(),
      );
    };
    const event = { id: '1', type: 'pass', timestamp: 0, playerId: '', teamId: 'away', x: 10, y: 90 };
    const away = { attackRight: false, reportLight: true };
    const onePager = { events: [event], mode: 'all', ...away };
    return {
      lying: await colorsOf(draw.renderOnePagerMarkerMap!(onePager), [
        [0.87, 0.14],
        [0.87, 0.8],
      ]),
      standing: await colorsOf(draw.renderOnePagerMarkerMap!({ ...onePager, portrait: true }), [
        [0.13, 0.12],
        [0.87, 0.12],
      ]),
      // The landscape map of actions does not turn round for the side that attacks left.
      actions: await colorsOf(draw.renderActionMap!([event], [], { ...away, showLegend: false }), [
        [0.125, 0.8],
      ]),
      heat: await colorsOf(draw.renderHeatmap!([event], { ...away, portrait: true }), [
        [0.13, 0.12],
        [0.87, 0.8],
      ]),
      // At the side of a penalty area, which a court has not.
      zones: await Promise.all(
        ['football', 'handball'].map((sport) =>
          colorsOf(draw.renderZoneGrid!([], { sport }), [[0.2383, 0.0653]]),
        ),
      ),
      radar: await colorsOf(
        draw.renderRadar!(
          [1, 2, 3, 4].map((axis) => ({ axis: `${axis}`, value: 10 })),
          { color: 'hsl(0, 100%, 50%)' },
        ),
        [
          [0.55, 0.56],
          [0.02, 0.02],
        ],
      ),
    };
  }, drawing);
  const grass = expect.stringMatching(/^(80,152,61|63,115,40)$/);
  const blue = '0,0,255';
  expect(colors).toMatchObject({ lying: [blue, grass], standing: [blue, grass], actions: ['186,230,253'] });
  expect(colors.heat[1]).toEqual(grass);
  // Warm: far redder than the green of any grass.
  expect(Number(colors.heat[0]!.split(',')[0])).toBeGreaterThan(150);
  expect(colors.zones.flat()).toEqual(['38,181,114', '255,255,255']);
  expect(colors.radar).toEqual([expect.stringMatching(/^1[2-3]\d,/), '15,23,42']);
});

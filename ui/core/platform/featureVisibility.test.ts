/*
 * Checks how stored values become switches, and then what those switches let different users see.
 * The second group feeds normalized switches into featureVisibility directly, so no React
 * rendering or backend is needed.
 */
import { describe, expect, test } from 'vitest';
import { createDefaultFeatureSwitches, normalizeFeatureSwitches } from './featureSwitches';
import { featureVisibility } from './featureVisibility';

describe('stored switches', () => {
  test('anything but a record means that everything is on', () => {
    for (const value of [null, 'off', 3, []]) {
      expect(normalizeFeatureSwitches(value)).toEqual(createDefaultFeatureSwitches());
    }
  });

  test('one sport and one main workspace always stay on', () => {
    const { sports, modules } = normalizeFeatureSwitches({
      sports: { football: false, handball: false },
      modules: { tag: false, analysis: false, dashboard: false, ai: 'no', unknown: false },
    });
    // Football alone is restored, and tag alone among the main workspaces; the text 'no' is not a
    // boolean, so ai keeps its default.
    expect(sports).toEqual({ football: true, handball: false });
    expect(modules).toMatchObject({ tag: true, analysis: false, dashboard: false, ai: true });
    expect(modules).not.toHaveProperty('unknown');
  });

  test('hidden boards are names, each once', () => {
    // Holds one entry for each reason to be dropped: empty, not a string, repeated, and 121
    // characters against a limit of 120.
    const hiddenPanels = ['', 'panel-scouting', 7, 'panel-scouting', 'x'.repeat(121), 'Mine'];
    expect(normalizeFeatureSwitches({ hiddenPanels }).hiddenPanels).toEqual(['panel-scouting', 'Mine']);
  });
});

describe('what a user sees', () => {
  // Whatever is not named here, football and the other modules included, stays at its default of
  // on.
  const switches = normalizeFeatureSwitches({
    sports: { handball: false },
    modules: { teams: false },
    hiddenPanels: ['Scouting'],
  });
  // The switches hide 'Scouting', so this board is matched by its name and not by its id.
  const board = { id: 'panel-scouting', name: 'Scouting' };

  test.each([
    { who: 'a user', admin: false, preview: true, sees: false },
    { who: 'an administrator', admin: true, preview: true, sees: true },
    { who: 'an administrator without preview', admin: true, preview: false, sees: false },
  ])('$who: hidden modules and boards $sees, a hidden sport never', ({ admin, preview, sees }) => {
    const see = featureVisibility({ ...switches, adminPreview: preview }, admin);
    expect([see.visible('teams'), see.can('teamsLibrary'), see.panelVisible(board)]).toEqual([
      sees,
      sees,
      sees,
    ]);
    // Preview does not reach sports, so the same result is expected in all three cases, the
    // previewing administrator's included.
    expect([see.can('handball'), see.availableSports()]).toEqual([false, ['football']]);
    // `pdfExport` has no entry in FEATURE_TO_MODULE, so no switch can turn it off.
    expect([see.can('pdfExport'), see.visible('tag')]).toEqual([true, true]);
    // A board's own `hidden` mark wins even over an administrator's preview.
    expect(see.panelVisible({ id: 'own', name: 'Own', hidden: true })).toBe(false);
  });

  test('with football off everything begins with handball', () => {
    const see = featureVisibility(normalizeFeatureSwitches({ sports: { football: false } }), false);
    expect([see.defaultSport(), see.availableSports()]).toEqual(['handball', ['handball']]);
  });
});

/*
 * Lays a palette and a design over the page's root element and lifts them off again. Applying
 * writes inline CSS custom properties and notes their names in a set that the whole module shares;
 * clearing walks that set, then shows the stored theme.
 */
import { readStoredTheme, showTheme, type Theme } from '../../core/settings/theme';
import type { SoftPalette } from './softPalettes';

interface DesignPreset {
  id: string;
  radius: string;
}

const SOFT_DESIGN: DesignPreset = { id: 'soft', radius: '0.9rem' };

/** Exactly what the preview has set, and takes away again. */
const setNames = new Set<string>();

/** Recolours the whole interface, menus and notices too. */
export function applyThemePreview(palette: SoftPalette, mode: Theme, design = SOFT_DESIGN) {
  const root = document.documentElement;
  showTheme(mode);
  root.dataset.themePreview = palette.id;
  root.dataset.designPreview = design.id;
  // `radius` is spread last, so the design's value wins over one among the palette's variables.
  for (const [name, value] of Object.entries({ ...palette[mode].vars, radius: design.radius })) {
    root.style.setProperty(`--${name}`, value);
    setNames.add(name);
  }
}

export function clearThemePreview() {
  const root = document.documentElement;
  for (const name of setNames) root.style.removeProperty(`--${name}`);
  setNames.clear();
  delete root.dataset.themePreview;
  delete root.dataset.designPreview;
  showTheme(readStoredTheme());
}

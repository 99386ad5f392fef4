import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** The colour of the page as the browser keeps it: a signed number with the alpha in front. */
const FRAME_COLOR = 0xff0b1220 | 0;

type Tree = Record<string, unknown>;
type Preferences = Tree & { browser?: Tree & { app_window_placement?: Tree } };

/** A browser offers to keep passwords and to fill in forms; an application does not. */
const FIRST_PREFERENCES: Preferences = {
  credentials_enable_service: false,
  credentials_enable_autosignin: false,
  profile: { password_manager_enabled: false },
  autofill: { profile_enabled: false, credit_card_enabled: false },
  browser: { enable_spellchecking: false, theme: { color_scheme2: 2, user_color2: FRAME_COLOR } },
  extensions: { theme: { system_theme: 0 } },
};

/**
 * As the browser keeps it, together with the free area of the screen. When that is another one at the next start, it
 * moves and shrinks the window into it.
 */
interface Place {
  left: number;
  top: number;
  right: number;
  bottom: number;
  maximized: boolean;
}

/** 1500 × 900 in the middle of a usual screen, and a free area that no screen has. */
const FIRST_PLACE = {
  left: 210,
  top: 90,
  right: 1710,
  bottom: 990,
  maximized: false,
  work_area_left: 0,
  work_area_top: 0,
  work_area_right: 1,
  work_area_bottom: 1,
};

/**
 * The browser itself keeps size, place and "maximised" of an application's window, under a name made of its address.
 * But it writes them where the dots of that name lead, as to a path, and looks for them under the name as a whole. So
 * each start moves them there.
 */
export function withWindowPlace(preferences: Preferences, startUrl: string) {
  const { hostname, pathname } = new URL(startUrl);
  const name = `${hostname}_${pathname}`;
  const path = name.split('.');
  const places = preferences.browser?.app_window_placement ?? {};
  const written = path.reduce<unknown>((tree, key) => (tree as Tree | undefined)?.[key], places);
  const place = (written ?? places[name] ?? FIRST_PLACE) as Place;
  const app_window_placement = { ...places, [path[0]!]: undefined, [name]: place };
  return {
    place,
    preferences: { ...preferences, browser: { ...preferences.browser, app_window_placement } },
  };
}

/** Answers the place that the window is going to ask for. */
export function prepareProfile(profile: string, startUrl: string): Place {
  const folder = join(profile, 'Default');
  const file = join(folder, 'Preferences');
  const { place, preferences } = withWindowPlace(readPreferences(file), startUrl);
  try {
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    writeFileSync(`${file}.tmp`, JSON.stringify(preferences), { mode: 0o600 });
    renameSync(`${file}.tmp`, file);
  } catch (error) {
    // On a full disk the window opens all the same, somewhere.
    console.warn('The window keeps no place:', (error as Error).message);
  }
  return place;
}

/** The browser throws away a damaged file, too. */
function readPreferences(file: string): Preferences {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return FIRST_PREFERENCES;
  }
}

/** At 125 % and the like the browser's sizes are a point off. */
const ROUNDING = 4;

interface Bounds {
  width: number;
  height: number;
  windowState: string;
}

/** Whether the screen had no room for the window as it was meant to be. */
export const isSqueezed = ({ left, top, right, bottom }: Place, { width, height, windowState }: Bounds) =>
  windowState === 'normal' && (width + ROUNDING < right - left || height + ROUNDING < bottom - top);

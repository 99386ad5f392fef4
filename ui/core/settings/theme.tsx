/*
 * Holds the chosen colour theme in React state, starting from the stored value, and shares it
 * through a context. The setters change nothing but that state; one layout effect then puts the
 * class on the root element and writes the storage, so the three stay in step.
 */
import { createContext, type ReactNode, useContext, useLayoutEffect, useMemo, useState } from 'react';
import { readStored, writeStored } from '../page/storage';

export type Theme = 'dark' | 'light';

const THEME_KEY = 'zv_theme';

interface ThemeValue {
  theme: Theme;
  setTheme: (theme: Theme) => void;
  toggleTheme: () => void;
}

const ThemeContext = createContext<ThemeValue | null>(null);

/**
 * Anything but a stored "light", also no value at all, gives dark.
 */
export const readStoredTheme = (): Theme => (readStored(THEME_KEY) === 'light' ? 'light' : 'dark');

/** The style sheet knows the theme by a class of the root. */
export function showTheme(theme: Theme) {
  document.documentElement.classList.remove('light', 'dark');
  document.documentElement.classList.add(theme);
}

/** Also after the next loading of the page. */
export function keepTheme(theme: Theme) {
  showTheme(theme);
  writeStored(THEME_KEY, theme);
}

export function ThemeProvider({ children }: { children: ReactNode }) {
  const [theme, setTheme] = useState(readStoredTheme);
  // A layout effect runs before the browser paints, so a switch never shows a frame in the old
  // colours.
  useLayoutEffect(() => keepTheme(theme), [theme]);
  const value = useMemo(
    () => ({
      theme,
      setTheme,
      toggleTheme: () => setTheme((current) => (current === 'dark' ? 'light' : 'dark')),
    }),
    [theme],
  );
  return <ThemeContext value={value}>{children}</ThemeContext>;
}

export function useTheme(): ThemeValue {
  const value = useContext(ThemeContext);
  if (!value) throw new Error('useTheme must be used within ThemeProvider');
  return value;
}

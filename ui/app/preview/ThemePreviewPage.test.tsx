// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Link, MemoryRouter, Route, Routes, useLocation } from 'react-router-dom';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { ThemeProvider } from '../../core/settings/theme';
import { LanguageProvider } from '../../core/texts/lang';
import ThemePreviewPage from './ThemePreviewPage';

// The stored theme would otherwise carry over from one test to the next.
beforeEach(() => localStorage.clear());
afterEach(cleanup);

/**
 * The preview writes to the `html` element, outside what `render` mounts, so the tests read it
 * directly.
 */
const root = document.documentElement;
/**
 * Shows the router's query as text. An `output` element has the role `status`, by which the test
 * finds it.
 */
const Address = () => <output>{useLocation().search}</output>;

/**
 * Starts on the second of two history entries, inside the real providers, so that leaving unmounts
 * the page while the providers stay.
 */
function openPreview(search: string) {
  render(
    <ThemeProvider>
      <LanguageProvider>
        <MemoryRouter initialEntries={['/', `/theme-preview${search}`]} initialIndex={1}>
          <Address />

          <Routes>
            <Route path="/" element={<Link to="/theme-preview">again</Link>} />
            <Route path="/theme-preview" element={<ThemePreviewPage />} />
          </Routes>
        </MemoryRouter>
      </LanguageProvider>
    </ThemeProvider>,
  );
}

test('palette and mode come from the address, and go back there', () => {
  openPreview('?p=softdusk&m=light&d=old&x=1');
  expect(root.dataset.themePreview).toBe('softdusk');
  expect(root.className).toBe('light');
  expect(root.style.getPropertyValue('--primary')).toBe('18 32% 44%');

  fireEvent.click(screen.getByRole('button', { name: 'Soft Ink' }));
  // `p` and `m` are rewritten, `d` is dropped and the unrelated `x` survives.
  expect(screen.getByRole('status').textContent).toBe('?p=softink&m=light&x=1');
  expect(root.style.getPropertyValue('--primary')).toBe('215 18% 40%');
});

test.each(['light', 'dark'])('leaving brings back the stored theme: %s', (theme) => {
  localStorage.setItem('zv_theme', theme);
  openPreview('?p=unknown&m=sepia');
  // An unknown palette falls back to the first one, and a mode other than `light` to dark.
  expect([root.dataset.themePreview, root.className]).toEqual(['softsage', 'dark']);
  fireEvent.click(screen.getByRole('link', { name: 'Exit preview' }));
  expect(root.className).toBe(theme);
  expect(root.style.cssText).toBe('');
  expect(root.dataset.themePreview).toBeUndefined();
});

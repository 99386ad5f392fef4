// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { MemoryRouter, Route, Routes } from 'react-router-dom';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { LanguageSwitcher } from '../../core/controls/LanguageSwitcher';
import { ThemeProvider } from '../../core/settings/theme';
import { LanguageProvider } from '../../core/texts/lang';
import LegalPage from './LegalPage';
import { LEGAL_TEXTS } from './legalTexts';

// The second test expects English at its start, so no language stored earlier may remain.
beforeEach(() => localStorage.clear());
// Without it the page of an earlier test would stay in the document, and a query for one heading
// could find two.
afterEach(cleanup);

// Compares the number of paragraphs section by section, which also catches a section that one
// language lacks. The wording itself is not compared.
test.each(['terms', 'privacy'] as const)('%s says the same in both languages', (kind) => {
  const paragraphs = (lang: 'en' | 'ar') => LEGAL_TEXTS[kind][lang].sections.map(({ body }) => body.length);
  expect(paragraphs('ar')).toEqual(paragraphs('en'));
  // Reads the number that begins each title, "10. …" as 10. The numbers have to run from 1 without
  // a gap; a title without one gives NaN and fails.
  const numbers = LEGAL_TEXTS[kind].ar.sections.map(({ title }) => Number.parseInt(title, 10));
  expect(numbers).toEqual(numbers.map((_, index) => index + 1));
});

// Both routes stand in one memory router, so a click on the footer link really changes the page.
test('each text leads to the other, and follows the language', () => {
  render(
    <ThemeProvider>
      <LanguageProvider>
        <LanguageSwitcher />
        <MemoryRouter initialEntries={['/terms']}>
          <Routes>
            <Route path="/terms" element={<LegalPage kind="terms" />} />
            <Route path="/privacy" element={<LegalPage kind="privacy" />} />
          </Routes>
        </MemoryRouter>
      </LanguageProvider>
    </ThemeProvider>,
  );
  // A function, since the heading has to be read afresh after each click.
  const title = () => screen.getByRole('heading', { level: 1 }).textContent;
  expect(title()).toBe('Terms of Service');
  fireEvent.click(screen.getByRole('radio', { name: 'ع' }));
  expect(title()).toBe('شروط الاستخدام');
  fireEvent.click(screen.getByRole('link', { name: 'الخصوصية' }));
  expect(title()).toBe('سياسة الخصوصية');
  // The direction is set on the article, not on the whole document.
  expect(screen.getByRole('article').dir).toBe('rtl');
});

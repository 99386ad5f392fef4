// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react';
import { useEffect } from 'react';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { LanguageSwitcher } from '../controls/LanguageSwitcher';
import { LanguageProvider, type TextKey, textFor, translate, useLang } from './lang';
import { noticeTexts } from './notice';
import { normalizeUiTextOverrides, setUiTextOverrides } from './textOverrides';

// Overrides and storage live outside the components, so unmounting alone would carry them into the
// next test.
afterEach(() => {
  cleanup();
  setUiTextOverrides();
  localStorage.clear();
});

describe('translate', () => {
  // Zero is a value like any other; only null and undefined leave the place as written.
  test.each([
    { name: 'fills in a value', params: { n: 0 }, text: 'Export (0)' },
    { name: 'keeps a place whose value is null', params: { n: null }, text: 'Export ({n})' },
    { name: 'keeps a place that nobody named', params: { label: 'x' }, text: 'Export ({n})' },
    { name: 'leaves the text alone without values', params: undefined, text: 'Export ({n})' },
  ])('$name', ({ params, text }) => expect(translate('en', 'exportN', params)).toBe(text));

  test('an override holds for its own language only', () => {
    setUiTextOverrides({ en: { save: 'Keep' }, ar: { cancel: 'ألغِ' } });
    expect(translate('en', 'save')).toBe('Keep');
    expect(translate('ar', 'save')).toBe('حفظ');
    expect(translate('ar', 'cancel')).toBe('ألغِ');
  });

  test('an override reaches a pair that says the same at its place, but no other meaning of the word', () => {
    setUiTextOverrides({ en: { save: 'Keep', events: 'Actions' }, ar: { save: 'خزّن' } });
    expect([textFor('en', 'Save', 'حفظ'), textFor('ar', 'Save', 'حفظ')]).toEqual(['Keep', 'خزّن']);
    expect(textFor('en', 'Events', 'أحداث')).toBe('Actions');
    // The first pair shares just its English word with the dictionary's "Save", so no key is
    // found. The second is in the dictionary, but "events" has an override in English only.
    expect([textFor('en', 'Save', 'تصدي'), textFor('ar', 'Events', 'أحداث')]).toEqual(['Save', 'أحداث']);
    expect(noticeTexts({ kind: 'success', en: 'Save', ar: 'حفظ' }, 'en').title).toBe('Keep');
  });

  // The cast is needed because the type of keys rules such a key out.
  test('an unknown key shows itself', () => {
    expect(translate('ar', 'noSuchKey' as TextKey)).toBe('noSuchKey');
  });
});

test('marked once each, the translated texts stand out on a page that a developer reads', async () => {
  // The switch for marks is read once, when the module loads. Storage must be filled first, then
  // the modules reset, and only then a new copy imported.
  localStorage.setItem('zv_mark_texts', 'on');
  localStorage.setItem('zv_lang', 'ar');
  vi.resetModules();
  const texts = await import('./lang');
  expect([texts.pickNow('Save', 'حفظ'), texts.translate('ar', 'exportN', { n: 3 })]).toEqual([
    '⟦حفظ⟧',
    '⟦تصدير (3)⟧',
  ]);
  // The translated text already carries its mark, and a second one must not be put around it.
  expect(texts.marked(texts.translate('ar', 'save'))).toBe('⟦حفظ⟧');
});

test('stored overrides of any shape are brought into form', () => {
  const stored = {
    en: { save: '  ', cancel: ' Stop ', yes: 1 },
    ar: 'nothing',
    replace: [
      { from: ' Save ', to: ' Keep ' },
      { from: 'A', to: ' A ' },
      { from: 'B', to: '' },
      { from: ' ' },
      null,
    ],
  };
  // Blank and non-string texts are dropped, and a language that is no object becomes empty. Among
  // replacements the searched text is trimmed while the new one keeps its spaces; an empty new
  // text stays, but "A" to " A " goes.
  expect(normalizeUiTextOverrides(stored)).toEqual({
    en: { cancel: ' Stop ' },
    ar: {},
    replace: [
      { from: 'Save', to: ' Keep ' },
      { from: 'B', to: '' },
    ],
  });
  expect(normalizeUiTextOverrides(7)).toEqual({ en: {}, ar: {}, replace: [] });
});

const draws = vi.fn();
function Save() {
  const { t, pick } = useLang();
  // The effect depends on pick alone, so the mock counts how often pick is made anew, not how
  // often the component draws.
  useEffect(() => draws(pick('Save', 'حفظ')), [pick]);
  return <p>{t('save')}</p>;
}

test('choosing Arabic turns the page around, is remembered, and new overrides reach the screen', () => {
  render(
    <LanguageProvider>
      <LanguageSwitcher />
      <Save />
    </LanguageProvider>,
  );
  expect(document.documentElement.dir).toBe('ltr');
  act(() => screen.getByText('ع').click());
  // The nearest element with a direction is the provider's own box; the line after it checks the
  // root of the page.
  expect(screen.getByText('حفظ').closest('[dir]')?.getAttribute('dir')).toBe('rtl');
  expect([document.documentElement.lang, document.documentElement.dir]).toEqual(['ar', 'rtl']);
  expect(localStorage.getItem('zv_lang')).toBe('ar');
  act(() => setUiTextOverrides({ ar: { save: 'احفظ الآن' } }));
  expect(screen.getByText('احفظ الآن')).toBeTruthy();
  // One call each for the first drawing, the change of language and the new override. The last
  // shows that overrides reach pairs written at their place, too.
  expect(draws.mock.calls).toEqual([['Save'], ['حفظ'], ['احفظ الآن']]);
  // The same ones come with each look at the configuration.
  act(() => setUiTextOverrides({ ar: { save: 'احفظ الآن' } }));
  // Equal overrides in a new object must not renew pick, or each look at the configuration would
  // run every effect that depends on it.
  expect(draws).toHaveBeenCalledTimes(3);
});

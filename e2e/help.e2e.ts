/*
 * Compares what the help promises with what the app shows. Names in quotation marks are drawn from
 * the help texts, and the test then walks through the screens in English and in Arabic, gathering
 * all texts and tips it meets. At the end of each language every quoted name must be among them,
 * and the shortcuts must appear in some text or tip. The help itself is opened on the way, but its
 * texts are not gathered.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { HELP_SECTIONS, INTRODUCTION, QUESTIONS } from '../ui/app/help/helpSections';
import { shownItem, shownItems, shownSections } from '../ui/app/help/searchHelp';
import { SHORTCUTS } from '../ui/app/help/shortcuts';
import { startApp } from './app';
import { signIn } from './signIn';

/**
 * Lets every section and question through, so names meant for administrators are checked as well.
 */
const EVERYTHING = { visible: () => true, can: () => true, isAdmin: true };

/** What the help calls by name, in “…” or «…». */
function namesInHelp(lang: 'en' | 'ar') {
  const sections = shownSections(HELP_SECTIONS, EVERYTHING, lang);
  const items = [
    shownItem(INTRODUCTION, lang),
    ...sections.flatMap(({ title, text, items }) => [{ title, text }, ...items]),
    ...shownItems(QUESTIONS, EVERYTHING, lang),
  ];
  const text = items.map((item) => `${item.title} ${item.text}`).join(' ');
  // Collects what stands between the marks, without them and without duplicates: “Save” and a
  // later «Save» give one name.
  return new Set([...text.matchAll(/[“«]([^”»]+)[”»]/g)].map(([, name]) => name!));
}

/** "Shift", "←", "→" are two combinations. */
const combinations = (keys: readonly string[]) => {
  // Held keys go before each of the others: Ctrl, Shift, Z gives "Ctrl+Shift+Z", while Shift, ←, →
  // gives "Shift+←" and "Shift+→".
  const held = keys.filter((key) => ['Ctrl', 'Shift'].includes(key));
  return keys.filter((key) => !held.includes(key)).map((key) => [...held, key].join('+'));
};

/** The texts of a screen, line by line, and the names and tips of its controls. */
async function textsOf(page: Page) {
  // The texts first: whoever waits for one of them then has the tips that came with it.
  const lines = (await page.locator('body').innerText()).split('\n');
  const tips = await page.evaluate(() =>
    [...document.querySelectorAll<HTMLElement>('[title], [aria-label]')].flatMap((element) => [
      // Drawings have none.
      element.title ?? '',
      element.ariaLabel ?? '',
    ]),
  );
  return [...lines, ...tips];
}

test('every button and key that the help names is on screen, in both languages', async () => {
  const { page } = await startApp();
  await signIn(page);
  const press = (name: string) => page.getByRole('button', { name, exact: true }).first().click();

  for (const lang of ['en', 'ar'] as const) {
    const say = (en: string, ar: string) => (lang === 'ar' ? ar : en);
    if (lang === 'ar') await page.getByRole('radio', { name: 'ع' }).click();
    // New for each language, so that an English text cannot stand in for an Arabic one. It grows
    // from screen to screen, as no single screen shows all names.
    const seen = new Set<string>();
    // Adds the present screen and returns everything seen so far, which lets it be polled as well
    // as called once.
    const look = async () => {
      for (const text of await textsOf(page)) seen.add(text.trim());
      return [...seen];
    };

    await press(say('Projects', 'المشاريع'));
    await page.getByRole('heading', { name: say('Projects', 'المشاريع') }).waitFor();
    await press(say('File', 'ملف'));
    await page.getByRole('menu').waitFor();
    await look();
    await page.keyboard.press('Escape');
    await press(say('Home', 'الرئيسية'));
    await press(say('Help', 'المساعدة'));
    await page.getByPlaceholder(say('Search…', 'ابحث…')).waitFor();
    await page.keyboard.press('Escape');
    // The help must be gone before the next look. Its own texts on the screen would otherwise
    // count as seen.
    await page.getByPlaceholder(say('Search…', 'ابحث…')).waitFor({ state: 'detached' });

    await page.getByText(say('Quick match · Tag', 'مباراة سريعة · تاج')).click();
    await page.locator('input[type=file]').first().waitFor({ state: 'attached' });
    // The header stands first; the player and the board come with code of their own.
    const parts = [
      say('Saved', 'محفوظ'),
      say('Choose video', 'اختيار فيديو'),
      say('Choose the half to start tagging', 'اختر الشوط لبدء التاج'),
    ];
    // Each attempt adds to the same set, so parts that load one after another are all found, even
    // if they are not on screen together.
    await expect.poll(look).toEqual(expect.arrayContaining(parts));
    await press(say('Dashboard', 'الداشبورد'));
    await page.getByRole('tab', { name: say('Scouting', 'سكوتينج') }).click();
    await page.getByText(say('Match Momentum', 'زخم المباراة')).waitFor();
    await look();
    await page.getByRole('tab', { name: say('AI Analysis', 'تحليل الذكاء الاصطناعي') }).click();
    await page.getByRole('button', { name: say('Run agent', 'تشغيل الوكيل') }).waitFor();
    await look();
    await press(say('Back', 'رجوع'));
    await page.getByText(say('Details', 'البيانات')).first().waitFor();
    await look();
    await page.getByText(say('Details', 'البيانات')).first().click();
    await page.getByText(say('From library', 'من المكتبة')).first().waitFor();
    await look();
    await press(say('Back', 'رجوع'));

    // Handball has a board of its own.
    await press(say('Home', 'الرئيسية'));
    await page.getByRole('radio', { name: say('Handball', 'كرة يد'), exact: true }).click();
    await page.getByText(say('Quick match · Tag', 'مباراة سريعة · تاج')).click();
    await page.getByText(say('Subs', 'التبديل'), { exact: true }).waitFor();
    await look();
    await press(say('Back', 'رجوع'));
    await press(say('Home', 'الرئيسية'));
    // Back to football, so that the round in the second language starts as the first one did.
    await page.getByRole('radio', { name: say('Football', 'كرة قدم'), exact: true }).click();

    const names = namesInHelp(lang);
    // Guards the next check, which would pass with an empty set if the pattern no longer found any
    // names.
    expect(names.size).toBeGreaterThan(10);
    // A name must equal a whole line or tip after trimming; being part of a longer text is not
    // enough. The list of missing names is compared so that a failure shows them.
    expect([...names].filter((name) => !seen.has(name))).toEqual([]);
    const tips = [...seen].join('\n');
    // Leaves out rows that begin with Esc or with the range of shirt keys, for which no tip is
    // required.
    const named = SHORTCUTS.filter(({ keys }) => !['Esc', '0–9 / A–Z'].includes(keys[0]!));
    // Unlike the names, a combination may stand inside a longer text: "Ctrl+Z" is found in "Undo
    // (Ctrl+Z)".
    for (const keys of named.flatMap((row) => combinations(row.keys))) expect(tips).toContain(keys);
  }
});

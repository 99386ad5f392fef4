/*
 * Runs the AI analysis in the app against a local test language model and checks what is shown,
 * exported and asked. `narrativeOf` turns a question into a reply that names its team and
 * language, so the text on screen tells which question it answers. The same function turns the
 * recorded questions in `provider.asked` back into a list of what was asked for. The single test
 * builds on its own earlier steps: the list of questions grows, and an exported PDF is imported
 * again later.
 */
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { modelReplies, startTestLanguageModel } from '../backend/testLanguageModel';
import { startApp } from './app';
import { openTaggedMatch } from './taggedMatch';

/**
 * Handed to the app, expected at the provider, and finally searched for in everything the page
 * keeps or shows.
 */
const KEY = 'sk-test-only-4711';

/** What a model would write; it names the team that it was asked about, in the wanted language. */
const narrativeOf = (question: string) => {
  // The question carries its data as JSON text, so the label is cut out with a pattern. A question
  // without one gives undefined, which would show up in the summary.
  const team = /"teamLabel":"([^"]+)"/.exec(question)?.[1];
  const isAr = question.startsWith('Language: Arabic');
  // The tags in the recommendation must appear as plain characters. Rendered as markup they would
  // vanish from the text that the test looks for.
  return {
    executiveSummary: isAr ? `ملخص النموذج عن ${team}` : `The model on ${team}`,
    phaseNarrative: '',
    positionInsights: '',
    recommendations: ['Build up through the middle <b>less</b>'],
    insights: [{ fact: 'They build up a lot', insight: 'Press them', clipIndexes: [0, 99] }],
  };
};

test('a model writes the analysis; its clips play, and each PDF is about the team on screen', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'zv-ai-'));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  // Read again at each request, so setting it later makes the running provider fail from the next
  // question on.
  let isDown = false;
  const provider = await startTestLanguageModel(({ body }) =>
    isDown ? modelReplies.overloaded : modelReplies.inParts(narrativeOf(body.contents[0]!.parts[0]!.text)),
  );
  onTestFinished(() => provider.close());
  const app = await startApp({ env: { GEMINI_API_KEY: KEY, ZV_AI_URL: provider.url } });
  const { page } = app;
  await openTaggedMatch(app);
  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await page.getByRole('tab', { name: 'AI Analysis' }).click();
  const run = page.getByRole('button', { name: 'Run agent' });
  await run.click();
  await page.getByText('The model on Reds').waitFor();
  await page.getByText('Build up through the middle <b>less</b>').waitFor();
  expect(provider.asked[0]?.key).toBe(KEY);

  // Another look asks nobody again.
  await page.getByRole('button', { name: 'Tag', exact: true }).click();
  await page.getByRole('button', { name: 'Dashboard', exact: true }).click();
  await page.getByText('The model on Reds').waitFor();
  expect(provider.asked).toHaveLength(1);

  await page.getByRole('article').getByRole('button').click();
  // The clip counts as playing once the time has moved; a missing video counts as 0 and keeps the
  // wait going.
  await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0);
  await page.keyboard.press('Escape');

  // Names the target file before the click that leads to the save dialog, then waits for the file,
  // its PDF signature and the message on the page.
  const save = async (language: string, name: string) => {
    const file = join(folder, name);
    app.answerDialog(file);
    await page.getByRole('button', { name: `Export the full AI report in ${language} PDF.` }).click();
    await vi.waitUntil(() => existsSync(file), { timeout: 20_000 });
    expect(readFileSync(file, 'latin1').slice(0, 5)).toBe('%PDF-');
    await page.getByText(`${language} report exported`).waitFor();
  };
  // Summaries of all questions so far, in order. One entry reveals both team and language, and the
  // slices below skip the entries already checked.
  const askedAbout = () =>
    provider.asked.map(({ body }) => narrativeOf(body.contents[0]!.parts[0]!.text).executiveSummary);
  await save('English', 'reds-en.pdf');
  // In the other language rules write it: a PDF waits for nobody.
  await save('Arabic', 'reds-ar.pdf');
  expect(askedAbout()).toEqual(['The model on Reds']);

  await page.getByRole('button', { name: 'عربي' }).click();
  await page.getByText('The model on Reds').waitFor();
  await page.getByRole('button', { name: 'اكتبه بالعربية' }).click();
  await page.getByText('ملخص النموذج عن Reds').waitFor();
  // Going back to English finds the first text again; the check that follows shows that only the
  // Arabic one was asked for in between.
  await page.getByRole('button', { name: 'EN', exact: true }).first().click();
  await page.getByText('The model on Reds').waitFor();
  expect(askedAbout().slice(1)).toEqual(['ملخص النموذج عن Reds']);

  // Another team is another analysis.
  await page.getByLabel('Team', { exact: true }).click();
  await page.getByRole('option', { name: 'Blues' }).click();
  await run.click();
  await page.getByText('The model on Blues').waitFor();
  expect(askedAbout().slice(2)).toEqual(['The model on Blues']);

  // A document without a table of events is for the model to read.
  await page.locator('input[accept*=".pdf"]').setInputFiles(join(folder, 'reds-en.pdf'));
  await page.getByText('Imported the text of the file').waitFor();
  await run.click();
  await page.getByText('The model on Reds / Blues').waitFor();
  // This sentence came from the model's first reply and was printed into the PDF, so finding it in
  // the question shows that the document's text was passed on.
  expect(provider.asked.at(-1)!.body.contents[0]!.parts[0]!.text).toContain('Build up through the middle');

  await page.getByLabel('Source', { exact: true }).click();
  await page.getByRole('option', { name: 'Scouting' }).click();
  // From here each question gets the overload reply, and the source without events leaves the
  // local rules nothing to describe.
  isDown = true;
  await run.click();
  await page.getByText('The model gave no answer. These are the local rules.').waitFor();
  await page.getByText('No events were tagged.').waitFor();
  await page.getByRole('button', { name: 'عربي' }).click();
  await page.getByText('لا أحداث مسجّلة.').waitFor();

  // Gathers both web storages and the settings object, which the last check searches for the key
  // along with the page's markup and the app's log.
  const stored = await page.evaluate(() =>
    JSON.stringify([{ ...localStorage }, { ...sessionStorage }, window.zvSettings]),
  );
  expect(stored + (await page.content()) + app.log()).not.toContain(KEY);
}, 120_000);

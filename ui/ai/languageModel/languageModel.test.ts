// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { buildAnalysisFacts } from '../../model/aiFacts/buildAnalysisFacts';
import { DEFAULT_MATCH } from '../../model/sport';
import { aiErrorMessage } from './aiErrorMessage';
import { normalizeNarrative } from './normalizeNarrative';
import { composeSystemPrompt } from './prompts';
import { requestAiAnalysis } from './requestAiAnalysis';

// Takes back what stubGlobal replaced, here fetch; it does not undo spyOn.
afterEach(() => vi.unstubAllGlobals());

/**
 * A record without events is enough here: the requests are judged by their replies, and the same
 * facts must come back with each result.
 */
const FACTS = buildAnalysisFacts({
  events: [],
  players: [],
  match: DEFAULT_MATCH,
  lang: 'en',
  source: 'Individual',
  scope: 'team',
});

// The first two rows share the status 429 and differ by the code alone. The third has no status,
// so its text must decide. 502 passes the rule for 503 and lands at 500 and above; 413 fits no
// rule.
test.each([
  ['Too many analyses', 429, 'too_fast', /wait a few seconds/],
  ['anything', 429, undefined, /quota was exceeded/],
  ['Over QUOTA', undefined, undefined, /quota was exceeded/],
  ['Unauthorized', 401, undefined, /Sign in is required/],
  ['GEMINI_API_KEY is not configured', 503, undefined, /^Written by rules/],
  ['HTTP 404', 404, undefined, /currently unavailable/],
  ['The model gave no answer', 502, 'model_failed', /gave no answer\. These are the local rules/],
  ['HTTP 413', 413, undefined, /^HTTP 413$/],
])('%s (%s, %s) is worded for the user', (text, status, code, wording) => {
  expect(aiErrorMessage(text, 'en', status, code)).toMatch(wording);
  // The 413 is left out because its raw text comes back in Arabic too, without one Arabic letter.
  if (status !== 413) expect(aiErrorMessage(text, 'ar', status, code)).toMatch(/[ء-ي]/);
});

test('whatever a model returns becomes text and numbers', () => {
  // One odd value for each repair: a list for a text, an object and a number among the
  // recommendations, an unknown subject type, clip indexes as text, and a text where missingInfo
  // should be an object.
  const narrative = normalizeNarrative(
    {
      executiveSummary: ['One.', 'Two.'],
      recommendations: [{ title: 'Press', detail: 'Higher' }, '', 7],
      insights: [
        {
          recommendation: 'Only this',
          subject: { type: 'coach', name: 'X' },
          clipIndexes: ['2', 'x', 3, null],
        },
        { interpretation: 'neither fact nor insight' },
        'text',
      ],
      missingInfo: 'a text',
    },
    'coach-brief',
  );
  // Two of the three insights go: one has an interpretation only, the other is no object. Of the
  // clip indexes "2" becomes 2, while "x" and null are dropped.
  expect(narrative).toEqual({
    executiveSummary: 'One.\nTwo.',
    phaseNarrative: '',
    positionInsights: '',
    recommendations: ['Press — Higher', '7'],
    insights: [
      expect.objectContaining({
        insight: 'Only this',
        fact: '',
        subject: { type: 'team', name: 'X' },
        clipIndexes: [2, 3],
      }),
    ],
    missingInfo: undefined,
    mode: 'coach-brief',
  });
  // The last one shows that a phaseNarrative does not carry a report by itself.
  for (const nothing of [null, 'text', [], {}, { phaseNarrative: 'alone' }])
    expect(normalizeNarrative(nothing, 'coach-brief')).toBeNull();
});

test('the prompt holds what the source and the scope need', () => {
  // Between them the two calls switch each optional part on in one and off in the other.
  const [phases, imported] = [
    composeSystemPrompt('coach-brief', 'Game Phases', 'player'),
    composeSystemPrompt('analyst-school', 'import', 'team'),
  ];
  // The label is followed by its meaning from the lexicon, and [\s\S]* runs over line ends, so
  // this also checks that the player's part comes later.
  expect(phases).toMatch(/Low Block: Low block: the whole team[\s\S]*covers one player/);
  expect(imported).toMatch(/analyst school[\s\S]*individual action/);
  expect(imported).not.toMatch(/covers one player|Low Block/);
});

/**
 * Each call makes a new Response, since a body can be read only once.
 */
const replyWith = (status: number, body: string) =>
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => new Response(body, { status })),
  );

// The narrative may come wrapped or bare. An error field counts as a failure even with status 200,
// and a body that is not JSON is worded by its status.
test.each([
  [200, '{"narrative":{"executiveSummary":"Good"}}', { narrative: { executiveSummary: 'Good' } }],
  [200, '{"executiveSummary":"Good"}', { narrative: { executiveSummary: 'Good' } }],
  [200, '{"narrative":{"insights":[]}}', { narrative: null, llmError: 'Model returned an empty narrative' }],
  [200, '{"error":"quota","code":"too_fast"}', { llmError: expect.stringContaining('quota was exceeded') }],
  [500, '<html>', { llmError: 'The model gave no answer. These are the local rules.' }],
])('a reply of %s with %s gives a result', async (status, body, result) => {
  replyWith(status, body);
  expect(await requestAiAnalysis(FACTS)).toMatchObject({ facts: FACTS, ...result });
});

test('whoever stops the model gets the local rules', async () => {
  // Stands in for the way fetch treats a signal: it rejects if the signal is already aborted, and
  // otherwise as soon as it is. Without the listener the promise would stay open and the test
  // would hang.
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    signal?.throwIfAborted();
    return new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)));
  });
  const stopping = new AbortController();
  // Not awaited yet, so that the abort meets a request under way. Arabic facts show that the
  // notice follows their language.
  const asked = requestAiAnalysis({ ...FACTS, lang: 'ar' }, 'coach-brief', stopping.signal);
  stopping.abort();
  expect(await asked).toMatchObject({ narrative: null, llmError: expect.stringContaining('أوقفت النموذج') });
});

test('offline nothing is sent; a broken line is told apart from a broken service', async () => {
  // fetch reports a broken connection as a TypeError, unlike an HTTP error, which is a reply.
  const send = vi.fn(async () => {
    throw new TypeError('Failed to fetch');
  });
  vi.stubGlobal('fetch', send);
  expect(await requestAiAnalysis(FACTS)).toMatchObject({ narrative: null, offline: true });
  expect(send).toHaveBeenCalledOnce();
  // onLine is a getter, so the spy has to replace the "get".
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  expect(await requestAiAnalysis(FACTS)).toMatchObject({ offline: true, networkRequired: true });
  // Still the one call from before: the second request ended without fetch.
  expect(send).toHaveBeenCalledOnce();
});

/*
 * Checks how questions to the language model are answered, from the request the provider receives
 * to the status and body the page gets. One test provider serves all tests, and each test sets the
 * shared `reply` before it asks. Most tests call `answerAiAnalysis` directly with fresh limits.
 * The last two go over HTTP to a whole backend, where access tokens, closed connections and a
 * missing key come into play.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { answerAiAnalysis, createAiAnalysis } from './aiAnalysisApi';
import type { Caller } from './database';
import { askModel } from './languageModel';
import { startTestBackend, type TestBackend } from './testBackend';
import { modelReplies as replies, startTestLanguageModel } from './testLanguageModel';

const KEY = 'secret-key';
const NARRATIVE = { executiveSummary: 'Press higher: they lose the ball there', recommendations: [] };

/**
 * Looked up again for each request, so a test can change the behaviour of the provider that is
 * already running.
 */
let reply: Parameters<typeof startTestLanguageModel>[0] = () => replies.silence;
let provider: Awaited<ReturnType<typeof startTestLanguageModel>>;
/**
 * A function, because `provider` has no address until `beforeAll` has run. The space in the name
 * lets a test see that it is encoded in the path.
 */
const model = () => ({ key: KEY, name: 'a model', url: provider.url });

beforeAll(async () => {
  provider = await startTestLanguageModel((asked) => reply(asked));
});
afterAll(() => provider.close());

const callerNamed = (sub: string) => ({ role: 'authenticated', claims: { sub } }) as unknown as Caller;
const body = JSON.stringify({ facts: { sampleEvents: 3 }, lang: 'ar', systemPrompt: 'Be brief' });
const question = {
  method: 'POST',
  path: '',
  query: new URLSearchParams(),
  headers: {},
  body,
  bytes: Buffer.from(body),
};
/**
 * The default `analysis` is made anew on each call, so no test uses up another's ten requests. A
 * test of the limits has to pass one of its own.
 */
const answerOf = (sent = body, caller = callerNamed('a'), analysis = createAiAnalysis(model())) =>
  answerAiAnalysis(analysis, caller, { ...question, body: sent });

test.each(['inParts', 'fenced'] as const)('an answer %s reaches the page', async (kind) => {
  reply = () => replies[kind](NARRATIVE);
  expect(await answerOf()).toEqual({ status: 200, body: { narrative: NARRATIVE } });
  const asked = provider.asked.at(-1)!;
  expect(asked).toMatchObject({ path: '/v1beta/models/a%20model:generateContent', key: KEY });
  expect(asked.body.systemInstruction.parts[0]?.text).toBe('Be brief');
  expect(asked.body.contents[0]?.parts[0]?.text).toMatch(/Arabic\n\nFacts:\n\{"sampleEvents":3/);
});

test('a model that takes no schema is asked without one', async () => {
  // Refuses for as long as a schema is sent, so a status of 200 proves that a second request went
  // out without it.
  reply = ({ body }) =>
    body.generationConfig.responseJsonSchema ? replies.schemaRefused : replies.fenced(NARRATIVE);
  expect(await answerOf()).toMatchObject({ status: 200 });
});

// Only `quota` becomes 429; the other failures all end as 502. `schemaRefused` refuses here even
// when no schema is sent, so asking again does not help.
test.each([
  ['cutOff', 502],
  ['blocked', 502],
  ['noJson', 502],
  ['quota', 429],
  ['overloaded', 502],
  ['keyRefused', 502],
  ['schemaRefused', 502],
] as const)('%s: the page hears nothing of the provider', async (kind, status) => {
  // Keeps the warning out of the test output and records it: the log may hold the provider's
  // reason, but not the key.
  const log = vi.spyOn(console, 'warn').mockImplementation(() => {});
  reply = () => replies[kind];
  const answer = await answerOf();
  expect(answer.status).toBe(status);
  expect(JSON.stringify(answer.body)).not.toMatch(/not found|overloaded|SAFETY|secret/);
  expect(JSON.stringify(log.mock.calls)).not.toContain(KEY);
  log.mockRestore();
});

test('a silent provider is given up', async () => {
  reply = () => replies.silence;
  // Asks the model directly, because `answerAiAnalysis` passes no time limit that a test could
  // shorten.
  expect(await askModel(model(), { systemPrompt: '', text: '' }, { limitMs: 100 })).toMatchObject({
    failure: 'failed',
  });
});

test('only one analysis of an account runs at a time, and ten in a minute', async () => {
  const analysis = createAiAnalysis(model());
  reply = () => replies.fenced(NARRATIVE);
  const ask = (name: string) => answerOf(body, callerNamed(name), analysis).then(({ status }) => status);
  // Each call runs up to `running.add` before it first waits, so the second `a` finds the first
  // one running, while `b` has an entry of its own. The refused call returns before `limit.add`
  // and doesn't count.
  expect(await Promise.all([ask('a'), ask('a'), ask('b')])).toEqual([200, 429, 200]);
  // One request of `a` has counted so far; these nine make ten. Each is awaited, so none is still
  // running when the eleventh is refused, and that refusal comes from the limit.
  for (let count = 1; count < 10; count++) expect(await ask('a')).toBe(200);
  expect(await answerOf(body, callerNamed('a'), analysis)).toMatchObject({
    status: 429,
    body: { code: 'too_fast' },
  });
});

// `{}` has no facts, `no json` can't be parsed, and `null` fails when its fields are taken out.
// The last one has over 600,000 bytes against 524,288 allowed, and the size is checked before the
// parsing.
test.each([
  ['{}', 400],
  ['no json', 400],
  ['null', 400],
  [JSON.stringify({ facts: { text: 'x'.repeat(600_000) }, systemPrompt: '' }), 413],
])('a question without facts, or with too many, is refused', async (sent, status) => {
  expect((await answerOf(sent)).status).toBe(status);
});

test('whoever left while the model was writing can ask again at once; a suspended account can’t', async () => {
  const backend = await startTestBackend({ languageModel: model() });
  try {
    const { accessToken, userId } = await backend.signUp('analyst');
    const ask = (signal?: AbortSignal) =>
      fetch(`${backend.url}/api/ai-analysis`, {
        method: 'POST',
        headers: { Authorization: `Bearer ${accessToken}` },
        body,
        signal,
      });
    const count = provider.asked.length;
    reply = () => replies.silence;
    const leaving = new AbortController();
    // The `catch` is attached at once, so the abort gives a name to compare instead of an
    // unhandled rejection.
    const left = ask(leaving.signal).catch((error) => error.name);
    // Once the provider has been asked, the account is surely entered as running, and the next
    // request must get 429.
    await vi.waitUntil(() => provider.asked.length > count);
    expect((await ask()).status).toBe(429);
    leaving.abort();
    expect(await left).toBe('AbortError');
    reply = () => replies.fenced(NARRATIVE);
    // The server learns of the closed connection a little later, so this asks until the account is
    // free. The refused tries don't count towards the ten a minute.
    await vi.waitFor(async () => expect((await ask()).status).toBe(200));

    // The token stays the same as in the request that just succeeded; only this row turns the
    // answer into 401.
    await backend.database.query('insert into account_status values ($1, true)', [userId]);
    expect((await ask()).status).toBe(401);
  } finally {
    await backend.close();
  }
}, 60_000);

test('the server wants an account, and says when it has no key', async () => {
  const backend: TestBackend = await startTestBackend();
  try {
    const ask = async (headers = {}) => {
      const answer = await fetch(`${backend.url}/api/ai-analysis`, { method: 'POST', headers, body });
      return [answer.status, (await answer.json()).error];
    };
    // The account is checked before the key, so strangers get 401 and don't learn that no key is
    // configured.
    expect(await ask()).toEqual([401, 'Unauthorized']);
    expect(await ask({ Authorization: 'Bearer expired' })).toEqual([401, 'Unauthorized']);
    const { accessToken } = await backend.signUp('analyst');
    expect(await ask({ Authorization: `Bearer ${accessToken}` })).toEqual([
      503,
      'GEMINI_API_KEY is not configured',
    ]);
  } finally {
    await backend.close();
  }
}, 60_000);

import { createAttemptLimit } from './attemptLimit';
import type { Caller } from './database';
import type { Reply, Request } from './http';
import { askModel, type LanguageModel, type ModelQuestion } from './languageModel';

export interface AiAnalysis {
  /** Without one nobody gets an answer. */
  model: LanguageModel | undefined;
  limit: ReturnType<typeof createAttemptLimit>;
  /** The accounts whose analysis still runs. */
  running: Set<string>;
}

/** Real questions have up to 50 kB. */
const LARGEST_QUESTION_BYTES = 512 * 1024;
const REQUESTS_A_MINUTE = 10;

export const createAiAnalysis = (model: LanguageModel | undefined): AiAnalysis => ({
  model,
  limit: createAttemptLimit(REQUESTS_A_MINUTE, 60_000),
  running: new Set(),
});

/** Answers `/api/ai-analysis`: what a language model makes of the facts of a match. */
export async function answerAiAnalysis(
  { model, limit, running }: AiAnalysis,
  caller: Caller,
  { method, body, signal }: Request,
): Promise<Reply> {
  if (method !== 'POST') return refused(405, 'Use POST');
  // A key costs money, and any page on this computer can reach the local server.
  if (caller.role === 'anon') return refused(401, 'Unauthorized');
  if (!model) return refused(503, 'GEMINI_API_KEY is not configured');
  if (Buffer.byteLength(body) > LARGEST_QUESTION_BYTES) return refused(413, 'The facts are too large');
  const question = readQuestion(body);
  if (!question) return refused(400, 'No facts');
  const account = caller.claims.sub;
  if (running.has(account) || limit.isReached(account)) {
    return refused(429, 'Too many analyses', 'too_fast');
  }
  limit.add(account);
  running.add(account);
  const answer = await askModel(model, question, { asker: signal }).finally(() => running.delete(account));
  if ('value' in answer) return { status: 200, body: { narrative: answer.value } };
  // The provider's own words stay here: the page would take them for something else.
  console.warn('[backend] no answer of the language model:', answer.reason);
  return answer.failure === 'quota'
    ? refused(429, 'The quota of the model is used up')
    : refused(502, 'The model gave no answer', 'model_failed');
}

const refused = (status: number, error: string, code?: string): Reply => ({
  status,
  body: { error, ...(code && { code }) },
});

function readQuestion(body: string): ModelQuestion | null {
  try {
    const { facts, lang, systemPrompt } = JSON.parse(body);
    if (!facts || typeof facts !== 'object' || typeof systemPrompt !== 'string') return null;
    const language = lang === 'ar' ? 'Arabic' : 'English';
    return { systemPrompt, text: `Language: ${language}\n\nFacts:\n${JSON.stringify(facts)}` };
  } catch {
    return null;
  }
}

/** The provider of the language model, and the key that pays for it. */
export interface LanguageModel {
  key: string;
  name: string;
  url: string;
}

export interface ModelQuestion {
  systemPrompt: string;
  text: string;
}

/** "quota": nothing is left of what the key may ask. The reason is for the server's log. */
type ModelAnswer = { value: unknown } | { failure: 'quota' | 'failed'; reason: string };

const ANSWER_LIMIT_MS = 60_000;
const LONGEST_REASON = 300;

const text = { type: 'string' };
const texts = { type: 'array', items: text };
const record = (properties: Record<string, object>, required: string[] = Object.keys(properties)) => ({
  type: 'object',
  properties,
  required,
});

/** What the page reads of an answer. */
const NARRATIVE_SCHEMA = record({
  executiveSummary: text,
  phaseNarrative: text,
  positionInsights: text,
  recommendations: texts,
  insights: {
    type: 'array',
    items: record(
      {
        fact: text,
        technicalReasons: texts,
        interpretation: text,
        insight: text,
        subject: record({ type: { type: 'string', enum: ['player', 'phase', 'event', 'team'] }, name: text }),
        clipIndexes: { type: 'array', items: { type: 'integer' } },
        eventIds: texts,
      },
      ['fact', 'technicalReasons', 'interpretation', 'insight', 'subject'],
    ),
  },
  missingInfo: record({
    sampleSizeNote: text,
    missingTags: texts,
    missingContext: texts,
    neededClips: texts,
    openQuestions: texts,
  }),
});

interface Candidate {
  finishReason?: string;
  content?: { parts?: { text?: string; thought?: boolean }[] };
}

/** Asks for one JSON value, and never throws. Nobody is asked any longer once `asker` has gone. */
export async function askModel(
  model: LanguageModel,
  question: ModelQuestion,
  { limitMs = ANSWER_LIMIT_MS, asker }: { limitMs?: number; asker?: AbortSignal } = {},
): Promise<ModelAnswer> {
  const limit = AbortSignal.timeout(limitMs);
  const signal = asker ? AbortSignal.any([limit, asker]) : limit;
  try {
    let response = await send(model, question, NARRATIVE_SCHEMA, signal);
    // Not every model takes a schema. The prompt asks for the same shape.
    if (response.status === 400) {
      await response.body?.cancel();
      response = await send(model, question, undefined, signal);
    }
    if (response.ok) return readAnswer(await response.json());
    const reason = `HTTP ${response.status} ${await response.text()}`;
    return failed(reason.replaceAll(model.key, '…'), response.status === 429 ? 'quota' : 'failed');
  } catch (error) {
    return failed((error as Error).message);
  }
}

const failed = (reason: string, failure: 'quota' | 'failed' = 'failed'): ModelAnswer => ({
  failure,
  reason: reason.replace(/\s+/g, ' ').slice(0, LONGEST_REASON),
});

const send = (
  { url, name, key }: LanguageModel,
  { systemPrompt, text }: ModelQuestion,
  schema: object | undefined,
  signal: AbortSignal,
) =>
  fetch(`${url}/v1beta/models/${encodeURIComponent(name)}:generateContent`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', 'x-goog-api-key': key },
    body: JSON.stringify({
      systemInstruction: { parts: [{ text: systemPrompt }] },
      contents: [{ role: 'user', parts: [{ text }] }],
      generationConfig: {
        responseMimeType: 'application/json',
        responseJsonSchema: schema,
        maxOutputTokens: 16_384,
      },
    }),
    // The key must not follow to another address.
    redirect: 'error',
    signal,
  });

function readAnswer(answer: {
  candidates?: Candidate[];
  promptFeedback?: { blockReason?: string };
}): ModelAnswer {
  const [candidate] = answer.candidates ?? [];
  if (candidate?.finishReason !== 'STOP') {
    return failed(`ended by ${candidate?.finishReason ?? answer.promptFeedback?.blockReason ?? 'nothing'}`);
  }
  const written = (candidate.content?.parts ?? [])
    .filter(({ thought }) => !thought)
    .map((part) => part.text ?? '')
    .join('')
    .trim()
    .replace(/^```(?:json)?\s*|\s*```$/g, '');
  return { value: JSON.parse(written) };
}

/*
 * Runs an HTTP server on the loopback address that answers the way a language model's provider
 * would. Every request is parsed, added to a shared list and handed to the caller's `reply`, whose
 * result becomes the status and JSON body. The ready-made replies cover good, cut-off, refused and
 * silent answers, so a test can pick one for each question.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

export interface Asked {
  path: string;
  key: unknown;
  /** As it was sent. */
  body: {
    systemInstruction: { parts: { text: string }[] };
    contents: { parts: { text: string }[] }[];
    generationConfig: { responseJsonSchema?: object };
  };
}

interface ModelReply {
  status?: number;
  /** Without a body it never answers. */
  body?: unknown;
}

const candidate = (finishReason: string, ...parts: object[]) => ({
  candidates: [{ finishReason, content: { parts } }],
});

export const modelReplies = {
  /** In several parts, with a thought before them. */
  inParts(value: unknown): ModelReply {
    // The thought holds an opening brace, so a reader that does not skip thoughts gets broken
    // JSON. The value is split after 20 characters, so no part can be parsed before they are
    // joined.
    const json = JSON.stringify(value);
    const parts = [
      { text: 'Let me think {', thought: true },
      { text: json.slice(0, 20) },
      { text: json.slice(20) },
    ];
    return { body: candidate('STOP', ...parts) };
  },
  fenced: (value: unknown): ModelReply => ({
    body: candidate('STOP', { text: `\`\`\`json\n${JSON.stringify(value)}\n\`\`\`` }),
  }),
  cutOff: { body: candidate('MAX_TOKENS', { text: '{"executiveSummary": "He' }) },
  blocked: { body: { promptFeedback: { blockReason: 'SAFETY' } } },
  noJson: { body: candidate('STOP', { text: 'I am sorry' }) },
  quota: { status: 429, body: { error: { message: 'Quota exceeded', status: 'RESOURCE_EXHAUSTED' } } },
  overloaded: { status: 503, body: { error: { message: 'The model is overloaded' } } },
  keyRefused: { status: 403, body: { error: { message: 'API key not found' } } },
  schemaRefused: { status: 400, body: { error: { message: 'Unknown name "responseJsonSchema"' } } },
  silence: {},
};

/** Stands in for the provider of the language model, on this computer. */
export async function startTestLanguageModel(reply: (asked: Asked) => ModelReply) {
  const asked: Asked[] = [];
  const server = createServer(async (request, response) => {
    const chunks: Buffer[] = [];
    for await (const chunk of request) chunks.push(chunk);
    const question: Asked = {
      path: request.url ?? '',
      key: request.headers['x-goog-api-key'],
      body: JSON.parse(Buffer.concat(chunks).toString()),
    };
    asked.push(question);
    // The question is already in `asked` when `reply` runs. Without a body the response stays
    // open, and the client waits until its own time limit or `close`.
    const { status = 200, body } = reply(question);
    if (body !== undefined) response.writeHead(status).end(JSON.stringify(body));
  });
  // Port 0 takes a free one, which `address()` knows only once the server listens.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    asked,
    async close() {
      // `server.close` waits for open connections, and a silent reply leaves one open: without
      // this line it could hang.
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };
}

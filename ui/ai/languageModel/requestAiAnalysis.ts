import { backendClient, webOrigin } from '../../core/data/backendClient';
import { hasNetwork } from '../../core/data/backgroundSync';
import { isDesktop } from '../../core/page/desktop';
import type { AnalysisFacts, AnalysisResult, BriefMode } from '../../model/aiFacts/analysisResult';
import { AI_NOTICES, aiErrorMessage } from './aiErrorMessage';
import { normalizeNarrative } from './normalizeNarrative';
import { composeSystemPrompt } from './prompts';

/** The server gives up after a minute; a line that went dead never answers. */
const REQUEST_LIMIT_MS = 90_000;
const PATH = '/api/ai-analysis';

const pageOrigin = () => (typeof location === 'undefined' ? undefined : location.origin);

/** The page of the shell, and one opened as a file, have no such service at their own origin. */
export function needsRemoteAnalysisOrigin(): boolean {
  const origin = pageOrigin();
  return origin !== undefined && (isDesktop() || origin === 'null' || origin.startsWith('file:'));
}

export function aiAnalysisEndpoint(): string {
  const configured: string = import.meta.env?.VITE_AI_ANALYSIS_URL ?? '';
  if (/^https?:\/\//i.test(configured)) return configured.replace(/\/$/, '');
  if (needsRemoteAnalysisOrigin()) return webOrigin + PATH;
  const origin = pageOrigin() ?? '';
  return /^https?:\/\//.test(origin) ? origin + PATH : PATH;
}

type Outcome = Pick<AnalysisResult, 'narrative' | 'llmError' | 'lacksKey' | 'offline'>;

const failed = (llmError: string, offline?: boolean): Outcome => ({ narrative: null, llmError, offline });

/** Asks the language model what the facts mean. It never fails: without a narrative the result says why. */
export async function requestAiAnalysis(
  facts: AnalysisFacts,
  briefMode: BriefMode = 'coach-brief',
  signal?: AbortSignal,
): Promise<AnalysisResult> {
  const generatedAt = new Date().toISOString();
  const online = hasNetwork();
  const limit = AbortSignal.timeout(REQUEST_LIMIT_MS);
  const outcome = online
    ? await ask(facts, briefMode, signal ? AbortSignal.any([signal, limit]) : limit).catch((error) =>
        signal?.aborted
          ? failed(AI_NOTICES.stopped[facts.lang])
          : limit.aborted
            ? failed(AI_NOTICES.noAnswer[facts.lang])
            : unreachable(error, facts),
      )
    : failed(AI_NOTICES.offline[facts.lang], true);
  return {
    facts,
    generatedAt,
    briefMode,
    networkRequired: !online || needsRemoteAnalysisOrigin(),
    ...outcome,
  };
}

async function ask(facts: AnalysisFacts, briefMode: BriefMode, signal: AbortSignal): Promise<Outcome> {
  const { lang, source, scope } = facts;
  const { data } = await backendClient.auth.getSession();
  const token = data.session?.access_token;
  const response = await fetch(aiAnalysisEndpoint(), {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
    body: JSON.stringify({
      facts,
      lang,
      briefMode,
      systemPrompt: composeSystemPrompt(briefMode, source, scope),
    }),
    signal,
  });
  const reply = await response.json().catch((error) => {
    if (signal.aborted) throw error;
    return null;
  });
  if (!response.ok) {
    const text = reply?.error ? String(reply.error) : `HTTP ${response.status}`;
    const notice = aiErrorMessage(text, lang, response.status, reply?.code);
    return { ...failed(notice), lacksKey: notice === AI_NOTICES.byRules[lang] };
  }
  if (reply?.error) return failed(aiErrorMessage(String(reply.error), lang));
  const narrative = normalizeNarrative(reply?.narrative ?? reply, briefMode);
  return narrative ? { narrative } : failed(AI_NOTICES.empty[lang]);
}

function unreachable(error: unknown, { lang }: AnalysisFacts): Outcome {
  const message = (error as Error)?.message || 'AI agent unavailable';
  const isNetwork = /failed to fetch|networkerror|load failed|offline/i.test(message);
  if (isNetwork) return failed(AI_NOTICES.unreachable[lang], true);
  const text =
    lang === 'ar'
      ? `تعذّر الوصول إلى خدمة التحليل (${message}).`
      : `Could not reach the analysis service (${message}).`;
  return failed(text, false);
}

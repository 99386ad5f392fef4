// @vitest-environment happy-dom
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { replaceBackendClient } from '../core/data/backendClient';
import { LanguageProvider } from '../core/texts/lang';
import type { AnalysisFacts, AnalysisResult } from '../model/aiFacts/analysisResult';
import { AnalysisNotices } from './AnalysisNotices';
import { AI_NOTICES } from './languageModel/aiErrorMessage';

// Unmounts the tree of one case before the next, since getByRole throws when it finds two matches.
afterEach(cleanup);

const RESULT: AnalysisResult = {
  facts: { lang: 'en' } as AnalysisFacts,
  narrative: null,
  llmError: AI_NOTICES.byRules.en,
  lacksKey: true,
  generatedAt: '',
  networkRequired: false,
  briefMode: 'coach-brief',
};

test.each([
  ['a coach', null],
  ['an administrator', { role: 'admin' }],
])('without a key %s reads what concerns him', async (_, role) => {
  const maybeSingle = vi.fn(async () => ({ data: role, error: null }));
  // select and eq hand back the same object, so a chain of them can end in maybeSingle, which
  // answers with the role of the case.
  const query = { select: () => query, eq: () => query, maybeSingle };
  // This must come before render: MissingKey asks for the session in an effect as soon as it
  // mounts.
  replaceBackendClient({
    from: () => query,
    auth: { getSession: async () => ({ data: { session: { user: { id: 'me' } } } }) },
  });
  render(
    <LanguageProvider>
      <AnalysisNotices result={RESULT} onWriteAgain={() => {}} />
    </LanguageProvider>,
  );
  // Without this wait the coach's case could pass before his role was even asked for, as the key's
  // name is absent at first for both readers.
  await waitFor(() => expect(maybeSingle).toHaveBeenCalled());
  const notice = () => screen.getByRole('status').textContent ?? '';
  expect(notice()).toContain('Written by rules on this computer.');
  await waitFor(() => expect(notice().includes('GEMINI_API_KEY')).toBe(role !== null));
});

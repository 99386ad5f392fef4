/*
 * Shows up to two lines above an analysis: why the model did not write it, and that its language
 * differs from that of the interface. AnalysisNotices picks them from the result, Notice gives
 * them their look, and MissingKey adds a sentence once the reader turns out to be an
 * administrator. The analysis itself is not changed here; a new one is asked for through
 * onWriteAgain.
 */
import { Info, TriangleAlert } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { Button } from '../core/controls/Button';
import { cx } from '../core/cx';
import { backendClient } from '../core/data/backendClient';
import { useIsAdmin } from '../core/platform/isAdmin';
import { useLang, usePick } from '../core/texts/lang';
import type { AnalysisResult } from '../model/aiFacts/analysisResult';
import { AI_NOTICES } from './languageModel/aiErrorMessage';

interface AnalysisNoticesProps {
  result: AnalysisResult;
  /** Asks the model for the same in the language of the interface. */
  onWriteAgain: () => void;
}

/** Who wrote the analysis, where that was not the model in the reader's language. */
export function AnalysisNotices({ result, onWriteAgain }: AnalysisNoticesProps) {
  const pick = usePick();
  const { lang } = useLang();
  // facts.lang is the language of the analysis and may differ from lang, that of the interface.
  // The notice that rules wrote it is compared in facts.lang; a message that begins otherwise is
  // shown as a warning.
  const { facts, llmError, lacksKey } = result;
  return (
    <>
      {llmError && (
        <Notice isWarning={!llmError.startsWith(AI_NOTICES.byRules[facts.lang])}>
          {llmError} {lacksKey && <MissingKey />}
        </Notice>
      )}
      {facts.lang !== lang && (
        <Notice>
          {pick('The model wrote this in Arabic.', 'كتب النموذج هذا التحليل بالإنجليزية.')}
          <Button size="sm" onClick={onWriteAgain}>
            {pick('Write it in English', 'اكتبه بالعربية')}
          </Button>
        </Notice>
      )}
    </>
  );
}

const Notice = ({ isWarning = false, children }: { isWarning?: boolean; children: ReactNode }) => (
  <p
    role="status"
    className={cx(
      'col-span-full flex flex-wrap items-center gap-x-2 gap-y-1 rounded-md px-3',
      isWarning ? 'bg-warning/14 py-2 font-medium text-warning' : 'text-muted-foreground',
    )}
  >
    {isWarning ? (
      <TriangleAlert className="size-4 shrink-0" aria-hidden />
    ) : (
      <Info className="size-4 shrink-0" aria-hidden />
    )}
    {children}
  </p>
);

/** Nobody but an administrator can do something about it. */
function MissingKey() {
  const pick = usePick();
  // Undefined until the session has answered, and still so when nobody is signed in. Nothing is
  // shown until useIsAdmin says yes, so the sentence may appear a moment after the notice.
  const [userId, setUserId] = useState<string>();
  useEffect(() => {
    void backendClient.auth.getSession().then(({ data }) => setUserId(data.session?.user.id));
  }, []);
  const { isAdmin } = useIsAdmin(userId);
  if (!isAdmin) return null;
  return pick('GEMINI_API_KEY is not configured on the server.', 'لم يتم إعداد GEMINI_API_KEY على الخادم.');
}

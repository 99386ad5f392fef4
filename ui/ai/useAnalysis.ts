import { useEffect, useRef, useState } from 'react';
import type { Language, Match, MatchEvent, Player, TeamSide } from '../core/data/records';
import { isDesktop } from '../core/page/desktop';
import { useLang } from '../core/texts/lang';
import { dismissNotice, showNotice } from '../core/texts/notice';
import type {
  AnalysisFacts,
  AnalysisResult,
  AnalysisScope,
  AnalysisSource,
  BriefMode,
  ImportedAnalysis,
} from '../model/aiFacts/analysisResult';
import { buildAnalysisFacts, matchLabelOf, teamNamesIn } from '../model/aiFacts/buildAnalysisFacts';
import { factsFromImportedRows } from '../model/aiFacts/importedFacts';
import { exportAiAnalysisPdf } from '../reports/exportReport';
import { storedMinutes } from '../session/playerRecord';
import { importWarningIn } from './import/importWarnings';
import { isOnline, requestAiAnalysis } from './languageModel/requestAiAnalysis';
import { localRulesNarrative } from './narrative/localRulesNarrative';

/** What the analyst asks for. */
export interface AnalysisChoices {
  source: AnalysisSource;
  scope: AnalysisScope;
  teamId: TeamSide;
  /** Empty for none. */
  playerId: string;
  briefMode: BriefMode;
  imported: ImportedAnalysis | null;
}

/** The choices of one run with the match as it was then: exports in another language are about the same. */
interface AnalysisRun extends AnalysisChoices {
  match: Match;
  events: readonly MatchEvent[];
  players: readonly Player[];
}

function factsOf(run: AnalysisRun, lang: Language): AnalysisFacts {
  const { source, scope, teamId, playerId, imported, match, events, players } = run;
  if (source !== 'import' || !imported) {
    return buildAnalysisFacts({
      ...{ events, players, match, lang, source, scope, teamId, playerId },
      typedMinutes: storedMinutes(),
    });
  }
  const { home, away } = teamNamesIn(lang, match);
  const warnings = imported.warnings.map((warning) => importWarningIn(lang, warning));
  return factsFromImportedRows(
    { ...imported, warnings },
    {
      matchLabel: matchLabelOf(match, events, lang),
      // All rows count, whichever team is chosen.
      teamLabel: `${home} / ${away}`,
      lang,
      players,
    },
  );
}

function withLocalRules(result: AnalysisResult): AnalysisResult {
  const { facts, narrative, llmError, briefMode } = result;
  if (narrative) return result;
  const unavailable =
    facts.lang === 'ar'
      ? 'النموذج غير متاح — تظهر توصيات مبنية على القواعد.'
      : 'Model unavailable — showing rules-based recommendations.';
  const noTable =
    facts.lang === 'ar'
      ? 'لا يحتوي الملف على جدول يمكن للقواعد أن تحسبه.'
      : 'The file holds no table that rules could count.';
  return {
    ...result,
    narrative: localRulesNarrative(facts, briefMode),
    llmError: [llmError || unavailable, facts.documentText && noTable].filter(Boolean).join(' '),
  };
}

const NOTICE_ID = 'ai-analysis';

function tellWhereDataGoes() {
  if (!isDesktop()) return;
  if (isOnline()) {
    showNotice({
      id: NOTICE_ID,
      kind: 'info',
      en: 'Connecting online for model recommendations… (videos stay on this device; the summary with players’ names is sent to the model)',
      ar: 'جارٍ الاتصال للحصول على توصيات النموذج… (تبقى الفيديوهات على هذا الجهاز، ويُرسل الملخص مع أسماء اللاعبين إلى النموذج)',
    });
    return;
  }
  showNotice({
    id: NOTICE_ID,
    kind: 'warning',
    en: 'Offline — using local rules only. Connect to the network for Gemini recommendations.',
    ar: 'غير متصل — تُستخدم القواعد المحلية فقط. اتصل بالشبكة للحصول على توصيات Gemini.',
  });
}

const tellFailure = (error: unknown, en: string, ar: string) => {
  console.error(en, error);
  showNotice({ id: NOTICE_ID, kind: 'error', en, ar, quote: (error as Error)?.message });
};

/** Runs analyses, keeps the one on screen, and saves it in either language. */
export function useAnalysis() {
  const { lang: interfaceLang } = useLang();
  const [result, setResult] = useState<AnalysisResult | null>(null);
  /** The run of the result on screen, with what the model wrote of it. */
  const shown = useRef<{ run: AnalysisRun; written: Partial<Record<Language, AnalysisResult>> } | null>(null);
  const [isRunning, setRunning] = useState(false);
  const [exporting, setExporting] = useState<Language | null>(null);
  const isOpen = useRef(true);
  /** Ends the request that is on its way. */
  const request = useRef<AbortController>(null);

  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      request.current?.abort();
    };
  }, []);

  const hasLeft = () => !isOpen.current;

  async function analyse(run: AnalysisRun, facts: AnalysisFacts) {
    request.current = new AbortController();
    const answer = withLocalRules(await requestAiAnalysis(facts, run.briefMode, request.current.signal));
    if (!answer.llmError && shown.current?.run === run) shown.current.written[facts.lang] = answer;
    return answer;
  }

  async function runAgent(run: AnalysisRun) {
    setRunning(true);
    shown.current = null;
    setResult(null);
    tellWhereDataGoes();
    try {
      const facts = factsOf(run, interfaceLang);
      shown.current = { run, written: {} };
      // Numbers, phases and ratings are there at once; the model takes its time.
      setResult({
        facts,
        narrative: null,
        generatedAt: new Date().toISOString(),
        networkRequired: false,
        briefMode: run.briefMode,
      });
      const answer = await analyse(run, facts);
      if (hasLeft()) return;
      setResult(answer);
      showNotice(
        answer.llmError
          ? {
              id: NOTICE_ID,
              kind: 'info',
              en: 'Analysis complete (local rules / network notice)',
              ar: 'اكتمل التحليل (القواعد المحلية / تنبيه الشبكة)',
            }
          : { id: NOTICE_ID, kind: 'success', en: 'Agent analysis complete', ar: 'اكتمل تحليل الوكيل' },
      );
    } catch (error) {
      setResult(null);
      tellFailure(error, 'Analysis failed', 'فشل التحليل');
    } finally {
      setRunning(false);
    }
  }

  async function exportPdf(lang: Language) {
    const current = shown.current;
    if (!current) return;
    setExporting(lang);
    const [english, arabic] = lang === 'ar' ? ['Arabic', 'بالعربية'] : ['English', 'بالإنجليزية'];
    showNotice({
      id: NOTICE_ID,
      kind: 'loading',
      en: `Exporting ${english} report`,
      ar: `جارٍ تصدير التقرير ${arabic}`,
    });
    try {
      const document = current.written[lang] ?? (await analyse(current.run, factsOf(current.run, lang)));
      if (hasLeft()) return dismissNotice(NOTICE_ID);
      setResult((now) => (now?.facts.lang === lang ? document : now));
      exportAiAnalysisPdf(document, (end) => {
        setExporting(null);
        if (end !== 'saved' && end !== 'downloaded') return dismissNotice(NOTICE_ID);
        showNotice({
          id: NOTICE_ID,
          kind: 'success',
          en: `${english} report exported`,
          ar: `تم تصدير التقرير ${arabic}`,
        });
      });
    } catch (error) {
      setExporting(null);
      tellFailure(error, 'Export failed', 'فشل التصدير');
    }
  }

  const stopWaiting = () => request.current?.abort();
  return { result, isRunning, exporting, runAgent, exportPdf, stopWaiting };
}

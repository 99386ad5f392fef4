import { useMemo } from 'react';
import { hasNetwork } from '../core/data/backgroundSync';
import type { Language, Match, MatchEvent, Player, TeamSide } from '../core/data/records';
import { isDesktop } from '../core/page/desktop';
import { useLang } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { useReportSaving } from '../figures/useReportSaving';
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
import { useKept, useMatchClosing } from '../session/keptState';
import { storedMinutes } from '../session/playerRecord';
import { importWarningIn } from './import/importWarnings';
import { AI_NOTICES } from './languageModel/aiErrorMessage';
import { requestAiAnalysis } from './languageModel/requestAiAnalysis';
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
      teamNames: { home: match.homeTeam.name, away: match.awayTeam.name },
      lang,
      players,
    },
  );
}

function withLocalRules(result: AnalysisResult): AnalysisResult {
  const { facts, narrative, llmError, briefMode } = result;
  if (narrative) return result;
  const ofRules = AI_NOTICES.byRules[facts.lang];
  const notices = facts.documentText
    ? [AI_NOTICES.noTable[facts.lang], llmError !== ofRules && llmError]
    : [llmError || ofRules];
  return {
    ...result,
    narrative: localRulesNarrative(facts, briefMode),
    llmError: notices.filter(Boolean).join(' '),
  };
}

/** Numbers, phases and ratings are there at once; who writes about them takes his time. */
const unwritten = (run: AnalysisRun, lang: Language): AnalysisResult => ({
  facts: factsOf(run, lang),
  narrative: null,
  generatedAt: new Date().toISOString(),
  networkRequired: false,
  briefMode: run.briefMode,
});

const byRules = (run: AnalysisRun, lang: Language) => withLocalRules(unwritten(run, lang));

/** One run, with what was written of it in each language. */
interface Analysis {
  run: AnalysisRun;
  written: Partial<Record<Language, AnalysisResult>>;
}

/** Rules write at once in any language. What a model wrote stays as it is, until somebody asks it again. */
function shownIn({ run, written }: Analysis, lang: Language): AnalysisResult {
  const byModel = Object.values(written).find(({ narrative, llmError }) => narrative && !llmError);
  return written[lang] ?? byModel ?? byRules(run, lang);
}

const NOTICE_ID = 'ai-analysis';

function tellWhereDataGoes() {
  if (!isDesktop()) return;
  if (hasNetwork()) {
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

/** Runs analyses, keeps the last one, and saves it in either language. A run goes on while other views are shown. */
export function useAnalysis() {
  const { lang } = useLang();
  const [analysis, setAnalysis] = useKept<Analysis | null>('analysis.last', null);
  const result = useMemo(() => analysis && shownIn(analysis, lang), [analysis, lang]);
  /** Ends the run that is on its way. */
  const [running, setRunning] = useKept<AbortController | null>('analysis.running', null);
  const { saving, saveReport } = useReportSaving();
  const matchClosing = useMatchClosing();

  /** Asks the model in the language of the interface. `before` is what it wrote of the same run in the other one. */
  async function write(run: AnalysisRun, before: Analysis['written'] = {}) {
    const keep = (written: AnalysisResult) => setAnalysis({ run, written: { ...before, [lang]: written } });
    const stop = new AbortController();
    setRunning(stop);
    tellWhereDataGoes();
    try {
      const pending = unwritten(run, lang);
      keep(pending);
      const end = AbortSignal.any([stop.signal, matchClosing]);
      const answer = withLocalRules(await requestAiAnalysis(pending.facts, run.briefMode, end));
      if (matchClosing.aborted) return;
      keep(answer);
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
      setAnalysis(analysis);
      console.error('Analysis failed', error);
      showNotice({
        id: NOTICE_ID,
        kind: 'error',
        en: 'Analysis failed',
        ar: 'فشل التحليل',
        quote: (error as Error).message,
      });
    } finally {
      setRunning(null);
    }
  }

  /** Saves what is there, and asks nobody: in a language that the model has not written, rules do. */
  function exportPdf(exportLang: Language) {
    if (!analysis) return;
    const written = analysis.written[exportLang];
    const [english, arabic] = exportLang === 'ar' ? ['Arabic', 'بالعربية'] : ['English', 'بالإنجليزية'];
    void saveReport({
      lang: exportLang,
      starting: { en: `Exporting ${english} report`, ar: `جارٍ تصدير التقرير ${arabic}` },
      save: async () => {
        const document = written ?? byRules(analysis.run, exportLang);
        return new Promise((onEnd) => exportAiAnalysisPdf(document, onEnd));
      },
      saved: {
        en: `${english} report exported`,
        ar: `تم تصدير التقرير ${arabic}`,
        detail: !written || written.llmError ? AI_NOTICES.byRules : undefined,
      },
    });
  }

  return {
    result,
    isRunning: running !== null,
    saving,
    runAgent: (run: AnalysisRun) => write(run),
    /** The same analysis in the language of the interface. */
    writeAgain: () => analysis && write(analysis.run, analysis.written),
    exportPdf,
    stopWaiting: () => running?.abort(),
  };
}

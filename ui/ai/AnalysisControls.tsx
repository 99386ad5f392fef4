/*
 * Draws the form of the analysis agent: kind of report, source, scope, team, player, the run
 * button, the file import and the PDF export. It keeps no state of its own: each control reports a
 * partial change upwards and shows what comes back in `choices`. An imported file describes
 * itself, so scope, team and player are locked while it is the source. The footer follows the
 * state of the analysis: a button to stop waiting during a run, the PDF buttons once there is a
 * result and no run.
 */
import { FileText, ShieldCheck, Sparkles, Upload } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../core/controls/Button';
import { Field } from '../core/controls/Field';
import { Hint } from '../core/controls/Hint';
import { Segmented } from '../core/controls/Segmented';
import { Select, type SelectOption } from '../core/controls/Select';
import { hasNetwork } from '../core/data/backgroundSync';
import { isDesktop } from '../core/page/desktop';
import { useLang, usePick } from '../core/texts/lang';
import { LanguageButtons } from '../figures/LanguageButtons';
import { REPORT_CARD_CLASSES } from '../figures/reportCard';
import type { AnalysisScope, BriefMode } from '../model/aiFacts/analysisResult';
import { aiSourceDisplayName } from '../model/aiFacts/labels';
import { playerLabelIn } from '../model/playerLabel';
import { translatePositionWord } from '../model/uiLabels';
import { useMatchPart } from '../session/MatchContext';
import { describeImport } from './import/importReport';
import type { AnalysisChoices, useAnalysis } from './useAnalysis';

interface AnalysisControlsProps {
  choices: AnalysisChoices;
  /**
   * Expected without 'import', which is appended as the last option when the list of sources is
   * drawn.
   */
  sources: readonly string[];
  /**
   * Takes only the fields that change; the caller merges them into the rest. Fields that depend on
   * each other must go in one call: a new team comes with an empty playerId, since the old player
   * belongs to the other squad.
   */
  onChange: (change: Partial<AnalysisChoices>) => void;
  /**
   * Only the parts used here, taken from the hook's own return type, so a renamed or retyped field
   * shows up as a type error in this component.
   */
  analysis: Pick<
    ReturnType<typeof useAnalysis>,
    'result' | 'isRunning' | 'saving' | 'exportPdf' | 'stopWaiting'
  >;
  /**
   * Gets no arguments: the caller already holds the choices and adds the match data itself.
   */
  onRun: () => void;
  /** Asks for a file, and the unseen element that does it. */
  importer: readonly [ask: () => void, input: ReactNode];
}

/**
 * The outer key is the language of the PDF, the inner one the language the hint is read in.
 * Someone with an Arabic interface who points at the English PDF reads `en.ar`.
 */
const PDF_HINTS = {
  en: {
    en: 'Export the full AI report in English PDF.',
    ar: 'تصدير التقرير الكامل كملف PDF بالإنجليزية.',
  },
  ar: { en: 'Export the full AI report in Arabic PDF.', ar: 'تصدير التقرير الكامل كملف PDF بالعربية.' },
};

/**
 * Decides whether the run button is enabled. For an import only the file counts: scope 'player'
 * with an empty playerId, left over from a board, does not block it. For a board, scope 'team' is
 * enough, while scope 'player' needs a player.
 */
function canRun({ source, scope, playerId, imported }: AnalysisChoices): boolean {
  // A file may yield table rows or plain text, and either is enough. Zero rows with some
  // documentText can run; zero rows without text cannot.
  if (source === 'import') return !!imported && (imported.rows.length > 0 || !!imported.documentText);
  return scope === 'team' || playerId !== '';
}

/** What to analyse, the button that does it, and the ways out as PDF. */
export function AnalysisControls({
  choices,
  sources,
  onChange,
  analysis,
  onRun,
  importer,
}: AnalysisControlsProps) {
  const pick = usePick();
  const { lang } = useLang();
  const { homeTeam, awayTeam } = useMatchPart('match');
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  // On import the scope select shows 'team' without changing `scope` itself, so a scope of
  // 'player' is back as soon as a board is chosen again.
  const { source, scope, teamId, playerId, briefMode, imported } = choices;
  // `fileInput` has to be rendered although nobody sees it, because the file is asked for through
  // that element. It sits beside the import button in the footer.
  const [askForFile, fileInput] = importer;
  const { result, isRunning, saving, exportPdf, stopWaiting } = analysis;
  // A run cannot start while another one is going or a PDF is being saved. `saving` is compared
  // with null, so any other value counts as busy.
  const isBusy = isRunning || saving !== null;
  // Without an import the empty object leaves both parts undefined, and the line below copes with
  // that.
  const { content, detail } = imported ? describeImport(imported) : {};
  // A missing part becomes an empty list, which flatMap drops, so no stray separator remains:
  // content and detail give “content · detail”, content alone gives just itself. With no import
  // the result is empty and the footer leaves its line out.
  const told = [content, detail].flatMap((text) => text?.[lang] ?? []).join(' · ');
  // The player list offers one squad only, that of the chosen team. The empty option in front of
  // it stands for no player yet, the state a change of team returns to.
  const squad = teamId === 'home' ? homePlayers : awayPlayers;
  // Team names can be written in either direction. `bdi` isolates them, so a Latin name does not
  // disturb the order of the Arabic text around it, nor the reverse.
  const named = (name: string) => <bdi>{translatePositionWord(name, lang)}</bdi>;
  return (
    <section className={`${REPORT_CARD_CLASSES.card} grid gap-2.5 px-4 py-3`}>
      <header className="flex flex-wrap items-center gap-x-3 gap-y-1">
        <h2 className="font-semibold text-base">
          {pick('Analysis agent · Rules + model', 'وكيل التحليل · قواعد + نموذج')}
        </h2>
        <span className="flex-1 text-muted-foreground text-xs">
          {pick('Positions · phases · decisions', 'المراكز · المراحل · القرارات')}
        </span>
        <Segmented<BriefMode>
          size="sm"
          label={pick('Kind of report', 'نوع التقرير')}
          value={briefMode}
          onChange={(mode) => onChange({ briefMode: mode })}
          options={[
            {
              value: 'coach-brief',
              label: (
                <Hint
                  en="Short coach-facing brief: So What + Do next."
                  ar="موجز قصير للمدرب: ماذا يعني ذلك وما الخطوة التالية."
                >
                  <span>{pick('Coach Brief', 'موجز المدرب')}</span>
                </Hint>
              ),
            },
            {
              value: 'analyst-school',
              label: (
                <Hint
                  en="Teaches Fact → Interpretation → Insight + Missing Info like a senior analyst."
                  ar="يعلّم تسلسل الحقيقة ← التفسير ← الرؤية مع المعلومات الناقصة كمحلل خبير."
                >
                  <span>{pick('Analyst School', 'مدرسة المحلل')}</span>
                </Hint>
              ),
            },
          ]}
        />
      </header>
      <div className="grid grid-cols-2 items-end gap-3 sm:grid-cols-[1.3fr_0.8fr_1.2fr_1.2fr_auto]">
        <Choice
          label={pick('Source', 'المصدر')}
          value={source}
          onChange={(next) => onChange({ source: next })}
          options={[...sources, 'import'].map((name) => ({
            value: name,
            label: <bdi>{aiSourceDisplayName(name, lang)}</bdi>,
          }))}
          en="Choose which tagged panel to analyse. Individual, Scouting, and Game Phases stay separate. Game Phases uses the board buttons (Build Up, High Press, set pieces, Third/Side labels)."
          ar="اختر لوحة التاج المراد تحليلها. تبقى اللوحات منفصلة. تستخدم «مراحل اللعب» أزرار لوحتها (البناء، الضغط العالي، الكرات الثابتة، وسوم الثلث والجانب)."
        />
        <Choice<AnalysisScope>
          label={pick('Scope', 'النطاق')}
          value={source === 'import' ? 'team' : scope}
          disabled={source === 'import'}
          onChange={(next) => onChange({ scope: next })}
          options={[
            { value: 'team', label: pick('Team', 'الفريق') },
            { value: 'player', label: pick('Player', 'لاعب') },
          ]}
          en="Team = whole squad. Player = one selected player only."
          ar="الفريق = التشكيلة كاملة. لاعب = لاعب واحد مختار فقط."
        />
        <Choice
          label={pick('Team', 'الفريق')}
          value={teamId}
          disabled={source === 'import'}
          onChange={(next) => onChange({ teamId: next, playerId: '' })}
          options={[
            { value: 'home', label: named(homeTeam.name || 'Home') },
            { value: 'away', label: named(awayTeam.name || 'Away') },
          ]}
          en="Home or away side for this analysis."
          ar="الفريق المضيف أو الضيف لهذا التحليل."
        />
        <Choice
          label={pick('Player', 'اللاعب')}
          value={playerId}
          disabled={source === 'import' || scope !== 'player'}
          onChange={(next) => onChange({ playerId: next })}
          options={[
            { value: '', label: '—' },
            ...squad.map((player) => ({ value: player.id, label: <bdi>{playerLabelIn(player, lang)}</bdi> })),
          ]}
          en="Required when Scope is Player."
          ar="مطلوب عندما يكون النطاق «لاعب»."
        />
        <Hint
          en="Rules compute facts first, then the AI model writes recommendations."
          ar="تحسب القواعد الحقائق أولاً، ثم يكتب نموذج الذكاء الاصطناعي التوصيات."
        >
          <Button
            variant="primary"
            className="min-w-32"
            disabled={isBusy || !canRun(choices)}
            onClick={onRun}
            icon={<Sparkles aria-hidden className={isRunning ? 'animate-pulse' : undefined} />}
          >
            {isRunning ? pick('The model writes…', 'النموذج يكتب…') : pick('Run agent', 'تشغيل الوكيل')}
          </Button>
        </Hint>
      </div>
      <footer className="-ms-2.5 flex flex-wrap items-center gap-x-3 gap-y-1.5 text-muted-foreground text-xs">
        <Hint
          en="Import an external report (CSV / Excel / PDF) instead of match tags."
          ar="استورد تقريراً خارجياً (CSV أو Excel أو PDF) بدلاً من تاجات المباراة."
        >
          <Button size="sm" variant="ghost" icon={<Upload aria-hidden />} onClick={askForFile}>
            {pick('Import PDF / CSV / Excel', 'استيراد PDF / CSV / Excel')}
          </Button>
        </Hint>
        {fileInput}
        {told && <span className="block first-letter:uppercase">{told}</span>}
        <span className="flex min-w-0 flex-1 items-center justify-end gap-1.5">
          {isDesktop() && (
            <>
              <ShieldCheck className="size-3.5 shrink-0" aria-hidden />
              {hasNetwork()
                ? pick(
                    'Videos stay on this device; the summary with players’ names is sent to the model.',
                    'تبقى الفيديوهات على هذا الجهاز؛ ويُرسل الملخص مع أسماء اللاعبين إلى النموذج.',
                  )
                : pick(
                    'You are offline — tagging, reports and rules work locally. Connect to the internet for Gemini recommendations.',
                    'أنت غير متصل — التاج والتقارير والقواعد تعمل محلياً. اتصل بالإنترنت للحصول على توصيات Gemini.',
                  )}
            </>
          )}
        </span>
        {isRunning && (
          <Button size="sm" onClick={stopWaiting}>
            {pick('Don’t wait for the model', 'لا تنتظر النموذج')}
          </Button>
        )}
        {result && !isRunning && (
          <LanguageButtons
            legend="PDF"
            icon={<FileText aria-hidden />}
            saving={saving}
            onSave={exportPdf}
            hints={PDF_HINTS}
          />
        )}
      </footer>
    </section>
  );
}

/**
 * One type parameter ties value, options and handler together: with AnalysisScope, `onChange` can
 * only receive 'team' or 'player', so callers pass it on without a cast.
 */
interface ChoiceProps<Value extends string> {
  label: ReactNode;
  value: Value;
  options: readonly SelectOption<Value>[];
  onChange: (value: Value) => void;
  disabled?: boolean;
  /** The hint. */
  en: string;
  /**
   * Required like `en`, so that a choice cannot be added with a hint in one language only.
   */
  ar: string;
}

/**
 * A labelled select whose hint hangs on the label, not on the select. Label and hint texts are
 * taken out here and everything else goes to Select as it is, so a prop added to ChoiceProps
 * reaches Select too unless it is named in this list.
 */
function Choice<Value extends string>({ label, en, ar, ...select }: ChoiceProps<Value>) {
  return (
    <Field
      label={
        <Hint en={en} ar={ar}>
          <span>{label}</span>
        </Hint>
      }
    >
      <Select {...select} className="w-full min-w-0" />
    </Field>
  );
}

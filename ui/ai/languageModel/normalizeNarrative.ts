/*
 * Brings the loose JSON of a language model into the shape of a narrative. Small converters turn
 * any value into a text, a list of texts or a record, and the larger functions apply them field by
 * field. Wrong types are converted or dropped, not thrown. A reply without summary,
 * recommendations and insights ends as null.
 */
import type {
  AnalysisInsight,
  AnalysisNarrative,
  BriefMode,
  MissingInfo,
  SubjectType,
} from '../../model/aiFacts/analysisResult';

type Fields = Record<string, unknown>;

/**
 * Arrays are objects to typeof, so they are ruled out by hand.
 */
const fieldsOf = (value: unknown): Fields | null =>
  value !== null && typeof value === 'object' && !Array.isArray(value) ? (value as Fields) : null;

/** Models answer with a list or an object where a text was asked for: its words are the text. */
function textOf(value: unknown): string {
  // Keeps "null" and "undefined" from being printed as words.
  if (value == null) return '';
  if (typeof value !== 'object') return String(value);
  // Goes down into nested values and skips empty ones: { title: 'Press', detail: 'Higher' } gives
  // "Press — Higher".
  const parts = Object.values(value).map(textOf).filter(Boolean);
  return parts.join(Array.isArray(value) ? '\n' : ' — ');
}

/**
 * Empty texts stay in here; filledTextsOf drops them. A bare text is no list and gives [].
 */
const textsOf = (value: unknown): string[] => (Array.isArray(value) ? value.map(textOf) : []);
const filledTextsOf = (value: unknown) => textsOf(value).filter(Boolean);

const SUBJECTS: readonly SubjectType[] = ['player', 'phase', 'event', 'team'];

function subjectOf(value: unknown): AnalysisInsight['subject'] {
  const fields = fieldsOf(value);
  if (!fields) return undefined;
  // A type outside the list, such as "coach", becomes "team", but the name is kept.
  return { type: SUBJECTS.find((one) => one === fields.type) ?? 'team', name: textOf(fields.name) };
}

export function normalizeInsights(value: unknown): AnalysisInsight[] {
  if (!Array.isArray(value)) return [];
  return value
    .map((entry): AnalysisInsight => {
      // An entry that is no object becomes {} and falls to the filter below. Number(null) and
      // Number('') are 0, which would point at the first clip, so both are made NaN and filtered
      // out.
      const { technicalReasons, clipIndexes, eventIds, ...fields } = fieldsOf(entry) ?? {};
      return {
        fact: textOf(fields.fact),
        interpretation: textOf(fields.interpretation),
        insight: textOf(fields.insight) || textOf(fields.recommendation),
        technicalReasons: Array.isArray(technicalReasons) ? filledTextsOf(technicalReasons) : undefined,
        subject: subjectOf(fields.subject),
        clipIndexes: Array.isArray(clipIndexes)
          ? clipIndexes
              .map((one) => (one === null || one === '' ? Number.NaN : Number(one)))
              .filter(Number.isFinite)
          : undefined,
        eventIds: Array.isArray(eventIds) ? eventIds.map(textOf) : undefined,
      };
    })
    .filter(({ fact, insight }) => fact || insight);
}

export function normalizeMissingInfo(value: unknown): MissingInfo | undefined {
  const fields = fieldsOf(value);
  return (
    (fields && {
      sampleSizeNote: textOf(fields.sampleSizeNote),
      missingTags: textsOf(fields.missingTags),
      missingContext: textsOf(fields.missingContext),
      neededClips: textsOf(fields.neededClips),
      openQuestions: textsOf(fields.openQuestions),
    }) ??
    undefined
  );
}

/** What a model returned, as the page can show it; null when it says nothing. */
export function normalizeNarrative(value: unknown, mode: BriefMode): AnalysisNarrative | null {
  const fields = fieldsOf(value);
  if (!fields) return null;
  const executiveSummary = textOf(fields.executiveSummary);
  // The Set drops word-for-word repeats and keeps the first place of each.
  const recommendations = [...new Set(filledTextsOf(fields.recommendations))];
  const insights = normalizeInsights(fields.insights);
  if (!executiveSummary && recommendations.length === 0 && insights.length === 0) return null;
  return {
    executiveSummary,
    phaseNarrative: textOf(fields.phaseNarrative),
    positionInsights: textOf(fields.positionInsights),
    recommendations,
    insights,
    missingInfo: normalizeMissingInfo(fields.missingInfo),
    mode,
  };
}

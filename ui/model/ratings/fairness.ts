/** How far a rating can be trusted, and why. */
export interface FairnessNote {
  /**
   * Null when the time is unknown; the note then leaves this part out.
   */
  minutes: number | null;
  eventsPer90: number | null;
  /** Percent of the events that were judged. */
  successRate: number | null;
  failRate: number | null;
  /**
   * How many events were judged, which is what the percentages are taken of.
   */
  outcomeN: number;
  /** 0 to 1. */
  confidence: number;
  /** Whether the rating was held down because there is little to judge by. */
  capped: boolean;
  noteEn: string;
  noteAr: string;
}

type FairnessFields = Pick<
  FairnessNote,
  'minutes' | 'eventsPer90' | 'successRate' | 'outcomeN' | 'confidence' | 'capped'
>;

/**
 * Each part carries both languages and a flag that tells whether it applies. Filtering once,
 * before the languages are split, keeps both notes alike in content and order. The confidence is
 * always told, so a note is never empty: 0.67 alone reads "confidence 67%".
 */
export function fairnessNote({
  minutes,
  eventsPer90,
  successRate,
  outcomeN,
  confidence,
  capped,
}: FairnessFields): Pick<FairnessNote, 'noteEn' | 'noteAr'> {
  const percent = Math.round(confidence * 100);
  const parts: [applies: boolean, en: string, ar: string][] = [
    [minutes != null, `${minutes}' played`, `${minutes} دقيقة لعب`],
    [eventsPer90 != null, `${eventsPer90}/90 actions`, `${eventsPer90} فعل /90د`],
    [
      successRate != null && outcomeN > 0,
      `${successRate}% success (${outcomeN} outcomes)`,
      `${successRate}% نجاح (${outcomeN} نتيجة)`,
    ],
    [true, `confidence ${percent}%`, `ثقة العينة ${percent}٪`],
    [capped, 'score capped — limited sample', 'التقييم محدود — عينة صغيرة'],
  ];
  const told = parts.filter(([applies]) => applies);
  return {
    noteEn: `Fair rating: ${told.map(([, en]) => en).join(' · ')}.`,
    noteAr: `تقييم عادل: ${told.map(([, , ar]) => ar).join(' · ')}.`,
  };
}

/**
 * The overrides come last and win. A player without events keeps his known minutes that way, while
 * the rest says that there was nothing to judge.
 */
export const emptyFairness = (overrides: Partial<FairnessNote> = {}): FairnessNote => ({
  minutes: null,
  eventsPer90: null,
  successRate: null,
  failRate: null,
  outcomeN: 0,
  confidence: 0,
  capped: false,
  noteEn: 'No events recorded for this player.',
  noteAr: 'لا توجد أحداث مسجّلة لهذا اللاعب.',
  ...overrides,
});

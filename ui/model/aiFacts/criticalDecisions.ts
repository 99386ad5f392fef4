/*
 * Picks out the events on which the scout's grades give a clear verdict and turns each into a
 * display record with reasons and a short note. Grading, sorting and cutting come first, so the
 * texts are built only for the events that stay in the list. The player found by the event's id
 * feeds both text builders, which take a role brief from the position and a phase from the event.
 * Reasons and notes carry English and Arabic together, while the label and grade fields follow the
 * language asked for.
 */
import type { Language, MatchEvent, Player } from '../../core/data/records';
import { resolveGamePhaseEntry } from '../gamePhaseLexicon';
import { positionGroupOf } from '../positionGroups';
import type { BilingualText, CriticalDecision } from './analysisResult';
import { localizedEventLabel, localizedTagValue } from './labels';
import { analysisPhaseOfEvent, phaseLabelOf } from './phaseBreakdown';
import { positionBriefOf } from './positionBriefs';
import { decisionVerdict, outcomePolarity, qualityScore, subTagValue } from './quality';

const LARGEST_LIST = 12;

/** The events whose scouts left no doubt, the poor ones first. */
export function criticalDecisions(
  events: readonly MatchEvent[],
  players: readonly Player[],
  lang: Language,
  isHandball = false,
  limit = LARGEST_LIST,
): CriticalDecision[] {
  // If two players share an id, the later one wins. An event whose player is not in the list still
  // gets a record, with a dash for the name and a role brief looked up without a position.
  const records = new Map(players.map((player) => [player.id, player]));
  // A missing grade becomes a dash in Arabic but stays undefined in other languages.
  const shown = (value: string | undefined) => (lang === 'ar' ? localizedTagValue(value) : value);
  const clear: { event: MatchEvent; verdict: CriticalDecision['verdict'] }[] = [];
  for (const event of events) {
    // The three values go in by position, so an ungraded category must keep its place rather than
    // be dropped.
    const verdict = decisionVerdict(
      ...['Decision', 'Execution', 'Impact'].map((one) => subTagValue(event, one)),
    );
    if (verdict === 'excellent' || verdict === 'poor') clear.push({ event, verdict });
  }
  // The sort is stable, so events of one verdict keep their incoming order. Cutting after it
  // favours the poor ones: with a limit of 12, 10 poor and 5 excellent events give all 10 poor and
  // the first 2 excellent.
  return clear
    .sort((a, b) => Number(b.verdict === 'poor') - Number(a.verdict === 'poor'))
    .slice(0, limit)
    .map(({ event, verdict }) => {
      const player = records.get(event.playerId);
      return {
        playerName: player?.name || '—',
        positionGroup: positionGroupOf(player?.position),
        phase: analysisPhaseOfEvent(event, isHandball),
        eventLabel: localizedEventLabel(event.type, event.eventLabel, lang),
        decision: shown(subTagValue(event, 'Decision')),
        execution: shown(subTagValue(event, 'Execution')),
        impact: shown(subTagValue(event, 'Impact')),
        outcome: shown(subTagValue(event, 'Outcome')),
        verdict,
        eventId: event.id,
        timestamp: event.timestamp,
        matchTime: event.matchTime,
        technicalReasons: technicalReasonsFor(event, player, isHandball),
        note: noteOf(event, player, verdict, isHandball),
      };
    });
}

function noteOf(
  event: MatchEvent,
  player: Player | undefined,
  verdict: CriticalDecision['verdict'],
  isHandball: boolean,
): BilingualText {
  const brief = positionBriefOf(positionGroupOf(player?.position), isHandball);
  // Football events can have a phase entry with a finer name. Handball skips that lookup and uses
  // the label of its class, as do football events without an entry.
  const entry = isHandball ? undefined : resolveGamePhaseEntry(event);
  const phase = entry
    ? { en: entry.label, ar: entry.labelAr }
    : phaseLabelOf(analysisPhaseOfEvent(event, isHandball), isHandball);
  if (verdict === 'excellent') {
    return {
      en: `Strong ${phase.en} decision vs ${brief.en} duties.`,
      ar: `قرار قوي في ${phase.ar} قياساً بمهام ${brief.ar}.`,
    };
  }
  // Only excellent and poor events get here from the list above, so whatever is not excellent is
  // worded as weak.
  return {
    en: `Weak decision/execution in ${phase.en}; risk vs ${brief.en} duties (${brief.commonErrors.en}).`,
    ar: `قرار أو تنفيذ ضعيف في ${phase.ar}؛ خطر على مهام ${brief.ar} (${brief.commonErrors.ar}).`,
  };
}

const POLARITY_WORDS = {
  positive: { en: ' (positive)', ar: ' (إيجابي)' },
  negative: { en: ' (negative)', ar: ' (سلبي)' },
};

/** What speaks for the verdict: the scout's words, how it ended, and what the role asks for. */
export function technicalReasonsFor(
  event: MatchEvent,
  player: Player | undefined,
  isHandball = false,
): BilingualText[] {
  const brief = positionBriefOf(positionGroupOf(player?.position), isHandball);
  const phase = phaseLabelOf(analysisPhaseOfEvent(event, isHandball), isHandball);
  const label = (lang: Language) => localizedEventLabel(event.type, event.eventLabel, lang);
  // An ungraded category gives an empty list, which adds nothing when spread. A value without a
  // score is quoted without points; if "Good" scored 8, the English text would begin with
  // Decision="Good" (8/10).
  const graded = (category: string, word: string, about: BilingualText): BilingualText[] => {
    const value = subTagValue(event, category);
    if (!value) return [];
    const score = qualityScore(value);
    const points = score === undefined ? '' : ` (${score}/10)`;
    return [
      {
        en: `${category}="${value}"${points}${about.en}`,
        ar: `${word}="${localizedTagValue(value)}"${points}${about.ar}`,
      },
    ];
  };
  const reasons = [
    ...graded('Decision', 'القرار', {
      en: ` on ${label('en')} during ${phase.en}`,
      ar: ` في ${label('ar')} خلال ${phase.ar}`,
    }),
    ...graded('Execution', 'التنفيذ', {
      en: ` — technique under ${phase.en} pressure`,
      ar: ` — التقنية في ${phase.ar}`,
    }),
    ...graded('Impact', 'التأثير', { en: ' on team phase outcome', ar: ' على نتيجة المرحلة للفريق' }),
  ];
  const outcome = subTagValue(event, 'Outcome');
  if (outcome) {
    const polarity = outcomePolarity(outcome, event.type);
    const words = polarity ? POLARITY_WORDS[polarity] : { en: '', ar: '' };
    reasons.push({
      en: `Outcome="${outcome}"${words.en} — outcome alone does not override Decision/Execution`,
      ar: `النتيجة="${localizedTagValue(outcome)}"${words.ar} — النتيجة وحدها لا تلغي القرار والتنفيذ`,
    });
  }
  // Added whatever the scout tagged, so the list has at least this one reason even for an event
  // without grades.
  reasons.push({
    en: `${brief.en} role in ${phase.en}: expected ${brief.expectedKpis.en}; common error = ${brief.commonErrors.en}`,
    ar: `دور ${brief.ar} في ${phase.ar}: المتوقع ${brief.expectedKpis.ar}؛ الخطأ الشائع: ${brief.commonErrors.ar}`,
  });
  return reasons;
}

import type { Language, MatchEvent, Player } from '../../core/data/records';
import { isolated } from '../../core/texts/direction';
import type { AnalysisPhaseKey } from '../data/gamePhaseMeanings';
import { EVENT_TYPE_LABELS } from '../eventTypes';
import { scoreText } from '../format';
import { positionGroupOf } from '../positionGroups';
import { ANALYSIS_PHASES } from './analysisPhases';
import type { EventTypeCount, PlayerFocus, PlayerPhaseShare, RulesPlayerRating } from './analysisResult';
import { localizedEventLabel } from './labels';
import { analysisPhaseOfEvent, phaseLabelOf, sharePercent } from './phaseBreakdown';
import { positionBriefOf } from './positionBriefs';
import { polarityOf, qualityAverageOf } from './quality';

type Events = readonly MatchEvent[];

const TYPES_SHOWN = 8;

export function playerPhaseBreakdown(
  events: Events,
  playerId: string,
  isHandball = false,
): PlayerPhaseShare[] {
  const own = events.filter((event) => event.playerId === playerId);
  const phases = Object.keys(ANALYSIS_PHASES) as AnalysisPhaseKey[];
  const groups = new Map<AnalysisPhaseKey, MatchEvent[]>(phases.map((phase) => [phase, []]));
  for (const event of own) groups.get(analysisPhaseOfEvent(event, isHandball))?.push(event);
  return [...groups]
    .filter(([, ofPhase]) => ofPhase.length > 0)
    .map(([phase, ofPhase]) => {
      const polarities = ofPhase.map(polarityOf);
      return {
        phase,
        label: phaseLabelOf(phase, isHandball),
        count: ofPhase.length,
        sharePct: sharePercent(ofPhase.length, own.length),
        decisionAvg: qualityAverageOf(ofPhase, 'Decision'),
        executionAvg: qualityAverageOf(ofPhase, 'Execution'),
        positiveOutcomes: polarities.filter((one) => one === 'positive').length,
        negativeOutcomes: polarities.filter((one) => one === 'negative').length,
      };
    })
    .sort((a, b) => b.count - a.count);
}

function eventTypeSummary(own: Events, lang: Language): EventTypeCount[] {
  const counts = new Map<string, { count: number; label?: string }>();
  for (const { type, eventLabel } of own) {
    const known = counts.get(type || 'other');
    counts.set(type || 'other', { count: (known?.count ?? 0) + 1, label: known?.label || eventLabel });
  }
  return [...counts]
    .map(([type, { count, label }]) => ({
      type,
      label: localizedEventLabel(type, label || EVENT_TYPE_LABELS.get(type), lang),
      count,
    }))
    .sort((a, b) => b.count - a.count)
    .slice(0, TYPES_SHOWN);
}

/** All about the one player that was asked for; undefined without an event of his. */
export function buildPlayerFocus(
  events: Events,
  players: readonly Player[],
  playerId: string,
  rating: RulesPlayerRating | undefined,
  lang: Language,
  isHandball = false,
): PlayerFocus | undefined {
  const own = events.filter((event) => event.playerId === playerId);
  const player = players.find(({ id }) => id === playerId);
  if (own.length === 0 || !(player || rating)) return undefined;
  const name = player?.name || playerId;
  const positionGroup = positionGroupOf(player?.position);
  const role = positionBriefOf(positionGroup, isHandball);
  const phaseBreakdown = playerPhaseBreakdown(own, playerId, isHandball);
  const [main] = phaseBreakdown;
  const [overall, technical, tactical] = [rating?.overall, rating?.technical, rating?.tactical].map(
    scoreText,
  );
  const [decision, execution] = [rating?.decisionAvg, rating?.executionAvg].map(scoreText);
  const share = main?.sharePct ?? 0;
  return {
    playerId,
    name,
    number: player?.number,
    position: player?.position,
    positionGroup,
    phaseBreakdown,
    eventTypeSummary: eventTypeSummary(own, lang),
    technicalProfile: {
      en: `${name} (${role.en}): ${own.length} events · rating ${overall}/10 · Tec ${technical} · Tac ${tactical}. Dominant phase: ${main?.label.en ?? '—'} (${share}%). Decision avg ${decision} · Execution avg ${execution}.`,
      ar: `${isolated(name)} (${role.ar}): الأحداث ${own.length} · التقييم ${overall}/10 · فني ${technical} · تكتيكي ${tactical}. المرحلة الأبرز: ${main?.label.ar ?? '—'} (${share}%). متوسط القرار ${decision} · متوسط التنفيذ ${execution}.`,
    },
  };
}

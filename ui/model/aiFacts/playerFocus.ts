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
  const rows = new Map<string, EventTypeCount>();
  for (const { type, eventLabel } of own) {
    // By what is read: a goal and a shot of a fast break are both called after it.
    const label = localizedEventLabel(type, eventLabel || EVENT_TYPE_LABELS.get(type), lang);
    const row = rows.get(label) ?? { type: type || 'other', label, count: 0 };
    rows.set(label, { ...row, count: row.count + 1 });
  }
  return [...rows.values()].sort((a, b) => b.count - a.count).slice(0, TYPES_SHOWN);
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
  return {
    playerId,
    name,
    number: player?.number,
    position: player?.position,
    positionGroup,
    phaseBreakdown,
    eventTypeSummary: eventTypeSummary(own, lang),
    technicalProfile: {
      en: `${name} (${role.en}): ${profileOf(own.length, rating, 'en')}.`,
      ar: `${isolated(name)} (${role.ar}): ${profileOf(own.length, rating, 'ar')}.`,
    },
  };
}

/** The numbers that there are: nobody rates a player by two throws, and few judge decisions. */
function profileOf(count: number, rating: RulesPlayerRating | undefined, lang: Language): string {
  const pick = (en: string, ar: string) => (lang === 'ar' ? ar : en);
  const { overall, technical, tactical, decisionAvg, executionAvg } = rating ?? {};
  const numbers: [label: string, value: number | undefined, scale?: string][] = [
    [pick('rating', 'التقييم'), overall, '/10'],
    [pick('Tec', 'فني'), technical],
    [pick('Tac', 'تكتيكي'), tactical],
    [pick('Decision avg', 'متوسط القرار'), decisionAvg],
    [pick('Execution avg', 'متوسط التنفيذ'), executionAvg],
  ];
  return [
    pick(`${count} events`, `الأحداث ${count}`),
    ...numbers.flatMap(([label, value, scale = '']) =>
      value === undefined ? [] : [`${label} ${scoreText(value)}${scale}`],
    ),
  ].join(' · ');
}

/*
 * Chooses the events that serve as evidence and turns events into references to video clips.
 * `citedEvents` gathers candidates by priority, drops repeats and cuts the list to a limit.
 * `videoClipList` takes any events, keeps the earliest and describes each for display. Both go
 * through `inTime`, which sorts a copy, so the caller's array stays as it was. `videoClipList`
 * sorts by time again, so the priority order that `citedEvents` returns does not survive it.
 */
import type { Language, MatchEvent, Player } from '../../core/data/records';
import type { AnalysisSource, CriticalDecision, PhaseShare, VideoClipRef } from './analysisResult';
import { localizedEventLabel } from './labels';
import { analysisPhaseOfEvent, phaseButtonOf } from './phaseBreakdown';
import { phaseExtremes } from './phaseExtremes';
import { polarityOf } from './quality';

type Events = readonly MatchEvent[];

/**
 * The default limit of both functions. Their callers can pass another.
 */
const MOST_CLIPS = 16;
const CLIPS_OF_PHASE = 2;
const CLIPS_OF_PLAYER = 2;

/**
 * Events with the same timestamp keep the order in which they came in, since the sort is stable.
 */
const inTime = (events: Events) => events.toSorted((a, b) => a.timestamp - b.timestamp);

interface ClipContext {
  lang: Language;
  source: AnalysisSource;
  isHandball: boolean;
}

/**
 * What statements can cite as evidence: the decisions that are judged, two of the best player, two of each
 * phase, the weakest and then the largest first, then the earliest events. Of a phase those that failed come first: they are what a coach wants to see.
 */
export function citedEvents(
  events: Events,
  decisions: readonly Pick<CriticalDecision, 'eventId'>[],
  phases: readonly PhaseShare[],
  bestPlayerId: string | undefined,
  { source, isHandball }: Pick<ClipContext, 'source' | 'isHandball'>,
  limit = MOST_CLIPS,
): MatchEvent[] {
  // Only ids are needed: a decision's other fields play no part in the choice.
  const judged = new Set(decisions.map(({ eventId }) => eventId));
  const sorted = inTime(events);
  const ofPhase = new Map<string, MatchEvent[]>();
  // Both halves are filtered from the sorted list, so each stays in time order. A success at 10 s
  // and failures at 20 s and 30 s give 20, 30, 10, and a phase with these three keeps the two
  // failures.
  const failedFirst = [
    ...sorted.filter((event) => polarityOf(event) === 'negative'),
    ...sorted.filter((event) => polarityOf(event) !== 'negative'),
  ];
  for (const event of failedFirst) {
    // The key has to be built like the look-up `buttonId ?? phase` further down: the button where
    // there is one, else the analysis phase. If the two differed, a phase would find none of its
    // events.
    const phase = phaseButtonOf(event, source) ?? analysisPhaseOfEvent(event, isHandball);
    const own = ofPhase.get(phase) ?? [];
    // A full phase takes no more. As failures come first, another event gets in only where a phase
    // has fewer than two of them.
    if (own.length < CLIPS_OF_PHASE) ofPhase.set(phase, [...own, event]);
  }
  const { weakest } = phaseExtremes(phases);
  // The weakest phase stands in this list twice. That is harmless: its events are in the set by
  // the second time and keep their early place.
  const told = weakest ? [weakest, ...phases] : phases;
  // The order of these four lines is the priority, as a set keeps the order of insertion. It can
  // drop repeats by identity because each list holds the same objects from `events`. The last line
  // fills up what is left, so a short choice still reaches the limit if there are enough events.
  const cited = new Set([
    ...events.filter(({ id }) => judged.has(id)),
    ...sorted.filter(({ playerId }) => playerId === bestPlayerId).slice(0, CLIPS_OF_PLAYER),
    ...told.flatMap(({ buttonId, phase }) => ofPhase.get(buttonId ?? phase) ?? []),
    ...sorted.slice(0, limit),
  ]);
  // The cut takes from the end, so the fillers go first. With 3 judged events, 2 of the best
  // player and 2 for each of 4 phases, all different, 13 are set and 3 of 16 places are left for
  // the earliest.
  return [...cited].slice(0, limit);
}

/**
 * Over the limit, the latest events are dropped. The stored clip bounds are passed on as they are,
 * without a default for those that are not set.
 */
export function videoClipList(
  events: Events,
  players: readonly Player[],
  { lang, source, isHandball }: ClipContext,
  limit = MOST_CLIPS,
): VideoClipRef[] {
  // An event whose player is not in the list still gets its clip, with `playerName` undefined.
  const names = new Map(players.map(({ id, name }) => [id, name]));
  return inTime(events)
    .slice(0, limit)
    .map((event) => ({
      eventId: event.id,
      label: localizedEventLabel(event.type, event.eventLabel, lang),
      timestamp: event.timestamp,
      matchTime: event.matchTime,
      startClip: event.startClip,
      endClip: event.endClip,
      playerName: names.get(event.playerId),
      phase: analysisPhaseOfEvent(event, isHandball),
      buttonId: phaseButtonOf(event, source),
    }));
}

/*
 * Judges how well a match was tagged and turns the findings into a score and a grade. The
 * inspected events are split by video and sorted by time, then each list goes through the rules
 * for single events, for the kick-off and for pairs of events. Findings about the match as a whole
 * come first. Apart from a cache of findings per event, nothing is kept between runs.
 */
import type { Match, MatchEvent } from '../../core/data/records';
import { isAction } from '../../model/stats/actions';
import { isHalfStartMarker } from '../../model/stats/halfMarkers';
import { brokenPairRules, isReceiverPassedOver, passWithoutKickOff } from './orderRules';
import { isQcEvent, qcIssue, qcSubTagValue, type TagQcIssue } from './qualityEvents';
import { brokenRowRules } from './rowRules';

/**
 * In two-team mode the pair rules may also ask for the opponents' half of an action.
 */
export type QcMode = 'one-team' | 'two-team';
export type QcGrade = 'Excellent' | 'Good' | 'Fair' | 'Needs work' | 'N/A';

interface TagQualityResult {
  mode: QcMode;
  checked: number;
  errors: number;
  warnings: number;
  /** 0 to 100. */
  score: number;
  grade: QcGrade;
  issues: TagQcIssue[];
}

interface CheckOptions {
  /** Otherwise told by whose events there are. */
  mode?: QcMode;
  /** The match's videos in their order: the times of each begin at 0. */
  videoIds?: readonly string[];
}

/** The inspected events of each video, in the order in which they happened. */
function eventsByVideo(events: readonly MatchEvent[], videoIds: readonly string[]): MatchEvent[][] {
  // An event without a video belongs to the only one.
  const only = videoIds.length === 1 ? videoIds[0] : undefined;
  // Filled beforehand so that the lists follow videoIds. Events of a video not named there get a
  // list at the end.
  const lists = new Map<string | undefined, MatchEvent[]>(videoIds.map((id) => [id, []]));
  for (const event of events) {
    const video = event.videoId ?? only;
    const list = lists.get(video);
    if (list) list.push(event);
    else lists.set(video, [event]);
  }
  for (const list of lists.values()) {
    // The id settles equal times, so neighbours do not depend on the order of the input.
    list.sort((a, b) => a.timestamp - b.timestamp || a.id.localeCompare(b.id));
  }
  return [...lists.values()];
}

function modeOf(events: readonly MatchEvent[]): QcMode {
  const teams = new Set(events.filter(isAction).map(({ teamId }) => teamId));
  return teams.has('home') && teams.has('away') ? 'two-team' : 'one-team';
}

function checkMatch(events: readonly MatchEvent[], match: Pick<Match, 'homeTeam' | 'awayTeam'>) {
  const issues: TagQcIssue[] = [];
  // The half may be named in the sub-tag, the notes or the label, so the three are searched
  // together.
  const halves = events
    .filter(isHalfStartMarker)
    .map((event) => [qcSubTagValue(event, 'Half'), event.notes, event.eventLabel].join(' '));
  if (events.length > 0 && !/1st/i.test(halves.join(' '))) issues.push(qcIssue('half-start'));
  if (!match.homeTeam.name || !match.awayTeam.name) issues.push(qcIssue('match-teams'));
  return issues;
}

/**
 * Stoppages and half starts are not judged or counted, but they stay in the lists as neighbours.
 */
const isChecked = (event: MatchEvent) => event.type !== 'stoppage' && !isHalfStartMarker(event);

/**
 * Keyed by the object, so a changed event must be a new object; one changed in place would keep
 * its old findings.
 */
const ownIssues = new WeakMap<MatchEvent, TagQcIssue[]>();

/** What an event lacks by itself. Each is judged once: the check runs after every tag. */
function ownIssuesOf(event: MatchEvent): TagQcIssue[] {
  const known = ownIssues.get(event);
  if (known) return known;
  const issues = brokenRowRules(event).map((ruleId) => qcIssue(ruleId, event));
  ownIssues.set(event, issues);
  return issues;
}

function checkVideo(events: readonly MatchEvent[], mode: QcMode, hasDribbledPast: boolean): TagQcIssue[] {
  const twoTeams = mode === 'two-team';
  const rows = events.flatMap((event, index) => {
    if (!isChecked(event)) return [];
    const issues = ownIssuesOf(event);
    // Depends on the neighbours, so it is added to a copy and never stored in the cache.
    return isReceiverPassedOver(events, index) ? [...issues, qcIssue('pass-next-player', event)] : issues;
  });
  const kickOffs = events.flatMap((_, index) => {
    const pass = passWithoutKickOff(events, index);
    return pass ? [qcIssue('kick-off', pass)] : [];
  });
  const pairs = events.flatMap((event, index) =>
    isAction(event)
      ? brokenPairRules(events, index, { twoTeams, hasDribbledPast }).map((ruleId) =>
          qcIssue(ruleId, event, ruleId === 'incomplete-recovery' && twoTeams ? 'error' : undefined),
        )
      : [],
  );
  // The sort is stable: at equal times an event's own findings stay before those about pairs.
  return [...rows, ...kickOffs, ...pairs].sort((a, b) => (a.timestamp ?? 0) - (b.timestamp ?? 0));
}

function gradeOf(score: number): QcGrade {
  if (score >= 90) return 'Excellent';
  if (score >= 75) return 'Good';
  return score >= 60 ? 'Fair' : 'Needs work';
}

/** How completely and consistently the Individual boards were tagged. */
export function runTagQualityCheck(
  events: readonly MatchEvent[],
  match: Pick<Match, 'homeTeam' | 'awayTeam'>,
  { mode: chosenMode, videoIds = [] }: CheckOptions = {},
): TagQualityResult {
  const inspected = events.filter(isQcEvent);
  const mode = chosenMode ?? modeOf(inspected);
  // Asked of the whole match, not of each video.
  const hasDribbledPast = inspected.some(({ type }) => type === 'dribbled-past');
  const found = [
    ...checkMatch(inspected, match),
    ...eventsByVideo(inspected, videoIds).flatMap((list) => checkVideo(list, mode, hasDribbledPast)),
  ];
  // An event that is listed twice has each finding once.
  const issues = [...new Map(found.map((issue) => [issue.id, issue])).values()];
  const count = (severity: TagQcIssue['severity']) =>
    issues.filter((issue) => issue.severity === severity).length;
  const [errors, warnings] = [count('error'), count('warn')];
  const checked = inspected.filter(isChecked).length;
  // Three errors and five warnings give 100 - 12 - 7.5 = 80.5, rounded to 81: 'Good'.
  const score = Math.max(0, Math.round(100 - 4 * errors - 1.5 * warnings));
  return {
    mode,
    checked,
    errors,
    warnings,
    score: checked > 0 ? score : 0,
    grade: checked > 0 ? gradeOf(score) : 'N/A',
    issues,
  };
}

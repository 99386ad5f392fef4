/*
 * Puts a player's rating into English words: role, playing style, strengths, weaknesses,
 * recommendation and summary. scoutingVerdict takes finished pillar scores and counts actions in
 * the events; the counts choose the role and add strengths, while the scores rank the pillars. The
 * lists are cut to length before summaryOf reads them, so the summary can only name what the
 * verdict itself holds. emptyVerdict gives the same shape where there is nothing to judge.
 */
import type { MatchEvent } from '../../core/data/records';
import type { PositionGroup } from '../data/positionTables';
import { isPressureType, isShotType } from '../eventTypes';
import { tenthText } from '../format';
import { roleNameOf, withArticle } from '../positionGroups';
import type { RatingPillar } from './pillar';
import { scoreBandOf } from './scoreBands';
import { isProgressive } from './scoutTags';

/** In English. Screens in Arabic look these very phrases up, so they are exact. */
export interface ScoutingVerdict {
  role: string;
  playStyle: string;
  /**
   * At most four: pillars from the highest score down, then frequent actions.
   */
  strengths: string[];
  /**
   * At most three, the weakest pillar first.
   */
  weaknesses: string[];
  recommendation: string;
  recommendationColor: string;
  summary: string;
}

/**
 * The fourth key is `mental` here, not `psychological` as in the pillar results, so those cannot
 * be passed in without renaming it.
 */
type PillarKey = 'technical' | 'tactical' | 'physical' | 'mental';

/** In the order that decides between equal scores. */
const PILLARS: readonly (readonly [key: PillarKey, label: string, playStyle: string])[] = [
  ['technical', 'Technical Quality', 'Technically gifted, ball-focused operator'],
  ['tactical', 'Tactical Intelligence', 'Smart positional reader of the game'],
  ['physical', 'Physical Presence', 'Athletic, duel-winning physical profile'],
  ['mental', 'Mental / Discipline', 'Composed decision-maker with high game IQ'],
];

const DRIBBLES = ['dribble', 'hb-breakthrough'];
const RECOVERIES = ['ball-recovery', 'interception', 'hb-steal', 'hb-interception'];

const actionCounts = (events: readonly MatchEvent[]) => {
  const counts = { shots: 0, dribbles: 0, aerials: 0, presses: 0, recoveries: 0, progressive: 0 };
  for (const event of events) {
    // The chain puts an event under one kind of action at most, the first that fits.
    if (isShotType(event.type)) counts.shots += 1;
    else if (DRIBBLES.includes(event.type)) counts.dribbles += 1;
    else if (event.type === 'aerial-duel') counts.aerials += 1;
    else if (isPressureType(event.type)) counts.presses += 1;
    else if (RECOVERIES.includes(event.type)) counts.recoveries += 1;
    // Stands outside the chain, so a progressive dribble counts both as a dribble and as
    // progressive.
    if (isProgressive(event)) counts.progressive += 1;
  }
  return counts;
};

type ActionCounts = ReturnType<typeof actionCounts>;

type RoleRule = readonly [role: string, fits: (counts: ActionCounts) => boolean];

/**
 * Closes a list of rules: whatever follows it can't be reached, and the group's own name is not
 * used.
 */
const always = () => true;

/** The first rule that fits names the role; without one the group's own name stays. */
const FOOTBALL_ROLES: Partial<Record<PositionGroup, readonly RoleRule[]>> = {
  DEF: [
    ['Ball-Playing Centre Back', ({ progressive }) => progressive >= 3],
    ['Aerial Dominant Centre Back', ({ aerials }) => aerials >= 4],
  ],
  FB: [
    ['Attacking Full Back', ({ dribbles }) => dribbles >= 3],
    ['Defensive Full Back', ({ recoveries }) => recoveries >= 4],
  ],
  MID: [
    ['Ball-Winning Midfielder', ({ recoveries, presses }) => recoveries >= 4 && presses >= 3],
    ['Deep-Lying Playmaker', ({ progressive }) => progressive >= 4],
  ],
  AM: [
    ['Goal-Scoring No.10', ({ shots }) => shots >= 2],
    ['Creative Playmaker', always],
  ],
  WIN: [
    ['Direct Dribbling Winger', ({ dribbles }) => dribbles >= 4],
    ['Inverted Winger', always],
  ],
  FWD: [
    ['Target Man', ({ aerials }) => aerials >= 3],
    ['Penalty Box Poacher', ({ shots }) => shots >= 4],
    ['Mobile Striker', always],
  ],
};

/**
 * Shared by the FB and DEF groups of handball, which thus get the same roles from the same counts.
 */
const HANDBALL_BACK: readonly RoleRule[] = [
  ['Defensive Back', ({ recoveries }) => recoveries >= 4],
  ['Shooting Back', always],
];

const HANDBALL_ROLES: Partial<Record<PositionGroup, readonly RoleRule[]>> = {
  WIN: [['Attacking Wing', ({ dribbles }) => dribbles >= 3]],
  FB: HANDBALL_BACK,
  DEF: HANDBALL_BACK,
};

/**
 * Any sport other than "handball", a missing one included, is read by the football rules.
 */
function roleOf(group: PositionGroup, counts: ActionCounts, sport?: string | null): string {
  const rules = (sport === 'handball' ? HANDBALL_ROLES : FOOTBALL_ROLES)[group];
  // The order of the rules decides: a forward with 3 aerial duels and 5 shots is a "Target Man",
  // though the poacher rule fits too. A group without rules, or with none that fits, takes its
  // name from roleNameOf.
  return rules?.find(([, fits]) => fits(counts))?.[0] ?? roleNameOf(group, sport);
}

/**
 * Looks at the score alone; a small sample does not hold the recommendation back here.
 */
const recommendationOf = (overall: number) => {
  const { recommendation, color } = scoreBandOf(overall);
  return { recommendation, recommendationColor: color };
};

/** `pillars` and `overall` are rounded as they are shown. */
export function scoutingVerdict(
  group: PositionGroup,
  pillars: Readonly<Record<PillarKey, Pick<RatingPillar, 'score' | 'contributing'>>>,
  overall: number,
  events: readonly MatchEvent[],
  sport?: string | null,
): ScoutingVerdict {
  const counts = actionCounts(events);
  // Highest score first. The sort is stable, so equal scores keep the order of PILLARS, and the
  // first of them sets the playing style.
  const ranked = PILLARS.map(([key, label, playStyle]) => ({
    ...pillars[key],
    text: `${label} (${tenthText(pillars[key].score)})`,
    playStyle,
  })).sort((a, b) => b.score - a.score);
  const best = ranked[0]!;
  // The last number is the count from which an action becomes a strength: 4 progressive events are
  // enough, but 4 dribbles are not.
  const extras: [label: string, count: number, from: number][] = [
    ['Progressive Passing', counts.progressive, 4],
    ['1v1 Dribbling', counts.dribbles, 5],
    ['Aerial Duels', counts.aerials, 5],
    ['Ball Recovery', counts.recoveries, 5],
  ];
  // Pillars come before the counted actions, so with four pillars at 7 or more the cut to four
  // leaves no room for the latter.
  const strengths = [
    ...ranked.filter(({ score }) => score >= 7).map(({ text }) => text),
    ...extras.filter(([, count, from]) => count >= from).map(([label, count]) => `${label} (${count})`),
  ];
  // A pillar without contributing actions is no weakness, since its low score only says that
  // nothing was seen. Filtering copies the array, so the second sort leaves `ranked` as it was.
  // Scores from 5.5 up to 7 appear in neither list.
  const weaknesses = ranked
    .filter(({ score, contributing }) => score < 5.5 && contributing > 0)
    .sort((a, b) => a.score - b.score)
    .map(({ text }) => text);
  // If the best pillar has no contributing actions, its score rests on defaults and no style is
  // claimed.
  const verdict = {
    role: roleOf(group, counts, sport),
    playStyle: best.contributing > 0 ? best.playStyle : 'Limited sample — style not yet established',
    strengths: strengths.slice(0, 4),
    weaknesses: weaknesses.slice(0, 3),
    ...recommendationOf(overall),
  };
  return { ...verdict, summary: summaryOf(verdict, overall, events.length) };
}

function summaryOf(
  { role, playStyle, strengths, weaknesses }: Omit<ScoutingVerdict, 'summary'>,
  overall: number,
  sample: number,
): string {
  // Below five events only the summary holds back; the role, lists and recommendation are still
  // filled in.
  if (sample < 5) {
    return `Limited data (${sample} events) — not enough to draw firm scouting conclusions.`;
  }
  const strong = strengths.length > 0 ? `Stands out in ${strengths.slice(0, 2).join(' and ')}.` : '';
  const weak = weaknesses.length > 0 ? `Needs work on ${weaknesses[0]}.` : '';
  // Either sentence may be empty; trimming removes the blanks this leaves at the end.
  return `Rated ${tenthText(overall)}/10 as ${withArticle(role)}. ${playStyle}. ${strong} ${weak}`.trim();
}

/**
 * For callers without events: the role comes from the group's name alone, and the recommendation
 * is that of a score of 0.
 */
export const emptyVerdict = (group: PositionGroup, sport?: string | null): ScoutingVerdict => ({
  role: roleNameOf(group, sport),
  playStyle: 'No data',
  strengths: [],
  weaknesses: [],
  ...recommendationOf(0),
  summary: 'No events recorded for this player.',
});

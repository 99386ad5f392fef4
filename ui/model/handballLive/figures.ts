import type { TeamSide } from '../../core/data/records';
import { isolated, leftToRight } from '../../core/texts/direction';
import type { InBothLanguages } from '../../core/texts/lang';
import type { HbHalf, HbLiveResult } from './liveEvents';

/* What the live report holds. */

export interface HbSystemTally {
  goals: number;
  shots: number;
  attacks: number;
}

export interface HbShotTally {
  goals: number;
  shots: number;
}

export interface HbShotPoint {
  /** In percent of the court. */
  x: number;
  y: number;
  result: HbLiveResult;
  playerId: string;
}

export interface HbTeamStats {
  goals: number;
  shots: number;
  shotPct: number;
  sevenMMade: number;
  sevenMAtt: number;
  /** What this team's goalkeeper saved, of the shots that came to him: blocked ones did not. */
  gkSaves: number;
  gkFaced: number;
  gkPct: number;
  fastBreakGoals: number;
  /** Lost balls and offensive fouls. */
  turnovers: number;
  steals: number;
  twoMin: number;
  attacks: number;
  attackEff: number;
  orgGoals: number;
  orgShots: number;
  /** The throws from 7 m among those: one with a flag is not. */
  orgSevenM: HbShotTally;
  fbGoals: number;
  fbShots: number;
  emptyGoals: number;
  emptyShots: number;
  /** By the system that this team attacked with; "—" stands for none. */
  byAttackSystem: Map<string, HbSystemTally>;
  /** What the other team made of its shots, by the system that this one defended with. */
  byDefenseSystem: Map<string, HbSystemTally>;
  /** Three rows of three, from the top left. */
  goalGrid: HbShotTally[];
  shotPoints: HbShotPoint[];
  /** By zone; "none" for those without one. */
  lossesByZone: Map<string, number>;
}

export interface HbPlayerStats {
  playerId: string;
  /** The empty text when nobody knows it. */
  number: string;
  name: string;
  position?: string;
  /** Null while nobody has told who is on court. */
  minutes: number | null;
  plusMinus: number | null;
  goals: number;
  shots: number;
  pct: number;
  sevenMMade: number;
  sevenMAtt: number;
  turnovers: number;
  steals: number;
  twoMin: number;
  positive: number;
  negative: number;
  rating: number;
  byZone: Map<string, HbShotTally>;
  /** Each shot once: "fast_break", else its zone, else "none". */
  byOrigin: Map<string, HbShotTally>;
  goalCorners: HbShotTally[];
}

export interface HbScorePoint {
  /** Seconds of the match. */
  t: number;
  home: number;
  away: number;
}

export interface HbAttackRecord {
  half: HbHalf;
  teamId: TeamSide;
  playerNumber: string;
  result: HbLiveResult;
}

export type HbTone = 'good' | 'warn' | 'bad';

export interface HbInsight {
  tone: HbTone;
  textAr: string;
  textEn: string;
}

export interface HandballLiveReport {
  home: HbTeamStats;
  away: HbTeamStats;
  /** By goals, then by shots. */
  homePlayers: HbPlayerStats[];
  awayPlayers: HbPlayerStats[];
  scoreTimeline: HbScorePoint[];
  attackByAttack: HbAttackRecord[];
  insights: HbInsight[];
  h1Score: Record<TeamSide, number>;
}

export const hbPercent = (part: number, whole: number): number =>
  whole > 0 ? Math.round((100 * part) / whole) : 0;

/** What the goalkeeper's rate is made of: coaches count only the shots on target. */
export const hbSavesOfFaced = ({
  gkSaves,
  gkFaced,
}: Pick<HbTeamStats, 'gkSaves' | 'gkFaced'>): InBothLanguages => ({
  en: `${gkSaves} of ${gkFaced}, misses included`,
  ar: `${gkSaves} من ${gkFaced}، مع التسديدات خارج المرمى`,
});

export function addHbShots(tallies: Map<string, HbShotTally>, key: string, { goals, shots }: HbShotTally) {
  const known = tallies.get(key) ?? { goals: 0, shots: 0 };
  tallies.set(key, { goals: known.goals + goals, shots: known.shots + shots });
}

export function addHbSystemTally(
  tallies: Map<string, HbSystemTally>,
  key: string,
  { goals = 0, shots = 0, attacks = 0 }: Partial<HbSystemTally>,
) {
  if (!key) return;
  const known = tallies.get(key) ?? { goals: 0, shots: 0, attacks: 0 };
  tallies.set(key, {
    goals: known.goals + goals,
    shots: known.shots + shots,
    attacks: known.attacks + attacks,
  });
}

/** "#9 Omar"; a player without a name is his number, written once. */
export const hbPlayerText = ({ number, name }: Pick<HbPlayerStats, 'number' | 'name'>): string =>
  number && name !== `#${number}` ? `#${number} ${name}` : name;

const ARABIC_LETTER = /\p{Script=Arabic}/u;

/** A name in an English sentence: an Arabic one would turn the numbers beside it round. */
const nameInEnglish = (name: string): string => (ARABIC_LETTER.test(name) ? isolated(name) : name);

/** The same as `hbPlayerText`, in a sentence of either language. */
export function hbPlayerInSentence({ number, name }: Pick<HbPlayerStats, 'number' | 'name'>) {
  const shirt = number && `#${number}`;
  const own = name === shirt ? '' : name;
  const join = (...parts: string[]) => parts.filter(Boolean).join(' ');
  return {
    en: join(shirt, nameInEnglish(own)),
    ar: join(shirt && leftToRight(shirt), own && isolated(own)),
  };
}

export interface HbTeamScore {
  report: Pick<HandballLiveReport, 'home' | 'away'>;
  homeName: string;
  awayName: string;
}

export const hbScoreLine = ({ report: { home, away }, homeName, awayName }: HbTeamScore): string =>
  `${nameInEnglish(homeName)} ${home.goals} : ${away.goals} ${nameInEnglish(awayName)}`;

/** What a comparison of two teams shows, in this order. */
export const HB_COMPARED_FIGURES: readonly [figure: keyof HbTeamStats, en: string, ar: string][] = [
  ['shots', 'Shots', 'التسديدات'],
  ['goals', 'Goals', 'الأهداف'],
  ['gkSaves', 'GK saves', 'تصديات الحارس'],
  ['sevenMMade', '7m goals', 'أهداف 7م'],
  ['fastBreakGoals', 'Fast break goals', 'أهداف الهجمات المرتدة'],
  ['turnovers', 'Lost balls', 'كرات مفقودة'],
  ['steals', 'Steals', 'سرقة الكرة'],
  ['twoMin', '2 min', 'دقيقتان'],
];

/*
 * Turns the figures of a match into short remarks for the coach of the home side, in English and
 * Arabic. buildHbInsights packs its arguments into one Match and hands it to the rules in turn; a
 * rule gives back its remarks, or an empty list where nothing stands out, and the joined list is
 * cut to length. Shooting rates are judged only from a minimum of shots on. Nothing is kept
 * between calls, so the same figures give the same remarks.
 */
import { leftToRight } from '../../core/texts/direction';
import {
  addHbShots,
  type HbAttackRecord,
  type HbInsight,
  type HbPlayerStats,
  type HbShotTally,
  type HbTeamStats,
  type HbTone,
  hbPercent,
  hbPlayerInSentence,
} from './figures';
import { hbZoneText } from './liveEvents';

/**
 * The cut comes after the rules have run, so a rule that finds many entries can push out the
 * remarks of those below it.
 */
const MOST = 10;
/** So many shots say something. */
const ENOUGH_SHOTS = 5;

interface Match {
  home: HbTeamStats;
  /**
   * Its byDefenseSystem holds what our side shot against their defences, just as the one of home
   * holds what they shot against ours.
   */
  away: HbTeamStats;
  homePlayers: readonly HbPlayerStats[];
  /**
   * The order matters: the rule about a rival looks at the first entry alone, so the list has to
   * begin with the one to watch.
   */
  awayPlayers: readonly HbPlayerStats[];
  attackByAttack: readonly HbAttackRecord[];
}

const say = (tone: HbTone, textEn: string, textAr: string): HbInsight => ({ tone, textEn, textAr });

/** The entries with enough shots, of which at least (or at most) so many percent went in. */
const striking = (
  tallies: Iterable<readonly [string, HbShotTally]>,
  isStriking: (percent: number) => boolean,
) =>
  [...tallies].filter(([, { goals, shots }]) => shots >= ENOUGH_SHOTS && isStriking(hbPercent(goals, shots)));

/**
 * Adds up the zones of the players, so that a zone can reach ENOUGH_SHOTS where no single player
 * does: 3 shots of one and 2 of another make 5.
 */
function goalsByZone(players: readonly HbPlayerStats[]): Map<string, HbShotTally> {
  const zones = new Map<string, HbShotTally>();
  for (const [zone, shots] of players.flatMap(({ byZone }) => [...byZone])) addHbShots(zones, zone, shots);
  return zones;
}

/**
 * Counts goals of the home side without an away goal between them. Other results are skipped and
 * end no run: goal, miss, goal, goal for home gives 3. The records have to come in the order of
 * the match; an empty list gives 0.
 */
function longestRun(records: readonly HbAttackRecord[]): number {
  let [run, best] = [0, 0];
  for (const { result, teamId } of records) {
    if (result !== 'goal') continue;
    run = teamId === 'home' ? run + 1 : 0;
    // Noted at each goal, since a later away goal sets run back to 0.
    best = Math.max(best, run);
  }
  return best;
}

/** In the order of their weight: when there is more to say than a coach can hear, the last ones are left out. */
const RULES: ((match: Match) => HbInsight[])[] = [
  ({ home }) =>
    striking(home.byDefenseSystem, (percent) => percent >= 55).map(([system, { goals, shots }]) =>
      say(
        'bad',
        `Weakness: our ${system} defense; they scored ${goals} of ${shots}.`,
        `نقطة ضعف: دفاعنا ${leftToRight(system)}؛ سجّلوا ${goals} من ${shots}.`,
      ),
    ),
  ({ homePlayers }) =>
    homePlayers
      .filter(({ shots, pct }) => shots >= ENOUGH_SHOTS && pct <= 40)
      .map((player) =>
        say(
          'warn',
          `Weakness: ${hbPlayerInSentence(player).en}; ${player.goals} of ${player.shots}. Look for other solutions.`,
          `نقطة ضعف: ${hbPlayerInSentence(player).ar}؛ ${player.goals} من ${player.shots}. ابحثوا عن حلول أخرى.`,
        ),
      ),
  ({ homePlayers }) =>
    striking(goalsByZone(homePlayers), (percent) => percent <= 40).map(([zone, { goals, shots }]) =>
      say(
        'warn',
        `Weakness: ${hbZoneText(zone).en}; ${goals} of ${shots}. Not working today.`,
        `نقطة ضعف: ${hbZoneText(zone).ar}؛ ${goals} من ${shots}. لا ينجح اليوم.`,
      ),
    ),
  ({ attackByAttack }) => {
    const run = longestRun(attackByAttack);
    return run >= 3
      ? [say('good', `Success: ${run} consecutive goals for us.`, `نجاح: أهداف متتالية لنا: ${run}.`)]
      : [];
  },
  ({ awayPlayers: [rival] }) =>
    rival && rival.goals >= 4
      ? [
          say(
            'warn',
            `Watch: their ${numberOf(rival)} scored ${rival.goals}. Mark him closely.`,
            `انتبهوا: لاعبهم ${hbPlayerInSentence(rival).ar} سجّل ${rival.goals}. راقبوه عن قرب.`,
          ),
        ]
      : [],
  ({ away }) =>
    striking(away.byDefenseSystem, (percent) => percent >= 65).map(([system, { goals, shots }]) =>
      say(
        'good',
        `Success: against ${system} defense; ${goals} of ${shots}.`,
        `نجاح: أمام دفاع ${leftToRight(system)}؛ ${goals} من ${shots}.`,
      ),
    ),
  ({ home }) =>
    striking(home.byAttackSystem, (percent) => percent >= 65).map(([system, { goals, shots }]) =>
      say(
        'good',
        `Success: attack system ${system}; ${goals} of ${shots}.`,
        `نجاح: نظام الهجوم ${leftToRight(system)}؛ ${goals} من ${shots}.`,
      ),
    ),
  ({ home: { fastBreakGoals: goals } }) =>
    goals >= 3
      ? [say('good', `Success: ${goals} fast-break goals.`, `نجاح: أهداف الهجمات المرتدة: ${goals}.`)]
      : [],
  ({ home: { turnovers } }) =>
    turnovers >= 8
      ? [
          say(
            'bad',
            `Weakness: ${turnovers} turnovers — review build-up under pressure.`,
            `نقطة ضعف: الكرات المفقودة: ${turnovers} — راجعوا البناء تحت الضغط.`,
          ),
        ]
      : [],
];

/** "#9", or the name of a player without a number. */
export const numberOf = ({ number, name }: HbPlayerStats): string => (number ? `#${number}` : name);

/** What a coach should know, by fixed rules. */
export const buildHbInsights = (
  home: HbTeamStats,
  away: HbTeamStats,
  homePlayers: readonly HbPlayerStats[],
  awayPlayers: readonly HbPlayerStats[],
  attackByAttack: readonly HbAttackRecord[],
): HbInsight[] =>
  RULES.flatMap((rule) => rule({ home, away, homePlayers, awayPlayers, attackByAttack })).slice(0, MOST);

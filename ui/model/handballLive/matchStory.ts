import { isolated, leftToRight } from '../../core/texts/direction';
import { type HandballLiveReport, type HbPlayerStats, hbPlayerInSentence, hbSavesOfFaced } from './figures';

export interface HbMatchStory {
  titleAr: string;
  titleEn: string;
  paragraphsAr: string[];
  paragraphsEn: string[];
}

interface StoryInput {
  report: HandballLiveReport;
  homeName: string;
  awayName: string;
  /** Half-time, the running match, or the end of it. */
  standing?: 'halfTime' | 'running' | 'over';
}

type Sentence = readonly [en: string, ar: string];

/** Numbers of two teams stand beside their teams, also where the line runs from right to left. */
const versus = (home: number, away: number, sign = ':') =>
  `${isolated(String(home))}${sign}${isolated(String(away))}`;

function opening({ report, homeName, awayName, standing = 'over' }: StoryInput): Sentence {
  const { home, away, h1Score } = report;
  const score = `${home.goals}–${away.goals}`;
  const scoreAr = versus(home.goals, away.goals, '–');
  if (standing === 'halfTime') return [`At half-time it is ${score}.`, `النتيجة عند الاستراحة ${scoreAr}.`];
  const firstHalf = ` First half: ${h1Score.home}:${h1Score.away}.`;
  const firstHalfAr = ` الشوط الأول: ${versus(h1Score.home, h1Score.away)}.`;
  if (standing === 'running')
    return [`It is ${score}.${firstHalf}`, `النتيجة الآن ${scoreAr}.${firstHalfAr}`];
  const lead = home.goals - away.goals;
  const [outcome, outcomeAr] =
    lead > 0
      ? [`win for ${homeName}`, `فوز ${isolated(homeName)}`]
      : lead < 0
        ? [`win for ${awayName}`, `خسارة؛ فوز ${isolated(awayName)}`]
        : [`draw for ${homeName}`, `تعادل ${isolated(homeName)}`];
  return [
    `The match finished ${score} (${outcome}).${firstHalf}`,
    `انتهت المباراة ${scoreAr} (${outcomeAr}).${firstHalfAr}`,
  ];
}

const topScorer = (
  player: HbPlayerStats | undefined,
  say: (player: HbPlayerStats) => Sentence,
): Sentence[] => (player && player.goals > 0 ? [say(player)] : []);

/** The match in a few sentences. */
export function buildHbMatchStory(input: StoryInput): HbMatchStory {
  const { report, homeName, awayName } = input;
  const { home, away, homePlayers, awayPlayers, insights } = report;
  const [ours, theirs] = [isolated(homeName), isolated(awayName)];
  const takeaway = insights.slice(0, 3);
  const sentences: Sentence[] = [
    opening(input),
    [
      `${homeName} scored ${home.goals} goals from ${home.shots} shots (${home.shotPct}%) vs ${away.goals}/${away.shots} (${away.shotPct}%) for ${awayName}. Attack efficiency: ${home.attackEff}% vs ${away.attackEff}%.`,
      `أهداف ${ours}: ${home.goals} من ${home.shots} (${home.shotPct}%)، مقابل ${away.goals} من ${away.shots} (${away.shotPct}%) لفريق ${theirs}. فعالية الهجوم: ${home.attackEff}% مقابل ${away.attackEff}%.`,
    ],
    ...topScorer(homePlayers[0], (player) => [
      `Top scorer for us: ${hbPlayerInSentence(player).en} with ${player.goals} from ${player.shots} (${player.pct}%).`,
      `هدافنا: ${hbPlayerInSentence(player).ar}، ${player.goals} من ${player.shots} (${player.pct}%).`,
    ]),
    ...topScorer(awayPlayers[0], (player) => [
      `Their top scorer: ${hbPlayerInSentence(player).en} (${player.goals}/${player.shots}).`,
      `هدافهم: ${hbPlayerInSentence(player).ar} (${leftToRight(`${player.goals}/${player.shots}`)}).`,
    ]),
    [
      `Our GK: ${home.gkSaves} saves (${home.gkPct}%: ${hbSavesOfFaced(home).en}). Fast breaks: ${home.fastBreakGoals} goals. Turnovers: ${home.turnovers} vs ${away.turnovers}.`,
      `تصديات حارسنا: ${home.gkSaves} (${home.gkPct}%، أي ${hbSavesOfFaced(home).ar}). أهداف الهجمات المرتدة: ${home.fastBreakGoals}. الكرات المفقودة: ${home.turnovers} مقابل ${away.turnovers}.`,
    ],
  ];
  if (takeaway.length > 0)
    sentences.push([
      `Tactical takeaway: ${takeaway.map(({ textEn }) => textEn).join(' ')}`,
      `الخلاصة التكتيكية: ${takeaway.map(({ textAr }) => textAr).join(' ')}`,
    ]);
  return {
    titleEn: `Match story · ${homeName} vs ${awayName}`,
    titleAr: `قصة المباراة · ${ours} ضد ${theirs}`,
    paragraphsEn: sentences.map(([en]) => en),
    paragraphsAr: sentences.map(([, ar]) => ar),
  };
}

/*
 * Condenses a live handball report into a short card: the score line, a few insights and
 * instructions in two languages. The instructions come from a table of rules, each of which looks
 * at the report alone and answers with a text or with nothing. Rules don't know of each other, so
 * several can apply at once, and their order in the table is the order on the card.
 */
import { isolated, leftToRight } from '../../core/texts/direction';
import type { InBothLanguages } from '../../core/texts/lang';
import { type HandballLiveReport, type HbInsight, type HbTeamScore, hbPercent, hbScoreLine } from './figures';
import { numberOf } from './insights';

export interface HbDoNowPoint {
  textAr: string;
  textEn: string;
}

export interface HbTimeoutCard {
  scoreLine: string;
  talkingPoints: HbInsight[];
  doNow: HbDoNowPoint[];
}

/** What to do, and when: a new wish of a coach is a new row. */
const DO_NOW: ((report: HandballLiveReport) => InBothLanguages | false | undefined)[] = [
  ({ home }) =>
    home.turnovers >= 5 && {
      en: 'Calm build-up — no risky mid-court passes',
      ar: 'بناء هادئ، بلا تمريرات خطرة في الوسط',
    },
  ({ home, away }) =>
    away.goals - home.goals >= 2 && {
      en: 'Raise pressure after their shot — hunt fast breaks',
      ar: 'ارفعوا الضغط بعد تسديدتهم، وابحثوا عن الهجمة المرتدة',
    },
  ({ home }) =>
    home.shotPct < 45 &&
    home.shots >= 8 && {
      en: 'Change solutions: wing / 1v1 from 6m instead of cold 9m shots',
      ar: 'غيّروا الحلول: الجناح أو 1 ضد 1 من 6م بدل تسديد 9م',
    },
  ({ home }) => {
    // Takes the first defense system in the map's order that is weak enough, not the weakest. It
    // needs 4 shots, so one goal from one shot says nothing, while 3 goals from 5 shots, 60
    // percent, qualifies.
    const weak = [...home.byDefenseSystem].find(
      ([, { goals, shots }]) => shots >= 4 && hbPercent(goals, shots) >= 55,
    );
    return (
      weak && {
        en: `Stabilize ${weak[0]} defense — no gaps behind backs`,
        ar: `ثبّتوا دفاع ${leftToRight(weak[0])}، بلا فراغات خلف الظهر`,
      }
    );
  },
  ({ awayPlayers: [rival] }) =>
    rival &&
    rival.goals >= 3 && {
      en: `Mark ${numberOf(rival)} — early help and pressure on reception`,
      ar: `راقبوا ${isolated(numberOf(rival))}: مساندة مبكرة وضغط عند الاستلام`,
    },
];

/**
 * Stands in only when no rule applies, so that the list is never empty.
 */
const KEEP_ON: InBothLanguages = {
  en: 'Keep attack rhythm — two clean defensive minutes',
  ar: 'حافظوا على إيقاع الهجوم، ودقيقتان من الدفاع النظيف',
};

/** What a coach says in one minute. */
export function buildHbTimeoutCard(score: HbTeamScore & { report: HandballLiveReport }): HbTimeoutCard {
  const { report } = score;
  // A rule that doesn't apply gives false or undefined, and the empty array makes flatMap drop it.
  const points = DO_NOW.flatMap((rule) => rule(report) || []);
  return {
    scoreLine: hbScoreLine(score),
    talkingPoints: report.insights.slice(0, 5),
    doNow: (points.length > 0 ? points : [KEEP_ON]).map(({ en, ar }) => ({ textEn: en, textAr: ar })),
  };
}

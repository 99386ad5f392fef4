/*
 * Holds the wording of the possession card for both sources of data in both languages. The card
 * looks texts up by source and then by language, and its explainer reads the list of explanations
 * from the same entry. Nothing is calculated here, so a change in how the figures are made needs a
 * matching change of these sentences.
 */
import type { Language } from '../../core/data/records';
import type { Explanation } from './Explainer';

/** Phases of the game, or what single players did. */
export type PossessionSource = 'phases' | 'individual';

/**
 * All four fields are required, so an entry with a missing hint or explanation does not compile.
 */
interface SourceTexts {
  title: string;
  subtitle: string;
  /** What to tag, for a card that has nothing to show. */
  hint: string;
  /**
   * Shown in this order. The terms repeat the captions of the card's rows, such as "In ball",
   * "Out" and "Regain", so rename both together. A term may occur once in a list, as it is the
   * React key.
   */
  explanations: readonly Explanation[];
}

/**
 * The nested records demand each source in each language. The lists differ by source on purpose:
 * the individual one explains PPDA, the phases one the possession share. The individual texts also
 * speak of a PPDA card "below", which holds as long as that card follows this one on the page.
 */
export const POSSESSION_TEXTS: Record<PossessionSource, Record<Language, SourceTexts>> = {
  individual: {
    en: {
      title: 'Possession / press from Individual',
      subtitle: 'From this panel’s attack & defence buttons — the same tags that sharpen PPDA',
      hint: 'Tag pressure / tackle / recovery with passes and attack actions from this Individual panel.',
      explanations: [
        ['In ball', 'From Attack buttons: pass, shot, dribble, carry… and ball recovery.'],
        ['Out', 'From Defence / press buttons: pressure, tackle, intercept, block, ball loss…'],
        ['Regain', 'From start of a press/defence streak until recovery or first attack action.'],
        ['PPDA', 'The same buttons (press + defensive actions + opp passes) feed the PPDA card below.'],
      ],
    },
    ar: {
      title: 'حيازة / ضغط من التاج الفردي',
      subtitle: 'من أزرار الهجوم والدفاع في اللوحة — نفس الأزرار التي تدعم دقة PPDA',
      hint: 'سجّل ضغط / تدخل / استعادة مع تمريرات وتحركات هجومية من أزرار اللوحة الفردية.',
      explanations: [
        ['حيازة', 'من أزرار الهجوم: تمرير، تسديد، مراوغة، حمل… واستعادة الكرة.'],
        ['بدون كرة', 'من أزرار الدفاع/الضغط: ضغط، تدخل، قطع، صد، فقدان الكرة…'],
        ['قطع الكرة', 'من بداية سلسلة الضغط/الدفاع حتى الاستعادة أو أول فعل هجومي.'],
        ['PPDA', 'نفس الأزرار (ضغط + أفعال دفاع + تمريرات الخصم) تغذّي بطاقة PPDA أدناه بدقة أعلى.'],
      ],
    },
  },
  phases: {
    en: {
      title: 'Possession / press from phases',
      subtitle:
        'Estimate from Game Phases possession & press tags only — no Individual actions / classic PPDA',
      hint: 'Tag attack and press phases in Game Phases.',
      explanations: [
        ['In ball', 'Duration of attack-phase windows: Build Up, Progression, Final Third, Att Trans…'],
        ['Out', 'Duration of press/defence windows: High/Mid press, Low block, Def Trans…'],
        ['Regain', 'From start of an out-of-possession window until the next possession window starts.'],
        [
          'Poss %',
          'A team’s share of the time on the ball: its “In ball” and the other’s “Out”, each second once. From Game Phases tags only.',
        ],
      ],
    },
    ar: {
      title: 'حيازة / ضغط من المراحل',
      subtitle: 'تقدير من تاج مراحل الحيازة والضغط فقط — بدون أفعال فردية أو PPDA كلاسيكي',
      hint: 'سجّل مراحل الهجوم والضغط في Game Phases.',
      explanations: [
        ['حيازة', 'مدة نوافذ مراحل الهجوم: بناء اللعب، التقدم، الثلث الأخير، التحول الهجومي…'],
        ['بدون كرة', 'مدة نوافذ الضغط/الدفاع: ضغط عالٍ/متوسط، كتلة منخفضة، تحول دفاعي…'],
        ['قطع الكرة', 'من بداية نافذة بدون كرة حتى بداية أول نافذة حيازة تالية.'],
        [
          'نسبة الحيازة',
          'حصة الفريق من وقت الكرة: مدة «حيازة» له ومدة «بدون كرة» لخصمه، وتُحسب كل ثانية مرة واحدة. من تاج المراحل فقط.',
        ],
      ],
    },
  },
};

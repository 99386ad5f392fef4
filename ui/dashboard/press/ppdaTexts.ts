/*
 * Holds the words around the press figures in English and Arabic: the heading of the card, the
 * hint for an empty one, and the terms with their explanations. Heading and hint both depend on
 * the kind of board: 'phases' is asked first, then the kinds that begin with 'individual', and
 * whatever is left gets the text for the full match. Nothing is counted here, so a change in how
 * the figures are counted has to be carried into these sentences by hand.
 */
import type { Language } from '../../core/data/records';
import type { DashboardPanelKind } from '../dashboardPanelKind';
import type { Explanation } from './Explainer';

/**
 * A test of the prefix, so a new kind whose name begins with 'individual' takes the texts for
 * single players without a change here.
 */
export const isIndividualKind = (kind: DashboardPanelKind): boolean => kind.startsWith('individual');

interface Heading {
  title: string;
  subtitle: string;
}

/** What the card is called on a board of the kind, and where its figures come from. */
export function ppdaCardHeading(kind: DashboardPanelKind, lang: Language, panelLabel: string): Heading {
  const isAr = lang === 'ar';
  if (kind === 'phases') {
    return isAr
      ? {
          title: 'PPDA حسب ارتفاع الضغط',
          subtitle: 'مقارنة مباشرة لنوافذ مراحل اللعب (عالٍ · متوسط · منخفض)',
        }
      : {
          title: 'PPDA by press height',
          subtitle: 'Direct comparison of Game Phase press windows (high · mid · low)',
        };
  }
  // `panelLabel` is used in this branch alone. An empty label would leave bare quotation marks, so
  // `||` puts a general name there, which `??` would not do.
  if (isIndividualKind(kind)) {
    return isAr
      ? {
          title: 'PPDA · جودة الضغط الجماعي',
          subtitle: `من أزرار الدفاع والتمرير في «${panelLabel || 'اللوحة الفردية'}» فقط`,
        }
      : {
          title: 'PPDA · Collective press quality',
          subtitle: `From defence & pass buttons on «${panelLabel || 'Individual'}» only`,
        };
  }
  // No kind is named here: one that is added later also lands on this text until it gets a branch
  // of its own.
  return isAr
    ? { title: 'PPDA · نظرة سريعة', subtitle: 'مؤشر ضغط الفريقين من كل تاج المباراة' }
    : { title: 'PPDA · Quick glance', subtitle: 'Both teams’ press index from full-match tags' };
}

/** What to tag, for a card that has nothing to show. */
export function ppdaHint(kind: DashboardPanelKind, lang: Language): string {
  const isAr = lang === 'ar';
  // The branches follow the order of `ppdaCardHeading`. A kind that is treated apart in one has to
  // be treated apart in the other, or the hint would ask for tags from another source than the
  // subtitle names.
  if (kind === 'phases') {
    return isAr
      ? 'سجّل مراحل الضغط (عالٍ / متوسط / منخفض) ثم أفعالاً دفاعية وتمريرات الخصم داخلها لظهور PPDA.'
      : 'Tag press phases (high / mid / low), then defensive actions and opponent passes inside them to unlock PPDA.';
  }
  if (isIndividualKind(kind)) {
    return isAr
      ? 'سجّل من أزرار اللوحة الفردية أفعالاً دفاعية (ضغط، تدخل، استعادة…) وتمريرات الخصم — يُحسب PPDA من أزرار هذه اللوحة فقط.'
      : 'Tag defensive actions (press, tackle, recovery…) and opponent passes with this Individual panel’s buttons — PPDA uses only those button types.';
  }
  return isAr
    ? 'يحتاج PPDA تاج مراحل الضغط + أفعال دفاع فردية + تمريرات الخصم في نفس الفترات.'
    : 'PPDA needs press-phase tags + individual defensive actions + opponent passes in those windows.';
}

/**
 * Pairs of a term and its meaning, the same seven in the same order in both languages. The type
 * demands both languages but not lists of equal length, so a term added to one has to be added to
 * the other by hand.
 */
export const PPDA_EXPLANATIONS: Record<Language, readonly Explanation[]> = {
  en: [
    ['PPDA', 'Opponent passes inside press windows ÷ defensive actions. Lower = stronger press.'],
    ['Windows', 'Press-phase tag spans (high / mid / low) until an attack or possession phase ends them.'],
    [
      'DA',
      'Individual defensive actions in the window: press, tackle, intercept, recovery, block… (panel button types when scoped).',
    ],
    ['OP', 'Opponent passes tagged inside the same press window (panel button types only when scoped).'],
    ['Recovery time', 'From press-window start to ball-recovery tag (avg / median).'],
    ['Opp half', 'Share of recoveries in the opponent half (aggressive press).'],
    ['Pitch thirds', 'Where recoveries happen: defensive / middle / attacking third for that team.'],
  ],
  ar: [
    ['PPDA', 'تمريرات الخصم داخل نوافذ الضغط ÷ الأفعال الدفاعية. الرقم الأقل = ضغط أقوى.'],
    ['نوافذ', 'فترات تاج مراحل الضغط (عالٍ / متوسط / منخفض) حتى تنتهي بمرحلة هجوم أو استحواذ.'],
    ['DA', 'أفعال دفاعية فردية داخل النافذة: ضغط، تدخل، قطع، استعادة، صد… (من أزرار اللوحة عند التقييد).'],
    ['OP', 'تمريرات الخصم المسجّلة داخل نفس نافذة الضغط (أنواع أزرار اللوحة فقط عند التقييد).'],
    ['زمن الاستعادة', 'من بداية نافذة الضغط حتى تاج استعادة الكرة (متوسط / وسيط).'],
    ['نصف الخصم', 'نسبة الاستعادات التي حدثت في نصف ملعب الخصم (ضغط هجومي فعّال).'],
    ['ثلث الملعب', 'توزيع أماكن الاستعادة: ثلث دفاعي / أوسط / هجومي من منظور الفريق.'],
  ],
};

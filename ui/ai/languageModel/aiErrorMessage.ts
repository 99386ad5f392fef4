/*
 * Turns a failed call of the analysis service into a sentence for the user, in English or Arabic.
 * The status, the code and the text of the failure are put to an ordered list of tests, and the
 * first that fits picks the notice. A failure that fits none keeps its own text.
 */
import type { Language } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';

/**
 * "satisfies" demands both languages of each notice, yet keeps the keys known by name, so a
 * misspelt one does not compile.
 */
export const AI_NOTICES = {
  offline: {
    en: 'Model recommendations need an internet connection. Your data and rules engine work locally — go online, then run again for Gemini recommendations.',
    ar: 'توصيات النموذج تحتاج إلى اتصال بالإنترنت. بياناتك ومحرك القواعد يعملان محلياً — اتصل بالشبكة ثم أعد التشغيل للحصول على توصيات Gemini.',
  },
  unreachable: {
    en: 'Could not reach the internet for model recommendations. Local rules are ready — check your network and retry.',
    ar: 'تعذّر الوصول إلى الإنترنت للحصول على توصيات النموذج. القواعد المحلية جاهزة — تحقق من الشبكة وأعد المحاولة.',
  },
  tooFast: {
    en: 'Please wait a few seconds between analyses.',
    ar: 'يرجى الانتظار بضع ثوانٍ بين التحليلات.',
  },
  quota: {
    en: 'Gemini free-tier quota was exceeded. Showing local rules recommendations — try again later.',
    ar: 'تم تجاوز حد الاستخدام المجاني لـ Gemini. تظهر توصيات القواعد المحلية — حاول لاحقاً.',
  },
  signedOut: {
    en: 'Sign in is required to call online model recommendations.',
    ar: 'يجب تسجيل الدخول لطلب توصيات النموذج عبر الإنترنت.',
  },
  byRules: {
    en: 'Written by rules on this computer.',
    ar: 'كتبته القواعد على هذا الجهاز.',
  },
  noTable: {
    en: 'The file holds no table that rules could count: only the model can read it.',
    ar: 'لا يحتوي الملف على جدول يمكن للقواعد أن تحسبه: لا يقرؤه إلا النموذج.',
  },
  notThere: {
    en: 'Online analysis service is currently unavailable.',
    ar: 'خدمة التحليل عبر الإنترنت غير متاحة حالياً.',
  },
  noAnswer: {
    en: 'The model gave no answer. These are the local rules.',
    ar: 'لم يُجب النموذج. هذه نتائج القواعد المحلية.',
  },
  empty: {
    en: 'Model returned an empty narrative',
    ar: 'لم يكتب النموذج شيئاً يمكن عرضه. هذه نتائج القواعد المحلية.',
  },
  stopped: {
    en: 'You stopped the model. These are the local rules.',
    ar: 'أوقفت النموذج. هذه نتائج القواعد المحلية.',
  },
} satisfies Record<string, InBothLanguages>;

/**
 * The order of the rules decides between overlaps: "too_fast" comes with a 429 and must be tested
 * before the quota, and 503 before the general 500 and above.
 */
interface Failure {
  /**
   * In lower case, as the patterns are.
   */
  text: string;
  /**
   * May be missing: then the text or the code alone has to fit, and the last rule counts it as 0.
   */
  status?: number;
  code?: string;
}

/** The first that fits words the failure. */
const RULES: readonly (readonly [fits: (failure: Failure) => boolean, notice: InBothLanguages])[] = [
  [({ code }) => code === 'too_fast', AI_NOTICES.tooFast],
  [({ status, text }) => status === 429 || /quota|429|rate limit/.test(text), AI_NOTICES.quota],
  [({ status, text }) => status === 401 || text.includes('unauthorized'), AI_NOTICES.signedOut],
  [({ status, text }) => status === 503 || /gemini_api_key|openai_api_key/.test(text), AI_NOTICES.byRules],
  [({ status, text }) => status === 404 || text.includes('not found'), AI_NOTICES.notThere],
  [({ status = 0 }) => status >= 500, AI_NOTICES.noAnswer],
];

/** What a failure of the analysis service means for the user. */
export function aiErrorMessage(text: string, lang: Language, status?: number, code?: string): string {
  // "Over QUOTA" without a status is found only because it is lowered here.
  const failure = { text: text.toLowerCase(), status, code };
  // The fallback is the text as it was given, not the lowered copy: a 413 with "HTTP 413" stays
  // "HTTP 413" in both languages.
  return RULES.find(([fits]) => fits(failure))?.[1][lang] ?? text;
}

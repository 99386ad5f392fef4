/*
 * Turns whatever was thrown into one short sentence in Arabic or English. The failure is first
 * read into a fixed shape and compared with a table of known failures; without a match its own
 * message is used if it is presentable, else the caller's fallback or a general text. The keys of
 * that table also belong to the codes that codedError accepts, so the compiler refuses a misspelt
 * one. Notices get their sentence the same way.
 */
import type { Language } from '../data/records';
import { isolated } from './direction';
import { showNotice } from './notice';

/**
 * One sign is enough to match: the entry's own key, a foreign code, the status or a fragment.
 * Foreign codes must be in lower case like the fragments, because the failure's code is lowered
 * before the comparison.
 */
interface KnownFailure {
  /** Codes of the backend for the same failure. */
  foreignCodes?: string[];
  /**
   * Compared only where an entry names one; a failure without a usable status counts as 0.
   */
  status?: number;
  /** Parts of the message in lower case; of a list every part must be there. */
  fragments?: (string | string[])[];
  en: string;
  ar: string;
}

// By the error's code. The first match wins, so the order counts.
const KNOWN_FAILURES = {
  invalid_credentials: {
    foreignCodes: ['invalid_grant'],
    fragments: ['invalid login credentials', 'invalid_credentials', 'invalid login'],
    en: 'Incorrect email or password.',
    ar: 'البريد أو كلمة المرور غير صحيحة.',
  },
  user_already_exists: {
    foreignCodes: ['email_exists', '23505'],
    fragments: ['user already registered', 'already registered', 'user already', 'duplicate key'],
    en: 'This email is already registered — sign in instead.',
    ar: 'هذا البريد مسجّل مسبقاً — سجّل الدخول بدلاً من إنشاء حساب جديد.',
  },
  weak_password: {
    fragments: [
      ['password', 'weak'],
      ['password', 'least'],
      ['password', 'characters'],
    ],
    en: 'Weak password: at least 8 characters with upper, lower, number and symbol.',
    ar: 'كلمة المرور ضعيفة: 8 أحرف على الأقل مع حرف كبير وصغير ورقم ورمز.',
  },
  password_required: {
    fragments: [['password', 'required']],
    en: 'Enter your password.',
    ar: 'أدخل كلمة المرور.',
  },
  invalid_email: {
    fragments: ['invalid email', 'unable to validate email'],
    en: 'Invalid email address.',
    ar: 'صيغة البريد الإلكتروني غير صحيحة.',
  },
  disposable_email: {
    fragments: ['disposable'],
    en: 'Temporary emails are not allowed. Use Gmail, Outlook, or your company email.',
    ar: 'الإيميلات المؤقتة غير مسموحة. استخدم Gmail أو Outlook أو بريد شركتك.',
  },
  email_not_confirmed: {
    fragments: ['email not confirmed'],
    en: 'Confirm your email first, or ask admin to activate it.',
    ar: 'أكد بريدك أولاً من رسالة التفعيل، أو اطلب من الأدمن تفعيل الإيميل.',
  },
  user_banned: {
    fragments: ['banned'],
    en: 'This account is suspended — contact support.',
    ar: 'تم إيقاف هذا الحساب — تواصل مع الإدارة.',
  },
  captcha_required: {
    fragments: ['captcha', 'turnstile'],
    en: 'Complete the security check and try again.',
    ar: 'أكمل التحقق الأمني ثم أعد المحاولة.',
  },
  rate_limit: {
    foreignCodes: ['over_email_send_rate_limit'],
    status: 429,
    fragments: ['rate limit', 'rate_limit', 'too many'],
    en: 'Too many attempts. Wait a moment and try again.',
    ar: 'محاولات كثيرة. انتظر قليلاً ثم أعد المحاولة.',
  },
  reset_failed: {
    fragments: ['error sending confirmation', 'smtp'],
    en: 'Could not send the email. Try later or contact support.',
    ar: 'تعذّر إرسال الرسالة. حاول لاحقاً أو تواصل مع الدعم.',
  },
  auth_failed: {
    foreignCodes: ['signup_failed', 'login_failed'],
    en: 'Could not complete. Check your details and try again.',
    ar: 'تعذّر إكمال العملية. تحقق من البيانات وحاول مرة أخرى.',
  },
  desktop_only: {
    en: 'The server no longer accepts this copy of the app. Ask your administrator for a new app folder.',
    ar: 'لم يعد الخادم يقبل هذه النسخة من التطبيق. اطلب من الأدمن مجلداً جديداً للتطبيق.',
  },
  supabase_not_configured: {
    fragments: ['not configured', 'service_role'],
    en: 'Server is not configured — contact support.',
    ar: 'إعدادات الخادم ناقصة — تواصل مع الدعم.',
  },
  network: {
    fragments: ['network', 'failed to fetch', 'fetch failed', 'signal timed out', 'aborted due to timeout'],
    en: 'Could not reach the server. Check your connection and try again.',
    ar: 'تعذّر الاتصال بالخادم. تحقق من الإنترنت وحاول مرة أخرى.',
  },
  not_allowed: {
    foreignCodes: ['42501'],
    fragments: ['permission denied', 'row-level security'],
    en: 'You don’t have permission to do this.',
    ar: 'ليست لديك صلاحية لتنفيذ هذا الإجراء.',
  },
} satisfies Record<string, KnownFailure>;

/** Errors whose own message is shown, or whose feature has the text. */
type TellingErrorCode =
  | 'config_key_unknown'
  | 'config_not_installed'
  | 'failed'
  | 'full_admin_only'
  | 'import_refused'
  | 'match_not_found'
  | 'no_json'
  | 'no_pack'
  | 'not_ready'
  | 'not_shared'
  | 'not_synced'
  | 'share_limit'
  | 'share_self'
  | 'storage_full';

/** Every code of our own errors. Errors of the system and of the backend keep theirs. */
type OwnErrorCode = keyof typeof KNOWN_FAILURES | TellingErrorCode;

/** An error that machines tell by its code and people by its message. */
export const codedError = <Code extends OwnErrorCode>(code: Code, message: string = code) =>
  Object.assign(new Error(message), { code });

const UNKNOWN_FAILURE = {
  en: 'Something went wrong. Please try again.',
  ar: 'حدث خطأ. يرجى المحاولة مرة أخرى.',
};

/**
 * The first length that is too long: 159 characters still pass.
 */
const LONGEST_MESSAGE = 160;

/**
 * A failure brought into one shape: what is missing is an empty string or 0, never undefined. The
 * raw text is the message in lower case, for comparing; the message itself keeps its capitals, for
 * showing.
 */
interface Failure {
  message: string;
  raw: string;
  code: string;
  status: number;
}

/**
 * Empty for anything but a string, so that the chain of sources in readFailure moves on to the
 * next one.
 */
const textOf = (value: unknown) => (typeof value === 'string' ? value : '');

/**
 * Accepts any thrown value, since Object() makes even null readable. The message field comes
 * before the error field, and a thrown string is its own message. The code becomes a string, so a
 * numeric 42501 is recognised like "42501".
 */
function readFailure(failure: unknown): Failure {
  const record = Object(failure) as { message?: unknown; error?: unknown; code?: unknown; status?: unknown };
  const message = textOf(record.message) || textOf(record.error) || textOf(failure);
  return {
    message,
    raw: message.toLowerCase(),
    code: String(record.code ?? '').toLowerCase(),
    status: Number(record.status) || 0,
  };
}

/** The failure's own words, for the line under a notice. */
export const errorMessage = (failure: unknown) => readFailure(failure).message;

/**
 * Wrapping and flattening a fragment makes a list of a single string, too, so one test serves both
 * forms. "Password is too weak" holds both "password" and "weak" and so matches weak_password. An
 * empty code matches no entry, as no key or foreign code is empty.
 */
const matches = ({ code, status, raw }: Failure, [ownCode, known]: [string, KnownFailure]) =>
  ownCode === code ||
  known.foreignCodes?.includes(code) ||
  (known.status !== undefined && known.status === status) ||
  known.fragments?.some((fragment) => [fragment].flat().every((part) => raw.includes(part)));

/**
 * Keeps technical output from the user: a brace hints at JSON, and "exception" or "stack" at a
 * program's trace. Those two words are sought in the lowered text, so capitals make no difference.
 */
const readsLikeASentence = ({ message, raw }: Failure) =>
  message !== '' &&
  message.length < LONGEST_MESSAGE &&
  !message.includes('{') &&
  !raw.includes('exception') &&
  !raw.includes('stack');

/** One short sentence for the user. Without a language it is Arabic. */
export function friendlyErrorMessage(error: unknown, fallback?: string, language: Language | boolean = 'ar') {
  // The whole error goes to the console, because the sentence returned may drop its details.
  console.error('[App Error]', error);
  // Callers may pass a language or a boolean: true is Arabic, false is English.
  const lang = language === 'ar' || language === true ? 'ar' : 'en';
  const failure = readFailure(error);
  // The entries come in the order in which the table is written, and the search stops at the first
  // match. Moving an entry can therefore change the text for a failure that fits two of them.
  const known = Object.entries(KNOWN_FAILURES).find((entry) => matches(failure, entry));
  if (known) return known[1][lang];
  // The failure's own message is shown in whatever language it came. An empty fallback counts as
  // none.
  return readsLikeASentence(failure) ? failure.message : fallback || UNKNOWN_FAILURE[lang];
}

interface ErrorToastOptions {
  fallback?: string;
  /** Arabic unless false. */
  ar?: boolean;
  description?: string;
}

/**
 * Shows the failure as a notice and returns the sentence shown, for callers that need it as well.
 */
export function showErrorToast(error: unknown, { fallback, ar = true, description }: ErrorToastOptions = {}) {
  const message = friendlyErrorMessage(error, fallback, ar);
  // The sentence is already in the chosen language, so both sides of the notice get the same one.
  // It is isolated on the Arabic side because it may be a Latin message.
  showNotice({ kind: 'error', en: message, ar: isolated(message), quote: description });
  return message;
}

/*
 * Builds the English and Arabic notices that a live session shows from its start to the saving of
 * its recording. Fixed messages are constants; those that depend on an error, a failure or a save
 * result are functions that return a fresh notice and keep no state. Notices about the running
 * session share the id SESSION_NOTICE, so a later one replaces an earlier one. Results of saving a
 * file, and hints about too little recording or about storage, carry no id.
 */
import type { SaveResult } from '../../core/files/saveToDevice';
import { errorMessage } from '../../core/texts/errors';
import type { Notice } from '../../core/texts/notice';
import { formatClock } from '../../model/format';
import { cameraAdvice } from './cameraAdvice';
import type { RecordingFailure } from './liveTagEngine';
import { cameraErrorCode } from './openCamera';

/** What concerns the session as a whole: that it goes on takes the place of why it did not. */
export const SESSION_NOTICE = 'live-tag-stop';

/** Time to read what can be done. */
const ADVICE_MS = 15_000;

export const CAMERA_READY: Notice = {
  kind: 'success',
  en: 'Live Tag · camera ready',
  ar: 'تاج مباشر · الكاميرا جاهزة',
  id: SESSION_NOTICE,
  detail: {
    en: 'Tag from Tag panel — open Analysis for clips without stopping. Use Live/Review to scrub a missed moment.',
    ar: 'سجّل من Tag — Analysis للمقاطع دون إيقاف البث. استخدم Live/Review لمراجعة لحظة فاتت.',
  },
};

export const otherCameraOpened = (name: string | undefined): Notice => ({
  kind: 'warning',
  en: 'Another camera was opened',
  ar: 'فُتحت كاميرا أخرى',
  quote: name,
  id: SESSION_NOTICE,
});

/**
 * The advice depends on the code that cameraErrorCode finds: a DOMException gives its name, such
 * as NotAllowedError, and a message like "getUserMedia timed out after 8000ms" gives TimeoutError.
 * Any other failure gives plain Error.
 */
export const cameraRefused = (error: unknown): Notice => ({
  kind: 'error',
  en: 'Camera access denied',
  ar: 'تعذّر فتح الكاميرا',
  detail: cameraAdvice(cameraErrorCode(error)),
  id: SESSION_NOTICE,
  durationMs: ADVICE_MS,
});

export const CAMERA_SWITCHED: Notice = {
  kind: 'success',
  en: 'Camera switched',
  ar: 'تم تبديل الكاميرا',
  id: SESSION_NOTICE,
};

/**
 * Looks up its advice as cameraRefused does, but sets no durationMs, so how long it stays is left
 * to whoever shows it.
 */
export const notSwitched = (error: unknown): Notice => ({
  kind: 'error',
  en: 'Could not switch camera',
  ar: 'تعذّر تبديل الكاميرا',
  detail: cameraAdvice(cameraErrorCode(error)),
  id: SESSION_NOTICE,
});

/**
 * Reports that the recording ended while tagging goes on, hence an error that still shares the
 * session's id. The failure's own message is only quoted beneath the translated text.
 */
export function failureNotice({ reason, seconds, message }: RecordingFailure): Notice {
  const time = formatClock(seconds);
  // Needs an entry for each reason of RecordingFailure: the destructuring below throws on a
  // missing one.
  const causes = {
    camera: { en: 'The camera was unplugged.', ar: 'فُصلت الكاميرا.' },
    disk: { en: 'There is no room on the disk.', ar: 'لا مساحة على القرص.' },
    recorder: { en: 'The camera cannot be recorded.', ar: 'تعذّر تسجيل الكاميرا.' },
  };
  // For the reason "disk" the English text becomes "There is no room on the disk. Recording ended
  // at", then the formatted time and "; tags go on."
  const { en, ar } = causes[reason];
  return {
    kind: 'error',
    en: `${en} Recording ended at ${time}; tags go on.`,
    ar: `${ar} توقف التسجيل عند ${time}، والتاج مستمر.`,
    quote: message,
    durationMs: 15_000,
    id: SESSION_NOTICE,
  };
}

/**
 * Has the session's id, so notStopped takes its place when stopping fails.
 */
export const SAVING: Notice = {
  kind: 'loading',
  en: 'Saving Live Tag…',
  ar: 'جارٍ حفظ التاج المباشر…',
  id: SESSION_NOTICE,
};

/**
 * Quotes the error itself instead of camera advice, since stopping can fail for reasons that have
 * nothing to do with opening a camera.
 */
export const notStopped = (error: unknown): Notice => ({
  kind: 'error',
  en: 'Failed to stop Live Tag',
  ar: 'فشل إيقاف التاج المباشر',
  quote: errorMessage(error),
  id: SESSION_NOTICE,
});

export const WITHOUT_FILE: Notice = {
  kind: 'success',
  en: 'Tags saved',
  ar: 'التاجات محفوظة',
  detail: {
    en: 'No recording file produced — tags still saved',
    ar: 'لم يُنتَج ملف تسجيل — التاجات ما زالت للحفظ المحلي',
  },
};

/**
 * The save result picks the message, and isBound changes only what is said about the tags. A
 * cancelled save reads the same either way, so it is handled first.
 */
export function stopNotice(result: SaveResult, isBound: boolean): Notice {
  if (result === 'cancelled') {
    return { kind: 'info', en: 'Device save cancelled', ar: 'أُلغي حفظ الملف على الجهاز' };
  }
  if (result === 'saved') {
    return isBound
      ? {
          kind: 'success',
          en: 'Recording saved to your device + tags ready',
          ar: 'حُفظ التسجيل على جهازك + التاجات للتحليل',
        }
      : {
          kind: 'success',
          en: 'Recording saved to your device · tags saved',
          ar: 'حُفظ التسجيل على جهازك · التاجات محفوظة',
        };
  }
  // Only "downloaded" is left here. A further SaveResult would also end up in this branch without
  // a type error.
  return isBound
    ? {
        kind: 'success',
        en: 'Recording downloaded · tags ready for Analysis',
        ar: 'تم تنزيل التسجيل · التاجات جاهزة للتحليل',
      }
    : { kind: 'success', en: 'Recording downloaded · tags saved', ar: 'تم تنزيل التسجيل · التاجات محفوظة' };
}

/**
 * Typed as a full Record, so a new SaveResult does not compile until it has a text here.
 */
export const COPY_NOTICES: Record<SaveResult, Notice> = {
  cancelled: { kind: 'info', en: 'Save cancelled', ar: 'أُلغي الحفظ' },
  saved: {
    kind: 'success',
    en: 'Recording saved to your device (session continues)',
    ar: 'حُفظ التسجيل على جهازك (الجلسة مستمرة)',
  },
  downloaded: {
    kind: 'success',
    en: 'Recording downloaded (session continues)',
    ar: 'تم تنزيل التسجيل (الجلسة مستمرة)',
  },
};

export const copyNotSaved = (error: unknown): Notice => ({
  kind: 'error',
  en: 'Could not save recording',
  ar: 'فشل حفظ التسجيل',
  quote: errorMessage(error),
});

export const TOO_EARLY_TO_SAVE: Notice = {
  kind: 'info',
  en: 'Not enough recording yet',
  ar: 'لا يوجد تسجيل كافٍ بعد',
};

export const TOO_EARLY_TO_REVIEW: Notice = {
  kind: 'info',
  en: 'Not enough recording to review yet',
  ar: 'لا يوجد تسجيل كافٍ للمراجعة بعد',
};

export const WAITING_FOR_REVIEW: Notice = {
  kind: 'info',
  en: 'Broadcast continues — waiting for enough recording to review',
  ar: 'البث مستمر — بانتظار تسجيل كافٍ للمراجعة',
};

export const UNSAFE_STORAGE: Notice = {
  kind: 'warning',
  en: 'The browser may delete the recording when the disk gets full. Save it to your device at the end.',
  ar: 'قد يحذف المتصفح التسجيل إذا امتلأ القرص. احفظه على جهازك في النهاية.',
  durationMs: 15_000,
};

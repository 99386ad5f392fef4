import type { SaveResult } from '../../core/files/saveToDevice';
import type { Notice } from '../../core/texts/notice';
import { formatClock } from '../../model/format';
import type { RecordingFailure } from './liveTagEngine';

/** What concerns the session as a whole: that it goes on takes the place of why it did not. */
export const SESSION_NOTICE = 'live-tag-stop';

export function failureNotice({ reason, seconds, message }: RecordingFailure): Notice {
  const time = formatClock(seconds);
  const causes = {
    camera: { en: 'The camera was unplugged.', ar: 'فُصلت الكاميرا.' },
    disk: { en: 'There is no room on the disk.', ar: 'لا مساحة على القرص.' },
    recorder: { en: 'The camera cannot be recorded.', ar: 'تعذّر تسجيل الكاميرا.' },
  };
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

export const WITHOUT_FILE: Notice = {
  kind: 'success',
  en: 'Tags saved',
  ar: 'التاجات محفوظة',
  detail: {
    en: 'No recording file produced — tags still saved',
    ar: 'لم يُنتَج ملف تسجيل — التاجات ما زالت للحفظ المحلي',
  },
};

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
  return isBound
    ? {
        kind: 'success',
        en: 'Recording downloaded · tags ready for Analysis',
        ar: 'تم تنزيل التسجيل · التاجات جاهزة للتحليل',
      }
    : { kind: 'success', en: 'Recording downloaded · tags saved', ar: 'تم تنزيل التسجيل · التاجات محفوظة' };
}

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

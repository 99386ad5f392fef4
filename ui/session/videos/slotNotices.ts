/*
 * Builds the notices, each with English and Arabic text, that report the outcome of work on a
 * match's videos. Notices that never vary are constants; the rest are functions of a label, a file
 * name, a count or a caught error. A stored label enters the English text as it is, while the
 * Arabic text passes it through shownVideoLabel and isolated, so "Video 2" reads "فيديو 2" there.
 * File names and error messages travel in quote, outside the translated sentences.
 */
import { isolated } from '../../core/texts/direction';
import { errorMessage } from '../../core/texts/errors';
import type { Notice } from '../../core/texts/notice';
import { type MatchVideo, MOST_VIDEOS } from './matchVideos';
import { shownVideoLabel } from './videoLabels';

/* What the user is told of the videos of a match. */

export const switchedTo = ({ label, fileName }: MatchVideo): Notice => ({
  kind: 'info',
  en: `Switched to “${label}”`,
  ar: `تم التبديل إلى «${isolated(shownVideoLabel(label, 'ar'))}»`,
  quote: fileName,
});

export const linkedToLiveTag = (fileName: string): Notice => ({
  kind: 'success',
  en: 'Video linked to Live Tag events',
  ar: 'تم ربط الفيديو بأحداث التاج المباشر',
  quote: fileName,
});

export const playsNewFile = (label: string, fileName: string): Notice => ({
  kind: 'success',
  en: `“${label}” plays the new file`,
  ar: `«${isolated(shownVideoLabel(label, 'ar'))}» يشغّل الملف الجديد`,
  quote: fileName,
});

export const SECOND_NEEDS_ACCOUNT: Notice = {
  kind: 'error',
  en: 'Cannot register video',
  ar: 'تعذّرت إضافة الفيديو',
  detail: {
    en: 'Sign in to add a second video, or re-upload the original match file for rebinding.',
    ar: 'سجّل الدخول لإضافة فيديو ثانٍ، أو ارفع ملف المباراة الأصلي لإعادة ربطه.',
  },
};

export const newVideoAdded = (label: string): Notice => ({
  kind: 'success',
  en: 'New video added',
  ar: 'تمت إضافة فيديو جديد',
  detail: {
    en: `${label} · tags for this video are separate`,
    ar: `${isolated(shownVideoLabel(label, 'ar'))} · تاجات هذا الفيديو منفصلة`,
  },
});

/**
 * The error is unknown because a catch can receive any thrown value; errorMessage turns it into
 * the text to quote.
 */
export const notRegistered = (error: unknown): Notice => ({
  kind: 'error',
  en: 'Failed to register video',
  ar: 'تعذّرت إضافة الفيديو',
  quote: errorMessage(error),
});

export const ADDING_NEEDS_ACCOUNT: Notice = {
  kind: 'error',
  en: 'Cannot add video',
  ar: 'تعذّرت إضافة الفيديو',
  detail: { en: 'Please sign in to save videos.', ar: 'سجّل الدخول لحفظ الفيديوهات.' },
};

/**
 * The detail is nothing but the label, yet it needs both languages, since labels given by the
 * application are stored in English.
 */
export const videoRelinked = (label: string): Notice => ({
  kind: 'success',
  en: 'Video re-linked',
  ar: 'تمت إعادة ربط الفيديو',
  detail: { en: label, ar: isolated(shownVideoLabel(label, 'ar')) },
});

/**
 * The 2, and the dual form in Arabic, are written out here rather than taken from MOST_VIDEOS, so
 * a change of that limit has to be repeated in these texts.
 */
export const TOO_MANY_VIDEOS: Notice = {
  kind: 'error',
  en: 'Maximum 2 videos per match',
  ar: 'الحد الأقصى فيديوهان لكل مباراة',
  detail: {
    en: 'Delete a video first, or re-link an existing slot.',
    ar: 'احذف أحد الفيديوهين أولاً، أو أعد ربط فيديو موجود.',
  },
};

/**
 * Label and count are isolated together here, where newVideoAdded isolates the label alone. The
 * count is the caller's and is not compared with MOST_VIDEOS.
 */
export const videoAdded = (label: string, count: number): Notice => ({
  kind: 'success',
  en: 'Video added',
  ar: 'تمت إضافة الفيديو',
  detail: {
    en: `${label} (${count}/${MOST_VIDEOS})`,
    ar: isolated(`${shownVideoLabel(label, 'ar')} (${count}/${MOST_VIDEOS})`),
  },
});

/**
 * The Arabic title is the same as in notRegistered; only the English one tells the two failures
 * apart.
 */
export const notAdded = (error: unknown): Notice => ({
  kind: 'error',
  en: 'Failed to add video',
  ar: 'تعذّرت إضافة الفيديو',
  quote: errorMessage(error),
});

export const notRenamed = (error: unknown): Notice => ({
  kind: 'error',
  en: 'Failed to rename video',
  ar: 'تعذّرت إعادة تسمية الفيديو',
  quote: errorMessage(error),
});

export const STILL_RECORDING: Notice = {
  kind: 'error',
  en: 'The camera is still recording this video',
  ar: 'ما زالت الكاميرا تسجّل هذا الفيديو',
  detail: { en: 'Stop Live Tag first.', ar: 'أوقف التاج المباشر أولاً.' },
};

export const notDeleted = (error: unknown): Notice => ({
  kind: 'error',
  en: 'Failed to delete video',
  ar: 'تعذّر حذف الفيديو',
  quote: errorMessage(error),
});

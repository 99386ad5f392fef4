/*
 * Builds the bilingual notices that the press code tells the user, as plain data; showing them is
 * left to the callers. Fixed texts are constants, while texts that name a button, a count or a
 * duration are functions of those values. Labels go in untranslated and are put into English and
 * Arabic here, so a caller hands over the label as the board has it. The notices about a marked
 * recording, a pending event and a stored event share one headline and differ in their detail.
 */
import { isolated } from '../../core/texts/direction';
import type { Notice } from '../../core/texts/notice';
import { translateLabel } from '../../model/uiLabels';

/*
 * What a press tells the user. Labels are shown as on their buttons.
 */

const en = (label: string) => translateLabel(label, 'en');
/** Isolated: among Arabic words a "6-0" would otherwise turn into "0-6". */
const ar = (label: string) => isolated(translateLabel(label, 'ar'));
/**
 * An empty list gives an empty text, which would leave a headline that ends at its colon;
 * interruptGroup and leaveVideo return before they get that far.
 */
const english = (labels: readonly string[]) => labels.map(en).join(', ');
/**
 * Each label is isolated before the joining, so the Arabic commas stay outside and the labels keep
 * the order of the list.
 */
const arabic = (labels: readonly string[]) => labels.map(ar).join('، ');

/**
 * Both pairs are English first, Arabic second. The result has a `detail` key even when no detail
 * is given, then with the value undefined, and it sets no duration.
 */
const notice = (
  kind: Notice['kind'],
  [enText, arText]: [en: string, ar: string],
  detail?: [en: string, ar: string],
): Notice => ({ kind, en: enText, ar: arText, detail: detail && { en: detail[0], ar: detail[1] } });

/**
 * Milliseconds, so 4 seconds. It applies to the two notices about a missing half, which are
 * written out as objects because `notice` takes no duration.
 */
const HALF_NOTICE_MS = 4000;

export const halfMissing: Notice = {
  kind: 'error',
  en: 'Press Start and choose the half before tagging',
  ar: 'اضغط Start واختر الشوط (1st/2nd/Extra) قبل التاج',
  durationMs: HALF_NOTICE_MS,
};

export const periodMissing: Notice = {
  kind: 'error',
  en: 'Select 1st Half, 2nd Half, or Extra Time before tagging',
  ar: 'اختر الشوط الأول أو الثاني أو الشوط الإضافي قبل تشغيل أي تاج',
  durationMs: HALF_NOTICE_MS,
};

export const stopRecordingFirst = notice('info', [
  'Stop the active recording first',
  'أوقف التسجيل النشط أولاً',
]);

/**
 * `minute` is printed as it comes. startRecording passes whole minutes of the playhead, rounded
 * down: a press at 125 s reads "Started at 2'".
 */
export const recordingStarted = (label: string, minute: number) =>
  notice(
    'info',
    [`● ${en(label)} recording...`, `● جارٍ تسجيل ${ar(label)}...`],
    [`Started at ${minute}'`, `بدأ عند الدقيقة ${minute}`],
  );

export const recordingStored = (label: string, seconds: number) =>
  notice(
    'success',
    [`✓ ${en(label)} stopped`, `✓ انتهى تسجيل ${ar(label)}`],
    [`${seconds}s recorded`, `تم تسجيل ${seconds}ث`],
  );

/**
 * Same headline as recordingStored, but the detail asks for the place. finishRecording hands both
 * to storeClip.
 */
export const recordingAsksPlace = (label: string, seconds: number) =>
  notice(
    'success',
    [`✓ ${en(label)} stopped`, `✓ انتهى تسجيل ${ar(label)}`],
    [`${seconds}s — mark the place on the pitch`, `${seconds}ث — حدد الموقع على الملعب`],
  );

/**
 * phaseQuestion returns this function uncalled, and finishRecording calls it with label and
 * seconds. It must therefore keep the same parameters as recordingAsksSubTag.
 */
export const recordingAsksOutcome = (label: string, seconds: number) =>
  notice(
    'success',
    [`✓ ${en(label)} — pick Outcome`, `✓ ${ar(label)} — اختر Outcome`],
    [`${seconds}s`, `${seconds}ث`],
  );

export const recordingAsksSubTag = (label: string, seconds: number) =>
  notice(
    'success',
    [`✓ ${en(label)} — pick a sub-tag`, `✓ ${ar(label)} — اختر التاج الفرعي`],
    [`${seconds}s`, `${seconds}ث`],
  );

/**
 * The Arabic puts the number behind a colon, so the noun needs no form that agrees with it.
 */
export const linkedStopped = (count: number) =>
  notice('info', [`⚡ Stopped ${count} linked button(s)`, `⚡ تم إيقاف الأزرار المرتبطة: ${count}`]);

/**
 * One notice for all that a press has interrupted: "Press" and "Attack" give "Interrupted: Press,
 * Attack".
 */
export const recordingsInterrupted = (labels: readonly string[]) =>
  notice('info', [`Interrupted: ${english(labels)}`, `تمت مقاطعة: ${arabic(labels)}`]);

export const videoLeft = (labels: readonly string[]) =>
  notice(
    'info',
    [`Recording ended: ${english(labels)}`, `انتهى التسجيل: ${arabic(labels)}`],
    ['Its video was changed', 'تغيّر الفيديو'],
  );

export const clipStored = (label: string, seconds: number) =>
  notice(
    'success',
    [`✓ ${en(label)}`, `✓ ${ar(label)}`],
    [`Clip ${seconds}s recorded`, `تم تسجيل مقطع ${seconds}ث`],
  );

export const clipAsksPlace = (label: string, seconds: number) =>
  notice(
    'success',
    [`✓ ${en(label)}`, `✓ ${ar(label)}`],
    [`Clip ${seconds}s — mark the place on the pitch`, `مقطع ${seconds}ث — حدد الموقع على الملعب`],
  );

export const placeStored = (label: string) =>
  notice(
    'success',
    [`✓ ${en(label)}`, `✓ ${ar(label)}`],
    ['Logged with pitch location', 'تم التسجيل مع الموقع على الملعب'],
  );

export const chooseDetails = (label: string) =>
  notice('info', [
    `${en(label)} — choose the details, then Confirm`,
    `${ar(label)} — اختر التفاصيل ثم Confirm`,
  ]);

export const tagConfirmed = (label: string) =>
  notice('success', [`✓ ${en(label)}`, `✓ ${ar(label)}`], ['Tag confirmed', 'تم تأكيد التاج']);

export const tagCancelled = (label: string) =>
  notice(
    'info',
    [`${en(label)} cancelled`, `تم إلغاء ${ar(label)}`],
    ['Event was not saved', 'لم يُسجَّل الحدث'],
  );

export const startMainTagFirst = notice('info', [
  'Start the related Main Tag first, then select its label',
  'شغّل حدث التاج الرئيسي المرتبط أولاً ثم اختر التصنيف',
]);

export const recordingUnmarked = (label: string) =>
  notice('success', [`${en(label)} removed`, `تم إلغاء ${ar(label)}`]);

export const recordingMarked = (category: string, label: string) =>
  notice('success', [`🏷 ${en(category)}: ${en(label)}`, `🏷 ${ar(category)}: ${ar(label)}`]);

/**
 * `detail` has to stand after the spread: recordingMarked brings a `detail` key that is undefined,
 * and spread last it would wipe out this one.
 */
export const pendingMarked = (category: string, label: string) => ({
  ...recordingMarked(category, label),
  detail: { en: 'Added to pending event', ar: 'أُضيف إلى الحدث المعلّق' },
});

export const eventMarked = (category: string, label: string, type: string) => ({
  ...recordingMarked(category, label),
  detail: { en: `Added to ${type}`, ar: `أُضيف إلى ${ar(type)}` },
});

/**
 * Three texts in a row that the compiler can't tell apart: the category and its value make the
 * headline, the event type goes into the detail.
 */
export const lastEventMarked = (category: string, value: string, type: string) =>
  notice(
    'success',
    [`✓ ${en(category)}: ${en(value)}`, `✓ ${ar(category)}: ${ar(value)}`],
    [`Added to last ${type} event`, `أُضيف إلى آخر حدث ${ar(type)}`],
  );

export const tagBeforeLabel = notice('info', [
  'Tag an event first, then press the label',
  'سجّل حدثاً أولاً ثم اضغط زر التصنيف',
]);

export const tagBeforeChip = notice('info', [
  'Tag the main event first, then choose its categories',
  'سجّل حدث التاج الرئيسي أولاً ثم اختر الفئات',
]);

export const tagBeforeSubTag = notice('info', [
  'Tag an event of the main tag first, then add the Sub Tag',
  'سجّل حدثاً للتاج الرئيسي أولاً ثم أضف الـ Sub Tag',
]);

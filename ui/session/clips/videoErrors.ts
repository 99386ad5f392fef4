import { pickNow } from '../../core/texts/lang';

/** Users read these texts; the cause is for the log. */
export const cannotRead = (cause?: unknown) =>
  new Error(pickNow('The video cannot be read', 'تعذّرت قراءة الفيديو'), { cause });

export const cannotConvert = (cause: unknown) =>
  new Error(pickNow('The video cannot be converted', 'تعذّر تحويل الفيديو'), { cause });

/** The ways to export the clip of an event, as its menu offers them. */
export const CLIP_CHOICES = [
  {
    withDrawings: false,
    includeAudio: true,
    label: { en: 'Export without drawings · with audio', ar: 'تصدير بدون رسوم · مع صوت' },
    done: { en: 'Exported without drawings (with audio)', ar: 'تم التصدير بدون رسوم (مع صوت)' },
  },
  {
    withDrawings: false,
    includeAudio: false,
    label: { en: 'Export without drawings · silent', ar: 'تصدير بدون رسوم · صامت' },
    done: { en: 'Exported without drawings (silent)', ar: 'تم التصدير بدون رسوم (صامت)' },
  },
  {
    withDrawings: true,
    includeAudio: true,
    label: { en: 'Export with drawings · with audio', ar: 'تصدير مع الرسوم · مع صوت' },
    done: { en: 'Exported with drawings (with audio)', ar: 'تم التصدير مع الرسوم (مع صوت)' },
  },
  {
    withDrawings: true,
    includeAudio: false,
    label: { en: 'Export with drawings · silent', ar: 'تصدير مع الرسوم · صامت' },
    done: { en: 'Exported with drawings (silent)', ar: 'تم التصدير مع الرسوم (صامت)' },
  },
];

/**
 * Leaves out label because the quick choice has no line in the menu; the entries of CLIP_CHOICES
 * still fit the type. Compare with QUICK_CHOICE by identity, as useExportEventClips does: the
 * first menu entry has the same two flags but is another object, and that difference decides
 * whether the notice can mention drawings that were left out.
 */
export type ClipChoice = Omit<(typeof CLIP_CHOICES)[number], 'label'>;

/** What the button of a row does. */
export const QUICK_CHOICE: ClipChoice = {
  withDrawings: false,
  includeAudio: true,
  done: { en: 'Clip exported', ar: 'تم تصدير المقطع' },
};

import type { Notice } from '../../core/texts/notice';
import { toolName } from '../../drawing/toolNames';

export type DrawingNotice = Notice;

const info = (en: string, ar: string): Notice => ({ kind: 'info', en, ar });
const done = (en: string, ar: string): Notice => ({ kind: 'success', en, ar });

export const NOTICES = {
  highlight: {
    ...done('Click at the shoes — highlight on pitch', 'انقر أسفل القدم — تمييز على الأرضية'),
    durationMs: 1400,
  },
  highlightAtFeet: {
    ...done('Highlight under player feet', 'تمييز أسفل قدم اللاعب'),
    durationMs: 1400,
  },
  fewCorners: info(
    'Need ≥3 points — Enter / double-click',
    'تحتاج 3 نقاط على الأقل — ثم Enter أو نقرة مزدوجة',
  ),
  fewPlayers: info(
    'Click ≥2 players — then Enter / double-click',
    'انقر لاعبين على الأقل — ثم Enter أو نقرة مزدوجة',
  ),
  chainDone: {
    area: done('Measure', 'قياس مساحة'),
    'formation-area': done('Area', 'منطقة'),
    'connect-nodes': done('Player Formation on the pitch', 'تشكيل لاعبين على أرضية الملعب'),
  } as Record<string, Notice>,
  saved: done('Element settings saved', 'تم حفظ إعدادات العنصر'),
  cancelled: info('Changes discarded', 'تم إلغاء التعديلات'),
  copied: done('Element copied', 'تم نسخ العنصر'),
  copiedAll: done('Elements copied', 'تم نسخ العناصر'),
} satisfies Record<string, Notice | Record<string, Notice>>;

export const notDragged = (tool: string) =>
  info(
    `${toolName(tool, 'en')} — drag to draw, don't just click`,
    `${toolName(tool, 'ar')} — اسحب للرسم، لا تكتفِ بالنقر`,
  );

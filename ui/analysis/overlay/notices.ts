/*
 * Holds the short messages of the drawing tools, in English and Arabic side by side, so that
 * whoever shows one can choose the language. Fixed messages stand in NOTICES; the functions below
 * it choose among them by tool, or build one around the name of a tool or template. Nothing is
 * shown from here: callers pass the result on, as the style menu does with NOTICES.saved.
 */
import { isolated } from '../../core/texts/direction';
import type { Notice } from '../../core/texts/notice';
import type { TacticalTemplate } from '../../drawing/tactical/templates';
import { tacticalForm } from '../../drawing/tacticalKinds';
import { toolName } from '../../drawing/toolNames';

export type DrawingNotice = Notice;

/**
 * For hints on what to do next and for neutral news, such as discarded changes. Errors have no
 * helper and are written out with their kind.
 */
const info = (en: string, ar: string): Notice => ({ kind: 'info', en, ar });
const done = (en: string, ar: string): Notice => ({ kind: 'success', en, ar });

/**
 * Checked with satisfies, so a misspelt key is a type error where it is used. An entry that needs
 * its own duration spreads the helper's result and adds durationMs. chainDone is keyed by tool and
 * widened to plain strings: a tool without an entry compiles, but gives undefined at run time.
 */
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
  notFromPlayer: {
    ...info(
      'Start the passing lane on a player and drag to another',
      'ابدأ خط التمرير من لاعب واسحب إلى لاعب آخر',
    ),
    durationMs: 1800,
  },
  fewTacticalPlayers: info(
    'Click at least 2 players, then Enter / double-click',
    'انقر لاعبين اثنين على الأقل، ثم Enter أو نقرة مزدوجة',
  ),
  fewTacticalCorners: info(
    'Need at least 3 points, then Enter / double-click',
    'تحتاج 3 نقاط على الأقل، ثم Enter أو نقرة مزدوجة',
  ),
  notDraggedFromPlayer: info(
    'Drag from the player to draw — not just a click',
    'اسحب من اللاعب لرسم الخط — لا تكتفِ بالنقر',
  ),
  noTacticalElements: info(
    'No tactical elements to save as a template',
    'لا توجد عناصر تكتيكية لحفظها كقالب',
  ),
  templateNotSaved: {
    kind: 'error',
    en: 'Could not save template: storage full',
    ar: 'تعذّر حفظ القالب: مساحة التخزين ممتلئة',
  },
  fewPlayers: info(
    'Click ≥2 players — then Enter / double-click',
    'انقر لاعبين اثنين على الأقل — ثم Enter أو نقرة مزدوجة',
  ),
  chainDone: {
    area: done('Measure', 'قياس مساحة'),
    'formation-area': done('Area', 'منطقة'),
    'connect-nodes': done('Player Formation on the pitch', 'تشكيل لاعبين على أرضية الملعب'),
  } as Record<string, Notice>,
  addPlayer: info(
    "Click the player's feet to add him to the link (Esc to cancel)",
    'انقر عند قدمي اللاعب لإضافته إلى الربط (Esc للإلغاء)',
  ),
  playerAdded: info(
    'Player added — right-click the link, then "Continue tracking from here", so he moves with the others',
    'تمت إضافة اللاعب — انقر الربط بالزر الأيمن، ثم «متابعة التتبع من هنا»، ليتحرك مع الآخرين',
  ),
  playerAddedAtStart: info(
    'Player added — right-click the link and track again, so he moves with the others',
    'تمت إضافة اللاعب — انقر الربط بالزر الأيمن وأعد التتبع، ليتحرك مع الآخرين',
  ),
  calibrate: info(
    'Click the 4 corners in order around the rectangle — the first edge is the width (Esc to cancel)',
    'انقر الزوايا الأربع بالترتيب حول المستطيل — الضلع الأول هو العرض (Esc للإلغاء)',
  ),
  calibrated: done(
    'Pitch calibrated — distances are now in real meters',
    'تمت معايرة الملعب — المسافات الآن بالأمتار الحقيقية',
  ),
  wrongCorners: {
    kind: 'error',
    en: 'Invalid corners — click them in order around the rectangle',
    ar: 'زوايا غير صالحة — انقرها بالترتيب حول المستطيل',
  },
  saved: done('Element settings saved', 'تم حفظ إعدادات العنصر'),
  cancelled: info('Changes discarded', 'تم إلغاء التعديلات'),
  copied: done('Element copied', 'تم نسخ العنصر'),
  copiedAll: done('Elements copied', 'تم نسخ العناصر'),
} satisfies Record<string, Notice | Record<string, Notice>>;

/**
 * Tools of the "line" form start at a player, so they share one hint that says so. The others get
 * a sentence that begins with their own name, looked up once for each language.
 */
export const notDragged = (tool: string): Notice =>
  tacticalForm(tool) === 'line'
    ? NOTICES.notDraggedFromPlayer
    : info(
        `${toolName(tool, 'en')} — drag to draw, don't just click`,
        `${toolName(tool, 'ar')} — اسحب للرسم، لا تكتفِ بالنقر`,
      );

/** What a chain needs to be finished. */
export function fewPoints(tool: string): Notice {
  // The tactical form is asked first, and the tool's own name matters only after that.
  const form = tacticalForm(tool);
  if (form === 'chain') return NOTICES.fewTacticalPlayers;
  if (form === 'area') return NOTICES.fewTacticalCorners;
  // What is left is told by name: "connect-nodes" asks for 2 players, and any other tool, whatever
  // its form, falls through to the hint about 3 points.
  return tool === 'connect-nodes' ? NOTICES.fewPlayers : NOTICES.fewCorners;
}

/**
 * The Arabic sentence falls back to the plain name when the template has no Arabic one. In both
 * cases the name passes through isolated there, and in the English sentence it does not.
 */
export const templatePlaced = ({ name, nameAr }: TacticalTemplate) =>
  done(`Template placed: ${name}`, `تم وضع القالب: ${isolated(nameAr ?? name)}`);

/**
 * Uses the same name in both languages, without looking at nameAr.
 */
export const templateSaved = ({ name }: TacticalTemplate) =>
  done(`Template saved: ${name}`, `تم حفظ القالب: ${isolated(name)}`);

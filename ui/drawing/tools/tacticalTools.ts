export interface TacticalToolDef {
  id: string;
  glyph: string;
  en: string;
  ar: string;
  hintEn: string;
  hintAr: string;
}

/** The tools of the tactics layer, in the order of their palette. */
export const TACTICAL_TOOL_DEFS: readonly TacticalToolDef[] = [
  {
    id: 'tac-player',
    glyph: '◉',
    en: 'Player',
    ar: 'لاعب',
    hintEn: 'Click under the player’s feet, then pick him from the roster',
    hintAr: 'انقر أسفل قدم اللاعب ثم اختره من التشكيلة',
  },
  {
    id: 'tac-ball',
    glyph: '⚽',
    en: 'Ball',
    ar: 'الكرة',
    hintEn: 'Click to place the ball',
    hintAr: 'انقر لوضع الكرة',
  },
  {
    id: 'tac-move',
    glyph: '⇢',
    en: 'Movement',
    ar: 'حركة',
    hintEn: 'Drag from a player — moves with him. Solid when he has the ball',
    hintAr: 'اسحب من لاعب — يتحرك معه. متصل إذا كانت الكرة معه',
  },
  {
    id: 'tac-direction',
    glyph: '➜',
    en: 'Direction',
    ar: 'اتجاه',
    hintEn: 'Short drag from a player to show body / play direction',
    hintAr: 'سحب قصير من لاعب لإظهار اتجاه الجسم أو اللعب',
  },
  {
    id: 'tac-pass',
    glyph: '⋯',
    en: 'Passing lane',
    ar: 'خط تمرير',
    hintEn: 'Drag from one player to another — shows the distance',
    hintAr: 'اسحب من لاعب إلى لاعب آخر — تظهر المسافة',
  },
  {
    id: 'tac-press',
    glyph: '⫘',
    en: 'Pressing line',
    ar: 'خط ضغط',
    hintEn: 'Click players in order, then Enter / double-click. Red = gap',
    hintAr: 'انقر اللاعبين بالترتيب ثم Enter أو نقرة مزدوجة. الأحمر = ثغرة',
  },
  {
    id: 'tac-defline',
    glyph: '═',
    en: 'Defensive line',
    ar: 'خط دفاع',
    hintEn: 'Click the defenders, then Enter / double-click',
    hintAr: 'انقر المدافعين ثم Enter أو نقرة مزدوجة',
  },
  {
    id: 'tac-zone',
    glyph: '▱',
    en: 'Zone',
    ar: 'منطقة',
    hintEn: 'Click the corners, then Enter and name it',
    hintAr: 'انقر الأركان ثم Enter وسمّها',
  },
  {
    id: 'tac-space',
    glyph: '⬚',
    en: 'Space',
    ar: 'مساحة',
    hintEn: 'Outline free space, then Enter and name it',
    hintAr: 'حدد المساحة الفارغة ثم Enter وسمّها',
  },
];

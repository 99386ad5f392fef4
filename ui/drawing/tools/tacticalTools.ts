/*
 * Gives each drawing tool of the tactics layer a glyph and a hint in English and Arabic. The tool
 * names come from the kinds by type, and the table below is keyed by that same type, so the
 * compiler holds the two together.
 */
import type { KindWith } from '../kinds';

/**
 * Derived, not written out: a kind that enters this union without an entry in the table, or an
 * entry whose key is no longer in it, is a type error.
 */
export type TacticalTool = KindWith<{ pickedIn: 'tactics' }>;

interface TacticalToolDef {
  glyph: string;
  /**
   * Both languages are required, so no tool can end up with a hint in just one of them.
   */
  hintEn: string;
  hintAr: string;
}

/** The tools of the tactics layer, in the order of their palette. */
export const TACTICAL_TOOL_DEFS: Readonly<Record<TacticalTool, TacticalToolDef>> = {
  'tac-player': {
    glyph: '◉',
    hintEn: 'Click under the player’s feet, then pick him from the roster',
    hintAr: 'انقر أسفل قدم اللاعب ثم اختره من التشكيلة',
  },
  'tac-ball': {
    glyph: '⚽',
    hintEn: 'Click to place the ball',
    hintAr: 'انقر لوضع الكرة',
  },
  'tac-move': {
    glyph: '⇢',
    hintEn: 'Drag from a player — moves with him. Solid when he has the ball',
    hintAr: 'اسحب من لاعب — يتحرك معه. متصل إذا كانت الكرة معه',
  },
  'tac-direction': {
    glyph: '➜',
    hintEn: 'Short drag from a player to show body / play direction',
    hintAr: 'سحب قصير من لاعب لإظهار اتجاه الجسم أو اللعب',
  },
  'tac-pass': {
    glyph: '⋯',
    hintEn: 'Drag from one player to another — shows the distance',
    hintAr: 'اسحب من لاعب إلى لاعب آخر — تظهر المسافة',
  },
  'tac-press': {
    glyph: '⫘',
    hintEn: 'Click players in order, then Enter / double-click. Red = gap',
    hintAr: 'انقر اللاعبين بالترتيب ثم Enter أو نقرة مزدوجة. الأحمر = ثغرة',
  },
  'tac-defline': {
    glyph: '═',
    hintEn: 'Click the defenders, then Enter / double-click',
    hintAr: 'انقر المدافعين ثم Enter أو نقرة مزدوجة',
  },
  'tac-zone': {
    glyph: '▱',
    hintEn: 'Click the corners, then Enter and name it',
    hintAr: 'انقر الأركان ثم Enter وسمّها',
  },
  'tac-space': {
    glyph: '⬚',
    hintEn: 'Outline free space, then Enter and name it',
    hintAr: 'حدد المساحة الفارغة ثم Enter وسمّها',
  },
};

import type { ArrowVariant } from '../arrowVariants';
import type { ToolbarKind } from '../kinds';

/** The sections of a tool's settings; which of them show is for each tool to say, their order is the same for all. */
export type ToolSetting =
  | 'color'
  | 'stroke'
  | 'opacity'
  | 'revealPause'
  | 'ringSize'
  | 'linkWidth'
  | 'shine'
  | 'arrowStyles'
  | 'zoomLevels'
  | 'formationMode'
  | 'fill';

/** The tools of the toolbar in its order, with the settings that each one has. */
export const TOOLBAR_SETTINGS: Readonly<Record<ToolbarKind, readonly ToolSetting[]>> = {
  spotlight: ['color', 'ringSize', 'opacity', 'revealPause'],
  'highlight-player': ['color', 'ringSize', 'stroke', 'opacity', 'revealPause'],
  'move-player': ['color', 'stroke', 'opacity', 'revealPause'],
  'connect-nodes': ['formationMode', 'color', 'shine', 'ringSize', 'linkWidth', 'opacity', 'revealPause'],
  'formation-area': ['color', 'opacity', 'stroke', 'revealPause'],
  area: ['color', 'opacity', 'stroke', 'revealPause'],
  arrow: ['arrowStyles', 'color', 'stroke', 'opacity', 'revealPause'],
  magnifier: ['zoomLevels', 'color', 'stroke', 'opacity', 'revealPause'],
  'vision-cone': ['color', 'opacity', 'revealPause'],
  text: ['color', 'opacity', 'revealPause'],
  pen: ['color', 'stroke', 'opacity', 'revealPause'],
  circle: ['color', 'ringSize', 'stroke', 'opacity', 'revealPause'],
  rect: ['color', 'stroke', 'opacity', 'fill', 'revealPause'],
};

interface ArrowStyle {
  id: ArrowVariant;
  titleEn: string;
  titleAr: string;
  subEn: string;
  subAr: string;
}

/** The arrows to choose from, five to a row. */
export const ARROW_STYLES = [
  {
    id: 'solid',
    titleEn: 'Direct Pass',
    titleAr: 'سهم عادي (تمريرة)',
    subEn: 'Solid barbed arrow',
    subAr: 'خط متصل برأس حاد',
  },
  {
    id: 'dashed',
    titleEn: 'Off-Ball Run',
    titleAr: 'سهم منقط (تحرك)',
    subEn: 'Dashed + open chevron',
    subAr: 'متقطع لتحرك اللاعب',
  },
  {
    id: 'lob',
    titleEn: 'Long Ball / Lob',
    titleAr: 'كرة طويلة (قوس 3D)',
    subEn: 'High aerial arc + shadow',
    subAr: 'قوس عالي مع ظل أرضي',
  },
  {
    id: 'curved',
    titleEn: 'Curved Pass',
    titleAr: 'سهم منحني (تمريرة بينية)',
    subEn: 'Smooth curved trajectory',
    subAr: 'مسار منحني سلس',
  },
  {
    id: 'zigzag',
    titleEn: 'Zigzag / Press',
    titleAr: 'سهم متعرج (ضغط/مراوغة)',
    subEn: 'Dynamic zigzag path',
    subAr: 'متعرج للضغط أو المراوغة',
  },
  {
    id: 'corner',
    titleEn: 'Wall Pass / Return',
    titleAr: 'سهم ملتوي (ون-تو)',
    subEn: 'Return / give-and-go',
    subAr: 'مسار مرتد مع نقطة ارتكاز',
  },
  {
    id: 'double',
    titleEn: 'Double Link',
    titleAr: 'سهم مزدوج',
    subEn: 'Two-way tactical link',
    subAr: 'ربط تكتيكي باتجاهين',
  },
  {
    id: 'wave',
    titleEn: 'Dribble Wave',
    titleAr: 'مسار مراوغة متموج',
    subEn: 'Freehand wave dribble',
    subAr: 'مراوغة حرة متموجة',
  },
  {
    id: 'block',
    titleEn: 'Block / Screen',
    titleAr: 'خط حجز دفاعي',
    subEn: 'Defensive block bar',
    subAr: 'حجز دفاعي بنهايات عمودية',
  },
  {
    id: 'line',
    titleEn: 'Straight Line',
    titleAr: 'خط مستقيم',
    subEn: 'Clean tactical line',
    subAr: 'خط تكتيكي بدون رأس',
  },
  { id: 'glow', titleEn: 'Glow Line', titleAr: 'خط مضيء', subEn: 'Highlighted line', subAr: 'خط بتوهج بارز' },
  {
    id: 'measure',
    titleEn: 'Pass + Distance',
    titleAr: 'سهم + قياس متر',
    subEn: 'Auto distance label',
    subAr: 'تمريرة مع المسافة بالمتر',
  },
  {
    id: 'measure-dashed',
    titleEn: 'Run + Distance',
    titleAr: 'منقط + قياس متر',
    subEn: 'Dashed run + meters',
    subAr: 'تحرك منقط + المسافة',
  },
  {
    id: 'measure-curved',
    titleEn: 'Curve + Distance',
    titleAr: 'منحني + قياس متر',
    subEn: 'Curved pass + meters',
    subAr: 'تمريرة منحنية + المسافة',
  },
  {
    id: 'measure-lob',
    titleEn: 'Lob + Distance',
    titleAr: 'كرة طويلة + قياس',
    subEn: 'Long ball + meters',
    subAr: 'كرة طويلة + المسافة',
  },
] as const satisfies readonly ArrowStyle[];

export type ArrowStyleId = (typeof ARROW_STYLES)[number]['id'];

export const MAGNIFIER_ZOOM_LEVELS: readonly number[] = [1.5, 2, 2.5, 3, 4, 5];

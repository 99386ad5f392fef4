import type { TextKey } from '../../core/texts/lang';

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

export interface AnalysisToolDef {
  id: string;
  labelKey: TextKey;
  opts: readonly ToolSetting[];
  /** Stands for all arrows: it picks the style that was chosen last. */
  arrowFamily?: boolean;
}

/** The tools of the toolbar, in its order. */
export const ANALYSIS_TOOLS: readonly AnalysisToolDef[] = [
  { id: 'spotlight', labelKey: 'glintSpot', opts: ['color', 'ringSize', 'opacity', 'revealPause'] },
  {
    id: 'highlight-player',
    labelKey: 'glintHighlightPlayer',
    opts: ['color', 'ringSize', 'stroke', 'opacity', 'revealPause'],
  },
  { id: 'move-player', labelKey: 'glintMovePlayer', opts: ['color', 'stroke', 'opacity', 'revealPause'] },
  {
    id: 'connect-nodes',
    labelKey: 'glintPlayerFormation',
    opts: ['formationMode', 'color', 'shine', 'ringSize', 'linkWidth', 'opacity', 'revealPause'],
  },
  { id: 'formation-area', labelKey: 'glintFArea', opts: ['color', 'opacity', 'stroke', 'revealPause'] },
  { id: 'area', labelKey: 'glintArea', opts: ['color', 'opacity', 'stroke', 'revealPause'] },
  {
    id: 'arrow',
    labelKey: 'arrow',
    opts: ['arrowStyles', 'color', 'stroke', 'opacity', 'revealPause'],
    arrowFamily: true,
  },
  {
    id: 'magnifier',
    labelKey: 'glintZoom',
    opts: ['zoomLevels', 'color', 'stroke', 'opacity', 'revealPause'],
  },
  { id: 'vision-cone', labelKey: 'glintVision', opts: ['color', 'opacity', 'revealPause'] },
  { id: 'text', labelKey: 'glintText', opts: ['color', 'opacity', 'revealPause'] },
  { id: 'pen', labelKey: 'glintPen', opts: ['color', 'stroke', 'opacity', 'revealPause'] },
  {
    id: 'circle',
    labelKey: 'glintRing',
    opts: ['color', 'ringSize', 'stroke', 'opacity', 'fill', 'revealPause'],
  },
  { id: 'rect', labelKey: 'glintBox', opts: ['color', 'stroke', 'opacity', 'fill', 'revealPause'] },
];

export interface ArrowStyle {
  /** What `arrowVariantStyle` reads. */
  id: string;
  titleEn: string;
  titleAr: string;
  subEn: string;
  subAr: string;
}

/** The arrows to choose from, five to a row. */
export const ARROW_STYLES: readonly ArrowStyle[] = [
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
];

export const MAGNIFIER_ZOOM_LEVELS: readonly number[] = [1.5, 2, 2.5, 3, 4, 5];

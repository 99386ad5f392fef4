/** The tools that share one stored style, so that a colour chosen for one arrow holds for all of them. */
export const ARROW_STYLE_TOOLS: readonly string[] = [
  'arrow',
  'arrow-curved',
  'lob-arrow',
  'arrow-zigzag',
  'arrow-return',
  'arrow-filled',
  'double-arrow',
  'line',
  'block-line',
  'measure',
  'dribble',
];

export interface ArrowVariantStyle {
  tool: string;
  lineStyle: string;
  glow: boolean;
  showMeasure: boolean;
}

const ARROW_VARIANTS = new Map<string, ArrowVariantStyle>(
  Object.entries({
    solid: { tool: 'arrow', lineStyle: 'solid', glow: false, showMeasure: false },
    dashed: { tool: 'arrow', lineStyle: 'dashed', glow: false, showMeasure: false },
    corner: { tool: 'arrow-return', lineStyle: 'solid', glow: false, showMeasure: false },
    curved: { tool: 'arrow-curved', lineStyle: 'solid', glow: false, showMeasure: false },
    lob: { tool: 'lob-arrow', lineStyle: 'dashed', glow: false, showMeasure: false },
    arc: { tool: 'arrow-curved', lineStyle: 'solid', glow: false, showMeasure: false },
    zigzag: { tool: 'arrow-zigzag', lineStyle: 'solid', glow: false, showMeasure: false },
    elbow: { tool: 'arrow-return', lineStyle: 'solid', glow: false, showMeasure: false },
    double: { tool: 'double-arrow', lineStyle: 'solid', glow: false, showMeasure: false },
    line: { tool: 'line', lineStyle: 'solid', glow: false, showMeasure: false },
    block: { tool: 'block-line', lineStyle: 'solid', glow: false, showMeasure: false },
    glow: { tool: 'line', lineStyle: 'solid', glow: true, showMeasure: false },
    'glow-dashed': { tool: 'line', lineStyle: 'dashed', glow: true, showMeasure: false },
    wave: { tool: 'dribble', lineStyle: 'solid', glow: false, showMeasure: false },
    measure: { tool: 'arrow', lineStyle: 'solid', glow: false, showMeasure: true },
    'measure-dashed': { tool: 'arrow', lineStyle: 'dashed', glow: false, showMeasure: true },
    'measure-curved': { tool: 'arrow-curved', lineStyle: 'solid', glow: false, showMeasure: true },
    'measure-lob': { tool: 'lob-arrow', lineStyle: 'dashed', glow: false, showMeasure: true },
  }),
);

/** What choosing a variant sets. An unknown one is a plain solid arrow. */
export const arrowVariantStyle = (variant: string): ArrowVariantStyle =>
  ARROW_VARIANTS.get(variant) ?? { tool: 'arrow', lineStyle: 'solid', glow: false, showMeasure: false };

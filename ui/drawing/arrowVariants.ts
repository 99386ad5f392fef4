/*
 * Maps the name of an arrow variant to the tool, line style and two switches that are set
 * together. `arrowVariantStyle` looks only at the table's own keys, so a text such as 'toString'
 * gives the solid arrow too, not something inherited from the prototype.
 */
import type { KindWith } from './kinds';

interface ArrowVariantStyle {
  tool: KindWith<{ sharesArrowStyle: true }>;
  lineStyle: string;
  glow: boolean;
  showMeasure: boolean;
}

/**
 * `satisfies` checks each row yet keeps the exact keys, from which `ArrowVariant` is made; an
 * annotation with `Record<string, …>` would widen them to any string. Some rows are equal, such as
 * 'corner' and 'elbow' or 'curved' and 'arc', so a style does not tell which variant was chosen.
 */
const ARROW_VARIANTS = {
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
} satisfies Record<string, ArrowVariantStyle>;

export type ArrowVariant = keyof typeof ARROW_VARIANTS;

/** What choosing a variant sets. An unknown one is a plain solid arrow. */
export const arrowVariantStyle = (variant: string): ArrowVariantStyle =>
  ARROW_VARIANTS[Object.hasOwn(ARROW_VARIANTS, variant) ? (variant as ArrowVariant) : 'solid'];

import type { CSSProperties } from 'react';

/** Categories that grade an action; their chips are coloured by grade. */
export const QUALITY_CATEGORIES: ReadonlySet<string> = new Set(['Decision', 'Execution', 'Impact']);

// The catalogue of event types writes some of these names in lower case.
const HUES: Readonly<Record<string, number>> = {
  Type: 210,
  Outcome: 142,
  Direction: 28,
  Attribute: 280,
  Option: 45,
  Action: 170,
};

const inBothCases = (hues: Readonly<Record<string, number>>) =>
  Object.fromEntries(
    Object.entries(hues).flatMap(([name, hue]) => [
      [name, hue],
      [name.toLowerCase(), hue],
    ]),
  );

const QUALITY_HUES = { Decision: 42, Execution: 42, Impact: 42 };

const BOARD_HUES = {
  ...inBothCases({ ...HUES, 'Body-Part': 340, Technique: 190, Card: 0 }),
  ...QUALITY_HUES,
};

const PENDING_HUES = { ...HUES, Wave: 190, Position: 28 };

const INDIVIDUAL_HUES = {
  ...BOARD_HUES,
  ...inBothCases({ Effect: 165, Length: 260 }),
  'Body part': 340,
  Situation: 25,
  Quality: 165,
  Height: 200,
};

/** Any other name keeps one hue of its own. */
function hashedHue(name: string): number {
  let hash = 0;
  for (let at = 0; at < name.length; at++) hash = (Math.imul(hash, 31) + name.charCodeAt(at)) | 0;
  return Math.abs(hash) % 360;
}

const hueBy = (hues: Readonly<Record<string, number>>) => {
  const known = new Map(Object.entries(hues));
  return (category: string): number => known.get(category.trim()) ?? hashedHue(category.trim());
};

/** Hues (0 to 359) of category headings: on grid boards, on the card after a recording, in a player's tag. */
export const mainTagCategoryHue = hueBy(BOARD_HUES);
export const pendingSubTagCategoryHue = hueBy(PENDING_HUES);
export const individualSubTagCategoryHue = hueBy(INDIVIDUAL_HUES);

const chipStyle = (fill: string, text: string, line: string): CSSProperties => ({
  backgroundColor: `hsl(${fill} / 0.25)`,
  color: `hsl(${text})`,
  borderColor: `hsl(${line} / 0.65)`,
});

const GREEN = chipStyle('142 72% 35%', '142 76% 75%', '142 72% 55%');
const AMBER = chipStyle('42 92% 45%', '42 96% 74%', '42 92% 55%');
const ROSE = chipStyle('346 84% 45%', '346 90% 78%', '346 84% 58%');

export function qualityChipStyle(value: string): CSSProperties {
  if (value === 'Excellent' || value === 'High') return GREEN;
  return value === 'Good' || value === 'Medium' ? AMBER : ROSE;
}

/** Mixed with the text colour, every hue can be read on both themes. */
export const categoryHeadingStyle = (hue: number): CSSProperties => ({
  color: `color-mix(in oklab, hsl(${hue} 70% 50%) 40%, hsl(var(--foreground)))`,
});

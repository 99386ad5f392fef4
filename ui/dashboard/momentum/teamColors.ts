import type { Match, TeamSide } from '../../core/data/records';
import { TEAM_FILLS } from '../../figures/charts/chartStyle';
import { DEFAULT_KIT_COLORS } from '../../model/kitColors';
import { textOn } from '../../model/readableText';

export interface TeamColors {
  fill: string;
  /** Of a letter in a disc. */
  letter: { background: string; color: string };
}

/** A team's kit, where somebody chose one. Some of the text's colour keeps a black or white kit apart from the ground. */
export function teamColors(match: Pick<Match, 'homeTeam' | 'awayTeam'>, side: TeamSide): TeamColors {
  const { color } = match[`${side}Team`];
  if (!color || color.toUpperCase() === DEFAULT_KIT_COLORS[side].toUpperCase()) {
    const fill = TEAM_FILLS[side];
    return { fill, letter: { background: fill, color: 'hsl(var(--primary-foreground))' } };
  }
  return {
    fill: `color-mix(in oklab, ${color} 75%, hsl(var(--foreground)))`,
    letter: { background: color, color: textOn(color) },
  };
}

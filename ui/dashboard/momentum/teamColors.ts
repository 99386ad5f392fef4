import type { Match, TeamSide } from '../../core/data/records';
import { TEAM_FILLS } from '../../figures/charts/chartStyle';
import { readableTextColor } from '../../model/format';
import { DEFAULT_KIT_COLORS } from '../../model/kitColors';

export interface TeamColors {
  fill: string;
  /** On that fill. */
  text: string;
}

/** A team's kit, where somebody chose one. Some of the text's colour keeps a black or white kit apart from the ground. */
export function teamColors(match: Pick<Match, 'homeTeam' | 'awayTeam'>, side: TeamSide): TeamColors {
  const { color } = match[`${side}Team`];
  if (!color || color.toUpperCase() === DEFAULT_KIT_COLORS[side].toUpperCase()) {
    return { fill: TEAM_FILLS[side], text: 'hsl(var(--primary-foreground))' };
  }
  return {
    fill: `color-mix(in oklab, ${color} 75%, hsl(var(--foreground)))`,
    text: readableTextColor(color),
  };
}

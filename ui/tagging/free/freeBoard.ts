import type { MatchEvent } from '../../core/data/records';
import { isTeamStatsPanel, type TagButtonConfig, type TagPanel } from '../../model/tagPanel';
import { eventMatchesTeamStat } from '../../model/teamStats';
import { isHalfButton } from '../press/handleTagButtonPress';

const COLUMNS = 4;
const MARGIN = 16;
const STEP = { x: 130, y: 70 };

/** The buttons of a free board. Those without a place stand in rows from the top. */
export const placedButtons = ({ buttons }: TagPanel): TagButtonConfig[] =>
  buttons
    .filter(({ type }) => type !== 'descriptor')
    .map((button, index) => {
      // Boards from other versions may lack either.
      const { x, y }: Partial<TagButtonConfig> = button;
      if (x !== undefined && y !== undefined) return button;
      return {
        ...button,
        x: x ?? MARGIN + (index % COLUMNS) * STEP.x,
        y: y ?? MARGIN + Math.floor(index / COLUMNS) * STEP.y,
      };
    });

/** On a statistics board the buttons of a team show what they have counted. */
export function withTeamCounts(buttons: TagButtonConfig[], events: readonly MatchEvent[]): TagButtonConfig[] {
  return buttons.map((button) => {
    const { teamOverride, fixedSubTags, eventType } = button;
    const statName = fixedSubTags?.[0]?.value;
    if (!teamOverride || statName === undefined) return button;
    const count = statName
      ? events.filter((event) => eventMatchesTeamStat(event, teamOverride, eventType, statName)).length
      : 0;
    return { ...button, label: String(count) };
  });
}

/** Before a half is chosen, only the half buttons of a statistics board can be pressed. */
export const lockedButtonIds = (board: TagPanel, half: string | undefined): ReadonlySet<string> =>
  new Set(
    isTeamStatsPanel(board) && !half
      ? board.buttons.map(({ id }) => id).filter((id) => !isHalfButton(id))
      : [],
  );

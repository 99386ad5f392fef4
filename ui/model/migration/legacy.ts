import { GAME_PHASES_LABEL_TARGETS } from '../data/footballBoards';
import type { TagButtonConfig, TagPanel } from '../tagPanel';
import { TEAM_STATS, TEAM_STATS_CATEGORY, teamStatNameOfButton } from '../teamStats';
import { isGamePhasesPanel } from './footballIdentity';
import { isPhaseButton } from './gamePhases';
import { asLabelButton } from './upgrades';

const THIRDS = ['Att 3rd', 'Mid 3rd', 'Def 3rd'];
const SIDES = ['Att', 'Def'];
const OUTCOMES = ['Success', 'Unsuccess'];

/** Boards from before there were label buttons had ordinary buttons in their place. */
function convertGamePhases(panel: TagPanel): TagPanel {
  const phaseIds = panel.buttons.filter(isPhaseButton).map((button) => button.id);
  const convert = (button: TagButtonConfig) => {
    if (THIRDS.includes(button.label)) {
      return asLabelButton(button, 'Third', GAME_PHASES_LABEL_TARGETS.third);
    }
    if (SIDES.includes(button.label)) return asLabelButton(button, 'Side', GAME_PHASES_LABEL_TARGETS.side);
    if (OUTCOMES.includes(button.label)) {
      return asLabelButton(button, 'Outcome', phaseIds.length > 0 ? phaseIds : button.labelTargets);
    }
    return button;
  };
  return { ...panel, kind: 'phases', buttons: panel.buttons.map(convert) };
}

const KICKOFF = { id: 'ts-kickoff', label: 'Kickoff', eventType: 'kick-off', exclusionGroup: 'ts-kickoff' };

const halfHeader = (id: string, label: string, eventType: string) =>
  ({ id, label, eventType, mode: 'label', subCategory: 'Half', exclusionGroup: 'ts-half' }) as const;

const HALF_HEADERS = [
  halfHeader('ts-half-1st-half', '1st Half', 'ts-half-1'),
  halfHeader('ts-half-2nd-half', '2nd Half', 'ts-half-2'),
  halfHeader('ts-half-extra-time', 'Extra Time', 'ts-half-extra'),
];

const isHeader = ({ id }: TagButtonConfig) => id === 'ts-kickoff' || id.startsWith('ts-half-');

// Recordings on this board start at the press itself and ask for no place on the pitch.
const AT_THE_PRESS = { locationMode: 'none', preDuration: 0, postDuration: 0 } as const;

function convertHeader(button: TagButtonConfig, place: number): TagButtonConfig {
  if (place === 0) {
    const { subCategory: _, ...kickoff } = button;
    return { ...kickoff, ...KICKOFF, mode: 'manual', ...AT_THE_PRESS };
  }
  return { ...button, ...(HALF_HEADERS[place - 1] ?? HALF_HEADERS.at(-1)), ...AT_THE_PRESS };
}

function convertStat(button: TagButtonConfig): TagButtonConfig {
  const statName = teamStatNameOfButton(button);
  const stat = TEAM_STATS.find(({ name }) => name === statName);
  if (!stat || !button.teamOverride) return button;
  return {
    ...button,
    label: stat.name,
    eventType: stat.eventType,
    mode: 'manual',
    ...AT_THE_PRESS,
    fixedSubTags: [{ category: TEAM_STATS_CATEGORY, value: stat.name }],
  };
}

function convertTeamStats(panel: TagPanel): TagPanel {
  const headers = panel.buttons.filter(isHeader).sort((a, b) => (a.x ?? 0) - (b.x ?? 0));
  return {
    ...panel,
    name: 'Teams Stats',
    kind: 'team',
    buttons: panel.buttons.map((button) =>
      isHeader(button) ? convertHeader(button, headers.indexOf(button)) : convertStat(button),
    ),
  };
}

/** Brings a phase or Teams Stats board of earlier versions to buttons of the present kinds. */
export function convertLegacyPhasePanel(panel: TagPanel): TagPanel {
  if (isGamePhasesPanel(panel)) return convertGamePhases(panel);
  return panel.name === 'Teams Stats' ? convertTeamStats(panel) : panel;
}

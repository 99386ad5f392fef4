/*
 * Links the buttons of a statistics board with the events they count, through one table of stats.
 * A button yields a stat name, from its fixed sub-tag or else its id, and an event is then tested
 * against a team, a type and such a name. Names are the common key, so the spelling in the table
 * must match what stored buttons and events carry.
 */
import type { MatchEvent } from '../core/data/records';
import type { TagButtonConfig } from './tagPanel';

interface TeamStat {
  key: string;
  /** As buttons and events say it. */
  name: string;
  ar: string;
  eventType: string;
}

/**
 * Goals, shots and shots on target share the type "shot", so a type alone cannot tell which stat
 * is meant.
 */
export const TEAM_STATS: readonly TeamStat[] = [
  { key: 'goals', name: 'Goals', ar: 'أهداف', eventType: 'shot' },
  { key: 'shots', name: 'Shots', ar: 'تسديدات', eventType: 'shot' },
  { key: 'shots-on', name: 'Shots on Target', ar: 'تسديدات على المرمى', eventType: 'shot' },
  { key: 'big-chances', name: 'Big Chances', ar: 'فرص كبيرة', eventType: 'chance-creation' },
  { key: 'attacks', name: 'Attacks', ar: 'هجمات', eventType: 'attack' },
  { key: 'passes', name: 'Passes', ar: 'تمريرات', eventType: 'pass' },
  { key: 'dribbles', name: 'Dribbles', ar: 'مراوغات', eventType: 'dribble' },
  { key: 'corners', name: 'Corners', ar: 'ركنيات', eventType: 'corner' },
  { key: 'free-kicks', name: 'Free Kicks', ar: 'ركلات حرة', eventType: 'free-kick' },
  { key: 'penalties', name: 'Penalties', ar: 'ركلات جزاء', eventType: 'penalty' },
  { key: 'fouls', name: 'Fouls', ar: 'أخطاء', eventType: 'foul-committed' },
  { key: 'tackles', name: 'Tackles', ar: 'تدخلات', eventType: 'tackle' },
  { key: 'interceptions', name: 'Interceptions', ar: 'اعتراضات', eventType: 'interception' },
  { key: 'clearances', name: 'Clearances', ar: 'تشتيتات', eventType: 'clearance' },
  { key: 'blocks', name: 'Blocks', ar: 'صدّات', eventType: 'block' },
];

/** Sub-tag category that carries the stat's name on the events of a Teams Stats button. */
export const TEAM_STATS_CATEGORY = 'TeamsStats';

const isTeamStatTag = ({ category }: { category: string }) => category === TEAM_STATS_CATEGORY;

/** The stat that a button of the Teams Stats board counts; ids look like "ts-shots-on-home". */
export function teamStatNameOfButton(
  button: Pick<TagButtonConfig, 'id' | 'fixedSubTags'> | null | undefined,
): string | undefined {
  if (!button) return undefined;
  const named = button.fixedSubTags?.find(isTeamStatTag)?.value;
  if (named) return named;
  // The end is anchored to the side, so the key may hold hyphens itself: "ts-free-kicks-away"
  // gives "free-kicks".
  const key = /^ts-(.+)-(?:home|away)$/.exec(button.id)?.[1];
  return TEAM_STATS.find((stat) => stat.key === key)?.name;
}

type CountedEvent = Pick<
  MatchEvent,
  'teamId' | 'type' | 'subTags' | 'eventLabel' | 'panelName' | 'panelKind'
>;

/** Whether an event counts on the Teams Stats button of that team and stat. */
export function eventMatchesTeamStat(
  event: CountedEvent,
  teamId: string,
  eventType: string,
  statName: string,
): boolean {
  if (event.teamId !== teamId) return false;
  // A tag settles the matter without regard to type or board, but its value must match exactly,
  // case included.
  if (event.subTags?.some((tag) => isTeamStatTag(tag) && tag.value === statName)) return true;
  const label = event.eventLabel?.trim() ?? '';
  // The pattern also matches an empty label, so events without a label stop here.
  if (/^\d*$/.test(label) || label.toLowerCase() !== statName.toLowerCase()) return false;
  return event.panelName === 'Teams Stats' || event.panelKind === 'team' || event.type === eventType;
}

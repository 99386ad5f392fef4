import type { MatchEvent, SubTag, TeamSide } from '../../core/data/records';
import {
  HANDBALL_LIVE_PANEL_ID,
  HANDBALL_LIVE_PANEL_NAME,
  HB_LIVE_EVENT_TYPES,
  type HbHalf,
  type HbLiveResult,
  type HbPhase,
  hbResultLabelForPhase,
} from './liveEvents';

export interface HbSystems {
  attackSystem: string;
  defenseSystem: string;
}

interface LiveEventInput extends HbSystems {
  result: HbLiveResult;
  playerId: string;
  teamId: TeamSide;
  x: number;
  y: number;
  zone: string;
  fastBreak: boolean;
  emptyGoal: boolean;
  goalCorner: number | null;
  half: HbHalf;
  clockSec: number;
  phase?: HbPhase;
  eventLabel?: string;
}

export interface NewLiveEvent {
  type: string;
  notes: undefined;
  subTags: SubTag[];
  extras: Pick<
    MatchEvent,
    'playerId' | 'teamId' | 'x' | 'y' | 'panelId' | 'panelName' | 'panelKind' | 'eventLabel'
  > & {
    preDuration: number;
    postDuration: number;
  };
}

/** Labels are stored in English, as those of all boards, and translated when they are shown. */
export function buildHandballLiveEvent({ phase = 'attack', ...input }: LiveEventInput): NewLiveEvent {
  const flags = [input.fastBreak && 'fast_break', input.emptyGoal && 'empty_goal'].filter(Boolean).join(',');
  const tags: [category: string, value: string | number | null][] = [
    ['HbLiveZone', input.zone],
    ['HbAttackSystem', input.attackSystem],
    ['HbDefenseSystem', input.defenseSystem],
    ['HbHalf', input.half],
    ['HbClock', Math.round(input.clockSec)],
    ['HbPhase', phase],
    ['HbFlags', flags || null],
    ['HbGoalCorner', input.goalCorner],
  ];
  const { playerId, teamId, x, y } = input;
  return {
    type: HB_LIVE_EVENT_TYPES[input.result],
    notes: undefined,
    subTags: tags.flatMap(([category, value]) =>
      value === null ? [] : [{ category, value: String(value) }],
    ),
    extras: {
      playerId,
      teamId,
      x,
      y,
      panelId: HANDBALL_LIVE_PANEL_ID,
      panelName: HANDBALL_LIVE_PANEL_NAME,
      panelKind: 'custom',
      eventLabel: input.eventLabel ?? hbResultLabelForPhase(input.result, false, phase),
      preDuration: 3,
      postDuration: 3,
    },
  };
}

import type { MatchEvent, SubTag, TeamSide } from '../../core/data/records';
import { newUuid } from '../../core/uuid';
import { knownBoards } from '../../model/knownBoards';
import { setReceiverSubTag } from '../../model/matchEventRows';

const PRE_SECONDS = 3;
const POST_SECONDS = 5;

export interface AddEventExtras {
  /** Pass your own id (`newUuid`) when you need it afterwards. */
  id?: string;
  /** An empty text names no player; left out, the selected player may step in. */
  playerId?: string | null;
  teamId?: TeamSide;
  x?: number | null;
  y?: number | null;
  endX?: number | null;
  endY?: number | null;
  receiverId?: string;
  /** Seconds before and after the timestamp, for a clip without bounds of its own. */
  preDuration?: number;
  postDuration?: number;
  timestamp?: number;
  startClip?: number;
  endClip?: number;
  panelId?: string;
  panelName?: string;
  panelKind?: string;
  eventLabel?: string;
  /** The slot that was active at the press; left out, the one that is active now. */
  videoId?: string;
}

export type AddEvent = (type: string, notes?: string, subTags?: SubTag[], extras?: AddEventExtras) => boolean;

/** What the match looks like at the press. */
interface PressMoment {
  currentTime: number;
  videoId: string;
  selectedPlayerId: string;
  selectedTeamId: TeamSide;
}

export function newEvent(
  type: string,
  notes: string | undefined,
  subTags: SubTag[] | undefined,
  extras: AddEventExtras,
  moment: PressMoment,
): MatchEvent {
  const timestamp = extras.timestamp ?? moment.currentTime;
  return {
    id: extras.id || newUuid(),
    type,
    timestamp,
    playerId: extras.playerId ?? (mayNamePlayer(extras) ? moment.selectedPlayerId : ''),
    teamId: teamOf(extras.teamId, moment.selectedTeamId),
    notes,
    // As loaded events have them.
    subTags: setReceiverSubTag(subTags, extras.receiverId),
    // An event without a place has none: an invented one would show on every heatmap.
    x: extras.x ?? undefined,
    y: extras.y ?? undefined,
    endX: extras.endX ?? undefined,
    endY: extras.endY ?? undefined,
    receiverId: extras.receiverId,
    startClip: extras.startClip ?? Math.max(0, timestamp - (extras.preDuration ?? PRE_SECONDS)),
    endClip: extras.endClip ?? timestamp + (extras.postDuration ?? POST_SECONDS),
    panelId: extras.panelId,
    panelName: extras.panelName,
    panelKind: extras.panelKind,
    eventLabel: extras.eventLabel,
    videoId: moment.videoId,
  };
}

/** The selected player did what an individual board notes; a team board's events are the team's. */
function mayNamePlayer({ panelKind, panelName }: AddEventExtras): boolean {
  if (!panelKind && !panelName) return true;
  return panelKind === 'individual' || knownBoards({ name: panelName }).some(({ flow }) => flow);
}

function teamOf(given: unknown, selected: unknown): TeamSide {
  if (given === 'home' || given === 'away') return given;
  return selected === 'away' ? 'away' : 'home';
}

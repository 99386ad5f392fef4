import type { Ref } from 'react';
import type { Player, Sport, TeamSide } from '../core/data/records';
import type { SubTagGroup, TagButtonConfig, TagGroup, TagPanel } from '../model/tagPanel';
import type { BoardEditing } from './boardEditing';
import type {
  FixedChip,
  IndividualAnswers,
  IndividualTagResult,
  PendingSubTagPick,
  PendingTagEvent,
  QuickIndividualPending,
  RecordFirstCommit,
  TagRecording,
} from './press/pressState';

/*
 * What the tagging screen gives to the widgets of a board. The widgets know no store. All callbacks keep their
 * identity, and records change theirs only with their content: a memoised widget redraws for itself alone.
 */

interface MainTagProps {
  btn: TagButtonConfig;
  /** Every button of every board of the sport. */
  allButtons: readonly TagButtonConfig[];
  activeDescriptors: ReadonlySet<string>;
  /** Null unless it belongs to this button. */
  pending: PendingTagEvent | null;
  staticSubTagGroups?: readonly SubTagGroup[];
  onPress: (id: string, chip?: FixedChip) => void;
}

export interface MainTagWithSubTagsProps extends MainTagProps {
  isRecording: boolean;
  isExpanded: boolean;
  hideSubs?: boolean;
  variant?: 'default' | 'individual';
  onToggleExpand: (buttonId: string) => void;
}

export interface MainTagChipsProps extends MainTagProps {
  onConfirmPending: () => void;
  onCancelPending: () => void;
}

export interface PendingSubTagCardProps {
  /** `subTags` are the values picked so far; the screen keeps them, so that none is ever lost. */
  pending: Pick<
    PendingSubTagPick,
    'label' | 'color' | 'textColor' | 'startClip' | 'endClip' | 'staticSubTagGroups' | 'subTags'
  > & { btnId?: string };
  onToggle: (category: string, value: string) => void;
  onConfirm: () => void;
  onCancel: () => void;
}

export interface FreeBoardCanvasProps {
  panel: TagPanel;
  activeRecordings: readonly TagRecording[];
  activeDescriptors: ReadonlySet<string>;
  lockedButtonIds?: ReadonlySet<string>;
  onPress: (buttonId: string) => void;
}

interface SquadProps {
  homePlayers: Player[];
  awayPlayers: Player[];
  sport: Sport;
  homeJerseyColor: string;
  awayJerseyColor: string;
}

export interface QuickIndividualPanelProps extends SquadProps {
  selectedTeamId: TeamSide;
  selectedPlayerId: string;
  suggestedPlayerId: string | null;
  onSelectPlayer: (playerId: string) => void;
  buttons: readonly TagButtonConfig[];
  groups: readonly TagGroup[];
  /** A detailed-flow board. */
  detailed: boolean;
  linkedSubButtons: readonly TagButtonConfig[];
  staticSubTagGroups: readonly SubTagGroup[];
  onPressButton: (buttonId: string) => void;
  /** Ids of the buttons that record. */
  activeRecordings: ReadonlySet<string>;
  pending: QuickIndividualPending | null;
  /** The screen keeps the answers, so that none is lost with the panel. */
  onAnswer: (change: (answers: IndividualAnswers) => IndividualAnswers) => void;
  onCancelPending: () => void;
  onConfirm: (result: IndividualTagResult) => void;
  /** Edit mode. */
  editing?: BoardEditing;
}

export interface RecordFirstHandle {
  /** A press by the button's key: the same as a click on it. */
  press: (buttonId: string) => void;
  /** What records, as it would be stored now. */
  running: () => RecordFirstCommit[];
  /** Drops the clip and its questions when its event was undone or deleted. */
  dropLostTag: (isStored: (eventId: string) => boolean) => void;
}

export interface RecordFirstIndividualPanelProps extends SquadProps {
  selectedTeamId: TeamSide;
  buttons: readonly TagButtonConfig[];
  groups: readonly TagGroup[];
  /** Read at the press; a timer of the panel's own refreshes the elapsed time. */
  getCurrentTime: () => number;
  /**
   * The active video, asked for before a recording starts: null when there is none, which the user has then
   * been told.
   */
  claimVideo: () => string | null;
  /** While a recording runs, another id than the claimed one ends it where its video was left. */
  activeVideoId: string | null;
  lastTimeIn: (videoId: string) => number | null;
  /** Tells the user that the recording of this button ended because its video was left. */
  onVideoLeft: (button: TagButtonConfig) => void;
  onPlaybackChange: (playing: boolean) => void;
  /** The clip has ended, or one of its questions was answered: the tag as it stands. */
  onKeep: (tag: RecordFirstCommit) => void;
  /** "Cancel" after the clip has ended. */
  onWithdraw: (eventId: string) => void;
  /**
   * False when the event was refused: the clip and its answers then stay. Also called when the panel closes
   * (another board, another screen) with a clip under way: the tag as it stands, the current position being
   * the end of a running recording.
   */
  onCommit: (commit: RecordFirstCommit) => boolean;
  /** Edit mode: a press opens the settings of its button, and nothing else. */
  onEditButton?: (buttonId: string) => void;
  ref?: Ref<RecordFirstHandle>;
}

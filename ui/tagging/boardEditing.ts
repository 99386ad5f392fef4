import type { SubTagGroup, TagButtonConfig, TagGroup, TagPanel } from '../model/tagPanel';
import type { Size } from './free/boardGeometry';
import type { ButtonDropSpot } from './grid/moveButtonToTarget';

/** What the menu of a button offers. An entry without its command is absent. */
export interface ButtonCommands {
  editButton?: (buttonId: string) => void;
  /** Main buttons only. */
  addLinkedSubTag?: (buttonId: string) => void;
  duplicateButton?: (buttonId: string) => void;
  toggleEditMode?: () => void;
  resetButtonCounter?: (buttonId: string) => void;
  deleteButton?: (buttonId: string) => void | Promise<void>;
}

/**
 * Edit mode of a board: a view that is given this record is in it. Buttons and groups are named by their ids,
 * since a view may show a button otherwise than it is stored. Everything acts on the active board, and each call
 * outside a transaction is one step of the board history.
 */
export interface BoardEditing extends ButtonCommands {
  editButton: (buttonId: string) => void;
  duplicateButton: (buttonId: string) => void;
  /** Asks before it deletes; settles when that is answered. */
  deleteButton: (buttonId: string) => void | Promise<void>;

  updateButton: (buttonId: string, changes: Partial<TagButtonConfig>) => void;
  moveButton: (buttonId: string, target: ButtonDropSpot) => void;
  scaleButtons: (factor: number, buttonIds: ReadonlySet<string>) => void;
  replaceButtonSubTags: (buttonId: string, groups: SubTagGroup[]) => void;
  resetButtonSubTags: (buttonId: string) => void;

  /** A shape goes to every button of the group. */
  updateGroup: (groupId: string, changes: Partial<Pick<TagGroup, 'name' | 'color' | 'shape'>>) => void;
  duplicateGroup: (groupId: string) => void;
  deleteGroup: (groupId: string) => void;

  /** `base` is the board as the gesture found it: steps that scaled from each other would add up their rounding. */
  resizeBoardCanvas: (size: Size, base: TagPanel) => void;

  beginBoardTransaction: () => void;
  commitBoardTransaction: () => void;
}

/** Recordings run on while their board is edited. */
export interface LiveButtons {
  /** Ids of the buttons that record. */
  recording: ReadonlySet<string>;
  activeDescriptors: ReadonlySet<string>;
}

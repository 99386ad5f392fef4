import { isTextField, latinKey } from '../core/page/shortcutKeys';
import type { TagButtonConfig, TagPanel } from '../model/tagPanel';
import type { FastTag } from './fastTag/fastTag';

type Key = Pick<KeyboardEvent, 'key' | 'code' | 'ctrlKey' | 'metaKey' | 'altKey' | 'shiftKey'>;

/** The characters a key stands for: what it types and, on an Arabic keyboard, what others have at its place. */
const keyCharacters = (key: Key): string[] => [key.key.toLowerCase(), latinKey(key)];

/** Starts and stops a Fast Tag. */
export const FAST_TAG_KEY = 'F';

/** The key to show on a button: F starts a Fast Tag, also where a button names it. */
export const keyOfButton = ({ shortcut }: Pick<TagButtonConfig, 'shortcut'>): string =>
  shortcut?.toUpperCase() === FAST_TAG_KEY ? '' : (shortcut ?? '');

/** Another button of the board with the same key, which presses only the first of them. */
export const sharesKeyWith = (
  { id, shortcut }: Pick<TagButtonConfig, 'id' | 'shortcut'>,
  board: TagPanel,
): TagButtonConfig | undefined =>
  board.buttons.find(
    (other) =>
      other.id !== id &&
      !other.disabled &&
      shortcut &&
      other.shortcut?.toLowerCase() === shortcut.toLowerCase(),
  );

type TagCommand = { do: 'toggleFastTag' } | { do: 'press'; buttonId: string } | { do: 'nothing' };

export interface TagScreen {
  board: TagPanel | undefined;
  fastTag: FastTag['step'];
  /** A question stands over the board. */
  isAsking: boolean;
  /** The board is being edited: a letter typed beside a field must not tag. */
  isEditing: boolean;
}

/**
 * What a key does on the tagging screen; null where the player or nobody is meant. The key of a button that can't
 * be pressed now does nothing: the player would take the letter for a jump.
 */
export function tagCommand(key: Key, { board, fastTag, isAsking, isEditing }: TagScreen): TagCommand | null {
  if (key.ctrlKey || key.metaKey || key.altKey || fastTag === 'naming') return null;
  const characters = keyCharacters(key);
  if (characters.includes(FAST_TAG_KEY.toLowerCase())) {
    if (key.shiftKey) return null;
    return { do: isAsking || isEditing ? 'nothing' : 'toggleFastTag' };
  }
  for (const character of characters) {
    const button = board?.buttons.find(
      ({ shortcut, disabled }) => !disabled && shortcut?.toLowerCase() === character,
    );
    if (!button) continue;
    const isTaken = isAsking || isEditing || fastTag === 'running';
    return isTaken ? { do: 'nothing' } : { do: 'press', buttonId: button.id };
  }
  return null;
}

const OVERLAYS = '[role=dialog], [role=alertdialog], [role=menu], [role=listbox]';

/** Whether the focus is where letters are text, or where they choose an entry. */
export const takesLetters = (target: EventTarget | null): boolean =>
  isTextField(target) || (target instanceof Element && target.closest(OVERLAYS) !== null);

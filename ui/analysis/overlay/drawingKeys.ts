import { commandsByKey, type KeyCommand } from '../../core/controls/keyCommands';
import { latinKey } from '../../core/page/shortcutKeys';

type DrawingCommand =
  'confirmText' | 'escape' | 'finish' | 'delete' | 'duplicate' | 'next' | 'previous' | 'exit';

interface KeySituation {
  isPresenting: boolean;
  isWriting: boolean;
  /** An area or a link waits for its next corner. */
  hasChain: boolean;
  hasSelection: boolean;
  /** The brackets go from clip to clip then. */
  playsPlaylist: boolean;
  /** The focus is where keys are text, or in a panel that has them for itself. */
  isTyping: boolean;
  isInPanel: boolean;
}

type Key = Pick<KeyboardEvent, 'key' | 'code' | 'ctrlKey' | 'metaKey' | 'altKey' | 'shiftKey'>;

/** The first key of each stands on its button. */
export const PRESENTING_COMMANDS = {
  exit: { keys: ['Escape'] },
  next: { keys: [']', ' ', 'ArrowRight'] },
  previous: { keys: ['[', 'ArrowLeft'] },
} as const satisfies Partial<Record<DrawingCommand, KeyCommand>>;

const PRESENTING_COMMAND_OF_KEY = commandsByKey(PRESENTING_COMMANDS);

/** What a key does on the analysis screen; null where it is meant for somebody else. */
export function drawingCommand(event: Key, situation: KeySituation): DrawingCommand | null {
  const isCommand = event.ctrlKey || event.metaKey;
  const key = latinKey(event);
  if (situation.isWriting && (key === 'Escape' || (isCommand && key === 'Enter'))) return 'confirmText';
  if (situation.isTyping || situation.isInPanel || event.altKey) return null;
  if (isCommand) return key === 'c' && situation.hasSelection && !situation.isPresenting ? 'duplicate' : null;
  if (situation.isPresenting) return (!event.shiftKey && PRESENTING_COMMAND_OF_KEY.get(key)) || null;
  if (key === 'Escape') return 'escape';
  if (key === 'Enter') return situation.hasChain ? 'finish' : null;
  if (key === 'Delete' || key === 'Backspace') return situation.hasSelection ? 'delete' : null;
  if (situation.playsPlaylist) return null;
  return key === ']' ? 'next' : key === '[' ? 'previous' : null;
}

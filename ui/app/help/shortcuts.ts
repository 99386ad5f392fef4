/*
 * Builds the list of keyboard shortcuts for the help: lines derived from the player commands, with
 * fixed lines put between and after them. The commands bring their own keys and help texts, so a
 * change there shows up here.
 */
import { type KeyCommand, keyCaps } from '../../core/controls/keyCommands';
import type { Sport } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { PLAYER_COMMANDS } from '../../session/player/playerCommands';

interface Shortcut {
  /** One key cap each. */
  keys: readonly string[];
  /**
   * Also decides which commands share a line: texts are compared as objects, so two equal texts
   * written out separately give two lines.
   */
  text: InBothLanguages;
  sport?: Sport;
}

/** Commands with the same text share a line. */
function linesOf(commands: readonly KeyCommand[]): Shortcut[] {
  // Commands without a help text drop out here. The set keeps the order in which the texts first
  // appear.
  const texts = new Set(commands.flatMap(({ help }) => help ?? []));
  return [...texts].map((text) => {
    const together = commands.filter(({ help }) => help === text);
    // Takes the first key of each command, and shows a cap that several of them share just once.
    return { keys: [...new Set(together.flatMap(({ keys }) => keyCaps(keys[0] ?? '')))], text };
  });
}

/**
 * Takes the first line off the list, so the first player command with a help text has to be play
 * and pause.
 */
const [playPause, ...moves] = linesOf(Object.values(PLAYER_COMMANDS));

/**
 * Both sports have a line for the tag keys with the same caps; the sport on the line tells them
 * apart.
 */
export const SHORTCUTS: readonly Shortcut[] = [
  playPause!,
  { keys: ['Ctrl', 'Z'], text: { en: 'Undo', ar: 'تراجع' } },
  { keys: ['Ctrl', 'Y'], text: { en: 'Redo', ar: 'إعادة' } },
  ...moves,
  {
    keys: ['0–9 / A–Z'],
    text: { en: 'Tag button shortcuts', ar: 'اختصارات أزرار التاج' },
    sport: 'football',
  },
  {
    keys: ['0–9 / A–Z'],
    text: {
      en: 'Tag buttons to which you gave a key in edit mode',
      ar: 'أزرار التاج التي أعطيتها مفتاحاً في وضع التعديل',
    },
    sport: 'handball',
  },
  { keys: ['Esc'], text: { en: 'Close dialogs', ar: 'إغلاق النوافذ' } },
];

import { useEffect, useRef } from 'react';
import { takenKeys } from '../core/page/takenKeys';
import { type TagScreen, tagCommand, takesLetters } from './tagShortcuts';

interface TagShortcuts extends Omit<TagScreen, 'isAsking'> {
  isAsking: () => boolean;
  onToggleFastTag: () => void;
  onPress: (buttonId: string) => void;
}

/**
 * The keys of the tag buttons, and F. They are taken before any other listener of the page, since the player
 * uses the same letters, and a full-screen video hides the board but not its keys.
 */
export function useTagShortcuts(shortcuts: TagShortcuts) {
  const { board } = shortcuts;
  const keys = board?.buttons.flatMap(({ shortcut, disabled }) => (shortcut && !disabled ? [shortcut] : []));
  const taken = (keys ?? []).join('').toLowerCase();
  useEffect(() => {
    takenKeys.update(() => new Set(taken));
    return () => takenKeys.update(() => new Set());
  }, [taken]);

  const latest = useRef(shortcuts);
  latest.current = shortcuts;

  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      const { onToggleFastTag, onPress, isAsking, ...screen } = latest.current;
      if (event.isComposing || takesLetters(event.target)) return;
      const command = tagCommand(event, { ...screen, isAsking: isAsking() });
      if (!command) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      // A key that is held down is one press.
      if (event.repeat) return;
      if (command.do === 'press') onPress(command.buttonId);
      if (command.do === 'toggleFastTag') onToggleFastTag();
    };
    document.addEventListener('keydown', onKeyDown, true);
    return () => document.removeEventListener('keydown', onKeyDown, true);
  }, []);
}

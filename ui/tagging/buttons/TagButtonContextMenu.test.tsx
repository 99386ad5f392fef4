// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { LanguageProvider } from '../../core/texts/lang';
import { createTagButton } from '../../model/tagPanel';
import type { ButtonCommands } from '../boardEditing';
import { TagButton } from './TagButton';
import { TagButtonContextMenu } from './TagButtonContextMenu';

// Without the unmount, a board of an earlier test would stay in the document and getByRole would
// find two buttons of one name.
afterEach(cleanup);

/**
 * The count of 3 has to show up in the reset entry, and the descriptor stands for the buttons that
 * get no entry for sub-tags.
 */
const BUTTONS = [
  createTagButton({ id: 'pass', label: 'Pass', clickCount: 3 }),
  createTagButton({ id: 'long', label: 'Long', type: 'descriptor' }),
];

/**
 * Each call renders a whole new board, so a second call within one test needs cleanup() first. The
 * texts come back in menu order, without the separators.
 */
const askFor = (name: string, commands: ButtonCommands) => {
  render(
    <LanguageProvider>
      <TagButtonContextMenu buttons={BUTTONS} {...commands}>
        {BUTTONS.map((config) => (
          <TagButton key={config.id} config={config} isRecording={false} />
        ))}
      </TagButtonContextMenu>
    </LanguageProvider>,
  );
  fireEvent.contextMenu(screen.getByRole('button', { name }));
  return screen.getAllByRole('menuitem').map((entry) => entry.textContent);
};

test('the menu offers what there is a command for, and acts on its button', () => {
  const resetButtonCounter = vi.fn();
  expect(askFor('Pass', { resetButtonCounter })).toEqual(['Reset counter (3)']);
  fireEvent.click(screen.getByRole('menuitem'));
  expect(resetButtonCounter).toHaveBeenCalledExactlyOnceWith('pass');
  // Choosing an entry also closes the menu, which clears the id that the wrapper remembers.
  expect(screen.queryByRole('menu')).toBeNull();
});

test('only main buttons are given sub-tags', () => {
  // Both boards get the same commands, so the missing entry can only come from the type of the
  // button.
  const commands = { addLinkedSubTag: vi.fn(), deleteButton: vi.fn() };
  expect(askFor('Long', commands)).toEqual(['Delete']);
  cleanup();
  expect(askFor('Pass', commands)).toEqual(['Add a Sub Tag category', 'Delete']);
});

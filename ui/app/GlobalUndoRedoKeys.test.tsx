// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { PropsWithChildren } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { Dialog } from '../core/controls/Dialog';
import { Popover } from '../core/controls/Popover';
import { Sheet } from '../core/controls/Sheet';
import { LanguageProvider } from '../core/texts/lang';
import { GlobalUndoRedoKeys } from './GlobalUndoRedoKeys';

// The history hangs on the window, which the tests of this file share. Left in place, it would
// make the test without a history find one.
afterEach(() => {
  cleanup();
  Reflect.deleteProperty(window, '__drawingCanvasHistory');
});

// Each row is one key press. `calls` names the method that must run, and undefined means neither.
// `field` is the type of the input that has the focus of the press; without it the press lands on
// the body.
test.each([
  { name: 'Ctrl+Z', press: { key: 'z', ctrlKey: true }, calls: 'undo' },
  { name: 'Cmd+Z', press: { key: 'z', metaKey: true }, calls: 'undo' },
  { name: 'Ctrl+Shift+Z', press: { key: 'Z', ctrlKey: true, shiftKey: true }, calls: 'redo' },
  { name: 'Ctrl+Y', press: { key: 'y', ctrlKey: true }, calls: 'redo' },
  { name: 'Ctrl+Z on an Arabic keyboard', press: { key: 'ئ', code: 'KeyZ', ctrlKey: true }, calls: 'undo' },
  { name: 'Z alone', press: { key: 'z' }, calls: undefined },
  { name: 'Ctrl+Z in a text field', press: { key: 'z', ctrlKey: true }, field: 'text', calls: undefined },
  { name: 'Ctrl+Z on a slider', press: { key: 'z', ctrlKey: true }, field: 'range', calls: 'undo' },
])('$name', ({ press, field, calls }) => {
  const history = { undo: vi.fn(), redo: vi.fn() };
  Object.assign(window, { __drawingCanvasHistory: history });
  const { container } = render(
    <>
      <GlobalUndoRedoKeys />
      <input type={field} />
    </>,
  );
  // Either target works because the event bubbles up to the window, where the component listens.
  const target = field ? container.querySelector('input')! : document.body;
  // fireEvent returns false when a listener has called preventDefault, so true means that the
  // browser keeps its own action for the key.
  const unhandled = fireEvent.keyDown(target, press);
  expect(history.undo).toHaveBeenCalledTimes(calls === 'undo' ? 1 : 0);
  expect(history.redo).toHaveBeenCalledTimes(calls === 'redo' ? 1 : 0);
  expect(unhandled).toBe(calls === undefined);
});

test('without a history the key keeps its default action', () => {
  render(<GlobalUndoRedoKeys />);
  expect(fireEvent.keyDown(document.body, { key: 'z', ctrlKey: true })).toBe(true);
});

/**
 * Two presses follow in each case, one from inside the layer and one from the body. A dialog or
 * sheet must hold back both, hence 0; a popover lets both through, hence 2.
 */
const over = { open: true, onClose() {}, title: 'Over the page' };
test.each([
  {
    name: 'dialog',
    Over: ({ children }: PropsWithChildren) => <Dialog {...over}>{children}</Dialog>,
    undone: 0,
  },
  {
    name: 'sheet',
    Over: ({ children }: PropsWithChildren) => <Sheet {...over}>{children}</Sheet>,
    undone: 0,
  },
  {
    name: 'popover',
    Over: ({ children }: PropsWithChildren) => (
      <Popover open trigger={<i />}>
        {children}
      </Popover>
    ),
    undone: 2,
  },
])('while a $name is open, the key undoes $undone times', ({ Over, undone }) => {
  // Ctrl+Z asks for undo alone, so a history without redo is enough here.
  const history = { undo: vi.fn() };
  Object.assign(window, { __drawingCanvasHistory: history });
  render(
    <LanguageProvider>
      <GlobalUndoRedoKeys />
      <Over>
        <button type="button">Inside</button>
      </Over>
    </LanguageProvider>,
  );
  for (const target of [screen.getByText('Inside'), document.body]) {
    fireEvent.keyDown(target, { key: 'z', ctrlKey: true });
  }
  expect(history.undo).toHaveBeenCalledTimes(undone);
});

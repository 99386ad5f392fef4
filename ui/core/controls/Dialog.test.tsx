// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { LanguageProvider } from '../texts/lang';
import { Dialog } from './Dialog';
import { IconButton } from './IconButton';

// Without this, dialogs of earlier tests would stay in the document and queries by role would find
// several.
afterEach(cleanup);

const open = (children: React.ReactNode, onClose = () => {}) =>
  render(
    <LanguageProvider>
      <Dialog open onClose={onClose} title="Settings">
        {children}
      </Dialog>
    </LanguageProvider>,
  );

test('the first field takes the focus; the hidden one of a file leaves it to the dialog, and with it Escape', () => {
  // The file input comes first in the document, so the focus reaches Name only if the search skips
  // it.
  const { unmount } = open([<input key="file" type="file" hidden />, <input key="name" aria-label="Name" />]);
  expect(document.activeElement).toBe(screen.getByLabelText('Name'));
  unmount();
  // With no field to go to, the dialog element itself must take the focus, or key presses would
  // start outside it.
  open(<input type="file" hidden />);
  expect(document.activeElement).toBe(screen.getByRole('dialog'));
});

test('one press of Escape closes the dialog, also while the tip of a button in it is in sight', async () => {
  const onClose = vi.fn();
  open(<input aria-label="Name" />, onClose);
  const button = screen.getByRole('button', { name: 'Close' });
  // A key press comes before the focus, as when a user tabs to the button.
  fireEvent.keyDown(document.activeElement!, { key: 'Tab' });
  button.focus();
  // The tip must be in sight before Escape is pressed, or the test would cover only the plain
  // dialog.
  await screen.findByRole('tooltip');
  fireEvent.keyDown(button, { key: 'Escape' });
  expect(onClose).toHaveBeenCalledOnce();
});

test('Escape hides a tip and is still free for what the page does with it', async () => {
  render(<IconButton label="Back" icon={null} />, { wrapper: LanguageProvider });
  const button = screen.getByRole('button');
  button.focus();
  await screen.findByRole('tooltip');
  // fireEvent returns false when a handler prevented the default, so true shows that the tip left
  // the key unclaimed.
  const isFree = fireEvent.keyDown(button, { key: 'Escape' });
  expect(isFree).toBe(true);
  expect(screen.queryByRole('tooltip')).toBeNull();
});

test('Escape in a field that closes with it leaves the dialog open', () => {
  const onClose = vi.fn();
  // Only the first field carries the attribute that leaveToField looks for. The same key in the
  // second one then proves that the dialog still listens.
  open(
    [<input key="a" aria-label="Name" data-takes-escape />, <input key="b" aria-label="Other" />],
    onClose,
  );
  fireEvent.keyDown(screen.getByLabelText('Name'), { key: 'Escape' });
  expect(onClose).not.toHaveBeenCalled();
  fireEvent.keyDown(screen.getByLabelText('Other'), { key: 'Escape' });
  expect(onClose).toHaveBeenCalledOnce();
});

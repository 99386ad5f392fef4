// @vitest-environment happy-dom
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { LanguageProvider } from '../texts/lang';
import { Dialog } from './Dialog';

afterEach(cleanup);

const open = (children: React.ReactNode) =>
  render(
    <LanguageProvider>
      <Dialog open onClose={() => {}} title="Settings">
        {children}
      </Dialog>
    </LanguageProvider>,
  );

test('the first field takes the focus; the hidden one of a file leaves it to the dialog, and with it Escape', () => {
  const { unmount } = open([<input key="file" type="file" hidden />, <input key="name" aria-label="Name" />]);
  expect(document.activeElement).toBe(screen.getByLabelText('Name'));
  unmount();
  open(<input type="file" hidden />);
  expect(document.activeElement).toBe(screen.getByRole('dialog'));
});

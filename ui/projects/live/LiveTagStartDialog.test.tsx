// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { LanguageProvider } from '../../core/texts/lang';
import { saveHomeSport } from '../../model/homeSport';
import LiveTagStartDialog from './LiveTagStartDialog';

test('what was typed stays for the next opening, the rest follows the home screen', () => {
  // Gives the same tree for both states, so `rerender` keeps the mounted dialog and its state; a
  // fresh `render` would lose the typed name.
  const dialog = (open: boolean) => (
    <LanguageProvider>
      <LiveTagStartDialog
        open={open}
        onOpenChange={() => {}}
        userId="u1"
        projectId={null}
        onStarted={() => {}}
      />
    </LanguageProvider>
  );
  const { rerender } = render(dialog(true));
  fireEvent.change(screen.getByLabelText('Home team'), { target: { value: 'Al-Waha' } });
  rerender(dialog(false));
  // Changed while the dialog is closed: only the next opening may pick it up, and no sport was
  // chosen by hand that could cover it.
  saveHomeSport('handball');
  rerender(dialog(true));
  expect(screen.getByLabelText<HTMLInputElement>('Home team').value).toBe('Al-Waha');
  expect(screen.getByRole('radio', { name: 'Handball' }).getAttribute('aria-checked')).toBe('true');
});

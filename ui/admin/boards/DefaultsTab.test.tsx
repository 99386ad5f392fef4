// @vitest-environment happy-dom
import { fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { replaceBackendClient } from '../../core/data/backendClient';
import { LanguageProvider } from '../../core/texts/lang';
import { FIRST_DEFAULTS } from './appDefaults';
import { AdminDefaultsTab } from './DefaultsTab';

/**
 * Stands in for the one stored row that both operators read and write.
 */
let row: object = FIRST_DEFAULTS;
/**
 * Each step hands back the same request, so the chain may be called in any order. The answer is
 * worked out in throwOnError(), which means that an update changes the row just when the request
 * is carried through to its end.
 */
const answering = (answer: () => unknown) => {
  const request = {
    eq: () => request,
    select: () => request,
    maybeSingle: () => request,
    throwOnError: async () => ({ data: answer() }),
  };
  return request;
};
replaceBackendClient({
  from: () => ({
    select: () => answering(() => row),
    update: (change: object) =>
      answering(() => {
        row = { ...row, ...change };
        return [row];
      }),
  }),
});

test('two operators who change different defaults both keep their change', async () => {
  const [one, two] = ['ann', 'ben'].map((name) =>
    within(
      render(
        <LanguageProvider>
          <AdminDefaultsTab userId={name} />
        </LanguageProvider>,
      ).container,
    ),
  );
  fireEvent.click(await one!.findByText('Light'));
  fireEvent.click(await two!.findByText('Default Notifications'));
  // One after the other: the second save starts once no button is busy. By then Ben's form, loaded
  // before Ann's save, is out of date, which is the case under test.
  for (const operator of [one!, two!]) {
    fireEvent.click(operator.getByRole('button', { name: 'Save Defaults' }));
    await waitFor(() => expect(screen.queryByRole('button', { busy: true })).toBeNull());
  }
  expect(row).toMatchObject({ theme: 'light', show_notifications: false, updated_by: 'ben' });
  // What the other one has changed shows, too.
  expect(two!.getByRole('radio', { name: 'Light' }).getAttribute('aria-checked')).toBe('true');
});

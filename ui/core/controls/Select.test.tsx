// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { Select } from './Select';

// Every case renders into the same document, so without this the next `getByRole('combobox')`
// would find two.
afterEach(cleanup);

const HANDBALL = ['GK · حارس', 'LW · جناح يسار', 'RW · جناح يمين'];
const FOOTBALL = ['GK', 'CB', 'ST'];

// No handball name begins with ج, so words inside are searched: from GK the first press finds LW,
// the second RW. No football name has س, so `KeyS` becomes "S" and finds ST.
test.each([
  ['a word inside', HANDBALL, [{ key: 'ج', code: 'KeyJ' }], 'LW · جناح يسار'],
  ['the next one, when pressed again', HANDBALL, Array(2).fill({ key: 'ج', code: 'KeyJ' }), 'RW · جناح يمين'],
  ['the Latin letter of its key', FOOTBALL, [{ key: 'س', code: 'KeyS' }], 'ST'],
])('an Arabic letter finds %s', async (_, names, presses, found) => {
  const options = names.map((name) => ({ value: name, label: name }));
  render(<Select label="Position" value={names[0]!} onChange={() => {}} options={options} />);
  fireEvent.keyDown(screen.getByRole('combobox'), { key: 'Enter' });
  await screen.findByRole('listbox');
  // Each press goes to the option focused by the one before, where the next search starts.
  for (const press of presses) fireEvent.keyDown(document.activeElement!, press);
  expect(document.activeElement?.textContent).toBe(found);
});

// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { LanguageProvider } from '../../core/texts/lang';
import { SubTagCategoryEditor } from './SubTagCategoryEditor';

// Editors left in the document would make the queries by role and label find more than one match.
afterEach(cleanup);

const GROUPS = [{ category: 'Outcome', values: ['Won'] }];
const FACTORY = [{ category: 'Type', values: ['Long'] }];

/**
 * The `groups` prop stays the same after a change, so whatever the tests see afterwards comes from
 * the editor's own state.
 */
function edit(props: { onReset?: () => void } = {}) {
  const onChange = vi.fn();
  render(
    <LanguageProvider>
      <SubTagCategoryEditor groups={GROUPS} factoryGroups={FACTORY} onChange={onChange} {...props} />
    </LanguageProvider>,
  );
  return onChange;
}

const click = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

test('each change is handed over at once; what changes nothing is not', () => {
  const onChange = edit();
  const newValue = screen.getByPlaceholderText<HTMLInputElement>('New value…');
  // "won" differs from the existing "Won" only in its letters, so it is refused, but the field is
  // emptied all the same.
  fireEvent.change(newValue, { target: { value: 'won' } });
  click('Add');
  expect([newValue.value, onChange.mock.calls.length]).toEqual(['', 0]);

  click('Won');
  // The click swaps the chip for an input that keeps the old value as its label, even while other
  // text is typed.
  fireEvent.change(screen.getByLabelText('Won'), { target: { value: 'Lost' } });
  fireEvent.blur(screen.getByLabelText('Won'));
  expect(onChange).toHaveBeenCalledExactlyOnceWith([{ category: 'Outcome', values: ['Lost'] }]);
});

test('a new category waits for its values', async () => {
  edit();
  // The focus moves in an animation frame after the click, hence the wait below.
  fireEvent.change(screen.getByPlaceholderText('New category (e.g. Outcome)'), { target: { value: 'Foot' } });
  click('Category');
  await vi.waitFor(() =>
    expect(document.activeElement?.closest('section')?.getAttribute('aria-label')).toBe('Foot'),
  );
});

test('what undo takes back is gone from the open editor too', () => {
  const editor = (values: string[]) => (
    <LanguageProvider>
      <SubTagCategoryEditor groups={[{ category: 'Outcome', values }]} onChange={() => {}} />
    </LanguageProvider>
  );
  // The second render stands for an undo: the same editor stays mounted and gets shorter groups.
  const { rerender } = render(editor(['Won', 'Lost']));
  rerender(editor(['Won']));
  expect(screen.queryByRole('button', { name: 'Lost' })).toBeNull();
});

test('Escape leaves a value as it was', () => {
  const onChange = edit();
  click('Won');
  const field = screen.getByLabelText('Won');
  // Escape ends the editing through `blur()`, which has an effect only on the focused element.
  field.focus();
  fireEvent.change(field, { target: { value: 'Lost' } });
  fireEvent.keyDown(field, { key: 'Escape' });
  expect(screen.getByRole('button', { name: 'Won' })).toBeTruthy();
  expect(onChange).not.toHaveBeenCalled();
});

test('going back to the defaults is the caller’s, where it can do that', () => {
  const onReset = vi.fn();
  const onChange = edit({ onReset });
  click('Reset to defaults');
  expect(screen.getByRole('button', { name: 'Long' })).toBeTruthy();
  expect([onReset.mock.calls.length, onChange.mock.calls.length]).toEqual([1, 0]);

  // A second editor beside the first would make the reset button ambiguous.
  cleanup();
  const onChangeAlone = edit();
  click('Reset to defaults');
  expect(onChangeAlone).toHaveBeenCalledExactlyOnceWith(FACTORY);
});

// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { LanguageProvider } from '../texts/lang';
import { Button } from './Button';
import { ConfirmDialog } from './ConfirmDialog';
import { Dialog } from './Dialog';
import { Field } from './Field';
import { Hint } from './Hint';
import { Menu } from './Menu';
import { Select } from './Select';
import { Table } from './Table';
import { TextInput } from './TextInput';

// Tests share one document, so anything left mounted would turn up in the next test's queries by
// role. The stored language and the fake clock of the hint test end here too.
afterEach(() => {
  cleanup();
  localStorage.clear();
  vi.useRealTimers();
});

test('a busy button takes no clicks and sends no form, yet keeps its name', () => {
  const click = vi.fn();
  // If the form were sent after all, preventDefault would keep the environment from acting on it,
  // and the count would still show it.
  const submit = vi.fn((event: { preventDefault: () => void }) => event.preventDefault());
  render(
    <form onSubmit={submit}>
      <Button type="submit" busy onClick={click}>
        Save
      </Button>
    </form>,
  );
  // The query is a check as well: getByRole throws if the busy button has lost the name "Save".
  fireEvent.click(screen.getByRole('button', { name: 'Save' }));
  // Both counts are needed. A submit button sends its form as the default action of a click, so a
  // silent onClick alone would not prove that the form stayed.
  expect([click.mock.calls.length, submit.mock.calls.length]).toEqual([0, 0]);
});

test('a field ties label and error to its control', () => {
  render(
    <Field label="Email" hint="Work address" error="Invalid">
      <TextInput />
    </Field>,
  );
  const input = screen.getByLabelText('Email');
  expect(input.getAttribute('aria-invalid')).toBe('true');
  // The whole attribute is looked up as one id, so this holds only while the control is described
  // by a single element. With both a hint and an error given, the error takes the hint's place.
  expect(document.getElementById(input.getAttribute('aria-describedby')!)?.textContent).toBe('Invalid');
  expect(screen.queryByText('Work address')).toBeNull();
});

test('a list of choices may hold an empty value', () => {
  const choose = vi.fn();
  const options = [
    { value: '', label: 'All' },
    { value: 'home', label: 'Home' },
  ];
  const { rerender } = render(<Select label="Team" value="home" onChange={choose} options={options} />);
  fireEvent.keyDown(screen.getByRole('combobox', { name: 'Team' }), { key: 'Enter' });
  fireEvent.keyDown(screen.getByRole('option', { name: 'All' }), { key: 'Enter' });
  // One call with the empty string itself: a control that took '' for "nothing chosen" would
  // report another value or stay silent.
  expect(choose.mock.calls).toEqual([['']]);
  // The value comes from outside, so the choice shows only after a render with it. An empty value
  // must then show its own label, "All".
  rerender(<Select label="Team" value="" onChange={choose} options={options} />);
  expect(screen.getByRole('combobox').textContent).toContain('All');
});

test('a row is chosen by keyboard, a button inside it is left alone', () => {
  const open = vi.fn();
  render(
    <Table
      label="Events"
      rows={[{ id: 'a' }]}
      rowKey={(row) => row.id}
      onRowClick={open}
      columns={[{ key: 'x', title: 'X', cell: () => <button type="button">Delete</button> }]}
    />,
  );
  // The key event bubbles from the button up to the row, so the row has to tell its own keys from
  // those of a control inside it.
  fireEvent.keyDown(screen.getByText('Delete'), { key: 'Enter' });
  expect(open).not.toHaveBeenCalled();
  // Row 0 is the header; the single data row is at index 1.
  fireEvent.keyDown(screen.getAllByRole('row')[1]!, { key: 'Enter' });
  expect(open).toHaveBeenCalledWith({ id: 'a' });
});

test('while the answer is carried out the question cannot be left', () => {
  const close = vi.fn();
  // Both renders give the same tree with only `busy` changed, so the dialog stays mounted. The
  // second Escape proves that the key does reach onClose, and that the first was held back by
  // `busy` alone.
  const question = (busy: boolean) => (
    <LanguageProvider>
      <ConfirmDialog open busy={busy} title="Delete?" onClose={close} onConfirm={() => {}} />
    </LanguageProvider>
  );
  const { rerender } = render(question(true));
  fireEvent.keyDown(screen.getByRole('alertdialog'), { key: 'Escape' });
  expect(close).not.toHaveBeenCalled();
  rerender(question(false));
  fireEvent.keyDown(screen.getByRole('alertdialog'), { key: 'Escape' });
  expect(close).toHaveBeenCalledOnce();
});

/**
 * The dialog has no trigger and is mounted only while open, so nothing but the remembered focus
 * can lead back. From the menu this is harder: the entry that was chosen is gone by then, and the
 * focus belongs on the "More" button.
 */
function TwoWaysToAsk() {
  const [open, setOpen] = useState(false);
  return (
    <>
      <Button onClick={() => setOpen(true)}>Open</Button>
      <Menu trigger={<Button>More</Button>} items={[{ label: 'Ask', onSelect: () => setOpen(true) }]} />
      {open && <ConfirmDialog open title="Sure?" onClose={() => setOpen(false)} onConfirm={() => {}} />}
    </>
  );
}

test.each(['Open', 'More'])(
  'a dialog opened by "%s" takes the focus to its answer and gives it back',
  async (name) => {
    render(<TwoWaysToAsk />, { wrapper: LanguageProvider });
    const button = screen.getByRole('button', { name });
    // fireEvent.click sends only the event and moves no focus, unlike a real click. Without this
    // line there would be no place to return to.
    button.focus();
    if (name === 'Open') fireEvent.click(button);
    else {
      fireEvent.keyDown(button, { key: 'Enter' });
      fireEvent.click(await screen.findByRole('menuitem', { name: 'Ask' }));
    }
    const question = await screen.findByRole('alertdialog');
    expect(document.activeElement?.textContent).toBe('Confirm');
    fireEvent.keyDown(question, { key: 'Escape' });
    // The focus may come back after the key event has been handled, so this waits for it.
    await waitFor(() => expect(document.activeElement).toBe(button));
  },
);

// A hidden input can't take the focus. If the dialog picked it as its first field, the focus would
// stay on the page behind; the dialog itself must have it instead.
test('a dialog never leaves the focus behind it for a field that nobody sees', () => {
  render(
    <Dialog open title="Settings" onClose={() => {}}>
      <input type="file" hidden />
    </Dialog>,
    { wrapper: LanguageProvider },
  );
  expect(document.activeElement).toBe(screen.getByRole('dialog'));
});

test('a hint waits 280 ms and speaks the language of the interface', () => {
  vi.useFakeTimers();
  localStorage.setItem('zv_lang', 'ar');
  render(
    <LanguageProvider>
      <Hint en="Undo" ar="تراجع">
        <button type="button">x</button>
      </Hint>
    </LanguageProvider>,
  );
  fireEvent.pointerMove(screen.getByText('x'), { pointerType: 'mouse' });
  // 279 ms and then 1 ms more pin the delay to exactly 280. `void` keeps the timer call's return
  // value from act, which looks at what its callback returns.
  act(() => void vi.advanceTimersByTime(279));
  expect(screen.queryByRole('tooltip')).toBeNull();
  act(() => void vi.advanceTimersByTime(1));
  expect(screen.getByRole('tooltip').textContent).toBe('تراجع');
});

// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { MemoryRouter } from 'react-router-dom';
import { toast } from 'sonner';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { replaceBackendClient } from '../core/data/backendClient';
import { LanguageProvider } from '../core/texts/lang';
import { AdminConsole } from './AdminConsole';

type Answer = { data: unknown; error: { message: string } | null };
/**
 * One mock answers for the whole backend. It is put in place while the module loads, before any
 * console is rendered; reads through `from` give an empty list.
 */
const rpc = vi.fn();
replaceBackendClient({ rpc, from: () => ({ select: async () => ({ data: [], error: null }) }) });

/**
 * The address follows from the id, so `account('ann')` is the row that tests find by `/ann@/`.
 */
const account = (user_id: string) => ({
  user_id,
  email: `${user_id}@example.org`,
  project_count: 0,
  match_count: 0,
  event_count: 0,
});

/** What each function answers; a promise answers when the test wants it. */
let answers: Record<string, (args: Record<string, string>) => unknown>;
// The table is built anew each time, so an answer that one test replaces does not reach the next.
beforeEach(() => {
  answers = {
    admin_my_staff_level: () => 'full',
    admin_list_accounts: () => ['ann', 'ben'].map(account),
    admin_user_workspace: ({ p_user_id }) => account(p_user_id!),
  };
  // The answer is looked up when the call comes, so a test may replace it after rendering. A
  // function without an entry gives `data: null` and no error. One that throws or rejects still
  // resolves, with the error beside the data, which is the form the console has to handle.
  rpc.mockImplementation(async (name: string, args: Record<string, string>): Promise<Answer> => {
    try {
      return { data: (await answers[name]?.(args)) ?? null, error: null };
    } catch (error) {
      return { data: null, error: error as Error };
    }
  });
});
// Without this the console of the last test would stay in the document, and queries on `screen`
// would find two.
afterEach(cleanup);

/**
 * The wanted tab goes in by the address, which the console reads when it mounts. This returns
 * before the answers are in, so most of what follows has to be awaited.
 */
const open = (tab: string) =>
  render(
    <LanguageProvider>
      <MemoryRouter initialEntries={[`/admin?tab=${tab}`]}>
        <AdminConsole user={{ id: 'me', email: 'me@example.org' }} />
      </MemoryRouter>
    </LanguageProvider>,
  );

const sections = () =>
  within(screen.getByRole('navigation'))
    .getAllByRole('button')
    .map((button) => button.textContent);
const FOR_ALL_STAFF = ['Overview', 'Accounts', 'All projects', 'Audit log', 'System health'];

test('until the level is known nothing more shows than support may see, and a wanted tab waits', async () => {
  // The empty function holds the place until the rpc is called; from then on `answer` is the
  // promise's own resolve.
  let answer = (_: string) => {};
  answers.admin_my_staff_level = () => new Promise((resolve) => (answer = resolve));
  open('texts');
  expect(sections()).toEqual(FOR_ALL_STAFF);
  // No heading means that the waiting sign stands in for the section: `texts` is not allowed yet,
  // but it is not given up either.
  expect(screen.queryByRole('heading', { level: 1 })).toBeNull();
  await act(async () => answer('full'));
  expect(sections()).toHaveLength(11);
  expect(screen.getByRole('heading', { level: 1 }).textContent).toBe('Texts');
});

// An unknown level and a failed read must both end where support does, with the five sections,
// never with more.
test.each([
  ['sales', () => 'sales'],
  ['support', () => 'support'],
  ['a failure', () => Promise.reject(new Error('no line'))],
  ['a level of the future', () => 'trainee'],
])('%s leads from a tab of full admins to the overview', async (_, level) => {
  answers.admin_my_staff_level = level;
  open('staff');
  expect((await screen.findByRole('heading', { level: 1 })).textContent).toBe('Overview');
  expect(sections()).toEqual(FOR_ALL_STAFF);
});

test.each(['audit', 'staff'])(
  'the tab "%s" says that it could not be read, not that there is nothing',
  async (tab) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // Both functions get the same answer, so one test body serves either tab.
    answers.admin_list_audit = answers.admin_list_staff = () => Promise.reject(new Error('Failed to fetch'));
    open(tab);
    expect((await screen.findByRole('alert')).textContent).toMatch(/Could not reach the server/);
    answers.admin_list_audit = answers.admin_list_staff = () => [];
    // The press raises the refresh count, which is the `key` of these tabs, so the tab mounts anew
    // and reads the empty list set just above.
    fireEvent.click(screen.getByRole('button', { name: 'Refresh' }));
    await screen.findByText(/^No (entries yet|staff listed)/);
    expect(screen.queryByRole('alert')).toBeNull();
  },
);

test('defaults that could not be read are not saved over', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  open('defaults');
  await screen.findByRole('alert');
  // With the button there, one press could replace stored defaults that nobody has seen.
  expect(screen.queryByRole('button', { name: 'Save Defaults' })).toBeNull();
});

// Only the open tab is mounted, so going to the overview takes the form away; the draft has to be
// kept outside it.
test('edits that are not saved outlive a look at another tab', async () => {
  open('announcement');
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  // Looked up at each use, because the input after the return is a new element.
  const title = () => screen.findByLabelText<HTMLInputElement>('Title EN');
  fireEvent.change(await title(), { target: { value: 'New season' } });
  press('Overview');
  press('Announcement');
  expect((await title()).value).toBe('New season');
  expect(screen.getByText('Unsaved changes')).toBeTruthy();

  press('Save');
  await waitFor(() => expect(screen.queryByText('Unsaved changes')).toBeNull());
  expect(rpc).toHaveBeenCalledWith('admin_set_app_config', {
    p_key: 'announcement',
    p_value: expect.objectContaining({ titleEn: 'New season' }),
  });
});

test('a project can be handed to accounts that the list beside it does not show', async () => {
  const project = { id: 'cup', name: 'Cup', match_count: 1, event_count: 2, created_at: '2026-05-01' };
  answers.admin_user_workspace = () => ({ ...account('ann'), projects: [project] });
  // Without a search every name matches the empty string, so both accounts come; 'ann' leaves one.
  answers.admin_list_accounts = ({ p_search }) =>
    ['ann', 'ben'].filter((name) => name.includes(p_search ?? '')).map(account);
  open('accounts');
  const search = await screen.findByRole('searchbox');
  fireEvent.change(search, { target: { value: 'ann' } });
  fireEvent.keyDown(search, { key: 'Enter' });
  // Ben has to be gone from the list first, or the option found at the end could have come from
  // there.
  await waitFor(() => expect(screen.queryByRole('button', { name: /ben@/ })).toBeNull());
  fireEvent.click(await screen.findByRole('button', { name: /ann@/ }));
  fireEvent.click(await screen.findByRole('button', { name: 'Move to' }));
  fireEvent.keyDown(await screen.findByRole('combobox', { name: 'Move ownership to:' }), { key: 'b' });
  expect(await screen.findByRole('option', { name: 'ben@example.org' })).toBeTruthy();
});

test('the account pressed last is shown, however late the other one comes', async () => {
  // Keeps the resolve of each request under its account, so that the test chooses the order of the
  // answers.
  const waiting: Record<string, (answer: unknown) => void> = {};
  answers.admin_user_workspace = ({ p_user_id }) =>
    new Promise((resolve) => {
      waiting[p_user_id!] = resolve;
    });
  open('accounts');
  const press = async (name: string) =>
    fireEvent.click(await screen.findByRole('button', { name: new RegExp(`${name}@`) }));
  await press('ann');
  await press('ben');
  // Ben was pressed last but is answered first; Ann's late answer must not take his place.
  await act(async () => waiting.ben!(account('ben')));
  await act(async () => waiting.ann!(account('ann')));
  const details = screen.getByRole('region', { name: 'Account details' });
  expect(within(details).getByRole('heading', { level: 2 }).textContent).toBe('ben@example.org');

  // One that can't be opened leaves the last one there.
  const told = vi.spyOn(toast, 'error').mockImplementation(() => '');
  vi.spyOn(console, 'error').mockImplementation(() => {});
  answers.admin_user_workspace = () => Promise.reject(new Error('This account no longer exists.'));
  await press('ann');
  // Waiting for the message proves that the failure has been handled. Without it the heading could
  // be right merely because nothing had happened yet.
  await waitFor(() => expect(told).toHaveBeenCalledWith('This account no longer exists.', expect.anything()));
  expect(screen.getByRole('heading', { level: 2, name: 'ben@example.org' })).toBeTruthy();
});

test('the account that the backend names as the owner is marked, and keeps its rights', async () => {
  let answer = (_: string) => {};
  answers.admin_owner_email = () => new Promise((resolve) => (answer = resolve));
  const president = { ...account('president'), is_admin: true };
  answers.admin_list_accounts = () => [president, account('ann')];
  answers.admin_user_workspace = () => president;
  open('accounts');
  const row = await screen.findByRole('button', { name: /president@/ });
  expect(within(row).queryByText('OWNER')).toBeNull();
  await act(async () => answer('President@example.org'));
  expect(within(row).getByText('OWNER')).toBeTruthy();
  // Exactly one, so Ann's row has not been marked along with the owner's.
  expect(screen.getAllByText('OWNER')).toHaveLength(1);
  fireEvent.click(row);
  expect(await screen.findByRole('button', { name: 'Revoke admin' })).toHaveProperty('disabled', true);
});

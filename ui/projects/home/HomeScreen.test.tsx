// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { expectAccount } from '../../core/data/accountArrival';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { applyFeatureSwitches } from '../../core/platform/featureVisibility';
import { ThemeProvider } from '../../core/settings/theme';
import { takeInitialWorkspaceTab, type WorkspaceView } from '../../core/settings/workspaceTab';
import { LanguageProvider } from '../../core/texts/lang';
import { createFakeMatchData } from '../../session/testMatchData';
import { HomeScreen } from './HomeScreen';

/**
 * Replaced before each test. The adapter is fetched through the function, so the screen reads the
 * store of the current test.
 */
let data = createFakeMatchData();
replaceDataAdapter(() => data.adapter);

/**
 * Shared by the tests and not cleared between them. A test that checks the full list of calls has
 * to clear it first; the others look at the last call only.
 */
const openMatch = vi.fn();

beforeEach(() => {
  // The id doubles as creation time, so a higher id means a newer match. The empty away team is
  // shown as '?', by which the tests find the cards.
  const match = (id: string, home: string, sport: string | null) => ({
    id,
    user_id: 'u1',
    home_team_name: home,
    away_team_name: '',
    created_at: Number(id),
    sport,
  });
  // Ten matches without a sport, which count as football, against a limit of eight. The handball
  // match is the newest of them all, so it would come first if the sport were not looked at.
  const football = Array.from({ length: 10 }, (_, index) => match(`${index}`, `F${index}`, null));
  data = createFakeMatchData({ matches: [...football, match('20', 'H1', 'handball')] });
});

// Feature switches and browser storage outlive an unmounted screen. Without this a chosen sport or
// a kept scroll position would carry over into the next test.
afterEach(() => {
  cleanup();
  applyFeatureSwitches(null);
  localStorage.clear();
  sessionStorage.clear();
});

/**
 * Each call gets a new query client unless the test brings one, so no list is answered from the
 * cache of an earlier test.
 */
function openHome(views: WorkspaceView[] = ['tag', 'analysis', 'dashboard'], client = new QueryClient()) {
  const nothing = () => {};
  render(
    <QueryClientProvider client={client}>
      <ThemeProvider>
        <LanguageProvider>
          <HomeScreen
            userId="u1"
            projectsOpen={false}
            views={views}
            onOpenMatch={openMatch}
            onSelectProject={nothing}
            onEditMatch={nothing}
            onShowProjects={nothing}
            onOpenShared={nothing}
          />
        </LanguageProvider>
      </ThemeProvider>
    </QueryClientProvider>,
  );
}

/**
 * Two characters are enough for 'F9' or 'H1'. queryAll gives an empty list where getAll would
 * throw, so this can also be asked before the matches are there.
 */
const shownMatches = () =>
  screen.queryAllByRole('button', { name: / vs \?/ }).map((card) => card.textContent?.slice(0, 2));
const settled = () => waitFor(() => expect(shownMatches()).not.toEqual([]));

test('the newest eight matches of the sport; a deleted one leaves a gap until the next reading', async () => {
  openHome();
  await settled();
  expect(shownMatches()).toEqual(['F9', 'F8', 'F7', 'F6', 'F5', 'F4', 'F3', 'F2']);

  // The second card is F8. Once the dialog is open it has a Delete button of its own, the last one
  // on the page, hence at(-1) below.
  fireEvent.click(screen.getAllByRole('button', { name: 'Delete' })[1]!);
  const question = await screen.findByRole('alertdialog');
  expect(question.textContent).toContain('Delete match "F8 vs ?"?');
  fireEvent.click(screen.getAllByRole('button', { name: 'Delete' }).at(-1)!);
  // Seven cards and no F1: the list closes up, but the ninth match does not move in.
  await waitFor(() => expect(shownMatches()).toEqual(['F9', 'F7', 'F6', 'F5', 'F4', 'F3', 'F2']));
  expect(data.table('matches').has('8')).toBe(false);
});

test('matches of one name and day are told apart by their time and video', async () => {
  data.table('match_videos').set('v', { id: 'v', match_id: '9', user_id: 'u1', file_name: 'final.mp4' });
  // A name made by the app for a recording tells the user nothing, so card 8 must end with the
  // time. The same goes for LIVE_CAMERA on card 7.
  const recording = { id: 'w', match_id: '8', user_id: 'u1', file_name: 'live-tag-8-1798265729113.webm' };
  data.table('match_videos').set('w', recording);
  data.table('match_videos').set('x', { id: 'x', match_id: '7', user_id: 'u1', file_name: 'LIVE_CAMERA' });
  const match = data.table('matches');
  // Matches 7, 8 and 9 now share name and day. F6 stays unique and shows neither time nor video,
  // so its card ends with the sport.
  for (const id of ['8', '7']) match.set(id, { ...match.get(id), home_team_name: 'F9' } as never);
  openHome();
  await settled();
  const card = (index: number) => screen.getAllByRole('button', { name: / vs \?/ })[index]?.textContent;
  expect([card(0), card(1), card(2), card(3)]).toEqual([
    expect.stringMatching(/\d\d:\d\d · final.mp4$/),
    expect.stringMatching(/\d\d:\d\d$/),
    expect.stringMatching(/\d\d:\d\d$/),
    expect.stringMatching(/Football$/),
  ]);
});

test('a sport that is switched off gives way, and the choice is kept', async () => {
  // Has to be stored before the screen opens, so that the choice is found at its start.
  localStorage.setItem('zv_home_sport', 'handball');
  openHome();
  await settled();
  expect(shownMatches()).toEqual(['H1']);
  // The list falls back to football at once, without overwriting the stored choice, so handball
  // can return when it is switched on again.
  act(() => applyFeatureSwitches({ sports: { football: true, handball: false } }));
  expect(shownMatches()).toHaveLength(8);
  expect(screen.queryByRole('radio', { name: 'Handball' })).toBeNull();
  expect(localStorage.getItem('zv_home_sport')).toBe('handball');
});

test('a match opens only in views that there are', async () => {
  // Two reasons for a missing view meet here: tag is asked for but switched off, and analysis is
  // switched on but not among the views. The quick match goes along with tag, which it would open.
  act(() => applyFeatureSwitches({ modules: { tag: false } }));
  openHome(['tag', 'dashboard']);
  await settled();
  expect(screen.queryByRole('button', { name: /^Quick match/ })).toBeNull();
  expect(screen.queryByRole('button', { name: 'Tag' })).toBeNull();
  expect(screen.queryByRole('button', { name: 'Analysis' })).toBeNull();
  fireEvent.click(screen.getAllByRole('button', { name: 'Reports' })[0]!);
  // The first Reports button belongs to the newest match, '9'. The view does not travel with the
  // call but is left behind for the workspace to pick up.
  expect([openMatch.mock.lastCall, takeInitialWorkspaceTab()]).toEqual([['9'], 'dashboard']);
});

test.each([
  ['opens where it was asked for', false],
  ['pulls nobody back who has opened another match meanwhile', true],
])('a quick match that takes its time %s', async (_, isLeft) => {
  openMatch.mockClear();
  openHome();
  let store = () => {};
  // Holds the write back until store() is called. The promise runs its function at once, so store
  // is the real one before the button is clicked.
  data.faults.beforeWrite = new Promise<void>((resolve) => {
    store = resolve;
  });
  fireEvent.click(screen.getByRole('button', { name: /^Quick match · Tag/ }));
  // Unmounting stands for the user having gone elsewhere while the match is being saved.
  if (isLeft) cleanup();
  store();
  const stored = () =>
    [...data.table('matches').values()].find(({ competition }) => competition === 'Quick tag');
  await waitFor(() => expect(stored()).toBeDefined());
  // Lets the work that follows the write finish. Without it the case that expects no call could
  // pass merely because it looked too early.
  await act(async () => {});
  expect(openMatch.mock.calls).toEqual(isLeft ? [] : [[stored()!.id]]);
  expect(takeInitialWorkspaceTab()).toBe(isLeft ? null : 'tag');
});

test('whoever comes back finds the screen where it was left', () => {
  openHome();
  const main = screen.getByRole('main');
  main.scrollTop = 300;
  // Setting scrollTop by hand is followed by the event that a real scroll would send. The screen
  // is then unmounted, so the 300 must have been kept outside it.
  fireEvent.scroll(main);
  cleanup();
  openHome();
  expect(screen.getByRole('main').scrollTop).toBe(300);
});

test('on a new computer an empty list does not say that there are no matches', async () => {
  data = createFakeMatchData();
  // Says that the work of this account is still on its way. Until that is taken back, an empty
  // list may only mean that nothing has arrived yet.
  expectAccount('u1');
  openHome();
  expect(await screen.findByText('Fetching your work from your account…')).toBeTruthy();
  act(() => expectAccount(undefined));
  expect(screen.getByText(/^No matches yet/)).toBeTruthy();
});

test('a list that was empty before the first match does not say so again', async () => {
  data = createFakeMatchData();
  const client = new QueryClient();
  // The key must be the one the screen reads, or the empty lists are not used. They are shown at
  // once while a new reading runs; the first check comes right after rendering, before that
  // reading can answer, and the second waits for it.
  client.setQueryData(['recentMatches', 'u1'], { football: [], handball: [] });
  openHome(undefined, client);
  expect(screen.queryByText(/^No matches yet/)).toBeNull();
  expect(await screen.findByText(/^No matches yet/)).toBeTruthy();
});

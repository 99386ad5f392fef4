// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { NoticeLine } from '../../core/controls/NoticeLine';
import { replaceDataAdapter } from '../../core/data/getDataAdapter';
import { LanguageProvider } from '../../core/texts/lang';
import { createFakeMatchData } from '../../session/testMatchData';
import MatchEditPage from './MatchEditPage';

/**
 * Replaced by the tests before they open the page, so rows and faults of one test do not reach the
 * next.
 */
let data = createFakeMatchData();
// The adapter is looked up through a function at the time of use, so assigning a new data above is
// enough; registering an adapter object would pin the first one.
replaceDataAdapter(() => data.adapter);

// Unmounts the page after a test. Otherwise its buttons would stay in the document and the role
// queries of the next test would find them too.
afterEach(cleanup);

/**
 * Opens the page for match m1 on whatever data holds by then, so fill data first. The returned
 * mock stands for leaving; it does not unmount the page, which is why a test can go on looking at
 * it afterwards.
 */
function openPage() {
  const onBack = vi.fn();
  // A fresh client per page keeps query results from passing between tests. Without retries a
  // failed load shows its problem at once instead of after repeated waiting.
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  // NoticeLine is rendered beside the page, so notices and their "Undo" button can be found and
  // pressed.
  render(
    <QueryClientProvider client={client}>
      <LanguageProvider>
        <MatchEditPage matchId="m1" userId="u1" onBack={onBack} />
        <NoticeLine />
      </LanguageProvider>
    </QueryClientProvider>,
  );
  return onBack;
}

test('nothing can be saved before the match is loaded', async () => {
  // The failure is provoked, so its log output is kept out of the test run.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // No match m1 is in the store, which makes the load fail.
  data = createFakeMatchData();
  openPage();
  const again = await screen.findByRole('button', { name: 'Try again' });
  expect(screen.queryByRole('button', { name: 'Save changes' })).toBeNull();

  // The row is put in after the failure, so pressing "Try again" must really load anew to show
  // "Reds".
  data.table('matches').set('m1', { id: 'm1', home_team_name: 'Reds', away_team_name: 'Blues' });
  fireEvent.click(again);
  expect((await screen.findByLabelText<HTMLInputElement>('Home team')).value).toBe('Reds');
});

test('a failed save keeps the page and its edits', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  data = createFakeMatchData({ matches: [{ id: 'm1', home_team_name: 'Reds', away_team_name: 'Blues' }] });
  const onBack = openPage();
  const home = await screen.findByLabelText<HTMLInputElement>('Home team');
  fireEvent.change(home, { target: { value: 'Greens' } });
  // From here on writes fail, while the page has already loaded its match.
  data.faults.onWrite = () => {
    throw new Error('offline');
  };
  const save = () => fireEvent.click(screen.getByRole('button', { name: 'Save changes' }));
  save();
  // The button reads "Saving…" during the save, so finding it under its old name means the attempt
  // is over and the checks below do not come too early.
  await screen.findByRole('button', { name: 'Save changes' });
  // The same input element is read again: had the form been mounted anew, its typed value would
  // have been lost.
  expect([onBack.mock.calls.length, home.value]).toEqual([0, 'Greens']);

  // With writing possible again, a second press must store the edit that outlived the failure.
  data.faults.onWrite = () => {};
  save();
  await waitFor(() => expect(onBack).toHaveBeenCalled());
  expect(data.table('matches').get('m1')).toMatchObject({ home_team_name: 'Greens' });
});

test('a squad is typed without a mouse, from number to number', async () => {
  data = createFakeMatchData({ matches: [{ id: 'm1', home_team_name: 'Reds', away_team_name: 'Blues' }] });
  openPage();
  // Types into whatever has the focus, as a user without a mouse would. A wrong step of the focus
  // therefore sends the text to the wrong field.
  const type = (text: string) => {
    fireEvent.change(document.activeElement!, { target: { value: text } });
    fireEvent.keyDown(document.activeElement!, { key: 'Enter' });
  };
  // Waits, because a new row has to be rendered before its field can take the focus. row counts
  // over both squads in page order, home first.
  const focused = (name: string, row: number) =>
    waitFor(() => expect(document.activeElement).toBe(screen.getAllByLabelText(name)[row]));
  fireEvent.click((await screen.findAllByRole('button', { name: 'Add player' }))[0]!);
  await focused('Shirt number', 0);
  type('7');
  await focused('Player name', 0);
  type('Sami');
  // Enter in the name of the last row has added a second row and gone to its number.
  await focused('Shirt number', 1);
  // Two more Enters with nothing typed must not add a third row.
  type('');
  type('');
  expect(screen.getAllByLabelText('Shirt number')).toHaveLength(2);
});

test('a player who gets the number of another one of his team is told of', async () => {
  data = createFakeMatchData({
    matches: [{ id: 'm1', home_team_name: 'Lions', away_team_name: 'Blues' }],
    players: [
      { id: 'p1', match_id: 'm1', team: 'home', name: 'Lions 7', number: 7 },
      { id: 'p2', match_id: 'm1', team: 'away', name: 'Blues 7', number: 7 },
    ],
  });
  openPage();
  fireEvent.click((await screen.findAllByRole('button', { name: 'Add player' }))[0]!);
  // Index 1 is the new home row, after the stored home player. The digit is the Arabic-Indic
  // seven, so it has to be read as the same number as 7.
  fireEvent.change(screen.getAllByLabelText('Shirt number')[1]!, { target: { value: '٧' } });
  // The new row has no name yet and does not count as a double.
  expect(screen.queryByText(/same number/)).toBeNull();
  fireEvent.change(screen.getAllByLabelText('Player name')[1]!, { target: { value: 'Seif Adel' } });
  // getByText fails on several matches, so this also shows that the away player with number 7
  // brings up no second note.
  expect(screen.getByText('More than one player has the same number: 7.')).toBeTruthy();
});

test('a player without a name is told not to be saved, unless he is stored already', async () => {
  data = createFakeMatchData({
    matches: [{ id: 'm1', home_team_name: 'Reds', away_team_name: 'Blues' }],
    players: [{ id: 'p1', match_id: 'm1', team: 'home', name: '', number: 4 }],
  });
  openPage();
  fireEvent.click((await screen.findAllByRole('button', { name: 'Add player' }))[0]!);
  fireEvent.change(screen.getAllByLabelText('Shirt number')[1]!, { target: { value: '7' } });
  const names = screen.getAllByLabelText<HTMLInputElement>('Player name');
  // p1 is stored without a name and keeps the plain placeholder; the added row has a number but no
  // name and warns.
  expect(names.map(({ placeholder }) => placeholder)).toEqual(['Player name', 'Not saved without a name']);
});

test('what was typed is not thrown away by "Back" without a question', async () => {
  data = createFakeMatchData({ matches: [{ id: 'm1', home_team_name: 'Reds', away_team_name: 'Blues' }] });
  const onBack = openPage();
  fireEvent.change(await screen.findByLabelText('Home team'), { target: { value: 'Greens' } });
  // Must be cancelable, or preventDefault would have no effect and defaultPrevented would stay
  // false.
  const closing = new Event('beforeunload', { cancelable: true });
  window.dispatchEvent(closing);
  expect(closing.defaultPrevented).toBe(true);

  const back = () => fireEvent.click(screen.getByRole('button', { name: 'Back' }));
  back();
  fireEvent.click(await screen.findByRole('button', { name: 'Cancel' }));
  // The first question has to be gone before "Back" is pressed again, so that the next one found
  // is a new one.
  await waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull());
  expect(onBack).not.toHaveBeenCalled();
  back();
  fireEvent.click(await screen.findByRole('button', { name: 'Leave' }));
  await waitFor(() => expect(onBack).toHaveBeenCalled());
});

test('a removed player is asked about with his events, and comes back to them even after saving', async () => {
  const players = ['p1', 'p2'].map((id) => ({
    id,
    match_id: 'm1',
    team: 'home',
    name: `Sami ${id}`,
    number: 7,
  }));
  data = createFakeMatchData({
    matches: [{ id: 'm1', home_team_name: 'Reds', away_team_name: 'Blues' }],
    players,
    match_events: [
      { id: 'e1', match_id: 'm1', player_id: 'p1' },
      { id: 'e2', match_id: 'm1', player_id: 'p2', sub_tags: [{ category: '__receiver', value: 'p1' }] },
    ],
  });
  const onBack = openPage();
  // The dialog's button bears the same name as the ones in the rows. The question is rendered
  // after the squads, so its button is the last of them; without dialog the first row is meant,
  // p1.
  const press = async (name: string, dialog?: true) => {
    const buttons = await screen.findAllByRole('button', { name });
    fireEvent.click((dialog ? buttons.at(-1) : buttons[0])!);
  };
  // The count of 2 is e1, which is p1's own event, and e2, which belongs to p2 but names p1 as
  // receiver in its sub_tags.
  const remove = async () => {
    await press('Remove player');
    await screen.findByText('2 events will show no player.');
    await press('Remove player', true);
    await screen.findByText('Sami p1 removed from the squad');
  };
  // First round: undone before saving, so the row returns to the form.
  await remove();
  await press('Undo');
  expect(await screen.findByDisplayValue('Sami p1')).toBeTruthy();

  await remove();
  await press('Save changes');
  await waitFor(() => expect(onBack).toHaveBeenCalled());
  // Second round: the save has deleted p1 from the store, so "Undo" now has to write him back.
  expect([...data.table('players').keys()]).toEqual(['p2']);
  await press('Undo');
  await screen.findByText('Back in the squad');
  // He returns under his old id, which is what e1 and e2 refer to.
  expect(data.table('players').get('p1')).toMatchObject(players[0]!);
});

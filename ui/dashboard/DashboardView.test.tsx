// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { notifyAdminConfigUpdated } from '../boards/panelEvents';
import { persistPanelsLocal } from '../boards/panelStorage';
import { backendClient } from '../core/data/backendClient';
import { replaceDataAdapter } from '../core/data/getDataAdapter';
import type { MatchEvent } from '../core/data/records';
import { LanguageProvider } from '../core/texts/lang';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { readMatch } from '../model/samples/matchText';
import { DEFAULT_MATCH } from '../model/sport';
import { videoLine } from '../reports/pieces';
import { ShownMatch, useMatchClockStore, useMatchData, useMatchOperations } from '../session/MatchContext';
import { StaticMatchProvider } from '../session/StaticMatchProvider';
import { createFakeMatchData } from '../session/testMatchData';
import { useVideoStore } from '../session/videos/VideoSourceProvider';
import DashboardView from './DashboardView';

/**
 * vi.mock is moved above the imports, so its factory can't use an ordinary constant of this
 * module; vi.hoisted creates the mock early enough. The mock reports "printed" at once, which ends
 * an export within the same call.
 */
const printed = vi.hoisted(() => vi.fn((_report, onEnd) => onEnd('printed')));
// The other exports of the module stay real; the one that would produce a PDF is replaced.
vi.mock('../reports/exportReport', async (original) => ({
  ...(await original<object>()),
  exportProPanelReportPdf: printed,
}));

/**
 * The stored row and the signed-in session must carry the same id, or the boards of the account
 * would not belong to this user.
 */
const USER = 'u1';

// Whatever a test leaves in the page or in local storage must not reach the next one.
afterEach(() => {
  cleanup();
  localStorage.clear();
});

/**
 * Four phase tags and one pass, with the second half starting at 3000. Three phase tags carry an
 * outcome, two successes and one failure; the high press at 40 has none. The counts expected below
 * rest on these lines.
 */
const { events, homePlayers, awayPlayers } = readMatch(`
  5 home match-start 1st_Half
  10-22 home phase-build-up Outcome=Success
  30-38 away phase-build-up Outcome=Unsuccess
  40-52 home phase-high-press
  3000 home match-start 2nd_Half
  3010-3030 away phase-high-press Outcome=Success
  3040 home pass 7→9`);

/** The match as the workspace shows it: with one of its videos, whose events alone are counted. */
function WithVideos({ children }: { children: ReactNode }) {
  const { state } = useVideoStore();
  const data = useMatchData();
  // Id and label are the same word, so an event's videoId can be compared with the name that the
  // page shows.
  const videos = ['First', 'Second'].map((label) => ({
    id: label,
    label,
    fileName: null,
    fileSize: null,
    duration: null,
    signature: null,
  }));
  // This updates the store while rendering. The check for an active video keeps it from running
  // again on later renders, where it would undo a choice made in the menu.
  if (!state.get().activeVideoId) state.update((now) => ({ ...now, videos, activeVideoId: 'Second' }));
  // Fixed to the second video, whichever one is chosen later. The full list still goes down in
  // data.events, so the view can count the other video or the whole match from there.
  const filteredEvents = data.events.filter(
    ({ type, videoId }) => type !== 'match-start' && videoId === 'Second',
  );
  return (
    <ShownMatch
      parts={{ ...data, filteredEvents }}
      operations={useMatchOperations()}
      clock={useMatchClockStore()}
    >
      {children}
    </ShownMatch>
  );
}

const open = (shown: MatchEvent[], view: ReactNode) =>
  render(
    <LanguageProvider>
      <StaticMatchProvider match={DEFAULT_MATCH} events={shown} players={[...homePlayers, ...awayPlayers]}>
        {view}
      </StaticMatchProvider>
    </LanguageProvider>,
  );

/**
 * getByRole throws when the heading is missing or there twice, so a test can't go on with the
 * wrong card.
 */
const cardOf = (title: string) => screen.getByRole('heading', { name: title }).closest('section')!;
/**
 * A function, because the text has to be read anew after each choice of a video.
 */
const halves = () => cardOf('Half-period statistics').textContent;

test('the first tab tells how a board was used; its figures agree with the tags', () => {
  open(events, <DashboardView />);
  const cells = [...cardOf('Sub-tag outcome per phase').querySelectorAll('tbody tr')].map((row) =>
    [...row.children].map((cell) => cell.textContent),
  );
  // The rate leaves out tags without an outcome: High Press has 2 events but 1 success and 0
  // failures, hence 100%. In total 2 of 3 rated events succeeded, which gives 67%. The last two
  // cells split the successes into home and away.
  expect(cells).toEqual([
    ['High Press', '2', '1', '0', '100%', '0', '1'],
    ['Build Up', '2', '1', '1', '50%', '1', '0'],
    ['Total', '4', '2', '1', '67%', '1', '1'],
  ]);
  // The board counts the four phase tags and not the pass. Text content joins neighbouring cells,
  // so "home 21 away" reads as 2 for home and 1 for away.
  expect(halves()).toMatch(/Match: 4.*1st Half3.*home 21 away.*2nd Half1.*home 01 away/);
});

test('a half with a video of its own is one half, and page and paper say which video they count', async () => {
  // Each half gets its own video: events before 3000 go to the first, the later ones to the
  // second, the half starts included.
  const ofSecond = events.map((event) => ({
    ...event,
    videoId: event.timestamp < 3000 ? 'First' : 'Second',
  }));
  open(
    ofSecond,
    <WithVideos>
      <DashboardView />
    </WithVideos>,
  );
  expect(screen.getByText(/^Video:/).textContent).toBe('Video: Second');
  // Of the second video this board counts a single tag, the high press at 3010. The first half
  // names the video it is in instead of showing figures; the two escapes are invisible marks that
  // isolate the name's text direction.
  expect(halves()).toMatch(/Match: 1.*1st HalfIn the video “\u2068First\u2069”2nd Half1/);
  fireEvent.keyDown(screen.getByRole('button', { name: 'Video: Second' }), { key: 'Enter' });
  fireEvent.click(screen.getByRole('menuitemcheckbox', { name: 'First' }));
  expect(screen.getByText(/^Video:/).textContent).toBe('Video: First');

  // The asynchronous act lets the updates that follow the click settle before the mock is read.
  // The video label is taken from the first argument of the latest export.
  const printedFacts = async () => {
    await act(async () => screen.getAllByRole('button', { name: /Pro report/i })[0]!.click());
    return videoLine(printed.mock.lastCall?.[0].videoLabel, 'en');
  };
  expect(await printedFacts()).toBe('Video: <bdi>First</bdi>');
  fireEvent.keyDown(screen.getByRole('button', { name: 'Video: First' }), { key: 'Enter' });
  fireEvent.click(screen.getByRole('menuitemcheckbox', { name: 'Whole match' }));
  expect(await printedFacts()).toBe('Whole match');
});

test('a tab for each board of the account, and none for those that somebody else left on this device', async () => {
  // A copy of a default board with its own id and name, so that each one can be told apart by its
  // tab.
  const board = (name: string) => ({
    ...createDefaultPanelsForSport('football')[0]!,
    id: name,
    name,
    kind: 'custom' as const,
  });
  persistPanelsLocal([board('Theirs')], 'football', { userId: 'somebody else' });
  const data = createFakeMatchData();
  data.table('user_tag_panels').set('row', {
    id: 'row',
    user_id: USER,
    sport: 'football',
    panels: [board('Made elsewhere')],
    updated_at: 5,
  });
  replaceDataAdapter(() => data.adapter);
  // Calls the listener back during the subscription itself, so the user is known from the start.
  // The returned object gives the caller something to unsubscribe from.
  vi.spyOn(backendClient.auth, 'onAuthStateChange').mockImplementation((hear: unknown) => {
    (hear as (event: string, session: object) => void)('INITIAL_SESSION', { user: { id: USER } });
    return { data: { subscription: { unsubscribe() {} } } } as never;
  });
  open(events, <DashboardView />);
  // Waiting for the account's board comes first: before it has loaded, the absence of the other
  // one would prove nothing.
  await screen.findByRole('tab', { name: 'Made elsewhere' });
  expect(screen.queryByRole('tab', { name: 'Theirs' })).toBeNull();
});

const openScouting = () =>
  act(async () => {
    // The tab changes on focus and mousedown here, not on a click. The event has to bubble because
    // React listens at the root.
    const last = screen.getByRole('tab', { name: 'Scouting' });
    last.focus();
    last.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, button: 0 }));
  });

test('the page opens on the first board with events, and stays there when the one before gets some', () => {
  // With the pass alone the phases board is empty, so the page has to open on another one.
  const scouted = events.filter(({ type }) => type === 'pass');
  const view = (shown: MatchEvent[]) => (
    <LanguageProvider>
      <StaticMatchProvider match={DEFAULT_MATCH} events={shown} players={[...homePlayers, ...awayPlayers]}>
        <DashboardView />
      </StaticMatchProvider>
    </LanguageProvider>
  );
  const chosen = () => screen.getByRole('tab', { selected: true }).textContent;
  const { rerender, unmount } = render(view(scouted));
  const opened = chosen();
  expect(opened).not.toBe('Game Phases');
  // The same tree now gets the phase tags too. The first board has events from here on, yet the
  // open tab must stay.
  rerender(view(events));
  expect(chosen()).toBe(opened);
  unmount();
  render(view([]));
  expect(chosen()).toBe('Game Phases');
});

test('another board is read from its beginning', async () => {
  const page = open(events, <DashboardView />).container.querySelector('.overflow-y-auto')!;
  page.scrollTop = 900;
  await openScouting();
  expect(page.scrollTop).toBe(0);
  page.scrollTop = 900;
  // The tab is already selected, so nothing changes; the click itself has to lead back to the top.
  fireEvent.click(screen.getByRole('tab', { selected: true }));
  expect(page.scrollTop).toBe(0);
});

test('whoever comes back finds the board, the team and the player as he left them', async () => {
  // The providers stay mounted while the dashboard goes and comes back, as when the user visits
  // another view.
  const view = (isShown: boolean) => (
    <LanguageProvider>
      <StaticMatchProvider match={DEFAULT_MATCH} events={events} players={[...homePlayers, ...awayPlayers]}>
        {isShown && <DashboardView />}
      </StaticMatchProvider>
    </LanguageProvider>
  );
  const scroll = vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(() => {});
  const { rerender } = render(view(true));
  await openScouting();
  const players = () => screen.getAllByRole('combobox', { name: /^Select a player/ })[0]!;
  const choose = (name: RegExp) => {
    fireEvent.keyDown(players(), { key: 'Enter' });
    fireEvent.keyDown(screen.getByRole('option', { name }), { key: 'Enter' });
  };
  choose(/^9/);
  fireEvent.click(screen.getByRole('radio', { name: DEFAULT_MATCH.awayTeam.name }));
  rerender(view(false));
  rerender(view(true));
  // Lets effects and the deferred drawing of the board finish before the page is read.
  await act(async () => {});
  expect([
    screen.getByRole('tab', { selected: true }).textContent,
    players().textContent,
    screen.getByRole('radio', { name: DEFAULT_MATCH.awayTeam.name, checked: true }).textContent,
  ]).toEqual(['Scouting', expect.stringMatching(/^9/), DEFAULT_MATCH.awayTeam.name]);

  // His report is far below: each choice leads there, also that of the same player.
  scroll.mockClear();
  // The same player again, so the selection does not change, but the page must still scroll to his
  // report.
  choose(/^9/);
  expect(scroll).toHaveBeenCalledTimes(1);
  scroll.mockRestore();
});

test('the dossier opens on nobody who was removed from the squad', async () => {
  // Three extra copies of the pass belong to a player in neither squad. He has more events than
  // number 7, so a choice by count alone would fall on him.
  const gone = ['a', 'b', 'c'].map((id) => ({ ...events.at(-1)!, id, playerId: 'gone' }));
  open([...events, ...gone], <DashboardView />);
  await openScouting();
  expect(screen.getAllByRole('combobox', { name: /^Select a player/ })[1]!.textContent).toMatch(/^7/);
});

test('when the board of the open tab is deleted, the first one shows', async () => {
  open(events, <DashboardView />);
  const chosen = () => screen.getByRole('tab', { selected: true }).textContent;
  await openScouting();
  expect(chosen()).toBe('Scouting');
  const left = createDefaultPanelsForSport('football').map((panel) => ({
    ...panel,
    hidden: panel.name === 'Scouting',
  }));
  // News about the boards of another sport must leave this football match as it is; the same list
  // for football then hides the open tab.
  act(() => notifyAdminConfigUpdated(left, { sport: 'handball' }));
  expect(chosen()).toBe('Scouting');
  act(() => notifyAdminConfigUpdated(left, { sport: 'football' }));
  expect(chosen()).toBe('Game Phases');
});

test('a viewer sees the shared boards only, and nothing that offers a clip', () => {
  const [phases] = createDefaultPanelsForSport('football');
  const { unmount } = open(events, <DashboardView viewerPanels={[phases!]} />);
  expect(screen.getAllByRole('tab').map(({ textContent }) => textContent)).toEqual(['Game Phases']);
  const recent = cardOf('Recent events + duration');
  expect([
    within(recent).getAllByRole('listitem').length,
    within(recent).queryAllByRole('button').length,
  ]).toEqual([4, 0]);
  expect(within(cardOf('Half-period statistics')).queryAllByRole('button')).toEqual([]);
  unmount();
  // An empty list still means a viewer: he gets no tabs, instead of the boards of an account.
  open(events, <DashboardView viewerPanels={[]} />);
  expect(screen.queryAllByRole('tab')).toEqual([]);
});

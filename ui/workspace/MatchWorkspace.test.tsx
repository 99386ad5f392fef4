// @vitest-environment happy-dom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen, within } from '@testing-library/react';
import { toast } from 'sonner';
import { beforeEach, expect, test, vi } from 'vitest';
import { NoticeLine } from '../core/controls/NoticeLine';
import { registerPersistFlush } from '../core/page/persistFlush';
import type { SharedHistory } from '../core/page/sharedHistory';
import { announce } from '../core/page/windowEvents';
import { ThemeProvider } from '../core/settings/theme';
import { UserSettingsProvider } from '../core/settings/userSettings';
import { LanguageProvider } from '../core/texts/lang';
import { liveTagEngine } from '../session/live/liveTagEngine';
import { type MatchContextValue, MatchProvider, useMatch } from '../session/MatchContext';
import type { MatchClock } from '../session/match/playbackClock';
import { data, MATCH, setUpTestMatch, stored, USER, wait } from '../session/testMatch';
import { VideoSourceProvider } from '../session/videos/VideoSourceProvider';
import { MatchWorkspace } from './MatchWorkspace';

vi.mock('../tagging/TagView', () => ({ default: () => <textarea aria-label="notes" /> }));
vi.mock('../analysis/AnalysisView', () => ({ default: () => <NoticeLine /> }));

let match: MatchContextValue & MatchClock;
function Stores() {
  match = useMatch();
  return null;
}

async function openWorkspace(onBack = () => {}, onLogout = async () => {}) {
  const { unmount } = render(
    <QueryClientProvider client={new QueryClient()}>
      <ThemeProvider>
        <LanguageProvider>
          <UserSettingsProvider>
            <VideoSourceProvider matchId={MATCH} userId={USER}>
              <MatchProvider matchId={MATCH} userId={USER}>
                <Stores />
                <MatchWorkspace
                  matchId={MATCH}
                  userId={USER}
                  userEmail={null}
                  onBack={onBack}
                  onHome={() => {}}
                  maySignOut={async () => true}
                  onLogout={onLogout}
                  onOpenAccount={() => {}}
                  onOpenHelp={() => {}}
                />
              </MatchProvider>
            </VideoSourceProvider>
          </UserSettingsProvider>
        </LanguageProvider>
      </ThemeProvider>
    </QueryClientProvider>,
  );
  await wait(20);
  return unmount;
}

const offerHistory = (history: SharedHistory | null) =>
  act(() => {
    Object.assign(window, { __drawingCanvasHistory: history });
    announce('drawing-canvas-history-change', history);
  });
const button = (name: string) => screen.getByLabelText(name) as HTMLButtonElement;

setUpTestMatch();
beforeEach(() => {
  vi.spyOn(toast, 'error');
});

test('undo acts on the open drawing, and on the match again once the drawing has closed', async () => {
  await openWorkspace();
  act(() => void match.addEvent('shot', undefined, undefined, { id: 'new', timestamp: 40 }));
  const undone = vi.fn();
  offerHistory({ undo: undone, redo() {}, canUndo: true, canRedo: false });
  fireEvent.click(button('Undo (Ctrl+Z)'));
  expect([undone.mock.calls.length, match.events.length]).toEqual([1, 4]);

  offerHistory({ undo: undone, redo() {}, canUndo: false, canRedo: false });
  expect(button('Undo (Ctrl+Z)').disabled).toBe(true);

  offerHistory(null);
  fireEvent.click(button('Undo (Ctrl+Z)'));
  expect([undone.mock.calls.length, match.events.length]).toEqual([1, 3]);
});

test('Space plays and pauses, but not while writing', async () => {
  await openWorkspace();
  fireEvent.keyDown(document.body, { key: ' ' });
  expect(match.isPlaying).toBe(true);
  fireEvent.keyDown(screen.getByLabelText('notes'), { key: ' ' });
  expect(match.isPlaying).toBe(true);
  // A clicked button keeps the focus, and must not be pressed again.
  fireEvent.keyDown(button('Back'), { key: ' ' });
  expect(match.isPlaying).toBe(false);
});

test('saving tells how many steps have failed', async () => {
  const stop = registerPersistFlush(async () => {
    throw new Error('no answer');
  });
  await openWorkspace();
  await act(async () => fireEvent.click(button('Save all project data')));
  await wait(100);
  expect(toast.error).toHaveBeenCalledWith('Save failed', {
    description: '1 save step(s) failed — check connection and try again',
  });
  stop();
});

test('a save that never ends does not keep the user in the match', async () => {
  const stop = registerPersistFlush(() => new Promise(() => {}));
  const onBack = vi.fn();
  await openWorkspace(onBack);
  fireEvent.click(button('Back'));
  await wait(1100);
  expect(onBack).toHaveBeenCalledOnce();
  stop();
});

test('signing out in the settings saves the match first', async () => {
  const done: string[] = [];
  const stop = registerPersistFlush(async () => {
    // Far away: nothing is sent after this.
    await new Promise((resolve) => setTimeout(resolve, 5000));
    done.push('saved');
  });
  await openWorkspace(undefined, async () => void done.push('signed out'));
  fireEvent.click(button('Settings'));
  await vi.waitFor(() => screen.getByText('Sign out'), { timeout: 10_000 });
  fireEvent.click(screen.getByText('Sign out'));
  await wait(5100);
  expect(done).toEqual(['saved', 'signed out']);
  stop();
});

test.each([
  ['stay with the match unless they are to go as well', false, ['a', 'b', 'c']],
  ['go as well when asked to, and one undo brings them back', true, []],
])('the tags of a removed video %s', async (_, withTags, left) => {
  await openWorkspace();
  fireEvent.click(screen.getByRole('button', { name: 'Video 1' }));
  fireEvent.click(screen.getByRole('button', { name: 'Delete' }));
  const question = within(screen.getByRole('alertdialog'));
  const box = question.getByRole('checkbox', { name: /^Delete its 3 tags, too/ });
  if (withTags) fireEvent.click(box);
  fireEvent.click(question.getByRole('button', { name: 'Delete' }));
  await wait(2000);
  expect(data.table('match_videos').size).toBe(0);
  expect(stored().map(([id]) => id)).toEqual(left);
  act(() => match.undo());
  await wait(2000);
  expect(stored().map(([id]) => id)).toEqual(['a', 'b', 'c']);
});

test('while the camera records, the analysis screen says that it goes on', async () => {
  vi.spyOn(liveTagEngine, 'isActive').mockReturnValue(true);
  await openWorkspace();
  fireEvent.click(screen.getByRole('button', { name: 'Analysis' }));
  await wait(100);
  expect(screen.getByRole('status').textContent).toMatch(/^Broadcast continues/);
});

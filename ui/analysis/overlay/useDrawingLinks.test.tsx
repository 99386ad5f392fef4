// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { type ReactNode, useMemo } from 'react';
import { expect, test } from 'vitest';
import { sharedHistory } from '../../core/page/sharedHistory';
import { createStore } from '../../core/store';
import { MatchProvider, useMatch } from '../../session/MatchContext';
import { MATCH, setUpTestMatch, USER, wait } from '../../session/testMatch';
import { VideoSourceProvider } from '../../session/videos/VideoSourceProvider';
import { EMPTY_CANVAS, withUndoStep } from './canvasState';
import type { DrawingCanvas } from './drawingCanvas';
import { useHistoryLink } from './useDrawingLinks';

setUpTestMatch();

function Match({ children }: { children: ReactNode }) {
  return (
    <VideoSourceProvider matchId={MATCH} userId={USER}>
      <MatchProvider matchId={MATCH} userId={USER}>
        {children}
      </MatchProvider>
    </VideoSourceProvider>
  );
}

test('undo takes back drawings, then what was done to the events since, and no tag from before', async () => {
  const drawings = createStore({ ...EMPTY_CANVAS, isReady: true });
  const canvas = { state: drawings, change: drawings.update } as unknown as DrawingCanvas;
  const { result, rerender } = renderHook(
    ({ isOpen }) => {
      const match = useMatch();
      const { historyFromNow } = match;
      // biome-ignore lint/correctness/useExhaustiveDependencies: begins when the drawings open
      const history = useMemo(historyFromNow, [historyFromNow, isOpen]);
      // The history is made anew when `isOpen` changes, so what was done to the events earlier is
      // not among its steps.
      useHistoryLink(canvas, history);
      return match;
    },
    { wrapper: Match, initialProps: { isOpen: false } },
  );
  await wait(20);
  const ids = () => result.current.events.map(({ id }) => id);
  // The shared history is looked up at each press, because the hook claims it again whenever
  // `canUndo` or `canRedo` changes. The async `act` lets those effects run before the next check.
  const press = (step: 'undo' | 'redo') => act(async () => sharedHistory()?.[step]());
  const offered = () => [sharedHistory()?.canUndo, sharedHistory()?.canRedo];
  // Added while the drawings are closed: this is the tag that no undo below may take away.
  await act(async () => void result.current.addEvent('shot', undefined, undefined, { id: 'tagged' }));
  const before = ids();

  rerender({ isOpen: true });
  expect(offered()).toEqual([false, false]);
  await press('undo');
  expect(ids()).toEqual(before);

  // The event goes first and the drawing comes second, so the two undos have to run through both
  // histories in turn.
  await act(async () => result.current.removeEvent('a'));
  act(() => drawings.update((now) => ({ ...withUndoStep(now), elements: [{ id: 'd', tool: 'arrow' }] })));
  expect(offered()).toEqual([true, false]);
  // The drawings have a step and take it, so the removed event stays away. The next undo leaves
  // their state unchanged, and only then is the history of the events asked.
  await press('undo');
  expect([drawings.get().elements.length, ids().includes('a')]).toEqual([0, false]);
  await press('undo');
  expect(ids()).toEqual(before);
  await press('undo');
  expect([ids(), offered()]).toEqual([before, [false, true]]);
  // Redo asks the drawings first too, so the arrow returns before the event is removed again,
  // though they were done the other way round. The check comes after both.
  await press('redo');
  await press('redo');
  expect([drawings.get().elements.length, ids().includes('a')]).toEqual([1, false]);
});

// @vitest-environment happy-dom
import { act, render, renderHook, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { LanguageProvider } from '../core/texts/lang';
import { MatchProvider } from '../session/MatchContext';
import { data, MATCH, setUpTestMatch, USER, wait } from '../session/testMatch';
import { VideoSourceProvider } from '../session/videos/VideoSourceProvider';
import { BoardArea } from './BoardArea';
import { boardOf } from './press/testPresses';
import { useLargestQuestion } from './SubTagCard';
import type { Tagging } from './useTagging';

setUpTestMatch();

test('while the match is on its way nothing says that there are no boards', async () => {
  const { select } = data.adapter;
  let answer = () => {};
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  vi.spyOn(data.adapter, 'select').mockImplementation(async (...asked) => {
    await answered;
    return select(...asked);
  });
  render(
    <LanguageProvider>
      <VideoSourceProvider matchId={MATCH} userId={USER}>
        <MatchProvider matchId={MATCH} userId={USER}>
          <BoardArea tagging={{ board: undefined } as Tagging} search="" />
        </MatchProvider>
      </VideoSourceProvider>
    </LanguageProvider>,
  );
  await wait(5000);
  expect(screen.getByRole('status').textContent).toBe('Loading...');
  expect(screen.queryByText('No tag boards')).toBeNull();
  await act(async () => answer());
  await wait(50);
  expect(screen.getByText('No tag boards')).toBeTruthy();
});

test("the question of a free board of one's own has its room below the buttons, whichever way they cut clips", () => {
  const customSubTagGroups = [{ category: 'How', values: ['Well'] }];
  const roomOf = (mode: 'auto' | 'manual', useCustomSubTags: boolean) => {
    const button = { id: 'a', eventType: 'shot', mode, useCustomSubTags, customSubTagGroups };
    const board = boardOf([button], { layout: 'free' });
    return renderHook(() => useLargestQuestion({ board, boards: [board], press: {} as never })).result
      .current;
  };
  expect([roomOf('manual', true), roomOf('auto', true)]).toEqual([customSubTagGroups, customSubTagGroups]);
  // What the editor lists for a shot is asked, too.
  expect([roomOf('manual', false)[0]?.category, roomOf('auto', false)[0]?.category]).toEqual([
    'Outcome',
    'Outcome',
  ]);
});

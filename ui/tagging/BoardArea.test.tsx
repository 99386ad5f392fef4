// @vitest-environment happy-dom
import { act, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { LanguageProvider } from '../core/texts/lang';
import { MatchProvider } from '../session/MatchContext';
import { data, MATCH, setUpTestMatch, USER, wait } from '../session/testMatch';
import { VideoSourceProvider } from '../session/videos/VideoSourceProvider';
import { BoardArea } from './BoardArea';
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

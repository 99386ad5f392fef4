// @vitest-environment happy-dom

import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { replaceDataAdapter } from '../core/data/getDataAdapter';
import { LanguageProvider } from '../core/texts/lang';
import { DEFAULT_MATCH } from '../model/sport';
import { useClipExports } from './clips/ClipExportProvider';
import { useMatch } from './MatchContext';
import { StaticMatchProvider } from './StaticMatchProvider';
import { tag } from './testMatch';
import { createFakeMatchData } from './testMatchData';
import { useVideoSource } from './videos/VideoSourceProvider';

test('a match to look at needs nothing around it, and an export from it finds no video', async () => {
  // The stored data does hold a video with the id that the clip below names, so an empty video
  // list shows that the provider ignores stored videos, not that there were none.
  replaceDataAdapter(() => createFakeMatchData({ match_videos: [{ id: 'v', match_id: null }] }).adapter);
  const { result } = renderHook(
    () => ({ match: useMatch(), video: useVideoSource(), clips: useClipExports() }),
    {
      wrapper: ({ children }) => (
        <LanguageProvider>
          <StaticMatchProvider match={DEFAULT_MATCH} events={[tag('a', 10)]} players={[]}>
            {children}
          </StaticMatchProvider>
        </LanguageProvider>
      ),
    },
  );
  // Lets the effects and promises started by mounting settle, so that a late load would show up in
  // the checks below.
  await act(async () => {});
  expect(result.current.match.filteredEvents.map(({ id }) => id)).toEqual(['a']);
  expect(result.current.video).toMatchObject({ videos: [], videoSrc: null, videoMismatch: false });

  const ending = vi.fn();
  const saver = { save: vi.fn(), finish: vi.fn() };
  // The clip names a video by id, and no source for it exists under this provider.
  const clip = { label: 'Shot', videoId: 'v', start: 5, end: 15 };
  await act(() =>
    result.current.clips.run({
      title: { en: 'Clips', ar: 'المقاطع' },
      clips: [clip as never],
      saver: saver as never,
      ending,
    }),
  );
  // The run still reaches its end: the one clip is counted in the total and reported as a failure.
  expect(ending).toHaveBeenCalledWith(expect.objectContaining({ total: 1, failures: [expect.anything()] }));
  // The failure comes before anything is handed to the saver.
  expect(saver.save).not.toHaveBeenCalled();
});

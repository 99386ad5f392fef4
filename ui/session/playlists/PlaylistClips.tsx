/*
 * Shows the clips of one playlist as a numbered list, with buttons in each row to play from there
 * or to remove the clip. The stored clips first pass through upToDateClips with the match's
 * events, players and sequences, so the rows are worked out again when one of those changes. Both
 * buttons hand their work to the playlist context, and the playing position that comes back from
 * it marks a row and scrolls it into view.
 */
import { Play, X } from 'lucide-react';
import { useEffect, useMemo, useRef } from 'react';
import { IconButton } from '../../core/controls/IconButton';
import { Name } from '../../core/controls/Name';
import { cx } from '../../core/cx';
import type { Language } from '../../core/data/records';
import { leftToRight } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { formatClock } from '../../model/format';
import { translateSequenceLabel } from '../../model/uiLabels';
import { useMatchPart } from '../MatchContext';
import { useEventSequences } from '../useEventSequences';
import { useVideoSource } from '../videos/VideoSourceProvider';
import { shownVideoLabel } from '../videos/videoLabels';
import { usePlaylist } from './PlaylistProvider';
import { clipVideoId, type Playlist, type PlaylistClip, upToDateClips } from './playlists';

/** Buttons of a row show when the pointer is over it, or one of them has the focus. */
const ROW_BUTTONS =
  'flex shrink-0 opacity-0 focus-within:opacity-100 group-hover:opacity-100 pointer-coarse:opacity-100';

/** The event's name and number, then its player's name. */
const shownLabel = (label: string, lang: Language) =>
  label
    .split(' · ')
    .map((part, index) => (index === 0 && lang === 'ar' ? translateSequenceLabel(part, lang) : part))
    .join(' · ');

export function PlaylistClips({ shown }: { shown: Playlist | undefined }) {
  const { t, lang } = useLang();
  const pick = usePick();
  const { playingPlaylistId, playingIndex, startPlayback, removeClip } = usePlaylist();
  const { videos } = useVideoSource();
  const events = useMatchPart('events');
  const players = useMatchPart('allPlayers');
  const sequences = useEventSequences();
  // Without a playlist this works on an empty list, because the hooks must run before the early
  // return further down.
  const clips = useMemo(
    () => upToDateClips(shown?.clips ?? [], events, players, sequences),
    [shown, events, players, sequences],
  );
  const list = useRef<HTMLOListElement>(null);
  // The playing index belongs to one playlist. While another one is shown the row is -1, which
  // matches no row, and children[-1] is undefined, so nothing scrolls.
  const playingRow = playingPlaylistId === shown?.id ? playingIndex : -1;
  // With 'nearest' a row that is already fully visible does not move. The effect depends on the
  // row alone, so other renders leave the user's own scrolling as it is.
  useEffect(
    () => void list.current?.children[playingRow]?.scrollIntoView({ block: 'nearest' }),
    [playingRow],
  );

  if (!shown || clips.length === 0) {
    return (
      <p className="py-2 text-balance text-center text-muted-foreground text-xs">
        {t(shown ? 'playlistEmpty' : 'noPlaylistYet')}
      </p>
    );
  }
  // With fewer than two videos the name would tell nothing apart and is left out. A clip whose
  // video is not in the list gets no name either.
  const videoLabel = (clip: PlaylistClip) => {
    if (videos.length < 2) return '';
    const label = videos.find(({ id }) => id === clipVideoId(clip, events))?.label;
    return label ? ` · ${shownVideoLabel(label, lang)}` : '';
  };
  return (
    <ol ref={list} className="min-h-20 flex-1 overflow-y-auto">
      {clips.map((clip, index) => {
        // Playback counts positions in the playlist's own clips, and startPlayback below gets this
        // same index. The rows therefore depend on having the order and length of the playlist.
        const isPlaying = index === playingRow;
        return (
          <li
            key={clip.id}
            aria-current={isPlaying || undefined}
            className={cx(
              'group flex items-center gap-2 rounded-sm px-2 py-0.5 hover:bg-foreground/5',
              isPlaying && 'bg-primary/15 hover:bg-primary/20',
            )}
          >
            <span className="w-5 shrink-0 text-center text-muted-foreground text-xs tabular-nums">
              {index + 1}
            </span>
            <div className="min-w-0 flex-1">
              <Name className="leading-4.5">{shownLabel(clip.label, lang)}</Name>
              <div className="truncate text-muted-foreground text-xs leading-4 tabular-nums">
                {leftToRight(`${formatClock(clip.start)} – ${formatClock(clip.end)}`)}
                {videoLabel(clip)}
              </div>
            </div>
            <div className={ROW_BUTTONS}>
              <IconButton
                size="sm"
                icon={<Play />}
                label={t('playFromHere')}
                onClick={() => startPlayback(shown.id, index)}
              />
              <IconButton
                size="sm"
                icon={<X />}
                label={pick('Remove from playlist', 'إزالة من قائمة التشغيل')}
                onClick={() => removeClip(shown.id, clip.id)}
              />
            </div>
          </li>
        );
      })}
    </ol>
  );
}

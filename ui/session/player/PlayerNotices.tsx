/*
 * Small notices over the picture: a banner for a video that does not fit, a badge for the clip
 * being played and a label for the event on show. Each reads its own part of the session through
 * hooks and renders nothing when it has nothing to say. The banner also raises a passing notice,
 * which it takes back when it disappears.
 */
import { X } from 'lucide-react';
import { type ReactNode, useEffect, useRef } from 'react';
import { cx } from '../../core/cx';
import { isolated } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { dismissNotice, showNotice } from '../../core/texts/notice';
import { type EventSequences, eventSequenceLabel } from '../../model/eventSequence';
import { formatClock } from '../../model/format';
import { translateSequenceLabel } from '../../model/uiLabels';
import { useMatchClock, useMatchOperations, useMatchPart } from '../MatchContext';
import { usePlaylist } from '../playlists/PlaylistProvider';
import { isLiveName } from '../videos/matchVideos';
import { useVideoSource } from '../videos/VideoSourceProvider';
import type { Playback } from './playback';
import { type Marker, markerOnShow } from './timeline/markers';

/**
 * One id for showing and dismissing, so the clean-up reaches exactly the notice raised here.
 */
const MISMATCH_NOTICE = 'video-mismatch';

function Badge({ tone, children }: { tone: string; children: ReactNode }) {
  return (
    <div className="pointer-events-auto flex max-w-full h-6.5 items-center gap-2 rounded-full bg-black/75 px-3 text-white text-xs shadow-lg ring-1 ring-white/15">
      <span className={cx('size-2 shrink-0 animate-pulse rounded-full', tone)} />
      {children}
    </div>
  );
}

/** Another file lies in the place of the active video, or a live session has left no recording. */
export function MismatchBanner() {
  const { missing, expectedVideoName } = useVideoSource();
  const name = expectedVideoName ?? '';
  // A replaced file brings up the banner under any name; other kinds of missing do so only for a
  // live session's name. Mismatch is a component of its own so that its effects follow the banner:
  // mounting announces, unmounting dismisses.
  return missing === 'replaced' || (missing && isLiveName(name)) ? <Mismatch name={name} /> : null;
}

function Mismatch({ name }: { name: string }) {
  const pick = usePick();
  const announced = useRef('');

  useEffect(() => {
    // The notice asks for a named file to be uploaded again, so it needs a name and does not suit
    // a live session, for which the banner has a text of its own. A name already announced is not
    // announced twice in a row.
    if (!name || isLiveName(name) || announced.current === name) return;
    announced.current = name;
    showNotice({
      kind: 'error',
      en: 'Video does not match this match',
      ar: 'فيديو غير مطابق لهذه المباراة',
      detail: {
        en: `Events/drawings are linked to: ${name}. Re-upload that file to play clips.`,
        ar: `الأحداث والرسومات مرتبطة بـ: ${isolated(name)}. الرجاء رفع نفس الفيديو لتشغيل المقاطع.`,
      },
      id: MISMATCH_NOTICE,
      durationMs: 6000,
    });
  }, [name]);

  // Once the file is there the notice would be a lie.
  useEffect(() => () => void dismissNotice(MISMATCH_NOTICE), []);

  // The notice is set to last 6 seconds, while this banner stays as long as the mismatch does. If
  // a file was replaced and its expected name is unknown, a dash stands in the name's place.
  return (
    <Badge tone="bg-destructive">
      <span className="truncate" dir="auto">
        {isLiveName(name)
          ? pick(
              'No local recording for this Live Tag session · re-run Live Tag or upload the match video',
              'لا يوجد تسجيل محلي لهذه الجلسة · أعد التاج المباشر أو ارفع فيديو المباراة لتشغيل المقاطع',
            )
          : pick(
              `Video mismatch · expected: ${name || '—'} · clip playback disabled`,
              `فيديو غير مطابق · المتوقع: ${isolated(name || '—')} · تشغيل المقاطع معطّل`,
            )}
      </span>
    </Badge>
  );
}

/**
 * While the video is being switched, the times of the clip are left out but the stop button stays,
 * so a clip can be given up before it starts.
 */
export function ClipBadge({ playback, isSwitching }: { playback: Playback; isSwitching: boolean }) {
  const { t } = useLang();
  const pick = usePick();
  const clipPlayback = useMatchPart('clipPlayback');
  const { clearClipPlayback } = useMatchOperations();
  const { stopPlayback } = usePlaylist();
  // Must stay below the hooks: returning before them would change their number between renders,
  // which React does not allow.
  if (!clipPlayback) return null;
  const stop = () => {
    // A playlist would go on with its next clip.
    stopPlayback();
    // The badge hangs on clipPlayback and not on whether the video runs, so stopping has to clear
    // the clip as well as pause.
    playback.pause();
    clearClipPlayback();
  };
  return (
    <Badge tone="bg-primary">
      <span className="whitespace-nowrap">
        {isSwitching ? t('switchingVideo') : pick('Playing clip', 'تشغيل مقطع')}
      </span>
      {!isSwitching && (
        <span className="whitespace-nowrap tabular-nums">
          · {formatClock(clipPlayback.start)} → {formatClock(clipPlayback.end)}
        </span>
      )}
      <button
        type="button"
        title={pick('Stop clip', 'إيقاف المقطع')}
        aria-label={pick('Stop clip', 'إيقاف المقطع')}
        onClick={stop}
        className="-me-1.5 rounded-full p-0.5 hover:bg-white/20"
      >
        <X className="size-3.5" />
      </button>
    </Badge>
  );
}

/** The event that the picture shows. */
export function RecentEvent({
  markers,
  sequences,
}: {
  markers: readonly Marker[];
  sequences: EventSequences;
}) {
  const { lang } = useLang();
  const clipEventId = useMatchPart('clipPlayback')?.eventId;
  // The selector returns the index and not the time, so its result stays the same number for as
  // long as the same event is on show.
  const index = useMatchClock(({ currentTime }) => markerOnShow(markers, currentTime, clipEventId));
  const marker = markers[index];
  // An index outside the list gives undefined here, and then there is no label.
  if (!marker) return null;
  return (
    <div className="flex h-6.5 items-center gap-1.5 rounded-md bg-black/65 px-2 text-white text-xs">
      <span className="size-2 rounded-full" style={{ backgroundColor: marker.color }} />
      <span dir="auto">{translateSequenceLabel(eventSequenceLabel(marker.event, sequences), lang)}</span>
    </div>
  );
}

import { useQuery } from '@tanstack/react-query';
import { Play, RefreshCw, Trash2 } from 'lucide-react';
import { useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { useConfirm } from '../../core/controls/useConfirm';
import { cx } from '../../core/cx';
import type { MatchEvent, Player } from '../../core/data/records';
import { isolated, leftToRight } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { eventTimeText } from '../../model/stats/matchTime';
import { clipLabelText } from '../clipLabel';
import { clipWindowText } from '../clipWindowText';
import type { ShareRole } from '../shareApi';
import { freshClipAddress, revokeSharedClip, type SharedClip, sharedClipErrorMessage } from '../sharedClips';
import { clipsSentOf } from '../shareQueries';
import { eventPlayer } from './liveEvents';

const REFRESH_MS = 180_000;

interface SharedClipsTabProps {
  matchId: string;
  /** Null for the owner, who may delete clips here. */
  role: ShareRole | null;
  events: readonly MatchEvent[];
  players: readonly Player[];
}

/** When and who, as in the list of events; the seconds of a video that the reader doesn't have only where that is gone. */
function clipDetails(clip: SharedClip, events: readonly MatchEvent[], players: readonly Player[]): string {
  const event = events.find(({ id }) => id === clip.event_id);
  if (!event) return clipWindowText(clip);
  const { shirt, name } = eventPlayer(event, players);
  const who = [shirt && leftToRight(`#${shirt}`), name && isolated(name)].filter(Boolean).join(' ');
  return [leftToRight(eventTimeText(event)), who].filter(Boolean).join(' · ');
}

export function SharedClipsTab({ matchId, role, events, players }: SharedClipsTabProps) {
  const { lang } = useLang();
  const pick = usePick();
  const [ask, question] = useConfirm();
  const { data, error, isFetching, refetch } = useQuery({
    ...clipsSentOf(matchId),
    refetchOnMount: 'always',
    refetchInterval: REFRESH_MS,
  });
  const [selectedId, select] = useState<string>();
  const [deletingId, setDeletingId] = useState<string>();
  const clips = data ?? [];
  const selected = clips.find(({ id }) => id === selectedId) ?? clips[0];
  // The first one was chosen for him: it stays when a newer clip comes before it.
  if (selected && selected.id !== selectedId) select(selected.id);

  async function remove(clip: SharedClip) {
    const title = pick('Delete this clip from coach share?', 'حذف هذا المقطع من مشاركة المدرب؟');
    if (!(await ask({ title, confirmLabel: pick('Delete', 'حذف'), danger: true }))) return;
    setDeletingId(clip.id);
    try {
      await revokeSharedClip(clip);
      showNotice({ kind: 'success', en: 'Clip deleted', ar: 'تم حذف المقطع' });
      await refetch();
    } catch (error) {
      showNotice({
        kind: 'error',
        en: 'Could not delete (owner only)',
        ar: 'تعذّر الحذف (للمالك فقط)',
        detail: { en: sharedClipErrorMessage(error, false), ar: sharedClipErrorMessage(error, true) },
      });
    }
    setDeletingId(undefined);
  }

  if (error && !data) {
    return (
      <main className="grid flex-1 place-content-center justify-items-center gap-4 p-6 text-center">
        <p role="alert">{sharedClipErrorMessage(error, lang === 'ar')}</p>
        <Button
          busy={isFetching}
          onClick={() => void refetch()}
          className="max-[700px]:h-11 max-[700px]:px-6"
        >
          {pick('Retry', 'إعادة المحاولة')}
        </Button>
      </main>
    );
  }
  return (
    <main className="grid min-h-0 flex-1 grid-cols-[20.5rem_minmax(0,1fr)] max-[700px]:flex max-[700px]:flex-col">
      <section className="overflow-y-auto border-e bg-card max-[700px]:order-1 max-[700px]:flex-1 max-[700px]:border-0">
        <header className="ps-4 pe-2 pt-2 pb-2.5">
          <h2 className="flex items-center gap-1.5 font-semibold text-base">
            <span className="flex-1">
              {pick('Analyst-selected clips', 'مقاطع اختارها المحلل')}{' '}
              <span className="font-normal text-muted-foreground">({clips.length})</span>
            </span>
            <IconButton
              label={pick('Refresh', 'تحديث')}
              icon={<RefreshCw className={cx(isFetching && 'animate-spin')} />}
              onClick={() => void refetch()}
              className="max-[700px]:size-11"
            />
          </h2>
          <p className="pe-2 text-muted-foreground text-xs">
            {role === 'coach'
              ? pick(
                  'Analyst-selected clips only — not a full stream. Owner can delete any clip.',
                  'مقاطع يختارها المحلل فقط — وليست بثاً كاملاً. يمكن للمالك حذف أي مقطع.',
                )
              : pick(
                  'Optional clips the analyst shares during the session.',
                  'مقاطع اختيارية يشاركها المحلل أثناء الجلسة.',
                )}
          </p>
        </header>
        {data?.length === 0 && (
          <p className="px-4 py-6 text-center text-muted-foreground">
            {pick('No shared clips yet', 'لا توجد مقاطع مشتركة بعد')}
          </p>
        )}
        <ul>
          {clips.map((clip) => (
            <li
              key={clip.id}
              className={cx(
                'flex items-center pe-2',
                clip === selected
                  ? 'border-primary border-s-3 bg-primary/20'
                  : 'border-transparent border-s-3',
              )}
            >
              <button
                type="button"
                aria-current={clip === selected ? 'true' : undefined}
                onClick={() => select(clip.id)}
                className="flex min-h-13 min-w-0 flex-1 items-center gap-3 px-3 py-1.5 text-start focus-visible:-outline-offset-2 max-[700px]:min-h-15"
              >
                <Play className={cx('size-4 shrink-0', clip === selected && 'fill-current')} aria-hidden />
                <span className="min-w-0 flex-1">
                  <bdi className="block truncate font-semibold max-[700px]:text-[0.9375rem]">
                    {clipLabelText(clip.label, lang)}
                  </bdi>
                  <span className="block truncate text-muted-foreground text-xs tabular-nums max-[700px]:text-sm">
                    {clipDetails(clip, events, players)}
                  </span>
                </span>
              </button>
              {role === null && (
                <IconButton
                  label={pick('Delete clip', 'حذف المقطع')}
                  icon={<Trash2 />}
                  busy={deletingId === clip.id}
                  onClick={() => void remove(clip)}
                  className="max-[700px]:size-11"
                />
              )}
            </li>
          ))}
        </ul>
      </section>
      <section
        dir="ltr"
        className="grid min-h-0 min-w-0 place-items-center bg-black text-white max-[700px]:shrink-0"
      >
        {selected?.url ? (
          <ClipPlayer key={selected.id} clip={selected} />
        ) : (
          <p className="p-10 text-white/70">{pick('Select a clip to play', 'اختر مقطعاً لتشغيله')}</p>
        )}
      </section>
      {question}
    </main>
  );
}

/** An address that was given to the player stays: with another one the clip would start over. */
function ClipPlayer({ clip }: { clip: SharedClip }) {
  const pick = usePick();
  const [address, setAddress] = useState(clip.url);
  const [hasFailed, setFailed] = useState(false);
  const video = useRef<HTMLVideoElement>(null);
  const goOnAt = useRef(0);
  const askedAt = useRef(0);

  /** It may have run out, after hours, or the line was gone. */
  async function renew() {
    const isNewOne = Date.now() - askedAt.current < 10_000;
    askedAt.current = Date.now();
    goOnAt.current = video.current?.currentTime || goOnAt.current;
    const fresh = isNewOne ? null : await freshClipAddress(clip).catch(() => null);
    if (fresh) setAddress(fresh);
    else setFailed(true);
  }
  if (hasFailed) {
    return (
      <div className="grid justify-items-center gap-3 p-10 text-center">
        <p>{pick('The clip could not be played', 'تعذّر تشغيل المقطع')}</p>
        <Button
          onClick={() => {
            askedAt.current = 0;
            setFailed(false);
            void renew();
          }}
        >
          {pick('Retry', 'إعادة المحاولة')}
        </Button>
      </div>
    );
  }
  return (
    // biome-ignore lint/a11y/useMediaCaption: match pictures have no words
    <video
      ref={video}
      src={address ?? undefined}
      controls
      playsInline
      preload="metadata"
      onError={() => void renew()}
      onLoadedMetadata={(event) => {
        if (goOnAt.current > 0) event.currentTarget.currentTime = goOnAt.current;
      }}
      className="max-h-full w-full max-[700px]:aspect-video"
    />
  );
}

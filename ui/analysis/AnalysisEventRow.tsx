import { Download, Pencil, Play, Share2, Timer, Trash2 } from 'lucide-react';
import { memo } from 'react';
import { cx } from '../core/cx';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { stripSequenceSuffix } from '../model/eventSequence';
import { formatClock } from '../model/format';
import { eventMarkerColor } from '../model/gamePhaseMarkers';
import { translatePositionWord, translateSequenceLabel } from '../model/uiLabels';
import { ClipEdgeHandle } from '../session/eventList/ClipEdgeHandle';
import { RowAction } from '../session/eventList/RowAction';
import { TickBox } from '../session/eventList/TickBox';

/** What can be done with an event of the list. These functions stay the same while the list is open. */
export interface RowActions {
  toggle: (id: string) => void;
  select: (event: MatchEvent) => void;
  play: (event: MatchEvent) => void;
  edit: (event: MatchEvent) => void;
  remove: (event: MatchEvent) => void;
  /** Missing while there is no video. */
  exportClip?: (event: MatchEvent) => void;
  /** Sends it to the coach. Missing also where nothing is shared. */
  shareClip?: (event: MatchEvent) => void;
}

interface AnalysisEventRowProps {
  event: MatchEvent;
  /** With its number among its like. */
  label: string;
  /** Who did it, where it is told by a player. */
  person: string | undefined;
  /** Both teams have a first goal. */
  teamName: string;
  isSelected: boolean;
  isTicked: boolean;
  actions: RowActions;
}

/**
 * The tools show on the row in use; the clip's ends stand behind the length that they change. In a narrow window the tools
 * are below the name, which has to stay free for the click that selects, and only the selected row has the clip's ends.
 */
export const AnalysisEventRow = memo((props: AnalysisEventRowProps) => {
  const { event, label, person, teamName, isSelected, isTicked, actions } = props;
  const { t, lang } = useLang();
  const pick = usePick();
  const { startClip, endClip } = event;
  const shownLabel = translateSequenceLabel(label, lang);
  const name = stripSequenceSuffix(shownLabel);
  const seconds = startClip != null && endClip != null && Math.max(0, endClip - startClip).toFixed(1);
  const times = (
    <span className="flex items-center gap-2 text-muted-foreground text-xs leading-4 tabular-nums">
      {formatClock(event.timestamp)}
      {seconds !== false && (
        <span className="flex items-center gap-1">
          <Timer className="size-3" aria-hidden />
          <bdi>{pick(`${seconds}s`, `${seconds}ث`)}</bdi>
        </span>
      )}
    </span>
  );
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a layout of its own
    <div
      role="group"
      aria-label={shownLabel}
      className={cx(
        'group relative flex h-10.5 items-center gap-2 ps-3 hover:bg-foreground/5',
        isTicked && 'bg-primary/9 [--muted-foreground:var(--foreground)]',
        isSelected &&
          'bg-primary/20 [--muted-foreground:var(--foreground)] before:absolute before:inset-y-0 before:start-0 before:w-[3px] before:bg-primary',
      )}
    >
      <TickBox
        isTicked={isTicked}
        onToggle={() => actions.toggle(event.id)}
        className={isTicked ? undefined : 'opacity-55 group-hover:opacity-100'}
      />
      <button
        type="button"
        aria-current={isSelected || undefined}
        onClick={() => actions.select(event)}
        className={cx(
          'flex h-full min-w-0 flex-1 items-center gap-2 pe-3 text-start focus-visible:-outline-offset-2',
          isSelected && 'max-[1600px]:pe-27',
        )}
      >
        <span
          style={{ background: eventMarkerColor(event) }}
          className="size-2 shrink-0 rounded-full shadow-[0_0_0_1px_hsl(var(--foreground)/0.3)]"
        />
        <span className="grid min-w-0 gap-px">
          <span className="truncate leading-4.5">
            <span className="font-medium">{name}</span>
            {/* Grey: among many of its like, the eye finds the name of the next kind. */}
            <span className="text-muted-foreground tabular-nums">{shownLabel.slice(name.length)}</span>
            <span className="text-muted-foreground">
              {' · '}
              <bdi>{person ?? translatePositionWord(teamName, lang)}</bdi>
            </span>
          </span>
          {times}
        </span>
      </button>
      {/* Behind the times, which stand here a second time, unseen, for their width. */}
      <div
        className={cx(
          'pointer-events-none absolute items-center gap-1.5 max-[1600px]:end-2 max-[1600px]:top-0.5 min-[1600px]:start-13 min-[1600px]:bottom-0.5',
          isSelected
            ? 'flex'
            : 'hidden min-[1600px]:group-has-focus-visible:flex min-[1600px]:group-hover:flex',
        )}
      >
        <div aria-hidden className="invisible max-[1600px]:hidden">
          {times}
        </div>
        <div
          dir="ltr"
          title={pick('Drag to trim clip start/end (seconds)', 'اسحب لتعديل بداية/نهاية المقطع (ثوانٍ)')}
          className="pointer-events-auto flex gap-0.5"
        >
          <ClipEdgeHandle event={event} side="start" />
          <ClipEdgeHandle event={event} side="end" />
        </div>
      </div>
      <div className="absolute end-2 hidden group-has-focus-visible:flex group-hover:flex max-[1600px]:bottom-0 max-[1600px]:rounded-sm max-[1600px]:bg-surface-2 max-[1600px]:[&_button]:h-5">
        <RowAction
          label={pick('Play clip', 'تشغيل المقطع')}
          icon={<Play />}
          onClick={() => actions.play(event)}
        />
        <RowAction label={t('editEvent')} icon={<Pencil />} onClick={() => actions.edit(event)} />
        <RowAction label={t('deleteEvent')} icon={<Trash2 />} onClick={() => actions.remove(event)} />
        <RowAction
          label={t(actions.exportClip ? 'export' : 'uploadVideoFirst')}
          icon={<Download />}
          disabled={!actions.exportClip}
          onClick={() => actions.exportClip?.(event)}
        />
        {actions.shareClip && (
          <RowAction
            label={pick('Share clip without drawings with coach', 'مشاركة المقطع بدون رسم مع المدرب')}
            icon={<Share2 />}
            onClick={() => actions.shareClip?.(event)}
          />
        )}
      </div>
    </div>
  );
});

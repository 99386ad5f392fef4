/*
 * Shows the small buttons with which the start and end of a clip are set, nudged, previewed,
 * looped and saved. One set serves an event's clip, the other a freely marked range. Both take
 * their values and callbacks from `actions` and keep no state of their own, so a click shows its
 * effect only when new `actions` come down. The labels are picked from an English and an Arabic
 * text.
 */
import { ListPlus, Minus, Play, Plus, Repeat, Save, Turtle, X } from 'lucide-react';
import type { ReactNode } from 'react';
import { IconButton } from '../../../core/controls/IconButton';
import { useKeyHint } from '../../../core/controls/keyCommands';
import { cx } from '../../../core/cx';
import { usePick } from '../../../core/texts/lang';
import { formatClock } from '../../../model/format';
import { useMatchClock } from '../../MatchContext';
import { PLAYER_COMMANDS } from '../playerCommands';
import type { TrimActions } from './useTrimActions';

/**
 * The text colour is given for hover too, so that a button that is on keeps it under the pointer.
 */
const ON = 'bg-primary/20 text-primary-text hover:text-primary-text';

/**
 * Gives the icon buttons of both sets one size and one look for being on. `icon` and `onClick`
 * pass through in `props`, while `isOn` is taken out because it becomes `aria-pressed` and a
 * class.
 */
function TrimButton({
  label,
  isOn,
  ...props
}: {
  label: string;
  icon: ReactNode;
  onClick: () => void;
  /**
   * Left out for plain actions: `aria-pressed` is then undefined and React omits it, so the button
   * is not announced as a toggle. `false` does mark a toggle, one that is off.
   */
  isOn?: boolean;
}) {
  return (
    <IconButton label={label} size="sm" aria-pressed={isOn} className={cx('size-6', isOn && ON)} {...props} />
  );
}

/** While playback keeps to one event's clip: both ends of the clip, second by second. */
export function ClipTrimControls({ actions }: { actions: TrimActions }) {
  // Has to stay above the early return, since React needs the same hooks in the same order at each
  // render.
  const pick = usePick();
  // `window` is the clip's start and end here and hides the browser's global of that name
  // throughout the component.
  const { window, nudge, preview, saveToEvent, loop, toggleLoop } = actions;
  if (!window) return null;
  // Digits of equal width keep the buttons beside the times from shifting when a second changes,
  // as from 0:11 to 0:12.
  const time = 'px-1 font-medium tabular-nums';
  return (
    <>
      <TrimButton
        label={pick('Extend clip start −1s', 'تبكير بداية المقطع ثانية')}
        icon={<Minus />}
        onClick={() => nudge('in', -1)}
      />
      <span title={pick('Clip IN', 'بداية المقطع')} className={time}>
        {formatClock(window.start)}
      </span>
      <TrimButton
        label={pick('Shorten from start +1s', 'تأخير بداية المقطع ثانية')}
        icon={<Plus />}
        onClick={() => nudge('in', 1)}
      />
      <span aria-hidden className="text-muted-foreground">
        →
      </span>
      <TrimButton
        label={pick('Shorten end −1s', 'تبكير نهاية المقطع ثانية')}
        icon={<Minus />}
        onClick={() => nudge('out', -1)}
      />
      <span title={pick('Clip OUT', 'نهاية المقطع')} className={time}>
        {formatClock(window.end)}
      </span>
      <TrimButton
        label={pick('Extend clip end +1s', 'تأخير نهاية المقطع ثانية')}
        icon={<Plus />}
        onClick={() => nudge('out', 1)}
      />
      <TrimButton
        label={pick('Play clip from start', 'تشغيل المقطع من البداية')}
        icon={<Play />}
        onClick={preview}
      />
      <TrimButton
        label={pick('Save clip duration to event', 'حفظ مدة المقطع في الحدث')}
        icon={<Save />}
        onClick={saveToEvent}
      />
      <TrimButton
        label={pick('Loop event clip', 'تكرار مقطع الحدث')}
        icon={<Repeat />}
        isOn={loop}
        onClick={toggleLoop}
      />
    </>
  );
}

/**
 * Sets one end of the range at the current moment. The time in the label is for reading only: it
 * is not handed to `onClick`, so the exact point is up to the callback. `isSet` changes just the
 * colours, and a set mark can be pressed again to move it.
 */
function MarkButton({ name, isSet, onClick }: { name: 'IN' | 'OUT'; isSet: boolean; onClick: () => void }) {
  const pick = usePick();
  // The command is chosen inside a single call, so the hook runs at each render whatever the name.
  const hint = useKeyHint(name === 'IN' ? PLAYER_COMMANDS.setIn : PLAYER_COMMANDS.setOut);
  // Rounding down inside the selector gives 12 for both 12.1 and 12.9, so the value it yields
  // changes once a second during normal playback and not with each tick of the clock.
  const time = formatClock(useMatchClock(({ currentTime }) => Math.floor(currentTime)));
  const label =
    name === 'IN'
      ? pick(`Set IN at ${time}`, `تحديد البداية IN عند ${time}`) + hint
      : pick(`Set OUT at ${time}`, `تحديد النهاية OUT عند ${time}`) + hint;
  // The explicit type keeps a click from submitting a form around it. The face shows just the
  // name; time and key are in the title.
  return (
    <button
      type="button"
      title={label}
      onClick={onClick}
      className={cx(
        'h-6 rounded-sm border px-1.5 font-semibold text-2xs transition-colors hover:bg-foreground/8 disabled:opacity-45',
        isSet ? 'border-warning/60 text-warning' : 'text-muted-foreground',
      )}
    >
      {name}
    </button>
  );
}

/**
 * Both marks are there from the start, since a range begins with them. The other buttons act on a
 * finished range and wait for `window`; saving also needs an event to save to.
 */
export function TrimControls({ actions }: { actions: TrimActions }) {
  const pick = usePick();
  // `trim` holds the two marks, each of which may be null, and `window` the range to act on. The
  // marks are compared with null because 0, the very start of the video, is a valid point.
  const { trim, window, event, loop, slowMotion } = actions;
  return (
    <>
      <MarkButton name="IN" isSet={trim.in !== null} onClick={actions.setInPoint} />
      <MarkButton name="OUT" isSet={trim.out !== null} onClick={actions.setOutPoint} />
      {window && (
        <>
          <TrimButton
            label={pick('Preview trimmed range', 'معاينة النطاق المحدد')}
            icon={<Play />}
            onClick={actions.preview}
          />
          <TrimButton
            label={pick(
              'Add this range as a clip to active playlist',
              'إضافة النطاق كمقطع إلى قائمة التشغيل',
            )}
            icon={<ListPlus />}
            onClick={actions.addToPlaylist}
          />
          <TrimButton
            label={pick('Clear trim selection', 'مسح النطاق المحدد')}
            icon={<X />}
            onClick={actions.clear}
          />
          {event && (
            <TrimButton
              label={pick('Save IN/OUT to selected event', 'حفظ IN/OUT في الحدث المحدد')}
              icon={<Save />}
              onClick={actions.saveToEvent}
            />
          )}
          <TrimButton
            label={pick('A-B Loop between IN/OUT', 'تكرار A-B بين IN و OUT')}
            icon={<Repeat />}
            isOn={loop}
            onClick={actions.toggleLoop}
          />
          <TrimButton
            label={pick(
              'Auto slow-motion (0.5x) inside trim window',
              'حركة بطيئة تلقائية (0.5x) داخل النطاق المحدد',
            )}
            icon={<Turtle />}
            isOn={slowMotion}
            onClick={actions.toggleSlowMotion}
          />
        </>
      )}
    </>
  );
}

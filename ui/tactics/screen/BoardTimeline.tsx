/*
 * Shows the strip for working with time: playback and speed, the scrubber above the row of frame
 * numbers, recording and deleting of frames, and the durations of the current frame. The parts do
 * not talk to each other; they read the same editor and change it through act, so a jump made in
 * one shows in the others. Export locks the controls built here, while playback locks just those
 * that would rewrite frames or their times. BoardTimeline sets up a grid of two rows, and its
 * parts line up with these rows.
 */
import { Minus, Pause, Play, Plus, SkipBack, SkipForward } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { useConfirm } from '../../core/controls/useConfirm';
import { cx } from '../../core/cx';
import { usePick } from '../../core/texts/lang';
import { switchAutoKey } from '../editor/boardEdits';
import { currentFrame, currentIndex } from '../editor/editor';
import {
  captureFrame,
  changeSpeed,
  clearAllFrames,
  deleteFrame,
  duplicateFrame,
  goToBoardFrame,
  playOrPause,
  setFrameTimes,
  updateFrame,
} from '../editor/frameList';
import { useBoardDesk, useEditor } from './boardDesk';
import { ActButton, Dial } from './controls';
import { Scrubber } from './Scrubber';

const STEP =
  'grid size-10 place-items-center rounded-md text-muted-foreground hover:bg-foreground/7 hover:text-foreground disabled:pointer-events-none disabled:opacity-40 [&>svg]:size-4';

/**
 * The two inner rows take their heights from the timeline's grid through the subgrid, so the play
 * buttons line up with the scrubber's row and the speed with the frame numbers.
 */
function PlaybackButtons() {
  const pick = usePick();
  const { act } = useBoardDesk();
  const isPlaying = useEditor((editor) => editor.isPlaying);
  // These buttons are locked for export but not for playback, because pausing, jumping and
  // changing the speed must work while the board plays.
  const isExporting = useEditor((editor) => editor.isExporting);
  // The speed changes in steps of 0.25 but is shown with one decimal, so a speed of 1.25 reads as
  // 1.3x. The editor's value is not rounded by this.
  const speed = useEditor((editor) => editor.speed);
  return (
    <div className="row-span-2 grid grid-rows-subgrid justify-items-center">
      <div className="flex items-center">
        <button
          type="button"
          aria-label={pick('Start', 'البداية')}
          title={pick('Start', 'البداية')}
          disabled={isExporting}
          onClick={() => act((editor) => goToBoardFrame(editor, 0))}
          className={STEP}
        >
          <SkipBack />
        </button>
        <button
          type="button"
          aria-label={pick('Play / Pause', 'تشغيل / إيقاف')}
          title={pick('Play / Pause', 'تشغيل / إيقاف')}
          aria-pressed={isPlaying}
          disabled={isExporting}
          onClick={() => act(playOrPause)}
          className="mx-1 grid h-10 w-15 place-items-center rounded-md bg-primary text-primary-foreground hover:bg-primary/88 disabled:pointer-events-none disabled:opacity-40 [&>svg]:size-5.5 [&>svg]:fill-current"
        >
          {isPlaying ? <Pause /> : <Play />}
        </button>
        <button
          type="button"
          aria-label={pick('End', 'النهاية')}
          title={pick('End', 'النهاية')}
          disabled={isExporting}
          onClick={() => act((editor) => goToBoardFrame(editor, editor.frames.length - 1))}
          className={STEP}
        >
          <SkipForward />
        </button>
      </div>
      <div className="flex items-center">
        <button
          type="button"
          aria-label={pick('Slower', 'أبطأ')}
          title={pick('Slower', 'أبطأ')}
          disabled={isExporting}
          onClick={() => act((editor) => changeSpeed(editor, -0.25))}
          className={STEP}
        >
          <Minus />
        </button>
        <output className="w-11 text-center font-semibold tabular-nums">{speed.toFixed(1)}x</output>
        <button
          type="button"
          aria-label={pick('Faster', 'أسرع')}
          title={pick('Faster', 'أسرع')}
          disabled={isExporting}
          onClick={() => act((editor) => changeSpeed(editor, 0.25))}
          className={STEP}
        >
          <Plus />
        </button>
      </div>
    </div>
  );
}

/**
 * Draws one numbered button for each frame. The buttons carry nothing but their number, so the
 * index can serve as their key even when frames are added or removed in the middle. Disabling the
 * fieldset disables the buttons in it together.
 */
function FrameButtons() {
  const pick = usePick();
  const { act } = useBoardDesk();
  const count = useEditor((editor) => editor.frames.length);
  const current = useEditor(currentIndex);
  const isExporting = useEditor((editor) => editor.isExporting);
  // The effect below finds a button by its position among the fieldset's children. Another element
  // placed before the buttons would shift that count and scroll to the wrong one.
  const row = useRef<HTMLFieldSetElement>(null);
  // Brings the current frame's button into view whenever the index changes. With "nearest" the row
  // moves just as far as needed, and not at all when the button is already visible. The optional
  // chaining covers an index that has no button.
  useEffect(() => {
    row.current?.children[current]?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }, [current]);
  return (
    <fieldset
      ref={row}
      disabled={isExporting}
      aria-label={pick('Frames', 'الإطارات')}
      className={cx('flex gap-1 disabled:opacity-40', count > 1 && 'justify-between')}
    >
      {Array.from({ length: count }, (_, index) => (
        <button
          key={index}
          type="button"
          aria-label={pick(`Frame ${index + 1}`, `إطار ${index + 1}`)}
          aria-current={index === current}
          onClick={() => act((editor) => goToBoardFrame(editor, index))}
          className={cx(
            'grid h-9 w-11 shrink-0 place-items-center rounded-md border font-semibold text-base tabular-nums',
            index === current
              ? 'border-transparent bg-foreground text-background'
              : 'bg-surface-2 hover:bg-surface-3',
          )}
        >
          {index + 1}
        </button>
      ))}
    </fieldset>
  );
}

/**
 * Three kinds of lock apply here. Capturing a frame is possible during playback and waits only for
 * an export. Auto Key, Update and Dup wait for both. Delete and Clear all also need at least two
 * frames, so these buttons cannot be used on the last one left.
 */
function RecordButtons() {
  const pick = usePick();
  const { act } = useBoardDesk();
  // The hook gives a function that asks and the element that shows the question. That element has
  // to be rendered, which happens at the end of the group.
  const [confirm, question] = useConfirm();
  const count = useEditor((editor) => editor.frames.length);
  // Counts from 0, so the readout adds 1: index 0 of 5 frames reads 1/5.
  const current = useEditor(currentIndex);
  const autoKey = useEditor((editor) => editor.autoKey);
  const isExporting = useEditor((editor) => editor.isExporting);
  const isBusy = useEditor(({ isPlaying, isExporting }) => isPlaying || isExporting);
  // Waits for the answer before it changes anything, and a refusal leaves the editor as it is. The
  // change is handed over as a function, so it works on the editor that act gives it after the
  // answer, not on one remembered from the click.
  const clearAll = async () => {
    const yes = await confirm({
      title: pick(
        `Clear all ${count} frames? The current board stays as frame 1.`,
        `مسح كل الإطارات (${count})؟ تبقى اللوحة الحالية إطاراً أول.`,
      ),
    });
    if (yes) act(clearAllFrames);
  };
  return (
    <div className="row-span-2 grid grid-rows-subgrid items-center">
      <div className="flex items-center gap-1">
        <ActButton
          disabled={isExporting}
          title={pick('Capture frame', 'التقاط إطار')}
          onClick={() => act(captureFrame)}
          className="border bg-secondary px-3 text-sm max-[1300px]:px-3"
        >
          <Plus />
          {pick('Frame', 'إطار')}
        </ActButton>
        <ActButton
          disabled={isBusy}
          aria-pressed={autoKey}
          title={pick(
            'Auto Keyframe — records a new frame on every player, ball or drawing move',
            'الإطار التلقائي — يسجّل إطاراً جديداً عند كل حركة للاعب أو الكرة أو الرسم',
          )}
          onClick={() => act(switchAutoKey)}
          className={cx(
            'px-3 text-muted-foreground text-sm max-[1300px]:px-2.5',
            autoKey && 'bg-danger text-white hover:bg-danger/88',
          )}
        >
          <span className={cx('size-2.5 rounded-full bg-current', autoKey && 'animate-pulse')} />
          {pick('Auto Key', 'إطار تلقائي')}
        </ActButton>
        <output dir="ltr" className="ms-auto min-w-9 text-end font-semibold tabular-nums">
          {current + 1}/{count}
        </output>
      </div>
      <div className="flex items-center">
        <ActButton
          disabled={isBusy}
          title={pick('Overwrite this frame from board', 'استبدال هذا الإطار بما على اللوحة')}
          onClick={() => act(updateFrame)}
        >
          {pick('Update', 'تحديث')}
        </ActButton>
        <ActButton
          disabled={isBusy}
          title={pick('Duplicate frame', 'تكرار الإطار')}
          onClick={() => act(duplicateFrame)}
        >
          {pick('Dup', 'تكرار')}
        </ActButton>
        <ActButton
          disabled={isBusy || count < 2}
          title={pick('Delete frame', 'حذف الإطار')}
          onClick={() => act(deleteFrame)}
        >
          {pick('Delete', 'حذف')}
        </ActButton>
        <ActButton
          disabled={isBusy || count < 2}
          title={pick('Clear all frames', 'مسح كل الإطارات')}
          onClick={clearAll}
        >
          {pick('Clear all', 'مسح الكل')}
        </ActButton>
      </div>
      {question}
    </div>
  );
}

/**
 * One decimal is coarser than the dials' step of 50 ms, so neighbouring values can look alike:
 * 1250 and 1300 both read 1.3s. The stored milliseconds stay exact.
 */
const seconds = (ms: number) => `${(ms / 1000).toFixed(1)}s`;

/**
 * Both dials show and set the times of the current frame, each sending just its own field. A hold
 * may be 0, which means no pause, while a move takes at least 100 ms.
 */
function FrameTimes() {
  const pick = usePick();
  const { act } = useBoardDesk();
  const holdMs = useEditor((editor) => currentFrame(editor).holdMs);
  const moveMs = useEditor((editor) => currentFrame(editor).transitionMs);
  // During playback the current frame can change under the hand, so a drag could begin on one
  // frame and end on another. Both dials are therefore locked until the board stands still.
  const isBusy = useEditor(({ isPlaying, isExporting }) => isPlaying || isExporting);
  // The last frame has no frame after it to move to, so its move time is locked while its hold can
  // still be set.
  const isLast = useEditor((editor) => currentIndex(editor) === editor.frames.length - 1);
  const width = 'w-31 px-1 max-[1300px]:w-25 max-[1300px]:px-1';
  return (
    <div className="row-span-2 grid gap-0.5">
      <Dial
        label={pick('Hold', 'ثبات')}
        shown={seconds(holdMs)}
        value={holdMs}
        min={0}
        max={3000}
        step={50}
        disabled={isBusy}
        onChange={(value) => act((editor) => setFrameTimes(editor, { holdMs: value }))}
        className={width}
      />
      <Dial
        label={pick('Move', 'حركة')}
        shown={seconds(moveMs)}
        value={moveMs}
        min={100}
        max={4000}
        step={50}
        disabled={isBusy || isLast}
        onChange={(value) => act((editor) => setFrameTimes(editor, { transitionMs: value }))}
        className={width}
      />
    </div>
  );
}

/** Time runs from left to right in both languages; the texts on the buttons run in their own. */
export function BoardTimeline({ dir }: { dir: 'ltr' | 'rtl' }) {
  // The outer grid is fixed to left-to-right, so the playback buttons, the scrubber and the frames
  // keep their order in Arabic. The inner div with "contents" makes no box of its own: it passes
  // the language's direction to the last two parts, which still sit directly in the grid's
  // columns. The scrubber and the frame buttons share one scrolling box, so they scroll sideways
  // together.
  return (
    <div
      dir="ltr"
      className="grid min-w-0 grid-cols-[auto_minmax(0,1fr)_auto_auto] grid-rows-[44px_40px] items-center gap-x-4 border-t bg-card px-2.5 pt-0.5 pb-1 max-[1300px]:grid-rows-[42px_40px] max-[1300px]:gap-x-2.5 max-[1300px]:px-1.5 min-[1800px]:col-start-1 min-[1800px]:row-start-3"
    >
      <PlaybackButtons />
      <div className="scrollbar-none row-span-2 grid grid-rows-subgrid overflow-x-auto overflow-y-hidden">
        <Scrubber />
        <FrameButtons />
      </div>
      <div dir={dir} className="contents">
        <RecordButtons />
        <FrameTimes />
      </div>
    </div>
  );
}

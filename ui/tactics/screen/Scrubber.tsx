/*
 * Draws the timeline slider over a row of frame marks and moves the animation to the place that is
 * dragged to. Position, frame count and export state are read from the editor one by one, and a
 * drag goes back through act and scrubTo. The slider root sticks out by half a thumb on both
 * sides, so the thumb's centre meets the first and last marks at the ends.
 */
import { Slider } from 'radix-ui';
import { usePick } from '../../core/texts/lang';
import { scrubTo } from '../editor/frameList';
import { endTyping } from '../editor/history';
import { useBoardDesk, useEditor } from './boardDesk';

/** The whole animation: each frame has its mark, and its button stands under it. */
export function Scrubber() {
  const pick = usePick();
  const { act } = useBoardDesk();
  // Counted in frames from zero, with fractions: 1.5 is halfway between the second and third
  // frames.
  const position = useEditor((editor) => editor.position);
  const count = useEditor((editor) => editor.frames.length);
  const isExporting = useEditor((editor) => editor.isExporting);
  // Five frames give 4, so the marks stand at 0, 25, 50, 75 and 100%. A single frame would give 0,
  // and its mark would be placed at 0/0; the floor of 1 puts it at 0%.
  const last = Math.max(1, count - 1);
  return (
    <div
      className="relative mx-5.5 h-10"
      style={{ minWidth: (count - 1) * 48 }}
      onPointerDown={() => act(endTyping)}
    >
      {Array.from({ length: count }, (_, index) => (
        <span
          key={index}
          className="absolute top-7 h-2.5 w-px bg-muted-foreground/50"
          style={{ left: `${(100 * index) / last}%` }}
        />
      ))}
      <Slider.Root
        dir="ltr"
        value={[position]}
        min={0}
        max={last}
        step={0.01}
        disabled={isExporting}
        onValueChange={([next]) => next !== undefined && act((editor) => scrubTo(editor, next))}
        className="relative -mx-2.75 flex h-10 touch-none select-none items-center data-disabled:opacity-40"
      >
        <Slider.Track className="relative mx-2.75 h-1.5 grow rounded-full bg-muted-foreground/30">
          <Slider.Range className="absolute h-full rounded-full bg-primary" />
        </Slider.Track>
        <Slider.Thumb
          aria-label={pick('Place in the animation', 'الموضع في الحركة')}
          className="block size-5.5 rounded-full border-3 border-primary bg-background"
        />
      </Slider.Root>
    </div>
  );
}

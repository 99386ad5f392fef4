/*
 * Draws a button for each given colour and reports the pressed one through onPick; the parent
 * holds the choice in value. What isInk rejects is treated as transparent: it gets the
 * checkerboard instead of a background, and the word for clear as its name.
 */
import { cx } from '../../core/cx';
import { useColorName } from '../../core/texts/colorName';
import { usePick } from '../../core/texts/lang';
import { isInk } from '../tools/newElement';

interface SwatchesProps {
  /**
   * Must hold no duplicates, since the colour is also the React key.
   */
  colors: readonly string[];
  /**
   * Compared as text, so #FFF would not mark #fff. Without it no swatch is marked.
   */
  value?: string;
  onPick: (color: string) => void;
  /** Says before the colour what it is for. */
  title?: string;
  className?: string;
}

/** A line of colours to choose from. "Transparent" is drawn as a checkerboard. */
export function Swatches({ colors, value, onPick, title, className }: SwatchesProps) {
  const pick = usePick();
  const nameOf = useColorName();
  return (
    <div className={cx('flex justify-between', className)}>
      {colors.map((color) => {
        const clear = pick('Clear', 'شفاف');
        // With the title Fill, the clear swatch is called Fill Clear in English.
        const named = (name: string) => (title ? `${title} ${name}` : name);
        return (
          <button
            key={color}
            type="button"
            title={named(isInk(color) ? color : clear)}
            aria-label={named(isInk(color) ? nameOf(color) : clear)}
            aria-pressed={color === value}
            onClick={() => onPick(color)}
            style={isInk(color) ? { background: color } : undefined}
            className={cx(
              'glint-color-swatch size-4 rounded-full shadow-[inset_0_0_0_1px_rgb(0_0_0/0.25),0_0_0_0.5px_hsl(var(--foreground)/0.35)]',
              !isInk(color) &&
                'bg-[repeating-conic-gradient(#9aa3a0_0_25%,#e4e8e6_0_50%)] bg-[length:8px_8px]',
              color === value && 'is-active outline-2 outline-foreground outline-offset-2',
            )}
          />
        );
      })}
    </div>
  );
}

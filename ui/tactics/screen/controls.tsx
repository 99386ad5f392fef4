/*
 * Holds the small controls that the panels and toolbar are built from. They keep no state: the
 * caller passes in what is chosen or shown and gets a callback when the user acts. Buttons take
 * the usual button attributes and merge in their own classes, while swatches and dials report a
 * colour or a number. Dial is the one that touches the board itself, calling endTyping on a press.
 */
import type { ComponentProps, ReactNode } from 'react';
import { Hint } from '../../core/controls/Hint';
import { Slider } from '../../core/controls/Slider';
import { cx } from '../../core/cx';
import { useColorName } from '../../core/texts/colorName';
import { usePick } from '../../core/texts/lang';
import { BOARD_PALETTE } from '../board';
import { endTyping } from '../editor/history';
import { useBoardDesk } from './boardDesk';

/**
 * Shared by both kinds of button, so a switched-on state looks the same in the toolbar and the
 * panel.
 */
const CHOSEN = 'bg-primary/22 text-foreground';

interface ToolButtonProps extends ComponentProps<'button'> {
  icon: ReactNode;
  /** The accessible name, and the tip. */
  label: string;
  /** Under the icon, where there is room; without it only the icon shows. */
  name?: string;
  /**
   * Left undefined, it gives no aria-pressed at all, and the button reads as a plain action; false
   * marks a toggle that is off.
   */
  isOn?: boolean;
  /** Narrow screens keep the name too. */
  keepsName?: boolean;
}

/** A square of the toolbar. Nobody has to hover to learn what it does. */
export function ToolButton({
  icon,
  label,
  name,
  isOn,
  keepsName,
  className,
  children,
  ...props
}: ToolButtonProps) {
  // The label arrives already translated, so Hint gets the same string for both languages. The
  // spread stands after the defaults, which lets a caller override type or the aria attributes;
  // className is taken out first so that it joins the built-in classes and does not replace them.
  // The name under the icon is hidden from screen readers because the label already names the
  // button.
  return (
    <Hint en={label} ar={label} side="bottom">
      <button
        type="button"
        aria-label={label}
        aria-pressed={isOn}
        {...props}
        className={cx(
          'relative grid h-12 shrink-0 select-none content-center justify-items-center gap-px whitespace-nowrap rounded-md px-1 text-2xs text-muted-foreground leading-3.5 hover:bg-foreground/7 hover:text-foreground disabled:pointer-events-none disabled:opacity-40 [&>svg]:size-5',
          name ? 'min-w-12' : 'w-9.5',
          keepsName
            ? 'max-[1300px]:h-11 max-[1300px]:min-w-10'
            : 'max-[1300px]:h-10 max-[1300px]:px-0 max-[1300px]:[&>span]:hidden',
          !keepsName &&
            (name
              ? 'max-[1140px]:min-w-9 max-[1300px]:min-w-10'
              : 'max-[1300px]:w-[33px] max-[1300px]:min-w-0'),
          isOn && CHOSEN,
          className,
        )}
      >
        {icon}
        {name && <span aria-hidden="true">{name}</span>}
        {children}
      </button>
    </Hint>
  );
}

interface ActButtonProps extends ComponentProps<'button'> {
  isOn?: boolean;
  /** Shown as a tip, and read instead of the text. */
  label?: string;
}

/** A button of the panel or the timeline. */
export function ActButton({ isOn, label, className, ...props }: ActButtonProps) {
  // The spread comes after aria-label, so a caller can pass aria-label={undefined} to keep the tip
  // while the visible text stays the accessible name. StrokePanel does this for its two hide
  // buttons.
  const button = (
    <button
      type="button"
      aria-pressed={isOn}
      aria-label={label}
      {...props}
      className={cx(
        'inline-flex h-10 min-w-9 shrink-0 select-none items-center justify-center gap-1.5 rounded-md px-2.5 text-center font-medium text-xs leading-[0.9375rem] hover:bg-foreground/7 disabled:pointer-events-none disabled:opacity-40 max-[1300px]:px-1.5 [&_svg]:size-4',
        isOn && CHOSEN,
        className,
      )}
    />
  );
  // Without a label there is nothing to show as a tip, so the button stands alone.
  return label ? (
    <Hint en={label} ar={label}>
      {button}
    </Hint>
  ) : (
    button
  );
}

interface SwatchesProps {
  /**
   * Compared with the palette entries as a plain string, so it must be spelled exactly as in
   * BOARD_PALETTE. Any other value leaves every swatch unmarked.
   */
  chosen: string;
  onChoose: (color: string) => void;
  disabled?: boolean;
  /** Before the colour's own name. */
  label?: string;
  className?: string;
}

/**
 * The accessible name joins the label and the colour's name, which tells the swatches apart; the
 * tip is the label alone, or the raw colour value when there is none.
 */
export function Swatches({ chosen, onChoose, disabled, label, className }: SwatchesProps) {
  const nameOf = useColorName();
  return (
    <div className="flex shrink-0">
      {BOARD_PALETTE.map((color) => (
        <button
          key={color}
          type="button"
          disabled={disabled}
          aria-label={label ? `${label} ${nameOf(color)}` : nameOf(color)}
          aria-pressed={color === chosen}
          title={label ?? color}
          onClick={() => onChoose(color)}
          className={cx(
            'grid h-11 w-7.5 place-items-center rounded-md disabled:pointer-events-none disabled:opacity-40 max-[1300px]:h-10',
            className,
          )}
        >
          <span
            style={{ background: color }}
            className={cx(
              'size-5 rounded-full shadow-[inset_0_0_0_1px_hsl(var(--foreground)/0.25)] max-[1300px]:size-[17px]',
              color === chosen && 'outline-2 outline-foreground outline-offset-2',
            )}
          />
        </button>
      ))}
    </div>
  );
}

interface DialProps {
  label: string;
  /** What stands beside the name. */
  shown: string;
  /**
   * The number the slider works with, in the units of min and max; shown is its text form, such as
   * 60 beside "60%". The caller converts in both directions.
   */
  value: number;
  min: number;
  max: number;
  step?: number;
  onChange: (value: number) => void;
  disabled?: boolean;
  className?: string;
}

/** A slider with its name and value over it. One drag of it is one step back. */
export function Dial({ label, shown, className, disabled, ...slider }: DialProps) {
  // disabled is taken out of the props because it is used twice: the wrapper fades as a whole, and
  // the slider is kept at full opacity inside it, since nested opacities multiply and would make
  // it fainter than its label.
  const { act } = useBoardDesk();
  return (
    <div
      onPointerDown={() => act(endTyping)}
      className={cx(
        'grid w-28 shrink grid-cols-[auto_auto] justify-between px-2 text-2xs text-muted-foreground leading-4 max-[1300px]:w-23 max-[1300px]:px-1.5',
        disabled && 'opacity-40',
        className,
      )}
    >
      <span className="truncate">{label}</span>
      <output dir="ltr" className="text-foreground tabular-nums">
        {shown}
      </output>
      <Slider
        {...slider}
        label={label}
        disabled={disabled}
        className="col-span-2 h-5.5 data-disabled:opacity-100"
      />
    </div>
  );
}

/**
 * The optional detail stands as a smaller second line under the title, such as the frame number in
 * the stroke panel.
 */
export const Title = ({ children, detail }: { children: ReactNode; detail?: string }) => (
  <div className="grid shrink-0 whitespace-nowrap pe-2 font-semibold text-sm leading-4 min-[1300px]:min-w-18">
    {children}
    {detail && <span className="font-normal text-2xs text-muted-foreground leading-4">{detail}</span>}
  </div>
);

/** Names that stand on several places. */
export function useKindNames() {
  // The keys are the ArrowKind values, and their order here is the order of the buttons in the
  // stroke panel.
  const pick = usePick();
  return {
    ground: pick('Straight', 'مستقيم'),
    high: pick('High', 'عالٍ'),
    curve: pick('Curve', 'منحنٍ'),
    dotted: pick('Dotted', 'منقّط'),
  };
}

import { Check, ChevronDown } from 'lucide-react';
import { Select as Radix } from 'radix-ui';
import { type ComponentProps, Fragment, type KeyboardEvent, type ReactNode, useState } from 'react';
import { cx } from '../cx';
import { useFieldLink } from './Field';
import { INPUT_CLASSES } from './TextInput';

export interface SelectOption<Value extends string> {
  value: Value;
  label: ReactNode;
  disabled?: boolean;
  /** Heading of the section that begins with this option. */
  heading?: ReactNode;
}

interface SelectProps<Value extends string> extends Omit<ComponentProps<'button'>, 'value' | 'onChange'> {
  value: Value;
  onChange: (value: Value) => void;
  options: readonly SelectOption<Value>[];
  /** The accessible name where no field around it gives one. */
  label?: string;
  /** Shown while no option has the value. */
  placeholder?: ReactNode;
  size?: 'sm' | 'md';
  /** A typed letter opens the list at the first option that begins with it. */
  opensByLetters?: boolean;
  /** For a choice that leads somewhere: `onChange` also hears of one that was chosen already. */
  tellsSameChoice?: boolean;
}

// The toolkit keeps the empty text for "nothing chosen", while callers use it for choices such as "All".
const toItem = (value: string) => `=${value}`;

/**
 * The toolkit finds what begins with a letter. An Arabic one may begin a later word ("LW · جناح يسار"), or come from an
 * Arabic keyboard on which "ST" is meant.
 */
function findArabicLetter(event: KeyboardEvent<HTMLElement>) {
  const { key, code, currentTarget } = event;
  if (!/^\p{Script=Arabic}$/u.test(key)) return;
  const options = [...currentTarget.querySelectorAll<HTMLElement>('[role=option]:not([data-disabled])')];
  const beginningWith = (letter: string, words: (text: string) => string[]) =>
    options.filter(({ textContent }) => words(textContent).some((word) => word.startsWith(letter)));
  if (beginningWith(key, (text) => [text]).length > 0) return;
  const inside = beginningWith(key, (text) => text.split(/\s+/));
  const found = inside.length > 0 ? inside : beginningWith(code.replace('Key', ''), (text) => [text]);
  const at = options.indexOf(document.activeElement as HTMLElement);
  const next = found.find((option) => options.indexOf(option) > at) ?? found[0];
  if (!next) return;
  event.preventDefault();
  next.focus();
}

export function Select<Value extends string>({
  value,
  onChange,
  options,
  label,
  placeholder,
  size = 'md',
  disabled,
  opensByLetters = false,
  tellsSameChoice = false,
  className,
  ...props
}: SelectProps<Value>) {
  const link = useFieldLink();
  // Lists can be long, and most are never opened: until then only the chosen label is drawn.
  const [isOpen, setOpen] = useState(false);
  const openByLetter = (event: KeyboardEvent) => {
    const { key, code, ctrlKey, metaKey, altKey } = event;
    if (isOpen || ctrlKey || metaKey || altKey || !/^[\p{L}\p{N}]$/u.test(key)) return;
    event.preventDefault();
    setOpen(true);
    // The list is there after the next drawing, and searches by itself.
    requestAnimationFrame(() =>
      document.activeElement?.dispatchEvent(
        new window.KeyboardEvent('keydown', { key, code, bubbles: true, cancelable: true }),
      ),
    );
  };
  const chosen = options.find((option) => option.value === value);
  // The toolkit keeps quiet about it.
  const sameChoice = {
    onPointerUp: () => onChange(value),
    onKeyDown: ({ key }: KeyboardEvent) => (key === 'Enter' || key === ' ') && onChange(value),
  };
  return (
    <Radix.Root
      open={isOpen}
      onOpenChange={setOpen}
      value={chosen ? toItem(value) : ''}
      onValueChange={(item) => onChange(item.slice(1) as Value)}
      disabled={disabled}
    >
      <Radix.Trigger
        aria-label={label}
        {...link}
        {...(opensByLetters && { onKeyDown: openByLetter })}
        {...props}
        className={cx(
          INPUT_CLASSES,
          'flex items-center justify-between gap-2 text-start data-placeholder:text-muted-foreground',
          size === 'sm' ? 'h-7 px-2 text-xs' : 'h-8 px-2.5',
          className,
        )}
      >
        <span className="truncate">
          <Radix.Value placeholder={placeholder}>{chosen?.label ?? placeholder}</Radix.Value>
        </span>
        <ChevronDown className="size-3.5 shrink-0 text-muted-foreground" aria-hidden />
      </Radix.Trigger>
      {isOpen && (
        <Radix.Portal>
          <Radix.Content
            position="popper"
            sideOffset={4}
            collisionPadding={8}
            onKeyDown={findArabicLetter}
            className="z-[70] max-h-(--radix-select-content-available-height) min-w-(--radix-select-trigger-width) max-w-96 animate-pop overflow-hidden rounded-md border bg-popover text-popover-foreground shadow-xl"
          >
            <Radix.Viewport className="p-1">
              {options.map((option) => (
                <Fragment key={option.value}>
                  {option.heading && (
                    <div className="mt-1 truncate border-t px-2 pt-2 pb-1 font-medium text-muted-foreground text-xs">
                      {option.heading}
                    </div>
                  )}
                  <Radix.Item
                    value={toItem(option.value)}
                    disabled={option.disabled}
                    {...(tellsSameChoice && option === chosen && sameChoice)}
                    className="relative flex min-h-7 cursor-default select-none items-center rounded-sm py-1 ps-7 pe-3 text-sm outline-none data-disabled:opacity-45 data-highlighted:bg-foreground/8"
                  >
                    <Radix.ItemIndicator className="absolute start-2 flex">
                      <Check className="size-3.5 text-primary" aria-hidden />
                    </Radix.ItemIndicator>
                    <Radix.ItemText>{option.label}</Radix.ItemText>
                  </Radix.Item>
                </Fragment>
              ))}
            </Radix.Viewport>
          </Radix.Content>
        </Radix.Portal>
      )}
    </Radix.Root>
  );
}

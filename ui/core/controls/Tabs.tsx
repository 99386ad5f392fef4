import { Tabs as Radix } from 'radix-ui';
import {
  type ComponentProps,
  Fragment,
  type MouseEvent,
  type ReactNode,
  useEffect,
  useRef,
  type WheelEvent,
} from 'react';
import { cx } from '../cx';

export interface Tab<Value extends string> {
  value: Value;
  label: ReactNode;
  icon?: ReactNode;
  disabled?: boolean;
  /** More for the button of the tab, such as what happens when it is dragged. */
  button?: Omit<ComponentProps<'button'>, 'value'>;
  /** Stands in the row in place of the tab's button. */
  instead?: ReactNode;
}

const LOOKS = {
  line: {
    row: 'gap-1 overflow-x-auto border-b [scrollbar-width:none]',
    tab: 'relative h-9 shrink-0 whitespace-nowrap rounded-t-md px-3 after:absolute after:inset-x-2 after:bottom-0 after:h-0.5 after:rounded-full data-[state=active]:after:bg-primary',
  },
  wide: {
    row: 'sticky top-0 z-20 flex-wrap gap-1 bg-background py-1',
    tab: 'h-8 min-w-0 flex-[1_1_110px] justify-center max-sm:h-auto max-sm:min-h-9 max-sm:py-1 max-sm:leading-4 rounded-md bg-foreground/[0.045] px-2 data-[state=active]:bg-[color-mix(in_oklab,hsl(var(--primary))_26%,hsl(var(--background)))]',
  },
};

interface TabsProps<Value extends string>
  extends Omit<ComponentProps<'div'>, 'onChange' | 'dir' | 'defaultValue'> {
  value: Value;
  onChange: (value: Value) => void;
  tabs: readonly Tab<Value>[];
  /** The accessible name of the row of tabs. */
  label?: string;
  /** "wide" for the parts of a whole page: they share its width, wrap, and stay in sight while it scrolls. */
  look?: keyof typeof LOOKS;
  /** The panel of the chosen tab. A screen may also draw it elsewhere. */
  children?: ReactNode;
}

/** A bar below the tabs would push what follows them down. Most mice have one wheel only: it moves the row as well. */
function scrollRow({ currentTarget, deltaX, deltaY }: WheelEvent<HTMLElement>) {
  if (deltaX !== 0) return;
  currentTarget.scrollLeft += getComputedStyle(currentTarget).direction === 'rtl' ? -deltaY : deltaY;
}

/** The toolkit focuses a pressed tab by script, and the browser would draw the ring of keyboard users. */
const focusQuietly = (event: MouseEvent<HTMLElement>) => event.currentTarget.focus({ focusVisible: false });

export function Tabs<Value extends string>({
  value,
  onChange,
  tabs,
  label,
  look = 'line',
  children,
  className,
  ...props
}: TabsProps<Value>) {
  const row = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another tab, which may be a new one at the end of a full row
  useEffect(() => {
    const chosen = row.current?.querySelector('[data-state=active]')?.getBoundingClientRect();
    if (!row.current || !chosen) return;
    const { left, right } = row.current.getBoundingClientRect();
    // The browser's own way would move the page as well.
    row.current.scrollLeft += Math.max(0, chosen.right - right) + Math.min(0, chosen.left - left);
  }, [value]);
  return (
    <Radix.Root
      value={value}
      onValueChange={(next) => onChange(next as Value)}
      {...props}
      className={cx('flex min-h-0 min-w-0 flex-col', className)}
    >
      <Radix.List
        ref={row}
        aria-label={label}
        onWheel={scrollRow}
        className={cx('flex shrink-0', LOOKS[look].row)}
      >
        {tabs.map((tab) =>
          tab.instead ? (
            <Fragment key={tab.value}>{tab.instead}</Fragment>
          ) : (
            <Radix.Trigger
              key={tab.value}
              value={tab.value}
              disabled={tab.disabled}
              onMouseDown={focusQuietly}
              {...tab.button}
              {...(children === undefined ? { 'aria-controls': undefined } : {})}
              className={cx(
                'flex items-center gap-1.5 font-medium text-muted-foreground transition-colors hover:text-foreground focus-visible:-outline-offset-2 disabled:opacity-45 data-[state=active]:text-foreground [&_svg]:size-4 [&_svg]:shrink-0',
                LOOKS[look].tab,
              )}
            >
              {tab.icon}
              {tab.label}
            </Radix.Trigger>
          ),
        )}
      </Radix.List>
      {children !== undefined && (
        <Radix.Content value={value} className="min-h-0 flex-1 focus-visible:-outline-offset-2">
          {children}
        </Radix.Content>
      )}
    </Radix.Root>
  );
}

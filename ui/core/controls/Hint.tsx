import { Tooltip } from 'radix-ui';
import type { FocusEvent, KeyboardEvent, ReactNode } from 'react';
import { usePick } from '../texts/lang';

interface HintProps {
  en: string;
  ar: string;
  side?: 'top' | 'right' | 'bottom' | 'left';
  /** True: the wrapped control itself carries the tip. False: a button is put around it. */
  asChild?: boolean;
  children: ReactNode;
}

// Focus that comes from a click or from a closing dialog is no question for help.
function ignorePointerFocus(event: FocusEvent<HTMLElement>) {
  if (!event.currentTarget.matches(':focus-visible')) event.preventDefault();
}

const pressesTakenByTips = new WeakSet<Event>();

/** A tip in sight takes Escape before the dialog around it hears of it: who wants to leave would have to press twice. */
export const closeWithTip = (close: () => void) => (event: KeyboardEvent<HTMLElement>) => {
  const isHere = event.currentTarget.contains(event.target as Node);
  if (isHere && pressesTakenByTips.has(event.nativeEvent)) close();
};

/** The toolkit marks the press as used up. Behind the tip it may also be the answer to a question. */
function hideOnly(event: Event) {
  pressesTakenByTips.add(event);
  event.preventDefault = () => Reflect.deleteProperty(event, 'preventDefault');
}

/** The short tip that shows when the pointer rests on a control. */
export function Hint({ en, ar, side = 'top', asChild = true, children }: HintProps) {
  const pick = usePick();
  return (
    <Tooltip.Root>
      <Tooltip.Trigger asChild={asChild} onFocus={ignorePointerFocus}>
        {children}
      </Tooltip.Trigger>
      <Tooltip.Portal>
        <Tooltip.Content
          side={side}
          sideOffset={5}
          collisionPadding={6}
          onEscapeKeyDown={hideOnly}
          className="z-[80] max-w-60 animate-appear rounded-sm border bg-popover px-2 py-1 text-[10px] text-popover-foreground leading-snug shadow-lg"
        >
          {pick(en, ar)}
        </Tooltip.Content>
      </Tooltip.Portal>
    </Tooltip.Root>
  );
}

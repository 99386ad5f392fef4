import { useRef } from 'react';

/** The focused element; for an entry of a menu, which goes with its menu, the button that opened the menu. */
function focusedControl() {
  const focused = document.activeElement;
  const menuButton = focused?.closest('[role=menu]')?.getAttribute('aria-labelledby');
  return (menuButton ? document.getElementById(menuButton) : focused) as HTMLElement | null;
}

/**
 * A closed dialog gives the focus back to where it came from. The library does that only for dialogs with a
 * trigger of their own; ours are opened by state.
 */
export function useReturnFocus() {
  const opener = useRef<HTMLElement | null>(null);
  const row = useRef<Element | null>(null);
  function rememberFocus() {
    opener.current = focusedControl();
    row.current = opener.current?.closest('[role=group]') ?? null;
  }
  return {
    rememberFocus,
    /** The dialog itself gets the focus, not its close button, which would show its tip. */
    focusDialog(event: Event) {
      rememberFocus();
      event.preventDefault();
      (event.currentTarget as HTMLElement).focus();
    },
    returnFocus(event: Event) {
      event.preventDefault();
      // Rows of long lists have their tools only as long as the focus is there.
      if (opener.current?.isConnected) opener.current.focus();
      else row.current?.querySelector<HTMLElement>('button:not([role])')?.focus();
    },
  };
}

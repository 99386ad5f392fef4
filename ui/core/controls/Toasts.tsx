import type { CSSProperties } from 'react';
import { Toaster, type ToasterProps } from 'sonner';
import { cx } from '../cx';
import { useTheme } from '../settings/theme';
import { useLang, usePick } from '../texts/lang';

const LOOK = {
  // In a small window a notice must not reach from the side panel over the player's buttons.
  '--width': 'min(356px, 26vw)',
  '--normal-bg': 'hsl(var(--popover))',
  '--normal-text': 'hsl(var(--popover-foreground))',
  '--normal-border': 'hsl(var(--border))',
  '--border-radius': 'var(--radius)',
} as CSSProperties;

/** On a phone the tabs of a shared match lie at the foot. */
const ABOVE_TABS = { bottom: 72 };

const ICONS =
  'data-[type=success]:[&_[data-icon]]:text-success data-[type=warning]:[&_[data-icon]]:text-warning data-[type=error]:[&_[data-icon]]:text-danger-text';

// A notice often lies over buttons that are pressed without looking: without buttons of its own it lets clicks pass.
// With one it takes them also while a dialog is open, which keeps them from the rest of the page.
const CLICKS = 'not-has-[button]:pointer-events-none has-[button]:pointer-events-auto';

// The ring that all other buttons have; the package's own is black on black in the dark.
const FOCUS = '[&_[data-button]:focus-visible]:outline-2! [&_[data-button]:focus-visible]:outline-ring!';

/** The host of the notices that `toast` shows: one near the root, and those with an id for their own notices. */
export function Toasts({ style, ...props }: ToasterProps) {
  const { dir } = useLang();
  const { theme } = useTheme();
  const pick = usePick();
  return (
    // A press on a notice is none beside an open dialog, which would close it.
    <div className="contents" onPointerDown={(event) => event.stopPropagation()}>
      <Toaster
        theme={theme}
        containerAriaLabel={pick('Notices', 'الإشعارات')}
        dir={dir}
        position={dir === 'rtl' ? 'bottom-left' : 'bottom-right'}
        mobileOffset={ABOVE_TABS}
        style={{ ...LOOK, ...style }}
        toastOptions={{ className: cx(ICONS, CLICKS, FOCUS) }}
        {...props}
      />
    </div>
  );
}

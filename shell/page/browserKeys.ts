type Key = Pick<KeyboardEvent, 'key' | 'keyCode' | 'ctrlKey' | 'metaKey' | 'altKey' | 'shiftKey'>;

const withLetters = (keys: string, letters: string) => [...letters].map((letter) => keys + letter);

/** Keys with which the browser would leave, reload or cover the application. Zoom and full screen stay. */
const BROWSER_KEYS = new Set([
  ...['F3', 'F5', 'F6', 'F7', 'Alt+ArrowLeft', 'Alt+ArrowRight', 'Alt+Home', 'Ctrl+F5', 'Shift+F5'],
  ...withLetters('Ctrl+', 'dfghjnoprstuw'),
  ...withLetters('Ctrl+Shift+', 'abdijnoprtw'),
]);

/** The same on a Mac. There Ctrl and Option edit text, and Cmd+H hides the window as in every program. */
const MAC_BROWSER_KEYS = new Set([
  ...withLetters('Cmd+', 'dfgjnoprstuw[]'),
  ...withLetters('Cmd+Shift+', 'abdijnoprtw'),
]);

/** In a text field of a Mac these go to the ends of the line, elsewhere to other pages. */
const MAC_LINE_KEYS = new Set(['Cmd+ArrowLeft', 'Cmd+ArrowRight']);

const BRACKETS: Record<number, string> = { 219: '[', 221: ']' };

export function isBrowserKey(event: Key, isMac: boolean, isInText: boolean): boolean {
  const { keyCode } = event;
  // On an Arabic keyboard `key` is an Arabic letter, while the browser goes by the Latin one of `keyCode`.
  const isLetter = keyCode >= 65 && keyCode <= 90;
  const key = isLetter ? String.fromCharCode(keyCode).toLowerCase() : (BRACKETS[keyCode] ?? event.key);
  const name = [
    event.ctrlKey && 'Ctrl',
    event.metaKey && 'Cmd',
    event.altKey && 'Alt',
    event.shiftKey && 'Shift',
    key,
  ]
    .filter(Boolean)
    .join('+');
  if (!isMac) return BROWSER_KEYS.has(name);
  return MAC_BROWSER_KEYS.has(name) || (!isInText && MAC_LINE_KEYS.has(name));
}

/** The page's own shortcuts come first: only what it left alone is taken from the browser. */
export function holdBrowserKeys() {
  const isMac = navigator.userAgent.includes('Macintosh');
  window.addEventListener('keydown', (event) => {
    const isInText = event.target instanceof Element && event.target.matches(':read-write');
    if (isBrowserKey(event, isMac, isInText)) event.preventDefault();
  });
}

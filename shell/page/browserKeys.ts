/** Keys with which the browser would leave, reload or cover the application. Zoom and full screen stay. */
const BROWSER_KEYS = new Set(
  [
    ['F3', 'F5', 'F6', 'F7', 'Alt+ArrowLeft', 'Alt+ArrowRight', 'Alt+Home', 'Ctrl+F5', 'Shift+F5'],
    [...'dfghjnoprstuw'].map((letter) => `Ctrl+${letter}`),
    [...'abdijnoprtw'].map((letter) => `Ctrl+Shift+${letter}`),
  ].flat(),
);

/** The page's own shortcuts come first: only what it left alone is taken from the browser. */
export function holdBrowserKeys() {
  window.addEventListener('keydown', (event) => {
    // On an Arabic keyboard `key` is an Arabic letter, while the browser goes by the Latin one of `keyCode`.
    const isLetter = event.keyCode >= 65 && event.keyCode <= 90;
    const key = isLetter ? String.fromCharCode(event.keyCode).toLowerCase() : event.key;
    const name = [
      (event.ctrlKey || event.metaKey) && 'Ctrl',
      event.altKey && 'Alt',
      event.shiftKey && 'Shift',
      key,
    ]
      .filter(Boolean)
      .join('+');
    if (BROWSER_KEYS.has(name)) event.preventDefault();
  });
}

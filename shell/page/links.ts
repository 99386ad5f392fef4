type OpenExternal = (address: string) => void;

/** No second window, and links that lead out of the application open in the system's own browser. */
export function keepPageHere(appOrigin: string, openExternal: OpenExternal) {
  const leadsOut = (address: string) => !URL.canParse(address) || new URL(address).origin !== appOrigin;

  window.open = (address) => {
    if (address) openExternal(new URL(address, location.href).href);
    return null;
  };

  // On the window, after every handler of the page, so that a link the page has dealt with is left alone.
  const onClick = (event: MouseEvent) => {
    if (event.defaultPrevented) return;
    const link = event
      .composedPath()
      .find(
        (part): part is HTMLAnchorElement => part instanceof HTMLAnchorElement && part.hasAttribute('href'),
      );
    if (!link || link.hasAttribute('download')) return;
    const wantsNewWindow =
      event.button === 1 || event.ctrlKey || event.metaKey || event.shiftKey || link.target === '_blank';
    if (!wantsNewWindow && !leadsOut(link.href)) return;
    if (link.protocol === 'blob:' || link.protocol === 'javascript:') return;
    event.preventDefault();
    openExternal(link.href);
  };
  window.addEventListener('click', onClick);
  window.addEventListener('auxclick', (event) => event.button === 1 && onClick(event));
}

/** The address of a file that is shipped with the interface, wherever the page itself comes from. */
export function assetUrl(path: string): string {
  const name = path.replace(/^\/+/, '');
  try {
    return new URL(name, document.baseURI).href;
  } catch {
    return `./${name}`;
  }
}

import { isDesktop } from './desktop';

interface Manifest {
  files: Record<string, { size: number }>;
}

const IDLE_AFTER_MS = 4000;

/** Scripts are kept ready to run by the page itself, which needs no luck with the browser's cache. */
function fetched(address: string): Promise<unknown> {
  const link = document.createElement('link');
  Object.assign(link, { rel: address.endsWith('.js') ? 'modulepreload' : 'prefetch', href: address });
  link.fetchPriority = 'low';
  return new Promise((resolve) => {
    link.onload = resolve;
    link.onerror = resolve;
    document.head.append(link);
  });
}

/**
 * Fetches the code of all other screens, small files first: whoever loses the line in the
 * middle of a match can still open them. What is cached already costs nothing.
 */
export function fetchRestOfCode(): () => void {
  if (isDesktop() || !import.meta.env.PROD) return () => {};
  const ending = new AbortController();
  const { signal } = ending;
  async function fetchAll() {
    const manifest: Manifest = await (await fetch('/app-manifest.json', { signal })).json();
    const code = Object.entries(manifest.files)
      .filter(([name]) => /^assets\/.*\.(js|css)$/.test(name))
      .sort(([, one], [, other]) => one.size - other.size);
    for (const [name] of code) {
      if (signal.aborted) return;
      await fetched(`/${name}`);
    }
  }
  const timer = setTimeout(() => {
    fetchAll().catch((error) => console.info('code not fetched ahead', error.message));
  }, IDLE_AFTER_MS);
  return () => {
    clearTimeout(timer);
    ending.abort();
  };
}

import { resolve } from 'node:path';
import { createServer } from 'vite';

/** Serves the parts of the user interface one by one, so that a page can call them. They run as fast as users have them. */
export async function startUiServer() {
  // Otherwise the pages get React's development version, which takes up to twice as long.
  process.env.NODE_ENV = 'production';
  const server = await createServer({
    logLevel: 'error',
    // Apart from that of `npx vite`, whose pages need the development version.
    cacheDir: resolve('node_modules/.cache/ui server'),
    // The application's window is told by this address.
    server: { host: '127.0.0.1', port: 0, hmr: false },
  });
  await server.listen();
  return { address: server.resolvedUrls!.local[0]!, close: () => server.close() };
}

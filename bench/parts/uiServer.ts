import { createServer } from 'vite';

/** Serves the parts of the user interface one by one, so that a page can call them. */
export async function startUiServer() {
  const server = await createServer({
    logLevel: 'error',
    // The application's window is told by this address.
    server: { host: '127.0.0.1', port: 0, hmr: false },
  });
  await server.listen();
  return { address: server.resolvedUrls!.local[0]!, close: () => server.close() };
}

/*
 * A TCP proxy on a free local port passes bytes both ways between clients and the server; a cut
 * destroys the open sockets and turns new ones away until it is mended.
 */
import { connect, createServer, type Socket } from 'node:net';
import { onTestFinished } from 'vitest';

/** A line to a server that can be cut: another address for it, at which nobody answers meanwhile. */
export async function openLine(address: string) {
  const { port } = new URL(address);
  const ends = new Set<Socket>();
  let isCut = false;
  const server = createServer((near) => {
    if (isCut) return near.destroy();
    const far = connect(Number(port), '127.0.0.1');
    for (const [end, other] of [
      [near, far],
      [far, near],
    ] as const) {
      ends.add(end);
      end
        .on('error', () => {})
        .on('close', () => {
          // Ended sockets leave the set, which otherwise would grow with each connection.
          ends.delete(end);
          other.destroy();
        });
      end.pipe(other);
    }
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const cut = () => {
    isCut = true;
    for (const end of ends) end.destroy();
  };
  onTestFinished(() => {
    // The server closes only when no connection is left, so the line is cut first.
    cut();
    server.close();
  });
  return {
    address: `http://127.0.0.1:${(server.address() as { port: number }).port}`,
    cut,
    mend() {
      isCut = false;
    },
  };
}

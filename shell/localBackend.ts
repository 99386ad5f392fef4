import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { connect, createServer, type Server, type Socket } from 'node:net';
import { join } from 'node:path';

const PROGRAM = join(import.meta.dirname, '..', 'dist-backend', 'main.js');
const FIRST_RESTART_MS = 1000;
const LONGEST_RESTART_MS = 60_000;
const END_LIMIT_MS = 5000;
/** It gives a sign of life every few seconds. */
const SILENCE_LIMIT_MS = 60_000;

/** The folder that an operator hands out has none. */
export const hasLocalBackend = () => existsSync(PROGRAM);

interface LocalBackendOptions {
  folder: string;
  /** Another one answers if it is taken. */
  port: number;
  anonKey: string;
  desktopKey: string;
  uiDir: string;
}

/**
 * The backend that runs on this machine when no hosted one is configured: a process of its own, so that its work
 * never holds up the shell. The shell keeps the door: the address is there at once, and requests that come before
 * the backend is ready, or while it starts again, wait instead of failing. `start` comes after the window, which
 * would otherwise wait for the processor.
 */
export async function openLocalBackend(options: LocalBackendOptions) {
  let child: ChildProcess | undefined;
  let backendPort: number | null = null;
  let restartMs = FIRST_RESTART_MS;
  let isClosing = false;
  /** Its last start failed, and the next may as well: callers are told at once that there is no backend. */
  let isBroken = false;
  const waiting = new Set<Socket>();

  const door = createServer((socket) => {
    socket.on('error', () => {});
    if (backendPort) lead(socket, backendPort);
    else if (isBroken) socket.destroy();
    else {
      waiting.add(socket);
      socket.once('close', () => waiting.delete(socket));
    }
  });
  await listen(door, options.port).catch(() => listen(door, 0));
  const { port } = door.address() as { port: number };
  const url = `http://127.0.0.1:${port}`;

  function start() {
    const started = fork(PROGRAM, {
      // In a group of its own, or Ctrl+C in a terminal would end it before the page has sent its last words.
      detached: process.platform !== 'win32',
      env: {
        ...process.env,
        ZV_BACKEND_DIR: options.folder,
        ZV_BACKEND_URL: url,
        ZV_BACKEND_KEY: options.anonKey,
        DESKTOP_AUTH_SECRET: options.desktopKey,
        ZV_UI_DIR: options.uiDir,
      },
    });
    child = started;
    const silence = setTimeout(() => started.kill('SIGKILL'), SILENCE_LIMIT_MS).unref();
    started.on('message', (message: 'alive' | { url: string }) => {
      silence.refresh();
      if (message === 'alive') return;
      backendPort = Number(new URL(message.url).port);
      restartMs = FIRST_RESTART_MS;
      isBroken = false;
      for (const socket of waiting) lead(socket, backendPort);
      waiting.clear();
    });
    started.on('error', (error) => {
      console.warn('The local backend:', error.message);
      // A process that could not even be made has no end of its own.
      if (started.pid === undefined) started.emit('exit');
    });
    started.once('exit', () => {
      clearTimeout(silence);
      isBroken = !backendPort;
      backendPort = null;
      if (isBroken) for (const socket of waiting) socket.destroy();
      if (isClosing) return;
      console.warn(`The local backend has ended and starts again in ${restartMs / 1000} s`);
      setTimeout(() => isClosing || start(), restartMs).unref();
      restartMs = Math.min(restartMs * 2, LONGEST_RESTART_MS);
    });
  }

  return {
    url,
    start,
    async close() {
      isClosing = true;
      door.close();
      for (const socket of waiting) socket.destroy();
      if (!child?.pid || child.exitCode !== null || child.signalCode !== null) return;
      const timer = setTimeout(() => child?.kill('SIGKILL'), END_LIMIT_MS);
      // Ready, it ends by itself once the shell is gone from its line; before that it does not listen yet.
      if (backendPort) child.disconnect();
      else child.kill();
      await once(child, 'exit');
      clearTimeout(timer);
    },
  };
}

const listen = (server: Server, port: number) =>
  new Promise<void>((done, fail) => {
    server.once('error', fail);
    server.listen(port, '127.0.0.1', done);
  });

function lead(socket: Socket, port: number) {
  const backend = connect(port, '127.0.0.1');
  backend.on('error', () => socket.destroy());
  socket.on('close', () => backend.destroy());
  backend.on('close', () => socket.destroy());
  socket.pipe(backend).pipe(socket);
}

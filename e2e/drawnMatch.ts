import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, renameSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { BLUE, type DrawnPlayer, drawPitch, RED } from '../ui/drawing/players/drawnPitch';

const SECONDS = 12;
export const DRAWN_FPS = 25;

/** Two teams on the pitch; the camera turns, and comes back. Places are pixels of a canvas of 1920 x 1080. */
export function drawnMatchAt(t: number): { players: DrawnPlayer[]; cameraX: number } {
  const cameraX = 260 * Math.sin(t / 2) + 60 * t;
  const onPitch: DrawnPlayer[] = [
    // Alone on the grass.
    { x: 500 + 120 * t, y: 900 + 40 * Math.sin(t), shirt: RED },
    // These two cross.
    { x: 700 + 150 * t, y: 560, shirt: RED },
    { x: 1450 - 150 * t, y: 572, shirt: BLUE },
    ...Array.from({ length: 11 }, (_, index) => ({
      x: 120 + 170 * index + 60 * t + 30 * Math.sin(t + index),
      y: index % 2 ? 380 : 455,
      shirt: index % 3 ? BLUE : RED,
    })),
  ];
  return { cameraX, players: onPitch.map((player) => ({ ...player, x: player.x - cameraX })) };
}

/** The drawn match as a video of 1920 x 1080, with a key frame every ten seconds only. It is made once. */
export async function drawnMatchVideo(): Promise<string> {
  const folder = join(tmpdir(), 'drawn-match');
  const file = join(folder, 'match-1.mp4');
  if (existsSync(file)) return file;
  mkdirSync(folder, { recursive: true });
  const unfinished = join(folder, `${process.pid}.mp4`);
  const picture = ['-f', 'rawvideo', '-pix_fmt', 'rgba', '-s', '1920x1080', '-r', String(DRAWN_FPS)];
  const coded = ['-c:v', 'libx264', '-preset', 'veryfast', '-crf', '20', '-g', String(10 * DRAWN_FPS)];
  const ffmpeg = spawn(
    'ffmpeg',
    ['-y', '-loglevel', 'error', ...picture, '-i', '-', ...coded, '-pix_fmt', 'yuv420p', unfinished],
    { stdio: ['pipe', 'inherit', 'inherit'] },
  );
  for (let frame = 0; frame < SECONDS * DRAWN_FPS; frame++) {
    const { players, cameraX } = drawnMatchAt(frame / DRAWN_FPS);
    const { rgba } = drawPitch(players, { cameraX, width: 1920 });
    if (!ffmpeg.stdin.write(rgba)) await new Promise((resolve) => ffmpeg.stdin.once('drain', resolve));
  }
  ffmpeg.stdin.end();
  const code = await new Promise((resolve) => ffmpeg.once('close', resolve));
  if (code !== 0) throw new Error('ffmpeg made no video of the drawn match');
  renameSync(unfinished, file);
  return file;
}

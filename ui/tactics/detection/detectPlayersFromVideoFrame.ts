/*
 * Turns the picture a video shows into pieces for the board. The frame is drawn on a canvas of
 * fixed width, its pixels are searched for players, these are split into two sides by kit, and
 * their feet become places in percent. Wherever this fails or finds nobody, the default formation
 * takes its place.
 */
import { clamp } from '../../core/clamp';
import type { Sport } from '../../core/data/records';
import { uniqueMs } from '../../core/uniqueMs';
import { BOARD_TEAM_COLORS, type BoardPlayer, PIECE_SIZE } from '../board';
import { defaultBoardPlayers } from '../formations';
import { type FramePixels, findPlayers } from './playerBlobs';
import { splitPlayersByKitColor } from './splitPlayersByKitColor';

/**
 * The search has limits in plain pixels, such as the least size of a player, so each frame is
 * brought to the same width first.
 */
const WIDTH = 1180;
const LEAST_HEIGHT = 160;
const JPEG_QUALITY = 0.92;

/** The pieces stand on the feet of the players, in percent of the picture; nobody found gives the first formation. */
export function playersFromPixels(pixels: FramePixels, sport: Sport = 'football'): BoardPlayer[] {
  const { width, height } = pixels;
  const { home, away } = splitPlayersByKitColor(findPlayers(pixels));
  const ms = uniqueMs();
  // The index of the side, 0 or 1, serves as a flag and as a factor below: after three at home the
  // first away id begins with away-3, while its number is 1 again.
  const pieces = [home, away].flatMap((side, isAway) =>
    side.map(({ footX, footY }, index): BoardPlayer => {
      const team = isAway ? 'away' : 'home';
      return {
        id: `${team}-${index + isAway * home.length}-${ms}`,
        team,
        number: index + 1,
        x: clamp((footX / width) * 100, 0, 100),
        y: clamp((footY / height) * 100, 0, 100),
        color: BOARD_TEAM_COLORS[team],
        size: PIECE_SIZE,
      };
    }),
  );
  return pieces.length > 0 ? pieces : defaultBoardPlayers('horizontal', sport);
}

/** The players of the picture that a video shows, and that picture. One that cannot be read gives the first formation. */
export function detectPlayersFromVideoFrame(
  video: HTMLVideoElement,
  sport: Sport = 'football',
): { players: BoardPlayer[]; frameUrl: string | null } {
  const { videoWidth, videoHeight } = video;
  const canvas = document.createElement('canvas');
  // A video has no size until its metadata is loaded.
  const ctx = videoWidth && videoHeight ? canvas.getContext('2d', { willReadFrequently: true }) : null;
  if (!ctx) return { players: defaultBoardPlayers('horizontal', sport), frameUrl: null };
  canvas.width = WIDTH;
  // Keeps the proportions: 1920 x 1080 becomes 1180 x 664. Setting a size empties a canvas, so it
  // comes before the drawing.
  canvas.height = Math.max(LEAST_HEIGHT, Math.round((WIDTH * videoHeight) / videoWidth));
  // Reading pixels throws if the video comes from another origin without permission.
  try {
    ctx.drawImage(video, 0, 0, canvas.width, canvas.height);
    return {
      players: playersFromPixels(ctx.getImageData(0, 0, canvas.width, canvas.height), sport),
      frameUrl: canvas.toDataURL('image/jpeg', JPEG_QUALITY),
    };
  } catch (error) {
    console.warn('the picture of the video cannot be read', error);
    return { players: defaultBoardPlayers('horizontal', sport), frameUrl: null };
  }
}

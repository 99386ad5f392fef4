import type { ReactNode } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import type { Sport } from '../../core/data/records';
import type { BoardLayout } from '../board';
import type { BoardView } from '../frames/boardAt';
import { BoardBackground } from '../picture/BoardBackground';
import { BoardPicture } from '../picture/BoardPicture';
import type { BoardLook } from '../picture/look';

/** How the board looks on the screen: its pictures look the same. */
export interface BoardScene {
  sport: Sport;
  layout: BoardLayout;
  width: number;
  height: number;
  windowSide: number;
  look: BoardLook;
  showNumbers: boolean;
  showPlayers: boolean;
  frameUrl: string | null;
}

/** Drawn at the size that it has on the screen, and scaled as a whole: texts and pieces keep their measure. */
async function imageOf(
  drawn: ReactNode,
  { width, height }: BoardScene,
  pixels: { width: number; height: number },
) {
  const markup = renderToStaticMarkup(
    <svg xmlns="http://www.w3.org/2000/svg" {...pixels} viewBox={`0 0 ${width} ${height}`} aria-hidden="true">
      {drawn}
    </svg>,
  );
  const image = new Image(pixels.width, pixels.height);
  image.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(markup)}`;
  await image.decode();
  return image;
}

/** Makes pictures of one size. The ground is drawn once for all of them. */
export async function createBoardPainter(scene: BoardScene, width: number, height: number) {
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const ctx = canvas.getContext('2d', { willReadFrequently: true });
  if (!ctx) throw new Error('canvas unavailable');
  const pixels = { width, height };
  const { look, frameUrl, ...board } = scene;
  const svg = await imageOf(
    <BoardBackground {...board} accent={look.accent} frameUrl={frameUrl} />,
    scene,
    pixels,
  );
  const ground = await createImageBitmap(svg);
  return {
    canvas,
    ctx,
    /** Takes a while, during which the one before can be used. */
    prepare: (view: BoardView) => imageOf(<BoardPicture {...board} look={look} view={view} />, scene, pixels),
    paint(picture: CanvasImageSource) {
      ctx.drawImage(ground, 0, 0);
      ctx.drawImage(picture, 0, 0, width, height);
    },
    close: () => ground.close(),
  };
}

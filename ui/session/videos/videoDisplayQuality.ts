import type { CSSProperties } from 'react';

/** On every element that plays a match video. */
export const HQ_VIDEO_CLASS = 'zvp-hq-video';

export interface PictureBox {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Where the picture lies inside its box, in whole pixels. It shrinks to fit and never grows. */
export function containBox(
  boxWidth: number,
  boxHeight: number,
  videoWidth: number,
  videoHeight: number,
  fit: CSSProperties['objectFit'],
): PictureBox {
  if (!boxWidth || !boxHeight || !videoWidth || !videoHeight || fit === 'cover') {
    return { left: 0, top: 0, width: boxWidth, height: boxHeight };
  }
  const scale = Math.min(boxWidth / videoWidth, boxHeight / videoHeight, 1);
  const width = Math.round(videoWidth * scale);
  const height = Math.round(videoHeight * scale);
  return {
    left: Math.round((boxWidth - width) / 2),
    top: Math.round((boxHeight - height) / 2),
    width,
    height,
  };
}

export interface PanZoom {
  panX: number;
  panY: number;
  zoom: number;
  isPlaying: boolean;
  isPanning: boolean;
}

export function panZoomStyle({ panX, panY, zoom, isPlaying, isPanning }: PanZoom): CSSProperties {
  const transformed = zoom !== 1 || panX !== 0 || panY !== 0;
  return {
    transform: transformed ? `translate3d(${panX}px, ${panY}px, 0) scale(${zoom})` : undefined,
    transformOrigin: 'center center',
    transition: isPlaying || isPanning ? 'none' : 'transform 150ms ease',
    willChange: transformed || isPanning ? 'transform' : undefined,
  };
}

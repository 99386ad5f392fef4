import type { CSSProperties } from 'react';

/** On every element that plays a match video. */
export const HQ_VIDEO_CLASS = 'zvp-hq-video';

export interface PictureBox {
  left: number;
  top: number;
  width: number;
  height: number;
}

/**
 * Where the whole picture lies, in whole pixels from the corner of its area. To fit, it shrinks and never grows; to
 * cover the area it becomes larger than that, and the area cuts it.
 */
export function containBox(
  areaWidth: number,
  areaHeight: number,
  videoWidth: number,
  videoHeight: number,
  fit: CSSProperties['objectFit'],
): PictureBox {
  if (!areaWidth || !areaHeight || !videoWidth || !videoHeight) {
    return { left: 0, top: 0, width: areaWidth, height: areaHeight };
  }
  const scales = [areaWidth / videoWidth, areaHeight / videoHeight];
  const scale = fit === 'cover' ? Math.max(...scales) : Math.min(...scales, 1);
  const width = Math.round(videoWidth * scale);
  const height = Math.round(videoHeight * scale);
  return {
    left: Math.round((areaWidth - width) / 2),
    top: Math.round((areaHeight - height) / 2),
    width,
    height,
  };
}

const MOST_CROPPED_HEIGHT = 0.06;
/** What rounding to whole pixels takes away. */
const MOST_CROPPED_WIDTH = 0.005;

/** Whether a picture that covers its area loses more than a little grass or sky. Players stand at its sides too. */
export function cropsMuch(
  areaWidth: number,
  areaHeight: number,
  videoWidth: number,
  videoHeight: number,
): boolean {
  const { width, height } = containBox(areaWidth, areaHeight, videoWidth, videoHeight, 'cover');
  return areaHeight < height * (1 - MOST_CROPPED_HEIGHT) || areaWidth < width * (1 - MOST_CROPPED_WIDTH);
}

interface PanZoom {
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

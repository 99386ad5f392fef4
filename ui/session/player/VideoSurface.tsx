/*
 * Stacks the video, a still picture of the player before it and the drawings, all placed by one
 * shared style so that they stay on each other through zoom and pan. The measured box, the zoom
 * and the pan come from picture, which measures again when metadata loads or the video changes its
 * size. Without a src the element plays by itself and muted, as the live camera needs.
 */
import type { CSSProperties, ReactEventHandler, ReactNode, RefObject } from 'react';
import { cx } from '../../core/cx';
import type { ClipWindow } from '../../model/clipWindow';
import { HQ_VIDEO_CLASS, panZoomStyle } from '../videos/videoDisplayQuality';
import { useLastFrame } from './lastFrame';
import type { Picture } from './usePicture';

interface VideoSurfaceProps {
  /**
   * The parent's own ref: useLastFrame reads the same element through it.
   */
  ref: RefObject<HTMLVideoElement | null>;
  /** Null while the live camera shows in the element. */
  src: string | null;
  picture: Picture;
  isPlaying: boolean;
  /**
   * Here it goes no further than the data attributes of the element; it does not limit playback in
   * this component.
   */
  scope: ClipWindow | null;
  overlay?: ReactNode;
  onLoadedMetadata: ReactEventHandler<HTMLVideoElement>;
  onError: ReactEventHandler<HTMLVideoElement>;
}

/** The whole picture, and the drawings that lie exactly on it; the area around cuts off what is larger. */
export function VideoSurface({
  ref,
  src,
  picture,
  isPlaying,
  scope,
  overlay,
  onLoadedMetadata,
  onError,
}: VideoSurfaceProps) {
  // A canvas made outside React, hence put in with replaceChildren; undefined when there is
  // nothing to cover.
  const frame = useLastFrame(ref, src);
  const { fit, box, zoom, pan, isPanning } = picture;
  // Until the box has a size the video fills its container. Drawings wait for the size, unless the
  // fit is 'cover'.
  const isMeasured = box.width > 0 && box.height > 0;
  // The video is stretched to this box with objectFit 'fill', so the box alone decides the
  // proportions of the picture.
  const place: CSSProperties = {
    ...(isMeasured ? box : { inset: 0, width: '100%', height: '100%' }),
    ...panZoomStyle({ panX: pan.x, panY: pan.y, zoom, isPlaying, isPanning }),
  };
  return (
    <>
      <video
        ref={ref}
        data-analysis-video="true"
        data-clip-in={scope?.start}
        data-clip-out={scope?.end}
        src={src ?? undefined}
        crossOrigin={src && /^https?:/i.test(src) ? 'anonymous' : undefined}
        muted={src === null}
        autoPlay={src === null}
        playsInline
        preload="auto"
        onLoadedMetadata={(event) => {
          // Before the parent's handler, so that the measuring has been asked for when that one
          // runs.
          picture.measure();
          onLoadedMetadata(event);
        }}
        onResize={picture.measure}
        onError={onError}
        {...picture.panHandlers}
        style={{ ...place, objectFit: 'fill' }}
        className={cx(
          HQ_VIDEO_CLASS,
          'absolute max-w-none',
          zoom > 1 && (isPanning ? 'cursor-grabbing' : 'cursor-grab'),
        )}
      />
      {frame && (
        <div
          ref={(container) => container?.replaceChildren(frame)}
          style={place}
          className="pointer-events-none absolute *:size-full"
        />
      )}
      {overlay && (fit === 'cover' || isMeasured) && (
        // A press that the drawings leave to the picture moves it, where it is enlarged.
        <div style={place} {...picture.panHandlers} className="pointer-events-none absolute">
          {overlay}
        </div>
      )}
    </>
  );
}

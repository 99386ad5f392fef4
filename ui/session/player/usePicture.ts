import { type PointerEvent, useCallback, useLayoutEffect, useRef, useState } from 'react';
import { containBox, type PictureBox } from '../videos/videoDisplayQuality';

export type PictureFit = 'cover' | 'contain';

const NO_PAN = { x: 0, y: 0 };
const NO_BOX: PictureBox = { left: 0, top: 0, width: 0, height: 0 };
const LEAST_ZOOM = 0.5;
const MOST_ZOOM = 2;

const inHundredths = (value: number) => Math.round(value * 100) / 100;

/** How the picture lies in the video area: its fit, zoom and pan, and the box that drawings lie on. */
export function usePicture(defaultFit: PictureFit) {
  const area = useRef<HTMLDivElement>(null);
  const [fit, setFit] = useState(defaultFit);
  const [zoom, setZoom] = useState(1);
  const [pan, setPan] = useState(NO_PAN);
  const [isPanning, setIsPanning] = useState(false);
  const [box, setBox] = useState(NO_BOX);
  const grip = useRef(NO_PAN);

  useLayoutEffect(() => setFit(defaultFit), [defaultFit]);

  const measure = useCallback(() => {
    if (!area.current) return;
    const { clientWidth, clientHeight } = area.current;
    const video = area.current.querySelector('video');
    const next = containBox(clientWidth, clientHeight, video?.videoWidth ?? 0, video?.videoHeight ?? 0, fit);
    setBox((box) =>
      (Object.keys(NO_BOX) as (keyof PictureBox)[]).every((side) => box[side] === next[side]) ? box : next,
    );
  }, [fit]);

  useLayoutEffect(() => {
    measure();
    const observer = new ResizeObserver(measure);
    if (area.current) observer.observe(area.current);
    return () => observer.disconnect();
  }, [measure]);

  const endPan = () => setIsPanning(false);
  return {
    area,
    measure,
    fit,
    zoom,
    pan,
    box,
    isPanning,
    toggleFit: () => setFit(fit === 'cover' ? 'contain' : 'cover'),
    zoomBy: (change: number) =>
      setZoom(Math.min(MOST_ZOOM, Math.max(LEAST_ZOOM, inHundredths(zoom + change)))),
    recenter: () => setPan(NO_PAN),
    resetZoom() {
      setZoom(1);
      setPan(NO_PAN);
    },
    panHandlers: {
      onPointerDown(event: PointerEvent) {
        if (zoom <= 1 || event.button !== 0) return;
        grip.current = { x: event.clientX - pan.x, y: event.clientY - pan.y };
        setIsPanning(true);
      },
      onPointerMove(event: PointerEvent) {
        if (isPanning) setPan({ x: event.clientX - grip.current.x, y: event.clientY - grip.current.y });
      },
      onPointerUp: endPan,
      onPointerLeave: endPan,
    },
  };
}

export type Picture = ReturnType<typeof usePicture>;

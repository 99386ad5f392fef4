import { type PointerEvent, useCallback, useLayoutEffect, useRef, useState } from 'react';
import { clamp } from '../../core/clamp';
import { containBox, cropsMuch, type PictureBox } from '../videos/videoDisplayQuality';

type PictureFit = 'cover' | 'contain';

const NO_PAN = { x: 0, y: 0 };
const NO_BOX: PictureBox = { left: 0, top: 0, width: 0, height: 0 };
const WIDESCREEN = 16 / 9;
/** More than any screen has of the pixels of a video. */
const ANY_ENLARGEMENT = 64;
const LEAST_ZOOM = 0.5;
const MOST_ZOOM = 2;

const kept = new WeakSet<Event>();
/** This press is for what lies on the picture, which must not move with it. */
export const keepPicture = (press: Event) => void kept.add(press);

const inHundredths = (value: number) => Math.round(value * 100) / 100;

const isSameBox = (one: PictureBox, other: PictureBox) =>
  (Object.keys(NO_BOX) as (keyof PictureBox)[]).every((side) => one[side] === other[side]);

/** How the picture lies in the video area: its fit, zoom and pan, and the box that drawings lie on. */
export function usePicture(defaultFit: PictureFit) {
  const area = useRef<HTMLDivElement>(null);
  const [wanted, setWanted] = useState({ fit: defaultFit, byUser: false });
  const [shown, setShown] = useState({ fit: defaultFit, box: NO_BOX, shape: WIDESCREEN });
  const [zoom, setZoom] = useState(1);
  const [pan, setPan] = useState(NO_PAN);
  const [isPanning, setIsPanning] = useState(false);
  const grip = useRef(NO_PAN);
  const { fit, box, shape } = shown;

  useLayoutEffect(() => setWanted({ fit: defaultFit, byUser: false }), [defaultFit]);

  const measure = useCallback(() => {
    if (!area.current) return;
    const { clientWidth, clientHeight } = area.current;
    const video = area.current.querySelector('video');
    const sizes = [clientWidth, clientHeight, video?.videoWidth ?? 0, video?.videoHeight ?? 0] as const;
    // Filling is the first choice only while the whole game stays in sight.
    const fit = wanted.fit === 'cover' && !wanted.byUser && cropsMuch(...sizes) ? 'contain' : wanted.fit;
    // A small video fills as much as it can: only who asks for its true size gets that.
    const enlarged = wanted.byUser ? 1 : ANY_ENLARGEMENT;
    const box = containBox(clientWidth, clientHeight, sizes[2] * enlarged, sizes[3] * enlarged, fit);
    const shape = sizes[2] && sizes[3] ? sizes[2] / sizes[3] : WIDESCREEN;
    setShown((old) =>
      old.fit === fit && old.shape === shape && isSameBox(old.box, box) ? old : { fit, box, shape },
    );
  }, [wanted]);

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
    /** As the picture is shown now. */
    fit,
    /** Width by height of the area that shows all of the picture; a tall one must leave room for the timeline. */
    shape: Math.max(shape, WIDESCREEN),
    zoom,
    pan,
    box,
    isPanning,
    toggleFit: () => setWanted({ fit: fit === 'cover' ? 'contain' : 'cover', byUser: true }),
    zoomBy: (change: number) => setZoom(clamp(inHundredths(zoom + change), LEAST_ZOOM, MOST_ZOOM)),
    recenter: () => setPan(NO_PAN),
    resetZoom() {
      setZoom(1);
      setPan(NO_PAN);
    },
    panHandlers: {
      onPointerDown(event: PointerEvent) {
        if (zoom <= 1 || event.button !== 0 || kept.has(event.nativeEvent)) return;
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

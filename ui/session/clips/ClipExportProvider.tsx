/*
 * Owns the exports of one match and shows their progress card above whatever view is open. A view
 * may offer a place for the card; the provider then portals the card into it, and otherwise into
 * the body.
 */
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { registerBusyCheck } from '../../core/page/busyCheck';
import { useStore } from '../../core/store';
import { useOwnStore } from '../../core/useOwnStore';
import { useVideoStore } from '../videos/VideoSourceProvider';
import { type ClipExports, createClipExports } from './clipExports';
import { ExportProgressToast } from './ExportProgressToast';

const ClipExportContext = createContext<ClipExports | null>(null);
/**
 * The default does nothing, so a place rendered outside the provider does no harm.
 */
const CardPlaceContext = createContext<(place: HTMLElement | null) => void>(() => {});

/** Clips of the open match go on being written while the user changes views; leaving the match ends it. */
export function ClipExportProvider({ matchId, children }: { matchId: string | null; children: ReactNode }) {
  const sources = useVideoStore();
  const exports = useOwnStore(matchId, () => createClipExports(sources));

  useEffect(() => {
    // The page counts as busy exactly while the state holds a running export.
    const release = registerBusyCheck(() => exports.state.get() !== null);
    return () => {
      release();
      exports.cancel();
    };
  }, [exports]);

  const progress = useStore(exports.state, (now) => now);
  // Kept as state and not as a ref, because the card must render again when its place comes or
  // goes.
  const [place, setPlace] = useState<HTMLElement | null>(null);
  return (
    <ClipExportContext value={exports}>
      <CardPlaceContext value={setPlace}>{children}</CardPlaceContext>
      {progress &&
        createPortal(
          <ExportProgressToast
            key={progress.startedAt}
            progress={progress}
            onCancel={exports.cancel}
            className={place ? 'absolute' : 'fixed'}
          />,
          place ?? document.body,
        )}
    </ClipExportContext>
  );
}

/** Where the card of a running export stands while this is on the screen; elsewhere it could cover buttons. */
export function ExportCardPlace() {
  // React calls this ref with the element on mounting and with null on unmounting, which sends the
  // card back to the body.
  return <div ref={useContext(CardPlaceContext)} />;
}

export function useClipExports(): ClipExports {
  const exports = useContext(ClipExportContext);
  if (!exports) throw new Error('useClipExports must be used within ClipExportProvider');
  return exports;
}

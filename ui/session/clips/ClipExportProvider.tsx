import { createContext, type ReactNode, useContext, useEffect } from 'react';
import { registerBusyCheck } from '../../core/page/busyCheck';
import { useStore } from '../../core/store';
import { useOwnStore } from '../../core/useOwnStore';
import { useVideoStore } from '../videos/VideoSourceProvider';
import { type ClipExports, createClipExports } from './clipExports';
import { ExportProgressToast } from './ExportProgressToast';

const ClipExportContext = createContext<ClipExports | null>(null);

/** Clips of the open match go on being written while the user changes views; leaving the match ends it. */
export function ClipExportProvider({ matchId, children }: { matchId: string | null; children: ReactNode }) {
  const sources = useVideoStore();
  const exports = useOwnStore(matchId, () => createClipExports(sources));

  useEffect(() => {
    const release = registerBusyCheck(() => exports.state.get() !== null);
    return () => {
      release();
      exports.cancel();
    };
  }, [exports]);

  const progress = useStore(exports.state, (now) => now);
  return (
    <ClipExportContext value={exports}>
      {children}
      {progress && (
        <ExportProgressToast key={progress.startedAt} progress={progress} onCancel={exports.cancel} />
      )}
    </ClipExportContext>
  );
}

export function useClipExports(): ClipExports {
  const exports = useContext(ClipExportContext);
  if (!exports) throw new Error('useClipExports must be used within ClipExportProvider');
  return exports;
}

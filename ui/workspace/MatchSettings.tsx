import { Settings } from 'lucide-react';
import { Suspense, useEffect, useState } from 'react';
import { IconButton } from '../core/controls/IconButton';
import { NoticeLine } from '../core/controls/NoticeLine';
import { Sheet } from '../core/controls/Sheet';
import { Spinner } from '../core/controls/Spinner';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import { onAnnounced } from '../core/page/windowEvents';
import { useLang, usePick } from '../core/texts/lang';
import { useMatchOperations } from '../session/MatchContext';
import { useVideoSource } from '../session/videos/VideoSourceProvider';

const WorkspaceSettingsPanel = lazyWithChunkReload(() => import('./WorkspaceSettingsPanel'));
const MatchEditPage = lazyWithChunkReload(() => import('../projects/matches/MatchEditPage'));

export interface MatchSettingsProps {
  matchId: string;
  userId: string;
  userEmail: string | null;
  onOpenAccount: () => void;
  onLogout: () => void;
}

/** The gear of the header, with the settings and the form of the match that it opens. */
export function MatchSettings({ matchId, userId, ...settings }: MatchSettingsProps) {
  const { t } = useLang();
  const pick = usePick();
  const { reloadMatch, setIsPlaying } = useMatchOperations();
  const { isLiveSource } = useVideoSource();
  const [isOpen, setIsOpen] = useState(false);
  const [isEditing, setIsEditing] = useState(false);
  useEffect(() => onAnnounced('edit-squads', () => setIsEditing(true)), []);
  useEffect(() => {
    // Nobody sees the film behind the form; a camera goes on.
    if (isEditing && !isLiveSource) setIsPlaying(false);
  }, [isEditing, isLiveSource, setIsPlaying]);
  return (
    <>
      <IconButton label={t('settings')} icon={<Settings />} onClick={() => setIsOpen(true)} />
      {isOpen && !isEditing && (
        <Suspense>
          <WorkspaceSettingsPanel
            {...settings}
            userId={userId}
            onClose={() => setIsOpen(false)}
            onEditMatch={() => setIsEditing(true)}
          />
        </Suspense>
      )}
      {/* Escape must not throw away what was typed: the form has its own way back. */}
      <Sheet
        open={isEditing}
        onClose={() => {}}
        title={pick('Edit match', 'تعديل المباراة')}
        className="max-w-none border-0"
      >
        <div className="min-h-0 flex-1">
          <Suspense fallback={<Spinner className="flex h-full justify-center" />}>
            <MatchEditPage
              matchId={matchId}
              userId={userId}
              onBack={() => setIsEditing(false)}
              onSaved={reloadMatch}
            />
          </Suspense>
        </div>
        {/* The form covers the line of the screen. */}
        <NoticeLine className="border-t px-6 py-2 text-sm empty:hidden" />
      </Sheet>
    </>
  );
}

import { ClipExportProvider } from '../session/clips/ClipExportProvider';
import { DrawingSessionProvider } from '../session/drawings/DrawingSessionProvider';
import { EventDrawingsProvider } from '../session/drawings/EventDrawingsProvider';
import { PlayerTrackProvider } from '../session/drawings/PlayerTrackProvider';
import { MatchProvider } from '../session/MatchContext';
import { PlaylistProvider } from '../session/playlists/PlaylistProvider';
import { VideoSourceProvider } from '../session/videos/VideoSourceProvider';
import { FlushOnLeave } from './FlushOnLeave';
import { MatchWorkspace, type WorkspaceExits } from './MatchWorkspace';

interface IndexProps extends WorkspaceExits {
  matchId: string;
  userId: string;
  userEmail: string | null;
  onOpenHelp: () => void;
}

/** The open match. Its stores stand above the views, so nothing is lost by going from one view to another. */
export default function Index({ matchId, userId, onBack, onHome, onEditMatch, onOpenHelp }: IndexProps) {
  return (
    <VideoSourceProvider matchId={matchId} userId={userId}>
      <MatchProvider matchId={matchId} userId={userId}>
        <ClipExportProvider matchId={matchId}>
          <PlaylistProvider userId={userId} matchId={matchId}>
            <EventDrawingsProvider userId={userId}>
              <PlayerTrackProvider matchId={matchId} userId={userId}>
                <DrawingSessionProvider>
                  <FlushOnLeave />
                  <MatchWorkspace
                    onBack={onBack}
                    onHome={onHome}
                    onEditMatch={onEditMatch}
                    onOpenHelp={onOpenHelp}
                  />
                </DrawingSessionProvider>
              </PlayerTrackProvider>
            </EventDrawingsProvider>
          </PlaylistProvider>
        </ClipExportProvider>
      </MatchProvider>
    </VideoSourceProvider>
  );
}

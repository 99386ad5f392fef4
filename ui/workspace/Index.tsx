/*
 * Sets up the open match: it nests the providers of video, match, clips, playlists and drawings
 * around the workspace. A component can read a context only from a provider above it, so the
 * nesting order is part of the contract between them. FlushOnLeave stands beside the workspace and
 * not inside a single view; its closing save therefore runs when the whole match is unmounted, not
 * when the view changes.
 */
import type { ComponentProps } from 'react';
import { ClipExportProvider } from '../session/clips/ClipExportProvider';
import { DrawingSessionProvider } from '../session/drawings/DrawingSessionProvider';
import { EventDrawingsProvider } from '../session/drawings/EventDrawingsProvider';
import { PlayerTrackProvider } from '../session/drawings/PlayerTrackProvider';
import { MatchProvider } from '../session/MatchContext';
import { PlaylistProvider } from '../session/playlists/PlaylistProvider';
import { VideoSourceProvider } from '../session/videos/VideoSourceProvider';
import { FlushOnLeave } from './FlushOnLeave';
import { MatchWorkspace } from './MatchWorkspace';

/**
 * Taken from MatchWorkspace, since the props are handed on to it whole; matchId and userId serve
 * the providers as well.
 */
type IndexProps = ComponentProps<typeof MatchWorkspace>;

/** The open match. Its stores stand above the views, so nothing is lost by going from one view to another. */
export default function Index(props: IndexProps) {
  const { matchId, userId } = props;
  return (
    <VideoSourceProvider matchId={matchId} userId={userId}>
      <MatchProvider matchId={matchId} userId={userId}>
        <ClipExportProvider matchId={matchId}>
          <PlaylistProvider userId={userId} matchId={matchId}>
            <EventDrawingsProvider userId={userId}>
              <PlayerTrackProvider matchId={matchId} userId={userId}>
                <DrawingSessionProvider>
                  <FlushOnLeave />
                  <MatchWorkspace {...props} />
                </DrawingSessionProvider>
              </PlayerTrackProvider>
            </EventDrawingsProvider>
          </PlaylistProvider>
        </ClipExportProvider>
      </MatchProvider>
    </VideoSourceProvider>
  );
}

import { memo, Suspense } from 'react';
import { lazyWithChunkReload } from '../core/page/chunkReload';

const VideoPlayer = lazyWithChunkReload(() => import('../session/VideoPlayer'));

const Loading = () => <div className="grid size-full place-items-center text-muted-foreground">…</div>;

interface TagVideoPaneProps {
  boardId: string | undefined;
  boardName: string | undefined;
  userId: string | null;
}

/** The match video; its timeline keeps to the events of the board. */
export const TagVideoPane = memo(function TagVideoPane({ boardId, boardName, userId }: TagVideoPaneProps) {
  return (
    <Suspense fallback={<Loading />}>
      <VideoPlayer userId={userId ?? undefined} timelinePanelId={boardId} timelinePanelName={boardName} />
    </Suspense>
  );
});

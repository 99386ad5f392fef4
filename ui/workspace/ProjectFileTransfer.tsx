import { Download, Upload } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../core/controls/Button';
import { Dialog } from '../core/controls/Dialog';
import { Name } from '../core/controls/Name';
import { NoticeLine } from '../core/controls/NoticeLine';
import { useConfirm } from '../core/controls/useConfirm';
import { useFilePicker } from '../core/controls/useFilePicker';
import { useLang, usePick } from '../core/texts/lang';
import type { MatchVideo } from '../session/videos/matchVideos';
import { shownVideoLabel } from '../session/videos/videoLabels';
import { useMatchTransfer } from './useMatchTransfer';

const MEGABYTE = 1024 * 1024;

/** Moves the open match to another computer or account and back. */
export function ProjectFileTransfer({ userId }: { userId: string }) {
  const { lang } = useLang();
  const pick = usePick();
  const [ask, question] = useConfirm();
  const { isBusy, request, exportMatch, importMatch, linkFile, linkLater } = useMatchTransfer(userId, ask);
  const [linked, setLinked] = useState<MatchVideo | null>(null);
  const [openPackPicker, packInput] = useFilePicker('.json,.zvproject.json,application/json', importMatch);
  const [openVideoPicker, videoInput] = useFilePicker('video/*', (file) => linked && linkFile(linked, file));

  const chooseFile = (video: MatchVideo) => {
    setLinked(video);
    openVideoPicker();
  };

  return (
    <div className="flex gap-2">
      <Button icon={<Download />} busy={isBusy} onClick={() => void exportMatch()}>
        {pick('Export', 'تصدير')}
      </Button>
      <Button
        icon={<Upload />}
        disabled={isBusy}
        title={pick('Import project file', 'استيراد ملف مشروع')}
        onClick={openPackPicker}
      >
        {pick('Import', 'استيراد')}
      </Button>
      {packInput}
      {videoInput}
      {question}
      <Dialog
        open={request !== null}
        onClose={linkLater}
        title={pick('Link video files', 'ربط ملفات الفيديو')}
        description={request?.summary}
        footer={
          <>
            <NoticeLine className="flex-1 self-center" />
            <Button variant="ghost" onClick={linkLater}>
              {pick('Later', 'لاحقاً')}
            </Button>
          </>
        }
      >
        <ul className="flex flex-col gap-1.5">
          {request?.videos.map((video) => (
            <li key={video.id} className="flex items-center gap-3 rounded-md border px-3 py-2">
              <div className="min-w-0 flex-1">
                <Name className="font-medium">{shownVideoLabel(video.label, lang)}</Name>
                <div className="flex gap-1 text-muted-foreground text-xs">
                  <Name>{video.fileName ?? ''}</Name>
                  <bdi className="shrink-0">{`· ${((video.fileSize ?? 0) / MEGABYTE).toFixed(1)} MB`}</bdi>
                </div>
              </div>
              <Button size="sm" disabled={isBusy} onClick={() => chooseFile(video)}>
                {pick('Choose file', 'اختيار ملف')}
              </Button>
            </li>
          ))}
        </ul>
      </Dialog>
    </div>
  );
}

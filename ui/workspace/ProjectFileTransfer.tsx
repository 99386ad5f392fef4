import { Download, Upload } from 'lucide-react';
import { type ChangeEvent, useRef, useState } from 'react';
import { Button } from '../core/controls/Button';
import { Dialog } from '../core/controls/Dialog';
import { Name } from '../core/controls/Name';
import { NoticeLine } from '../core/controls/NoticeLine';
import { useConfirm } from '../core/controls/useConfirm';
import { useLang, usePick } from '../core/texts/lang';
import type { MatchVideo } from '../session/videos/matchVideos';
import { shownVideoLabel } from '../session/videos/videoLabels';
import { useMatchTransfer } from './useMatchTransfer';

const MEGABYTE = 1024 * 1024;

function takePicked({ currentTarget }: ChangeEvent<HTMLInputElement>): File | undefined {
  const file = currentTarget.files?.[0];
  // The same file can be chosen again.
  currentTarget.value = '';
  return file;
}

/** Moves the open match to another computer or account and back. */
export function ProjectFileTransfer({ userId }: { userId: string }) {
  const { lang } = useLang();
  const pick = usePick();
  const [ask, question] = useConfirm();
  const { isBusy, request, exportMatch, importMatch, linkFile, linkLater } = useMatchTransfer(userId, ask);
  const [linked, setLinked] = useState<MatchVideo | null>(null);
  const packInput = useRef<HTMLInputElement>(null);
  const videoInput = useRef<HTMLInputElement>(null);

  const importPicked = (event: ChangeEvent<HTMLInputElement>) => {
    const file = takePicked(event);
    if (file) void importMatch(file);
  };
  const linkPicked = (event: ChangeEvent<HTMLInputElement>) => {
    const file = takePicked(event);
    if (file && linked) linkFile(linked, file);
  };
  const chooseFile = (video: MatchVideo) => {
    setLinked(video);
    videoInput.current?.click();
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
        onClick={() => packInput.current?.click()}
      >
        {pick('Import', 'استيراد')}
      </Button>
      <input
        ref={packInput}
        type="file"
        accept=".json,.zvproject.json,application/json"
        hidden
        onChange={importPicked}
      />
      <input ref={videoInput} type="file" accept="video/*" hidden onChange={linkPicked} />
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

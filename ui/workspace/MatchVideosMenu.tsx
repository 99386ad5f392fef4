import { Check, Film, Pencil, Plus, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../core/controls/Button';
import { Checkbox } from '../core/controls/Checkbox';
import { ConfirmDialog } from '../core/controls/ConfirmDialog';
import { Dialog } from '../core/controls/Dialog';
import { IconButton } from '../core/controls/IconButton';
import { Popover } from '../core/controls/Popover';
import { TextInput } from '../core/controls/TextInput';
import { useFilePicker } from '../core/controls/useFilePicker';
import { cx } from '../core/cx';
import { counted } from '../core/texts/counted';
import { useLang, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { isHalfStartMarker } from '../model/stats/halfMarkers';
import { useMatchOperations } from '../session/MatchContext';
import {
  isLiveVideoEntry,
  type MatchVideo,
  MOST_VIDEOS,
  ordinaryVideos,
} from '../session/videos/matchVideos';
import { useVideoSource } from '../session/videos/VideoSourceProvider';
import { isVideoFile } from '../session/videos/videoFiles';
import { shownVideoLabel } from '../session/videos/videoLabels';

/** The videos of the match: choose, add, rename and delete. */
export function MatchVideosMenu() {
  const pick = usePick();
  const { lang } = useLang();
  const { videos, activeVideoId, selectVideo, addVideo, renameVideo } = useVideoSource();
  const [isOpen, setIsOpen] = useState(false);
  const [renamed, setRenamed] = useState<MatchVideo | null>(null);
  const [deleted, setDeleted] = useState<MatchVideo | null>(null);
  const [openPicker, input] = useFilePicker('video/*', addPicked);
  const active = videos.find(({ id }) => id === activeVideoId);
  const isFull = ordinaryVideos(videos).length >= MOST_VIDEOS;

  function addPicked(file: File) {
    setIsOpen(false);
    if (isVideoFile(file)) void addVideo(file);
    else showNotice({ kind: 'error', en: 'Invalid file', ar: 'ملف غير صالح' });
  }

  const ask = (open: () => void) => () => {
    setIsOpen(false);
    open();
  };

  return (
    <>
      <Popover
        open={isOpen}
        onOpenChange={setIsOpen}
        align="end"
        className="p-1"
        trigger={
          <Button variant="ghost" icon={<Film />} className="max-w-40 px-2">
            <span className="truncate max-lg:sr-only" dir="auto">
              {active ? shownVideoLabel(active.label, lang) : pick('No video', 'لا يوجد فيديو')}
            </span>
          </Button>
        }
      >
        <h2 className="px-2 py-1.5 font-semibold text-muted-foreground text-xs">
          {pick('Match videos', 'فيديوهات المباراة')}
        </h2>
        {videos.length === 0 && (
          <p className="px-2 pb-2 text-muted-foreground">
            {pick('No videos yet.', 'لم يتم رفع أي فيديو بعد.')}
          </p>
        )}
        <ul>
          {videos.map((video) => (
            <li key={video.id} className="flex items-center rounded-sm hover:bg-foreground/6">
              <button
                type="button"
                aria-pressed={video.id === activeVideoId}
                onClick={() => selectVideo(video.id)}
                className="flex min-w-0 flex-1 items-center gap-2 px-2 py-1.5 text-start"
              >
                <Check
                  className={cx(
                    'size-4 shrink-0 text-primary-text',
                    video.id !== activeVideoId && 'invisible',
                  )}
                />
                <span className="min-w-0">
                  <span dir="auto" className="block truncate font-medium">
                    {shownVideoLabel(video.label, lang)}
                  </span>
                  {video.fileName && (
                    <span dir="auto" className="block truncate text-2xs text-muted-foreground">
                      {video.fileName}
                    </span>
                  )}
                </span>
              </button>
              <IconButton
                size="sm"
                label={pick('Rename', 'إعادة تسمية')}
                icon={<Pencil />}
                onClick={ask(() => setRenamed(video))}
              />
              <IconButton
                size="sm"
                label={pick('Delete', 'حذف')}
                icon={<Trash2 />}
                onClick={ask(() => setDeleted(video))}
              />
            </li>
          ))}
        </ul>
        <Button
          variant="ghost"
          icon={<Plus />}
          disabled={isFull}
          onClick={openPicker}
          className="mt-1 w-full justify-start rounded-sm border-t px-2"
        >
          {isFull ? pick('Max 2 videos', 'الحد الأقصى فيديوهان') : pick('Add new video', 'إضافة فيديو جديد')}
        </Button>
      </Popover>
      {input}
      {renamed && (
        <RenameDialog
          video={renamed}
          onClose={() => setRenamed(null)}
          onRename={(label) => void renameVideo(renamed.id, label)}
        />
      )}
      {deleted && <DeleteDialog video={deleted} onClose={() => setDeleted(null)} />}
    </>
  );
}

/** No list shows the tags of a video that is gone, but the figures of the whole match go on counting them. */
function DeleteDialog({ video, onClose }: { video: MatchVideo; onClose: () => void }) {
  const pick = usePick();
  const { deleteVideoEntry } = useVideoSource();
  const { getEvents, removeEvents } = useMatchOperations();
  const [withTags, setWithTags] = useState(false);
  const eventsOfVideo = () => getEvents().filter(({ videoId }) => videoId === video.id);
  const tags = eventsOfVideo().filter((event) => !isHalfStartMarker(event)).length;

  async function deleteIt() {
    onClose();
    if ((await deleteVideoEntry(video.id)) && withTags) removeEvents(eventsOfVideo().map(({ id }) => id));
  }

  return (
    <ConfirmDialog
      open
      onClose={onClose}
      onConfirm={deleteIt}
      danger
      title={pick('Delete video?', 'حذف الفيديو؟')}
      text={[
        isLiveVideoEntry(video)
          ? pick('The local file will be removed.', 'سيتم حذف الملف من جهازك.')
          : pick('The file stays on this computer.', 'يبقى الملف على هذا الجهاز.'),
        !withTags &&
          pick(
            "Events and drawings tied to it remain but you won't be able to play clips.",
            'الأحداث والرسومات المرتبطة به ستبقى لكن لن تستطيع تشغيل المقاطع.',
          ),
      ]
        .filter(Boolean)
        .join(' ')}
      confirmLabel={pick('Delete', 'حذف')}
    >
      {tags > 0 && (
        <Checkbox
          checked={withTags}
          onChange={setWithTags}
          label={pick(
            `Delete its ${counted(tags, 'tag')}, too. Kept, they go on counting for the match.`,
            `حذف تاجاته أيضاً (${tags}). إن بقيت فستظل محسوبة في المباراة.`,
          )}
        />
      )}
    </ConfirmDialog>
  );
}

interface RenameDialogProps {
  video: MatchVideo;
  onClose: () => void;
  onRename: (label: string) => void;
}

function RenameDialog({ video, onClose, onRename }: RenameDialogProps) {
  const pick = usePick();
  const { lang } = useLang();
  const shown = shownVideoLabel(video.label, lang);
  const [label, setLabel] = useState(shown);
  const save = () => {
    if (label.trim() && label !== shown) onRename(label.trim());
    onClose();
  };
  return (
    <Dialog
      open
      onClose={onClose}
      size="sm"
      title={pick('Rename video', 'إعادة تسمية الفيديو')}
      description={pick('Choose a descriptive label.', 'اختر اسماً وصفياً للفيديو.')}
      footer={
        <>
          <Button variant="ghost" onClick={onClose}>
            {pick('Cancel', 'إلغاء')}
          </Button>
          <Button variant="primary" onClick={save}>
            {pick('Save', 'حفظ')}
          </Button>
        </>
      }
    >
      <TextInput
        value={label}
        aria-label={pick('Rename video', 'إعادة تسمية الفيديو')}
        placeholder={pick('e.g. First Half', 'مثل: الشوط الأول')}
        onChange={({ currentTarget }) => setLabel(currentTarget.value)}
        onKeyDown={({ key }) => key === 'Enter' && save()}
      />
    </Dialog>
  );
}

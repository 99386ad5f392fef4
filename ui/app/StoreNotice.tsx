/*
 * Shows a red bar while saving fails and a milder one for a damaged database file; both can stand
 * there together. `useStoreStatus` supplies the two facts, and each becomes a wrapper that picks
 * its words and hands them to the shared `Bar`. The failure bar goes when the status no longer
 * reports a failure, whereas the damage bar can be dismissed, which is remembered in the page's
 * storage.
 */
import { TriangleAlert, X } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import type { StoreStatus } from '../../bridge/channels';
import { IconButton } from '../core/controls/IconButton';
import { cx } from '../core/cx';
import { readStored, writeStored } from '../core/page/storage';
import { useStoreStatus } from '../core/page/storeStatus';
import { usePick } from '../core/texts/lang';

/**
 * What is stored here is the name of the dismissed file, not a yes or no. A later damage under
 * another file name is therefore shown again.
 */
const SEEN_KEY = 'bk_damaged_store_seen';

/**
 * Why nothing can be saved, for as long as it lasts, and what became of a damaged database. It stands below the
 * screens: above them it would move every button at the moment in which it comes.
 */
export function StoreNotice() {
  const { saveFailure, damagedFile } = useStoreStatus();
  // Passed as a function, so the storage is read at the first render and not at each one.
  const [seenFile, setSeenFile] = useState(() => readStored(SEEN_KEY));

  // Both writes are needed: the storage remembers the dismissal for the next mount, the state
  // hides the bar now.
  function dismiss(file: string) {
    writeStored(SEEN_KEY, file);
    setSeenFile(file);
  }

  return (
    <>
      {saveFailure && <SaveFailure {...saveFailure} />}
      {damagedFile && damagedFile !== seenFile && (
        <DamagedFile file={damagedFile} onDismiss={() => dismiss(damagedFile)} />
      )}
    </>
  );
}

/**
 * System error codes: no space left on the device, and the user's disk quota used up. Both are
 * cured by freeing space, so they share one text.
 */
const DISK_IS_FULL = ['ENOSPC', 'EDQUOT'];
/**
 * Access denied, operation not permitted, and a read-only file system.
 */
const FOLDER_IS_CLOSED = ['EACCES', 'EPERM', 'EROFS'];

/**
 * A failure without a code gets the empty string, which is in neither list, and so ends at the
 * general advice to check the disk.
 */
function SaveFailure({ code = '', message }: NonNullable<StoreStatus['saveFailure']>) {
  const pick = usePick();
  if (DISK_IS_FULL.includes(code)) {
    return (
      <Bar title={pick('Nothing can be saved: the disk is full.', 'تعذّر الحفظ: القرص ممتلئ.')}>
        {pick(
          'Delete or move some files. Your work is then saved by itself; until then, leave the application open.',
          'احذف بعض الملفات أو انقلها، فيُحفظ عملك تلقائياً. لا تغلق التطبيق قبل ذلك.',
        )}
      </Bar>
    );
  }
  // Chooses just the advice; title and the system's own message are the same either way. "EROFS"
  // gives the write-protection text, "EIO" the general one.
  const isClosed = FOLDER_IS_CLOSED.includes(code);
  return (
    <Bar title={pick('Nothing can be saved.', 'تعذّر الحفظ.')}>
      {isClosed
        ? pick(
            'The data folder is write-protected. Allow writing to it, and leave the application open until then.',
            'مجلد البيانات محمي من الكتابة. اسمح بالكتابة فيه، ولا تغلق التطبيق قبل ذلك.',
          )
        : pick(
            'Check the disk, and leave the application open until this message is gone.',
            'افحص القرص، ولا تغلق التطبيق قبل أن تختفي هذه الرسالة.',
          )}{' '}
      <bdi>{message}</bdi>
    </Bar>
  );
}

function DamagedFile({ file, onDismiss }: { file: string; onDismiss: () => void }) {
  const pick = usePick();
  return (
    <Bar
      isMild
      title={pick('The database on this computer was damaged.', 'كانت قاعدة البيانات على هذا الجهاز تالفة.')}
      onDismiss={onDismiss}
    >
      {pick(
        'What could still be read is here, and the next sync brings the rest from your account. The damaged file is kept as',
        'ما أمكنت قراءته موجود هنا، والمزامنة التالية تجلب الباقي من حسابك. الملف التالف محفوظ باسم',
      )}{' '}
      <bdi className="break-all">{file}</bdi>
    </Bar>
  );
}

interface BarProps {
  title: string;
  isMild?: boolean;
  onDismiss?: () => void;
  children: ReactNode;
}

/**
 * Without `onDismiss` there is no close button. `role="alert"` lets a screen reader announce the
 * bar when it appears, wherever the focus is.
 */
function Bar({ title, isMild, onDismiss, children }: BarProps) {
  const pick = usePick();
  return (
    <aside
      role="alert"
      className={cx(
        'flex shrink-0 items-center gap-3 border-t px-4 py-1.5 text-sm',
        isMild ? 'border-warning/50 bg-warning/15' : 'border-danger/60 bg-danger/20',
      )}
    >
      <TriangleAlert
        aria-hidden
        className={cx('size-4 shrink-0', isMild ? 'text-warning' : 'text-danger-text')}
      />
      <p className="min-w-0 flex-1 text-pretty">
        <strong className="me-2">{title}</strong>
        {children}
      </p>
      {onDismiss && (
        <IconButton
          label={pick('Dismiss', 'إخفاء')}
          icon={<X />}
          size="sm"
          hintSide="top"
          onClick={onDismiss}
        />
      )}
    </aside>
  );
}

/*
 * Draws the people who have access, each with their state and a button for removal, followed by
 * the form that adds another. The list belongs to the parent: onAdd and onRemove pass on what the
 * user wants, and the outcome returns as new `people` or as `problem`. The form itself keeps only
 * the typed email, the role and whether a request is running. It is disabled at the limit and
 * during a request, after which the focus is put back inside the dialog.
 */
import { Monitor, UserX } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { Select } from '../../core/controls/Select';
import { Spinner } from '../../core/controls/Spinner';
import { TextInput } from '../../core/controls/TextInput';
import { leftToRight } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { isRecentTimestamp, SHARE_LIMIT, type ShareRole, type ShareRow, shareRoleLabel } from '../shareApi';

/**
 * How recent last_seen_at must be for a person to count as watching. It is given to
 * isRecentTimestamp explicitly, whereas the live badge of a match relies on that function's own
 * default.
 */
const WATCHING_MINUTES = 4;

interface PeopleWithAccessProps {
  /**
   * Already narrowed to the chosen match or project; its length is what counts against
   * SHARE_LIMIT.
   */
  people: readonly ShareRow[];
  isLoading: boolean;
  /** Others see the match because they see its project. */
  hasProjectShares: boolean;
  /** Whoever is added finds the link closed on any other device. */
  isOnlyHere: boolean;
  /** Answers whether the person was added. */
  onAdd: (email: string, role: ShareRole) => Promise<boolean>;
  /**
   * Only reports the wish. The parent asks for confirmation, and the row stays until it passes new
   * `people`.
   */
  onRemove: (share: ShareRow) => void;
  /** Why the last change was not made. */
  problem?: string;
}

export function PeopleWithAccess({
  people,
  isLoading,
  hasProjectShares,
  isOnlyHere,
  onAdd,
  onRemove,
  problem,
}: PeopleWithAccessProps) {
  const { lang } = useLang();
  const pick = usePick();
  const ar = lang === 'ar';
  // The text for an empty list waits until loading has ended, so "Not shared with anyone yet"
  // isn't claimed too early. The spinner and the rows don't exclude each other: people already
  // known stay visible.
  return (
    <>
      <section>
        <h3 className="mb-1 flex justify-between font-semibold">
          {pick('People with access', 'من لديهم وصول')}
          <span className="font-normal text-muted-foreground tabular-nums">
            {leftToRight(`${people.length}/${SHARE_LIMIT}`)}
          </span>
        </h3>
        {isLoading && <Spinner className="flex justify-center py-3" />}
        {!isLoading && people.length === 0 && (
          <p className="rounded-md border border-dashed p-3 text-center text-muted-foreground">
            {pick('Not shared with anyone yet', 'لم تتم المشاركة مع أحد بعد')}
          </p>
        )}
        {people.length > 0 && (
          <ul className="divide-y rounded-md border">
            {people.map((share) => (
              <li key={share.id} className="flex min-h-11 items-center gap-2.5 py-1 ps-3 pe-1.5">
                <div className="min-w-0 flex-1 leading-4.5">
                  <p className="flex" title={share.viewer_email}>
                    <bdi dir="ltr" className="truncate">
                      {share.viewer_email}
                    </bdi>
                  </p>
                  <p className="text-muted-foreground text-xs">
                    {shareRoleLabel(share.role, ar)} · <PersonStatus share={share} />
                  </p>
                </div>
                <IconButton
                  size="sm"
                  label={pick('Remove access', 'إزالة الوصول')}
                  icon={<UserX />}
                  onClick={() => onRemove(share)}
                  className="max-sm:h-10 max-sm:w-11"
                />
              </li>
            ))}
          </ul>
        )}
        {hasProjectShares && (
          <p className="mt-1.5 text-muted-foreground text-xs">
            {pick(
              'Others also have access to the whole project (includes this match).',
              'لدى آخرين أيضاً وصول إلى المشروع كاملاً (يشمل هذه المباراة).',
            )}
          </p>
        )}
      </section>
      {isOnlyHere && (
        <p className="-mb-1 flex gap-2.5 rounded-md bg-warning/10 px-3 py-2">
          <Monitor className="mt-0.5 size-4 shrink-0 text-warning" aria-hidden />
          {pick(
            'Only this computer can open the link. Sharing with other devices needs a hosted backend.',
            'هذا الحاسوب فقط يستطيع فتح الرابط. المشاركة مع أجهزة أخرى تحتاج إلى خادم مستضاف.',
          )}
        </p>
      )}
      <AddPerson isFull={people.length >= SHARE_LIMIT} onAdd={onAdd} problem={problem} />
    </>
  );
}

/**
 * The order of the checks decides: someone seen recently is "watching", anyone else with a
 * viewer_id has "joined", and the rest have yet to sign in. The time is read at drawing and no
 * timer runs here, so the state changes only when the row is drawn again.
 */
function PersonStatus({ share }: { share: ShareRow }) {
  const pick = usePick();
  if (isRecentTimestamp(share.last_seen_at, Date.now(), WATCHING_MINUTES)) {
    return <span className="font-medium text-success">{pick('Watching now', 'يشاهد الآن')}</span>;
  }
  return share.viewer_id
    ? pick('Joined', 'انضم')
    : pick('Waiting for sign-in with this email', 'بانتظار الدخول بهذا البريد');
}

function AddPerson({
  isFull,
  onAdd,
  problem,
}: { isFull: boolean } & Pick<PeopleWithAccessProps, 'onAdd' | 'problem'>) {
  const { lang } = useLang();
  const pick = usePick();
  const [email, setEmail] = useState('');
  // Unlike the email, the role is kept after a person was added.
  const [role, setRole] = useState<ShareRole>('coach');
  const [isBusy, setBusy] = useState(false);

  const form = useRef<HTMLFormElement>(null);
  // True from a submit until the focus was restored. It keeps the effect from taking the focus at
  // mount, when isBusy is false as well, and as a ref it causes no drawing of its own.
  const hadFocus = useRef(false);
  // What was pressed is disabled by now, and the keys would go to the screen below the dialog.
  useEffect(() => {
    // The effect runs at both changes of isBusy but acts only on the one back to false, when the
    // fields can be enabled again.
    if (isBusy || !hadFocus.current) return;
    hadFocus.current = false;
    // If the person just added took the last place, the input stays disabled and nothing matches;
    // the focus then goes to the dialog element itself.
    const field = form.current?.querySelector<HTMLElement>('input:not(:disabled)');
    (field ?? form.current?.closest<HTMLElement>('[role=dialog]'))?.focus();
  }, [isBusy]);

  async function add() {
    // A blank email, or a second submit while one is running, ends here before any state changes.
    if (!email.trim() || isBusy) return;
    hadFocus.current = true;
    setBusy(true);
    // Cleared only when the person was added, so a refused address can be corrected and sent
    // again. onAdd should answer false instead of rejecting: a rejection would skip setBusy(false)
    // and leave the form disabled.
    if (await onAdd(email, role)) setEmail('');
    setBusy(false);
  }
  // noValidate turns off the browser's own check of the email field, so a malformed address
  // reaches onAdd and a refusal appears as `problem`, in the language of the page.
  return (
    <form
      ref={form}
      noValidate
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        void add();
      }}
    >
      <div className="grid grid-cols-[minmax(0,1fr)_auto] gap-2 sm:grid-cols-[minmax(0,1fr)_9.25rem_auto]">
        <TextInput
          type="email"
          dir="ltr"
          aria-label={pick('Coach / analyst email', 'بريد المدرب / المحلل')}
          placeholder={pick('Coach / analyst email', 'بريد المدرب / المحلل')}
          value={email}
          onChange={(event) => setEmail(event.target.value)}
          disabled={isFull || isBusy}
          className="max-sm:col-span-full max-sm:h-10 max-sm:text-lg"
        />
        <Select
          label={pick('Role', 'الدور')}
          value={role}
          onChange={setRole}
          disabled={isFull || isBusy}
          className="max-sm:h-10"
          options={(['coach', 'analyst'] as const).map((value) => ({
            value,
            label: shareRoleLabel(value, lang === 'ar'),
          }))}
        />
        <Button
          type="submit"
          variant="primary"
          busy={isBusy}
          disabled={isFull || !email.trim()}
          className="max-sm:h-10"
        >
          {pick('Share', 'مشاركة')}
        </Button>
      </div>
      {problem && (
        <p role="alert" className="mt-1.5 text-danger-text">
          {problem}
        </p>
      )}
      {isFull && (
        <p className="mt-1.5 text-warning text-xs">
          {pick(
            `Limit reached (${SHARE_LIMIT}). Remove someone to add another.`,
            `تم بلوغ الحد (${SHARE_LIMIT}). أزل شخصاً لإضافة آخر.`,
          )}
        </p>
      )}
      <p className="mt-1.5 text-muted-foreground text-xs">
        {pick(
          'They sign in with this email and see events and reports. Clips appear for the coach only when you share one from Analysis or the event log.',
          'يدخلون بهذا البريد ويرون الأحداث والتقارير. تظهر المقاطع للمدرب فقط عندما تشارك مقطعاً من التحليل أو سجل الأحداث.',
        )}
      </p>
    </form>
  );
}

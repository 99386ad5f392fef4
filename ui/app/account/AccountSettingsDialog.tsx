/*
 * Lets the signed-in user read the e-mail address, change the display name and change the
 * password, in one dialog. The name and password forms are independent: each has its own state,
 * its own busy flag and its own submit, so a failure in one leaves the other alone. The name is
 * loaded when the dialog is mounted and may stay unknown. The password is changed in two steps,
 * first a check of the current one and then the update. Results are told as notices or toasts; the
 * dialog stays open.
 */
import { Lock, Mail, Save, User } from 'lucide-react';
import { type FormEvent, type ReactNode, useEffect, useId, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Dialog } from '../../core/controls/Dialog';
import { Name } from '../../core/controls/Name';
import { TextInput } from '../../core/controls/TextInput';
import { backendClient } from '../../core/data/backendClient';
import { useHumanCheck } from '../../core/page/useHumanCheck';
import { showErrorToast } from '../../core/texts/errors';
import { inBothLanguages, useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { SHORTEST_PASSWORD } from './authenticate';
import { isCurrentPassword } from './currentPassword';
import { readDisplayName, saveDisplayName } from './displayName';

/**
 * Without `userEmail` the dialog shows a dash, and a password change is refused, because the check
 * of the current password needs the address.
 */
interface AccountSettingsDialogProps {
  userId: string;
  userEmail?: string | null;
  onClose: () => void;
}

/** The signed-in user's name and password. Mount it to open it. */
export function AccountSettingsDialog({ userId, userEmail, onClose }: AccountSettingsDialogProps) {
  const { t } = useLang();
  return (
    <Dialog
      open
      onClose={onClose}
      size="sm"
      title={
        <span className="flex items-center gap-2">
          <User className="size-4 text-primary" aria-hidden />
          {t('accountSettings')}
        </span>
      }
      className="flex flex-col gap-5"
    >
      <Section icon={<Mail />} label={t('email')}>
        <Name className="rounded-md bg-muted px-2.5 py-1.5 text-sm">{userEmail || '—'}</Name>
      </Section>
      <DisplayNameForm userId={userId} />
      <hr />
      <PasswordForm userEmail={userEmail} />
    </Dialog>
  );
}

interface SectionProps {
  icon: ReactNode;
  label: string;
  children: ReactNode;
}

function Section({ icon, label, children }: SectionProps) {
  // An id of its own for each section, so that the headings of several sections can label them
  // without a clash.
  const id = useId();
  return (
    <section aria-labelledby={id} className="flex flex-col gap-2">
      <h3
        id={id}
        className="flex items-center gap-1.5 font-medium text-muted-foreground text-xs [&_svg]:size-3.5"
      >
        {icon}
        {label}
      </h3>
      {children}
    </section>
  );
}

/** After that a new name can be typed without the old one. */
const LONGEST_LOADING_MS = 4000;

function DisplayNameForm({ userId }: { userId: string }) {
  const { t, lang } = useLang();
  /** Null until it is known: saved as an empty one it would be lost. */
  const [stored, setStored] = useState<string | null>(null);
  // Null means untouched. A field that was emptied holds '' and counts as typed.
  const [typed, setTyped] = useState<string | null>(null);
  const [loading, setLoading] = useState(true);
  const [saving, setSaving] = useState(false);
  // `??` and not `||`: with "Ann" stored and the field cleared, the name is ''. With `||` "Ann"
  // would jump back into the field.
  const name = typed ?? stored;

  useEffect(() => {
    // Belongs to one run of the effect. The cleanup sets it to false, so a late answer for the
    // former user cannot fill in the name of the next one.
    let current = true;
    // Called by the finished read and by the timer, whichever comes first; the second call changes
    // nothing.
    const endLoading = () => current && setLoading(false);
    setLoading(true);
    setStored(null);
    setTyped(null);
    // A failed read is only logged. `stored` stays null, the field opens, and a name can be saved
    // once one is typed.
    readDisplayName(userId)
      .then((found) => current && setStored(found))
      .catch((error) => console.warn('display name not read', error))
      .finally(endLoading);
    // Ends the waiting, not the read. If the user types "Sami" after 5 seconds and the read brings
    // "Ann" after 6, `stored` becomes "Ann" but the field keeps "Sami", as `typed` goes first.
    const timer = setTimeout(endLoading, LONGEST_LOADING_MS);
    return () => {
      current = false;
      clearTimeout(timer);
    };
  }, [userId]);

  async function save(event: FormEvent) {
    event.preventDefault();
    // Repeats the conditions of the button for a submit that reaches the form without it. Null is
    // refused, but a name the user emptied on purpose is '' and goes through.
    if (saving || loading || name === null) return;
    setSaving(true);
    try {
      await saveDisplayName(userId, name);
      showNotice({ kind: 'success', ...inBothLanguages('profileUpdated') });
    } catch (error) {
      showErrorToast(error, { ar: lang === 'ar' });
    } finally {
      setSaving(false);
    }
  }

  return (
    <Section icon={<User />} label={t('displayName')}>
      <form onSubmit={save} className="flex flex-col gap-2">
        <TextInput
          aria-label={t('displayName')}
          autoComplete="name"
          placeholder={t(loading ? 'loading' : 'yourName')}
          // Not disabled: the dialog gives its first field the focus.
          readOnly={loading}
          value={name ?? ''}
          onChange={(event) => setTyped(event.target.value)}
        />
        <Button type="submit" icon={<Save />} busy={saving} disabled={loading || name === null}>
          {saving ? '...' : t('updateProfile')}
        </Button>
      </form>
    </Section>
  );
}

function PasswordForm({ userEmail }: { userEmail?: string | null }) {
  const { t, lang } = useLang();
  const pick = usePick();
  const [current, setCurrent] = useState('');
  const [password, setPassword] = useState('');
  const [confirmation, setConfirmation] = useState('');
  const [changing, setChanging] = useState(false);
  const humanCheck = useHumanCheck();

  // False from the check means a wrong password and ends here with its own message. Whatever is
  // thrown, by the check or by the update, goes on to the catch in `submit`.
  async function changePassword(email: string) {
    if (!(await isCurrentPassword(email, current, humanCheck.token))) {
      showNotice({ kind: 'error', en: 'Current password is incorrect', ar: 'كلمة المرور الحالية غير صحيحة' });
      return;
    }
    const { error } = await backendClient.auth.updateUser({ password });
    // Throwing here also skips the lines that empty the fields, so after a refused password the
    // user can correct it without typing everything again.
    if (error) throw error;
    showNotice({ kind: 'success', ...inBothLanguages('passwordChanged') });
    setCurrent('');
    setPassword('');
    setConfirmation('');
  }

  async function submit(event: FormEvent) {
    event.preventDefault();
    if (changing) return;
    // The first broken rule alone is told, and nothing is sent until all of them hold. A missing
    // address gets the message about the current password, as neither can be checked without the
    // other.
    if (!current || !userEmail) {
      showNotice({ kind: 'error', en: 'Enter your current password', ar: 'أدخل كلمة المرور الحالية' });
    } else if (password.length < SHORTEST_PASSWORD) {
      showNotice({ kind: 'error', ...inBothLanguages('passwordTooShort') });
    } else if (password !== confirmation) {
      showNotice({ kind: 'error', ...inBothLanguages('passwordsDoNotMatch') });
    } else {
      setChanging(true);
      try {
        await changePassword(userEmail);
      } catch (error) {
        showErrorToast(error, { ar: lang === 'ar' });
      } finally {
        setChanging(false);
        // Each attempt uses up its human-check token, whether it succeeded or not, so the next one
        // needs a new token.
        humanCheck.reset();
      }
    }
  }

  // Label, value, setter and autocomplete hint for each field. `as const` keeps these as tuples,
  // so each part has its own type when taken apart below. The label is also the React key, so the
  // three must differ in each language.
  const fields = [
    [pick('Current password', 'كلمة المرور الحالية'), current, setCurrent, 'current-password'],
    [t('newPassword'), password, setPassword, 'new-password'],
    [t('confirmPassword'), confirmation, setConfirmation, 'new-password'],
  ] as const;
  // True while a required check has not yet given its token. Where no check is required, a missing
  // token blocks nothing.
  const securing = humanCheck.required && !humanCheck.token;

  return (
    <Section icon={<Lock />} label={t('changePassword')}>
      <form onSubmit={submit} className="flex flex-col gap-2">
        {fields.map(([label, value, setValue, autoComplete]) => (
          <TextInput
            key={label}
            type="password"
            autoComplete={autoComplete}
            aria-label={label}
            placeholder={label}
            value={value}
            onChange={(event) => setValue(event.target.value)}
          />
        ))}
        <div ref={humanCheck.boxRef} className="flex justify-center empty:hidden" />
        <Button type="submit" icon={<Lock />} busy={changing} disabled={!password || securing}>
          {changing ? '...' : t('changePassword')}
        </Button>
      </form>
    </Section>
  );
}

import { Lock, Mail, Save, User } from 'lucide-react';
import { type FormEvent, type ReactNode, useEffect, useId, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Dialog } from '../../core/controls/Dialog';
import { Name } from '../../core/controls/Name';
import { TextInput } from '../../core/controls/TextInput';
import { backendClient } from '../../core/data/backendClient';
import { showErrorToast } from '../../core/texts/errors';
import { inBothLanguages, useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { SHORTEST_PASSWORD } from './authenticate';
import { isCurrentPassword } from './currentPassword';
import { readDisplayName, saveDisplayName } from './displayName';
import { useHumanCheck } from './useHumanCheck';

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

function DisplayNameForm({ userId }: { userId: string }) {
  const { t, lang } = useLang();
  const [name, setName] = useState('');
  const [loading, setLoading] = useState(true);
  const [saving, setSaving] = useState(false);

  useEffect(() => {
    let current = true;
    setLoading(true);
    readDisplayName(userId)
      .catch(() => '')
      .then((stored) => {
        if (!current) return;
        setName(stored);
        setLoading(false);
      });
    return () => {
      current = false;
    };
  }, [userId]);

  async function save(event: FormEvent) {
    event.preventDefault();
    if (saving || loading) return;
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
          placeholder={t('yourName')}
          // Not disabled: the dialog gives its first field the focus.
          readOnly={loading}
          value={name}
          onChange={(event) => setName(event.target.value)}
        />
        <Button type="submit" icon={<Save />} busy={saving} disabled={loading}>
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

  async function changePassword(email: string) {
    if (!(await isCurrentPassword(email, current, humanCheck.token))) {
      showNotice({ kind: 'error', en: 'Current password is incorrect', ar: 'كلمة المرور الحالية غير صحيحة' });
      return;
    }
    const { error } = await backendClient.auth.updateUser({ password });
    if (error) throw error;
    showNotice({ kind: 'success', ...inBothLanguages('passwordChanged') });
    setCurrent('');
    setPassword('');
    setConfirmation('');
  }

  async function submit(event: FormEvent) {
    event.preventDefault();
    if (changing) return;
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
        humanCheck.reset();
      }
    }
  }

  const fields = [
    [pick('Current password', 'كلمة المرور الحالية'), current, setCurrent, 'current-password'],
    [t('newPassword'), password, setPassword, 'new-password'],
    [t('confirmPassword'), confirmation, setConfirmation, 'new-password'],
  ] as const;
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

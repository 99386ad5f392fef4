/*
 * Replaces the application for an account that is suspended or deleted, and says which of the two
 * it is. It keeps no state of its own: account, reason and the deleted flag come in as props, and
 * signing out is handed back through `onLogout`. The language can still be switched here. For a
 * deleted account on the desktop it adds that the work on this computer remains. Support buttons
 * follow if there is a contact to offer.
 */
import { LogOut, ShieldAlert, TriangleAlert } from 'lucide-react';
import { Button } from '../core/controls/Button';
import { SUPPORT_CONTACT, SupportContactButtons } from '../core/controls/SupportContactButtons';
import { isDesktop } from '../core/page/desktop';
import { useLang, usePick } from '../core/texts/lang';

/**
 * `userId` is the one identification that must be there. Without a `reason`, null or empty, its
 * line is left out.
 */
interface SuspendedAccountScreenProps {
  email: string | null;
  userId: string;
  reason: string | null;
  /** Deleted, not only suspended. */
  deleted: boolean;
  onLogout: () => void;
}

export function SuspendedAccountScreen({
  email,
  userId,
  reason,
  deleted,
  onLogout,
}: SuspendedAccountScreenProps) {
  // The language button is labelled with its target, not with the present state: `pick` takes the
  // English text first, so an English screen shows the Arabic word and an Arabic one shows "EN".
  const { lang, dir, setLang } = useLang();
  const pick = usePick();
  // With `||` an empty address gives way to the id just as null does: e-mail null and id "u1" put
  // "Account: u1" into the prepared WhatsApp message. The name is used nowhere else on the screen.
  const account = email || userId;
  // One of the two contacts is enough. With neither, the whole section goes, so that no heading
  // stands above nothing.
  const hasSupport = SUPPORT_CONTACT.email || SUPPORT_CONTACT.whatsapp;

  return (
    <div dir={dir} className="flex min-h-full flex-col bg-background">
      <header className="flex items-center gap-2 border-b px-4 py-3">
        <span className="flex size-8 items-center justify-center rounded-md bg-destructive/15 text-danger-text">
          <ShieldAlert aria-hidden className="size-4" />
        </span>
        <span className="me-auto font-semibold text-base">Brellik System</span>
        <Button variant="ghost" onClick={() => setLang(lang === 'ar' ? 'en' : 'ar')}>
          {pick('عربي', 'EN')}
        </Button>
        <Button icon={<LogOut className="rtl:-scale-x-100" />} onClick={onLogout}>
          {pick('Sign out', 'خروج')}
        </Button>
      </header>
      <main className="m-auto w-full max-w-md p-6">
        <section className="rounded-lg border bg-card p-6 text-center">
          <TriangleAlert aria-hidden className="mx-auto size-8 text-warning" />
          <h1 className="mt-4 font-semibold text-xl">
            {deleted
              ? pick('This account has been deleted', 'تم حذف هذا الحساب')
              : pick('This account has been suspended', 'تم إيقاف هذا الحساب')}
          </h1>
          {reason && (
            <p className="mt-3 text-base">
              {pick('Reason: ', 'السبب: ')}
              <bdi>{reason}</bdi>
            </p>
          )}
          {deleted && isDesktop() && (
            <p className="mt-3 text-base">
              {pick('Your work on this computer is still there.', 'عملك على هذا الجهاز ما زال موجوداً.')}
            </p>
          )}
          <p className="mt-3 text-muted-foreground text-sm">
            {pick('Contact us if you think this is a mistake.', 'للاستفسار تواصل مع الإدارة.')}
          </p>
        </section>
        {hasSupport && (
          <section className="mt-6 flex flex-col items-center gap-2">
            <h2 className="text-muted-foreground text-xs">{pick('Support', 'الدعم')}</h2>
            <SupportContactButtons
              ar={lang === 'ar'}
              whatsappText={pick(
                `Hello, I need help with Brellik System\nAccount: ${account}`,
                `مرحباً، أحتاج مساعدة في Brellik System\nالحساب: ${account}`,
              )}
            />
          </section>
        )}
      </main>
    </div>
  );
}

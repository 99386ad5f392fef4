/*
 * Shows the maintenance title, message and, if given, the expected end, in the user's language.
 * Its button fetches the configuration again. The screen does not decide whether maintenance is
 * on; it merely asks for news and stays until its parent renders something else.
 */
import { RefreshCw, Wrench } from 'lucide-react';
import { useState } from 'react';
import { Link } from 'react-router-dom';
import { Button } from '../core/controls/Button';
import { BRAND, BrandLogo } from '../core/controls/brand';
import { fetchAppConfig, getMaintenanceSettings } from '../core/platform/appConfig';
import { usePick } from '../core/texts/lang';

/** In place of the application while its operators work on it. Dark whatever the theme. */
export function MaintenanceScreen({ showAdminLink = true }: { showAdminLink?: boolean }) {
  const pick = usePick();
  const [busy, setBusy] = useState(false);
  // Read at each render and not kept in state, so the render that ends a retry also takes up
  // changed texts.
  const { titleEn, titleAr, messageEn, messageAr, etaEn, etaAr } = getMaintenanceSettings();
  // A blank estimate is trimmed to '' and its box is left out.
  const eta = pick(etaEn, etaAr).trim();

  // When maintenance is over, the gate leaves this screen by itself.
  async function tryAgain() {
    // While busy, the button is disabled, so a second click cannot start another fetch.
    setBusy(true);
    // A failed fetch is swallowed so that the next line still runs. Otherwise the button would
    // stay disabled and spinning after a dropped connection, with no way to try again.
    await fetchAppConfig().catch(() => undefined);
    setBusy(false);
  }

  // The link at the bottom works during maintenance because App gives "/admin" a route of its own,
  // which does not go through RootGate.
  return (
    <main className="dark flex min-h-full bg-background p-6 text-foreground">
      <div className="m-auto flex w-full max-w-md flex-col items-center text-center">
        <BrandLogo wordmark size="lg" />
        <span className="mt-8 flex size-14 items-center justify-center rounded-full bg-warning/15 text-warning">
          <Wrench aria-hidden className="size-6" />
        </span>
        <p className="mt-5 font-medium text-warning text-xs uppercase tracking-widest">
          {pick('Maintenance mode', 'وضع الصيانة')}
        </p>
        <h1 className="mt-2 text-balance font-semibold text-2xl">{pick(titleEn, titleAr)}</h1>
        <p className="mt-3 whitespace-pre-line text-pretty text-base text-muted-foreground">
          {pick(messageEn, messageAr)}
        </p>
        {eta && <p className="mt-5 rounded-md border bg-card px-4 py-2 text-sm">{eta}</p>}
        <Button
          variant="primary"
          size="lg"
          className="mt-7"
          disabled={busy}
          icon={<RefreshCw className={busy ? 'animate-spin' : undefined} />}
          onClick={tryAgain}
        >
          {pick('Try again', 'إعادة المحاولة')}
        </Button>
        <footer className="mt-10 text-muted-foreground text-xs">
          {BRAND.name} · {pick('We are improving your experience', 'نعمل على تحسين تجربتك')}
        </footer>
        {showAdminLink && (
          <Link
            to="/admin"
            className="mt-3 rounded-sm text-muted-foreground text-xs underline-offset-4 hover:text-foreground hover:underline"
          >
            {pick('Admin access', 'دخول الأدمن')}
          </Link>
        )}
      </div>
    </main>
  );
}

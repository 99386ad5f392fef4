import { Monitor, RefreshCw } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { Button } from '../core/controls/Button';
import { cx } from '../core/cx';
import { backendClient } from '../core/data/backendClient';
import { getDataAdapter } from '../core/data/getDataAdapter';
import { isBusy } from '../core/page/busyCheck';
import { importWithChunkReload } from '../core/page/chunkReload';
import { desktopBridge } from '../core/page/desktop';
import { flushAllPersist } from '../core/page/persistFlush';
import { fetchAppConfig } from '../core/platform/appConfig';
import { createStore, useStore } from '../core/store';
import { usePick } from '../core/texts/lang';
import { dismissNotice, showNotice } from '../core/texts/notice';
import { runUpdate, type UpdateBridge, type UpdateOutcome } from './runUpdate';

/** So long a notice can be read before the page is loaded anew. */
const REOPEN_AFTER_MS = 1200;
const RELOAD_AFTER_MS = 1500;
const BUSY_CHECK_MS = 1000;

/** On a slow line an update outlives the screen on which it began, and the next one has a button too. */
const updating = createStore(false);

interface DesktopUpdateWidgetProps {
  /** In an open match: small, and the page is loaded anew for a new interface only. */
  inMatch?: boolean;
}

/** The running version, and the button that updates it. Only inside the shell. */
export function DesktopUpdateWidget(props: DesktopUpdateWidgetProps) {
  const bridge = desktopBridge()?.app;
  return bridge ? <UpdateControls bridge={bridge} {...props} /> : null;
}

function UpdateControls({ bridge, inMatch = false }: DesktopUpdateWidgetProps & { bridge: UpdateBridge }) {
  const pick = usePick();
  const isUpdating = useStore(updating, (now) => now);
  const isShown = useShown();
  const { version, available } = useVersions(bridge);
  const isPageBusy = useBusy();

  async function update() {
    if (isBusy() || updating.get()) return;
    updating.update(() => true);
    try {
      const userId = await signedInUser();
      const outcome = await runUpdate(userId, {
        bridge,
        data: getDataAdapter(),
        saveAll: flushAllPersist,
        refreshConfig: fetchAppConfig,
        applyDefaults,
        notify: showNotice,
        dismiss: dismissNotice,
      });
      reopenAfter(outcome, { bridge, reloads: Boolean(userId) && !inMatch, isShown });
    } finally {
      updating.update(() => false);
    }
  }

  const tip = isPageBusy
    ? pick('Something is still running here — update after it', 'هناك عمل جارٍ هنا — حدّث بعد انتهائه')
    : available
      ? pick(
          `New version ${available} — sync + update without reinstalling`,
          `إصدار جديد متاح: ${available} — مزامنة + تحديث بدون إعادة تثبيت`,
        )
      : pick(
          'Saves and syncs your data, then updates the program from online without reinstalling',
          'يحفظ بياناتك ويزامنها ثم يحدّث البرنامج من الأونلاين بدون إعادة تثبيت',
        );
  return (
    <div className="flex shrink-0 items-center gap-2">
      <span
        className={cx(
          'flex items-center gap-1.5 whitespace-nowrap text-muted-foreground text-xs',
          inMatch && 'max-[1680px]:hidden',
        )}
      >
        <Monitor className="size-3.5" aria-hidden />
        {pick('Desktop', 'سطح المكتب')}
        {version && <bdi>v{version}</bdi>}
      </span>
      {/* A disabled button shows no tip of its own. */}
      <span title={tip} className="relative flex">
        <Button
          variant={inMatch ? 'ghost' : 'secondary'}
          icon={<RefreshCw className={cx(isUpdating && 'animate-spin')} />}
          disabled={isUpdating || isPageBusy}
          onClick={() => void update()}
          className={cx(inMatch && 'px-2')}
        >
          <span className={cx(inMatch && 'max-[1680px]:sr-only')}>
            {isUpdating ? pick('Updating…', 'جارٍ التحديث…') : pick('Update', 'تحديث')}
          </span>
        </Button>
        {available && !isUpdating && (
          <i className="-end-0.5 -top-0.5 absolute size-2 rounded-full bg-danger" aria-hidden />
        )}
      </span>
    </div>
  );
}

async function applyDefaults(userId: string) {
  const { tagPanelCloudModule } = await importWithChunkReload(() => import('../boards/panelCloud'));
  await tagPanelCloudModule.pullAndApplyAdminConfig(userId, { tagPanelsMode: 'seed-if-empty' });
}

async function signedInUser(): Promise<string | null> {
  const { data } = await backendClient.auth.getSession();
  return data.session?.user.id ?? null;
}

/** What runs, and what the update server has for this shell. */
function useVersions({ info, checkUpdate }: UpdateBridge) {
  const [version, setVersion] = useState('');
  const [available, setAvailable] = useState('');
  useEffect(() => {
    info?.().then(
      (running) => setVersion(running.uiVersion || running.version),
      () => {},
    );
    checkUpdate?.().then(
      (update) => setAvailable((update.available && update.shellOk && update.remoteVersion) || ''),
      () => {},
    );
  }, [info, checkUpdate]);
  return { version, available };
}

/** Tells whether the screen is still the one on which the update began. */
function useShown(): () => boolean {
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);
  return () => isShown.current;
}

/** Whoever is busy says it only when asked. */
function useBusy(): boolean {
  const [busy, setBusy] = useState(isBusy);
  useEffect(() => {
    const timer = setInterval(() => setBusy(isBusy()), BUSY_CHECK_MS);
    return () => clearInterval(timer);
  }, []);
  return busy;
}

function reopenAfter(
  outcome: UpdateOutcome,
  { bridge, reloads, isShown }: { bridge: UpdateBridge; reloads: boolean; isShown: () => boolean },
) {
  const hasNewInterface = outcome === 'updated';
  if (!hasNewInterface && (outcome === 'failed' || !reloads)) return;
  setTimeout(
    async () => {
      // The user has gone on meanwhile, and may have tagged.
      const isSaved = (await flushAllPersist()).ok;
      if (isSaved && !isBusy() && isShown()) {
        // The shell also brings an interface that an earlier update had to leave for later.
        if (!(await bridge.reloadUi?.().catch(() => false))) window.location.reload();
      } else if (hasNewInterface) {
        showNotice({
          kind: 'info',
          en: 'The new version opens with the next start',
          ar: 'يُفتح الإصدار الجديد عند التشغيل التالي',
        });
      }
    },
    hasNewInterface ? REOPEN_AFTER_MS : RELOAD_AFTER_MS,
  );
}

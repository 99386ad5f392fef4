import { RefreshCw, TriangleAlert, Video, Volume2, VolumeX } from 'lucide-react';
import { useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Checkbox } from '../../core/controls/Checkbox';
import { Dialog } from '../../core/controls/Dialog';
import { Field } from '../../core/controls/Field';
import { Segmented } from '../../core/controls/Segmented';
import { Select } from '../../core/controls/Select';
import { TextInput } from '../../core/controls/TextInput';
import { cx } from '../../core/cx';
import type { Sport } from '../../core/data/records';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { errorMessage } from '../../core/texts/errors';
import { pickNow, useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { readHomeSport } from '../../model/homeSport';
import { sportLabel, squadDefaults } from '../../model/sport';
import { LIVE_TAG_DEFAULTS } from '../../session/live/liveTagBoot';
import { canOpenCameras } from '../../session/live/openCamera';
import {
  createLiveSession,
  type LiveSessionIds,
  type LiveSessionPlan,
  newLiveSessionIds,
} from './createLiveSession';
import { type CameraChoice, useCameraChoice } from './useCameraChoice';

interface LiveTagStartDialogProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  userId: string;
  /** Null: the session makes a project of its own. */
  projectId: string | null;
  onStarted: (ids: LiveSessionIds) => void;
}

type Plan = Omit<LiveSessionPlan, 'userId' | 'projectId' | 'deviceId'>;

interface StepProps {
  plan: Plan;
  change: (change: Partial<Plan>) => void;
}

const firstPlan = (): Plan => {
  const { homeTeam, awayTeam, competition, ...options } = LIVE_TAG_DEFAULTS;
  const name = pickNow('Live Tag', 'تاج مباشر');
  const date = new Date().toLocaleDateString(pickNow('', 'ar') || undefined);
  return {
    ...options,
    projectName: `${name} — ${date}`,
    homeTeam,
    awayTeam,
    competition,
    sport: readHomeSport(),
  };
};

/** From the home screen to a match that the camera records, in two steps. */
export default function LiveTagStartDialog({
  open,
  onOpenChange,
  userId,
  projectId,
  onStarted,
}: LiveTagStartDialogProps) {
  const { t } = useLang();
  const { availableSports } = useFeatureVisibility();
  const [step, setStep] = useState<1 | 2>(1);
  const [isStarting, setIsStarting] = useState(false);
  const [typed, setTyped] = useState(firstPlan);
  const camera = useCameraChoice(open && step === 2);
  // A second attempt goes on with what the first has made.
  const ids = useRef<LiveSessionIds>(null);
  const sports = availableSports();
  const sport = sports.includes(typed.sport) ? typed.sport : (sports[0] ?? 'football');
  const plan = { ...typed, sport };
  const change = (changed: Partial<Plan>) => setTyped((now) => ({ ...now, ...changed }));

  function close() {
    setStep(1);
    setIsStarting(false);
    onOpenChange(false);
  }

  async function start() {
    if (!plan.homeTeam.trim() || !plan.awayTeam.trim()) {
      showNotice({ kind: 'error', en: 'Enter both team names', ar: 'أدخل أسماء الفريقين' });
      return setStep(1);
    }
    if (!projectId && !plan.projectName.trim()) {
      showNotice({ kind: 'error', en: 'Enter a project name', ar: 'أدخل اسم المشروع' });
      return setStep(1);
    }
    setIsStarting(true);
    try {
      if (!canOpenCameras()) {
        throw new Error(pickNow('Browser does not support camera access', 'المتصفح لا يدعم الكاميرا'));
      }
      ids.current ??= newLiveSessionIds(projectId);
      await createLiveSession({ ...plan, userId, projectId, deviceId: camera.deviceId }, ids.current);
      const created = ids.current;
      ids.current = null;
      showNotice({
        kind: 'success',
        en: 'Live Tag session ready',
        ar: 'تم تجهيز جلسة التاج المباشر',
        detail: { en: 'Camera will open next', ar: 'سيتم فتح الكاميرا الآن' },
      });
      close();
      onStarted(created);
    } catch (error) {
      console.error('[LiveTag] session not created', error);
      showNotice({
        kind: 'error',
        en: 'Could not start Live Tag',
        ar: 'فشل بدء التاج المباشر',
        quote: errorMessage(error),
      });
    }
    setIsStarting(false);
  }

  return (
    <Dialog
      open={open}
      onClose={close}
      dismissible={!isStarting}
      staysOnOutsidePress
      style={{ maxWidth: '35rem' }}
      icon={
        <span className="mt-0.5 grid size-9 shrink-0 place-items-center rounded-lg bg-danger/18 text-danger-text [&_svg]:size-5">
          <Video aria-hidden />
        </span>
      }
      title={t('liveTagSessionTitle')}
      description={t('liveTagSessionDesc')}
      className="grid gap-3.5 border-t-0 pt-0"
      footer={
        step === 1 ? (
          <Button variant="primary" onClick={() => setStep(2)}>
            {t('liveTagNextCamera')}
          </Button>
        ) : (
          <>
            <Button variant="ghost" disabled={isStarting} onClick={() => setStep(1)}>
              {t('back')}
            </Button>
            <Button variant="primary" icon={<Video />} busy={isStarting} onClick={() => void start()}>
              {t('liveTagStart')}
            </Button>
          </>
        )
      }
    >
      <Stages step={step} />
      {step === 1 ? (
        <IdentityStep plan={plan} change={change} sports={sports} hasProject={Boolean(projectId)} />
      ) : (
        <CameraStep plan={plan} change={change} camera={camera} />
      )}
    </Dialog>
  );
}

function Stages({ step }: { step: 1 | 2 }) {
  const { t } = useLang();
  return (
    <ol className="grid grid-cols-2 gap-2 text-xs">
      {[t('liveTagStepIdentity'), t('liveTagStepCamera')].map((name, index) => (
        <li
          key={name}
          aria-current={index + 1 === step ? 'step' : undefined}
          className={cx(
            'border-surface-3 border-t-3 pt-1.5 text-muted-foreground',
            index + 1 < step && 'border-primary/45',
            index + 1 === step && 'border-primary font-semibold text-foreground',
          )}
        >
          {name}
        </li>
      ))}
    </ol>
  );
}

function IdentityStep({
  plan,
  change,
  sports,
  hasProject,
}: StepProps & { sports: Sport[]; hasProject: boolean }) {
  const { t, lang } = useLang();
  const field = (key: 'projectName' | 'homeTeam' | 'awayTeam' | 'competition') => (
    <TextInput dir="auto" value={plan[key]} onChange={({ target }) => change({ [key]: target.value })} />
  );
  return (
    <>
      {!hasProject && <Field label={t('liveTagProjectName')}>{field('projectName')}</Field>}
      <div className="grid grid-cols-2 gap-3">
        <Field label={t('liveTagHomeTeam')}>{field('homeTeam')}</Field>
        <Field label={t('liveTagAwayTeam')}>{field('awayTeam')}</Field>
        {sports.length > 1 && (
          <div className="flex flex-col gap-1.5">
            <span className="font-medium text-muted-foreground text-xs">{t('liveTagSport')}</span>
            <Segmented
              label={t('liveTagSport')}
              value={plan.sport}
              onChange={(sport) => change({ sport })}
              options={sports.map((value) => ({ value, label: sportLabel(value, lang) }))}
            />
          </div>
        )}
        <Field label={t('liveTagCompetition')} className={cx(sports.length < 2 && 'col-span-2')}>
          {field('competition')}
        </Field>
      </div>
      <p className="text-muted-foreground text-xs">
        {t('liveTagSquadHint', { n: squadDefaults(plan.sport).size })}
      </p>
    </>
  );
}

function CameraStep({ plan, change, camera }: StepProps & { camera: CameraChoice }) {
  const { t } = useLang();
  const AudioIcon = plan.audio ? Volume2 : VolumeX;
  return (
    <>
      <CameraField camera={camera} />
      <div className="grid grid-cols-2 items-end gap-3">
        <div className="flex flex-col gap-1.5">
          <span className="font-medium text-muted-foreground text-xs">{t('liveTagResolution')}</span>
          <Segmented
            label={t('liveTagResolution')}
            value={plan.resolution}
            onChange={(resolution) => change({ resolution })}
            className="[&>button]:px-1.5"
            options={[
              { value: 'auto', label: t('liveTagResAuto') },
              { value: '720p', label: <bdi>720p HD</bdi> },
              { value: '1080p', label: <bdi>1080p Full HD</bdi> },
            ]}
          />
        </div>
        <Button
          icon={<AudioIcon />}
          aria-pressed={plan.audio}
          onClick={() => change({ audio: !plan.audio })}
          className="justify-start whitespace-normal px-2.5 text-start text-xs leading-3.5"
        >
          {plan.audio ? t('liveTagAudioOn') : t('liveTagAudioOff')}
        </Button>
      </div>
      <div>
        <Checkbox
          label={t('liveTagResetClock')}
          checked={plan.resetClock}
          onChange={(resetClock) => change({ resetClock })}
        />
        <Checkbox
          label={t('liveTagAutoHalf')}
          checked={plan.autoHalfStart}
          onChange={(autoHalfStart) => change({ autoHalfStart })}
        />
      </div>
      <div className="text-muted-foreground text-xs">
        <strong className="font-semibold text-foreground">{t('liveTagProTips')}</strong>
        <ul className="list-disc ps-4">
          <li>{t('liveTagTipMount')}</li>
          <li>{t('liveTagTipClock')}</li>
          <li>{t('liveTagTipStop')}</li>
        </ul>
      </div>
    </>
  );
}

function CameraField({ camera }: { camera: CameraChoice }) {
  const { t } = useLang();
  const pick = usePick();
  const { cameras, deviceId, chooseCamera, isChecking, advice, refresh } = camera;
  const isConnected = cameras.length > 0;
  const status = isChecking
    ? t('liveTagChecking')
    : isConnected
      ? t('liveTagConnected', { n: cameras.length })
      : t('liveTagNotConnected');
  return (
    <div className="grid gap-1.5">
      <div className="flex min-h-7 items-center gap-1.5 text-sm">
        <span
          className={cx(
            'size-2 rounded-full',
            isChecking ? 'animate-pulse bg-warning' : isConnected ? 'bg-success' : 'bg-danger-text',
          )}
        />
        <span role="status">
          {t('liveTagCameraStatus')}: <strong className="font-semibold">{status}</strong>
        </span>
        <Button
          variant="ghost"
          size="sm"
          icon={<RefreshCw />}
          disabled={isChecking}
          onClick={refresh}
          className="ms-auto"
        >
          {pick('Refresh', 'تحديث')}
        </Button>
      </div>
      <Select
        label={t('liveTagSelectCamera')}
        placeholder={t('liveTagSelectCamera')}
        value={deviceId ?? ''}
        onChange={chooseCamera}
        onPointerDown={() => !isConnected && !isChecking && refresh()}
        options={cameras.map(({ deviceId: value, label }) => ({ value, label: <bdi>{label}</bdi> }))}
      />
      {advice && (
        <p className="flex gap-2 rounded-md bg-warning/13 px-2.5 py-2 text-sm" role="alert">
          <TriangleAlert className="mt-0.5 size-3.5 shrink-0 text-warning" aria-hidden />
          {pick(advice.en, advice.ar)}
        </p>
      )}
    </div>
  );
}

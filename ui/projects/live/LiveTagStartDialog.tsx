/*
 * Guides the user through two steps, match details and camera, and then creates the live session.
 * The plan on screen is put together on each render from proposed values and the user's own input,
 * and both steps change it through one function. `start` checks the plan, creates the session
 * under ids that survive a failed attempt, closes the dialog and hands the ids to the parent.
 * Closing without starting keeps the input.
 */
import { Video } from 'lucide-react';
import { useMemo, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Dialog } from '../../core/controls/Dialog';
import { Field } from '../../core/controls/Field';
import { Segmented } from '../../core/controls/Segmented';
import { TextInput } from '../../core/controls/TextInput';
import { cx } from '../../core/cx';
import type { Sport } from '../../core/data/records';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { errorMessage } from '../../core/texts/errors';
import { pickNow, useLang } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { sportLabel, squadDefaults } from '../../model/sport';
import { canOpenCameras } from '../../session/live/openCamera';
import { CameraStep } from './CameraStep';
import { createLiveSession, type LiveSessionIds, newLiveSessionIds } from './createLiveSession';
import { firstPlan, type Plan, type StepProps } from './sessionPlan';
import { useCameraChoice } from './useCameraChoice';

interface LiveTagStartDialogProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  userId: string;
  /** Null: the session makes a project of its own. */
  projectId: string | null;
  /**
   * Called only after the session has been created, with the dialog already told to close.
   */
  onStarted: (ids: LiveSessionIds) => void;
}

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
  // Blocks dismissing, going back and a second start while the session is being created.
  const [isStarting, setIsStarting] = useState(false);
  // What nobody has typed follows the day, the language and the sport of the home screen.
  const [typed, setTyped] = useState<Partial<Plan>>({});
  // biome-ignore lint/correctness/useExhaustiveDependencies: each opening begins anew
  const proposed = useMemo(firstPlan, [open]);
  // False in the first step and while closed, so the camera choice is active only where it can be
  // seen.
  const camera = useCameraChoice(open && step === 2);
  // A second attempt goes on with what the first has made.
  const ids = useRef<LiveSessionIds>(null);
  const sports = availableSports();
  // The later spread wins. A field the user has emptied counts as typed: an empty string covers
  // the proposal and does not bring it back.
  const wanted = { ...proposed, ...typed };
  // A sport that is not available gives way for display and start, while `typed` keeps it. If
  // handball is wanted and only football is available, the plan says football; with no sport
  // available it says football too.
  const sport = sports.includes(wanted.sport) ? wanted.sport : (sports[0] ?? 'football');
  const plan = { ...wanted, sport };
  // Builds on the latest state, so two changes before the next render both survive.
  const change = (changed: Partial<Plan>) => setTyped((now) => ({ ...now, ...changed }));

  // Leaves `typed` alone, so a cancelled dialog opens again with the user's words. Only a
  // successful start clears them.
  function close() {
    setStep(1);
    setIsStarting(false);
    onOpenChange(false);
  }

  async function start() {
    // Next moves on without checking, so names are checked here; names of mere spaces count as
    // missing. The user is sent back to the first step because the fields are only there.
    if (!plan.homeTeam.trim() || !plan.awayTeam.trim()) {
      showNotice({ kind: 'error', en: 'Enter both team names', ar: 'أدخل أسماء الفريقين' });
      return setStep(1);
    }
    // With a given project the name field is not shown, so it must not be demanded either.
    if (!projectId && !plan.projectName.trim()) {
      showNotice({ kind: 'error', en: 'Enter a project name', ar: 'أدخل اسم المشروع' });
      return setStep(1);
    }
    // Set after the checks: their early returns would otherwise leave the dialog locked.
    setIsStarting(true);
    try {
      // Thrown within the `try`, so that a browser without camera access ends in the same notice
      // as a failed creation, and before anything is created.
      if (!canOpenCameras()) {
        throw new Error(pickNow('Browser does not support camera access', 'المتصفح لا يدعم الكاميرا'));
      }
      // Ids are made only if none are left over. If the first attempt fails halfway, the second
      // runs with the same ids and not with a new set.
      ids.current ??= newLiveSessionIds(projectId);
      await createLiveSession({ ...plan, userId, projectId, deviceId: camera.deviceId }, ids.current);
      const created = ids.current;
      // Cleared once the session exists, or the next one would be created under the ids of this
      // one. The copy above still serves `onStarted`.
      ids.current = null;
      showNotice({
        kind: 'success',
        en: 'Live Tag session ready',
        ar: 'تم تجهيز جلسة التاج المباشر',
        detail: { en: 'Camera will open next', ar: 'سيتم فتح الكاميرا الآن' },
      });
      close();
      setTyped({});
      onStarted(created);
    } catch (error) {
      // The dialog stays open with step, plan and ids as they were, so the user can press start
      // again.
      console.error('[LiveTag] session not created', error);
      showNotice({
        kind: 'error',
        en: 'Could not start Live Tag',
        ar: 'فشل بدء التاج المباشر',
        quote: errorMessage(error),
      });
    }
    // Reached after success and failure alike; after a failure this is what frees the buttons.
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
        <IdentityStep
          plan={plan}
          change={change}
          sports={sports}
          hasProject={Boolean(projectId)}
          onDone={() => setStep(2)}
        />
      ) : (
        <CameraStep plan={plan} change={change} camera={camera} />
      )}
    </Dialog>
  );
}

/**
 * The index counts from 0 and the step from 1, hence the `+ 1`. In step 2 the first entry gives 1
 * < 2 and is marked as done, the second gives 2 = 2 and is the current one.
 */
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

/**
 * The sport choice appears only if there are at least two sports; otherwise the competition field
 * takes both columns. The squad hint follows the plan's sport and changes along with it.
 */
function IdentityStep({
  plan,
  change,
  sports,
  hasProject,
  onDone,
}: StepProps & { sports: Sport[]; hasProject: boolean; onDone: () => void }) {
  const { t, lang } = useLang();
  // A function that returns the input, not a component: a component defined here would be a new
  // type on each render, and the input would lose its focus with every letter. Enter moves on to
  // the next step, except while an input method is composing, where it only confirms the
  // characters.
  const field = (key: 'projectName' | 'homeTeam' | 'awayTeam' | 'competition') => (
    <TextInput
      dir="auto"
      value={plan[key]}
      onChange={({ target }) => change({ [key]: target.value })}
      onKeyDown={(event) => event.key === 'Enter' && !event.nativeEvent.isComposing && onDone()}
    />
  );
  return (
    <>
      {!hasProject && <Field label={t('projectName')}>{field('projectName')}</Field>}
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

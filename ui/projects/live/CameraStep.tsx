/*
 * Draws the second step of the live session dialog: the camera, the picture quality, sound and two
 * switches for the match clock. The step keeps no state of its own. Settings go back through
 * `change` as a piece of the plan, while the camera list and its selection belong to the `camera`
 * object from the dialog. That is why going back a step and returning loses none of the settings.
 */
import { RefreshCw, TriangleAlert, Volume2, VolumeX } from 'lucide-react';
import { Button } from '../../core/controls/Button';
import { Checkbox } from '../../core/controls/Checkbox';
import { Segmented } from '../../core/controls/Segmented';
import { Select } from '../../core/controls/Select';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import type { StepProps } from './sessionPlan';
import type { CameraChoice } from './useCameraChoice';

/** Which camera, at what quality, and how the session begins. */
export function CameraStep({ plan, change, camera }: StepProps & { camera: CameraChoice }) {
  // Each control below sends only its own key, as in `change({ audio: false })`; the dialog merges
  // it, so the other settings remain.
  const { t } = useLang();
  // Held in a capitalised variable because JSX needs that to render a chosen component. Like the
  // button's text, it shows the present state, not what a press would bring.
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

/**
 * Status, refresh button, selection and advice for the cameras. Pressing the select while the list
 * is empty starts a new check, since there would be nothing to pick; a check that is already
 * running is not started twice. Without a chosen device the select gets an empty value, which
 * matches no camera and leaves the placeholder.
 */
function CameraField({ camera }: { camera: CameraChoice }) {
  const { t } = useLang();
  const pick = usePick();
  const { cameras, deviceId, chooseCamera, isChecking, advice, refresh } = camera;
  // Means that cameras were found, not that one is chosen or already open.
  const isConnected = cameras.length > 0;
  // A running check comes first, even if cameras are known: with two listed, a refresh reads as
  // checking and then returns to connected with n = 2. The coloured dot below follows the same
  // order, so both have to be changed together.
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

/*
 * Renders the bar of live tagging controls over the picture. The session's state and actions come
 * in through liveTag; the components here hold no state of their own and turn its flags into
 * buttons, labels and disabled states. In analysis the bar is reduced to labels and appears only
 * during a session. Otherwise it offers the upload and either the controls of the running session
 * or the button that starts one.
 */
import { Download, SkipForward, Upload, Video } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button, type ButtonProps } from '../../core/controls/Button';
import { Select } from '../../core/controls/Select';
import { cx } from '../../core/cx';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { useLang, usePick } from '../../core/texts/lang';
import { formatClock } from '../../model/format';
import { useMatchClock } from '../MatchContext';
import type { LiveTag } from './useLiveTag';

interface LiveTagControlsProps {
  liveTag: LiveTag;
  isAnalysis: boolean;
  /** While the camera runs, what is seen is of the past. */
  isLookingBack: boolean;
  openPicker: () => void;
}

/** One line over the picture, in the order of the hand: look, look back, keep, stop. It is dark in both themes. */
export function LiveTagControls({ liveTag, isAnalysis, isLookingBack, openPicker }: LiveTagControlsProps) {
  const pick = usePick();
  const { visible } = useFeatureVisibility();
  // A session can be live without recording, which is why there are two flags: isLive decides
  // which controls exist, isRecording only between the badge and the button that opens the camera
  // again. The actions are started without waiting for them, so the buttons rely on isBusy to keep
  // out further clicks.
  const { isLive, isRecording, isBusy, toggle } = liveTag;
  if (isAnalysis) {
    // No button here, so a session can be seen from analysis but neither started nor stopped. With
    // no session there is no bar at all.
    return isLive ? (
      <Bar>
        {isRecording && <RecordingBadge />}
        <span className="rounded-sm bg-white/16 px-2 font-medium text-xs leading-5.5">
          {pick('Clip review', 'مراجعة مقطع')}
        </span>
      </Bar>
    ) : null;
  }
  // Upload keeps its place during a session but is disabled. In a player of up to 54rem it gives
  // way while looking back, when LookAndLookBack adds a button. Start and stop both call toggle;
  // only the start depends on the visibility of the feature, so a running session can be stopped
  // even where the feature is hidden.
  return (
    <Bar>
      {isLive && <LookAndLookBack liveTag={liveTag} isLookingBack={isLookingBack} />}
      <BarButton
        icon={<Upload />}
        title={pick('Upload video file', 'رفع ملف فيديو')}
        aria-label={pick('Upload video file', 'رفع ملف فيديو')}
        disabled={isLive || isBusy}
        onClick={openPicker}
        className={cx('w-6.5 px-0', isLookingBack && '@max-[54rem]/player:hidden')}
      />
      {isLive && <CameraAndCopy liveTag={liveTag} isLookingBack={isLookingBack} />}
      {isLive ? (
        <BarButton
          title={pick(
            'Stop Live Tag, save tags + prompt device save',
            'إيقاف التاج المباشر وحفظ الأحداث والتسجيل',
          )}
          disabled={isBusy}
          onClick={() => void toggle()}
          className="min-w-23 bg-[#c8322c] font-bold hover:bg-[#d9443d]"
        >
          {isBusy ? '…' : pick('LIVE • STOP', 'مباشر • إيقاف')}
        </BarButton>
      ) : (
        visible('liveTag') && (
          <BarButton
            icon={<Video />}
            title={pick('Open device camera and tag live', 'فتح الكاميرا والتاج المباشر')}
            disabled={isBusy}
            onClick={() => void toggle()}
            className="min-w-23"
          >
            {isBusy ? '…' : pick('Live Tag', 'تاج مباشر')}
          </BarButton>
        )
      )}
      <Time />
    </Bar>
  );
}

/**
 * Takes its direction from the language, so the order of the controls turns with it. The bar
 * accepts the pointer itself, even inside a layer that lets the pointer through.
 */
function Bar({ children }: { children: ReactNode }) {
  const { dir } = useLang();
  return (
    <div
      dir={dir}
      className="@max-[54rem]/player:gap-0.5 pointer-events-auto flex h-8 items-center gap-1 rounded-lg bg-[#0a0e0d]/72 p-0.75 text-white"
    >
      {children}
    </div>
  );
}

/**
 * The className is taken out of the other props and joined to the shared classes; left in the
 * spread, it would be overwritten. Variant and size stand before the spread, so a caller can
 * replace them.
 */
const BarButton = ({ className, ...props }: ButtonProps) => (
  <Button
    variant="ghost"
    size="sm"
    {...props}
    className={cx(
      '@max-[54rem]/player:px-1.75 h-6.5 text-white hover:bg-white/15 hover:text-white active:bg-white/20',
      className,
    )}
  />
);

/**
 * Fixed from left to right, so the dot stays to the left of the letters in an Arabic bar too.
 */
const RecordingBadge = () => (
  <span dir="ltr" className="flex items-center gap-1.5 ps-2 pe-1.5 font-bold text-xs tracking-wide">
    <i className="size-2.25 animate-pulse rounded-full bg-on-air" />
    REC
  </span>
);

/**
 * Live and Review form one switch over isLookingBack. The half that is on is disabled, so a click
 * can only lead to the other side, and both are disabled while the session is busy.
 */
function LookAndLookBack({
  liveTag,
  isLookingBack,
}: Pick<LiveTagControlsProps, 'liveTag' | 'isLookingBack'>) {
  const pick = usePick();
  const { isRecording, isBusy, resume, returnToLive, openReview } = liveTag;
  // The half that is on is also the disabled one, so it must not fade as disabled buttons may.
  // While busy, the frame around both halves fades instead.
  const half = '@max-[54rem]/player:px-1.75 h-5.5 rounded-sm px-2.5 text-[#c3ccc8] disabled:opacity-100';
  // Jump to Live calls the same returnToLive as the Live half and exists only while looking back,
  // as a more visible way to the same place.
  return (
    <>
      {isRecording ? (
        <RecordingBadge />
      ) : (
        <BarButton
          icon={<Video />}
          title={pick('Open the camera again', 'فتح الكاميرا من جديد')}
          disabled={isBusy}
          onClick={() => void resume()}
        >
          {pick('Live Tag', 'تاج مباشر')}
        </BarButton>
      )}
      <div className={cx('flex rounded-md bg-black/45 p-0.5', isBusy && 'opacity-45')}>
        <BarButton
          title={pick('Live camera preview (recording continues)', 'معاينة الكاميرا الحية (التسجيل مستمر)')}
          aria-pressed={!isLookingBack}
          disabled={isBusy || !isLookingBack}
          onClick={() => void returnToLive()}
          className={cx(half, !isLookingBack && 'bg-white/20 font-semibold text-white')}
        >
          {pick('Live', 'مباشر')}
        </BarButton>
        <BarButton
          title={pick('Scrub missed moments without stopping recording', 'راجع لحظات فاتت دون إيقاف التسجيل')}
          aria-pressed={isLookingBack}
          disabled={isBusy || isLookingBack}
          onClick={() => void openReview()}
          className={cx(half, isLookingBack && 'bg-looking-back font-semibold text-[#1a1303]')}
        >
          {pick('Review', 'مراجعة')}
        </BarButton>
      </div>
      {isLookingBack && (
        <BarButton
          icon={<SkipForward className="rtl:rotate-180" />}
          title={pick('Jump back to live', 'العودة لنهاية البث الحي')}
          disabled={isBusy}
          onClick={() => void returnToLive()}
          className="bg-white font-semibold text-[#10201a] hover:bg-white/85 hover:text-[#10201a]"
        >
          {pick('Jump to Live', 'إلى المباشر')}
        </BarButton>
      )}
    </>
  );
}

/**
 * The camera can be changed only from the live view: the select is disabled while looking back and
 * absent while no cameras are listed. Saving a copy depends on isBusy alone, so it is offered in
 * both views.
 */
function CameraAndCopy({ liveTag, isLookingBack }: Pick<LiveTagControlsProps, 'liveTag' | 'isLookingBack'>) {
  const { t } = useLang();
  const pick = usePick();
  const { cameras, cameraId, isBusy, switchCamera, saveCopy } = liveTag;
  const label = pick('Select camera (DroidCam / USB / laptop)', 'اختر الكاميرا (DroidCam / USB / لابتوب)');
  // Camera names come from the devices and may run in another direction than the bar. The bdi
  // elements keep each name's direction to itself, so it does not disturb the text around it.
  return (
    <>
      {cameras.length > 0 && (
        <Select
          size="sm"
          label={label}
          title={label}
          placeholder={<bdi>{t('liveTagSelectCamera')}</bdi>}
          value={cameraId ?? ''}
          onChange={(deviceId) => void switchCamera(deviceId)}
          disabled={isBusy || isLookingBack}
          options={cameras.map(({ deviceId, label: name }) => ({
            value: deviceId,
            label: <bdi>{name}</bdi>,
          }))}
          // Cut off at its end, also in a bar that runs from the right.
          className="@max-[54rem]/player:max-w-26 h-6.5 w-auto max-w-42 border-0 bg-white/10 px-1.5 font-medium text-white [&>span]:[direction:ltr] [&_svg]:text-white/70"
        />
      )}
      <BarButton
        icon={<Download />}
        title={pick(
          'Save/download recording to your device (without stopping live)',
          'حفظ/تنزيل التسجيل على جهازك (بدون إيقاف البث)',
        )}
        disabled={isBusy}
        onClick={() => void saveCopy()}
      >
        {pick('Save', 'حفظ')}
      </BarButton>
    </>
  );
}

/** Apart, because it draws anew each second. */
function Time() {
  // Rounded down inside the selector, so 61.2 and 61.9 both give 61 and the value changes only
  // with the whole second.
  const now = formatClock(useMatchClock(({ currentTime }) => Math.floor(currentTime)));
  return (
    <span className="min-w-11.5 px-1.5 text-center font-semibold text-[0.9375rem] tabular-nums">{now}</span>
  );
}

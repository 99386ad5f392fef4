import { Zap } from 'lucide-react';
import { Button } from '../core/controls/Button';
import { KeyCap } from '../core/controls/KeyCap';
import { cx } from '../core/cx';
import { useStore } from '../core/store';
import { usePick } from '../core/texts/lang';
import { isHandballLiveEvent } from '../model/handballLive/liveEvents';
import { useMatchPart } from '../session/MatchContext';
import type { Tagging } from './useTagging';

const Count = ({ name, value, className }: { name: string; value: number; className?: string }) => (
  <span lang="en" dir="ltr" className={cx('text-muted-foreground', className)}>
    {name}: <b className="font-semibold text-foreground tabular-nums">{value}</b>
  </span>
);

export function StatusStrip({ tagCount, press, fastTag }: Pick<Tagging, 'tagCount' | 'press' | 'fastTag'>) {
  const pick = usePick();
  const liveTags = useMatchPart('events').filter(isHandballLiveEvent).length;
  const clips = useStore(press.desk.state, (now) => now.clips.length);
  const recordings = useStore(press.desk.state, (now) => now.recordings.length);
  const isRunning = fastTag.step === 'running';
  const running = recordings + (isRunning ? 1 : 0);
  return (
    <div className="@container shrink-0">
      <div className="flex min-h-7 short:min-h-6.5 items-center gap-3 whitespace-nowrap text-xs">
        <Count name="Tags" value={tagCount + liveTags} />
        <Count name="Clips" value={clips} className={cx(running > 0 && '@max-[20rem]:hidden')} />
        {running > 0 && (
          <span lang="en" dir="ltr" className="animate-pulse font-semibold text-danger-text tabular-nums">
            ● {running} REC
          </span>
        )}
        <Button
          size="sm"
          variant={isRunning ? 'danger' : 'secondary'}
          icon={<Zap />}
          disabled={fastTag.step === 'naming'}
          title={
            isRunning
              ? pick('Stop Fast Tag (F)', 'إيقاف Fast Tag (F)')
              : pick(
                  'Quick clip — shortcut F · works in fullscreen',
                  'تسجيل سريع — اختصار F · يعمل في ملء الشاشة',
                )
          }
          onClick={fastTag.toggleFastTag}
          className="ms-auto short:h-6.5"
        >
          {isRunning ? pick('Stop Fast Tag', 'إيقاف Fast Tag') : 'Fast Tag'}
          <KeyCap>F</KeyCap>
        </Button>
      </div>
    </div>
  );
}

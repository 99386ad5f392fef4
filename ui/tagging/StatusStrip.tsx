import { Zap } from 'lucide-react';
import { Button } from '../core/controls/Button';
import { cx } from '../core/cx';
import { useStore } from '../core/store';
import { usePick } from '../core/texts/lang';
import type { Tagging } from './useTagging';

const Count = ({ name, value, className }: { name: string; value: number; className?: string }) => (
  <span lang="en" dir="ltr" className={cx('text-muted-foreground', className)}>
    {name}: <b className="font-semibold text-foreground tabular-nums">{value}</b>
  </span>
);

export function StatusStrip({ tagCount, press, fastTag }: Pick<Tagging, 'tagCount' | 'press' | 'fastTag'>) {
  const pick = usePick();
  const clips = useStore(press.desk.state, (now) => now.clips.length);
  const recordings = useStore(press.desk.state, (now) => now.recordings.length);
  const isRunning = fastTag.step === 'running';
  const running = recordings + (isRunning ? 1 : 0);
  return (
    <div className="@container">
      <div className="flex min-h-7 items-center gap-3 whitespace-nowrap text-xs">
        <Count name="Tags" value={tagCount} />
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
          className="ms-auto"
        >
          {isRunning ? pick('Stop Fast Tag', 'إيقاف Fast Tag') : 'Fast Tag'}
          <kbd
            className={cx(
              'rounded-xs border px-1 font-sans text-[10px] leading-4',
              isRunning ? 'border-current/40' : 'bg-surface-0 text-muted-foreground',
            )}
          >
            F
          </kbd>
        </Button>
      </div>
    </div>
  );
}

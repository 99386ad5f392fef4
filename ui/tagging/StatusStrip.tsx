import { Zap } from 'lucide-react';
import { Button } from '../core/controls/Button';
import { KeyCap } from '../core/controls/KeyCap';
import { cx } from '../core/cx';
import { useStore } from '../core/store';
import { usePick } from '../core/texts/lang';
import { isHandballLiveEvent } from '../model/handballLive/liveEvents';
import { useMatchPart } from '../session/MatchContext';
import { countClips } from './press/pressClip';
import { FAST_TAG_KEY } from './tagShortcuts';
import type { Tagging } from './useTagging';

const Count = ({ name, value, className }: { name: string; value: number; className?: string }) => (
  <span lang="en" dir="ltr" className={cx('text-muted-foreground', className)}>
    {name}: <b className="font-semibold text-foreground tabular-nums">{value}</b>
  </span>
);

export function StatusStrip({ tagCount, press, fastTag }: Pick<Tagging, 'tagCount' | 'press' | 'fastTag'>) {
  const pick = usePick();
  const events = useMatchPart('events');
  const liveTags = events.filter(isHandballLiveEvent).length;
  const clips = useStore(press.desk.state, (now) => now.clips);
  const recordings = useStore(press.desk.state, (now) => now.recordings.length);
  const isRunning = fastTag.step === 'running';
  const stopName = pick('Stop Fast Tag', 'إيقاف Fast Tag');
  const running = recordings + (isRunning ? 1 : 0);
  return (
    <div className="@container shrink-0">
      <div className="flex min-h-7 short:min-h-6.5 items-center gap-3 whitespace-nowrap text-xs">
        <Count name="Tags" value={tagCount + liveTags} />
        <Count
          name="Clips"
          value={countClips(clips, events)}
          className={cx(running > 0 && '@max-[20rem]:hidden')}
        />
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
              ? `${stopName} (${FAST_TAG_KEY})`
              : pick(
                  `Quick clip — shortcut ${FAST_TAG_KEY} · works in fullscreen`,
                  `تسجيل سريع — اختصار ${FAST_TAG_KEY} · يعمل في ملء الشاشة`,
                )
          }
          onClick={fastTag.toggleFastTag}
          className="ms-auto short:h-6.5"
        >
          {isRunning ? stopName : 'Fast Tag'}
          <KeyCap>{FAST_TAG_KEY}</KeyCap>
        </Button>
      </div>
    </div>
  );
}

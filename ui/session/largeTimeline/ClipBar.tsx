import { Check, X } from 'lucide-react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { TextInput } from '../../core/controls/TextInput';
import { usePick } from '../../core/texts/lang';
import { formatClock } from '../../model/format';
import type { TimelineClips } from './useTimelineClips';

/** Leads through marking a clip. */
export function ClipBar({ clips }: { clips: TimelineClips }) {
  const pick = usePick();
  const { range, name, setName, saveClip, toggleMarking } = clips;
  if (!range) return null;
  const { start, end } = range;
  const step =
    start === null
      ? pick('Click to set start point', 'انقر لتحديد نقطة البداية')
      : end === null
        ? pick('Click to set end point', 'انقر لتحديد نقطة النهاية')
        : pick('Clip ready', 'المقطع جاهز');
  return (
    <div className="flex h-8 shrink-0 items-center gap-2 bg-primary/10 px-2">
      <span className="whitespace-nowrap font-medium text-primary-text">{step}</span>
      {start !== null && (
        <span className="whitespace-nowrap">
          {pick('Start:', 'البداية:')} {formatClock(start)}
        </span>
      )}
      {end !== null && (
        <>
          <span className="whitespace-nowrap">
            {pick('End:', 'النهاية:')} {formatClock(end)}
          </span>
          <TextInput
            autoFocus
            className="h-6.5 max-w-44"
            value={name}
            aria-label={pick('Clip name...', 'اسم المقطع...')}
            placeholder={pick('Clip name...', 'اسم المقطع...')}
            onChange={(event) => setName(event.target.value)}
            onKeyDown={({ key }) => key === 'Enter' && saveClip()}
          />
          <Button size="sm" variant="primary" icon={<Check />} onClick={saveClip}>
            {pick('Save', 'حفظ')}
          </Button>
        </>
      )}
      <IconButton
        size="sm"
        label={pick('Close', 'إغلاق')}
        icon={<X />}
        onClick={toggleMarking}
        className="ms-auto"
      />
    </div>
  );
}

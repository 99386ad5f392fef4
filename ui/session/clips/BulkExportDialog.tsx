/*
 * Shows a dialog with two choices, drawings and audio, and hands them to the caller when the user
 * confirms. The choices start from what was stored earlier and live in local state until then.
 * Nothing is written to storage here, and the dialog does not close itself after confirming: both
 * are up to the caller.
 */
import { Download } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Dialog } from '../../core/controls/Dialog';
import { Segmented } from '../../core/controls/Segmented';
import { useLang, usePick } from '../../core/texts/lang';
import { type BulkExportOptions, type DrawingsChoice, readBulkExportOptions } from './bulkExportOptions';

interface BulkExportDialogProps {
  /**
   * Used for the title only: 1 gives “Export 1 clip”, 3 gives “Export 3 clips”.
   */
  count: number;
  /**
   * Called by the cancel button and by the dialog itself; the edited choices are not passed on.
   */
  onClose: () => void;
  onExport: (options: BulkExportOptions) => void;
}

/** Asks how the clips of several events are written. */
export function BulkExportDialog({ count, onClose, onExport }: BulkExportDialogProps) {
  const { t } = useLang();
  const pick = usePick();
  // The function is passed without being called, so React reads the storage on the first render
  // only. Missing or unknown stored values come back as 'auto' with audio on.
  const [options, setOptions] = useState(readBulkExportOptions);
  // The order here is the order of the radio buttons. The list is built inside the component
  // because the labels follow the language.
  const drawings: [DrawingsChoice, string][] = [
    ['auto', pick('With drawings when the clip has them (recommended)', 'مع الرسوم إن وُجدت (موصى به)')],
    ['only', pick('Only clips that have drawings', 'المقاطع التي بها رسوم فقط')],
    ['none', pick('Without drawings', 'بدون رسوم')],
  ];
  // Each change spreads the old options first, so that choosing drawings keeps the audio choice
  // and the other way round. The segmented control works with the texts 'on' and 'off', so the
  // boolean is translated on the way in and out.
  return (
    <Dialog
      open
      onClose={onClose}
      title={pick(`Export ${count} ${count === 1 ? 'clip' : 'clips'}`, `تصدير المقاطع (${count})`)}
      description={pick(
        'Pick the folder once — every clip is exported and saved there in order.',
        'تختار المجلد مرة واحدة، ثم تُصدَّر كل المقاطع وتُحفظ فيه بالترتيب.',
      )}
      footer={
        <>
          <Button onClick={onClose}>{t('cancel')}</Button>
          <Button variant="primary" icon={<Download />} data-first-focus onClick={() => onExport(options)}>
            {pick('Choose folder & export', 'اختيار المجلد والتصدير')}
          </Button>
        </>
      }
      className="space-y-4"
    >
      <fieldset className="space-y-1">
        <legend className="mb-1 font-medium">{pick('Drawings', 'الرسوم')}</legend>
        {drawings.map(([choice, label]) => (
          <label key={choice} className="flex min-h-7 items-center gap-2">
            <input
              type="radio"
              name="bulk-drawings"
              checked={options.drawings === choice}
              onChange={() => setOptions({ ...options, drawings: choice })}
              className="size-4 accent-primary"
            />
            {label}
          </label>
        ))}
      </fieldset>
      <div className="space-y-1.5">
        <div className="font-medium">{pick('Audio', 'الصوت')}</div>
        <Segmented
          label={pick('Audio', 'الصوت')}
          value={options.audio ? 'on' : 'off'}
          onChange={(audio) => setOptions({ ...options, audio: audio === 'on' })}
          options={[
            { value: 'on', label: pick('With audio', 'مع صوت') },
            { value: 'off', label: pick('Silent', 'صامت') },
          ]}
        />
      </div>
      <p className="text-muted-foreground text-sm">
        {pick(
          'Clips export one after another; if one fails the rest continue and failures are listed at the end.',
          'المقاطع تُصدَّر واحداً بعد الآخر؛ إذا فشل مقطع يُكمل الباقي وتظهر قائمة بما فشل في النهاية.',
        )}
      </p>
    </Dialog>
  );
}

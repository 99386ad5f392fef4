/*
 * Turns what happens in a bulk export into notices for the user. A clip that fails can be told at
 * once by its place in the list, while the end of the run is told in a single notice. That notice
 * takes its colour and headline from the counts of the report and its detail line from what was
 * skipped, failed or silenced. Each text is built in English and Arabic side by side.
 */
import type { Language } from '../../core/data/records';
import { isolated, leftToRight } from '../../core/texts/direction';
import { type InBothLanguages, inBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { VideoStore } from '../videos/VideoSourceProvider';
import type { ClipsReport, ClipToExport } from './exportClips';

export interface ClipFailure {
  label: string;
  reason: InBothLanguages;
}

export interface ClipsOutcome extends ClipsReport {
  total: number;
  failures: readonly ClipFailure[];
}

/**
 * The slot's own label is preferred, and the clip's label stands in when the slot is no longer in
 * the list. The id depends on the video alone, so ten clips of one missing video share one id.
 */
export function missingVideo(clip: ClipToExport, { state }: VideoStore): InBothLanguages & { id: string } {
  const { videos, activeVideoId } = state.get();
  const videoId = clip.videoId || activeVideoId;
  const label = videos.find(({ id }) => id === videoId)?.label ?? clip.label;
  return { ...inBothLanguages('playlistClipVideoMissing', { label }), id: `clip-video-missing-${videoId}` };
}

/** At once, while the others are still being written. */
export function tellFailure(index: number, reason: InBothLanguages & { id?: string }, error?: Error) {
  // Without an error the reason is shown as it stands, with its own id if it has one.
  if (!error) return showNotice({ kind: 'error', ...reason });
  showNotice({
    kind: 'error',
    en: `Failed to export clip ${index + 1}`,
    ar: `فشل تصدير المقطع ${index + 1}`,
    quote: error.message,
    id: 'clip-export-failed',
  });
}

const inBoth = (text: (language: Language) => string) => ({ en: text('en'), ar: text('ar') });

/** All in one notice: where there is room for one only, the next would hide it. */
export function tellOutcome(outcome: ClipsOutcome, failure: InBothLanguages) {
  const { saved, silenced, total, unwritable, failures } = outcome;
  if (outcome.isCancelled) {
    return showNotice({ kind: 'info', en: 'Export cancelled', ar: 'تم إلغاء التصدير' });
  }
  const exported = {
    en: `Exported ${saved}/${total} ${total === 1 ? 'clip' : 'clips'}`,
    ar: `تم تصدير المقاطع: ${leftToRight(`${saved}/${total}`)}`,
  };
  // The worst finding decides the kind: 3 of 5 saved with a failure is an error, 3 of 5 with two
  // clips merely skipped is a warning, and 5 of 5 is a success only if none lost its sound.
  showNotice({
    kind: unwritable || failures.length > 0 ? 'error' : saved < total || silenced > 0 ? 'warning' : 'success',
    ...inBoth((language) =>
      unwritable ? `${failure[language]} · ${exported[language]}` : exported[language],
    ),
    detail: outcomeDetails(outcome),
  });
}

/** What else there is to say of an export that has ended. */
export function outcomeDetails({
  unwritable,
  failures,
  skipped,
  silenced,
}: ClipsOutcome): InBothLanguages | undefined {
  const details: InBothLanguages[] = [];
  if (unwritable) details.push(unwritable);
  if (skipped > 0) {
    details.push({ en: `${skipped} without drawings skipped`, ar: `مقاطع بلا رسوم تم تخطيها: ${skipped}` });
  }
  for (const [reason, labels] of labelsByReason(failures)) {
    details.push({
      en: `Failed: ${labels.join(', ')} (${reason.en})`,
      ar: `فشل: ${labels.join('، ')} (${reason.ar})`,
    });
  }
  if (silenced > 0) {
    details.push({
      en: `Without sound, which could not be converted: ${silenced}`,
      ar: `بلا صوت لتعذّر تحويله: ${silenced}`,
    });
  }
  if (details.length === 0) return undefined;
  return inBoth((language) => details.map((part) => part[language]).join(' · '));
}

/**
 * Failures are grouped by the English text, since equal reasons may be separate objects. Two clips
 * with the same reason give one entry with both labels, and the groups keep the order in which
 * their reasons first came up.
 */
function labelsByReason(failures: readonly ClipFailure[]) {
  const groups = new Map<string, [reason: InBothLanguages, labels: string[]]>();
  for (const { label, reason } of failures) {
    const group = groups.get(reason.en) ?? [reason, []];
    groups.set(reason.en, group);
    group[1].push(isolated(label));
  }
  return groups.values();
}

/*
 * Builds the question a user confirms before an event is deleted. Its text joins the event's
 * label, translated into the current language, with the clock time of its timestamp. The function
 * handed back keeps its identity until the language helpers or the language change.
 */
import { useCallback } from 'react';
import type { Question } from '../../core/controls/useConfirm';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { eventBaseLabel } from '../../model/eventSequence';
import { formatClock } from '../../model/format';
import { translateCleanLabel } from '../../model/uiLabels';

/** The list behind the question is dimmed, so it names the event. */
export function useDeleteQuestion(): (event: MatchEvent) => Question {
  const { t, lang } = useLang();
  const pick = usePick();
  return useCallback(
    (event) => ({
      title: pick('Delete this event?', 'حذف هذا الحدث؟'),
      text: `${translateCleanLabel(eventBaseLabel(event), lang)} · ${formatClock(event.timestamp)}`,
      confirmLabel: t('delete'),
      danger: true,
    }),
    [pick, t, lang],
  );
}

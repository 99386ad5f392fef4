/*
 * Lists the clips of one match that were sent to the coach and lets each be withdrawn. The list
 * lives in the query cache under the key that clipsSentOf gives; once a revoke has succeeded, the
 * clip is taken out of that cached list, which redraws the section without another fetch. The
 * confirmation is asked through the parent's `ask`, and a failure is shown above the list.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../../core/controls/IconButton';
import type { Question } from '../../core/controls/useConfirm';
import { type InBothLanguages, useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { clipLabelText } from '../clipLabel';
import { clipWindowText } from '../clipWindowText';
import { revokeSharedClip, type SharedClip, sharedClipErrorMessage } from '../sharedClips';
import { clipsSentOf } from '../shareQueries';

interface ClipsSentProps {
  matchId: string;
  ask: (question: Question) => Promise<boolean>;
}

export function ClipsSent({ matchId, ask }: ClipsSentProps) {
  const { lang } = useLang();
  const pick = usePick();
  const queries = useQueryClient();
  const query = clipsSentOf(matchId);
  // Clips are sent from elsewhere, so the list is fetched at every mount, even if the cached one
  // still counts as fresh. Until data arrives it is an empty array.
  const { data: clips = [] } = useQuery({ ...query, refetchOnMount: 'always' });
  const [deletingId, setDeletingId] = useState<string>();
  /** Here, not as a notice: those may show below the dialog. */
  const [problem, setProblem] = useState<InBothLanguages | null>(null);

  async function remove(clip: SharedClip) {
    const title = pick('Remove this clip from the coach list?', 'إزالة هذا المقطع من قائمة المدرب؟');
    if (!(await ask({ title, confirmLabel: pick('Delete', 'حذف'), danger: true }))) return;
    // Cleared only after the confirmation: whoever cancels can still read the earlier problem.
    setProblem(null);
    setDeletingId(clip.id);
    try {
      // Has to succeed before the cache is touched. If it throws, the clip stays in the list and
      // the notice is skipped.
      await revokeSharedClip(clip);
      // filter gives a new array, by which the cache's readers notice the change. With nothing
      // cached, `all` is undefined and stays so.
      queries.setQueryData(query.queryKey, (all) => all?.filter(({ id }) => id !== clip.id));
      showNotice({ kind: 'success', en: 'Clip deleted', ar: 'تم حذف المقطع' });
    } catch (error) {
      setProblem({ en: sharedClipErrorMessage(error, false), ar: sharedClipErrorMessage(error, true) });
    }
    // Reached after success and failure alike, as the catch doesn't throw again; otherwise the row
    // would stay busy.
    setDeletingId(undefined);
  }

  return (
    <section>
      <h3 className="mb-1 font-semibold">
        {pick('Clips sent to coach', 'المقاطع المرسلة للمدرب')}{' '}
        <span className="font-normal text-muted-foreground tabular-nums">{clips.length}</span>
      </h3>
      {problem && (
        <p role="alert" className="mb-1.5 text-danger-text">
          {problem[lang]}
        </p>
      )}
      {clips.length === 0 ? (
        <p className="text-muted-foreground text-xs">
          {pick(
            'No clips yet — share one from Analysis (with/without drawings).',
            'لا مقاطع بعد — شارك مقطعاً من التحليل (مع الرسم أو بدونه).',
          )}
        </p>
      ) : (
        <ul className="max-h-27 max-sm:max-h-33 divide-y overflow-y-auto rounded-md border">
          {clips.map((clip) => (
            <li key={clip.id} className="flex min-h-8.5 items-center gap-2.5 py-0.5 ps-3 pe-1.5">
              <bdi className="min-w-0 flex-1 truncate">{clipLabelText(clip.label, lang)}</bdi>
              <span className="text-muted-foreground text-xs tabular-nums">{clipWindowText(clip)}</span>
              <IconButton
                size="sm"
                label={pick('Delete', 'حذف')}
                icon={<Trash2 />}
                busy={deletingId === clip.id}
                onClick={() => void remove(clip)}
                className="max-sm:h-10 max-sm:w-11"
              />
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}

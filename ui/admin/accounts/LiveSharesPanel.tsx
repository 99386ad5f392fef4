/*
 * Fetches the live shares of one account and lists each with its viewer, role and match or
 * project. The answer is stored together with the account it belongs to, and rendering compares
 * the two, so shares of one account don't appear under another. Loading, failure and an empty list
 * all render nothing.
 */
import { Share2 } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Badge } from '../../core/controls/Badge';
import { useLang, usePick } from '../../core/texts/lang';
import { type AdminShareRow, listAccountShares } from '../adminApi';
import { formatShortTime } from '../adminDate';
import { Block, Latin } from '../Panel';

/** To whom the account shows its matches. Nothing where there is nobody, or where the backend can't tell. */
export function AdminLiveSharesPanel({ userId }: { userId: string }) {
  const { lang } = useLang();
  const pick = usePick();
  // Keeps the id that was asked for next to the answer; the list alone couldn't tell whose it is
  // once `userId` changes.
  const [answer, setAnswer] = useState<{ userId: string; shares: AdminShareRow[] | null }>();
  useEffect(() => {
    // Belongs to one run of the effect. The cleanup sets it to false, so a slow answer for the
    // former account can't overwrite the newer one.
    let isShown = true;
    // Needs no `catch`: `listAccountShares` turns a failure into null.
    void listAccountShares(userId).then((shares) => isShown && setAnswer({ userId, shares }));
    return () => {
      isShown = false;
    };
  }, [userId]);
  // On the first render after a switch from account A to B, the state still holds A's shares; the
  // comparison hides them at once, before the effect has run again.
  const shares = answer?.userId === userId ? answer.shares : null;
  // Covers null and an empty list in one test, so the heading doesn't appear with a count of 0.
  if (!shares?.length) return null;
  return (
    <Block
      title={
        <>
          <Share2 aria-hidden />
          {`${pick('Live shares', 'المشاركات المباشرة')} (${shares.length})`}
        </>
      }
    >
      {shares.map((share) => (
        <div key={share.id} className="border-b py-2 last:border-b-0">
          <div className="flex items-center gap-2">
            <Latin>{share.viewer_email}</Latin>
            <Badge>{share.role === 'analyst' ? pick('Analyst', 'محلل') : pick('Coach', 'مدرب')}</Badge>
            {!share.joined && <Badge tone="warning">{pick('Not joined yet', 'لم ينضم بعد')}</Badge>}
          </div>
          <p className="text-muted-foreground text-xs">
            {share.match_label ? pick('Match', 'المباراة') : pick('Project', 'المشروع')}:{' '}
            <bdi>{share.match_label || share.project_name || '—'}</bdi> · {pick('Last seen', 'آخر ظهور')}:{' '}
            <bdi>{formatShortTime(share.last_seen_at, lang)}</bdi>
          </p>
        </div>
      ))}
    </Block>
  );
}

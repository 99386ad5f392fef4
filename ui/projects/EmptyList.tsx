import { CloudOff } from 'lucide-react';
import type { ComponentProps } from 'react';
import { EmptyState } from '../core/controls/EmptyState';
import { Spinner } from '../core/controls/Spinner';
import { useAccountArrival } from '../core/data/accountArrival';
import { usePick } from '../core/texts/lang';

interface EmptyListProps extends ComponentProps<typeof EmptyState> {
  /** The list was read since the screen opened: an earlier answer may miss what was made in the meantime. */
  isFresh: boolean;
}

/** Says that there is nothing, but only once that is certain: on a new computer the work is still on its way. */
export function EmptyList({ isFresh, ...props }: EmptyListProps) {
  const pick = usePick();
  const arrival = useAccountArrival();
  if (!isFresh) return <Spinner className="flex justify-center py-16" />;
  if (arrival === 'complete') return <EmptyState {...props} />;
  const isComing = arrival === 'coming';
  return (
    <EmptyState
      {...props}
      role="status"
      icon={isComing ? <Spinner /> : <CloudOff />}
      title={
        isComing
          ? pick('Fetching your work from your account…', 'جارٍ جلب عملك من حسابك…')
          : pick('Your account could not be reached', 'تعذّر الوصول إلى حسابك')
      }
      text={pick(
        'What you have stored there appears here by itself. You can start right away.',
        'سيظهر هنا تلقائياً ما حفظته فيه. يمكنك البدء الآن.',
      )}
    />
  );
}

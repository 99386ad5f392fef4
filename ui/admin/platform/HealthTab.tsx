/*
 * Runs the health checks when the tab opens and on request, and lists their results. A run first
 * clears the old list, which shows the waiting state and disables the button until an answer is
 * in. The effect can still start a run while another is under way, so useNewest decides whose
 * answer counts.
 */
import { CircleCheck, CircleX, RefreshCw } from 'lucide-react';
import { useCallback, useEffect, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { usePick } from '../../core/texts/lang';
import { Panel, Waiting } from '../Panel';
import { useNewest } from '../useNewest';
import { type HealthCheck, runHealthChecks } from './healthChecks';

export function AdminHealthTab() {
  const pick = usePick();
  const [checks, setChecks] = useState<HealthCheck[] | null>(null);
  const ask = useNewest();
  const check = useCallback(async () => {
    // Taken before the wait, so that a run overtaken by a later one drops its answer instead of
    // overwriting the newer list.
    const isNewest = ask();
    setChecks(null);
    const answer = await runHealthChecks(pick);
    if (isNewest()) setChecks(answer);
  }, [ask, pick]);
  // void drops the promise, since React takes what an effect returns as its cleanup. The checks
  // receive pick, so a changed pick runs them again.
  useEffect(() => void check(), [check]);
  return (
    <Panel
      className="max-w-180 shrink-0"
      title={pick('System health', 'صحة النظام')}
      actions={
        <Button size="sm" variant="outline" icon={<RefreshCw />} disabled={!checks} onClick={check}>
          {pick('Re-check', 'إعادة الفحص')}
        </Button>
      }
    >
      {!checks && <Waiting />}
      {checks?.map(({ id, label, ok, detail }) => (
        <div key={id} className="flex min-h-11 items-center gap-3 border-b px-4 last:border-b-0">
          {ok ? (
            <CircleCheck aria-label={pick('OK', 'سليم')} className="size-4 shrink-0 text-success" />
          ) : (
            <CircleX aria-label={pick('Problem', 'مشكلة')} className="size-4 shrink-0 text-danger-text" />
          )}
          <span className="min-w-0 flex-1">{label}</span>
          <bdi title={detail} className="max-w-1/2 truncate text-muted-foreground tabular-nums">
            {detail}
          </bdi>
        </div>
      ))}
    </Panel>
  );
}

/*
 * Shows why a shared match or project can't be seen, as an alert in the reader's language. When
 * the error's code is not_shared, the address of the signed-in account is read from the session
 * and added below, so it may appear a moment after the message.
 */
import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { backendClient } from '../../core/data/backendClient';
import { isolated } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { type ShareError, shareErrorMessage } from '../shareApi';

/** Why there is nothing to see. */
export function SharedProblem({ problem }: { problem: ShareError }) {
  const { lang } = useLang();
  const text = useMemo(() => shareErrorMessage(problem, lang === 'ar'), [problem, lang]);
  return (
    <div role="alert" className="grid max-w-80 gap-3 text-[0.9375rem]">
      <p>{text}</p>
      {problem.code === 'not_shared' && <WhoIsSignedIn />}
    </div>
  );
}

/** Many have two addresses, and were invited by the other one. */
function WhoIsSignedIn() {
  const pick = usePick();
  const { data: email } = useQuery({
    queryKey: ['signedInEmail'],
    // Without a session this gives null, because react-query treats undefined from a query
    // function as a failure.
    queryFn: async () => (await backendClient.auth.getSession()).data.session?.user.email ?? null,
  });
  // Loading, a failed query and no session all end here: the message above then stands alone.
  if (!email) return null;
  const address = isolated(email);
  return (
    <p className="wrap-anywhere text-muted-foreground">
      {pick(
        `You are signed in as ${address}. An invitation counts for the address that it was sent to: if that is another one, sign in with it.`,
        `أنت مسجّل الدخول بالبريد ${address}. الدعوة صالحة للبريد الذي أُرسلت إليه فقط: إن كان بريداً آخر فسجّل الدخول به.`,
      )}
    </p>
  );
}

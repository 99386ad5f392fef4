/*
 * Shows the account picked in the list: who it is, its facts, its live shares and its matches,
 * with the controls that the viewer's level allows. All of it is drawn from the shared accounts
 * state, which says which account is open and which one is still loading. Changes made in the
 * controls come back as callbacks that ask this state to read the account or the list again. The
 * level decides here just what is drawn.
 */
import { Lock } from 'lucide-react';
import type { ReactNode } from 'react';
import { useLang, usePick } from '../../core/texts/lang';
import { AccountBadges } from '../AccountBox';
import type { AdminMatchItem, StaffLevel } from '../adminApi';
import { formatAdminDate } from '../adminDate';
import { isOwnerEmail } from '../ownerAccount';
import { Block, Latin, Panel, Waiting } from '../Panel';
import { AdminProjectsPanel } from '../projects/ProjectsPanel';
import type { Accounts, OpenedAccount } from '../useAccounts';
import { AdminAccountControl } from './AccountControl';
import { AdminLiveSharesPanel } from './LiveSharesPanel';
import { RoleButton } from './RoleButton';

/**
 * The level picks the controls: 'full' brings the role button, the account control and the
 * projects, 'support' a read-only note instead. The own id is compared with the opened one to find
 * out whether people are looking at their own account.
 */
interface AccountDetailsProps {
  accounts: Accounts;
  level: StaffLevel;
  ownId: string;
}

export function AccountDetails({ accounts, level, ownId }: AccountDetailsProps) {
  const pick = usePick();
  // The two are independent: opened is the account last read, opening the id being read now, or
  // null. With A open and B loading, the spinner shows; with A open and A loading again, A stays
  // on screen and keeps what was typed into its forms.
  const { opened, opening } = accounts;
  // A visible heading while there is no account to show. Later it becomes the panel's accessible
  // name and the small caption, as the account's own name takes the heading.
  const title = pick('Account details', 'تفاصيل الحساب');
  // What is pressed while another account loads would act on the old one. The same one only gets newer.
  if (opening !== null && opening !== opened?.workspace.user_id)
    return (
      <Panel title={title}>
        <Waiting />
      </Panel>
    );
  if (!opened)
    return (
      <Panel title={title}>
        <p className="m-auto p-6 text-center text-muted-foreground">
          {pick(
            'Select an account to view data, roles, and projects',
            'اختر حساباً لعرض البيانات والأدوار والمشاريع',
          )}
        </p>
      </Panel>
    );
  const { workspace } = opened;
  const userId = workspace.user_id;
  // Keyed by the account, so a half-typed password or an open question is dropped on a switch and
  // can't end up at the next account. Reading the same account again keeps the key and with it
  // that state.
  return (
    <Panel key={userId} aria-label={title}>
      <Subject opened={opened} caption={title} />
      <div className="min-h-0 flex-1 overflow-y-auto">
        <Facts opened={opened} />
        {level === 'full' && (
          <>
            <RoleButton accounts={accounts} opened={opened} ownId={ownId} />
            <AdminAccountControl
              opened={opened}
              isOwn={userId === ownId}
              onChange={() => void accounts.refreshAccount(userId)}
              onDeleted={() => {
                // Closed before the list is read again, so the details don't go on offering
                // actions for a deleted account while the call runs.
                accounts.closeAccount(userId);
                // Reads the whole list and not the account, because its row has to go.
                void accounts.refresh();
              }}
            />
            <AdminProjectsPanel workspace={workspace} onChange={() => void accounts.refreshAccount(userId)} />
          </>
        )}
        {level === 'support' && (
          <p className="mx-4 mb-3 flex items-center gap-2.5 rounded-md bg-warning/10 px-3 py-2">
            <Lock aria-hidden className="size-4 shrink-0 text-warning" />
            {pick('Read-only — support access', 'للقراءة فقط — صلاحية الدعم')}
          </p>
        )}
        <AdminLiveSharesPanel userId={userId} />
        <Matches matches={workspace.matches} />
      </div>
    </Panel>
  );
}

/** Stays in sight: every button below acts on this account. */
function Subject({ opened: { workspace, extras }, caption }: { opened: OpenedAccount; caption: string }) {
  // Falls back from the name to the address to a dash, as either can be empty.
  const { display_name, email, is_admin } = workspace;
  return (
    <header className="shrink-0 border-b bg-surface-2 px-4 py-2.5">
      <div className="flex items-center gap-2">
        <h2 className="truncate font-semibold text-[0.9375rem] leading-5">
          <bdi>{display_name || email || '—'}</bdi>
        </h2>
        <AccountBadges isAdmin={is_admin} isOwner={isOwnerEmail(email)} isSuspended={extras?.suspended} />
        <span className="ms-auto shrink-0 text-muted-foreground text-xs">{caption}</span>
      </div>
      <p className="text-xs">
        <Latin>{email || '—'}</Latin>
      </p>
    </header>
  );
}

function Facts({ opened: { workspace } }: { opened: OpenedAccount }) {
  const { lang } = useLang();
  const pick = usePick();
  // The label is also the React key of its row, so labels have to differ from one another in both
  // languages.
  const rows: [label: string, value: ReactNode][] = [
    [pick('Created', 'أُنشئ'), formatAdminDate(workspace.created_at, lang)],
    [pick('Last sign-in', 'آخر دخول'), formatAdminDate(workspace.last_sign_in_at, lang)],
    [
      'ID',
      <Latin key="id" className="select-all font-mono text-2xs">
        {workspace.user_id}
      </Latin>,
    ],
  ];
  return (
    <dl className="px-4 py-3 text-xs">
      {rows.map(([label, value]) => (
        <div key={label} className="flex gap-2 py-px">
          <dt className="w-20 shrink-0 text-muted-foreground">{label}:</dt>
          <dd className="min-w-0">{value}</dd>
        </div>
      ))}
    </dl>
  );
}

/**
 * The score appears as soon as one side has a value, and the other then counts as 0: null and 2
 * give (0-2). With null on both sides no score is shown, which keeps a match without a result
 * apart from a 0-0. A match without a sport is listed as football.
 */
function Matches({ matches }: { matches: readonly AdminMatchItem[] }) {
  const pick = usePick();
  return (
    <Block title={`${pick('Matches', 'المباريات')} (${matches.length})`}>
      {matches.length === 0 && (
        <p className="text-muted-foreground">{pick('No matches', 'لا توجد مباريات')}</p>
      )}
      {matches.map((match) => (
        <div key={match.id} className="border-b py-2 last:border-b-0">
          <bdi>{match.home_team_name || '?'}</bdi> {pick('vs', 'ضد')} <bdi>{match.away_team_name || '?'}</bdi>
          {(match.home_score !== null || match.away_score !== null) && (
            <bdi dir="ltr">{` (${match.home_score ?? 0}-${match.away_score ?? 0})`}</bdi>
          )}
          <p className="text-muted-foreground text-xs">
            <bdi>{match.competition || '—'}</bdi> · <bdi>{match.match_date || '—'}</bdi> ·{' '}
            {match.sport || 'football'}
          </p>
          <p className="text-muted-foreground text-xs tabular-nums">
            {match.event_count} {pick('events', 'حدث')} · {match.player_count} {pick('players', 'لاعب')}
          </p>
        </div>
      ))}
    </Block>
  );
}

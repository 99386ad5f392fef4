/*
 * Draws the list of accounts with its filter buttons, and marks the account being looked at. Two
 * sets of rows meet here: those loaded from the backend, and the visible ones that the parent has
 * already narrowed by the filter. Clicking a row calls openAccount from the shared state, and the
 * mark moves when that state changes. The list itself holds no state.
 */
import { memo, type ReactNode } from 'react';
import { Segmented } from '../../core/controls/Segmented';
import { useLang, usePick } from '../../core/texts/lang';
import { AccountBadges } from '../AccountBox';
import { ACCOUNTS_A_CALL, type AdminAccountRow } from '../adminApi';
import { formatAdminDate } from '../adminDate';
import { isOwnerEmail } from '../ownerAccount';
import { Latin, Panel, Waiting } from '../Panel';
import type { Accounts } from '../useAccounts';
import { ACCOUNT_FILTERS, type AccountFilter } from './accountFilters';

/**
 * The visible rows are worked out by the parent, which needs the same ones for its export. They
 * should come from the same accounts object, or the counts in the head won't agree with the list.
 */
interface AccountListProps {
  accounts: Accounts;
  visible: readonly AdminAccountRow[];
  filter: AccountFilter;
  onFilter: (filter: AccountFilter) => void;
}

export function AccountList({ accounts, visible, filter, onFilter }: AccountListProps) {
  const pick = usePick();
  // The loaded rows serve the counts and the note about the limit. That note must test them and
  // not the visible ones: a filter that leaves 3 rows says nothing about whether the backend had
  // more to give.
  const { accounts: loaded, isLoading, opened, opening, openAccount } = accounts;
  // The account being loaded comes first, so a click is marked at once: with A open and B loading,
  // B is marked. If nothing is loading or open this is undefined, which matches no row.
  const current = opening ?? opened?.workspace.user_id;
  // The title counts the visible rows, each filter button the loaded rows it would leave. With 120
  // loaded and 8 of them matching the chosen filter, the title says 8, and so does that button,
  // while a filter that matches everything says 120.
  return (
    <Panel
      title={`${pick('Accounts', 'الحسابات')} (${visible.length})`}
      actions={
        <Segmented
          size="sm"
          label={pick('Which accounts', 'أي الحسابات')}
          value={filter}
          onChange={onFilter}
          options={ACCOUNT_FILTERS.map(({ id, label, matches }) => ({
            value: id,
            label: `${pick(label.en, label.ar)} (${loaded.filter(matches).length})`,
          }))}
        />
      }
    >
      {isLoading ? (
        <Waiting>{pick('Loading…', 'جارٍ التحميل…')}</Waiting>
      ) : (
        <div className="@container min-h-0 flex-1 overflow-y-auto">
          {visible.length === 0 && (
            <p className="p-4 text-muted-foreground">{pick('No accounts found', 'لا توجد حسابات')}</p>
          )}
          {visible.map((row) => (
            <AccountRow
              key={row.user_id}
              row={row}
              isOwner={isOwnerEmail(row.email)}
              isOpen={row.user_id === current}
              onOpen={openAccount}
            />
          ))}
          {loaded.length >= ACCOUNTS_A_CALL && (
            <p className="px-4 py-3 text-muted-foreground text-xs">
              {pick(
                `Only the newest ${ACCOUNTS_A_CALL} accounts are listed. Search to find the others.`,
                `تظهر أحدث الحسابات فقط (${ACCOUNTS_A_CALL}). ابحث للعثور على غيرها.`,
              )}
            </p>
          )}
        </div>
      )}
    </Panel>
  );
}

/**
 * These props are compared one by one by memo, so they are kept cheap to compare. Because isOpen
 * is a boolean and not the current id, moving the mark from one row to another changes the props
 * of just those two. The saving also depends on onOpen: a new function on each render would draw
 * all the rows again.
 */
interface AccountRowProps {
  row: AdminAccountRow;
  isOwner: boolean;
  isOpen: boolean;
  onOpen: (userId: string) => void;
}

/** There can be 500 of them, and each letter of a search draws the console again. */
const AccountRow = memo(function AccountRow({ row, isOwner, isOpen, onOpen }: AccountRowProps) {
  const { lang } = useLang();
  const pick = usePick();
  return (
    <button
      type="button"
      aria-pressed={isOpen}
      onClick={() => onOpen(row.user_id)}
      className="grid min-h-13 w-full grid-cols-[minmax(0,1fr)_4rem_4.25rem_5.5rem] items-center gap-x-1.5 border-b border-s-3 border-s-transparent px-3.5 py-1.5 text-start leading-4.5 [contain-intrinsic-size:auto_52px] [content-visibility:auto] hover:bg-foreground/7 focus-visible:-outline-offset-2 aria-pressed:border-s-primary aria-pressed:bg-primary/20 @min-[560px]:grid-cols-[minmax(0,1fr)_4rem_4.25rem_5.5rem_5.5rem]"
    >
      <span className="min-w-0 @max-[560px]:row-span-2">
        <span className="flex items-center gap-1.5">
          <bdi className="truncate font-semibold">{row.display_name || row.email || '—'}</bdi>
          <AccountBadges isAdmin={row.is_admin} isOwner={isOwner} isSuspended={row.suspended} />
        </span>
        <span className="block text-muted-foreground text-xs">
          <Latin>{row.email}</Latin>
        </span>
      </span>
      <Count number={row.project_count}>{pick('proj', 'مشروع')}</Count>
      <Count number={row.match_count}>{pick('match', 'مباراة')}</Count>
      <Count number={row.event_count}>{pick('evt', 'حدث')}</Count>
      <span className="text-end text-2xs text-muted-foreground leading-4 @max-[560px]:col-span-3 @max-[560px]:col-start-2">
        {formatAdminDate(row.created_at, lang)}
      </span>
    </button>
  );
});

/**
 * Groups the digits the English way in both languages, so 12345 reads 12,345. Equal-width digits
 * keep the columns in line.
 */
const Count = ({ number, children }: { number: number; children: ReactNode }) => (
  <span className="whitespace-nowrap text-end text-muted-foreground text-xs tabular-nums">
    <b className="font-medium text-foreground">{number.toLocaleString('en')}</b> {children}
  </span>
);

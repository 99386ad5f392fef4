import { useCallback, useEffect, useRef, useState } from 'react';
import { useFailureToast } from '../core/texts/useFailureToast';
import {
  type AdminAccountExtras,
  type AdminAccountRow,
  type AdminPlatformStats,
  type AdminWorkspace,
  fetchAccountExtras,
  fetchPlatformStats,
  fetchUserWorkspace,
  listAdminAccounts,
} from './adminApi';
import { useNewest } from './useNewest';

export interface OpenedAccount {
  workspace: AdminWorkspace;
  extras: AdminAccountExtras | null;
}

/** The counts, the list of accounts and the opened one. They outlive a change of the tab. */
export function useAccounts() {
  const showFailure = useFailureToast();
  const [stats, setStats] = useState<AdminPlatformStats | null>(null);
  const [accounts, setAccounts] = useState<AdminAccountRow[]>([]);
  const [isLoading, setLoading] = useState(true);
  const [search, setSearch] = useState('');
  const [opened, setOpened] = useState<OpenedAccount | null>(null);
  /** The account whose details are on their way. */
  const [opening, setOpening] = useState<string | null>(null);
  /** The account that was opened last, whether or not it has come. */
  const latest = useRef<string>(undefined);
  const askList = useNewest();
  const askAccount = useNewest();

  const loadConsoleData = useCallback(
    async (text?: string) => {
      const isNewest = askList();
      setLoading(true);
      try {
        const [counts, rows] = await Promise.all([fetchPlatformStats(), listAdminAccounts(text)]);
        if (!isNewest()) return;
        setStats(counts);
        setAccounts(rows);
      } catch (error) {
        if (isNewest()) showFailure(error, 'Could not load the accounts', 'تعذّر تحميل الحسابات');
      } finally {
        if (isNewest()) setLoading(false);
      }
    },
    [askList, showFailure],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the console opens
  useEffect(() => void loadConsoleData(), []);

  const openAccount = useCallback(
    async (userId: string) => {
      const isNewest = askAccount();
      latest.current = userId;
      setOpening(userId);
      try {
        const [workspace, extras] = await Promise.all([
          fetchUserWorkspace(userId),
          fetchAccountExtras(userId),
        ]);
        if (isNewest()) setOpened({ workspace, extras });
      } catch (error) {
        if (isNewest()) showFailure(error, 'Could not open the account', 'تعذّر فتح الحساب');
      } finally {
        if (isNewest()) setOpening(null);
      }
    },
    [askAccount, showFailure],
  );

  const refresh = () => loadConsoleData(search);

  return {
    stats,
    accounts,
    isLoading,
    search,
    setSearch,
    opened,
    opening,
    openAccount,
    refresh,
    /** After a change in an account. Another one may have been opened meanwhile: that one stays. */
    async refreshAccount(userId: string) {
      if (latest.current === userId) void openAccount(userId);
      await refresh();
    },
    /** It was deleted. */
    closeAccount: (userId: string) => setOpened((now) => (now?.workspace.user_id === userId ? null : now)),
    setOpenedRole: (userId: string, isAdmin: boolean) =>
      setOpened((now) =>
        now?.workspace.user_id === userId
          ? { ...now, workspace: { ...now.workspace, is_admin: isAdmin } }
          : now,
      ),
  };
}

export type Accounts = ReturnType<typeof useAccounts>;

import { createContext } from 'react';

/** What the root gate knows of the signed-in account. */
export interface AccountStatus {
  /** True until the first answer on the suspension has come. */
  loading: boolean;
  isAdmin: boolean;
  suspended: boolean;
  suspendReason: string | null;
}

/** Only the main screens stand inside it: elsewhere nobody counts as an administrator. */
export const AccountStatusContext = createContext<AccountStatus>({
  loading: false,
  isAdmin: false,
  suspended: false,
  suspendReason: null,
});

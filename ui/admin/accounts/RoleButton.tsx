/*
 * Offers one button that grants or revokes the administrator role of the opened account, after a
 * confirmation. The direction comes from `is_admin` of the workspace, and the same value picks
 * label, question and request. After the change the list of accounts is refreshed first, and then
 * the opened account gets its new role, which turns the button round.
 */
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { useConfirm } from '../../core/controls/useConfirm';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { AccountBox, Explained } from '../AccountBox';
import { showActionFailure } from '../actionFailure';
import { setAdminRole } from '../adminApi';
import { isOwnerEmail } from '../ownerAccount';
import type { Accounts, OpenedAccount } from '../useAccounts';

interface RoleButtonProps {
  accounts: Accounts;
  opened: OpenedAccount;
  ownId: string;
}

/** Gives the role of an administrator, or takes it away. */
export function RoleButton({ accounts, opened: { workspace }, ownId }: RoleButtonProps) {
  const pick = usePick();
  const [ask, question] = useConfirm();
  const [isBusy, setBusy] = useState(false);
  const { user_id: userId, email, display_name, is_admin: isAdmin } = workspace;
  // A text here disables the button and is shown beside it; null allows the change. The first case
  // needs both an administrator and one's own id, the second rests on the email alone.
  const refusal =
    isAdmin && userId === ownId
      ? pick('You cannot remove your own admin role', 'لا يمكنك إزالة صلاحية الأدمن عن نفسك')
      : isOwnerEmail(email)
        ? pick('Cannot revoke the primary admin account', 'لا يمكن إلغاء حساب الأدمن الأساسي')
        : null;
  const label = isAdmin ? pick('Revoke admin', 'إلغاء صلاحية الأدمن') : pick('Make admin', 'تعيين كأدمن');

  async function changeRole() {
    const agreed = await ask({
      title: label,
      text: (
        <Explained>
          <AccountBox name={display_name} email={email} />
          {isAdmin
            ? pick('Remove admin role from this account?', 'إزالة صلاحية الأدمن من هذا الحساب؟')
            : pick('Grant admin role to this account?', 'منح صلاحية الأدمن لهذا الحساب؟')}
        </Explained>
      ),
      confirmLabel: label,
      danger: true,
    });
    // A declined question ends here, before anything is busy or sent.
    if (!agreed) return;
    setBusy(true);
    try {
      // `isAdmin` is the value from the render in which the button was clicked and stays the same
      // across the awaits. So the request and `setOpenedRole` below name the same role, even if
      // the refresh renders the component anew in between.
      await setAdminRole(userId, !isAdmin);
      showNotice({ kind: 'success', en: 'Role updated', ar: 'تم تحديث الصلاحية' });
      await accounts.refresh();
      // Reached after the refresh has finished; if the refresh throws, this is skipped and the
      // failure is shown after the notice of success.
      accounts.setOpenedRole(userId, !isAdmin);
    } catch (error) {
      showActionFailure(error);
    } finally {
      setBusy(false);
    }
  }

  return (
    <div className="flex items-center gap-3 px-4 pb-3">
      <Button size="sm" variant="outline" busy={isBusy} disabled={refusal !== null} onClick={changeRole}>
        {label}
      </Button>
      {refusal && <span className="text-muted-foreground text-xs">{refusal}</span>}
      {question}
    </div>
  );
}

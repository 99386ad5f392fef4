/*
 * Shows the staff list and sets the level of each member. The rows are read once on mount; a
 * change goes to the backend first and the whole list is then read again, so the level on screen
 * comes from the backend and not from the click. One busy id is shared by all rows: it places the
 * spinner and locks every control until the new rows are there. A failed read replaces the waiting
 * state, while a failed change is told by showActionFailure.
 */
import { useEffect, useState } from 'react';
import { Segmented } from '../../core/controls/Segmented';
import { Spinner } from '../../core/controls/Spinner';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { showActionFailure } from '../actionFailure';
import { type AdminStaffRow, listStaff, type StaffLevel, setStaffLevel } from '../adminApi';
import { STAFF_LEVELS, staffLevelLabel } from '../adminSections';
import { isOwnerEmail } from '../ownerAccount';
import { Latin, NotRead, Panel, Waiting } from '../Panel';
import { useNewest } from '../useNewest';

export function AdminStaffTab({ ownId }: { ownId: string }) {
  const pick = usePick();
  const [staff, setStaff] = useState<AdminStaffRow[]>();
  const [failure, setFailure] = useState<unknown>();
  const [busy, setBusy] = useState<string | null>(null);
  const ask = useNewest();

  async function load() {
    // Taken before the request and asked again after it: neither rows nor a failure are set by a
    // load for which isNewest() no longer holds.
    const isNewest = ask();
    try {
      const rows = await listStaff();
      if (isNewest()) setStaff(rows);
    } catch (error) {
      if (isNewest()) setFailure(error);
    }
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the tab opens
  useEffect(() => void load(), []);

  async function change(member: AdminStaffRow, level: StaffLevel) {
    setBusy(member.user_id);
    try {
      await setStaffLevel(member.user_id, level);
      showNotice({ kind: 'success', en: 'Staff level updated', ar: 'تم تحديث المستوى' });
      // Awaited so that the controls stay locked until the new rows are in. load() catches its own
      // errors, so a failed second read ends up in the failure state and not in the catch below.
      await load();
    } catch (error) {
      showActionFailure(error);
    } finally {
      setBusy(null);
    }
  }

  return (
    <Panel
      className="max-w-180 shrink-0"
      title={pick('Admin staff levels', 'مستويات طاقم الإدارة')}
      text={pick(
        'Full: everything · Sales and Support: look and help, change nothing',
        'كامل: كل شيء · المبيعات والدعم: اطلاع ومساعدة دون تغيير',
      )}
    >
      {failure ? <NotRead error={failure} /> : !staff && <Waiting />}
      {staff?.length === 0 && (
        <p className="p-4 text-muted-foreground">{pick('No staff listed', 'لا يوجد طاقم')}</p>
      )}
      {staff?.map((member) => {
        // The owner's row and one's own row offer only 'full'. For a member who is neither, all
        // levels can be pressed as long as no change is running.
        const isOwner = isOwnerEmail(member.email);
        const isOwn = member.user_id === ownId;
        const name = staffLevelLabel(member.level);
        // The owner's reason comes first when both apply. For other members this is false, and
        // nothing is added after the level's name.
        const reason = isOwner
          ? pick('Cannot demote primary admin', 'لا يمكن خفض مستوى الأدمن الأساسي')
          : isOwn && pick('Your own level is set by another full admin', 'يحدد مستواك أدمن كامل آخر');
        return (
          <div
            key={member.user_id}
            className="flex min-h-13 items-center gap-3 border-b px-4 py-1.5 last:border-b-0"
          >
            <div className="min-w-0 flex-1">
              <Latin>{member.email || member.user_id}</Latin>
              <p className="text-muted-foreground text-xs">
                {pick(name.en, name.ar)}
                {reason && ` · ${reason}`}
              </p>
            </div>
            {busy === member.user_id && <Spinner />}
            <Segmented
              size="sm"
              label={`${pick('Level', 'المستوى')}: ${member.email}`}
              value={member.level}
              onChange={(level) => level !== member.level && void change(member, level)}
              options={STAFF_LEVELS.map(({ level, short }) => ({
                value: level,
                label: pick(short.en, short.ar),
                // Whoever became the owner as support can still be raised.
                disabled: busy !== null || (level !== 'full' && (isOwner || isOwn)),
              }))}
            />
          </div>
        );
      })}
    </Panel>
  );
}

import { useEffect, useState } from 'react';
import { rawAdminRpc, type StaffLevel } from './adminApi';
import { learnOwner } from './ownerAccount';

async function fetchLevel(): Promise<StaffLevel> {
  const { data, error } = await rawAdminRpc('admin_my_staff_level', {});
  if (error) return 'support';
  if (data === null || data === '' || data === 'full') return 'full';
  return data === 'sales' ? 'sales' : 'support';
}

/** Decides only what the console shows: each function of the backend checks the rights itself. */
export function useAdminStaffLevel(): { level: StaffLevel; loading: boolean } {
  const [level, setLevel] = useState<StaffLevel>();
  useEffect(() => {
    let isOpen = true;
    const asked = fetchLevel().catch((): StaffLevel => 'support');
    // The level draws the console anew, which then has to know the owner.
    Promise.all([asked, learnOwner()]).then(([answer]) => isOpen && setLevel(answer));
    return () => {
      isOpen = false;
    };
  }, []);
  return { level: level ?? 'support', loading: level === undefined };
}

/*
 * Lets an admin search for an account and confirm it as the target of a copy or a move. The typed
 * search goes through a delayed request to the list of accounts, whose answer fills the select
 * box. The component only reports the chosen account: asking, transferring and closing are left to
 * its caller.
 */
import { Search } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Select } from '../../core/controls/Select';
import { TextInput } from '../../core/controls/TextInput';
import { usePick } from '../../core/texts/lang';
import { showActionFailure } from '../actionFailure';
import { type AdminAccountRow, listAdminAccounts } from '../adminApi';

export type Transfer = 'copy' | 'move';

/** A search is sent when the typing rests. */
const REST_MS = 300;

/** Accounts to hand a project to: not those of the list beside it, where its owner was searched for. */
function useTargets(ownerId: string) {
  const [search, setSearch] = useState('');
  const [found, setFound] = useState<AdminAccountRow[]>();
  // Starts anew at each change of the search. The rows found before stay on show until the next
  // answer, and also when a request fails.
  useEffect(() => {
    let isWanted = true;
    // An empty search, as at opening, is sent without the pause. With "a" and then "ab" typed 100
    // ms later, only "ab" is sent, 300 ms after its last letter.
    const waiting = setTimeout(
      () =>
        listAdminAccounts(search).then(
          (rows) => isWanted && setFound(rows.filter(({ user_id }) => user_id !== ownerId)),
          (error) => isWanted && showActionFailure(error),
        ),
      search ? REST_MS : 0,
    );
    // Clearing the timer stops a request not sent yet. One already under way can't be stopped
    // here, so the flag makes its answer or failure count for nothing; without it a slow older
    // answer could replace a newer one, or a toast appear after closing.
    return () => {
      isWanted = false;
      clearTimeout(waiting);
    };
  }, [search, ownerId]);
  return { search, setSearch, found };
}

interface TargetPickerProps {
  mode: Transfer;
  /**
   * Its account is left out of the list, since the project is there already.
   */
  ownerId: string;
  busy: boolean;
  disabled: boolean;
  onConfirm: (target: AdminAccountRow) => void;
  onCancel: () => void;
}

export function TargetPicker({ mode, ownerId, busy, disabled, onConfirm, onCancel }: TargetPickerProps) {
  const pick = usePick();
  // Undefined until the first answer, hence the empty list, which shows as a count of 0.
  const { search, setSearch, found = [] } = useTargets(ownerId);
  const [chosen, setChosen] = useState('');
  const box = useRef<HTMLDivElement>(null);
  // Below the last project in sight it would open unseen.
  useEffect(() => void box.current?.scrollIntoView({ block: 'nearest' }), []);
  // The choice counts only while its account is among the rows found. If a new search drops it,
  // the select falls back to its empty entry and Confirm is disabled, so an account out of sight
  // can't be confirmed. The id is kept, so the choice returns with the row.
  const target = found.find(({ user_id }) => user_id === chosen);
  const label =
    mode === 'move'
      ? pick('Move ownership to:', 'نقل الملكية إلى:')
      : pick('Copy to account:', 'نسخ إلى حساب:');
  const searchLabel = pick('Search email or name…', 'ابحث بالبريد أو الاسم…');
  return (
    <div ref={box} className="mt-2 flex flex-col gap-2 rounded-md bg-surface-2 px-3 py-2.5">
      <b className="font-semibold">{label}</b>
      <TextInput
        autoFocus
        icon={<Search />}
        aria-label={searchLabel}
        placeholder={searchLabel}
        value={search}
        onChange={(event) => setSearch(event.target.value)}
      />
      <Select
        label={label}
        opensByLetters
        value={target ? chosen : ''}
        onChange={setChosen}
        options={[
          { value: '', label: `${pick('— choose account —', '— اختر حساباً —')} (${found.length})` },
          ...found.map(({ user_id, email, display_name }) => ({
            value: user_id,
            label: (
              <bdi dir="ltr">
                {email}
                {display_name && ` (\u2068${display_name}\u2069)`}
              </bdi>
            ),
          })),
        ]}
      />
      <div className="flex gap-2">
        <Button
          size="sm"
          variant="primary"
          busy={busy}
          disabled={!target || disabled}
          onClick={() => target && onConfirm(target)}
        >
          {pick('Confirm', 'تأكيد')}
        </Button>
        <Button size="sm" variant="ghost" onClick={onCancel}>
          {pick('Cancel', 'إلغاء')}
        </Button>
      </div>
    </div>
  );
}

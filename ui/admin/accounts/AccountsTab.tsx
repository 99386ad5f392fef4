/*
 * Puts together the accounts tab: a bar for searching, exporting and creating, with the list and
 * the details side by side below it, or stacked on narrow windows. The accounts state comes from
 * the parent and is handed to both halves, which is how a click in the list reaches the details.
 * Held here are just the chosen filter and whether the form for a new account is open.
 */
import { Download, Search, UserPlus } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Hint } from '../../core/controls/Hint';
import { TextInput } from '../../core/controls/TextInput';
import { usePick } from '../../core/texts/lang';
import type { StaffLevel } from '../adminApi';
import type { Accounts } from '../useAccounts';
import { AccountDetails } from './AccountDetails';
import { AccountList } from './AccountList';
import { type AccountFilter, accountMatchesFilter, downloadAccountsCsv } from './accountFilters';
import { CreateAccountForm } from './CreateAccountForm';

interface AccountsTabProps {
  accounts: Accounts;
  level: StaffLevel;
  ownId: string;
}

export function AccountsTab({ accounts, level, ownId }: AccountsTabProps) {
  const pick = usePick();
  // Lives above the list because the CSV export has to write the same rows that the list shows.
  const [filter, setFilter] = useState<AccountFilter>('all');
  // The form also needs the full level to be drawn, and its button is hidden while it is open.
  const [isCreating, setCreating] = useState(false);
  const isFull = level === 'full';
  // Narrows rows that are already loaded, without asking the backend. Searching is separate and
  // goes through accounts.refresh.
  const visible = accounts.accounts.filter((row) => accountMatchesFilter(row, filter));
  async function showCreated(userId: string) {
    // Awaited first, so the list has been read again before the new account opens beside it.
    await accounts.refresh();
    await accounts.openAccount(userId);
  }
  // Enter starts a search unless an input method is still composing a word, where the key merely
  // confirms the word.
  return (
    <>
      {isFull && isCreating && (
        <CreateAccountForm onClose={() => setCreating(false)} onCreated={showCreated} />
      )}
      <div className="flex shrink-0 gap-2">
        <TextInput
          className="flex-1"
          type="search"
          icon={<Search />}
          aria-label={pick('Search email or name…', 'ابحث بالبريد أو الاسم…')}
          placeholder={pick('Search email or name…', 'ابحث بالبريد أو الاسم…')}
          value={accounts.search}
          onChange={(event) => accounts.setSearch(event.target.value)}
          onKeyDown={(event) =>
            event.key === 'Enter' && !event.nativeEvent.isComposing && void accounts.refresh()
          }
        />
        <Button onClick={accounts.refresh}>{pick('Search', 'بحث')}</Button>
        <Hint en="Export visible rows as CSV" ar="تصدير الصفوف الظاهرة بصيغة CSV">
          <Button icon={<Download />} onClick={() => downloadAccountsCsv(visible)}>
            CSV
          </Button>
        </Hint>
        {isFull && !isCreating && (
          <Button icon={<UserPlus />} onClick={() => setCreating(true)}>
            {pick('Create account', 'إنشاء حساب')}
          </Button>
        )}
      </div>
      <div className="grid min-h-0 flex-1 gap-3 max-[900px]:grid-rows-2 min-[901px]:grid-cols-[minmax(0,3fr)_minmax(0,2fr)]">
        <AccountList accounts={accounts} visible={visible} filter={filter} onFilter={setFilter} />
        <AccountDetails accounts={accounts} level={level} ownId={ownId} />
      </div>
    </>
  );
}

import { readStored, writeStored } from '../page/storage';
import { createStore, useStore } from '../store';

/**
 * Whether all that the account holds has once reached this computer. Until then an empty list does not mean that there is
 * nothing. "late" is what could not be fetched so far.
 */
type AccountArrival = 'complete' | 'coming' | 'late';

const arrival = createStore<AccountArrival>('complete');
const keyOf = (userId: string) => `zv_account_arrived_v1:${userId}`;

export const useAccountArrival = () => useStore(arrival, (now) => now);

export const isAccountHere = () => arrival.get() === 'complete';

/** For a user whose rows are synchronised; nobody else has to wait for any. */
export function expectAccount(userId: string | undefined) {
  arrival.update(() => (userId && readStored(keyOf(userId)) === null ? 'coming' : 'complete'));
}

export function noteAccountHere(userId: string) {
  writeStored(keyOf(userId), '1');
  arrival.update(() => 'complete');
}

export const noteAccountLate = () => arrival.update((now) => (now === 'complete' ? now : 'late'));

import { readJson, removeStored, writeStored } from '../core/page/storage';
import type { SharedTarget } from './shareApi';

/** Waits here until somebody has signed in, perhaps with an account that is yet to be made. */
const PENDING_KEY = 'zv_pending_shared_view';
const ID = /^[0-9a-f-]{36}$/i;

/** Call before anything is drawn: takes what a share link leads to out of the address. */
export function captureSharedViewParams(): void {
  const query = new URLSearchParams(window.location.search);
  const match = query.get('view');
  const id = match || query.get('viewProject') || '';
  if (!ID.test(id)) return;
  const target: SharedTarget = { kind: match ? 'match' : 'project', id };
  writeStored(PENDING_KEY, JSON.stringify(target));
  query.delete('view');
  query.delete('viewProject');
  const rest = query.size > 0 ? `?${query}` : '';
  window.history.replaceState(
    window.history.state,
    '',
    window.location.pathname + rest + window.location.hash,
  );
}

/** Once: whoever signs in next does not get it again. */
export function takePendingSharedView(): SharedTarget | null {
  const target = readJson(PENDING_KEY) as Partial<SharedTarget> | null;
  removeStored(PENDING_KEY);
  const isKnown = target?.kind === 'match' || target?.kind === 'project';
  return isKnown && typeof target.id === 'string' ? (target as SharedTarget) : null;
}

import { newLocalId } from '../uuid';

/** This page until it is loaded anew. Each tab has its own, and they share what the browser stores. */
export const PAGE_ID = newLocalId('page');

const lockOf = (pageId: string) => `zv-page-${pageId}`;

/** Missing where the page is not served securely. Node.js has no `navigator`. */
const locks = () => (typeof navigator === 'undefined' ? undefined : navigator.locks);

// The browser takes it back when the page is gone, however it ended.
void locks()?.request(lockOf(PAGE_ID), () => new Promise(() => {}));

/** Runs `inherit` if that page is gone. Of several heirs one has its turn after the other. */
export async function ifPageIsGone(pageId: string, inherit: () => void | Promise<void>): Promise<void> {
  if (pageId === PAGE_ID) return;
  const all = locks();
  if (!all) return inherit();
  // Shared: an heir who held it alone would make the page look alive to the others.
  await all.request(lockOf(pageId), { mode: 'shared', ifAvailable: true }, (lock) =>
    lock ? all.request(`${lockOf(pageId)}-heirs`, inherit) : undefined,
  );
}

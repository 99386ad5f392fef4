import { useCallback, useMemo, useState } from 'react';
import type { MatchEvent } from '../../core/data/records';

const NONE: ReadonlySet<string> = new Set();

/** Which events are selected. Another list, such as that of the next board, begins without a selection. */
export function useSelection(events: readonly MatchEvent[], list: string | null | undefined) {
  const [selection, setSelection] = useState({ list, ids: NONE });
  const { ids } = selection;
  const selectedEvents = useMemo(
    () => (ids.size === 0 ? [] : events.filter(({ id }) => ids.has(id))),
    [events, ids],
  );
  if (selection.list !== list) setSelection({ list, ids: NONE });
  // Removed here or on another device: should they come back, nobody chose them.
  else if (selectedEvents.length < ids.size) {
    setSelection({ list, ids: new Set(selectedEvents.map(({ id }) => id)) });
  }

  const select = useCallback(
    (next: Iterable<string>) => setSelection((now) => ({ ...now, ids: new Set(next) })),
    [],
  );
  const toggle = useCallback(
    (id: string) =>
      setSelection((now) => {
        const next = new Set(now.ids);
        if (!next.delete(id)) next.add(id);
        return { ...now, ids: next };
      }),
    [],
  );
  const clear = useCallback(() => select([]), [select]);
  return { ids, selectedEvents, select, toggle, clear };
}

export type Selection = ReturnType<typeof useSelection>;

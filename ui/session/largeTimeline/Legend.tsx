/*
 * Draws the footer of the timeline: a dot and a translated name for up to ten kinds of event, read
 * from the markers, and the number of clips where there are any.
 */
import { useMemo } from 'react';
import { useLang, usePick } from '../../core/texts/lang';
import { eventBaseLabel } from '../../model/eventSequence';
import { translateCleanLabel } from '../../model/uiLabels';
import type { Marker } from '../player/timeline/markers';

const MOST_IN_LEGEND = 10;

/** What the colours on the lanes mean. */
export function Legend({ markers, clipCount }: { markers: readonly Marker[]; clipCount: number }) {
  const { lang } = useLang();
  const pick = usePick();
  const kinds = useMemo(() => {
    const colors = new Map<string, string>();
    for (const { event, color } of markers) {
      // Checked before a label is added, so the list ends at ten and the later markers are not
      // read at all.
      if (colors.size >= MOST_IN_LEGEND) break;
      const label = eventBaseLabel(event);
      // The first marker of a label settles its colour, and the Map keeps the labels in the order
      // in which they first came.
      if (!colors.has(label)) colors.set(label, color);
    }
    return [...colors];
  }, [markers]);
  return (
    <footer className="flex h-6 shrink-0 items-center gap-3 px-2 text-muted-foreground">
      <ul className="flex min-w-0 flex-1 flex-wrap gap-x-3 overflow-hidden leading-6 max-h-6">
        {kinds.map(([label, color]) => (
          <li key={label} className="flex items-center gap-1.5 whitespace-nowrap">
            <span style={{ backgroundColor: color }} className="size-2 rounded-full" />
            {translateCleanLabel(label, lang)}
          </li>
        ))}
      </ul>
      {clipCount > 0 && (
        <span className="whitespace-nowrap">
          {pick(`${clipCount} ${clipCount === 1 ? 'clip' : 'clips'}`, `المقاطع: ${clipCount}`)}
        </span>
      )}
    </footer>
  );
}

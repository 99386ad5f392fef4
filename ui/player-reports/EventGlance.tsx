/*
 * Shows one tile per board button with the number of its events, and hands those events to
 * ClipFigure together with the translated name. The section's extra figure counts the buttons, not
 * the events.
 */
import { useLang, usePick } from '../core/texts/lang';
import { ClipFigure } from '../figures/ClipFigure';
import { ReportSection } from '../figures/reportBlocks';
import { translateCleanLabel } from '../model/uiLabels';
import type { GlanceButton } from './playerReportData';

/** How often the player did what the board's buttons tell. A press on one shows the clips. */
export function EventGlance({ buttons }: { buttons: readonly GlanceButton[] }) {
  const { lang } = useLang();
  const pick = usePick();
  // Stands after both hooks, because React needs the same hooks in the same order on every render,
  // also when the list goes from empty to filled.
  if (buttons.length === 0) return null;
  return (
    <ReportSection compact title={pick('Event glance', 'لمحة الأحداث')} extra={buttons.length}>
      <div className="flex flex-wrap gap-1">
        {buttons.map(({ id, label, events }) => (
          <ClipFigure
            key={id}
            events={events}
            name={translateCleanLabel(label, lang)}
            className="flex h-7 items-baseline gap-1.5 rounded-md bg-foreground/[0.045] px-2.5 text-xs leading-7"
          >
            <b className="font-semibold text-base tabular-nums leading-7">{events.length}</b>
            {translateCleanLabel(label, lang)}
          </ClipFigure>
        ))}
      </div>
    </ReportSection>
  );
}

/*
 * Shows one tile per board button with the number of its events. A press either sets the type
 * filter of the caller or opens the clips, depending on whether onChooseType is given. Number and
 * name are built once and used in both kinds of tile, so they look alike.
 */
import { useLang, usePick } from '../core/texts/lang';
import { ClipFigure } from '../figures/ClipFigure';
import { ReportSection } from '../figures/reportBlocks';
import { translateCleanLabel } from '../model/uiLabels';
import type { GlanceButton } from './playerReportData';

interface EventGlanceProps {
  buttons: readonly GlanceButton[];
  /** The type of event that the filter lets through. */
  chosenType?: string;
  /** Sets the filter. Without it a press shows the clips. */
  onChooseType?: (eventType: string) => void;
}

/**
 * Shared by both kinds of tile. The aria-pressed rules take effect only on the filter buttons,
 * which are the ones that set that attribute.
 */
const TILE =
  'flex h-7 items-baseline gap-1.5 rounded-md bg-foreground/[0.045] px-2.5 text-xs leading-7 hover:bg-foreground/10 aria-pressed:ring-2 aria-pressed:ring-primary aria-pressed:ring-inset';

/** How often the player did what the board's buttons tell. */
export function EventGlance({ buttons, chosenType, onChooseType }: EventGlanceProps) {
  const { lang } = useLang();
  const pick = usePick();
  // Has to stay below the hooks, which React expects on every render.
  if (buttons.length === 0) return null;
  return (
    <ReportSection compact title={pick('Event glance', 'لمحة الأحداث')} extra={buttons.length}>
      <div className="flex flex-wrap gap-1">
        {buttons.map(({ id, label, eventType, events }) => {
          const name = translateCleanLabel(label, lang);
          const content = (
            <>
              <b className="font-semibold text-base tabular-nums leading-7">{events.length}</b>
              <bdi>{name}</bdi>
            </>
          );
          // Without a handler chosenType has no effect. With one, a tile is marked by its event
          // type and not by its id, so two buttons of the same type appear pressed together.
          if (!onChooseType) {
            return (
              <ClipFigure key={id} events={events} name={name} className={TILE}>
                {content}
              </ClipFigure>
            );
          }
          return (
            <button
              key={id}
              type="button"
              aria-pressed={eventType === chosenType}
              onClick={() => onChooseType(eventType)}
              className={TILE}
            >
              {content}
            </button>
          );
        })}
      </div>
    </ReportSection>
  );
}

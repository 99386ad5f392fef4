import type { MatchEvent, TeamSide } from '../../core/data/records';
import { cleanLabel } from '../../model/cleanLabel';
import { EVENT_TYPE_LABELS } from '../../model/eventTypes';
import { eventGroups } from '../../model/stats/eventDurations';
import type { ReportTexts } from '../reportTexts';
import type { PanelPdf } from './panelPdfInput';

/** A button of the board as the tables name and count it. */
export interface PdfButton {
  eventType: string;
  name: string;
  count: (events: readonly MatchEvent[]) => number;
}

/** Of a board that brings no buttons. */
const USUAL_TYPES = ['pass', 'shot', 'dribble', 'tackle', 'interception', 'foul-committed'];

/** A board's buttons, and what else its events are called. */
export function pdfButtons(
  { panelButtons, events }: Pick<PanelPdf, 'panelButtons' | 'events'>,
  { nameOf }: Pick<ReportTexts, 'nameOf'>,
): PdfButton[] {
  const buttons = panelButtons?.length
    ? panelButtons
    : USUAL_TYPES.map((type) => ({
        label: cleanLabel(EVENT_TYPE_LABELS.get(type) ?? type),
        eventType: type,
      }));
  return eventGroups(events, buttons).map(({ label, eventType, events: own }) => {
    const made = new Set(own);
    return {
      eventType,
      name: nameOf(label),
      count: (counted) => counted.filter((event) => made.has(event)).length,
    };
  });
}

export const ofTeam = (events: readonly MatchEvent[], team: TeamSide) =>
  events.filter(({ teamId }) => teamId === team);

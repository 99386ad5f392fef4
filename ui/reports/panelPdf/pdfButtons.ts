import type { MatchEvent, TeamSide } from '../../core/data/records';
import { cleanLabel, cleanPanelLabel } from '../../model/cleanLabel';
import { EVENT_TYPE_LABELS } from '../../model/eventTypes';
import { teamsStatValue } from '../../model/panelScope';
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

const comparable = (label = '') => cleanPanelLabel(label.trim()).toLowerCase();

export function pdfButtons(
  { panelButtons }: Pick<PanelPdf, 'panelButtons'>,
  { nameOf }: Pick<ReportTexts, 'nameOf'>,
): PdfButton[] {
  const buttons = panelButtons?.length
    ? panelButtons
    : USUAL_TYPES.map((type) => ({
        label: cleanLabel(EVENT_TYPE_LABELS.get(type) ?? type),
        eventType: type,
      }));
  const labels = new Set(buttons.map(({ label }) => comparable(label)));
  return buttons.map(({ label, eventType }) => {
    const wanted = comparable(label);
    const isOnly = buttons.filter((other) => other.eventType === eventType).length === 1;
    /** Not with the label of another button, also when both make the same type. One that no button has was renamed. */
    function isOwn(event: MatchEvent): boolean {
      if (comparable(teamsStatValue(event)) === wanted) return true;
      const own = comparable(event.eventLabel);
      if (own && (labels.has(own) || !isOnly)) return own === wanted;
      return !!eventType && event.type === eventType;
    }
    return { eventType, name: nameOf(label, eventType), count: (events) => events.filter(isOwn).length };
  });
}

export const ofTeam = (events: readonly MatchEvent[], team: TeamSide) =>
  events.filter(({ teamId }) => teamId === team);

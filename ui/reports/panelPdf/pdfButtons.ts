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

/** An event that carries the label of another button does not count here, also when both make the same type. */
function isMadeBy(event: MatchEvent, label: string, eventType: string): boolean {
  if (comparable(teamsStatValue(event)) === label) return true;
  const own = comparable(event.eventLabel);
  return own ? own === label : !!eventType && event.type === eventType;
}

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
  return buttons.map(({ label, eventType }) => {
    const wanted = comparable(label);
    return {
      eventType,
      name: nameOf(label, eventType),
      count: (events) => events.filter((event) => isMadeBy(event, wanted, eventType)).length,
    };
  });
}

export const ofTeam = (events: readonly MatchEvent[], team: TeamSide) =>
  events.filter(({ teamId }) => teamId === team);

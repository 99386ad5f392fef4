/*
 * Turns the buttons of a board into cards, each with the events that its button matches. The
 * buttons are gone through once, in their order, and one set of types already used is shared by
 * the whole pass.
 */
import { classifyButtonGroup, type ReportButton, type ReportButtonGroup } from '../../boards/reportButtons';
import type { Language, MatchEvent } from '../../core/data/records';
import { buttonMatcher } from '../../model/panelScope';
import { translateCleanLabel } from '../../model/uiLabels';

export type MainTagButton = Pick<ReportButton, 'label' | 'eventType'> &
  Partial<Pick<ReportButton, 'groupId' | 'locationMode'>>;

export interface MainTagCard {
  eventType: string;
  label: string;
  group: ReportButtonGroup;
  matched: MatchEvent[];
}

/** One card for each type of event that has a place on the pitch; its first button names it. */
export function mainTagCards(
  buttons: readonly MainTagButton[],
  events: readonly MatchEvent[],
  lang: Language,
  showEmpty = false,
): MainTagCard[] {
  const taken = new Set<string>();
  return buttons.flatMap((button) => {
    const { label, eventType, groupId, locationMode } = button;
    const type = eventType?.toLowerCase();
    // A button skipped for its label or its location leaves the type free for a later button.
    if (!type || !label?.trim() || locationMode === 'none' || taken.has(type)) return [];
    // Types are compared in lower case, so "Shot" and "shot" share a card. The type is taken even
    // if nothing matches.
    taken.add(type);
    const matched = events.filter(buttonMatcher(button));
    if (matched.length === 0 && !showEmpty) return [];
    const group = classifyButtonGroup(eventType, groupId);
    return [{ eventType, label: translateCleanLabel(label, lang), group, matched }];
  });
}

import type { Language, MatchEvent } from '../core/data/records';
import { cleanLabel } from './cleanLabel';
import { EVENT_TYPE_LABELS } from './eventTypes';
import { translateCleanLabel } from './uiLabels';

export function eventTypeDisplayLabel(type: string, language?: Language): string {
  const label = cleanLabel(EVENT_TYPE_LABELS.get(type) ?? type);
  return language ? translateCleanLabel(label, language) : label;
}

/** What an event is called: as its button was, else by its type. */
export const eventDisplayName = (
  { eventLabel, type }: Pick<MatchEvent, 'eventLabel' | 'type'>,
  language: Language,
): string => eventTypeDisplayLabel(eventLabel?.trim() || type, language);

/** What sub-tags are counted under: the label of the event's button, or the name of its type. */
export function buttonLabelOf({ type, eventLabel }: Pick<MatchEvent, 'type' | 'eventLabel'>): string {
  const label = eventLabel?.trim();
  return label && !/^\d+$/.test(label) ? label : (EVENT_TYPE_LABELS.get(type) ?? type);
}

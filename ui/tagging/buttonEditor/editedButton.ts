import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchEvent, MatchEventRow } from '../../core/data/records';
import { eventTypeEntry } from '../../model/eventTypes';
import { createFootballFactoryPanels } from '../../model/factory/footballPanels';
import { createHandballFactoryPanels } from '../../model/factory/handballPanels';
import { eitherLists, type TagButtonConfig, type TagPanel } from '../../model/tagPanel';

let phaseTypes: ReadonlySet<string> | undefined;

const isFactoryPhase = (eventType: string) => {
  phaseTypes ??= new Set(
    [...createFootballFactoryPanels(), ...createHandballFactoryPanels()]
      .filter(({ kind }) => kind === 'phases')
      .flatMap(({ buttons }) => buttons.map((button) => button.eventType)),
  );
  return phaseTypes.has(eventType);
};

/**
 * The event type follows the caption, except where statistics know the type: a renamed "Save" still is one. `opened`
 * is the type as the editor found it, since half a caption can be the name of another type.
 */
export function eventTypeOfLabel(opened: string, label: string): string {
  const typed = label.trim().toLowerCase().replace(/\s+/g, '-');
  if (!typed || isFactoryPhase(opened)) return opened;
  return eventTypeEntry(opened) && !eventTypeEntry(typed) ? opened : typed;
}

/** In the open match or in any other: a board serves them all. */
export async function hasMadeEvents(
  { id, label, eventType }: TagButtonConfig,
  board: TagPanel,
  openEvents: readonly MatchEvent[],
): Promise<boolean> {
  // A copy has the type of its original. Without one, events may carry an earlier label.
  const sharesType = board.buttons.some((other) => other.id !== id && other.eventType === eventType);
  const isOwn = (eventLabel?: string | null) => !sharesType || eventLabel === label;
  const ofType = openEvents.filter(({ panelId, type }) => panelId === board.id && type === eventType);
  if (ofType.some(({ eventLabel }) => isOwn(eventLabel))) return true;
  const filter = { panel_id: board.id, event_type: eventType };
  const stored = await getDataAdapter().select<MatchEventRow>('match_events', filter, ['event_label']);
  return stored.some((row) => isOwn(row.event_label));
}

export type Relation = 'conflict' | 'companion';

const isLabelPair = (a: TagButtonConfig, b: TagButtonConfig) => a.mode === 'label' || b.mode === 'label';

/** What happens to one of two main tags when the other starts. */
export function relationOf(button: TagButtonConfig, other: TagButtonConfig): Relation {
  if (eitherLists(button, other, 'linkedConflicts')) return 'conflict';
  const areCompanions = eitherLists(button, other, 'linkedMainCompanions') || isLabelPair(button, other);
  return areCompanions ? 'companion' : 'conflict';
}

/** The links of a button once its relation to one of the `others` was chosen. */
export function linksWith(
  button: TagButtonConfig,
  others: readonly TagButtonConfig[],
  chosenId: string,
  relation: Relation,
): Pick<TagButtonConfig, 'linkedMainCompanions' | 'linkedConflicts'> {
  const linked = (list: 'linkedMainCompanions' | 'linkedConflicts') =>
    others.filter(({ id }) => id !== chosenId).filter((other) => eitherLists(button, other, list));
  const companions = linked('linkedMainCompanions').map(({ id }) => id);
  const conflicts = linked('linkedConflicts').map(({ id }) => id);
  const chosen = others.find(({ id }) => id === chosenId);
  if (!chosen) return { linkedMainCompanions: companions, linkedConflicts: conflicts };
  if (relation === 'companion') {
    return { linkedMainCompanions: [...companions, chosenId], linkedConflicts: conflicts };
  }
  // Other pairs stop each other without being told so.
  const isTold = isLabelPair(button, chosen);
  return {
    linkedMainCompanions: companions,
    linkedConflicts: isTold ? [...conflicts, chosenId] : conflicts,
  };
}

import type { ButtonCounters } from '../boards/buttonCounters';
import type { MatchEvent } from '../core/data/records';
import { isHandballLiveEvent } from '../model/handballLive/liveEvents';
import { isHalfStartMarker } from '../model/stats/halfMarkers';
import type { TagButtonConfig, TagPanel } from '../model/tagPanel';
import { teamStatNameOfButton } from '../model/teamStats';
import { clipSeconds, eventTypeOfButton } from './press/buttonEvent';
import { isOutcomeLabel, labelCategoryOf } from './press/labelPress';

/*
 * The number beside a button is the number of its events in the open match: whatever is undone, deleted, imported or
 * tagged on another computer counts. A label counts the events that carry it.
 */

interface Placed {
  panelId: string;
  button: TagButtonConfig;
}

const keyOf = (...parts: (string | null | undefined)[]) => parts.join('\n');

function byKey(list: readonly Placed[], keyOfOne: (placed: Placed) => string): Map<string, Placed[]> {
  const groups = new Map<string, Placed[]>();
  for (const placed of list) {
    const key = keyOfOne(placed);
    const group = groups.get(key);
    if (group) group.push(placed);
    else groups.set(key, [placed]);
  }
  return groups;
}

/** The buttons that an event counts for: the one that made it comes first, or null where none did. */
type ButtonsOf = (event: MatchEvent) => [owner: TagButtonConfig | null, ...labels: TagButtonConfig[]];

function buttonFinder(boards: readonly TagPanel[]): ButtonsOf {
  const placed = boards.flatMap(({ id, buttons }) => buttons.map((button) => ({ panelId: id, button })));
  const makers = placed.filter(({ button }) => button.type !== 'descriptor');
  const byLabel = byKey(makers, ({ panelId, button }) =>
    keyOf(panelId, teamStatNameOfButton(button) ?? button.label),
  );
  const byType = byKey(makers, ({ panelId, button }) => keyOf(panelId, eventTypeOfButton(button)));
  const labels = byKey(
    makers.filter(({ button }) => button.mode === 'label'),
    ({ button }) => keyOf(labelCategoryOf(button), button.label),
  );

  function ownerOf(event: MatchEvent): TagButtonConfig | null {
    const { panelId, eventLabel, type, teamId } = event;
    // Live handball has no buttons: its events are counted by themselves.
    if (!panelId || isHalfStartMarker(event) || isHandballLiveEvent(event)) return null;
    const ofTeam = (list: Placed[] = []) =>
      list.map(({ button }) => button).filter(({ teamOverride = teamId }) => teamOverride === teamId);
    const named = ofTeam(byLabel.get(keyOf(panelId, eventLabel)));
    if (named.length > 0) return named.find((button) => eventTypeOfButton(button) === type) ?? named[0]!;
    // The button has been renamed since.
    const alike = ofTeam(byType.get(keyOf(panelId, type)));
    return alike.length === 1 ? alike[0]! : null;
  }

  return (event) => {
    const owner = ownerOf(event);
    const marks = (event.subTags ?? []).flatMap(({ category, value }) => {
      const alike = labels.get(keyOf(category, value)) ?? [];
      const own = alike.filter(({ button }) => owner && button.labelTargets?.includes(owner.id));
      if (own.length > 0) return own;
      return alike.filter(({ panelId, button }) =>
        isOutcomeLabel(button) ? panelId === event.panelId : !button.labelTargets?.length,
      );
    });
    return [owner, ...marks.map(({ button }) => button).filter((button) => button !== owner)];
  };
}

function recordedSeconds({ notes, startClip = 0, endClip = 0 }: MatchEvent, button: TagButtonConfig): number {
  if (button.mode === 'manual' && !button.postDuration) return clipSeconds({ startClip, endClip });
  return Number(/^Duration: (\d+)s/.exec(notes ?? '')?.[1] ?? 0);
}

/** "Clear counters" sets aside what the match has by then, under a name that no button has. */
const ALL_BUTTONS = '*';

type SetAside = (eventId: string, buttonId: string) => boolean;

function setAsideBy(resets: ButtonCounters): SetAside {
  const sets = new Map(Object.entries(resets).map(([id, { setAside }]) => [id, new Set(setAside)]));
  return (eventId, buttonId) =>
    Boolean(sets.get(ALL_BUTTONS)?.has(eventId) || sets.get(buttonId)?.has(eventId));
}

interface EventCounts {
  counters: ButtonCounters;
  /** The events that the boards' buttons have made. */
  tagCount: number;
}

const NOTHING: EventCounts = { counters: {}, tagCount: 0 };

function withEvents(
  { counters, tagCount }: EventCounts,
  events: readonly MatchEvent[],
  sign: 1 | -1,
  buttonsOf: ButtonsOf,
  isSetAside: SetAside,
): EventCounts {
  const next = { ...counters };
  let tags = tagCount;
  for (const event of events) {
    const [owner, ...labels] = buttonsOf(event);
    for (const button of owner ? [owner, ...labels] : labels) {
      if (isSetAside(event.id, button.id)) continue;
      const { clickCount = 0, totalDuration = 0 } = next[button.id] ?? {};
      const seconds = button === owner ? recordedSeconds(event, button) : 0;
      next[button.id] = { clickCount: clickCount + sign, totalDuration: totalDuration + sign * seconds };
      if (button === owner) tags += sign;
    }
  }
  return { counters: next, tagCount: tags };
}

/** What stands between the equal beginnings and the equal ends of two lists. */
function changedPart<Item>(before: readonly Item[], after: readonly Item[]): [Item[], Item[]] {
  const shorter = Math.min(before.length, after.length);
  let start = 0;
  while (start < shorter && before[start] === after[start]) start += 1;
  let end = 0;
  while (end < shorter - start && before.at(-1 - end) === after.at(-1 - end)) end += 1;
  return [before.slice(start, before.length - end), after.slice(start, after.length - end)];
}

/** Counts the events of a match again after each change: only what has changed since the last time is looked at. */
export function createEventCounter() {
  let last: { boards?: readonly TagPanel[]; resets?: ButtonCounters; events: readonly MatchEvent[] } = {
    events: [],
  };
  let counts = NOTHING;
  let buttonsOf: ButtonsOf;
  let isSetAside: SetAside;

  return (events: readonly MatchEvent[], boards: readonly TagPanel[], resets: ButtonCounters) => {
    if (boards !== last.boards || resets !== last.resets) {
      buttonsOf = buttonFinder(boards);
      isSetAside = setAsideBy(resets);
      last = { boards, resets, events: [] };
      counts = NOTHING;
    }
    if (events === last.events) return counts;
    const [gone, come] = changedPart(last.events, events);
    counts = withEvents(counts, gone, -1, buttonsOf, isSetAside);
    counts = withEvents(counts, come, 1, buttonsOf, isSetAside);
    last = { ...last, events };
    return counts;
  };
}

const reset = (resets: ButtonCounters, buttonId: string, events: readonly MatchEvent[]): ButtonCounters => ({
  ...resets,
  [buttonId]: { clickCount: 0, totalDuration: 0, setAside: events.map(({ id }) => id) },
});

/** From now on the button counts what is still to come. */
export function withoutButtonCount(
  resets: ButtonCounters,
  buttonId: string,
  events: readonly MatchEvent[],
  boards: readonly TagPanel[],
): ButtonCounters {
  const buttonsOf = buttonFinder(boards);
  return reset(
    resets,
    buttonId,
    events.filter((event) => buttonsOf(event).some((button) => button?.id === buttonId)),
  );
}

export const withoutCounts = (events: readonly MatchEvent[]): ButtonCounters =>
  reset({}, ALL_BUTTONS, events);

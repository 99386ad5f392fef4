import type { MatchEvent } from '../core/data/records';
import { cleanLabel } from './cleanLabel';
import { EVENT_TYPE_LABELS } from './eventTypes';
import type { TimedVideo } from './stats/eventsByVideo';
import { matchFilm, type TimedFields, videoStart } from './stats/matchFilm';

/** Repeated events of one kind, by one team on one board, are numbered: Build Up 0, Build Up 01, Build Up 02. */
export interface EventSequenceInfo {
  baseName: string;
  /** Place in the group by time, from 0. */
  index: number;
  /** Events in the group. */
  total: number;
  label: string;
  groupKey: string;
  /** In seconds of the match. */
  groupFirstTimestamp: number;
}

export type EventSequences = ReadonlyMap<string, EventSequenceInfo>;

type LabelFields = Pick<MatchEvent, 'type' | 'eventLabel'>;
type SequencedFields = TimedFields &
  Pick<MatchEvent, 'id' | 'teamId' | 'panelId' | 'panelName' | 'panelKind'>;

/** A single digit from 1 to 9 is part of the name ("Individual 2"), never a sequence number. */
export const stripSequenceSuffix = (text: string | null | undefined): string =>
  (text ?? '')
    .trim()
    .replace(/\s+(?:0|\d{2,})$/, '')
    .trim();

export function eventBaseLabel({ type, eventLabel }: LabelFields): string {
  const label = eventLabel?.trim() || cleanLabel(EVENT_TYPE_LABELS.get(type) ?? type);
  return stripSequenceSuffix(label);
}

const sequenceGroupKey = (event: SequencedFields, baseLabel: string) =>
  [event.panelId || event.panelName || event.panelKind || '', event.teamId ?? '', baseLabel].join('::');

const compareText = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);

const byTime = (a: SequencedFields, b: SequencedFields) =>
  a.timestamp - b.timestamp || compareText(a.id, b.id);

/** The second half goes on with the numbers of the first, whichever video it has. */
export function buildEventSequences(
  events: readonly SequencedFields[],
  videos?: readonly TimedVideo[],
): EventSequences {
  const film = matchFilm(events, videos);
  const secondOf = ({ timestamp, videoId }: SequencedFields) => timestamp + videoStart(film, videoId);
  const groups = new Map<string, { baseName: string; members: SequencedFields[] }>();
  for (const event of events) {
    const baseName = eventBaseLabel(event);
    const key = sequenceGroupKey(event, baseName);
    const group = groups.get(key);
    if (group) group.members.push(event);
    else groups.set(key, { baseName, members: [event] });
  }

  const sequences = new Map<string, EventSequenceInfo>();
  for (const [groupKey, { baseName, members }] of groups) {
    members.sort((a, b) => secondOf(a) - secondOf(b) || compareText(a.id, b.id));
    const groupFirstTimestamp = secondOf(members[0]!);
    members.forEach(({ id }, index) => {
      const number = index === 0 ? '0' : String(index).padStart(2, '0');
      sequences.set(id, {
        baseName,
        index,
        total: members.length,
        label: `${baseName} ${number}`,
        groupKey,
        groupFirstTimestamp,
      });
    });
  }
  return sequences;
}

export const eventSequenceLabel = (
  event: LabelFields & Pick<MatchEvent, 'id'>,
  sequences?: EventSequences | null,
): string => sequences?.get(event.id)?.label ?? eventBaseLabel(event);

/** A new list that keeps the events of one group together, the groups by their first event. */
export function sortBySequence<E extends SequencedFields>(
  events: readonly E[],
  sequences: EventSequences,
): E[] {
  const placed = events.map((event) => {
    const known = sequences.get(event.id);
    return {
      event,
      groupStart: known?.groupFirstTimestamp ?? event.timestamp,
      groupKey: known?.groupKey ?? sequenceGroupKey(event, eventBaseLabel(event)),
      index: known?.index ?? 0,
    };
  });
  placed.sort(
    (a, b) =>
      a.groupStart - b.groupStart ||
      compareText(a.groupKey, b.groupKey) ||
      a.index - b.index ||
      byTime(a.event, b.event),
  );
  return placed.map(({ event }) => event);
}

import type { MatchEvent, MatchEventRow } from '../../core/data/records';
import { matchEventToRow } from '../../model/matchEventRows';

type UnchangedField = 'id' | 'matchTime' | 'repeatsShot';

/** What can be changed and is stored. */
export type EventField = Exclude<keyof MatchEvent, UnchangedField>;

export type EventPatch = Partial<Pick<MatchEvent, EventField>>;

/** By event id; null takes the event away. */
export type EventPatches = ReadonlyMap<string, EventPatch | null>;

const UNCHANGED: readonly string[] = ['id', 'matchTime', 'repeatsShot'] satisfies UnchangedField[];

/** Sub-tags are a new list after each choice, also after one that was taken back. */
const isSame = (one: unknown, other: unknown) =>
  one === other || (Array.isArray(one) && JSON.stringify(one) === JSON.stringify(other));

export function editedFields(before: MatchEvent, after: MatchEvent): EventField[] {
  const fields = Object.keys({ ...before, ...after }) as (keyof MatchEvent)[];
  return fields.filter(
    (field): field is EventField => !UNCHANGED.includes(field) && !isSame(before[field], after[field]),
  );
}

export const pickFields = (event: MatchEvent, fields: readonly EventField[]): Partial<MatchEvent> =>
  Object.fromEntries(fields.map((field) => [field, event[field]]));

const COLUMNS: Record<EventField, keyof MatchEventRow> = {
  type: 'event_type',
  teamId: 'team',
  playerId: 'player_id',
  timestamp: 'timestamp_seconds',
  notes: 'notes',
  x: 'start_x',
  y: 'start_y',
  endX: 'end_x',
  endY: 'end_y',
  startClip: 'start_clip_seconds',
  endClip: 'end_clip_seconds',
  videoId: 'video_id',
  panelId: 'panel_id',
  panelName: 'panel_name',
  panelKind: 'panel_kind',
  eventLabel: 'event_label',
  // The receiver is stored among the sub-tags, so each of the two rewrites both.
  subTags: 'sub_tags',
  receiverId: 'sub_tags',
};

/** Only the edited columns, so that two devices can work on different fields of one event. */
export function eventPatch(
  event: MatchEvent,
  fields: readonly EventField[],
  matchId: string,
  userId: string,
): Partial<MatchEventRow> {
  const row = matchEventToRow(event, matchId, userId);
  const columns = fields.map((field) => COLUMNS[field]).filter(Boolean);
  return Object.fromEntries(columns.map((column) => [column, row[column]]));
}

import type { MatchEvent, MatchEventRow, SubTag } from '../core/data/records';
import { isDesktop } from '../core/page/desktop';
import { asUuidOrNull } from '../core/uuid';
import { shirtOfPlayerId } from './handballLive/liveEvents';

/** The receiving player travels with the event as one more sub-tag of this category. */
export const RECEIVER_CATEGORY = '__receiver';

export function setReceiverSubTag(subTags: SubTag[] | undefined, receiverId?: string | null): SubTag[] {
  const others = (subTags ?? []).filter((tag) => String(tag.category) !== RECEIVER_CATEGORY);
  return receiverId ? [...others, { category: RECEIVER_CATEGORY, value: receiverId }] : others;
}

export function getReceiverId(subTags: SubTag[] | undefined, explicitId?: string | null): string | undefined {
  if (explicitId) return String(explicitId);
  const receiver = subTags?.find((tag) => tag.category === RECEIVER_CATEGORY);
  return textOr(receiver?.value, undefined);
}

/** Sub-tags as the backend gives them (a list) or as an older local row holds them (JSON text). */
export function parseSubTags(value: unknown): SubTag[] | undefined {
  const list = typeof value === 'string' ? parsedJson(value) : value;
  if (!Array.isArray(list)) return undefined;
  return list.filter((entry) => entry !== null && typeof entry === 'object');
}

export function matchEventToRow(event: MatchEvent, matchId: string, userId: string): MatchEventRow {
  // The backend takes only UUIDs from a web page; the local database takes any text.
  const foreignId = isDesktop() ? (id: unknown) => textOr(id, null) : asUuidOrNull;
  return {
    id: asUuidOrNull(event.id) ?? event.id,
    match_id: matchId,
    user_id: userId,
    event_type: textOr(event.type, 'other'),
    team: event.teamId === 'away' ? 'away' : 'home',
    // A player known by his shirt alone is in no squad, and has no other id.
    player_id: shirtOfPlayerId(event.playerId ?? '') ? event.playerId : foreignId(event.playerId),
    timestamp_seconds: Number.isFinite(event.timestamp) ? event.timestamp : 0,
    notes: event.notes || null,
    sub_tags: setReceiverSubTag(event.subTags, asUuidOrNull(event.receiverId)),
    start_x: event.x ?? null,
    start_y: event.y ?? null,
    end_x: event.endX ?? null,
    end_y: event.endY ?? null,
    start_clip_seconds: event.startClip ?? null,
    end_clip_seconds: event.endClip ?? null,
    panel_id: event.panelId ?? null,
    panel_name: event.panelName ?? null,
    panel_kind: event.panelKind ?? null,
    event_label: event.eventLabel ?? null,
    video_id: foreignId(event.videoId),
  };
}

/** Rows of older versions and of other devices may lack anything: a missing value never fails. */
export function matchEventFromRow(row: Partial<Record<keyof MatchEventRow, unknown>>): MatchEvent {
  const subTags = parseSubTags(row.sub_tags);
  return {
    id: String(row.id),
    type: row.event_type as string,
    timestamp: Number(row.timestamp_seconds) || 0,
    playerId: textOr(row.player_id, ''),
    teamId: textOr(row.team, 'home') as MatchEvent['teamId'],
    notes: textOr(row.notes, undefined),
    subTags,
    receiverId: getReceiverId(subTags),
    x: numberOrAbsent(row.start_x),
    y: numberOrAbsent(row.start_y),
    endX: numberOrAbsent(row.end_x),
    endY: numberOrAbsent(row.end_y),
    startClip: numberOrAbsent(row.start_clip_seconds),
    endClip: numberOrAbsent(row.end_clip_seconds),
    panelId: textOr(row.panel_id, undefined),
    panelName: textOr(row.panel_name, undefined),
    panelKind: textOr(row.panel_kind, undefined),
    eventLabel: textOr(row.event_label, undefined),
    videoId: textOr(row.video_id, null),
  };
}

function textOr<Other>(value: unknown, other: Other): string | Other {
  return value === null || value === undefined || value === '' ? other : String(value);
}

const numberOrAbsent = (value: unknown) =>
  value === null || value === undefined ? undefined : Number(value);

function parsedJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

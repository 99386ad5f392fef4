import type { MatchEvent, Player, SubTag, TeamSide } from '../../core/data/records';
import { createDefaultPanelsForSport } from '../coreBoards';
import { placeFields, playerEventNotes } from '../eventPlace';
import { EVENT_TYPE_LABELS } from '../eventTypes';
import { setReceiverSubTag } from '../matchEventRows';
import { HALF_OPTIONS } from '../stats/halfMarkers';
import { subTagGroupsOfType } from '../subTagGroups';
import { panelKindOf, type TagButtonConfig } from '../tagPanel';

// A match as one tells it, for tests. Events stand apart by ", " or a new line:
//
//   10 home pass 7→9                       in second 10 home's number 7 passes to number 9
//   14 home shot 9 Goal                    a word that tagging offers for a shot
//   14 home shot 9 Off_Target Foot=Left    "_" is a space; with its category any word can be a sub-tag
//   20 away pass 4 1st_Half @30,41→60,46   the half it counts for; from where to where, in percent, at the end
//   30-42 home phase-build-up              a clip recorded from 30 to 42: the event has the time of its last press
//   0 home match-start 1st_Half            a half begins
//   second:5 home hb-shot 3                in second 5 of the video "second"
//
// Events have the ids "e1", "e2" and so on, players "home-7" or "away-4". What can't be read throws.

const SECONDS = String.raw`\d+(?:\.\d+)?`;
const PERCENT = String.raw`(?:100|\d\d?(?:\.\d+)?)`;
const EVENT = new RegExp(
  String.raw`^(?:(?<video>[^\s:]+):)?(?:(?<from>${SECONDS})-)?(?<time>${SECONDS}) (?<side>home|away) (?<type>\S+)` +
    String.raw`(?: (?<player>\d+)(?:→(?<receiver>\d+))?)?(?<tags>(?: [^\s@]+)*)` +
    `(?: @(?<x>${PERCENT}),(?<y>${PERCENT})(?:→(?<endX>${PERCENT}),(?<endY>${PERCENT}))?)?$`,
);

const makesEvents = ({ type, mode }: TagButtonConfig) => type === 'category' && mode !== 'label';

/** What events of a type know of their board: the first factory board that has a button for them. */
const BOARD_FIELDS = new Map(
  [...createDefaultPanelsForSport('football'), ...createDefaultPanelsForSport('handball')]
    .flatMap((board) =>
      board.buttons.filter(makesEvents).map(({ eventType, label }) => {
        const fields = { panelId: board.id, panelName: board.name, panelKind: panelKindOf(board) };
        return [eventType, { ...fields, eventLabel: label }] as const;
      }),
    )
    .reverse(),
);

function boardFields(type: string) {
  if (type === 'substitution') return { eventLabel: 'Sub' };
  const fields = BOARD_FIELDS.get(type) ?? { eventLabel: EVENT_TYPE_LABELS.get(type) };
  if (!fields.eventLabel) throw new Error(`No type of event: "${type}"`);
  return fields;
}

function readSubTag(type: string, word: string): SubTag {
  const [value = '', category] = word.replaceAll('_', ' ').split('=').reverse();
  const isHalf = HALF_OPTIONS.some((half) => half === value);
  const offered = subTagGroupsOfType(type).find(({ values }) => values.includes(value))?.category;
  const found = category ?? (isHalf ? 'Half' : offered);
  if (!found || !value) throw new Error(`Tagging offers no "${word}" for "${type}": write Category=Value`);
  return { category: found, value };
}

function halfStart([tag]: SubTag[]) {
  if (tag?.category !== 'Half') throw new Error('"match-start" needs its half');
  return { notes: `Half started: ${tag.value}`, eventLabel: `Start · ${tag.value}` };
}

/** The events of a text, as the application has them once they are stored, and the players that it names. */
export function readMatch(text: string) {
  const players = { homePlayers: [] as Player[], awayPlayers: [] as Player[] };

  function idOf(teamId: TeamSide, shirt: string | undefined) {
    if (!shirt) return undefined;
    const id = `${teamId}-${shirt}`;
    const squad = players[`${teamId}Players`];
    if (!squad.some((known) => known.id === id)) {
      const name = `${teamId === 'home' ? 'Home' : 'Away'} ${shirt}`;
      squad.push({ id, name, number: Number(shirt), position: '', teamId });
    }
    return id;
  }

  function readEvent(line: string, index: number): MatchEvent {
    const found = EVENT.exec(line)?.groups;
    if (!found) throw new Error(`No event of a match: "${line}"`);
    const { video, from, type = '', tags = '', x, y, endX, endY } = found;
    const timestamp = Number(found.time);
    const startClip = from ? Number(from) : Math.max(0, timestamp - 3);
    const endClip = from ? timestamp : timestamp + 5;
    if (startClip > endClip) throw new Error(`The clip ends before it begins: "${line}"`);

    const teamId = found.side as TeamSide;
    const playerId = idOf(teamId, found.player);
    const receiverId = idOf(teamId, found.receiver);
    const start = x && y ? { x: Number(x), y: Number(y) } : undefined;
    const end = endX && endY ? { x: Number(endX), y: Number(endY) } : undefined;
    const place = start && { start, end };
    const subTags = tags
      .split(' ')
      .filter(Boolean)
      .map((word) => readSubTag(type, word));
    const length = from ? `Duration: ${Math.floor(endClip - startClip)}s` : undefined;
    return {
      id: `e${index + 1}`,
      type,
      timestamp,
      playerId: playerId ?? '',
      teamId,
      notes: playerEventNotes(players, receiverId, place) ?? length,
      subTags: setReceiverSubTag(subTags, receiverId),
      receiverId,
      ...placeFields(place),
      startClip,
      endClip,
      videoId: video ?? null,
      ...(type === 'match-start' ? halfStart(subTags) : boardFields(type)),
    };
  }

  const events = text
    .trim()
    .split(/,?\s*\n\s*|,\s+/)
    .map(readEvent);
  return { events, ...players };
}

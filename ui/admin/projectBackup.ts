import { fileLabel } from '../core/files/fileLabel';
import { isRecord, type JsonRecord } from '../core/isRecord';
import { newUuid } from '../core/uuid';
import { RECEIVER_CATEGORY } from '../model/matchEventRows';

const FORMAT = 'zorvane-admin-project';

/** What a project carries, each field named by the table of its rows. */
export const BACKUP_ROW_ARRAYS = [
  'matches',
  'players',
  'match_events',
  'event_drawings',
  'player_tracks',
  'match_videos',
  'user_playlists',
] as const;
type RowArray = (typeof BACKUP_ROW_ARRAYS)[number];

/** One project with all columns of its rows. The video files are never part of it. */
export type AdminProjectBackup = {
  format: typeof FORMAT;
  project: JsonRecord & { id: string };
} & Record<RowArray, JsonRecord[]>;

export const isProjectBackup = (value: unknown): value is AdminProjectBackup =>
  isRecord(value) &&
  value.format === FORMAT &&
  isRecord(value.project) &&
  typeof value.project.id === 'string';

const WHOLE_UUID = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/i;
const UUID_LENGTH = 36;
const UUIDS = /[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}/gi;

/** The fields that hold an id, in columns and inside them, with the rows that it names. */
const ID_FIELDS = new Map<string, RowArray | 'project'>([
  ['project_id', 'project'],
  ['match_id', 'matches'],
  ['matchId', 'matches'],
  ['player_id', 'players'],
  ['playerId', 'players'],
  ['event_id', 'match_events'],
  ['eventId', 'match_events'],
  ['video_id', 'match_videos'],
  ['videoId', 'match_videos'],
]);

/**
 * The backup with a new id for every record. All that names one follows: a UUID wherever it stands, also inside texts;
 * an id of another form, such as "9", only where a field holds nothing else, since any text may contain it.
 */
export function remapBackupIds(backup: AdminProjectBackup): AdminProjectBackup {
  const uuids = new Map<string, string>();
  const others = new Map<string, string>();
  const otherKey = (table: string, id: string) => `${table} ${id}`;

  /** Of two records with one id, references mean the first. */
  function newIdOf(table: string, id: unknown): string {
    const fresh = newUuid();
    if (typeof id !== 'string') return fresh;
    const isUuid = WHOLE_UUID.test(id);
    const known = isUuid ? uuids : others;
    const key = isUuid ? id.toLowerCase() : otherKey(table, id);
    if (!known.has(key)) known.set(key, fresh);
    return fresh;
  }

  const followText = (text: string) =>
    text.length < UUID_LENGTH ? text : text.replace(UUIDS, (uuid) => uuids.get(uuid.toLowerCase()) ?? uuid);

  function followField(value: unknown, table: string | undefined): unknown {
    const id = table && typeof value === 'string' ? others.get(otherKey(table, value)) : undefined;
    return id ?? follow(value);
  }

  function follow(value: unknown): unknown {
    if (typeof value === 'string') return followText(value);
    if (Array.isArray(value)) return value.map(follow);
    if (!isRecord(value)) return value;
    const namesReceiver = value.category === RECEIVER_CATEGORY;
    return Object.fromEntries(
      Object.entries(value).map(([name, inner]) => {
        const table = namesReceiver && name === 'value' ? 'players' : ID_FIELDS.get(name);
        return [followText(name), followField(inner, table)];
      }),
    );
  }

  // All ids are known before the first reference is followed: rows name others that come later.
  const projectId = newIdOf('project', backup.project.id);
  const rowArrays = BACKUP_ROW_ARRAYS.filter((table) => Array.isArray(backup[table]));
  const newIds = new Map(
    rowArrays.map((table) => [table, backup[table].map((row) => newIdOf(table, row?.id))]),
  );

  const { project, ...rest } = backup;
  const copy = { ...rest, project: { ...(follow(project) as JsonRecord), id: projectId } };
  for (const table of rowArrays)
    copy[table] = backup[table].map((row, at) => ({
      ...(follow(row) as JsonRecord),
      id: newIds.get(table)![at],
    }));
  return copy;
}

const LONGEST_PART = 60;

/** A name as part of a file name. */
export const backupFileNamePart = (name: string): string =>
  fileLabel(name.trim(), { keeps: 'blanks', longest: LONGEST_PART }) || 'project';

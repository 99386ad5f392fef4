/*
 * Gathers a whole project from the data store and saves it as one JSON file. The project row is
 * read first, then the user's playlists, then match after match with its players, videos, events,
 * drawings, tracks and playlists, and finally the tag boards. Nothing is written until all of this
 * is in memory, so a read that throws ends in an error notice and no file. At the end a notice
 * counts what the file holds and warns when the playlists may be incomplete.
 */
import { boardsOfBothSports } from '../../boards/ownBoards';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchEventRow, MatchRow, MatchVideoRow, PlayerRow, ProjectRow } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { errorMessage } from '../../core/texts/errors';
import { showNotice } from '../../core/texts/notice';
import { matchEventFromRow } from '../../model/matchEventRows';
import { matchSport } from '../../model/matchSport';
import { collectEventDrawings, collectPlayerTracks } from '../../session/files/matchExtras';
import { saveJsonFile } from '../../session/files/matchPack';
import { collectPlaylists } from '../../session/playlists/playlistsForFiles';
import {
  WORKSPACE_FORMAT,
  WORKSPACE_VERSION,
  type WorkspaceFile,
  type WorkspaceMatch,
  workspaceFileName,
  workspaceMatch,
} from './workspaceFile';

type Playlists = Awaited<ReturnType<typeof collectPlaylists>>;

/**
 * Everything the file keeps of one match. The playlists were collected beforehand for the whole
 * export, and here the match just takes its own share of them.
 */
async function collectMatch(match: MatchRow, userId: string, playlists: Playlists): Promise<WorkspaceMatch> {
  const adapter = getDataAdapter();
  const ofMatch = { match_id: match.id };
  // These three reads do not depend on each other, so they run side by side; if one fails, the
  // whole export fails.
  const [players, videos, eventRows] = await Promise.all([
    adapter.select<PlayerRow>('players', ofMatch),
    adapter.select<MatchVideoRow>('match_videos', ofMatch),
    adapter.select<MatchEventRow>('match_events', ofMatch),
  ]);
  const events = eventRows.map(matchEventFromRow);
  // Has to come after the events were read and converted, since the drawings are collected for
  // these very events.
  const eventDrawings = await collectEventDrawings(match.id, userId, events);
  const playerTracks = await collectPlayerTracks(match.id, userId);
  return workspaceMatch(
    {
      match,
      players,
      videos,
      events,
      eventDrawings,
      playerTracks,
      playlists: playlists.ofMatch(match.id),
    },
    matchSport(match.id, match.sport),
  );
}

async function collectProject(
  project: ProjectRow,
  userId: string,
  playlists: Playlists,
): Promise<WorkspaceFile> {
  // Limited to this user's matches within the project, not just to the project.
  const rows = await getDataAdapter().select<MatchRow>('matches', {
    project_id: project.id,
    user_id: userId,
  });
  const matches: WorkspaceMatch[] = [];
  // One match at a time, so the reads of a large project do not all run at once, and the file
  // keeps the order of the rows.
  for (const row of rows) matches.push(await collectMatch(row, userId, playlists));
  // Boards belong to the user rather than to a match, so they are read once. Without any, both
  // board fields of the file are null.
  const boards = await boardsOfBothSports(userId);
  return {
    format: WORKSPACE_FORMAT,
    version: WORKSPACE_VERSION,
    exportedAt: new Date().toISOString(),
    app: 'Brellik System',
    project: { name: project.name || 'Project', description: project.description ?? null },
    matches,
    tagPanels: boards?.football ?? null,
    tagPanelsBySport: boards,
    notes:
      'Video files are NOT included. After import, open each match and re-link videos by the same original file name and byte size.',
  };
}

/** Saves the project as one file. It tells the user how that went, and never fails. */
export async function exportProject(projectId: string, userId: string): Promise<void> {
  try {
    // The answer is a list, and an unknown id gives an empty one, so the project is then undefined
    // rather than an error.
    const [project] = await getDataAdapter().select<ProjectRow>('projects', { id: projectId });
    if (!project) {
      showNotice({ kind: 'error', en: 'Failed to load project', ar: 'فشل تحميل المشروع' });
      return;
    }
    const playlists = await collectPlaylists(userId);
    const file = await collectProject(project, userId, playlists);
    // Whoever cancels the saving knows it, so neither success nor failure is announced.
    if ((await saveJsonFile(file, workspaceFileName(project.name))) === 'cancelled') return;
    // Only for the notice: two matches with 300 and 450 events give 750.
    const events = file.matches.reduce((sum, match) => sum + match.events.length, 0);
    // Incomplete playlists do not stop the export. The file is saved all the same, but the notice
    // becomes a warning and gets this addition in both languages.
    const missing = playlists.isWhole
      ? { en: '', ar: '' }
      : {
          en: ' · playlists may be missing: your account does not answer',
          ar: ' · قد تنقص قوائم تشغيل: الحساب لا يستجيب',
        };
    showNotice({
      kind: playlists.isWhole ? 'success' : 'warning',
      en: 'Project exported',
      ar: 'تم تصدير المشروع',
      detail: {
        en: `${counted(file.matches.length, 'match', 'matches')} · ${counted(events, 'event')} · video files not included${missing.en}`,
        ar: `المباريات: ${file.matches.length} · الأحداث: ${events} · بدون ملفات الفيديو${missing.ar}`,
      },
    });
  } catch (error) {
    console.error('exportProject failed', error);
    showNotice({ kind: 'error', en: 'Export failed', ar: 'فشل التصدير', quote: errorMessage(error) });
  }
}

/*
 * Exports the open match to a project file, imports such a file over the match, and links the
 * imported videos to files on this device. Export and import both run through one wrapper that
 * sets the busy flag and turns a thrown error into a notice. An import reads the file, asks for
 * consent, replaces the stored data, reloads videos and match, and then takes over the boards.
 * Videos whose files are not found end up in a request, which shrinks with each linked file and
 * becomes null after the last one.
 */
import { useState } from 'react';
import { boardsOfBothSports } from '../boards/ownBoards';
import type { Question } from '../core/controls/useConfirm';
import { whileBusy as keepingPage } from '../core/page/busyCheck';
import { counted } from '../core/texts/counted';
import { isolated } from '../core/texts/direction';
import { errorMessage } from '../core/texts/errors';
import { usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { importMatchPack, relinkPackVideo } from '../session/files/importMatchPack';
import { collectEventDrawings, collectPlayerTracks } from '../session/files/matchExtras';
import {
  buildMatchPack,
  downloadMatchPack,
  parseMatchPackFile,
  type ReadPack,
} from '../session/files/matchPack';
import { liveTagEngine } from '../session/live/liveTagEngine';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { readKeptPlaylists } from '../session/playlists/playlistSaving';
import type { MatchVideo } from '../session/videos/matchVideos';
import { useVideoSource, useVideoStore } from '../session/videos/VideoSourceProvider';
import { takeFileBoards } from '../tagging/files/takeFileBoards';

interface LinkRequest {
  /** What the import has brought. */
  summary: string;
  /**
   * Those still without a file. The list is never empty: when nothing is left to link, the whole
   * request is null.
   */
  videos: MatchVideo[];
}

/** The open match as a file: written, taken in, and joined with its videos again. */
export function useMatchTransfer(userId: string, ask: (question: Question) => Promise<boolean>) {
  const pick = usePick();
  const match = useMatchPart('match');
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  const { getEvents, flushPersist, reloadMatch } = useMatchOperations();
  const source = useVideoSource();
  const { findFile } = useVideoStore();
  const [isBusy, setIsBusy] = useState(false);
  const [request, setRequest] = useState<LinkRequest | null>(null);
  const matchId = match.id;

  // Errors end here as a notice, so callers get a promise that resolves even when the work failed,
  // and the busy flag is always reset. The flag also stays set while a question to the user is
  // open, since asking is part of the work.
  async function whileBusy(work: () => Promise<void>, failed: { en: string; ar: string }) {
    setIsBusy(true);
    try {
      await work();
    } catch (error) {
      console.error('match transfer failed', error);
      showNotice({ kind: 'error', ...failed, quote: errorMessage(error) });
    }
    setIsBusy(false);
  }

  async function writePack() {
    // A failed save does not stop the export. The events are fetched only after this wait, so
    // changes made meanwhile are included.
    await flushPersist().catch(() => {});
    const events = getEvents();
    const boards = await boardsOfBothSports(userId);
    const [eventDrawings, playerTracks] = await Promise.all([
      collectEventDrawings(matchId, userId, events),
      collectPlayerTracks(matchId, userId),
    ]);
    const pack = buildMatchPack({
      match,
      homePlayers,
      awayPlayers,
      events,
      videos: source.videos,
      eventDrawings,
      playerTracks,
      tagPanels: boards?.[match.sport],
      tagPanelsBySport: boards,
      playlists: readKeptPlaylists({ userId, matchId }).map(({ id, name, clips }) => ({ id, name, clips })),
    });
    // Cancelling is neither success nor failure, so it ends without a notice.
    if ((await downloadMatchPack(pack)) === 'cancelled') return;
    const [count, videos] = [pack.events.length, pack.videos.length];
    showNotice({
      kind: 'success',
      en: 'Project file exported',
      ar: 'تم تصدير ملف المشروع',
      detail: {
        en: `${counted(count, 'event')} · ${counted(videos, 'video ref')} (files not included)`,
        ar: `الأحداث: ${count} · الفيديوهات: ${videos} (بدون الملفات)`,
      },
    });
  }

  /** A pack that comes back to its own computer finds its videos in their places. */
  async function withoutFile(videos: MatchVideo[]): Promise<MatchVideo[]> {
    // Promise.all keeps the order of its input, so found[index] belongs to videos[index]. With
    // three videos of which only the second is missing, only the second is returned.
    const found = await Promise.all(videos.map(({ id }) => findFile(id)));
    return videos.filter((_, index) => 'missing' in found[index]!);
  }

  // Replaces the open match with the pack. The order matters: pending saves go out first, then the
  // import writes, and only then are videos and match reloaded, since an earlier reload would
  // bring back the old data.
  async function takePack(file: ReadPack) {
    // What waits to be saved would come back over what is imported.
    await flushPersist().catch(() => {});
    const result = await keepingPage(() => importMatchPack(file, { matchId, userId }));
    await source.reloadVideos();
    await reloadMatch();
    const { tagPanels, tagPanelsBySport, match: packed } = file.pack;
    const boards = { tagPanels, tagPanelsBySport, sport: packed.sport };
    // The match is already imported at this point, so a failure with the boards is only logged and
    // the import still counts as done.
    await takeFileBoards(boards, file.contents.events, userId, ask).catch((error) =>
      console.warn('import tag panels failed', error),
    );

    const { events, players, leftOut, pendingVideos } = result;
    const lost = leftOut > 0;
    const counts = {
      en: `${counted(events, 'event')} · ${counted(players, 'player')}${lost ? ` · ${counted(leftOut, 'damaged record')} left out` : ''}`,
      ar: `الأحداث: ${events} · اللاعبون: ${players}${lost ? ` · سجلات تالفة تُركت: ${leftOut}` : ''}`,
    };
    // With no pending videos this passes undefined.
    source.preferActiveVideo(pendingVideos[0]?.id);
    const videos = await withoutFile(pendingVideos);
    if (videos.length === 0) {
      showNotice({ kind: 'success', en: 'Project imported', ar: 'تم استيراد المشروع', detail: counts });
      return;
    }
    showNotice({
      kind: 'success',
      en: 'Imported — link your videos',
      ar: 'تم الاستيراد — اربط الفيديوهات',
      detail: { en: `${videos.length} file(s) required`, ar: `الملفات المطلوبة: ${videos.length}` },
    });
    const summary = pick(
      `Imported: ${counts.en}. Link original video files.`,
      `تم الاستيراد: ${counts.ar}. اربط ملفات الفيديو الأصلية.`,
    );
    setRequest({ summary, videos });
  }

  // The file is parsed before the question, so an invalid one gets its own notice and the user is
  // never asked about it. Declining leaves the match as it was, because everything that writes
  // happens in takePack.
  async function readAndAsk(picked: File) {
    let file: ReadPack;
    try {
      file = await parseMatchPackFile(picked);
    } catch (error) {
      showNotice({
        kind: 'error',
        en: 'Invalid project file',
        ar: 'ملف مشروع غير صالح',
        quote: errorMessage(error),
      });
      return;
    }
    const isSure = await ask({
      title: pick(
        'This will replace the current match data (events, players, video slots, tracks). Continue?',
        'سيتم استبدال بيانات هذه المباراة (أحداث، لاعبون، فيديوهات، مسارات). هل تتابع؟',
      ),
      text: pick(
        'Video files are not included — you will re-link them by matching name + size.',
        'ملفات الفيديو غير مضمّنة — ستُربط لاحقاً بنفس الاسم والحجم.',
      ),
      confirmLabel: pick('Replace', 'استبدال'),
      danger: true,
    });
    if (isSure) await takePack(file);
  }

  return {
    isBusy,
    request,
    // Drops only the list of files to link; the imported match stays.
    linkLater: () => setRequest(null),
    exportMatch: () => whileBusy(writePack, { en: 'Export failed', ar: 'فشل التصدير' }),

    async importMatch(picked: File) {
      // Checked before the busy wrapper, so a refused import neither sets the flag nor reads the
      // file.
      if (liveTagEngine.isActive()) {
        showNotice({ kind: 'error', en: 'Stop the live session first', ar: 'أوقف الجلسة المباشرة أولاً' });
        return;
      }
      await whileBusy(() => readAndAsk(picked), { en: 'Import failed', ar: 'فشل الاستيراد' });
    },

    // A file that does not fit leaves the request unchanged, so another can be tried for the same
    // video.
    linkFile(video: MatchVideo, file: File) {
      if (!relinkPackVideo(source, video, file)) {
        showNotice({
          kind: 'error',
          en: 'Name or size does not match',
          ar: 'الاسم أو الحجم غير مطابق',
          detail: {
            en: `Required: ${video.fileName} (${video.fileSize} bytes)`,
            ar: `المطلوب: ${isolated(video.fileName ?? '')} (${video.fileSize} بايت)`,
          },
        });
        return;
      }
      // With two videos waiting, linking one leaves a request with the other; linking that one too
      // gives an empty list, and the request becomes null.
      const videos = request?.videos.filter(({ id }) => id !== video.id) ?? [];
      setRequest(request && videos.length > 0 ? { ...request, videos } : null);
      showNotice({ kind: 'success', en: 'Video linked', ar: 'تم ربط الفيديو', quote: video.label });
    },
  };
}

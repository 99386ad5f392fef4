/*
 * Reads a project file and stores it as a new project of the signed-in user. The file is parsed
 * and checked completely before the first write, so a refused one leaves nothing behind. Then the
 * project is created, its matches follow one by one under new ids, and the counts of what was
 * written are compared with what the file held. Tag boards are dealt with last, after the success
 * notice, because taking them over may wait for an answer from the user.
 */
import type { Question } from '../../core/controls/useConfirm';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import { whileBusy } from '../../core/page/busyCheck';
import { counted } from '../../core/texts/counted';
import { errorMessage } from '../../core/texts/errors';
import type { InBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { newUuid } from '../../core/uuid';
import { recordCount } from '../../session/files/matchContents';
import { parsedJsonFile } from '../../session/files/matchPack';
import { withNewIds } from '../../session/files/newIds';
import { type WrittenCounts, writeMatchContents, writtenCount } from '../../session/files/writeContents';
import { createMatch } from '../../session/match/createMatch';
import { takeFileBoards } from '../../tagging/files/takeFileBoards';
import { createProject } from '../projects';
import { type ReadMatch, type ReadProject, readProjectFile } from './workspaceFile';

const SHOWN_MS = 7000;

/**
 * Gives null so that a caller can show the notice and leave with the result for "nothing imported"
 * in one statement.
 */
const refuse = (reason: InBothLanguages, detail?: InBothLanguages) => {
  showNotice({ kind: 'error', ...reason, detail });
  return null;
};

/** Another kind of file, or what is left of a damaged one. */
const refuseFile = (reason: InBothLanguages) =>
  refuse(reason, {
    en: 'Choose a file that “Export Project File” has saved. If it is one, it is damaged: export it again.',
    ar: 'اختر ملفاً حفظه «تصدير ملف المشروع». إن كان كذلك فهو تالف: صدّره من جديد.',
  });

/** Stores one match of a file as a new match, with ids of its own. */
export async function importWorkspaceMatch(
  { row, contents }: ReadMatch,
  projectId: string,
  userId: string,
): Promise<WrittenCounts> {
  // A new id for each import, so the same file can be imported twice and gives two separate
  // matches.
  const matchId = newUuid();
  // The match is created before its contents, which refer to its id. The three ids stand after the
  // spread so that they win over any the row brings along.
  await createMatch({ ...row, id: matchId, project_id: projectId, user_id: userId });
  return writeMatchContents(withNewIds(contents), { matchId, userId });
}

async function storeProject(project: ReadProject, userId: string) {
  const projectId = newUuid();
  const { name, description, matches } = project;
  // The added word is Arabic for "imported" and is used in either language: "Cup" becomes "Cup
  // (مستورد)".
  await createProject(userId, projectId, { name: `${name} (مستورد)`, description });
  const written: WrittenCounts[] = [];
  // Each match is awaited before the next begins, so an error stops the import there and reaches
  // the caller's catch block.
  for (const match of matches) written.push(await importWorkspaceMatch(match, projectId, userId));
  // Waits until pending writes have been flushed. A flush that fails does not turn the import into
  // a failed one.
  await getDataAdapter()
    .flush()
    .catch(() => {});
  return { projectId, written };
}

/** A live slot without a recording has a name too, but no file. */
const videosToLink = ({ matches }: ReadProject) =>
  matches.flatMap(({ contents }) => contents.videos).filter(({ fileName, fileSize }) => fileName && fileSize)
    .length;

/**
 * Builds the detail of the success notice in both languages side by side. Videos and lost records
 * are mentioned only when there are any.
 */
function resultText(project: ReadProject, written: readonly WrittenCounts[]): InBothLanguages {
  const { matches, leftOut } = project;
  const total = (counts: readonly number[]) => counts.reduce((sum, count) => sum + count, 0);
  const events = total(written.map((counts) => counts.events));
  const videos = videosToLink(project);
  const wanted = total(matches.map(({ contents }) => recordCount(contents)));
  // Adds what the reading left out to what was read but not written. With 1 left out, 120 wanted
  // and 117 written, 1 + 120 − 117 = 4 are lost.
  const lost = leftOut + wanted - total(written.map(writtenCount));
  const parts: [en: string, ar: string][] = [
    [counted(written.length, 'match', 'matches'), `المباريات: ${written.length}`],
    [counted(events, 'event'), `الأحداث: ${events}`],
  ];
  if (videos > 0)
    parts.push([`re-link ${videos} video(s) by name + size`, `أعد ربط الفيديو بالاسم والحجم: ${videos}`]);
  if (lost > 0) parts.push([`${counted(lost, 'damaged record')} left out`, `سجلات تالفة تُركت: ${lost}`]);
  return { en: parts.map(([en]) => en).join(' · '), ar: parts.map(([, ar]) => ar).join(' · ') };
}

/**
 * Makes a new project out of a project file or the file of one match. Gives its id, or null when nothing was imported;
 * it tells the user how that went, and never fails. Asks before own tag boards are lost.
 */
export async function importProject(
  file: File,
  userId: string | null,
  ask: (question: Question) => Promise<boolean>,
): Promise<string | null> {
  // Checked before the file is even parsed, since everything stored needs an owner.
  if (!userId) return refuse({ en: 'Sign in required', ar: 'يلزم تسجيل الدخول' });
  let parsed: unknown;
  try {
    parsed = await parsedJsonFile(file);
  } catch {
    return refuseFile({ en: 'Invalid JSON file', ar: 'ملف JSON غير صالح' });
  }
  const project = readProjectFile(parsed);
  if (!project) return refuseFile({ en: 'Invalid project file', ar: 'ملف مشروع غير صالح' });
  // Only a file whose matches were all left out is refused. One that never had any goes on and
  // becomes an empty project.
  if (project.matches.length === 0 && project.leftOut > 0) {
    return refuseFile({
      en: 'None of the matches in this file can be read',
      ar: 'تعذّرت قراءة أي مباراة في هذا الملف',
    });
  }

  try {
    // Only the storing counts as busy; the question about the boards comes after it.
    const { projectId, written } = await whileBusy(() => storeProject(project, userId));
    showNotice({
      kind: 'success',
      en: 'Project imported',
      ar: 'تم استيراد المشروع',
      detail: resultText(project, written),
      durationMs: SHOWN_MS,
    });
    // It may ask, and whoever has left the screen gives no answer.
    const events = project.matches.flatMap(({ contents }) => contents.events);
    // Has a catch of its own because the project is already stored: in the outer one, a problem
    // with the boards would be reported as a failed import and the new id would be lost.
    await takeFileBoards(project.boards, events, userId, ask).catch((error) =>
      console.warn('import tag panels failed', error),
    );
    // Said separately, and only when a video in the file has both a name and a size to be found
    // by.
    if (videosToLink(project) > 0) {
      showNotice({
        kind: 'info',
        en: 'Open the project and match to re-link videos',
        ar: 'افتح المشروع ثم المباراة لربط ملفات الفيديو',
        detail: {
          en: 'Same original file name + size required',
          ar: 'نفس الاسم والحجم للملف الأصلي مطلوبان',
        },
      });
    }
    return projectId;
  } catch (error) {
    console.error('importProject failed', error);
    showNotice({ kind: 'error', en: 'Import failed', ar: 'فشل الاستيراد', quote: errorMessage(error) });
    return null;
  }
}

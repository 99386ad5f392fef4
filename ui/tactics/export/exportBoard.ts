import { saveFileToDevice } from '../../core/files/saveToDevice';
import { showNotice } from '../../core/texts/notice';
import type { BoardFrame } from '../board';
import type { BoardView } from '../frames/boardAt';
import { filmBoard } from './boardFilm';
import { type BoardScene, createBoardPainter } from './boardImage';

const CANCELLED = { kind: 'info', en: 'Export cancelled', ar: 'أُلغي التصدير' } as const;
const VIDEO_NOTICE = 'coach-board-video';

/** A board that nobody sees has no size, and no picture. */
function isVisible({ width, height }: BoardScene): boolean {
  if (width > 0 && height > 0) return true;
  showNotice({
    kind: 'error',
    en: 'The board has no room on the screen: enlarge the window',
    ar: 'لا مكان للوحة على الشاشة: كبّر النافذة',
  });
  return false;
}

/** What the board shows at this moment, without tools and hidden drawings. */
export async function exportBoardPng(view: BoardView, scene: BoardScene) {
  if (!isVisible(scene)) return;
  try {
    const ratio = Math.max(2, Math.ceil(window.devicePixelRatio || 1) + 1);
    const painter = await createBoardPainter(scene, scene.width * ratio, scene.height * ratio);
    painter.paint(await painter.prepare(view));
    painter.close();
    const picture = await new Promise<Blob | null>((resolve) => painter.canvas.toBlob(resolve, 'image/png'));
    if (!picture) throw new Error('The picture is empty');
    const name = `coach-board-${Date.now()}.png`;
    const saved = await saveFileToDevice(picture, name, { mimeType: 'image/png', extensions: ['.png'] });
    showNotice(
      saved === 'cancelled'
        ? CANCELLED
        : { kind: 'success', en: 'Coach Board image exported', ar: 'تم تصدير صورة لوحة المدرب' },
    );
  } catch (error) {
    console.error('export board failed', error);
    showNotice({ kind: 'error', en: 'Could not export board image', ar: 'تعذّر تصدير صورة اللوحة' });
  }
}

const inArabic = (label: string) =>
  label.replace('Recording…', 'جارٍ التسجيل…').replace('Frame ', 'الإطار ').replace('Done', 'تم');

const progress = (percent: number, label?: string) =>
  label
    ? { en: `${label} (${percent}%)`, ar: `${inArabic(label)} (${percent}%)` }
    : { en: `Exporting… ${percent}%`, ar: `جارٍ التصدير… ${percent}%` };

/** The frames as playback shows them. Aborting saves nothing. */
export async function exportBoardVideo(
  frames: readonly BoardFrame[],
  scene: BoardScene,
  signal: AbortSignal,
) {
  if (!isVisible(scene)) return;
  const id = VIDEO_NOTICE;
  showNotice({ id, kind: 'loading', en: 'Exporting board video…', ar: 'جارٍ تصدير فيديو اللوحة…' });
  try {
    const { film, extension } = await filmBoard(frames, scene, {
      signal,
      onProgress: (percent, label) =>
        signal.aborted || showNotice({ id, kind: 'loading', ...progress(percent, label) }),
    });
    signal.throwIfAborted();
    const mimeType = film.type.replace(/;.*/, '') || 'video/webm';
    const name = `coach-board-${Date.now()}${extension}`;
    const saved = await saveFileToDevice(film, name, { mimeType, extensions: [extension] });
    showNotice({
      id,
      ...(saved === 'cancelled'
        ? CANCELLED
        : { kind: 'success', en: 'Coach Board video exported', ar: 'تم تصدير فيديو لوحة المدرب' }),
    });
  } catch (error) {
    if (signal.aborted) return showNotice({ id, ...CANCELLED });
    console.error('export board video failed', error);
    showNotice({ id, kind: 'error', en: 'Could not export video', ar: 'تعذّر تصدير الفيديو' });
  }
}

import { getDataAdapter } from '../../core/data/getDataAdapter';
import { createSendQueue } from '../../core/data/sendQueue';
import { isDesktop } from '../../core/page/desktop';
import { codedError, errorMessage } from '../../core/texts/errors';
import { pickNow } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { DrawingElement } from '../../drawing/drawingElement';
import {
  type DrawingCopy,
  type DrawingRow,
  drawingFromRow,
  drawingToRow,
  type EventDrawing,
  keepSentCopy,
  readDrawingCopy,
  removeDrawingCopy,
  writeDrawingCopy,
} from './drawingCopies';

const UUID_FORM = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/i;

/** The drawings of the open match's events: in memory, on this device, and in the table. */
export function createEventDrawings(getActiveVideoId: () => string | null) {
  let userId: string | null = null;
  const memory = new Map<string, DrawingCopy>();
  const queue = createSendQueue();

  const mayStore = (eventId: string) => Boolean(userId) && (isDesktop() || UUID_FORM.test(eventId));

  async function send(eventId: string, copy: DrawingCopy) {
    const row = drawingToRow(copy, { eventId, userId, matchId: undefined, videoId: null, ...copy.unsent });
    await queue(eventId, () => getDataAdapter().upsert('event_drawings', row));
    if (memory.get(eventId) !== copy) return;
    const { unsent, ...sent } = copy;
    memory.set(eventId, sent);
    keepSentCopy(eventId, sent);
  }

  async function storedDrawing(eventId: string): Promise<EventDrawing | null> {
    const filter = { event_id: eventId, user_id: userId };
    const [row] = await getDataAdapter().select<DrawingRow>('event_drawings', filter);
    return row ? drawingFromRow(row) : null;
  }

  return {
    setUserId(id: string | null) {
      userId = id;
    },

    /** An import has written other drawings. */
    forgetRead: () => memory.clear(),

    async loadDrawings(eventId: string): Promise<EventDrawing | null> {
      const known = memory.get(eventId);
      if (known) return known;
      const copy = readDrawingCopy(eventId);
      if (copy) memory.set(eventId, copy);
      if (!mayStore(eventId)) return copy;
      if (copy?.unsent) {
        send(eventId, copy).catch((error) => console.warn('save drawings failed', error));
        return copy;
      }
      const stored = await storedDrawing(eventId).catch((error) => {
        // In the shell nobody knows then what the event has, and the next stroke would replace it.
        if (isDesktop() && !copy) throw error;
        console.warn('load drawings failed', error);
        return undefined;
      });
      // The copy stays: should the whole match be gone, it is stored again with all its drawings.
      if (stored === null && copy?.wasSent && memory.get(eventId) === copy) memory.delete(eventId);
      // Drawn on in the meantime: what was read is older.
      const current = memory.get(eventId) ?? null;
      if (!stored || current !== copy) return current;
      memory.set(eventId, stored);
      keepSentCopy(eventId, stored);
      return stored;
    },

    async saveDrawings(
      eventId: string,
      matchId: string,
      elements: DrawingElement[],
      canvasWidth: number,
      canvasHeight: number,
      videoId: string | null = getActiveVideoId(),
    ): Promise<void> {
      const copy: DrawingCopy = {
        elements,
        canvasWidth,
        canvasHeight,
        unsent: { matchId, videoId },
      };
      memory.set(eventId, copy);
      const keep = () => writeDrawingCopy(eventId, copy);
      if (!mayStore(eventId)) {
        if (!keep())
          throw codedError(
            'storage_full',
            pickNow('Drawing not saved: storage is full', 'تعذر حفظ الرسم: مساحة التخزين ممتلئة'),
          );
        return;
      }
      // The shell's table is as near as browser storage, where after a sudden end an older copy could be found again.
      const isKept = !isDesktop() && keep();
      try {
        await send(eventId, copy);
      } catch (error) {
        console.warn('save drawings failed', error);
        const isNewest = memory.get(eventId) === copy;
        showNotice({
          kind: 'warning',
          en: 'Drawing not saved to the cloud — kept on this computer',
          ar: 'تعذر حفظ الرسم في السحابة — محفوظ على هذا الجهاز',
          id: 'drawing-cloud-save-failed',
          quote: errorMessage(error),
        });
        if (!isKept && isNewest && !keep()) throw error;
      }
    },

    async deleteDrawings(eventId: string): Promise<boolean> {
      memory.delete(eventId);
      removeDrawingCopy(eventId);
      if (!userId) return true;
      const filter = { event_id: eventId, user_id: userId };
      try {
        await queue(eventId, () => getDataAdapter().remove('event_drawings', filter));
        return true;
      } catch (error) {
        console.warn('delete drawings failed', error);
        // The stored drawing will be there again at the next opening.
        showNotice({
          kind: 'error',
          en: 'Failed to delete drawings',
          ar: 'تعذّر حذف الرسوم',
          quote: errorMessage(error),
        });
        return false;
      }
    },
  };
}

/*
 * Takes a chosen file to the player's record and tells the user what came of it. The file is
 * checked by its type, scaled down to a JPEG, then stored; the first step that fails ends the path
 * with a notice of its own. Storing has several outcomes, and the notice follows the one that was
 * returned.
 */
import { scaledPicture } from '../../core/files/scaledPicture';
import type { InBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { changePlayerRecord, type RecordKept } from '../../session/playerRecord';

export const PLAYER_PHOTO_MAX_SIDE = 512;
export const PLAYER_PHOTO_JPEG_QUALITY = 0.85;

/** Small enough to be kept on the device. */
export const resizePlayerPhoto = (file: File): Promise<string> =>
  scaledPicture(file, {
    longestSide: PLAYER_PHOTO_MAX_SIDE,
    type: 'image/jpeg',
    quality: PLAYER_PHOTO_JPEG_QUALITY,
  });

/**
 * Typed over each outcome except 'kept': a new one does not compile until it has its words here.
 */
const NOT_KEPT: Record<Exclude<RecordKept, 'kept'>, InBothLanguages> = {
  'too many photos': {
    en: 'The photo shows until you close the application. It is not kept: there are too many player photos on this device. Remove some of them first.',
    ar: 'تظهر الصورة حتى إغلاق التطبيق فقط. لم تُحفظ لأن صور اللاعبين على هذا الجهاز كثيرة: احذف بعضها أولاً.',
  },
  refused: {
    en: 'The photo shows until you close the application. It is not kept: the storage of this device is full or blocked.',
    ar: 'تظهر الصورة حتى إغلاق التطبيق فقط. لم تُحفظ لأن مساحة التخزين على هذا الجهاز ممتلئة أو محظورة.',
  },
};

/** The photo becomes that of the player for whom it was chosen, whoever is shown by then. */
export async function choosePhoto(playerId: string, file: File): Promise<void> {
  // Looks only at the type that the file declares. A damaged picture passes here and fails while
  // it is scaled.
  if (!file.type.startsWith('image/')) {
    return void showNotice({ kind: 'error', en: 'Choose an image file', ar: 'اختر ملف صورة' });
  }
  let photoUrl: string;
  try {
    // Nothing has been written before this succeeds, so an unreadable file leaves the earlier
    // photo in place.
    photoUrl = await resizePlayerPhoto(file);
  } catch (problem) {
    console.warn('unreadable photo', problem);
    return void showNotice({ kind: 'error', en: 'Could not read photo', ar: 'تعذّر قراءة الصورة' });
  }
  const kept = changePlayerRecord(playerId, { photoUrl });
  // Once 'kept' is ruled out, the value can serve as a key of NOT_KEPT.
  if (kept === 'kept') {
    showNotice({ kind: 'success', en: 'Player photo saved', ar: 'تم حفظ صورة اللاعب' });
  } else showNotice({ kind: 'warning', ...NOT_KEPT[kept] });
}

export function removePhoto(playerId: string): void {
  changePlayerRecord(playerId, { photoUrl: '' });
  showNotice({ kind: 'success', en: 'Photo removed', ar: 'تم حذف الصورة' });
}

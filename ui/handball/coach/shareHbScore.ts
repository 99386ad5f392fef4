import { showNotice } from '../../core/texts/notice';

/** Through the system's share sheet; where there is none, or it was closed, the text is copied. */
export async function shareHbScore(text: string) {
  try {
    if (!navigator.share) throw new Error('no share sheet');
    await navigator.share({ title: 'Brellik Live', text });
  } catch {
    try {
      await navigator.clipboard.writeText(text);
      showNotice({ kind: 'success', en: 'Score copied', ar: 'تم نسخ النتيجة' });
    } catch {
      showNotice({ kind: 'info', en: text, ar: text });
    }
  }
}

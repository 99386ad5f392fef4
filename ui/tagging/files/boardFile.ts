import { saveFileToDevice } from '../../core/files/saveToDevice';
import type { InBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { TagPanel } from '../../model/tagPanel';

export async function saveBoardFile(boards: readonly TagPanel[], sport: string) {
  const content = boards.map((board) => ({ ...board, sport: board.sport ?? sport }));
  const file = new Blob([JSON.stringify(content, null, 2)], { type: 'application/json' });
  const result = await saveFileToDevice(file, `tag-template-${sport}-${Date.now()}.json`);
  if (result !== 'cancelled') {
    showNotice({ kind: 'success', en: 'Template exported', ar: 'تم تصدير اللوحات' });
  }
}

const refuse = (reason: InBothLanguages, error: unknown) => {
  console.warn('tag panel import failed', error);
  showNotice({ kind: 'error', ...reason });
};

/** The parsed file; undefined when it is none, which the user has then been told. */
export async function readBoardFile(file: File): Promise<unknown> {
  let text: string;
  try {
    text = await file.text();
  } catch (error) {
    return refuse({ en: 'Could not read file', ar: 'تعذر قراءة الملف' }, error);
  }
  try {
    return JSON.parse(text.replace(/^\uFEFF/, ''));
  } catch (error) {
    return refuse({ en: 'Invalid JSON file', ar: 'ملف JSON غير صالح' }, error);
  }
}

import { loadHtmlToPdfModule } from '../core/files/loadHtmlToPdf';
import type { SaveResult } from '../core/files/saveToDevice';
import { showNotice } from '../core/texts/notice';

export type ExportResult = SaveResult | 'printed' | 'failed';

/** Hears how an export ended, long after it was started. */
export type OnExportEnd = (result: ExportResult) => void;

interface ExportJob {
  fileName: string;
  build: () => Promise<string>;
  /** Only false gives upright pages where the shell can't print. */
  landscape?: boolean;
  onEnd?: OnExportEnd;
}

export function tellNotExported(error: unknown): 'failed' {
  console.error('report not exported', error);
  showNotice({
    kind: 'error',
    en: 'The report could not be exported',
    ar: 'تعذّر تصدير التقرير',
    quote: (error as Error).message,
  });
  return 'failed';
}

async function runExport({ fileName, build, landscape }: ExportJob): Promise<ExportResult> {
  try {
    const html = await build();
    const { saveHtmlAsPdf } = await loadHtmlToPdfModule();
    return await saveHtmlAsPdf(html, fileName, { landscape });
  } catch (error) {
    return tellNotExported(error);
  }
}

let last: Promise<unknown> = Promise.resolve();

/** One export builds, prints and saves, then the next: each of them may ask where its file goes. */
export function startExport(job: ExportJob): true {
  last = last.then(async () => {
    const result = await runExport(job);
    try {
      job.onEnd?.(result);
    } catch (error) {
      console.error('after an export', error);
    }
  });
  return true;
}

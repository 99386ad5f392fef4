/*
 * Turns HTML into a PDF through the desktop shell's bridge. A missing bridge, an answer without
 * data and a thrown error all end in null, so a caller has one case to check.
 */
import { desktopBridge } from '../page/desktop';

/**
 * The lazy match stops at the nearest closing tag, so markup between two scripts survives.
 */
export const stripScripts = (html: string) => html.replace(/<script\b[\s\S]*?<\/script\s*>/gi, '');

/** Null where the shell can't print it. */
export async function printThroughShell(html: string, landscape: boolean): Promise<Blob | null> {
  const pdf = desktopBridge()?.pdf;
  if (!pdf?.fromHtml) return null;
  try {
    const answer = await pdf.fromHtml(html, { landscape });
    if (answer.ok && answer.data) return new Blob([answer.data], { type: 'application/pdf' });
    console.warn('desktop PDF export returned no data', answer.ok ? '' : answer.error);
  } catch (error) {
    console.warn('desktop PDF export failed, using in-page renderer', error);
  }
  return null;
}

import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { Handlers } from '../bridge/channels';

export type Print = (address: string, landscape: boolean) => Promise<Uint8Array<ArrayBuffer>>;

export const pdfHandlers = (print: Print): Pick<Handlers, 'pdf:fromHtml'> => ({
  async 'pdf:fromHtml'(payload) {
    if (!payload?.html?.length) return { ok: false, error: 'empty html' };
    let folder: string | undefined;
    try {
      // Reports name players: the system's temporary folder is shared, this one is not.
      folder = await mkdtemp(join(tmpdir(), 'zv-report-'));
      const file = join(folder, 'report.html');
      await writeFile(file, payload.html, { mode: 0o600 });
      return { ok: true, data: await print(pathToFileURL(file).href, payload.landscape !== false) };
    } catch (error) {
      console.error('pdf:fromHtml failed', error);
      return { ok: false, error: (error as Error).message };
    } finally {
      if (folder) await rm(folder, { recursive: true, force: true }).catch(() => {});
    }
  },
});

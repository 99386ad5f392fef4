import { readJson, writeStored } from '../../core/page/storage';

/** "auto": clips get the drawings that they have. "only": clips without drawings are left out. */
export type DrawingsChoice = 'auto' | 'only' | 'none';

export interface BulkExportOptions {
  drawings: DrawingsChoice;
  audio: boolean;
}

const STORAGE_KEY = 'zv_bulk_export_opts_v1';

export function readBulkExportOptions(): BulkExportOptions {
  const { drawings, audio } = Object(readJson(STORAGE_KEY)) as { [Key in keyof BulkExportOptions]?: unknown };
  return { drawings: drawings === 'only' || drawings === 'none' ? drawings : 'auto', audio: audio !== false };
}

export const storeBulkExportOptions = (options: BulkExportOptions) =>
  writeStored(STORAGE_KEY, JSON.stringify(options));

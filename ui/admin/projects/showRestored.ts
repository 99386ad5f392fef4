import { errorMessage } from '../../core/texts/errors';
import { showNotice } from '../../core/texts/notice';
import { showActionFailure } from '../actionFailure';
import type { Restored } from './backupFiles';

/** Says what is in the account now, also when the rest of the file is not. */
export function showRestored({ projects, matches, failed }: Restored) {
  const done = {
    en: `Restored ${projects} project(s) (${matches} matches)`,
    ar: `المشاريع المستعادة: ${projects} (المباريات: ${matches})`,
  };
  if (!failed) showNotice({ kind: 'success', ...done });
  else if (projects === 0) showActionFailure(failed.error);
  else
    showNotice({
      kind: 'error',
      en: `${done.en}, then “${failed.name}” failed`,
      ar: `${done.ar}، ثم فشل «${failed.name}»`,
      quote: errorMessage(failed.error),
      durationMs: 15_000,
    });
}

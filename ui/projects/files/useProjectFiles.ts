import { useState } from 'react';
import type { Question } from '../../core/controls/useConfirm';
import { showNotice } from '../../core/texts/notice';
import { exportProject } from './exportProject';
import { importProject } from './importProject';

/** Projects that come and go as files, one at a time. */
export function useProjectFiles(
  userId: string,
  ask: (question: Question) => Promise<boolean>,
  reloadProjects: () => Promise<unknown>,
) {
  const [isBusy, setIsBusy] = useState(false);
  return {
    isBusy,

    async exportOne(projectId: string) {
      setIsBusy(true);
      await exportProject(projectId, userId);
      setIsBusy(false);
    },

    async importFile(file: File) {
      setIsBusy(true);
      const projectId = await importProject(file, userId, ask);
      // One that failed half-way has left a project too.
      await reloadProjects();
      if (projectId) {
        showNotice({
          kind: 'info',
          en: 'Open the project and match to re-link videos',
          ar: 'افتح المشروع ثم المباراة لربط ملفات الفيديو',
          detail: {
            en: 'Same original file name + size required',
            ar: 'نفس الاسم والحجم للملف الأصلي مطلوبان',
          },
        });
      }
      setIsBusy(false);
    },
  };
}

export type ProjectFiles = ReturnType<typeof useProjectFiles>;

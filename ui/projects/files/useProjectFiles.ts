import { useState } from 'react';
import type { Question } from '../../core/controls/useConfirm';
import { exportProject } from './exportProject';
import { importProject } from './importProject';

/** Projects that come and go as files. The buttons of the cards can start several at once. */
export function useProjectFiles(
  userId: string,
  ask: (question: Question) => Promise<boolean>,
  reloadProjects: () => Promise<unknown>,
) {
  const [running, setRunning] = useState(0);

  async function busily(work: () => Promise<void>) {
    setRunning((now) => now + 1);
    try {
      await work();
    } finally {
      setRunning((now) => now - 1);
    }
  }

  return {
    isBusy: running > 0,

    exportOne: (projectId: string) => busily(() => exportProject(projectId, userId)),

    importFile: (file: File) =>
      busily(async () => {
        await importProject(file, userId, ask);
        // One that failed half-way has left a project too.
        await reloadProjects();
      }),
  };
}

export type ProjectFiles = ReturnType<typeof useProjectFiles>;

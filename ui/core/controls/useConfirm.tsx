import type { ReactNode } from 'react';
import { ConfirmDialog } from './ConfirmDialog';
import { useQuestion } from './useQuestion';

export interface Question {
  title: ReactNode;
  text?: ReactNode;
  confirmLabel?: string;
  /** For what cannot be taken back. */
  danger?: boolean;
}

/**
 * Asks in the middle of an action: `if (await ask({ title: 'Delete?' })) ...`. The screen draws the second
 * value somewhere.
 */
export function useConfirm(): [ask: (question: Question) => Promise<boolean>, dialog: ReactNode] {
  const [ask, question] = useQuestion<Question, boolean>();
  const dialog = question && (
    <ConfirmDialog
      {...question}
      open
      onClose={() => question.answer(false)}
      onConfirm={() => question.answer(true)}
    />
  );
  return [ask, dialog];
}

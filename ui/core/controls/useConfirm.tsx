import { type ReactNode, useCallback, useState } from 'react';
import { ConfirmDialog } from './ConfirmDialog';

export interface Question {
  title: ReactNode;
  text?: ReactNode;
  confirmLabel?: string;
  /** For what cannot be taken back. */
  danger?: boolean;
}

interface OpenQuestion extends Question {
  answer: (yes: boolean) => void;
}

/**
 * Asks in the middle of an action: `if (await ask({ title: 'Delete?' })) ...`. The screen draws the second
 * value somewhere.
 */
export function useConfirm(): [ask: (question: Question) => Promise<boolean>, dialog: ReactNode] {
  const [question, setQuestion] = useState<OpenQuestion | null>(null);
  const ask = useCallback(
    (asked: Question) =>
      new Promise<boolean>((resolve) => {
        const answer = (yes: boolean) => {
          setQuestion(null);
          resolve(yes);
        };
        setQuestion({ ...asked, answer });
      }),
    [],
  );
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

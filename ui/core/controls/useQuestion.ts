import { useCallback, useState } from 'react';

/**
 * For a question in the middle of an action: `await ask(...)` gives what the dialog answers. The second value is what was
 * asked, while it is open.
 */
export function useQuestion<Question extends object, Answer>() {
  const [question, setQuestion] = useState<(Question & { answer: (answer: Answer) => void }) | null>(null);
  const ask = useCallback(
    (asked: Question) =>
      new Promise<Answer>((resolve) => {
        const answer = (given: Answer) => {
          setQuestion(null);
          resolve(given);
        };
        setQuestion({ ...asked, answer });
      }),
    [],
  );
  return [ask, question] as const;
}

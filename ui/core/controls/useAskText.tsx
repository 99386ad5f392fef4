import { type ReactNode, useCallback, useState } from 'react';
import { useLang } from '../texts/lang';
import { Button } from './Button';
import { Dialog } from './Dialog';
import { TextArea } from './TextArea';
import { TextInput } from './TextInput';

interface TextQuestion {
  title: string;
  /** What stands in the field at first. */
  text?: string;
  /** The text may have several lines: Enter begins a new one. */
  hasLines?: boolean;
}

interface OpenQuestion extends TextQuestion {
  answer: (text: string | null) => void;
}

function TextDialog({ title, text: first = '', hasLines = false, answer }: OpenQuestion) {
  const { t } = useLang();
  const [text, setText] = useState(first);
  return (
    <Dialog
      open
      onClose={() => answer(null)}
      title={title}
      size="sm"
      footer={
        <>
          <Button variant="ghost" onClick={() => answer(null)}>
            {t('cancel')}
          </Button>
          <Button variant="primary" onClick={() => answer(text)}>
            {t('confirm')}
          </Button>
        </>
      }
    >
      {hasLines ? (
        <TextArea
          dir="auto"
          aria-label={title}
          value={text}
          onChange={(event) => setText(event.target.value)}
        />
      ) : (
        <TextInput
          dir="auto"
          aria-label={title}
          value={text}
          onChange={(event) => setText(event.target.value)}
          onFocus={(event) => event.target.select()}
          onKeyDown={(event) => event.key === 'Enter' && !event.nativeEvent.isComposing && answer(text)}
        />
      )}
    </Dialog>
  );
}

/**
 * Asks for a name or a note in the middle of an action, without stopping the video: null when the user thinks better of
 * it. The screen draws the second value somewhere.
 */
export function useAskText(): [ask: (question: TextQuestion) => Promise<string | null>, dialog: ReactNode] {
  const [question, setQuestion] = useState<OpenQuestion | null>(null);
  const ask = useCallback(
    (asked: TextQuestion) =>
      new Promise<string | null>((resolve) => {
        const answer = (text: string | null) => {
          setQuestion(null);
          resolve(text);
        };
        setQuestion({ ...asked, answer });
      }),
    [],
  );
  return [ask, question && <TextDialog {...question} />];
}

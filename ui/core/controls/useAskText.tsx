import { type ReactNode, useState } from 'react';
import { useLang } from '../texts/lang';
import { Button } from './Button';
import { Dialog } from './Dialog';
import { Field } from './Field';
import { TextArea } from './TextArea';
import { TextInput } from './TextInput';
import { useQuestion } from './useQuestion';

interface TextQuestion {
  title: string;
  /** What stands in the field at first. */
  text?: string;
  /** The text may have several lines: Enter begins a new one. */
  hasLines?: boolean;
  /** Stands above the field: what the answer is for, or does. */
  about?: ReactNode;
  /** Says what to type where the title does not. */
  label?: ReactNode;
  confirmLabel?: string;
  /** For what cannot be taken back. */
  danger?: boolean;
  /** An empty field is no answer. */
  isRequired?: boolean;
}

interface OpenQuestion extends TextQuestion {
  answer: (text: string | null) => void;
}

function TextDialog({ title, text: first = '', about, label, answer, ...question }: OpenQuestion) {
  const { t } = useLang();
  const [text, setText] = useState(first);
  const isMissing = question.isRequired && text.trim() === '';
  const field = {
    dir: 'auto',
    'aria-label': label ? undefined : title,
    value: text,
    onChange: (event: { target: { value: string } }) => setText(event.target.value),
  };
  const input = question.hasLines ? (
    <TextArea {...field} />
  ) : (
    <TextInput
      {...field}
      onFocus={(event) => event.target.select()}
      onKeyDown={(event) =>
        event.key === 'Enter' && !event.nativeEvent.isComposing && !isMissing && answer(text)
      }
    />
  );
  return (
    <Dialog
      open
      onClose={() => answer(null)}
      title={title}
      size="sm"
      className="flex flex-col gap-3"
      footer={
        <>
          <Button variant="ghost" onClick={() => answer(null)}>
            {t('cancel')}
          </Button>
          <Button
            variant={question.danger ? 'danger' : 'primary'}
            disabled={isMissing}
            onClick={() => answer(text)}
          >
            {question.confirmLabel ?? t('confirm')}
          </Button>
        </>
      }
    >
      {about}
      {label ? <Field label={label}>{input}</Field> : input}
    </Dialog>
  );
}

/**
 * Asks for a name or a note in the middle of an action, without stopping the video: null when the user thinks better of
 * it. The screen draws the second value somewhere.
 */
export function useAskText(): [ask: (question: TextQuestion) => Promise<string | null>, dialog: ReactNode] {
  const [ask, question] = useQuestion<TextQuestion, string | null>();
  return [ask, question && <TextDialog {...question} />];
}

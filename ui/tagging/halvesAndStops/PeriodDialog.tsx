import { type ReactNode, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Dialog } from '../../core/controls/Dialog';
import { Field } from '../../core/controls/Field';
import { Select } from '../../core/controls/Select';
import { TextInput } from '../../core/controls/TextInput';
import { useLang } from '../../core/texts/lang';
import { translateLabel } from '../../model/uiLabels';

interface PeriodDialogProps {
  open: boolean;
  onClose: () => void;
  title: string;
  canSave: boolean;
  /** False when the event was refused: the dialog then stays open with its fields. */
  onSave: () => boolean;
  children: ReactNode;
}

/** The frame of the two match dialogs: fields in two columns, Cancel and Save. */
export function PeriodDialog({ open, onClose, title, canSave, onSave, children }: PeriodDialogProps) {
  const { t } = useLang();
  return (
    <Dialog
      open={open}
      onClose={onClose}
      title={title}
      footer={
        <>
          <Button variant="ghost" onClick={onClose}>
            {t('cancel')}
          </Button>
          <Button variant="primary" type="submit" form="period-event" disabled={!canSave}>
            {t('save')}
          </Button>
        </>
      }
    >
      <form
        id="period-event"
        className="grid grid-cols-2 gap-3"
        onSubmit={(event) => {
          event.preventDefault();
          if (canSave && onSave()) onClose();
        }}
      >
        {children}
      </form>
    </Dialog>
  );
}

/** What a number field holds; 0 where that is no number. */
export const typedNumber = (text: string): number => Number(text) || 0;

interface NumberFieldProps {
  label: string;
  value: string;
  onChange: (value: string) => void;
  error?: string;
}

export const NumberField = ({ label, value, onChange, error }: NumberFieldProps) => (
  <Field label={label} error={error}>
    <TextInput type="number" min={0} value={value} onChange={(event) => onChange(event.target.value)} />
  </Field>
);

interface ChoiceFieldProps<Value extends string> {
  label: string;
  value: Value;
  onChange: (value: Value) => void;
  /** Stored events keep the English names. */
  options: readonly Value[];
}

export function ChoiceField<Value extends string>({
  label,
  value,
  onChange,
  options,
}: ChoiceFieldProps<Value>) {
  const { lang } = useLang();
  const choices = options.map((option) => ({ value: option, label: translateLabel(option, lang) }));
  return (
    <Field label={label}>
      <Select value={value} onChange={onChange} options={choices} />
    </Field>
  );
}

/** Calls `onOpen` while drawing, when the dialog has just been opened: its fields never show old values. */
export function useOnOpen(open: boolean, onOpen: () => void) {
  const [wasOpen, setWasOpen] = useState(false);
  if (open === wasOpen) return;
  setWasOpen(open);
  if (open) onOpen();
}

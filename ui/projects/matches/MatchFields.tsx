/*
 * Draws the inputs of a match form: a row of sport buttons, a labelled text or date input, and a
 * team name input with room for a logo and a menu. None of them stores what is entered. The value
 * comes in as a prop and a change goes out through `onChange`, so the parent must hand the new
 * value back for it to show. Text goes out just as it was typed; trimming and checking are left to
 * the parent.
 */
import { type ReactNode, useId } from 'react';
import { Button } from '../../core/controls/Button';
import { Field } from '../../core/controls/Field';
import type { Sport } from '../../core/data/records';
import { dateText } from '../../core/texts/dateText';
import { useLang, usePick } from '../../core/texts/lang';
import { sportLabel } from '../../model/sport';
import { NameInput } from '../NameInput';

interface SportFieldProps {
  sport: Sport;
  choices: Sport[];
  hint: string;
  onChange: (sport: Sport) => void;
}

/**
 * The chosen button is marked by `aria-pressed` alone, which also switches on its colours, so what
 * is seen and what is read out can't drift apart. Pressing the button that is already chosen still
 * calls `onChange`.
 */
export function SportField({ sport, choices, hint, onChange }: SportFieldProps) {
  const { lang } = useLang();
  const pick = usePick();
  return (
    <fieldset>
      <legend className="mb-1.5 font-medium text-muted-foreground text-xs">{pick('Sport', 'الرياضة')}</legend>
      <div className="flex gap-2">
        {choices.map((choice) => (
          <Button
            key={choice}
            variant="outline"
            aria-pressed={choice === sport}
            onClick={() => onChange(choice)}
            className="aria-pressed:border-primary aria-pressed:bg-primary/14"
          >
            {sportLabel(choice, lang)}
          </Button>
        ))}
      </div>
      <p className="mt-1.5 text-muted-foreground text-xs">{hint}</p>
    </fieldset>
  );
}

interface TextFieldProps {
  label: string;
  value: string;
  placeholder?: string;
  type?: 'text' | 'date';
  onChange: (value: string) => void;
}

/**
 * The written-out date joins the label only for a date input that has a value. With an empty value
 * the condition yields an empty string, which draws nothing, so `dateText` is not called without a
 * date.
 */
export function TextField({ label, value, placeholder, type = 'text', onChange }: TextFieldProps) {
  const { lang } = useLang();
  // The field has the order of the system: "03/04" could be either month.
  const date = type === 'date' && value && <bdi className="text-foreground"> · {dateText(value, lang)}</bdi>;
  return (
    <Field
      label={
        <>
          {label}
          {date}
        </>
      }
    >
      <NameInput
        type={type}
        value={value}
        placeholder={placeholder}
        onChange={(event) => onChange(event.target.value)}
      />
    </Field>
  );
}

interface TeamNameFieldProps {
  label: string;
  name: string;
  placeholder?: string;
  /** Stands before the name. */
  logo?: ReactNode;
  /** The menu of saved teams. */
  picker: ReactNode;
  autoFocus?: boolean;
  onChange: (name: string) => void;
}

/**
 * `input` gathers the props not taken out by name, here `placeholder` and `autoFocus`, and is
 * spread first so that `id`, `value` and `onChange` can't be overridden by it. The label is tied
 * to the input by `id` and doesn't wrap it, because the picker shares the label's line and must
 * not become part of the label.
 */
export function TeamNameField({ label, name, logo, picker, onChange, ...input }: TeamNameFieldProps) {
  const id = useId();
  return (
    <div>
      <div className="-me-2 flex min-h-8 items-center justify-between gap-2">
        <label htmlFor={id} className="font-medium text-muted-foreground text-xs">
          {label}
        </label>
        {picker}
      </div>
      <div className="flex items-center gap-2">
        {logo}
        <NameInput {...input} id={id} value={name} onChange={(event) => onChange(event.target.value)} />
      </div>
    </div>
  );
}

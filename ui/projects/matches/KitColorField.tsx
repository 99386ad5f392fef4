/*
 * Lets the user set a jersey colour with the platform's colour input or one of the preset buttons.
 * The field keeps no state: value comes from the parent, and both ways report through onChange in
 * upper case, so a colour is written alike whichever way it was chosen.
 */
import { useColorName } from '../../core/texts/colorName';

/**
 * Keep these in upper case with six digits. The pressed state compares a preset with
 * value.toUpperCase(), so one written in lower case would not be marked. Each also serves as a
 * React key and must be unique.
 */
export const KIT_COLOR_PRESETS = [
  '#1E3A5F',
  '#AEE51A',
  '#0F172A',
  '#FFFFFF',
  '#EF4444',
  '#9F1239',
  '#166534',
  '#1D4ED8',
  '#F59E0B',
  '#7C3AED',
];

interface KitColorFieldProps {
  label: string;
  /** "#" and six hex digits. */
  value: string;
  onChange: (color: string) => void;
}

/**
 * Case is evened out on the way in: a stored "#1d4ed8" still marks the preset "#1D4ED8" as
 * pressed, while the colour input gets the lower-case form that HTML uses for its values. A colour
 * outside the presets leaves all buttons unpressed and shows in the swatch.
 */
export function KitColorField({ label, value, onChange }: KitColorFieldProps) {
  const nameOf = useColorName();
  return (
    <fieldset className="flex flex-col gap-1.5">
      <legend className="mb-1.5 font-medium text-muted-foreground text-xs">{label}</legend>
      <div className="flex items-center gap-3">
        {/* The platform's picker lies unseen over the swatch. */}
        <span
          className="relative size-8 shrink-0 overflow-hidden rounded-md border border-input-line focus-within:outline-2 focus-within:outline-ring"
          style={{ backgroundColor: value }}
        >
          <input
            type="color"
            title={label}
            aria-label={label}
            value={value.toLowerCase()}
            onChange={(event) => onChange(event.target.value.toUpperCase())}
            className="absolute inset-0 size-full cursor-pointer opacity-0"
          />
        </span>
        <div className="flex flex-wrap gap-1.5">
          {KIT_COLOR_PRESETS.map((preset) => (
            <button
              key={preset}
              type="button"
              title={preset}
              aria-label={nameOf(preset)}
              aria-pressed={preset === value.toUpperCase()}
              onClick={() => onChange(preset)}
              style={{ backgroundColor: preset }}
              className="size-5 rounded-full border border-foreground/25 transition-transform hover:scale-110 aria-pressed:scale-110 aria-pressed:ring-2 aria-pressed:ring-ring aria-pressed:ring-offset-2 aria-pressed:ring-offset-card"
            />
          ))}
        </div>
      </div>
    </fieldset>
  );
}

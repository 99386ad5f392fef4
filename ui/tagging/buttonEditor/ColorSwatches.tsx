/*
 * Draws one round button per color and marks the current one as pressed. Only value is lower-cased
 * for comparison, so colors must be given in lower case: “#FF0000” matches “#ff0000”, but not the
 * reverse.
 */
import { useColorName } from '../../core/texts/colorName';

interface ColorSwatchesProps {
  colors: readonly string[];
  value: string;
  onChange: (color: string) => void;
}

export function ColorSwatches({ colors, value, onChange }: ColorSwatchesProps) {
  const nameOf = useColorName();
  return colors.map((color) => (
    <button
      key={color}
      type="button"
      title={color}
      aria-label={nameOf(color)}
      aria-pressed={color === value?.toLowerCase()}
      onClick={() => onChange(color)}
      style={{ backgroundColor: color }}
      className="size-6 rounded-full border border-foreground/25 aria-pressed:ring-2 aria-pressed:ring-ring aria-pressed:ring-offset-2 aria-pressed:ring-offset-card"
    />
  ));
}

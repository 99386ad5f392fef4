/*
 * Shows a label above the swatches of the shared tool palette; it keeps no state, so the caller
 * must pass the new colour back as value after onPick for the choice to show.
 */
import { TOOL_COLOR_PALETTE } from '../../drawing/toolStyles';
import { Swatches } from '../controls/Swatches';

interface ColorSwatchRowProps {
  label: string;
  value: string;
  onPick: (color: string) => void;
}

/** The colours that tools can have, below their name. */
export function ColorSwatchRow({ label, value, onPick }: ColorSwatchRowProps) {
  return (
    <div className="mt-3">
      <h3 className="mb-1.5 font-semibold text-2xs text-muted-foreground">{label}</h3>
      <Swatches
        colors={TOOL_COLOR_PALETTE}
        value={value}
        onPick={onPick}
        className="flex-wrap gap-y-2 group-data-[size=small]/settings:justify-start group-data-[size=small]/settings:gap-x-3.5"
      />
    </div>
  );
}

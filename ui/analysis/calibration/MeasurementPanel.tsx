/*
 * Shows a panel over the picture while a measuring tool is in use: the pitch calibration on top, a
 * choice of tools below. The overlay asks isMeasuring whether to show it, and a chosen tool goes
 * back through onPick, so the panel keeps no state of its own. Props other than tool and onPick
 * pass straight to the calibration part.
 */
import { Badge } from '../../core/controls/Badge';
import { Segmented } from '../../core/controls/Segmented';
import { useLang, usePick } from '../../core/texts/lang';
import type { DrawingKind, ToolKind } from '../../drawing/kinds';
import { toolName } from '../../drawing/toolNames';
import { PitchCalibrationPanel } from './PitchCalibrationPanel';

/**
 * The satisfies check holds the names against ToolKind without widening them, so MeasureTool
 * becomes the union of these literals.
 */
const MEASURES = ['measure', 'angle', 'formation-area', 'area'] as const satisfies ToolKind[];
export type MeasureTool = (typeof MEASURES)[number];

const MEASURING: readonly DrawingKind[] = ['measure', 'angle', 'area', 'field-map'];
/**
 * Compared one by one because includes on a list of DrawingKind would not accept a plain string.
 */
export const isMeasuring = (tool: string) => MEASURING.some((kind) => kind === tool);

interface MeasurementPanelProps
  extends Pick<Parameters<typeof PitchCalibrationPanel>[0], 'pitch' | 'onCalibrate'> {
  tool: string;
  onPick: (tool: MeasureTool) => void;
}

/** Stands over the picture while something is measured on it. */
export function MeasurementPanel({ tool, onPick, ...calibration }: MeasurementPanelProps) {
  const { lang } = useLang();
  const pick = usePick();
  return (
    <section
      data-drawing-panel
      className="dark absolute top-2 right-2 grid w-72 gap-2 rounded-lg bg-[rgb(8_14_12/0.82)] p-2.5 text-foreground"
    >
      <header className="flex items-center justify-between gap-2">
        <h2 className="font-semibold text-xs">
          {pick('Professional pitch measurement', 'قياس احترافي على الملعب')}
        </h2>
        <Badge>{pick('meters', 'أمتار')}</Badge>
      </header>
      <PitchCalibrationPanel {...calibration} takesOwnSize />
      <Segmented
        size="sm"
        label={pick('What is measured', 'ما يُقاس')}
        value={tool}
        onChange={(chosen) => onPick(chosen as MeasureTool)}
        options={MEASURES.map((value) => ({ value: value as string, label: toolName(value, lang) }))}
      />
    </section>
  );
}

import { useState } from 'react';
import { useDrawingSession } from '../../session/drawings/DrawingSessionProvider';
import type { MeasureTool } from './MeasurementPanel';

/**
 * The tool that draws. Distances and angles are measured in the course of "Measure": the toolbar goes on marking that, and has
 * no tools of its own for them.
 */
export function useMeasureTool() {
  const { tool: chosen, setTool } = useDrawingSession();
  const [own, setOwn] = useState<{ tool: MeasureTool; within: string } | null>(null);
  // Another tool was chosen in the toolbar.
  if (own && own.within !== chosen) setOwn(null);
  return {
    tool: own?.within === chosen ? own.tool : chosen,
    pickMeasure(tool: MeasureTool) {
      const isOwn = tool === 'measure' || tool === 'angle';
      setOwn(isOwn ? { tool, within: chosen } : null);
      if (!isOwn) setTool(tool);
    },
  };
}

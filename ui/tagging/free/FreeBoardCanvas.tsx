import { useMemo } from 'react';
import { usePick } from '../../core/texts/lang';
import type { TagButtonConfig } from '../../model/tagPanel';
import type { FreeBoardCanvasProps } from '../boardWidgets';
import { letterGrowth } from '../buttons/boardLook';
import { FittedButtons } from '../buttons/FittedButtons';
import { boxAround, buttonSize } from './boardGeometry';
import { FreeButton } from './FreeButton';

/** How much higher than drawn a board may grow. */
const MOST_STRETCH = 1.8;
/** A usual button never gets lower: a board that has no room for it scrolls. */
const LEAST_HEIGHT_PX = 26;

const median = (values: readonly number[]) => values.toSorted((a, b) => a - b)[values.length >> 1] ?? 1;

/** Canvas resizes scale all letters at once. */
export const boardGrowthOf = (buttons: readonly TagButtonConfig[]): number =>
  median(buttons.map(letterGrowth));

/** A board whose buttons stand at places of their own. The box around them fills the panel. */
export function FreeBoardCanvas({
  panel,
  activeRecordings,
  activeDescriptors,
  lockedButtonIds,
  onPress,
}: FreeBoardCanvasProps) {
  const pick = usePick();
  const { buttons, bgColor } = panel;
  const { x, y, width, height } = boxAround(buttons);
  const shown = useMemo(() => ({ x, y, width, height }), [x, y, width, height]);
  if (buttons.length === 0) {
    return (
      <p className="grid flex-1 place-items-center text-muted-foreground">
        {pick('Empty board', 'لوحة فارغة')}
      </p>
    );
  }
  const recording = new Set(activeRecordings.map(({ buttonId }) => buttonId));
  const boardGrowth = boardGrowthOf(buttons);
  const usualHeight = median(buttons.map((button) => buttonSize(button).height));
  return (
    <FittedButtons
      buttons={buttons}
      className="relative w-full flex-1 rounded-lg"
      style={{
        minHeight: (height / usualHeight) * LEAST_HEIGHT_PX,
        maxHeight: height * MOST_STRETCH,
        // The ground shows around the outer buttons, too.
        ...(bgColor && { backgroundColor: bgColor, boxShadow: `0 0 0 4px ${bgColor}` }),
      }}
    >
      {buttons.map((button) => (
        <FreeButton
          key={button.id}
          button={button}
          shown={shown}
          boardGrowth={boardGrowth}
          isRecording={recording.has(button.id)}
          isActive={recording.has(button.id) || activeDescriptors.has(button.id)}
          isLocked={lockedButtonIds?.has(button.id)}
          onPress={onPress}
        />
      ))}
    </FittedButtons>
  );
}

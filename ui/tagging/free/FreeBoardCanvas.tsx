import { usePick } from '../../core/texts/lang';
import type { FreeBoardCanvasProps } from '../boardWidgets';
import { canvasSize } from './boardGeometry';
import { FreeButton } from './FreeButton';

/** A board whose buttons stand at places of their own. */
export function FreeBoardCanvas({
  panel,
  activeRecordings,
  activeDescriptors,
  lockedButtonIds,
  onPress,
}: FreeBoardCanvasProps) {
  const pick = usePick();
  const { width, height } = canvasSize(panel);
  const recording = new Set(activeRecordings.map(({ buttonId }) => buttonId));
  return (
    <div
      className="@container relative mx-auto w-full rounded-lg"
      style={{ maxWidth: width, aspectRatio: `${width} / ${height}`, backgroundColor: panel.bgColor }}
    >
      {panel.buttons.length === 0 && (
        <p className="absolute inset-0 flex items-center justify-center text-muted-foreground">
          {pick('Empty board', 'لوحة فارغة')}
        </p>
      )}
      {panel.buttons.map((button) => (
        <FreeButton
          key={button.id}
          button={button}
          canvasWidth={width}
          canvasHeight={height}
          isRecording={recording.has(button.id)}
          isActive={recording.has(button.id) || activeDescriptors.has(button.id)}
          isLocked={lockedButtonIds?.has(button.id) ?? false}
          onPress={onPress}
        />
      ))}
    </div>
  );
}

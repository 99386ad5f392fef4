import { useStore } from '../core/store';
import type { TagPanel } from '../model/tagPanel';
import { ButtonName } from './buttons/ButtonName';
import type { PressControls } from './press/usePress';

/** The labels that mark the running recordings. Its line keeps its room: the board must not move. */
export function ActiveDescriptors({ board, press }: { board: TagPanel; press: PressControls }) {
  const active = useStore(press.desk.state, (now) => now.activeDescriptors);
  if (!board.buttons.some(({ mode }) => mode === 'label')) return null;
  const buttons = board.buttons.filter(({ id }) => active.has(id));
  return (
    <div className="flex h-6 shrink-0 items-center gap-1.5 overflow-hidden whitespace-nowrap text-xs">
      {buttons.length > 0 && (
        <span lang="en" dir="ltr" className="shrink-0 text-muted-foreground">
          Active Descriptors:
        </span>
      )}
      {buttons.map((button) => (
        <ButtonName key={button.id} button={button} />
      ))}
    </div>
  );
}

import { useStore } from '../core/store';
import { useLang } from '../core/texts/lang';
import type { TagPanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';
import type { PressControls } from './press/usePress';

/** The labels that mark the running recordings. Its line is always there: the board must not move. */
export function ActiveDescriptors({ board, press }: { board: TagPanel; press: PressControls }) {
  const { lang } = useLang();
  const active = useStore(press.desk.state, (now) => now.activeDescriptors);
  if (!board.buttons.some(({ mode }) => mode === 'label')) return null;
  const buttons = board.buttons.filter(({ id }) => active.has(id));
  return (
    <div className="flex h-5 items-center gap-1.5 overflow-hidden text-xs">
      <span lang="en" dir="ltr" className="shrink-0 text-muted-foreground">
        Active Descriptors:
      </span>
      {buttons.map(({ id, label, color, textColor }) => (
        <span
          key={id}
          className="truncate rounded-sm px-1.5 font-medium leading-5"
          style={{ backgroundColor: color, color: textColor }}
        >
          {translateLabel(label, lang)}
        </span>
      ))}
      {buttons.length === 0 && <span className="text-muted-foreground">—</span>}
    </div>
  );
}

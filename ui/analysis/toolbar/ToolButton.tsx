/*
 * Adapts one tool to the toolbar: it reads the tool's stored style from the drawing session,
 * builds the icon with an optional colour strip, and hands both to ToolStack, which lays them out.
 * The settings list decides what appears: 'color' brings the strip, and a list with at least one
 * entry brings the popover. Only the open state lives here; which tool is active belongs to the
 * parent, reached through onPick.
 */
import { useState } from 'react';
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import type { ToolbarKind } from '../../drawing/kinds';
import type { ToolSetting } from '../../drawing/tools/analysisTools';
import { useDrawingSession } from '../../session/drawings/DrawingSessionProvider';
import { isInk } from '../tools/newElement';
import { ToolIcon } from './ToolIcon';
import { ToolSettingsPopover } from './ToolSettingsPopover';
import { ToolStack } from './ToolStack';

interface ToolButtonProps {
  tool: ToolbarKind | 'select';
  label: string;
  /**
   * Left out or empty, the name below the icon opens nothing.
   */
  settings?: readonly ToolSetting[];
  active: boolean;
  onPick: () => void;
}

/** The picture picks the tool, the name below it opens how it draws. */
export function ToolButton({ tool, label, settings = [], active, onPick }: ToolButtonProps) {
  const { t } = useLang();
  const { getToolStyle } = useDrawingSession();
  const [isOpen, setOpen] = useState(false);
  // Asked for by tool, so an inactive button still shows its own colour. The strip keeps at least
  // 0.45 opacity to stay visible: a stored 0.1 is drawn at 0.45. A colour that isInk refuses is
  // replaced by a checkerboard.
  const { color, opacity } = getToolStyle(tool);
  return (
    <ToolStack
      title={label}
      name={label}
      active={active}
      onPick={onPick}
      icon={
        <>
          <ToolIcon tool={tool} className="glint-tool-icon size-5" strokeWidth={active ? 2.1 : 1.65} />
          {settings.includes('color') && (
            <span
              style={{ background: isInk(color) ? color : undefined, opacity: Math.max(0.45, opacity) }}
              className={cx(
                'absolute bottom-px h-[3px] w-3.5 rounded-full shadow-[0_0_0_0.5px_hsl(var(--foreground)/0.35)]',
                !isInk(color) &&
                  'bg-[repeating-conic-gradient(#9aa3a0_0_25%,#e4e8e6_0_50%)] bg-[length:4px_4px]',
              )}
            />
          )}
        </>
      }
      popover={
        settings.length === 0
          ? undefined
          : {
              title: `${label} — ${t('settings')}`,
              isOpen,
              onOpenChange(open) {
                // The popover's content is given no tool and edits the session's current style, so
                // an inactive tool has to be picked before its settings open. Closing never picks.
                if (open && !active) onPick();
                setOpen(open);
              },
              className: 'w-auto',
              content: (
                <>
                  <h2 className="mb-1 flex items-center gap-2 font-semibold text-sm">
                    <span
                      style={{ background: isInk(color) ? color : undefined }}
                      className="size-2 rounded-full shadow-[0_0_0_1px_hsl(var(--foreground)/0.3)]"
                    />
                    {label}
                  </h2>
                  <ToolSettingsPopover opts={settings} />
                </>
              ),
            }
      }
    />
  );
}

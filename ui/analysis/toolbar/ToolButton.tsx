import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { Popover } from '../../core/controls/Popover';
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import type { AnalysisToolDef } from '../../drawing/tools/analysisTools';
import { useDrawingSession } from '../../session/drawings/DrawingSessionProvider';
import { isInk } from '../tools/newElement';
import { ToolIcon } from './ToolIcon';
import { ToolSettingsPopover } from './ToolSettingsPopover';

interface ToolButtonProps {
  def: Pick<AnalysisToolDef, 'id' | 'labelKey'> & { opts?: readonly string[] };
  active: boolean;
  onPick: () => void;
}

const NO_OPTIONS: readonly string[] = [];

/** The picture picks the tool, the name below it opens how it draws. */
export function ToolButton({ def, active, onPick }: ToolButtonProps) {
  const { t } = useLang();
  const { getToolStyle } = useDrawingSession();
  const [isOpen, setOpen] = useState(false);
  const label = t(def.labelKey);
  const opts = def.opts ?? NO_OPTIONS;
  const { color, opacity } = getToolStyle(def.id);
  const name = <span className="max-[1200px]:hidden">{label}</span>;
  const nameClasses =
    'glint-tool-label flex h-4 items-center justify-center whitespace-nowrap px-0.5 text-2xs leading-4 max-[1200px]:absolute max-[1200px]:end-0 max-[1200px]:bottom-0 max-[1200px]:h-3.5 max-[1200px]:w-3';

  return (
    <div
      className={cx(
        'glint-tool-stack group/tool relative flex min-w-10.5 flex-auto flex-col justify-center rounded-md text-muted-foreground hover:bg-foreground/7 hover:text-foreground max-[1200px]:min-w-0 max-[1200px]:flex-none',
        active && 'bg-primary/20 text-foreground',
      )}
    >
      <button
        type="button"
        title={label}
        aria-label={label}
        aria-pressed={active}
        onClick={onPick}
        className={cx(
          'glint-tool-btn relative flex h-7.5 justify-center rounded-t-md pt-1 max-[1200px]:h-8 max-[1200px]:w-9 max-[1200px]:pt-1.5',
          active && 'is-active',
        )}
      >
        <ToolIcon tool={def.id} className="glint-tool-icon size-5" strokeWidth={active ? 2.1 : 1.65} />
        {opts.includes('color') && (
          <span
            style={{ background: isInk(color) ? color : undefined, opacity: Math.max(0.45, opacity) }}
            className={cx(
              'absolute bottom-px h-[3px] w-3.5 rounded-full shadow-[0_0_0_0.5px_hsl(var(--foreground)/0.35)]',
              !isInk(color) &&
                'bg-[repeating-conic-gradient(#9aa3a0_0_25%,#e4e8e6_0_50%)] bg-[length:4px_4px]',
            )}
          />
        )}
      </button>
      {opts.length === 0 ? (
        <span title={label} className={nameClasses}>
          {name}
        </span>
      ) : (
        <Popover
          open={isOpen}
          onOpenChange={(open) => {
            if (open && !active) onPick();
            setOpen(open);
          }}
          align="center"
          onOpenAutoFocus={(event) => event.preventDefault()}
          className="glint-settings-pop w-auto px-3 pt-2"
          trigger={
            <button
              type="button"
              title={`${label} — ${t('settings')}`}
              aria-label={`${label} — ${t('settings')}`}
              className={cx(nameClasses, 'glint-tool-chevron rounded-b-md', (isOpen || active) && 'is-open')}
            >
              {name}
              <ChevronDown
                strokeWidth={3}
                aria-hidden
                className={cx(
                  'absolute end-0.5 top-2.5 size-2.5 max-[1200px]:static',
                  !active && 'invisible group-focus-within/tool:visible group-hover/tool:visible',
                )}
              />
            </button>
          }
        >
          <h2 className="mb-1 flex items-center gap-2 font-semibold text-sm">
            <span
              style={{ background: isInk(color) ? color : undefined }}
              className="size-2 rounded-full shadow-[0_0_0_1px_hsl(var(--foreground)/0.3)]"
            />
            {label}
          </h2>
          <ToolSettingsPopover opts={opts} />
        </Popover>
      )}
    </div>
  );
}

/*
 * Shows the toolbar for the selected buttons of a free board: how many there are, and the tools to
 * change them. It holds no selection and changes no button itself; changes go out through the
 * commands passed in, and the parent decides what they work on. Its one piece of state is whether
 * the palette is open. The tables of alignments and distributions pair each command value with its
 * icon and texts, and the second row of tools is drawn from them.
 */
import {
  AlignCenterHorizontal,
  AlignCenterVertical,
  AlignEndHorizontal,
  AlignEndVertical,
  AlignHorizontalDistributeCenter,
  AlignStartHorizontal,
  AlignStartVertical,
  AlignVerticalDistributeCenter,
  Copy,
  type LucideIcon,
  Minus,
  Palette,
  Plus,
  Trash2,
  X,
} from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../../core/controls/IconButton';
import { type KeyCommand, useCommandLabel } from '../../core/controls/keyCommands';
import { useColorName } from '../../core/texts/colorName';
import { usePick } from '../../core/texts/lang';
import { type Alignment, type Distribution, FEWEST_TO_ALIGN, FEWEST_TO_DISTRIBUTE } from './alignButtons';

/**
 * The colour string is React key, tooltip and the value handed to recolor, so an entry must be a
 * CSS colour and occur only once.
 */
const FREE_BOARD_PALETTE = [
  '#ef4444',
  '#f97316',
  '#eab308',
  '#22c55e',
  '#06b6d4',
  '#3b82f6',
  '#8b5cf6',
  '#ec4899',
  '#64748b',
  '#0f172a',
  '#ffffff',
];

/**
 * The icons are named after the line they show, the commands after what they do: aligning left
 * takes a Vertical icon because the edges meet on a vertical line.
 */
const ALIGNMENTS: readonly [to: Alignment, icon: LucideIcon, en: string, ar: string][] = [
  ['left', AlignStartVertical, 'Align left', 'محاذاة لليسار'],
  ['hcenter', AlignCenterVertical, 'Center horizontally', 'توسيط أفقي'],
  ['right', AlignEndVertical, 'Align right', 'محاذاة لليمين'],
  ['top', AlignStartHorizontal, 'Align top', 'محاذاة للأعلى'],
  ['vcenter', AlignCenterHorizontal, 'Center vertically', 'توسيط عمودي'],
  ['bottom', AlignEndHorizontal, 'Align bottom', 'محاذاة للأسفل'],
];

const DISTRIBUTIONS: readonly [along: Distribution, icon: LucideIcon, en: string, ar: string][] = [
  ['horizontal', AlignHorizontalDistributeCenter, 'Distribute horizontally', 'توزيع أفقي متساوٍ'],
  ['vertical', AlignVerticalDistributeCenter, 'Distribute vertically', 'توزيع عمودي متساوٍ'],
];

/** The factor of one step of "+"; "−" takes it back. */
const SCALE_STEP = 1.1;

/**
 * The caller binds these to its selection, so none of them takes ids. The number for scale is a
 * factor, not a size: above 1 grows, below 1 shrinks.
 */
export interface SelectionCommands {
  duplicate: () => void;
  remove: () => void;
  recolor: (color: string) => void;
  scale: (factor: number) => void;
  align: (to: Alignment) => void;
  distribute: (along: Distribution) => void;
  clear: () => void;
}

/** Backspace deletes as well. */
export const SELECTION_KEYS = {
  duplicate: { keys: ['Ctrl+d'], label: { en: 'Duplicate', ar: 'تكرار' } },
  remove: { keys: ['Delete'], label: { en: 'Delete', ar: 'حذف' } },
  clear: { keys: ['Escape'], label: { en: 'Clear selection', ar: 'إلغاء التحديد' } },
} as const satisfies Partial<Record<keyof SelectionCommands, KeyCommand>>;

/** What can be done with the selected buttons of a free board. */
export function SelectionToolbar({ count, commands }: { count: number; commands: SelectionCommands }) {
  const pick = usePick();
  const nameOf = useColorName();
  // Lives as long as the toolbar is mounted, so a changed count leaves an open palette open.
  const [isPaletteOpen, setPaletteOpen] = useState(false);
  const duplicateLabel = useCommandLabel(SELECTION_KEYS.duplicate);
  const removeLabel = useCommandLabel(SELECTION_KEYS.remove);
  const clearLabel = useCommandLabel(SELECTION_KEYS.clear);
  const { duplicate, remove, recolor, scale, align, distribute, clear } = commands;

  // Called as a plain function, not rendered as a component, so the buttons are not remounted when
  // this closure is made anew on a render. The label doubles as key in the mapped rows, which is
  // why the labels of one table must differ.
  const tool = (Icon: LucideIcon, label: string, onClick: () => void, disabled = false) => (
    <IconButton key={label} size="sm" icon={<Icon />} label={label} onClick={onClick} disabled={disabled} />
  );
  // One selected button leaves both tables disabled, two enable aligning, three distributing as
  // well. Minus passes 1 / 1.1, about 0.909, so a width of 110 that grew to 121 comes back to 110.
  return (
    <div
      role="toolbar"
      aria-label={pick('Selected buttons', 'الأزرار المحددة')}
      className="rounded-lg border border-primary/50 bg-popover p-1 shadow-lg"
    >
      <div className="flex items-center">
        <span className="flex-1 truncate px-1.5 font-semibold text-xs tabular-nums">
          {count} {pick('selected', 'محدّد')}
        </span>
        {tool(Copy, duplicateLabel, duplicate)}
        {tool(Palette, pick('Recolor', 'تلوين'), () => setPaletteOpen(!isPaletteOpen))}
        {tool(Minus, pick('Shrink selected buttons', 'تصغير الأزرار المحددة'), () => scale(1 / SCALE_STEP))}
        {tool(Plus, pick('Enlarge selected buttons', 'تكبير الأزرار المحددة'), () => scale(SCALE_STEP))}
        {tool(Trash2, removeLabel, remove)}
        {tool(X, clearLabel, clear)}
      </div>
      {/* Left is left in every language. */}
      <div dir="ltr" className="flex items-center justify-between">
        {ALIGNMENTS.map(([to, icon, en, ar]) =>
          tool(icon, pick(en, ar), () => align(to), count < FEWEST_TO_ALIGN),
        )}
        {DISTRIBUTIONS.map(([along, icon, en, ar]) =>
          tool(icon, pick(en, ar), () => distribute(along), count < FEWEST_TO_DISTRIBUTE),
        )}
      </div>
      {isPaletteOpen && (
        <div className="flex flex-wrap gap-1.5 border-t px-1.5 pt-2 pb-1">
          {FREE_BOARD_PALETTE.map((color) => (
            <button
              key={color}
              type="button"
              title={color}
              aria-label={nameOf(color)}
              onClick={() => {
                recolor(color);
                setPaletteOpen(false);
              }}
              style={{ backgroundColor: color }}
              className="size-6 rounded-full border border-foreground/25 hover:scale-110"
            />
          ))}
        </div>
      )}
    </div>
  );
}

import {
  type ComponentProps,
  type CSSProperties,
  memo,
  type PointerEvent,
  useCallback,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { commandsByKey } from '../../core/controls/keyCommands';
import { cx } from '../../core/cx';
import { latinKey } from '../../core/page/shortcutKeys';
import { usePick } from '../../core/texts/lang';
import type { TagPanel } from '../../model/tagPanel';
import type { BoardEditing, LiveButtons } from '../boardEditing';
import { FittedButtons } from '../buttons/FittedButtons';
import { takesLetters } from '../tagShortcuts';
import { alignButtons, distributeButtons, type Moved } from './alignButtons';
import { ButtonFrame } from './ButtonFrame';
import { canvasSize } from './boardGeometry';
import { boardGrowthOf } from './FreeBoardCanvas';
import { boxStyle, FreeButton } from './FreeButton';
import { placedButtons } from './freeBoard';
import { FREE_BOARD_SNAP, type ResizeAxis } from './freeBoardGestures';
import { SELECTION_KEYS, type SelectionCommands, SelectionToolbar } from './SelectionToolbar';
import { useFreeBoardGestures } from './useFreeBoardGestures';

const COMMAND_OF_KEY = commandsByKey(SELECTION_KEYS);

function useSelectionKeys(hasSelection: boolean, commands: SelectionCommands) {
  useEffect(() => {
    if (!hasSelection) return;
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.isComposing || takesLetters(event.target)) return;
      const key = event.key === 'Backspace' ? 'Delete' : latinKey(event);
      const held = event.ctrlKey || event.metaKey ? 'Ctrl+' : '';
      const command = COMMAND_OF_KEY.get(key) ?? COMMAND_OF_KEY.get(held + key);
      if (!command) return;
      commands[command]();
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    document.addEventListener('keydown', onKeyDown, true);
    return () => document.removeEventListener('keydown', onKeyDown, true);
  });
}

/** Thin lines at the places to which buttons snap. */
function gridStyle(width: number, height: number): CSSProperties {
  const line = 'hsl(var(--foreground) / 7%) 1px, transparent 1px';
  return {
    backgroundImage: `linear-gradient(to right, ${line}), linear-gradient(to bottom, ${line})`,
    backgroundSize: `${(FREE_BOARD_SNAP / width) * 100}% ${(FREE_BOARD_SNAP / height) * 100}%`,
  };
}

const CANVAS_GRIPS: readonly [axis: ResizeAxis, en: string, ar: string, place: string][] = [
  ['x', 'Drag to resize width', 'اسحب لتغيير العرض', '-right-2.5 inset-y-[40%] w-1.5 cursor-ew-resize'],
  ['y', 'Drag to resize height', 'اسحب لتغيير الارتفاع', '-bottom-2.5 inset-x-[40%] h-1.5 cursor-ns-resize'],
  ['xy', 'Drag to resize', 'اسحب لتغيير الحجم', '-right-3 -bottom-3 size-3 cursor-nwse-resize'],
];

interface EditedButtonProps extends Omit<ComponentProps<typeof FreeButton>, 'onPress'> {
  isSelected: boolean;
  onEdit: (buttonId: string) => void;
  onResize: (press: PointerEvent, buttonId: string) => void;
}

/** Moving one button draws it alone, however many there are. */
const EditedButton = memo(function EditedButton({
  isSelected,
  onEdit,
  onResize,
  ...props
}: EditedButtonProps) {
  const { button, shown } = props;
  return (
    <div className={cx('group contents', isSelected && '*:data-main-tag-id:z-20')}>
      <FreeButton {...props} />
      <ButtonFrame
        button={button}
        style={boxStyle(button, shown)}
        isSelected={isSelected}
        onEdit={() => onEdit(button.id)}
        onResize={(press) => onResize(press, button.id)}
      />
    </div>
  );
});

interface FreeBoardEditorProps extends LiveButtons {
  board: TagPanel;
  editing: BoardEditing;
}

/** A free board in edit mode: its buttons are arranged like shapes in a drawing. */
export function FreeBoardEditor({ board, editing, recording, activeDescriptors }: FreeBoardEditorProps) {
  const pick = usePick();
  const panel = useMemo(() => ({ ...board, buttons: placedButtons(board) }), [board]);
  const { width, height } = canvasSize(panel);
  const canvas = useMemo(() => ({ x: 0, y: 0, width, height }), [width, height]);
  const boardGrowth = boardGrowthOf(panel.buttons);
  const surface = useRef<HTMLDivElement>(null);
  const [wanted, setSelection] = useState<ReadonlySet<string>>(new Set());
  // An undone step may take a selected button away.
  const selected = panel.buttons.filter(({ id }) => wanted.has(id));
  const selection = new Set(selected.map(({ id }) => id));

  const { frame, canvasHandlers, resizeButton, resizeCanvas } = useFreeBoardGestures({
    surface,
    panel,
    editing,
    selection,
    onSelect: setSelection,
  });

  const latestResize = useRef(resizeButton);
  useEffect(() => {
    latestResize.current = resizeButton;
  });
  const resizeLatest = useCallback(
    (press: PointerEvent, buttonId: string) => latestResize.current(press, buttonId),
    [],
  );

  const inOneStep = (change: () => void) => {
    editing.beginBoardTransaction();
    change();
    editing.commitBoardTransaction();
  };
  const move = (places: readonly Moved[]) =>
    inOneStep(() => {
      for (const [id, place] of places) editing.updateButton(id, place);
    });
  const clear = () => setSelection(new Set());
  const commands: SelectionCommands = {
    clear,
    duplicate() {
      clear();
      inOneStep(() => {
        for (const { id } of selected) editing.duplicateButton(id);
      });
    },
    async remove() {
      clear();
      // Each is asked about.
      for (const { id } of selected) await editing.deleteButton(id);
    },
    recolor: (color) =>
      inOneStep(() => {
        for (const { id } of selected) editing.updateButton(id, { color, transparent: false });
      }),
    scale: (factor) => editing.scaleButtons(factor, selection),
    align: (to) => move(alignButtons(selected, to)),
    distribute: (along) => move(distributeButtons(selected, along)),
  };
  useSelectionKeys(selected.length > 0, commands);

  const shareOf = (value: number, whole: number) => `${(value / whole) * 100}%`;
  return (
    <div className="space-y-2">
      {/* Always the same height: the board must not jump when something is selected. */}
      <div className="sticky top-0 z-30 h-17">
        {selected.length > 0 ? (
          <SelectionToolbar count={selected.length} commands={commands} />
        ) : (
          <p className="flex flex-wrap gap-x-3 rounded-lg border border-dashed bg-card p-2 text-muted-foreground text-xs">
            {(panel.buttons.length > 0
              ? pick(
                  'Drag on the empty ground to select several · Shift+Click adds · Ctrl+D duplicates · Delete deletes',
                  'اسحب على الفراغ للتحديد المتعدد · Shift+Click للإضافة · Ctrl+D تكرار · Delete حذف',
                )
              : pick('Add buttons then drag to position', 'أضف أزراراً ثم اسحبها إلى مكانها')
            )
              .split(' · ')
              .map((hint) => (
                <span key={hint}>{hint}</span>
              ))}
          </p>
        )}
      </div>
      <div className="pr-3 pb-3">
        <div className="relative mr-auto" style={{ maxWidth: width }}>
          <div
            ref={surface}
            {...canvasHandlers}
            className="@container relative w-full touch-pan-y select-none **:data-main-tag-id:touch-none rounded-lg bg-muted/60 outline-1 outline-border"
            style={{
              aspectRatio: `${width} / ${height}`,
              backgroundColor: panel.bgColor,
              ...gridStyle(width, height),
            }}
          >
            <FittedButtons buttons={panel.buttons} className="absolute inset-0">
              {panel.buttons.map((button) => (
                <EditedButton
                  key={button.id}
                  button={button}
                  shown={canvas}
                  boardGrowth={boardGrowth}
                  isRecording={recording.has(button.id)}
                  isActive={recording.has(button.id) || activeDescriptors.has(button.id)}
                  isSelected={selection.has(button.id)}
                  onEdit={editing.editButton}
                  onResize={resizeLatest}
                />
              ))}
            </FittedButtons>
            {frame && (
              <div
                className="pointer-events-none absolute z-20 border border-primary bg-primary/15"
                style={{
                  left: shareOf(frame.x, width),
                  top: shareOf(frame.y, height),
                  width: shareOf(frame.width, width),
                  height: shareOf(frame.height, height),
                }}
              />
            )}
          </div>
          {CANVAS_GRIPS.map(([axis, en, ar, place]) => (
            <span
              key={axis}
              title={pick(en, ar)}
              onPointerDown={(press) => resizeCanvas(press, axis)}
              className={cx(
                'absolute touch-none rounded-full bg-foreground/40 transition-colors before:absolute before:-inset-1.5 hover:bg-primary',
                place,
              )}
            />
          ))}
        </div>
      </div>
    </div>
  );
}

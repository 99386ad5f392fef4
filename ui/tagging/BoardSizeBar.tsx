import { Minus, Plus, X } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Button } from '../core/controls/Button';
import { IconButton } from '../core/controls/IconButton';
import { INPUT_CLASSES } from '../core/controls/TextInput';
import { cx } from '../core/cx';
import { usePick } from '../core/texts/lang';
import type { TagPanel } from '../model/tagPanel';
import type { BoardChange } from './boardEdits/changeBoard';
import { canvasSize, type Size } from './free/boardGeometry';
import { fitButtonsToBoard, resizeBoardCanvas, scaleButtons } from './free/scaleBoard';
import { ColorInput } from './subTagEditor/ColorInput';
import { showTagNotice } from './tagNotice';

interface LengthFieldProps {
  name: string;
  label: string;
  value: number;
  least: number;
  /** For what is no number. */
  usual: number;
  onChange: (length: number) => void;
}

const LONGEST = 2400;

/** A length in pixels, taken when the field is left. */
function LengthField({ name, label, value, least, usual, onChange }: LengthFieldProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const leave = () => {
    setTyped(null);
    if (typed === null) return;
    const asked = Number.parseFloat(typed);
    const length = Math.max(least, Math.min(LONGEST, Number.isFinite(asked) ? Math.round(asked) : usual));
    if (length !== value) onChange(length);
  };
  return (
    <label className="flex items-center gap-1 text-muted-foreground">
      {name}
      <input
        type="number"
        min={least}
        max={LONGEST}
        step={10}
        aria-label={label}
        value={typed ?? value}
        onChange={(event) => setTyped(event.target.value)}
        onBlur={leave}
        onKeyDown={(event) => event.key === 'Enter' && event.currentTarget.blur()}
        className={cx(
          INPUT_CLASSES,
          'h-7 w-13 px-1.5 text-xs tabular-nums [&::-webkit-inner-spin-button]:hidden',
        )}
      />
    </label>
  );
}

const PRESETS: readonly [name: string, size: Size][] = [
  ['S', { width: 460, height: 600 }],
  ['M', { width: 600, height: 800 }],
  ['L', { width: 800, height: 1000 }],
];

const SCALE_STEP = 1.1;
const DEFAULT_GROUND = '#0f172a';

const Row = ({ children }: { children: ReactNode }) => (
  <div className="flex h-7 items-center gap-1.5">{children}</div>
);

interface BoardSizeBarProps {
  board: TagPanel;
  edit: (change: BoardChange) => void;
}

/** The canvas of a free board, and all its buttons at once. */
export function BoardSizeBar({ board, edit }: BoardSizeBarProps) {
  const pick = usePick();
  const { width, height } = canvasSize(board);
  const { bgColor } = board;
  const hasGround = Boolean(bgColor) && bgColor !== 'transparent';
  const resize = (size: Partial<Size>) =>
    edit((now) => resizeBoardCanvas(now, { ...canvasSize(now), ...size }));
  const fill = () => {
    edit(fitButtonsToBoard);
    showTagNotice({ kind: 'success', en: 'Buttons fitted to board', ar: 'تم ملء اللوحة بالأزرار' });
  };
  return (
    <div className="shrink-0 space-y-1 text-xs">
      <Row>
        <b className="font-semibold">{pick('Board:', 'اللوحة:')}</b>
        <LengthField
          name="W"
          label={pick('Board width', 'عرض اللوحة')}
          value={width}
          least={200}
          usual={600}
          onChange={(length) => resize({ width: length })}
        />
        <LengthField
          name="H"
          label={pick('Board height', 'ارتفاع اللوحة')}
          value={height}
          least={120}
          usual={800}
          onChange={(length) => resize({ height: length })}
        />
        <span className="text-muted-foreground">BG</span>
        <ColorInput
          label={pick('Board background', 'خلفية اللوحة')}
          value={hasGround ? bgColor! : DEFAULT_GROUND}
          onChange={(color) => edit((now) => ({ ...now, bgColor: color }))}
        />
        <IconButton
          size="sm"
          icon={<X />}
          label={pick('Clear background', 'إزالة الخلفية')}
          disabled={!bgColor}
          onClick={() => edit((now) => ({ ...now, bgColor: undefined }))}
        />
        <span className="ms-auto flex">
          {PRESETS.map(([name, size]) => (
            <Button
              key={name}
              size="sm"
              variant="ghost"
              title={`${size.width}×${size.height}`}
              onClick={() => resize(size)}
              className="w-7 px-0"
            >
              {name}
            </Button>
          ))}
        </span>
      </Row>
      <Row>
        <b className="font-semibold">{pick('Buttons:', 'الأزرار:')}</b>
        <IconButton
          size="sm"
          icon={<Minus />}
          label={pick('Shrink all buttons', 'تصغير كل الأزرار')}
          onClick={() => edit((now) => scaleButtons(now, 1 / SCALE_STEP))}
        />
        <IconButton
          size="sm"
          icon={<Plus />}
          label={pick('Enlarge all buttons', 'تكبير كل الأزرار')}
          onClick={() => edit((now) => scaleButtons(now, SCALE_STEP))}
        />
        <Button
          size="sm"
          title={pick('Stretch buttons to fill the board', 'تمديد الأزرار لملء اللوحة')}
          onClick={fill}
        >
          {pick('Fill board', 'ملء اللوحة')}
        </Button>
      </Row>
    </div>
  );
}

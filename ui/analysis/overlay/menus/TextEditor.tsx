/*
 * Puts a floating panel beside the text that is being written on the picture. The canvas store
 * holds both the draft and the element; the panel itself keeps no more than its place. Typing goes
 * through write and the style controls through set, both followed by withFittedTexts. The changed
 * element then comes back from the store, and placeBy decides whether the panel must move. OK and
 * the delete button clear writing in the state, and with that the panel goes.
 */
import { Bold, Italic, TextAlignCenter, TextAlignEnd, TextAlignStart } from 'lucide-react';
import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { Button } from '../../../core/controls/Button';
import { IconButton } from '../../../core/controls/IconButton';
import { Select } from '../../../core/controls/Select';
import { Slider } from '../../../core/controls/Slider';
import { TextArea } from '../../../core/controls/TextArea';
import { cx } from '../../../core/cx';
import { useOverlayContainer } from '../../../core/page/useOverlayContainer';
import { useStore } from '../../../core/store';
import { useLang, usePick } from '../../../core/texts/lang';
import type { DrawingElement, TextAlign } from '../../../drawing/drawingElement';
import { boundsOf, turnWith } from '../../../drawing/geometry/elementBounds';
import { DRAWING_FONTS } from '../../../drawing/render/text';
import { TOOL_COLOR_PALETTE } from '../../../drawing/toolStyles';
import { Swatches } from '../../controls/Swatches';
import { CANVAS_HEIGHT, CANVAS_WIDTH } from '../../tools/canvasSize';
import { isInk } from '../../tools/newElement';
import { changeElements } from '../canvasState';
import type { DrawingCanvas } from '../drawingCanvas';
import { withFittedTexts } from './fitTextBox';
import { confirmText, deleteText, write } from './styling';

interface TextEditorProps {
  canvas: DrawingCanvas;
  /** Lies on the whole picture. */
  surface: RefObject<HTMLElement | null>;
}

const EDITOR_WIDTH = 320;
/**
 * The panel's style sets the width but not this height, which placeBy alone reckons with. Another
 * row of controls needs a larger number, or the panel may reach over the text or past the window's
 * end.
 */
const EDITOR_HEIGHT = 220;
const GAP = 10;
/**
 * Filtered before it is cut, so a colour that isInk refuses does not use up one of the 12 places.
 */
const COLORS = TOOL_COLOR_PALETTE.filter(isInk).slice(0, 12);

const SIDES: readonly { side: TextAlign; icon: typeof TextAlignStart; en: string; ar: string }[] = [
  { side: 'left', icon: TextAlignStart, en: 'left', ar: 'يسار' },
  { side: 'center', icon: TextAlignCenter, en: 'center', ar: 'وسط' },
  { side: 'right', icon: TextAlignEnd, en: 'right', ar: 'يمين' },
];

/**
 * In pixels of the window, since the panel is fixed there. Elements are measured in canvas units
 * instead.
 */
interface Place {
  left: number;
  top: number;
}

/** Below the text, or above it where the window ends. It stays at the place that it has as long as it covers no word. */
function placeBy(element: DrawingElement, surface: HTMLElement | null, now?: Place): Place {
  const { x = 0, y = 0, width = 0, fontSize = 34 } = element;
  // A text without a height counts as one and a half times its font size: 1.5 × 34 = 51 units
  // where the size is missing too.
  const height = element.height ?? 1.5 * fontSize;
  const corners = [x, x + width].flatMap((cx) => [y, y + height].map((cy) => ({ x: cx, y: cy })));
  // A turned text can reach higher and lower than its own box, so the bounds are taken from the
  // four corners after turning.
  const { x1, y1, y2 } = boundsOf(corners.map((corner) => turnWith(element, corner)));
  // Without a surface the canvas counts as lying at the window's top left corner, one unit to a
  // pixel.
  const box = surface?.getBoundingClientRect() ?? new DOMRect(0, 0, CANVAS_WIDTH, CANVAS_HEIGHT);
  const onScreen = (part: number) => box.top + (part * box.height) / CANVAS_HEIGHT;
  // Compares heights alone, and edges that touch count as free. Without this check the panel would
  // shift at each change of the font size, away from the pointer that drags the slider.
  if (now && (now.top >= onScreen(y2) || now.top + EDITOR_HEIGHT <= onScreen(y1))) return now;
  // There is room for one more line.
  const below = onScreen(y2 + 1.3 * fontSize) + GAP;
  // No spare line is kept on this side: fitTextBox holds the upper edge and lets the box grow
  // downwards.
  const above = onScreen(y1) - GAP - EDITOR_HEIGHT;
  const left = box.left + (x1 * box.width) / CANVAS_WIDTH;
  // In a window 1000 pixels wide, left ends up between 8 and 1000 − 320 − 8 = 672. Where the panel
  // fits neither below nor above, it is held 8 pixels from the top and may cover the text.
  return {
    left: Math.min(window.innerWidth - EDITOR_WIDTH - 8, Math.max(8, left)),
    top: below + EDITOR_HEIGHT <= window.innerHeight ? below : Math.max(8, above),
  };
}

/** Writes a text where it stands on the picture. */
export function TextEditor({ canvas, surface }: TextEditorProps) {
  const container = useOverlayContainer();
  // The style menu has a field of its own.
  const element = useStore(canvas.state, ({ writing, menu, elements }) =>
    writing && !menu ? elements.find(({ id }) => id === writing.id) : undefined,
  );
  // Also the case when the id in writing belongs to no element any more.
  if (!element) return null;
  // The key gives another text a new panel, which takes the focus again and finds its own place
  // rather than keeping the old one.
  return createPortal(
    <OpenTextEditor key={element.id} canvas={canvas} element={element} surface={surface} />,
    container,
  );
}

function OpenTextEditor({ canvas, element, surface }: TextEditorProps & { element: DrawingElement }) {
  const { t } = useLang();
  const pick = usePick();
  // The draft, not element.text: startWriting turns the placeholder word into an empty draft, so
  // the field starts empty while the picture still shows the word.
  const typed = useStore(canvas.state, ({ writing }) => writing?.text ?? '');
  const [place, setPlace] = useState(() => placeBy(element, surface.current));
  const latest = useRef(element);
  // Renewed at each render for the resize observer below, which is set up once per surface and
  // would otherwise go on placing by the element of the first render.
  latest.current = element;
  // Runs before the browser paints, so the panel is not seen on top of a text that has just grown.
  // When placeBy hands back the same object, React has nothing to update.
  useLayoutEffect(() => setPlace((now) => placeBy(element, surface.current, now)), [element, surface]);
  useEffect(() => {
    // In a window of another size the text is elsewhere.
    const resize = new ResizeObserver(() => setPlace(placeBy(latest.current, surface.current)));
    // The surface must be mounted by now. An observer also reports once right after it starts, so
    // the first place is worked out again from the picture as laid out.
    resize.observe(surface.current!);
    return () => resize.disconnect();
  }, [surface]);
  // Fits after the change, since font and size alter the room that the words need. No undo step is
  // added here: for an older text, confirmText makes a single one from writing.before.
  const set = (change: Partial<DrawingElement>) =>
    canvas.change((now) =>
      withFittedTexts(changeElements(now, [element.id], (old) => ({ ...old, ...change }))),
    );
  // A missing fontBold counts as bold, so the first press of the button stores false. textBox is
  // read in the same way.
  const isBold = element.fontBold !== false;
  const hasBox = element.textBox !== false;
  const pressed = (isOn: boolean) => cx(isOn && 'bg-primary/20 text-foreground');
  // React passes events of a portal on to the component's React parents, wherever the container
  // lies in the page. A press in the panel is therefore stopped here, before it reaches handlers
  // above the editor.
  return (
    <div
      role="dialog"
      aria-label={pick('Text', 'النص')}
      data-drawing-panel
      onPointerDown={(event) => event.stopPropagation()}
      style={{ ...place, width: EDITOR_WIDTH }}
      className="fixed z-[60] grid animate-pop gap-2 rounded-lg border bg-popover p-2 text-popover-foreground shadow-xl"
    >
      <TextArea
        autoFocus
        rows={1}
        dir="auto"
        aria-label={pick('Text', 'النص')}
        placeholder={pick('Type text…', 'اكتب النص…')}
        value={typed}
        // A text goes on where it ends.
        onFocus={({ target }) => target.setSelectionRange(target.value.length, target.value.length)}
        onChange={({ target }) => canvas.change((now) => withFittedTexts(write(now, target.value)))}
        style={{
          fontFamily: element.fontFamily,
          fontWeight: isBold ? 700 : 500,
          fontStyle: element.fontItalic ? 'italic' : undefined,
          textAlign: element.textAlign ?? 'center',
        }}
        className="min-h-10"
      />
      <div className="flex items-center gap-2">
        <Select
          size="sm"
          label={pick('Font', 'الخط')}
          value={element.fontFamily ?? DRAWING_FONTS[0].family}
          onChange={(fontFamily) => set({ fontFamily })}
          options={DRAWING_FONTS.map(({ family, label }) => ({ value: family as string, label }))}
          className="w-23"
        />
        <span className="text-muted-foreground">Aa</span>
        <Slider
          label={pick('Size', 'الحجم')}
          value={element.fontSize ?? 34}
          onChange={(fontSize) => set({ fontSize })}
          min={16}
          max={72}
          step={1}
          className="h-6 flex-1"
        />
        <output className="w-6 text-end text-muted-foreground tabular-nums">{element.fontSize ?? 34}</output>
      </div>
      <div className="flex items-center gap-0.5">
        <IconButton
          size="sm"
          icon={<Bold />}
          label={pick('Bold', 'عريض')}
          aria-pressed={isBold}
          onClick={() => set({ fontBold: !isBold })}
          className={pressed(isBold)}
        />
        <IconButton
          size="sm"
          icon={<Italic />}
          label={pick('Italic', 'مائل')}
          aria-pressed={Boolean(element.fontItalic)}
          onClick={() => set({ fontItalic: !element.fontItalic })}
          className={pressed(Boolean(element.fontItalic))}
        />
        <span className="mx-1 h-4 border-s" />
        <span dir="ltr" className="flex gap-0.5">
          {SIDES.map(({ side, icon: Icon, en, ar }) => {
            const isOn = (element.textAlign ?? 'center') === side;
            return (
              <IconButton
                key={side}
                size="sm"
                icon={<Icon />}
                label={pick(en, ar)}
                aria-pressed={isOn}
                onClick={() => set({ textAlign: side })}
                className={pressed(isOn)}
              />
            );
          })}
        </span>
        <span className="mx-1 h-4 border-s" />
        <Button
          size="sm"
          variant="ghost"
          title={pick('Box', 'صندوق')}
          aria-pressed={hasBox}
          onClick={() => set({ textBox: !hasBox })}
          className={pressed(hasBox)}
        >
          {pick('BOX', 'صندوق')}
        </Button>
      </div>
      <Swatches
        colors={COLORS}
        value={element.color}
        onPick={(color) => set({ color })}
        className="px-1 py-0.5"
      />
      <div className="flex justify-between">
        <Button
          size="sm"
          variant="ghost"
          onClick={() => canvas.change(deleteText)}
          className="text-danger-text hover:text-danger-text"
        >
          {t('delete')}
        </Button>
        <Button
          size="sm"
          variant="primary"
          title={pick('Confirm', 'تأكيد')}
          onClick={() => canvas.change(confirmText)}
        >
          OK
        </Button>
      </div>
    </div>
  );
}

/*
 * Shows the style menu beside the selected drawing and applies each change to the canvas at once.
 * StyleMenu waits for an open menu with a selected element and then mounts OpenStyleMenu, which
 * works out its place once from where the drawing is seen on the screen. Controls read the one
 * element that is passed in, while their changes go through restyle. Every way out runs through
 * closeMenu, with 'save', 'cancel' or 'keep'; a press outside the canvas and its panels counts as
 * a cancel.
 */
import { Copy, Trash2 } from 'lucide-react';
import { type RefObject, useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { Button } from '../../../core/controls/Button';
import { useOverlayContainer } from '../../../core/page/useOverlayContainer';
import { useStore } from '../../../core/store';
import { useLang, usePick } from '../../../core/texts/lang';
import { showNotice } from '../../../core/texts/notice';
import { DRAWING_COLOR_PALETTE } from '../../../drawing/colors';
import type { DrawingElement, LineStyle } from '../../../drawing/drawingElement';
import { placeElements } from '../../../drawing/follow/placeElements';
import { boundsOf, elementBounds, turnWith } from '../../../drawing/geometry/elementBounds';
import { styleFields } from '../../../drawing/styleFields';
import { toolName } from '../../../drawing/toolNames';
import { useMatchClockStore } from '../../../session/MatchContext';
import { Dial, percent } from '../../controls/Dial';
import { Section } from '../../controls/Section';
import { Swatches } from '../../controls/Swatches';
import { Toggles } from '../../controls/Toggles';
import { CANVAS_WIDTH } from '../../tools/canvasSize';
import { type StyleMenu as OpenMenu, selectedElement } from '../canvasState';
import { restyle } from '../commands';
import { NOTICES } from '../notices';
import { BeamStyle } from './BeamStyle';
import { FollowSections, type FollowSectionsProps } from './FollowSections';
import { closeMenu } from './styling';
import { TextStyle } from './TextStyle';

/**
 * Sets the width of the dialog as well, so that besideDrawing reckons with what is really shown.
 */
const MENU_WIDTH = 288;
const EIGHT_COLORS = DRAWING_COLOR_PALETTE.slice(0, 8);
/**
 * For a drawing that is filled but has no fill opacity of its own.
 */
const FILL_OPACITY = 0.22;

const LINE_STYLES: readonly { style: LineStyle; en: string; ar: string }[] = [
  { style: 'solid', en: 'solid', ar: 'متصل' },
  { style: 'dashed', en: 'dashed', ar: 'متقطع' },
  { style: 'dotted', en: 'dotted', ar: 'منقط' },
  { style: 'block', en: 'block', ar: 'كتل' },
];

/**
 * The least distance to the edge of the window.
 */
const MARGIN = 8;
/** Room for the handles of the drawing. */
const GAP = 20;

/** Beside what the drawing takes of the window's width; one that leaves no room is covered at the end with more of it. */
export function besideDrawing({ left, right }: { left: number; right: number }, windowWidth: number): number {
  // The furthest left edge at which the whole menu still fits: 1070 in a window 1366 wide.
  const last = windowWidth - MARGIN - MENU_WIDTH;
  // The right side is tried first. The lower limit matters for a drawing that ends outside the
  // window on the left: an end at -50 would give -30, and the menu stands at 8.
  if (right + GAP <= last) return Math.max(MARGIN, right + GAP);
  const before = left - GAP - MENU_WIDTH;
  // On the left, a drawing that starts at 1100 puts the menu at 1100 - 20 - 288 = 792. The upper
  // limit holds it in the window when the drawing starts beyond the right edge.
  if (before >= MARGIN) return Math.min(last, before);
  // Neither side has room, so the wider rest decides. From 200 to 1060, 306 are free on the right
  // against 200 on the left, and the menu goes to 1070; from 290 to 1300 it is 66 against 290, and
  // it goes to 8.
  return windowWidth - right > left ? last : MARGIN;
}

/** What the drawing takes of the window's width at this moment. */
function seenWidth(element: DrawingElement, time: number, surface: HTMLElement | null) {
  // Uses the stored element if placing returns an empty list.
  const [placed = element] = placeElements([element], time);
  const { x1, x2, y1, y2 } = elementBounds(placed);
  // The bounds are those of the unturned drawing, so the corners are turned and measured again: a
  // box of 200 by 20, turned by 90 degrees, takes only 20 of the width.
  const corners = [x1, x2].flatMap((x) => [y1, y2].map((y) => turnWith(placed, { x, y })));
  const seen = boundsOf(corners);
  // Without a mounted surface, the canvas is taken to start at 0 and to be shown at its own width,
  // which leaves x as it is.
  const { left, width } = surface?.getBoundingClientRect() ?? new DOMRect(0, 0, CANVAS_WIDTH, 0);
  // Scales from the canvas to the window: the middle of a surface that starts at 100 and is 800
  // wide lies at 500.
  const onScreen = (x: number) => left + (x * width) / CANVAS_WIDTH;
  return { left: onScreen(seen.x1), right: onScreen(seen.x2) };
}

interface StyleMenuProps extends FollowSectionsProps {
  /** Lies on the whole picture. */
  surface: RefObject<HTMLElement | null>;
}

/** The style of the selected drawings, changed in place. "Save" makes one undo step of it, "Cancel" takes it back. */
export function StyleMenu(props: StyleMenuProps) {
  const { canvas } = props;
  const menu = useStore(canvas.state, (now) => now.menu);
  const element = useStore(canvas.state, (now) => (now.menu ? selectedElement(now) : undefined));
  const container = useOverlayContainer();
  // Comes after the hooks, which have to run in the same order on every render.
  if (!menu || !element) return null;
  // The key mounts the menu anew for another element; otherwise it would keep the place it found
  // for the first.
  return createPortal(
    <OpenStyleMenu key={menu.elementId} {...props} menu={menu} element={element} />,
    container,
  );
}

/**
 * What remains in `follow` is just what FollowSections needs, and is passed on to it whole.
 */
function OpenStyleMenu({
  menu,
  element,
  surface,
  ...follow
}: StyleMenuProps & { menu: OpenMenu; element: DrawingElement }) {
  const { canvas } = follow;
  const { t, lang } = useLang();
  const pick = usePick();
  const count = useStore(canvas.state, (now) => now.selectedIds.length);
  const { tool, filled, fillOpacity } = element;
  // Decides which of the controls below are offered for this drawing.
  const has = styleFields(element);
  // Only the store is taken here, without a subscription: the time is read once for the place, and
  // a running clock does not render the whole menu again.
  const clock = useMatchClockStore();
  // It stays there while the drawing changes under it.
  const [left] = useState(() =>
    besideDrawing(seenWidth(element, clock.get().currentTime, surface.current), window.innerWidth),
  );
  // Takes a function, so that a change can depend on the fields of the drawing it is applied to.
  // `set` is for values that are the same for all.
  const change = (part: (now: DrawingElement) => Partial<DrawingElement>) =>
    canvas.change((now) => restyle(now, part));
  const set = (part: Partial<DrawingElement>) => change(() => part);
  // Keeps a fill opacity that the drawing already has, and gives 0.22 to one without.
  const ownFill = (now: DrawingElement) => now.fillOpacity ?? FILL_OPACITY;

  function cancel() {
    canvas.change((now) => closeMenu(now, 'cancel'));
    showNotice(NOTICES.cancelled);
  }
  // The listener below is added only once and would hold on to the cancel of the first render.
  // Through the ref it reaches the latest one.
  const latest = useRef(cancel);
  latest.current = cancel;
  useEffect(() => {
    // The canvas settles a press on itself.
    const onPress = ({ target }: Event) => {
      // A target that is not an element has no `closest` and counts as outside. The dialog below
      // carries data-drawing-panel, so presses on its own controls do not cancel it.
      const isInside =
        target instanceof Element && target.closest('[data-drawing-surface], [data-drawing-panel]');
      if (!isInside) latest.current();
    };
    // Listens in the capture phase, so that a stopPropagation further down cannot hide the press.
    window.addEventListener('pointerdown', onPress, true);
    // The capture flag has to match the one given above, or the listener would not be removed.
    return () => window.removeEventListener('pointerdown', onPress, true);
  }, []);

  const names = {
    color: pick('Color', 'اللون'),
    border: pick('Border', 'الإطار'),
    inside: pick('Inside', 'الداخل'),
    opacity: pick('Opacity', 'الشفافية'),
    fill: pick('Fill', 'التعبئة'),
    line: pick('Line', 'الخط'),
  };
  // React hands events from a portal on to the parents in its own tree. The dialog therefore stops
  // presses and context menus, which would otherwise reach handlers around the canvas.
  return (
    <div
      role="dialog"
      aria-label={pick('Element style', 'نمط العنصر')}
      data-drawing-panel
      onPointerDown={(event) => event.stopPropagation()}
      onContextMenu={(event) => event.stopPropagation()}
      style={{ left, width: MENU_WIDTH }}
      className="fixed top-2 z-[60] max-h-[calc(100vh-1rem)] animate-pop overflow-y-auto rounded-lg border bg-popover text-popover-foreground shadow-xl"
    >
      <header className="flex items-center gap-2 px-3 py-2">
        <h2 className="flex-1 font-semibold">{pick('Element style', 'نمط العنصر')}</h2>
        <span className="text-muted-foreground">
          {count > 1 ? t('selectedCount', { n: count }) : toolName(tool, lang)}
        </span>
      </header>
      <FollowSections {...follow} menu={menu} element={element} />
      <Section>
        <div className="grid grid-cols-[3rem_1fr] items-center gap-x-2 gap-y-2 text-xs">
          <span>{names.color}</span>
          <Swatches
            colors={EIGHT_COLORS}
            title={names.color}
            onPick={(color) => set({ color, borderColor: color })}
          />
          <span>{names.border}</span>
          <Swatches
            colors={EIGHT_COLORS}
            title={names.border}
            value={element.borderColor ?? element.color}
            onPick={(color) => set({ color, borderColor: color })}
          />
          {has.insideColor && (
            <>
              <span>{names.inside}</span>
              <Swatches
                colors={EIGHT_COLORS}
                title={names.inside}
                value={element.fillColor ?? element.color}
                onPick={(color) =>
                  change((now) => ({ fillColor: color, filled: true, fillOpacity: ownFill(now) }))
                }
              />
            </>
          )}
        </div>
      </Section>
      <Section>
        {has.fill && (
          <Toggles
            label={names.fill}
            options={[
              {
                label: pick('FILL', 'تعبئة'),
                isOn: Boolean(filled),
                // The drawing shown in the menu decides the direction for the whole selection,
                // while the opacity is looked up for each drawing.
                onPress: () =>
                  change((now) => (filled ? { filled: false } : { filled: true, fillOpacity: ownFill(now) })),
              },
              {
                label: pick('HOLLOW', 'مفرغ'),
                isOn: false,
                // HOLLOW and SOLID write fixed values and never show as on; FILL alone shows
                // whether the drawing is filled.
                onPress: () => set({ filled: false, fillOpacity: 0 }),
              },
              {
                label: pick('SOLID', 'مصمت'),
                isOn: false,
                onPress: () => set({ filled: true, fillOpacity: 0.45 }),
              },
            ]}
          />
        )}
        {has.line && (
          <Toggles
            label={names.line}
            options={LINE_STYLES.map(({ style, en, ar }) => ({
              label: pick(en, ar),
              isOn: (element.lineStyle ?? 'solid') === style,
              // A drawing without a line style shows 'solid' as chosen, but the field is written
              // only on a press.
              onPress: () => set({ lineStyle: style }),
            }))}
          />
        )}
        <div>
          <Dial
            label={names.opacity}
            value={element.opacity ?? 1}
            onChange={(opacity) => set({ opacity })}
            min={0.1}
            max={1}
            step={0.05}
            shown={percent(element.opacity ?? 1)}
          />
          {has.fill && (
            <Dial
              label={names.inside}
              value={fillOpacity ?? (filled ? FILL_OPACITY : 0)}
              onChange={(value) => set({ fillOpacity: value, filled: value > 0 })}
              min={0}
              max={0.8}
              step={0.04}
              shown={percent(fillOpacity ?? (filled ? FILL_OPACITY : 0))}
            />
          )}
          <Dial
            label={names.border}
            value={element.borderOpacity ?? 1}
            onChange={(borderOpacity) => set({ borderOpacity })}
            min={0.05}
            max={1}
            step={0.05}
            shown={percent(element.borderOpacity ?? 1)}
          />
          {has.width && (
            <Dial
              label={pick('Width', 'السماكة')}
              value={element.strokeWidth ?? 5}
              onChange={(strokeWidth) => set({ strokeWidth })}
              min={1}
              max={24}
              step={1}
              shown={String(element.strokeWidth ?? 5)}
            />
          )}
          <Dial
            label={pick('Rotate', 'الدوران')}
            value={element.rotation ?? 0}
            onChange={(rotation) => set({ rotation })}
            min={-180}
            max={180}
            step={1}
            shown={`${element.rotation ?? 0}°`}
          />
        </div>
      </Section>
      {tool === 'player-beam' && <BeamStyle element={element} set={set} />}
      {tool === 'text' && <TextStyle canvas={canvas} element={element} set={set} />}
      <footer className="sticky bottom-0 grid grid-cols-2 gap-1.5 border-t bg-popover px-3 py-2">
        <Button
          variant="primary"
          size="sm"
          onClick={() => {
            canvas.change((now) => closeMenu(now, 'save'));
            showNotice(NOTICES.saved);
          }}
        >
          {pick('Save', 'حفظ')}
        </Button>
        <Button size="sm" onClick={cancel}>
          {pick('Cancel', 'إلغاء')}
        </Button>
        <Button
          size="sm"
          variant="ghost"
          icon={<Copy />}
          onClick={() => {
            // The menu is closed before the copy is made, so that duplicate starts from a state
            // without an open menu.
            canvas.change((now) => closeMenu(now, 'keep'));
            canvas.duplicate();
          }}
        >
          {pick('Copy Selected', 'نسخ المحدد')}
        </Button>
        <Button
          size="sm"
          variant="ghost"
          icon={<Trash2 />}
          onClick={() => {
            // Closed first, so that no menu is left open for a drawing that is gone. The id comes
            // from the menu of this render, and closing does not change it.
            canvas.change((now) => closeMenu(now, 'keep'));
            canvas.remove(menu.elementId);
          }}
          className="text-danger-text hover:text-danger-text"
        >
          {t('delete')}
        </Button>
      </footer>
    </div>
  );
}

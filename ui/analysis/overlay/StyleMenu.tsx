/*
 * Shows a floating panel that restyles the selected drawings while it is open. The outer component
 * reads the open menu and one element from the canvas store and mounts the panel only while both
 * exist. The values shown here come from that one element, yet a change made here goes through
 * `restyle` to the whole selection, and the store hands the new element back to be shown.
 * `restyle` adds no undo step, so the footer buttons and a press outside all end in `closeMenu`,
 * which is told whether to save, cancel or keep.
 */
import { Copy, Trash2 } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { Button } from '../../core/controls/Button';
import { useOverlayContainer } from '../../core/page/useOverlayContainer';
import { useStore } from '../../core/store';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { DRAWING_COLOR_PALETTE } from '../../drawing/colors';
import type { DrawingElement, LineStyle } from '../../drawing/drawingElement';
import { STYLED_STROKES } from '../../drawing/render/drawElement';
import { toolName } from '../../drawing/toolNames';
import { Dial, percent } from '../controls/Dial';
import { Section } from '../controls/Section';
import { Swatches } from '../controls/Swatches';
import { Toggles } from '../controls/Toggles';
import { BeamStyle } from './BeamStyle';
import { type StyleMenu as OpenMenu, selectedElement } from './canvasState';
import { restyle } from './commands';
import { FollowSections, type FollowSectionsProps } from './FollowSections';
import { NOTICES } from './notices';
import { closeMenu } from './styling';
import { TextStyle } from './TextStyle';

const MENU_WIDTH = 288;
const EIGHT_COLORS = DRAWING_COLOR_PALETTE.slice(0, 8);
/**
 * Both shown and written: a filled element without a `fillOpacity` of its own puts the Inside dial
 * at 0.22, and `ownFill` stores the same number. Two different values would make the fill jump
 * when it is first edited.
 */
const FILL_OPACITY = 0.22;

/**
 * Decides about the fill toggles and the Inside dial together, by the tool of the element that is
 * shown, not by the tools of the others selected with it.
 */
const FILLABLE = new Set([
  'circle',
  'rect',
  'square',
  'triangle',
  'zone',
  'pentagon',
  'triangle-filled',
  'text',
  'connect-nodes',
]);
/** The two kinds beside them dash their lines themselves. */
const LINED = new Set([...STYLED_STROKES, 'connect-nodes', 'vision-cone']);

/**
 * The order here is the order of the buttons. An element without a `lineStyle` counts as solid, so
 * one of them is lit for it too.
 */
const LINE_STYLES: readonly { style: LineStyle; en: string; ar: string }[] = [
  { style: 'solid', en: 'solid', ar: 'متصل' },
  { style: 'dashed', en: 'dashed', ar: 'متقطع' },
  { style: 'dotted', en: 'dotted', ar: 'منقط' },
  { style: 'block', en: 'block', ar: 'كتل' },
];

/** The style of the selected drawings, changed in place. "Save" makes one undo step of it, "Cancel" takes it back. */
export function StyleMenu(props: FollowSectionsProps) {
  const { canvas } = props;
  const menu = useStore(canvas.state, (now) => now.menu);
  // Taken from the selection, not from `menu.elementId`: the element pressed last, or else the
  // first selected one in the list. Each restyle puts a new object in the list, and that is how
  // the controls get their new values.
  const element = useStore(canvas.state, (now) => (now.menu ? selectedElement(now) : undefined));
  const container = useOverlayContainer();
  // Leaving here unmounts the panel, and its listener for presses on the window goes with it.
  if (!menu || !element) return null;
  // The portal moves only the DOM node. React events still bubble to the React parents of this
  // component, which is why the panel stops `pointerdown` and `contextmenu` itself.
  return createPortal(<OpenStyleMenu {...props} menu={menu} element={element} />, container);
}

function OpenStyleMenu({
  menu,
  element,
  ...follow
}: FollowSectionsProps & { menu: OpenMenu; element: DrawingElement }) {
  const { canvas } = follow;
  const { t, lang } = useLang();
  const pick = usePick();
  const count = useStore(canvas.state, (now) => now.selectedIds.length);
  // These steer which sections appear and which toggles are lit. They belong to the shown element;
  // what has to differ from drawing to drawing is read inside `change` instead.
  const { tool, filled, fillOpacity } = element;
  // Calls `part` once for each target, with that target's own current values, and merges the
  // answer into it. Redo is emptied as well, since its lists no longer follow from what is on the
  // canvas.
  const change = (part: (now: DrawingElement) => Partial<DrawingElement>) =>
    canvas.change((now) => restyle(now, part));
  // For values that are the same for all targets. With three drawings selected, a new width of 8
  // is written to all three, whatever each had before.
  const set = (part: Partial<DrawingElement>) => change(() => part);
  // Keeps a different fill strength in each drawing: of two that are filled together, one with 0.6
  // stored stays at 0.6 and one with nothing stored gets 0.22.
  const ownFill = (now: DrawingElement) => now.fillOpacity ?? FILL_OPACITY;

  // Shared by the Cancel button and a press outside, so leaving the panel by pressing elsewhere
  // gives up the changes and says so.
  function cancel() {
    canvas.change((now) => closeMenu(now, 'cancel'));
    showNotice(NOTICES.cancelled);
  }
  // The listener below is added once and would hold on to the `cancel` of the first render. The
  // ref is rewritten at each render, so a press calls the current one.
  const latest = useRef(cancel);
  latest.current = cancel;
  useEffect(() => {
    // The canvas settles a press on itself.
    const onPress = ({ target }: Event) => {
      // Other elements marked as drawing panels count as inside too, not just this one. A target
      // that is no `Element`, such as the document, counts as outside.
      const isInside =
        target instanceof Element && target.closest('[data-drawing-surface], [data-drawing-panel]');
      if (!isInside) latest.current();
    };
    // In the capture phase the window hears the press before the elements under it do, so a
    // `stopPropagation` further down cannot hide it. Removal has to pass `true` as well, or the
    // listener would stay.
    window.addEventListener('pointerdown', onPress, true);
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
  // Fallbacks such as opacity 1, width 5 or rotation 0 are only shown; nothing is stored until a
  // control is used. The Inside dial also sets `filled`: 0.04 turns the fill on, 0 turns it off.
  return (
    <div
      role="dialog"
      aria-label={pick('Element style', 'نمط العنصر')}
      data-drawing-panel
      onPointerDown={(event) => event.stopPropagation()}
      onContextMenu={(event) => event.stopPropagation()}
      style={{ left: `max(8px, min(${menu.x}px, 100vw - ${MENU_WIDTH + 8}px))`, width: MENU_WIDTH }}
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
          <span>{names.inside}</span>
          <Swatches
            colors={EIGHT_COLORS}
            title={names.inside}
            value={element.fillColor ?? element.color}
            onPick={(color) =>
              change((now) => ({ fillColor: color, filled: true, fillOpacity: ownFill(now) }))
            }
          />
        </div>
      </Section>
      <Section>
        {FILLABLE.has(tool) && (
          <Toggles
            label={names.fill}
            options={[
              {
                label: pick('FILL', 'تعبئة'),
                isOn: Boolean(filled),
                // Whether to fill is decided once, by the shown element, so a mixed selection ends
                // up alike. Turning off leaves `fillOpacity` alone: a fill of 0.45 comes back as
                // 0.45 at the next press.
                onPress: () =>
                  change((now) => (filled ? { filled: false } : { filled: true, fillOpacity: ownFill(now) })),
              },
              {
                label: pick('HOLLOW', 'مفرغ'),
                isOn: false,
                // Unlike switching FILL off, this also overwrites the stored strength, so the
                // Inside dial drops to 0.
                onPress: () => set({ filled: false, fillOpacity: 0 }),
              },
              {
                label: pick('SOLID', 'مصمت'),
                isOn: false,
                // Gives all targets the same strength and replaces their own; 0.45 lies within the
                // dial's range of 0 to 0.8.
                onPress: () => set({ filled: true, fillOpacity: 0.45 }),
              },
            ]}
          />
        )}
        {LINED.has(tool) && (
          <Toggles
            label={names.line}
            options={LINE_STYLES.map(({ style, en, ar }) => ({
              label: pick(en, ar),
              isOn: (element.lineStyle ?? 'solid') === style,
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
          {FILLABLE.has(tool) && (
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
          <Dial
            label={pick('Width', 'السماكة')}
            value={element.strokeWidth ?? 5}
            onChange={(strokeWidth) => set({ strokeWidth })}
            min={1}
            max={24}
            step={1}
            shown={String(element.strokeWidth ?? 5)}
          />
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
            // Duplicating selects the copies but leaves `menu` as it is. Without closing first,
            // the panel would stay open and show the first copy.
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
            canvas.change((now) => closeMenu(now, 'keep'));
            // `menu` is the value of this render, so the id is still at hand after the close. If
            // that element is among the selected ones, they all go; otherwise it goes alone.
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

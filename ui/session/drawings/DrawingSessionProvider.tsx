/*
 * Holds the state of the drawing toolbar in a store and offers the operations that change it.
 * Style changes go into the styles of a tool and are stored at once; the other fields last only as
 * long as the provider. Operations on the selected drawing update the style first and then pass
 * the value to the overlay, if one has registered itself. Components read a flattened view in
 * which the style of the current tool is already picked out.
 */
import { createContext, type ReactNode, useContext, useMemo, useState } from 'react';
import { createStore, useStore } from '../../core/store';
import { arrowVariantStyle } from '../../drawing/arrowVariants';
import { factsOf } from '../../drawing/kinds';
import type { TacticalTemplate } from '../../drawing/tactical/templates';
import {
  clampStyleField,
  type DrawingToolStyle,
  defaultToolStyle,
  type RangedStyleField,
  readToolStyles,
  storeToolStyles,
  type ToolStyles,
  toolStyle,
  withToolStyle,
} from '../../drawing/toolStyles';

/** The player under a drawing, as the player-follow tools hand it over. Fractions of the canvas. */
interface TrackSeed {
  elementId: string;
  label: string;
  color: string;
  seed: { x: number; y: number; w: number; h: number };
}

/** What the drawing overlay on screen lets the toolbar do. */
export interface DrawingCanvasActions {
  undo: () => void;
  clearAll: () => void;
  navigateDrawing: (step: number) => void;
  applyColorToSelected: (color: string) => void;
  applyOpacityToSelected: (value: number) => void;
  /**
   * The actions from here on are optional; calls to one that the overlay lacks do nothing.
   */
  applyStrokeWidthToSelected?: (value: number) => void;
  applyRingScaleToSelected?: (value: number) => void;
  applyLinkWidthToSelected?: (value: number) => void;
  applyTacticalTemplate?: (template: TacticalTemplate) => void;
  saveTacticalTemplate?: (name: string) => boolean;
  /** The drawings of the frame in sight, without handles. */
  takePicture?: () => Promise<ImageBitmap>;
}

interface SessionState {
  tool: string;
  arrowVariant: string;
  bindTrackId: string | null;
  selectedSeed: TrackSeed | null;
  trackArmed: boolean;
  /** Seconds that playback pauses to reveal a drawing. */
  revealPauseSec: number;
  styles: ToolStyles;
}

const FIRST_ARROW = 'solid';

function createDrawingSession() {
  const session = createStore<SessionState>({
    tool: 'select',
    arrowVariant: FIRST_ARROW,
    bindTrackId: null,
    selectedSeed: null,
    trackArmed: false,
    revealPauseSec: 1.8,
    styles: readToolStyles(),
  });
  // Lives outside the store, so an overlay that comes or goes causes no render.
  let canvas: DrawingCanvasActions | null = null;

  const set = (change: Partial<SessionState>) => session.update((state) => ({ ...state, ...change }));

  // Writes to the current tool unless another is named. The state is read again after the update,
  // so that what gets stored includes the change.
  function setStyle(change: Partial<DrawingToolStyle>, tool = session.get().tool) {
    set({ styles: withToolStyle(session.get().styles, tool, change) });
    storeToolStyles(session.get().styles);
  }

  // Returns the clamped value, so that callers can give the overlay the same number that went into
  // the style.
  function setRanged(field: RangedStyleField, value: number): number {
    const clamped = clampStyleField(field, value);
    setStyle({ [field]: clamped });
    return clamped;
  }

  const setActiveColor = (color: string) => setStyle({ color });

  return {
    session,
    operations: {
      setTool: (tool: string) => set({ tool }),
      setArrowVariant(arrowVariant: string) {
        const { tool, ...style } = arrowVariantStyle(arrowVariant);
        // Names the tool of the variant, since the session still has the old one until the next
        // line.
        setStyle(style, tool);
        set({ arrowVariant, tool });
      },
      setBindTrackId: (bindTrackId: string | null) => set({ bindTrackId }),
      setSelectedSeed: (selectedSeed: TrackSeed | null) => set({ selectedSeed }),
      setTrackArmed: (trackArmed: boolean) => set({ trackArmed }),
      setRevealPauseSec: (revealPauseSec: number) => set({ revealPauseSec }),
      setActiveColor,
      setShineColor: (shineColor: string) => setStyle({ shineColor }),
      // `void` drops the clamped number that `setRanged` returns.
      setOpacity: (value: number) => void setRanged('opacity', value),
      setMagnifierZoom: (value: number) => void setRanged('magnifierZoom', value),
      setFilled: (filled: boolean) => setStyle({ filled }),
      setLineStyle: (lineStyle: string) => setStyle({ lineStyle }),
      setFormationMode: (formationMode: string) => setStyle({ formationMode }),
      resetToolStyle() {
        const { tool } = session.get();
        setStyle(defaultToolStyle(tool));
        // For the other tools their own defaults are the whole reset, and the marked arrow stays
        // as it was.
        if (!factsOf(tool).sharesArrowStyle) return;
        // The kind of arrow is one of its settings, and has to be the one that is marked.
        const { tool: arrow, ...style } = arrowVariantStyle(FIRST_ARROW);
        setStyle(style);
        // Someone who resets while measuring goes on measuring; from any other arrow tool, such as
        // the lob, the tool changes to that of the first arrow.
        set({ arrowVariant: FIRST_ARROW, tool: tool === 'measure' ? tool : arrow });
      },
      getToolStyle: (tool: string) => toolStyle(session.get().styles, tool),

      // The overlay hands itself over here, and null takes it away again; there is one at a time,
      // and a later one replaces it.
      registerActions(actions: DrawingCanvasActions | null) {
        canvas = actions;
      },
      undo: () => canvas?.undo(),
      clearAll: () => canvas?.clearAll(),
      navigateDrawing: (step: number) => canvas?.navigateDrawing(step),
      // The style changes even with nothing selected or no overlay, so the next drawing gets the
      // colour too.
      applyColorToSelected(color: string) {
        setActiveColor(color);
        canvas?.applyColorToSelected(color);
      },
      applyOpacityToSelected(value: number) {
        const opacity = setRanged('opacity', value);
        canvas?.applyOpacityToSelected(opacity);
      },
      applyStrokeWidthToSelected(value: number) {
        const strokeWidth = setRanged('strokeWidth', value);
        canvas?.applyStrokeWidthToSelected?.(strokeWidth);
      },
      applyRingScaleToSelected(value: number) {
        const ringScale = setRanged('ringScale', value);
        canvas?.applyRingScaleToSelected?.(ringScale);
      },
      applyLinkWidthToSelected(value: number) {
        const linkWidth = setRanged('linkWidth', value);
        canvas?.applyLinkWidthToSelected?.(linkWidth);
      },
      applyTacticalTemplate: (template: TacticalTemplate) => canvas?.applyTacticalTemplate?.(template),
      // False stands for both cases: no overlay, or one that can't save templates.
      saveTacticalTemplate: (name: string) => canvas?.saveTacticalTemplate?.(name) ?? false,
      // Gives undefined instead of a promise when no overlay can take the picture.
      takePicture: () => canvas?.takePicture?.(),
    },
  };
}

function sessionValue({ styles, ...state }: SessionState) {
  // The colour leaves the style here and is handed out as `activeColor`, so `drawStyle` has none.
  const { color: activeColor, ...style } = toolStyle(styles, state.tool);
  return {
    ...state,
    activeColor,
    shineColor: style.shineColor,
    drawStyle: { ...style, revealPauseSec: state.revealPauseSec },
    useGlintChrome: true as const,
  };
}

type DrawingSession = ReturnType<typeof createDrawingSession>;
export type DrawingSessionContextValue = ReturnType<typeof sessionValue> & DrawingSession['operations'];

const DrawingSessionContext = createContext<DrawingSessionContextValue | null>(null);

/** What outlives one drawing: the tool, its style, and the way from the toolbar to the overlay on screen. */
export function DrawingSessionProvider({ children }: { children: ReactNode }) {
  // Passed as an initializer, so later renders keep the same store and operations and don't read
  // the stored styles again.
  const [{ session, operations }] = useState(createDrawingSession);
  const state = useStore(session, (now) => now);
  // A new object for each change of state, while the operations inside keep their identity and can
  // serve as hook dependencies.
  const value = useMemo(() => ({ ...sessionValue(state), ...operations }), [state, operations]);
  return <DrawingSessionContext value={value}>{children}</DrawingSessionContext>;
}

export function useDrawingSession(): DrawingSessionContextValue {
  const value = useContext(DrawingSessionContext);
  if (!value) throw new Error('useDrawingSession must be used within DrawingSessionProvider');
  return value;
}

/**
 * Gives null outside the provider, for components that also work without a drawing session.
 */
export const useOptionalDrawingSession = () => useContext(DrawingSessionContext);

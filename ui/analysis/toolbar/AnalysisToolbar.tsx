/*
 * Lays out the drawing tools in groups, followed by the tactics palette, the select tool, steps
 * between drawings, undo, screenshot and clearing. The groups are worked out once, when the module
 * loads, from the keys of the settings table. The toolbar holds no state of its own: the active
 * tool and the actions come from the drawing session, and buttons only call back into it. Without
 * a video the whole bar is inert and faded.
 */
import { Camera, ChevronLeft, ChevronRight, Trash2, Undo2 } from 'lucide-react';
import { memo, type ReactNode } from 'react';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { factsOf, type ToolbarKind } from '../../drawing/kinds';
import { toolName } from '../../drawing/toolNames';
import { TOOLBAR_SETTINGS } from '../../drawing/tools/analysisTools';
import { useDrawingSession } from '../../session/drawings/DrawingSessionProvider';
import { useVideoSource } from '../../session/videos/VideoSourceProvider';
import { saveAnalysisScreenshot } from './saveScreenshot';
import { TacticalPalette } from './TacticalPalette';
import { ToolButton } from './ToolButton';
import { ToolSettingsPopover } from './ToolSettingsPopover';

/**
 * Kept outside the component, so that the popover gets the same array at each render.
 */
const TACTICAL_SETTINGS = ['color', 'stroke', 'revealPause'];

/** Behind these tools a gap sets the next group off. */
const ENDS_GROUP: readonly ToolbarKind[] = ['connect-nodes', 'arrow', 'text'];

/**
 * Splits the tools into groups in the order of the keys in TOOLBAR_SETTINGS, so moving a key there
 * moves its button. A tool listed in ENDS_GROUP is the last of its group: with the keys a, arrow,
 * b the result is [[a, arrow], [b]].
 */
const toolGroups = (Object.keys(TOOLBAR_SETTINGS) as ToolbarKind[]).reduce<ToolbarKind[][]>(
  (groups, tool) => {
    // There is a last group at every step, since the reduction starts with one empty group.
    groups.at(-1)!.push(tool);
    // Opens the next group at once. If the very last key were one of these tools, an empty group
    // would remain and be drawn as an empty rail.
    if (ENDS_GROUP.includes(tool)) groups.push([]);
    return groups;
  },
  [[]],
);

interface ToolbarActionButtonProps {
  title: string;
  onClick: () => void;
  /**
   * Marks an action that takes something away; it changes only the classes, and asks for no
   * confirmation.
   */
  danger?: boolean;
  children: ReactNode;
}

/**
 * The button shows just an icon, so the title also serves as its name for screen readers.
 */
const ToolbarActionButton = ({ title, onClick, danger, children }: ToolbarActionButtonProps) => (
  <button
    type="button"
    title={title}
    aria-label={title}
    onClick={onClick}
    className={cx(
      'glint-action-btn grid size-6.5 shrink-0 place-items-center rounded-sm text-muted-foreground hover:bg-foreground/7 hover:text-foreground [&_svg]:size-4',
      danger && 'is-danger focus-visible:text-danger-text hover:text-danger-text',
    )}
  >
    {children}
  </button>
);

const Divider = () => <span className="glint-toolbar-divider mx-1 h-8 w-px shrink-0 bg-border unnamed:h-5" />;

/** The tools that draw on the video, and what can be done with all that was drawn. */
export const AnalysisToolbar = memo(function AnalysisToolbar() {
  // The component takes no props, so memo keeps it from rendering along with its parent; it
  // renders again when something read by these hooks changes.
  const { t, lang } = useLang();
  const pick = usePick();
  const { videoSrc } = useVideoSource();
  // The arrow button works through arrowVariant, not through its own kind: a press sets the
  // remembered variant again, and the button counts as active for each tool whose facts say that
  // it shares the arrow style. Other buttons compare their kind with the tool directly.
  const { tool, setTool, arrowVariant, setArrowVariant, undo, clearAll, navigateDrawing, takePicture } =
    useDrawingSession();
  // Its button stands for all arrows, and picks the one that was chosen last.
  const isArrow = (kind: ToolbarKind) => kind === 'arrow';
  // An inert element takes neither presses nor focus, so no button in the bar needs its own check
  // for a video.
  return (
    <div
      role="toolbar"
      aria-label={t('draw')}
      inert={!videoSrc}
      className={cx(
        'glint-toolbar-shell @container/drawing-tools shrink-0 bg-card max-md:overflow-x-auto',
        !videoSrc && 'opacity-45',
      )}
    >
      <div className="flex h-14 items-center border-b px-1 unnamed:h-10">
        {toolGroups.map((group, index) => (
          <div
            key={index}
            className="glint-toolbar-rail me-1.5 flex max-w-80 flex-auto not-first:max-w-50 unnamed:me-1 unnamed:min-w-0 unnamed:flex-initial"
          >
            {group.map((kind) => (
              <ToolButton
                key={kind}
                tool={kind}
                label={toolName(kind, lang)}
                settings={TOOLBAR_SETTINGS[kind]}
                active={isArrow(kind) ? Boolean(factsOf(tool).sharesArrowStyle) : kind === tool}
                onPick={() => (isArrow(kind) ? setArrowVariant(arrowVariant) : setTool(kind))}
              />
            ))}
          </div>
        ))}
        <Divider />
        {/* What stands for itself here does not grow with the window. */}
        <div className="flex min-w-14 shrink-0 unnamed:min-w-0">
          <TacticalPalette settings={<ToolSettingsPopover opts={TACTICAL_SETTINGS} wide />} />
        </div>
        <Divider />
        <div className="flex shrink-0">
          <ToolButton
            tool="select"
            label={t('glintSelect')}
            active={tool === 'select'}
            onPick={() => setTool('select')}
          />
        </div>
        {/* Earlier is left, as on the timeline. */}
        <div dir="ltr" className="mx-1 shrink-0 text-center text-2xs text-muted-foreground leading-4">
          <div className="flex">
            <ToolbarActionButton title={t('glintPrevDrawing')} onClick={() => navigateDrawing(-1)}>
              <ChevronLeft />
            </ToolbarActionButton>
            <ToolbarActionButton title={t('glintNextDrawing')} onClick={() => navigateDrawing(1)}>
              <ChevronRight />
            </ToolbarActionButton>
          </div>
          <span className="unnamed:hidden">{pick('Nav', 'تنقّل')}</span>
        </div>
        <Divider />
        <ToolbarActionButton title={t('undo')} onClick={undo}>
          <Undo2 />
        </ToolbarActionButton>
        <ToolbarActionButton title={t('glintShot')} onClick={() => void saveAnalysisScreenshot(takePicture)}>
          <Camera />
        </ToolbarActionButton>
        <ToolbarActionButton title={t('glintClearAll')} onClick={clearAll} danger>
          <Trash2 />
        </ToolbarActionButton>
      </div>
    </div>
  );
});

/*
 * Draws the bar above the pitch: tools, colours, history, export, formations, the pitch view, the
 * ball and the window buttons. Apart from the actions that come in as props, a click hands act a
 * function from the old editor to the new one, and the buttons light up or lock according to the
 * result. Which menu is open is part of that shared editor too, not of the menus. An export locks
 * the controls that change the board, while fullscreen and close stay usable.
 */
import {
  BrushCleaning,
  ChevronDown,
  Circle,
  Clapperboard,
  Eraser,
  Image,
  Maximize,
  Minimize,
  MousePointer2,
  PaintBucket,
  Pencil,
  PictureInPicture2,
  Plus,
  Redo2,
  Square,
  Triangle,
  Type,
  Undo2,
  Volleyball,
  X,
} from 'lucide-react';
import type { ReactNode } from 'react';
import { Popover } from '../../core/controls/Popover';
import { Select } from '../../core/controls/Select';
import { usePick } from '../../core/texts/lang';
import { BOARD_LAYOUTS, BOARD_TEAM_COLORS, type BoardLayout, type BoardTeam } from '../board';
import {
  addOrSelectBall,
  applyFormation,
  changeLayout,
  chooseTool,
  clearDrawings,
  teamName,
} from '../editor/boardEdits';
import { type ArrowKind, type BoardTool, currentFrame, type Editor, type ShapeKind } from '../editor/editor';
import { redo, undo } from '../editor/history';
import { formationsForSport } from '../formations';
import { useBoardDesk, useEditor } from './boardDesk';
import { Swatches, ToolButton, useKindNames } from './controls';
import { ArrowKindIcon, LineIcon, LinkIcon, VisionIcon, ZoneIcon } from './icons';

/**
 * Besides giving the icons, this record is the list of shapes: isShape tests against its keys, and
 * the menu shows them in this order. The Record type demands an icon for each ShapeKind, so a new
 * kind does not compile until it is added here.
 */
const SHAPE_ICONS: Record<ShapeKind, ReactNode> = {
  rect: <Square />,
  circle: <Circle />,
  triangle: <Triangle />,
  zone: <ZoneIcon />,
};
/**
 * The order of the entries in the arrow menu. The type does not check that the list is complete,
 * so a new ArrowKind has to be added here by hand to be offered.
 */
const ARROW_KINDS: readonly ArrowKind[] = ['ground', 'high', 'curve', 'dotted'];
/**
 * The key test also narrows the type: 'circle' is a key of the record and passes as a ShapeKind,
 * while 'pen' is not and stays a plain tool.
 */
const isShape = (tool: BoardTool): tool is ShapeKind => tool in SHAPE_ICONS;
const MENU = 'flex w-auto gap-0 p-1';
const ENTRY = 'h-13 w-14 max-[1300px]:h-13 max-[1300px]:w-14';

/**
 * Placed absolutely, so the arrow takes no room in the button and does not push its icon or name
 * aside.
 */
const Down = () => (
  <ChevronDown
    strokeWidth={3.2}
    className="absolute start-[calc(50%+10px)] top-3 size-2.25! max-[1300px]:start-auto max-[1300px]:end-0 max-[1300px]:top-4"
  />
);

/**
 * The line at the start separates a group from the one before it, and the first group goes
 * without. That works because first-of-type counts elements of the same tag: the title in front of
 * the groups is a span, so the first group is still the first div.
 */
const Group = ({ children }: { children: ReactNode }) => (
  <div className="flex shrink-0 items-center border-s ps-1.5 first-of-type:border-s-0 first-of-type:ps-0 max-[1300px]:ps-0.75">
    {children}
  </div>
);

function ToolButtons() {
  const pick = usePick();
  const { act } = useBoardDesk();
  const tool = useEditor((editor) => editor.tool);
  // Just an export locks the tools. Playback leaves them enabled, so a tool can be chosen while
  // the board moves.
  const disabled = useEditor((editor) => editor.isExporting);
  // A plain function that returns an element, not a component. A component defined in here would
  // be a new type on each render and would mount its buttons anew. The label falls back to the
  // name, and a tool that needs a longer explanation passes its own, as Vision and Text do.
  const button = (own: BoardTool, icon: ReactNode, name: string, label = name) => (
    <ToolButton
      icon={icon}
      name={name}
      label={label}
      isOn={tool === own}
      disabled={disabled}
      onClick={() => act((editor) => chooseTool(editor, own))}
    />
  );
  return (
    <>
      {button('select', <MousePointer2 />, pick('Select', 'تحديد'))}
      {button('eraser', <Eraser />, pick('Eraser', 'ممحاة'))}
      {button('pen', <Pencil />, pick('Pen', 'قلم'))}
      {button('line', <LineIcon />, pick('Line', 'خط'))}
      <ArrowMenu />
      <ShapesMenu />
      {button('connect', <LinkIcon />, pick('Link', 'ربط'))}
      {button(
        'vision',
        <VisionIcon />,
        pick('Vision', 'رؤية'),
        pick('Vision — tap player, drag tip', 'الرؤية — اضغط اللاعب واسحب الطرف'),
      )}
      {button('text', <Type />, pick('Text', 'نص'), pick('On-pitch text', 'نص على الملعب'))}
    </>
  );
}

function ArrowMenu() {
  const pick = usePick();
  const names = useKindNames();
  const { act } = useBoardDesk();
  // Remembered apart from the tool, so the button goes on showing the last chosen arrow while
  // another tool is in use.
  const kind = useEditor((editor) => editor.arrowKind);
  const isOn = useEditor((editor) => editor.tool === 'arrow');
  // One field holds the name of the open menu, so opening this one closes the shapes menu and two
  // cannot be open together. Opening also chooses the arrow tool. A close request clears the field
  // just when it still names this menu: if 'shape' has already taken its place, the editor is
  // returned unchanged and the other menu stays open.
  const isOpen = useEditor((editor) => editor.openMenu === 'arrow');
  const disabled = useEditor((editor) => editor.isExporting);
  return (
    <Popover
      open={isOpen}
      onOpenChange={(open) =>
        act((editor) =>
          open
            ? { ...chooseTool(editor, 'arrow'), openMenu: 'arrow' }
            : editor.openMenu === 'arrow'
              ? { ...editor, openMenu: null }
              : editor,
        )
      }
      className={MENU}
      trigger={
        <ToolButton
          icon={<ArrowKindIcon kind={kind} />}
          label={pick('Arrow', 'سهم')}
          name={pick('Arrow', 'سهم')}
          isOn={isOn}
          disabled={disabled}
        >
          <Down />
        </ToolButton>
      }
    >
      {ARROW_KINDS.map((own) => (
        <ToolButton
          key={own}
          icon={<ArrowKindIcon kind={own} />}
          label={names[own]}
          name={names[own]}
          keepsName
          isOn={own === kind}
          className={ENTRY}
          onClick={() => act((editor) => ({ ...chooseTool(editor, 'arrow'), arrowKind: own }))}
        />
      ))}
    </Popover>
  );
}

function ShapesMenu() {
  const pick = usePick();
  const { act } = useBoardDesk();
  const kind = useEditor((editor) => editor.shapeKind);
  // Lit for whichever shape is the current tool, since the four shapes share this one button.
  const isOn = useEditor((editor) => isShape(editor.tool));
  // Filling is a setting beside the tool. Its entry flips the flag and leaves both the tool and
  // the chosen shape as they were.
  const isFilled = useEditor((editor) => editor.isFilled);
  const isOpen = useEditor((editor) => editor.openMenu === 'shape');
  const disabled = useEditor((editor) => editor.isExporting);
  const names: Record<ShapeKind, string> = {
    rect: pick('Box', 'مربع'),
    circle: pick('Circle', 'دائرة'),
    triangle: pick('Triangle', 'مثلث'),
    zone: pick('Zone', 'منطقة'),
  };
  // Takes the wished state first and returns the function that act needs.
  const toggle = (open: boolean) => (editor: Editor) => {
    // As in the arrow menu, closing touches the field only while it names this menu, so a late
    // close cannot shut the other one.
    if (!open) return editor.openMenu === 'shape' ? { ...editor, openMenu: null } : editor;
    // Opening keeps a shape that is already the tool and otherwise goes back to the last one used:
    // with the pen active and shapeKind 'circle', the tool becomes 'circle'. Without this the menu
    // would be open while a tool outside it was still active.
    return {
      ...chooseTool(editor, isShape(editor.tool) ? editor.tool : editor.shapeKind),
      openMenu: 'shape' as const,
    };
  };
  return (
    <Popover
      open={isOpen}
      onOpenChange={(open) => act(toggle(open))}
      className={MENU}
      trigger={
        <ToolButton
          icon={SHAPE_ICONS[kind]}
          label={pick('Shapes', 'أشكال')}
          name={pick('Shapes', 'أشكال')}
          isOn={isOn}
          disabled={disabled}
        >
          <Down />
        </ToolButton>
      }
    >
      {(Object.keys(SHAPE_ICONS) as ShapeKind[]).map((own) => (
        <ToolButton
          key={own}
          icon={SHAPE_ICONS[own]}
          label={names[own]}
          name={names[own]}
          keepsName
          isOn={isOn && own === kind}
          className={ENTRY}
          onClick={() => act((editor) => ({ ...chooseTool(editor, own), shapeKind: own }))}
        />
      ))}
      <div className="mx-1 my-1.5 w-px bg-border" />
      <ToolButton
        icon={<PaintBucket />}
        label={pick('Fill', 'تعبئة')}
        name={pick('Fill', 'تعبئة')}
        keepsName
        isOn={isFilled}
        className={ENTRY}
        onClick={() => act((editor) => ({ ...editor, isFilled: !editor.isFilled }))}
      />
    </Popover>
  );
}

const PICKER =
  'h-9 w-auto gap-1.5 border-transparent bg-transparent px-2 font-medium hover:bg-foreground/7 disabled:opacity-40 max-[1300px]:h-10 max-[1300px]:gap-1 max-[1300px]:px-1 max-[1300px]:text-xs max-[1140px]:px-1.5 max-[1140px]:[&>svg]:hidden';

/**
 * One component serves both teams, and the team decides the title, the dot's colour and which
 * formation is read and applied. The labels are fixed to left-to-right, so their parts keep their
 * order on an Arabic page.
 */
function FormationPicker({ team }: { team: BoardTeam }) {
  const pick = usePick();
  const { act } = useBoardDesk();
  // The choices depend on the sport, so the list is built from the editor's sport instead of being
  // fixed.
  const sport = useEditor((editor) => editor.sport);
  const id = useEditor((editor) => editor.formations[team]);
  const disabled = useEditor((editor) => editor.isExporting);
  const { en, ar } = teamName(team);
  return (
    <Select
      value={id}
      label={pick(en, ar)}
      title={pick(en, ar)}
      disabled={disabled}
      onChange={(formation) => act((editor) => applyFormation(editor, formation, team))}
      options={formationsForSport(sport).map(({ id, label }) => ({
        value: id,
        label: (
          <span dir="ltr" className="flex items-center gap-1.5 tabular-nums">
            <span className="size-2.5 rounded-full" style={{ background: BOARD_TEAM_COLORS[team] }} />
            {label}
          </span>
        ),
      }))}
      className={PICKER}
    />
  );
}

function LayoutPicker() {
  const pick = usePick();
  const { act } = useBoardDesk();
  const layout = useEditor((editor) => editor.layout);
  const disabled = useEditor((editor) => editor.isExporting);
  // BOARD_LAYOUTS gives the order of the choices and this record their words. The Record type
  // makes a layout without a name a compile error.
  const names: Record<BoardLayout, string> = {
    horizontal: pick('Full', 'كامل'),
    half: pick('Half', 'نصف'),
    vertical: pick('Vert', 'عمودي'),
  };
  return (
    <Select
      value={layout}
      label={pick('Pitch view', 'عرض الملعب')}
      title={pick('Pitch view', 'عرض الملعب')}
      disabled={disabled}
      onChange={(next) => act((editor) => changeLayout(editor, next))}
      options={BOARD_LAYOUTS.map((value) => ({ value, label: names[value] }))}
      className={PICKER}
    />
  );
}

function HistoryButtons() {
  const pick = usePick();
  const { act } = useBoardDesk();
  // Undo and redo wait for playback as well as export, because they would exchange the board while
  // it is being played. Clearing the drawings waits for the export alone.
  const isBusy = useEditor(({ isPlaying, isExporting }) => isPlaying || isExporting);
  // An empty list means there is nothing to go back to, and the button is locked instead of doing
  // nothing when pressed.
  const canUndo = useEditor((editor) => editor.undo.length > 0);
  const canRedo = useEditor((editor) => editor.redo.length > 0);
  const isExporting = useEditor((editor) => editor.isExporting);
  return (
    <>
      <ToolButton
        icon={<Undo2 />}
        label={pick('Undo', 'تراجع')}
        disabled={isBusy || !canUndo}
        onClick={() => act(undo)}
      />
      <ToolButton
        icon={<Redo2 />}
        label={pick('Redo', 'إعادة')}
        disabled={isBusy || !canRedo}
        onClick={() => act(redo)}
      />
      <ToolButton
        icon={<BrushCleaning />}
        label={pick('Clear drawings', 'مسح الرسوم')}
        disabled={isExporting}
        onClick={() => act((editor) => clearDrawings(editor, performance.now()))}
      />
    </>
  );
}

/**
 * These are the actions that reach beyond the editor's state, such as saving, the browser's
 * fullscreen and leaving the board. They come from the screen around the toolbar, while the rest
 * is read and changed through the desk.
 */
interface ToolbarProps {
  onSaveImage: () => void;
  onSaveVideo: () => void;
  isFullscreen: boolean;
  onToggleFullscreen: () => void;
  onClose: () => void;
}

export function BoardToolbar(props: ToolbarProps) {
  const pick = usePick();
  const { act } = useBoardDesk();
  // Choosing a swatch copies the editor with the new colour and nothing else, so the current tool
  // stays chosen.
  const color = useEditor((editor) => editor.color);
  const isExporting = useEditor((editor) => editor.isExporting);
  // A video needs at least two frames, since a single one has no movement to show. The still image
  // has no such condition.
  const frameCount = useEditor((editor) => editor.frames.length);
  // The wish to show the source is kept apart from whether there is one. The flag may be set
  // without a picture, so the button lights up just when both hold, and without a source it is
  // locked.
  const hasSource = useEditor((editor) => editor.frameUrl !== null);
  const showSource = useEditor((editor) => editor.showSource);
  // Changes the icon and the label but not the action: the same function adds a ball or selects
  // the one that is there.
  const hasBall = useEditor((editor) => currentFrame(editor).ball !== null);
  return (
    <div className="flex border-b bg-card px-1.5 max-[1300px]:px-1">
      <div className="flex min-h-[55px] min-w-0 flex-1 flex-wrap items-center gap-x-1.5 max-[1300px]:min-h-[43px] max-[1300px]:gap-x-0.75">
        <span className="px-2 font-semibold text-base max-[1440px]:hidden">{pick('Board', 'اللوحة')}</span>
        <Group>
          <ToolButtons />
        </Group>
        <Group>
          <Swatches
            chosen={color}
            disabled={isExporting}
            onChoose={(color) => act((editor) => ({ ...editor, color }))}
            className="max-[1140px]:w-[25px] max-[1300px]:w-8.5"
          />
        </Group>
        <Group>
          <HistoryButtons />
        </Group>
        <Group>
          <ToolButton
            icon={<Image />}
            name="PNG"
            label="PNG"
            disabled={isExporting}
            onClick={props.onSaveImage}
          />
          <ToolButton
            icon={<Clapperboard />}
            name={pick('Video', 'فيديو')}
            label={pick('Video', 'فيديو')}
            disabled={isExporting || frameCount < 2}
            onClick={props.onSaveVideo}
          />
          <ToolButton
            icon={<PictureInPicture2 />}
            name={pick('Source', 'المصدر')}
            label={pick('Source', 'المصدر')}
            isOn={hasSource && showSource}
            disabled={isExporting || !hasSource}
            onClick={() => act((editor) => ({ ...editor, showSource: !editor.showSource }))}
          />
        </Group>
        <Group>
          <FormationPicker team="home" />
          <FormationPicker team="away" />
          <LayoutPicker />
        </Group>
        <div className="ms-auto flex shrink-0 items-center border-s ps-1.5 max-[1300px]:ps-0.75">
          <ToolButton
            icon={hasBall ? <Volleyball /> : <Plus />}
            label={hasBall ? pick('Ball', 'الكرة') : pick('+ Ball', '+ الكرة')}
            disabled={isExporting}
            onClick={() => act(addOrSelectBall)}
          />
          <ToolButton
            icon={props.isFullscreen ? <Minimize /> : <Maximize />}
            label={pick('Fullscreen', 'ملء الشاشة')}
            isOn={props.isFullscreen}
            onClick={props.onToggleFullscreen}
          />
        </div>
      </div>
      <ToolButton
        icon={<X />}
        label={pick('Close', 'إغلاق')}
        onClick={props.onClose}
        className="ms-2.5 mt-1 max-[1300px]:ms-1.5 max-[1300px]:mt-0.5"
      />
    </div>
  );
}

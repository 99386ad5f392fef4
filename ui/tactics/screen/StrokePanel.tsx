/*
 * Shows the controls for one drawing: some for every tool, some just for text or arrows. Each
 * control reads the stroke prop, fills in a default where a field is unset, and sends its change
 * through act to an edit function. Dials that change continuously add a tag such as 'rotation' or
 * 'scale', so that changes of one kind can be told from another. Shares and scales are stored as
 * fractions but shown and dragged as whole percentages.
 */
import { Select } from '../../core/controls/Select';
import { useAskText } from '../../core/controls/useAskText';
import { usePick } from '../../core/texts/lang';
import { type BoardStroke, FONT_SIZE } from '../board';
import { arrowKindOf, changeArrowKind, changeStroke, deleteSelectedStroke } from '../editor/boardEdits';
import { type ArrowKind, currentIndex } from '../editor/editor';
import { hideStrokeFromHere } from '../editor/frameList';
import { useBoardDesk, useEditor } from './boardDesk';
import { ActButton, Dial, Title, ToolButton, useKindNames } from './controls';
import { ArrowKindIcon } from './icons';
import { PanelEnd } from './panelParts';

/** Where it lies does not show. */
type PanelStroke = Omit<BoardStroke, 'points'>;

/**
 * Rounding removes the tail of binary fractions: 0.55 * 100 is 55.00000000000001 in JavaScript and
 * becomes 55, a value that fits the dial's steps.
 */
const percent = (part: number) => Math.round(part * 100);

/**
 * The text is changed in a question that opens on demand, while its size is changed directly. The
 * question element has to stay in the output, since ask and question come as a pair from one hook.
 */
function TextControls({ stroke }: { stroke: PanelStroke }) {
  const pick = usePick();
  const { act } = useBoardDesk();
  const [ask, question] = useAskText();
  const title = pick('Edit text', 'تعديل النص');
  const edit = async () => {
    // A missing answer and one of nothing but spaces both end up falsy here, so the stroke keeps
    // its old text. Line breaks inside the text survive; trim removes just the outer ones.
    const text = (await ask({ title, text: stroke.text, hasLines: true }))?.trim();
    if (text) act((editor) => changeStroke(editor, { text }));
  };
  // Strokes without a size of their own show FONT_SIZE. The dial moves by 0.2, hence the one
  // decimal in the shown value.
  const size = stroke.fontSize ?? FONT_SIZE;
  return (
    <>
      <ActButton onClick={edit}>{title}</ActButton>
      <Dial
        label={pick('Size', 'الحجم')}
        shown={size.toFixed(1)}
        value={size}
        min={2}
        max={8}
        step={0.2}
        onChange={(fontSize) => act((editor) => changeStroke(editor, { fontSize }, 'size'))}
      />
      {question}
    </>
  );
}

/**
 * The buttons follow the key order of useKindNames, so a kind without a name there gets no button.
 * The pressed one is found through arrowKindOf, which works the kind out from the stroke.
 */
function ArrowKinds({ stroke }: { stroke: PanelStroke }) {
  const { act } = useBoardDesk();
  const names = useKindNames();
  return (
    <div className="me-1 flex shrink-0">
      {(Object.keys(names) as ArrowKind[]).map((kind) => (
        <ToolButton
          key={kind}
          icon={<ArrowKindIcon kind={kind} />}
          label={names[kind]}
          name={names[kind]}
          keepsName
          isOn={arrowKindOf(stroke) === kind}
          onClick={() => act((editor) => changeArrowKind(editor, kind))}
          className="h-11"
        />
      ))}
    </div>
  );
}

/**
 * The dials work in percent and the stroke in fractions: dragging Delay to 25 stores 0.25, which
 * percent turns back into 25. Duration is left out for 'instant'; choosing that sends just the
 * appear field, with no new length.
 */
function Appearance({ stroke }: { stroke: PanelStroke }) {
  const pick = usePick();
  const { act } = useBoardDesk();
  // These defaults are for display: a stroke with none of the fields shows Draw in, 0% and 60%,
  // and nothing is written until a control is used.
  const { appear = 'draw', appearDelay = 0, appearLength = 0.6 } = stroke;
  return (
    <>
      <Select
        label={pick('Appear', 'الظهور')}
        title={pick('Appear', 'الظهور')}
        value={appear}
        onChange={(next) => act((editor) => changeStroke(editor, { appear: next }))}
        options={[
          { value: 'draw', label: pick('Draw in', 'رسم تدريجي') },
          { value: 'fade', label: pick('Fade in', 'ظهور تدريجي') },
          { value: 'instant', label: pick('Instant', 'فوري') },
        ]}
        className="h-10 w-28 shrink-0 text-xs max-[1300px]:h-9 max-[1300px]:w-25.5 max-[1300px]:gap-1 max-[1300px]:px-2"
      />
      <Dial
        label={pick('Delay', 'التأخير')}
        shown={`${percent(appearDelay)}%`}
        value={percent(appearDelay)}
        min={0}
        max={90}
        step={5}
        onChange={(value) => act((editor) => changeStroke(editor, { appearDelay: value / 100 }, 'delay'))}
      />
      {appear !== 'instant' && (
        <Dial
          label={pick('Duration', 'المدة')}
          shown={`${percent(appearLength)}%`}
          value={percent(appearLength)}
          min={10}
          max={100}
          step={5}
          onChange={(value) => act((editor) => changeStroke(editor, { appearLength: value / 100 }, 'length'))}
        />
      )}
    </>
  );
}

/**
 * The last two buttons both flip hidden but differ in reach: the first sends it through
 * changeStroke for this frame, the second goes through hideStrokeFromHere with the stroke's id for
 * this and the following frames. Deleting passes in the current time, so the edit function
 * receives the clock reading as an argument.
 */
export function StrokePanel({ stroke }: { stroke: PanelStroke }) {
  const pick = usePick();
  const { act } = useBoardDesk();
  // Frames are indexed from zero but named from one: index 0 reads Frame 1.
  const number = useEditor(currentIndex) + 1;
  const { id, tool, hidden = false, rotation = 0, scaleX = 1 } = stroke;
  // The sign is dropped, so a scaleX of -1.5 reads 150%. Moving the dial writes one positive
  // number to both axes: 120 stores 1.2 as scaleX and as scaleY.
  const scale = percent(Math.abs(scaleX));
  return (
    <>
      <Title detail={pick(`Frame ${number}`, `إطار ${number}`)}>{pick('Drawing', 'رسم')}</Title>
      {tool === 'text' && <TextControls stroke={stroke} />}
      <Dial
        label={pick('Rotate', 'تدوير')}
        shown={`${Math.round(rotation)}°`}
        value={Math.round(rotation)}
        min={-180}
        max={180}
        onChange={(value) => act((editor) => changeStroke(editor, { rotation: value }, 'rotation'))}
      />
      <Dial
        label={pick('Scale', 'تكبير')}
        shown={`${scale}%`}
        value={scale}
        min={20}
        max={250}
        step={5}
        onChange={(value) =>
          act((editor) => changeStroke(editor, { scaleX: value / 100, scaleY: value / 100 }, 'scale'))
        }
      />
      {tool === 'arrow' && <ArrowKinds stroke={stroke} />}
      <Appearance stroke={stroke} />
      <ActButton
        isOn={hidden}
        label={pick('Hide this drawing in this frame only', 'إخفاء هذا الرسم في هذا الإطار فقط')}
        aria-label={undefined}
        onClick={() => act((editor) => changeStroke(editor, { hidden: !hidden }))}
        className="w-19.5 whitespace-normal max-[1300px]:w-18.5 max-[1300px]:text-2xs max-[1300px]:leading-3.5"
      >
        {hidden
          ? pick('Hidden in this frame', 'مخفي في هذا الإطار')
          : pick('Hide in this frame', 'إخفاء في هذا الإطار')}
      </ActButton>
      <ActButton
        label={pick('Applies to this frame and all following frames', 'يسري على هذا الإطار وكل ما بعده')}
        aria-label={undefined}
        onClick={() => act((editor) => hideStrokeFromHere(editor, id, !hidden))}
        className="w-27 whitespace-normal max-[1300px]:w-26.5 max-[1300px]:text-2xs max-[1300px]:leading-3.5"
      >
        {hidden
          ? pick('Show from this frame', 'إظهار من هذا الإطار')
          : pick('Stop showing from this frame', 'إيقاف الظهور من هذا الإطار')}
      </ActButton>
      <PanelEnd
        deletes={pick('Delete drawing', 'حذف الرسم')}
        onDelete={() => act((editor) => deleteSelectedStroke(editor, performance.now()))}
      />
    </>
  );
}

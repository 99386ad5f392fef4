/*
 * Draws a player's board for editing, with the sections, columns and button shape of the normal
 * board but each button inside a draggable cell. A click on a cell chooses its button and opens a
 * pane with that button's sub-tags below the board, while the small gear in the corner goes
 * straight to the button's settings. Only the chosen id is held here; moves, sub-tag changes and
 * resets go out through `editing`, and their outcome comes back as new `buttons`.
 */
import { Settings, X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { editableSubTagGroups, resolveSubTagGroups } from '../../model/subTagGroups';
import type { TagButtonConfig, TagGroup } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import type { BoardEditing } from '../boardEditing';
import { ButtonGroup } from '../buttons/ButtonGroup';
import { ButtonName } from '../buttons/ButtonName';
import { DraggableTagButton } from '../grid/DraggableTagButton';
import { EmptyGroup } from '../grid/EmptyGroup';
import { useButtonDragDrop } from '../grid/useButtonDragDrop';
import { SubTagCategoryEditor } from '../subTagEditor/SubTagCategoryEditor';
import { autoGroupIndividualButtons } from './individualGroups';
import { QUICK_COLUMNS, QuickButton, QuickGroups } from './QuickBoard';

interface EditedBoard {
  buttons: readonly TagButtonConfig[];
  /** A detailed-flow board. */
  detailed: boolean;
  editing: BoardEditing;
}

interface SubTagPaneProps extends EditedBoard {
  button: TagButtonConfig;
  onClose: () => void;
}

/** The sub-tags of the chosen button. */
function SubTagPane({ button, buttons, detailed, editing, onClose }: SubTagPaneProps) {
  const pick = usePick();
  const pane = useRef<HTMLElement>(null);
  useEffect(() => {
    // Runs once per mount. The parent keys the pane by the button's id, so choosing another button
    // mounts a new pane and scrolls again, while editing the sub-tags of the same button does not
    // move the view.
    pane.current?.scrollIntoView({ block: 'nearest', behavior: 'smooth' });
  }, []);

  const { id, eventType, linkedCompanions } = button;
  // Serves twice below: as one of the inputs from which the shown groups are resolved, and as the
  // factory set that the category editor is given beside them.
  const factory = editableSubTagGroups(eventType, detailed);
  // The inner `id` is that of the candidate and hides the parent's. A button counts as linked if
  // it is a descriptor and the parent names it: with `linkedCompanions` of ['a', 'b'], a
  // descriptor 'a' is taken, but a button 'b' of another type is not.
  const linked = buttons.filter(({ id, type }) => type === 'descriptor' && linkedCompanions.includes(id));
  return (
    <section
      ref={pane}
      aria-label={pick('Sub-tags', 'التاج الفرعي')}
      className="shrink-0 space-y-2 rounded-lg border border-primary/60 bg-card p-2"
    >
      <header className="flex items-center gap-2">
        <ButtonName button={button} />
        <h3 className="flex-1 font-semibold text-xs">{pick('Sub-tags', 'التاج الفرعي')}</h3>
        <Button size="sm" icon={<Settings />} onClick={() => editing.editButton(id)}>
          {pick('Button settings', 'خصائص الزر')}
        </Button>
        <IconButton size="sm" icon={<X />} label={pick('Close', 'إغلاق')} onClick={onClose} />
      </header>
      <SubTagCategoryEditor
        groups={resolveSubTagGroups({ parent: button, linked, factory }) ?? []}
        factoryGroups={factory}
        onChange={(groups) => editing.replaceButtonSubTags(id, groups)}
        onReset={() => editing.resetButtonSubTags(id)}
      />
    </section>
  );
}

interface QuickBoardEditorProps extends EditedBoard {
  groups: readonly TagGroup[];
  /** Ids of the buttons that record. */
  recording: ReadonlySet<string>;
}

/** A player's board in edit mode: a click shows the sub-tags of a button, a drag moves it. */
export default function QuickBoardEditor({ groups, recording, ...edited }: QuickBoardEditorProps) {
  const { lang } = useLang();
  const pick = usePick();
  // `edited` also stays whole, because the sub-tag pane needs the same three props and gets them
  // by spreading.
  const { buttons, editing } = edited;
  const [chosenId, setChosenId] = useState<string | null>(null);
  // Looked up by id on each render instead of storing the button itself, so the pane shows the
  // current version after an edit. If the button is gone from the board, nothing is found and the
  // pane closes by itself.
  const chosen = buttons.find(({ id }) => id === chosenId);
  // One drag state serves the whole board: `bindButton` goes to the cells and `bindGroup` to the
  // groups, which makes both of them places to drop on. `over` tells which one is to be outlined,
  // and `ghost` must be rendered once, outside the groups.
  const { bindButton, bindGroup, drag, over, isDragging, ghost } = useButtonDragDrop({
    onMove: editing.moveButton,
  });

  // The inner QuickButton gets no press handler, so that a click on it chooses the button instead
  // of recording.
  const cell = (button: TagButtonConfig) => {
    const label = translateLabel(button.label, lang);
    const settings = pick('Button settings', 'خصائص الزر');
    return (
      <DraggableTagButton
        key={button.id}
        btn={button}
        bindButton={bindButton}
        over={over}
        isDraggingThis={drag?.id === button.id}
        onClick={() => setChosenId(button.id)}
        className={cx('grid', button.id === chosenId && 'ring-2 ring-primary')}
      >
        <QuickButton
          button={button}
          isRecording={recording.has(button.id)}
          title={pick(`${label} — drag to move`, `${label} — اسحب لتغيير المكان`)}
        />
        <button
          type="button"
          data-no-drag
          title={settings}
          aria-label={`${settings}: ${label}`}
          onClick={(event) => {
            // The gear lies inside the draggable cell. Without this the click would also reach the
            // cell and open the sub-tag pane behind the settings.
            event.stopPropagation();
            editing.editButton(button.id);
          }}
          className="-top-1.5 absolute end-0 grid size-4.5 cursor-pointer! place-items-center rounded-full border bg-popover text-popover-foreground hover:bg-primary hover:text-primary-foreground"
        >
          <Settings className="size-3" aria-hidden />
        </button>
      </DraggableTagButton>
    );
  };

  return (
    <div className="flex flex-1 flex-col gap-2 px-1">
      {ghost}
      <p className="text-muted-foreground text-xs">
        {pick(
          'Edit mode: tap a main tag to add / rename / delete sub-tags (×). ⚙ for button settings. Drag any main tag to move it.',
          'وضع التعديل: اضغط تاجاً رئيسياً لإضافة / إعادة تسمية / حذف التاج الفرعي (×). ⚙ لخصائص الزر. اسحب أي تاج رئيسي لتغيير مكانه.',
        )}
      </p>
      <QuickGroups sections={autoGroupIndividualButtons(buttons, groups, true)}>
        {(section) => (
          <ButtonGroup
            key={section.id}
            {...bindGroup(section.id)}
            {...section}
            count={section.buttons.length}
            columns={QUICK_COLUMNS}
            className={cx(
              'rounded-md',
              over?.kind === 'group' &&
                over.id === section.id &&
                'outline-2 outline-primary outline-offset-2',
            )}
          >
            {section.buttons.map(cell)}
            {section.buttons.length === 0 && <EmptyGroup name={section.name} isDragging={isDragging} />}
          </ButtonGroup>
        )}
      </QuickGroups>
      {chosen && <SubTagPane key={chosen.id} {...edited} button={chosen} onClose={() => setChosenId(null)} />}
    </div>
  );
}

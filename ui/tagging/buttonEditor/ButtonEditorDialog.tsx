/*
 * Edits one button of a stored board in a dialog with tabs. What is typed gathers in a partial
 * object that is laid over the stored button for display and reaches the board on saving. Sub-tags
 * are the exception and are written at once. A new button is on the board before the dialog opens,
 * so cancelling has to take it off again unless something of it was kept. The outer component
 * finds the button anew on each render and closes the dialog once it is gone.
 */
import { Trash2 } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Dialog } from '../../core/controls/Dialog';
import { Tabs } from '../../core/controls/Tabs';
import { inBothLanguages, useLang, usePick } from '../../core/texts/lang';
import { SUB_CATEGORIES } from '../../model/eventTypes';
import { editableSubTagGroups, resolveSubTagGroups } from '../../model/subTagGroups';
import { isDetailedFlowPanel, type TagButtonConfig, type TagPanel } from '../../model/tagPanel';
import { useMatchOperations } from '../../session/MatchContext';
import type { BoardEditing } from '../boardEditing';
import { changeBoards } from '../boardEdits/changeBoard';
import { saveButton } from '../boardEdits/editButtons';
import { removeButtons } from '../boardEdits/removeButtons';
import type { EditedButton } from '../boardEdits/useBoardEditing';
import { findButton } from '../press/buttonEvent';
import { SubTagCategoryEditor } from '../subTagEditor/SubTagCategoryEditor';
import { showTagNotice } from '../tagNotice';
import type { Tagging } from '../useTagging';
import { eventTypeOfLabel, hasMadeEvents } from './editedButton';
import { GeneralTab } from './GeneralTab';
import { LinksTab } from './LinksTab';
import { StyleTab } from './StyleTab';

type EditorTab = 'general' | 'subs' | 'style' | 'links';

/** What the "Sub Tags" tab shows. The button is the one on the board: that tab writes there at once. */
function subTagsOf(button: TagButtonConfig, board: TagPanel, boards: readonly TagPanel[]) {
  const { eventType, linkedCompanions } = button;
  const factory = editableSubTagGroups(eventType, isDetailedFlowPanel(board));
  // Companions are looked up on all boards, not just this one. Ids that lead to no button or to a
  // main tag drop out: of three ids with one sub-tag among them, one button remains.
  const linked = linkedCompanions.flatMap((id) => {
    const found = findButton(boards, id);
    return found?.type === 'descriptor' ? [found] : [];
  });
  const groups = resolveSubTagGroups({ parent: button, linked, factory }) ?? [];
  return { factory, groups };
}

/**
 * Names to suggest as categories: the built-in ones first, then those of the sub-tags on any
 * board. Blank ones are left out, and the Set drops repetitions after trimming, so “Zone” and
 * “Zone ” appear once. Upper and lower case still count as different.
 */
const categoriesOf = (boards: readonly TagPanel[]) => {
  const used = boards.flatMap(({ buttons }) =>
    buttons.flatMap(({ type, subCategory }) => (type === 'descriptor' && subCategory?.trim()) || []),
  );
  return [...new Set([...SUB_CATEGORIES, ...used])];
};

interface EditorProps {
  button: TagButtonConfig;
  board: TagPanel;
  boards: readonly TagPanel[];
  boardEdits: Tagging['boardEdits'];
  editing: BoardEditing;
  isNew: boolean;
  onClose: () => void;
}

function ButtonEditor({ button, board, boards, boardEdits, editing, isNew, onClose }: EditorProps) {
  const pick = usePick();
  const { t } = useLang();
  const isMain = button.type === 'category';
  // Decides the first tab only. Later changes of the board do not move the user to another one.
  const [tab, setTab] = useState<EditorTab>(isMain && isDetailedFlowPanel(board) ? 'subs' : 'general');
  // The button and board as they were on opening; there is no setter on purpose of staying fixed.
  // Otherwise each change to the board would start the search for events again, and a second
  // rename would derive its type from an already renamed one.
  const [opened] = useState({ button, board });
  const { getEvents } = useMatchOperations();
  // Also while nobody knows: the tables find the button's events by their type.
  const [keepsType, setKeepsType] = useState(!isNew);
  useEffect(() => {
    // A new button is not looked up. If the search fails, the error is dropped and keepsType stays
    // true, so a rename leaves the event type as it is.
    if (!isNew) hasMadeEvents(opened.button, opened.board, getEvents()).then(setKeepsType, () => {});
  }, [isNew, opened, getEvents]);
  // Only what the user has changed: the board may get something new while the editor is open.
  const [entered, setEntered] = useState<Partial<TagButtonConfig>>({});
  // A rename brings a new event type along only if the button need not keep its old one. This is
  // worked out on each render, so an answer that comes after the typing still counts.
  const changes =
    entered.label === undefined || keepsType
      ? entered
      : { ...entered, eventType: eventTypeOfLabel(opened.button.eventType, entered.label) };
  /** Something of it is on the board that the user has put there. */
  const [isKept, setKept] = useState(!isNew);
  const { factory, groups } = subTagsOf(button, board, boards);
  // Counts values, not groups: two groups with 3 and 4 values show as 7 on the tab.
  const valueCount = groups.reduce((sum, { values }) => sum + values.length, 0);
  const suggestions = categoriesOf(boards);

  // Writes the changed fields into the boards as they are at that moment. Clearing the entries
  // afterwards lets the stored button show through again, and marking it as kept stops a later
  // Cancel from removing it.
  const save = () => {
    boardEdits.updateBoards((list) => changeBoards(list, (now) => saveButton(now, button.id, changes)));
    setEntered({});
    setKept(true);
  };
  // Also runs when the dialog itself asks to close. For a button that was there before, it merely
  // drops the unsaved entries.
  const cancel = () => {
    if (!isKept)
      boardEdits.updateBoards((list) => changeBoards(list, (now) => removeButtons(now, [button.id])));
    onClose();
  };
  const common = {
    button: { ...button, ...changes },
    board,
    // Merges into the latest entries, so two changes before the next render both survive.
    onChange: (more: Partial<TagButtonConfig>) => setEntered((now) => ({ ...now, ...more })),
  };
  const saveNow = () => {
    save();
    showTagNotice({ kind: 'success', ...inBothLanguages('saved') });
  };
  const general = <GeneralTab {...common} suggestions={suggestions} onSaveNow={saveNow} />;
  const tabs: { value: EditorTab; label: string }[] = [
    { value: 'general', label: pick('General', 'عام') },
    ...(isMain
      ? [{ value: 'subs' as const, label: `${pick('Sub Tags', 'التاجات الفرعية')} (${valueCount})` }]
      : []),
    { value: 'style', label: pick('Style & Font', 'الشكل والخط') },
    ...(isMain ? [{ value: 'links' as const, label: pick('Links', 'الروابط') }] : []),
  ];
  // The elements are all created, but only that of the chosen tab is mounted. State inside a tab
  // is lost on switching, which is why the entries live up here.
  const shown = {
    general,
    subs: (
      <SubTagCategoryEditor
        groups={groups}
        factoryGroups={factory}
        suggestions={suggestions}
        onChange={(next) => {
          // This is on the board already, so a new button now stays even if the user cancels; only
          // the unsaved entries are lost.
          editing.replaceButtonSubTags(button.id, next);
          setKept(true);
        }}
        onReset={() => editing.resetButtonSubTags(button.id)}
      />
    ),
    style: <StyleTab {...common} />,
    links: <LinksTab {...common} />,
  };
  return (
    <Dialog
      open
      onClose={cancel}
      title={
        isMain
          ? pick('Edit Button — Main Tag', 'تعديل الزر — تاج رئيسي')
          : pick('Edit Button — Sub Tag', 'تعديل الزر — تاج فرعي')
      }
      className="border-t-0 pt-0"
      footer={
        <>
          <Button
            variant="ghost"
            icon={<Trash2 />}
            onClick={() => editing.deleteButton(button.id)}
            className="me-auto text-danger-text"
          >
            {pick('Delete', 'حذف')}
          </Button>
          <Button variant="ghost" onClick={cancel}>
            {t('cancel')}
          </Button>
          <Button
            variant="primary"
            onClick={() => {
              // Closes with onClose and not with cancel: cancel from this render would still see a
              // new button as not kept and remove it right after saving.
              save();
              onClose();
            }}
          >
            {t('save')}
          </Button>
        </>
      }
    >
      <Tabs value={tab} onChange={setTab} tabs={tabs} label={pick('Settings of the button', 'إعدادات الزر')}>
        {/* Always the same height: the tabs must stay where they are. */}
        <div className="h-105 max-h-[calc(100dvh-14rem)] overflow-y-auto px-1 pt-4">{shown[tab]}</div>
      </Tabs>
    </Dialog>
  );
}

interface ButtonEditorDialogProps {
  tagging: Tagging;
  editing: BoardEditing;
  edited: EditedButton;
  onClose: () => void;
}

/** The settings of one button. Loaded when it is first asked for. */
export default function ButtonEditorDialog({ tagging, editing, edited, onClose }: ButtonEditorDialogProps) {
  const { boards, boardEdits } = tagging;
  // Of the stored boards: those on show count the match's events.
  const board = boards.find(({ id }) => id === tagging.board?.id);
  const button = board?.buttons.find(({ id }) => id === edited.id);
  const isGone = button === undefined;
  // Covers deletion from within the dialog or elsewhere. It must stay above the early return, as
  // hooks have to run in the same order on each render, and closing belongs in an effect because
  // it changes the parent's state.
  useEffect(() => {
    if (isGone) onClose();
  }, [isGone, onClose]);
  if (!board || !button) return null;
  const isNew = edited.isNew ?? false;
  return (
    <ButtonEditor
      button={button}
      board={board}
      boards={boards}
      boardEdits={boardEdits}
      editing={editing}
      isNew={isNew}
      onClose={onClose}
    />
  );
}

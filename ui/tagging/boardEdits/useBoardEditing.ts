/*
 * Binds the edits of buttons, sub-tags and groups to the active board, and holds which button has
 * its settings open. A callback reads the board through getBoards when it needs a label or a
 * count, then hands a change function to updateBoards; some add a notice, and the two deletions
 * wait for the user's answer first. The callbacks sit in one memo that depends on the id of the
 * board, not on its content, so edited content is no reason to build them anew.
 */
import { useMemo, useState } from 'react';
import { useConfirm } from '../../core/controls/useConfirm';
import { isolated } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';
import type { BoardEditing } from '../boardEditing';
import { resizeBoardCanvas, scaleButtons } from '../free/scaleBoard';
import { showTagNotice } from '../tagNotice';
import type { Tagging } from '../useTagging';
import { type BoardChange, changeBoard, changeBoards } from './changeBoard';
import { duplicateButton, moveButton, updateButton } from './editButtons';
import { buttonsOfGroup, deleteGroup, duplicateGroup, updateGroup } from './editGroups';
import { addSubTag, replaceSubTags, resetSubTags } from './editSubTags';
import { newButtonId } from './newIds';
import { removeButtons } from './removeButtons';
import { useBoardHistory } from './useBoardHistory';

/**
 * Names the button by id alone, so whoever shows the settings has to look up its present state and
 * cannot hold on to an outdated copy.
 */
export interface EditedButton {
  id: string;
  /** Added together with the dialog that edits it: "Cancel" there takes it away again. */
  isNew?: boolean;
}

const DELETE = { en: 'Delete', ar: 'حذف' };

/** Edit mode of the tagging screen, and what the menus of buttons offer also outside of it. */
export function useBoardEditing(tagging: Tagging) {
  const pick = usePick();
  const { lang } = useLang();
  const [ask, question] = useConfirm();
  const [editedButton, setEditedButton] = useState<EditedButton | null>(null);
  const { boardEdits, isEditing, setEditing } = tagging;
  useBoardHistory(isEditing, tagging);

  const boardId = tagging.board?.id ?? '';
  const { getBoards, updateBoards, beginBoardTransaction, commitBoardTransaction } = boardEdits;
  const editing = useMemo((): BoardEditing => {
    // Looked up at each call, not taken from tagging.board: the memo does not depend on the
    // board's content, so a captured board would be outdated after the first edit.
    const board = () => getBoards().find(({ id }) => id === boardId);
    const button = (buttonId: string): TagButtonConfig | undefined =>
      board()?.buttons.find(({ id }) => id === buttonId);
    const group = (groupId: string) => board()?.groups.find(({ id }) => id === groupId);
    // The change gets the board as it is in the list being updated, so two edits in a row build on
    // each other.
    const edit = (change: BoardChange) => updateBoards((boards) => changeBoard(boards, boardId, change));

    /** Of what is stored: a name in the language of whoever makes the thing. */
    const named = (en: string, ar: string) => (lang === 'ar' ? ar : en);

    return {
      toggleEditMode: () => setEditing((now) => !now),
      // Without isNew, as this button was there before its settings were opened.
      editButton: (id) => setEditedButton({ id }),
      updateButton: (buttonId, changes) => edit((now) => updateButton(now, buttonId, changes)),
      moveButton: (buttonId, target) => edit((now) => moveButton(now, buttonId, target)),
      scaleButtons: (factor, buttonIds) => edit((now) => scaleButtons(now, factor, buttonIds)),
      resizeBoardCanvas: (size, base) => edit((now) => resizeBoardCanvas(now, size, base)),

      duplicateButton(buttonId) {
        // Read before the edit, for the stored name as well as the notice: "Shot" becomes "Shot
        // (Copy)" on the board, while the notice still says "Shot". The stored name is fixed in
        // one language; the notice carries both.
        const label = button(buttonId)?.label ?? '';
        const copy = named(`${label} (Copy)`, `${label} (نسخة)`);
        edit((now) => duplicateButton(now, buttonId, newButtonId(), copy));
        showTagNotice({
          kind: 'success',
          en: `✓ Duplicated: ${label}`,
          ar: `✓ تم تكرار: ${isolated(label)}`,
        });
      },
      async deleteButton(buttonId) {
        // An empty label also falls back to the general word here, so the question never shows
        // empty quotes.
        const label = button(buttonId)?.label || pick('the button', 'الزر');
        const isSure = await ask({
          title: pick(`Delete "${label}"? This cannot be undone.`, `حذف "${label}"؟ لا يمكن التراجع.`),
          text: pick('The events tagged with it stay.', 'تبقى الأحداث المسجّلة به.'),
          confirmLabel: pick(DELETE.en, DELETE.ar),
          danger: true,
        });
        if (!isSure) return;
        // Goes over all boards and not just the active one, because buttons elsewhere may link to
        // this id. removeButtons hands back the same object for a board that has neither the
        // button nor a link to it. Where the button stands, the sub-tag buttons that only it links
        // to go as well.
        updateBoards((boards) => changeBoards(boards, (now) => removeButtons(now, [buttonId])));
        showTagNotice({ kind: 'success', en: 'Button deleted', ar: 'تم حذف الزر' });
      },

      addLinkedSubTag(buttonId) {
        // Made before the edit, since the same id is needed twice: for the new button and to open
        // its settings.
        const id = newButtonId();
        // 'Type' is also the category that categoryOf assumes for a button without one.
        const subTag = { id, label: named('New category', 'فئة جديدة'), category: 'Type' };
        const label = button(buttonId)?.label ?? '';
        edit((now) => addSubTag(now, buttonId, subTag));
        setEditedButton({ id, isNew: true });
        showTagNotice({
          kind: 'success',
          en: `+ Sub Tag linked to "${label}"`,
          ar: `+ Sub Tag مرتبط بـ "${isolated(label)}"`,
        });
      },
      replaceButtonSubTags: (buttonId, groups) => edit((now) => replaceSubTags(now, buttonId, groups)),
      resetButtonSubTags: (buttonId) => edit((now) => resetSubTags(now, buttonId)),

      updateGroup: (groupId, changes) => edit((now) => updateGroup(now, groupId, changes)),
      duplicateGroup(groupId) {
        const name = group(groupId)?.name ?? '';
        edit((now) => duplicateGroup(now, groupId, named(`${name} (Copy)`, `${name} (نسخة)`)));
        showTagNotice({ kind: 'success', en: 'Group duplicated', ar: 'تم تكرار المجموعة' });
      },
      async deleteGroup(groupId) {
        const name = group(groupId)?.name ?? '';
        // Counted before the question, which names the number: a group with three buttons asks
        // about the group and the buttons in it (3), an empty one only about the group.
        const count = buttonsOfGroup(board() as TagPanel, groupId).length;
        const isSure = await ask({
          title:
            count > 0
              ? pick(
                  `Delete group "${name}" and the buttons in it (${count})?`,
                  `حذف مجموعة "${name}" و ${count} زر بداخلها؟`,
                )
              : pick(`Delete group "${name}"?`, `حذف مجموعة "${name}"؟`),
          confirmLabel: pick(DELETE.en, DELETE.ar),
          danger: true,
        });
        if (!isSure) return;
        edit((now) => deleteGroup(now, groupId));
        showTagNotice({ kind: 'success', en: 'Group deleted', ar: 'تم حذف المجموعة' });
      },
      beginBoardTransaction,
      commitBoardTransaction,
    };
  }, [
    boardId,
    getBoards,
    updateBoards,
    beginBoardTransaction,
    commitBoardTransaction,
    setEditing,
    ask,
    pick,
    lang,
  ]);

  // The question element is only passed on here, not rendered. ask is shared too, so other parts
  // of the screen can put their questions through the same one.
  return { isEditing, setEditing, editing, editedButton, setEditedButton, ask, question };
}

export type EditMode = ReturnType<typeof useBoardEditing>;

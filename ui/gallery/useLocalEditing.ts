/*
 * Keeps a board in component state and offers the editing operations of the real boards on it.
 * Operations that alter the board go through one function, which replaces the board and counts a
 * step. Those that would open something else show a notice instead. A transaction joins many
 * changes into one step, which is counted when it begins.
 */
import { useState } from 'react';
import { showNotice } from '../core/texts/notice';
import type { TagButtonConfig, TagPanel } from '../model/tagPanel';
import type { BoardEditing } from '../tagging/boardEditing';
import { resizeBoardCanvas, scaleButtons } from '../tagging/free/scaleBoard';
import { moveButtonToTarget } from '../tagging/grid/moveButtonToTarget';

/** A board that is edited for this page alone. The number of steps is what the history would hold. */
export function useLocalEditing(start: () => TagPanel) {
  const [board, setBoard] = useState(start);
  const [{ steps, inTransaction }, setHistory] = useState({ steps: 0, inTransaction: false });
  // Takes a function of the latest board, so that several changes in one event build on each
  // other. Outside a transaction each call counts as a step, even when it leaves the board as it
  // was.
  const change = (next: (board: TagPanel) => TagPanel) => {
    setBoard(next);
    setHistory((now) => (now.inTransaction ? now : { ...now, steps: now.steps + 1 }));
  };
  const changeButtons = (next: (buttons: TagButtonConfig[]) => TagButtonConfig[]) =>
    change((now) => ({ ...now, buttons: next(now.buttons) }));
  const updateButton = (buttonId: string, changes: Partial<TagButtonConfig>) =>
    changeButtons((buttons) =>
      buttons.map((button) => (button.id === buttonId ? { ...button, ...changes } : button)),
    );

  const editing: BoardEditing = {
    editButton: (buttonId) =>
      showNotice({ kind: 'info', en: `Settings of ${buttonId}`, ar: `إعدادات ${buttonId}` }),
    toggleEditMode: () => showNotice({ kind: 'info', en: 'Edit mode', ar: 'وضع التعديل' }),
    resetButtonCounter: (buttonId) => updateButton(buttonId, { clickCount: 0 }),
    addLinkedSubTag: (buttonId) =>
      showNotice({ kind: 'info', en: `New sub-tag of ${buttonId}`, ar: `تاج فرعي جديد لـ ${buttonId}` }),
    // The copy goes last in the list and 16 further along both axes, so that it does not cover its
    // original. On a board of 12 buttons, the copy of "pass" gets the id "pass-12".
    duplicateButton: (buttonId) =>
      changeButtons((buttons) => {
        const copied = buttons.find(({ id }) => id === buttonId);
        // An unknown id leaves the list as it is.
        if (!copied) return buttons;
        const id = `${buttonId}-${buttons.length}`;
        return [...buttons, { ...copied, id, x: copied.x + 16, y: copied.y + 16 }];
      }),
    deleteButton: (buttonId) => changeButtons((buttons) => buttons.filter(({ id }) => id !== buttonId)),
    updateButton,
    // The move needs the order of the groups as well as the buttons. When it yields nothing, the
    // buttons stay where they are.
    moveButton: (buttonId, target) =>
      change((now) => ({
        ...now,
        buttons:
          moveButtonToTarget(
            now.buttons,
            buttonId,
            target,
            now.groups.map(({ id }) => id),
          ) ?? now.buttons,
      })),
    scaleButtons: (factor, buttonIds) => change((now) => scaleButtons(now, factor, buttonIds)),
    // The flag and the groups are set together here and cleared together below, so they do not
    // contradict each other.
    replaceButtonSubTags: (buttonId, customSubTagGroups) =>
      updateButton(buttonId, { useCustomSubTags: true, customSubTagGroups }),
    resetButtonSubTags: (buttonId) =>
      updateButton(buttonId, { useCustomSubTags: false, customSubTagGroups: undefined }),
    // A new shape is handed on to the buttons of the group. Other changes stay with the group
    // itself.
    updateGroup: (groupId, changes) =>
      change((now) => ({
        ...now,
        groups: now.groups.map((group) => (group.id === groupId ? { ...group, ...changes } : group)),
        buttons: now.buttons.map((button) =>
          changes.shape && button.groupId === groupId ? { ...button, shape: changes.shape } : button,
        ),
      })),
    // The copy stands right after its original rather than at the end, which is why this is a
    // flatMap.
    duplicateGroup: (groupId) =>
      change((now) => ({
        ...now,
        groups: now.groups.flatMap((group) =>
          group.id === groupId ? [group, { ...group, id: `${groupId}-${now.groups.length}` }] : [group],
        ),
      })),
    // The buttons go with their group, so none is left pointing to a group that is gone.
    deleteGroup: (groupId) =>
      change((now) => ({
        ...now,
        groups: now.groups.filter(({ id }) => id !== groupId),
        buttons: now.buttons.filter((button) => button.groupId !== groupId),
      })),
    resizeBoardCanvas: (size, base) => change((now) => resizeBoardCanvas(now, size, base)),
    // Counts the step in advance, and the changes that follow add none: a drag with 30 moves makes
    // one step.
    beginBoardTransaction: () => setHistory((now) => ({ steps: now.steps + 1, inTransaction: true })),
    commitBoardTransaction: () => setHistory((now) => ({ ...now, inTransaction: false })),
  };
  return { board, editing, steps, inTransaction };
}

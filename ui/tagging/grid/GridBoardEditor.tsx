/*
 * Shows a grid board for editing, with buttons that can be dragged and groups that have their own
 * settings. `useButtonDragDrop` supplies the handlers for buttons and groups, the spot under the
 * pointer and the ghost, and reports a finished move to `editing.moveButton`. `GridGroups` does
 * the layout and calls back for each button, each group's extras and each group's attributes. All
 * changes go through `editing`; nothing of the board is kept here.
 */
import { LayoutGrid, Pencil } from 'lucide-react';
import { EmptyState } from '../../core/controls/EmptyState';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import type { BoardEditing, LiveButtons } from '../boardEditing';
import { TagButton } from '../buttons/TagButton';
import { DraggableTagButton } from './DraggableTagButton';
import { EmptyGroup } from './EmptyGroup';
import { GridGroups } from './GridGroups';
import { GroupSettingsPopover } from './GroupSettingsPopover';
import { type GroupBlock, shownButtons } from './shownButtons';
import { useButtonDragDrop } from './useButtonDragDrop';

/** Buttons outside all groups, on boards that have some and on boards that have none. */
const UNGROUPED = '_ungrouped';
/**
 * Neither name is the id of a real group, so whoever receives a move has to treat both as "no
 * group".
 */
const ALL = '_all';

interface GridBoardEditorProps extends LiveButtons {
  board: TagPanel;
  search: string;
  editing: BoardEditing;
}

/** A grid board in edit mode: a click opens a button's settings, a drag moves it within or between groups. */
export function GridBoardEditor({
  board,
  search,
  editing,
  recording,
  activeDescriptors,
}: GridBoardEditorProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { bindButton, bindGroup, drag, over, isDragging, ghost } = useButtonDragDrop({
    onMove: editing.moveButton,
  });
  const buttons = shownButtons(board, search);
  // `GridGroups` passes undefined for the buttons outside all groups, and the default value then
  // applies: `_ungrouped` on a board with two groups, `_all` on a board with none.
  const bind = (groupId = board.groups.length > 0 ? UNGROUPED : ALL) => bindGroup(groupId);
  // The outline appears when the spot is the group itself. Over a button in the group, that button
  // shows the mark instead, so the two never show together.
  const extrasOf = ({ group }: GroupBlock) => ({
    end: (
      <GroupSettingsPopover
        group={group}
        onUpdate={(changes) => editing.updateGroup(group.id, changes)}
        onDuplicate={() => editing.duplicateGroup(group.id)}
        onDelete={() => editing.deleteGroup(group.id)}
      />
    ),
    empty: <EmptyGroup name={group.name} isDragging={isDragging} />,
    className: cx(
      'rounded-lg',
      over?.kind === 'group' &&
        over.id === group.id &&
        'bg-primary/8 outline-2 outline-primary outline-offset-4',
    ),
  });

  // A recording button is drawn as active too, even if it is not among the active descriptors. The
  // click is handled by the frame around the button, as `TagButton` gets no handler here.
  const cell = (button: TagButtonConfig) => {
    const label = translateLabel(button.label, lang);
    return (
      <DraggableTagButton
        key={button.id}
        btn={button}
        bindButton={bindButton}
        over={over}
        isDraggingThis={drag?.id === button.id}
        title={pick(`${label} — drag to move`, `${label} — اسحب لتغيير المكان`)}
        onClick={() => editing.editButton(button.id)}
      >
        <TagButton
          config={button}
          isRecording={recording.has(button.id)}
          isActive={recording.has(button.id) || activeDescriptors.has(button.id)}
        />
        <Pencil
          aria-hidden
          className="-end-1 -bottom-1 pointer-events-none absolute size-4 rounded-full border bg-popover p-0.5 text-popover-foreground"
        />
      </DraggableTagButton>
    );
  };

  // The groups are drawn even when no button is shown, because `withEmpty` keeps them: an empty
  // group still needs its settings and a place to drop on. The message above them tells an empty
  // board from a search that finds nothing.
  return (
    <div className="flex flex-1 flex-col">
      {ghost}
      {buttons.length === 0 && (
        <EmptyState
          icon={<LayoutGrid />}
          title={
            search
              ? pick('No button has this name', 'لا يوجد زر بهذا الاسم')
              : pick('Empty board — start by adding a Main Tag', 'لوحة فارغة — ابدأ بإضافة تاج رئيسي')
          }
          text={
            !search &&
            pick(
              'A press on a button opens its sub-tags and its properties.',
              'الضغط على الزر يفتح تاجاته الفرعية وخصائصه.',
            )
          }
        />
      )}
      <GridGroups board={board} buttons={buttons} withEmpty bind={bind} extras={extrasOf}>
        {cell}
      </GridGroups>
    </div>
  );
}

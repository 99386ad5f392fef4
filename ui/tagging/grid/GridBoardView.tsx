/*
 * Shows a grid board for tagging. `useMainTags` reads the state of the tagging desk and prepares
 * what a button needs to be drawn with its sub-tags, and both components here build on it.
 * `GridBoardView` draws the buttons in their groups or a message where there are none, while
 * `OpenSubTags` draws the chips of the one expanded button, for a place outside the grid.
 */
import { LayoutGrid } from 'lucide-react';
import { useMemo } from 'react';
import { Button } from '../../core/controls/Button';
import { EmptyState } from '../../core/controls/EmptyState';
import { useStore } from '../../core/store';
import { usePick } from '../../core/texts/lang';
import { panelKindOf, type TagButtonConfig, type TagPanel } from '../../model/tagPanel';
import { MainTagChips, MainTagWithSubTags } from '../buttons/MainTagWithSubTags';
import { eventTypeOfButton } from '../press/buttonEvent';
import { staticSubTagGroupsFor } from '../press/subTagOffers';
import type { BoardViewProps } from '../SubTagCard';
import { GridGroups } from './GridGroups';
import { shownButtons } from './shownButtons';

/**
 * Boards of these two kinds show no sub-tags, so none are looked up for them and `OpenSubTags`
 * draws nothing.
 */
const hidesSubTags = (board: TagPanel) => ['individual', 'phases'].includes(panelKindOf(board));

/** What a button and its open sub-tags are drawn from. */
function useMainTags({ board, boards, press }: BoardViewProps) {
  // Takes the whole state, so any change in it draws the caller again; the costlier lists below
  // are memoised for that reason.
  const state = useStore(press.desk.state, (now) => now);
  const { activeDescriptors, pendingEvent } = state;
  const allButtons = useMemo(() => boards.flatMap((known) => known.buttons), [boards]);
  // Without counters the board stays the same while the user tags.
  const plainButtons = boards.find(({ id }) => id === board.id)?.buttons ?? board.buttons;
  const hides = hidesSubTags(board);
  // Keyed by button id and worked out again when the boards change, not at each press. This
  // depends on `plainButtons`: the buttons of `board` itself could be new objects whenever a
  // counter goes up, and the memo would then be of no use. On a board that hides sub-tags the map
  // is empty and a lookup gives undefined.
  const groups = useMemo(
    () =>
      new Map(
        hides
          ? []
          : plainButtons.map((button) => [
              button.id,
              staticSubTagGroupsFor(boards, eventTypeOfButton(button), button.id),
            ]),
      ),
    [hides, plainButtons, boards],
  );
  // The waiting event goes to the button it belongs to, and the others get null, so one button at
  // most shows it.
  const propsOf = (btn: TagButtonConfig) => ({
    btn,
    allButtons,
    activeDescriptors,
    pending: pendingEvent?.buttonId === btn.id ? pendingEvent : null,
    staticSubTagGroups: groups.get(btn.id),
    onPress: press.press,
  });
  return { state, propsOf };
}

/** The sub-tags that are open on a board whose buttons have some. */
export function OpenSubTags(view: BoardViewProps) {
  const { state, propsOf } = useMainTags(view);
  const { board, press } = view;
  // The expanded button may belong to another board, in which case nothing is found here and
  // nothing is drawn.
  const open = board.buttons.find(({ id }) => id === state.expandedButtonId);
  if (!open || hidesSubTags(board)) return null;
  return (
    <MainTagChips
      {...propsOf(open)}
      onConfirmPending={press.confirmPendingEvent}
      onCancelPending={press.cancelPendingEvent}
    />
  );
}

/**
 * `onStartEditing` may be left out; the empty board then shows its title without the hint and
 * without the button for edit mode.
 */
interface GridBoardViewProps extends BoardViewProps {
  search: string;
  /** An empty board offers it. */
  onStartEditing?: () => void;
}

/** A board whose buttons stand in their groups, or in one grid where it has none. */
export function GridBoardView({ search, onStartEditing, ...view }: GridBoardViewProps) {
  const pick = usePick();
  const { board, press } = view;
  const { state, propsOf } = useMainTags(view);
  const buttons = useMemo(() => shownButtons(board, search), [board, search]);
  // Reached by a board without buttons and by a search without a match. The offer to edit is for
  // the first case, since a search that finds nothing says nothing about the board.
  if (buttons.length === 0) {
    return (
      <EmptyState
        icon={<LayoutGrid />}
        title={
          search
            ? pick('No button has this name', 'لا يوجد زر بهذا الاسم')
            : pick('This board is empty', 'هذه اللوحة فارغة')
        }
        text={
          onStartEditing &&
          !search &&
          pick(
            'Turn on edit mode and add a Main Tag. A press on it then opens its sub-tags and its properties.',
            'فعّل وضع التعديل وأضف تاجاً رئيسياً، ثم اضغط عليه لفتح تاجاته الفرعية وخصائصه.',
          )
        }
        action={
          onStartEditing &&
          !search && (
            <Button onClick={onStartEditing}>{pick('Turn on edit mode', 'تفعيل وضع التعديل')}</Button>
          )
        }
      />
    );
  }
  // Whether a button is recording or expanded is looked up by its id in the desk's state, so the
  // board's own data need not change for it.
  return (
    <GridGroups board={board} buttons={buttons}>
      {(button) => (
        <MainTagWithSubTags
          key={button.id}
          {...propsOf(button)}
          isRecording={state.recordings.some(({ buttonId }) => buttonId === button.id)}
          isExpanded={state.expandedButtonId === button.id}
          hideSubs={hidesSubTags(board)}
          variant={panelKindOf(board) === 'individual' ? 'individual' : 'default'}
          onToggleExpand={press.toggleExpanded}
        />
      )}
    </GridGroups>
  );
}

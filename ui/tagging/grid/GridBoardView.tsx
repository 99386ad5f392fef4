import { LayoutGrid } from 'lucide-react';
import { useMemo } from 'react';
import { Button } from '../../core/controls/Button';
import { EmptyState } from '../../core/controls/EmptyState';
import { cx } from '../../core/cx';
import { useStore } from '../../core/store';
import { usePick } from '../../core/texts/lang';
import { panelKindOf, type TagButtonConfig } from '../../model/tagPanel';
import { MainTagWithSubTags } from '../buttons/MainTagWithSubTags';
import { eventTypeOfButton } from '../press/buttonEvent';
import { staticSubTagGroupsFor } from '../press/subTagOffers';
import { type BoardViewProps, SubTagPlace } from '../SubTagCard';
import { GroupSection } from './GroupSection';
import { gridLayout, groupBlocks, shownButtons } from './shownButtons';

interface CellsProps extends BoardViewProps {
  buttons: TagButtonConfig[];
  columns: string;
}

function Cells({ board, boards, press, buttons, columns }: CellsProps) {
  const { recordings, expandedButtonId, activeDescriptors, pendingEvent } = useStore(
    press.desk.state,
    (now) => now,
  );
  const kind = panelKindOf(board);
  const hideSubs = kind === 'individual' || kind === 'phases';
  const allButtons = useMemo(() => boards.flatMap((known) => known.buttons), [boards]);
  const subTagGroups = useMemo(
    () =>
      new Map(
        hideSubs
          ? []
          : buttons.map((button) => [
              button.id,
              staticSubTagGroupsFor(boards, eventTypeOfButton(button), button.id),
            ]),
      ),
    [hideSubs, buttons, boards],
  );
  return (
    <div className={cx('grid grid-flow-dense gap-1.5', columns)}>
      {buttons.map((button) => (
        <MainTagWithSubTags
          key={button.id}
          btn={button}
          allButtons={allButtons}
          isRecording={recordings.some(({ buttonId }) => buttonId === button.id)}
          isExpanded={expandedButtonId === button.id}
          activeDescriptors={activeDescriptors}
          pending={pendingEvent?.buttonId === button.id ? pendingEvent : null}
          staticSubTagGroups={subTagGroups.get(button.id)}
          hideSubs={hideSubs}
          variant={kind === 'individual' ? 'individual' : 'default'}
          onPress={press.press}
          onToggleExpand={press.toggleExpanded}
          onConfirmPending={press.confirmPendingEvent}
          onCancelPending={press.cancelPendingEvent}
        />
      ))}
    </div>
  );
}

interface GridBoardViewProps extends BoardViewProps {
  search: string;
  /** An empty board offers it. */
  onStartEditing?: () => void;
}

/** A board whose buttons stand in their groups, or in one grid where it has none. */
export function GridBoardView({ search, onStartEditing, ...view }: GridBoardViewProps) {
  const pick = usePick();
  const { board } = view;
  const buttons = useMemo(() => shownButtons(board, search), [board, search]);
  const { blocks, ungrouped } = useMemo(() => groupBlocks(board, buttons), [board, buttons]);
  const layout = gridLayout(board);

  return (
    <div className="space-y-3 short:space-y-2">
      {panelKindOf(board) === 'phases' && <SubTagPlace {...view} />}
      {buttons.length === 0 && (
        <EmptyState
          icon={<LayoutGrid />}
          title={
            search
              ? pick('No button has this name', 'لا يوجد زر بهذا الاسم')
              : pick('This board is empty', 'هذه اللوحة فارغة')
          }
          action={
            onStartEditing &&
            !search && (
              <Button onClick={onStartEditing}>{pick('Turn on edit mode', 'تفعيل وضع التعديل')}</Button>
            )
          }
        />
      )}
      {blocks.length > 0 && (
        <div className={layout.blocks}>
          {blocks.map(({ group, buttons: grouped }) => (
            <GroupSection key={group.id} board={board} group={group} count={grouped.length}>
              <Cells buttons={grouped} {...view} columns={layout.cells} />
            </GroupSection>
          ))}
        </div>
      )}
      {ungrouped.length > 0 && <Cells buttons={ungrouped} {...view} columns="grid-cols-3" />}
    </div>
  );
}

/*
 * Draws the record-first board from sections of buttons. Narrow sections stand beside each other,
 * two columns each, and the wide ones follow below over the full width. The normal panel and the
 * board editor both draw it; it holds no state and reports presses by button id.
 */
import { memo, useMemo } from 'react';
import type { TagButtonConfig, TagGroup } from '../../model/tagPanel';
import { ButtonGroup, GroupsBeside, rowsOf } from '../buttons/ButtonGroup';
import { FittedButtons } from '../buttons/FittedButtons';
import { TagButton } from '../buttons/TagButton';
import { type ButtonSection, individualGroupKind, recordFirstSections } from './individualGroups';

/**
 * The full width of the board. A narrow section takes two of these columns.
 */
const BOARD_COLUMNS = 4;

/** Shown in full width below the others. */
const isWide = (section: ButtonSection) => ['gk', 'other'].includes(individualGroupKind(section));

interface RecordFirstBoardProps {
  buttons: readonly TagButtonConfig[];
  groups: readonly TagGroup[];
  /**
   * At most one button records at a time; null means none.
   */
  recordingId: string | null;
  /** None while the board is edited. */
  onPress?: (buttonId: string) => void;
}

/** The actions: possession beside defence, goalkeeping and the rest below them in full width. */
export const RecordFirstBoard = memo(function RecordFirstBoard({
  buttons,
  groups,
  recordingId,
  onPress,
}: RecordFirstBoardProps) {
  const sections = useMemo(() => recordFirstSections(buttons, groups), [buttons, groups]);
  // Shared by narrow and wide sections, which differ in `columns` alone. A button's own shape is
  // kept, and one without gets the default.
  const group = (section: ButtonSection, columns: number) => (
    <ButtonGroup
      key={section.id}
      {...section}
      count={section.buttons.length}
      columns={columns}
      boardColumns={BOARD_COLUMNS}
    >
      {section.buttons.map((button) => (
        <TagButton
          key={button.id}
          config={button.shape ? button : { ...button, shape: 'float3d' }}
          isRecording={button.id === recordingId}
          recordingSign="REC"
          onPress={onPress}
        />
      ))}
    </ButtonGroup>
  );
  const beside = sections.filter((section) => !isWide(section));
  // The tallest narrow section sets the height for its neighbours: with 8 and 4 buttons in two
  // columns, 4 and 2 rows, the result is 4. Without narrow sections the maximum is -Infinity,
  // which is never used because the block below is then left out.
  const rows = Math.max(...beside.map((section) => rowsOf(section.buttons.length, 2)));
  return (
    <FittedButtons buttons={buttons} className="flex flex-1 flex-col gap-2 short:gap-1.5">
      {beside.length > 0 && (
        <GroupsBeside rows={rows} boardColumns={BOARD_COLUMNS}>
          {beside.map((section) => group(section, 2))}
        </GroupsBeside>
      )}
      {sections.filter(isWide).map((section) => group(section, BOARD_COLUMNS))}
    </FittedButtons>
  );
});

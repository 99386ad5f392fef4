/*
 * Draws a player's board as groups of equally shaped buttons in a fixed number of columns. The
 * board sorts its buttons into sections, and a wrapper hands the buttons of all sections together
 * to the fitting component, then lets a callback draw each section. Button, wrapper and column
 * count are exported separately, so that the editor shows the same layout with its own cells.
 */
import { memo, type ReactNode, useMemo } from 'react';
import type { TagButtonConfig, TagGroup } from '../../model/tagPanel';
import { ButtonGroup } from '../buttons/ButtonGroup';
import { FittedButtons } from '../buttons/FittedButtons';
import { TagButton } from '../buttons/TagButton';
import { autoGroupIndividualButtons, type ButtonSection } from './individualGroups';

export const QUICK_COLUMNS = 4;

interface QuickButtonProps {
  button: TagButtonConfig;
  isRecording: boolean;
  /**
   * The editor leaves this out, as the draggable cell around the button takes the click there.
   */
  onPress?: (buttonId: string) => void;
  title?: string;
}

/** On a player's board all buttons have one shape. */
export const QuickButton = memo(function QuickButton({ button, ...props }: QuickButtonProps) {
  // Overrides whatever shape the button was configured with. The copy is made once per button
  // object, so a change of `isRecording` alone leaves the config identical.
  const config = useMemo(() => ({ ...button, shape: 'rounded' }), [button]);
  return <TagButton {...props} config={config} />;
});

interface QuickGroupsProps {
  sections: readonly ButtonSection[];
  children: (section: ButtonSection) => ReactNode;
}

/** The room of a player's board. */
export const QuickGroups = ({ sections, children }: QuickGroupsProps) => (
  <FittedButtons
    buttons={sections.flatMap(({ buttons }) => buttons)}
    className="flex flex-1 flex-col gap-2 short:gap-1.5"
  >
    {sections.map(children)}
  </FittedButtons>
);

interface QuickBoardProps {
  buttons: readonly TagButtonConfig[];
  groups: readonly TagGroup[];
  /** Ids of the buttons that record. */
  recording: ReadonlySet<string>;
  onPress: (buttonId: string) => void;
}

export const QuickBoard = memo(function QuickBoard({ buttons, groups, recording, onPress }: QuickBoardProps) {
  const sections = useMemo(() => autoGroupIndividualButtons(buttons, groups), [buttons, groups]);
  return (
    <QuickGroups sections={sections}>
      {(section) => (
        <ButtonGroup key={section.id} {...section} count={section.buttons.length} columns={QUICK_COLUMNS}>
          {section.buttons.map((button) => (
            <QuickButton
              key={button.id}
              button={button}
              isRecording={recording.has(button.id)}
              onPress={onPress}
            />
          ))}
        </ButtonGroup>
      )}
    </QuickGroups>
  );
});

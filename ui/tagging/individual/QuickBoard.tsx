import { type ComponentProps, memo, useMemo } from 'react';
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import type { TagButtonConfig, TagGroup } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { ButtonFace } from '../buttons/ButtonFace';
import { keyOfButton } from '../tagShortcuts';
import { autoGroupIndividualButtons, type ButtonSection } from './individualGroups';

interface QuickButtonProps {
  button: TagButtonConfig;
  isRecording: boolean;
  onPress?: (buttonId: string) => void;
  title?: string;
}

export const QuickButton = memo(function QuickButton({
  button,
  isRecording,
  onPress,
  title,
}: QuickButtonProps) {
  const { lang } = useLang();
  const { clickCount, showLabel } = button;
  const label = translateLabel(button.label, lang);
  const shortcut = keyOfButton(button);
  const corner = 'absolute top-0.5 text-[9px] leading-none';
  return (
    <ButtonFace
      // Shapes with a size of their own would break the rows.
      config={{ ...button, shape: 'rectangle' }}
      label={label}
      title={title ?? label}
      isRecording={isRecording}
      isActive={isRecording}
      onPress={onPress}
      className="min-h-[34px] px-0.5 font-semibold text-[clamp(9px,3.1cqw,11px)] leading-[1.15]"
    >
      {showLabel !== false && <bdi className="-mx-1 relative line-clamp-2 min-w-0">{label}</bdi>}
      {shortcut && <span className={`${corner} end-1 opacity-70`}>{shortcut}</span>}
      {clickCount > 0 && <span className={`${corner} start-1 font-bold tabular-nums`}>{clickCount}</span>}
    </ButtonFace>
  );
});

interface QuickSectionProps extends ComponentProps<'section'> {
  section: ButtonSection;
}

/** A group of a player's board. Larger groups take more of the height. */
export function QuickSection({ section, className, children, ...props }: QuickSectionProps) {
  const { lang } = useLang();
  const { name, color, buttons } = section;
  return (
    <section
      {...props}
      style={{ flexGrow: Math.ceil(buttons.length / 4) }}
      className={cx('flex flex-col gap-0.5', className)}
    >
      {name && (
        <h4
          className="font-bold text-2xs"
          style={{ color: `color-mix(in oklab, ${color} 60%, hsl(var(--foreground)))` }}
        >
          {translateLabel(name, lang)}
        </h4>
      )}
      <div className="grid flex-1 auto-rows-[minmax(34px,1fr)] grid-cols-4 gap-1">{children}</div>
    </section>
  );
}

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
    <div className="flex flex-1 flex-col gap-1.5">
      {sections.map((section) => (
        <QuickSection key={section.id} section={section}>
          {section.buttons.map((button) => (
            <QuickButton
              key={button.id}
              button={button}
              isRecording={recording.has(button.id)}
              onPress={onPress}
            />
          ))}
        </QuickSection>
      ))}
    </div>
  );
});

import { Goal, Grid2x2, type LucideIcon, Pencil, Shield, Swords } from 'lucide-react';
import { memo, useMemo } from 'react';
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import type { TagButtonConfig, TagGroup } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { ButtonFace } from '../buttons/ButtonFace';
import { isRoundShape } from '../buttons/buttonStyle';
import {
  type ButtonSection,
  INDIVIDUAL_GROUP_LOOKS,
  type IndividualGroupKind,
  individualGroupKind,
  recordFirstSections,
} from './individualGroups';

interface ActionButtonProps {
  button: TagButtonConfig;
  isRecording: boolean;
  onPress?: (buttonId: string) => void;
}

const ActionButton = memo(function ActionButton({ button, isRecording, onPress }: ActionButtonProps) {
  const { lang } = useLang();
  const shape = button.shape || 'float3d';
  const label = translateLabel(button.label, lang);
  return (
    <ButtonFace
      config={shape === button.shape ? button : { ...button, shape }}
      label={label}
      isRecording={isRecording}
      isActive={isRecording}
      onPress={onPress}
      className="px-0 font-bold text-[clamp(9px,3cqw,12px)] leading-tight"
      style={
        isRoundShape(shape)
          ? { width: '100%', height: 'auto', maxWidth: 72, aspectRatio: 1, justifySelf: 'center' }
          : { width: '100%', height: '100%' }
      }
    >
      {isRecording && (
        <span className="absolute inset-x-0 top-1 animate-pulse font-black text-[9px] leading-none">REC</span>
      )}
      {!onPress && <Pencil aria-hidden className="absolute top-1 size-3 opacity-80" />}
      <bdi className="relative line-clamp-2 min-w-0">{label}</bdi>
    </ButtonFace>
  );
});

const ICONS: Readonly<Record<IndividualGroupKind, LucideIcon>> = {
  attack: Swords,
  defense: Shield,
  gk: Goal,
  other: Grid2x2,
};

/** Shown in full width below the others. */
const WIDE_KINDS: ReadonlySet<IndividualGroupKind> = new Set(['gk', 'other']);

interface BoardProps {
  recordingId: string | null;
  /** None while the board is edited. */
  onPress?: (buttonId: string) => void;
}

function Section({ section, recordingId, onPress }: BoardProps & { section: ButtonSection }) {
  const { lang } = useLang();
  const kind = individualGroupKind(section);
  const { accent, wash } = INDIVIDUAL_GROUP_LOOKS[kind];
  const isWide = WIDE_KINDS.has(kind);
  const Icon = ICONS[kind];
  return (
    <section className="flex min-w-0 flex-col gap-1.5 rounded-lg p-2" style={{ backgroundColor: wash }}>
      {/* Some accents alone are hard to read on one of the themes. */}
      <h4
        className="flex items-center gap-1.5 font-bold text-xs"
        style={{ color: `color-mix(in oklab, ${accent} 55%, hsl(var(--foreground)))` }}
      >
        <Icon className="size-3.5 shrink-0" aria-hidden />
        <span className="truncate">{translateLabel(section.name, lang)}</span>
      </h4>
      <div
        className={cx(
          'grid flex-1 gap-2',
          isWide ? 'auto-rows-[minmax(42px,3.5rem)] grid-cols-4' : 'auto-rows-[minmax(48px,1fr)] grid-cols-2',
        )}
      >
        {section.buttons.map((button) => (
          <ActionButton
            key={button.id}
            button={button}
            isRecording={button.id === recordingId}
            onPress={onPress}
          />
        ))}
      </div>
    </section>
  );
}

interface RecordFirstBoardProps extends BoardProps {
  buttons: readonly TagButtonConfig[];
  groups: readonly TagGroup[];
}

/** The actions: possession beside defence, goalkeeping and the rest below them in full width. */
export const RecordFirstBoard = memo(function RecordFirstBoard({
  buttons,
  groups,
  ...board
}: RecordFirstBoardProps) {
  const { beside, below } = useMemo(() => {
    const isWide = (section: ButtonSection) => WIDE_KINDS.has(individualGroupKind(section));
    const all = recordFirstSections(buttons, groups);
    return { beside: all.filter((section) => !isWide(section)), below: all.filter(isWide) };
  }, [buttons, groups]);
  return (
    <div className="@container flex flex-1 flex-col gap-2">
      <div className="grid flex-1 grid-cols-2 gap-2">
        {beside.map((section) => (
          <Section key={section.id} section={section} {...board} />
        ))}
      </div>
      {below.map((section) => (
        <Section key={section.id} section={section} {...board} />
      ))}
    </div>
  );
});

/*
 * Shows the record-first board in edit mode, where a click on a button reports its id for editing
 * instead of recording. The board inside gets no press handler and no recording button; one click
 * handler on the surrounding element serves the whole area.
 */
import { Pencil } from 'lucide-react';
import { usePick } from '../../core/texts/lang';
import type { TagButtonConfig, TagGroup } from '../../model/tagPanel';
import { BoardRoom } from '../BoardRoom';
import { tagButtonIdAt } from '../buttons/tagButtonIdAt';
import { RecordFirstBoard } from './RecordFirstBoard';

interface RecordFirstBoardEditorProps {
  buttons: readonly TagButtonConfig[];
  groups: readonly TagGroup[];
  onEdit: (buttonId: string) => void;
}

export function RecordFirstBoardEditor({ buttons, groups, onEdit }: RecordFirstBoardEditorProps) {
  const pick = usePick();
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the buttons inside have the focus; their clicks end here
    // biome-ignore lint/a11y/useKeyWithClickEvents: keys click the buttons inside
    <div
      onClick={({ target }) => {
        // The target may be an element inside a button, so the id is looked up from where the
        // click landed. A click on the text or between the buttons gives no id and does nothing.
        const buttonId = tagButtonIdAt(target);
        if (buttonId) onEdit(buttonId);
      }}
      className="flex min-h-0 flex-1 flex-col gap-2"
    >
      <p className="flex h-8 shrink-0 items-center gap-2 font-medium text-xs">
        <Pencil className="size-3.5 text-primary-text" aria-hidden />
        {pick('Edit mode — tap a button to configure', 'وضع التعديل — اضغط زراً لإعداداته')}
      </p>
      <BoardRoom>
        <p className="text-muted-foreground text-xs">
          {pick(
            'Same layout as tagging — tap any button to open its settings (shape / color / sub-tags).',
            'اللوحة بنفس شكل التاج — اضغط أي زر لفتح إعداداته (الشكل / اللون / التاج الفرعي).',
          )}
        </p>
        <RecordFirstBoard buttons={buttons} groups={groups} recordingId={null} />
      </BoardRoom>
    </div>
  );
}

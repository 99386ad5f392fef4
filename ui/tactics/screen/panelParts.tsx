import { Trash2, X } from 'lucide-react';
import { usePick } from '../../core/texts/lang';
import { addPlayer } from '../editor/boardEdits';
import { useBoardDesk, useEditor } from './boardDesk';
import { ActButton } from './controls';

interface PanelEndProps {
  /** What the first button deletes; without it there is only the one that ends the selection. */
  deletes?: string;
  onDelete?: () => void;
}

/** Always at the same place, whatever is selected. */
export function PanelEnd({ deletes, onDelete }: PanelEndProps) {
  const pick = usePick();
  const { act } = useBoardDesk();
  return (
    <div className="ms-auto flex shrink-0">
      {deletes && (
        <ActButton label={deletes} onClick={onDelete} className="text-muted-foreground">
          <Trash2 />
        </ActButton>
      )}
      <ActButton
        label={pick('End selection', 'إلغاء التحديد')}
        onClick={() => act((editor) => ({ ...editor, selection: null }))}
        className="text-muted-foreground"
      >
        <X />
      </ActButton>
    </div>
  );
}

export function AddPlayerButtons() {
  const pick = usePick();
  const { act } = useBoardDesk();
  return (
    <>
      <ActButton onClick={() => act((editor) => addPlayer(editor, 'home'))}>
        {pick('+ Home', '+ المضيف')}
      </ActButton>
      <ActButton onClick={() => act((editor) => addPlayer(editor, 'away'))}>
        {pick('+ Away', '+ الضيف')}
      </ActButton>
    </>
  );
}

export function HideButtons() {
  const pick = usePick();
  const { act } = useBoardDesk();
  const showNumbers = useEditor((editor) => editor.showNumbers);
  const showPlayers = useEditor((editor) => editor.showPlayers);
  return (
    <>
      <ActButton onClick={() => act((editor) => ({ ...editor, showNumbers: !editor.showNumbers }))}>
        {showNumbers ? pick('Hide #', 'إخفاء #') : pick('Show #', 'إظهار #')}
      </ActButton>
      <ActButton onClick={() => act((editor) => ({ ...editor, showPlayers: !editor.showPlayers }))}>
        {showPlayers ? pick('Hide dots', 'إخفاء النقاط') : pick('Show dots', 'إظهار النقاط')}
      </ActButton>
    </>
  );
}

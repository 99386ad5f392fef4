/*
 * Draws the cancel and confirm pair that closes a question and passes each click to its caller.
 * The key caps only name the keys: no key is listened for here.
 */
import { Button } from '../../core/controls/Button';
import { KeyCap } from '../../core/controls/KeyCap';
import { usePick } from '../../core/texts/lang';

interface AnswerButtonsProps {
  onCancel: () => void;
  onConfirm: () => void;
  /**
   * When false, only confirming is blocked and cancelling stays possible.
   */
  canConfirm?: boolean;
}

/** The end of every question on a board, with the keys that answer it. */
export function AnswerButtons({ onCancel, onConfirm, canConfirm = true }: AnswerButtonsProps) {
  const pick = usePick();
  return (
    <footer className="grid shrink-0 grid-cols-[1fr_2fr] gap-2">
      <Button data-cancels onClick={onCancel} className="short:h-7">
        {pick('Cancel', 'إلغاء')}
        <KeyCap>Esc</KeyCap>
      </Button>
      <Button variant="primary" disabled={!canConfirm} onClick={onConfirm} className="short:h-7">
        {pick('Confirm tag', 'تأكيد التاج')}
        <KeyCap>⏎</KeyCap>
      </Button>
    </footer>
  );
}

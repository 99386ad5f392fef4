/*
 * Asks what is still open about an action just pressed and shows what has been answered. The place
 * question comes first and carries the button's name, the receiver and a line saying what to do
 * next; below it the sub-tags scroll between that and the fixed answer buttons. Nothing is stored
 * here: each answer goes up as a change to the current answers and comes back through `answers`.
 * The player and the receiver are picked on the squad outside, so this part can just ask for them.
 */
import { X } from 'lucide-react';
import { IconButton } from '../../core/controls/IconButton';
import { cx } from '../../core/cx';
import type { Player, Sport } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { lastNameOf } from '../../model/lastName';
import type { SubTagGroup } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { AnswerButtons } from '../buttons/AnswerButtons';
import { ButtonName } from '../buttons/ButtonName';
import { focusBackTo } from '../buttons/focusBackTo';
import { chipsOfGroups, SubTagChips } from '../buttons/SubTagChips';
import { individualSubTagCategoryHue } from '../buttons/subTagColors';
import { isIncomplete } from '../press/individualTag';
import type { IndividualAnswers, QuickIndividualPending } from '../press/pressState';
import { hasSubTag, toggleSubTag } from '../press/toggleSubTag';
import { PlaceQuestion } from './PlaceQuestion';

interface QuickPendingTagProps {
  /**
   * Carries the name and colours of the pressed button, so the heading is drawn without looking
   * the button up.
   */
  pending: QuickIndividualPending;
  answers: IndividualAnswers;
  /**
   * Takes a function from the current answers to the new ones. A press on a sub-tag thereby
   * replaces its own field and keeps the place and the receiver as they are at that moment.
   */
  onAnswer: (change: (answers: IndividualAnswers) => IndividualAnswers) => void;
  sport: Sport;
  /**
   * May be empty. A line of text then says so, and the tag can still be confirmed if `canConfirm`
   * allows it.
   */
  subTagGroups: readonly SubTagGroup[];
  /** Nobody is selected, though there is a squad. */
  asksPlayer: boolean;
  /** Whether anybody could receive. */
  hasReceivers: boolean;
  /**
   * Undefined if none is chosen or the id is not in the squad. Its shirt number is shown, or the
   * last name where the number is missing.
   */
  receiver: Player | undefined;
  /**
   * Reached from the cross in the heading as well as from the answer buttons, with the same
   * effect.
   */
  onCancel: () => void;
  onConfirm: () => void;
  /**
   * Decided by the parent; the hints below are worked out separately and do not block anything.
   */
  canConfirm: boolean;
}

/** The action just pressed: where it was, who received, and how it went. */
export function QuickPendingTag({
  pending,
  answers,
  onAnswer,
  sport,
  subTagGroups,
  asksPlayer,
  hasReceivers,
  receiver,
  onCancel,
  onConfirm,
  canConfirm,
}: QuickPendingTagProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { label, color, textColor, needsReceiver } = pending;
  const { receiverId, subTags } = answers;
  // True while the receiver is the open point: the action needs one, somebody could be it, none is
  // chosen, and the sub-tags do not mark the action as incomplete, which lifts the demand. It
  // governs the emphasis, not the words: once a receiver is set the line about the receiver stays,
  // but turns muted, since a tap can still change it. A missing player goes first, as the text
  // asks for the player before it mentions a receiver.
  const asksReceiver = needsReceiver && hasReceivers && !receiverId && !isIncomplete(subTags);
  return (
    <section
      ref={focusBackTo(pending.btnId)}
      aria-label={translateLabel(label, lang)}
      className="flex min-h-0 flex-1 flex-col gap-2 short:gap-1.5"
    >
      <PlaceQuestion
        pending={pending}
        answers={answers}
        onAnswer={onAnswer}
        sport={sport}
        heading={
          <div className="flex w-full items-start justify-between gap-1">
            <ButtonName button={pending} className="whitespace-normal!" />
            <IconButton
              data-cancels
              size="sm"
              icon={<X />}
              label={pick('Cancel', 'إلغاء')}
              onClick={onCancel}
              className="-me-1 -mt-1"
            />
          </div>
        }
      >
        {needsReceiver && receiver && (
          <span className="whitespace-nowrap rounded-sm bg-orange-500 px-1.5 py-0.5 font-semibold text-black">
            {pick('To', 'المستلم')} <bdi>{receiver.number || lastNameOf(receiver.name)}</bdi>
          </span>
        )}
        {/* What is still to do stands out: until then nothing can be confirmed. */}
        <p className={cx(!asksPlayer && !asksReceiver && 'text-muted-foreground')}>
          {asksPlayer
            ? pick('Tap the player who did it', 'اضغط اللاعب الذي قام بالحدث')
            : needsReceiver && hasReceivers
              ? pick(
                  'Tap another player in the same list to set the receiver (B)',
                  'اضغط لاعباً آخر من نفس القائمة لتحديد المستلم (B)',
                )
              : pick('Mark location then confirm', 'سجّل الموقع ثم أكّد')}
        </p>
      </PlaceQuestion>
      <div className="-mx-1 min-h-0 flex-1 overflow-y-auto px-1 pt-1">
        <h4 className="mb-1.5 font-semibold text-xs short:hidden">
          {pick('Sub Tag', 'التاج الفرعي')}
          {subTags.length > 0 && ` · ${subTags.length}`}
        </h4>
        {subTagGroups.length === 0 && (
          <p className="text-muted-foreground text-xs">
            {pick('No sub-tags for this event', 'لا يوجد تاج فرعي لهذا الحدث')}
          </p>
        )}
        <SubTagChips
          groups={chipsOfGroups(subTagGroups)}
          hueOf={individualSubTagCategoryHue}
          color={color}
          textColor={textColor}
          isChosen={(chip, category) => hasSubTag(subTags, category, chip.label)}
          onPress={(chip, category) =>
            onAnswer((now) => ({ ...now, subTags: toggleSubTag(now.subTags, category, chip.label) }))
          }
        />
      </div>
      <AnswerButtons onCancel={onCancel} onConfirm={onConfirm} canConfirm={canConfirm} />
    </section>
  );
}

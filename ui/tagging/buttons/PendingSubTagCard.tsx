/*
 * Shows a pending recording as a card: its name and length in the first line, its sub-tags as
 * chips, and the answer buttons at the end. The card keeps no choices itself. A press on a chip
 * goes to `onToggle`, and the new choice shows once the caller passes a changed `pending`.
 */
import { useLang, usePick } from '../../core/texts/lang';
import { translateLabel } from '../../model/uiLabels';
import type { PendingSubTagCardProps } from '../boardWidgets';
import { clipSeconds } from '../press/buttonEvent';
import { hasSubTag } from '../press/toggleSubTag';
import { AnswerButtons } from './AnswerButtons';
import { ButtonName } from './ButtonName';
import { focusBackTo } from './focusBackTo';
import { chipsOfGroups, SubTagChips } from './SubTagChips';
import { pendingSubTagCategoryHue } from './subTagColors';

/** Asks for the sub-tags of a recording that has just ended. */
export function PendingSubTagCard({ pending, onToggle, onConfirm, onCancel }: PendingSubTagCardProps) {
  const { lang } = useLang();
  const pick = usePick();
  // `subTags` holds what has been picked so far, `staticSubTagGroups` what can be picked.
  const { label, color, textColor, subTags, staticSubTagGroups } = pending;

  // Groups without values are dropped first, so two groups of which one is empty count as a single
  // category below.
  const groups = chipsOfGroups(staticSubTagGroups);
  // A single category stands in the first line, and its values have the whole width.
  const only = groups.length === 1 ? groups[0]!.category : undefined;
  // Without any group the card still appears, and confirming stays enabled, so the recording can
  // be kept with no sub-tags. With a single category its name moves into the header, and the chips
  // are told to leave out their headings.
  return (
    <section
      ref={focusBackTo(pending.btnId)}
      aria-label={translateLabel(label, lang)}
      className="flex max-h-full flex-col gap-1.5 border-t bg-card pt-2 short:pt-1.5"
    >
      <header className="flex min-h-6 shrink-0 items-center gap-2 whitespace-nowrap text-xs">
        <ButtonName button={pending} />
        <span className="text-muted-foreground tabular-nums">
          {clipSeconds(pending)}
          {pick('s', 'ث')}
        </span>
        {only && <h4 className="truncate font-semibold">{translateLabel(only, lang)}</h4>}
        <h3 className="ms-auto text-muted-foreground">
          {pick('Sub Tag', 'التاج الفرعي')}
          {subTags.length > 0 && ` · ${subTags.length}`}
        </h3>
      </header>
      {groups.length === 0 && (
        <p className="text-muted-foreground text-xs">
          {pick('No sub-tags for this event', 'لا يوجد تاج فرعي لهذا الحدث')}
        </p>
      )}
      <div className="-m-1 min-h-0 flex-1 overflow-y-auto p-1">
        <SubTagChips
          groups={groups}
          hueOf={pendingSubTagCategoryHue}
          hasHeadings={!only}
          color={color}
          textColor={textColor}
          isChosen={(chip, category) => hasSubTag(subTags, category, chip.label)}
          onPress={(chip, category) => onToggle(category, chip.label)}
        />
      </div>
      <AnswerButtons onCancel={onCancel} onConfirm={onConfirm} />
    </section>
  );
}

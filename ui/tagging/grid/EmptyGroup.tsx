/*
 * Fills an empty group with a line of text, which becomes an invitation to drop while a button is
 * being dragged.
 */
import { useLang, usePick } from '../../core/texts/lang';
import { translateLabel } from '../../model/uiLabels';

/** Where a group has no buttons: buttons can be dropped here. */
export function EmptyGroup({ name, isDragging }: { name: string; isDragging: boolean }) {
  // The Arabic sentence uses the translated group name, the English one the name as stored.
  const { lang } = useLang();
  const pick = usePick();
  return (
    <p className="col-span-full grid place-items-center rounded-md border border-dashed px-2 text-center text-muted-foreground text-xs">
      {isDragging
        ? pick(`Drop here to move into ${name}`, `أفلت هنا لنقل الزر إلى ${translateLabel(name, lang)}`)
        : pick('No buttons', 'لا توجد أزرار')}
    </p>
  );
}

/*
 * Provides the dashed box shown in place of figures, and a version of it that names the board and
 * tells the user where to tag.
 */
import type { ReactNode } from 'react';
import { useLang, usePick } from '../core/texts/lang';
import type { TagPanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';

/** Stands where figures would be. */
export const EmptyNotice = ({ children }: { children: ReactNode }) => (
  <p className="grid min-h-24 place-items-center text-balance rounded-md border border-dashed p-4 text-center text-muted-foreground">
    {children}
  </p>
);

/** The same for a board that nobody has tagged with. */
export function EmptyPanelNotice({ panel }: { panel: Pick<TagPanel, 'name'> }) {
  const { lang } = useLang();
  const pick = usePick();
  // Translated before either sentence is built, since the board's name stands inside both.
  const label = translateLabel(panel.name, lang);
  return (
    <EmptyNotice>
      {pick(
        `No «${label}» events yet — tag in Tag view to see stats here.`,
        `لا أحداث في «${label}» بعد — سجّل من واجهة التاج لعرض الإحصائيات.`,
      )}
    </EmptyNotice>
  );
}

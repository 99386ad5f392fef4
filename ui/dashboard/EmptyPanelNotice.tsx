import { useLang, usePick } from '../core/texts/lang';
import type { TagPanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';

/** Stands where a board's figures would be. */
export function EmptyPanelNotice({ panel }: { panel: Pick<TagPanel, 'name'> }) {
  const { lang } = useLang();
  const pick = usePick();
  const label = translateLabel(panel.name, lang);
  return (
    <p className="grid min-h-24 place-items-center text-balance rounded-md border border-dashed p-4 text-center text-muted-foreground">
      {pick(
        `No «${label}» events yet — tag in Tag view to see stats here.`,
        `لا أحداث في «${label}» بعد — سجّل من واجهة التاج لعرض الإحصائيات.`,
      )}
    </p>
  );
}

/*
 * Lists the other main tags of the board and lets the user set for each whether it conflicts with
 * this button or runs along with it. The relation shown is worked out from the two buttons on each
 * render, not kept as state. A choice is turned into a partial change of the edited button and
 * goes up through onChange like any other setting, so it waits for saving.
 */
import { Segmented } from '../../core/controls/Segmented';
import { useLang, usePick } from '../../core/texts/lang';
import { isEnabledCategoryButton } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { linksWith, relationOf } from './editedButton';
import type { EditorTabProps } from './editorTab';

/** Which main tags of the board run together, and which stop each other. */
export function LinksTab({ button, board, onChange }: EditorTabProps) {
  const pick = usePick();
  const { lang } = useLang();
  // Leaves out the button itself, sub-tags and whatever else does not pass as an enabled main tag.
  // The same list serves for the rows and for working out the links, so both speak of the same
  // buttons.
  const others = board.buttons.filter((other) => other.id !== button.id && isEnabledCategoryButton(other));
  // If nothing is left after filtering, a short text takes the place of the list; the explanation
  // above stays in both cases.
  return (
    <div className="space-y-3">
      <div className="space-y-1 text-muted-foreground text-xs">
        <p>
          {pick(
            'Links hold between the main tags of one board.',
            'الربط يعمل بين الأزرار الرئيسية القابلة للتشغيل داخل نفس اللوحة فقط.',
          )}
        </p>
        <p>
          <b className="text-foreground">{pick('Conflict', 'تعارض')}</b>
          {pick(
            ' — the usual: starting this button stops the other.',
            ' — الافتراضي: تشغيل هذا الزر يوقف الزر المختار.',
          )}
        </p>
        <p>
          <b className="text-foreground">{pick('Companion', 'توافق')}</b>
          {pick(
            ' — both run together, and neither stops the other.',
            ' — الزران يعملان معاً ولا يوقف أحدهما الآخر.',
          )}
        </p>
      </div>
      {others.length === 0 ? (
        <p className="rounded-md border border-dashed p-4 text-center text-muted-foreground">
          {pick('This board has no other main tags.', 'لا توجد تاجات رئيسية أخرى في هذه اللوحة.')}
        </p>
      ) : (
        <section aria-label={pick('Main Tags in this panel', 'التاجات الرئيسية في هذه اللوحة')}>
          <h3 className="mb-1.5 font-medium text-muted-foreground text-xs">
            {pick('Main Tags in this panel', 'التاجات الرئيسية في هذه اللوحة')}
          </h3>
          <ul className="divide-y rounded-lg border">
            {others.map((other) => {
              // Used twice: as the visible name and as the label of the switch, which would
              // otherwise be the same for each row to a screen reader.
              const name = translateLabel(other.label, lang);
              return (
                <li key={other.id} className="flex items-center gap-2 px-2.5 py-1">
                  <span
                    style={{ backgroundColor: other.color }}
                    className="size-2.5 shrink-0 rounded-full border border-foreground/25"
                  />
                  <bdi className="min-w-0 flex-1 truncate">{name}</bdi>
                  <Segmented
                    size="sm"
                    label={name}
                    value={relationOf(button, other)}
                    onChange={(relation) => onChange(linksWith(button, others, other.id, relation))}
                    options={[
                      { value: 'conflict', label: pick('Conflict', 'تعارض') },
                      { value: 'companion', label: pick('Companion', 'توافق') },
                    ]}
                  />
                </li>
              );
            })}
          </ul>
        </section>
      )}
    </div>
  );
}

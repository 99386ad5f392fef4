/*
 * Shows the role of a linked event as a small chip, with its colours from a table that has to
 * cover each role and its words in the language of the reader.
 */
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import { type LinkRole, linkRoleLabel } from './linkedActions';

/** None is red: a pass that came has not failed. */
export const LINK_ROLE_CLASSES: Record<LinkRole, string> = {
  own: 'border-primary/35 bg-primary/20',
  received: 'border-sky-500/35 bg-sky-500/20',
  opposed: 'border-warning/35 bg-warning/20',
};

export function LinkRoleChip({ role }: { role: LinkRole }) {
  const { lang } = useLang();
  return (
    <span
      className={cx(
        'inline-block min-w-15 rounded-sm border px-1.5 text-center text-2xs text-foreground',
        LINK_ROLE_CLASSES[role],
      )}
    >
      {linkRoleLabel(role, lang)}
    </span>
  );
}

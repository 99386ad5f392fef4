/*
 * Draws a small bordered label for the role of a linked action, with text in the current language.
 */
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import { type LinkRole, linkRoleLabel } from './linkedActions';

/**
 * The Record type makes the compiler ask for classes as soon as a role is added to LinkRole.
 */
export const LINK_ROLE_CLASSES: Record<LinkRole, string> = {
  own: 'border-primary/35 bg-primary/20',
  received: 'border-destructive/35 bg-destructive/20',
  opposed: 'border-rose-500/35 bg-rose-500/20',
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

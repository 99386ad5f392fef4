import type { ReactNode } from 'react';
import { Badge } from '../core/controls/Badge';
import { Name } from '../core/controls/Name';
import { usePick } from '../core/texts/lang';
import { Latin } from './Panel';

interface AccountMarks {
  isAdmin?: boolean;
  isOwner?: boolean;
  isSuspended?: boolean;
}

export function AccountBadges({ isAdmin, isOwner, isSuspended }: AccountMarks) {
  const pick = usePick();
  return (
    <>
      {isAdmin && <Badge className="h-4">{pick('ADMIN', 'أدمن')}</Badge>}
      {isOwner && (
        <Badge tone="primary" className="h-4">
          {pick('OWNER', 'المالك')}
        </Badge>
      )}
      {isSuspended && (
        <Badge tone="danger" className="h-4">
          {pick('SUSPENDED', 'موقوف')}
        </Badge>
      )}
    </>
  );
}

/** In each question: whose account it is about, and what goes with it. Made of spans, so that texts can hold it. */
export function AccountBox({
  name,
  email,
  children,
}: {
  name?: string | null;
  email: string;
  children?: ReactNode;
}) {
  return (
    <span className="block rounded-md border bg-surface-2 px-3 py-2 text-foreground">
      <Name className="font-semibold">{name || email || '—'}</Name>
      {email && <Latin className="text-xs">{email}</Latin>}
      {children && <span className="block text-muted-foreground text-xs tabular-nums">{children}</span>}
    </span>
  );
}

/** The parts of a question, below each other. */
export const Explained = ({ children }: { children: ReactNode }) => (
  <span className="flex flex-col gap-2 pt-1.5">{children}</span>
);

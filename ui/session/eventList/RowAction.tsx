import type { ReactNode } from 'react';

/** A small button at the end of an event's row. */
export function RowAction({ label, icon, onClick }: { label: string; icon: ReactNode; onClick: () => void }) {
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      onClick={onClick}
      className="grid size-6 place-items-center rounded-sm text-muted-foreground hover:bg-foreground/8 hover:text-foreground [&_svg]:size-3.5"
    >
      {icon}
    </button>
  );
}
